// Matches from the search to the rewards, over the wire, with scripted clients.
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/SkillTable.h"
#include "Script/Network/Messages/Peer.h"
#include "server/Economy/Cards.h"
#include "server/Economy/Seasons.h"
#include "server/HostCommands.h"
#include "server/Matches/ComputerTeam.h"
#include "server/Matches/Settlement.h"
#include "server/Matches/SkillNotes.h"
#include "tests/server/ClubPlayers.h"
#include "tests/server/Inventor.h"

namespace Server {
namespace {

void Wait(TestServer& server, double seconds) {
    for (; seconds > 0; seconds -= 0.5) server.Step(0.5);
}

// Joins the room that the server has just announced to the player. He still has to load the match.
PVP::JoinAck TakeSeat(TestPlayer& client, const TestPlayer& player, int64_t room, PVP::PVPJoinType joinType = {}) {
    client.Ask(Make<Tcp::Session::PVP::Connect>("account_idx: {0}, access_token: {1}, room_idx: {2}",
                                                player.login.account_idx, player.login.access_token, room));
    client.group = {Network::ETcpGroup::PVP, room};
    PVP::Join join;
    join.joinType = joinType;
    return client.Ask(join);
}

// A player's link to his room.
class SeatClient : public TestPlayer {
public:
    SeatClient(TestServer& server, const TestPlayer& player, int64_t room, PVP::PVPJoinType joinType = {})
        : SeatClient(server, server.AddClient(), player, room, joinType) {}
    SeatClient(TestServer& server, std::shared_ptr<MemoryHost> machine, const TestPlayer& player, int64_t room,
               PVP::PVPJoinType joinType)
        : TestPlayer(server, *machine), server(&server), host(std::move(machine)) {
        match = TakeSeat(*this, player, room, joinType);
        account = player.login.account_idx;
        if (joinType != PVP::PVPJoinType::Reconnect) Send(Shared(PVP::C2S_ReadyGame()));
    }

    const pd_Lineup& Lineup(bool home) const {
        return *(home == match.is_home ? match.current_lineup : match.enemy_team_info->lineup);
    }
    // Nobody on base, and the side's batter of that place is up.
    PVP::C2S_PlayDebugInfo Snapshot(int inning, bool bottom, int place, int homeRuns = 0) const {
        PVP::C2S_PlayDebugInfo snapshot;
        snapshot.NowInning = inning;
        snapshot.IsBottom = bottom;
        snapshot.HomeTeamScore = homeRuns;
        snapshot.AttackTeamUID = bottom == match.is_home ? account : match.enemy_team_info->account_idx;
        snapshot.PvPNowHitterSeq = Lineup(bottom).hitter_player_seqs.at(static_cast<size_t>(place));
        snapshot.PvPNowPitcherSeq = Lineup(!bottom).slot_player_seqs.at(0);
        return snapshot;
    }
    PVP::C2S_PlayDebugInfo Snapshot(const Situation& situation) const {
        PVP::C2S_PlayDebugInfo snapshot =
            Snapshot(situation.inning, situation.batting == Home, situation.batter, situation.runs[Home]);
        snapshot.AwayTeamScore = situation.runs[Visitors];
        snapshot.BallCount = situation.balls;
        snapshot.StrikeCount = situation.strikes;
        snapshot.OutCount = situation.outs;
        for (size_t base = 0; base < situation.runners.size(); ++base)
            if (situation.runners[base])
                snapshot.SafePlayerOrder[Situation::Bases[base]] = OrderIDOf(*situation.runners[base]);
        return snapshot;
    }
    // The batter of that half is out, or hits a home run with nobody on base.
    void ReportBatter(bool bottom, bool homeRun) {
        PVP::C2S_RecordAddDefender report;
        if (bottom == match.is_home) {
            using enum eWriteRecordToBatter;
            auto& batter = report.record_by_hitter[Lineup(bottom).hitter_player_seqs[0]];
            batter = {{PlateAppearances, 1}};
            if (homeRun) batter[HomerunHits] = batter[RunsScored] = 1;
        } else {
            using enum eWriteRecordToPitcher;
            auto& pitcher = report.record_by_pitcher[Lineup(!bottom).slot_player_seqs[0]];
            pitcher = {{BattersFaces, 1}};
            if (homeRun) pitcher[HomerunHits] = pitcher[LosePoint] = 1;
            else pitcher[OutCount] = 1;
        }
        Send(Shared(report));
    }
    void ReportWalk(bool bottom, bool basesWereLoaded) {
        PVP::C2S_RecordAddDefender report;
        if (bottom == match.is_home) {
            using enum eWriteRecordToBatter;
            report.record_by_hitter[Lineup(bottom).hitter_player_seqs[0]] = {
                {PlateAppearances, 1}, {BasesOnBalls, 1}, {RunsScored, basesWereLoaded}};
        } else {
            using enum eWriteRecordToPitcher;
            report.record_by_pitcher[Lineup(!bottom).slot_player_seqs[0]] = {
                {BattersFaces, 1}, {BasesOnBalls, 1}, {LosePoint, basesWereLoaded}};
        }
        Send(Shared(report));
    }
    void ReportWalkOff() {
        ReportBatter(true, true);
        PVP::C2S_PlayDebugInfo last = Snapshot(9, true, 1, 1);
        last.IsEndGame = true;
        Send(Shared(last));
    }

