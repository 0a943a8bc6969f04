#pragma once
// A match in which the player has the visitors, with its screens, for tests that press them.
//
//     PlayedMatch match;
//     ASSERT_TRUE(match.Until(eGameStep::SelectBallType));   // he bats; match.Until(..., false): he pitches
//     Press(*match.Screen<KXUI_Skip>()->m_pSkip);
//     match.Steps(2);
#include "Script/App/MatchRun.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Presentation/Look/MatchPicture.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/KXUI_IngameMain.h"
#include "engine/app/Window.h"
#include "engine/base/Files.h"
#include "engine/render/Display.h"
#include "engine/ui/Touches.h"
#include "tests/Script/UI/Lobby.h"

// The match is what its ticks made of it; what is touched after one belongs to the next.
struct Watch : Component {
    explicit Watch(int innings) : radio(FirstInning(innings), {}) {}
    int Order() const override { return 1000; }
    void OnTick() override { radio.FrameMove(); }
    MatchRadio radio;
};

struct PlayedMatch : TestScreens {
    explicit PlayedMatch(uint64_t seed = 1, int innings = 3, bool practice = false) : TestScreens(seed) {
        StartMatch({seed, innings, true, 0, {}, practice});
    }
    static KXCtrlPort& Port() { return Single::ActorCtrl()->Port(); }
    static eGameStep Now() { return Single::GameStep()->GetCurrentStep(); }

    bool swings = false;  // at every pitch, while it plays on
    // Plays on by orders, without touches, until the test is true; false: it never was.
    template<class Done> bool UntilTrue(Done done, int mostTicks = 60000) {
        for (int i = 0; i < mostTicks; ++i) {
            if (done()) return true;
            Port().Ready();
            Port().Skip();
            if (i % 40 == 0) Port().Pitch(ePitchType::FourSeam);
            KXBall* ball = swings ? Single::Engine()->GetCurrentBall() : nullptr;
            if (ball && ball->IsPitching() && ball->PitchInfo().m_iFrame == ball->GetSwingFream() + 1)
                Port().Swing(true);
            Step();
        }
        return false;
    }
    // On to a step in which he bats, or pitches.
    bool Until(eGameStep step, bool isBatting = true) {
        swings = step == eGameStep::HitsPlay;
        return UntilTrue([=] { return Now() == step && Single::Engine()->IsAttackToUser() == isBatting; });
    }

    // What the screen shows now, as a PNG. The match goes on by a tick, at the first one by ten.
    bool Picture(const std::filesystem::path& file, int width = 1280, int height = 720) {
        if (!m_show) {
            m_show = Create("MatchPicture");
            m_show->Add<MatchPicture>();
            Steps(9);  // they slide in
        }
        return TestScreens::Picture(file, width, height);
    }

private:
    Ref<SceneObject> m_show;
};
