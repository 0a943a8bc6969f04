#pragma once
// One match on the relay. The two clients don't run in lockstep: each decides its half of a play and the other replays
// it. They meet before every pitch, where the room compares their snapshots and, if need be, sets both right with "the
// record", the last situation that was agreed.
//
// One rule holds for every wait, in all modes:
// - At each moment someone owes the match its next step: the fielder until the ball is thrown, then the batter until he
//   has swung at it or called it; after the call, and at the meeting, whoever isn't ready or hasn't sent his snapshot.
//   From a swing, a ball that gets away, a steal, a throw to a base or a chosen walk until the meeting nobody does,
//   because only the clients know who waits for whom.
// - Only who alone owes it can lose by a wait. He is late once he takes longer than an unhurried player needs. The
//   seconds for which he is late or away add up over the match, and who is late beyond PatienceSeconds loses his link.
//   Even the shortest absence counts for PitchSeconds, since the opponent has to get ready again, and who keeps coming
//   back after his seconds are used up loses the match. Between friends slowness costs nothing.
// - Silence is no consent. While an absent player has some of those seconds left, no pitch is thrown without him, and
//   no end counts unless he was there as the ball was decided. Ranked and friendly matches never go on without him.
// - The play under way is finished by who is present, and stands as far as it follows from what the relay has seen of
//   it. A pitch that wasn't thrown begins anew. One that was called, or that a batter who drops out had not swung at,
//   is no hit, and puts out nobody but by strikes and steals. What a player has reported counts after he has gone, too.
//   Who claims an end and leaves for good has lost, unless the other has seen it.
// - A wait that lasts too long ends with the record: the pitch is thrown again. (Where only a snapshot is missing, the
//   play that the other one shows stands, if it fits what the late player has reported.) So does a play that takes
//   longer than an honest one: its time beyond SceneSeconds adds up over the match, to PatienceSeconds at most. Where
//   nobody alone has caused it, that is a dispute, and so it is when both have seen the play end and differ. Too many
//   of those end the match.
// - No pitch is over sooner than PitchSeconds after its choice.
//
// A room knows no connection and no clock. It takes events with their time, and gives messages for its two seats.
#include "server/Matches/Betting.h"
#include "server/Matches/PlayReferee.h"

namespace Server {

struct MatchSetup {
    int64_t room = 0;
    const MatchMode* mode = nullptr;
    eStadium stadium{};
    eStadiumTimeZone timeOfDay{};
    BySide<MatchTeam> teams;
    int entryFee = 0;  // the first stake, which both have paid
    std::optional<SharedMatch> shared;
};

// How a match has ended for one player.
struct MatchOutcome {
    enum class Ending {
        PlayedOut,
        Forfeit,     // one side gave up or stayed away
        Left,        // this player did, without waiting for the result
        NotCounted,  // the stake goes back and nothing else changes
    };

    Side side{};
    pe_GameResult result{};
    Ending ending{};
    GameGiveupType giveUp{};
};

class Room;

// What a room needs from the players' accounts. Each call is one transaction, and may find that nothing can be written
// at the moment, as when the disk is full.
class RoomAccounts {
public:
    virtual ~RoomAccounts() = default;
    virtual int64_t Gold(int64_t account) = 0;
    virtual bool SetAside(const Room& room, int amount) = 0;  // takes it from both players, or from neither
    // Stores that the two games kept disagreeing. Returns with how many opponents each player has had that of late.
    virtual BySide<int> CountDispute(const Room& room) = 0;
    // None when they have to be settled later.
    virtual std::optional<std::vector<PVP::EndGameAck>> Settle(const Room& room,
                                                               const std::vector<MatchOutcome>& outcomes) = 0;
};

// What rooms have had to do that two honest clients on good links never cause, but for messages out of turn.
struct RelayTally {
    int records = 0;   // for any reason, also to bring a player back
    int repairs = 0;   // records after differing or unlawful snapshots, and after time limits
    int forfeits = 0;  // players who have lost before the end, also by their own wish
    int outOfTurn = 0, malformed = 0;
    std::string lastRepair, lastMalformed;
};

class Room {
public:
    enum class Presence {
        Expected,  // has not yet loaded the match
        Present,
        Away,
        Returning,  // is back, and waits for the record
        Left,
        Computer,
    };
    enum class Phase { Waiting, Checking, Choosing, Play, Over };

    struct Delivery {
        Side to;
        std::shared_ptr<Record> message;  // none: close that seat's link
        int64_t request = 0;              // the number of the request that it answers
    };

    Room(MatchSetup setup, RoomAccounts& accounts, RelayTally& tally, double now);
    Room(const Room&) = delete;

