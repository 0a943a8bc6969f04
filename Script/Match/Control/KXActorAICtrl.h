#pragma once
// The computer's controllers: what the player would choose by touch, they ask the coach, and carry it out at once.
#include "Script/Match/Control/KXActorCtrl_Catcher.h"
#include "Script/Match/Control/KXActorCtrl_Defender.h"
#include "Script/Match/Control/KXActorCtrl_Hitter.h"
#include "Script/Match/Control/KXActorCtrl_Pitcher.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"

class KXActorAICtrl_Hitter : public KXActorCtrl_Hitter {
public:
    using KXActorCtrl_Hitter::KXActorCtrl_Hitter;
    void ReadyHitter(const KXActorCtrlArgs&) override;
    void HitTiming(const KXActorCtrlArgs&) override { SetHitTiming(false); }
    void CheckFakeBunt(const KXActorCtrlArgs&) override;
    void CheckBuntAI(const KXActorCtrlArgs&) override;
    void CheckAIToChangeHitter(const KXActorCtrlArgs&) override;
    void ReadyBatting(const KXActorCtrlArgs&) override;

protected:
    void SetActionToBunt() override;
    void SetActionToSwing(bool isAISwing, float tickPart) override;
};

class KXActorAICtrl_Pitcher : public KXActorCtrl_Pitcher {
public:
    using KXActorCtrl_Pitcher::KXActorCtrl_Pitcher;
    void ReadyToPosition(const KXActorCtrlArgs&) override { SetReadyOnMound(); }
    void ReadyToPitch(const KXActorCtrlArgs&) override;
    void EndCheckBase(const KXActorCtrlArgs&) override;
    void CheckAIToChangePitcher(const KXActorCtrlArgs&) override;
    void SelectBallType(const KXActorCtrlArgs&) override;
    void SelectBallGauge(const KXActorCtrlArgs&) override;
    void StartPitch(const KXActorCtrlArgs&) override;
};

class KXActorAICtrl_Catcher : public KXActorCtrl_Catcher {
public:
    using KXActorCtrl_Catcher::KXActorCtrl_Catcher;
};

class KXActorAICtrl_Runner : public KXActorCtrl_Runner {
public:
    using KXActorCtrl_Runner::KXActorCtrl_Runner;
    void CheckStealAI(const KXActorCtrlArgs&) override;
    void CheckAIToChangeRunner(const KXActorCtrlArgs&) override;

protected:
    void SetSelfAction(KXActionHitter* runner) override;
};

class KXActorAICtrl_Defender : public KXActorCtrl_Defender {
public:
    using KXActorCtrl_Defender::KXActorCtrl_Defender;
    void ShiftPlay(const KXActorCtrlArgs& args) override;
    void ShiftPlayImmediate(const KXActorCtrlArgs& args) override;
};
