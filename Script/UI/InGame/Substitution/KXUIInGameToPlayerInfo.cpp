#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"
#include "Script/UI/Widgets/OptionalParts.h"

void KXUIInGameToPlayerInfo::SetPlayerInfo(KXActor& actor, const KXActor*) {
    m_pActor = &actor;
    card->SetInfo(actor.Info()->Card());
    Write(position, KFSLocalization::GetGroupPosition(actor.Info()->eGroupPosition(), false));
}
void KXUIInGameToPlayerInfo::SetNotChangePlayer(bool marked) { Show(m_pNotChange, marked); }

DESCRIBE(KXUIInGameToPlayerInfo)