    // ---- events; each leaves its messages for TakeDeliveries
    void Receive(Side side, std::shared_ptr<Record> message, int64_t request, double now);
    void SetSilent(Side side, bool silent, double now);  // the link stands, but nothing comes over it
    void LoseLink(Side side, double now);
    void Leave(Side side, double now);
    void Step(double now);  // applies the time limits
    std::vector<Delivery> TakeDeliveries() { return std::exchange(m_deliveries, {}); }

    const MatchSetup& Setup() const { return m_setup; }
    const MatchMode& Mode() const { return *m_setup.mode; }
    const Scorebook& Book() const { return m_book; }
    int Stake() const { return m_betting.Stake(); }
    Phase CurrentPhase() const { return m_phase; }
    std::optional<Side> SideOf(int64_t account) const;
    Presence PresenceOf(Side side) const { return m_seats[side].presence; }
    bool HasArrived(Side side) const { return m_seats[side].hasArrived; }
    bool IsPaused(Side side) const { return m_seats[side].paused; }
    bool IsAwaited(Side side) const;  // that player may still come for his match or its result
    bool IsSettled() const;           // no result waits to be stored
    bool HasExpired(double now) const;
    bool WasCutShort() const;  // ended before all its outs could be pitched

private:
    static constexpr size_t MostWaitingRequests = 8;
    static constexpr int MostHeldMessages = 256;  // of each player

    struct Substitution {
        int64_t incoming, outgoing;
    };
    struct Seat {
        bool HasSeenEnd() const { return ready || lastSnapshot; }  // of the present play
        void ForgetPlay() {
            ready = owesSnapshot = false;
            snapshot.reset();
            lastSnapshot.reset();
        }

        Side side{};
        Presence presence = Presence::Expected;

        std::optional<PVP::PVPJoinType> join;  // over the present link
        bool everJoined = false;
        bool hasArrived = false;  // has been able to play
        bool loaded = false;      // has said, since that join, that it handles messages
        bool paused = false, silent = false;
        double awaySince = 0;
        double awaited = 0;  // seconds that he was away or late, summed over the match
        double heldUp = 0;   // since the last pitch, seconds beside scenes for which he owed a step and then went away
        bool wasLastPlaying = false;  // nobody has played on since he went away
        bool keptLink = false;        // and his client has lost nothing meanwhile
        bool cameBack = false;        // and is not yet told that he may play on
        int undonePitches = 0;
        std::optional<bool> knowsOpponentAbsent = false;  // none: a lost link may have swallowed the notice

        bool ready = false;
        bool awaitsRecordedPitch = false;  // until his next ready, his statistics are of a play that was undone
        bool changesSides = false;         // since the last meeting
        std::optional<int> lastHalf;       // after which he did
        bool owesSnapshot = false;
        std::optional<Claim> snapshot, lastSnapshot;

        int substitutions = 0;
        std::optional<Substitution> reserved;

        std::vector<int64_t> endRequests;  // those not yet answered
        std::optional<MatchOutcome> outcome;
        std::shared_ptr<PVP::EndGameAck> result;
        bool knowsEnd = false, hasResult = false;
    };
    struct Held {
        Side side;
        std::shared_ptr<Record> message;
    };
    using Handler = Verdict (*)(Room&, Seat&, const Record&);

    // ---- messages: Room_Messages.cpp
    static const std::unordered_map<std::type_index, Handler>& Handlers();
    template<class M> static std::pair<const std::type_index, Handler> HandlerFor();
    template<class M> Verdict Handle(Seat& seat, const M& message);
    void Dispatch(Seat& seat, const std::shared_ptr<Record>& message);
    Verdict PassOn(Seat& seat, const std::shared_ptr<Network::TcpGroupC2C>& message);
    template<class Reports> Verdict TakeStatistics(Seat& seat, const Reports& reports);
    PVP::JoinAck DescribeMatch(const Seat& seat) const;
    bool CanSubstitute(const Seat& seat, Substitution change) const;
    void GrantSubstitution(Seat& seat, Substitution change);  // or tells the asker that it is refused
    PVP::S2C_PlayerChangeResponse SubstitutionResponse(const Seat& seat, Substitution change) const;
    PVP::S2C_BettingPointNotify BettingNotice(int64_t asker, PVP::eBettingType action);
    void NoteChangeOfSides(Seat& seat);
    void CallBets();
    int64_t SpareGold();  // of the poorer player
    int64_t ComputersSpareGold(Side side) const;

    // ---- presence, the meeting and the record: Room.cpp
    void Advance();
    void GoAway(Seat& seat);
    void UndoPlay();
    void CloseLink(Seat& seat);  // of who holds up the match; he comes back as after any lost link
    void NoteArrival(Seat& seat);
    void ReturnIfAble(Seat& seat);
    void TellOfAbsences();
    void MeetIfReady();
    PVP::S2C_InplayReady MeetingNotice() const;
    void CompareSnapshots();
    void Agree(const Claim& claim, Scorebook::Confirmed confirmed);
    void BeginChoosing();
    void BeginPlay();
    void Repair(std::string reason);
    void Dispute(std::string reason);  // a repair that counts towards the end of the match
    std::optional<Side> LoserOfDispute();
    void SendRecord();  // to both
    void GiveRecord(Seat& seat);
    void RefuseEnd(Seat& seat);
    PVP::S2C_GameContinueInfo GameRecord() const;
    void Enter(Phase phase);

