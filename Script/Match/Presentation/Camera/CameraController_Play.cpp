// The shots of the ball in play.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Stadium/KXStadiumObject.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/Camera/CameraController.h"
#include "Script/Match/Presentation/Camera/Framing.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/ClosePlay.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_HitsPlay.h"

namespace {

constexpr Vec3 Waist{0, 0.9f, 0}, OverHead{0, 2, 0};
constexpr int LookAhead = 6;  // ticks: the camera makes room for where a batted ball will be

constexpr float FarOut = 45;                           // metres from home: beyond the infield
constexpr float AtBase = 5, GoneFromBase = 9;          // metres
constexpr float RunnerArrives = 9, RunnerSteals = 24;  // metres from a base within which its runner is shown with it
constexpr float LongestWait = 6;                       // seconds for a throw to a base
constexpr float BehindHome = -5, BeforeHome = 3;       // metres: out of the field's shots, and well in them again

KXBall* LivingBall() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && ball->IsActive() ? ball : nullptr;
}

Vec3 BallAhead(KXBall& ball) {
    if (!ball.IsState(eBallState::HitToFly)) return ball.GetPositionToWorld();
    Vec3 ahead = ball.GetPosition() + ball.GetSpeedToVector() * (LookAhead * Clock::TickLength);
    ahead.y = std::max(ahead.y, 0.0f);
    return ahead;
}

// Keeps the runner who is about to reach a base in the picture with it.
void AddRunner(Framing& framing, Vec3 base, float within, void (Framing::*keep)(Vec3) = &Framing::KeepInMiddle) {
    for (eBASE from : {eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3}) {
        const KXActionHitter* runner = Single::GameState()->GetActionToLineBase(from);
        if (!runner) continue;
        const Vec3 at = runner->Body()->place.Position().Flat();
        if (Distance(at, base.Flat()) < within) (framing.*keep)(at + Waist);
    }
}

bool IsFarOut(Vec3 at) { return at.Flat().Length() > FarOut; }

// Behind home, unless it has been thrown back to the field.
bool IsPlayBehindHome(KXBall& ball, float border) {
    const bool comesBack = ball.IsState(eBallState::Throw) && ball.GetPosToThrow().z > BeforeHome;
    return !comesBack && ball.GetPositionToWorld().z < border;
}

// The field is filmed from behind home, and what happens behind home from the mound.
eCameraStep GetStepToWholeField(KXBall& ball) {
    return IsPlayBehindHome(ball, BehindHome) ? eCameraStep::Foul_Ground : eCameraStep::HitsPlay;
}

}  // namespace

// ---- batted balls

// The batter's view follows the ball off the bat and keeps the field under it in sight.
void CameraController::LookUpToBall() {
    constexpr float FieldFrom = 9;  // metres from home
    KXBall* ball = LivingBall();
    if (!ball || !ball->IsState(eBallState::HitToFly) || BallAhead(*ball).z < 0) return;
    Framing framing(m_now.pos, BallAhead(*ball));
    framing.KeepInView(ball->GetPosition());
    framing.KeepInView(Axis::Forward * FieldFrom);
    Frame(framing, m_shot->degrees);
}

// The lens closes in the time that the first fielder needs, and further for a deep ball. It is closed while somebody
// holds the ball.
float CameraController::HitZoom() const {
    constexpr float Shallow = 40, Deep = 100, MostGap = 5;  // metres, metres, degrees
    constexpr float UsualTime = 1.5f;                       // seconds
    Vec3 end = Single::GameState()->GetCatchPosOfFirster();
    float seconds = std::max(Single::Camera()->ZoomTime(), 1.0f);
    KXBall* ball = LivingBall();
    if (ball && (end == Vec3{} || m_shot->kind == eMatchShot::Foul)) {
        end = ball->HitFlyInfo().DecisionBoundPos();
        seconds = UsualTime;
    }
    const float gap = MostGap * Clamp01((end.Length() - Shallow) / (Deep - Shallow));
    const float closed = ball && ball->IsAttach() ? 1 : Clamp01(Since() / seconds);
    return Mix(m_shot->degrees, m_shot->zoomTo - gap, closed);
}

