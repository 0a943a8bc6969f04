#pragma once
// The controllers of a simulated match. They decide nothing at the plate: pitch, swing and bunt are the ones that the
// simulator has prepared.
#include "Script/Match/Control/KXActorAICtrl.h"

class KXActorSimulCtrl_Hitter : public KXActorCtrl_Hitter {
public:
    using KXActorCtrl_Hitter::KXActorCtrl_Hitter;
    void ReadyHitter(const KXActorCtrlArgs&) override;
    void HitTiming(const KXActorCtrlArgs&) override { SetHitTiming(true); }
    void CheckBuntAI(const KXActorCtrlArgs&) override;
    void ReadyBatting(const KXActorCtrlArgs&) override;
    void CheckAIToChangeHitter(const KXActorCtrlArgs&) override;

protected:
    void SetActionToBunt() override;
    void SetActionToSwing(bool isAISwing, float tickPart) override;
};

class KXActorSimulCtrl_Pitcher : public KXActorCtrl_Pitcher {
public:
    using KXActorCtrl_Pitcher::KXActorCtrl_Pitcher;
    void ReadyToPosition(const KXActorCtrlArgs&) override { SetReadyOnMound(); }
    void ReadyToPitch(const KXActorCtrlArgs&) override;
    void SelectBallType(const KXActorCtrlArgs& args) override;
    void SelectBallGauge(const KXActorCtrlArgs& args) override { args.pCallFunc(); }
    void StartPitch(const KXActorCtrlArgs&) override;
    void CheckAIToChangePitcher(const KXActorCtrlArgs&) override;
    void SimulToInitPitchInfo(const KXActorCtrlArgs&) override;
};

using KXActorSimulCtrl_Catcher = KXActorAICtrl_Catcher;

class KXActorSimulCtrl_Runner : public KXActorAICtrl_Runner {
public:
    using KXActorAICtrl_Runner::KXActorAICtrl_Runner;
    void CheckStealAI(const KXActorCtrlArgs&) override {}  // the simulator has booked the steals
    void CheckAIToChangeRunner(const KXActorCtrlArgs&) override;
};

class KXActorSimulCtrl_Defender : public KXActorCtrl_Defender {
public:
    using KXActorCtrl_Defender::KXActorCtrl_Defender;
    void ShiftPlay(const KXActorCtrlArgs& args) override { SetDefenderToPosition(args, ChooseShift()); }
    void ShiftPlayImmediate(const KXActorCtrlArgs& args) override {
        SetDefenderToPositionImmediate(args, ChooseShift());
    }

    static eSimulCtrlShift FilterShift(eSimulCtrlShift proposed, eSimulCtrlDefender attitude);  // of the user's defence

private:
    static eSimulCtrlShift ChooseShift();  // and keeps it in the match state
};
