#pragma once
// What the player pitches with: the left thumb aims, the right one throws one of the pitches.
#include "Script/UI/InGame/IngameUI.h"

class KXUICheckBaseManager;
class KXUIJoystickController;
class KXUIPitchGaugeCircleSpeedManager;
class KXUISelectPitchTypeManager;

class KXUIPitcherControllerManager : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - Controller_Pitcher",
                                            .UIType = eUIType::Modeless};
    std::optional<bool> IsWanted() const override;
    void OnEnable() override;
    void OnFrame() override;

    void OnEventToPressPitch(ePitchType eType);
    void OnEventReleasePitch();

    Ref<KXUIJoystickController> m_pJoystick;
    Ref<KXUISelectPitchTypeManager> m_pSelPitchType;
    Ref<KXUICheckBaseManager> m_pCheckBase;
    Ref<KXUIPitchGaugeCircleSpeedManager> m_PitchCircleGauge;
    Ref<SceneObject> m_pThumbs;               // all that he touches
    std::vector<Ref<SceneObject>> m_arrHint;  // until he knows
    FIELDS(m_pJoystick, m_pSelPitchType, m_pCheckBase, m_PitchCircleGauge, m_pThumbs, m_arrHint)

private:
    bool m_bHeld = false, m_bReleased = false;  // let go before the gauge began
    int m_iPitches = 0;
};
