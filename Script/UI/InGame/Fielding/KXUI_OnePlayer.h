#pragma once
// The controls of the one-player mode (see KXActorOPMNCtrl.h): keys for the selected runner; a stick, the bases and the
// throw gauge for the selected fielder. Each group shows while its orders are open.
#include "Script/Match/Control/Gauge/KXUIPitchGaugeManager.h"
#include "Script/UI/InGame/IngameUI.h"

class UIJoystick;
namespace engine {
class Widget;
}

class KXUI_OnePlayer : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - OnePlayer",
                                            .UIType = eUIType::Modeless};
    Ref<SceneObject> running, leading, throwing, needle;
    Ref<UIJoystick> stick;
    Ref<Widget> window;  // the needle must stop inside it for an accurate throw
    Ref<SceneObject> m_pBaseNone;
    FIELDS(running, leading, throwing, needle, stick, window, m_pBaseNone)
    METHODS(OnEventToAadvanceOnePlayerDown, OnEventToAadvanceOnePlayerUp, OnEventToTurnOnePlayer, OnEventToSliding,
            OnEventToStop, OnEventToLeftSideStepDown, OnEventToLeftSideStepUp, OnEventToRightSideStepDown,
            OnEventToRightSideStepUp, OnEventToBaseDown, OnEventToBaseUp)

    bool IsWanted() const override;
    void OnCreate() override;
    void OnTick() override;
    void OnFrame() override;
    void OnDisable() override;
    void OpenSample() override;

    void OnEventToAadvanceOnePlayerDown() { Port().Give(eCtrlOrder::AdvanceOne, m_bAdvance = true); }
    void OnEventToAadvanceOnePlayerUp() { Port().Give(eCtrlOrder::AdvanceOne, m_bAdvance = false); }
    void OnEventToTurnOnePlayer() { Port().Give(eCtrlOrder::TurnOne); }
    void OnEventToSliding() { Port().Give(eCtrlOrder::Sliding); }
    void OnEventToStop() { Port().Give(eCtrlOrder::Stop); }
    void OnEventToLeftSideStepDown() { Port().Give(eCtrlOrder::LeftSideStep, true); }
    void OnEventToLeftSideStepUp() { Port().Give(eCtrlOrder::LeftSideStep, false); }
    void OnEventToRightSideStepDown() { Port().Give(eCtrlOrder::RightSideStep, true); }
    void OnEventToRightSideStepUp() { Port().Give(eCtrlOrder::RightSideStep, false); }
    // The first press chooses the base and starts the gauge, the release sets the speed, a second press the control.
    void OnEventToBaseDown(eBASE base);
    void OnEventToBaseUp();

private:
    void SetThrowGage();
    void OnStick(Vec2 direction);
    void OnStickEnd();

    std::optional<KXUIPitchGaugeManager> m_cThrwoGaugeMgr;  // while a throw is awaited
    bool m_isGaugeStarted = false;
    bool m_bAdvance = false;  // the advance key is held
};
