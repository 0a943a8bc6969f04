#include "tests/Script/Peer/RelayMatch.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Action/RunnerPass.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/Gauge/PitchGauge.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXFrameReplayKXT.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Peer/Roles.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/Effects/BallEffects.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/CorexPlatform.h"
#include "Script/Platform/Analytics/QUPellarkPlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Session/ServerInfo.h"
#include "engine/base/Secrets.h"
#include "server/Account.h"
#include "server/GameServer.h"
#include "server/ServerRules.h"
#include "server/Transaction.h"

using namespace Tcp::PVP;
using enum eGameStep;
using Compare = RelayMatch::Compare;

namespace {

constexpr eGameMode Friendly = eGameMode::ClubFriendly, Challenge = eGameMode::FullCount,
                    Ranked = eGameMode::VexorLeague;

// Starts the services that hear of a match, with the player's consent.
void ListenToReports(RelayClient& client) {
    client.Do([] {
        Platform::PlatformManager& services = *Platform::PlatformManager::Instance();
        services.AddPlatform("engine", std::make_unique<Platform::CorexPlatform>(), true);
        services.GetPlatform<Platform::CorexPlatform>()->StartDataCollection(true);
        services.AddPlatform("partner", std::make_unique<Platform::QUPellarkPlatform>(), true);
        Platform::Analytics::SetUser("member");
    });
}
std::vector<std::string> Reports(RelayClient& client, std::string_view event) {
    return client.Do([&] {
        std::vector<std::string> reports;
        for (const auto& entry : Platform::AnalyticsSink::Instance().Entries())
            if (entry.name == event) reports.push_back(entry.json);
        return reports;
    });
}

struct Match : RelayMatch {
    explicit Match(Setup setup) : RelayMatch(TestContent(), setup) {
        ListenToReports(Client(0));
        Search();
    }