    TestServer* server;
    std::shared_ptr<MemoryHost> host;
    PVP::JoinAck match;
    int64_t account;
};

int64_t RoomOf(TestPlayer& player) {
    return player.Notices<S2C_EnterGame>().at(0)->pvp_server_connect_info->game_group_idx;
}

using Clients = std::vector<SeatClient*>;
using Tell = std::function<PVP::C2S_PlayDebugInfo(const SeatClient&)>;

// Both clients are ready for a pitch, and tell how the match stands. The one before has taken its time.
void Meet(const Clients& clients, const Tell& tell) {
    Wait(*clients[0]->server, 3);
    for (SeatClient* client : clients) client->Send(Shared(PVP::C2S_InplayReady()));
    for (SeatClient* client : clients) {
        const auto notice = client->Notices<PVP::S2C_InplayReady>().at(0);
        EXPECT_EQ(notice->SingleMode, clients.size() == 1);
        PVP::C2S_PlayDebugInfo snapshot = tell(*client);
        snapshot.CheckSnapShotVersion = notice->CheckSnapShotVersion;
        client->Send(Shared(snapshot));
    }
}

void ChoosePitch(const Clients& clients) {
    for (SeatClient* client : clients) client->Send(Shared(PVP::C2S_SelectBallType()));
    for (SeatClient* client : clients) EXPECT_EQ(client->Notices<PVP::S2C_SelectBallType>().size(), 1u);
}

// The meeting before a pitch with nobody on base, and the choice of that pitch.
void BeginPitch(const Clients& clients, int inning, bool bottom, int outs = 0) {
    Meet(clients, [=](const SeatClient& client) {
        PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(inning, bottom, outs);
        snapshot.OutCount = outs;
        return snapshot;
    });
    ChoosePitch(clients);
}

void Throw(SeatClient& fielder, const PVP::C2C_BallInfo& pitch = {}) {
    fielder.Send(Shared(PVP::C2C_EndSelectBallType()));
    fielder.Send(Shared(pitch));
    Wait(*fielder.server, 0.5);
}

void Swing(SeatClient& batter) { batter.Send(Shared(Make<PVP::C2C_Swing>("SwingData: {m_fPower: 10}"))); }

void ThrowAndSwing(SeatClient& fielder, SeatClient& batter) {
    Throw(fielder);
    Swing(batter);
}

// He calls it a ball.
void Take(SeatClient& batter) {
    batter.Send(Shared(Make<PVP::C2C_PitchDecision>("eStep: 'CatcherCatch', result: {}")));
    batter.Send(Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'DecisionBall', bBall: true")));
}

// From the first pitch of a half, whose batters are all out, to that of the next.
void PlayHalf(const Clients& clients, int inning, bool bottom) {
    for (int outs = 1; outs <= 3; ++outs) {
        for (SeatClient* client : clients) client->ReportBatter(bottom, false);
        if (outs < 3) BeginPitch(clients, inning, bottom, outs);
        else BeginPitch(clients, inning + bottom, !bottom);
    }
}

void PlayToLastHalf(const Clients& clients, int firstInning = 9) {
    BeginPitch(clients, firstInning, false);
    for (int inning = firstInning; inning <= 9; ++inning)
        for (bool bottom : {false, true})
            if (inning < 9 || !bottom) PlayHalf(clients, inning, bottom);
}

void PlayToWalkOff(const Clients& clients, int firstInning = 9) {
    PlayToLastHalf(clients, firstInning);
    for (SeatClient* client : clients) client->ReportWalkOff();
}

void StoreEventLineup(TestPlayer& player) {
    player.Edit([](Call& call) {
        pd_Lineup lineup = call.account.SelectedLineup();
        lineup.lineup_idn = eLineupType::EventMode_FullCount;
        StoreLineup(call.account, lineup);
    });
}

// On the bench are a pitcher and a catcher, who can bat for the first batter.
void StoreRankedSquad(TestPlayer& player) {
    VexorLeagueLineUpSetAll squad;
    const Account account = player.Stored();
    squad.lineup = Shared(account.SelectedLineup());
    squad.lineup->lineup_idn = eLineupType::VexorLeague;
    squad.extra_pitcher_seqs = {squad.lineup->slot_player_seqs[0]};
    for (const OwnedCard& card : account.cards) {
        if (Contains(squad.lineup->slot_player_seqs, card.seq)) continue;
        const eGroupPosition group = CardRow(card.idn).GroupPosition;
        if (group == eGroupPosition::Catcher) squad.benche_catcher_seqs[2] = card.seq;
        if (group != eGroupPosition::Pitcher) continue;
        if (squad.extra_pitcher_seqs.size() < 3) squad.extra_pitcher_seqs.push_back(card.seq);
        else squad.benche_pitcher_seqs[1] = card.seq;
    }
    player.Ask(squad);
}

// Two sample players in one room; `visitor` bats first.
struct Duel {
    explicit Duel(const char* mode, ServerOptions options = {}) : server((options.sampleAccounts = true, options)) {
        for (TestPlayer* player : {&ann, &bob}) {
            StoreRankedSquad(*player);
            StoreEventLineup(*player);
        }
        before = ann.Stored();
        Begin(mode);
    }
    void Begin(const char* mode) {
        if (std::string_view(mode) == "ClubFriendly") {
            bob.Ask(Make<JoinRoom>("roomIdx: '{0}'", ann.Ask(Make<CreateRoom>("game_mode: '{0}'", mode)).roomIdx));
        } else {
            for (TestPlayer* player : {&ann, &bob}) player->Ask(Make<MatchAdd>("matching_type: '{0}'", mode));
        }
        room = RoomOf(ann);
        home.emplace(server, ann, room);
        visitor.emplace(server, bob, room);
        if (home->match.is_home) return;
        std::swap(home, visitor);
        std::swap(ann, bob);
    }
    Clients Both() { return {&*home, &*visitor}; }
    const RelayTally& Tally() { return server.Game().Matches().Tally(); }

    TestServer server;
    TestPlayer ann{server, "ann"}, bob{server, "bob"};  // ann is at home
    Account before;                                     // the same for both
    int64_t room = 0;
    std::optional<SeatClient> home, visitor;
};

TEST(Match, ALonePlayerMeetsTheComputerAndIsPaidOnce) {
    TestServer server({.dev = true});
    TestPlayer ann(server);
    const int64_t gold = ann.Holds(eGoodsType::GOLD);
    ann.Ask(Make<MatchWithAI>("ai_match_pick_home_away: 'Home'"));
    const int64_t room = RoomOf(ann);
    SeatClient seat(server, ann, room);
    EXPECT_EQ(seat.match.enemy_team_info->account_idx, -room);
    EXPECT_TRUE(seat.match.enemy_team_info->nickname.starts_with("CPU "));
    EXPECT_NE(seat.match.enemy_team_info->thumb_idn, ann.Stored().user.UseThumbIDN);
    EXPECT_EQ(seat.Notices<PVP::S2C_Delay>().at(0)->delay_type, PVP::pe_Delay::Disconnected);

    PlayToWalkOff({&seat});
    const PVP::EndGameAck result = seat.Ask(PVP::EndGame());
    EXPECT_EQ(result.game_result, pe_GameResult::Win);
    EXPECT_EQ(result.ScoreInfo.Get(-room)->Runs, 0);
    EXPECT_EQ(result.result_chest.size(), 1u);
    const Bytes settled = ann.StoredBytes();
    EXPECT_EQ(seat.Ask(PVP::EndGame()).unique_value, result.unique_value);
    seat.link->Close("Cut");
    EXPECT_EQ(ann.StoredBytes(), settled);

    const ReconnectAck lobby = TestPlayer(server, TestPlayer::NoLogin()).Ask(ann.Resumption());
    EXPECT_EQ(lobby.match_info->elo_point, 30);
    EXPECT_EQ(lobby.total_play_count, 1);
    EXPECT_EQ(AmountOf(lobby.goods_info, eGoodsType::GOLD), gold + 10);
    EXPECT_EQ(ann.Stored().achievements.counts.Get(eAchievementCondition::HomeRuns), 1);
    EXPECT_EQ(server.Game().Matches().Tally().records + server.Game().Matches().Tally().malformed, 0);
}

// The player's cards change nothing. His form does, by a level, or where that can't fall, by the computer's luck.
// Beginners meet no special skills.
TEST(Match, TheComputerIsAsStrongAsTheLeague) {
    struct Case {
        int trophies, league, winning, losing, form;
        bool isMild, isMilder = false;
    };
    constexpr Case Cases[] = {{0, 1, 0, 0, 0, true},     {0, 1, 0, 5, 0, true, true}, {299, 2, 5, 0, 1, true},
                              {300, 3, 0, 0, 0, false},  {1000, 5, 0, 5, -1, false},  {3399, 10, 5, 0, 1, false},
                              {9000, 20, 0, 0, 0, false}};
    TestServer server;
    TestPlayer ann(server);
    for (const auto& [trophies, league, winning, losing, form, isMild, isMilder] : Cases) {
        SCOPED_TRACE(Format("{0} trophies, form {1}", trophies, form));
        ann.Edit([&](Call& call) {
            call.account.match.elo_point = trophies;
            call.account.match.winning = winning;
            call.account.losingStreak = losing;
            const int level = Rules().ComputerCardLevels.at(static_cast<size_t>(league - 1)) + form;
            const MatchMode& mode = *MatchMode::Find(eGameMode::PvP);
            bool hasSkills = false;
            for (int match = 0; match < 50; ++match) {
                for (OwnedCard& card : call.account.cards) card.level = 1 + match % TopCardLevel;
                const MatchTeam team =
                    ComputerTeam(DrawClub(call.account), 1, call.account, MatchTeam::Of(call, mode), mode);
                for (const MatchPlayer& player : team.players) {
                    ASSERT_EQ(player.level, level);
                    hasSkills |= player.Card().Skill1 != 0;
                }
                ASSERT_EQ(team.profile.ai_info->MyTeamOutBalance,
                          isMild ? Rules().ComputerMildOuts + isMilder * Rules().ComputerOutsAfterLosses : -1);
            }
            EXPECT_EQ(hasSkills, !isMild);
        });
    }
}

TEST(Match, ASearchEndsWithTheComputerACancellationOrARefusal) {
    TestServer server;
    TestPlayer ann(server);
    EXPECT_EQ(ann.Outcome(MatchWithAI()), "Bad");
    for (const char* closed : {"ClubLeague", "VexorLeague", "FullCount", "Friendly", "Tutorial"}) {
        ann.Ask(Make<MatchAdd>("matching_type: '{0}'", closed));
        EXPECT_EQ(ann.Notices<S2C_MatchCanceled>().size(), 1u) << closed;
    }
    ann.Ask(Make<MatchAdd>("matching_type: 'PvP'"));
    EXPECT_TRUE(ann.Ask(MatchCancel()).canceled);
    Wait(server, 6);
    EXPECT_TRUE(ann.Notices<S2C_EnterGame>().empty());
    ann.Ask(Make<MatchAdd>("matching_type: 'PvP'"));
    Wait(server, 6);
    EXPECT_EQ(ann.Notices<S2C_EnterGame>().size(), 1u);
    EXPECT_FALSE(ann.Ask(MatchCancel()).canceled);
}

TEST(Match, TwoPlayersGetMirroredResults) {
    const std::pair<const char*, int> cases[] = {{"PvP", 1}, {"ClubFriendly", 0}};
    for (const auto& [mode, rewarded] : cases) {
        Duel duel(mode);
        PlayToWalkOff(duel.Both());
        EXPECT_EQ(duel.home->Ask(PVP::EndGame()).game_result, pe_GameResult::Win);
        EXPECT_EQ(duel.visitor->Ask(PVP::EndGame()).game_result, pe_GameResult::Lose);
        EXPECT_EQ(duel.ann.Stored().match.elo_point, duel.before.match.elo_point + 30 * rewarded);
        EXPECT_EQ(duel.bob.Stored().match.elo_point, duel.before.match.elo_point - 20 * rewarded);
        EXPECT_EQ(duel.Tally().records + duel.Tally().malformed, 0) << duel.Tally().lastRepair;
    }
}

// The relay waits for the opponent's last snapshot, whatever else he still sends.
TEST(Match, AClaimedEndStandsThoughTheOpponentSawAnotherFlight) {
    Duel duel("PvP");
    PlayToLastHalf(duel.Both());
    duel.home->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'HomeRunNormal'")));
    duel.home->ReportWalkOff();
    duel.home->Send(Shared(PVP::EndGame()));
    Wait(duel.server, 1);
    duel.visitor->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'HitsPlay'")));
    Wait(duel.server, 1);
    EXPECT_EQ(duel.Tally().records, 0) << duel.Tally().lastRepair;
    duel.visitor->ReportWalkOff();
    EXPECT_EQ(duel.visitor->Ask(PVP::EndGame()).game_result, pe_GameResult::Lose);
}

TEST(Match, TheClubFollowsASharedFriendlyMatch) {
    TestServer server;
    ClubPlayer host(server, "ann"), guest(server, "bob"), watcher(server, "cat");
    const int64_t club = host.Found("Kites");
    watcher.JoinClub(club);
    watcher.OpenChannel(club);
    const std::string code = host.Ask(Make<CreateRoom>("game_mode: 'ClubFriendly'")).roomIdx;
    host.Ask(Make<ClubFriendlyMatchShare>("roomIdx: '{0}'", code));
    guest.Ask(Make<JoinRoom>("roomIdx: '{0}'", code));
    const int64_t room = RoomOf(host);
    EXPECT_EQ(watcher.Notices<Channel::S2C_JoinFriendlyMatch>().at(0)->Chat->AwayTeam->AccountIdx, guest.Idx());
    host.link->Close("For the match");
    SeatClient hostsSeat(server, host, room), guestsSeat(server, guest, room);
    const auto states = watcher.Notices<Channel::S2C_ClubMemberStateUpdate>();
    ASSERT_EQ(states.size(), 1u);
    EXPECT_EQ(states[0]->state, eUserOnOffState::Playing);

    PlayToWalkOff({&hostsSeat, &guestsSeat});
    hostsSeat.Ask(PVP::EndGame());
    const auto end = watcher.Notices<Channel::S2C_EndGameFriendlyMatch>().at(0);
    EXPECT_EQ(end->HomeScore, hostsSeat.match.is_home ? 1 : 0);
    EXPECT_EQ(end->HomeScore + end->AwayScore, 1);
    EXPECT_EQ(watcher.Notices<Channel::S2C_ClubMemberStateUpdate>().at(0)->state, eUserOnOffState::Disconnected);
    for (SeatClient* seat : {&hostsSeat, &guestsSeat}) seat->link->Close("Done");
    Wait(server, 1);
    EXPECT_TRUE(watcher.Notices<Channel::S2C_CancelFriendlyMatch>().empty());
}

TEST(Match, AClubLeagueMatchIsSpentAtItsStartAndCountsAfterPlayHasClosed) {
    TestServer server({.dev = true, .date = DateTime::Of(2026, 12, 21)});
    ClubPlayer ann(server, "ann");
    AddMembers(server, ann.Found("Kites"), 9);
    ann.Ask(ClubLeagueReserve());
    server.SetTime(DateTime::Of(2026, 12, 27, 23, 25));
    ann.Ask(Make<MatchAdd>("matching_type: 'ClubLeague'"));
    ann.Ask(Make<MatchWithAI>("ai_match_pick_home_away: 'Home'"));
    SeatClient seat(server, ann, RoomOf(ann));
    EXPECT_EQ(ann.Ask(ClubLeagueInfoRequest()).last_played_at.Date(), server.Time().Date());

    server.Pass(TimeSpan::Minutes(10));
    PlayToWalkOff({&seat});
    EXPECT_EQ(seat.Ask(PVP::EndGame()).game_result, pe_GameResult::Win);
    const ClubLeagueInfoRequestAck league = ann.Ask(ClubLeagueInfoRequest());
    EXPECT_EQ(league.now_state, eClubLeagueState::EndAdjustment);
    EXPECT_EQ(league.group_info.at(0)->win_count, 1);
    EXPECT_EQ(ann.Stored().match.elo_point, 0);
    EXPECT_EQ(ann.Stored().pass.score_point, 1);
    EXPECT_EQ(ann.Stored().achievements.counts.Get(eAchievementCondition::ClubLeagueWin), 1);
}

TEST(Match, APitcherPutsAllHisPowerIntoOnePitchABatter) {
    const Situation first{.inning = 9}, ranked{.inning = 7};
    const Situation loaded{.inning = 9, .balls = 3, .strikes = 2, .outs = 2, .batter = 3, .runners = {{2, 1, 0}}};
    Situation ball = first, out = first, pushedIn = loaded;
    ball.balls = 1;
    out.outs = out.batter = 1;
    pushedIn.runs[Visitors] = 1;
    pushedIn.batter = 4;
    pushedIn.runners = {3, 2, 1};
    struct Case {
        const char *between, *mode;
        Situation before, after;
        void (*play)(Duel&);
        bool isNextBatter, swings = false;
    };
    const Case cases[] = {
        {"a ball", "PvP", first, ball, [](Duel&) {}, false},
        {"an out", "PvP", first, out,
         [](Duel& duel) {
             for (SeatClient* client : duel.Both()) client->ReportBatter(false, false);
         },
         true, true},
        {"a walk in the challenge, where each batter begins with a full count", "FullCount", loaded, pushedIn,
         [](Duel& duel) {
             for (SeatClient* client : duel.Both()) client->ReportWalk(false, true);
         },
         true},
        {"a pinch hitter", "VexorLeague", ranked, ranked,
         [](Duel& duel) {
             const int64_t outgoing = duel.visitor->Lineup(false).hitter_player_seqs[0];
             const int64_t incoming = duel.bob.Stored().ranked.bench.catcher_seqs.Get(2);
             duel.visitor->Send(Shared(
                 Make<PVP::C2S_PlayerChangeRequest>("in_player_seq: {0}, out_player_seq: {1}", incoming, outgoing)));
             Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(7, false, 0); });
             duel.visitor->match.current_lineup->hitter_player_seqs[0] = incoming;
             duel.home->match.enemy_team_info->lineup->hitter_player_seqs[0] = incoming;
         },
         false},
    };
    for (const Case& given : cases) {
        SCOPED_TRACE(given.between);
        Duel duel(given.mode, {.date = DateTime::Of(2026, 12, 3, 12)});  // when the challenge runs
        for (const bool isAgain : {false, true}) {
            if (isAgain) given.play(duel);
            Meet(duel.Both(),
                 [&](const SeatClient& client) { return client.Snapshot(isAgain ? given.after : given.before); });
            ChoosePitch(duel.Both());
            duel.home->Send(Shared(PVP::C2C_EndSelectBallType()));
            duel.home->Send(Shared(Make<PVP::C2C_BallInfo>("m_bPitchingPower: true")));
            const auto pitches = duel.visitor->Notices<PVP::C2C_BallInfo>();
            ASSERT_EQ(pitches.size(), 1u);
            EXPECT_EQ(pitches[0]->m_bPitchingPower, !isAgain || given.isNextBatter);
            given.swings ? Swing(*duel.visitor) : Take(*duel.visitor);
        }
        EXPECT_EQ(duel.Tally().repairs + duel.Tally().malformed, 0) << duel.Tally().lastRepair;
    }
}

TEST(Match, TheNextOpponentSeesWhereATeamHasHitThisSeason) {
    const auto report = [](bool isHomeRun) {
        return [=](Duel& duel) {
            for (SeatClient* client : duel.Both()) client->ReportBatter(false, isHomeRun);
        };
    };
    const auto miss = [](SeatClient& client) {
        client.Send(Shared(Make<PVP::C2C_PitchDecision>("eStep: 'CatcherCatch', result: {}")));
        client.Send(Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'DecisionStrike', bStrike: true")));
    };
    const Situation first{.inning = 9};
    Situation missed = first, fouled = first, out = first, run = first, secondRun = first;
    missed.strikes = 1;
    fouled.strikes = 2;
    out.outs = run.outs = secondRun.outs = 1;
    out.batter = 1, run.batter = 2, secondRun.batter = 3;
    run.runs[Visitors] = 1, secondRun.runs[Visitors] = 2;
    struct Case {
        const char *what, *pitch;
        bool isBunt;
        std::function<void(Duel&)> then;
        Situation after;
    };
    const Case cases[] = {
        {"a miss, low where the pitch strays to", "m_vPitchPos: {y: 0.6}, m_vErrorPos: {x: 0.2, y: -0.1}", false,
         [=](Duel& duel) { miss(*duel.visitor); }, missed},
        {"a foul", "m_vPitchPos: {y: 0.7}", false,
         [](Duel& duel) { duel.visitor->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'FoulPlay'"))); }, fouled},
        {"a bunt", "m_vPitchPos: {y: 0.7}", true, report(false), out},
        {"a home run down the middle", "m_vPitchPos: {y: 0.7}", false, report(true), run},
        {"a play that is undone", "m_vPitchPos: {y: 0.7}", false, [](Duel& duel) { Swing(*duel.visitor); }, run},
        {"a home run off a pitch outside the zone", "m_vPitchPos: {x: 0.3, y: 0.7}", false, report(true), secondRun},
    };

    Duel duel("PvP", {.dev = true});
    const auto expectZones = [&](int64_t account, std::vector<int32_t> swings, std::vector<int32_t> hits) {
        const SeatClient& opponent = duel.home->account == account ? *duel.visitor : *duel.home;
        EXPECT_EQ(opponent.match.enemy_team_info->hotzone_info->swing_data, swings);
        EXPECT_EQ(opponent.match.enemy_team_info->hotzone_info->hit_data, hits);
    };
    const std::vector<int32_t> none(9);
    const int64_t batters = duel.visitor->account, fielders = duel.home->account;
    expectZones(batters, none, none);
    Situation now = first;
    const auto meet = [&] { Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(now); }); };
    for (const Case& play : cases) {
        SCOPED_TRACE(play.what);
        meet();
        ChoosePitch(duel.Both());
        Throw(*duel.home, Make<PVP::C2C_BallInfo>(play.pitch));
        const std::string isBunt = play.isBunt ? "true" : "false";
        duel.visitor->Send(Shared(Make<PVP::C2C_Swing>("SwingData: {m_fPower: 10, m_bIsBunt: " + isBunt + "}")));
        play.then(duel);
        now = play.after;
    }
    meet();
    EXPECT_EQ(duel.Tally().repairs, 1) << duel.Tally().lastRepair;

    ChoosePitch(duel.Both());
    Throw(*duel.home, Make<PVP::C2C_BallInfo>("m_vPitchPos: {y: 0.7}"));
    duel.visitor->Send(Shared(Make<PVP::C2S_Delay>("delay: true")));
    duel.server.Step();
    Swing(*duel.home);  // the computer misses it, in place of who is away
    miss(*duel.home);
    duel.visitor->Send(Shared(Make<PVP::C2S_Delay>("delay: false")));
    now.strikes = 1;
    Meet({&*duel.home}, [&](const SeatClient& client) { return client.Snapshot(now); });
    EXPECT_EQ(duel.visitor->Notices<PVP::S2C_GameContinueInfo>().back()->m_iStrikeCount, 1);
    duel.home->Send(Shared(Make<PVP::WinTest>("win_score: 3")));
    for (SeatClient* client : duel.Both()) client->Ask(PVP::EndGame());

    duel.Begin("PvP");
    expectZones(batters, {0, 0, 0, 0, 1, 0, 0, 0, 1}, {0, 0, 0, 0, 1, 0, 0, 0, 0});
    expectZones(fielders, none, none);
    duel.ann.Edit(StartSeason);
    duel.bob.Edit(StartSeason);
    for (TestPlayer* player : {&duel.ann, &duel.bob}) EXPECT_TRUE(player->Stored().hotZones.swing_data.empty());
}

// The record that follows gives it back on his client.
TEST(Match, AFielderWhoTellsNonsenseGetsNoNewPowerForIt) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    for (const bool isAgain : {false, true}) {
        duel.home->Send(Shared(PVP::C2C_EndSelectBallType()));
        duel.home->Send(Shared(Make<PVP::C2C_BallInfo>("m_bPitchingPower: true")));
        EXPECT_EQ(duel.visitor->Notices<PVP::C2C_BallInfo>().at(0)->m_bPitchingPower, !isAgain);
        if (isAgain) break;
        Take(*duel.visitor);
        for (const int homesBalls : {7, 1}) {
            Meet(duel.Both(), [=](const SeatClient& client) {
                PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(9, false, 0);
                snapshot.BallCount = client.match.is_home ? homesBalls : 1;
                return snapshot;
            });
        }
        ChoosePitch(duel.Both());
    }
}

TEST(Match, AClientCanDoNothingOutsideItsRole) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    SeatClient &fielder = *duel.home, &batter = *duel.visitor;
    PVP::C2C_BallInfo noNumber;
    noNumber.m_fGaugeSpeed = std::nanf("");
    const std::tuple<SeatClient*, std::shared_ptr<Record>, bool> cases[] = {
        {&batter, Shared(PVP::C2C_BallInfo()), false},
        {&batter, Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'DecisionBall', bBall: true")), false},  // too early
        {&fielder, Shared(Make<PVP::C2C_CheckBase>("eCheckBase: 'BASE_1'")), false},
        {&fielder, Shared(Make<PVP::C2C_ChangeStepToDirect>("eStep: 'EndGame'")), false},
        {&fielder, Shared(PVP::C2C_EndSelectBallType()), true},
        {&fielder, Shared(noNumber), false},
        {&fielder, Shared(Make<PVP::C2C_BallInfo>("m_IndexBallRotationVariation: {1: [90, 0]}")),
         false},                                                                           // never arrives
        {&fielder, Shared(Make<PVP::C2C_BallInfo>("m_vPitchPos: {x: 50, y: 1}")), false},  // lands outside the park
        {&fielder, Shared(Make<PVP::C2C_BallInfo>("account_idx: 77")), true},
        {&fielder, Shared(PVP::C2C_BallInfo()), false},
        {&fielder, Shared(Make<PVP::C2C_AddScore>("eRunner: 'STARTTING_HITTER_1', iScore: 1")),
         false},  // it still flies
        {&fielder, Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'StrikeOut', bStrike: true")), false},
        {&batter, Shared(Make<PVP::C2C_Swing>("SwingData: {m_fPower: -100000}")), false},
        {&batter, Shared(Make<PVP::C2C_PitchDecision>("eStep: 'CatcherCatch', result: {}")), true},
        {&batter, Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'EndGame', bBall: true")), false},
        {&batter, Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'DecisionBall', bBall: true")), true},
        {&batter, Shared(Make<PVP::C2C_AddScore>("eRunner: 'STARTTING_HITTER_1', iScore: 1")), false},
        {&fielder, Shared(Make<PVP::C2C_AddScore>("eRunner: 'STARTTING_HITTER_2', iScore: 1")), false},
        {&batter, Shared(Make<PVP::C2C_PossibleTagUp>("iSeqId: 999999")), false},
        {&fielder, Shared(Make<PVP::C2C_HitPlayEnd>("eNextStep: 'EndInning'")), false},
        {&fielder, Shared(PVP::C2C_ChangePopup()), false},
        {&batter, Shared(PVP::C2C_FriendlyPvPAbstaining()), false},
        {&batter, Shared(Make<PVP::WinTest>("win_score: 9")), false},
    };
    for (const auto& [sender, message, passes] : cases) {
        sender->Send(message);
        const auto arrived = (sender == &batter ? fielder : batter).Notices<Network::TcpGroupC2C>();
        ASSERT_EQ(arrived.size(), passes ? 1u : 0u) << Network::PacketUtil::ToJson(*message);
        if (passes) EXPECT_EQ(arrived[0]->account_idx, sender->account);
    }
    TestPlayer thief(duel.server, TestPlayer::NoLogin());
    EXPECT_EQ(thief.Outcome(Make<Tcp::Session::PVP::Connect>("account_idx: {0}, access_token: 1, room_idx: {1}",
                                                             fielder.account, duel.room)),
              "SessionExpired");
    EXPECT_EQ(batter.Ask(PVP::EndGame()).game_result, pe_GameResult::Lose);  // the match is not over
    EXPECT_EQ(fielder.Notices<PVP::S2C_RemoveUser>().size(), 1u);
}

// His match stands still before a catch until he knows who misses the ball, and before a throw until he is told of it.
// The fielder's would go on meanwhile, and put his runners out. What is told before the ball is in play, the batter's
// client forgets.
TEST(Match, AFielderWhoTellsHisCatchOrThrowLateDoesntStopTheBattersMatch) {
    Duel duel("PvP");
    SeatClient &fielder = *duel.home, &batter = *duel.visitor;
    using Names = std::vector<std::string>;
    const auto arrived = [&](const std::shared_ptr<Record>& message) {
        batter.Notices<Network::TcpGroupC2C>();
        fielder.Send(message);
        Names names;
        for (const auto& each : batter.Notices<Network::TcpGroupC2C>())
            names.push_back(Network::PacketUtil::PacketName(*each).substr(std::string("Tcp.PVP.").size()));
        return names;
    };
    BeginPitch(duel.Both(), 9, false);
    Throw(fielder);
    EXPECT_EQ(arrived(Shared(PVP::C2C_HardCatch())), Names());
    Swing(batter);
    const auto caught = Shared(Make<PVP::C2C_Catch>("ePosition: 'SHORTSTOP'"));
    EXPECT_EQ(arrived(caught), Names({"C2C_HardCatch", "C2C_Catch"}));
    EXPECT_EQ(arrived(caught), Names({"C2C_Catch"}));

    auto thrown = Make<PVP::C2C_ThrowInfo>("ThrowInfo: {}");
    auto decision = Make<PVP::C2C_CatchedAction>("pCatchedAction: {bIsPvPNowThrow: true, eBaseToThrow: 'BASE_1'}");
    thrown.m_iPlayerSeq = decision.iSeqID = fielder.Lineup(true).slot_player_seqs[5];
    const std::shared_ptr<Record> told = Shared(thrown), decided = Shared(decision);
    EXPECT_EQ(arrived(decided), Names());
    EXPECT_EQ(arrived(told), Names());  // the batter's client could drop it and still get the decision
    EXPECT_EQ(arrived(decided), Names({"C2C_ThrowInfo", "C2C_CatchedAction"}));
    EXPECT_EQ(arrived(decided), Names());  // it would need a throw of its own
}

// A room that fails is shut and returns the stakes, which a loser would like.
TEST(RankedMatch, NoInventedMessageMakesTheRoomFail) {
    std::vector<const TypeInfo*> types = AllTypes();
    std::erase_if(types, [](const TypeInfo* type) {
        return !type->make || !type->name.starts_with("Tcp.PVP.") || type->Is(TypeOf<Network::TcpAck>()) ||
               type->Is(TypeOf<Network::TcpS2C>()) || type->Is(TypeOf<PVP::EndGame>()) || type->Is(TypeOf<PVP::Quit>());
    });
    Duel duel("VexorLeague");
    std::vector<int64_t> numbers = {duel.home->account, duel.visitor->account};
    for (const bool home : {false, true})
        for (const int64_t seq : duel.home->Lineup(home).slot_player_seqs) numbers.push_back(seq);
    Inventor inventor(1, numbers);
    BeginPitch(duel.Both(), 7, false);
    for (int round = 0; round < 6; ++round) {
        for (const TypeInfo* type : types)
            for (SeatClient* sender : duel.Both()) {
                const auto message = type->make();
                inventor.Fill(*type, message.get());
                if (type->Is(TypeOf<Network::ITcpInvoke>())) EXPECT_TRUE(sender->Exchange(message)) << type->name;
                else sender->Send(message);
                duel.server.Step();
                ASSERT_TRUE(duel.server.Game().Matches().FindRoom(duel.room)) << type->name << ToJson(*message);
            }
    }
}

TEST(Match, AnInventedRunIsMendedByTheRecord) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    Meet(duel.Both(), [](const SeatClient& client) {
        PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(9, false, 0);
        snapshot.StrikeCount = 1;
        snapshot.AwayTeamScore = !client.match.is_home;
        return snapshot;
    });
    for (SeatClient* client : duel.Both()) {
        const auto record = client->Notices<PVP::S2C_GameContinueInfo>().at(0);
        EXPECT_EQ(record->m_iStrikeCount, 1);
        EXPECT_EQ(record->m_dicUserScoreInfo.Get(duel.visitor->account)->Runs, 0);
    }
}

// The batting client tells the truth. Where the other's lie is within the laws, the pitch is thrown again.
TEST(Match, AFieldingClientCantLieAHomeRunAway) {
    struct Lie {
        const char* shown;  // by the fielding client, of the ball's flight
        bool halfIsOver, isOut;
        int homeRuns;              // that he has to grant, and then the match still goes on
        bool spoilsCount = false;  // of the batting client, by a run that nobody has scored
    };
    const Lie lies[] = {{"HomeRunNormal", true, false, 4},
                        {"HomeRunNormal", false, true, 4},
                        {"HomeRunNormal", false, false, 4},
                        {"Pitching", false, true, 0},
                        {"Pitching", false, true, 0, true}};
    for (const Lie& lie : lies) {
        SCOPED_TRACE(&lie - lies);
        Duel duel("PvP");
        for (int runs = 0; runs < std::max(lie.homeRuns, 1); ++runs) {
            Meet(duel.Both(), [&](const SeatClient& client) {
                PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(9, false, runs);
                snapshot.AwayTeamScore = runs;
                return snapshot;
            });
            ChoosePitch(duel.Both());
            duel.visitor->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'HomeRunNormal'")));
            duel.home->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: '{0}'", lie.shown)));
            duel.visitor->ReportBatter(false, true);
            if (lie.isOut) duel.home->ReportBatter(false, false);
            Meet(duel.Both(), [&](const SeatClient& client) {
                const bool lies = client.match.is_home;
                PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(9, lies && lie.halfIsOver, runs + 1);
                snapshot.OutCount = lies && lie.isOut;
                snapshot.AwayTeamScore = lies ? runs : runs + 1 + lie.spoilsCount;
                return snapshot;
            });
            for (SeatClient* client : duel.Both()) {
                const auto record = client->Notices<PVP::S2C_GameContinueInfo>().at(0);
                EXPECT_EQ(record->m_dicUserScoreInfo.Get(duel.visitor->account)->Runs, lie.homeRuns ? runs + 1 : 0);
                EXPECT_EQ(record->m_iOutCount, 0);
                EXPECT_FALSE(record->m_bIsBottom);
            }
        }
    }
}

// On a slow link one player's snapshot is still under way as the other's tells of an out in place of his home run, or
// of an error or a foul in place of the out.
TEST(Match, WhatAPlayerHasReportedCountsThoughHisSnapshotComesLate) {
    const Situation first{.inning = 9};
    Situation out = first, onFirst = first, fouled = first;
    out.outs = out.batter = onFirst.batter = fouled.strikes = 1;
    onFirst.runners = {0};
    struct Case {
        bool isHomeRun;
        Situation lie;
    };
    for (const auto& [isHomeRun, lie] : {Case{true, out}, {false, onFirst}, {false, fouled}}) {
        SCOPED_TRACE(Format("{0} out, {1} on base", lie.outs, lie.RunnerCount()));
        Duel duel("PvP");
        BeginPitch(duel.Both(), 9, false);
        ThrowAndSwing(*duel.home, *duel.visitor);
        if (lie != fouled) duel.visitor->ReportBatter(false, isHomeRun);
        duel.home->ReportBatter(false, false);
        Wait(duel.server, 3);
        for (SeatClient* client : duel.Both()) client->Send(Shared(PVP::C2S_InplayReady()));
        SeatClient& liar = isHomeRun ? *duel.home : *duel.visitor;
        PVP::C2S_PlayDebugInfo snapshot = liar.Snapshot(lie);
        snapshot.CheckSnapShotVersion = liar.Notices<PVP::S2C_InplayReady>().at(0)->CheckSnapShotVersion;
        liar.Send(Shared(snapshot));
        Wait(duel.server, 6);
        EXPECT_EQ(liar.Notices<PVP::S2C_GameContinueInfo>().size(), 1u);
        EXPECT_EQ(duel.server.Game().Matches().FindRoom(duel.room)->Book().Agreed(), first);
    }
}

// The fielding client grants a walk, and has spoilt the other's count.
TEST(Match, AShownGrandSlamIsNotTakenForOneRun) {
    Duel duel("FullCount", {.date = DateTime::Of(2026, 12, 3, 12)});
    const Situation loaded{.inning = 9, .balls = 3, .strikes = 2, .outs = 2, .batter = 3, .runners = {{2, 1, 0}}};
    Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(loaded); });
    ChoosePitch(duel.Both());
    ThrowAndSwing(*duel.home, *duel.visitor);
    duel.visitor->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'HomeRunNormal'")));
    duel.home->ReportWalk(false, true);
    Meet(duel.Both(), [&](const SeatClient& client) {
        Situation next = loaded;
        next.batter = 4;
        next.runs[Visitors] = client.match.is_home ? 1 : 5;
        next.runners = {};
        if (client.match.is_home) next.runners = {{3, 2, 1}};
        return client.Snapshot(next);
    });
    const auto record = duel.visitor->Notices<PVP::S2C_GameContinueInfo>().at(0);
    EXPECT_EQ(record->m_dicUserScoreInfo.Get(duel.visitor->account)->Runs, 0);
}

// The fielding client has reported a run of somebody who stays on his base, and grants it for the third out.
TEST(Match, AnOutThatTheBattingClientDeniesIsNotAgreed) {
    Duel duel("FullCount", {.date = DateTime::Of(2026, 12, 3, 12)});
    const Situation loaded{.inning = 9, .balls = 3, .strikes = 2, .outs = 2, .batter = 3, .runners = {{2, 1, 0}}};
    Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(loaded); });
    ChoosePitch(duel.Both());
    ThrowAndSwing(*duel.home, *duel.visitor);
    for (SeatClient* client : duel.Both()) client->ReportWalk(false, true);
    Meet(duel.Both(), [&](const SeatClient& client) {
        Situation next = loaded;
        next.runs[Visitors] = 1;
        if (client.match.is_home) {
            next.batting = Home;
        } else {
            next.batter = 4;
            next.runners = {3, 2, {}};
        }
        return client.Snapshot(next);
    });
    const auto record = duel.visitor->Notices<PVP::S2C_GameContinueInfo>().at(0);
    EXPECT_EQ(record->m_dicUserScoreInfo.Get(duel.visitor->account)->Runs, 0);
    EXPECT_FALSE(record->m_bIsBottom);
}

