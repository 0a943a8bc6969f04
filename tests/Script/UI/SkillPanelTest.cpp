// The controls that skills bring, by touch.
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/OnSkillMusicEvent.h"
#include "Script/Match/Presentation/Sound/MatchSounds.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/InGame/Batting/KXUIControllerPitchInfoForHitter.h"
#include "Script/UI/InGame/Batting/KXUIHitterButtons.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Batting/SkillButtonUI.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"
#include "Script/UI/InGame/Pitching/SkillBalloonUI.h"
#include "Script/UI/Widgets/UIJoystick.h"
#include "engine/audio/Audio.h"
#include "engine/ui/Button.h"
#include "tests/Script/Match/GiveSkill.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

// All players of both clubs have the skill.
struct SkilledMatch : PlayedMatch {
    // Waits for EnterHitter before touching the teams, then gives the skill to the attacking and
    // the defending side alike, so a test needn't care which of them its player controls.
    explicit SkilledMatch(eSkillCondition skill) {
        UntilTrue([] { return Now() == eGameStep::EnterHitter; });
        GiveSkill(*Single::Engine()->GetTeamToAttack(), skill);
        GiveSkill(*Single::Engine()->GetTeamToDefense(), skill);
    }
};

// Holds a reference to the test's own counter, because the device itself is handed over to the
// audio and the test keeps no other hold on it.
struct Band : AudioDevice {  // counts how often the skill's music begins
    explicit Band(int& count) : begun(count) {}
    // Ids count up from 1, so each started sound gets its own and 0 is never handed out. Only the
    // ending of the name is compared, so the folder before it doesn't matter.
    int Start(const std::shared_ptr<const Sound>& sound, double, bool) override {
        if (sound->name.ends_with("Snd_band_veda")) ++begun;
        return ++last;
    }
    void Set(int, Vec3, float, float, bool, bool) override {}
    void Stop(int) override {}
    int& begun;
    int last = 0;
};

}  // namespace

TEST(SkillPanels, TheButtonArmsTheSwing) {
    SkilledMatch match(eSkillCondition::OneTimeSwing);
    ASSERT_TRUE(match.UntilTrue([] { return PlayedMatch::Shows<SkillButtonUI>(); }));
    const auto& panel = *match.Screen<SkillButtonUI>();
    match.Steps(9);  // it slides in
    Press(*panel.skill->Get<Button>());
    match.Steps(3);
    EXPECT_TRUE(IngameUI::Skills().IsSkillActivated());
    EXPECT_TRUE(panel.armed->ActiveInTree());
    // The armed panel mustn't swallow touches meant for the ordinary buttons, so power has to
    // switch on while the skill is active.
    Press(*match.Screen<KXUIHitterControllerManager>()->m_pButtons->m_pPower);  // beside it
    match.Steps(3);
    EXPECT_TRUE(Single::GameState()->IsPowerOn());
}

TEST(SkillPanels, ATapGuessesThePitch) {
    SkilledMatch match(eSkillCondition::PitchPrediction);
    ASSERT_TRUE(match.UntilTrue([] { return PlayedMatch::Shows<KXUIControllerPitchInfoForHitter>(); }));
    match.Steps(9);  // it slides in
    // The guess is compared with the type that this very button carries, so the test doesn't
    // depend on which pitches the pitcher has or how they are sorted.
    const auto& button = *match.Screen<KXUIControllerPitchInfoForHitter>()->mPitchButtonManager->m_pButtons[1];
    Press(button);
    match.Steps(3);
    EXPECT_EQ(IngameUI::Skills().GetPitchGuess(), button.m_ePitchType);
    match.Screen<KXUIHitterControllerManager>()->ToggleTray();  // takes its place
    match.Steps(3);
    EXPECT_FALSE(PlayedMatch::Shows<KXUIControllerPitchInfoForHitter>());
}

TEST(SkillPanels, TheStickMovesTheGuessedSpot) {
    SkilledMatch match(eSkillCondition::GuessHitting);
    // Both must hold before a drag can count: the joystick is in manual mode and the port takes
    // GuessArea orders.
    ASSERT_TRUE(match.UntilTrue(
        [] { return IngameUI::Skills().IsJoystickManual() && PlayedMatch::Port().IsOpen(eCtrlOrder::GuessArea); }));
    const auto spot = [] { return Single::StrikeZone()->GetPosition(eZoneObject::Bat_GuessHitArea).x; };
    match.Steps(9);
    // Once with aiming on and once with it off. The spot is read afresh in each round, since the
    // first drag has already moved it; each drag of 40 to the right must add more than 0.05.
    for (const bool aims : {true, false}) {
        match.Port().Aim(aims);
        const float before = spot();
        Drag(*match.Screen<KXUIHitterControllerManager>()->m_pJoystick, {40, 0});
        match.Steps(3);
        EXPECT_GT(spot(), before + 0.05f) << (aims ? "it goes with his bat" : "");
    }
}

TEST(SkillPanels, ABalloonTellsWhatTheKnuckleballGains) {
    SkilledMatch match(eSkillCondition::UpgradeKnuckle);
    // The condition drives the match as well as watching it: at its checks 40, 80, 120 and so on
    // it orders a two-seam, so pitches are asked for until the balloon shows, and a single order
    // at a bad moment doesn't decide the test.
    EXPECT_TRUE(match.UntilTrue([waited = 0]() mutable {
        if (++waited % 40 == 0) PlayedMatch::Port().Pitch(ePitchType::TwoSeam);
        return PlayedMatch::Shows<SkillBalloonUI>();
    }));
}

TEST(SkillPanels, TheSkillsMusicPlaysOnInPlaceOfTheStadiums) {
    PlayedMatch match;
    Create("Sounds")->Add<MatchSounds>();
    int begun = 0;
    // The counting device goes in before the first music event, so that no start is missed.
    TheAudio().Use(std::make_unique<Band>(begun));
    ASSERT_TRUE(match.Until(eGameStep::InPlayReady));
    OnSkillMusicEvent music;
    music.eMusic = eSoundID::SoundBGM_Veda_01;
    // The second event brings the same music at another pitch while it is still playing. It
    // mustn't begin again, hence the single start expected below.
    for (float pitch : {1.0f, 1.02f}) {  // told before each pitch
        music.fPitch = pitch;
        EventManager::Instance().TriggerEvent(music);
        match.Steps(30);
    }
    EXPECT_EQ(begun, 1);
    EXPECT_TRUE(Single::Sound()->IsInhibitSound(eSoundID::SoundBGM_spectator_base_BGM));

    // Nobody stops the music here: the match runs on until it ends by itself, and the step at that
    // moment must be the change of turns.
    ASSERT_TRUE(match.UntilTrue([] { return !Single::Sound()->IsPlayingSubBGM(eSoundID::SoundBGM_Veda_01); }));
    EXPECT_EQ(PlayedMatch::Now(), eGameStep::ChangeTurns);  // he leaves the mound

    EventManager::Instance().TriggerEvent(music);
    match.Steps(30);
    OnChangeStepEvent replaced;
    replaced.NextStep = eGameStep::EnterPitcher;
    // No step runs between this event and the checks, so the handler has to stop the skill's music
    // and bring back the stadium's within TriggerEvent itself.
    EventManager::Instance().TriggerEvent(replaced);
    EXPECT_FALSE(Single::Sound()->IsPlayingSubBGM(eSoundID::SoundBGM_Veda_01));
    EXPECT_EQ(Single::Sound()->CurruentBGM, eSoundID::SoundBGM_spectator_base_BGM);
}
