// Who is present, the meeting before each pitch, and the record.
#include "server/Matches/Room.h"

#include "Script/Network/PacketUtil.h"
#include "server/ServerRules.h"

namespace Server {

using PVP::pe_Delay;

Room::Room(MatchSetup setup, RoomAccounts& accounts, RelayTally& tally, double now)
    : m_setup(std::move(setup)), m_accounts(accounts), m_tally(tally), m_book(Mode(), m_setup.teams),
      m_referee(Mode(), m_setup.teams, m_book), m_betting(m_setup.entryFee), m_now(now), m_steppedAt(now),
      m_madeAt(now), m_waitingSince(now) {
    for (Side side : BothSides) {
        m_seats[side].side = side;
        if (m_setup.teams[side].IsComputer()) m_seats[side].presence = Presence::Computer;
    }
}

std::optional<Side> Room::SideOf(int64_t account) const {
    for (const Seat& seat : m_seats)
        if (AccountOf(seat) == account) return seat.side;
    return std::nullopt;
}

int Room::PresentSeats() const {
    return static_cast<int>(std::ranges::count(m_seats, Presence::Present, &Seat::presence));
}

bool Room::IsAttending(const Seat& seat) {
    return seat.presence == Presence::Present || seat.presence == Presence::Returning;
}

bool Room::Plays(const Seat& seat) {
    return seat.presence == Presence::Present ||
           (seat.presence == Presence::Away && seat.wasLastPlaying && seat.keptLink);
}

bool Room::IsPlayGoingOn() const {
    return m_played && std::ranges::any_of(m_seats, [](const Seat& seat) { return Plays(seat) && !seat.paused; });
}

bool Room::IsAway(const Seat& seat) { return seat.presence == Presence::Away || seat.presence == Presence::Returning; }

bool Room::IsHeld() const {
    return std::ranges::any_of(m_seats, [this](const Seat& seat) {
        return seat.presence == Presence::Away && (HasPatienceFor(seat) || Mode().WaitsForAbsentPlayer());
    });
}

void Room::SendDelay(const Seat& to, const Seat& about, pe_Delay kind) {
    PVP::S2C_Delay notice;
    notice.account_idx = AccountOf(about);
    notice.delay_type = kind;
    Send(to, notice);
}

void Room::Enter(Phase phase) {
    m_phase = phase;
    m_waitingSince = m_now;
}

// Takes every step that the last event has made possible.
void Room::Advance() {
    if (m_phase != Phase::Over) WeighEndClaim();
    if (m_phase != Phase::Over) TellOfAbsences();
    if (m_phase == Phase::Checking) CompareSnapshots();
    if (m_phase != Phase::Over && !m_endClaim) {
        if (m_recordDue && !IsPlayGoingOn()) SendRecord();
        MeetIfReady();
    }
    SettleAndAnswer();
}

// ---- presence

void Room::SetSilent(Side side, bool silent, double now) {
    Seat& seat = m_seats[side];
    if (std::exchange(seat.silent, silent) == silent) return;
    m_now = now;
    if (silent) GoAway(seat);
    else ReturnIfAble(seat);
    Advance();
}

void Room::LoseLink(Side side, double now) {
    m_now = now;
    Seat& seat = m_seats[side];
    seat.join.reset();
    seat.loaded = seat.paused = seat.silent = false;
    seat.endRequests.clear();
    // The word of the end, or the result, may be lost with the link.
    constexpr double JustEnded = 3;  // seconds
    seat.knowsEnd = false;
    if (m_phase == Phase::Over && m_now - m_waitingSince < JustEnded) seat.hasResult = false;
    std::erase_if(m_held, [side](const Held& held) { return held.side == side; });
    GoAway(seat);
    seat.keptLink = false;
    Advance();
}

void Room::Leave(Side side, double now) {
    m_now = now;
    Depart(m_seats[side]);
    Advance();
}

void Room::GoAway(Seat& seat) {
    if (!IsAttending(seat)) return;
    if (Debtor() == &seat) {  // else a short pause would begin each wait anew
        const int forScenes = UnhurriedSeconds() - Rules().StepSeconds;  // which the next wait may not have
        seat.heldUp += std::max(0., m_now - m_waitingSince - forScenes);
    }
    if (PresentSeats() == 2 && m_phase == Phase::Play && m_referee.PresentPlay().turn == PlayReferee::Turn::Fielder) {
        UndoPlay();                  // else who is left could call the pitch as he likes
        GiveRecord(Opponent(seat));  // since his client may have thrown it meanwhile
    }
    if (PresentSeats() == 2 && seat.side == m_book.Agreed().batting)
        m_referee.NoteBatterGone(m_now - m_waitingSince < Rules().SeatSilenceSeconds);
    seat.wasLastPlaying = seat.presence == Presence::Present && PresentSeats() == 1;
    seat.keptLink = true;
    seat.presence = Presence::Away;
    seat.awaySince = m_now;
    if (!IsAttending(Opponent(seat))) m_recordDue = false;
}

void Room::CloseLink(Seat& seat) {
    m_deliveries.push_back({seat.side, nullptr});
    seat.loaded = false;
    GoAway(seat);
    seat.heldUp = 0;
}

// A phone that loads slowly has all his seconds.
void Room::NoteArrival(Seat& seat) {
    if (!std::exchange(seat.hasArrived, true)) seat.awaited = 0;
}

void Room::ReturnIfAble(Seat& seat) {
    if (seat.presence != Presence::Away || !seat.loaded || seat.paused || seat.silent) return;
    TellOfAbsences();  // also of one that ends at once: the opponent has to finish the play without him
    seat.cameBack = true;
    const bool keepsPlay = Plays(seat);
    seat.presence = keepsPlay ? Presence::Present : Presence::Returning;
    if (m_phase == Phase::Over) return;
    const bool undoesPlay = !keepsPlay && seat.wasLastPlaying && m_played;
    const bool holdsUp = IsAttending(Opponent(seat));  // who has to get ready again
    if ((undoesPlay || (holdsUp && !HasPatienceFor(seat))) && !UndoPitchFor(seat)) return;
    if (holdsUp) seat.awaited += std::max(0., Rules().PitchSeconds - (m_now - seat.awaySince));

    if (!std::exchange(m_recordDue, true)) m_recordDueSince = m_now;
    m_waitingSince = m_now;
    TellOfAbsences();
    if (keepsPlay || !IsPlayGoingOn()) return;
    SendDelay(seat, seat, pe_Delay::Wait);  // until the opponent has finished his play
    Send(seat, GameRecord());
}

// Without this limit, pulling the plug would undo every home run of the opponent, or keep him from ever throwing.
bool Room::UndoPitchFor(Seat& seat) {
    if (Mode().IsFriendly() || ++seat.undonePitches < Rules().UndonePitchesToLose) return true;
    BreakOff(seat);
    return false;
}

void Room::TellOfAbsences() {
    for (Seat& seat : m_seats) {
        const Seat& opponent = Opponent(seat);
        const bool absent = !IsAttending(opponent) && opponent.presence != Presence::Expected;
        if (!IsAttending(seat) || std::exchange(seat.knowsOpponentAbsent, absent) == absent) continue;
        SendDelay(seat, opponent,
                  !absent           ? pe_Delay::Reconnected
                  : opponent.paused ? pe_Delay::Delay
                                    : pe_Delay::Disconnected);
    }
}

// ---- the meeting

void Room::MeetIfReady() {
    if (m_phase == Phase::Checking || m_phase == Phase::Over || IsHeld() || PresentSeats() == 0) return;
    if (m_now < m_pitchEndsAt) return;
    for (const Seat& seat : m_seats)
        if (seat.presence == Presence::Expected || (seat.presence == Presence::Present && !seat.ready)) return;

    // A client that switches to playing alone says again that it is ready, with nothing new to tell.
    const bool needsSnapshots = m_played || m_version == 0 || PresentSeats() > 1;
    m_version += needsSnapshots;
    for (Seat& seat : m_seats) {
        seat.changesSides = false;
        seat.snapshot.reset();
        seat.owesSnapshot = needsSnapshots && seat.presence == Presence::Present;
    }
    SendToPresent(MeetingNotice());
    if (needsSnapshots) Enter(Phase::Checking);
    else BeginChoosing();
}

PVP::S2C_InplayReady Room::MeetingNotice() const {
    PVP::S2C_InplayReady notice;
    notice.SingleMode = PresentSeats() == 1;
    notice.CheckSnapShotVersion = m_version;
    for (const Seat& seat : m_seats) {
        notice.player_change_count[AccountOf(seat)] = seat.substitutions;
        if (const auto drawn = m_book.DrawnSkills(seat.side); !drawn.empty())
            notice.activated_skills[AccountOf(seat)] = SharedList(drawn);
    }
    return notice;
}

// A lawful claim stands against an unlawful one, unless the other client has seen another play, or other outs: its
// opponent's messages may have spoilt its snapshot. Of two lawful ones that differ neither is believed: the pitch is
// thrown again.
void Room::CompareSnapshots() {
    if (PresentSeats() == 0) return;
    std::vector<Claim> claims;
    for (const Seat& seat : m_seats) {
        if (seat.snapshot) claims.push_back(*seat.snapshot);
        else if (seat.presence == Presence::Present) return;
    }

    const auto lawful = std::ranges::find_if(claims, &Claim::IsLawful);
    const auto unlawful = std::ranges::find_if_not(claims, &Claim::IsLawful);
    if (unlawful != claims.end()) {
        const std::string reason = "in a snapshot, " + unlawful->objection;
        const auto isDenied = [&](const Claim& claim) {
            const Situation &told = claim.situation, &denied = unlawful->situation;
            const bool areOutsSeenAlike = told.IsSameHalf(denied) && told.outs == denied.outs;
            // Nobody is out on a home run, whatever a client says that has shown it.
            const bool hasShownHomeRun = m_referee.PresentPlay().flights[unlawful->witness] == eGameStep::HomeRunNormal;
            return !(areOutsSeenAlike || hasShownHomeRun) ||
                   !(m_book.IsPlaySeenAlike() || Supports(m_seats[unlawful->witness], claim));
        };
        if (lawful == claims.end() || !m_played || isDenied(*lawful)) return Dispute(reason);
        Agree(*lawful, Scorebook::Confirmed::No);
        const std::optional<int64_t> spent = m_referee.PowerSpentBy();
        Repair(reason);
        // The record gives a pitcher his power back. Who tells nonsense could have it for every pitch.
        if (unlawful->witness == m_book.Agreed().Fielding()) m_referee.SpendPower(spent);
        return;
    }
    if (claims.front().situation != claims.back().situation) return Dispute("the snapshots differ");
    for (const Seat& seat : m_seats)
        if (m_played && IsAway(seat) && !seat.snapshot && !Supports(seat, claims.front()))
            return Dispute("a player who has gone had seen the play end otherwise");
    // Who was ready has reported all that his players did, also if he has gone since. Without his snapshot, the reports
    // are tested here: else the scores in the book could differ from the agreed ones.
    const auto hasReported = [this](const Seat& seat) {
        return seat.snapshot || (seat.ready && m_book.IsPlaySeenAlike());
    };
    const bool haveAllReported = std::ranges::all_of(m_seats, hasReported);
    Agree(claims.front(), haveAllReported ? Scorebook::Confirmed::ByOpponent : Scorebook::Confirmed::No);
    if (m_recordDue) SendRecord();
    else BeginChoosing();
}

void Room::Agree(const Claim& claim, Scorebook::Confirmed confirmed) {
    const int inning = m_book.Agreed().inning;
    m_book.Agree(claim, confirmed, m_referee.PresentPlay());
    if (m_referee.PresentPlay().turn != PlayReferee::Turn::Fielder)
        for (Seat& seat : m_seats) seat.heldUp = 0;
    m_referee.ForgetPlay();
    m_played = false;
    if (m_book.Agreed().inning != inning) CallBets();
}

void Room::BeginChoosing() {
    Enter(Phase::Choosing);
    for (Seat& seat : m_seats) {
        seat.ForgetPlay();
        // An absent opponent's client would never learn of the change.
        if (seat.reserved && m_phase == Phase::Choosing && !IsAway(Opponent(seat)))
            GrantSubstitution(seat, *std::exchange(seat.reserved, {}));
    }
    for (const Held& held : std::exchange(m_held, {})) Dispatch(m_seats[held.side], held.message);
}

void Room::BeginPlay() {
    Enter(Phase::Play);
    m_played = true;
    if (!m_firstPlayAt) m_firstPlayAt = m_now;
    m_pitchEndsAt = m_now + Rules().PitchSeconds;
    for (Seat& seat : m_seats) seat.ready = false;
}

// ---- the record

void Room::Repair(std::string reason) {
    Log(Format("Room {0} sends the record: {1}", m_setup.room, reason));
    ++m_tally.repairs;
    m_tally.lastRepair = std::move(reason);
    SendRecord();
}

// Without a limit, who lies or keeps silent could undo every play that he doesn't like.
void Room::Dispute(std::string reason) {
    const auto hasSay = [this](const Seat& seat) {
        return seat.presence == Presence::Present || (IsAway(seat) && HasToldOfPlay(seat));
    };
    if (!std::ranges::all_of(m_seats, hasSay) || ++m_disputes < Rules().DisputesToCallOff)
        return Repair(std::move(reason));
    const std::optional<Side> loser = LoserOfDispute();
    LogWarning(Format("The match of accounts {0} and {1} {2}, because their games disagreed {3} times. The last time: "
                      "{4}.",
                      AccountOf(m_seats[Visitors]), AccountOf(m_seats[Home]),
                      loser ? Format("is lost for {0}", AccountOf(m_seats[*loser])) : "counts for nobody", m_disputes,
                      reason));
    loser ? LoseByDispute(m_seats[*loser]) : Shutdown("The two games disagree");
}

// Which of the two lies the relay can't see in one match. In the third that is about to be lost it can, by the other
// opponents. Who leads never loses so: else three accounts of one person could take an honest player's win.
std::optional<Side> Room::LoserOfDispute() {
    if (Mode().IsFriendly()) return std::nullopt;  // it counts for nobody anyway
    const BySide<int> disputes = m_accounts.CountDispute(*this);
    const Side suspect = disputes[Home] > disputes[Visitors] ? Home : Visitors;
    const BySide<int>& runs = m_book.Agreed().runs;
    const bool loses = disputes[suspect] > disputes[Other(suspect)] && disputes[suspect] >= Rules().DisputesToLose &&
                       runs[suspect] < runs[Other(suspect)];
    return loses ? std::optional(suspect) : std::nullopt;
}

PVP::S2C_GameContinueInfo Room::GameRecord() const {
    PVP::S2C_GameContinueInfo record = m_book.Record();
    record.SnapShopVersion = m_version;
    for (const Seat& seat : m_seats) {
        record.m_dicRemainCheckCount[AccountOf(seat)] = m_referee.PickOffsLeft(seat.side);
        record.player_change_count[AccountOf(seat)] = seat.substitutions;
    }
    return record;
}

void Room::SendRecord() {
    ++m_tally.records;
    UndoPlay();
    for (Seat& seat : m_seats) GiveRecord(seat);
    m_recordDue = false;
}

// Nothing since the last agreement counts, no claim or report of it either. But if that ball may have won the match for
// who has bet, his bet counts: else the other could deny the end, and then give up at the old stake.
void Room::UndoPlay() {
    m_referee.TakePitch();
    const std::optional<Side> bettor = m_betting.LastBettor();
    if (bettor && m_referee.PresentPlay().seenByBoth && MayHaveEndedFor(m_seats[*bettor])) CallBets();
    for (Seat& seat : m_seats) {
        seat.ForgetPlay();
        seat.wasLastPlaying = false;
        seat.lastHalf.reset();
    }
    m_endClaim.reset();
    m_held.clear();
    m_book.ForgetPending();
    m_referee.UndoPlay();
    m_played = false;
    Enter(Phase::Waiting);
}

void Room::GiveRecord(Seat& seat) {
    if (!IsAttending(seat)) return;
    RefuseEnd(seat);
    SendDelay(seat, seat, pe_Delay::Wait);  // a client skips a record that finds it in an entrance
    PVP::S2C_GameContinueInfo record = GameRecord();
    record.Continue = true;
    Send(seat, record);
    seat.presence = Presence::Present;
    seat.awaitsRecordedPitch = true;
    if (!std::exchange(seat.cameBack, false)) return;
    SendDelay(seat, seat, pe_Delay::Reconnected);
    if (Mode().IsRanked()) Send(seat, BettingNotice(AccountOf(seat), PVP::eBettingType::None));
}

// A client that has reported the end of the match takes no record while it waits for the result.
void Room::RefuseEnd(Seat& seat) {
    Network::PacketError refusal;
    refusal.error_type = Network::PacketErrorType::SyncError;
    refusal.message = "The match goes on";
    refusal.packet_name = Network::PacketUtil::PacketName(PVP::EndGame());
    for (int64_t request : std::exchange(seat.endRequests, {}))
        m_deliveries.push_back({seat.side, Shared(refusal), request});
}

}  // namespace Server