TEST(RankedMatch, PlayersWhoseGamesKeepDisagreeingPlayForNobody) {
    std::string warnings;
    Duel duel("VexorLeague");
    duel.server.Game().Transact([&](Transaction&) {
        ListenLog({nullptr, "Warnings", [&](const LogLine& line) {
                       if (line.level == Level::Warning) warnings += line.text;
                   }});
    });
    duel.visitor->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
    for (int time = 1; time <= 3; ++time) {
        EXPECT_EQ(warnings, "");
        BeginPitch(duel.Both(), 7, false);
        Meet(duel.Both(), [](const SeatClient& client) {
            PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(7, false, 0);
            (client.match.is_home ? snapshot.StrikeCount : snapshot.BallCount) = 1;
            return snapshot;
        });
        for (SeatClient* client : duel.Both()) {
            EXPECT_EQ(client->Notices<PVP::S2C_GameContinueInfo>().size(), time < 3 ? 1u : 0u);
            EXPECT_EQ(client->Notices<PVP::S2C_Shutdown>().size(), time < 3 ? 0u : 1u);
        }
    }
    EXPECT_NE(warnings.find(Format("accounts {0} and {1}", duel.visitor->account, duel.home->account)),
              std::string::npos);
    for (TestPlayer* player : {&duel.ann, &duel.bob}) {
        EXPECT_EQ(player->Holds(eGoodsType::GOLD), duel.before.goods.Get(eGoodsType::GOLD));
        EXPECT_FALSE(player->Stored().runningMatch);
    }
}

