// The messages that clients address to the relay itself. Those from client to client are the PlayReferee's.
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/PacketUtil.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Cards.h"
#include "server/Matches/Room.h"
#include "server/Matches/SaneValues.h"
#include "server/ServerRules.h"

namespace Server {

using PVP::PVPJoinType;

// ---- arriving, pausing and leaving

PVP::JoinAck Room::DescribeMatch(const Seat& seat) const {
    const Situation opening = Scorebook(Mode(), m_setup.teams).Agreed();
    PVP::pd_GameInfo game;
    game.stadium_value = m_setup.stadium;
    game.timeslot = m_setup.timeOfDay;
    game.start_ball_count = opening.balls;
    game.start_strike_count = opening.strikes;
    game.start_out_count = opening.outs;
    game.start_inning = opening.inning;
    game.start_extend_inning = Rules().LastInning + 1;
    game.last_inning = Mode().IsRanked() ? Rules().LastInning : Rules().LastExtraInning;

    PVP::JoinAck ack;
    ack.joinType = *seat.join;
    ack.is_home = seat.side == Home;
    ack.game_mode = Mode().id;
    ack.game_default_info = Shared(game);
    ack.enemy_team_info = Shared(m_setup.teams[Other(seat.side)].Info());
    ack.enemy_team_info->skills = SharedList(m_book.HittingStreaks(Other(seat.side)));
    ack.player_globalskill = SharedList(m_book.HittingStreaks(seat.side));
    ack.current_lineup = Shared(m_setup.teams[seat.side].lineup);
    ack.current_pitcher_data = Shared(m_book.PitcherInfo(seat.side));
    for (const MatchTeam& team : m_setup.teams) ack.used_player_data[team.Account()] = team.replaced;
    return ack;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::Join& request) {
    const bool again = std::exchange(seat.everJoined, true);
    seat.join = again && request.joinType == PVPJoinType::Init ? PVPJoinType::Restart : request.joinType;
    if (seat.join == PVPJoinType::Restart) m_referee.ForgetChosenWalks(seat.side);
    GoAway(seat);
    seat.keptLink = seat.knowsEnd = false;
    if (seat.presence == Presence::Expected && seat.join != PVPJoinType::Init) {
        seat.presence = Presence::Away;  // his client waits for a record
        seat.awaySince = m_now;
    }
    // After a lost link the client's match still runs, so it sends no C2S_ReadyGame.
    seat.loaded = seat.join == PVPJoinType::Reconnect;
    if (seat.loaded) NoteArrival(seat);
    seat.knowsOpponentAbsent = seat.loaded ? std::nullopt : std::optional(false);
    Answer(seat, DescribeMatch(seat));
    ReturnIfAble(seat);
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_ReadyGame&) {
    if (std::exchange(seat.loaded, true)) return Verdict::OutOfTurn;
    NoteArrival(seat);
    if (seat.presence != Presence::Expected) {
        ReturnIfAble(seat);
        return Verdict::Taken;
    }
    seat.presence = Presence::Present;
    if (m_phase != Phase::Over) m_waitingSince = m_now;
    if (Mode().IsRanked()) Send(seat, BettingNotice(0, PVP::eBettingType::None));
    if (seat.paused) GoAway(seat);
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_Delay& notice) {
    // Even without a pause before it, a client that says it resumes stays mute until it gets a record.
    seat.paused = notice.delay;
    GoAway(seat);
    ReturnIfAble(seat);
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::Quit&) {
    Depart(seat);
    return Answer(seat, PVP::QuitAck());
}

// ---- the meeting and the pitch

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_InplayReady&) {
    if (!Plays(seat) || m_phase == Phase::Over) return Verdict::OutOfTurn;
    if (m_phase == Phase::Checking) {
        // A client that was waiting for its opponent's return may have missed the notice.
        if (seat.owesSnapshot && m_recordDue) Send(seat, MeetingNotice());
        return Verdict::OutOfTurn;
    }
    const bool isFirst = !std::exchange(seat.ready, true) && !Opponent(seat).ready;
    if (isFirst && m_phase != Phase::Choosing && Debtor() == &Opponent(seat))
        m_waitingSince = std::max(m_waitingSince, m_now);
    seat.awaitsRecordedPitch = false;
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_PlayDebugInfo& snapshot) {
    if (m_phase == Phase::Over) return Verdict::Taken;
    if (snapshot.IsEndGame) {
        if (HasClaimedEnd(seat) || seat.awaitsRecordedPitch) return Verdict::OutOfTurn;
        seat.lastSnapshot = m_book.Read(snapshot, seat.side, m_referee.PresentPlay());
    } else if (snapshot.CheckSnapShotVersion != m_version) {
        return Verdict::OutOfTurn;
    } else if (m_phase == Phase::Checking && std::exchange(seat.owesSnapshot, false)) {
        seat.snapshot = m_book.Read(snapshot, seat.side, m_referee.PresentPlay());
    }
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_SelectBallType& choice) {
    const Side fielding = m_book.Agreed().Fielding();
    const bool isHis = seat.side == fielding || Opponent(seat).presence != Presence::Present;
    if (!Plays(seat) || !isHis || m_phase != Phase::Choosing || IsHeld()) return Verdict::OutOfTurn;

    const std::vector<ePitchType> types = m_setup.teams[fielding].PitchTypes();
    PVP::S2C_SelectBallType notice;
    notice.eType = Contains(types, choice.eType) ? choice.eType : types.at(0);
    SendToPresent(notice);
    m_referee.ChoosePitchType(notice.eType);
    BeginPlay();
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_InningChanged&) {
    NoteChangeOfSides(seat);
    return Verdict::Taken;
}

