#include "Script/ClientGameData/ClubLeague.h"

#include "Script/ClientGameData/ClubPrefs.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;
using enum eClubLeagueState;

namespace {

constexpr TimeSpan Week = TimeSpan::Days(7), PlayOpensAfter = TimeSpan::Days(2);

// The league's week as the client keeps it. It closes entry and play before the server does, so that what a player
// begins in time also arrives in time.
struct Phase {
    eClubLeagueState state, next;
    TimeSpan start, end;  // from the start of the week
    TimeSpan endsEarlyBy;
};
constexpr TimeSpan EntryCloses = PlayOpensAfter - TimeSpan::Minutes(30) - TimeSpan::Seconds(10);
constexpr TimeSpan PlayCloses = Week - TimeSpan::Hours(1);
constexpr Phase Phases[] = {
    {Reserve, WaitPlayable, {}, EntryCloses, TimeSpan::Seconds(10)},
    {WaitPlayable, Playable, EntryCloses, PlayOpensAfter, {}},
    {Playable, EndAdjustment, PlayOpensAfter, PlayCloses, TimeSpan::Minutes(30)},
    {EndAdjustment, Reserve, PlayCloses, Week, {}},
};

const Phase* PhaseOf(eClubLeagueState state) {  // none for Close
    const Phase* phase = std::ranges::find(Phases, state, &Phase::state);
    return phase == std::end(Phases) ? nullptr : phase;
}

DateTime KeptEnd(eClubLeagueState state, DateTime serverEnd) {
    const Phase* phase = PhaseOf(state);
    return phase ? serverEnd - phase->endsEarlyBy : serverEnd;
}

using Confirmations = PlayerPrefsInfo::ClubLeague;

bool IsConfirmed(int64_t Confirmations::*announcement, int64_t leagueIdx) {
    return leagueIdx != 0 && ClubPrefs::Load<Confirmations>().*announcement == leagueIdx;
}

void SaveConfirmed(int64_t Confirmations::*announcement, int64_t leagueIdx) {
    auto saved = ClubPrefs::Load<Confirmations>();
    saved.*announcement = leagueIdx;
    ClubPrefs::Save(saved);
}

}  // namespace

// ---- the state

void ClubLeague::Set(const Tcp::Club::JoinAck& answer) {
    const int64_t clubIdx = answer.ClubInfo ? answer.ClubInfo->club_idx : 0;
    if (clubIdx != m_clubIdx || answer.NowClubLeagueIdx != m_ClubLeagueIdx) {
        List_LeagueGroupInfo.clear();
        m_PrevClubLeagueGroup.clear();
        List_UserProgressData.clear();
        List_ClubLeagueRanking.clear();
    }
    m_clubIdx = clubIdx;
    m_ClubLeagueIdx = answer.NowClubLeagueIdx;
    m_isInfoStale = m_isRewardNeeded = false;
    Enter(answer.NowClubLeagueState, KeptEnd(answer.NowClubLeagueState, answer.NowStateEndAt));
    Notify();
}

// This answer carries no league index, so only the timer's steps may cross a state's end: when the server is ahead
// they are made first, and a state that the timer has left already is not entered again.
void ClubLeague::Set(const ClubLeagueInfoRequestAck& answer) {
    const DateTime end = KeptEnd(answer.now_state, answer.state_change_at);
    const bool isInCycle = PhaseOf(State) && PhaseOf(answer.now_state);
    while (isInCycle && State != answer.now_state && m_StateEndAt < end) MoveToNextState();
    if (!isInCycle || State == answer.now_state) Enter(answer.now_state, end);

    List_LeagueGroupInfo = answer.group_info;
    BlockPlayAfter(answer.last_played_at);
    if (answer.clubleague_reserved_idx > 0)
        Model<ClubGroup>().Update_ClubleagueReserved(answer.clubleague_reserved_idx);
    m_isInfoStale = false;
    Notify();
}

void ClubLeague::Enter(eClubLeagueState state, DateTime endAt) {
    State = state;
    m_StateEndAt = endAt;
    m_StateStartAt = ServerTime();
    m_stateEnd.Cancel();
    const Phase* phase = PhaseOf(state);
    if (!phase) return;
    m_leagueStartAt = endAt - phase->end;
    m_StateStartAt = m_leagueStartAt + phase->start;
    m_stateEnd.Set(endAt, Call<&ClubLeague::OnStateEnded>(this));
}

