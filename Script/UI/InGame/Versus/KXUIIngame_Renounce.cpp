#include "Script/UI/InGame/Versus/KXUIIngame_Renounce.h"

#include "Script/Match/Peer/KXPvPMgr.h"

bool KXUIIngame_Renounce::IsWanted() const { return Facts().opponentGaveUp; }

void KXUIIngame_Renounce::OpenSample() {
    PlaySampleUntil([] { return IsStep({eGameStep::SelectBallType}); });
    KXPvPMgr::Instance()->Facts.opponentGaveUp = true;
}

INGAME_UI_ON(KXUIIngame_Renounce, Ranked)
