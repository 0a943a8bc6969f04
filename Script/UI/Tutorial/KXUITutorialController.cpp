#include "Script/UI/Tutorial/KXUITutorialController.h"

#include "Script/Framework/Ids/eString.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/StepEvents.h"
#include "Script/Match/Tutorial/TutorialMatch.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/InGame/Pitching/StrikeZoneView.h"
#include "Script/UI/Kit/Spotlight.h"
#include "Script/UI/Tutorial/TaughtControls.h"
#include "engine/ui/Ui.h"

using Platform::Analytics;

namespace {

KXInGameTutorialKXT& Coach() { return *Single::InGameTutorial(); }
void Pause(bool paused) { Single::Engine()->Pause(paused, ePauseReason::Lesson); }

void SendWhenFirstPlayed(std::string_view event) {
    if (!Single::GameInfo()->AgainTutorial) Analytics::SendEvent(event);
}

void ShowOnly(const std::vector<Ref<SceneObject>>& pages, int shown) {
    for (int i = 0; i < std::ssize(pages); ++i) pages[static_cast<size_t>(i)]->SetActive(i == shown);
}

}  // namespace

void KXUITutorialController::OnCreate() {
    IngameUI::OnCreate();
    if (!KXGameEngineKXT::Living()) return;  // the build checks the template without a match
    EventManager::Instance().AddHandler<OnChangeStepEvent>(::Call<&KXUITutorialController::OnChangeStep>(this));
    EventManager::Instance().AddHandler<OnTutorialCatchNearEvent>(
        ::Call<&KXUITutorialController::ShowThrowBase1>(this));
    Port().onOrder.Add(::Call<&KXUITutorialController::OnOrder>(this));
    Single::Judge()->EventToForceOut.Add(::Call<&KXUITutorialController::OnEventToForceOut>(this));
}

// ---- pages

void KXUITutorialController::InfoStep(Info page) {
    if (page != Info::None) GoPichingStep(Lesson::None);
    m_info = page;
    gobtn_skip->SetActive(Single::Login()->m_ConnectAck && GameConfig::IsDevOption());
    ShowOnly(m_arrInfoStep, static_cast<int>(page));
}

void KXUITutorialController::GoPichingStep(Lesson page) {
    m_lesson = page;
    ShowOnly(m_arrStep, static_cast<int>(page) - static_cast<int>(Lesson::Aim));
}

eCtrlOrder KXUITutorialController::TaughtOrder() const {
    switch (m_lesson) {
    case Lesson::Pitch: return eCtrlOrder::PitchType;
    case Lesson::Throw: return eCtrlOrder::Throw;
    case Lesson::Swing: return eCtrlOrder::Swing;
    default: return m_info == Info::Batting ? eCtrlOrder::Ready : eCtrlOrder::None;
    }
}

void KXUITutorialController::OnFrame() {
    if (!KXGameEngineKXT::Living()) return;
    if (m_lesson == Lesson::Aim) CheckAim();
    goMask->Object().SetActive(m_lesson != Lesson::None || (m_info != Info::None && m_info != Info::HomeRun));
    if (m_lesson == Lesson::Aim) return PlaceAimTarget();
    goMask->PointAt(TaughtControl(TaughtOrder()));
}

// ---- what the match does

void KXUITutorialController::OnChangeStep(const OnChangeStepEvent& event) {
    if (event.NextStep == eGameStep::EnterReady) InfoStep(Info::Batting);
    if (event.NextStep == eGameStep::HomeRunAction) {
        constexpr float Seconds = 4;  // then the view is free for the celebration
        InfoStep(Info::HomeRun);
        Single::Coroutine()->WaitMatch(::Call<&KXUITutorialController::ClickHomerunTutorial>(this), Seconds);
    }
    if (event.NextStep != eGameStep::InPlayReady) return;
    m_isPitchTaught = Coach().isSwingAsked = Coach().isAimed = false;
    InfoStep(Single::Engine()->IsAttackToUser() ? Info::None : Info::Situation);
}

// The swing lesson comes on every pitch to him, in the tick in which the ring has shut.
void KXUITutorialController::OnTick() {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || m_isPitchTaught || !IsStep({eGameStep::Pitching}) || !engine->IsAttackToUser()) return;
    KXBall* ball = engine->GetCurrentBall();
    if (!ball || !ball->IsPitching() || ball->PitchInfo().m_iFrame < ball->GetSwingFream()) return;
    m_isPitchTaught = true;
    const KXActionHitter* batter = engine->GetActionToNowHitter(false);
    if (!batter || batter->IsStateToSwing() || batter->IsStateToDeadBall()) return;
    Coach().isSwingAsked = true;
    GoPichingStep(Lesson::Swing);
    Pause(true);
}

void KXUITutorialController::ShowThrowBase1(const OnTutorialCatchNearEvent&) {
    if (Single::Engine()->IsAttackToUser() || std::exchange(bOneThrow, true)) return;
    Coach().m_eThrowBase = eBASE::BASE_1;
    GoPichingStep(Lesson::Throw);
    Pause(true);
}

void KXUITutorialController::OnEventToForceOut() {
    constexpr float Seconds = 0.5f;
    if (!Single::Engine()->IsAttackToUser())
        Single::Coroutine()->WaitMatch(::Call<&KXUITutorialController::ShowThreeOuts>(this), Seconds);
}

void KXUITutorialController::ShowThreeOuts() {
    Pause(true);
    InfoStep(Info::ThreeOuts);
}

