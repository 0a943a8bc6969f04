#pragma once
// The controller of the fielders as a group, the pitcher and the catcher among them.
#include "Script/Match/Control/KXActorCtrl.h"

class KXActionDefender;

class KXActorCtrl_Defender : public KXActorCtrl {
public:
    using KXActorCtrl::KXActorCtrl;
    void RecordToPlayCount(const KXActorCtrlArgs&);
    void EnterBasicPosition(const KXActorCtrlArgs&);
    void ReadyPositioning(const KXActorCtrlArgs&);
    void BasicPositioning(const KXActorCtrlArgs&);
    void CheckPositioning(const KXActorCtrlArgs&);
    void ReadyDefenderMove(const KXActorCtrlArgs&) {}
    virtual void ShiftPlay(const KXActorCtrlArgs&);  // to the shift that the state holds
    virtual void ShiftPlayImmediate(const KXActorCtrlArgs&);
    void SkipToStandReadyPositioning(const KXActorCtrlArgs&);
    void SkipToDefenseReadyPositioning(const KXActorCtrlArgs&);
    void SkipToBasicPositioning(const KXActorCtrlArgs&);
    virtual void StartHitsDefense(const KXActorCtrlArgs&);
    void StartPitchToStealDefense(const KXActorCtrlArgs&);
    virtual void StartStealDefense(const KXActorCtrlArgs&);
    virtual void StartCheckDefense(const KXActorCtrlArgs&);
    virtual void StartErrorDefense(const KXActorCtrlArgs&);
    virtual void StopDefense(const KXActorCtrlArgs&);
    void StopDefenseToNoIdle(const KXActorCtrlArgs&);
    void MoveToDugout(const KXActorCtrlArgs&);
    void DelEventToEnter(const KXActorCtrlArgs&);
    void ToggleOn(const KXActorCtrlArgs&);
    void ToggleOff(const KXActorCtrlArgs&);
    void EnableHUD(const KXActorCtrlArgs&);
    void DisableHUD(const KXActorCtrlArgs&);
    void Stretch(const KXActorCtrlArgs&);
    void CalcCatchInfo(const KXActorCtrlArgs&);
    virtual void PvPAIJudgeDecision(const KXActorCtrlArgs&) {}
    void ChangeDefender(const KXActorCtrlArgs&);
    void ChangeStretch(const KXActorCtrlArgs&);

protected:
    bool Run(int commandID, const KXActorCtrlArgs& args) override;
    static void SetDefenderToPosition(const KXActorCtrlArgs& args, eSimulCtrlShift shift);
    static void SetDefenderToPositionImmediate(const KXActorCtrlArgs& args, eSimulCtrlShift shift);
    static void StartDefense(void (KXActionDefender::*play)());
};
