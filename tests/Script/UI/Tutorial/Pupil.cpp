#include "tests/Script/UI/Tutorial/Pupil.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Session/KXSceneManagerKXT.h"
#include "Script/UI/InGame/Pitching/KXUIJoystickController.h"
#include "Script/UI/InGame/Pitching/KXUIPitcherControllerManager.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"
#include "Script/UI/Tutorial/TaughtControls.h"
#include "Script/UI/Widgets/UIJoystick.h"

namespace {

using Info = KXUITutorialController::Info;
using Lesson = KXUITutorialController::Lesson;

bool IsInMatch() {
    return Single::Scene()->IsCurrentScene(eSceneType::InGame) && KXGameEngineKXT::Living() &&
           Single::Engine()->m_bIsStartEngin && TestLobby::Screen<KXUITutorialController>();
}

std::string PageName() {
    constexpr const char* Infos[] = {"Situation", "Batting", "ThreeOuts", "HomeRun"};
    constexpr const char* Lessons[] = {"", "Aim", "Pitch", "Throw", "Swing"};
    if (Pupil::Pages().ShownInfo() != Info::None) return Infos[static_cast<int>(Pupil::Pages().ShownInfo())];
    return Pupil::Pages().ShownLesson() == Lesson::None ? "" : Lessons[static_cast<int>(Pupil::Pages().ShownLesson())];
}

}  // namespace

bool Pupil::PlayUntil(const std::function<bool()>& done, const std::function<void()>& watch) {
    constexpr int MostFrames = 20000;
    std::string page;
    int shownFor = 0;
    for (int frame = 0; frame < MostFrames && !done(); ++frame, m_game.Step()) {
        if (!IsInMatch()) continue;
        if (std::exchange(page, PageName()) != page) {
            shownFor = 0;
            if (!page.empty()) seen += page + " ";
        }
        if (watch) watch();
        if (!page.empty() && page == PageName() && ++shownFor > m_patience + TestLobby::SettleFrames) Obey();
    }
    return done();
}

bool Pupil::PlayToTheEnd(const std::function<void()>& watch) {
    return PlayUntil([] { return Single::Scene()->IsCurrentScene(eSceneType::Lobby) && !Single::Scene()->IsLoading(); },
                     watch);
}

void Pupil::Obey() {
    const Info info = Pages().ShownInfo();
    if (info == Info::Batting) return m_game.Press(*TaughtControl(eCtrlOrder::Ready));
    if (info != Info::None) return m_game.Press(*Pages().m_arrInfoStep[static_cast<size_t>(info)]);
    const auto& pitcher = *TestLobby::Screen<KXUIPitcherControllerManager>();
    switch (Pages().ShownLesson()) {
    case Lesson::Aim: {
        constexpr float DragUnits = 20;
        const Vec3 mark = Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos);
        Vec2 way = KXUITutorialController::AimTarget - Vec2{mark.x, mark.y};
        if (!Single::Camera()->IsHitterView()) way.x = -way.x;
        return m_game.Drag(*pitcher.m_pJoystick->m_cUIJoystick, way * (DragUnits / way.Length()));
    }
    case Lesson::Pitch: return m_game.Press(*pitcher.m_pSelPitchType->m_pButtons.at(0));
    case Lesson::Throw: return m_game.Press(*TaughtControl(eCtrlOrder::Throw));
    case Lesson::Swing: return m_game.Press(*TaughtControl(eCtrlOrder::Swing));
    case Lesson::None: return;
    }
}
