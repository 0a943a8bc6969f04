#include "tests/Test.h"

#include "Script/App/MatchRun.h"
#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionCatcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/Gauge/KXUIPitchGaugeManager.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/Sound/MatchSounds.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/Widgets/Spare/AnimatorEvent.h"
#include "Script/UI/Widgets/Spare/KXUISoundPlay.h"
#include "engine/audio/Audio.h"
#include "engine/data/Preferences.h"
#include "tests/Script/Match/ScriptedPlay.h"

namespace {

// Notes what is heard instead of playing it.
struct Tape : AudioDevice {
    struct Voice {
        std::string name;
        float volume = 0;
    };
    int Start(const std::shared_ptr<const Sound>& sound, double, bool) override {
        const std::string name = sound->name.substr(sound->name.find('/') + 1);
        voices[++last] = {name};
        ++heard[name];
        return last;
    }
    void Set(int voice, Vec3, float volume, float, bool, bool) override {
        voices[voice].volume = volume;
        float& most = loudest[voices[voice].name];
        most = std::max(most, volume);
    }
    void Stop(int voice) override { voices.erase(voice); }
    std::string Now() const {  // what is loud enough to hear
        std::string names;
        for (const auto& [id, voice] : voices)
            if (voice.volume > 0.01f) names += (names.empty() ? "" : " ") + voice.name;
        return names;
    }
    std::map<int, Voice> voices;
    std::map<std::string, int> heard;
    std::map<std::string, float> loudest;
    int last = 0;
};

struct SoundTest : testing::Test {
    TestGame game;
    Tape* tape = nullptr;
    SoundManagerKXT* sound = nullptr;

    void SetUp() override {
        Single::TableData()->LoadTables();
        auto device = std::make_unique<Tape>();
        tape = device.get();
        TheAudio().Use(std::move(device));
        sound = Single::Sound();
        sound->Initialize();
        game.Step();
    }
};

float Loudest(const Sound& sound) {  // tenth of a second
    const size_t window = static_cast<size_t>(sound.rate * sound.channels / 10);
    double most = 0;
    for (size_t at = 0; at < sound.samples.size(); at += window) {
        double sum = 0;
        for (size_t i = at; i < std::min(at + window, sound.samples.size()); ++i)
            sum += std::pow(sound.samples[i] / 32768.0, 2);
        most = std::max(most, sum / static_cast<double>(window));
    }
    return static_cast<float>(10 * std::log10(most + 1e-12));
}

}  // namespace

TEST_F(SoundTest, EveryIdHasASoundThatIsNeitherSilentNorHarsh) {
    for (const auto& [id, row] : TableOf<SoundTable>().GetAllData()) {
        const auto clip = Single::ResourceData()->GetSound(row.ResourcePath);
        ASSERT_TRUE(clip) << row.SoundID;
        const auto [low, high] = std::minmax_element(clip->samples.begin(), clip->samples.end());
        EXPECT_LT(std::max(-*low, +*high), 31500) << row.SoundID;
        EXPECT_GT(Loudest(*clip), -45) << row.SoundID;
        const auto channels = static_cast<size_t>(clip->channels);
        const int first = clip->samples.front(), last = clip->samples[clip->samples.size() - channels];
        if (row.Loop) {
            EXPECT_LT(std::abs(first - last), 1500) << row.SoundID << " clicks when it comes round";
        } else {
            EXPECT_LT(std::max(std::abs(first), std::abs(last)), 400) << row.SoundID << " clicks";
        }
    }
    auto Level = [](eSoundID id) {
        return Loudest(*Single::ResourceData()->GetSound(TableOf<SoundTable>().GetSoundData(id)->ResourcePath));
    };
    const float crowd = std::max(Level(eSoundID::SoundSpectator_spectator_cheer_normal), Level(eSoundID::SoundBGM_Hit));
    EXPECT_GT(Level(eSoundID::SoundEffect_Bat_Hit), crowd + 5);
    EXPECT_GT(Level(eSoundID::SoundReferee_Voice_Strike), crowd + 4);
    const auto Clip = [](eSoundID id) { return TableOf<SoundTable>().GetSoundData(id)->ResourcePath; };
    EXPECT_NE(Clip(eSoundID::SoundBGM_HomeRun), Clip(eSoundID::SoundBGM_HomeRun_Second)) << "both play at once";
}