void CameraController::FollowBall() {
    KXBall* ball = LivingBall();
    if (!ball) return;
    // For a ball along the line the camera steps aside.
    if (const float trace = Single::Camera()->TraceValue(); trace != 0 && m_ticks == 0 && m_now.pos.x == 0)
        m_now.pos.x = trace;
    if (ball->IsState(eBallState::Throw)) {
        if (m_shot->info) BackOffFromThrow(*ball);
        FrameThrow(*ball);
    } else if (ball->IsAttach()) {
        const Vec3 holder = ball->GetPositionToWorld().Flat() + Waist;
        Framing framing(m_now.pos, holder);
        AddRunner(framing, holder, AtBase);
        Frame(framing, HitZoom());
    } else {
        if (m_shot->info) MoveToTarget(ball->GetPosition(), ball->GetSpeed());
        FrameBattedBall(*ball);
    }
    if (Since() <= LeastShot) return;
    const bool fromMound = m_shot->looksAt.z < 0;
    if (fromMound || IsPlayBehindHome(*ball, BehindHome)) {
        m_request = !fromMound                            ? eCameraStep::Foul_Ground
                    : IsPlayBehindHome(*ball, BeforeHome) ? eCameraStep::None
                                                          : eCameraStep::HitsPlay;
        return;
    }
    const bool bends = m_shot->follows == eCameraTarget::Target;  // a curve shot is seen whole
    if (!bends && IsOutfieldShotDue(*ball)) m_request = eCameraStep::HitsPlay_Player;
}

// The place where the throw will be caught lies in the middle as soon as the ball can be seen with it. A lens that had
// to open far within a few ticks would jerk: then the throw begins with a cut.
void CameraController::FrameThrow(KXBall& ball) {
    constexpr float Together = 34;  // degrees
    constexpr float MostOpening = 1.4f;
    const Vec3 goal = ball.GetPosToThrow().Flat() + Waist, at = ball.GetPosition();
    const bool together = Angle((goal - m_now.pos).Flat(), (at - m_now.pos).Flat()) < Together;
    Framing framing(m_now.pos, together ? goal : at);
    if (together) AddRunner(framing, goal, RunnerArrives);
    framing.KeepInView(together ? at : goal);
    const Framing::View view = framing.Solve(m_shot->zoomTo, WidestFOV);
    if (HasLasted() && view.degrees > m_now.FOV * MostOpening && !IsCutNear(ball))
        return StartDirection(*m_shot, m_start);
    Aim(view.direction, view.degrees);
}

void CameraController::FrameBattedBall(KXBall& ball) {
    Framing framing(m_now.pos, BallAhead(ball));
    framing.KeepInMiddle(ball.GetPosition());
    const bool alone = m_shot->follows == eCameraTarget::Target;
    // A ball on its way into the stands flies below the call, which is written above the middle.
    const float ground = alone && ball.HitFlyInfo().IsColliderToPeople() ? 0.5f : 1;
    framing.KeepInView(Mix(ball.GetPosition(), ball.GetPosition().Flat(), ground));
    const KXActor* fielder = Single::Engine()->GetActorToDefender(Single::Camera()->CatchDefender());
    if (fielder && !alone) framing.KeepInView(fielder->GetPosition(true) + OverHead);
    Frame(framing, HitZoom());
}

// An outfielder who has dropped the ball mostly goes after it himself, but the match reckons with him only once his
// catch has ended and he is on his feet again.
static const KXActor* GetWhoDropped(const KXBall& ball) {
    using enum eDefensePosition;
    if (!ball.IsState(eBallState::ErrorCatch)) return nullptr;
    for (const eDefensePosition position : {FIELDER_LEFT, FIELDER_CENTER, FIELDER_RIGHT}) {
        const KXActionDefender* fielder = Single::Engine()->GetActionToDefender(position);
        if (!fielder || !fielder->m_pCatchActionInfo.IsPreProcessingToCatchRun()) continue;
        if (fielder->m_bCathchingAction || fielder->IsStateToSlidingCatch() || fielder->IsStateToDiveCatch())
            return fielder->Actor;
    }
    return nullptr;
}

