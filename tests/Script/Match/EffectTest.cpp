#include "tests/Test.h"

#include "Script/App/MatchRun.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/Effects/BallEffects.h"
#include "Script/Match/Presentation/Effects/EffectPainter.h"
#include "Script/Match/Presentation/Effects/EffectShow.h"
#include "Script/Match/Presentation/Effects/MatchEffects.h"
#include "Script/Match/Presentation/Effects/StadiumBoards.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "Script/UI/InGame/KXUI_IngameMain.h"
#include "engine/app/Window.h"
#include "engine/render/Display.h"
#include "tests/Script/Match/ScriptedPlay.h"

namespace {

using enum eCommonEffect;

struct EffectTest : testing::Test {
    TestGame game;
    EffectManagerKXT* effects = nullptr;
    SceneObject* body = nullptr;
    int ended = 0;

    void SetUp() override {
        Single::TableData()->LoadTables();
        effects = Single::Effect();
        body = Create("Body");
        game.Step();
    }
    Callback<> CountEnd() {
        return Callback<>(nullptr, "End", [this] { ++ended; });
    }
};

}  // namespace

TEST_F(EffectTest, LastsAsItsRowSays) {
    effects->PlayEffectCommon(Fx_TackleLand, body, {}, 0, 1, true, CountEnd());  // 0.9 seconds, and a tenth
    effects->PlayEffectCommon(FX_Aura_S_1_Stay, body);                           // until it is stopped
    game.Steps(28);
    EXPECT_TRUE(effects->IsPlayEffect(Fx_TackleLand));
    game.Steps(4);
    EXPECT_FALSE(effects->IsPlayEffect(Fx_TackleLand));
    EXPECT_EQ(ended, 1);
    game.Steps(100);
    EXPECT_TRUE(effects->IsPlayEffect(FX_Aura_S_1_Stay));
    effects->StopCommonEffect(FX_Aura_S_1_Stay, Create("Another"));
    EXPECT_TRUE(effects->IsPlayEffect(FX_Aura_S_1_Stay));
    effects->StopCommonEffect(FX_Aura_S_1_Stay, body);
    EXPECT_FALSE(effects->IsPlayEffect(FX_Aura_S_1_Stay));
}

TEST_F(EffectTest, EndsWithItsBody) {
    SceneObject* other = Create("Other");
    effects->PlayEffectCommon(FX_Aura_S_1_Stay, body, {}, 0, 1, true, CountEnd());
    effects->PlayEffectCommon(FX_Aura_S_2_Stay, other, {}, 0, 1, true, CountEnd());
    body->SetActive(false);
    Destroy(other);
    game.Step();
    EXPECT_EQ(ended, 2);
    EXPECT_TRUE(effects->m_listEffcts.empty());
}

// Each delayed start stands for itself: a stop cancels those that wait, a second one shows as well.
TEST_F(EffectTest, StartsLater) {
    effects->PlayEffectCommon(Fx_TackleLand, 0.5f, body);
    effects->PlayEffectCommon(Fx_TackleLand, 0.5f, body);
    effects->PlayEffectCommon(Fx_HitStar, 0.5f, body);
    EXPECT_FALSE(effects->IsPlayEffect(Fx_TackleLand));
    effects->StopCommonEffect(Fx_HitStar);
    game.Steps(17);
    EXPECT_EQ(effects->m_listEffcts.size(), 2u);
    EXPECT_FALSE(effects->IsPlayEffect(Fx_HitStar));
    EXPECT_TRUE(effects->m_listDelayed.empty());
}

TEST_F(EffectTest, OnlyErrorsShowInAFastGame) {
    Single::Timer()->RealSetGameSpeed(2);
    EXPECT_FALSE(effects->PlayEffectCommon(Fx_TackleLand, body));
    EXPECT_TRUE(effects->PlayEffectCommon(FX_Error, body));
    EXPECT_FALSE(effects->PlayEffectCommon(FX_Error, 0.0f, body));  // a delayed one isn't excepted
}

TEST_F(EffectTest, EveryEffectHasALook) {
    for (const auto& [effect, row] : TableOf<CommonEffectTable>().GetAllData())
        EXPECT_TRUE(EffectLook::Find(NameOf(effect), row.ResourcePath)) << row.ResourcePath;
}