// The visitors lead. Each player has had such matches before, with as many others.
TEST(RankedMatch, WhoIsBehindAndDisagreesWithEverybodyLoses) {
    struct Case {
        int homesDisputes, visitorsDisputes;
        double daysAgo;
        bool isLost;
    };
    const Case cases[] = {{2, 0, 6, true},  {2, 1, 6, true},  {1, 0, 6, false},
                          {2, 0, 8, false}, {2, 2, 6, false}, {0, 2, 6, false}};
    for (const auto& [homesDisputes, visitorsDisputes, daysAgo, isLost] : cases) {
        SCOPED_TRACE(Format("{0} against {1}, {2} days ago", homesDisputes, visitorsDisputes, daysAgo));
        Duel duel("VexorLeague");
        const auto giveDisputes = [&](TestPlayer& player, int count) {
            player.Edit([&](Call& call) {
                for (int64_t other = 1; other <= count; ++other) {
                    NoteDispute(call, 100 + other);
                    call.account.disputes.back().at = call.now - TimeSpan::Days(daysAgo);
                }
                NoteDispute(call, duel.home->account + duel.visitor->account - player.login.account_idx);
            });
        };
        giveDisputes(duel.ann, homesDisputes);
        giveDisputes(duel.bob, visitorsDisputes);

        BeginPitch(duel.Both(), 7, false);
        for (SeatClient* client : duel.Both()) client->ReportBatter(false, true);
        const auto tell = [](bool disagrees) {
            return [=](const SeatClient& client) {
                PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(7, false, 1);
                snapshot.AwayTeamScore = 1;
                snapshot.StrikeCount = disagrees && client.match.is_home;
                return snapshot;
            };
        };
        for (int time = 1; time <= 3; ++time) {
            Meet(duel.Both(), tell(false));
            ChoosePitch(duel.Both());
            Meet(duel.Both(), tell(true));
        }
        const auto notices = duel.home->Notices<PVP::S2C_Shutdown>();
        ASSERT_EQ(notices.size(), 1u);
        EXPECT_EQ(notices[0]->is_lost, isLost);
        EXPECT_EQ(duel.visitor->Notices<PVP::S2C_Shutdown>().size(), isLost ? 0u : 1u);
        const int64_t gold = duel.before.goods.Get(eGoodsType::GOLD);
        EXPECT_EQ(duel.ann.Holds(eGoodsType::GOLD), gold - 100 * isLost);
        EXPECT_EQ(duel.bob.Holds(eGoodsType::GOLD), gold + 90 * isLost);
    }
}

TEST(Match, AnEndThatTheOpponentDeniesIsPlayedAgain) {
    Duel duel("PvP");
    PlayToLastHalf(duel.Both());
    duel.home->ReportWalkOff();
    duel.home->Send(Shared(PVP::EndGame()));
    Wait(duel.server, 15);
    EXPECT_EQ(duel.Tally().records, 0);
    duel.visitor->Send(Shared(PVP::C2S_InplayReady()));  // for him the batter was out
    EXPECT_TRUE(std::dynamic_pointer_cast<Network::PacketError>(duel.home->AwaitAnswer()));
    for (SeatClient* client : duel.Both()) EXPECT_FALSE(client->Notices<PVP::S2C_GameContinueInfo>().at(0)->IsGameEnd);
    BeginPitch(duel.Both(), 9, true);  // both: alone, who denies the end could win it
}

// His opponent can lead a player's game there, for instance by calling a pitch the last one of the half.
TEST(Match, AnEndBeforeTheEndIsTakenBack) {
    Duel duel("PvP");
    PlayToLastHalf(duel.Both());
    PVP::C2S_PlayDebugInfo last = duel.visitor->Snapshot(9, true, 0);
    last.IsEndGame = true;
    duel.visitor->Send(Shared(last));
    EXPECT_EQ(duel.visitor->Outcome(PVP::EndGame()), "SyncError");
    for (SeatClient* client : duel.Both()) EXPECT_FALSE(client->Notices<PVP::S2C_GameContinueInfo>().at(0)->IsGameEnd);
    BeginPitch(duel.Both(), 9, true);
}

// The batter claims that his home run has won the match, and the fielder says nothing.
TEST(Match, SilenceIsConsentOnlyToABallThatBothHaveSeen) {
    enum Ball { Unseen, Taken, Hit };
    struct Case {
        const char* mode;
        int firstInning;
        Ball ball;
        bool isCut;
    };
    const Case cases[] = {{"PvP", 9, Unseen, false},       {"PvP", 9, Unseen, true},
                          {"PvP", 9, Taken, true},         {"PvP", 9, Hit, false},
                          {"PvP", 9, Hit, true},           {"VexorLeague", 7, Unseen, true},
                          {"VexorLeague", 7, Taken, true}, {"VexorLeague", 7, Hit, true}};
    for (const Case& given : cases) {
        SCOPED_TRACE(&given - cases);
        const auto [mode, firstInning, ball, isCut] = given;
        const bool isSeen = ball == Hit;
        Duel duel(mode);
        PlayToLastHalf(duel.Both(), firstInning);
        if (ball == Hit) ThrowAndSwing(*duel.visitor, *duel.home);
        if (ball == Taken) {
            Throw(*duel.visitor);
            Take(*duel.home);
        }
        duel.visitor->ReportBatter(true, true);
        if (isCut) duel.visitor->link->Close("Cut");
        Wait(duel.server, 3);
        duel.home->ReportWalkOff();
        duel.home->Send(Shared(PVP::EndGame()));
        Wait(duel.server, isCut ? 4 : 21);
        if (isCut) duel.visitor.emplace(duel.server, duel.bob, duel.room, PVP::PVPJoinType::Reconnect);
        EXPECT_EQ(duel.visitor->Notices<PVP::S2C_GameContinueInfo>().at(0)->IsGameEnd, isSeen);
        EXPECT_EQ(!duel.ann.Stored().runningMatch, isSeen);
    }
}

TEST(Match, AnEndStandsThoughBothStayAwayAfterIt) {
    Duel duel("PvP");
    PlayToLastHalf(duel.Both());
    Throw(*duel.visitor);
    duel.visitor->link->Close("Cut");
    Wait(duel.server, 0.5);
    Swing(*duel.home);
    Wait(duel.server, 3);
    duel.home->ReportWalkOff();
    duel.home->Send(Shared(PVP::EndGame()));
    duel.home->link->Close("Cut");
    Wait(duel.server, 125);
    EXPECT_GT(duel.ann.Stored().match.elo_point, duel.before.match.elo_point);
}

// To the pitch for the last out. The visitors lead.
void PlayToLastOut(Duel& duel, int firstInning = 9) {
    BeginPitch(duel.Both(), firstInning, false);
    for (int inning = firstInning; inning < 9; ++inning)
        for (bool bottom : {false, true}) PlayHalf(duel.Both(), inning, bottom);
    for (int batter = 0; batter < 6; ++batter) {  // the first one hits a home run
        const bool wasBottom = batter > 3, isBottom = batter > 2;
        for (SeatClient* client : duel.Both()) client->ReportBatter(wasBottom, batter == 0);
        Meet(duel.Both(), [=](const SeatClient& client) {
            PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(9, isBottom, isBottom ? batter - 3 : batter + 1);
            snapshot.AwayTeamScore = 1;
            snapshot.OutCount = isBottom ? batter - 3 : batter;
            return snapshot;
        });
        ChoosePitch(duel.Both());
    }
}

void ClaimLastOut(SeatClient& client, bool isBatterOut = true) {
    if (isBatterOut) client.ReportBatter(true, false);
    PVP::C2S_PlayDebugInfo last = client.Snapshot(9, true, 3);
    last.AwayTeamScore = 1;
    last.OutCount = 3;
    last.IsEndGame = true;
    client.Send(Shared(last));
    client.Send(Shared(PVP::EndGame()));
}

TEST(Match, AnOutThatTheBatterHasNotSeenEndsNothing) {
    const auto nothing = [](Duel&) {};
    const auto cut = [](Duel& duel) {
        duel.home->link->Close("Cut");
        Wait(duel.server, 17);  // longer than the match waits for him
    };
    struct Case {
        const char* name;
        std::function<void(Duel&)> before, after;
    };
    const Case cases[] = {
        {"he waits for the pitch", nothing, nothing},
        {"he waits for the pitch, and then his link breaks", nothing, cut},
        {"he has hit it", [](Duel& duel) { ThrowAndSwing(*duel.visitor, *duel.home); }, nothing},
        {"his link breaks while the pitch flies",
         [=](Duel& duel) {
             Throw(*duel.visitor);
             cut(duel);
         },
         nothing},
    };
    for (const auto& [name, before, after] : cases) {
        SCOPED_TRACE(name);
        Duel duel("PvP");
        PlayToLastOut(duel);
        before(duel);
        Wait(duel.server, 3);
        ClaimLastOut(*duel.visitor);
        duel.server.Step();
        after(duel);
        EXPECT_TRUE(std::dynamic_pointer_cast<Network::PacketError>(duel.visitor->AwaitAnswer()));
        if (duel.home->link->Ended()) duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
        EXPECT_FALSE(duel.home->Notices<PVP::S2C_GameContinueInfo>().at(0)->IsGameEnd);
    }
}

// The batting client has ended the play as a ground-rule double, so that the other's game goes on with three outs.
TEST(Match, AThirdOutThatTheBattingClientDeniesIsNotTakenBack) {
    Duel duel("PvP");
    PlayToLastOut(duel);
    ThrowAndSwing(*duel.visitor, *duel.home);
    for (SeatClient* client : duel.Both()) client->ReportBatter(true, false);
    Meet(duel.Both(), [&](const SeatClient& client) {
        Situation next{.inning = 9, .batting = Home, .runs = {1, 0}, .outs = 3, .batter = 3};
        if (client.match.is_home) {
            next.outs = 2;
            next.runners = {2};
        }
        return client.Snapshot(next);
    });
    const auto record = duel.visitor->Notices<PVP::S2C_GameContinueInfo>().at(0);
    EXPECT_EQ(record->m_PvPNowHitterSeq, duel.visitor->Lineup(true).hitter_player_seqs[2]);
    EXPECT_TRUE(record->m_dicSafeInfo.Empty());
}

void PlayToRunnerOnFirst(Duel& duel) {  // from the pitch for the last out
    for (SeatClient* client : duel.Both()) client->ReportWalk(true, false);
    const Situation next{.inning = 9, .batting = Home, .runs = {1, 0}, .outs = 2, .batter = 3, .runners = {2}};
    Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(next); });
    ChoosePitch(duel.Both());
    Wait(duel.server, 3);
}

// The batter's game would take only the first, and its snapshot would break the relay's laws for the other.
TEST(Match, AChosenWalkAndAThrowToABaseExcludeEachOther) {
    const std::shared_ptr<Record> walk = Shared(Make<PVP::C2C_ChangeStepToDirect>("eStep: 'IntentionFourBall'")),
                                  pickOff = Shared(Make<PVP::C2C_CheckBase>("eCheckBase: 'BASE_1'"));
    for (const bool isWalkFirst : {false, true}) {
        Duel duel("PvP");
        PlayToLastOut(duel);
        PlayToRunnerOnFirst(duel);
        duel.visitor->Send(isWalkFirst ? walk : pickOff);
        duel.visitor->Send(isWalkFirst ? pickOff : walk);
        EXPECT_EQ(duel.home->Notices<PVP::C2C_ChangeStepToDirect>().size(), isWalkFirst ? 1u : 0u);
        EXPECT_EQ(duel.home->Notices<PVP::C2C_CheckBase>().size(), isWalkFirst ? 0u : 1u);
    }
}

// The batter looks at another app for a moment.
void GlanceAndClaim(Duel& duel) {
    Wait(duel.server, 3);
    duel.home->Send(Shared(Make<PVP::C2S_Delay>("delay: true")));
    duel.server.Step();
    ClaimLastOut(*duel.visitor);
}

// The fielder claims the last out while the batter's link fails.
TEST(Match, ALastOutHasToFollowFromWhatTheRelayHasSeen) {
    using Course = void (*)(Duel& duel);
    const std::pair<const char*, Course> cases[] = {
        {"claimed before the batter called a ball",
         [](Duel& duel) {
             Throw(*duel.visitor);
             ClaimLastOut(*duel.visitor);
             duel.server.Step();
             Take(*duel.home);
             Wait(duel.server, 0.5);
             duel.home->link->Close("Cut");
         }},
        {"after a chosen walk",
         [](Duel& duel) {
             Wait(duel.server, 3);
             duel.visitor->Send(Shared(Make<PVP::C2C_ChangeStepToDirect>("eStep: 'IntentionFourBall'")));
             Wait(duel.server, 0.5);
             duel.home->link->Close("Cut");
             Wait(duel.server, 0.5);
             ClaimLastOut(*duel.visitor);
         }},
        {"after the batter has shown a home run",
         [](Duel& duel) {
             ThrowAndSwing(*duel.visitor, *duel.home);
             duel.home->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'HomeRunNormal'")));
             Wait(duel.server, 1);
             duel.home->link->Close("Cut");
             Wait(duel.server, 17);
             ClaimLastOut(*duel.visitor);
         }},
        {"by a throw to a base, while the relay doesn't know yet that the batter's link has stalled",
         [](Duel& duel) {
             PlayToRunnerOnFirst(duel);
             duel.home->host->Stall(4.5);
             Wait(duel.server, 1);
             duel.visitor->Send(Shared(Make<PVP::C2C_CheckBase>("eCheckBase: 'BASE_1'")));
             Wait(duel.server, 2);
             ClaimLastOut(*duel.visitor, false);  // the runner's
         }},
        {"by a pitch that follows such a throw",
         [](Duel& duel) {
             PlayToRunnerOnFirst(duel);
             duel.home->host->Stall(9);
             Wait(duel.server, 0.5);
             duel.visitor->Send(Shared(Make<PVP::C2C_CheckBase>("eCheckBase: 'BASE_1'")));
             Throw(*duel.visitor);
             Wait(duel.server, 4);
             ClaimLastOut(*duel.visitor);
         }},
        {"after a ball with two strikes",
         [](Duel& duel) {
             const Situation twoStrikes{
                 .inning = 9, .batting = Home, .runs = {1, 0}, .strikes = 2, .outs = 2, .batter = 2};
             for (int pitch = 0; pitch < 2; ++pitch) {
                 Situation now = twoStrikes;
                 now.strikes = pitch + 1;
                 Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(now); });
                 ChoosePitch(duel.Both());
             }
             Throw(*duel.visitor);
             Take(*duel.home);
             GlanceAndClaim(duel);
         }},
        {"after a pitch that has hit the batter",
         [](Duel& duel) {
             Throw(*duel.visitor);
             duel.home->Send(Shared(Make<PVP::C2C_PitchDecision>("eStep: 'DeadBallPlay', result: {}")));
             GlanceAndClaim(duel);
         }},
    };
    for (const auto& [name, course] : cases) {
        Duel duel("PvP");
        PlayToLastOut(duel);
        course(duel);
        Wait(duel.server, 3);
        EXPECT_TRUE(duel.bob.Stored().runningMatch) << name;
    }
}

TEST(Match, WhoClaimsTheEndAndLeavesWinsOnlyIfTheOtherHasSeenIt) {
    for (const bool isSeen : {false, true}) {
        Duel duel("PvP");
        PlayToLastOut(duel);
        if (isSeen) {
            ThrowAndSwing(*duel.visitor, *duel.home);
            duel.home->ReportBatter(true, false);
        }
        Wait(duel.server, 3);
        ClaimLastOut(*duel.visitor);
        duel.visitor->Send(Shared(PVP::Quit()));
        duel.server.Step();
        EXPECT_EQ(duel.bob.Stored().match.elo_point, duel.before.match.elo_point + (isSeen ? 30 : -20));
        EXPECT_EQ(!duel.ann.Stored().runningMatch, isSeen);
    }
}

// The last out was claimed before the batter called a ball.
TEST(Match, WhoLeavesWhileAFalseEndWaitsIsOutOfTheMatch) {
    for (const char* mode : {"PvP", "VexorLeague"})
        for (const bool isClaimant : {false, true}) {
            SCOPED_TRACE(Format("{0}, the one who claims it: {1}", mode, isClaimant));
            Duel duel(mode);
            PlayToLastOut(duel, std::string_view(mode) == "PvP" ? 9 : 7);
            Throw(*duel.visitor);
            ClaimLastOut(*duel.visitor);
            duel.server.Step();
            Take(*duel.home);
            duel.server.Step();
            if (isClaimant) duel.home->link->Close("Cut");
            duel.server.Step();
            (isClaimant ? duel.visitor : duel.home)->Send(Shared(PVP::Quit()));
            Wait(duel.server, 3);
            const Account gone = (isClaimant ? duel.bob : duel.ann).Stored();
            EXPECT_FALSE(gone.runningMatch);
            EXPECT_EQ(gone.lastResult->game_result, pe_GameResult::Lose);
        }
}

