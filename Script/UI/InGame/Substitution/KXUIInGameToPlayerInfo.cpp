#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"
#include "Script/UI/Widgets/OptionalParts.h"

void KXUIInGameToPlayerInfo::SetPlayerInfo(KXActor& cActor, const KXActor*) {
    m_pActor = &cActor;
    card->SetInfo(cActor.Info()->Card());
    Write(position, KFSLocalization::GetGroupPosition(cActor.Info()->eGroupPosition(), false));
}
void KXUIInGameToPlayerInfo::SetNotChangePlayer(bool bMarked) { Show(m_pNotChange, bMarked); }

DESCRIBE(KXUIInGameToPlayerInfo)
