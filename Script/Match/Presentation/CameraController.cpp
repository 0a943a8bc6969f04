#include "Script/Match/Presentation/CameraController.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Engine/KXJudge.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

namespace {

constexpr float Step = Clock::TickLength;
constexpr Vec3 Mound{0, 0, 18};
constexpr float LongestDrift = 20;  // seconds
constexpr float NarrowestFOV = 5, WidestFOV = 42;
constexpr float HomeRunRoom = 9;   // degrees that the ball may climb over the middle
constexpr float HomeRunAway = 60;  // metres to what it looks at then
constexpr float FarOut = 45;       // metres from home: a fly to there has a shot of its own
constexpr float CatchStays = 0.8f, FlyLead = 2.1f, LeastShot = 0.7f;
constexpr float AtBase = 5, GoneFromBase = 9, LongestWait = 6;  // metres, metres, seconds
constexpr float DegreesPerTic = 2.5f;
constexpr int ActionTriggerTic = 3;  // before the throw reaches the base

Vec3 PlaceOf(const KXActor* pActor, Vec3 vElse) { return pActor ? pActor->GetPosition(true) : vElse; }

Vec3 MiddleOfDefense() {
    Vec3 vSum;
    int iCount = 0;
    for (const auto& [ePosition, pActor] : Single::Engine()->GetTeamToDefense()->m_dicActorToDefPos)
        if (pActor) {
            vSum += pActor->GetPosition(true);
            ++iCount;
        }
    return iCount ? vSum / static_cast<float>(iCount) : Vec3{0, 0, 25};
}
KXBall* LivingBall() {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    return pBall && pBall->IsActive() ? pBall : nullptr;
}

}  // namespace

// In the order of the shots.
const CameraController::Move CameraController::Moves[] = {
    &CameraController::FollowTarget, &CameraController::Stand,        &CameraController::FollowTarget,
    &CameraController::FollowTarget, &CameraController::FollowBall,   &CameraController::WaitForCatch,
    &CameraController::WatchHomeRun, &CameraController::FollowTarget, &CameraController::FollowTarget,
    &CameraController::Stand,        &CameraController::LookUpToBall, &CameraController::FollowTarget,
    &CameraController::WatchBase,    &CameraController::OrbitBase,
};

void CameraController::StartDirection(const CameraShot& shot, bool bLeftHanded, SceneObject* pTarget) {
    const bool bGoesOn = shot.eShot == eMatchShot::LookUp && m_cShot.eShot == eMatchShot::Batting;
    const KXCameraInfo cBefore = m_cNow;
    m_cShot = shot;
    m_bLeftHanded = bLeftHanded;
    m_pTarget = pTarget;
    m_iTics = m_iHeldTics = m_iEndTics = 0;
    m_bCaught = false;
    m_vSpeed = {};
    m_fMetres = m_fAccAngle = 0;
    m_cNow.pos = Sided(shot.vStartPos);
    m_cNow.rotate = Quat::Look(Sided(shot.vLookPos) - m_cNow.pos);
    m_cNow.FOV = shot.fStartFOV;
    if (bGoesOn) m_cNow = cBefore;
    if (const auto fly = GetFlyCatch(); shot.eShot == eMatchShot::Fly && fly) {  // from the infield's side
        m_vCatchPos = fly->vPos;
        m_cNow.pos = fly->vPos + (Mound - fly->vPos).Normalized() * shot.vStartPos.z + Axis::Up * shot.vStartPos.y;
    }
    (this->*Moves[static_cast<size_t>(shot.eShot)])();
}
void CameraController::FrameMove() {
    ++m_iTics;
    const KXBall* pBall = LivingBall();
    m_iHeldTics = pBall && pBall->IsAttach() ? m_iHeldTics + 1 : 0;
    m_bCaught |= m_iHeldTics > 0;
    (this->*Moves[static_cast<size_t>(m_cShot.eShot)])();
}
float CameraController::Since() const { return static_cast<float>(m_iTics) * Step; }
void CameraController::LeaveTo(eCameraStep eStep) const { Single::Camera()->SetCamera(eStep, m_pTarget.Get()); }

// ---- people

Vec3 CameraController::TargetPos() const {
    const KXGameEngineKXT* pEngine = Single::Engine();
    switch (m_cShot.eFollows) {
    case eCameraTarget::Side: return Mix(MiddleOfDefense(), {0, 0, 28}, 0.35f);
    case eCameraTarget::Pitcher: return PlaceOf(pEngine->GetActorToPitcher(), Mound);
    case eCameraTarget::Winner: {  // the last pitcher or the last batter
        const bool bDefenders = pEngine->GetTeamToDefense()->IsHome() == Single::GameState()->IsWinToHome();
        return PlaceOf(bDefenders ? pEngine->GetActorToPitcher() : pEngine->GetActorToNowHitter(), Mound);
    }
    case eCameraTarget::Batter: return PlaceOf(pEngine->GetActorToNowHitter(), {});
    default: return m_pTarget ? m_pTarget->place.Position().Flat() : Mound;
    }
}
void CameraController::Stand() {}
void CameraController::FollowTarget() {
    m_cNow.pos = Sided(m_cShot.vStartPos) + Axis::Right * (std::min(Since(), LongestDrift) * m_cShot.fDrift);
    Follow(TargetPos() + m_cShot.vLookPos, m_cShot.fMetres);
}

