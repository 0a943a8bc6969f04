#pragma once
// The player's controllers: they take his orders from the port, and the actors carry them out. What he doesn't order,
// his runners decide for themselves; his fielders catch by themselves, and throw where he says.
#include "Script/Match/Control/KXActorCtrl_Catcher.h"
#include "Script/Match/Control/KXActorCtrl_Defender.h"
#include "Script/Match/Control/KXActorCtrl_Hitter.h"
#include "Script/Match/Control/KXActorCtrl_Pitcher.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"

class KXActor;
struct CtrlOrder;
enum class eCameraStep : int32_t;
enum class eHitterControl : int32_t;
enum class eHitterCtrlState : int32_t;

// His ways of batting exclude each other: while one is on, the others are locked, and come back as they were.
class KXActorMNCtrl_Hitter : public KXActorCtrl_Hitter {
public:
    using KXActorCtrl_Hitter::KXActorCtrl_Hitter;
    void ReadyHitter(const KXActorCtrlArgs&) override;
    void ReadyBatting(const KXActorCtrlArgs&) override;
    void HitTiming(const KXActorCtrlArgs&) override {}
    void EndBatting(const KXActorCtrlArgs&) override;
    void ShowBallMark(const KXActorCtrlArgs&) override;

    void OnUIEventSwing(const CtrlOrder& order);
    void OnUIEventPower(const CtrlOrder& order);
    void OnUIEventBunt(const CtrlOrder& order);
    void OnUIEventAutoTraceBat(const CtrlOrder& order);
    void OnUIEventHitterControl(const CtrlOrder& order);
    void HitterPowerToggle(const CtrlOrder& order);
    void OnUIEventTouchDirection(const CtrlOrder& order);
    void OnUIEventTouchGuessedStrikeZone(const CtrlOrder& order);
    void OnUIEventTouchBatDirection(const CtrlOrder& order);
    void OnUIEventTouchEnd(const CtrlOrder& order);

protected:
    void SetActionToBunt() override;
    void SetActionToSwing(bool isAISwing, float tickPart) override;
    virtual bool IsRapidSwing();  // too early or too late for a real one
    // What he has just done, for a controller that passes it on.
    virtual void OnRapidSwing(eDirectionNine /*direction*/) {}
    virtual void OnSwingCharged() {}
    virtual void OnBuntChanged(bool /*isBunting*/) {}

private:
    void ResetHitterControll();  // the way of batting that he has chosen for this batter
    void SetControllType(eHitterControl type);
    bool IsBuntChosen() const;
    void SetBunt(bool on);
    void SetAutoTrace(eHitterCtrlState state);
    void SetCtrlStateToPower(eHitterCtrlState state);
    void SetCtrlStateToAuto(eHitterCtrlState state);
    eHitterCtrlState SetCtrlStateToBunt(eHitterCtrlState state);
    static void SetKeepButtonState();
    static eHitterCtrlState LoadToAutoTarget();
    static void SaveToAutoTarget(eHitterCtrlState state);
    void SwingAfterCatch();
    static void ShowTiming();

    Ref<KXActor> m_pPlainBunter;  // the batter who bunts without moving his bat
};

class KXActorMNCtrl_Pitcher : public KXActorCtrl_Pitcher {
public:
    using KXActorCtrl_Pitcher::KXActorCtrl_Pitcher;
    void ReadyToPosition(const KXActorCtrlArgs&) override { SetReadyOnMound(); }
    void ReadyToPitch(const KXActorCtrlArgs&) override;
    void StartCheckBase(const KXActorCtrlArgs&) override;
    void EndCheckBase(const KXActorCtrlArgs&) override;
    void SpecificCheckToBase(const KXActorCtrlArgs& args) override;
    void SelectBallType(const KXActorCtrlArgs&) override;
    void StartPitchPoint(const KXActorCtrlArgs&) override;
    void SelectBallGauge(const KXActorCtrlArgs&) override;
    void StartPitch(const KXActorCtrlArgs&) override;