const KXActor* CameraController::GetFielder() {
    const KXBall* ball = LivingBall();
    if (ball && ball->IsAttach()) return ball->GetAttachActor();
    if (const KXActor* man = ball ? GetWhoDropped(*ball) : nullptr) return man;
    return ball ? Single::Engine()->GetActorToDefender(Single::GameState()->GetCatchBallOfFirster()) : nullptr;
}

std::optional<CameraController::FlyCatch> CameraController::GetFlyCatch() {
    KXBall* ball = LivingBall();
    const auto& info = Single::GameState()->m_pFlyCatchInfo;
    if (!ball || !ball->IsFlyBall() || !info || !info->m_pBallHistory) return {};
    const HitFlyHistory& history = *info->m_pBallHistory;
    if (!IsFarOut(history.m_vPos)) return {};
    return FlyCatch{history.m_vPos.Flat(),
                    static_cast<float>(history.m_iTic - ball->HitFlyInfo().m_iFrame) * Clock::TickLength};
}

bool CameraController::IsOutfieldShotDue(KXBall& ball) {
    return !ball.IsAttach() && !ball.IsState(eBallState::Throw) && IsFarOut(ball.GetPosition()) &&
           IsFarOut(Single::GameState()->GetCatchPosOfFirster()) && GetFielder();
}

// The camera's place beside the man who plays the ball, on the side away from it. Where a wall leaves no room behind
// him, the camera goes further round him.
Vec3 CameraController::PlaceByFielder(Vec3 man, float side) const {
    constexpr float Aside = 35, MostAside = 100;  // degrees: the ball comes down beside him, not behind his back
    constexpr float FromWall = 1.5f;              // metres
    const float distance = m_shot->at.z;
    const auto room = [&](Vec3 way) {
        Hit wall;
        const Vec3 from = man + Waist;  // the camera may be higher than the wall, but not above the stands
        return KXPhysicsKXT::CameraCheckGroundCollision(from, from + way * (distance + FromWall), 0.1f, wall)
                   ? Distance(from, wall.point) - FromWall
                   : distance;
    };
    const float turn = Clamp(Acos(Clamp(room(m_awayFromBall) / distance, -1.0f, 1.0f)) * RadToDeg, Aside, MostAside);
    const Vec3 way = Quat::Around(Axis::Up, turn * side) * m_awayFromBall;
    const Vec3 place = man + way * std::max(room(way), FromWall);
    // A ray along the wall passes close to it. The drawn wall is straight between its bends, so it stands further in.
    const float fence = FieldPlan::Of(Runtime::Current()).FenceAt(Atan2(place.x, place.z) * RadToDeg);
    return place - place.Normalized() * std::max(place.Length() + FromWall - fence, 0.0f) + Axis::Up * m_shot->at.y;
}

// To his left, unless the wall of a corner is there where he will play the ball.
float CameraController::SideOfFielder() const {
    constexpr float Enough = 0.7f;  // of the shot's distance
    const Vec3 there = Single::GameState()->GetCatchPosOfFirster().Flat();
    const auto room = [&](float side) { return Distance(PlaceByFielder(there, side).Flat(), there); };
    const float left = room(-1);
    return left > m_shot->at.z * Enough || left > room(1) ? -1.0f : 1.0f;
}

// While the ball comes to the man who plays it, it is seen over his shoulder, with the infield behind it. Once it is
// past him, the next shot looks after it. Another man has shots of his own.
const CameraShot* CameraController::GetNextFielderShot(Vec3 man, Vec3 place, KXBall& ball) const {
    constexpr float Past = 3, High = 9, Elsewhere = 12;  // metres
    constexpr float Apart = 0.85f;                       // of the widest lens: man and ball hardly fit together
    constexpr float Legs = 7;                            // metres a second
    const auto isDue = [&](Vec3 who, Vec3 at) {
        const bool isApart = at.y < High && Angle((at - place).Flat(), (who - place).Flat()) > m_shot->zoomTo * Apart;
        return isApart || Dot(at.Flat() - who, m_awayFromBall) > Past;
    };
    const auto isDueSoon = [&] {  // a shot over his shoulder would only flash up
        const Vec3 meet = Single::GameState()->GetCatchPosOfFirster();
        return isDue(MoveTowards(man, meet.Flat(), Legs * LeastShot),
                     MoveTowards(ball.GetPositionToWorld(), meet, ball.GetSpeed() * LeastShot));
    };
    const bool canCut = IsOverShoulder() || Since() > LeastShot;
    if (canCut && !ball.IsAttach() && (isDue(man, ball.GetPositionToWorld()) || (m_ticks == 0 && isDueSoon())))
        return CameraShots::Get()->Named(m_shot->then);
    return Since() > LeastShot && Distance(place, m_now.pos) > Elsewhere
               ? CameraShots::Get()->Of(eCameraStep::HitsPlay_Player)
               : nullptr;
}

