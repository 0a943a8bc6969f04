// Pitches. The whole path is worked out when the ball leaves the hand: an unseen ball flies from pitching point to
// pitching point, then its record is stretched in time and bent so that it starts in the hand and ends where it must.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Tables/PitchingTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {
constexpr int MostPitchFrames = 101;
constexpr float PointReached = 0.01f;  // metres short of a pitching point
}  // namespace

// ---- the records

void BasePitchInfo::Initialize() {
    float fStatControll = m_fStatControll;
    *this = {};
    m_fStatControll = fStatControll;
}
void BasePitchInfo::CopyTo(const BasePitchInfo& source) {
    *this = source;
    AddVariation();
}
void BasePitchInfo::SetPitchPoint(const std::vector<PitchingPointData>& dicPitchPoint) {
    m_dicPitchPoint = dicPitchPoint;
    AddVariation();
}
void BasePitchInfo::AddVariation() {
    Vec2 vSum;
    for (size_t i = 0; i < m_dicPitchPoint.size(); ++i) {
        Vec3& vOffset = m_dicPitchPoint[i].OffsetPos;
        const std::vector<float>* pOwn = m_RotationVariation.Find(static_cast<int>(i));
        if (pOwn && pOwn->size() >= 2) {
            Vec2 vOwn{(*pOwn)[0], (*pOwn)[1]};
            vOffset.x = vOwn.x;
            vOffset.y = vOwn.y;
            vSum += vOwn;
        } else {
            vOffset.x += vSum.x;
            vOffset.y += vSum.y;
        }
    }
}

void PitchBallInfo::Initialize() {
    PitchBallInfo fresh;
    fresh.m_pPitchInfo = std::move(m_pPitchInfo);
    fresh.m_pPitchInfo.Initialize();
    fresh.vNotInitEndPosition = vNotInitEndPosition;
    fresh.m_vPitchPos = m_vPitchPos;
    fresh.m_dicPastPitchInfo = std::move(m_dicPastPitchInfo);
    fresh.m_dicPastPitchInfo.clear();
    *this = std::move(fresh);
}
void PitchBallInfo::InitToSimulationInfo() {
    m_iFrame = m_iFrameToAll = 0;
    m_dicPastPitchInfo.clear();
}
void PitchBallInfo::CopyTo(const PitchBallInfo& source) {
    m_pPitchInfo = source.m_pPitchInfo;
    m_iPassPoint = source.m_iPassPoint;
    m_iTargetPoint = source.m_iTargetPoint;
    m_dicPastPitchInfo = source.m_dicPastPitchInfo;
    m_bIsSimulation = source.m_bIsSimulation;
    m_iFrameToAll = source.m_iFrameToAll;
    m_iFrame = source.m_iFrame;
}
const PitchingPointData* PitchBallInfo::GetPitchPoint(int iIndex) const {
    const auto& list = m_pPitchInfo.m_dicPitchPoint;
    return static_cast<size_t>(iIndex) < list.size() ? &list[static_cast<size_t>(iIndex)] : nullptr;
}
const PitchPastInfo* PitchBallInfo::GetPastInfo(int iFrame) const {
    return static_cast<size_t>(iFrame) < m_dicPastPitchInfo.size() ? &m_dicPastPitchInfo[static_cast<size_t>(iFrame)]
                                                                   : nullptr;
}
Vec3 PitchBallInfo::GetPastInfoToLastPosition() const {
    return m_dicPastPitchInfo.empty() ? Single::HardValue()->v_StrikeCenter : m_pPitchInfo.m_vEndPos;
}
int PitchBallInfo::GetSwingFream() const {
    int iPlate = m_dicPastPitchInfo.empty() ? 0 : m_iFrameToAll - 1;  // the frame that ends the path to the plate
    return iPlate - (ToInt(RoundEven(KXHardKXT::ContactTics / Single::Hard()->fSwingTic)) + 2);
}

// ---- building the path

void KXBall::ReadyToPitch(const BasePitchInfo& info) {
    if (CheckExceptionToPitch(info)) SetPitchInfo(info);
}
void KXBall::SetPitchInfo(const BasePitchInfo& info) {
    BasePitchInfo own;
    own.CopyTo(info);  // it may be this ball's
    m_pPitchInfo.Initialize();
    m_pPitchInfo.m_pPitchInfo = std::move(own);
    m_pPitchInfo.m_vPitchPos = info.m_vEndPos;
    SetPitchInfoToBasicConvet();
    SimulationToPitch();
    SetPitchInfoToPath();
    SetPositionToObject(m_pPitchInfo.m_pPitchInfo.m_vStartPos);
}