// Softly, and no slower than what it follows.
void CameraController::Follow(Vec3 vPoint, float fMetres) {
    if (m_fMetres == 0) {
        m_vPoint = vPoint;
        m_fMetres = fMetres;
    } else {
        const float fPull = 2 / m_cShot.fLag, x = fPull * Step,
                    fFade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        const Vec3 vOff = m_vPoint - vPoint, vPush = (m_vSpeed + vOff * fPull) * Step;
        m_vSpeed = (m_vSpeed - vPush * fPull) * fFade;
        m_vPoint = vPoint + (vOff + vPush) * fFade;
        m_fMetres = Mix(m_fMetres, fMetres, 4 * Step);
    }
    const Vec3 vWay = m_vPoint - m_cNow.pos;
    m_cNow.rotate = Quat::Look(vWay);
    m_cNow.FOV = Clamp(2 * Atan(m_fMetres / 2 / std::max(vWay.Length(), 1.0f)) * RadToDeg, NarrowestFOV, WidestFOV);
}

// ---- the ball in play

std::optional<FlyCatch> CameraController::GetFlyCatch() {
    KXBall* pBall = LivingBall();
    const auto& pCatch = Single::GameState()->m_pFlyCatchInfo;
    if (!pBall || !pBall->IsFlyBall() || !pCatch || !pCatch->m_pBallHistory) return {};
    const HitFlyHistory& history = *pCatch->m_pBallHistory;
    if (history.m_vPos.Flat().Length() <= FarOut) return {};
    return FlyCatch{history.m_vPos.Flat(), static_cast<float>(history.m_iTic - pBall->HitFlyInfo().m_iFrame) * Step};
}

void CameraController::FollowBall() {
    Vec3 vBall = m_vPoint;
    if (const KXBall* pBall = LivingBall()) vBall = pBall->GetPositionToWorld();
    // With the ball by the line the eye steps aside, to see along it.
    m_cNow.pos.x = std::max(m_cShot.vStartPos.x, Single::Camera()->TraceValue());
    Follow({vBall.x, vBall.y * 0.5f + 0.6f, vBall.z}, std::max(m_cShot.fMetres, vBall.y * 1.2f + 5));
    const bool bBends = Single::Camera()->IsStep(eCameraStep::HitsPlay_CurveSkill) ||
                        Single::Camera()->IsStep(eCameraStep::HitsPlay_CurveSkill_Brandt);
    if (Since() <= LeastShot || (bBends && LivingBall() && LivingBall()->IsFlyBall()))
        return;  // its bend is seen whole
    if (const auto fly = GetFlyCatch(); fly && fly->fSeconds < FlyLead && fly->fSeconds > LeastShot) {
        LeaveTo(eCameraStep::HitsPlay_Player);
    } else if (const eCameraStep eView = GetBaseViewToChange(); eView != eCameraStep::None) {
        LeaveTo(eView);
    }
}

void CameraController::WaitForCatch() {
    if (const auto fly = GetFlyCatch(); fly && !m_bCaught) m_vCatchPos = fly->vPos;
    const KXBall* pBall = LivingBall();
    const bool bHeld = m_iHeldTics > 0 && pBall;
    Follow((bHeld ? pBall->GetPositionToWorld().Flat() : m_vCatchPos) + m_cShot.vLookPos, m_cShot.fMetres);
    const bool bThrown = m_bCaught && !bHeld,
               bLanded = !m_bCaught && pBall && !pBall->IsFlyBall() && Since() > FlyLead + CatchStays;
    if (static_cast<float>(m_iHeldTics) * Step > CatchStays || bThrown || bLanded)
        LeaveTo(Single::Camera()->OldCameraStep());
}

void CameraController::LookUpToBall() {
    const KXBall* pBall = LivingBall();
    if (!pBall || !pBall->IsState(eBallState::HitToFly)) return;
    const float fPart = Step / m_cShot.fLag;
    m_cNow.rotate = Slerp(m_cNow.rotate, Quat::Look(pBall->GetPositionToWorld() - m_cNow.pos), fPart);
    m_cNow.FOV = Mix(m_cNow.FOV, m_cShot.fStartFOV, fPart);
}