// Its scenes get time of their own, once for each half.
void Room::NoteChangeOfSides(Seat& seat) {
    const int half = 2 * m_book.Agreed().inning + m_book.Agreed().batting;
    if (m_phase != Phase::Play || std::exchange(seat.lastHalf, half) == half) return;
    seat.changesSides = true;
    if (!Opponent(seat).ready) m_waitingSince = std::max(m_waitingSince, m_now);
}

// ---- statistics

template<class Reports> Verdict Room::TakeStatistics(Seat& seat, const Reports& reports) {
    // While the next pitch is chosen, they can only be of a play that was undone.
    const bool isBetweenPlays = m_phase == Phase::Choosing || m_phase == Phase::Over;
    if (!Plays(seat) || seat.awaitsRecordedPitch || seat.snapshot || seat.lastSnapshot || isBetweenPlays)
        return Verdict::OutOfTurn;
    Verdict verdict = Verdict::Taken;
    for (const auto& [player, amounts] : reports) {
        // A client that plays an absent person's team also reports on that team.
        const Side team = m_setup.teams[seat.side].Player(player) ? seat.side : Other(seat.side);
        if (!m_setup.teams[team].Player(player) || (team != seat.side && m_seats[team].presence == Presence::Present)) {
            verdict = Verdict::Malformed;
            continue;
        }
        for (const auto& [kind, amount] : amounts)
            if (!m_book.Pending(seat.side, team).AddToPlay(player, kind, amount)) verdict = Verdict::Malformed;
    }
    return verdict;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_RecordAddAttacker& report) {
    return TakeStatistics(seat, report.record_by_hitter);
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_RecordAddDefender& report) {
    return std::max(TakeStatistics(seat, report.record_by_pitcher), TakeStatistics(seat, report.record_by_hitter));
}

template<> Verdict Room::Handle(Seat& seat, const PVP::EnterHitter& request) {
    PVP::EnterHitterAck ack;
    for (Side side : BothSides) {
        const MatchPlayer* batter = m_setup.teams[side].Player(request.PlayerSeq);
        if (!batter) continue;
        ack.record = BattingRecord(m_book.CareerOf(side, *batter));
        if (const pd_PlayerGlobalSkill* drawn = m_book.DrawSkill(side, *batter)) ack.global_skill = Shared(*drawn);
    }
    return Answer(seat, ack);
}

template<> Verdict Room::Handle(Seat& seat, const PVP::EnterPitcher& request) {
    PVP::EnterPitcherAck ack;
    for (Side side : BothSides)
        if (const MatchPlayer* pitcher = m_setup.teams[side].Player(request.PlayerSeq))
            ack.record = PitchingRecord(m_book.CareerOf(side, *pitcher));
    return Answer(seat, ack);
}

template<> Verdict Room::Handle(Seat& seat, const PVP::EndInning&) {
    NoteChangeOfSides(seat);
    const pd_ScoreInfo home = m_book.ScoreWithPending(Home, seat.side);
    const pd_ScoreInfo visitors = m_book.ScoreWithPending(Visitors, seat.side);
    PVP::EndInningAck ack;
    ack.HomeTeamHits = home.Hits;
    ack.HomeTeamErrors = home.Errors;
    ack.AwayTeamHits = visitors.Hits;
    ack.AwayTeamErrors = visitors.Errors;
    return Answer(seat, ack);
}

