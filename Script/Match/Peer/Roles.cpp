#include "Script/Match/Peer/Roles.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Peer/KXNetworkController.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace Roles {

namespace {
using enum eGameStep;
constexpr StepSet RunnersSteps = GameSteps::BallInPlay | StepSet{StartPitch, Pitching, CatcherCatch, FoulPlay};
}  // namespace

bool PeerBats() { return Single::GameStep()->IsRealPvPStep() && !Single::Engine()->IsAttackToUser(); }
bool PeerFields() { return Single::GameStep()->IsRealPvPStep() && Single::Engine()->IsAttackToUser(); }

bool IsRunnersStep() { return Single::GameStep()->IsCurrentStep(RunnersSteps); }
bool AreRunnersReported() {
    return IsRunnersStep() && RunnersSteps.Has(Single::GameStep()->m_eCurrentEnemyUserGameStep);
}

void SendAsBatter(const Network::TcpGroupC2C& message) { Single::Engine()->GetTeamToAttack()->Network->Send(message); }
void SendAsFielder(const Network::TcpGroupC2C& message) {
    Single::Engine()->GetTeamToDefense()->Network->Send(message);
}

}  // namespace Roles