// The batter, and the ball as it climbs.
void CameraController::WatchHomeRun() {
    const Vec3 vAhead = (Sided(m_cShot.vLookPos) - m_cNow.pos).Normalized() * HomeRunAway;
    Vec3 vPoint = m_fMetres == 0 ? m_cNow.pos + vAhead : m_vPoint;
    if (const KXBall* pBall = LivingBall(); pBall && pBall->IsState(eBallState::HitToFly)) {
        const Vec3 vBall = pBall->GetPositionToWorld(), vWay = vBall - m_cNow.pos,
                   vThere = vWay * (HomeRunAway / vWay.Length());
        const float fUp = std::max(vThere.y - HomeRunAway * Sin(HomeRunRoom * DegToRad), vAhead.y);
        vPoint = m_cNow.pos + vAhead;
        if (vBall.z > 4) vPoint = m_cNow.pos + Vec3{Mix(vAhead.x, vThere.x, 0.72f), std::min(fUp, 26.0f), vAhead.z};
    }
    Follow(vPoint, 2 * HomeRunAway * Tan(m_cShot.fStartFOV / 2 * DegToRad));
}

// ---- bases

// A steal or a pick-off. When the ball gets away from there, the field's camera goes after it.
void CameraController::WatchBase() {
    const KXBall* pBall = LivingBall();
    if (!pBall) return;
    const float fAway = Distance(pBall->GetPositionToWorld().Flat(), m_cShot.vLookPos.Flat());
    if (fAway < AtBase) m_iEndTics = 1;
    if (m_iEndTics ? fAway > GoneFromBase : Since() > LongestWait) LeaveTo(eCameraStep::HitsPlay);
}

// Waits for the throw beside the base, goes round it as the ball arrives, and gives the field back when play goes on.
void CameraController::OrbitBase() {
    const Vec3 vBase =
        KXHardKXT::GetPosToBase(Single::Camera()->IsStep(eCameraStep::BaseHomeView) ? eBASE::BASE_HOME : eBASE::BASE_1);
    const KXBall* pBall = LivingBall();
    if (m_iTics == 0) {
        m_cNow.pos = vBase + m_cShot.vStartPos;
    } else if (Abs(m_fAccAngle) < Abs(m_cShot.fDrift)) {
        if (m_fAccAngle != 0 || !pBall || pBall->IsAttach() || pBall->GetTicToThrow() <= ActionTriggerTic) {
            const float fStep =
                std::min(DegreesPerTic, Abs(m_cShot.fDrift) - Abs(m_fAccAngle)) * (m_cShot.fDrift < 0 ? -1.0f : 1.0f);
            m_fAccAngle += fStep;
            m_cNow.pos = vBase + Quat::Around(Axis::Up, fStep) * (m_cNow.pos - vBase);
        }
    } else if (++m_iEndTics > ActionTriggerTic && pBall && !pBall->IsAttach() && !Single::GameState()->Is3Out()) {
        LeaveTo(eCameraStep::HitsPlay);
    }
    m_cNow.rotate = Quat::Look(vBase + m_cShot.vLookPos - m_cNow.pos);
}

bool CameraController::IsCloseRace(eBASE eBase, eBASE eBefore, KXBall& ball) {
    constexpr float LeastWay = 0.5f, LongestWay = 1, Close = 0.7f;  // seconds
    const KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(eBefore);
    if (!pRunner || !ball.IsThrowBall(eBase) ||
        ball.GetDistanceToThrow() < Single::HardValue()->GetDefThrowDist_Short(false))
        return false;
    const float fBall = static_cast<float>(ball.GetTicToThrow()) * Step;
    const float fRunner = static_cast<float>(pRunner->GetTicToRunner(KXHardKXT::GetPosToBase(eBase))) * Step;
    return fBall >= LeastWay && fBall <= LongestWay && Abs(fRunner - fBall) <= Close;
}
eCameraStep CameraController::GetBaseViewToChange() {
    using enum eCameraStep;
    KXBall* pBall = LivingBall();
    const KXJudge* pJudge = Single::Judge();
    const KXGameState* pState = Single::GameState();
    if (!pBall || !pBall->IsState(eBallState::Throw) || KXHardKXT::IsPvPMode() || pJudge->m_bIsBunt ||
        pJudge->m_bIsNotOut || Single::Hard()->IsNoChangeBaseCamera())
        return None;
    if (const KXActionHitter* pRunner = pState->GetActionToLineBase(eBASE::BASE_3))
        return pRunner->IsStateToSliding() && IsCloseRace(eBASE::BASE_HOME, eBASE::BASE_3, *pBall) ? BaseHomeView
                                                                                                   : None;
    if (!IsCloseRace(eBASE::BASE_1, eBASE::BASE_HOME, *pBall)) return None;
    ShowDice scope;
    return static_cast<eCameraStep>(static_cast<int>(Base1View) + Dice().Below(6));
}