void KXBall::SetPitchInfoToBasicConvet() {
    PitchBallInfo& pitch = m_pPitchInfo;
    const PitchingPointData* pStart = pitch.GetPitchPointToStart();
    if (!pStart) return;
    const BasePitchInfo& base = pitch.m_pPitchInfo;
    pitch.m_fStartSpeed = GetSpeedToPointInfo(pStart) * (1 + base.m_fReductionSpeed);
    SetSpeed(pitch.m_fStartSpeed);
    if (pitch.m_fStartSpeed == 0) {
        LogError(Format("투구 초기속도가 0입니다!!(투구타입:{0}, Min:{1}, Max{2}, 구종능력치{3}, 구속게이지{4})",
                        base.m_ePitchType, pStart->SpeedMin, pStart->SpeedMax, base.m_fStatPitch, base.m_fGaugeSpeed));
        SetSpeed(20);
    }
    pitch.m_fViewSpeed = GetSpeedToView(pStart) * (1 + base.m_fReductionSpeed);
    pitch.m_iPassPoint = 0;
    pitch.m_iTargetPoint = base.m_dicPitchPoint.size() > 1 ? 1 : -1;
    const PitchingPointData* pTarget = pitch.GetPitchPoint(pitch.m_iTargetPoint);
    SetDirection(pStart->IsAddDirection()
                     ? pStart->GetAddDirection(GetPitchSpeedRatioToStart())
                     : KXMath::GetDirection(pStart->Position, pTarget ? pTarget->Position : Vec3{}));
    SetPositionToObject(pStart->Position);
}

float KXBall::GetSpeedToPointInfo(const PitchingPointData* pPoint, float fStat) const {
    if (!pPoint || pPoint->SpeedMin == 0 || pPoint->SpeedMax == 0) return 0;
    float fTop = KXMath::Lerp(pPoint->SpeedMin, pPoint->SpeedMax, std::max(fStat, 0.0f));
    return KXMath::Lerp(pPoint->SpeedMin, fTop, Clamp01(m_pPitchInfo.m_pPitchInfo.m_fGaugeSpeed));
}
float KXBall::GetPitchSpeedRatioToStart() const {
    const PitchingPointData* pStart = m_pPitchInfo.GetPitchPointToStart();
    return pStart ? KXMath::Divide(m_pPitchInfo.m_fStartSpeed, pStart->SpeedMax) : 0;
}
float KXBall::GetSpeedToView(const PitchingPointData* pPoint) const {
    float fStat = m_pPitchInfo.m_pPitchInfo.m_fStatPitch * static_cast<float>(HardValue().i_MaxPitcherStat_Real) / 250;
    return pPoint ? pPoint->GetPitchSpeedToView(pPoint->GetRatioToSpeed(GetSpeedToPointInfo(pPoint, fStat))) : 0;
}

void KXBall::SimulationToPitch() {
    PitchBallInfo& pitch = m_pPitchInfo;
    if (!CheckExceptionToPitch(pitch.m_pPitchInfo)) return;
    const BasicBallInfo basic = m_pBasicInfo;
    const int iPass = pitch.m_iPassPoint, iTarget = pitch.m_iTargetPoint;
    const std::vector<PitchingPointData> listPoint = pitch.m_pPitchInfo.m_dicPitchPoint;
    pitch.m_pPitchInfo.AddVariation();
    pitch.InitToSimulationInfo();
    pitch.m_bIsSimulation = true;
    while (pitch.m_iPassPoint >= 0 && pitch.m_iTargetPoint >= 0) {
        m_pBasicInfo.SetPosition(GuidePitchToSimulation());
        pitch.m_dicPastPitchInfo.push_back({GetSpeed(), GetDirection(), GetPosition()});
        if (++pitch.m_iFrameToAll >= MostPitchFrames) {
            LogError(Format("[KXBall] 투구 시뮬레이션 루프가 100번이 넘음!!(위치:{0}, 방향:{1}, 속도:{2})",
                            GetPosition().z, GetDirection().z, GetSpeed()));
            break;
        }
    }
    pitch.m_bIsSimulation = false;
    CreateInterpolatedPitchInfo(pitch.m_pPitchInfo.m_fSpeedRatio);
    pitch.m_iPassPoint = iPass;
    pitch.m_iTargetPoint = iTarget;
    pitch.m_pPitchInfo.m_dicPitchPoint = listPoint;
    pitch.m_iFrame = 0;
    m_pBasicInfo = basic;
}

