// Batting practice: pitch after pitch, set by its panel.
#include "Script/UI/InGame/Practice/KXUIExerciseController.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Stadium/KXStadiumController.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/Effects/MatchEffects.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/InGame/Batting/KXUI_SkillIntuition.h"
#include "Script/UI/InGame/Hud/InGamePlayerSkillInfo.h"
#include "Script/UI/InGame/Hud/KXUIDecisionManager.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfo.h"
#include "Script/UI/InGame/Hud/KXUISimplePlayerInfoManager.h"
#include "Script/UI/InGame/Hud/SkillInfoSide.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Practice/ExercisePlayerDetails.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerCard.h"
#include "Script/UI/InGame/Practice/KXUIExercisePlayerWheel.h"
#include "Script/UI/InGame/Practice/KXUIExerciseSelectPlayer.h"
#include "Script/UI/Lobby/Lobby.h"
#include "engine/app/Window.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "tests/Script/Match/GiveSkill.h"
#include "tests/Script/UI/Client.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {
struct Practice : PlayedMatch {
    Practice() : PlayedMatch(3, 3, true) {}
    static KXUIExerciseController& Panel() { return *Screen<KXUIExerciseController>(); }
    static KXUIExerciseSelectPlayer& Popup() { return *Screen<KXUIExerciseSelectPlayer>(); }
    static void Click(const SceneObject& root, std::string_view path) {
        const SceneObject* object = root.Child(path);
        ASSERT_TRUE(object) << path;
        Press(*object->Get<Button>());
    }
};
}  // namespace

TEST(Practice, GoesOnPitchAfterPitch) {
    Practice match;
    const KXSpectatorController* crowd = Single::GameData()->Stadium()->m_pSpectatorController;
    ASSERT_TRUE(crowd);
    EXPECT_FALSE(crowd->Object().ActiveInTree()) << "nobody watches";
    std::map<eGameStep, int> seen;
    eGameStep before = eGameStep::None;
    match.swings = true;
    match.UntilTrue([&] {
        if (match.Now() != std::exchange(before, match.Now())) ++seen[match.Now()];
        const KXGameState& state = *Single::GameState();
        EXPECT_EQ(state.m_iOutCount + state.GetRunnerCount() + state.GetTotalScoreToAway(), 0);
        if (GameSteps::AtBat.Has(match.Now()))
            EXPECT_FALSE(Single::Engine()->GetActionToDefender(eDefensePosition::SHORTSTOP)->IsActive());
        return Single::GameState()->m_iCHPitchCount >= 60;
    });
    EXPECT_EQ(Single::GameState()->m_iCHPitchCount, 60);
    EXPECT_EQ(seen[eGameStep::InPlayReady], 60);
    EXPECT_GT(seen[eGameStep::HitsPlay], 10);
    EXPECT_GT(seen[eGameStep::FoulPlay] + seen[eGameStep::DecisionStrike] + seen[eGameStep::DecisionBall], 3);
    EXPECT_EQ(seen[eGameStep::EnterHitter], 1);
}

// It would vanish as it comes.
TEST(Practice, TheNextPitchDoesntTakeTheCallOfAFoulAway) {
    Practice match;
    ASSERT_TRUE(match.Until(eGameStep::SelectBallType));
    KXUIDecisionEvent foul;
    foul.eUnit = eDecisionUnit::Foul;
    foul.m_fShowTime = 1;
    KXUIManager::Instance()->Events().TriggerEvent(foul);
    OnChangeStepEvent next;
    next.NextStep = eGameStep::InPlayReady;
    KXUIManager::Instance()->Events().TriggerEvent(next);
    match.Steps(15);
    EXPECT_TRUE(match.Screen<KXUIDecisionManager>()->IsActiveUnit(eDecisionUnit::Foul));
}