void ClubLeague::OnStateEnded() {
    while (PhaseOf(State) && m_StateEndAt <= ServerTime()) MoveToNextState();
}

void ClubLeague::MoveToNextState() {
    const Phase& next = *PhaseOf(PhaseOf(State)->next);
    if (next.state == Reserve) {
        if (IsJoinLeague()) {
            Model<ClubGroup>().SetPrevSeasonPending();
            m_isRewardNeeded = true;
        }
        ++m_ClubLeagueIdx;
    }
    // When the entries close, another member may have entered the club since the last information.
    if (next.state == Reserve || next.state == Playable || (next.state == WaitPlayable && !IsJoinLeague()))
        m_isInfoStale = true;
    Enter(next.state, m_StateEndAt + (next.end - next.start));
    m_stateChanged.Raise();
}

bool ClubLeague::IsJoinLeague() const {
    return m_ClubLeagueIdx != 0 && m_ClubLeagueIdx == Model<ClubGroup>().m_ClubInfo->reserved_clubleague_idx;
}

bool ClubLeague::IsNewPlayer() const {
    const auto me = Model<ClubGroup>().MyClubMemberInfo();
    return State == Playable && me && me->club_joined_at > m_StateStartAt;
}

bool ClubLeague::IsReward() const {
    return m_isRewardNeeded || (m_LeagueReward && m_LeagueReward->reward_state != eClubLeagueReward::Confirm);
}

bool ClubLeague::IsBeta() const {
    const DateTime start = GameConfig::ClubLeagueBetaStartTime(), end = GameConfig::ClubLeagueBetaEndTime();
    const DateTime now = ServerTime();
    return start < now && now < end;
}

TimeSpan ClubLeague::RemainTime_NextState() const { return m_StateEndAt - ServerTime(); }
DateTime ClubLeague::Get_LeagueStartAt_Playable(bool isPrevSeason) const {
    return m_leagueStartAt + PlayOpensAfter - (isPrevSeason ? Week : TimeSpan());
}

// ---- one match a day

void ClubLeague::Update_EndGame(const Tcp::PVP::EndGameAck& result) {
    BlockPlayAfter(ServerTime());
    const auto own = FindRecord(List_LeagueGroupInfo, &pd_ClubLeagueGroup::club_idx, m_clubIdx);
    if (own && result.game_result == pe_GameResult::Win) ++own->win_count;
}

void ClubLeague::BlockPlayAfter(DateTime playedAt) {
    const DateTime midnight = KXUtil::GetAddDayUTC_0(playedAt, 1);
    m_BlockPlayTime.reset();
    m_playBlockEnd.Cancel();
    if (midnight <= ServerTime()) return;
    m_BlockPlayTime = midnight;
    m_playBlockEnd.Set(midnight, Call<&ClubLeague::OnPlayBlockEnded>(this));
}

void ClubLeague::OnPlayBlockEnded() {
    OnStateEnded();  // play may have closed at the same time
    m_BlockPlayTime.reset();
    if (State == Playable) m_playEnabled.Raise();
}

// ---- announcements

bool ClubLeague::IsShow_NewLeague() const { return IsConfirmed(&Confirmations::Confirm_NewLeagueIdx, m_ClubLeagueIdx); }

bool ClubLeague::IsShow_EnterLeague() const {
    return IsConfirmed(&Confirmations::Confirm_EnterLeagueIdx, m_ClubLeagueIdx);
}

bool ClubLeague::IsShow_StartLeague() const {
    return IsConfirmed(&Confirmations::Confirm_StartLeagueIdx, m_ClubLeagueIdx);
}

bool ClubLeague::IsShow_ResultLeague() const {
    const int64_t previous = m_ClubLeagueIdx - 1;
    return IsReward() ||
           ((State == Reserve || State == WaitPlayable) && IsConfirmed(&Confirmations::Confirm_NewLeagueIdx, previous));
}

void ClubLeague::Update_SaveInfo_NewLeagueIdx() const {
    SaveConfirmed(&Confirmations::Confirm_NewLeagueIdx, m_ClubLeagueIdx);
}

void ClubLeague::Update_SaveInfo_EnterLeagueIdx() const {
    SaveConfirmed(&Confirmations::Confirm_EnterLeagueIdx, m_ClubLeagueIdx);
}