Vec3 KXBall::GetPositionToPitchTarget() const {
    const PitchingPointData* pTarget = m_pPitchInfo.GetPitchPoint(m_pPitchInfo.m_iTargetPoint);
    if (!pTarget) return {};
    Vec2 vWarp = pTarget->WarpMin + (pTarget->WarpMax - pTarget->WarpMin) * (1 - m_pPitchInfo.m_pPitchInfo.m_fMovement);
    return pTarget->Position + Vec3{vWarp.x, vWarp.y, 0} + pTarget->OffsetPos;
}

float KXBall::GetPitchAngle(const PitchingPointData* pPass, const PitchingPointData* pTarget, Vec3 vPos) const {
    if (!pPass || !pTarget) return HardValue().f_PC_BasicHomingAngle;
    const float fStat = (m_pPitchInfo.m_pPitchInfo.m_fStatPitch - 0.5f) * 2;
    const float fDepth = pPass->Position.z - pTarget->Position.z;
    const float fPart = fDepth == 0 ? 0 : (fDepth - (vPos.z - pTarget->Position.z)) / fDepth;
    if (fPart == 0) return HardValue().f_PC_BasicHomingAngle;
    return KXMath::NotSwapLerp(KXMath::Lerp(pPass->HAngleStartMin, pPass->HAngleStartMax, fStat),
                               KXMath::Lerp(pPass->HAngleEndMin, pPass->HAngleEndMax, fStat), fPart);
}

eChangePointType KXBall::CheckPitchPointToNext(Vec3 vPos) {
    PitchBallInfo& pitch = m_pPitchInfo;
    const PitchingPointData* pTarget = pitch.GetPitchPoint(pitch.m_iTargetPoint);
    if (!pTarget || vPos.z - pTarget->Position.z > PointReached) return eChangePointType::NonChangePoint;
    pitch.m_iPassPoint = pitch.m_iTargetPoint;
    if (pitch.m_fBefroeHomingAngle != 0) {  // the next way begins to turn as this one has ended
        PitchingPointData& pass = pitch.m_pPitchInfo.m_dicPitchPoint[static_cast<size_t>(pitch.m_iPassPoint)];
        pass.HAngleStartMin = pass.HAngleStartMax = pitch.m_fBefroeHomingAngle;
    }
    bool bNext = pitch.GetPitchPoint(pitch.m_iTargetPoint + 1) != nullptr;
    pitch.m_iTargetPoint = bNext ? pitch.m_iTargetPoint + 1 : -1;
    return bNext ? eChangePointType::ChangePoint : eChangePointType::NonTarget;
}

