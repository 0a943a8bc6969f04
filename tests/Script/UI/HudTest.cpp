// What the screen tells of a match: count, calls, the pitchers who could come in.
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Hud/InGamePlayerSkillInfo.h"
#include "Script/UI/InGame/Hud/InfoDrawer.h"
#include "Script/UI/InGame/Hud/KXPlayerHUD.h"
#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"
#include "Script/UI/InGame/Hud/KXUIFollowTarget.h"
#include "Script/UI/InGame/Hud/KXUIGameStateBarManager.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfo.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfoManager.h"
#include "Script/UI/InGame/Hud/SkillInfoSide.h"
#include "Script/UI/InGame/Hud/StatCell.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerManager.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToAttacker.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToDefender.h"
#include "Script/UI/InGame/Substitution/KXUIChangePlayerToDefenderPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerInfo.h"
#include "Script/UI/InGame/Substitution/KXUIInGameToPlayerStat.h"
#include "Script/UI/Widgets/KXUIMultiImgButton.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/PlayedMatch.h"

TEST(Hud, TheBarFollowsTheCount) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    const auto& bar = *match.Screen<KXUIGameStateBarManager>();
    const auto lit = [](const std::vector<Ref<SceneObject>>& lamps) {
        return std::count_if(lamps.begin(), lamps.end(), [](const auto& lamp) { return lamp->ActiveInTree(); });
    };
    KXGameState& state = *Single::GameState();
    state.m_iBallCount = 3;
    state.m_iStrikeCount = 1;
    state.m_iOutCount = 2;
    match.Steps(2);
    EXPECT_TRUE(bar.IsActive());
    EXPECT_EQ(lit(bar.m_pBallCountCtrl->m_arrBall), 3);
    EXPECT_EQ(lit(bar.m_pBallCountCtrl->m_arrStrike), 1);
    EXPECT_EQ(lit(bar.m_pBallCountCtrl->m_arrOut), 2);
    state.m_iHitterCntOfInning = state.m_iOutCount = 0;  // the sides have changed, and nobody has come to bat
    match.Steps(2);
    EXPECT_EQ(lit(bar.m_pBallCountCtrl->m_arrBall) + lit(bar.m_pBallCountCtrl->m_arrStrike), 0);
    const auto& names = *match.Screen<KXUISimplePlayerInfoManager>();
    EXPECT_EQ(names.userInfo->m_pOrderName->Text(), "1st");
    EXPECT_EQ(names.opponentInfo->m_arrStatValue[2]->Text(),
              Format("{0}", ToInt(Single::Engine()->GetActorToPitcher()->Info()->ViewVelocity())));
}

TEST(Hud, ABaseIsLitWhileARunnerStandsOnIt) {
    PlayedMatch match;
    match.swings = true;
    const auto& lamps = *match.Screen<KXUIGameStateBarManager>()->m_pBaseCtrl;
    for (const bool arrives : {true, false}) {  // in a play, which is called only afterwards
        const auto isRunning = [&] {
            const KXGameState& state = *Single::GameState();
            return match.Now() == eGameStep::HitsPlay && state.IsSafeRunner(eBASE::BASE_1) == arrives &&
                   state.IsMainSafeRunner(eBASE::BASE_1) != arrives;
        };
        ASSERT_TRUE(match.UntilTrue(isRunning));
        EXPECT_EQ(lamps.m_pBase1On->ActiveSelf(), arrives);
    }
    for (const StepSet steps : {StepSet{eGameStep::EnterHitter}, GameSteps::AtBat}) {  // he ran past it, or stepped off
        const auto isBeside = [&] {
            const KXGameState& state = *Single::GameState();
            return steps.Has(match.Now()) && state.IsMainSafeRunner(eBASE::BASE_1) && state.IsLineRunner(eBASE::BASE_1);
        };
        ASSERT_TRUE(match.UntilTrue(isBeside));
        EXPECT_TRUE(lamps.m_pBase1On->ActiveSelf()) << NameOf(match.Now());
    }
}

TEST(Hud, TagsShowWheneverThePlayTurnsThemOn) {
    PlayedMatch match;
    match.swings = true;
    const auto& tags = *match.Screen<KXPlayerHUD>();
    for (const eGameStep step : {eGameStep::HitsPlay, eGameStep::FoulPlay}) {
        SCOPED_TRACE(NameOf(step));
        const auto isTagged = [&] {
            const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
            return match.Now() == step && pitcher && pitcher->IsActiveHUD();
        };
        ASSERT_TRUE(match.UntilTrue(isTagged));
        match.Step();
        EXPECT_TRUE(tags.Object().ActiveSelf());
        ASSERT_TRUE(match.UntilTrue([&] { return match.Now() == eGameStep::SelectBallType; }));
        match.Step();
        EXPECT_FALSE(tags.Object().ActiveSelf());
    }
}

