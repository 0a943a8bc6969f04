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
#include "Script/UI/Widgets/Spare/KXUIChallengeSituationController.h"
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

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wdeprecated-declarations"  // the class refuses any other use
TEST(HomerunChallenge, TheOldDialogueBoxShowsTheSideThatSpeaks) {
    PlayedMatch match;
    auto& box = *Create("Box")->Add<KXUIChallengeSituationController>();
    Ref<SceneObject>* const parts[] = {&box.m_goLeft,  &box.m_goLSkipBtn, &box.m_goLNextBtn,
                                       &box.m_goRight, &box.m_goRSkipBtn, &box.m_goRNextBtn};
    for (Ref<SceneObject>* part : parts) *part = Create("Part");
    for (Ref<Sprite>* speaker : {&box.m_spriteLNpc, &box.m_spriteRNpc}) *speaker = Create("Npc")->Add<Sprite>();
    for (Ref<Label>* name : {&box.m_labelLNpcName, &box.m_labelRNpcName}) *name = Create("Name")->Add<Label>();
    for (Ref<KXLabelTypewriter>* text : {&box.m_labelLInfo, &box.m_labelRInfo}) {
        *text = Create("Text")->Add<KXLabelTypewriter>();
        (*text)->m_labelText = (*text)->Object().Add<Label>();
    }
    int steps = 0;
    box.AddEvent(Callback<>(&box, "Count", [&] { ++steps; }));

    for (const bool isLeft : {true, false}) {
        box.SetInfo(isLeft, "npc_1", "Go!", 0);
        match.Steps(20);
        std::string shown;
        for (const Ref<SceneObject>* part : parts) shown += (*part)->ActiveSelf() ? 'x' : '-';
        EXPECT_EQ(shown, isLeft ? "xx----" : "---xx-");
        EXPECT_EQ((isLeft ? box.m_spriteLNpc : box.m_spriteRNpc)->sprite, "npc_1");
        EXPECT_EQ((isLeft ? box.m_labelLInfo : box.m_labelRInfo)->m_labelText->Text(), "Go!");
        box.NextStep();
    }
    box.Object().SetActive(false);  // forgets who listens
    box.NextStep();
    EXPECT_EQ(steps, 2);
}
#pragma clang diagnostic pop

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
