#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/Records/PlayerCards.h"
#include "Script/UI/Controls/RankColor.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

void KXUIExercisePlayerCard::SetInfo(const StaticData::sd_PlayerCard& card) {
    if (std::exchange(m_shown, &card) == &card) return;
    card.Set_Photo(texPlayer);
    Write(labelName, Upper(KFSLocalization::GetPlayerName(card.PlayerName)));
    for (PlayerCardGradeColor* gradeColor : Object().AllDown<PlayerCardGradeColor>(true))
        gradeColor->SetColor(card.CardGrade);
}

DESCRIBE(KXUIExercisePlayerCard)