// ---- substitutions

bool Room::CanSubstitute(const Seat& seat, Substitution change) const {
    return Mode().IsRanked() && Plays(seat) && seat.substitutions < GameConfig::TimeOutCount() &&
           m_setup.teams[seat.side].CanSubstitute(change.incoming, change.outgoing);
}

void Room::GrantSubstitution(Seat& seat, Substitution change) {
    MatchTeam& team = m_setup.teams[seat.side];
    const Situation& situation = m_book.Agreed();
    const int place = team.PlaceOf(change.outgoing).value_or(-1);
    const bool takesPart = seat.side != situation.batting || place == situation.batter || situation.IsOnBase(place);
    PVP::S2C_PlayerChangeResponse response = SubstitutionResponse(seat, change);
    if (!CanSubstitute(seat, change) || !takesPart) return Send(seat, response);

    team.Substitute(change.incoming, change.outgoing);
    ++seat.substitutions;
    const MatchPlayer& player = *team.Player(change.incoming);
    // A pinch hitter has no entrance, at which the others' skills are drawn.
    if (seat.side == situation.batting && place == situation.batter) m_book.DrawSkill(seat.side, player);
    response.is_success = response.instant_change_success = true;
    response.in_player_record = std::make_shared<pd_PlayerRecordInfo>();
    response.in_player_record->player_seq = player.seq;
    response.in_player_record->player_idn = player.idn;
    response.in_player_record->hitter_record = BattingRecord(player.career);
    response.in_player_record->pitcher_record = PitchingRecord(player.career);
    SendToPresent(response);
    for (Seat& each : m_seats) each.ready = false;
    Enter(Phase::Waiting);
}

PVP::S2C_PlayerChangeResponse Room::SubstitutionResponse(const Seat& seat, Substitution change) const {
    PVP::S2C_PlayerChangeResponse response;
    response.request_account_idx = AccountOf(seat);
    response.in_player_seq = change.incoming;
    response.out_player_seq = change.outgoing;
    return response;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_PlayerChangeRequest& request) {
    const Substitution change{request.in_player_seq, request.out_player_seq};
    if (m_phase == Phase::Choosing && !IsAway(Opponent(seat))) {
        GrantSubstitution(seat, change);
        return Verdict::Taken;
    }
    PVP::S2C_PlayerChangeResponse response = SubstitutionResponse(seat, change);
    response.is_success = m_phase != Phase::Over && CanSubstitute(seat, change);
    if (response.is_success) seat.reserved = change;
    Send(seat, response);
    return Verdict::Taken;
}

// ---- bets

PVP::S2C_BettingPointNotify Room::BettingNotice(int64_t asker, PVP::eBettingType action) {
    PVP::S2C_BettingPointNotify notice = m_betting.Notice({AccountOf(m_seats[Visitors]), AccountOf(m_seats[Home])});
    notice.request_account_idx = asker;
    notice.response_betting_type = action;
    return notice;
}

void Room::CallBets() {
    if (m_betting.IsSettled()) return;
    m_betting.Call();
    SendToPresent(BettingNotice(0, PVP::eBettingType::Call));
}

int64_t Room::SpareGold() {
    int64_t least = std::numeric_limits<int32_t>::max();
    for (Side side : BothSides) {
        const MatchTeam& team = m_setup.teams[side];
        least = std::min(least, team.IsComputer() ? ComputersSpareGold(side) : m_accounts.Gold(team.Account()));
    }
    return least;
}

// What the computer loses is nobody's gold. So it has some for one doubling a match, and for none while it is behind.
int64_t Room::ComputersSpareGold(Side side) const {
    const BySide<int>& runs = m_book.Agreed().runs;
    return runs[side] < runs[Other(side)] ? 0 : 2 * m_setup.entryFee - m_betting.SetAside();
}

