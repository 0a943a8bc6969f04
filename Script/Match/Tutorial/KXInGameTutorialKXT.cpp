#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/KXTutorial3DAnimation.h"

KXInGameTutorialKXT* Single::InGameTutorial() { return &Runtime::Current().Service<KXInGameTutorialKXT>(); }

namespace {

constexpr int ScriptedInning = 9;

enum class Count { Any, Early, Late };  // late: two strikes or three balls

struct StateRule {
    eInning half;
    int batter;  // of the starting nine; 0: any
    Count count;
};

constexpr StateRule StateRules[KXInGameTutorialKXT::StateCount] = {
    {eInning::Top, 0, Count::Early},    // EarlyCount
    {eInning::Top, 0, Count::Late},     // AimlessPitcher
    {eInning::Top, 0, Count::Any},      // SlowRunners
    {eInning::Bottom, 9, Count::Any},   // NinthBatter
    {eInning::Bottom, 9, Count::Late},  // NinthBatterLate
    {eInning::None, 0, Count::Any},     // CentrePitches needs more than a row
    {eInning::Bottom, 1, Count::Any},   // StealLesson
    {eInning::Bottom, 2, Count::Any},   // SecondBatter
    {eInning::Bottom, 2, Count::Late},  // SecondBatterLate
    {eInning::Bottom, 2, Count::Any},   // RunnerOnThird needs more than a row
    {eInning::Bottom, 3, Count::Any},   // ThirdBatter
    {eInning::Bottom, 3, Count::Late},  // ThirdBatterLate
    {eInning::Bottom, 4, Count::Any},   // LongHomeRun
    {eInning::Bottom, 4, Count::Late},  // FourthBatterLate
};

bool IsScriptedHalf(eInning half) {
    return Single::GameState()->m_iInningCount == ScriptedInning && Single::GameState()->m_eInning == half;
}

int BatterNumber() {
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    if (!batter) return 0;
    return static_cast<int>(batter->Info()->eOrderID) - static_cast<int>(eEnterOrder::STARTTING_HITTER_1) + 1;
}

}  // namespace

// ---- the match

void KXInGameTutorialKXT::OnMatchStart() {
    Single::ActorCtrl()->Port().SetGate([this](const CtrlOrder& order) { return Allows(order); });
    const int before =
        std::exchange(Single::GameInfo()->m_iHitterControll, static_cast<int>(eHitterControl::AutoTwoHand));
    if (!m_ownHitterControl) m_ownHitterControl = before;
}

void KXInGameTutorialKXT::OnMatchEnd() {
    if (m_ownHitterControl) Single::GameInfo()->m_iHitterControll = *std::exchange(m_ownHitterControl, std::nullopt);
    if (KXHardKXT::IsTutorialMode()) MatchCheats::Set(&DevSwitches::m_eHomeAction, eGameStep::None);
    Single::GameInfo()->AgainTutorial = false;
    m_states.reset();
    m_qPlayList.clear();
    m_dicIsExcute.clear();
    m_pFinishCallback = {};
    m_eThrowBase = eBASE::BASE_NONE;
    isAimed = isSwingAsked = showsOverlays = false;
}

// ---- control states

bool KXInGameTutorialKXT::IsInningTo9Top() { return IsScriptedHalf(eInning::Top); }
bool KXInGameTutorialKXT::IsInningTo9Bottom() { return IsScriptedHalf(eInning::Bottom); }

int KXInGameTutorialKXT::GetThrowBallCount() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball ? ball->ThrowInfo().m_iAllCount : 0;
}

bool KXInGameTutorialKXT::IsAnyCtrlState(std::initializer_list<int> states) const {
    return std::ranges::any_of(states, [this](int state) { return IsCtrlState(state); });
}

