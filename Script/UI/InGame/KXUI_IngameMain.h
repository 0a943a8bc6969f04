#pragma once
// The root of a match's screens, open for the whole match. It shows and hides the panels by the rules of PanelTable,
// and handles the back key.
#include "Script/UI/InGame/IngameUI.h"

class KXUI_Indicator;
struct OnMatchMomentEvent;
struct OnScreenEffectEvent;
struct PanelRule;

// Makes the root and every panel. Called once a match has begun that is played or watched.
void OpenIngameUI();

class KXUI_IngameMain : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Ingame/UI Root (2D) - InGame",
                                            .UIType = eUIType::Modeless};
    void Focus(bool isNew) override;
    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;
    void OpenPanels();
    void SetIndicatorUI(KXUI_Indicator* indicator);
    void OnBackKey();  // closes an open popup and resumes the match

    Ref<IngameUI> m_Indicator;
    FIELDS()

private:
    void CheckConnection() const;
    static void SetFingers(bool allowsMany);
    void OnMatchMoment(const OnMatchMomentEvent& event);
    void OnScreenEffect(const OnScreenEffectEvent& event);

    struct RuledPanel {
        Ref<IngameUI> pPanel;
        const PanelRule* pRule;
    };
    std::vector<RuledPanel> m_listPanel;

public:
    // Not called by the game itself.
    void DoDestroy();
};
