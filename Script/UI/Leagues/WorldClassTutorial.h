#pragma once
// On the arrival in the master league the umpire explains the world ranking, while the league screen scrolls to what he
// speaks of. A touch turns the page; the back key is off.
#include "Script/UI/Framework/BaseUI.h"

class LeagueInfoMain;
class Spotlight;

class WorldClassTutorial : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Pvp/WorldClass_NPC", .UIType = eUIType::Modeless, .depthGroup = 2, .HoldsBackKey = true};
    using StepUI = std::vector<Ref<SceneObject>>;  // the pages of a step

    void Set(LeagueInfoMain& leagueInfo);
    void OnClick_Touch();

    void OutFocus(bool isHide) override;

    Ref<Spotlight> light;
    StepUI Step_MaterLeagueOpen, Step_RankInfo, Step_WorldClassInfo, Step_WorldClassReward;
    FIELDS(light, Step_MaterLeagueOpen, Step_RankInfo, Step_WorldClassInfo, Step_WorldClassReward)
    METHODS(OnClick_Touch)

private:
    Routine<> IPlay_Tutorial(Ref<LeagueInfoMain> leagueInfo);
    Routine<> PlayStep(StepUI pages);
    void Set_Target(const std::vector<Ref<SceneObject>>& targets);
    void Clear_Target();

    Ref<SceneObject> m_page;  // none once it has been touched, and while the list scrolls
};