TEST(Hud, CallsComeAndGo) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    match.Steps(60);  // the last call is over
    auto& calls = *match.Screen<KXUIDecisionManager>();
    const auto call = [&](eDecisionUnit unit, float seconds) {
        KXUIDecisionEvent event;
        event.eUnit = unit;
        event.m_fShowTime = seconds;
        KXUIManager::Instance()->Events().TriggerEvent(event);
        match.Steps(2);
        return calls.IsActiveUnit(unit);
    };
    using enum eDecisionUnit;
    for (eDecisionUnit silent : {Hits, Bound, Error, None}) EXPECT_FALSE(call(silent, 1)) << NameOf(silent);
    for (eDecisionUnit unit :
         {Ball, Strike, StrikeOut, BaseOnBall, DeadBall, Notout, Foul, InfieldFly, GroundRuleDouble, Safe, Out})
        EXPECT_TRUE(call(unit, 1)) << NameOf(unit);
    EXPECT_FALSE(calls.IsActiveUnit(Safe));  // one at a time
    match.Steps(15);
    EXPECT_TRUE(call(Out, 1));  // a second one doesn't make it longer
    match.Steps(22);
    EXPECT_FALSE(calls.IsActiveUnit(Out));
    call(Out, 1);
    match.Steps(30);  // it is fading
    call(Out, 1);
    match.Steps(20);
    EXPECT_TRUE(calls.IsActiveUnit(Out));

    for (const auto& [unit, step] :
         {std::pair{Safe, eGameStep::EnterHitter}, {Score, eGameStep::EnterHitter}, {Foul, eGameStep::InPlayReady}}) {
        call(unit, 1);
        OnChangeStepEvent next;
        next.NextStep = step;
        KXUIManager::Instance()->Events().TriggerEvent(next);
        EXPECT_FALSE(calls.IsActiveUnit(unit)) << "no call stands over the next batter or pitch";
    }

    call(Score, 0);
    match.Steps(90);
    EXPECT_TRUE(call(Score, 0));  // the next run stands for as long as the first
    match.Steps(60);
    EXPECT_TRUE(calls.IsActiveUnit(Score));
    EXPECT_TRUE(call(Homerun, 2));
    EXPECT_FALSE(calls.IsActiveUnit(Score));
}

TEST(Hud, AGrandSlamIsShoutedWhileTheBallFlies) {
    PlayedMatch match;
    match.swings = true;
    const auto isUpAlone = [&] { return match.Now() == eGameStep::SelectBallType && !Single::GameState()->IsRunner(); };
    ASSERT_TRUE(match.UntilTrue(isUpAlone));
    match.Steps(60);  // the last call is over
    KXGameState& state = *Single::GameState();
    const auto& calls = *match.Screen<KXUIDecisionManager>();
    const eEnterOrder batter = Single::Engine()->GetActorToNowHitter(false)->m_pInfo->eOrderID;
    const auto shouts = [&](eDecisionUnit unit) {
        OnMatchMomentEvent flies;
        flies.eMoment = eMatchMoment::HomeRunFlies;
        KXUIManager::Instance()->Events().TriggerEvent(flies);
        const bool shown = calls.IsActiveUnit(unit);
        match.Screen<KXUIDecisionManager>()->SetDisableALL();
        return shown;
    };
    eEnterOrder runner = batter;
    for (const eBASE base : {eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3}) {
        EXPECT_TRUE(shouts(eDecisionUnit::Homerun)) << "before somebody stands on " << NameOf(base);
        runner = static_cast<eEnterOrder>(static_cast<int>(runner) + 1);
        state.AddRunner(base, runner);
    }
    EXPECT_TRUE(shouts(eDecisionUnit::GrandSlam)) << "the batter is no runner yet";
    state.AddRunner(eBASE::BASE_HOME, batter);
    EXPECT_TRUE(shouts(eDecisionUnit::GrandSlam)) << "he is one";
}

TEST(Hud, TheMeterSaysEarlyOrLate) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    auto* batter = Single::Engine()->GetActorToNowHitter()->GetAction<KXActionHitter>();
    auto& meter = static_cast<KXUIDecision_HitTimming&>(*match.Screen<KXUIDecisionManager>()->m_pHitTimming);
    for (const float timing : {-40.0f, -10.0f, 10.0f, 40.0f}) {
        batter->m_pHitInfo = std::make_shared<HitInfo>();
        batter->m_pHitInfo->m_pHitData = std::make_shared<HitData>();
        EXPECT_FALSE(meter.SetValue({}));  // he hit it
        batter->m_pHitInfo->m_pHitData->m_eDirToHitFail = eDirection3D::LookBack;
        batter->m_pHitInfo->m_pHitData->m_fHitTiming = timing;
        EXPECT_TRUE(meter.SetValue({}));
        EXPECT_EQ(meter.m_pSlowSpeed->ActiveSelf(), timing > 10) << timing;
        EXPECT_EQ(meter.m_pFastSpeed->ActiveSelf(), timing < -10) << timing;
    }
}

