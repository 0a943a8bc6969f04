// Registers the club league's screens, each in a scene of the sample world.
#include "Script/Records/SampleWorld.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueGameStart.h"
#include "Script/UI/ClubLeague/ClubLeagueInfo.h"
#include "Script/UI/ClubLeague/ClubLeagueMatch.h"
#include "Script/UI/ClubLeague/ClubLeagueResult.h"
#include "Script/UI/ClubLeague/ClubLeagueStart.h"
#include "Script/UI/ClubLeague/ClubLeagueUp.h"
#include "Script/UI/ClubLeague/ClubLeague_Lobby.h"
#include "Script/UI/ClubLeague/Control_ClubStadiumBase.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "engine/scene/Loop.h"

using namespace ClubUI;

namespace {

void StepUntil(const std::function<bool()>& done) {
    constexpr int MostFrames = 600;
    for (int frame = 0; frame < MostFrames && !done(); ++frame) TheLoop().Step();
}

void OnMatchDay() {
    SampleWorld::Enter(SampleWorld::Scene::Club);
    League().Update_SaveInfo_StartLeagueIdx();
}

void OnEntryDay() {
    SampleWorld::Enter(SampleWorld::Scene::LeagueEntry);
    League().Update_SaveInfo_NewLeagueIdx();
}

void AfterPromotion() { SampleWorld::Enter(SampleWorld::Scene::LeagueResult); }

template<void (ClubLeague_Lobby::*Tap)()> void TapInLobby() {
    OnMatchDay();
    auto& lobby = *KXUIManager::Instance()->OpenUI<ClubLeague_Lobby>();
    StepUntil([&] { return lobby.State() != ClubLeague_Lobby::eState::None; });
    (lobby.*Tap)();
}

void ShowFinishedResult() {
    AfterPromotion();
    KXUIManager::Instance()->OpenUI<ClubLeague_Lobby>();
    StepUntil([] {
        auto* result = KXUIManager::Instance()->GetUI<ClubLeagueResult>();
        if (result) result->OnClick_Tab();
        return result && result->Button_Reward->ActiveInTree();
    });
}

}  // namespace

SCREEN(ClubLeague_Lobby, OnMatchDay)
SCREEN_STATE(ClubLeague_Lobby, entry, OnEntryDay)
SAMPLE("ClubLeague_Lobby.rewards", TapInLobby<&ClubLeague_Lobby::OnClick_RewardRankInfo>)
SAMPLE("Popup_ClubLeagueProgress", TapInLobby<&ClubLeague_Lobby::OnClick_Progress>)
SAMPLE("Popup_ClubLeagueRanking", TapInLobby<&ClubLeague_Lobby::OnClick_Ranking>)
SAMPLE("ClubLeagueResult", ShowFinishedResult)
SCREEN(ClubLeagueStart)
SCREEN_STATE(ClubLeagueStart, entered, [] {
    OnEntryDay();
    Joined().Update_ClubleagueReserved(League().m_ClubLeagueIdx);
})
SCREEN(ClubLeagueGameStart, OnMatchDay)
SCREEN_STATE(ClubLeagueGameStart, newcomer, [] {
    OnMatchDay();
    Joined().MyClubMemberInfo()->club_joined_at = ServerInfo::ServerTime();
})
SCREEN(ClubLeagueInfo, OnMatchDay, [](ClubLeagueInfo& leagues) { leagues.SetScrollPos(true); })
SCREEN(ClubLeagueMatch, OnMatchDay, [](ClubLeagueMatch& search) { search.Set(OwnClub().clubleague_trophy); })
SCREEN(ClubLeagueUp, AfterPromotion, [](ClubLeagueUp& popup) {
    popup.Show(*Control_ClubStadiumBase::Get(OwnLeague().League, OwnLeague().Tire, popup.Object()));
})