TEST(Practice, ThePanelSetsPitchLevelAndGuide) {
    Practice match;
    ASSERT_TRUE(match.Until(eGameStep::StartPitch));
    match.Steps(12);
    KXUIExerciseController& panel = match.Panel();
    const auto& pitches = panel.m_arrPitchType;
    match.Click(panel.Object(), "Right/Pitch");
    match.Steps(2);
    ASSERT_TRUE(panel.m_goPitchPopup->ActiveSelf());
    Press(*pitches[1]->Object().Get<engine::Control>());
    match.Steps(2);
    EXPECT_FALSE(panel.m_goPitchPopup->ActiveSelf());
    const ePitchType chosen = Single::Hard()->PitchType();
    EXPECT_EQ(chosen, pitches[1]->m_ePitchType);
    for (int i = 0; i < 3; ++i) {  // the running pitch was chosen before
        ASSERT_TRUE(match.Until(eGameStep::InPlayReady));
        ASSERT_TRUE(match.Until(eGameStep::Pitching));
        EXPECT_EQ(Single::Engine()->GetCurrentBall()->PitchInfo().PitchType(), chosen);
    }

    const KXActor& hitter = *Single::Engine()->GetActorToNowHitter(false);
    const float power = hitter.m_pInfo->ViewPower();
    panel.m_sliderHitterLv->SetValue(1);
    panel.ChageHitterLv();
    EXPECT_EQ(hitter.m_pInfo->m_pServerPlayerInfo->Data->player_level, 14);
    EXPECT_GT(hitter.m_pInfo->ViewPower(), power);

    EXPECT_TRUE(Single::StrikeZone()->IsShowGuidedBall());
    match.Click(panel.Object(), "Left/Guide");
    match.Steps(2);
    EXPECT_FALSE(Single::StrikeZone()->IsShowGuidedBall());
    EXPECT_TRUE(std::ranges::any_of(match.Port().Notes(), [](const CtrlOrder& note) {
        return note.eOrder == eCtrlOrder::ExerciseGuide && !note.IsOn();
    }));
}

TEST(Practice, OthersComeInAsOftenAsOneLikes) {
    Practice match;
    for (int round = 0; round < 3; ++round) {
        ASSERT_TRUE(match.Until(eGameStep::StartPitch));
        match.Steps(12);
        match.Port().Bunt(true);
        EXPECT_TRUE(Single::GameState()->m_bDetailBunt);
        match.Click(match.Panel().Object(), "Left/Players");
        match.Steps(12);
        ASSERT_TRUE(match.Shows<KXUIExerciseSelectPlayer>());
        EXPECT_TRUE(Single::Engine()->IsPause);
        KXUIExerciseSelectPlayer& popup = match.Popup();
        const KXActor* before = Single::Engine()->GetActorToNowHitter(false);
        EXPECT_EQ(popup.m_pHitterWheel->Selected()->m_pInfo->CardUID, before->m_pInfo->CardUID);
        Press(*popup.m_pHitterWheel->slots[6]);
        match.Steps(2);
        if (round != 1) Drag(*popup.m_pPitcherWheel, {0, -2 * KXUIExercisePlayerWheel::SlotHeight});
        match.Steps(60);
        const int64_t hitter = popup.m_pHitterWheel->Selected()->m_pInfo->CardUID;
        const int64_t pitcher = popup.m_pPitcherWheel->Selected()->m_pInfo->CardUID;
        EXPECT_NE(hitter, before->m_pInfo->CardUID);
        match.Click(popup.Object(), "Card/Ok");
        match.Steps(2);
        ASSERT_TRUE(match.Until(eGameStep::Pitching));
        EXPECT_EQ(Single::Engine()->GetActorToNowHitter(false)->m_pInfo->CardUID, hitter) << round;
        EXPECT_EQ(Single::Engine()->GetActorToPitcher()->m_pInfo->CardUID, pitcher) << round;
        EXPECT_FALSE(Single::GameState()->m_bDetailBunt) << "the next batter swings";
        ASSERT_TRUE(match.Until(eGameStep::HitsPlay));
    }
}