Vec3 KXBall::GuidePitchToSimulation() {
    PitchBallInfo& pitch = m_pPitchInfo;
    const float fSpeed = GetSpeed();
    const Vec3 vBefore = GetPosition(), vBeforeDir = GetDirection();
    Vec3 vPos = vBefore, vDir = vBeforeDir;
    const Vec3 vTarget = GetPositionToPitchTarget();
    pitch.m_fBefroeHomingAngle =
        GetPitchAngle(pitch.GetPitchPoint(pitch.m_iPassPoint), pitch.GetPitchPoint(pitch.m_iTargetPoint), vPos);
    const float fAngle = pitch.m_fBefroeHomingAngle == 0 ? -1 : pitch.m_fBefroeHomingAngle;
    KXPhysicsKXT::GuidedMissile(vPos, vDir, vTarget, fAngle, fSpeed, {}, false, false);

    switch (CheckPitchPointToNext(vPos)) {
    case eChangePointType::ChangePoint: {
        const PitchingPointData* pPass = pitch.GetPitchPoint(pitch.m_iPassPoint);
        if (float fNext = GetSpeedToPointInfo(pPass); fNext != 0) SetSpeed(fNext);
        AddDirection(pPass->GetAddDirection(GetPitchSpeedRatioToStart()));
        vDir = GetDirection();
        break;
    }
    case eChangePointType::NonTarget:  // the last tick is cut so that it ends exactly at the plate
        if (vPos.z != vTarget.z) {
            float fWay = vBefore.z == vPos.z ? 1 : Abs((vTarget.z - vBefore.z) / (vBefore.z - vPos.z));
            vPos = vBefore;
            vDir = vBeforeDir;
            KXPhysicsKXT::GuidedMissile(vPos, vDir, vTarget, GetPitchAngle(nullptr, nullptr, vPos), fSpeed * fWay, {},
                                        false, false);
            vPos.z = vTarget.z;
        }
        break;
    case eChangePointType::NonChangePoint: break;
    }
    const PitchingPointData* pPass = pitch.GetPitchPoint(pitch.m_iPassPoint);
    float fChange = (pPass ? pPass->Accelerate : 0) * Single::Timer()->fixedDeltaTime() + fAngle * -0.2f;
    SetSpeed(GetSpeed() + fChange > 0 ? GetSpeed() + fChange : Abs(fChange));
    SetDirection(vDir);
    return vPos;
}

void KXBall::CreateInterpolatedPitchInfo(float fRatio) {
    std::vector<PitchPastInfo>& listPast = m_pPitchInfo.m_dicPastPitchInfo;
    if (fRatio == 1 || fRatio <= 0 || listPast.size() < 2) return;
    const int iLast = ToInt(static_cast<float>(listPast.size() - 1) / fRatio);
    std::vector<PitchPastInfo> listNew;
    listNew.push_back(listPast.front());
    for (int i = 1; i < iLast; ++i) {
        const float fAt = static_cast<float>(i) * fRatio;
        const auto k = std::min(static_cast<size_t>(fAt), listPast.size() - 2);
        const float fPart = Clamp01(fAt - static_cast<float>(k));
        const PitchPastInfo &a = listPast[k], &b = listPast[k + 1];
        listNew.push_back({Mix(a.m_fSpeed, b.m_fSpeed, fPart), Mix(a.m_vDirection, b.m_vDirection, fPart).Normalized(),
                           Mix(a.m_vPosition, b.m_vPosition, fPart)});
    }
    listNew.push_back(listPast.back());
    for (PitchPastInfo& past : listNew) past.m_fSpeed *= fRatio;
    listPast = std::move(listNew);
    m_pPitchInfo.m_iFrameToAll = static_cast<int>(listPast.size());
}

namespace {
// Moves the path by the gap between the criterion and the end, wholly at the end's depth, not at all at the start's.
void CalcPastPointPosition(std::vector<PitchPastInfo>& listPast, Vec3 vCriterion, Vec3 vStart, Vec3 vEnd) {
    if (vCriterion == vStart || vCriterion == vEnd || vStart.z == vEnd.z) return;
    for (size_t i = 0; i < listPast.size(); ++i) {
        Vec3& vPos = listPast[i].m_vPosition;
        vPos += (vEnd - vCriterion) * (1 - Clamp01(Abs((vPos.z - vEnd.z) / (vStart.z - vEnd.z))));
        if (i > 0) listPast[i].m_vDirection = KXMath::GetDirection(listPast[i - 1].m_vPosition, vPos);
    }
}
}  // namespace

void KXBall::SetPitchInfoToPath() {
    PitchBallInfo& pitch = m_pPitchInfo;
    if (!pitch.GetPitchPointToStart() || pitch.m_dicPastPitchInfo.empty()) return;
    BasePitchInfo& base = pitch.m_pPitchInfo;
    const Vec3 vForced = Single::Hard()->vPitchPos;
    base.m_vEndPos = vForced == Vec3{} ? base.m_vEndPos + base.m_vErrorPos + base.m_vConvertPos : vForced;
    pitch.vNotInitEndPosition = base.m_vEndPos;
    auto& listPast = pitch.m_dicPastPitchInfo;
    CalcPastPointPosition(listPast, listPast.back().m_vPosition, base.m_vStartPos, base.m_vEndPos);
    CalcPastPointPosition(listPast, listPast.front().m_vPosition, base.m_vEndPos, base.m_vStartPos);
    CatcherPastPostion();
}

