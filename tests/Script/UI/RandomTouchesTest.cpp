// Four fingers, the back key and the app's pause at random: a match is never left paused, and never stands still.
#include <random>

#include "Script/App/KXInGameScene.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/Framework/BackKeyManager.h"
#include "Script/UI/InGame/PausingPopup.h"
#include "engine/ui/Ui.h"
#include "tests/Script/UI/PlayedMatch.h"

namespace {

class Fingers {
public:
    explicit Fingers(uint32_t seed) : m_random(seed) {}

    void Act() {
        for (int finger = 0; finger < Count; ++finger)
            if (OneIn(7)) Move(finger);
        if (OneIn(90)) BackKeyManager::Instance()->OnBackKey();
        if (OneIn(400))
            for (const bool paused : {true, false}) TheLoop().Pause(paused);
    }
    bool mayLeave = false;  // the match, by the options

    void Lift() {
        for (int finger = 0; finger < Count; ++finger)
            if (const auto at = std::exchange(m_down[finger], std::nullopt)) Tell(WindowEvent::TouchUp, finger, *at);
    }

private:
    static constexpr int Count = 4;

    uint32_t Below(size_t limit) { return static_cast<uint32_t>(m_random() % limit); }
    bool OneIn(size_t chances) { return Below(chances) == 0; }
    static void Tell(WindowEvent::Kind kind, int finger, Vec2 at) { TheTouches().Hear({kind, finger, at, {}}); }

    // Mostly on something that takes touches, so that popups open and close often.
    Vec2 Target() {
        const auto& boxes = TheTouches().boxes;
        if (boxes.empty() || OneIn(5)) return {static_cast<float>(Below(1280)), static_cast<float>(Below(720))};
        const TouchBox& box = *boxes[Below(boxes.size())];
        if (!mayLeave && box.Object().name == "Leave") return {};
        return TheUi().ToPixels(box.Place().ToWorld(box.Center()));
    }
    void Move(int finger) {
        std::optional<Vec2>& down = m_down[finger];
        if (!down) {
            down = Target();
            Tell(WindowEvent::TouchDown, finger, *down);
            if (OneIn(2)) return;
        } else if (OneIn(2)) {
            *down = *down + Vec2{static_cast<float>(Below(81)) - 40, static_cast<float>(Below(81)) - 40};
            return Tell(WindowEvent::TouchMove, finger, *down);
        }
        Tell(WindowEvent::TouchUp, finger, *std::exchange(down, std::nullopt));
    }

    std::mt19937 m_random;
    std::optional<Vec2> m_down[Count];
};

bool IsInMatch() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine && engine->m_bIsStartEngin && Single::Scene()->IsCurrentScene(eSceneType::InGame);
}
bool IsPopupUp() {
    const auto popups = All<PausingPopup>();
    return std::any_of(popups.begin(), popups.end(), [](const PausingPopup* popup) { return popup->IsUp(); });
}

}  // namespace

TEST(RandomTouches, NeverLeaveAMatchPausedOrStanding) {
    constexpr int Rounds = 8, FramesOfRound = 500, LongestStep = 3000;
    int pauses = 0;
    std::set<eCtrlOrder> given;
    for (uint32_t seed = 1; seed <= 6; ++seed) {
        SCOPED_TRACE(seed);
        TestGame game(seed);
        KXInGameScene::ShowMatches();
        StartMatch({.iSeed = seed, .iInnings = 3, .bPlayed = true, .bPractice = seed == 6, .clubs = "all"});
        Fingers fingers(seed);
        for (int round = 0; round < Rounds && IsInMatch(); ++round) {
            fingers.mayLeave = round == Rounds - 1;
            for (int frame = 0; frame < FramesOfRound && IsInMatch(); ++frame) {
                ASSERT_EQ(Single::Engine()->IsPause, IsPopupUp()) << NameOf(PlayedMatch::Now());
                pauses += IsPopupUp();
                fingers.Act();
                game.Step();
            }
            fingers.Lift();
            for (int press = 0; press < 3; ++press) {  // a question, and the popup under it
                game.Steps(10);
                if (IsInMatch()) BackKeyManager::Instance()->OnBackKey();
            }
            game.Steps(30);
            if (!IsInMatch() || PlayedMatch::Now() == eGameStep::EndGameScore) break;
            for (const CtrlOrder& note : PlayedMatch::Port().Notes()) given.insert(note.eOrder);
            const int visit = Single::GameStep()->GetVisit();
            const auto goesOn = [&] { return !IsInMatch() || Single::GameStep()->GetVisit() != visit; };
            for (int tick = 0; tick < LongestStep && !goesOn(); ++tick) {
                PlayedMatch::Port().Ready();
                for (const ePitchType type : ValuesOf<ePitchType>()) PlayedMatch::Port().Pitch(type);
                game.Step();
            }
            ASSERT_TRUE(goesOn()) << "it stands in " << NameOf(PlayedMatch::Now());
            // On to the other half, so that the fingers meet the panels of both sides.
            if (round == 1 && seed % 2 == 1)
                IngameUI::PlaySampleUntil([] { return !Single::Engine()->IsAttackToUser(); });
        }
        game.Steps(30);  // a match that has been left ends its scene
    }
    EXPECT_GT(pauses, 0);
    using enum eCtrlOrder;
    for (eCtrlOrder order : {Ready, Swing, Bunt, PitchType, Skip}) EXPECT_TRUE(given.contains(order)) << NameOf(order);
}
