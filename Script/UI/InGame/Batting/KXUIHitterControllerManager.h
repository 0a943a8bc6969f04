#pragma once
// What the user bats with: the batter's buttons, the sticks, the runners who may steal, and a tray with the ways of
// batting.
#include "Script/UI/InGame/IngameUI.h"

class KXUIHitterButtons;
class UIJoystick;
class UIStealManager;

class KXUIHitterControllerManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Hitter",
                                            .UIType = eUIType::Modeless};
    void Present(bool shown) override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

    static eHitterControl ControllType();
    void ToggleHitterMode();  // he aims himself, or the bat follows the pitch
    void ToggleTray();
    static bool IsTrayOpen();  // it needs the place of the guessed pitches
    void SelectControll(eHitterControl type);
    void HitterPowerToggle();

    Ref<KXUIHitterButtons> m_pButtons;
    Ref<UIJoystick> m_pJoystick;                // moves the bat or a guess, and turns a bunt
    Ref<UIJoystick> m_cUIBuntJoystick;          // moves the bat in a bunt
    Ref<UIJoystick> m_pOneHandSwing;            // moves the bat, and swings when it is let go
    Ref<UIJoystick> m_cUIBatDirectionJoystick;  // with both hands: where he means to hit
    Ref<UIStealManager> m_pStealManager;
    Ref<SceneObject> m_goBuntSelect, m_goAimSelect;  // shown while he bunts, while he aims
    Ref<SceneObject> m_goSBGuideIndicator, m_pHintSwing, m_pHintOneHand, m_pHintBunt, m_pHintSteal;
    Ref<SceneObject> bunt, aim, style, tray;
    Ref<SceneObject> power, powerOn;                // the key of the power for one pitch, and its mark
    Ref<SceneObject> powerSwing, m_goPowerSelect;   // the key of the power swing, and its mark while it is chosen
    std::vector<Ref<SceneObject>> m_arrSelectType;  // marks in the tray, by eHitterControl
    FIELDS(m_pButtons, m_pJoystick, m_cUIBuntJoystick, m_pOneHandSwing, m_cUIBatDirectionJoystick, m_pStealManager,
           m_goBuntSelect, m_goAimSelect, m_goSBGuideIndicator, m_pHintSwing, m_pHintOneHand, m_pHintBunt, m_pHintSteal,
           bunt, aim, style, tray, power, powerOn, powerSwing, m_goPowerSelect, m_arrSelectType)
    METHODS(ToggleHitterMode, ToggleTray, SelectControll, HitterPowerToggle)

private:
    void ShowControls() const;
    void ShowHints();
    void OnTouchMove(Vec2 drag);
    void OnTouchEnd();
    void OnBuntMove(Vec2 drag);
    void OnBuntEnd();
    void OnOneHandEnd();
    void OnStickDirection(Vec2 direction);

    int m_iPitchesSeen = 0, m_iSeenWithOneHand = 0;
    bool m_bPitchFlies = false;
};