void KXBall::CatcherPastPostion() {  // straight on behind the plate, where the catcher waits
    auto& listPast = m_pPitchInfo.m_dicPastPitchInfo;
    PitchPastInfo last = listPast.back();
    last.m_vDirection = -Axis::Forward;
    const float fWay = last.m_fSpeed * Single::Timer()->fixedDeltaTime();
    while (fWay > 0 && last.m_vPosition.z >= -1) {
        last.m_vPosition.z -= fWay;
        listPast.push_back(last);
    }
}

// ---- showing it

void KXBall::SetPitch(const BasePitchInfo& info) {
    if (!CheckExceptionToPitch(info)) return;
    ChangeState(eBallState::Pitch);
    SendBallEvent(eBallEvent::PitchToStart);
    SetPositionToObject(PastMoveToPitch());
}

Vec3 KXBall::PastMoveToPitch() {
    PitchBallInfo& pitch = m_pPitchInfo;
    const PitchPastInfo* pPast = pitch.GetPastInfo(pitch.m_iFrame);
    if (!pPast || pPast->m_vPosition.z <= 0) {
        EndPitching();
        return {};
    }
    SetSpeed(pPast->m_fSpeed);
    SetDirection(pPast->m_vDirection);
    const Vec3 vPos = pPast->m_vPosition;
    SendPitchFrameEvent(vPos);
    if (pitch.PitchType() == ePitchType::Knuckle) m_pBasicInfo.SetRotate({});
    pitch.m_fAccumTime = 0;
    ++pitch.m_iFrame;
    return vPos;
}

void KXBall::SendPitchFrameEvent(Vec3 vPos) {
    if (m_pPitchInfo.m_bIsSimulation) return;
    const int iFrame = m_pPitchInfo.m_iFrame, iLeft = m_pPitchInfo.m_iFrameToAll - iFrame;
    if (IsTimmingToAutoSwing()) SendBallEvent(eBallEvent::PitchToPassAutoSwingPoint);
    SendBallEvent(eBallEvent::FrameToPitch, vPos);
    if (m_pEventInfo.IsCheckPitchFrameEventToStart(iFrame)) SendBallEvent(eBallEvent::FrameToStartPitch, iFrame, vPos);
    if (m_pEventInfo.IsCheckPitchFrameEventToEnd(iLeft)) SendBallEvent(eBallEvent::FrameToEndPitch, iLeft, vPos);
}

void KXBall::EndPitching() {
    // The fielding client of a match of two waits for the other's word.
    if (Single::GameStep()->IsPvPPassEndPitching() && !Single::GameState()->m_bIsUserAttacker) return;
    FlyPastPlate();
}

void KXBall::FlyPastPlate() {
    const PitchPastInfo* pLast = m_pPitchInfo.GetPastInfoToLast();
    BaseFlyInfo order;
    if (pLast) order.SetInfo(pLast->m_fSpeed, pLast->m_vDirection);
    SetPitchFly(order);
    SetToggleRender(!CheckRenderOFFToPitchBall());
}
bool KXBall::CheckRenderOFFToPitchBall() { return Single::Camera()->IsHitterView(); }

// ---- past the plate

void KXBall::SetPitchFly(BaseFlyInfo order) {
    CheckExceptionToFly(order);
    if (order.m_vStartPos == Vec3{}) order.m_vStartPos = GetPosition();
    // A ball that touches the ground already would not bounce, but sink through it.
    constexpr float Clearance = 0.01f;  // metres
    order.m_vStartPos.y = std::max(order.m_vStartPos.y, m_pBasicInfo.m_fCollisionRadius + Clearance);
    ChangeState(eBallState::PitchFly);
    m_pHitFlyInfo.Initialize();
    SetEulerFlyInfo(order.m_fPower, order.m_vDirection, order.m_vStartPos);
    SetPositionToObject(EulerToPitchFly());
}

