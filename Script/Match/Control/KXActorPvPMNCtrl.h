#pragma once
// The player's controllers in a match over the relay: the manual ones, which also tell the other client what he
// decides.
#include "Script/Match/Control/KXActorMNCtrl.h"

namespace Tcp::PVP {
struct S2C_SelectBallType;
}

class KXActorPvPMNCtrl_Hitter : public KXActorMNCtrl_Hitter {
public:
    using KXActorMNCtrl_Hitter::KXActorMNCtrl_Hitter;

protected:
    void SetActionToBunt() override;
    void SetActionToSwing(bool isAISwing, float tickPart) override;
    bool IsRapidSwing() override;
    void OnRapidSwing(eDirectionNine direction) override;
    void OnSwingCharged() override;
    void OnBuntChanged(bool isBunting) override;
};

// The relay confirms the type of each pitch. The wind-up begins a little after the release, so that the batter's swing
// can come back before the ball is at the plate.
class KXActorPvPMNCtrl_Pitcher : public KXActorMNCtrl_Pitcher {
public:
    using KXActorMNCtrl_Pitcher::KXActorMNCtrl_Pitcher;
    void FinalController() override;
    void SelectBallType(const KXActorCtrlArgs& args) override;
    void StartPitch(const KXActorCtrlArgs&) override {}

protected:
    void ChoosePitchType(ePitchType type) override;
    void OnGaugeStarted() override;
    void OnGaugeEnded() override;
    void OnPickOff(eBASE base) override;
    void OnWalk() override;

private:
    void OnEventSelectedPitchType(const Tcp::PVP::S2C_SelectBallType& notice);
    void OnUIEventToPreparePitch(const CtrlOrder& order);
    void CountDown(int visit);

    ePitchType m_preparedType = ePitchType::None;  // thrown when his time is up
    bool m_bThrownByClock = false;
};

class KXActorPvPMNCtrl_Runner : public KXActorMNCtrl_Runner {
public:
    using KXActorMNCtrl_Runner::KXActorMNCtrl_Runner;
    void InitialController() override;

protected:
    void OnStealChanged(KXActionHitter& runner) override;
    void AdvanceRunner(eEnterOrder runnerID, eBASE base) override;

private:
    void OnUIEventToLongLead(const CtrlOrder& order);
};

class KXActorPvPMNCtrl_Defender : public KXActorMNCtrl_Defender {
public:
    using KXActorMNCtrl_Defender::KXActorMNCtrl_Defender;
    void StartHitsDefense(const KXActorCtrlArgs& args) override;
    void StartErrorDefense(const KXActorCtrlArgs& args) override;
};
