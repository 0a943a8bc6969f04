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
    if (Seat* late = LatePlayer()) late->awaited += passed;
    if (IsDrawnOut()) m_drawnOut += passed;
    for (Seat& seat : m_seats)
        if (seat.presence == Presence::Away && IsAttending(Opponent(seat)))
            seat.awaited += std::min(passed, now - seat.awaySince);
    for (auto watch : {&Room::WatchArrivals, &Room::WatchAbsences, &Room::WatchWait})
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
        seat.awaited = Rules().PatienceSeconds;  // the other has waited long enough
    }
}

void Room::WatchAbsences() {
    const auto isLongAway = [&](const Seat& seat) {
        return seat.presence == Presence::Away && m_now - seat.awaySince >= Rules().AwaySeconds;
    };
    if (std::ranges::all_of(m_seats, isLongAway))
        return m_endClaim ? AcceptEnd()
                          : Finish(std::nullopt, MatchOutcome::Ending::NotCounted, GameGiveupType::BothTimeout);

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

// ---- the rule for waits

bool Room::Owes(const Seat& seat) const {
    using enum PlayReferee::Turn;
    if (m_phase == Phase::Checking) return !seat.snapshot;
    const PlayReferee::Turn turn = m_phase == Phase::Waiting ? Everyone : m_referee.PresentPlay().turn;
    return turn == Everyone ? !seat.ready : turn == (seat.side == m_book.Agreed().Fielding() ? Fielder : Batter);
}

Room::Seat* Room::Debtor() {
    if (PresentSeats() < 2 || m_endClaim) return nullptr;
    const BySide<bool> owe = {Owes(m_seats[Visitors]), Owes(m_seats[Home])};
    return owe[Visitors] == owe[Home] ? nullptr : &m_seats[owe[Home] ? Home : Visitors];
}

int Room::UnhurriedSeconds() const {
    const bool hasScenes = m_phase == Phase::Waiting || std::ranges::any_of(m_seats, &Seat::changesSides);
    return hasScenes ? Rules().SceneSeconds : Rules().StepSeconds;
}

Room::Seat* Room::LatePlayer() {
    Seat* debtor = Mode().IsFriendly() ? nullptr : Debtor();
    return debtor && debtor->heldUp + m_now - m_waitingSince > UnhurriedSeconds() ? debtor : nullptr;
}

bool Room::HasPatienceFor(const Seat& seat) const { return seat.awaited < Rules().PatienceSeconds; }

bool Room::IsDrawnOut() const {
    return !Mode().IsFriendly() && PresentSeats() == 2 && m_phase == Phase::Play && !m_endClaim &&
           m_referee.PresentPlay().turn == PlayReferee::Turn::Unknown && m_now - m_waitingSince > Rules().SceneSeconds;
}

void Room::WatchWait() {
    if (PresentSeats() == 0 || m_endClaim) return;
    const ServerRules& rules = Rules();
    if (PresentSeats() == 1 && m_phase != Phase::Checking) {  // he may take his time, unless someone waits for him
        if (m_recordDue && m_now - m_recordDueSince >= rules.PlaySeconds) Repair("a play was not finished");
        return;
    }
    const Seat* late = LatePlayer();
    const int longest = m_phase == Phase::Checking ? rules.SnapshotSeconds : rules.PlaySeconds;
    if (m_now - m_waitingSince >= longest || (late && !HasPatienceFor(*late)) ||
        (IsDrawnOut() && m_drawnOut >= rules.PatienceSeconds))
        EndWait();
}

void Room::EndWait() {
    Seat* debtor = Debtor();
    const bool isCounted = debtor && !Mode().IsFriendly();
    const bool awaitsSnapshot = m_phase == Phase::Checking;
    const std::string reason = Format("{0} did not come in time", awaitsSnapshot ? "a snapshot" : "the next step");
    if (awaitsSnapshot) {
        if (isCounted) debtor->awaited += Rules().SnapshotSeconds;  // the game sends it by itself
        // The play that the other's shows stands. But on a slow link it may be under way, and what he has told before
        // counts.
        for (const Seat& seat : m_seats) {
            if (!seat.snapshot || !seat.snapshot->IsLawful()) continue;
            if (!Supports(Opponent(seat), *seat.snapshot)) return Dispute(reason);
            Agree(*seat.snapshot,
                  m_book.IsPlaySeenAlike() ? Scorebook::Confirmed::ByOpponent : Scorebook::Confirmed::No);
        }
    }
    if (!debtor) return Dispute(reason);
    const bool losesLink = isCounted && !HasPatienceFor(*debtor);  // then his return counts as the undone pitch
    if (m_played && !losesLink && !UndoPitchFor(*debtor)) return;
    Repair(reason);
    if (losesLink) CloseLink(*debtor);
}

}  // namespace Server
