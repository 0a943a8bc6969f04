// What the box score says of a plate appearance, and which runs count on the last out.
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Control/KXActorCtrl_Runner.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Peer/MatchRecord.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Play.h"
#include "Script/Records/Teams.h"
#include "tests/Script/Match/ScriptedPlay.h"

using enum eBASE;
using enum eEnterOrder;

TEST(Scoring, APlateAppearanceIsOneThing) {
    struct Row {
        std::string_view what;
        eBASE reached;
        void (*happens)(HitterRecordValue&, KXJudge&);
        int BatterPlayerRecordInfo::*counted;
        int atBats;
        bool isRunEarned;
        int winningRunCame = 0;  // bases; the run that ends the match
    };
    using Record = HitterRecordValue;
    using Count = BatterPlayerRecordInfo;
    const Row rows[] = {
        {"a single", BASE_1, [](Record&, KXJudge&) {}, &Count::iHits, 1, true},
        {"a fly that brings a run", BASE_NONE,
         [](Record& r, KXJudge& j) { r.IsFlyOut = j.m_bIsFlyOut = r.IsSacrificeFly = true; }, &Count::iSacrifice_fly, 0,
         true},
        {"a dropped fly that brings a run", BASE_1,
         [](Record& r, KXJudge& j) {
             r.IsSacrificeFly = r.IsAvoidDefenseError = j.m_bIsCatchError = j.m_bIsFlyDropped = true;
         },
         &Count::iSacrifice_fly, 0, false},
        {"a fumbled grounder that brings a run", BASE_1,
         [](Record& r, KXJudge& j) { r.IsSacrificeFly = r.IsAvoidDefenseError = j.m_bIsCatchError = true; },
         &Count::iAvoidDefenseError, 1, false},
        {"a single that brings a run, and a fumble", BASE_2,
         [](Record& r, KXJudge& j) { r.IsSacrificeFly = r.IsAvoidDefenseError = j.m_bIsCatchError = true; },
         &Count::iHits, 1, true},
        {"a single that an outfielder fumbles", BASE_1,
         [](Record& r, KXJudge& j) { r.IsAvoidDefenseError = j.m_bIsCatchError = j.m_bIsHitFumbled = true; },
         &Count::iHits, 1, true},
        {"a fumble that didn't save him", BASE_NONE,
         [](Record& r, KXJudge& j) { r.IsForceOut = r.IsAvoidDefenseError = j.m_bIsCatchError = true; },
         &Count::iBoundOut, 1, true},
        {"out on the way to second", BASE_1, [](Record& r, KXJudge&) { r.IsTagOut = true; }, &Count::iHits, 1, true},
        {"a last single", BASE_1, [](Record&, KXJudge&) {}, &Count::iHits, 1, true, 2},
        {"a last hit to the wall", BASE_2, [](Record&, KXJudge&) {}, &Count::iHits, 1, true, 1},
        {"a last double", BASE_2, [](Record&, KXJudge&) {}, &Count::iDouble_hits, 1, true, 3},
    };
    constexpr int Count::*Exclusive[] = {&Count::iHits,          &Count::iDouble_hits, &Count::iTriple_hits,
                                         &Count::iSacrifice_fly, &Count::iFlyOut,      &Count::iBoundOut};
    ScriptedPlay play;
    KXActor* batter = Single::Engine()->GetActorToNowHitter();
    for (const Row& row : rows) {
        SCOPED_TRACE(row.what);
        KXJudge& judge = *Single::Judge();
        judge.InitToHitterValue();
        batter->Info()->NowBatterRecord.Initialize();
        batter->RecordToHitter = {};
        batter->RecordToHitter.IsSwingHit = true;
        batter->RecordToHitter.eSafeBase = row.reached;
        row.happens(batter->RecordToHitter, judge);
        play.state->m_iInningCount = 9;
        play.state->m_eInning = row.winningRunCame ? eInning::Bottom : eInning::Top;
        play.state->m_eTurnAroundRunner = row.winningRunCame ? STARTTING_HITTER_9 : NONE;
        play.state->m_iTurnAroundRunBase = row.winningRunCame;

        Single::Recorder()->WriteRecordToOneHitter(batter, Single::Engine()->GetActorToPitcher(),
                                                   Single::Engine()->GetTeamToAttack());
        const Count& record = batter->Info()->NowBatterRecord;
        EXPECT_EQ(record.*row.counted, 1);
        for (int Count::*other : Exclusive)
            if (other != row.counted) EXPECT_EQ(record.*other, 0);
        EXPECT_EQ(KXRecorder::GetTodayRecordOfHitter(eReadRecordToBatter::Atbat, &record), row.atBats);
        EXPECT_EQ(batter->RecordToHitter.IsAvoidDefenseError, !row.isRunEarned);
    }
}