// A player reports what he would have liked to see, and cuts his link before the other can answer.
TEST(Match, WhoLiesAndIsGoneUndoesNoMoreThanTwoPlays) {
    const auto isOver = [](Duel& duel) {
        const Room* room = duel.server.Game().Matches().FindRoom(duel.room);
        return !room || room->CurrentPhase() == Room::Phase::Over;
    };
    const auto comeBack = [](Duel& duel) {
        duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
    };
    const auto lieAboutHomeRun = [&](Duel& duel) {
        ThrowAndSwing(*duel.home, *duel.visitor);
        Wait(duel.server, 3);
        duel.home->ReportBatter(false, false);
        duel.home->link->Close("Cut");
        duel.visitor->ReportBatter(false, true);
        duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
        comeBack(duel);
        PVP::C2S_PlayDebugInfo snapshot = duel.visitor->Snapshot(9, false, 1);
        snapshot.AwayTeamScore = 1;
        snapshot.CheckSnapShotVersion = duel.visitor->Notices<PVP::S2C_InplayReady>().at(0)->CheckSnapShotVersion;
        duel.visitor->Send(Shared(snapshot));
        duel.server.Step();
    };
    const auto lieAboutLastOut = [&](Duel& duel) {
        ThrowAndSwing(*duel.visitor, *duel.home);
        duel.home->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'HomeRunNormal'")));
        duel.home->link->Close("Cut");
        Wait(duel.server, 3);
        ClaimLastOut(*duel.visitor);
        duel.server.Step();
        if (isOver(duel)) return;
        comeBack(duel);
        duel.visitor->AwaitAnswer();
    };
    for (const bool isLastOut : {false, true}) {
        SCOPED_TRACE(isLastOut ? "a home run in place of the last out" : "an out in place of a home run");
        Duel duel("PvP");
        if (isLastOut) PlayToLastOut(duel);
        else BeginPitch(duel.Both(), 9, false);
        const Situation before = duel.server.Game().Matches().FindRoom(duel.room)->Book().Agreed();
        for (int time = 1; time <= 3; ++time) {
            isLastOut ? lieAboutLastOut(duel) : lieAboutHomeRun(duel);
            ASSERT_EQ(isOver(duel), time == 3) << time;
            if (time == 3) break;
            Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(before); });
            ChoosePitch(duel.Both());
        }
    }
}

// One player's link breaks after he has seen a home run or an out, and before the other tells what he has seen.
TEST(Match, WhatAPlayerHasSeenCountsAfterHeHasGone) {
    struct Case {
        bool isFielderGone, hasSentSnapshot, otherLies;
        bool onlyShows = false;  // the home run, without a report of it
    };
    const Case cases[] = {{false, false, false}, {false, false, true}, {false, true, true},        {true, false, false},
                          {true, false, true},   {true, true, true},   {false, false, false, true}};
    for (const Case& given : cases) {
        SCOPED_TRACE(&given - cases);
        Duel duel("PvP");
        BeginPitch(duel.Both(), 9, false);
        ThrowAndSwing(*duel.home, *duel.visitor);
        Wait(duel.server, 3);
        const auto tell = [](SeatClient& client, bool homeRun) {
            PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(9, false, 1);
            (homeRun ? snapshot.AwayTeamScore : snapshot.OutCount) = 1;
            snapshot.CheckSnapShotVersion = client.Notices<PVP::S2C_InplayReady>().at(0)->CheckSnapShotVersion;
            client.Send(Shared(snapshot));
        };
        const bool homeRun = !given.isFielderGone, toldHomeRun = homeRun != given.otherLies;
        std::optional<SeatClient>& gone = given.isFielderGone ? duel.home : duel.visitor;
        SeatClient& stays = given.isFielderGone ? *duel.visitor : *duel.home;
        if (given.onlyShows) gone->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'HomeRunNormal'")));
        else gone->ReportBatter(false, homeRun);
        gone->Send(Shared(PVP::C2S_InplayReady()));
        if (given.hasSentSnapshot) {
            stays.Send(Shared(PVP::C2S_InplayReady()));
            tell(*gone, homeRun);
        }
        gone->link->Close("Cut");
        stays.ReportBatter(false, toldHomeRun);
        gone.emplace(duel.server, given.isFielderGone ? duel.ann : duel.bob, duel.room, PVP::PVPJoinType::Reconnect);
        if (!given.hasSentSnapshot) stays.Send(Shared(PVP::C2S_InplayReady()));
        tell(stays, toldHomeRun);
        const auto record = gone->Notices<PVP::S2C_GameContinueInfo>().back();
        EXPECT_TRUE(record->Continue);
        EXPECT_EQ(record->m_iOutCount, !given.otherLies && !homeRun);
        EXPECT_EQ(record->m_dicUserScoreInfo.Get(duel.visitor->account)->Runs, !given.otherLies && homeRun);
    }
}

// The batter has called a second ball, is ready, and looks at another app for a moment.
TEST(Match, ABallIsNoStrikeBecauseTheBatterLooksAway) {
    const std::pair<int, int> lies[] = {{1, 1}, {0, 2}, {0, 0}};
    for (const auto& [balls, strikes] : lies) {
        SCOPED_TRACE(Format("{0}-{1}", balls, strikes));
        Duel duel("PvP");
        for (int pitch = 0; pitch < 2; ++pitch) {
            const Situation now{.inning = 9, .balls = pitch};
            Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(now); });
            ChoosePitch(duel.Both());
            Throw(*duel.home);
            Take(*duel.visitor);
        }
        duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
        for (const char* delay : {"delay: true", "delay: false"})
            duel.visitor->Send(Shared(Make<PVP::C2S_Delay>(delay)));
        duel.server.Step();
        const Situation lie{.inning = 9, .balls = balls, .strikes = strikes};
        Meet({&*duel.home}, [&](const SeatClient& client) { return client.Snapshot(lie); });
        const auto record = duel.visitor->Notices<PVP::S2C_GameContinueInfo>().back();
        EXPECT_EQ(record->m_iBallCount, 1);
        EXPECT_EQ(record->m_iStrikeCount, 0);
    }
}

// The batter says that he stands on first, by an error.
TEST(Match, AnOutThatTheFielderHasToldStandsAfterHeHasGone) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    ThrowAndSwing(*duel.home, *duel.visitor);
    Wait(duel.server, 3);
    for (SeatClient* client : duel.Both()) client->ReportBatter(false, false);
    duel.home->Send(Shared(PVP::C2S_InplayReady()));
    duel.server.Step();
    duel.home->link->Close("Cut");
    duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
    duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
    Meet({&*duel.visitor},
         [](const SeatClient& client) { return client.Snapshot({.inning = 9, .batter = 1, .runners = {0}}); });
    const auto record = duel.visitor->Notices<PVP::S2C_GameContinueInfo>().back();
    EXPECT_TRUE(record->m_dicSafeInfo.Empty());
    EXPECT_EQ(record->m_PvPNowHitterSeq, duel.visitor->Lineup(false).hitter_player_seqs[0]);
}

// The fielder waits with the ball until the batter's link stalls, and then calls him out.
TEST(Match, APitchThatIsNotYetThrownBeginsAnewForWhoIsGone) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    duel.visitor->link->Close("Cut");
    Wait(duel.server, 0.5);
    duel.home->Send(Shared(PVP::C2S_InplayReady()));
    duel.home->ReportBatter(false, false);
    Wait(duel.server, 4);
    EXPECT_EQ(duel.home->Notices<PVP::S2C_GameContinueInfo>().size(), 1);  // his client may have thrown it meanwhile
    duel.visitor.emplace(duel.server, duel.bob, duel.room, PVP::PVPJoinType::Reconnect);
    EXPECT_TRUE(duel.home->Notices<PVP::S2C_InplayReady>().empty());  // where he alone would tell how it ended
    for (SeatClient* client : duel.Both()) {
        const auto record = client->Notices<PVP::S2C_GameContinueInfo>().at(0);
        EXPECT_TRUE(record->Continue);
        EXPECT_EQ(record->m_iOutCount, 0);
    }
    BeginPitch(duel.Both(), 9, false);
}

// The fielder claims an out, of the batter or of the runner on first, while the batter's link is gone.
TEST(Match, ABatterWhoDropsOutBeforeHeSwingsHasTakenThePitch) {
    struct Case {
        const char* name;
        int strikes;
        bool swings, steals, isRunnerOut, stands;
        bool isPickOff = false;
    };
    const Case cases[] = {
        {"a ball that he would have had to hit", 1, false, false, false, false},
        {"a ball that he has hit", 1, true, false, false, true},
        {"the third strike", 2, false, false, false, true},
        {"a runner who stands on his base", 1, false, false, true, false},
        {"a runner who steals", 1, false, true, true, true},
        {"a batter, by a throw to first base", 1, false, false, false, false, true},
        {"the runner, by that throw", 1, false, false, true, true, true},
    };
    for (const Case& given : cases) {
        SCOPED_TRACE(given.name);
        Duel duel("PvP");
        BeginPitch(duel.Both(), 9, false);
        for (SeatClient* client : duel.Both()) client->ReportWalk(false, false);
        const Situation before{.inning = 9, .strikes = given.strikes, .batter = 1, .runners = {0}};
        Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(before); });
        ChoosePitch(duel.Both());
        if (given.steals)
            duel.visitor->Send(Shared(Make<PVP::C2C_Steal>("eOrder: 'STARTTING_HITTER_1', bSteal: true")));
        if (given.isPickOff) duel.home->Send(Shared(Make<PVP::C2C_CheckBase>("eCheckBase: 'BASE_1'")));
        else Throw(*duel.home);
        if (given.swings) Swing(*duel.visitor);
        duel.visitor->link->Close("Cut");
        if (!given.isPickOff) Swing(*duel.home);  // in his place

        Situation after = before;
        after.outs = 1;
        if (given.isRunnerOut) {
            after.runners = {};
        } else {
            duel.home->ReportBatter(false, false);
            after.strikes = 0;
            after.batter = 2;
        }
        duel.visitor.emplace(duel.server, duel.bob, duel.room, PVP::PVPJoinType::Reconnect);
        Meet({&*duel.home}, [&](const SeatClient& client) { return client.Snapshot(after); });
        for (SeatClient* client : duel.Both()) {
            const auto record = client->Notices<PVP::S2C_GameContinueInfo>().back();
            EXPECT_TRUE(record->Continue);
            EXPECT_EQ(record->m_iOutCount, given.stands);
        }
    }
}

// The fielder's link breaks after a ball with the bases loaded, and the batter claims a run.
TEST(Match, ACalledPitchBringsHomeOnlyWhoIsPushedIn) {
    const Situation loaded{.inning = 9, .balls = 3, .strikes = 2, .outs = 2, .batter = 3, .runners = {{2, 1, 0}}};
    for (const bool isPushedIn : {true, false}) {
        Duel duel("FullCount", {.date = DateTime::Of(2026, 12, 3, 12)});  // when the challenge runs
        Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(loaded); });
        ChoosePitch(duel.Both());
        Throw(*duel.home);
        Take(*duel.visitor);
        duel.home->link->Close("Cut");
        Situation after = loaded;
        after.runs[Visitors] = 1;
        if (isPushedIn) {
            duel.visitor->ReportWalk(false, true);
            after.batter = 4;
            after.runners = {3, 2, 1};
        } else {
            PVP::C2S_RecordAddAttacker report;
            report.record_by_hitter[duel.visitor->Lineup(false).hitter_player_seqs[0]] = {
                {eWriteRecordToBatter::RunsScored, 1}};
            duel.visitor->Send(Shared(report));
            after.runners = {2, 1, {}};
        }
        duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
        Meet({&*duel.visitor}, [&](const SeatClient& client) { return client.Snapshot(after); });
        const auto record = duel.visitor->Notices<PVP::S2C_GameContinueInfo>().back();
        EXPECT_EQ(record->m_dicUserScoreInfo.Get(duel.visitor->account)->Runs, isPushedIn);
    }
}

TEST(Match, NoPitchBeginsWithoutAPlayerWhoHasJustGone) {
    for (const bool isRanked : {false, true}) {
        Duel duel(isRanked ? "VexorLeague" : "PvP");
        duel.visitor->link->Close("Cut");
        duel.home->Send(Shared(PVP::C2S_InplayReady()));
        Wait(duel.server, 14);
        EXPECT_TRUE(duel.home->Notices<PVP::S2C_InplayReady>().empty());
        Wait(duel.server, 2);
        EXPECT_EQ(duel.home->Notices<PVP::S2C_InplayReady>().size(), isRanked ? 0u : 1u);
    }
}

// A client may tell them late, when it hears that its opponent has gone.
TEST(Match, TheStatisticsOfAnUndonePlayCountForNoOther) {
    Duel duel("PvP");
    Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(9, false, 0); });
    duel.visitor->ReportBatter(false, true);
    EXPECT_EQ(duel.visitor->Ask(PVP::EndInning()).AwayTeamHits, 0);
}

// The relay can't know who waits for whom once the ball is in play: it cuts off neither, and gives the match up. After
// the first such wait the match has less time for the next ones.
TEST(Match, AWaitThatIsNobodysFaultCostsNobody) {
    const auto swing = Shared(Make<PVP::C2C_Swing>("SwingData: {m_fPower: 10}"));
    const auto decision = [](const char* step) {
        return Shared(Make<PVP::C2C_PitchDecision>("eStep: '{0}', result: {}", step));
    };
    const std::pair<const char*, std::vector<std::shared_ptr<Record>>> cases[] = {
        {"a hit", {swing}},
        {"a hit that is then called a strike",
         {swing, decision("CatcherCatch"), Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'DecisionStrike'"))}},
        {"a pitch that gets away", {decision("ErrorPlay")}},
        {"a steal", {decision("CatcherCatch"), Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'StealPlay'"))}},
    };
    for (const auto& [name, messages] : cases) {
        SCOPED_TRACE(name);
        Duel duel("PvP");
        for (int time = 1; time <= 3; ++time) {
            BeginPitch(duel.Both(), 9, false);
            Throw(*duel.home);
            for (const auto& message : messages) duel.visitor->Send(message);
            duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
            Wait(duel.server, time == 1 ? 41 : 26);
            for (SeatClient* client : duel.Both()) {
                EXPECT_EQ(client->Notices<PVP::S2C_GameContinueInfo>().size(), time < 3 ? 1u : 0u);
                EXPECT_EQ(client->Notices<PVP::S2C_Shutdown>().size(), time < 3 ? 0u : 1u);
            }
        }
    }
}

TEST(Match, WaitsThatAreShortAddUp) {
    Duel duel("PvP");
    for (int pitch = 1; pitch <= 5; ++pitch) {
        Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(9, false, 0); });
        Wait(duel.server, 14);
        EXPECT_EQ(duel.home->link->Ended(), pitch == 5);
        if (pitch == 5) break;
        ChoosePitch(duel.Both());
        ThrowAndSwing(*duel.home, *duel.visitor);
    }
}

TEST(Match, APauseBeginsNoWaitAnew) {
    Duel duel("PvP");
    int pauses = 0;
    for (; pauses < 9; ++pauses) {
        Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(9, false, 0); });
        Wait(duel.server, 9);  // for the pitch type
        if (duel.home->link->Ended()) break;
        for (const char* delay : {"delay: true", "delay: false"}) duel.home->Send(Shared(Make<PVP::C2S_Delay>(delay)));
        duel.server.Step();
    }
    EXPECT_EQ(pauses, 2);
}

