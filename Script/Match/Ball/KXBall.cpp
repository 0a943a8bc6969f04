#include "Script/Match/Ball/KXBall.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Step/KXStep_HitsPlay.h"

KXBall::KXBall(SceneObject* object) : m_pObject(object) {}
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

void KXBall::CopyTo(const KXBall* source) {
    if (!source) return;
    m_pBasicInfo.CopyTo(source->m_pBasicInfo);
    m_pStateInfo.CopyTo(source->m_pStateInfo);
    m_pPitchInfo.CopyTo(source->m_pPitchInfo);
    m_pHitFlyInfo.CopyTo(source->m_pHitFlyInfo);
    m_pThrowInfo.CopyTo(source->m_pThrowInfo);
    m_pAttachInfo.CopyTo(source->m_pAttachInfo);
}

void KXBall::SetActive(bool active) {
    m_pBasicInfo.m_bIsActive = active;
    if (m_pObject) m_pObject->SetActive(active);
}

void KXBall::SetPositionToObject(Vec3 pos) {
    m_pBasicInfo.SetPosition(pos);
    if (m_pObject) m_pObject->place.SetLocalPosition(pos);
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
    if (const auto pos = NextPlace()) {
        SetPositionToObject(*pos);
        if (!m_listPostFrameMove.empty()) {
            auto posts = std::exchange(m_listPostFrameMove, {});
            for (const Callback<>& action : posts) action();
        }
    }
    m_pEventInfo.CallEvent();
}

// None when the ball stays where it is: it is held, or a pitch has just ended.
std::optional<Vec3> KXBall::NextPlace() {
    Vec3 pos;
    switch (GetState()) {
    case eBallState::None:
    case eBallState::Attach:
        m_pBasicInfo.SetPosition({});
        m_pBasicInfo.SetRotate({});
        if (m_pObject) m_pObject->place.SetLocalPosition(GetPositionToWorld());
        return std::nullopt;
    case eBallState::Pitch: pos = PastMoveToPitch(); break;
    case eBallState::Throw: pos = EulerToThrow(); break;
    case eBallState::HitToFly:
    case eBallState::ErrorCatch: pos = EulerToHitFly(); break;
    case eBallState::PitchFly: pos = EulerToPitchFly(); break;
    case eBallState::DeadBall: pos = DeadBall(); break;
    case eBallState::Performance: pos = EulerToPerformance(); break;
    default: return std::nullopt;
    }
    return pos == Vec3{} ? std::nullopt : std::optional(pos);
}

// ---- states

void KXBall::ChangeState(eBallState state) {
    if (!IsSimulation()) {
        if (m_pStateInfo.IsPitch()) SendBallEvent(eBallEvent::PitchToEnd);
        if (m_pStateInfo.IsHitFly()) SendBallEvent(eBallEvent::HitFlyToEnd);
        if (StateBallInfo::IsFlying(state)) SendBallEvent(eBallEvent::HitFlyToStart);
    }
    EnterState(state);
    m_pStateInfo.SetState(state);
}

void KXBall::EnterState(eBallState state) {
    m_bIsTrailEnable = state == eBallState::Throw || StateBallInfo::IsFlying(state);
    if (state != eBallState::PitchFly) m_bIsRender = state != eBallState::None;
    switch (state) {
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

void KXBall::SetAttach(eAttachState state, KXActor* holder, Transform* hand) {
    if (state == eAttachState::None || !holder || !hand) return;
    if (auto* step = dynamic_cast<KXStep_HitsPlay*>(Single::GameStep()->GetCurrentStepClass()))
        step->DelBoundToDecision();
    const bool fielded = state == eAttachState::Defense && !IsStates({eBallState::Attach, eBallState::None});
    const Vec3 catchPos = GetPosition();
    ChangeState(eBallState::Attach);
    m_pAttachInfo.Initialize();
    m_pAttachInfo.m_eStateToAttach = state;
    m_pAttachInfo.SetAttach(holder, hand);
    m_pBasicInfo.SetPosition({});
    m_pBasicInfo.SetRotate({});
    if (KXPlayerModel* model = holder->Model()) model->SetOnOffBallCatchEffect(true);
    if (fielded) Announce(eBallMoment::Catch, catchPos);
}

// ---- events

void KXBall::Announce(eBallMoment moment, Vec3 pos, eStadiumCollider collider) {
    if (this != Single::Engine()->GetCurrentBall()) return;  // one that only predicts
    OnBallMomentEvent event;
    event.eMoment = moment;
    event.pBall = this;
    event.vPos = pos;
    event.eCollider = collider;
    EventManager::Instance().TriggerEvent(event);
}

void KXBall::SendBallEvent(eBallEvent event, int frame, Vec3 pos, eStadiumCollider collider) {
    EventParamToBall param;
    param.ePitch = m_pPitchInfo.PitchType();
    param.vBallPos = pos == Vec3{} ? GetPosition() : pos;
    param.vStartPos = m_pPitchInfo.m_pPitchInfo.m_vStartPos;
    param.vRealEndPos = m_pPitchInfo.GetPastInfoToLastPosition();
    param.vInputEndPos = m_pPitchInfo.m_pPitchInfo.m_vEndPos;
    param.vHitPos = m_pHitFlyInfo.GetFlyHistory(0).m_vPos;
    param.eCollider = collider;
    param.iEventFrame = frame;
    m_pEventInfo.Queue(event, param);
}
