// How a match ends, and how each player gets his result.
#include "server/Matches/Room.h"
#include "server/ServerRules.h"

namespace Server {

using Ending = MatchOutcome::Ending;

bool Room::IsAwaited(Side side) const {
    const Seat& seat = m_seats[side];
    return seat.presence != Presence::Computer && seat.presence != Presence::Left && !seat.hasResult;
}

// The client says that the match has been played to its end.
void Room::ClaimEnd(Seat& seat) {
    if (m_endClaim) return;
    const bool mayEnd = seat.presence == Presence::Present && !seat.awaitsRecordedPitch && m_phase != Phase::Checking;
    if (mayEnd && seat.lastSnapshot && seat.lastSnapshot->IsLawful() && m_played) {
        m_endClaim = seat.lastSnapshot;
        m_endClaimedAt = m_now;
    } else if (Mode().IsFriendly() && Opponent(seat).presence != Presence::Present) {
        Finish(std::nullopt, Ending::NotCounted, GameGiveupType::None);
    } else if (seat.presence != Presence::Present) {
        return;  // his link has stalled: he gets the result of the opponent's play, or the record that undoes his own
    } else if (seat.awaitsRecordedPitch) {
        GiveRecord(seat);  // which his claim has crossed
    } else if (seat.lastSnapshot && Opponent(seat).presence != Presence::Computer) {
        // The other client may have led his to this end, or has dropped out of it.
        Dispute("in a last snapshot, " + seat.lastSnapshot->objection);
    } else {
        ++m_tally.malformed;
        m_tally.lastMalformed = "EndGame: " + (seat.lastSnapshot ? seat.lastSnapshot->objection : "no last snapshot");
        Log(Format("Room {0} refuses {1}", m_setup.room, m_tally.lastMalformed));
        BreakOff(seat);
    }
}

void Room::ClaimTimeOut(Seat& seat, GameGiveupType kind) {
    if (m_endClaim) return;  // the opponent was back in time to end the match
    const bool fitsMode = kind == GameGiveupType::OpponentTimeout ? Mode().IsFriendly() : Mode().IsRanked();
    const int needed = Mode().IsRanked() ? Rules().RankedClaimSeconds : Rules().FriendlyClaimSeconds;
    Seat& opponent = Opponent(seat);
    if (fitsMode && opponent.presence == Presence::Away && Absence(opponent) >= needed) return Forfeit(opponent, kind);
    // The opponent came back as his absence was claimed, and may have gone again. If it was his first arrival, its
    // seconds are forgotten.
    const bool wasBack = seat.awaitsRecordedPitch || (IsAttending(opponent) && opponent.awaited >= needed);
    if (!fitsMode || !wasBack) return Depart(seat);
    seat.awaitsRecordedPitch ? GiveRecord(seat) : Dispute("an absence was claimed as it ended");
}

bool Room::WasCutShort() const {
    const int outs = Mode().innings * 2 * Situation::OutsAHalf;
    return m_waitingSince - m_firstPlayAt.value_or(m_waitingSince) < outs * Rules().PitchSeconds;
}

// Whether what that client has shown of the last play speaks for the claimed runs and outs. Who has gone in the middle
// of it may not have reported them. Where his snapshot is missing, all that he has reported has to fit.
bool Room::Supports(const Seat& witness, const Claim& claim) const {
    const Situation& agreed = m_book.Agreed();
    if (m_referee.PresentPlay().flights[witness.side] == eGameStep::HomeRunNormal)
        return claim.situation.runs[agreed.batting] == agreed.runs[agreed.batting] + agreed.RunnerCount() + 1;
    if (witness.presence != Presence::Present || witness.owesSnapshot)
        return !(witness.ready || m_book.IsBatterDoneFor(witness.side)) ||
               (m_book.IsPlaySeenAlike() && m_book.AreOutsReportedBy(witness.side, claim.situation));
    return m_book.AreRunsReportedBy(witness.side, claim.situation) && m_book.IsBatterDoneFor(witness.side);
}

bool Room::HasClaimedEnd(const Seat& seat) const { return m_endClaim && m_endClaim->witness == seat.side; }

bool Room::IsEndSeenBy(const Seat& opponent) const {
    const BySide<int>& runs = m_endClaim->situation.runs;
    if (runs[opponent.side] > runs[m_endClaim->witness]) return true;  // nobody makes up his own defeat
    if (opponent.lastSnapshot) return opponent.lastSnapshot->situation.runs == m_endClaim->situation.runs;
    return !opponent.ready && m_referee.PresentPlay().seenByBoth && Supports(opponent, *m_endClaim);
}

bool Room::HasToldOfPlay(const Seat& seat) const {
    return seat.HasSeenEnd() || m_book.IsBatterDoneFor(seat.side) ||
           (seat.side == m_book.Agreed().Fielding() && m_referee.PresentPlay().hasFielderToldOfRun) ||
           m_referee.PresentPlay().flights[seat.side] == eGameStep::HomeRunNormal;
}

// By what has become known of the pitch since the end was claimed, too.
const char* Room::ObjectionToEnd() const {
    return m_book.ObjectionToMissedPitch(m_endClaim->situation, m_endClaim->witness, m_referee.PresentPlay());
}

// A claimed end waits for the opponent's last snapshot, which also brings his statistics of the last play. His silence
// is consent only if he was there as the ball was decided. Unless he agrees, the last pitch is thrown again, for which
// the match also waits until he is back.
void Room::WeighEndClaim() {
    if (!m_endClaim || m_now < m_pitchEndsAt) return;
    if (const char* objection = ObjectionToEnd()) return Dispute(Format("in a last snapshot, {0}", objection));
    Seat& opponent = m_seats[Other(m_endClaim->witness)];
    const bool isPresent = opponent.presence == Presence::Present;
    // A home run that he had shown before he went is his word, too.
    const bool hasShownHomeRun = m_referee.PresentPlay().flights[opponent.side] == eGameStep::HomeRunNormal;
    const bool deniesEnd = !isPresent && hasShownHomeRun && !Supports(opponent, *m_endClaim);
    const bool isSilent = !opponent.HasSeenEnd() && !deniesEnd;
    if (isPresent && isSilent && m_now - m_endClaimedAt < Rules().LastSnapshotSeconds) return;

    const bool isAsked = isPresent || (IsAway(opponent) && (!isSilent || HasPatienceFor(opponent)));
    if (IsEndSeenBy(opponent) || !isAsked) return AcceptEnd();
    if (isSilent && opponent.presence == Presence::Away) return;
    if (isSilent && opponent.presence == Presence::Returning && !UndoPitchFor(opponent)) return;
    Dispute("only one client has seen the match end like that");
}

void Room::AcceptEnd() {
    const Claim& claim = *m_endClaim;
    const std::optional<Claim>& last = m_seats[Other(claim.witness)].lastSnapshot;
    const bool isConfirmed = last && last->IsLawful() && last->situation.runs == claim.situation.runs;
    Agree(claim, isConfirmed ? Scorebook::Confirmed::ByOpponent : Scorebook::Confirmed::No);
    FinishByRuns();
}

void Room::FinishByRuns() {
    CallBets();
    const BySide<int>& runs = m_book.Agreed().runs;
    std::optional<Side> winner;
    if (runs[Home] != runs[Visitors]) winner = runs[Home] > runs[Visitors] ? Home : Visitors;
    Finish(winner, Ending::PlayedOut, GameGiveupType::None);
}

bool Room::MayHaveEndedFor(const Seat& winner) const {
    const PlayReferee::Play& play = m_referee.PresentPlay();
    const Situation& before = m_book.Agreed();
    const bool isCall = play.called && !play.stealing;  // which puts out nobody but the batter
    const bool isDecided = isCall || play.turn == PlayReferee::Turn::Unknown;
    if (!m_book.MayEndInThisHalf() || !isDecided || winner.ready || play.goesOn[winner.side]) return false;
    if (winner.side == before.batting) {  // only the home team ends a match by its runs
        if (isCall && (play.struck || before.balls != Situation::MostBalls)) return false;
        const bool isPushedIn = before.RunnerCount() == std::ssize(before.runners);
        const int mostRuns = isCall ? isPushedIn : before.RunnerCount() + 1;
        return winner.side == Home && before.runs[Home] + mostRuns > before.runs[Visitors];
    }
    const int mostOuts = isCall ? play.struck && before.strikes == Situation::MostStrikes : before.RunnerCount() + 1;
    return before.outs + mostOuts >= Situation::OutsAHalf;
}

void Room::Forfeit(Seat& loser, GameGiveupType kind) {
    m_tally.forfeits += !loser.outcome;
    // Who gives up as he sees the last out has lost the bet, too, also if he pauses in between or keeps back his call.
    const bool hasGivenUp = kind == GameGiveupType::VexorLeagueGiveup;
    if (hasGivenUp && loser.side == m_book.Agreed().batting) m_referee.TakePitch();
    const bool hasSeenBall = loser.presence == Presence::Present || (hasGivenUp && m_referee.PresentPlay().seenByBoth);
    if (hasSeenBall && MayHaveEndedFor(Opponent(loser))) CallBets();
    m_betting.GiveUp(loser.side);
    Finish(Other(loser.side), Ending::Forfeit, kind);
    Seat& winner = Opponent(loser);
    if (kind != GameGiveupType::VexorLeagueGiveup || winner.presence != Presence::Present || winner.knowsEnd) return;
    PVP::S2C_OpponentGiveup notice;
    notice.giveup_account_idx = AccountOf(loser);
    Send(winner, notice);
    winner.knowsEnd = true;
}

bool Room::PlaysOnWithout(const Seat& seat) const {
    return !Mode().WaitsForAbsentPlayer() && IsAwaited(Other(seat.side));
}

// The player's client stays, but his match is over. If that were a win for an opponent who can play on, two accounts of
// one person could win a match a second.
void Room::BreakOff(Seat& seat) {
    if (!PlaysOnWithout(seat)) return Forfeit(seat, GameGiveupType::None);
    Depart(seat);
    if (seat.endRequests.empty()) TellOfEnd(seat);
}

// The player is gone for good and loses now, unless the match has ended. Only in the modes that don't wait for him does
// the opponent play on.
void Room::Depart(Seat& seat) {
    if (seat.presence == Presence::Left) return;
    seat.presence = Presence::Left;
    if (m_phase == Phase::Over) return;
    if (m_endClaim) {
        const char* objection = ObjectionToEnd();
        if (!objection && (!HasClaimedEnd(seat) || IsEndSeenBy(Opponent(seat)))) return AcceptEnd();
        if (!HasClaimedEnd(seat) && PlaysOnWithout(seat)) Repair(Format("in a last snapshot, {0}", objection));
        m_endClaim.reset();
    }
    seat.ForgetPlay();  // it no longer concerns him

    const GameGiveupType kind = Mode().IsRanked() ? GameGiveupType::VexorLeagueGiveup : GameGiveupType::Giveup;
    seat.outcome = {seat.side, pe_GameResult::Lose, Ending::Left, kind};
    ++m_tally.forfeits;
    const Seat& opponent = Opponent(seat);
    if (IsAttending(opponent)) {
        PVP::S2C_RemoveUser notice;
        notice.account_idx = AccountOf(seat);
        Send(opponent, notice);
    }
    if (!PlaysOnWithout(seat)) Forfeit(seat, kind);
    else if (!IsAttending(opponent)) m_recordDue = false;
}

void Room::Finish(std::optional<Side> winner, Ending ending, GameGiveupType kind) {
    Enter(Phase::Over);
    m_endClaim.reset();
    m_held.clear();
    for (Seat& seat : m_seats) {
        if (seat.outcome || seat.presence == Presence::Computer) continue;
        const pe_GameResult result = !winner               ? pe_GameResult::Draw
                                     : winner == seat.side ? pe_GameResult::Win
                                                           : pe_GameResult::Lose;
        seat.outcome = {seat.side, result, ending, kind};
        if (ending == Ending::PlayedOut && seat.presence == Presence::Present && seat.lastSnapshot)
            seat.knowsEnd = true;
    }
}

void Room::Shutdown(std::string reason) {
    PVP::S2C_Shutdown notice;
    notice.reason = std::move(reason);
    for (const Seat& seat : m_seats) notice.users.push_back(AccountOf(seat));
    Finish(std::nullopt, Ending::NotCounted, GameGiveupType::None);
    for (Seat& seat : m_seats) {
        if (seat.join) Send(seat, notice);
        if (seat.presence != Presence::Computer) seat.presence = Presence::Left;
    }
}

// The room stays for the winner, who gets his result.
void Room::LoseByDispute(Seat& loser) {
    Forfeit(loser, GameGiveupType::None);
    PVP::S2C_Shutdown notice;
    notice.reason = "The two games disagree";
    notice.users = {AccountOf(loser)};
    notice.is_lost = true;
    Send(loser, notice);
    loser.presence = Presence::Left;
}

bool Room::IsSettled() const {
    return std::ranges::none_of(m_seats, [](const Seat& seat) { return seat.outcome && !seat.result; });
}

// Both players are settled in one transaction, and answered only after it.
void Room::SettleAndAnswer() {
    constexpr double SettleAgainSeconds = 5;
    if (!IsSettled() && m_now >= m_settleAgainAt) {
        std::vector<MatchOutcome> due;
        for (const Seat& seat : m_seats)
            if (seat.outcome && !seat.result) due.push_back(*seat.outcome);
        if (const auto results = m_accounts.Settle(*this, due)) {
            for (size_t i = 0; i < due.size(); ++i) m_seats[due[i].side].result = Shared((*results)[i]);
        } else {
            m_settleAgainAt = m_now + SettleAgainSeconds;
        }
    }
    for (Seat& seat : m_seats) {
        if (!seat.result) continue;
        for (int64_t request : std::exchange(seat.endRequests, {})) {
            m_deliveries.push_back({seat.side, seat.result, request});
            seat.knowsEnd = seat.hasResult = true;
        }
        if (IsAttending(seat) && !seat.knowsEnd) TellOfEnd(seat);
    }
}

void Room::TellOfEnd(Seat& seat) {
    seat.knowsEnd = true;
    PVP::S2C_GameContinueInfo record = GameRecord();
    record.IsGameEnd = record.Continue = true;
    SendDelay(seat, seat, PVP::pe_Delay::Wait);
    Send(seat, record);
    if (std::exchange(seat.cameBack, false)) SendDelay(seat, seat, PVP::pe_Delay::Reconnected);
}

}  // namespace Server
