#include "Script/Match/Ball/KXBall.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_HitsPlay.h"

KXBall::KXBall(SceneObject* pObject) : m_pObject(pObject) {}
KXBall::~KXBall() = default;

void KXBall::Initialize() {
    m_hardValueTable = Single::HardValue();
    m_pBasicInfo.Initialize();
    m_pStateInfo.Initialize();
    m_pPitchInfo.Initialize();
    m_pHitFlyInfo.Initialize();
    m_pThrowInfo.Initialize();
    m_pThrowInfo.InitToThrowCount();
    m_pAttachInfo.AllInitialize();
    m_iAllBallBoundCount = 0;
}

void KXBall::CopyTo(const KXBall* pSource) {
    if (!pSource) return;
    m_pBasicInfo.CopyTo(pSource->m_pBasicInfo);
    m_pStateInfo.CopyTo(pSource->m_pStateInfo);
    m_pPitchInfo.CopyTo(pSource->m_pPitchInfo);
    m_pHitFlyInfo.CopyTo(pSource->m_pHitFlyInfo);
    m_pThrowInfo.CopyTo(pSource->m_pThrowInfo);
    m_pAttachInfo.CopyTo(pSource->m_pAttachInfo);
}

void KXBall::SetActive(bool bActive) {
    m_pBasicInfo.m_bIsActive = bActive;
    if (m_pObject) m_pObject->SetActive(bActive);
}

void KXBall::SetPositionToObject(Vec3 vPos) {
    m_pBasicInfo.SetPosition(vPos);
    if (m_pObject) m_pObject->place.SetLocalPosition(vPos);
}

Vec3 KXBall::GetPositionToWorld() const {
    return m_pAttachInfo.m_pHand && IsAttach() ? m_pAttachInfo.m_pHand->Position() : GetPosition();
}

bool KXBall::IsThrowBall() const {
    constexpr float Aside = 11;  // metres from the hand
    return IsState(eBallState::HitToFly) ||
           (IsState(eBallState::Throw) &&
            GetSpeed() * (static_cast<float>(m_pThrowInfo.m_iTic) / KXTimerKXT::TicsPerSecond) > Aside);
}

KXActionDefender* KXBall::GetAttachAction() const {
    return Single::Engine()->GetActionToDefender(m_pAttachInfo.GetDefPosToAttach());
}

// ---- one tick

void KXBall::FrameMove() {
    if (m_pAttachInfo.m_pAttachActor) ++m_pAttachInfo.m_iCatchTic;
    if (!IsActive()) return;
    Vec3 vPos;
    if (IsMoveOfState(vPos)) {
        SetPositionToObject(vPos);
        if (!m_listPostFrameMove.empty()) {
            auto listPost = std::exchange(m_listPostFrameMove, {});
            for (const Callback<>& pAction : listPost) pAction();
        }
    }
    m_pEventInfo.CallEvent();
}

// False when the ball stays where it is: it is held, or a pitch has just ended.
bool KXBall::IsMoveOfState(Vec3& vPos) {
    switch (GetState()) {
    case eBallState::None:
    case eBallState::Attach:
        m_pBasicInfo.SetPosition({});
        m_pBasicInfo.SetRotate({});
        if (m_pObject) m_pObject->place.SetLocalPosition(GetPositionToWorld());
        return false;
    case eBallState::Pitch: vPos = PastMoveToPitch(); break;
    case eBallState::Throw: vPos = EulerToThrow(); break;
    case eBallState::HitToFly:
    case eBallState::ErrorCatch: vPos = EulerToHitFly(); break;
    case eBallState::PitchFly: vPos = EulerToPitchFly(); break;
    case eBallState::DeadBall: vPos = DeadBall(); break;
    case eBallState::Performance: vPos = EulerToPerformance(); break;
    default: return false;
    }
    return !(vPos == Vec3{});
}

// ---- states

void KXBall::ChangeState(eBallState eState) {
    if (!IsSimulation()) {
        if (m_pStateInfo.IsPitch()) SendBallEvent(eBallEvent::PitchToEnd);
        if (m_pStateInfo.IsHitFly()) SendBallEvent(eBallEvent::HitFlyToEnd);
        if (StateBallInfo::IsFlying(eState)) SendBallEvent(eBallEvent::HitFlyToStart);
    }
    EnterState(eState);
    m_pStateInfo.SetState(eState);
}

void KXBall::EnterState(eBallState eState) {
    m_bIsTrailEnable = eState == eBallState::Throw || StateBallInfo::IsFlying(eState);
    if (eState != eBallState::PitchFly) m_bIsRender = eState != eBallState::None;
    switch (eState) {
    case eBallState::None:
        m_pPitchInfo.Initialize();
        m_pHitFlyInfo.Initialize();
        m_pThrowInfo.Initialize();
        m_pAttachInfo.Initialize();
        m_pEventInfo.Initialize();
        break;
    case eBallState::Pitch:
        m_pHitFlyInfo.Initialize();
        m_pThrowInfo.Initialize();
        m_pAttachInfo.Initialize();
        break;
    case eBallState::Throw:
        m_pHitFlyInfo.InitToFrameAndBound();
        m_pAttachInfo.Initialize();
        break;
    case eBallState::Attach: break;
    default:
        m_pThrowInfo.Initialize();
        m_pAttachInfo.Initialize();
        break;
    }
}

void KXBall::SetAttach(eAttachState eState, KXActor* pCatcher, Transform* pHand) {
    if (eState == eAttachState::None || !pCatcher || !pHand) return;
    if (auto* pStep = dynamic_cast<KXStep_HitsPlay*>(Single::GameStep()->GetCurrentStepClass()))
        pStep->DelBoundToDecision();
    const bool bFielded = eState == eAttachState::Defense && !IsStates({eBallState::Attach, eBallState::None});
    const Vec3 vCaught = GetPosition();
    ChangeState(eBallState::Attach);
    m_pAttachInfo.Initialize();
    m_pAttachInfo.m_eStateToAttach = eState;
    m_pAttachInfo.SetAttach(pCatcher, pHand);
    m_pBasicInfo.SetPosition({});
    m_pBasicInfo.SetRotate({});
    if (KXPlayerModel* model = pCatcher->Model()) model->SetOnOffBallCatchEffect(true);
    if (bFielded) Announce(eBallMoment::Catch, vCaught);
}

// ---- events

void KXBall::Announce(eBallMoment eMoment, Vec3 vPos, eStadiumCollider eCollider) {
    if (this != Single::Engine()->GetCurrentBall()) return;  // one that only predicts
    OnBallMomentEvent event;
    event.eMoment = eMoment;
    event.pBall = this;
    event.vPos = vPos;
    event.eCollider = eCollider;
    EventManager::Instance().TriggerEvent(event);
}

void KXBall::SendBallEvent(eBallEvent eEvent, int iFrame, Vec3 vPos, eStadiumCollider eCollider) {
    EventParamToBall param;
    param.ePitch = m_pPitchInfo.PitchType();
    param.vBallPos = vPos == Vec3{} ? GetPosition() : vPos;
    param.vStartPos = m_pPitchInfo.m_pPitchInfo.m_vStartPos;
    param.vRealEndPos = m_pPitchInfo.GetPastInfoToLastPosition();
    param.vInputEndPos = m_pPitchInfo.m_pPitchInfo.m_vEndPos;
    param.vHitPos = m_pHitFlyInfo.GetFlyHistory(0).m_vPos;
    param.eCollider = eCollider;
    param.iEventFrame = iFrame;
    m_pEventInfo.Queue(eEvent, param);
}
