/*
 * Drives the developers' tools through their rows and checks what comes of it in the match, in the
 * data tables and in saved files. ToolBench enters a tool's scene, plays a match there until it is
 * ready, and then reads, edits and runs rows by name, stepping the game after a change. Other
 * tests play whole matches to show that open panels don't disturb them and that a tool's totals
 * agree with the results. Several turn a local match into one over the relay by hand, to see edits
 * refused and earlier ones taken back.
 */
#include "Script/App/MatchRun.h"
#include "Script/Data/FileMgr/KXFileKXT.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/DevTools/Cheats/KXUICheatManager.h"
#include "Script/DevTools/Console/DebugEntries.h"
#include "Script/DevTools/Tools/HitSimulRun.h"
#include "Script/DevTools/Tools/KXCheckRecord.h"
#include "Script/DevTools/Tools/KXCtrlActor.h"
#include "Script/DevTools/Tools/KXCtrlGameState.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/GameConfig.h"
#include "Script/UI/Framework/ConnectInput.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBar_CheatCtrl.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Substitution/Spare/KXUIInGame_ReplacePlayer.h"
#include "engine/ui/Label.h"
#include "tests/Script/UI/Client.h"

namespace {

// A game in the scene of one tool, which is worked through its rows as the console does.
struct ToolBench {
    // The order counts: the scene comes first, then a match in it is played up to EnterReady, and
    // then the tool is fetched, so that it finds the players in place. Scenes without a match have
    // no game step and skip the middle part.
    explicit ToolBench(std::string_view name) {
        ToolStart::Find(name)->EnterScene();
        if (Single::GameStep()) PlayTo(eGameStep::EnterReady);
        tool = DevTool::Get(name);
    }

    static void PlayTo(eGameStep step) {
        IngameUI::PlaySampleUntil([step] { return IngameUI::IsStep({step}); });
    }
    // Asks the tool for its entries at each call and returns one by value, so a row can be held on
    // to while the match around it changes. An unknown name throws.
    DevEntry Row(std::string_view name) const {
        for (const DevEntry& entry : tool->Entries())
            if (entry.name == name) return entry;
        throw std::runtime_error(Format("No row {0}", name));
    }
    std::string Read(std::string_view name) const { return Row(name).read(); }
    // The write has to report success, but that doesn't mean that the value was kept: a runner who
    // is at bat or a hand that doesn't exist passes here and reads back as before. Tests that care
    // read the row again. The four steps let the edit reach the match.
    void Edit(std::string_view name, std::string_view text) {
        EXPECT_TRUE(Row(name).write(text)) << name;
        game.Steps(4);
    }
    void Run(std::string_view name) {
        Row(name).run();
        game.Steps(4);
    }
    // Copied into a string because the bytes read from the file are gone at the end of the
    // statement.
    static std::string File(std::string_view name) {
        return std::string(AsText(ReadFile(KXFileKXT::PathForDocumentsFile(name)).value()));
    }

