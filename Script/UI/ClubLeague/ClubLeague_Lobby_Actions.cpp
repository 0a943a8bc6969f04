#include "Script/Data/Options/DebugOptions.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueInfo.h"
#include "Script/UI/ClubLeague/ClubLeagueMatch.h"
#include "Script/UI/ClubLeague/ClubLeague_Lobby.h"
#include "Script/UI/ClubLeague/Popup_ClubLeagueProgress.h"
#include "Script/UI/ClubLeague/Popup_ClubLeagueRanking.h"
#include "Script/UI/Notices/PopupNPC.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/StateLooks.h"

using namespace ClubUI;
using PacketData::eClubLeagueState;
namespace Game = Tcp::Session::Game;

// ---- the countdowns, which end when the lobby is covered or hidden

Routine<> ClubLeague_Lobby::CoNextStateTimer() {
    constexpr float Period = 0.33f;  // seconds
    for (;;) {
        ShowNextStateTime();
        Set_Navigator();
        co_await Seconds(Period);
    }
}

void ClubLeague_Lobby::ShowNextStateTime() {
    const DateTime now = ServerInfo::ServerTime();
    const TimeSpan toNextState = std::max(League().RemainTime_NextState(), TimeSpan());
    const bool isClosed = League().State == eClubLeagueState::Close;
    Go_NextState->SetActive(!isClosed);
    Go_LeagueOpenRemainTime->SetActive(isClosed && toNextState > TimeSpan() &&
                                       now < GameConfig::ClubLeagueBetaEndTime());
    WriteTimeLeft(*Label_LeagueOpenRemainTime, KXUtil::GetTimeSpanThree(toNextState));

    const TimeSpan toNextDay = KXUtil::GetAddDayUTC_0(now, 1) - now;
    SetLookIfAny(*Go_NextState, toNextDay < toNextState ? "NextDay" : NameOf(League().State));
    WriteTimeLeft(*Label_NextStateTime, KXUtil::GetTimeSpanThree(std::min(toNextDay, toNextState)));
}

Routine<> ClubLeague_Lobby::CoBetaTimer() {
    Button_HelpBeta->Object().SetActive(League().IsBeta());
    while (League().IsBeta()) {
        WriteTimeLeft(*Label_BetaRemainTime,
                      KXUtil::GetTimeSpanThree(GameConfig::ClubLeagueBetaEndTime() - ServerInfo::ServerTime()));
        co_await NextFrame();
    }
}

void ClubLeague_Lobby::Set_Navigator() {
    const auto day = ClubLeagueRules::DayOf(League().State, ServerInfo::ServerTime() - League().m_StateStartAt,
                                            static_cast<int>(List_NaviReservePoint.size()),
                                            static_cast<int>(List_NaviPlayablePoint.size()));
    Go_Navigater->SetActive(day.has_value());
    if (!day) return;
    const auto today = static_cast<size_t>(day->index);
    for (size_t i = 0; i < List_NaviReservePoint.size(); ++i)
        List_NaviReservePoint[i]->SetActive(day->isMatchDay || i <= today);
    for (size_t i = 0; i < List_NaviPlayablePoint.size(); ++i)
        List_NaviPlayablePoint[i]->SetActive(day->isMatchDay && i <= today);
    const auto& points = day->isMatchDay ? List_NaviPlayablePoint : List_NaviReservePoint;
    Go_NaviCurPoint->place.SetPosition(points[today]->place.Position());
    Label_ServerState->SetText(Extensions::Format(day->isMatchDay ? eString::Club_League_Lobby_Gauge_Msg_Match
                                                                  : eString::Club_League_Lobby_Gauge_Msg_Application,
                                                  day->index + 1));
}

// ---- entering and playing

void ClubLeague_Lobby::OnClick_Enter() {
    const int minMembers = DebugOptions::Current().IsIgnore_ClubLeague_MinMember ? 0 : ClubLeagueRules::MinMembers;
    const int members = static_cast<int>(Joined().List_ClubMemeber.size());
    if (const auto refusal = ClubLeagueRules::EntryRefusal(MyRole(), members, minMembers)) return ShowToast(*refusal);

    const auto apply = [clubIdx = OwnClub().club_idx](const Game::ClubLeagueReserveAck& answer) {
        if (answer.is_success || answer.is_already_reserved)
            Joined().Update_ClubleagueReserved(League().m_ClubLeagueIdx);
        if (answer.is_success) Platform::Analytics::CustomEvent("club_league", std::to_string(clubIdx), "register");
    };
    const auto show = [this](const Game::ClubLeagueReserveAck& answer) {
        if (!answer.is_success && answer.is_already_reserved)
            ShowToast(eString::Club_League_Lobby_Ready_BT_Another_Msg);
        CheckSeason();
    };
    SendOnce(Game::ClubLeagueReserve(),
             {.apply = apply, .owner = this, .show = show, .refused = [this](auto) { ReloadAndCheckSeason(); }});
}