// The step of the hit then listens to the ball already, but is never entered.
TEST(Practice, WhoComesInAsTheBatMeetsTheBallIsWaitedFor) {
    Practice match;
    EXPECT_FALSE(match.Port().IsOpen(eCtrlOrder::ChangeExercisePlayers)) << "nobody bats yet";
    ASSERT_TRUE(match.Until(eGameStep::StartPitch));
    match.swings = true;
    ASSERT_TRUE(match.UntilTrue([&] {
        const KXBall* ball = Single::Engine()->GetCurrentBall();
        return match.Now() == eGameStep::Pitching && ball && ball->IsState(eBallState::HitToFly);
    }));
    const auto& others = Single::Engine()->TeamUser()->m_ChangeToExerciseList;
    ASSERT_TRUE(match.Port().ChangeExercisePlayers(0, others.back()->m_pInfo->CardUID));
    match.swings = false;
    for (int tick = 0; tick < 400; ++tick) {
        match.Step();
        EXPECT_NE(match.Now(), eGameStep::InPlayEnd);
    }
    EXPECT_EQ(match.Now(), eGameStep::EnterReady);
}

TEST(Practice, AHomeRunIsSkippedOnlyWhileItFlies) {
    Practice match;
    ASSERT_TRUE(match.Until(eGameStep::StartPitch));
    const KXActor* strongest = std::ranges::max(Single::Engine()->TeamUser()->m_ChangeToExerciseList, {},
                                                [](const KXActor* actor) { return actor->m_pInfo->ViewPower(); });
    ASSERT_TRUE(match.Port().ChangeExercisePlayers(0, strongest->m_pInfo->CardUID));
    match.swings = true;
    const auto flies = [&] { return GameSteps::HomeRunFlight.Has(match.Now()); };
    ASSERT_TRUE(match.UntilTrue([&] { return flies() && match.Port().IsOpen(eCtrlOrder::Skip); }));
    for (int tick = 0; tick < 300 && match.Port().IsOpen(eCtrlOrder::Skip); ++tick) match.Step();
    EXPECT_TRUE(flies());  // it has landed, and is still looked at
}

TEST(Practice, AWheelFollowsTheFingerAndShowsTheRecordOfWhoIsOnItsLine) {
    TestClient client;
    ASSERT_TRUE(client.ReachLobby());
    Lobby::StartPractice();
    ASSERT_TRUE(client.Until([] { return KXGameEngineKXT::Living() && !Single::Scene()->IsLoading(); }, 100000));
    ASSERT_TRUE(client.Until([] { return Practice::Now() == eGameStep::EnterReady; }, 100000));
    client.Steps(12);
    const KXUISimplePlayerInfo& pitcher = *client.Screen<KXUISimplePlayerInfoManager>()->opponentInfo;
    EXPECT_EQ(pitcher.m_arrStatName.front()->Text(), MatchFacts::StatName(eStatType::Stamina)) << "he pitches";
    const auto ownLevel = [](const KXActor* player) {
        const auto& cards = ClientGameData::Model<ClientGameData::PlayersBaseInfo>();
        return std::to_string(cards.GetPlayerDataByIdn(player->Info()->CardUID)->OriginLevel());
    };
    EXPECT_EQ(Practice::Panel().m_labelLv->Text(), ownLevel(Single::Engine()->GetActorToPitcher()));
    EXPECT_EQ(Practice::Panel().m_labelHitterLv->Text(), ownLevel(Single::Engine()->GetActorToNowHitter(false)));
    EXPECT_FALSE(Practice::Panel().hitter->Object().ActiveInTree()) << "READY comes first";
    PlayedMatch::Port().Ready();
    ASSERT_TRUE(client.Until([] { return Practice::Now() == eGameStep::StartPitch; }));
    client.Steps(12);
    Press(*Practice::Panel().hitter);
    client.Steps(30);
    const KXUIExerciseSelectPlayer& popup = Practice::Popup();
    ASSERT_TRUE(popup.IsUp());

    const auto dragBy = [&](KXUIExercisePlayerWheel& wheel, float slots) {
        Drag(wheel, {0, slots * KXUIExercisePlayerWheel::SlotHeight});
        client.Steps(60);
        EXPECT_TRUE(wheel.IsAtRest());
        return wheel.Selected();
    };
    KXUIExercisePlayerWheel& hitters = *popup.m_pHitterWheel;
    const std::vector<KXActor*> listed = hitters.Players();
    const auto before = static_cast<size_t>(std::ranges::find(listed, hitters.Selected()) - listed.begin());
    const KXActor* chosen = dragBy(hitters, 2.3f);
    EXPECT_EQ(chosen, listed[(before + 2) % listed.size()]);
    const ExercisePlayerDetails& details = *popup.m_pHitterDetails;
    EXPECT_EQ(details.card->labelName->Text(),
              Upper(KFSLocalization::GetPlayerName(chosen->Info()->Card().PlayerName)));
    EXPECT_TRUE(client.Until([&] { return details.labelOPS->Text() != "-"; }));

    // A new account's few pitchers make a wheel with two ends.
    KXUIExercisePlayerWheel& pitchers = *popup.m_pPitcherWheel;
    ASSERT_LE(pitchers.Players().size(), 6u);
    dragBy(pitchers, 3);
    EXPECT_EQ(dragBy(pitchers, 3), pitchers.Players().back());
    for (const KXActor* hitter : hitters.Players())
        EXPECT_NE(hitter->Info()->CardUID, pitchers.Selected()->Info()->CardUID);
}