// A skill that grows shows how far it has come.
TEST_F(EffectTest, LevelsAreCountedInStars) {
    int level = 0;
    for (eCommonEffect effect : {FX_Skill_Piet_01, FX_Skill_Piet_02, FX_Skill_Piet_03}) {
        const auto* row = TableOf<CommonEffectTable>().GetCommonEffectData(effect);
        const auto& layers = EffectLook::Find(NameOf(effect), row->ResourcePath)->layers;
        const auto stars = std::ranges::find(layers, eEffectShape::Count, &EffectLayer::shape);
        ASSERT_NE(stars, layers.end());
        EXPECT_EQ(stars->many, ++level);
    }
    const auto& plain = EffectLook::Find("Fx_Pitch")->layers;
    EXPECT_EQ(std::ranges::count(plain, eEffectShape::Count, &EffectLayer::shape), 0);
}

namespace {

template<class T> std::string Played(int start, int end, bool reverse, int pictures) {
    SceneObject* board = Create("Board");
    board->SetActive(false);
    auto* sheet = board->Add<T>();
    sheet->m_Tile_U = 8;
    sheet->m_PartialStartIndex = start;
    sheet->m_PartialEndIndex = end;
    sheet->m_Reverse = reverse;
    board->SetActive(true);
    board->SetActive(false);
    board->SetActive(true);  // a second time it runs the same way
    sheet->StopAnimation();
    std::string shown;
    for (int i = 0; i < pictures; ++i) {
        sheet->ChangeNextSprite();
        shown += std::to_string(sheet->ShownFrame());
    }
    return shown;
}

}  // namespace

TEST(StadiumBoards, PlayTheirPart) {
    TestGame game;
    EXPECT_EQ(Played<AD_SpriteAnimation>(2, 5, false, 6), "234234");
    EXPECT_EQ(Played<AD_SpritePartialAnimation>(2, 5, false, 5), "23452");
    EXPECT_EQ(Played<AD_SpriteAnimation>(0, 4, true, 7), "0321321");

    SceneObject* fence = Create("Fence");
    const auto* ribbon = fence->Add<AD_UVAnimation>();
    const auto offset = [&] { return ribbon->m_v2UVOffset.y; };
    game.Steps(30 * 5);  // rests for four seconds, rolls for two
    EXPECT_NEAR(offset(), 0.1f, 0.01f);
    game.Steps(30 * 2 + 15);
    const float rest = offset();
    game.Steps(10);
    EXPECT_EQ(offset(), rest);
    EXPECT_NEAR(rest, 0.2f, 0.01f);
}

TEST(EffectShow, KnowsWhereItWasAndWhomItSpreadsTo) {
    TestGame game;
    SceneObject *effect = Create("Effect"), *partner = Create("Partner");
    auto* show = effect->Add<EffectShow>();
    show->Begin(EffectLook::Find("Fx_Link"), true, true);
    OnEffectEvent event;
    event.target_gameObj = partner;
    EventManager::Instance().TriggerEvent(event);
    for (int i = 0; i < 90; ++i) {
        effect->place.Move({6 * Clock::TickLength, 0, 0});
        game.Step();
    }
    EventManager::Instance().TriggerEvent(event);  // of a later effect
    EXPECT_EQ(show->Targets().size(), 1u);
    EXPECT_NEAR(effect->place.Position().x - show->PlaceBefore(0.5f).x, 3, 0.25f);
}

TEST(EffectPainter, ARunnerLeavesHimselfBehind) {
    TestGame game;
    std::string why;
    const auto window = Window::Open({"", 64, 36, true}, why);
    if (!window) GTEST_SKIP() << why;
    SceneObject* stadium = Create("Stadium");
    StadiumPicture& picture = stadium->Add<StadiumView>()->picture;
    stadium->Add<EffectPainter>();
    SceneObject* effect = Create("Effect");
    effect->Add<EffectShow>()->Begin(EffectLook::Find("Fx_Dash"), true, true);
    const auto run = [&](float speed) {
        for (int i = 0; i < 30; ++i) {
            effect->place.Move({speed * Clock::TickLength, 0, 0});
            picture.figures.assign(1, {.id = 1, .at = effect->place.Position()});
            game.Step();
        }
    };
    run(0);
    EXPECT_TRUE(picture.ghosts.empty());
    EXPECT_EQ(picture.figures[0].veil.a, 0);
    run(7);
    EXPECT_GE(picture.ghosts.size(), 3u);
    EXPECT_LT(picture.ghosts.front().veil.a, picture.ghosts.back().veil.a);
    EXPECT_NEAR(picture.figures[0].wake.x, -0.7f, 0.1f);
    effect->SetActive(false);
    game.Step();
    EXPECT_TRUE(picture.ghosts.empty());
}