// Moves with the man who plays the ball, and keeps him between itself and the ball, until he throws it.
void CameraController::FollowFielder() {
    constexpr float Near = 5, Pace = 25, Turn = 2;  // metres; metres and radians a second
    KXBall* ball = LivingBall();
    const KXActor* fielder = GetFielder();
    if (!fielder) return;
    const Vec3 man = fielder->GetPosition(true).Flat(), at = ball->GetPositionToWorld(), toBall = at.Flat() - man;
    if (IsOverShoulder() || m_ticks == 0) {
        m_awayFromBall = (IsOverShoulder() ? man : -toBall).Normalized();
    } else if (toBall.Length() > Near) {
        m_awayFromBall = MoveTowards(m_awayFromBall, -toBall.Normalized(), Turn * Clock::TickLength).Normalized();
    }
    if (m_ticks == 0) m_side = SideOfFielder();
    const Vec3 place = PlaceByFielder(man, m_side);
    if (const CameraShot* next = GetNextFielderShot(man, place, *ball)) return StartDirection(*next, m_start);
    m_now.pos = m_ticks == 0 ? place : MoveTowards(m_now.pos, place, Pace * Clock::TickLength);
    const Vec3 ahead = Mix(at, BallAhead(*ball), IsOverShoulder() ? 0.5f : 1);  // there it comes close to the lens
    Framing framing(m_now.pos, Mix(man, ahead, 0.5f), Framing::BetweenRunners);
    for (const Vec3 point : {at, ahead, man, man + m_shot->looksAt * 2}) framing.KeepInView(point);
    framing.KeepBeforeAll(IsOverShoulder() ? at : ahead);
    if (Single::Engine()->IsAttackToUser()) framing.KeepInMiddle(man);
    Frame(framing, m_shot->degrees, m_shot->zoomTo);
    if (ball->IsState(eBallState::Throw) && !IsCutNear(*ball)) m_request = Single::Camera()->OldCameraStep();
}

// The base or the next batter is about to be shown: a shot of the throw before it would only flash up.
bool CameraController::IsCutNear(KXBall& ball) const {
    const float atRest = static_cast<float>(Single::Camera()->RestTics()) * Clock::TickLength;
    return ClosePlay::IsNear(ball) || atRest > KXStep_HitsPlay::WaitAtRest - LeastShot;
}

// Moves with the ball until it lands, on the side of the field, and looks out at it.
void CameraController::FollowFoul() {
    constexpr float Aside = 50, Pace = 0.4f;  // metres towards the middle; of the ball's speed
    KXBall* ball = LivingBall();
    if (!ball) return;
    const Vec3 at = ball->GetPositionToWorld();
    if (ball->IsFlyBall()) {
        Vec3 goal{at.x + (at.x > 0 ? -Aside : Aside), m_now.pos.y, std::max(at.z, StartPos().z)};
        goal.x = Clamp(goal.x, -goal.z / 2, goal.z / 2);  // it stays over fair ground
        m_now.pos = MoveTowards(m_now.pos, goal, ball->GetSpeed() * Pace * Clock::TickLength);
    }
    Framing framing(m_now.pos, at);
    framing.KeepInView(BallAhead(*ball));
    framing.KeepInView(Mix(m_now.pos, at, 0.6f).Flat());  // grass below the stands
    Frame(framing, HitZoom());
}