    void OnUIEventSelectedPitchType(const CtrlOrder& order);
    void OnUIEventToCheckBase(const CtrlOrder& order);
    void OnUIEventTouchDirection(const CtrlOrder& order);
    void OnUIEventToIntentionFourBall(const CtrlOrder& order);
    void OnUIEventSelectGauge(const CtrlOrder& order);
    void OnUIEventPress(const CtrlOrder& order);
    void OnUIEventRelease(const CtrlOrder& order);
    void PitcherPowerToggle(const CtrlOrder& order);
    void OnUIEventLookAtBase(const CtrlOrder& order);

protected:
    virtual void ChoosePitchType(ePitchType type) { SetPitchType(type); }
    virtual void OnGaugeStarted();  // the wind-up begins with it
    virtual void OnGaugeEnded() {}
    virtual void OnPickOff(eBASE /*base*/) {}
    virtual void OnWalk() {}

private:
    void CheckBase(eEnterOrder runnerID);
    void OnUIEventStartGauge();
    void ResetCamera();
    void OnUIEventSpeedGauge(float speed);
    void OnUIEventControlGauge(float control);
    static void ClearOrders();

    std::optional<eCameraStep> m_eCameraBeforeLook;  // set while he looks at a base
};

class KXActorMNCtrl_Catcher : public KXActorCtrl_Catcher {
public:
    using KXActorCtrl_Catcher::KXActorCtrl_Catcher;
};

class KXActorMNCtrl_Runner : public KXActorCtrl_Runner {
public:
    using KXActorCtrl_Runner::KXActorCtrl_Runner;
    void InitialController() override;
    void FinalController() override;
    void StartCheckSteal(const KXActorCtrlArgs&) override;
    void EndCheckSteal(const KXActorCtrlArgs&) override;

    void OnUIEventToSteal(const CtrlOrder& order);
    void OnUIEventToAdvance(const CtrlOrder& order);
    void OnUIEventToTurn(const CtrlOrder& order);
    void OnUIEventToAllAdvance(const CtrlOrder& order);
    void OnUIEventToAllTurn(const CtrlOrder& order);

protected:
    void SetSelfAction(KXActionHitter* runner) override;
    virtual void OnStealChanged(KXActionHitter& /*runner*/) {}
    virtual void AdvanceRunner(eEnterOrder runnerID, eBASE base);

    static bool IsOrderable();
    static bool IsBusy(const KXActionHitter* runner);  // in a motion that takes no order
    static void ShowFail(eEnterOrder runnerID);
    static void ShowFailToTurn(const KXActionHitter& runner, eBASE base);

private:
    static eEnterOrder FindRunnerToAdvance(eBASE base);
    static void TurnRunner(eBASE base);
    void StealPlayer(eEnterOrder runnerID);
    void StealProcess(eBASE base, bool isOn);  // the runners whom he pushes on go with him
};

class KXActorMNCtrl_Defender : public KXActorCtrl_Defender {
public:
    using KXActorCtrl_Defender::KXActorCtrl_Defender;
    void InitialController() override;
    void ShiftPlay(const KXActorCtrlArgs& args) override;
    void ShiftPlayImmediate(const KXActorCtrlArgs& args) override;
    void StartHitsDefense(const KXActorCtrlArgs& args) override;
    void StartStealDefense(const KXActorCtrlArgs& args) override;
    void StartCheckDefense(const KXActorCtrlArgs& args) override;
    void StartErrorDefense(const KXActorCtrlArgs& args) override;
    void StopDefense(const KXActorCtrlArgs& args) override;

    void OnUIEventToThrow(const CtrlOrder& order);
    virtual void OnUIEventToShift(const CtrlOrder& order);

protected:
    void RegeditEventToUI();

private:
    void ClearEventToUI();
};