TEST_F(SoundTest, TheCrowdHoldsItsBreath) {
    sound->PlaySoundMainBGM(eSoundID::SoundBGM_spectator_base_BGM);
    float volumes[3];
    for (const int time : {0, 1, 2}) {
        sound->HoldBreath(time == 1);
        game.Steps(30);
        volumes[time] = tape->voices.begin()->second.volume;
    }
    EXPECT_LT(volumes[1], volumes[0] / 2);
    EXPECT_EQ(volumes[2], volumes[0]);
}

TEST_F(SoundTest, OneMusicGivesWayToTheNext) {
    using enum eSoundID;
    sound->PlaySoundMainBGM(SoundBGM_spectator_base_BGM);
    game.Steps(30);
    EXPECT_EQ(tape->Now(), "Snd_hum");
    sound->PlaySoundMainBGM(SoundBGM_spectator_base_BGM);
    sound->PlaySoundMainBGM(SoundBGM_Hit);
    game.Steps(6);
    EXPECT_EQ(tape->Now(), "Snd_hum Snd_crowd_hit");
    game.Steps(40);
    EXPECT_EQ(tape->Now(), "Snd_crowd_hit");
    EXPECT_EQ(sound->PrevBGM, SoundBGM_spectator_base_BGM);

    sound->SetSoundMute(true);
    game.Step();
    EXPECT_EQ(tape->Now(), "");
    EXPECT_GT(sound->GetVolume(eSoundType::SoundMainBGM), 0);  // muting forgets no volume
    sound->SetSoundMute(false);
    game.Step();
    EXPECT_EQ(tape->Now(), "Snd_crowd_hit");

    sound->PlaySoundSubBGM(SoundBGM_Veda_01, true, 1, 1.02f, {SoundBGM_Hit});
    game.Steps(30);
    sound->PlaySoundMainBGM(SoundBGM_Hit);
    game.Steps(30);
    EXPECT_EQ(tape->Now(), "Snd_band_veda");
    sound->StopSubBGM();
    sound->PlaySoundMainBGM(SoundBGM_Hit);
    sound->PlayOneShotSoundCheer(SoundBGM_HomeRun);
    game.Steps(30);
    sound->AllStop();
    game.Step();
    EXPECT_EQ(tape->Now(), "");
    EXPECT_EQ(sound->PrevBGM, SoundBGM_Hit);
    EXPECT_EQ(sound->CurruentBGM, None);
}

TEST_F(SoundTest, ObjectsSoundAtTheirTimesAndWithTheirClips) {
    SceneObject* bell = Create("Bell");
    UISoundData& timed = bell->Add<KXUISoundPlay>()->listSound.emplace_back();
    timed.fSoundPlayTime = 0.5f;
    timed.PlaySound = eSoundID::SoundEffect_Bat_Hit;
    for (const int heard : {0, 1, 1}) {  // once each time it is shown
        EXPECT_EQ(tape->heard["Snd_crack"], heard);
        game.Steps(ToInt(0.6f / Clock::TickLength));
    }
    bell->Add<AnimatorEvent>()->PlaySoundEffect("SoundEffect_Bat_Hit");
    game.Step();
    EXPECT_EQ(tape->heard["Snd_crack"], 2);
}