TEST(Match, TheTimeOfAnEntranceIsNotTakenFromThePitch) {
    Duel duel("PvP");
    duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
    Wait(duel.server, 20);
    for (const char* delay : {"delay: true", "delay: false"}) duel.home->Send(Shared(Make<PVP::C2S_Delay>(delay)));
    duel.server.Step();
    Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(9, false, 0); });
    Wait(duel.server, 14);
    EXPECT_FALSE(duel.home->link->Ended());
}

// The home side never lets the first pitch begin, without ever being away or late for long.
TEST(Match, ComingAndGoingStopsNoMatch) {
    const auto returns = [](Duel& duel) {
        duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
    };
    const std::pair<const char*, std::function<void(Duel&)>> ways[] = {
        {"a pause",
         [](Duel& duel) {
             for (const char* delay : {"delay: true", "delay: false"})
                 duel.home->Send(Shared(Make<PVP::C2S_Delay>(delay)));
         }},
        {"the end of a pause that never began",
         [](Duel& duel) {
             duel.home->Send(Shared(PVP::C2S_Delay()));
             const auto notices = duel.visitor->Notices<PVP::S2C_Delay>();
             EXPECT_EQ(notices.at(0)->delay_type, PVP::pe_Delay::Disconnected);  // else he would wait for the pitch
         }},
        {"a link that breaks",
         [=](Duel& duel) {
             duel.home->link->Close("Cut");
             returns(duel);
         }},
        {"a link that is closed because he doesn't pitch",
         [=](Duel& duel) {
             for (int seconds = 0; seconds < 30 && !duel.home->link->Ended(); ++seconds) Wait(duel.server, 1);
             returns(duel);
         }},
    };
    for (const auto& [name, comeAndGo] : ways) {
        SCOPED_TRACE(name);
        Duel duel("PvP");
        int times = 0;
        for (bool isLost = false; !isLost && times < 20; ++times) {
            Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(9, false, 0); });
            comeAndGo(duel);
            duel.server.Step();
            isLost = duel.home->Notices<PVP::S2C_GameContinueInfo>().back()->IsGameEnd;
        }
        EXPECT_LT(times, 10);
        EXPECT_EQ(duel.home->Ask(PVP::EndGame()).game_result, pe_GameResult::Lose);
        BeginPitch({&*duel.visitor}, 9, false);
    }
}

// Else the relay would cut off an opponent who can't read as fast.
TEST(Match, LongMessagesCountAsSeveral) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    PVP::C2C_DefenderTargetPos targets;
    for (int i = 0; i < 200; ++i) {
        targets.list.push_back(std::make_shared<PVP::DefenderTargetPos>());
        targets.list.back()->iSeqId = duel.home->Lineup(true).slot_player_seqs[1];
    }
    for (int i = 0; i < 300; ++i) duel.home->Send(Shared(targets));
    Wait(duel.server, 1);
    EXPECT_TRUE(duel.home->link->Ended());
}

// The batter holds back his snapshot, and sends as much as the relay keeps until it comes. Else the pitcher's game
// would wait for an answer, and he would lose his link for it.
TEST(Match, NoFloodSwallowsTheOpponentsPitchType) {
    Duel duel("PvP");
    for (SeatClient* client : duel.Both()) client->Send(Shared(PVP::C2S_InplayReady()));
    for (SeatClient* client : duel.Both()) {
        PVP::C2S_PlayDebugInfo snapshot = client->Snapshot(9, false, 0);
        snapshot.CheckSnapShotVersion = client->Notices<PVP::S2C_InplayReady>().at(0)->CheckSnapShotVersion;
        if (client == &*duel.visitor) {
            for (int i = 0; i < 300; ++i) client->Send(Shared(PVP::C2C_BallInfo()));  // only the pitcher's passes
            duel.server.Step();
            duel.home->Send(Shared(PVP::C2S_SelectBallType()));
            duel.server.Step();
        }
        client->Send(Shared(snapshot));
    }
    for (SeatClient* client : duel.Both()) EXPECT_EQ(client->Notices<PVP::S2C_SelectBallType>().size(), 1u);
}

// The relay drops it, but the sender's own game may have hit the ball with it.
TEST(Match, ASecondSwingStartsThePitchAgainAtOnce) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    Throw(*duel.home);
    for (size_t records : {0u, 1u}) {
        Swing(*duel.visitor);
        for (SeatClient* client : duel.Both()) EXPECT_EQ(client->Notices<PVP::S2C_GameContinueInfo>().size(), records);
    }
}

TEST(Match, APlayerWhoDropsComesBackAfterTheOpponentsPlay) {
    Duel duel("PvP");
    BeginPitch(duel.Both(), 9, false);
    ThrowAndSwing(*duel.home, *duel.visitor);
    duel.visitor->link->Close("Cut");
    EXPECT_EQ(duel.home->Notices<PVP::S2C_Delay>().at(0)->delay_type, PVP::pe_Delay::Disconnected);
    duel.visitor.emplace(duel.server, duel.bob, duel.room, PVP::PVPJoinType::Reconnect);
    EXPECT_FALSE(duel.visitor->Notices<PVP::S2C_GameContinueInfo>().at(0)->Continue);

    duel.home->ReportBatter(false, false);
    Meet({&*duel.home}, [](const SeatClient& client) {
        PVP::C2S_PlayDebugInfo snapshot = client.Snapshot(9, false, 1);
        snapshot.OutCount = 1;
        return snapshot;
    });
    for (SeatClient* client : duel.Both())
        EXPECT_EQ(client->Notices<PVP::S2C_GameContinueInfo>().at(0)->m_iOutCount, 1);
    BeginPitch(duel.Both(), 9, false, 1);
}

// His pause undoes the play, but he has ended the match before he hears of it.
TEST(Match, AnEndThatCrossesTheRecordLosesNothing) {
    for (bool opponentAgrees : {true, false}) {
        Duel duel("PvP");
        PlayToLastHalf(duel.Both());
        ThrowAndSwing(*duel.visitor, *duel.home);
        for (const char* delay : {"delay: true", "delay: false"}) duel.home->Send(Shared(Make<PVP::C2S_Delay>(delay)));
        duel.home->ReportWalkOff();
        duel.home->Send(Shared(PVP::EndGame()));
        Wait(duel.server, 1);
        if (opponentAgrees) {
            duel.visitor->ReportWalkOff();
            EXPECT_EQ(duel.visitor->Ask(PVP::EndGame()).game_result, pe_GameResult::Lose);
            continue;
        }
        Meet({&*duel.visitor}, [](const SeatClient& client) { return client.Snapshot(9, true, 0); });
        EXPECT_TRUE(std::dynamic_pointer_cast<Network::PacketError>(duel.home->AwaitAnswer()));
        for (SeatClient* client : duel.Both())
            EXPECT_TRUE(client->Notices<PVP::S2C_GameContinueInfo>().back()->Continue);
    }
}

// And nobody else, however little the other one has left for him to do.
TEST(Match, WhoAloneHoldsUpTheMatchLosesHisLink) {
    struct Case {
        const char* owed;
        double seconds;
        bool isFielder;
        void (*begin)(Duel&);
    };
    const Case cases[] = {
        {"the first ready", 40, false, [](Duel& duel) { duel.home->Send(Shared(PVP::C2S_InplayReady())); }},
        {"the pitch type", 25, true,
         [](Duel& duel) { Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(9, false, 0); }); }},
        {"the pitch", 25, true,
         [](Duel& duel) {
             BeginPitch(duel.Both(), 9, false);
             duel.home->Send(Shared(PVP::C2C_BallInfo()));  // without the end of the choice: the batter can't take it
         }},
        {"the call", 25, false,
         [](Duel& duel) {
             BeginPitch(duel.Both(), 9, false);
             Throw(*duel.home);
             duel.visitor->Send(Shared(PVP::C2S_InplayReady()));  // too early to free him of it
         }},
        {"the call with its result", 25, false,
         [](Duel& duel) {
             BeginPitch(duel.Both(), 9, false);
             Throw(*duel.home);
             duel.visitor->Send(Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'DecisionBall', bBall: true")));
             duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
         }},
        {"the next ready", 28, true,  // the ball has to fly, too
         [](Duel& duel) {
             BeginPitch(duel.Both(), 9, false);
             Throw(*duel.home);
             Take(*duel.visitor);
             duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
         }},
        {"the next ready, where sides change", 43, true,
         [](Duel& duel) {
             BeginPitch(duel.Both(), 9, false);
             Throw(*duel.home);
             Take(*duel.visitor);
             duel.visitor->Send(Shared(PVP::C2S_InningChanged()));
             duel.visitor->Send(Shared(PVP::C2S_InplayReady()));
         }},
    };
    for (const auto& [owed, seconds, isFielder, begin] : cases) {
        SCOPED_TRACE(owed);
        Duel duel("PvP");
        begin(duel);
        SeatClient &late = isFielder ? *duel.home : *duel.visitor, &waits = isFielder ? *duel.visitor : *duel.home;
        Wait(duel.server, seconds - 2);
        EXPECT_FALSE(late.link->Ended());
        Wait(duel.server, 4);
        EXPECT_TRUE(late.link->Ended());
        EXPECT_EQ(waits.Notices<PVP::S2C_GameContinueInfo>().size(), 1u);
        BeginPitch({&waits}, 9, false);
    }
}

TEST(Match, EachWaitHasItsLimitAndEndsWithTheRecord) {
    const std::pair<const char*, double> waits[] = {{"a snapshot", 5}, {"the next step", 60}};
    for (const auto& [awaited, seconds] : waits) {
        SCOPED_TRACE(awaited);
        Duel duel("ClubFriendly");
        for (SeatClient* client : duel.Both()) client->Send(Shared(PVP::C2S_InplayReady()));
        for (SeatClient* client : duel.Both()) {
            PVP::C2S_PlayDebugInfo snapshot = client->Snapshot(9, false, 0);
            snapshot.CheckSnapShotVersion = client->Notices<PVP::S2C_InplayReady>().at(0)->CheckSnapShotVersion;
            if (seconds > 5 || client->match.is_home) client->Send(Shared(snapshot));
        }
        Wait(duel.server, seconds - 1);
        EXPECT_EQ(duel.Tally().records, 0);
        Wait(duel.server, 2);
        for (SeatClient* client : duel.Both()) EXPECT_EQ(client->Notices<PVP::S2C_GameContinueInfo>().size(), 1u);
        EXPECT_TRUE(duel.Tally().lastRepair.starts_with(awaited)) << duel.Tally().lastRepair;
    }
}

// He has lost none of his seconds yet: two short absences later he still plays.
TEST(Match, WhoLoadsSlowlyMayStillBeAwayForAWhile) {
    TestServer server({.sampleAccounts = true});
    TestPlayer ann(server, "ann"), bob(server, "bob");
    for (TestPlayer* player : {&ann, &bob}) player->Ask(Make<MatchAdd>("matching_type: 'PvP'"));
    const int64_t room = RoomOf(ann);
    SeatClient quick(server, ann, room);
    Wait(server, 31);
    for (const auto join : {PVP::PVPJoinType{}, PVP::PVPJoinType::Reconnect, PVP::PVPJoinType::Reconnect}) {
        SeatClient slow(server, bob, room, join);
        EXPECT_FALSE(slow.Notices<PVP::S2C_GameContinueInfo>().back()->IsGameEnd);
        slow.link->Close("Cut");
        Wait(server, 1);
    }
}

// His link breaks before he hears that he has joined, and his client goes back to the lobby.
TEST(Match, WhoIsCutOffAsHeJoinsIsSentToHisMatchAgain) {
    TestServer server({.sampleAccounts = true});
    TestPlayer ann(server, "ann"), bob(server, "bob");
    for (TestPlayer* player : {&ann, &bob}) player->Ask(Make<MatchAdd>("matching_type: 'PvP'"));
    const int64_t room = RoomOf(ann);
    TestPlayer seat(server, TestPlayer::NoLogin());
    seat.Ask(Make<Tcp::Session::PVP::Connect>("account_idx: {0}, access_token: {1}, room_idx: {2}",
                                              ann.login.account_idx, ann.login.access_token, room));
    seat.group = {Network::ETcpGroup::PVP, room};
    seat.Ask(PVP::Join());
    seat.link->Close("Cut");

    TestPlayer lobby(server, TestPlayer::NoLogin());
    lobby.Ask(ann.Resumption());
    EXPECT_EQ(RoomOf(lobby), room);
    EXPECT_TRUE(ann.Stored().runningMatch);
}

TEST(RankedMatch, ARoomWhosePlayerNeverArrivesIsShutDownAndReturnsTheStakes) {
    TestServer server({.sampleAccounts = true});
    TestPlayer ann(server, "ann"), bob(server, "bob");
    const int64_t gold = ann.Holds(eGoodsType::GOLD);
    for (TestPlayer* player : {&ann, &bob}) StoreRankedSquad(*player);
    for (TestPlayer* player : {&ann, &bob}) player->Ask(Make<MatchAdd>("matching_type: 'VexorLeague'"));
    SeatClient seat(server, ann, RoomOf(ann));
    EXPECT_LT(ann.Holds(eGoodsType::GOLD), gold);
    Wait(server, 31);
    EXPECT_EQ(seat.Notices<PVP::S2C_Shutdown>().size(), 1u);
    for (TestPlayer* player : {&ann, &bob}) {
        EXPECT_EQ(player->Holds(eGoodsType::GOLD), gold);
        EXPECT_FALSE(player->Stored().runningMatch);
    }
}

// Else two accounts of one person could win a match a second.
TEST(Match, BreakingOffLosesAtOnceAndTheOpponentPlaysOn) {
    const std::pair<const char*, void (*)(Duel&)> ways[] = {
        {"back to the lobby",
         [](Duel& duel) { TestPlayer(duel.server, TestPlayer::NoLogin()).Ask(duel.bob.Resumption()); }},
        {"a ban",
         [](Duel& duel) { RunHostCommand(duel.server.Game(), Format("ban {0} 1", duel.bob.login.account_idx)); }},
        {"an end before the end",
         [](Duel& duel) { EXPECT_EQ(duel.visitor->Ask(PVP::EndGame()).game_result, pe_GameResult::Lose); }},
        {"pitches thrown alone and undone",
         [](Duel& duel) {
             duel.home->link->Close("Cut");
             Wait(duel.server, 15);
             for (int undone = 0; undone <= 3; ++undone) {
                 BeginPitch({&*duel.visitor}, 9, false);
                 duel.visitor->link->Close("Cut");
                 duel.visitor.emplace(duel.server, duel.bob, duel.room, PVP::PVPJoinType::Restart);
                 if (duel.visitor->Notices<PVP::S2C_GameContinueInfo>().at(0)->IsGameEnd) break;
             }
             EXPECT_EQ(duel.visitor->Ask(PVP::EndGame()).game_result, pe_GameResult::Lose);
             duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Restart);
         }},
    };
    for (const auto& [name, breakOff] : ways) {
        SCOPED_TRACE(name);
        Duel duel("PvP");
        breakOff(duel);
        EXPECT_EQ(duel.bob.Stored().match.elo_point, duel.before.match.elo_point - 20);
        EXPECT_EQ(duel.ann.Stored().match.elo_point, duel.before.match.elo_point);
        PlayToWalkOff({&*duel.home});
        EXPECT_EQ(duel.home->Ask(PVP::EndGame()).game_result, pe_GameResult::Win);
        EXPECT_EQ(duel.bob.Stored().user.TotalPlayCount, duel.before.user.TotalPlayCount + 1);
    }
}