    bool UntilStep(int index, eGameStep step) {
        return Until([&] { return Client(index).seen.step == step || Client(index).IsIdle(); }, 3600) &&
               Client(index).HasMatch();
    }
    void ExpectEnd(Compare compare = Compare::Records) {
        EXPECT_TRUE(PlayToLobby()) << LastMessages();
        EXPECT_EQ(Faults(compare), "");
    }
    void ExpectNoRepair() { EXPECT_EQ(repairs, std::vector<std::string>()); }
    std::optional<pe_GameResult> Result(int index) {
        const auto& result = Client(index).seen.result;
        return result ? std::optional(result->game_result) : std::nullopt;
    }
    void ExpectMirroredResults() {
        using enum pe_GameResult;
        ASSERT_TRUE(Result(0) && Result(1));
        const std::set results{*Result(0), *Result(1)};
        EXPECT_TRUE(results == std::set({Win, Lose}) || results == std::set({Draw}));
    }
    void Give(int index, eCtrlOrder order) {
        EXPECT_TRUE(Client(index).Do([=] { return Single::ActorCtrl()->Port().Give({.eOrder = order}); }));
    }
    int64_t Gold() {  // of all players, with what they have at stake
        int64_t gold = 0;
        for (int i = 0; i < Players(); ++i) {
            const Server::Account account = Stored(i);
            gold += account.goods.Get(eGoodsType::GOLD) + (account.runningMatch ? account.runningMatch->stake : 0);
        }
        return gold;
    }
};

// Both play with this card in these places of the line-up.
void SearchWith(RelayMatch& match, int card, std::initializer_list<size_t> slots) {
    for (int i : {0, 1}) {
        match.server.Game().Transact([&](Server::Transaction& transaction) {
            Server::Account& account = transaction.Open(match.Client(i).Account())->account;
            for (const size_t slot : slots) {
                const int64_t seq = account.SelectedLineup().slot_player_seqs[slot];
                std::ranges::find(account.cards, seq, &Server::OwnedCard::seq)->idn = card;
            }
        });
        match.Restart(i);
    }
    ASSERT_TRUE(match.Until([&] { return match.Client(0).IsIdle() && match.Client(1).IsIdle(); }, 30));
    match.Search();
}

// ---- whole matches

class EachMode : public testing::TestWithParam<eGameMode> {};
INSTANTIATE_TEST_SUITE_P(OverTheRelay, EachMode, testing::Values(eGameMode::PvP, Friendly, Challenge, Ranked),
                         [](const auto& mode) { return std::string(NameOf(mode.param)); });

TEST_P(EachMode, TwoClientsAgreeBeforeEveryPitchAndAtTheEnd) {
    uint64_t seed = 0;
    for (const LinkQuality& link : {PerfectLink, UsualLink, BadLink}) {
        SCOPED_TRACE(Format("delay {0}", link.delay));
        Match match({.mode = GetParam(), .seed = ++seed, .link = link});
        match.ExpectEnd();
        match.ExpectMirroredResults();
        EXPECT_EQ(match.Tally().records, 0) << match.Tally().lastRepair;
        EXPECT_NE(match.Client(0).seen.finalState, "");
    }
}

TEST(OverTheRelay, APlayerAloneMeetsTheComputerTwiceInARow) {
    for (eGameMode mode : {eGameMode::PvP, Challenge, Ranked}) {
        SCOPED_TRACE(NameOf(mode));
        Match match({.mode = mode, .players = 1});
        match.ExpectEnd();
        const auto first = match.Client(0).seen.result;
        match.Search();
        match.ExpectEnd();
        match.ExpectNoRepair();
        ASSERT_TRUE(first && match.Client(0).seen.result);
        EXPECT_NE(match.Client(0).seen.result->group_idx, first->group_idx);
        EXPECT_FALSE(match.Stored(0).runningMatch);
    }
}

TEST(OverTheRelay, TheComputersBattersSwingAlsoInRankedMatches) {
    Match match({.mode = Ranked, .players = 1});
    std::set<int> pitches, swings;  // by the visit of the step
    match.Client(0).meddle = [&] {
        const KXGameStepManager& steps = *Single::GameStep();
        if (Single::Engine()->IsAttackToUser() || !steps.IsCurrentStep(Pitching)) return;
        pitches.insert(steps.GetVisit());
        if (Single::Engine()->GetActionToNowHitter()->IsDoSwing()) swings.insert(steps.GetVisit());
    };
    match.ExpectEnd();
    EXPECT_GT(swings.size() * 4, pitches.size());
}

TEST(OverTheRelay, AStolenBaseIsCreditedAlsoIfTheSameBatterGoesOn) {
    Match match({.seed = 8, .link = PerfectLink});
    for (int i : {0, 1}) match.Client(i).bot.habits = {.takes = 1, .steals = 1};
    std::set<int> safePlays;  // by the visit of the step
    int credited = 0;
    match.Client(0).meddle = [&] {
        const KXGameStepManager& steps = *Single::GameStep();
        const KXGameEngineKXT& engine = *Single::Engine();
        credited = engine.GetTeamToAway()->Info()->iTotalSteals + engine.GetTeamToHome()->Info()->iTotalSteals;
        if (!steps.IsCurrentStep(StealPlay)) return;
        if (Single::Judge()->m_iRunnerOutToAllCount == 0) {
            safePlays.insert(steps.GetVisit());
        } else {
            safePlays.erase(steps.GetVisit());
        }
    };
    match.ExpectEnd();
    EXPECT_GT(safePlays.size(), 2);
    EXPECT_GE(credited, ToInt(safePlays.size()));
}

TEST(OverTheRelay, ThePitchIsThrownForAPlayerWhoLetsHisTimeRunOut) {
    for (ePitchGauge gauge : {ePitchGauge::CircleSpeed, ePitchGauge::Circle, ePitchGauge::Simple}) {
        SCOPED_TRACE(NameOf(gauge));
        Match match({});
        int wildPitches = 0;
        for (int i : {0, 1}) {
            match.Client(i).bot.habits.pitches = false;
            match.Client(i).meddle = [&] {
                if (Single::Engine()->IsAttackToUser()) return;
                if (Single::StrikeZone()->GetPitchGauge() != gauge) Single::ActorCtrl()->Port().SelectGauge(gauge);
                wildPitches += Single::GameStep()->IsCurrentStep(Pitching) &&
                               Single::Engine()->GetActionToPitcher()->m_pPitchInfo.IsErrorOrMistake();
            };
        }
        ASSERT_TRUE(match.UntilStep(0, SelectBallType));
        EXPECT_TRUE(match.Until([&] { return match.Client(0).seen.step == Pitching; }, 15));
        match.ExpectEnd();
        match.ExpectNoRepair();
        EXPECT_EQ(wildPitches, 0);
    }
}

TEST(OverTheRelay, NothingThatRestlessPlayersPressStopsTheMatch) {
    for (eGameMode mode : {eGameMode::PvP, Ranked}) {
        for (const LinkQuality& link : {PerfectLink, UsualLink}) {
            SCOPED_TRACE(Format("{0}, delay {1}", NameOf(mode), link.delay));
            Match match({.mode = mode, .seed = 3, .link = link});
            for (int i : {0, 1}) match.Client(i).bot.habits = RestlessHabits;
            match.ExpectEnd();
            match.ExpectNoRepair();
        }
    }
}

// He presses it in the very tick in which his client tells the other one that he has taken the pitch.
TEST(OverTheRelay, ASwingAtAWildPitchThatHasGotAwayCountsOnNeitherClient) {
    Match match({});
    for (int i : {0, 1}) {
        match.Client(i).bot.habits = {.takes = 1, .bunts = 0};
        match.Client(i).meddle = [] {
            const KXGameState& state = *Single::GameState();
            const KXJudge& judge = *Single::Judge();
            KXHardKXT::Instance()->m_bIsErrorPitching = state.m_iOutCount != 1 && state.GetTotalScoreToAttack() < 3;
            if (Single::GameStep()->IsCurrentStep(Pitching) && (judge.m_bIsBall || judge.m_bIsStrike))
                Single::ActorCtrl()->Port().Swing(true);
        };
    }
    match.ExpectEnd();
    match.ExpectNoRepair();
    EXPECT_GT(match.Client(0).seen.steps[ErrorPlay], 0);
}

// A swing ends a batter's row of taken pitches, on both clients or on neither. These batters hit harder with each.
TEST(OverTheRelay, APracticeSwingThatCrossesAnotherEventCountsAlikeOnBothClients) {
    constexpr int Patient = 10072;
    for (const eGameStep step : {SelectBallType, CatcherCatch}) {  // it crosses a pick-off, or the call
        SCOPED_TRACE(NameOf(step));
        RelayMatch match(TestContent(), {.link = {.delay = 0.4}});
        SearchWith(match, Patient, {2, 3, 4, 5, 6, 7, 8});
        for (int i : {0, 1}) {
            match.Client(i).bot.habits = {.takes = 1, .bunts = 0, .walks = 0};
            match.Client(i).meddle = [step] {
                if (Single::GameStep()->IsCurrentStep(step)) Single::ActorCtrl()->Port().Swing(true);
            };
        }
        EXPECT_TRUE(match.PlayToLobby()) << match.LastMessages();
        EXPECT_EQ(match.Faults(), "");
    }
}

// Else the other game would stand still, and its player would seem to hold up the match.
TEST(OverTheRelay, AFalseAnnouncementOfAStepHoldsNothingBack) {
    static constexpr std::pair<eGameStep, eGameStep> Cases[] = {
        {Pitching, EndGameReward},     // a step that never comes
        {SelectBallType, InPlayEnd}};  // the end of a throw to a base, before the ball has left the pitcher's hand
    for (const auto& [step, announced] : Cases) {
        SCOPED_TRACE(NameOf(announced));
        Match match({});
        match.Client(0).bot.habits = {.takes = 2, .steals = 0, .pickOffs = 0, .walks = 0};
        match.Client(1).bot.habits.pickOffs = 2;
        match.Client(0).meddle = [&] {
            if (Single::GameStep()->IsCurrentStep(step)) KXPvPMgr::Instance()->SendCurrentStep(announced);
        };
        match.ExpectEnd();
        match.ExpectNoRepair();
        EXPECT_GT(match.Client(1).seen.steps[CheckPlay], 0);
    }
}

// The ball leaves a trail of his colour on both screens. The pitcher's choice counts on the batter's.
TEST(OverTheRelay, BothClientsKnowWhoGoesAllOut) {
    for (const bool isBatter : {true, false}) {
        SCOPED_TRACE(isBatter ? "the batter" : "the pitcher");
        Match match({.seed = 2});
        for (int i : {0, 1}) {
            match.Client(i).bot.habits = {.takes = 0, .mistimes = 0, .bunts = 0};
            match.Client(i).meddle = [isBatter] {
                const KXActionHitter* batter = Single::Engine()->GetActionToNowHitter(false);
                const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
                KXCtrlPort& port = Single::ActorCtrl()->Port();
                if (isBatter && Single::Engine()->IsAttackToUser() && batter && batter->m_iHitterPower == Power::Kept)
                    port.HitterPower();
                if (!isBatter && pitcher && pitcher->m_iPitchingPower == Power::Kept) port.PitcherPower();
            };
        }
        const auto isInPlay = [&] {
            return match.Client(0).seen.step == HitsPlay && match.Client(1).seen.step == HitsPlay;
        };
        ASSERT_TRUE(match.Until(isInPlay, 600));
        for (int i : {0, 1})
            EXPECT_EQ(match.Client(i).Do([] { return BallEffects::GetTrail(*Single::Engine()->GetCurrentBall()); }),
                      isBatter ? "Fx_Blue" : "Fx_Red");
    }
}

// The stance outlasts a pitch, but each client begins the next one without it.
TEST(OverTheRelay, WhoBuntsShowsItBeforeEachPitch) {
    for (const eHitterControl way : {eHitterControl::Bunt, eHitterControl::BuntDetail}) {
        SCOPED_TRACE(NameOf(way));
        Match match({});
        RelayClient &batter = match.Client(match.Batting()), &fielder = match.Client(1 - match.Batting());
        batter.player = [way] {
            KXCtrlPort& port = Single::ActorCtrl()->Port();
            if (Single::GameState()->m_eBuntState != eHitterCtrlState::Select) port.HitterControl(way);
            port.MoveBat({1, 0});  // the ball goes foul
        };
        fielder.bot.habits = {.pickOffs = 0, .walks = 0};
        const KXActionHitter* last = nullptr;
        int visit = 0, furtherPitches = 0;
        fielder.meddle = [&] {
            const KXGameStepManager& steps = *Single::GameStep();
            if (!steps.IsCurrentStep(StartPitch) || std::exchange(visit, steps.GetVisit()) == steps.GetVisit()) return;
            const KXActionHitter* now = Single::Engine()->GetActionToNowHitter();
            EXPECT_TRUE(now->IsBuntting());
            furtherPitches += std::exchange(last, now) == now;
        };
        EXPECT_TRUE(match.Until([&] { return furtherPitches == 2 || fielder.seen.step == ChangeInning; }, 3600));
        EXPECT_EQ(furtherPitches, 2);
    }
}

// Each of these matches once ended a play differently on the two clients.
TEST(OverTheRelay, LateMessagesChangeNobodysRecord) {
    struct Case {
        const char* name;
        eGameMode mode;
        uint64_t seed;
        LinkQuality link;
        RelayBot::Habits habits = {};
    };
    const Case cases[] = {
        {"a force out that crosses the runner's arrival", eGameMode::PvP, 6, BadLink},
        {"a pinch hitter whose skill is drawn", Ranked, 79, BadLink},
        {"a fielder who dives on one client only", eGameMode::PvP, 5073, PerfectLink},
        {"a runner sent back in his last strides to home", eGameMode::PvP, 8149, UsualLink},
        {"a tag that crosses the arrival of the runner in front", Friendly, 8105, BadLink},
        {"a tag on a runner who has left the base that he reached", Friendly, 5006, BadLink},
        {"a walk that crosses the report of its run", Challenge, 21114, BadLink},
        {"a pick-off whose catch is reported before the throw begins", Ranked, 57020, BadLink},
        {"a throw for which the fielder reaches in vain on one client", Ranked, 118102, BadLink},
        {"a run that counts while the runner turns before the plate", eGameMode::PvP, 3500026, UsualLink},
        {"a tag on a runner who turns back beside a base", Friendly, 1050, PerfectLink, HastyHabits},
        {"a wild throw without which the batter would be out", eGameMode::PvP, 7000803, PerfectLink, HastyHabits},
        {"a wild throw that is reported after the play", eGameMode::PvP, 7000373, BadLink, HastyHabits},
        {"a tag that crosses the thief's arrival", Friendly, 7000085, BadLink, HastyHabits},
        {"a stolen run that ends the match", Challenge, 7000182, PerfectLink, HastyHabits},
        {"a hit that ends the match before the batter is on first", Friendly, 7000191, PerfectLink, HastyHabits},
        {"a winning run that is reported when its runner has left", eGameMode::PvP, 9011126, BadLink, HastyHabits},
        {"a winning run on a pick-off while a throw is in the air", Ranked, 9013061, BadLink, HastyHabits},
        {"a bunt that makes the third out", Friendly, 7000129, UsualLink, HastyHabits},
        {"a batter who reaches a base while the third out is called elsewhere", Challenge, 2078, BadLink, HastyHabits},
        {"an out just before the winning run", Challenge, 71395, UsualLink, HastyHabits},
        {"a throw that its receiver has already missed on one client", eGameMode::PvP, 33000191, BadLink, HastyHabits},
    };
    for (const auto& [name, mode, seed, link, habits] : cases) {
        SCOPED_TRACE(name);
        Match match({.mode = mode, .seed = seed, .link = link});
        for (int i : {0, 1}) match.Client(i).bot.habits = habits;
        match.ExpectEnd();
        match.ExpectNoRepair();
    }
}

// Until the other client's plan of the play comes, this one goes by its own. Whom that lets feign a catch may be the
// one who makes it, and the ball must not jump into his glove.
TEST(OverTheRelay, WhoSeemedOnlyToFeignACatchGoesForTheBall) {
    Match match({});
    int catches = 0;
    float farthest = 0;  // metres that a batted ball has moved in the tick of its catch
    for (int i : {0, 1})
        match.Client(i).meddle = [&, before = std::optional<Vec3>()]() mutable {
            const KXBall* ball = Single::Engine()->GetCurrentBall();
            if (!ball || !Roles::PeerFields() || !Single::GameStep()->IsCurrentStep(HitsPlay)) return before.reset();
            if (!Single::GameState()->PvPCatchInfo)
                KXUtil::ForEachToDefender([](KXActionDefender* fielder) { fielder->m_bFakeCatch = true; });
            const Vec3 now = ball->GetPositionToWorld();
            if (!ball->IsAttach() && !ball->IsState(eBallState::HitToFly)) return before.reset();
            if (!ball->IsAttach()) return void(before = now);
            if (before) ++catches, farthest = std::max(farthest, Distance(*before, now));
            before.reset();
        };
    match.ExpectEnd();
    EXPECT_GT(catches, 0);
    EXPECT_LT(farthest, 5);
}

// Else the fielding client shows him going back. If it then tags him out, it still credits the runners who stole with
// him, and the batting client doesn't.
TEST(OverTheRelay, AStealThatCrossesAPickOffBeginsWithTheThrowOnBothClients) {
    Match match({});
    for (int i : {0, 1}) match.Client(i).bot.habits.walks = 1;
    ASSERT_TRUE(match.UntilStep(0, IntentionFourBall));
    for (int i : {0, 1}) match.Client(i).player = [] {};
    RelayClient &batter = match.Client(match.Batting()), &fielder = match.Client(1 - match.Batting());
    ASSERT_TRUE(match.Until([&] { return batter.seen.step == SelectBallType && fielder.seen.step == SelectBallType; }));
    const auto runner = [] { return Single::GameState()->GetActionToMainSafeBase(eBASE::BASE_1); };
    EXPECT_TRUE(fielder.Do([=] { return Single::ActorCtrl()->Port().PickOff(runner()->Info()->eOrderID); }));
    EXPECT_TRUE(batter.Do([=] { return Single::ActorCtrl()->Port().Steal(runner()->Info()->eOrderID); }));
    ASSERT_TRUE(match.Until([&] { return fielder.Do([=] { return runner()->IsStateToRunning(); }); }, 5));
    EXPECT_TRUE(fielder.Do([=] { return runner()->IsFrontRun(); }));
}

// ---- each kind of play

struct Play {
    const char* name;
    eGameMode mode;
    std::vector<eGameStep> steps;  // that it is played in
    RelayBot::Habits habits = {};
    std::vector<bool DevSwitches::*> switches = {};
};
void PrintTo(const Play& play, std::ostream* out) { *out << play.name; }
const Play Plays[] = {
    {"Steal", eGameMode::PvP, {StealPlay}, {.takes = 2, .steals = 1}},
    {"PickOffCrossingASteal", eGameMode::PvP, {CheckPlay, StealPlay}, {.steals = 1, .pickOffs = 2}},
    {"Bunt", eGameMode::PvP, {HitsPlay}, {.bunts = 1}},
    {"FoulFly", eGameMode::PvP, {FoulPlay}, {}, {&DevSwitches::m_fbIsFoulFly}},
    {"WildPitch", eGameMode::PvP, {ErrorPlay}, {.takes = 2}, {&DevSwitches::m_bIsErrorPitching}},
    {"HitBatterWithTheBasesLoaded",
     Challenge,
     {DeadBallPlay},
     {.takes = 2},
     {&DevSwitches::m_bIsErrorPitching, &DevSwitches::m_bIsDeadBallPitching}},
    {"ChosenWalkWithTheBasesLoaded", Challenge, {IntentionFourBall}, {.walks = 1}},
    {"WildThrow", eGameMode::PvP, {HitsPlay}, {.sendsRunners = 20}, {&DevSwitches::m_bThrowError}},
    {"HomeRun", eGameMode::PvP, {HomeRunAction}, {.takes = 0, .mistimes = 0, .bunts = 0}},
    {"Substitution", Ranked, {ChangeEvent}, {.bets = 1, .substitutes = 1}},
    {"PitchingChange", Ranked, {ChangeEvent}, {.substitutes = 1, .relieves = 1}},
};

class EachPlay : public testing::TestWithParam<Play> {};
INSTANTIATE_TEST_SUITE_P(OverTheRelay, EachPlay, testing::ValuesIn(Plays),
                         [](const auto& play) { return std::string(play.param.name); });

// Matches are played until the play has come up with the delay on each of the two directions.
TEST_P(EachPlay, CrossesTheLink) {
    constexpr uint64_t MostMatches = 20;
    const Play& play = GetParam();
    int late = 0;
    for (uint64_t seed = 1; seed <= MostMatches && late < 2 && !HasFailure(); ++seed) {
        SCOPED_TRACE(Format("seed {0}", seed));
        Match match({.mode = play.mode, .seed = seed, .link = PerfectLink});
        match.Host(late).up.delay = 0.15;
        for (int i : {0, 1}) {
            match.Client(i).bot.habits = play.habits;
            match.Client(i).meddle = [&] {
                // Not all the time, or no half and no play would ever end.
                const bool isOn = Single::GameStep()->m_iCallCnt < 150 && Single::GameState()->m_iOutCount != 1 &&
                                  Single::GameState()->GetTotalScoreToAttack() < 3;
                for (const auto setting : play.switches) KXHardKXT::Instance()->*setting = isOn;
            };
        }
        match.ExpectEnd();
        match.ExpectNoRepair();
        late += std::ranges::all_of(play.steps, [&](eGameStep step) { return match.Client(0).seen.steps[step] > 0; });
    }
    EXPECT_EQ(late, 2);
}

// If this fails since an entrance or another scene has become longer, raise SceneSeconds.
TEST(OverTheRelay, WhoWatchesEverySceneIsNeverLate) {
    for (eGameMode mode : {eGameMode::PvP, Ranked}) {
        SCOPED_TRACE(NameOf(mode));
        const auto allowNoDelay = [](Server::ServerRules& rules) { rules.PatienceSeconds = 0; };
        Match match({.mode = mode, .seed = 2, .link = PerfectLink, .adjustRules = allowNoDelay});
        match.Client(0).bot.habits = UnhurriedHabits;
        for (int i : {0, 1}) {  // only after a call does one player alone owe the next step
            RelayBot::Habits& habits = match.Client(i).bot.habits;
            habits.takes = 1;
            habits.bunts = habits.steals = habits.pickOffs = habits.walks = 0;
        }
        match.ExpectEnd();
        match.ExpectNoRepair();
    }
}

// ---- a player drops out

TEST(OverTheRelay, APlayerWhoseLinkIsCutComesBackIntoTheMatch) {
    Match match({.seed = 4});
    RelayClient::Seen& seen = match.Client(0).seen;
    ASSERT_TRUE(match.Until([&] { return seen.meetings.size() > 2 && seen.step == Pitching; }));
    match.Suffer(Mishap::Cut, 0, 0);
    match.ExpectEnd(Compare::Situations);
    match.ExpectNoRepair();
    match.ExpectMirroredResults();
    EXPECT_EQ(seen.steps[TimeOutWait], 1);
}

// The second client is started anew. Before each pitch from then on, a skill is worth the same to both.
void RestartAndCompare(RelayMatch& match, float (*worth)()) {
    match.Suffer(Mishap::Kill, 1, 3);
    std::map<int64_t, float> seen[2];  // by each client, by meeting
    for (int i : {0, 1})
        match.Client(i).meddle = [&, i] {
            const auto& meetings = match.Client(i).seen.meetings;
            if (!meetings.empty() && Single::GameStep()->IsCurrentStep(StartPitch))
                seen[i][meetings.rbegin()->first] = worth();
        };
    EXPECT_TRUE(match.PlayToLobby());
    EXPECT_GT(seen[1].size(), 2u);
    for (const auto& [meeting, value] : seen[1]) EXPECT_EQ(seen[0][meeting], value) << meeting;
}

TEST(OverTheRelay, AClientThatStartsAnewKnowsWhatSkillsHaveGathered) {
    constexpr int Pitcher = 10077;  // the more strikes he has thrown, the faster he throws
    RelayMatch match(TestContent(), {.seed = 3});
    SearchWith(match, Pitcher, {0});
    ASSERT_TRUE(match.Until([&] { return match.Client(1).seen.meetings.size() > 4; }));
    RestartAndCompare(match, [] { return Single::Engine()->GetActorToPitcher()->Info()->ViewVelocity(); });
}

std::vector<const KXPlayerInfo*> Runners() {
    std::vector<const KXPlayerInfo*> runners;
    for (const eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        if (const KXActionHitter* runner = Single::GameState()->GetActionToMainSafeBase(base))
            runners.push_back(runner->Info());
    return runners;
}

TEST(OverTheRelay, AClientThatStartsAnewKnowsWhatARunnersSkillHasDrawnAtBat) {
    constexpr int Dreamer = 10078;  // one of his trances makes him faster
    const auto runsFast = [](const KXPlayerInfo* runner) {
        return runner->SkillRecordInfo.iTypeTrance == KXSkillRecordInfo::TranceType::WOLF;
    };
    RelayMatch match(TestContent(), {.seed = 3});
    SearchWith(match, Dreamer, {2, 3, 4, 5, 6, 7, 8});
    ASSERT_TRUE(match.Until([&] {
        RelayClient& client = match.Client(0);
        return client.HasMatch() && !client.seen.meetings.empty() && client.seen.step == StartPitch &&
               client.Do([&] { return std::ranges::any_of(Runners(), runsFast); });
    }));
    RestartAndCompare(match, [] {
        float sum = 0;
        for (const KXPlayerInfo* runner : Runners()) sum += runner->ViewRunSpeed();
        return sum;
    });
}

TEST(OverTheRelay, AStealCountsForTheRunnersSkillThoughHisClientEndsBeforeTheNextPitch) {
    constexpr int Thief = 10090;  // after a steal he hits harder
    constexpr std::pair<eGameMode, double> Cases[] = {
        {eGameMode::PvP, 0}, {Ranked, 0}, {Friendly, 0.1}};  // seconds after the steal
    const auto power = [] {
        float sum = 0;
        for (const KXTeam* team : {Single::Engine()->GetTeamToAway(), Single::Engine()->GetTeamToHome()})
            for (const auto& [orderID, actor] : team->m_dicActorToEnter)
                sum += actor->Info()->GetStealingSkillHitPower();
        return sum;
    };
    for (const auto& [mode, seconds] : Cases) {
        SCOPED_TRACE(NameOf(mode));
        RelayMatch match(TestContent(), {.mode = mode, .seed = 3});
        SearchWith(match, Thief, {2, 3, 4, 5, 6, 7, 8});
        for (int i : {0, 1})
            match.Client(i).bot.habits = {
                .takes = 1, .bunts = 0, .steals = 1, .pickOffs = 0, .walks = 0, .bets = 0, .substitutes = 0};
        ASSERT_TRUE(match.Until([&] {
            RelayClient& fielder = match.Client(0);
            return fielder.HasMatch() && !fielder.seen.meetings.empty() && match.Batting() == 1 &&
                   fielder.Do(power) > 0;
        }));
        match.Wait(seconds);
        RestartAndCompare(match, power);
    }
}

TEST(OverTheRelay, ALastOutCountsForThePitcherThoughHisClientEndsAsTheSidesChange) {
    Match match({.seed = 3});
    for (int i : {0, 1}) match.Client(i).bot.habits = {.takes = 1, .steals = 0, .pickOffs = 0, .walks = 0};
    ASSERT_TRUE(match.UntilStep(0, StartPitch));
    const int pitching = 1 - match.Batting();
    const auto battersNotFaced = [&] {  // by the cards' statistics
        int difference = 0;
        for (const Server::OwnedCard& card : match.Stored(pitching).cards) difference -= card.statistics.pBattersFaces;
        for (const Server::OwnedCard& card : match.Stored(1 - pitching).cards)
            difference += card.statistics.PlateAppearances;
        return difference;
    };
    const int before = battersNotFaced();
    for (eGameStep step : {ChangeTurns, eGameStep::EnterHitter}) ASSERT_TRUE(match.UntilStep(1 - pitching, step));
    match.Suffer(Mishap::Kill, pitching, 3);
    match.ExpectEnd(Compare::Situations);
    EXPECT_EQ(battersNotFaced(), before);
}

TEST(OverTheRelay, AnEndThatIsLostWithTheLinkIsPlayedAgain) {
    for (eGameMode mode : {eGameMode::PvP, Challenge}) {
        SCOPED_TRACE(NameOf(mode));
        Match match({.mode = mode, .players = 1, .link = BadLink});
        RelayClient::Seen& seen = match.Client(0).seen;
        ASSERT_TRUE(match.UntilStep(0, eGameStep::EndGame));
        const int pitches = seen.steps[SelectBallType];
        match.Suffer(Mishap::Cut, 0, 1);  // with the request for the result on its way
        match.ExpectEnd();
        match.ExpectNoRepair();
        EXPECT_GT(seen.steps[SelectBallType], pitches);
    }
}

TEST(OverTheRelay, AFriendlyMatchThatEndsEarlyEndsThoughTheLinkIsCut) {
    for (bool isLeft : {false, true}) {
        SCOPED_TRACE(isLeft ? "the opponent is away" : "the opponent gives up");
        Match match({.mode = Friendly});
        ASSERT_TRUE(match.UntilStep(0, HitsPlay));
        if (isLeft) {
            match.Suffer(Mishap::Gone, 1, 0);
            const auto mayLeave = [] { return KXPvPMgr::Instance()->Facts.opponentAway.has_value(); };
            ASSERT_TRUE(match.Until([&] { return match.Client(0).Do(mayLeave); }));
            match.Give(0, eCtrlOrder::ClaimWin);
        } else {
            match.Client(0).confirmsPopups = false;
            match.Give(1, eCtrlOrder::GiveUp);
            ASSERT_TRUE(match.Until([&] { return match.Client(0).HasPopup(); }));
        }
        match.Suffer(Mishap::Cut, 0, 1);
        match.ExpectEnd(Compare::Meetings);
    }
}

TEST(OverTheRelay, AFriendlyMatchGoesOnWithAnOpponentWhoReturnsAsHeIsLeft) {
    Match match({.mode = Friendly});
    for (int i : {0, 1}) match.Client(i).bot.habits.pitches = false;
    ASSERT_TRUE(match.UntilStep(0, SelectBallType));
    match.Client(1).confirmsPopups = false;
    match.Host(1).Cut();
    const auto mayLeave = [] { return KXPvPMgr::Instance()->Facts.opponentAway.has_value(); };
    ASSERT_TRUE(match.Until([&] { return match.Client(0).Do(mayLeave); }));
    match.Host(0).up.delay = 2;
    match.Give(0, eCtrlOrder::ClaimWin);
    match.Client(1).confirmsPopups = true;
    match.Wait(2);
    match.Host(0).up.delay = 0;
    match.ExpectEnd(Compare::Situations);
    match.ExpectNoRepair();
    EXPECT_NE(match.Result(0), pe_GameResult::Draw);  // as it would be if it had ended there
}

TEST(OverTheRelay, ARunIsCountedThoughTheClientThatReportsItDropsOut) {
    Match match({.seed = 1});
    for (int i : {0, 1}) match.Client(i).bot.habits = {.takes = 1, .steals = 1};
    ASSERT_TRUE(match.Until([&] { return match.Client(match.Batting()).seen.step == StealPlay; }, 3600));
    const int batting = match.Batting();
    match.Client(batting).Do([] { Single::Judge()->SetHomeIn(Single::GameState()->GetRunnerInfo().front()); });
    match.Suffer(Mishap::Gone, 1 - batting, 0);
    match.ExpectEnd();
    match.ExpectNoRepair();
}

TEST(OverTheRelay, AWildPitchIsPlayedOutThoughTheBatterDropsOutBeforeHeDecides) {
    Match match({});
    const int fielding = 1 - match.Batting();
    match.Client(1 - fielding).bot.habits = {.takes = 1, .bunts = 0};
    match.Host(1 - fielding).up.delay = 2;
    bool isWild = false, waits = false;
    match.Client(fielding).meddle = [&] {
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (isWild) waits = ball->IsStop();
        if (isWild || !Single::GameStep()->IsCurrentStep(Pitching) || !Single::GameState()->IsRunner() ||
            !ball->IsState(eBallState::Pitch) || ball->GetPosition().z > 1)
            return;
        Single::Simulator()->m_ePitchDecision = eDecisionToPitchBall::Error;
        ball->FlyPastPlate();
        isWild = true;
    };
    ASSERT_TRUE(match.Until([&] { return waits; }, 3600));
    match.Client(fielding).meddle = nullptr;
    match.Suffer(Mishap::Gone, 1 - fielding, 0);
    ASSERT_TRUE(match.UntilStep(fielding, ErrorPlay));
    match.Client(fielding).Do([] { Single::Simulator()->m_ePitchDecision = eDecisionToPitchBall::None; });
    match.ExpectEnd();
    match.ExpectNoRepair();
}

TEST(OverTheRelay, AHomeRunThatTheRecordTakesBackLeavesNoTrace) {
    Match match({.seed = 4});
    const int fielding = 1 - match.Batting();
    ASSERT_TRUE(match.UntilStep(fielding, Pitching));
    match.Client(fielding).Do([] {
        Single::FrameReplay()->StartRecord(3);
        Single::GameStep()->MoveTo(HomeRunNodoubt2);
        Single::GameStep()->ChangeStepToDirect(TimeOutWait);
    });
    match.Suffer(Mishap::Cut, fielding, 0);
    EXPECT_FALSE(match.Client(fielding).Do([] { return Single::FrameReplay()->IsRecord(); }));
    match.ExpectEnd(Compare::Situations);
    match.ExpectNoRepair();
}

// The relay's record has no pitches: he keeps those that he has seen.
TEST(OverTheRelay, ThePitchesOfThisBatterStayMarkedThroughACut) {
    Match match({});
    const auto marks = [&] {
        return match.Client(0).Do([] {
            std::vector<float> heights;
            for (const KXUIPastBallMark& mark : Single::StrikeZone()->m_pPastBallMarks)
                if (mark.bActive) heights.push_back(mark.vPos.y);
            return heights;
        });
    };
    ASSERT_TRUE(match.Until([&] { return match.Client(0).seen.step == SelectBallType && marks().size() == 2; }));
    const auto before = marks();
    match.Suffer(Mishap::Cut, 0, 0);
    ASSERT_TRUE(match.UntilStep(0, SelectBallType));
    EXPECT_EQ(match.Client(0).seen.steps[TimeOutWait], 1);
    EXPECT_EQ(marks(), before);
}

// The tag of the pitcher would lie over the strike zone.
TEST(OverTheRelay, APlayThatIsLostWithTheLinkLeavesNoTags) {
    Match match({.seed = 2});
    const auto isTagged = [&] {
        return match.Client(0).Do([] { return Single::Engine()->GetActorToPitcher()->IsActiveHUD(); });
    };
    ASSERT_TRUE(match.Until([&] { return match.Client(0).seen.step == HitsPlay && isTagged(); }));
    match.Suffer(Mishap::Cut, 0, 0);
    ASSERT_TRUE(match.UntilStep(0, SelectBallType));
    EXPECT_FALSE(isTagged());
}

TEST(OverTheRelay, AStalledLinkUndoesNoPlayWhileTheOpponentReturns) {
    Match match({.seed = 2});
    RelayClient::Seen& seen = match.Client(0).seen;
    ASSERT_TRUE(match.UntilStep(0, HitsPlay));
    match.Suffer(Mishap::Cut, 1, 0);
    match.Host(0).Stall(4);  // longer than a present player may be silent
    ASSERT_TRUE(match.Until([&] { return seen.step != HitsPlay; }));
    EXPECT_NE(seen.step, TimeOutWait);
    match.ExpectEnd(Compare::Situations);
    match.ExpectNoRepair();
}

TEST(OverTheRelay, WhoReconnectsInVainIsToldWhy) {
    Match match({});
    ASSERT_TRUE(match.UntilStep(0, Pitching));
    std::string text;
    match.Client(0).Do([&] {
        Network::TcpClientCommon::Instance().IsInPvPMatch = nullptr;  // the client tries by itself first
        ServerInfo::Instance()->ports.ShowPopup = [&](const SessionPopup& popup) { text += popup.text; };
    });
    match.Host(0).Stall(300);
    match.Until([&] { return text.find("Disconnected : ") != std::string::npos; });
    EXPECT_NE(text.find("Disconnected : "), std::string::npos) << text;
}

using Interruption = std::tuple<eGameMode, Mishap>;
class EachMishap : public testing::TestWithParam<Interruption> {};
INSTANTIATE_TEST_SUITE_P(
    OverTheRelay, EachMishap,
    testing::Values(Interruption(eGameMode::PvP, Mishap::Cut), Interruption(eGameMode::PvP, Mishap::Pause),
                    Interruption(eGameMode::PvP, Mishap::Kill), Interruption(eGameMode::PvP, Mishap::Gone),
                    Interruption(Friendly, Mishap::Cut), Interruption(Friendly, Mishap::Kill),
                    Interruption(Challenge, Mishap::Kill)),
    [](const auto& given) { return Format("{0}_{1}", std::get<0>(given.param), NameOf(std::get<1>(given.param))); });

TEST_P(EachMishap, TheMatchGoesOnFromEveryStep) {
    const auto [mode, mishap] = GetParam();
    uint64_t seed = 0;
    for (eGameStep step :
         {eGameStep::EnterHitter, InPlayReady, SelectBallType, StartPitch, Pitching, HitsPlay, ChangeInning}) {
        SCOPED_TRACE(NameOf(step));
        Match match({.mode = mode, .seed = ++seed});
        const int player = ToInt(seed % 2);
        if (!match.UntilStep(player, step)) continue;
        match.Suffer(mishap, player, 3);
        match.ExpectEnd(Compare::Situations);
        match.ExpectNoRepair();
        if (mishap == Mishap::Gone) EXPECT_TRUE(match.Result(1 - player));
        else match.ExpectMirroredResults();
    }
}

TEST(OverTheRelay, ASubstitutionIsNotLostWithTheLink) {
    for (Mishap mishap : {Mishap::Cut, Mishap::Pause, Mishap::Kill}) {
        SCOPED_TRACE(NameOf(mishap));
        Match match({.mode = Ranked});
        match.Client(0).bot.habits.substitutes = 1;
        match.Client(1).bot.habits.substitutes = 0;
        match.Host(1).down.delay = 0.5;  // the relay's grant is still on its way to him
        ASSERT_TRUE(match.UntilStep(0, ChangeEvent));
        match.Host(1).down.delay = 0;
        match.Suffer(mishap, 1, 3);
        const size_t meetings = match.Client(0).seen.meetings.size();
        EXPECT_TRUE(match.Until([&] { return match.Client(0).seen.meetings.size() > meetings + 2; }));
        EXPECT_EQ(match.Faults(Compare::Situations), "");
        match.ExpectNoRepair();
    }
}

TEST(OverTheRelay, ASubstitutionIsReportedWhenItIsGranted) {
    Match match({.mode = Ranked});
    RelayClient& client = match.Client(0);
    client.bot.habits.substitutes = 1;
    int64_t granted = 0;
    client.meddle = [&, room = std::weak_ptr<Network::TcpNetworkGroup>()]() mutable {
        const auto& now = KXPvPMgr::Instance()->GroupPVP;
        if (now == room.lock()) return;
        room = now;
        now->OnProcess.Add({nullptr, "grants", [&](const Record& message) {
                                const auto* answer = dynamic_cast<const S2C_PlayerChangeResponse*>(&message);
                                granted += answer && answer->instant_change_success && answer->is_success &&
                                           Single::Login()->IsThatMe(answer->request_account_idx);
                            }});
    };
    match.ExpectEnd();
    EXPECT_GT(granted, 0);
    EXPECT_EQ(Reports(client, "PlayerChangeEnded").size(), static_cast<size_t>(granted));
}

// ---- waits that nobody ends

template<class Message> void Ignore() {
    KXPvPMgr::Instance()->SetReceiver(Callback<const Message&>(nullptr, "Ignore", [](const Message&) {}));
}

TEST(OverTheRelay, AWaitThatNobodyEndsIsEndedByAtMostOneRecord) {
    const std::pair<const char*, void (*)()> cases[] = {
        {"a throw", Ignore<C2C_ThrowInfo>},
        {"the draws of a catch", Ignore<C2C_HardCatch>},
        {"the end of a hit", Ignore<C2C_HitPlayEnd>},
        {"the end of a foul", Ignore<C2C_FoulEnd>},
        {"other outs",
         [] {
             if (Single::GameStep()->IsCurrentStep(InPlayReady) && !Single::GameState()->m_bIsUserAttacker)
                 Single::GameState()->m_iOutCount = 2;
         }},
    };
    for (const auto& [name, meddle] : cases) {
        SCOPED_TRACE(name);
        Match match({});
        match.Client(1).meddle = match.Client(0).meddle = meddle;
        ASSERT_TRUE(match.Until([&] { return !match.repairs.empty() || match.Client(0).IsIdle(); }, 3600));
        match.Client(1).meddle = match.Client(0).meddle = nullptr;
        match.Wait(1);
        for (int i : {0, 1}) match.Client(i).seen.meetings.clear();
        EXPECT_TRUE(match.Until([&] { return match.Client(0).seen.meetings.size() > 2 || match.Client(0).IsIdle(); }));
        EXPECT_EQ(match.Faults(Compare::Situations), "");
        EXPECT_LE(match.repairs.size(), 1u);  // none if a later message has ended the wait
    }
}

// Else he would seem to hold up the match, and lose his link.
TEST(OverTheRelay, ACallThatComesTooEarlyAndUnannouncedIsStillTaken) {
    Match match({.link = PerfectLink});
    for (int i : {0, 1}) match.Client(i).bot.habits = {.takes = 1, .bunts = 0, .steals = 0, .pickOffs = 0, .walks = 0};
    const int fielding = 1 - match.Batting();
    RelayClient& fielder = match.Client(fielding);
    ASSERT_TRUE(match.UntilStep(fielding, StartPitch));
    fielder.Do([] {
        Network::TcpNetworkGroup& room = *KXPvPMgr::Instance()->GroupPVP;
        room.RemoveHandler<C2C_CurrentGameStep>();
        room.AddHandler<C2C_CurrentGameStep>([](const auto&) {});
    });
    for (int pause = 0; pause < 3; ++pause) {  // the batter's game is ahead
        fielder.isFrozen = true;
        match.Wait(2.5);
        fielder.isFrozen = false;
        match.Wait(0.04);
    }
    const size_t meetings = fielder.seen.meetings.size();
    EXPECT_TRUE(match.Until([&] { return fielder.seen.meetings.size() > meetings; }, 20)) << match.LastMessages();
    match.ExpectNoRepair();
}

// Else nobody could put him out.
TEST(OverTheRelay, ABatterWhoStillRunsIsNotSafeByHisWord) {
    Match match({});
    ASSERT_TRUE(match.UntilStep(0, HitsPlay));
    match.Wait(0.5);
    match.Client(match.Batting()).Do([] {
        const KXPlayerInfo& batter = *Single::Engine()->GetActorToNowHitter(false)->Info();
        C2C_RunPos place;
        place.listPos.Set(batter.PlayerSeq, KXHardKXT::GetPosToBase(eBASE::BASE_1));
        Roles::SendAsBatter(place);
        C2C_RenewDest standing;
        standing.iPass = RunnerPass::StandingSafe;
        standing.eNext = eBASE::BASE_1;
        standing.eOrder = batter.eOrderID;
        Roles::SendAsBatter(standing);
        C2C_HitPlayEnd end;
        end.eNextStep = InPlayEnd;
        Roles::SendAsBatter(end);
    });
    match.Wait(0.5);
    const RelayClient& fielder = match.Client(1 - match.Batting());
    EXPECT_EQ(fielder.seen.step, HitsPlay);
}

TEST(OverTheRelay, AnEndThatTheOpponentDeniesIsTakenBackWithoutAPopup) {
    Match match({});
    for (int i : {0, 1}) match.Client(i).confirmsPopups = false;
    ASSERT_TRUE(match.Until(
        [&] {
            return match.Client(1).seen.step == eGameStep::EndInning &&
                   match.Client(1).Do([] { return Single::GameState()->IsEndGameOfEndInning(); });
        },
        3600));
    match.Client(1).Do([] { KXPvPMgr::Instance()->SendInplayReady(); });
    match.Client(1).isFrozen = true;  // until the other has reported the end
    match.Wait(2);
    match.Client(1).isFrozen = false;
    match.ExpectEnd(Compare::Situations);
    match.ExpectMirroredResults();
    EXPECT_EQ(match.repairs.size(), 1u);
}

TEST(OverTheRelay, AMatchOnWhichTheGamesKeepDisagreeingCountsForNobody) {
    Match match({.mode = Ranked});
    const int64_t before = match.Gold();
    match.Client(0).meddle = [&] {
        const bool hasBegun = match.Client(0).seen.meetings.size() > 3;
        if (hasBegun && Single::GameStep()->IsCurrentStep(InPlayReady)) Single::GameState()->m_iStrikeCount = 2;
    };
    EXPECT_TRUE(match.PlayToLobby()) << match.LastMessages();
    EXPECT_GE(match.repairs.size(), 2u);  // the third disagreement ends the match instead
    EXPECT_EQ(match.Gold(), before);
    for (int i : {0, 1}) EXPECT_FALSE(match.Result(i) || match.Stored(i).runningMatch);
}

// ---- early ends, and rewards

TEST(OverTheRelay, GivingUpEndsTheMatchForBoth) {
    for (eGameMode mode : {Friendly, Ranked}) {
        SCOPED_TRACE(NameOf(mode));
        Match match({.mode = mode});
        match.Client(0).bot.habits.bets = 0;
        ASSERT_TRUE(match.UntilStep(0, HitsPlay));
        match.Give(0, eCtrlOrder::GiveUp);
        match.ExpectEnd(Compare::Meetings);
        EXPECT_EQ(match.Stored(0).lastResult->game_result, pe_GameResult::Lose);
        EXPECT_EQ(match.Stored(1).lastResult->game_result, pe_GameResult::Win);
    }
}

// The relay would refuse it, and his match would stand.
TEST(OverTheRelay, NobodyGivesUpBeforeHisBetIsAnswered) {
    Match match({.mode = Ranked});
    for (int i : {0, 1}) match.Client(i).bot.habits.bets = 0;
    const auto isOpen = [&](eCtrlOrder order) {
        return match.Client(0).Do([=] { return Single::ActorCtrl()->Port().IsOpen(order); });
    };
    const auto isBetTaken = [] { return !KXPvPMgr::Instance()->Facts.betAsked; };
    ASSERT_TRUE(match.UntilStep(0, InPlayReady));
    for (int inning : {7, 8, 9}) {  // the third bet is one that can't be raised
        SCOPED_TRACE(inning);
        ASSERT_TRUE(match.Until([&] { return isOpen(eCtrlOrder::Bet); }, 3600));
        EXPECT_TRUE(isOpen(eCtrlOrder::GiveUp));
        match.Give(0, eCtrlOrder::Bet);
        EXPECT_FALSE(isOpen(eCtrlOrder::GiveUp));
        ASSERT_TRUE(match.Until([&] { return match.Client(0).Do(isBetTaken); }));
        EXPECT_FALSE(isOpen(eCtrlOrder::GiveUp));
    }
}

// It may have won the match.
TEST(OverTheRelay, NobodyBetsWhileAHomeRunFlies) {
    Match match({.mode = Ranked});
    for (int i : {0, 1}) {
        match.Client(i).bot.habits = {.takes = 0, .mistimes = 0, .bunts = 0, .bets = 0};
        match.Client(i).meddle = [] {
            KXHardKXT::Instance()->m_fHittingPower = 50;
            KXHardKXT::Instance()->vHittingDirection = {0, 50, 50};
        };
    }
    ASSERT_TRUE(match.Until([&] { return GameSteps::HomeRun.Has(match.Client(0).seen.step); }, 3600));
    EXPECT_FALSE(match.Client(0).Do([] { return Single::ActorCtrl()->Port().IsOpen(eCtrlOrder::Bet); }));
}

// The relay takes no bet on it.
TEST(OverTheRelay, NobodyBetsOnAPitchThatMayEndTheMatch) {
    Match match({.mode = Ranked});
    for (int i : {0, 1}) match.Client(i).bot.habits.bets = 0;
    const auto isPitchOfLastInning = [] {
        return Single::GameState()->IsLastInning() && Single::GameStep()->IsCurrentStep(Pitching);
    };
    ASSERT_TRUE(match.UntilStep(0, InPlayReady));
    ASSERT_TRUE(match.Until([&] { return match.Client(0).Do(isPitchOfLastInning); }, 3600));
    EXPECT_FALSE(match.Client(0).Do([] { return Single::ActorCtrl()->Port().IsOpen(eCtrlOrder::Bet); }));
}

// A home run would become one that no count allows, and the pitch would be thrown again.
TEST(OverTheRelay, ARunThatTheOpponentReportsTooIsCountedOnce) {
    Match match({});
    for (int i : {0, 1}) {
        match.Client(i).bot.habits = {.takes = 0, .mistimes = 0, .bunts = 0, .steals = 0, .pickOffs = 0, .walks = 0};
        match.Client(i).meddle = [reportedIn = 0]() mutable {
            KXHardKXT::Instance()->m_fHittingPower = 50;
            KXHardKXT::Instance()->vHittingDirection = {0, 50, 50};
            const KXGameStepManager& steps = *Single::GameStep();
            if (Single::Engine()->IsAttackToUser() || !steps.IsCurrentStep(GameSteps::HomeRun)) return;
            if (std::exchange(reportedIn, steps.GetVisit()) == steps.GetVisit()) return;
            C2C_AddScore run;
            run.eRunner = Single::Engine()->GetActorToNowHitter()->Info()->eOrderID;
            run.iScore = 1;
            Roles::SendAsFielder(run);
        };
    }
    ASSERT_TRUE(match.Until([&] { return GameSteps::HomeRun.Has(match.Client(0).seen.step); }, 3600));
    ASSERT_TRUE(match.UntilStep(0, SelectBallType));
    match.ExpectNoRepair();
}

TEST(OverTheRelay, TheWinIsClaimedFromAnOpponentWhoStaysAway) {
    for (eGameMode mode : {Friendly, Ranked}) {
        SCOPED_TRACE(NameOf(mode));
        Match match({.mode = mode});
        ASSERT_TRUE(match.UntilStep(0, Pitching));
        match.Suffer(Mishap::Gone, 1, 0);
        const auto mayClaim = [] {
            const auto& away = KXPvPMgr::Instance()->Facts.opponentAway;
            return away && away->mayClaim;
        };
        ASSERT_TRUE(match.Until([&] { return match.Client(0).Do(mayClaim); })) << match.LastMessages();
        match.Give(0, eCtrlOrder::ClaimWin);
        match.ExpectEnd();
        EXPECT_EQ(match.Stored(0).lastResult->game_result, pe_GameResult::Win);
    }
}

TEST(OverTheRelay, ARankedPlayerWhoKnowsHisOpponentArrivesOrLoses) {
    const std::pair<double, bool> cases[] = {{40, true}, {120, false}};  // seconds that his machine stands still
    for (const auto& [seconds, arrives] : cases) {
        SCOPED_TRACE(seconds);
        Match match({.mode = Ranked});
        match.Client(1).isFrozen = true;
        match.Wait(seconds);
        match.Client(1).isFrozen = false;
        match.ExpectEnd(Compare::Meetings);
        EXPECT_EQ(match.Client(0).seen.meetings.empty(), !arrives);
        const auto result = match.Stored(0).lastResult;
        ASSERT_TRUE(result);
        EXPECT_EQ(result->giveup_type == GameGiveupType::VexorLeagueTimeout, !arrives);
        if (!arrives) EXPECT_EQ(result->game_result, pe_GameResult::Win);
    }
}

TEST(OverTheRelay, RewardsComeOnce) {
    const std::pair<const char*, std::function<void(Match&)>> cases[] = {
        {"a cut before the request", [](Match& match) { match.Suffer(Mishap::Cut, 0, 1); }},
        {"a cut before the answer",
         [](Match& match) {
             match.Host(0).down.delay = 2;
             match.Until([&] { return !match.Stored(0).runningMatch; });
             match.Host(0).down.delay = 0;
             match.Suffer(Mishap::Cut, 0, 1);
         }},
        {"a new login", [](Match& match) { match.Suffer(Mishap::Kill, 0, 1); }},
    };
    for (const auto& [name, interrupt] : cases) {
        SCOPED_TRACE(name);
        Match match({});
        const int played = match.Stored(0).user.TotalPlayCount;
        ASSERT_TRUE(match.UntilStep(0, eGameStep::EndGame));
        interrupt(match);
        EXPECT_TRUE(match.PlayToLobby());
        match.Wait(60);
        for (int i : {0, 1}) EXPECT_EQ(match.Stored(i).user.TotalPlayCount, played + 1);
    }
}

TEST(OverTheRelay, AResultThatIsLostWithTheLinkIsSentAgain) {
    Match match({.mode = Challenge, .players = 1});
    ASSERT_TRUE(match.UntilStep(0, eGameStep::EndGame));
    match.Host(0).down.delay = 2;
    ASSERT_TRUE(match.Until([&] { return !match.Stored(0).runningMatch; }));
    match.Host(0).down.delay = 0;
    match.Suffer(Mishap::Cut, 0, 1);
    match.ExpectEnd();
    EXPECT_TRUE(match.Result(0));
}

TEST(OverTheRelay, WhoLeavesByTheOptionsLosesOnceAndTheOtherFinishes) {
    for (eGameMode mode : {eGameMode::PvP, Ranked}) {
        SCOPED_TRACE(NameOf(mode));
        Match match({.mode = mode});
        const int played = match.Stored(0).user.TotalPlayCount;
        ASSERT_TRUE(match.UntilStep(0, HitsPlay));
        match.Give(0, eCtrlOrder::Leave);
        match.ExpectEnd(Compare::Meetings);
        const std::vector<std::string> reports = Reports(match.Client(0), "match");
        ASSERT_EQ(reports.size(), 1u);
        EXPECT_NE(reports[0].find("user_quit"), std::string::npos) << reports[0];
        EXPECT_EQ(match.Stored(0).lastResult->game_result, pe_GameResult::Lose);
        for (int i : {0, 1}) EXPECT_EQ(match.Stored(i).user.TotalPlayCount, played + 1);
    }
}

TEST(OverTheRelay, TheResultOutlastsItsRoom) {
    Match match({.mode = Challenge, .players = 1});
    RelayClient& client = match.Client(0);
    client.leavesResult = client.confirmsPopups = false;
    ASSERT_TRUE(match.Until([&] { return client.seen.result != nullptr; }));
    match.Suffer(Mishap::Cut, 0, 5);
    EXPECT_FALSE(client.HasPopup());
    client.leavesResult = true;
    match.ExpectEnd();
}

TEST(OverTheRelay, ARestartOfTheServerLeadsToTheLobbyAndReturnsTheStakes) {
    const auto folder = std::filesystem::temp_directory_path() / ("baseball-test-" + RandomHex(8));
    {
        Match match({.mode = Ranked, .database = Server::ServerOptions::DatabaseIn(folder)});
        const int64_t before = match.Gold();
        ASSERT_TRUE(match.UntilStep(0, HitsPlay));
        bool seemsToGoOn = false;  // a popup that wants an answer lies over the word that the client catches up
        match.Client(0).Do([&] {
            auto& show = ServerInfo::Instance()->ports.ShowPopup;
            show = [&seemsToGoOn, shown = show](const SessionPopup& popup) {
                seemsToGoOn |= popup.ok && KXPvPMgr::Instance()->Facts.eWait != ePvPWaitType::None;
                shown(popup);
            };
        });
        match.server.Restart();
        EXPECT_TRUE(match.Until([&] { return !match.Client(0).HasMatch() && !match.Client(1).HasMatch(); }, 60));
        EXPECT_FALSE(seemsToGoOn);
        for (int i : {0, 1}) match.Restart(i);
        EXPECT_TRUE(match.PlayToLobby());
        EXPECT_FALSE(match.Stored(0).runningMatch);
        EXPECT_EQ(match.Gold(), before);
    }
    std::filesystem::remove_all(folder);
}

TEST(OverTheRelay, RankedGoldOnlyChangesHands) {
    for (bool bothGiveUp : {false, true}) {
        Match match({.mode = Ranked});
        const int64_t before = match.Gold();
        for (int i : {0, 1}) match.Client(i).bot.habits.bets = bothGiveUp ? 0 : 2;
        if (bothGiveUp) {
            ASSERT_TRUE(match.UntilStep(0, Pitching));
            for (int i : {0, 1}) match.Give(i, eCtrlOrder::GiveUp);
        }
        match.ExpectEnd(Compare::Meetings);
        match.ExpectMirroredResults();
        const EndGameAck& won = *match.Client(match.Result(0) == pe_GameResult::Win ? 0 : 1).seen.result;
        EXPECT_EQ(match.Gold() + won.winning_fee, before);
    }
}

}  // namespace