TEST(MatchEffects, ARunnerRaisesDustWithOneFootAtATime) {
    ScriptedPlay play;
    int puffs = 0, all = 0;
    Single::Effect()->EventToPlay.Add(Callback<PlayEffectEventInfo>(
        play.state, "Count", [&](const PlayEffectEventInfo& effect) { puffs += effect.m_eEffectType == Fx_FootDust; }));
    play.Hit(25, 15, 20);  // a single, with nobody on base
    for (int i = 0; i < 120; ++i) {
        puffs = 0;
        play.Step();
        EXPECT_LE(puffs, 1);
        all += puffs;
    }
    EXPECT_GT(all, 5);
}

// On grass the cloud would hide who dives for the ball.
TEST(MatchEffects, ClayIsRaisedFromClayOnly) {
    int clouds = 0, onGrass = 0;
    for (uint64_t seed = 1; seed <= 4; ++seed) {
        ScriptedPlay play(eGameStep::SelectBallType, {seed, 9});
        Single::Effect()->EventToPlay.Add(
            Callback<PlayEffectEventInfo>(play.state, "Count", [&](const PlayEffectEventInfo& effect) {
                if (effect.m_eEffectType != Fx_TackleLand) return;
                ++clouds;
                onGrass += !BallEffects::IsClay(effect.m_vPos);
            }));
        play.Until(eGameStep::EndGame);
    }
    EXPECT_GT(clouds, 0);
    EXPECT_EQ(onGrass, 0);
}

TEST(MatchEffects, EndBeforeTheNextMatch) {
    constexpr bool Loops = true;
    TestGame game;
    Single::TableData()->LoadTables();
    Single::Effect()->PlayEffectCommon(FX_Skill_Oswin_02, Vec3{}, Quat{}, {}, 0, 1, {}, Loops);
    ASSERT_TRUE(Single::Effect()->IsPlayEffect(FX_Skill_Oswin_02));
    StartMatch({1, 9});
    game.Steps(3);
    EXPECT_FALSE(Single::Effect()->IsPlayEffect(FX_Skill_Oswin_02));
}

// What is seen changes nothing: the ball flies the same with a picture and without one.
TEST(MatchEffects, LeaveTheMatchAlone) {
    constexpr int drawnFrom = 770, ticks = 900;  // the first hit lies between
    std::vector<Vec3> flights[2];
    size_t mostShown = 0;
    for (const bool shown : {false, true}) {
        TestGame game(5);
        std::string why;
        std::unique_ptr<Window> window;
        StartMatch({5, 9});
        if (shown) {
            SceneObject* show = Create("MatchPicture");
            show->Add<MatchPicture>();
            show->Add<MatchEffects>();
        }
        for (int i = 0; i < ticks; ++i) {
            if (shown && i == drawnFrom && !(window = Window::Open({"", 64, 36, true}, why))) GTEST_SKIP() << why;
            game.Step();
            if (KXBall* ball = Single::Engine()->GetCurrentBall()) flights[shown].push_back(ball->GetPosition());
            mostShown = std::max(mostShown, EffectShow::Shown().size());
        }
    }
    EXPECT_TRUE(flights[0] == flights[1]);
    EXPECT_GT(mostShown, 0u);
}

TEST(MatchPicture, TheSkyTurnsAndTheStadiumMovesAtItsOwnSpeed) {
    TestGame game;
    StartMatch({1, 9});
    std::string why;
    const auto window = Window::Open({"", 64, 36, true}, why);
    if (!window) GTEST_SKIP() << why;
    SceneObject* show = Create("MatchPicture");
    show->Add<MatchPicture>();
    const StadiumPicture& picture = show->Get<StadiumView>()->picture;
    const auto swaysIn = [&](int steps) {
        const float before = picture.sway, turn = picture.cloudTurn;
        game.Steps(steps);
        EXPECT_GT(picture.cloudTurn, turn);
        return picture.sway - before;
    };
    game.Steps(2);
    const float usual = swaysIn(8);
    EXPECT_GT(usual, 0);
    Single::Engine()->SetIngameProductionSpeed(0.25f);
    EXPECT_NEAR(swaysIn(8), usual / 4, usual / 50);
}

TEST(MatchEffects, AScreensEffectIsShownOverThePark) {
    TestGame game;
    StartMatch({1, 9, true});
    std::string why;
    const auto window = Window::Open({"", 64, 36, true}, why);
    if (!window) GTEST_SKIP() << why;
    OpenIngameUI();
    game.Steps(2);
    OnScreenEffectEvent event;
    event.eEffect = FX_Skill_Rolf_01;
    EventManager::Instance().TriggerEvent(event);
    game.Steps(2);
    EXPECT_EQ(std::ranges::count_if(EffectShow::Shown(), &EffectShow::IsOnScreen), 1);
}
