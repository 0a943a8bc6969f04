// The home-run challenge in a batting practice, the one-player controls and the mood strips.
#include "Script/DevTools/Console/DevTool.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Challenge/HomerunChallengeUI.h"
#include "Script/UI/InGame/Fielding/KXUI_OnePlayer.h"
#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"
#include "Script/UI/InGame/Hud/MentalChange.h"
#include "tests/Script/UI/PlayedMatch.h"

using enum eGameStep;

namespace {

void Command(std::string_view tool, std::string_view name) {
    const DevEntries entries = DevTool::Get(tool)->Entries();
    std::ranges::find(entries, name, &DevEntry::name)->run();
}

}  // namespace

TEST(HomerunChallenge, TenPitchesEndOnTheResultBoard) {
    PlayedMatch match(1, 3, true);
    ASSERT_TRUE(match.Until(EnterReady));
    Command("HomerunChallenge", "Begin");
    const HomerunChallengeUI& screen = *KXUIManager::Instance()->GetUI<HomerunChallengeUI>();
    int pitches = 0;
    bool showedDistance = false;
    eGameStep before = None;
    match.swings = true;
    ASSERT_TRUE(match.UntilTrue([&] {
        pitches += std::exchange(before, match.Now()) != Pitching && match.Now() == Pitching;
        showedDistance |= match.Screen<KXUIDecisionManager>()->IsActiveUnit(eDecisionUnit::FlyDist);
        return match.Now() == EndGame;
    }));
    EXPECT_EQ(pitches, 10);
    EXPECT_TRUE(showedDistance);
    EXPECT_TRUE(screen.board->Object().ActiveInTree());
    EXPECT_EQ(Single::GameState()->m_iCHTotalScore > 0, Single::GameState()->m_iCHMaxHomerun > 0);
}

TEST(HomerunChallenge, TheBoardNamesTheRecordsThatFell) {
    PlayedMatch match;
    using Board = KXChallengeHomerunBonusManager;
    EXPECT_EQ(Board::DescriptionOf({}), "");
    EXPECT_NE(Board::DescriptionOf({0, 20, 0, 10}).find("]longest flight, home runs in a row["), std::string::npos);
}

TEST(StepFamilyTools, BeginARunningMatchAnew) {
    for (const char* tool : {"MatchSimulator", "Challenge"}) {
        PlayedMatch match(1, 1);
        ASSERT_TRUE(match.Until(HitsPlay));
        Command(tool, "Restart");
        EXPECT_TRUE(match.UntilTrue([&] { return match.Now() == EndGameScore; })) << tool << NameOf(match.Now());
    }
}

TEST(OnePlayerControls, TheGaugeThrowsToTheChosenBase) {
    std::optional<PlayedMatch> played;
    for (uint64_t seed = 1; seed <= 8 && (!played || !Single::Engine()->IsPause); ++seed) {  // up to a ball to his man
        played.reset();
        played.emplace(seed, 9);
        played->Screen<KXUI_OnePlayer>()->OpenSample();
        played->Steps(2);
    }
    PlayedMatch& match = *played;
    KXUI_OnePlayer& panel = *match.Screen<KXUI_OnePlayer>();
    ASSERT_TRUE(Single::Engine()->IsPause);
    panel.OnEventToBaseDown(eBASE::BASE_1);
    match.Steps(10);
    panel.OnEventToBaseUp();
    for (int i = 0; i < 200 && Single::Engine()->IsPause; ++i) match.Step();
    EXPECT_FALSE(Single::Engine()->IsPause);
    EXPECT_TRUE(match.UntilTrue([] { return Single::Engine()->GetCurrentBall()->IsThrowBall(eBASE::BASE_1); }, 90));
}

TEST(MentalChange, ChangesOfOneDirectionWaitInTurn) {
    using enum eMentalState;
    PlayedMatch match;
    MentalChange& strips = *KXUIManager::Instance()->OpenUI<MentalChange>();
    const MentalChangeItem &up = *strips.m_cMentalChangeItem_Up, &down = *strips.m_cMentalChangeItem_Down;
    strips.Set_MentalChange("A", Normal, Good);
    strips.Set_MentalChange("B", Bad, High);
    strips.Set_MentalChange("C", Normal, Normal);
    match.Steps(95);
    EXPECT_EQ(up.sprite_mentalnow->sprite, "icon_mental_4");
    EXPECT_TRUE(down.Object().ActiveSelf());
    match.Steps(10);
    EXPECT_EQ(up.sprite_mentalnow->sprite, "icon_mental_5");
    EXPECT_FALSE(down.Object().ActiveSelf());
    match.Steps(105);
    EXPECT_FALSE(up.Object().ActiveSelf());
}