// From behind the batter along the line of the hit: he, the ball and its arc share the picture.
void CameraController::WatchHomeRun() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const bool flies = ball && ball->IsState(eBallState::HitToFly);
    if (m_ticks == 0) {
        m_catchPos = flies ? ball->HitFlyInfo().DecisionBoundPos().Flat() : Axis::Forward;
        m_arcTop = {};
    }
    const Quat along = Quat::Look(m_catchPos);
    const Vec3 box{m_start.leftHanded ? 0.9f : -0.9f, 0, 0};
    m_now.pos = box + along * (StartPos() - box);
    Framing framing(m_now.pos, box + along * (Sided(m_shot->looksAt) - box));
    framing.KeepInView(box + Axis::Up * 0.3f);
    framing.KeepInView(m_arcTop);
    if (flies) {
        const Vec3 ahead = BallAhead(*ball);
        if ((ahead - m_now.pos).Normalized().y > (m_arcTop - m_now.pos).Normalized().y) m_arcTop = ahead;
        framing.KeepInView(ahead);
    }
    Frame(framing, m_shot->degrees);
}

// ---- bases

// A steal or a pick-off. When the ball gets away from the base, the field's camera goes after it.
void CameraController::WatchBase() {
    if (m_shot->lag > 0) {
        Framing framing(m_now.pos, m_shot->looksAt);
        AddRunner(framing, m_shot->looksAt, RunnerSteals, &Framing::KeepInView);
        Frame(framing, m_shot->degrees);
    }
    KXBall* ball = LivingBall();
    if (!ball) return;
    const float away = Distance(ball->GetPositionToWorld().Flat(), m_shot->looksAt.Flat());
    if (away < AtBase) m_caught = true;
    const bool inPlay = Single::GameStep()->IsCurrentStep(GameSteps::BallInPlay);  // else the pitcher only looks over
    m_endTicks = inPlay ? m_endTicks + 1 : 0;
    if (inPlay && (m_caught ? away > GoneFromBase : static_cast<float>(m_endTicks) * Clock::TickLength > LongestWait))
        m_request = GetStepToWholeField(*ball);
}

// Waits for the throw beside the base, goes round it while the match stands still, and gives the field back when play
// goes on.
void CameraController::OrbitBase() {
    const eBASE which = Single::Camera()->IsStep(eCameraStep::BaseHomeView) ? eBASE::BASE_HOME : eBASE::BASE_1;
    const Vec3 base = KXHardKXT::GetPosToBase(which);
    KXBall* ball = LivingBall();
    const float left = m_shot->orbit - m_fAccAngle, pace = Abs(m_shot->orbit) / ClosePlay::StandstillTics;
    const bool arrives =
        !ball || ball->IsAttach() || ball->GetTicToThrow() <= ClosePlay::TriggerTic || ball->HasPassedThrowGoal();
    if (m_ticks > 0 && (m_fAccAngle != 0 || arrives)) m_fAccAngle += Clamp(left, -pace, pace);
    constexpr int Lingers = 8;  // ticks after the pause, in which the throw is caught
    if (left == 0) {
        ++m_endTicks;
        if (m_endTicks > Lingers && ball && !ball->IsAttach() && !Single::GameState()->Is3Out())
            m_request = GetStepToWholeField(*ball);
    }
    m_now.pos = base + Quat::Around(Axis::Up, m_fAccAngle) * m_shot->at;
    Framing framing(m_now.pos, base + m_shot->looksAt);
    AddRunner(framing, base, RunnerArrives);
    if (const KXActionHitter* safe = Single::GameState()->GetActionToSafeBase(which))  // he may run on past the base
        framing.KeepInView(base + MoveTowards(Vec3{}, safe->Actor->GetPosition(true) - base, RunnerArrives) + Waist);
    if (ball && m_fAccAngle != 0 && Distance(ball->GetPositionToWorld(), base) < RunnerArrives)
        framing.KeepInView(ball->GetPositionToWorld());
    Frame(framing, m_shot->degrees);
}

// The batter and the base that he has reached; he may have run on past it.
void CameraController::ShowBatter() {
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    if (!batter) return;
    const eBASE base = Single::GameState()->GetBaseToSafePlayer(batter->Info()->eOrderID);
    const Vec3 man = batter->GetPosition(true).Flat();
    Framing framing(m_now.pos, man + Waist, Framing::BetweenRunners);
    framing.KeepInMiddle(KXHardKXT::GetPosToBase(base));
    framing.KeepInView(man + OverHead);
    Frame(framing, m_shot->degrees);
}
