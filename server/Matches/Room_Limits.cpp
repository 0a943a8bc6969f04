// The time limits: no wait of a client lasts for ever, whatever the other client does.
#include "server/Matches/Room.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

constexpr double DelayNoticeSeconds = 1;

}  // namespace

void Room::Step(double now) {
    const double passed = now - std::exchange(m_steppedAt, now);
    m_now = now;
    for (Seat& seat : m_seats)
        if (IsLate(seat) || (seat.presence == Presence::Away && IsAttending(Opponent(seat))))
            seat.awaited += std::min(passed, now - seat.awaySince);
    for (auto watch : {&Room::WatchArrivals, &Room::WatchAbsences, &Room::WatchMeeting})
        if (m_phase != Phase::Over) (this->*watch)();
    Advance();
}

bool Room::HasExpired(double now) const {
    return m_phase == Phase::Over && IsSettled() && now - m_waitingSince >= Rules().ResultKeptSeconds;
}

double Room::Absence(const Seat& seat) const {
    if (Mode().IsRanked()) return seat.awaited;
    return seat.presence == Presence::Away ? m_now - seat.awaySince : 0;
}

void Room::WatchArrivals() {
    if (m_now - m_madeAt < Rules().ArrivalSeconds) return;
    for (Seat& seat : m_seats) {
        if (seat.presence != Presence::Expected) continue;
        // A ranked player who has joined knows his opponent, and can't choose another one by staying away.
        if (Mode().IsFriendly() || (Mode().IsRanked() && !seat.everJoined)) return Shutdown("A player has not arrived");
        seat.presence = Presence::Away;
        seat.awaySince = m_now;
    }
}

void Room::WatchAbsences() {
    const auto isLongAway = [&](const Seat& seat) {
        return seat.presence == Presence::Away && m_now - seat.awaySince >= Rules().AwaySeconds;
    };
    if (std::ranges::all_of(m_seats, isLongAway))
        return Finish(std::nullopt, MatchOutcome::Ending::NotCounted, GameGiveupType::BothTimeout);

    for (Seat& seat : m_seats) {
        const Seat& opponent = Opponent(seat);
        const bool alone = opponent.presence == Presence::Computer || opponent.presence == Presence::Left;
        if (alone && isLongAway(seat)) return Forfeit(seat, GameGiveupType::OpponentTimeout);
        if (!Mode().IsRanked() || seat.presence != Presence::Away || opponent.presence != Presence::Present) continue;
        if (Absence(seat) >= Rules().RankedAbsenceSeconds) return Forfeit(seat, GameGiveupType::VexorLeagueTimeout);
        if (m_now < m_nextDelayNotice) continue;
        m_nextDelayNotice = m_now + DelayNoticeSeconds;
        PVP::S2C_PlayerDelayGame notice;
        notice.delayed_account_idx = AccountOf(seat);
        notice.current_delay_ms = static_cast<int32_t>(Absence(seat) * 1000);
        Send(opponent, notice);
    }
}

void Room::WatchMeeting() {
    if (PresentSeats() == 0 || m_endClaimant) return;
    const ServerRules& rules = Rules();
    const bool isOver = std::ranges::any_of(m_seats, [this](const Seat& seat) { return HasNoTimeLeft(seat); });
    const double waited = isOver ? rules.PlaySeconds : m_now - m_waitingSince;
    if (m_phase == Phase::Checking) {
        if (waited >= rules.SnapshotSeconds) Exceed(Limit::Snapshot);
    } else if (PresentSeats() == 1) {  // he may take his time, unless someone waits for the record
        if (m_recordDue && m_now - m_recordDueSince >= rules.PlaySeconds) Repair("a play was not finished");
    } else if (m_phase == Phase::Choosing) {
        if (waited >= rules.PitchTypeSeconds) Exceed(Limit::PitchType);
    } else if (std::ranges::any_of(m_seats, &Seat::ready)) {
        if (waited >= rules.SecondReadySeconds) Exceed(Limit::SecondReady);
    } else if (waited >= rules.PlaySeconds) {
        Exceed(Limit::Play);
    }
}

bool Room::Owes(const Seat& seat) const {
    const PlayReferee::Play& play = m_referee.PresentPlay();
    const bool fields = seat.side == m_book.Agreed().Fielding();
    if (m_phase == Phase::Checking) return !seat.snapshot;
    if (m_phase == Phase::Choosing) return fields;
    if (m_phase == Phase::Waiting || (play.called && !play.stealing)) return !seat.ready;
    // Whoever says early that he is ready still owes the ball. Once it is decided, the room can't know who waits for
    // whom.
    return !play.shown && fields != play.pitched;
}

bool Room::IsLate(const Seat& seat) const {
    const bool hasScenes = m_phase == Phase::Waiting || std::ranges::any_of(m_seats, &Seat::changedSides);
    const int seconds = hasScenes ? Rules().SceneSeconds : Rules().StepSeconds;
    return !Mode().IsFriendly() && PresentSeats() == 2 && !m_endClaimant && Owes(seat) && !Owes(Opponent(seat)) &&
           m_now - m_waitingSince > seconds;
}

bool Room::HasNoTimeLeft(const Seat& seat) const { return IsLate(seat) && seat.awaited >= Rules().PatienceSeconds; }

// The first time, the record starts the pitch again. The second time, whoever holds up the match loses his link too, so
// that the other can play on and he can come back as after any lost link.
void Room::Exceed(Limit limit) {
    constexpr const char* Awaited[] = {"a snapshot", "the second ready", "the pitch type", "the end of a play"};
    const bool isSecondTime =
        m_exceeded == limit || std::ranges::any_of(m_seats, [this](const Seat& seat) { return HasNoTimeLeft(seat); });
    // Who withholds his snapshot can't undo the play that the other's shows.
    for (const Seat& seat : m_seats)
        if (limit == Limit::Snapshot && seat.snapshot && seat.snapshot->IsLawful())
            Agree(*seat.snapshot, Scorebook::Confirmed::No);
    m_exceeded = isSecondTime ? std::nullopt : std::optional(limit);
    std::vector<Seat*> late;
    for (Seat& seat : m_seats)
        if (isSecondTime && seat.presence == Presence::Present && Owes(seat)) late.push_back(&seat);
    const std::string reason = Format("{0} did not come in time", Awaited[static_cast<int>(limit)]);
    m_played ? Dispute(reason) : Repair(reason);
    if (m_phase == Phase::Over) return;
    for (Seat* seat : late) {
        CloseLink(*seat);
        seat->awaited = std::max<double>(seat->awaited, Rules().PatienceSeconds);
    }
}

}  // namespace Server
