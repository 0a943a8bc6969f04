#include "Script/UI/InGame/MatchEnd/KXUIEndInningManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndInning_InningInfo.h"
#include "Script/UI/InGame/MatchEnd/KXUIEndInning_PlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

void KXUIEndInningManager::OnEnable() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!IsOpen() || !engine || !Single::GameState()) return;
    const bool isMiddle = Single::GameState()->GetNextInningMode() == eInning::Bottom;
    const int inning = Single::GameState()->m_iInningCount;
    const bool isEnglish = KFSLocalization::Language() == eLanguage::English;
    if (label_inning)
        label_inning->SetText(KFSLocalization::Get(isMiddle ? "Ingame_Notice_Middle" : "Ingame_Notice_end") +
                              (isEnglish ? KXUtil::ToOrdinal(inning) : Format("{0}", inning)) +
                              KFSLocalization::Get("Ingame_Notice_Th"));
    const KXTeam *away = engine->GetTeamToAway(), *home = engine->GetTeamToHome();
    nextHalf->SetInning(Single::GameState()->GetNextInningMode());
    const KXTeam& nextTeam = isMiddle ? *home : *away;
    upNext->SetPlayerInfo(nextTeam.GetActorToHitterOrder(nextTeam.NowOnePlayerHitterOrderID()));
    MatchFacts::SetName(m_pTopTeamName, *away);
    MatchFacts::SetName(m_pBottomTeamName, *home);
    MatchFacts::SetPatch(m_pTopEmblem, *away);
    MatchFacts::SetPatch(m_pBottomEmblem, *home);
    Write(m_pTopScore, away->Info()->iTotalScore);
    Write(m_pBottomScore, home->Info()->iTotalScore);
    const auto& relayed = KXPvPMgr::Instance()->Facts.pEndInning;
    Write(m_pTopHits, relayed ? relayed->AwayTeamHits : away->Info()->iTotalHits);
    Write(m_pBottomHits, relayed ? relayed->HomeTeamHits : home->Info()->iTotalHits);
    Write(m_pTopError, relayed ? relayed->AwayTeamErrors : away->Info()->iTotalErrors);
    Write(m_pBottomError, relayed ? relayed->HomeTeamErrors : home->Info()->iTotalErrors);
}

INGAME_UI(KXUIEndInningManager)