template<> Verdict Room::Handle(Seat& seat, const PVP::C2S_BettingPointRequest& request) {
    if (!Mode().IsRanked()) return Verdict::Malformed;
    // Nobody bets against a player who can't answer, or on a thrown ball that may end the match: the batter may have
    // hit it already. The computer bets on no ball that is decided, since it knows less of it than the player's client.
    using enum PlayReferee::Turn;
    const PlayReferee::Turn turn = m_referee.PresentPlay().turn;
    const bool isComputer = Opponent(seat).presence == Presence::Computer;
    const bool isTooLate =
        isComputer ? turn == Everyone || turn == Unknown : turn != Fielder && m_book.MayEndInThisHalf();
    const bool open = m_phase != Phase::Over && !m_endClaim && !isTooLate && Plays(seat) && !IsAway(Opponent(seat));
    Betting betting = m_betting;
    const bool acts = open && betting.Act(seat.side, request.betting_type, SpareGold());
    const bool placed = acts && m_accounts.SetAside(*this, betting.SetAside() - m_betting.SetAside());
    if (placed || !acts) m_betting = betting;

    const auto notice = BettingNotice(AccountOf(seat), placed ? request.betting_type : PVP::eBettingType::None);
    Send(seat, notice);
    if (Plays(Opponent(seat))) Send(Opponent(seat), notice);
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::BettingInfo&) {
    if (!Mode().IsRanked()) return Verdict::Malformed;
    const PVP::S2C_BettingPointNotify state = BettingNotice(0, PVP::eBettingType::None);
    PVP::BettingInfoAck ack;
    ack.betting_seq = state.betting_seq;
    ack.betting_value = Stake();
    ack.betting_state = state.betting_state;
    ack.whoes_betting = state.betting_info;
    return Answer(seat, ack);
}

// ---- the end

template<> Verdict Room::Handle(Seat& seat, const PVP::EndGame& request) {
    const GameGiveupType kind = request.giveup_type;
    const bool undecided = !seat.outcome && !HasClaimedEnd(seat);
    if (undecided && (kind == GameGiveupType::BothTimeout ||
                      (kind == GameGiveupType::VexorLeagueGiveup && m_betting.IsOwnBetOpen(seat.side))))
        return Verdict::Malformed;
    if (seat.endRequests.size() == MostWaitingRequests) return Verdict::Malformed;
    seat.endRequests.push_back(m_request);
    if (!undecided) return Verdict::Taken;

    if (kind == GameGiveupType::None) ClaimEnd(seat);
    else if (kind == GameGiveupType::OpponentTimeout || kind == GameGiveupType::VexorLeagueTimeout)
        ClaimTimeOut(seat, kind);
    else if (kind == GameGiveupType::Giveup ? Mode().IsFriendly() : Mode().IsRanked()) Forfeit(seat, kind);
    else Depart(seat);
    return Verdict::Taken;
}

template<> Verdict Room::Handle(Seat& seat, const PVP::WinTest& test) {
    constexpr int MostRuns = 99;
    if (!GameConfig::IsDevOption() || test.win_score < 0 || test.win_score > MostRuns) return Verdict::Malformed;
    if (m_phase == Phase::Over) return Verdict::OutOfTurn;
    m_book.SetRuns(seat.side, test.win_score);
    FinishByRuns();
    return Verdict::Taken;
}

// ---- the table

template<class M> std::pair<const std::type_index, Room::Handler> Room::HandlerFor() {
    return {typeid(M), [](Room& room, Seat& seat, const Record& message) {
                return room.Handle(seat, static_cast<const M&>(message));
            }};
}

const std::unordered_map<std::type_index, Room::Handler>& Room::Handlers() {
    static const std::unordered_map<std::type_index, Handler> handlers = {
        HandlerFor<PVP::Join>(),
        HandlerFor<PVP::C2S_ReadyGame>(),
        HandlerFor<PVP::C2S_Delay>(),
        HandlerFor<PVP::Quit>(),
        HandlerFor<PVP::C2S_InplayReady>(),
        HandlerFor<PVP::C2S_PlayDebugInfo>(),
        HandlerFor<PVP::C2S_SelectBallType>(),
        HandlerFor<PVP::C2S_InningChanged>(),
        HandlerFor<PVP::C2S_RecordAddAttacker>(),
        HandlerFor<PVP::C2S_RecordAddDefender>(),
        HandlerFor<PVP::EnterHitter>(),
        HandlerFor<PVP::EnterPitcher>(),
        HandlerFor<PVP::EndInning>(),
        HandlerFor<PVP::C2S_PlayerChangeRequest>(),
        HandlerFor<PVP::C2S_BettingPointRequest>(),
        HandlerFor<PVP::BettingInfo>(),
        HandlerFor<PVP::EndGame>(),
        HandlerFor<PVP::WinTest>(),
    };
    return handlers;
}