// A lone player at home against the computer, with the first pitch under way.
struct Solo {
    Solo() {
        ann.Ask(Make<MatchWithAI>("ai_match_pick_home_away: 'Home'"));
        room = RoomOf(ann);
        seat.emplace(server, ann, room);
        BeginPitch({&*seat}, 9, false);
    }

    TestServer server{{.dev = true}};
    TestPlayer ann{server};
    int64_t room = 0;
    std::optional<SeatClient> seat;
};

TEST(Match, OnlyALawfulSnapshotIsAgreed) {
    const std::pair<const char*, const char*> cases[] = {
        {"BallCount: 1", ""},
        {"BallCount: 4", "out of range"},
        {"StrikeCount: 2", "a pitch counts twice"},
        {"OutCount: 1", "don't add up"},
        {"SafePlayerOrder: {BASE_2: 'STARTTING_HITTER_5'}", "don't add up"},
        {"SafePlayerOrder: {BASE_2: 'STARTTING_HITTER_1'}", "can't be on that base"},
        {"HomeTeamScore: 1", "fielding side's score"},
        {"AwayTeamScore: 1", "differ from the statistics"},
        {"NowInning: 10", "neither the same nor the next"},
        {"IsBottom: true", "the half ends without its outs"},
        {"PvPNowHitterSeq: 5", "not in the line-up"},
    };
    for (const auto& [members, objection] : cases) {
        Solo solo;
        Wait(solo.server, 3);
        solo.seat->Send(Shared(PVP::C2S_InplayReady()));
        auto snapshot = Make<PVP::C2S_PlayDebugInfo>(members);
        const PVP::C2S_PlayDebugInfo honest = solo.seat->Snapshot(9, snapshot.IsBottom, 0);
        snapshot.CheckSnapShotVersion = solo.seat->Notices<PVP::S2C_InplayReady>().at(0)->CheckSnapShotVersion;
        snapshot.AttackTeamUID = honest.AttackTeamUID;
        snapshot.PvPNowPitcherSeq = honest.PvPNowPitcherSeq;
        if (!snapshot.NowInning) snapshot.NowInning = honest.NowInning;
        if (!snapshot.PvPNowHitterSeq) snapshot.PvPNowHitterSeq = honest.PvPNowHitterSeq;
        solo.seat->Send(Shared(snapshot));
        EXPECT_EQ(solo.seat->Notices<PVP::S2C_GameContinueInfo>().size(), *objection ? 1u : 0u) << members;
        EXPECT_NE(solo.server.Game().Matches().Tally().lastRepair.find(objection), std::string::npos) << members;
    }
}

TEST(Match, NoPitchIsOverSoonerThanItCanBeThrown) {
    Solo solo;
    solo.seat->ReportBatter(false, false);
    solo.seat->Send(Shared(PVP::C2S_InplayReady()));
    Wait(solo.server, 2);
    EXPECT_TRUE(solo.seat->Notices<PVP::S2C_InplayReady>().empty());
    Wait(solo.server, 2);
    EXPECT_EQ(solo.seat->Notices<PVP::S2C_InplayReady>().size(), 1u);
}

// Longer than a result is kept for a player who doesn't come for it.
TEST(Match, AResultOutlivesAFullDisk) {
    Solo solo;
    PlayHalf({&*solo.seat}, 9, false);
    solo.seat->ReportWalkOff();
    Database& database = solo.server.Game().Store().Db();
    database.Run("PRAGMA query_only=1");
    solo.seat->Send(Shared(PVP::EndGame()));
    Wait(solo.server, 700);
    EXPECT_TRUE(solo.ann.Stored().runningMatch);
    database.Run("PRAGMA query_only=0");
    EXPECT_TRUE(std::dynamic_pointer_cast<PVP::EndGameAck>(solo.seat->AwaitAnswer()));
    EXPECT_EQ(solo.ann.Stored().match.elo_point, 30);
}

TEST(Match, APauseKeepsThePlayButTheThirdUndonePitchLoses) {
    Solo solo;
    for (const char* delay : {"delay: true", "delay: false"}) solo.seat->Send(Shared(Make<PVP::C2S_Delay>(delay)));
    EXPECT_TRUE(solo.seat->Notices<PVP::S2C_GameContinueInfo>().empty());
    for (int undone = 1; undone <= 3; ++undone) {
        solo.ann.LogInAgain();
        ASSERT_EQ(solo.ann.login.pvp_server_connect_info->game_group_idx, solo.room);
        solo.seat.emplace(solo.server, solo.ann, solo.room, PVP::PVPJoinType::Restart);
        EXPECT_EQ(solo.seat->Notices<PVP::S2C_GameContinueInfo>().at(0)->IsGameEnd, undone == 3);
        solo.seat->Send(Shared(PVP::C2S_InplayReady()));
        Wait(solo.server, 3);
        solo.seat->Send(Shared(PVP::C2S_SelectBallType()));
        solo.server.Step();
    }
    EXPECT_EQ(solo.seat->Ask(PVP::EndGame()).game_result, pe_GameResult::Lose);
}

TEST(Match, AWinUsesOneOfTheSeasonsTrophyBoosts) {
    Solo solo;
    solo.ann.Edit([](Call& call) { call.account.boostedWins = 2; });
    PlayHalf({&*solo.seat}, 9, false);
    solo.seat->ReportWalkOff();
    const PVP::EndGameAck result = solo.seat->Ask(PVP::EndGame());
    EXPECT_EQ(result.elo_point, 30);
    EXPECT_GT(result.trophy_boost_add_elo_point, 0);
    EXPECT_EQ(solo.ann.Stored().match.elo_point, 30 + result.trophy_boost_add_elo_point);
    EXPECT_EQ(solo.ann.Stored().boostedWins, 1);
}

// The last pitch is a ball, which brings the winning run home. It isn't thrown again as he comes back.
TEST(Challenge, WhoHasLostIsBelievedThoughTheWinnerIsAway) {
    Duel duel("FullCount", {.date = DateTime::Of(2026, 12, 3, 12)});
    Situation next{.inning = 9, .balls = 3, .strikes = 2, .outs = 2, .batter = 3, .runners = {{2, 1, 0}}};
    for (const Side batting : BothSides) {
        next.batting = batting;
        Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(next); });
        ChoosePitch(duel.Both());
        if (batting == Visitors)
            for (SeatClient* client : duel.Both()) client->ReportBatter(false, false);
    }
    Throw(*duel.visitor);
    duel.home->link->Close("Cut");
    Wait(duel.server, 3);
    duel.visitor->ReportWalk(true, true);
    PVP::C2S_PlayDebugInfo last = duel.visitor->Snapshot(9, true, 4, 1);
    last.OutCount = 2;
    last.IsEndGame = true;
    duel.visitor->Send(Shared(last));
    duel.visitor->Send(Shared(PVP::EndGame()));
    duel.server.Step();
    duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
    EXPECT_TRUE(duel.home->Notices<PVP::S2C_GameContinueInfo>().back()->IsGameEnd);
}

TEST(Challenge, BeginsWithLoadedBasesAndAnAbsenceCostsALife) {
    TestServer server({.sampleAccounts = true, .date = DateTime::Of(2026, 12, 3, 12)});
    TestPlayer ann(server);
    StoreEventLineup(ann);
    ann.Ask(Make<MatchAdd>("matching_type: 'FullCount'"));
    Wait(server, 6);
    SeatClient seat(server, ann, RoomOf(ann), PVP::PVPJoinType::Restart);
    const auto record = seat.Notices<PVP::S2C_GameContinueInfo>().at(0);
    EXPECT_EQ(record->m_dicSafeInfo.Get(eBASE::BASE_3), eEnterOrder::STARTTING_HITTER_1);
    EXPECT_EQ(record->m_PvPNowHitterSeq, seat.Lineup(false).hitter_player_seqs[3]);
    EXPECT_EQ(seat.match.enemy_team_info->players[0]->Data->player_level, 9);
    seat.link->Close("Cut");
    Wait(server, 119);
    EXPECT_TRUE(ann.Stored().runningMatch);
    Wait(server, 2);
    EXPECT_EQ(ann.Stored().events.modes.at(0).failed_count, 1);
}

// The visitor bets, and the home side may raise. Whoever then spends what he has left still pays what he has promised.
TEST(RankedMatch, BetsMoveGoldFromTheLoserToTheWinner) {
    struct Course {
        bool isRaised;
        std::optional<Side> givesUp;
        int setAside, stake;
    };
    const Course courses[] = {{false, {}, 200, 200},
                              {false, Home, 200, 100},
                              {true, {}, 400, 400},
                              {true, Visitors, 400, 200},
                              {true, Home, 400, 400}};
    for (const Course& course : courses) {
        SCOPED_TRACE(&course - courses);
        Duel duel("VexorLeague");
        const int64_t gold = duel.before.goods.Get(eGoodsType::GOLD);
        duel.visitor->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
        EXPECT_EQ(duel.visitor->Outcome(Make<PVP::EndGame>("giveup_type: 'VexorLeagueGiveup'")), "Bad");
        if (course.isRaised) duel.home->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Raise'")));
        duel.server.Step();
        for (TestPlayer* player : {&duel.ann, &duel.bob}) {
            EXPECT_EQ(player->Holds(eGoodsType::GOLD), gold - course.setAside);
            player->Edit([](Call& call) { call.account.goods.Set(eGoodsType::GOLD, 0); });
        }
        if (!course.givesUp) PlayToWalkOff(duel.Both(), 7);
        SeatClient& ends = course.givesUp == Visitors ? *duel.visitor : *duel.home;
        const PVP::EndGameAck result =
            ends.Ask(Make<PVP::EndGame>("giveup_type: '{0}'", course.givesUp ? "VexorLeagueGiveup" : "None"));
        duel.server.Step();
        TestPlayer &winner = course.givesUp == Home ? duel.bob : duel.ann,
                   &loser = course.givesUp == Home ? duel.ann : duel.bob;
        EXPECT_EQ(result.total_betting_value, 2 * course.stake);
        if (!course.givesUp) EXPECT_EQ(result.capture_rp, course.stake / 2);
        EXPECT_EQ(winner.Holds(eGoodsType::GOLD), course.setAside + course.stake * 9 / 10);
        EXPECT_EQ(loser.Holds(eGoodsType::GOLD), course.setAside - course.stake);
    }
}

// Its gold is nobody's, so it would be made from nothing.
TEST(RankedMatch, TheComputerTakesOneDoublingAndNoneWhileItIsBehind) {
    using enum PVP::eBettingState;
    TestServer server({.dev = true, .sampleAccounts = true});
    for (const bool leads : {false, true}) {
        SCOPED_TRACE(leads ? "the player leads" : "level");
        TestPlayer ann(server, leads ? "ann" : "bob");
        StoreRankedSquad(ann);
        const int64_t gold = ann.Holds(eGoodsType::GOLD);
        ann.Ask(Make<MatchAdd>("matching_type: 'VexorLeague'"));
        ann.Ask(Make<MatchWithAI>("ai_match_pick_home_away: 'Home'"));
        SeatClient seat(server, ann, RoomOf(ann));
        const auto bet = [&] {
            seat.Notices<PVP::S2C_BettingPointNotify>();
            seat.Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
            return seat.Notices<PVP::S2C_BettingPointNotify>().at(0)->betting_state;
        };
        BeginPitch({&seat}, 7, false);
        PlayHalf({&seat}, 7, false);
        if (leads) {
            ThrowAndSwing(seat, seat);
            EXPECT_EQ(bet(), BettingWait);
            seat.ReportBatter(true, true);
            Meet({&seat}, [](const SeatClient& client) { return client.Snapshot(7, true, 1, 1); });
            ChoosePitch({&seat});
        }
        EXPECT_EQ(bet(), leads ? BettingNotEnough : BettingNotEnoughWait);
        EXPECT_EQ(ann.Holds(eGoodsType::GOLD), gold - (leads ? 100 : 200));
        if (leads) continue;
        PlayHalf({&seat}, 7, true);
        EXPECT_EQ(seat.Notices<PVP::S2C_BettingPointNotify>().at(0)->betting_state, BettingWait);
        EXPECT_EQ(bet(), BettingNotEnough);
        EXPECT_EQ(ann.Holds(eGoodsType::GOLD), gold - 200);
    }
}

// The batter may have hit it, and not yet told.
TEST(RankedMatch, NobodyBetsOnAThrownBallThatMayEndTheMatch) {
    const auto keepBack = [](SeatClient&) {};
    for (const auto decide : {Swing, Take, +keepBack}) {
        Duel duel("VexorLeague");
        PlayToLastOut(duel, 7);
        Throw(*duel.visitor);
        decide(*duel.home);
        duel.server.Step();
        const int64_t gold = duel.ann.Holds(eGoodsType::GOLD);
        for (SeatClient* client : duel.Both())
            client->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
        duel.server.Step();
        EXPECT_EQ(duel.ann.Holds(eGoodsType::GOLD), gold);
    }
}

// The visitor leads and has bet. The batter takes or misses the first pitch, or hits. Once the next one walks on,
// nothing has ended.
TEST(RankedMatch, WhoSeesTheLastOutCantGiveUpAtTheOldStake) {
    struct Case {
        void (*decide)(SeatClient&);
        bool goesOn;
        int stake;
        bool pauses = false;
    };
    const auto miss = [](SeatClient& batter) {
        Swing(batter);
        batter.Send(Shared(Make<PVP::C2C_PitchDecision>("eStep: 'CatcherCatch', result: {}")));
        batter.Send(Shared(Make<PVP::C2C_CatcherCatch>("eStep: 'DecisionStrike', bStrike: true")));
    };
    for (const auto& [decide, goesOn, stake, pauses] : {Case{Take, false, 100},
                                                        {miss, false, 100},
                                                        {Swing, false, 200},
                                                        {Swing, true, 100},
                                                        {Swing, false, 200, true}}) {
        Duel duel("VexorLeague");
        PlayToLastOut(duel, 7);
        duel.visitor->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
        Throw(*duel.visitor);
        decide(*duel.home);
        duel.server.Step();
        if (goesOn) duel.visitor->Send(Shared(Make<PVP::C2C_CurrentGameStep>("eStep: 'EnterHitter'")));
        duel.server.Step();
        if (pauses) duel.home->Send(Shared(Make<PVP::C2S_Delay>("delay: true")));
        const PVP::EndGameAck result = duel.home->Ask(Make<PVP::EndGame>("giveup_type: 'VexorLeagueGiveup'"));
        EXPECT_EQ(result.capture_betting_value, -stake);
    }
}

// He hits, or goes before he tells what he calls the pitch. If he pauses, his opponent plays on alone.
TEST(RankedMatch, ABatterWhoGivesUpPaysTheOpenBetIfTheBallMayBringTheLastOut) {
    struct Case {
        int outs, strikes;
        bool hits;
        int stake;
    };
    const Case cases[] = {
        {2, 2, false, 200}, {2, 0, false, 100}, {1, 2, false, 100}, {2, 0, true, 200}, {1, 0, true, 100}};
    for (const auto& [outs, strikes, hits, stake] : cases)
        for (const char* giveup : {"VexorLeagueGiveup", "Giveup"})
            for (const bool pauses : {false, true}) {
                SCOPED_TRACE(
                    Format("{0} outs, {1} strikes, hits: {2}, {3}, pauses: {4}", outs, strikes, hits, giveup, pauses));
                Duel duel("VexorLeague");
                PlayToLastHalf(duel.Both(), 7);
                for (int out = 1; out <= outs; ++out) {
                    for (SeatClient* client : duel.Both()) client->ReportBatter(true, false);
                    BeginPitch(duel.Both(), 9, true, out);
                }
                Situation now{.inning = 9, .batting = Home, .outs = outs, .batter = outs};
                while (now.strikes < strikes) {
                    ++now.strikes;
                    Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(now); });
                    ChoosePitch(duel.Both());
                }
                duel.visitor->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
                Throw(*duel.visitor);
                if (hits) Swing(*duel.home);
                duel.server.Step();
                if (pauses) duel.home->Send(Shared(Make<PVP::C2S_Delay>("delay: true")));
                if (pauses && !hits) Swing(*duel.visitor);
                duel.server.Step();
                const PVP::EndGameAck result = duel.home->Ask(Make<PVP::EndGame>("giveup_type: '{0}'", giveup));
                EXPECT_EQ(result.capture_betting_value, -stake);
            }
}

