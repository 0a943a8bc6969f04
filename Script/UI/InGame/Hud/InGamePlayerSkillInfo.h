#pragma once
// Sets batter and pitcher side by side with their skills and stats, the user's player on the left, and shows what
// skills do to the stats.
#include "Script/Match/Ball/Skill/StatPanel.h"
#include "Script/UI/InGame/IngameUI.h"

class SkillInfoSide;
class StatCell;
struct OnChangeStepEvent;

class InGamePlayerSkillInfo : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Skill",
                                            .UIType = eUIType::Modeless};
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OpenSample() override;

    void Set();
    void ResetStatHitter() const;
    void ResetStatPitcher() const;
    StatCell* CellOf(eStatType stat) const;  // none for a stat that isn't shown

    Ref<SkillInfoSide> left, right;
    FIELDS(left, right)

private:
    void OnSkillStat(const OnSkillStatEvent& event);
    void OnChangeStep(const OnChangeStepEvent& event);
    void PlayRemainStatAnimation();
    SkillInfoSide& SideOfHitter() const;
    SkillInfoSide& SideOfPitcher() const;

    std::vector<OnSkillStatEvent> Queue_StatAnim_Remained;  // raises that wait until the panel shows
};