void ClubLeague::Update_SaveInfo_StartLeagueIdx() const {
    SaveConfirmed(&Confirmations::Confirm_StartLeagueIdx, m_ClubLeagueIdx);
}

// ---- requests

void ClubLeague::UpdateClubLeagueInfo(Callback<> onFinish) { Start(LoadInfo(std::move(onFinish))); }

Routine<> ClubLeague::IRequireClubLeagueInfo() {
    if (m_isInfoStale) co_await LoadInfo({});
}

Routine<> ClubLeague::LoadInfo(Callback<> onFinish) {
    const auto answer = co_await ServerInfo::IC2S_Send(ClubLeagueInfoRequest());
    if (!answer) co_return;
    Set(*answer);
    onFinish();
}

Routine<> ClubLeague::IUpdate_LeagueReward() {
    if (!m_isRewardNeeded) co_return;
    if (const auto answer = co_await ServerInfo::IC2S_Send(ClubLeagueRewardRequest()))
        Update_LeagueReward(answer->reward);
}

void ClubLeague::Update_LeagueReward(std::shared_ptr<pd_ClubLeagueReward> reward) {
    m_LeagueReward = std::move(reward);
    m_isRewardNeeded = false;
}

Routine<> ClubLeague::IUpdate_PreLeagueGroupInfo(int64_t leagueIdx) {
    ClubLeaguePreSeasonGroupInfo request;
    request.request_clubleague_idx = leagueIdx;
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (!answer) co_return;
    m_PrevClubLeagueGroup = answer->group_info;
    std::ranges::stable_sort(m_PrevClubLeagueGroup, std::greater(), &pd_ClubLeagueGroup::win_count);
}

void ClubLeague::Set_ClubLeagueRanking(Callback<> onFinish) { Start(LoadRanking(std::move(onFinish))); }

Routine<> ClubLeague::LoadRanking(Callback<> onFinish) {
    const auto answer = co_await ServerInfo::IC2S_Send(ClubLeagueRanking());
    if (!answer) co_return;
    List_ClubLeagueRanking = answer->ranking_data;
    std::ranges::stable_sort(List_ClubLeagueRanking, {},
                             [](const auto& club) { return std::pair(club->now_rank, club->reach_idx); });
    onFinish();
}

void ClubLeague::Update_LeagueProgressInfo(Callback<> onFinish) { Start(LoadProgress({}, std::move(onFinish))); }

void ClubLeague::Update_PreLeagueProgressInfo(Callback<> onFinish) {
    const auto saved = ClubPrefs::Load<PlayerPrefsInfo::CLubLeague_PreSeasonProgress>();
    if (saved.LeagueIdx != 0 && saved.LeagueIdx == m_ClubLeagueIdx - 1) {
        SetProgress(saved.List_UserProgress);
        onFinish();
    } else {
        Start(LoadProgress(m_ClubLeagueIdx - 1, std::move(onFinish)));
    }
}

// A past league's progress never changes, so it is saved on the device.
Routine<> ClubLeague::LoadProgress(std::optional<int64_t> pastLeagueIdx, Callback<> onFinish) {
    ClubLeagueProgressInfo request;
    request.request_season_idn = static_cast<int32_t>(pastLeagueIdx.value_or(0));
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (!answer) co_return;
    if (pastLeagueIdx) {
        PlayerPrefsInfo::CLubLeague_PreSeasonProgress saved;
        saved.LeagueIdx = *pastLeagueIdx;
        saved.List_UserProgress = answer->result;
        ClubPrefs::Save(saved);
    }
    SetProgress(answer->result);
    onFinish();
}

void ClubLeague::SetProgress(Records<pd_ClubLeagueUserProgress> progress) {
    for (const auto& member : Model<ClubGroup>().List_ClubMemeber) {
        if (FindRecord(progress, &pd_ClubLeagueUserProgress::account_idx, member->account_idx)) continue;
        pd_ClubLeagueUserProgress& idle = *progress.emplace_back(std::make_shared<pd_ClubLeagueUserProgress>());
        idle.account_idx = member->account_idx;
        idle.nickname = member->nickname;
        idle.UseThumbIDN = member->equip_icon_idn;
        idle.UseFrameIDN = member->equip_frame_idn;
    }
    std::ranges::stable_sort(progress, std::greater(),
                             [](const auto& member) { return std::pair(member->win_count, member->play_count); });
    List_UserProgressData = std::move(progress);
}

}  // namespace ClientGameData