void Room::Receive(Side side, std::shared_ptr<Record> message, int64_t request, double now) {
    SetSilent(side, false, now);
    m_now = now;
    m_request = request;
    const bool isPlay = dynamic_cast<const Network::TcpGroupC2C*>(message.get()) ||
                        dynamic_cast<const PVP::C2S_SelectBallType*>(message.get());
    // Until all snapshots are in, the room doesn't know who bats. Nobody can fill the other's places.
    if (isPlay && m_phase == Phase::Checking && std::ranges::count(m_held, side, &Held::side) < MostHeldMessages)
        m_held.push_back({side, message});
    else Dispatch(m_seats[side], message);
    Advance();
}

void Room::Dispatch(Seat& seat, const std::shared_ptr<Record>& message) {
    const Record& body = *message;
    const auto handler = Handlers().find(typeid(body));
    Verdict verdict = Verdict::Malformed;
    if ((seat.join || typeid(body) == typeid(PVP::Join)) && HasSaneValues(body)) {
        if (auto forPeer = std::dynamic_pointer_cast<Network::TcpGroupC2C>(message)) verdict = PassOn(seat, forPeer);
        else if (handler != Handlers().end()) verdict = handler->second(*this, seat, body);
    }
    if (verdict == Verdict::Taken) return;

    if (dynamic_cast<const Network::ITcpInvoke*>(&body)) {
        Network::PacketError error;
        error.message = "The relay does not accept that";
        error.packet_name = Network::PacketUtil::PacketName(body);
        Answer(seat, error);
    }
    ++(verdict == Verdict::Malformed ? m_tally.malformed : m_tally.outOfTurn);
    if (verdict == Verdict::Malformed) m_tally.lastMalformed = Network::PacketUtil::PacketName(body);
}

Verdict Room::PassOn(Seat& seat, const std::shared_ptr<Network::TcpGroupC2C>& message) {
    Seat& opponent = Opponent(seat);
    const bool over = m_phase == Phase::Over;
    const bool abstains = dynamic_cast<const PVP::C2C_FriendlyPvPAbstaining*>(message.get());
    if (over || abstains ? !IsAttending(seat) : !Plays(seat)) return Verdict::OutOfTurn;
    if (over && abstains) return Verdict::OutOfTurn;

    // The batter's match stands still before the catch until it knows who misses the ball. If the catch comes first,
    // nobody does.
    if (m_phase == Phase::Play && m_referee.LacksDraws(*message)) {
        const auto nobody = std::make_shared<PVP::C2C_HardCatch>();
        nobody->vFlyError = {0, -1, 0, -1};  // a batter's skill may make the fielder drop it: then it falls
        PassOn(seat, nobody);
    }

    using Stage = PlayReferee::Stage;
    const Stage stage = m_phase == Phase::Choosing && !IsHeld() ? Stage::Choosing
                        : m_phase == Phase::Play && !seat.ready ? Stage::Play
                                                                : Stage::Between;
    const bool heard = over ? IsAttending(opponent) : opponent.presence == Presence::Present;
    const PlayReferee::Turn turn = m_referee.PresentPlay().turn;
    const std::shared_ptr<PVP::C2C_ThrowInfo> thrown = m_referee.PresentPlay().thrown;
    message->account_idx = AccountOf(seat);
    const Verdict verdict = m_referee.Judge({seat.side, stage, !heard && !over}, *message);
    if (const auto next = m_referee.PresentPlay().turn; m_phase == Phase::Play && next != turn) {
        // The fielder sees no call before the ball has flown to the plate, however early it comes.
        const double flight = next == PlayReferee::Turn::Everyone ? Rules().PitchSeconds : 0;
        m_waitingSince = std::max(m_now, m_waitingSince + flight);
    }
    const bool passes = verdict == Verdict::Taken;
    // Before the ball is in play, the batter's client drops a throw. With the decision from which it comes, but without
    // the throw, it would stand still: so it gets both together.
    if (passes && heard && !dynamic_cast<const PVP::C2C_ThrowInfo*>(message.get())) {
        if (thrown && !m_referee.PresentPlay().thrown) m_deliveries.push_back({opponent.side, thrown});
        m_deliveries.push_back({opponent.side, message});
    }
    if (passes && abstains) {
        Forfeit(seat, GameGiveupType::Giveup);
        seat.knowsEnd = true;  // both clients end the match by themselves
        opponent.knowsEnd = heard;
    } else if (m_phase == Phase::Choosing && m_referee.PresentPlay().begun) {
        BeginPlay();
    } else if (m_phase == Phase::Play && heard && !m_endClaim && m_referee.Difference()) {
        Dispute(m_referee.Difference());
    }
    return verdict;
}

}  // namespace Server