TEST(Hud, ARelieverComesIn) {
    PlayedMatch match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    match.Steps(10);
    const auto& bar = *match.Screen<KXUIGameStateBarManager>();
    const KXActor* before = Single::Engine()->GetActorToPitcher();
    Press(*bar.m_pButtonCtrl->m_pChangePlayer);
    match.Steps(10);
    auto& popup = *match.Screen<KXUIChangePlayerManager>();
    ASSERT_TRUE(match.Shows<KXUIChangePlayerManager>());
    EXPECT_TRUE(Single::Engine()->IsPause);
    EXPECT_EQ(popup.m_pButtonChange->State(), ButtonState::Disabled);

    Press(*popup.m_pDefender->bench[1]);
    match.Steps(3);
    const KXActor* chosen = popup.m_pDefender->m_pSelectInPlayer;
    ASSERT_TRUE(chosen && chosen != before);
    const auto& outgoing = static_cast<KXUIChangePlayerToDefenderPlayerInfo&>(*popup.m_pDefender->m_pOutPlayerInfo);
    EXPECT_TRUE(outgoing.m_pHealthStat->m_pDown->ActiveInTree() || outgoing.m_pHealthStat->m_pSame->ActiveInTree());
    Press(*popup.m_pButtonChange);
    match.Steps(10);
    EXPECT_FALSE(Single::Engine()->IsPause);
    ASSERT_TRUE(match.Until(eGameStep::EnterPitcher, false));
    match.Steps(10);
    EXPECT_TRUE(match.Screen<KXUIDecisionManager>()->IsActiveUnit(eDecisionUnit::ChangePlayer));
    EXPECT_FALSE(bar.m_pButtonCtrl->m_pChangePlayer->Object().ActiveSelf())
        << "the key to skip his entrance lies there";
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType, false));
    EXPECT_EQ(Single::Engine()->GetActorToPitcher(), chosen);
}

TEST(Hud, TheBattingPageOffersTheBatterAndHisRunners) {
    PlayedMatch match;
    match.swings = true;
    const KXGameState& state = *Single::GameState();
    ASSERT_TRUE(match.UntilTrue([&] {
        return match.Now() == eGameStep::EnterReady && Single::Engine()->IsAttackToUser() && state.IsMainSafeToBase1();
    }));
    match.Screen<KXUIGameStateBarManager>()->OnEventToButtonOfChangePlayer();
    match.Steps(10);
    const KXUIChangePlayerToAttacker& page = *match.Screen<KXUIChangePlayerManager>()->m_pAttacker;
    EXPECT_EQ(page.m_pSelectOutPlayer.Get(), Single::Engine()->GetActorToNowHitter());
    EXPECT_EQ(page.leavers[3]->ActiveSelf(), state.IsMainSafeToBase3());
    Press(*page.leavers[1]->Get<Button>());
    match.Steps(2);
    EXPECT_EQ(page.m_pSelectOutPlayer->Info()->eOrderID, state.GetPlayerToMainSafeBase(eBASE::BASE_1));
    EXPECT_TRUE(page.m_pNonPlayer->ActiveInTree());
}

TEST(Hud, ARaisedStatCountsUpOnceThePanelShows) {
    PlayedMatch match;
    auto& panel = *match.Screen<InGamePlayerSkillInfo>();
    ASSERT_FALSE(panel.Active());
    StatPanel::StartStatAnimation(eStatType::Velocity, 3);
    ASSERT_TRUE(match.UntilTrue([&] { return panel.Active(); }));
    match.Steps(3);
    const int velocity = ToInt(Single::Engine()->GetActorToPitcher()->Info()->ViewVelocity());
    const StatCell& cell = *panel.CellOf(eStatType::Velocity);
    EXPECT_EQ(cell.value->Text(), Format("{0}", velocity - 3));
    EXPECT_TRUE(panel.right->statDrawer->IsOpened());
    match.Steps(90);
    EXPECT_EQ(cell.value->Text(), Format("{0}", velocity));
    EXPECT_FALSE(panel.right->statDrawer->IsOpened());

    panel.right->ToggleStats();  // the user's own choice outlasts the panel's hiding
    panel.Object().SetActive(false);
    match.Steps(2);
    EXPECT_TRUE(panel.right->statDrawer->IsOpened());
}

// A window narrower than 16:9 shows the screens smaller than the picture behind them.
TEST(Hud, AMarkStandsOnThePointThatItFollows) {
    constexpr int Height = 720;
    const Vec3 point{0.3f, -0.2f, 0.5f};
    TestGame game;
    auto& mark = *Create("Mark", &TheUi().Top())->Add<KXUIFollowTarget>();
    for (const int width : {1280, 960}) {
        TheDisplay().Resize(width, Height);
        game.Steps(2);
        Vec2 seen;
        ASSERT_TRUE(TheDisplay().ToScreen(point, seen) && mark.Follow(point));
        const Vec2 at = TheUi().ToPixels(mark.Place().Position());
        EXPECT_NEAR(at.x, seen.x, 1) << width;
        EXPECT_NEAR(Height - at.y, seen.y, 1) << width;
    }
}
