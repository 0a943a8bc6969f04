#pragma once
// The cheat panel of a match: a list of categories, which pauses and blurs the match, and the pages that they open. The
// developer buttons of the game-state bar open it; a player's match never has one.
#include "Script/UI/Framework/BaseUI.h"

struct OnToggleCheatOptionEvent;

class KXUICheatManager : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - Cheat", .UIType = eUIType::Modeless, .depthGroup = 1970};

    void Focus(bool isNew) override;
    void OnFrame() override;  // closes it when cheats are no longer allowed

    void ToggleCheatOption();
    void OnUIEventOpenCategory();
    void OnUIEventCloseCategory();
    void OnUIEventClickCategoryButton(SceneObject* clickedObject);

    Ref<SceneObject> m_goScrollViewCategory, m_goCheatUI_Pitcher, m_goCheatUI_Hitter, m_goCheatUI_BallBound,
        m_goCheatUI_CtrlFrame, m_goCheatUI_Simulation, m_goCheatUI_LogMessage, m_goCheatUI_GameState;
    FIELDS(m_goScrollViewCategory, m_goCheatUI_Pitcher, m_goCheatUI_Hitter, m_goCheatUI_BallBound,
           m_goCheatUI_CtrlFrame, m_goCheatUI_Simulation, m_goCheatUI_LogMessage, m_goCheatUI_GameState)
    METHODS(OnUIEventCloseCategory, OnUIEventClickCategoryButton)

private:
    void OnToggleAsked(const OnToggleCheatOptionEvent&) { ToggleCheatOption(); }
    void ShowCategories(bool shown);
};