// CentrePitches is worked out before the three that it asks for, and so goes by those of the pitch before.
bool KXInGameTutorialKXT::Holds(int state) const {
    if (state == CentrePitches)
        return !IsAnyCtrlState({SecondBatter, ThirdBatter, LongHomeRun}) && Single::Engine()->IsAttackToUser();
    const KXGameState& game = *Single::GameState();
    const StateRule& rule = StateRules[state - 1];
    if (!IsScriptedHalf(rule.half) || (rule.batter != 0 && rule.batter != BatterNumber())) return false;
    if (state == RunnerOnThird)
        return game.GetBaseOfFirstSafe() == eBASE::BASE_3 || game.GetBaseOfFirstLine() == eBASE::BASE_3;
    const bool isLate = game.m_iStrikeCount >= 2 || game.m_iBallCount >= 3;
    return rule.count == Count::Any || isLate == (rule.count == Count::Late);
}

bool KXInGameTutorialKXT::CheckControlState(int state) {
    const bool holds = Holds(state);
    m_states[static_cast<size_t>(state - 1)] = holds;
    if (holds && state == LongHomeRun) MatchCheats::Set(&DevSwitches::m_eHomeAction, eGameStep::HomeRunNodoubt3);
    return holds;
}

void KXInGameTutorialKXT::SetPlayerControlState() {
    for (int state = 1; state <= StateCount; ++state) CheckControlState(state);
}

bool KXInGameTutorialKXT::Allows(const CtrlOrder& order) const {
    using enum eCtrlOrder;
    switch (order.eOrder) {
    case Ready:
    case Skip:
    case SkipStart:
    case BatCursor:
    case BatCursorEnd:
    case Steal:
    case Release:
    case PressGauge:
    case PitchPoint: return true;
    case PitchType: return isAimed;
    case Swing:
        return isSwingAsked ||
               !IsAnyCtrlState({NinthBatterLate, StealLesson, SecondBatterLate, ThirdBatterLate, FourthBatterLate});
    case Power:
        return IsCtrlState(LongHomeRun) ? order.IsOn()
                                        : !IsAnyCtrlState({NinthBatter, StealLesson, SecondBatter, ThirdBatter});
    case Aim: return IsAnyCtrlState({ThirdBatter, LongHomeRun});
    case Throw: return order.As<eBASE>() == eBASE::BASE_NONE || order.As<eBASE>() == m_eThrowBase;
    case Advance:
    case Turn:
    case AllAdvance:
    case AllTurn:
        return !Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay) || !IsAnyCtrlState({NinthBatter, StealLesson});
    default: return false;  // bunts, walks, pick-offs, substitutes and the trays of options come in later matches
    }
}

// ---- lessons

void KXInGameTutorialKXT::PlayToStartAnimation(Action finish) {
    Play(eInGameTutorialStep::Animation_Start2D, eInGameTutorialStep::Animation_Start3D_Scene09, finish);
}
void KXInGameTutorialKXT::PlayToSelectBallType(Action finish) {
    Play(eInGameTutorialStep::Pitcher_Step1, eInGameTutorialStep::Pitcher_Step3, finish);
}
void KXInGameTutorialKXT::PlayToSelectBallGauge(Action finish) {
    Play(eInGameTutorialStep::Pitcher_Step4, eInGameTutorialStep::Pitcher_Step7, finish);
}
void KXInGameTutorialKXT::PlayToRapidSwing(Action finish) {
    Play(eInGameTutorialStep::Hitter_Step1, eInGameTutorialStep::Hitter_Step3, finish);
}
void KXInGameTutorialKXT::PlayToStealAndBunt(Action finish) {
    Play(eInGameTutorialStep::Hitter_Step5, eInGameTutorialStep::Hitter_Step6, finish);
}
void KXInGameTutorialKXT::PlayToAutoTrace(Action finish) {
    Play(eInGameTutorialStep::Hitter_Step7, eInGameTutorialStep::Hitter_Step8, finish);
}
void KXInGameTutorialKXT::PlayToPowerHit(Action finish) {
    Play(eInGameTutorialStep::Hitter_Step11, eInGameTutorialStep::Hitter_Step11, finish);
}

void KXInGameTutorialKXT::PlayToEndAnimation(Action finish) {
    constexpr eInGameTutorialStep Steps[] = {eInGameTutorialStep::Animation_Start3D_Scene10,
                                             eInGameTutorialStep::Animation_Start2D_Scene11};
    Play(Steps, finish);
}