    // Has to stand before the game, which is built with the path of its folder.
    const TestSite site;
    TestScreens game{1, TestContent(), site.folder.path};
    Ref<DevTool> tool;
};

// Seed and innings are the same in both matches, so the results differ only if a panel, once
// fetched, writes a value or otherwise disturbs the course of play.
TEST(Tools, AMatchEndsTheSameWithThePanelsOpenAndUntouched) {
    MatchOrder order{.iSeed = 7, .iInnings = 1};
    const std::string plain = PlayMatch(TestContent(), order).Final();
    order.adjust = [] {
        for (const char* name : {"KXCtrlGameState", "KXCtrlGameStep", "KXCtrlHitter", "KXCtrlPitcher", "KXCheckRecord"})
            DevTool::Get(name);
    };
    EXPECT_EQ(PlayMatch(TestContent(), order).Final(), plain);
}

TEST(Tools, EditsOfTheStatePanelShowInTheMatch) {
    ToolBench bench("KXCtrlGameState");
    const KXGameState& state = *Single::GameState();
    bench.Edit("RunnerToBase2", "Hitter_5");
    EXPECT_EQ(state.GetPlayerToMainSafeBase(eBASE::BASE_2), eEnterOrder::STARTTING_HITTER_5);
    // The hitter can't stand on a base as well, so the edit passes and the base stays empty.
    bench.Edit("RunnerToBase1", "Hitter_1");  // who is at bat
    EXPECT_EQ(bench.Read("RunnerToBase1"), "None");
    bench.Edit("iOutCount", "2");
    EXPECT_EQ(state.m_iOutCount, 2);
    bench.Edit("iCurrentUserScore", "5");
    EXPECT_EQ(state.GetTotalScoreToUser(), 5);
    // The two exclude each other: switching the second on has to switch the first off.
    bench.Edit("bAIBatting", "true");
    bench.Edit("bAINonBatting", "true");
    EXPECT_EQ(bench.Read("bAIBatting"), "false");

    // Held by reference, so ViewPower follows the edits, while the first power is stored for
    // comparison. Level 15 changes nothing and level 14 raises it.
    const KXPlayerInfo& hitter = *Single::Engine()->GetActorToNowHitter()->Info();
    const float power = hitter.ViewPower();
    bench.Edit("iUserTeamLv", "15");
    EXPECT_EQ(hitter.ViewPower(), power);
    bench.Edit("iUserTeamLv", "14");
    EXPECT_GT(hitter.ViewPower(), power);

    // Goes through a change of inning to the next choice of a ball. The key sent as an event has
    // to make that choice, which shows in the match leaving the step.
    bench.PlayTo(eGameStep::ChangeInning);
    bench.PlayTo(eGameStep::SelectBallType);
    OnKeyDownEvent key;
    key.key = '2';
    EventManager::Instance().TriggerEvent(key);
    bench.game.Steps(10);
    EXPECT_FALSE(IngameUI::IsStep({eGameStep::SelectBallType}));
}

TEST(Tools, ForcedPitchesKeepToTheirArea) {
    const TestScreens game(1, TestContent());
    // The area counted as a strike: less than 0.25 to either side of the middle and between 0.45
    // and 1.1 in height.
    const auto isStrike = [](Vec3 at) { return Abs(at.x) < 0.25f && at.y > 0.45f && at.y < 1.1f; };
    // Positions are drawn, so a single one could land right by luck; 200 of each kind make that
    // unlikely.
    for (int i = 0; i < 200; ++i) {
        EXPECT_TRUE(isStrike(KXCtrlGameState::DrawPitchPos(KXCtrlGameState::PitchPos::ONLYSTRIKE)));
        EXPECT_FALSE(isStrike(KXCtrlGameState::DrawPitchPos(KXCtrlGameState::PitchPos::ONLYBALL)));
    }
}

TEST(Tools, NothingWritesIntoAMatchOverTheRelayUnlessItsServerAndOpponentAllow) {
    ToolBench bench("KXCtrlGameState");
    // Fetched while the match still allows edits. Its write must fail later all the same, which
    // shows that the permission is looked up at the moment of writing.
    const DevEntry row = bench.Row("bErrorPitch");
    const std::string delay = bench.Read("fSwingDelay");
    bench.Edit("fSwingDelay", "9");
    bench.Edit("bAutoBatting", "true");
    // Turns the running match into one over the relay without a real opponent. The two step types
    // are refused for different reasons: SinglePvP by the server, PvP because a person plays on
    // the other side.
    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::PvP;
    Single::GameStep()->CreateGameStep(eGameStepType::SinglePvP);
    EXPECT_EQ(bench.tool->Refusal(), "The server doesn't allow it.");
    Single::GameStep()->CreateGameStep(eGameStepType::PvP);
    EXPECT_EQ(bench.tool->Refusal(), "Not against another person.");
    EXPECT_FALSE(row.write("true"));
    EXPECT_FALSE(Single::Hard()->m_bIsErrorPitching);
    const DevEntries options = DebugEntries::Ingame();
    for (const char* option : {"IsHomeRun", "IsSkip"}) {
        const DevEntry& entry = *std::ranges::find(options, option, &DevEntry::name);
        // The result of this write is not checked; what counts is that the option still reads
        // "false".
        entry.write("true");
        EXPECT_EQ(entry.read(), "false") << option;
    }

    // The swing delay of 9 and the automatic batting were set while that was allowed. This call
    // has to undo them, and the delay is compared with the text read before the first edit.
    MatchCheats::TakeBackWhereForbidden();
    EXPECT_FALSE(Single::Hard()->AutoSwing());
    EXPECT_EQ(ShortText(Single::HardValue()->f_HT_SwingDalyTime), delay);
}

TEST(Tools, APlayersPanelEditsHimAloneAndReplacesHim) {
    for (const std::string who : {"Hitter", "Pitcher"}) {
        SCOPED_TRACE(who);
        ToolBench bench("KXCtrl" + who);
        auto& cards = TableOf<PlayerCardTable>();
        const auto& panel = static_cast<const KXCtrlActor&>(*bench.tool);
        const int card = panel.iCardID;
        bench.Edit("fStat_Power", "123");
        EXPECT_EQ(panel.fStat_Power, 123);
        // The edit belongs to the player in this match. The card in the table keeps its own power,
        // or other players made from that card would change with him.
        EXPECT_NE(cards.Get_BasePlayerCardData(card)->Power, 123);
        bench.Run("SavePlayerInfo");
        EXPECT_TRUE(
            bench.File("PlayerInfo.txt").starts_with(Format("\n\n선수 기본 정보\n\t 선수카드ID        : {0}\n", card)));

        // A replacement from the user's own team: the eighth hitter for the hitter, the first of
        // the bullpen for the pitcher.
        const int other =
            Single::TeamUser()
                ->GetActorToOrderID(who == "Hitter" ? eEnterOrder::STARTTING_HITTER_8 : eEnterOrder::BULLPEN_PITCHER_1)
                ->Info()
                ->CardUID;
        const std::string hand = bench.Read("eThrowingHand");
        bench.Edit("eThrowingHand", "Left_Long");  // no hand
        EXPECT_EQ(bench.Read("eThrowingHand"), hand);
        bench.Edit("m_iChange" + who + "CardID", std::to_string(other));
        bench.Run("Change" + who);
        EXPECT_EQ(panel.iCardID, other);
        // Picks a base that he doesn't hold now, so the edit is a real change: BASE1 if he is at
        // BASE3, otherwise BASE3.
        bench.Edit("eDefensePos", panel.eDefensePos == eDefensePosition::BASE3 ? "BASE1" : "BASE3");
        // The match has to get through the rest of the inning with the replacement in his new
        // place.
        bench.PlayTo(eGameStep::ChangeInning);
        EXPECT_TRUE(IngameUI::IsStep({eGameStep::ChangeInning}));
    }
}

TEST(Tools, ANewPitcherBeginsThePitchAnewInAMatchBetweenComputers) {
    TestScreens game(3, TestContent());
    StartMatch({.iSeed = 3, .iInnings = 1});
    // Stops after 3000 steps, so a match that hangs fails the test instead of blocking it. The
    // step is asked once more after the loop, because the loop ends in both cases.
    const auto reaches = [&](eGameStep step) {
        for (int i = 0; i < 3000 && !IngameUI::IsStep({step}); ++i) game.Steps(1);
        return IngameUI::IsStep({step});
    };
    ASSERT_TRUE(reaches(eGameStep::StartPitch));
    // Five steps into the pitch, so that the change falls in the middle of it.
    game.Steps(5);
    const auto reliever = Single::Engine()->GetTeamToDefense()->GetActorToOrderID(eEnterOrder::BULLPEN_PITCHER_1);
    // One pass is enough because the row with the card's number comes before the command that uses
    // it; in the other order the command would run without the new number.
    for (const DevEntry& entry : DevTool::Get("KXCtrlPitcher")->Entries()) {
        if (entry.name == "m_iChangePitcherCardID") entry.write(std::to_string(reliever->Info()->CardUID));
        if (entry.name == "ChangePitcher") entry.run();
    }
    // Evaluated from left to right: the match has to go back to InPlayReady and come to Pitching
    // from there.
    EXPECT_TRUE(reaches(eGameStep::InPlayReady) && reaches(eGameStep::Pitching));
}

TEST(Tools, TheRecordCheckerNamesTheDecisionsThatTheMatchRecords) {
    TestScreens game(3, TestContent());
    StartMatch({.iSeed = 3, .iInnings = 3});
    // Fetched before the match is played, so that the checker can follow it from the start.
    const auto& checker = static_cast<KXCheckRecord&>(*DevTool::Get("KXCheckRecord"));
    while (!IngameUI::IsStep({eGameStep::EndGame})) game.Steps(1);
    game.Steps(4);
    // A draw has no winner, and the lines below go through the winning and losing teams without
    // asking.
    ASSERT_TRUE(Single::Engine()->GetTeamToWin());
    EXPECT_EQ(checker.m_strWins, Single::Engine()->GetTeamToWin()->GetActorToWinPitcher()->Info()->strPlayerName());
    EXPECT_EQ(checker.m_strLoses, Single::Engine()->GetTeamToLose()->GetActorToLosePitcher()->Info()->strPlayerName());
    // In the checker's pairs x belongs to the user's team.
    EXPECT_EQ(checker.m_pUserTeamToHitter["v득점"].x, Single::GameState()->GetTotalScoreToUser());
}

TEST(Tools, TheSimulationsTotalsAgreeWithTheMatches) {
    constexpr int Games = 3;
    ToolBench bench("KXCtrlHitSimul");
    bench.Edit("iRepeatCount", std::to_string(Games));
    // The tool plays while the game is stepped, and bStop reads "false" until it has finished. Its
    // totals can be read after that.
    bench.Run("SimulHit");
    while (bench.Read("bStop") == "false") bench.game.Steps(1);

    HitSimulRun run;
    Vec2 runs;
    int wins = 0;
    // Plays the same number of games of one inning without the tool and adds them up twice:
    // through HitSimulRun and by hand from the scores. x takes the visitors, y the home team.
    for (const BoxScore& game : PlayMatches(TestContent(), {.iInnings = 1}, Games, [](const BoxScore&) {})) {
        run.Add(game);
        runs = runs + Vec2{static_cast<float>(game.Away.iRuns), static_cast<float>(game.Home.iRuns)};
        wins += game.Away.iRuns > game.Home.iRuns;
    }
    EXPECT_EQ(bench.Read("m_pTeamToHitter.v득점"), Format("{0} {1}", runs.x, runs.y));
    EXPECT_EQ(run.m_pTeamToPitcher["v승리"].x, wins);
    // The same strikeouts seen from both sides: what the visitors' hitters suffer is what the home
    // team's pitchers achieve, hence x against y.
    EXPECT_EQ(run.m_pTeamToHitter["v삼진"].x, run.m_pTeamToPitcher["v삼진"].y);
    // Two saves of the same run into one folder must not give the same result.
    EXPECT_NE(run.Save(bench.site.folder.path), run.Save(bench.site.folder.path));
}

TEST(Tools, TheStrikeZoneFileSurvivesASaveAndALoad) {
    ToolBench bench("StrikeZoneAreaTool");
    bench.Edit("areas", "0.1 -0.2 1 2; 0 0 3 3");
    bench.Run("SaveArea");
    // The panel parts the areas with a semicolon, but the file has their eight numbers in one
    // list, so loading has to cut it into fours again.
    EXPECT_EQ(bench.File("StrikeZoneArea.txt"), "\"l_StrikeZoneArea\": [\n[0.1, -0.2, 1, 2, 0, 0, 3, 3],\n],\n");
    // Overwrites the areas between saving and loading; without this the last check would pass even
    // if loading did nothing.
    bench.Edit("areas", "0 0 1 1");
    bench.Run("LoadArea");
    EXPECT_EQ(bench.Read("areas"), "0.1 -0.2 1 2; 0 0 3 3");
}

TEST(Tools, TheBodyTypeFileHasItsFiftySevenLines) {
    ToolBench bench("KXBodyControl");
    // The right arm closes the file, one number to a line, so this edit must show as the last
    // three of the 57 lines.
    bench.Edit("m_R_Arm", "1 2 3");
    bench.Run("Save");
    const std::string file = bench.File("bodytype.txt");
    EXPECT_EQ(std::ranges::count(file, '\n'), 57);
    EXPECT_TRUE(file.ends_with("\n1\n2\n3\n"));
}

TEST(Tools, TheTestThrowArrivesLaterWithLessPower) {
    ToolBench bench("KXTestThrow");
    bench.Edit("eThrow", "SHORTSTOP");
    // Throws, gives the ball 150 steps to arrive and then reads how long it flew.
    const auto flight = [&] {
        bench.Run("StartThrow");
        bench.game.Steps(150);
        return ReadFloat(bench.Read("flightSeconds")).value();
    };
    const double fast = flight();
    bench.Edit("IsMinPower", "true");
    // Guards the comparison below: a first throw that was not timed and read 0 would make any
    // second one look slower.
    EXPECT_GT(fast, 0.5);
    EXPECT_GT(flight(), fast);
}

TEST(Tools, AnEditedPitchIsThrownUntilAMatchForbidsIt) {
    ToolBench bench("KXEditPitchingPoint");
    // Reads the table itself and not the panel, since a pitch is thrown from the table.
    const auto topSpeed = [](int point) {
        return TableOf<PitchingTable>().GetPitchingData(ePitchType::Curve, eDirection::Left)->Find(point)->SpeedMax;
    };
    const float before = topSpeed(0);
    bench.Edit("ePitch", "Curve");
    bench.Edit("eHand", "Left");
    EXPECT_EQ(bench.Read("pInfo.SpeedMax"), ShortText(before));
    bench.Edit("pInfo.SpeedMax", "44");
    // Copies point 0 onto point 1, so both have the speed of 44 just written. The point's own
    // number is not copied along and still reads 1.
    bench.Edit("iChangePointIndex", "1");
    bench.Edit("iCopyPointIndex", "0");
    bench.Run("CopyPoint");
    EXPECT_EQ(std::pair(topSpeed(0), topSpeed(1)), std::pair(44.0f, 44.0f));
    EXPECT_EQ(bench.Read("pInfo.PitchingPoint"), "1");

    Single::GameInfo()->m_eGameMode = PacketData::eGameMode::PvP;
    Single::GameStep()->CreateGameStep(eGameStepType::SinglePvP);
    // The edits went into the shared table, so they would outlive the panel. In a match that
    // forbids them the old speed has to return.
    MatchCheats::TakeBackWhereForbidden();
    EXPECT_EQ(topSpeed(0), before);
}

TEST(Tools, TheCipherScriptChainsItsBlocks) {
    ToolBench bench("RnD_Decrypt");
    // Both texts are there as soon as the tool is open; no row has to be run.
    EXPECT_EQ(bench.Read("encrypted"), "Ynq/FkwrWhVTY34EB6pZ7P2gBT89ZCkwZopG3j2yEB8=");
    EXPECT_EQ(bench.Read("decrypted"), "암호화 테스트");
}

TEST(Tools, TheSdkPageShowsAnswersWithoutTheirTokens) {
    ToolBench bench("LUMO_Sample");
    bench.Run("LoginByGamePlayIdGuest (0)");
    EXPECT_EQ(bench.Read("LogPanelButton"), "success");
    // The token's field stays in the log with stars for its value, so the answer can be read
    // without giving the token away.
    EXPECT_NE(bench.Read("LogText").find(R"("access_token":"***")"), std::string::npos);
    // The leading spaces belong to the row's name, which is compared exactly. The row takes "soon"
    // although it is no number, and the error appears when the command uses it.
    bench.Edit("    delayDay", "soon");
    bench.Run("LeaveMember (1)");
    EXPECT_EQ(bench.Read("LogPanelButton"), "error");
}

TEST(Tools, TheSpareSubstitutionScreenOpensInALocalMatch) {
    TestLobby lobby(*ScreenSample::Find("KXUIGameStateBarManager"), "English", 1280);
    const DevEntries entries = DevTool::Get("SpareScreens")->Entries();
    // Runs the command straight from the tool's entries, with no panel open.
    std::ranges::find(entries, "ShowReplacePlayer", &DevEntry::name)->run();
    lobby.Steps(30);
    EXPECT_TRUE(lobby.Shows<KXUIInGame_ReplacePlayer>());
}

TEST(Tools, TheCheatPanelOpensOnlyInCheatModeAndAllItsKeysWork) {
    TestLobby lobby(*ScreenSample::Find("KXUIGameStateBarManager"), "English", 1280);
    const auto& bar = *lobby.Screen<KXUIGameStateBarManager>();
    lobby.Steps(30);
    // The opener stays hidden until cheat mode and the developer option below are both on.
    EXPECT_FALSE(bar.m_cheats->m_opener->ActiveSelf());
    Single::Global()->CheatMode(true);
    GameConfig::SetValue("DevOption", "True");
    lobby.Steps(2);
    // One tap is not enough: the panel opens after OpenerTaps of them.
    for (int tap = 0; tap < KXUIGameStateBar_CheatCtrl::OpenerTaps; ++tap) lobby.Press(bar, "Opener");
    ASSERT_TRUE(KXUIGameStateBarManager::IsCheat());
    lobby.Steps(2);
    // The key is named after the speed that is on now, and a press moves to the next: X1 leads to
    // 2, X2 to 3, and X3 back to 1.
    for (const auto& [key, speed] : {std::pair{"X1", 2.0f}, {"X2", 3.0f}, {"X3", 1.0f}}) {
        lobby.Press(bar, key);
        EXPECT_EQ(Single::Timer()->SaveGameSpeed(), speed);
    }
    lobby.Press(bar, "MenuKey");
    EXPECT_TRUE(Single::Engine()->IsPause);

    const auto& panel = *lobby.Screen<KXUICheatManager>();
    for (const char* category :
         {"1_BtnPitcher", "2_BtnHitter", "3_BtnBallBaound", "4_BtnCtrlFrame", "5_BtnSimul", "7_BtnGameState"}) {
        lobby.Press(panel, category);
        // The open page is the one active child of the panel besides the list of categories.
        const SceneObject* page = *std::ranges::find_if(panel.Object().Children(), [&](const SceneObject* child) {
            return child->ActiveSelf() && child != panel.m_goScrollViewCategory;
        });
        for (const SceneObject* key : page->Child("Keys")->Children()) lobby.Press(*key);
        EXPECT_FALSE(page->ActiveSelf()) << category;  // its last key closes it
    }
    // What the keys have left behind after being pressed one after another across the pages.
    EXPECT_EQ(Single::Hard()->m_iStatPitch, 150);
    EXPECT_EQ(Single::Hard()->m_vDefend, Vec2(40, 40));
    EXPECT_EQ(Single::TeamUser()->GetAILevel(), 2);
    lobby.Press(panel, "Resume");
    EXPECT_FALSE(Single::Engine()->IsPause);
    lobby.Press(bar, "WinKey");
    EXPECT_TRUE(Single::GameState()->IsWinToMyTeam());
}

}  // namespace
