#include "Script/UI/InGame/Substitution/KXUIChangePlayerToDefender.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToTraceTarget.h"

void KXUIChangePlayerToDefender::Open() {
    SetOutPlayer(Single::Engine()->GetActorToPitcher(), Single::Engine()->GetTeamToDefense()->m_dicChangeToPitcher);
}
bool KXUIChangePlayerToDefender::GiveOrder() const {
    return IngameUI::Port().ChangePitcher(m_pSelectInPlayer->Info()->eOrderID);
}

DESCRIBE(KXUIChangePlayerToDefender)
