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
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!IsOpen() || !pEngine || !Single::GameState()) return;
    const bool bMiddle = Single::GameState()->GetNextInningMode() == eInning::Bottom;
    const int iInning = Single::GameState()->m_iInningCount;
    const bool bEnglish = KFSLocalization::Language() == eLanguage::English;
    if (label_inning)
        label_inning->SetText(KFSLocalization::Get(bMiddle ? "Ingame_Notice_Middle" : "Ingame_Notice_end") +
                              (bEnglish ? KXUtil::ToOrdinal(iInning) : Format("{0}", iInning)) +
                              KFSLocalization::Get("Ingame_Notice_Th"));
    const KXTeam *pAway = pEngine->GetTeamToAway(), *pHome = pEngine->GetTeamToHome();
    nextHalf->SetInning(Single::GameState()->GetNextInningMode());
    const KXTeam& batsNext = bMiddle ? *pHome : *pAway;
    upNext->SetPlayerInfo(batsNext.GetActorToHitterOrder(batsNext.NowOnePlayerHitterOrderID()));
    MatchFacts::SetName(m_pTopTeamName, *pAway);
    MatchFacts::SetName(m_pBottomTeamName, *pHome);
    MatchFacts::SetPatch(m_pTopEmblem, *pAway);
    MatchFacts::SetPatch(m_pBottomEmblem, *pHome);
    Write(m_pTopScore, pAway->Info()->iTotalScore);
    Write(m_pBottomScore, pHome->Info()->iTotalScore);
    const auto& pRelayed = KXPvPMgr::Instance()->Facts.pEndInning;
    Write(m_pTopHits, pRelayed ? pRelayed->AwayTeamHits : pAway->Info()->iTotalHits);
    Write(m_pBottomHits, pRelayed ? pRelayed->HomeTeamHits : pHome->Info()->iTotalHits);
    Write(m_pTopError, pRelayed ? pRelayed->AwayTeamErrors : pAway->Info()->iTotalErrors);
    Write(m_pBottomError, pRelayed ? pRelayed->HomeTeamErrors : pHome->Info()->iTotalErrors);
}

INGAME_UI(KXUIEndInningManager)
