#pragma once
// The third source of a match's load: the scene of its stadium.
#include "Script/Data/Tables/KXBaseData.h"

class KXSceneData : public KXBaseData {
public:
    // An item of this name loads the current stadium.
    static constexpr std::string_view strOutGameStadiumLoadKey = "OutGameStadiumLoad";

    KXLoadList GetLoadList(eSceneType scene) override;
    std::shared_ptr<KXLoadData> GetLoadData(std::string_view scene);  // starts when all tables are done
    void Load(KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) override;

private:
    Routine<> AddScene(std::string name, Operation operation, KXLoadDoneCall done);
};