Vec3 KXBall::EulerToPitchFly() {
    constexpr float BehindCatcher = -3.5f;
    if (IsStop()) return GetPosition();
    Vec3 vPos = GetPosition(), vSpeed = GetSpeedToVector();
    const Vec3 vFrom = vPos, vForce = vPos.z < BehindCatcher ? EarthGravity : Vec3{};
    int iSteps = 1;
    const float fTime = StepTime(iSteps);
    for (int i = 0; i < iSteps; ++i) {
        Step(vSpeed, vPos, vForce, m_pBasicInfo.m_fHitFlyMass, fTime);
        SetSpeedToHitFly(vSpeed, eStadiumCollider::None);
        if (auto hit = CheckCollision(vFrom, vPos)) {
            vPos = CollisionReActionToHitFly(*hit, vFrom, vPos, vSpeed.Length());
            break;
        }
    }
    ++m_pHitFlyInfo.m_iFrame;
    if (!m_pHitFlyInfo.m_bIsSimulation) SendBallEvent(eBallEvent::FrameToPitchFly);
    return vPos;
}

void KXBall::SimulationToPitchFly() {
    const BasicBallInfo basic = m_pBasicInfo;
    HitFlyBallInfo before = m_pHitFlyInfo;
    SimulateFlight(&KXBall::EulerToPitchFly, true);
    before.m_pSimulInfo = std::move(m_pHitFlyInfo.m_pSimulInfo);
    m_pHitFlyInfo = std::move(before);
    m_pHitFlyInfo.m_iFrame = 0;
    m_pBasicInfo = basic;
    m_pHitFlyInfo.m_pHitInfo = std::make_shared<HitInfo>();
    m_pHitFlyInfo.m_pHitInfo->m_pSimulInfo = m_pHitFlyInfo.m_pSimulInfo.DeepCopy();
    SetPositionToObject(EulerToPitchFly());
}

// ---- when to swing

namespace {
int HitTiming() {
    KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    return pHitter ? pHitter->m_pHitterInfo.m_iHitTiming : 0;
}
}  // namespace

bool KXBall::IsTimmingToAutoSwing() const {
    return !m_pPitchInfo.m_bIsSimulation && m_pPitchInfo.m_iFrameToAll - m_pPitchInfo.m_iFrame == HitTiming();
}
int KXBall::GetPitchFrameToAutoSwing() const { return m_pPitchInfo.m_iFrameToAll - HitTiming(); }
int KXBall::GetPitchFrameToBunt() const {
    int iTic = KXTimerKXT::GetRevisionAbility(static_cast<float>(HardValue().i_HT_BunttingFrame));
    return m_pPitchInfo.m_iFrameToAll - Single::Timer()->GetFixedTicToAnimFrame(iTic);
}

void KXBall::SetMoveToPitchFrame(int iFrame) {
    iFrame = std::min(iFrame, m_pPitchInfo.GetPastLastFrame());
    const PitchPastInfo* pPast = m_pPitchInfo.GetPastInfo(iFrame);
    if (!pPast) return;
    m_pPitchInfo.m_iFrame = iFrame;
    SetSpeed(pPast->m_fSpeed);
    SetDirection(pPast->m_vDirection);
    SetPositionToObject(pPast->m_vPosition);
}

Vec3 KXBall::GetNextInterpolationPostion(float fRatio, float fTickPart) const {
    const float fAhead = fRatio - std::floor(fRatio) + fTickPart + 1;
    const int iWhole = ToInt(fAhead);
    const auto PlaceAhead = [this](int iFrames) {
        const PitchPastInfo* pFrame = m_pPitchInfo.GetPastInfo(m_pPitchInfo.m_iFrame + iFrames);
        if (!pFrame) pFrame = m_pPitchInfo.GetPastInfoToLast();
        return pFrame && iFrames > 0 ? pFrame->m_vPosition : GetPosition();
    };
    const Vec3 vFrom = PlaceAhead(iWhole - 1);  // the two fractions may add up to more than a frame
    return vFrom + (PlaceAhead(iWhole) - vFrom) * (fAhead - static_cast<float>(iWhole));
}

// ---- for the board

std::string KXBall::GetStringToPitchType() const { return KXHardKXT::GetStrToFullPitchType(m_pPitchInfo.PitchType()); }
std::string KXBall::GetStringToPitchSpeed() const {
    if (GameData::Instance().m_MPH())
        return Format("{0:F1}mph", static_cast<double>(m_pPitchInfo.m_fViewSpeed) / 1.609);
    return Format("{0:F1}km/h", m_pPitchInfo.m_fViewSpeed);
}
