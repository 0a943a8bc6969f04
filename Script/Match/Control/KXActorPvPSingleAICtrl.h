#pragma once
// The computer in the opponent's place in a match over the relay. It plays as always, and the relay hears from it what
// it would hear from a player. The runners are the computer's ordinary ones.
#include "Script/Match/Control/KXActorAICtrl.h"

namespace Tcp::PVP {
struct S2C_SelectBallType;
}

class KXActorPvPSingleAICtrl_Hitter : public KXActorAICtrl_Hitter {
public:
    using KXActorAICtrl_Hitter::KXActorAICtrl_Hitter;
    void ReadyHitter(const KXActorCtrlArgs& args) override;

protected:
    void SetActionToBunt() override;
    void SetActionToSwing(bool isAISwing, float tickPart) override;

private:
    bool m_isReady = false;  // else the pitch was thrown to the player, who has dropped out since and so takes it
};

class KXActorPvPSingleAICtrl_Pitcher : public KXActorAICtrl_Pitcher {
public:
    using KXActorAICtrl_Pitcher::KXActorAICtrl_Pitcher;
    void CheckAIToChangePitcher(const KXActorCtrlArgs&) override {}
    void EndCheckBase(const KXActorCtrlArgs& args) override;
    void SelectBallType(const KXActorCtrlArgs& args) override;
    void StartPitch(const KXActorCtrlArgs& args) override;

private:
    void OnEventSelectedPitchType(const Tcp::PVP::S2C_SelectBallType& notice);

    bool m_hasChosen = false;  // else the pitch under way is the player's, who has dropped out since
};

using KXActorPvPSingleAICtrl_Runner = KXActorAICtrl_Runner;

class KXActorPvPSingleAICtrl_Defender : public KXActorAICtrl_Defender {
public:
    using KXActorAICtrl_Defender::KXActorAICtrl_Defender;
    void StartHitsDefense(const KXActorCtrlArgs& args) override;
};
