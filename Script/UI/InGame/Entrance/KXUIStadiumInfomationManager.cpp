#include "Script/UI/InGame/Entrance/KXUIStadiumInfomationManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/MarkUp.h"

void KXUIStadiumInfomationManager::OnEnable() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->TeamUser() || !engine->TeamOpponent()) return;
    Write(m_labelStadium,
          Format(KFSLocalization::Get("Ingame_Stadium"), Harmless(MatchFacts::TeamName(*engine->GetTeamToHome()))));
}

DESCRIBE(KXUIStadiumInfomationManager)
