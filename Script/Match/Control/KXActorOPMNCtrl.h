#pragma once
// The controllers of the one-player mode, which only the developer's tool OnePlayerMode starts: the user steers the
// selected player of his team, as a runner and as a fielder, and the computer plays the rest.
#include "Script/Match/Control/KXActorMNCtrl.h"

class KXActionDefender;
struct OnBallMomentEvent;

class KXActorOPMNCtrl_Runner : public KXActorMNCtrl_Runner {
public:
    using KXActorMNCtrl_Runner::KXActorMNCtrl_Runner;
    void InitialController() override;
    void FinalController() override;
    void StartAutoRunning(const KXActorCtrlArgs&) override;

    static KXActionHitter* Selected();  // none while he is no runner

private:
    void OnUIEventToOnePlayerAdvance(const CtrlOrder& order);
    void OnUIEventToOnePlayerTurn(const CtrlOrder&);
    void OnUIEventToSliding(const CtrlOrder&);
    void OnUIEventToStop(const CtrlOrder&);
    void OnUIEventToLeftSideStep(const CtrlOrder& order);
    void OnUIEventToRightSideStep(const CtrlOrder& order);
    static bool AdvanceSelected(KXActionHitter& runner, eBASE goal, eBASE next);
    static bool IsWayFree(const KXActionHitter& runner, eBASE goal, eBASE next);
};

// When the selected fielder gets the ball, the match waits for the throw gauge.
class KXActorOPMNCtrl_Defender : public KXActorCtrl_Defender {
public:
    enum class eGaugeResult { Speed, Control };  // which of the two a ThrowGauge order carries

    using KXActorCtrl_Defender::KXActorCtrl_Defender;
    void InitialController() override;
    void FinalController() override { ClearEventToUI(); }
    void ShiftPlay(const KXActorCtrlArgs&) override {}
    void ShiftPlayImmediate(const KXActorCtrlArgs&) override {}
    void StartHitsDefense(const KXActorCtrlArgs& args) override;
    void StopDefense(const KXActorCtrlArgs& args) override;

    static KXActionDefender* Selected();  // none while he doesn't field

private:
    void RegeditEventToUI();
    static void ClearEventToUI();
    void OnBallMoment(const OnBallMomentEvent& event);
    void OnUIEventToThrow(const CtrlOrder& order);
    void OnUIEventToGauge(const CtrlOrder& order);
    static void SpeedCallback(float speed);
    static void ControllCallback(float control);
    void OnUIEventTouchMoveDirection(const CtrlOrder& order);
    void OnUIEventTouchEnd(const CtrlOrder&);
};