// ---- what the player does

void KXUITutorialController::NextPItcherInfoStep() {
    SendWhenFirstPlayed("iT_intro");
    if (!std::exchange(send_itpcontrol, true)) Analytics::SendEvent("iTP_control");
    InfoStep(Info::None);
    GoPichingStep(Lesson::Aim);
}

void KXUITutorialController::CheckAim() {
    if (!Port().IsOpen(eCtrlOrder::PitchPoint)) return;
    const Vec3 mark = Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos);
    const Vec2 way = AimTarget - Vec2{mark.x, mark.y};
    if (way.Length() >= AimTolerance) return;
    Port().MovePitch(way);
    Coach().isAimed = true;
    SendWhenFirstPlayed("iTP_guide");
    GoPichingStep(Lesson::Pitch);
}

void KXUITutorialController::PlaceAimTarget() {
    const float scale = ScreenScale(Object());
    if (const auto zone = StrikeZoneView::FrameOnScreen())
        goMask->PointAt(Rect{zone->x * scale, zone->y * scale, zone->width * scale, zone->height * scale});
    const auto spot = StrikeZoneView::SpotOf({AimTarget.x, AimTarget.y, 0});
    m_goTutorialPos->SetActive(spot.has_value());
    const Vec2 half = ScreenSize(Object()) * 0.5f;
    if (spot) m_goTutorialPos->place.SetLocalPosition({spot->at.x * scale - half.x, half.y - spot->at.y * scale, 0});
}

// Heard before the order acts, so that the match runs again by then.
void KXUITutorialController::OnOrder(const CtrlOrder& order) {
    if (order.eOrder == eCtrlOrder::Ready) {
        SendWhenFirstPlayed("iTB_guide");
        return InfoStep(Info::None);
    }
    if (order.eOrder == eCtrlOrder::PitchType) {
        Analytics::SendEvent("iTP_type");
    } else if (order.eOrder == eCtrlOrder::Throw && m_lesson == Lesson::Throw) {
        SendWhenFirstPlayed("iTP_throwing");
    } else if (order.eOrder == eCtrlOrder::Swing && m_lesson == Lesson::Swing && order.IsOn()) {
        SendWhenFirstPlayed("iTB_swing");
        SendWhenFirstPlayed("iTB_homerun");
    } else {
        return;
    }
    GoPichingStep(Lesson::None);
    Pause(false);
}

void KXUITutorialController::ClickNiceThrowTutorial() {
    SendWhenFirstPlayed("iTP_end");
    Pause(false);
    InfoStep(Info::None);
}

// Also called some seconds after the home run, when another page may show.
void KXUITutorialController::ClickHomerunTutorial() {
    if (m_info == Info::HomeRun) InfoStep(Info::None);
}

void KXUITutorialController::GoLobby() {
    MatchCheats::Set(&DevSwitches::m_vThrowing, {});
    Single::Engine()->ReSetBalance();
    PopupManager::Instance()->Open_PopupLocalization(PopupType::Type2_TwoBtn, eString::Ingame_TutorialSkip_Title,
                                                     eString::Ingame_TutorialSkip, {this, "GoToLobby", GoToLobby});
}

void KXUITutorialController::GoToLobby() {
    Analytics::SendEvent("iT_skip");
    LeaveTutorialMatch(eTutorialStep::a99_iT_skip);
}

// ---- samples

namespace {

// Does what each page asks for, until the wanted one shows.
void PlayTo(KXUITutorialController::Info info, KXUITutorialController::Lesson lesson) {
    KXUITutorialController& pages = *KXUIManager::Instance()->GetUI<KXUITutorialController>();
    IngameUI::PlaySampleUntil([&] {
        if (pages.ShownInfo() == info && pages.ShownLesson() == lesson) return true;
        if (pages.ShownInfo() == KXUITutorialController::Info::Situation) pages.NextPItcherInfoStep();
        if (pages.ShownInfo() == KXUITutorialController::Info::ThreeOuts) pages.ClickNiceThrowTutorial();
        if (pages.ShownLesson() == KXUITutorialController::Lesson::Swing) IngameUI::Port().Swing(true);
        const Vec3 mark = Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos);
        if (pages.ShownLesson() == KXUITutorialController::Lesson::Aim && lesson != KXUITutorialController::Lesson::Aim)
            IngameUI::Port().MovePitch(KXUITutorialController::AimTarget - Vec2{mark.x, mark.y});
        IngameUI::Port().Throw(eBASE::BASE_1);
        return false;
    });
}

}  // namespace

void KXUITutorialController::OpenSample() { PlayTo(Info::Situation, Lesson::None); }

#define TUTORIAL_PAGE(state, info, lesson)                                                                             \
    SAMPLE(                                                                                                            \
        "KXUITutorialController." #state,                                                                              \
        [] { PlayTo(KXUITutorialController::Info::info, KXUITutorialController::Lesson::lesson); },                    \
        ScreenSample::Stage::Tutorial)

INGAME_UI_ON(KXUITutorialController, Tutorial)
TUTORIAL_PAGE(aim, None, Aim)
TUTORIAL_PAGE(pitch, None, Pitch)
TUTORIAL_PAGE(throw, None, Throw)
TUTORIAL_PAGE(threeOuts, ThreeOuts, None)
TUTORIAL_PAGE(batting, Batting, None)
TUTORIAL_PAGE(swing, None, Swing)
TUTORIAL_PAGE(homeRun, HomeRun, None)