// Two are out, and the runner from third has touched home before the last out is made.
TEST(Scoring, RunsOnTheLastOut) {
    struct Row {
        std::string_view what;
        void (*lastOut)(KXJudge&, eEnterOrder batter, eEnterOrder runner);
        int runs;
    };
    constexpr auto Fielder = eDefensePosition::BASE1;
    const Row rows[] = {
        {"a runner is forced",
         [](KXJudge& judge, eEnterOrder, eEnterOrder runner) { judge.SetForceOut(runner, Fielder, BASE_2); }, 0},
        {"a runner is tagged between the bases",
         [](KXJudge& judge, eEnterOrder, eEnterOrder runner) { judge.SetTagOut(runner, Fielder, BASE_NONE); }, 1},
        {"the batter is tagged before first base",
         [](KXJudge& judge, eEnterOrder batter, eEnterOrder) { judge.SetTagOut(batter, Fielder, BASE_NONE); }, 0},
        {"a runner doesn't come back in time after a caught fly",
         [](KXJudge& judge, eEnterOrder, eEnterOrder runner) {
             judge.m_bIsFlyOut = true;
             judge.SetForceOut(runner, Fielder, BASE_1);
         },
         1},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.what);
        ScriptedPlay play;
        KXJudge& judge = *Single::Judge();
        const eEnterOrder batter = Single::Engine()->GetActorToNowHitter()->Info()->eOrderID;
        judge.SetHitterSwing(batter, true, false);
        play.state->AddRunner(BASE_HOME, batter);
        play.state->AddRunner(BASE_1, STARTTING_HITTER_8);
        play.state->m_iOutCount = 2;
        judge.AddKeepScore(STARTTING_HITTER_7);
        row.lastOut(judge, batter, STARTTING_HITTER_8);
        judge.UpdateToKeepScore();
        EXPECT_EQ(play.state->GetTotalScoreToAttack(), row.runs);
    }
}

TEST(Scoring, AStealFailsWithWhoRanAlongButNotWithWhoIsPickedOffOnHisWayBack) {
    for (const bool goesBack : {false, true}) {
        ScriptedPlay play;
        KXActorCtrl_Runner ctrl{eCtrlMode{}};
        ctrl.RegiditRunner(STARTTING_HITTER_8, BASE_1);
        ctrl.RegiditRunner(STARTTING_HITTER_7, BASE_2);
        KXActionHitter *thief = Single::Engine()->GetActionToAttacker(STARTTING_HITTER_7),
                       *other = Single::Engine()->GetActionToAttacker(STARTTING_HITTER_8);
        Single::GameStep()->NameCurrentStep(eGameStep::CheckPlay);
        Single::Judge()->m_bIsSteal = true;
        thief->SetAnimRunToAdvance(BASE_3);
        if (goesBack) {
            other->Actor->SetPosition(KXActionHitter::GetPosToNextBaseRatio(BASE_1, eDirectionToDepth::Front, 0.2f));
            other->SetAnimToCombackBaseOfNormal(BASE_1, eRunnerTypeToStop::None);
        } else {
            other->SetAnimRunToAdvance(BASE_2);
        }
        Single::Judge()->SetTagOut(STARTTING_HITTER_8, eDefensePosition::BASE1, BASE_1);
        thief->SendEventToSafe(BASE_3);
        play.state->FrameMoveToSteal();
        EXPECT_EQ(Single::Engine()->GetTeamToAttack()->Info()->iTotalSteals, goesBack);
    }
}

