#pragma once
// The banner of a pitcher who takes the mound.
#include "Script/UI/InGame/Entrance/EnterPlayerBase.h"

class KXUIEnterPitcherManager : public EnterPlayerBase {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - EnterPitcher",
                                            .UIType = eUIType::Modeless};
    Ref<Label> label_wins, label_loses, label_era, label_ip, label_hits, label_bb, label_k;
    FIELDS_AFTER(EnterPlayerBase, label_wins, label_loses, label_era, label_ip, label_hits, label_bb, label_k)

protected:
    using RecordTexts = OrderedMap<eReadRecordToPitcher, std::string>;

    const KXActor* Player() const override;
    virtual const RecordTexts* Record() const;  // or none

private:
    void ShowRecord(const KXPlayerInfo& player) override;
};

// In a ranked match it also introduces a reliever.
class KXUIEnterPitcherManager_Vexor : public KXUIEnterPitcherManager {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - EnterPitcher_Vexor",
                                            .UIType = eUIType::Modeless};
    FIELDS_AFTER(KXUIEnterPitcherManager)

private:
    const KXActor* Player() const override;
    const RecordTexts* Record() const override;
};
