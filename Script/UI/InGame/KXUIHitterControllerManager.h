#pragma once
// What the player bats with: the buttons of the batter, a stick for who aims himself, and the runners who may steal.
#include "Script/UI/InGame/IngameUI.h"

class KXUIHitterButtons;
class UIJoystick;
class UIStealManager;

class KXUIHitterControllerManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Hitter",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override;
    void OnStart() override;
    void OnFrame() override;

    void ToggleHitterMode();  // he aims himself, or the bat follows the pitch
    void OnTouchMove(Tracked* pSender, const KXEventArgs* pArgs);
    void OnTouchEnd(Tracked* pSender, const KXEventArgs* pArgs);

    Ref<KXUIHitterButtons> m_pButtons;
    Ref<UIJoystick> m_pJoystick;
    Ref<UIStealManager> m_pStealManager;
    Ref<SceneObject> m_goBuntSelect, m_goAimSelect;  // shown while he bunts, while he aims
    Ref<SceneObject> m_pHintSwing, m_pHintBunt;
    FIELDS(m_pButtons, m_pJoystick, m_pStealManager, m_goBuntSelect, m_goAimSelect, m_pHintSwing, m_pHintBunt)
    METHODS(ToggleHitterMode)

private:
    static bool IsAiming();
};