// Between two players, the batting client hears of an out after its own runner has touched the base.

namespace {
constexpr auto Fielder = eDefensePosition::BASE1;

struct PlayAgainstAnother : ScriptedPlay {
    KXActionHitter& batter = *Single::Engine()->GetActionToNowHitter();
    const eEnterOrder orderID = batter.Info()->eOrderID;
    KXJudge& judge = *Single::Judge();

    PlayAgainstAnother() {
        Single::GameStep()->CreateGameStep(eGameStepType::PvP);
        Single::GameStep()->NameCurrentStep(eGameStep::HitsPlay);
        state->m_bIsUserAttacker = true;
    }
};
}  // namespace

TEST(Scoring, TheFieldingClientSaysHowFarTheBatterHadCome) {
    struct Row {
        const char* what;
        bool isBatterOut;
        int outsBefore;
        eBASE ruled, credited;
    };
    const Row rows[] = {
        {"he is tagged before first", true, 0, BASE_NONE, BASE_NONE},
        {"he is tagged between first and second", true, 0, BASE_1, BASE_1},
        {"another runner is the last out", false, 2, BASE_1, BASE_1},
        {"another runner is out, and he runs on", false, 1, BASE_1, BASE_2},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.what);
        PlayAgainstAnother play;
        play.state->AddRunner(BASE_HOME, play.orderID);
        play.state->AddRunner(BASE_1, STARTTING_HITTER_8);
        play.state->m_iOutCount = row.outsBefore;
        play.judge.SetHitterSwing(play.orderID, true, false);
        play.batter.SetHitterSafeBase(BASE_2);
        PacketData::pd_JudgeDecision ruling;
        ruling.eDecision = ePvPJudgeDecision::TagOut;
        ruling.eOrder = row.isBatterOut ? play.orderID : STARTTING_HITTER_8;
        ruling.eRunnerGained = ruling.eBatterGained = row.ruled;
        Single::Engine()->GetActionToDefender(Fielder)->PvPJudgeDecisionOfCatchBall(&ruling);
        EXPECT_EQ(play.batter.Actor->RecordToHitter.eSafeBase, row.credited);
    }
}

// The pitchers of one side of a match of nine innings. Ranked matches bring relievers from the bench, others from the
// bullpen.
namespace {
struct PitchersMatch : ScriptedPlay {
    KXTeam& team = *Single::Engine()->GetTeamToDefense();
    std::vector<KXActor*> relievers;

