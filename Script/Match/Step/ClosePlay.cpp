#include "Script/Match/Step/ClosePlay.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

namespace {

constexpr float LeastWay = 0.4f, LongestWay = 0.85f;  // seconds that the throw still needs when the base is shown

// Seconds until the runner is at the base, without the time that he takes to stop there; below 0 once he has passed it.
float SecondsToBase(const KXActionHitter& runner, eBASE base, eBASE before) {
    const Vec3 goal = KXHardKXT::GetPosToBase(base);
    const int ticks = runner.GetTicToRunner(goal, eRunnerTypeToRun::Normal, eRunnerTypeToStop::None);
    const bool isPast = Dot(runner.Actor->GetPosition(true) - goal, goal - KXHardKXT::GetPosToBase(before)) > 0;
    return static_cast<float>(isPast ? -ticks : ticks) * Clock::TickLength;
}

bool IsCloseRace(eBASE base, eBASE before, KXBall& ball, float ahead) {
    const float close = 0.4f + ahead / 4;  // seconds: the earlier, the less sure is the runner's time
    const KXActionHitter* runner = Single::GameState()->GetActionToLineBase(before);
    if (!runner || !ball.IsThrowBall(base) || ball.HasPassedThrowGoal() ||
        ball.GetDistanceToThrow() < Single::HardValue()->GetDefThrowDist_Short(false))
        return false;
    const float ballNeeds = static_cast<float>(ball.GetTicToThrow()) * Clock::TickLength;
    return ballNeeds >= LeastWay && ballNeeds <= LongestWay + ahead &&
           Abs(SecondsToBase(*runner, base, before) - ballNeeds) <= close;
}

}  // namespace

void ClosePlay::FrameMove(KXBall& ball) {
    if (m_base == eBASE::BASE_NONE) {
        if (m_base = Find(ball, 0); m_base != eBASE::BASE_NONE) Film(m_base);
    } else if (!ball.IsThrowBall(m_base) || ball.HasPassedThrowGoal()) {
        m_base = eBASE::BASE_NONE;
    } else if (ball.GetTicToThrow() <= TriggerTic) {
        Single::Engine()->StandStill(StandstillTics);
        m_base = eBASE::BASE_NONE;
    }
}

bool ClosePlay::IsNear(KXBall& ball) {
    constexpr float Soon = 0.5f;  // seconds
    return Find(ball, Soon) != eBASE::BASE_NONE;
}
eBASE ClosePlay::Find(KXBall& ball, float ahead) {
    using enum eBASE;
    const KXJudge& judge = *Single::Judge();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (KXHardKXT::IsPvPMode() || !ball.IsState(eBallState::Throw) || !pitcher || pitcher->m_pThrowInfo.m_bIsError ||
        judge.m_bIsBunt || judge.m_bIsNotOut || Single::Hard()->IsNoChangeBaseCamera())
        return BASE_NONE;
    if (const KXActionHitter* runner = Single::GameState()->GetActionToLineBase(BASE_3)) {
        const bool slides = runner->IsStateToSliding() || ahead > 0;
        return slides && IsCloseRace(BASE_HOME, BASE_3, ball, ahead) ? BASE_HOME : BASE_NONE;
    }
    return ball.IsInGroundToFirstBound() && IsCloseRace(BASE_1, BASE_HOME, ball, ahead) ? BASE_1 : BASE_NONE;
}

void ClosePlay::Film(eBASE base) {
    constexpr int FirstBaseViews = 6;
    ShowDice scope;
    const int view = static_cast<int>(eCameraStep::Base1View) + Dice().Below(FirstBaseViews);
    Single::Camera()->SetCamera(base == eBASE::BASE_HOME ? eCameraStep::BaseHomeView : static_cast<eCameraStep>(view));
}
