#include "tests/Script/UI/Versus/TouchPlayer.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/UI/InGame/Batting/KXUIHitterControllerManager.h"
#include "Script/UI/InGame/Hud/KXUI_Skip.h"
#include "Script/UI/InGame/Pitching/KXUIPitcherControllerManager.h"
#include "engine/ui/Touches.h"
#include "tests/Script/UI/Lobby.h"

namespace {

template<class Panel> void TouchOn(std::string_view name) {
    const Panel* panel = TestScreens::Screen<Panel>();
    for (const TouchBox* box : panel ? panel->Object().template AllDown<TouchBox>() : std::vector<TouchBox*>())
        if (box->Object().name == name && TestLobby::Reach(box->Object())) return engine::Press(*box);
}

}  // namespace

void TouchPlayer::Play() {
    constexpr int FramesBetweenTouches = 8;
    const KXGameEngineKXT* match = KXGameEngineKXT::Living();
    if (!match || !match->m_bIsStartEngin) return;
    KXBall* ball = match->GetCurrentBall();
    if (ball && ball->IsPitching() && ball->PitchInfo().m_iFrame == ball->GetSwingFream())
        TouchOn<KXUIHitterControllerManager>("Swing");
    if (++m_frame % FramesBetweenTouches != 0) return;
    TouchOn<KXUI_Skip>("Button");
    TouchOn<KXUIPitcherControllerManager>("Pitch1");
}