    explicit PitchersMatch(bool isRanked) {
        for (eEnterOrder orderID : {BULLPEN_PITCHER_1, BULLPEN_PITCHER_2}) {
            KXActor* reliever = relievers.emplace_back(team.GetActorToOrderID(orderID));
            if (!isRanked) continue;
            team.m_dicActorToEnter.Remove(orderID);
            team.m_dicBenchPlayer.Set(reliever->Info()->PlayerSeq, reliever);
        }
        if (isRanked) Single::GameInfo()->m_eGameMode = PacketData::eGameMode::VexorLeague;
    }
    void ChangeSides() {
        state->AddInning();
        Single::Engine()->ChangeTurns();
        Single::ActorCtrl()->Execute(eActorType::Defender, static_cast<int>(eCtrlToDefender::RecordToPlayCount));
    }
    void Run(eEnterOrder runner) { Single::Recorder()->WriteRecordToAddScore(runner, 1); }
    void TakeTheLead() {
        ChangeSides();
        Run(STARTTING_HITTER_1);
        ChangeSides();
    }
    void Outs(int count) {
        Single::Recorder()->WriteRecordToOutCount(count);
        Single::Engine()->GetActorToPitcher()->RecordToPitcher.iPitchCount += 4 * count;
    }
    void LetOnBase(eEnterOrder runner) { KXActorCtrl_Runner(eCtrlMode{}).RegiditRunner(runner, BASE_1); }
    void Relieve(int outs = 0) {  // by one who makes so many
        ASSERT_TRUE(team.ChangePitcher(relievers.front()));
        relievers.erase(relievers.begin());
        Outs(outs);
    }
    // Of each pitcher in turn: Win, Save, Hold, Loss or none.
    std::string Decisions() {
        Single::Recorder()->WriteRecordToPitcher();
        std::string text;
        for (const KXActor* pitcher : team.m_lstPitcher) {
            const PitcherPlayerRecordInfo& record = pitcher->Info()->ServerPitcherRecord;
            text += std::string(static_cast<size_t>(record.iWins), 'W') +
                    std::string(static_cast<size_t>(record.iSaves), 'S') +
                    std::string(static_cast<size_t>(record.iHolds), 'H') +
                    std::string(static_cast<size_t>(record.iLoses), 'L') + ".";
        }
        return text;
    }
};
}  // namespace

TEST(Scoring, EachPitcherIsCreditedWithHisPartOfTheMatch) {
    using Match = PitchersMatch;
    struct Row {
        const char* what;
        void (*happens)(Match&);
        const char* decisions;
    };
    const Row rows[] = {
        {"the starter leaves ahead, one holds the lead, the last saves it",
         [](Match& match) {
             match.TakeTheLead();
             match.Outs(15);
             match.Relieve(3);
             match.Relieve(3);
         },
         "W.H.S."},
        {"the lead is won in a reliever's time",
         [](Match& match) {
             match.Outs(15);
             match.Relieve(3);
             match.TakeTheLead();
             match.Relieve(3);
         },
         ".W.S."},
        {"the starter leaves too early to win, and who has a hold doesn't also win",
         [](Match& match) {
             match.TakeTheLead();
             match.Outs(3);
             match.Relieve(9);
             match.Relieve(3);
         },
         ".H.W."},
        {"a hold outlasts the lead",
         [](Match& match) {
             match.TakeTheLead();
             match.Outs(15);
             match.Relieve(3);
             match.Relieve();
             for (eEnterOrder runner : {STARTTING_HITTER_7, STARTTING_HITTER_8}) {
                 match.LetOnBase(runner);
                 match.Run(runner);
             }
         },
         ".H.L."},
        {"runners whom the starter let on base decide",
         [](Match& match) {
             match.TakeTheLead();
             match.Outs(15);
             for (eEnterOrder runner : {STARTTING_HITTER_7, STARTTING_HITTER_8}) match.LetOnBase(runner);
             match.Relieve();
             for (eEnterOrder runner : {STARTTING_HITTER_7, STARTTING_HITTER_8}) match.Run(runner);
         },
         "L.."},
    };
    for (const Row& row : rows) {
        for (const bool isRanked : {false, true}) {
            SCOPED_TRACE(Format("{0}, {1}", row.what, isRanked ? "bench" : "bullpen"));
            Match match(isRanked);
            row.happens(match);
            EXPECT_EQ(match.Decisions(), row.decisions);
        }
    }
}

// A reliever can come in while his side bats, in the pitcher's place in the batting order.
TEST(Scoring, WhoIsBattedForIsHisSidesPitcherUntilAnotherPitches) {
    for (const bool goesOn : {false, true}) {
        PitchersMatch match(true);
        match.Outs(24);
        match.ChangeSides();
        match.Relieve();
        match.Run(STARTTING_HITTER_1);
        if (goesOn) {
            match.ChangeSides();
            match.Outs(3);
        }
        EXPECT_EQ(match.Decisions(), goesOn ? "W.S." : "W.");
    }
}