TEST_F(SoundTest, TheBatIsHeardAloneAndACrowdIsOneCrowd) {
    using enum eSoundID;
    game.errorsWanted = true;
    SceneObject* body = Create("Batter");
    const float length = sound->PlayOneShotSoundEffect(SoundEffect_Bat_Hit, body);
    EXPECT_GT(length, 0.1f);
    sound->PlayOneShotSoundEffect(SoundEffect_Bat_Hit, Vec3{});  // the same contact, told twice
    sound->PlayOneShotSoundSpectator(SoundSpectator_spectator_cheer_normal);
    game.Step();
    EXPECT_EQ(tape->Now(), "Snd_crack");
    game.Steps(4);
    EXPECT_EQ(tape->Now(), "Snd_crack Snd_cheer");
    for (int i = 0; i < 5; ++i) {
        sound->PlayOneShotSoundSpectator(SoundSpectator_spectator_cheer_jeer);
        game.Steps(6);
    }
    game.Steps(8);
    EXPECT_EQ(tape->Now(), "Snd_boo");

    sound->SetVolume(eSoundType::SoundEffect, 0);
    EXPECT_EQ(sound->PlayOneShotSoundEffect(SoundEffect_Bat_Hit, body), 0);
    sound->SetVolume(eSoundType::SoundEffect, 0.5f);
    EXPECT_EQ(sound->PlayOneShotSoundEffect(SoundEffect_Bat_Hit, body), length);
    EXPECT_EQ(sound->PlayOneShotSoundEffect(None, body), 0);
    EXPECT_EQ(sound->PlayOneShotSoundEffect(SoundEffect_Bat_Hit, nullptr), 0);
    EXPECT_TRUE(game.Logged("Target is null"));
}

TEST_F(SoundTest, AVolumeWrittenByAnotherHandIsSetAnew) {
    ThePreferences().Set("SliderBGM", 0.2f);
    KXHardKXT::InitOptionSoundPrefs();
    EXPECT_EQ(sound->GetVolume(eSoundType::SoundMainBGM), 0.7f);
}

TEST_F(SoundTest, ALoopIsHeardUntilItIsStopped) {
    SceneObject* engine = Create("Mower");
    sound->PlayLoopSoundEffect(eSoundID::SoundEffect_Bat_Hit, engine);
    const auto isPlaying = [=] {
        const AudioSource* source = engine->Get<AudioSource>();
        return source && source->Playing();
    };
    game.Steps(300);
    EXPECT_TRUE(isPlaying());
    sound->StopLoopSoundEffect(engine);
    EXPECT_FALSE(isPlaying());
}

TEST_F(SoundTest, TheCommentatorSpeaksOneLineAtATime) {
    using enum eSoundID;
    sound->PlayOneShotSoundCommentary(SoundCommentary_AD_HOMERUN_7);  // two seconds
    game.Steps(3);
    sound->PlayOneShotSoundCommentary(SoundCommentary_CB_I_L_P_1);
    game.Steps(90);
    EXPECT_EQ(tape->heard["Snd_say_field"], 0) << "its moment had passed";

    sound->PlayOneShotSoundCommentary(SoundCommentary_AD_HOMERUN_7);
    game.Steps(3);
    sound->PlayOneShotSoundCommentary(SoundCommentary_CB_I_L_P_1, false, 1, true);
    game.Steps(9);
    EXPECT_EQ(tape->Now(), "Snd_say_field") << "it cuts in";

    sound->PlayQueuedSoundCommentary({SoundCommentary_AD_GAMESET_RG_H, None, SoundCommentary_AD_BROADEND_1});
    game.Steps(60);
    EXPECT_EQ(tape->Now(), "Snd_say_score");
    game.Steps(60);
    EXPECT_EQ(tape->Now(), "Snd_say_farewell");
}

TEST_F(SoundTest, TheCommentatorMakesWayForTheUmpire) {
    using enum eSoundID;
    sound->PlayOneShotSoundCommentary(SoundCommentary_AD_HOMERUN_7);  // two seconds
    game.Steps(3);
    sound->PlayOneShotSoundReferee(SoundReferee_Voice_Out_1);
    sound->PlayOneShotSoundCommentary(SoundCommentary_CB_I_L_P_1);
    game.Steps(10);
    EXPECT_EQ(tape->Now(), "Snd_out");
    game.Steps(30);
    EXPECT_EQ(tape->Now(), "");
    game.Steps(20);
    EXPECT_EQ(tape->Now(), "Snd_say_field");
}

