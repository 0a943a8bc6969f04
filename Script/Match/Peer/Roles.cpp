#include "Script/Match/Peer/Roles.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace Roles {

bool PeerBats() { return Single::GameStep()->IsRealPvPStep() && !Single::Engine()->IsAttackToUser(); }
bool PeerFields() { return Single::GameStep()->IsRealPvPStep() && Single::Engine()->IsAttackToUser(); }

bool AreRunnersReported() {
    using enum eGameStep;
    constexpr StepSet Plays = GameSteps::BallInPlay | StepSet{StartPitch, Pitching, CatcherCatch, FoulPlay};
    return Single::GameStep()->IsCurrentStep(Plays) && Plays.Has(Single::GameStep()->m_eCurrentEnemyUserGameStep);
}

void SendAsBatter(const Network::TcpGroupC2C& message) { Single::Engine()->GetTeamToAttack()->Network->Send(message); }
void SendAsFielder(const Network::TcpGroupC2C& message) {
    Single::Engine()->GetTeamToDefense()->Network->Send(message);
}

}  // namespace Roles
