#pragma once
// The opponent's controllers in a match between two players. They decide nothing: each receives the messages of its
// role from the other client and has the actors replay them.
#include "Script/Match/Control/KXActorCtrl_Defender.h"
#include "Script/Match/Control/KXActorCtrl_Hitter.h"
#include "Script/Match/Control/KXActorCtrl_Pitcher.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"
#include "Script/Network/Messages/Peer.h"

namespace Tcp::PVP {
struct S2C_SelectBallType;
}

class KXActorPvPAICtrl_Hitter : public KXActorCtrl_Hitter {
public:
    using KXActorCtrl_Hitter::KXActorCtrl_Hitter;
    void InitialController() override;
    void ReadyHitter(const KXActorCtrlArgs&) override;
    void HitTiming(const KXActorCtrlArgs&) override {}
    void ReadyBatting(const KXActorCtrlArgs&) override;

protected:
    void SetActionToBunt() override {}
    void SetActionToSwing(bool /*isAISwing*/, float /*tickPart*/) override {}

private:
    void ActionToSwing(const Tcp::PVP::C2C_Swing& message);
    void ActionBunt(const Tcp::PVP::C2C_Bunt& message);
    void SetSkillInfo(const Tcp::PVP::C2C_SkillActiveInfo& message);
};

class KXActorPvPAICtrl_Pitcher : public KXActorCtrl_Pitcher {
public:
    using KXActorCtrl_Pitcher::KXActorCtrl_Pitcher;
    void InitialController() override;
    void ReadyToPosition(const KXActorCtrlArgs&) override { SetReadyOnMound(); }
    void ReadyToPitch(const KXActorCtrlArgs&) override;
    void SelectBallType(const KXActorCtrlArgs&) override {}
    void StartPitch(const KXActorCtrlArgs&) override {}

private:
    void OnEventSelectedPitchType(const Tcp::PVP::S2C_SelectBallType& notice);
    void OnEventEndBallSelect(const Tcp::PVP::C2C_EndSelectBallType& message);
    void OnEventBallInfo(const Tcp::PVP::C2C_BallInfo& message);
    void OnUIEventToCheckBase(const Tcp::PVP::C2C_CheckBase& message);
};

class KXActorPvPAICtrl_Runner : public KXActorCtrl_Runner {
public:
    using KXActorCtrl_Runner::KXActorCtrl_Runner;
    void InitialController() override;

protected:
    void SetSelfAction(KXActionHitter* runner) override;
    void BookingSteal(const Tcp::PVP::C2C_Steal& message);
    void OnRun(const Tcp::PVP::C2C_Run& message);
    void StopRun(const Tcp::PVP::C2C_RunStop& message);
    void RunUtrun(const Tcp::PVP::C2C_RunUturn& message);
    void RenewDest(const Tcp::PVP::C2C_RenewDest& message);
    void SetRunnerPos(const Tcp::PVP::C2C_RunPos& message);
    void PossibleTagUp(const Tcp::PVP::C2C_PossibleTagUp& message);
};

class KXActorPvPAICtrl_Defender : public KXActorCtrl_Defender {
public:
    using KXActorCtrl_Defender::KXActorCtrl_Defender;
    void InitialController() override;
    void StartHitsDefense(const KXActorCtrlArgs& args) override;
    void PvPAIJudgeDecision(const KXActorCtrlArgs&) override;

private:
    void SetHardCatch(const Tcp::PVP::C2C_HardCatch& message);
    void SetCatchPlayerInfo(const Tcp::PVP::C2C_CatchPlayerInfo& message);
    void SetCatchMotion(const Tcp::PVP::C2C_CatchMotion& message);
    void SetCatch(const Tcp::PVP::C2C_Catch& message);
    void SetCathedAction(const Tcp::PVP::C2C_CatchedAction& message);
    void SetPvPThrow(const Tcp::PVP::C2C_ThrowInfo& message);
    void SetChangeCatcher(const Tcp::PVP::C2C_ChangeCatcher& message);
    void SetDefenderTargetPos(const Tcp::PVP::C2C_DefenderTargetPos& message);
    void SetFlowActionToSlowStopRunAim(const Tcp::PVP::C2C_FlowActionToSlowStopRunAim& message);
    void SetJudgeDecision(const Tcp::PVP::C2C_JudgeDecision& message);
};