TEST(SoundDecision, TheNeedleIsHeardByHowWellItWasStopped) {
    using enum eSoundID;
    // Where it is stopped on its way down; -1: nowhere.
    constexpr std::pair<float, eSoundID> Cases[] = {
        {0.3f, SoundEffect_Select_quality_Perfect}, {0.45f, SoundEffect_Select_quality_Normal}, {-1, None}};
    for (const auto& [place, heard] : Cases) {
        ScriptedPlay play(eGameStep::SelectBallType, {1, 9, true});
        KXCtrlPort& port = Single::ActorCtrl()->Port();
        while (!port.IsOpen(eCtrlOrder::SelectGauge)) {
            port.Ready();
            play.Step();
        }
        auto device = std::make_unique<Tape>();
        Tape& tape = *device;
        TheAudio().Use(std::move(device));
        ASSERT_TRUE(port.SelectGauge(ePitchGauge::Classic) && port.Pitch(ePitchType::FourSeam));
        const auto needle = [] { return dynamic_cast<const KXUIPitchGaugeManager*>(Single::StrikeZone()->Gauge()); };
        for (bool isDown = false; !Single::GameStep()->IsCurrentStep(eGameStep::Pitching); play.Step()) {
            if (!needle()) continue;
            isDown |= needle()->Needle(0) >= 1;
            if (isDown && needle()->Needle(0) <= place) port.PressGauge();
        }
        play.Steps(2);
        for (eSoundID id : {SoundEffect_Select_quality_Perfect, SoundEffect_Select_quality_Normal}) {
            const std::string& path = TableOf<SoundTable>().GetSoundData(id)->ResourcePath;
            EXPECT_EQ(tape.heard[path.substr(path.rfind('/') + 1)], id == heard) << place << ": " << path;
        }
    }
}

TEST(SoundDecision, RunsOfTheInningChooseTheWords) {
    using enum eSoundID;
    const struct {
        int before, against, now;
        eSoundID id;
    } cases[] = {{0, 0, 5, SoundCommentary_AD_INNCHANGE_B_4},
                 {1, 4, 1, SoundCommentary_AD_INNCHANGE_C_1},
                 {3, 1, 2, SoundCommentary_AD_INNCHANGE_D_2},
                 {1, 3, 2, SoundCommentary_AD_INNCHANGE_E_2},
                 {1, 3, 3, SoundCommentary_AD_INNCHANGE_F_3},
                 {2, 2, 1, SoundCommentary_AD_INNCHANGE_F_1},
                 {1, 3, 0, None}};
    for (const auto& c : cases) {
        eSoundID id{};
        SoundDecisionController::DecisionScored(id, c.before, c.against, c.now);
        EXPECT_EQ(id, c.id) << c.before << ":" << c.against << " +" << c.now;
    }
}

// Listening changes nothing, and an inning has all that belongs to it.
TEST(MatchSounds, AnInningIsHeard) {
    const MatchOrder order{1, 1};
    const uint64_t unheard = PlayMatch(TestContent(), order, {}).iState;
    TestGame game(order.iSeed);
    auto device = std::make_unique<Tape>();
    Tape& tape = *device;
    TheAudio().Use(std::move(device));
    StartMatch(order);
    Create("Sounds")->Add<MatchSounds>();
    MatchRadio radio(FirstInning(order.iInnings), {});
    for (int i = 0; i < 100000; ++i) {
        radio.FrameMove();
        if (Single::GameStep()->IsCurrentStep(eGameStep::EndGame)) break;
        game.Step();
    }
    game.Steps(10);
    EXPECT_EQ(radio.m_iState, unheard);
    for (const char* name : {"Snd_hum", "Snd_crowd_hit", "Snd_crack", "Snd_mitt", "Snd_strike", "Snd_ball", "Snd_swing",
                             "Snd_pitch", "Snd_strike_2", "Snd_ball_3", "Snd_step", "Snd_cheer", "Snd_say_welcome",
                             "Snd_say_count_a", "Snd_say_out_a", "Snd_say_hit_a"})
        EXPECT_GT(tape.heard[name], 0) << name;
}

