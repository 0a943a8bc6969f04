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

    void OnUIEventSwing(const CtrlOrder& cOrder);
    void OnUIEventPower(const CtrlOrder& cOrder);
    void OnUIEventBunt(const CtrlOrder& cOrder);
    void OnUIEventAutoTraceBat(const CtrlOrder& cOrder);
    void OnUIEventHitterControl(const CtrlOrder& cOrder);
    void HitterPowerToggle(const CtrlOrder& cOrder);
    void OnUIEventTouchDirection(const CtrlOrder& cOrder);
    void OnUIEventTouchGuessedStrikeZone(const CtrlOrder& cOrder);
    void OnUIEventTouchBatDirection(const CtrlOrder& cOrder);
    void OnUIEventTouchEnd(const CtrlOrder& cOrder);

protected:
    void SetActionToBunt() override;
    void SetActionToSwing(bool bIsAISwing, float fTickPart) override;
    virtual bool IsRapidSwing();  // too early or too late for a real one
    // What he has just done, for a controller that passes it on.
    virtual void OnRapidSwing(eDirectionNine /*direction*/) {}
    virtual void OnSwingCharged() {}
    virtual void OnBuntChanged(bool /*isBunting*/) {}

private:
    void ResetHitterControll();  // the way of batting that he has chosen for this batter
    void SetControllType(eHitterControl eType);
    bool IsBuntChosen() const;
    void SetBunt(bool bOn);
    void SetAutoTrace(eHitterCtrlState eState);
    void SetCtrlStateToPower(eHitterCtrlState eState);
    void SetCtrlStateToAuto(eHitterCtrlState eState);
    eHitterCtrlState SetCtrlStateToBunt(eHitterCtrlState eState);
    static void SetKeepButtonState();
    static eHitterCtrlState LoadToAutoTarget();
    static void SaveToAutoTarget(eHitterCtrlState eState);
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
    void SpecificCheckToBase(const KXActorCtrlArgs& CtrlArgs) override;
    void SelectBallType(const KXActorCtrlArgs&) override;
    void StartPitchPoint(const KXActorCtrlArgs&) override;
    void SelectBallGauge(const KXActorCtrlArgs&) override;
    void StartPitch(const KXActorCtrlArgs&) override;

    void OnUIEventSelectedPitchType(const CtrlOrder& cOrder);
    void OnUIEventToCheckBase(const CtrlOrder& cOrder);
    void OnUIEventTouchDirection(const CtrlOrder& cOrder);
    void OnUIEventToIntentionFourBall(const CtrlOrder& cOrder);
    void OnUIEventSelectGauge(const CtrlOrder& cOrder);
    void OnUIEventPress(const CtrlOrder& cOrder);
    void OnUIEventRelease(const CtrlOrder& cOrder);
    void PitcherPowerToggle(const CtrlOrder& cOrder);
    void OnUIEventLookAtBase(const CtrlOrder& cOrder);

protected:
    virtual void ChoosePitchType(ePitchType type) { SetPitchType(type); }
    virtual void OnGaugeStarted();  // the wind-up begins with it
    virtual void OnGaugeEnded() {}
    virtual void OnPickOff(eBASE /*base*/) {}
    virtual void OnWalk() {}

private:
    void CheckBase(eEnterOrder eRunner);
    void OnUIEventStartGauge();
    void ResetCamera();
    void OnUIEventSpeedGauge(float fSpeed);
    void OnUIEventControlGauge(float fControl);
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

    void OnUIEventToSteal(const CtrlOrder& cOrder);
    void OnUIEventToAdvance(const CtrlOrder& cOrder);
    void OnUIEventToTurn(const CtrlOrder& cOrder);
    void OnUIEventToAllAdvance(const CtrlOrder& cOrder);
    void OnUIEventToAllTurn(const CtrlOrder& cOrder);

protected:
    void SetSelfAction(KXActionHitter* pRunner) override;
    virtual void OnStealChanged(KXActionHitter& /*runner*/) {}
    virtual void AdvanceRunner(eEnterOrder eRunner, eBASE eBase);

    static bool IsOrderable();
    static bool IsBusy(const KXActionHitter* pRunner);  // in a motion that takes no order
    static void ShowFail(eEnterOrder eRunner);
    static void ShowFailToTurn(const KXActionHitter& runner, eBASE eBase);

private:
    static eEnterOrder FindRunnerToAdvance(eBASE eBase);
    static void TurnRunner(eBASE eBase);
    void StealPlayer(eEnterOrder eRunner);
    void StealProcess(eBASE eBase, bool bIsOn);  // the runners whom he pushes on go with him
};

class KXActorMNCtrl_Defender : public KXActorCtrl_Defender {
public:
    using KXActorCtrl_Defender::KXActorCtrl_Defender;
    void InitialController() override;
    void ShiftPlay(const KXActorCtrlArgs& CtrlArgs) override;
    void ShiftPlayImmediate(const KXActorCtrlArgs& CtrlArgs) override;
    void StartHitsDefense(const KXActorCtrlArgs& CtrlArgs) override;
    void StartStealDefense(const KXActorCtrlArgs& CtrlArgs) override;
    void StartCheckDefense(const KXActorCtrlArgs& CtrlArgs) override;
    void StartErrorDefense(const KXActorCtrlArgs& CtrlArgs) override;
    void StopDefense(const KXActorCtrlArgs& CtrlArgs) override;

    void OnUIEventToThrow(const CtrlOrder& cOrder);
    virtual void OnUIEventToShift(const CtrlOrder& cOrder);

protected:
    void RegeditEventToUI();

private:
    void ClearEventToUI();
};