TEST(Scoring, AStrikeOutIsChargedToWhoLeftWithTwoStrikes) {
    for (bool isRanked : {false, true}) {
        SCOPED_TRACE(isRanked);
        ScriptedPlay match;
        KXTeam& team = *Single::Engine()->GetTeamToAttack();
        const KXActor* outgoing = Single::Engine()->GetActorToNowHitter();
        KXActor* incoming = team.GetActorToOrderID(BULLPEN_PITCHER_1);
        if (isRanked) {
            Single::GameInfo()->m_eGameMode = PacketData::eGameMode::VexorLeague;
            team.m_dicActorToEnter.Remove(BULLPEN_PITCHER_1);
            team.m_dicBenchPlayer.Set(incoming->Info()->PlayerSeq, incoming);
        } else {
            team.m_dicChangeToHitter.Set(BULLPEN_PITCHER_1, incoming);
        }
        match.state->m_iStrikeCount = 2;
        ASSERT_TRUE(team.ChangeHitter(incoming));
        incoming->RecordToHitter.IsStrikOut = true;
        Single::Recorder()->WriteRecordToOneHitter(incoming, Single::Engine()->GetActorToPitcher(), &team);
        EXPECT_EQ(outgoing->Info()->ServerBatterRecord.iStrike_outs, 1);
        EXPECT_EQ(incoming->Info()->ServerBatterRecord.iStrike_outs, 0);
    }
}

namespace {
// What the relay tells a client that has lost its link.
struct RecordOfMatch : Tcp::PVP::S2C_GameContinueInfo {
    explicit RecordOfMatch(const PitchersMatch& match, int pitches) {
        m_iNowInning = match.state->m_iInningCount;
        m_bIsBottom = match.state->IsBottomInning();
        const auto pitcher = std::make_shared<PacketData::pd_PitcherInfo>();
        pitcher->PlayerSeq = match.team.GetActorToDefenseID(eDefensePosition::PITCHER)->Info()->PlayerSeq;
        pitcher->PitchCount = pitches;
        m_dicPitcherInfo.Set(match.team.Info()->TeamUID, pitcher);
    }
};
}  // namespace

TEST(Scoring, AfterALostLinkTheRelieverHasHisPitches) {
    for (const bool isHalfOver : {false, true}) {  // the client has missed his first pitches, or his whole half
        SCOPED_TRACE(isHalfOver);
        PitchersMatch match(true);
        if (!isHalfOver) match.ChangeSides();
        RecordOfMatch record(match, 7);
        record.m_bIsBottom = !record.m_bIsBottom;
        record.m_dicPitcherInfo.Get(match.team.Info()->TeamUID)->PlayerSeq = match.relievers[0]->Info()->PlayerSeq;
        MatchRecord::Apply(record);
        if (isHalfOver) match.ChangeSides();
        ASSERT_EQ(match.team.m_lstPitcher.size(), 2u);
        EXPECT_EQ(match.team.m_lstPitcher.back()->RecordToPitcher.iPitchCount, 7);
    }
}

TEST(Scoring, AfterALostLinkARunIsStillChargedToWhoLetTheRunnerOnBase) {
    PitchersMatch match(true);
    match.LetOnBase(STARTTING_HITTER_7);
    match.Relieve();
    RecordOfMatch record(match, 1);
    record.m_dicMainSafeInfo.Set(BASE_1, STARTTING_HITTER_7);
    MatchRecord::Apply(record);
    match.Run(STARTTING_HITTER_7);
    const PitcherPlayerRecordInfo& starter = match.team.m_lstPitcher.front()->Info()->ServerPitcherRecord;
    EXPECT_EQ(starter.iLosePoint, 1);
    EXPECT_EQ(starter.iEarned_runs, 1);
}