void ClubLeague_Lobby::OnClick_Ready() { ShowToast(eString::Club_League_Lobby_Enter_Msg_Ready); }
void ClubLeague_Lobby::OnClick_Close() { ShowToast(eString::Club_League_Lobby_Closed_BT_Msg); }

void ClubLeague_Lobby::OnClick_Play() {
    if (League().m_BlockPlayTime) return ShowToast(eString::Club_League_Lobby_PLAY_BT_Msg_Today);
    if (League().IsNewPlayer()) return ShowToast(eString::Club_League_Lobby_PLAY_BT_Msg_Next);
    if (League().State == eClubLeagueState::Playable && !m_searching.Running()) m_searching = Start(SearchMatch());
}

Routine<> ClubLeague_Lobby::SearchMatch() {
    if (co_await PopupNPC::CheckMaintenance() == PopupNPC::eReturnType::Cancel) co_return;
    KXUIManager::Instance()->OpenUI<ClubLeagueMatch>()->Set(OwnClub().clubleague_trophy);
}

// ---- the other screens

void ClubLeague_Lobby::OnClick_Stadium() { KXUIManager::Instance()->OpenUI<ClubLeagueInfo>(); }

template<class Popup> void ClubLeague_Lobby::OpenLoaded() {
    if (Active()) KXUIManager::Instance()->OpenUI<Popup>();
}

void ClubLeague_Lobby::OnClick_Progress() {
    if (ServerInfo::IsWaiting()) return;
    const auto open = Call<&ClubLeague_Lobby::OpenLoaded<Popup_ClubLeagueProgress>>(this);
    if (League().State == eClubLeagueState::Reserve) League().Update_PreLeagueProgressInfo(open);
    else League().Update_LeagueProgressInfo(open);
}

void ClubLeague_Lobby::OnClick_Ranking() {
    if (League().State == eClubLeagueState::EndAdjustment)
        return ShowToast(Extensions::Get(eString::Club_League_Lobby_Enter_Msg_Ranking_Calculate) + "\n" +
                         KXUtil::GetTimeSpanThree(League().RemainTime_NextState()));
    if (!ServerInfo::IsWaiting())
        League().Set_ClubLeagueRanking(Call<&ClubLeague_Lobby::OpenLoaded<Popup_ClubLeagueRanking>>(this));
}

// ---- the panels

void ClubLeague_Lobby::OnClick_RewardInfo() {
    ReturnPool_ClubLeagueReward();
    Run(Wait_OpenRewardInfo(Button_RewardInfo, Go_RewardInfo));
    mList_Control_ClubLeagueReward =
        Control_ClubLeagueReward::TakeRows(*Grid_ClubLeagueReward, OwnLeague().ClubLeagueUIDN);
}

void ClubLeague_Lobby::OnClick_RewardRankInfo() {
    const int league = OwnLeague().ClubLeagueUIDN, rank = OwnGroupRank();
    if (rank == 0) return;
    ReturnPool_ClubLeagueReward();
    Run(Wait_OpenRewardInfo(Button_RewardRankInfo, Go_RewardRankInfo));
    Control_ClubLeagueReward_MyReward->Set(league, rank);
    mList_Control_ClubLeagueReward = Control_ClubLeagueReward::TakeRows(*Grid_ClubLeagueRankReward, league, rank);
}

Routine<> ClubLeague_Lobby::Wait_OpenRewardInfo(Ref<Button> button, Ref<SceneObject> info) {
    co_await Wait_OpenInfo(button, info);
    ReturnPool_ClubLeagueReward();
}

void ClubLeague_Lobby::ReturnPool_ClubLeagueReward() {
    Control_ClubLeagueReward::ReturnRows(mList_Control_ClubLeagueReward);
}

void ClubLeague_Lobby::OnClick_Info() { Run(Wait_OpenInfo(Button_Info, Go_HelpInfo)); }
void ClubLeague_Lobby::OnClick_HelpReserve() { Run(Wait_OpenInfo(Button_HelpReserve, Go_HelpReserve)); }
void ClubLeague_Lobby::OnClick_HelpPlayable() { Run(Wait_OpenInfo(Button_HelpPlayable, Go_HelpPlayable)); }
void ClubLeague_Lobby::OnClick_HelpBeta() { Run(Wait_OpenInfo(Button_HelpBeta, Go_HelpBeta)); }