TEST(MatchSounds, AShortMatchBeginsWithPlayBall) {
    for (const bool played : {true, false}) {  // who bats is asked whether he is ready; nobody else is
        TestGame game;
        auto device = std::make_unique<Tape>();
        Tape& tape = *device;
        TheAudio().Use(std::move(device));
        StartMatch({1, 3, played});
        Create("Sounds")->Add<MatchSounds>();
        for (int i = 0; i < 2000 && !Single::GameStep()->IsCurrentStep(eGameStep::Pitching); ++i) {
            Single::ActorCtrl()->Port().Ready();
            game.Step();
        }
        EXPECT_EQ(tape.heard["Snd_play"], 1) << played;
    }
}

TEST(MatchSounds, TheFasterTheBallTheLouderTheBat) {
    const auto volumeAt = [](float speed) {
        ScriptedPlay play;
        auto device = std::make_unique<Tape>();
        Tape& tape = *device;
        TheAudio().Use(std::move(device));
        Create("Sounds")->Add<MatchSounds>();
        play.Hit(speed, 10, 0);
        play.Steps(2);
        return tape.loudest["Snd_crack"];
    };
    const float soft = volumeAt(15), hard = volumeAt(45);
    EXPECT_GT(soft, 0);
    EXPECT_GT(hard, soft * 1.5f);
}

TEST(MatchSounds, TheCrowdIsUpUntilWhoHitAHomeRunIsHome) {
    ScriptedPlay play(eGameStep::SelectBallType, {1, 9, true});
    auto device = std::make_unique<Tape>();
    const Tape& tape = *device;
    TheAudio().Use(std::move(device));
    Create("Sounds")->Add<MatchSounds>();
    play.Hit(56, 30, -25);
    const eEnterOrder batter = Single::Engine()->GetActorToNowHitter()->Info()->eOrderID;
    for (int i = 0; i < 900 && !Single::Judge()->IsHomeInPlayer(batter); ++i) play.Step();
    ASSERT_TRUE(Single::Judge()->IsHomeInPlayer(batter));
    EXPECT_NE(tape.Now().find("Snd_ovation"), std::string::npos) << tape.Now();
    Single::Sound()->HoldBreath(true);  // for the next pitch, however soon it comes
    play.Steps(60);
    EXPECT_EQ(tape.Now().find("Snd_ovation"), std::string::npos) << tape.Now();
}

// Before a batter's eye the match hides him.
TEST(MatchSounds, TheMittOfAHiddenCatcherIsHeard) {
    ScriptedPlay play(eGameStep::Pitching);
    while (!play.ball->IsPitching()) play.Step();
    auto device = std::make_unique<Tape>();
    Tape& tape = *device;
    TheAudio().Use(std::move(device));
    KXActionCatcher* catcher = Single::Engine()->GetActionToCatcher();
    catcher->Actor->ToggleActor(eActorType::Catcher, false);
    catcher->SetCatchBall();
    play.Steps(2);
    EXPECT_EQ(tape.heard["Snd_mitt"], 1);
}

TEST(MatchSounds, TheCommentatorTellsOfAGrantedWalk) {
    ScriptedPlay play;
    auto device = std::make_unique<Tape>();
    Tape& tape = *device;
    TheAudio().Use(std::move(device));
    Create("Sounds")->Add<MatchSounds>();
    play.Steps(2);
    OnMatchMomentEvent granted;
    granted.eMoment = eMatchMoment::WalkGranted;
    EventManager::Instance().TriggerEvent(granted);
    play.Steps(30);
    EXPECT_EQ(tape.heard["Snd_say_count_b"], 1);
}
