#pragma once
// The third source of a match's load: the scene of its stadium.
#include "Script/Data/Tables/KXBaseData.h"

class KXSceneData : public KXBaseData {
public:
    static constexpr std::string_view strOutGameStadiumLoadKey =
        "OutGameStadiumLoad";  // the current stadium, by any other name

    KXLoadList GetLoadList(eSceneType eScene) override;
    std::shared_ptr<KXLoadData> GetLoadData(std::string_view strScene);  // starts when all tables are done
    void Load(KXLoadData& pData, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) override;

private:
    Routine<> AddScene(std::string strName, Operation pOperation, KXLoadDoneCall pDone);
};
