#pragma once
// The controller of the base runners, and of the batter once he runs.
#include "Script/Match/Control/KXActorCtrl.h"

class KXActionHitter;

class KXActorCtrl_Runner : public KXActorCtrl {
public:
    using KXActorCtrl::KXActorCtrl;
    void RegeditRunnerToHitter(const KXActorCtrlArgs&);
    void HitsToRunning(const KXActorCtrlArgs&);
    void HomeRunToSlowRunning(const KXActorCtrlArgs&);
    void FoulToHitterRunning(const KXActorCtrlArgs&);
    void FoulToRunnerRunning(const KXActorCtrlArgs&);
    void RecordToHomerun(const KXActorCtrlArgs&);
    void HomerunToRunning(const KXActorCtrlArgs&);
    void LeadStep(const KXActorCtrlArgs&);
    void CombackBaseToWalk(const KXActorCtrlArgs&);
    void CombackBaseToNormal(const KXActorCtrlArgs&);
    void PushingToCancelSteal(const KXActorCtrlArgs&);  // a walk pushes them on
    void PushingToAcceptSteal(const KXActorCtrlArgs&);  // while they were stealing
    void PushingToHitter(const KXActorCtrlArgs&);
    void SkipToDestBase(const KXActorCtrlArgs&);
    void SkipToSafeBaseLead(const KXActorCtrlArgs&);
    void SkipToSafeBase(const KXActorCtrlArgs&);
    void SkipToMainSafeBase(const KXActorCtrlArgs&);
    void SkipToHomerun(const KXActorCtrlArgs&);
    void SimulAllSkipToHomerun(const KXActorCtrlArgs&);
    void ErrorPlay(const KXActorCtrlArgs&);
    void CheckPlay(const KXActorCtrlArgs&);
    virtual void StartAutoRunning(const KXActorCtrlArgs&);
    void StopAutoRunning(const KXActorCtrlArgs&);
    void MoveToDogout(const KXActorCtrlArgs&);
    void RecordToMainSafeBase(const KXActorCtrlArgs&);
    void GroundRuleDouble(const KXActorCtrlArgs&);
    void DeadBall(const KXActorCtrlArgs&);
    void ChangeRunner(const KXActorCtrlArgs&);
    void ChangeRunners(const KXActorCtrlArgs&);
    void ChangeStretch(const KXActorCtrlArgs&);
    virtual void CheckAIToChangeRunner(const KXActorCtrlArgs&) {}
    void CancelStealBase(const KXActorCtrlArgs&);
    void CancelStealRecoard(const KXActorCtrlArgs&);
    virtual void StartCheckSteal(const KXActorCtrlArgs&) {}
    virtual void EndCheckSteal(const KXActorCtrlArgs&) {}
    virtual void CheckStealAI(const KXActorCtrlArgs&) {}
    void StealPlay(const KXActorCtrlArgs&);
    void Advance2OutFull(const KXActorCtrlArgs&);
    void HomerunAction1(const KXActorCtrlArgs&);
    void HomerunAction2(const KXActorCtrlArgs&);
    void HomerunAction3(const KXActorCtrlArgs&);
    void HomerunAction4(const KXActorCtrlArgs&);
    void ClearRunner(const KXActorCtrlArgs&);
    void ClearFlowAction(const KXActorCtrlArgs&);
    void ToggleOn(const KXActorCtrlArgs&);
    void ToggleOff(const KXActorCtrlArgs&);
    void EnableHUD(const KXActorCtrlArgs&);
    void DisableHUD(const KXActorCtrlArgs&);
    void EndPlaying(const KXActorCtrlArgs&);

    void RegiditRunner(eEnterOrder runnerID, eBASE safeBase);
    void RegiditRunner(KXActionHitter* runner, eBASE safeBase);

protected:
    bool Run(int commandID, const KXActorCtrlArgs& args) override;
    virtual void SetSelfAction(KXActionHitter*) {}  // who decides for this runner
};