    // ---- time limits: Room_Limits.cpp
    void WatchArrivals();
    void WatchAbsences();
    double Absence(const Seat& seat) const;  // seconds that count against him
    bool Owes(const Seat& seat) const;       // the next step of the match
    Seat* Debtor();                          // who alone owes it, while the other waits for him; or none
    int UnhurriedSeconds() const;            // that a player may take for it
    Seat* LatePlayer();
    bool HasPatienceFor(const Seat& seat) const;  // he has been away and late for less than he may
    bool IsDrawnOut() const;                      // the play, longer than an honest one, by whomever
    void WatchWait();
    void EndWait();

    // ---- the end: Room_Result.cpp
    void ClaimEnd(Seat& seat);
    void ClaimTimeOut(Seat& seat, GameGiveupType kind);
    bool HasClaimedEnd(const Seat& seat) const;
    const char* ObjectionToEnd() const;
    void WeighEndClaim();
    bool IsEndSeenBy(const Seat& opponent) const;  // of who claims it
    bool HasToldOfPlay(const Seat& seat) const;    // how it ends, or at least of a run or the batter
    bool Supports(const Seat& witness, const Claim& claim) const;
    void AcceptEnd();
    void FinishByRuns();
    bool MayHaveEndedFor(const Seat& winner) const;  // with the ball that has just been hit or called
    void Forfeit(Seat& loser, GameGiveupType kind);
    void BreakOff(Seat& seat);
    void Depart(Seat& seat);
    bool PlaysOnWithout(const Seat& seat) const;  // the opponent, against the computer
    void Finish(std::optional<Side> winner, MatchOutcome::Ending ending, GameGiveupType kind);
    void Shutdown(std::string reason);
    void LoseByDispute(Seat& loser);
    void SettleAndAnswer();
    void TellOfEnd(Seat& seat);

    Seat& Opponent(const Seat& seat) { return m_seats[Other(seat.side)]; }
    const Seat& Opponent(const Seat& seat) const { return m_seats[Other(seat.side)]; }
    int64_t AccountOf(const Seat& seat) const { return m_setup.teams[seat.side].Account(); }
    int PresentSeats() const;
    static bool IsAttending(const Seat& seat);  // Present or Returning
    // Whether the seat's match is the room's: it is present, or was the last to play and has only paused or stalled.
    static bool Plays(const Seat& seat);
    bool IsPlayGoingOn() const;            // also on a client whose link has only stalled
    static bool IsAway(const Seat& seat);  // or not yet back in the match
    bool IsHeld() const;                   // the match waits for a player who is away
    bool UndoPitchFor(Seat& seat);         // false: once too often, and he has lost

    template<class M> void Send(const Seat& seat, M message) {
        m_deliveries.push_back({seat.side, Shared(std::move(message))});
    }
    template<class M> void SendToPresent(const M& message) {
        for (const Seat& seat : m_seats)
            if (Plays(seat)) Send(seat, message);
    }
    template<class M> Verdict Answer(const Seat& seat, M answer) {
        m_deliveries.push_back({seat.side, Shared(std::move(answer)), m_request});
        return Verdict::Taken;
    }
    void SendDelay(const Seat& to, const Seat& about, PVP::pe_Delay kind);

    MatchSetup m_setup;
    RoomAccounts& m_accounts;
    RelayTally& m_tally;
    Scorebook m_book;
    PlayReferee m_referee;
    Betting m_betting;
    BySide<Seat> m_seats;

    double m_now, m_steppedAt;
    const double m_madeAt;
    int64_t m_request = 0;  // the number of the request that is being handled

    Phase m_phase = Phase::Waiting;
    double m_waitingSince;  // for what the phase waits for
    double m_drawnOut = 0;  // seconds by which plays took longer than honest ones, summed over the match
    int64_t m_version = 0;
    bool m_played = false;  // something may have changed since the last agreement
    int m_disputes = 0;
    std::optional<double> m_firstPlayAt;
    double m_pitchEndsAt = 0;  // at the earliest
    bool m_recordDue = false;  // for a player who has come back
    double m_recordDueSince = 0, m_nextDelayNotice = 0;
    std::optional<Claim> m_endClaim;  // not yet decided
    double m_endClaimedAt = 0;
    double m_settleAgainAt = 0;
    std::vector<Held> m_held;  // while the snapshots are compared
    std::vector<Delivery> m_deliveries;
};

}  // namespace Server
