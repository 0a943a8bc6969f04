#pragma once
// The banner of a batter who comes up.
#include "Script/UI/InGame/Entrance/EnterPlayerBase.h"

class KXUIEnterHitterManager : public EnterPlayerBase {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - EnterHitter",
                                            .UIType = eUIType::Modeless};
    Ref<Label> label_batterorder, label_avg, label_slg, label_obp, label_hr, label_rbi, label_sb;
    FIELDS_AFTER(EnterPlayerBase, label_batterorder, label_avg, label_slg, label_obp, label_hr, label_rbi, label_sb)

protected:
    using RecordTexts = OrderedMap<eReadRecordToBatter, std::string>;

    const KXActor* Player() const override;
    virtual const RecordTexts* Record() const;  // or none

private:
    void ShowRecord(const KXPlayerInfo& player) override;
};

// In a ranked match it also introduces every substitute but a pitcher who takes the mound.
class KXUIEnterHitterManager_Vexor : public KXUIEnterHitterManager {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - EnterHitter_Vexor",
                                            .UIType = eUIType::Modeless};
    FIELDS_AFTER(KXUIEnterHitterManager)

private:
    const KXActor* Player() const override;
    const RecordTexts* Record() const override;
};