void PlayOn(Duel& duel, const Situation& now) {  // to the choice of the next pitch
    Meet(duel.Both(), [&](const SeatClient& client) { return client.Snapshot(now); });
    ChoosePitch(duel.Both());
}

// He denies the last out, or pauses before he tells what he calls the pitch. With fewer strikes that one ends nothing.
TEST(RankedMatch, WhoMayHaveLostByABallThatIsThrownAgainCantGiveUpAtTheOldStake) {
    struct Case {
        int strikes;
        bool pauses, playsOn;
        int stake;
    };
    for (const auto& [strikes, pauses, playsOn, stake] : {Case{0, false, false, 200}, Case{0, false, true, 200},
                                                          Case{2, true, false, 200}, Case{0, true, false, 100}}) {
        SCOPED_TRACE(Format("{0} strikes, pauses: {1}, plays on: {2}", strikes, pauses, playsOn));
        Duel duel("VexorLeague");
        PlayToLastOut(duel, 7);
        Situation now{.inning = 9, .batting = Home, .runs = {1, 0}, .outs = 2, .batter = 2};
        while (now.strikes < strikes) {
            ++now.strikes;
            PlayOn(duel, now);
        }
        duel.visitor->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
        Throw(*duel.visitor);
        if (pauses) {
            for (const char* delay : {"delay: true", "delay: false"})
                duel.home->Send(Shared(Make<PVP::C2S_Delay>(delay)));
        } else {
            Swing(*duel.home);
            duel.home->Send(Shared(PVP::C2S_InplayReady()));
        }
        Wait(duel.server, 3);
        ClaimLastOut(*duel.visitor);
        EXPECT_TRUE(std::dynamic_pointer_cast<Network::PacketError>(duel.visitor->AwaitAnswer()));
        if (playsOn) {
            PlayOn(duel, now);
            Throw(*duel.visitor);
            Take(*duel.home);
            ++now.balls;
            PlayOn(duel, now);
        }
        const PVP::EndGameAck result = duel.home->Ask(Make<PVP::EndGame>("giveup_type: 'VexorLeagueGiveup'"));
        EXPECT_EQ(result.capture_betting_value, -stake);
    }
}

TEST(RankedMatch, WhoWasAwayAsTheBallWasHitMayGiveUpAtTheOldStakeBeforeItIsThrownAgain) {
    Duel duel("VexorLeague");
    PlayToLastHalf(duel.Both(), 7);
    duel.home->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
    Throw(*duel.visitor);
    duel.visitor->Send(Shared(Make<PVP::C2S_Delay>("delay: true")));
    duel.server.Step();
    Swing(*duel.home);
    duel.home->ReportWalkOff();
    duel.home->Send(Shared(PVP::EndGame()));
    Wait(duel.server, 3);
    duel.visitor->Send(Shared(Make<PVP::C2S_Delay>("delay: false")));
    EXPECT_TRUE(std::dynamic_pointer_cast<Network::PacketError>(duel.home->AwaitAnswer()));
    const PVP::EndGameAck result = duel.visitor->Ask(Make<PVP::EndGame>("giveup_type: 'VexorLeagueGiveup'"));
    EXPECT_EQ(result.capture_betting_value, -100);
}

// A home run with the bases empty makes up for one run. A walk brings one only with the bases full.
TEST(RankedMatch, AFielderWhoGivesUpPaysTheOpenBetIfTheBallMayWinTheMatch) {
    struct Case {
        bool isTied;
        int runners;
        bool walks;
        int stake;
    };
    for (const auto& [isTied, runners, walks, stake] :
         {Case{true, 0, false, 200}, Case{false, 0, false, 100}, Case{true, 2, true, 100}, Case{true, 3, true, 200}}) {
        SCOPED_TRACE(Format("tied: {0}, {1} runners, walks: {2}", isTied, runners, walks));
        Duel duel("VexorLeague");
        if (isTied) PlayToLastHalf(duel.Both(), 7);
        else PlayToLastOut(duel, 7);
        Situation now{.inning = 9, .batting = Home};
        while (now.batter < runners) {
            for (SeatClient* client : duel.Both()) client->ReportWalk(true, false);
            now.runners = {now.batter++, now.runners[0], now.runners[1]};
            PlayOn(duel, now);
        }
        while (walks && now.balls < Situation::MostBalls) {
            ++now.balls;
            PlayOn(duel, now);
        }
        duel.home->Send(Shared(Make<PVP::C2S_BettingPointRequest>("betting_type: 'Betting'")));
        Throw(*duel.visitor);
        walks ? Take(*duel.home) : Swing(*duel.home);
        duel.server.Step();
        const PVP::EndGameAck result = duel.visitor->Ask(Make<PVP::EndGame>("giveup_type: 'VexorLeagueGiveup'"));
        EXPECT_EQ(result.capture_betting_value, -stake);
    }
}

// Else one person's second account could give him points by the second.
TEST(RankedMatch, WhoGivesUpAtOnceIsWorthPointsOnceADay) {
    Duel duel("VexorLeague");
    const int64_t winner = duel.ann.login.account_idx;
    const auto pointsOfAWin = [&](double secondsPlayed) {
        if (duel.ann.login.account_idx != winner) {
            std::swap(duel.ann, duel.bob);
            std::swap(duel.home, duel.visitor);
        }
        BeginPitch(duel.Both(), 7, false);
        ThrowAndSwing(*duel.home, *duel.visitor);
        Wait(duel.server, secondsPlayed);
        duel.visitor->Ask(Make<PVP::EndGame>("giveup_type: 'VexorLeagueGiveup'"));
        const int points = duel.home->Ask(PVP::EndGame()).capture_rp;
        duel.Begin("VexorLeague");
        return points;
    };
    EXPECT_EQ(pointsOfAWin(1), 50);
    EXPECT_EQ(pointsOfAWin(1), 0);
    EXPECT_EQ(pointsOfAWin(55), 50);
    duel.server.Pass(TimeSpan::Days(1));
    EXPECT_EQ(pointsOfAWin(1), 50);
}

// A client that starts anew in the middle of a match can't count it.
TEST(MatchRecord, TellsWhatSkillsHaveGathered) {
    using enum eSkillCondition;
    using Type = ePitchType;
    TestServer server;
    constexpr int64_t Pitcher = 1, Batter = 2, Runner = 3;
    constexpr int Fast = static_cast<int>(Type::TwoSeam);
    const struct {
        eSkillCondition skill;
        int64_t player;
        std::vector<int> during, afterwards;  // the turn at bat
    } cases[] = {
        {StrikeOutBuff, Pitcher, {5}, {5}},
        {LookingBuff, Batter, {2}, {0}},
        {OneTimeSwing, Batter, {1}, {0}},
        {UpgradeKnuckle, Pitcher, {2 * 8 + 4}, {0}},
        {IncreaseBallspeedAfterBreakingball, Pitcher, {Fast}, {0}},
        {AllRunSpeedUp, Pitcher, {3}, {3}},
        {StealUpAfterHit, Batter, {15, 10}, {15, 10}},
        {StealUpAfterHit, Runner, {0, 0}, {15, 0}},
        {StrikeStrikeoutBallFaul, Pitcher, {1 + 3, 0, 60}, {1 + 3, 0, 60}},
        {StrikeStrikeoutBallFaul, Batter, {0, 2, 60}, {0, 2, 60}},
        {SittingOn, Batter, {}, {}},
    };
    SkillNotes notes;
    const auto expect = [&](bool isDuring) {
        for (const auto& c : cases) {
            MatchPlayer player{.seq = c.player};
            for (const auto* card : Table<PlayerCardTable>().Get_EnableCardList()) {
                const SkillData* skill = Table<SkillTable>().Get_SkillData(card->Skill1);
                if (skill && skill->Condition == c.skill) player.idn = card->CardUID;
            }
            pd_PlayerRecordData thisMatch;
            if (c.player == Pitcher) thisMatch.pStrikeOut = 1;
            if (c.player == Batter) thisMatch.Hits = thisMatch.StealBases = 1;
            std::vector<int> expected = isDuring ? c.during : c.afterwards;
            const auto values = notes.Of(player, thisMatch);
            ASSERT_EQ(values.has_value(), !expected.empty()) << NameOf(c.skill);
            if (!values) continue;
            expected.resize(3);
            EXPECT_EQ(std::vector({values->skill_value1, values->skill_value2, values->skill_value3}), expected)
                << NameOf(c.skill) << " of " << c.player;
        }
    };
    const SkillNotes::Pitch strike{
        .batter = Batter, .pitcher = Pitcher, .inning = 3, .type = Type::Curve, .strikes = 1};
    const SkillNotes::Pitch ball{
        .batter = Batter, .pitcher = Pitcher, .inning = 3, .type = Type::TwoSeam, .armed = true, .balls = 1};
    notes.Add(strike);
    notes.Add(ball);
    expect(true);
    notes.Add(
        {.batter = Batter, .pitcher = Pitcher, .inning = 3, .type = Type::Slider, .swung = true, .endsTurn = true});
    notes.Add({.batter = Runner, .pitcher = Pitcher, .inning = 3, .swung = true, .runsHome = true, .endsTurn = true});
    expect(false);
}

TEST(RankedMatch, AReservedSubstitutionIsGrantedAfterTheMeetingAndOnlyOnce) {
    Duel duel("VexorLeague");
    const auto request = Shared(Make<PVP::C2S_PlayerChangeRequest>("in_player_seq: {0}, out_player_seq: {1}",
                                                                   duel.ann.Stored().ranked.bench.pitcher_seqs.Get(1),
                                                                   duel.home->Lineup(true).slot_player_seqs[0]));
    duel.home->Send(request);
    EXPECT_FALSE(duel.home->Notices<PVP::S2C_PlayerChangeResponse>().at(0)->instant_change_success);
    Meet(duel.Both(), [](const SeatClient& client) { return client.Snapshot(7, false, 0); });
    for (SeatClient* client : duel.Both())
        EXPECT_TRUE(client->Notices<PVP::S2C_PlayerChangeResponse>().at(0)->instant_change_success);
    duel.home->Send(request);
    EXPECT_FALSE(duel.home->Notices<PVP::S2C_PlayerChangeResponse>().at(0)->is_success);
}

TEST(RankedMatch, AnAbsenceCanBeClaimedOnlyByTheRelaysClock) {
    const std::pair<int, pe_GameResult> cases[] = {{30, pe_GameResult::Lose}, {40, pe_GameResult::Win}};
    for (const auto& [seconds, result] : cases) {
        Duel duel("VexorLeague");
        duel.visitor->link->Close("Cut");
        Wait(duel.server, seconds);
        EXPECT_EQ(duel.home->Ask(Make<PVP::EndGame>("giveup_type: 'VexorLeagueTimeout'")).game_result, result);
    }
}

TEST(Match, AClaimThatCrossesTheOpponentsReturnOrHisWinDecidesNothing) {
    for (const bool isRanked : {true, false}) {
        Duel duel(isRanked ? "VexorLeague" : "ClubFriendly");
        const auto claim =
            Make<PVP::EndGame>("giveup_type: '{0}'", isRanked ? "VexorLeagueTimeout" : "OpponentTimeout");
        duel.home->link->Close("Cut");
        Wait(duel.server, 45);
        duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
        EXPECT_EQ(duel.visitor->Outcome(claim), "SyncError");
        EXPECT_TRUE(duel.visitor->Notices<PVP::S2C_GameContinueInfo>().back()->Continue);

        PlayToLastHalf(duel.Both(), isRanked ? 7 : 9);
        ThrowAndSwing(*duel.visitor, *duel.home);
        Wait(duel.server, 3);
        duel.visitor->ReportBatter(true, true);
        duel.home->ReportWalkOff();
        duel.home->Send(Shared(PVP::EndGame()));
        duel.server.Step();
        EXPECT_EQ(duel.visitor->Ask(claim).game_result, pe_GameResult::Lose);
    }
}

// Also if he goes again at once.
TEST(RankedMatch, AClaimThatCrossesTheOpponentsFirstArrivalCostsNothing) {
    for (const bool goesAgain : {false, true}) {
        SCOPED_TRACE(goesAgain);
        TestServer server({.sampleAccounts = true});
        TestPlayer ann(server, "ann"), bob(server, "bob"), slow(server, TestPlayer::NoLogin());
        for (TestPlayer* player : {&ann, &bob}) StoreRankedSquad(*player);
        for (TestPlayer* player : {&ann, &bob}) player->Ask(Make<MatchAdd>("matching_type: 'VexorLeague'"));
        SeatClient quick(server, ann, RoomOf(ann));
        TakeSeat(slow, bob, RoomOf(bob));
        Wait(server, 60);
        slow.Send(Shared(PVP::C2S_ReadyGame()));
        if (goesAgain) slow.Send(Shared(Make<PVP::C2S_Delay>("delay: true")));
        server.Step();
        EXPECT_EQ(quick.Outcome(Make<PVP::EndGame>("giveup_type: 'VexorLeagueTimeout'")), "SyncError");
        EXPECT_TRUE(quick.Notices<PVP::S2C_GameContinueInfo>().back()->Continue);
    }
}

// As when the server's own line fails.
TEST(RankedMatch, NobodyLosesByTheTimeForWhichBothWereAway) {
    Duel duel("VexorLeague");
    BeginPitch(duel.Both(), 7, false);
    const auto isOver = [&] {
        return duel.server.Game().Matches().FindRoom(duel.room)->CurrentPhase() == Room::Phase::Over;
    };
    for (SeatClient* client : duel.Both()) client->link->Close("Cut");
    Wait(duel.server, 70);
    duel.home.emplace(duel.server, duel.ann, duel.room, PVP::PVPJoinType::Reconnect);
    Wait(duel.server, 50);
    EXPECT_FALSE(isOver());
    EXPECT_LT(duel.home->Notices<PVP::S2C_PlayerDelayGame>().at(0)->current_delay_ms, 2000);
    Wait(duel.server, 15);
    EXPECT_TRUE(isOver());
}

TEST(RankedMatch, ARestartOfTheServerReturnsTheStakesOnce) {
    const TemporaryFolder folder;
    Duel duel("VexorLeague", {.database = ServerOptions::DatabaseIn(folder.path)});
    const int64_t gold = duel.before.goods.Get(eGoodsType::GOLD);
    EXPECT_EQ(duel.ann.Holds(eGoodsType::GOLD), gold - 100);
    for (int restarts = 0; restarts < 2; ++restarts) {
        duel.server.Restart();
        duel.ann.LogInAgain();
        EXPECT_FALSE(duel.ann.login.pvp_server_connect_info);
        EXPECT_EQ(duel.ann.Holds(eGoodsType::GOLD), gold);
    }
}

}  // namespace
}  // namespace Server