TEST(Practice, AFilterNeverEmptiesAWheel) {
    Practice match;
    ASSERT_TRUE(match.Until(eGameStep::StartPitch));
    match.Panel().ShowSelectPlayerPopup();
    KXUIExercisePlayerWheel& wheel = *match.Popup().m_pPitcherWheel;
    for (const eCardGrade grade : {eCardGrade::Common, eCardGrade::Rare, eCardGrade::Epic, eCardGrade::Legendary}) {
        wheel.ClickGrade(grade);
        ASSERT_FALSE(wheel.Players().empty());
    }
}

TEST(Practice, ASkillTellsTheBatterWhatComes) {
    constexpr int KnowsPitches = 110035;  // one in five
    Practice match;
    ASSERT_TRUE(match.Until(eGameStep::StartPitch));
    for (KXActor* actor : Single::Engine()->TeamUser()->m_ChangeToExerciseList)
        if (actor->m_pInfo->Card().Skill1 == KnowsPitches) Single::GameState()->RegeditToChangeExerciseHitter(actor);
    Single::GameStep()->ChangeStepToDirect(eGameStep::ChangeHitter);
    int told = 0;
    std::string hint;
    for (int i = 0; i < 40; ++i) {
        ASSERT_TRUE(match.Until(eGameStep::InPlayReady));
        ASSERT_TRUE(match.UntilTrue([&] {
            if (match.Shows<KXUI_SkillIntuition>()) hint = match.Screen<KXUI_SkillIntuition>()->m_Label->Text();
            const KXBall* ball = Single::Engine()->GetCurrentBall();
            return match.Now() == eGameStep::Pitching && ball && ball->IsPitching();
        }));
        const std::string shown = std::exchange(hint, {});
        if (shown.empty()) continue;
        ++told;
        EXPECT_EQ(shown,
                  Upper(KXHardKXT::GetStrToPitchType(Single::Engine()->GetCurrentBall()->PitchInfo().PitchType())));
    }
    EXPECT_GT(told, 1);
    EXPECT_LT(told, 20);
    const auto& skills = *match.Screen<InGamePlayerSkillInfo>();
    EXPECT_TRUE(skills.left->skill->ActiveSelf());
    EXPECT_FALSE(skills.right->skill->ActiveSelf());  // the pitcher has none
    EXPECT_EQ(skills.left->skillName->Text(), KFSLocalization::Get("Skill_Name_110035"));
}

TEST(Practice, ACurveShotShowsItsEffectThoughNobodyFields) {
    Practice match;
    std::string why;
    const auto window = Window::Open({"", 64, 36, true}, why);
    if (!window) GTEST_SKIP() << why;
    Create("MatchEffects")->Add<MatchEffects>();
    ASSERT_TRUE(match.Until(eGameStep::StartPitch));
    GiveSkill(*Single::Engine()->GetActorToNowHitter(false)->Info(), eSkillCondition::CurveShot);
    match.swings = true;
    EXPECT_TRUE(match.UntilTrue([&] {
        return match.Now() == eGameStep::HitsPlay && Single::Effect()->IsPlayEffect(eCommonEffect::FX_Skill_Tilde_01);
    }));
}