void KXInGameTutorialKXT::PlayToThrowBase2(Action finish) {
    if (!KXHardKXT::IsTutorialMode() || !IsInningTo9Top() || GetThrowBallCount() != 0) return;
    m_eThrowBase = eBASE::BASE_2;
    Play(eInGameTutorialStep::Throw_Step1, eInGameTutorialStep::Throw_Step1, finish);
}

void KXInGameTutorialKXT::PlayToThrowBase1(Action finish) {
    if (!KXHardKXT::IsTutorialMode() || !IsInningTo9Top() || GetThrowBallCount() != 1) return;
    m_eThrowBase = eBASE::BASE_1;
    Play(eInGameTutorialStep::Throw_Step2, eInGameTutorialStep::Throw_Step2, finish);
}

void KXInGameTutorialKXT::PlayToHitSwing(Action finish) {
    if (!KXHardKXT::IsTutorialMode()) return;
    // On a late count these batters swing only when their lesson asks for it.
    constexpr std::pair<State, eInGameTutorialStep> SwingLessons[] = {
        {NinthBatterLate, eInGameTutorialStep::Hitter_Step4},
        {SecondBatterLate, eInGameTutorialStep::Hitter_Step9},
        {ThirdBatterLate, eInGameTutorialStep::Hitter_Step10},
        {FourthBatterLate, eInGameTutorialStep::Hitter_Step12}};
    for (const auto& [state, lesson] : SwingLessons)
        if (CheckControlState(state)) Play(lesson, lesson, finish);
}

void KXInGameTutorialKXT::PlayToRunnerCtrl(Action finish) {
    if (!KXHardKXT::IsTutorialMode() || !CheckControlState(RunnerOnThird)) return;
    Play(eInGameTutorialStep::Runner_Step1, eInGameTutorialStep::Runner_Step1, finish);
    if (KXActionHitter* runner = Single::GameState()->GetActionToSafeBase(eBASE::BASE_3))
        runner->SetAnimRunToMNAdvance(eBASE::BASE_HOME);
}

void KXInGameTutorialKXT::Play(eInGameTutorialStep first, eInGameTutorialStep last, Action finish) {
    std::vector<eInGameTutorialStep> steps;
    for (int step = static_cast<int>(first); step <= static_cast<int>(last); ++step)
        steps.push_back(static_cast<eInGameTutorialStep>(step));
    Play(steps, std::move(finish));
}

void KXInGameTutorialKXT::Play(std::span<const eInGameTutorialStep> steps, Action finish) {
    if (!KXHardKXT::IsTutorialMode()) return;
    m_pFinishCallback = std::move(finish);
    m_qPlayList.clear();
    for (eInGameTutorialStep step : steps)
        if (m_dicIsExcute.insert(step).second) m_qPlayList.push_back(step);
    PlayTutorial();
}

void KXInGameTutorialKXT::PlayTutorial() {
    if (m_qPlayList.empty()) return OnEventToAnimationFinish();
    OnTutorialOverlayEvent lesson;
    lesson.step = m_qPlayList.front();
    lesson.next = Call<&KXInGameTutorialKXT::PlayTutorial>(this);
    m_qPlayList.pop_front();
    if (KXTutorial3DAnimation::PlayAnimation(lesson.step, lesson.next) || !showsOverlays) return;
    if (lesson.step == eInGameTutorialStep::Throw_Step1 || lesson.step == eInGameTutorialStep::Throw_Step2)
        Single::GameState()->m_eBookingThrowBase = m_eThrowBase;
    EventManager::Instance().TriggerEvent(lesson);
}

void KXInGameTutorialKXT::NextPlayStep() {
    if (m_pFinishCallback) PlayTutorial();
}

void KXInGameTutorialKXT::OnEventToAnimationFinish() {
    if (!m_pFinishCallback) return;
    std::exchange(m_pFinishCallback, {})();
    m_eThrowBase = eBASE::BASE_NONE;
}
