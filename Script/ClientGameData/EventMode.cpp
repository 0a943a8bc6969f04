#include "Script/ClientGameData/EventMode.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

using namespace Tcp::Session::Game;

namespace {
constexpr std::string_view SeenEventsKey = "NEW_EVENT_MODE_LIST_{0}";
}

void EventMode::SetData(ConnectAck& /*answer*/) {
    WaitForNextEnd();
    Notify();
}

// ---- the schedule

std::shared_ptr<pd_EventMode> EventMode::CurEventMode() const {
    const auto& schedule = Login().event_mode_schedule;
    return schedule.empty() ? nullptr : schedule.front();
}

DateTime EventMode::GetEndAt_EnterBattle() const {
    constexpr TimeSpan TimeToFinishAMatch = TimeSpan::Minutes(30);
    const auto event = CurEventMode();
    return event ? event->ended_at - TimeToFinishAMatch : ServerTime();
}

std::vector<int> EventMode::RunningEvents() const {
    const DateTime now = ServerTime();
    std::vector<int> running;
    for (const auto& event : Login().event_mode_schedule)
        if (event->started_at <= now && now < event->ended_at) running.push_back(event->event_idn);
    return running;
}

bool EventMode::AlramNewEvnetMode() const {
    constexpr int FirstAnnouncedLevel = 6;
    if (Model<UserInfo>().Data().UserLevel < FirstAnnouncedLevel) return false;
    const auto seen = PlayerPrefsInfo::GetInfoAccountIdx<std::vector<int>>(SeenEventsKey);
    return std::ranges::any_of(RunningEvents(), [&](int id) { return !seen || !Contains(*seen, id); });
}

void EventMode::UpdateAlram() const { PlayerPrefsInfo::SetInfoByAccout(SeenEventsKey, RunningEvents()); }

void EventMode::WaitForNextEnd() {
    m_nextEnd.Cancel();
    for (const auto& event : Login().event_mode_schedule)
        m_nextEnd.SetIfEarlier(event->ended_at, Call<&EventMode::OnEventEnded>(this));
}

void EventMode::OnEventEnded() {
    std::vector<int> ended;
    for (const auto& event : Login().event_mode_schedule)
        if (event->ended_at <= ServerTime()) ended.push_back(event->event_idn);
    if (!ended.empty()) m_finished.RaiseEach(LogException, ended);
    std::erase_if(Login().event_mode_schedule, [&](const auto& event) { return Contains(ended, event->event_idn); });
    WaitForNextEnd();
    Notify();
}

// ---- the account's progress

std::shared_ptr<pd_EventModeData> EventMode::ProgressOf(int eventIDN) const {
    return FindRecord(m_progress, &pd_EventModeData::event_idn, eventIDN);
}

std::shared_ptr<pd_EventModeData> EventMode::CurEventModeData() const {
    const auto event = CurEventMode();
    return event ? ProgressOf(event->event_idn) : nullptr;
}

void EventMode::SetEventModeData(int eventIDN, Callback<> onFinish) {
    if (ProgressOf(eventIDN)) {
        onFinish();
    } else {
        Start(LoadProgress(eventIDN, std::move(onFinish)));
    }
}

void EventMode::RenewProgress() {
    if (const auto progress = CurEventModeData())
        Start(LoadProgress(progress->event_idn, {this, "Notify", [this] { Notify(); }}));
}

Routine<> EventMode::LoadProgress(int eventIDN, Callback<> onFinish) {
    EventModeDataRequest request;
    request.event_idn = eventIDN;
    const auto answer = co_await ServerInfo::IC2S_Send(request);
    if (!answer) co_return;
    const bool isFirst = !ProgressOf(eventIDN);
    pd_EventModeData& progress = *FindOrAdd(m_progress, &pd_EventModeData::event_idn, eventIDN);
    progress = Require(answer->data);
    progress.event_idn = eventIDN;
    if (isFirst) {  // later answers may bring a result that the player hasn't seen
        m_seenWins = progress.success_count;
        m_seenLosses = progress.failed_count;
    }
    onFinish();
}

void EventMode::UpdateEventModeReward(int eventIDN, EventModeRewardFlags slot) {
    const auto progress = ProgressOf(eventIDN);
    if (!progress) return;
    progress->reward_state =
        static_cast<EventModeRewardFlags>(static_cast<int>(progress->reward_state) | static_cast<int>(slot));
    m_rewardTaken.Raise(slot);
}

// The server's verdict counts, not the runs: a player who leads can still lose by giving up.
void EventMode::UpdateEndGame(const Tcp::PVP::EndGameAck& result) {
    const auto progress = CurEventModeData();
    if (!progress) return;
    if (result.game_result == pe_GameResult::Win) ++progress->success_count;
    if (result.game_result == pe_GameResult::Lose && progress->failed_count < CurEventMode()->life_count)
        ++progress->failed_count;
}

int EventMode::UpdatePrevWinCount() {
    const auto progress = CurEventModeData();
    if (!progress) return -1;
    const int added = progress->success_count - std::exchange(m_seenWins, progress->success_count);
    const bool isOnTrack = std::ranges::any_of(
        CurEventMode()->rewards, [&](const auto& step) { return progress->success_count <= step->condition_count; });
    return added > 0 && isOnTrack ? added : -1;
}

bool EventMode::IsPlayLoseAni() {
    const auto progress = CurEventModeData();
    return progress && std::exchange(m_seenLosses, progress->failed_count) != progress->failed_count;
}

}  // namespace ClientGameData
