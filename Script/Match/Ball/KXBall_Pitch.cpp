// Pitches. The whole path is worked out when the ball leaves the hand: an unseen ball flies from pitching point to
// pitching point, then its record is stretched in time and bent so that it starts in the hand and ends where it must.
#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Data/Rules/HardValueTable.h"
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
    float statControl = m_fStatControll;
    *this = {};
    m_fStatControll = statControl;
}
void BasePitchInfo::CopyTo(const BasePitchInfo& source) {
    *this = source;
    AddVariation();
}
void BasePitchInfo::SetPitchPoint(const std::vector<PitchingPointData>& pitchPoints) {
    m_dicPitchPoint = pitchPoints;
    AddVariation();
}
void BasePitchInfo::AddVariation() {
    Vec2 sum;
    for (size_t i = 0; i < m_dicPitchPoint.size(); ++i) {
        Vec3& offset = m_dicPitchPoint[i].OffsetPos;
        const std::vector<float>* row = m_RotationVariation.Find(static_cast<int>(i));
        if (row && row->size() >= 2) {
            Vec2 own{(*row)[0], (*row)[1]};
            offset.x = own.x;
            offset.y = own.y;
            sum += own;
        } else {
            offset.x += sum.x;
            offset.y += sum.y;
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
const PitchingPointData* PitchBallInfo::GetPitchPoint(int index) const {
    const auto& list = m_pPitchInfo.m_dicPitchPoint;
    return static_cast<size_t>(index) < list.size() ? &list[static_cast<size_t>(index)] : nullptr;
}
const PitchPastInfo* PitchBallInfo::GetPastInfo(int frame) const {
    return static_cast<size_t>(frame) < m_dicPastPitchInfo.size() ? &m_dicPastPitchInfo[static_cast<size_t>(frame)]
                                                                  : nullptr;
}
Vec3 PitchBallInfo::GetPastInfoToLastPosition() const {
    return m_dicPastPitchInfo.empty() ? Single::HardValue()->v_StrikeCenter : m_pPitchInfo.m_vEndPos;
}
int PitchBallInfo::GetSwingFream() const {
    int plateFrame = m_dicPastPitchInfo.empty() ? 0 : m_iFrameToAll - 1;  // the frame that ends the path to the plate
    return plateFrame - (ToInt(RoundEven(KXHardKXT::ContactTics / Single::Hard()->fSwingTic)) + 2);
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
    const PitchingPointData* start = pitch.GetPitchPointToStart();
    if (!start) return;
    const BasePitchInfo& base = pitch.m_pPitchInfo;
    pitch.m_fStartSpeed = GetSpeedToPointInfo(start) * (1 + base.m_fReductionSpeed);
    SetSpeed(pitch.m_fStartSpeed);
    if (pitch.m_fStartSpeed == 0) {
        LogError(Format("투구 초기속도가 0입니다!!(투구타입:{0}, Min:{1}, Max{2}, 구종능력치{3}, 구속게이지{4})",
                        base.m_ePitchType, start->SpeedMin, start->SpeedMax, base.m_fStatPitch, base.m_fGaugeSpeed));
        SetSpeed(20);
    }
    pitch.m_fViewSpeed = GetSpeedToView(start) * (1 + base.m_fReductionSpeed);
    pitch.m_iPassPoint = 0;
    pitch.m_iTargetPoint = base.m_dicPitchPoint.size() > 1 ? 1 : -1;
    const PitchingPointData* target = pitch.GetPitchPoint(pitch.m_iTargetPoint);
    SetDirection(start->IsAddDirection() ? start->GetAddDirection(GetPitchSpeedRatioToStart())
                                         : KXMath::GetDirection(start->Position, target ? target->Position : Vec3{}));
    SetPositionToObject(start->Position);
}

float KXBall::GetSpeedToPointInfo(const PitchingPointData* point, float stat) const {
    if (!point || point->SpeedMin == 0 || point->SpeedMax == 0) return 0;
    float top = KXMath::Lerp(point->SpeedMin, point->SpeedMax, std::max(stat, 0.0f));
    return KXMath::Lerp(point->SpeedMin, top, Clamp01(m_pPitchInfo.m_pPitchInfo.m_fGaugeSpeed));
}
float KXBall::GetPitchSpeedRatioToStart() const {
    const PitchingPointData* start = m_pPitchInfo.GetPitchPointToStart();
    return start ? KXMath::Divide(m_pPitchInfo.m_fStartSpeed, start->SpeedMax) : 0;
}
float KXBall::GetSpeedToView(const PitchingPointData* point) const {
    float stat = m_pPitchInfo.m_pPitchInfo.m_fStatPitch * static_cast<float>(HardValue().i_MaxPitcherStat_Real) / 250;
    return point ? point->GetPitchSpeedToView(point->GetRatioToSpeed(GetSpeedToPointInfo(point, stat))) : 0;
}

void KXBall::SimulationToPitch() {
    PitchBallInfo& pitch = m_pPitchInfo;
    if (!CheckExceptionToPitch(pitch.m_pPitchInfo)) return;
    const BasicBallInfo basic = m_pBasicInfo;
    const int passPoint = pitch.m_iPassPoint, targetPoint = pitch.m_iTargetPoint;
    const std::vector<PitchingPointData> points = pitch.m_pPitchInfo.m_dicPitchPoint;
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
    pitch.m_iPassPoint = passPoint;
    pitch.m_iTargetPoint = targetPoint;
    pitch.m_pPitchInfo.m_dicPitchPoint = points;
    pitch.m_iFrame = 0;
    m_pBasicInfo = basic;
}

Vec3 KXBall::GetPositionToPitchTarget() const {
    const PitchingPointData* target = m_pPitchInfo.GetPitchPoint(m_pPitchInfo.m_iTargetPoint);
    if (!target) return {};
    Vec2 warp = target->WarpMin + (target->WarpMax - target->WarpMin) * (1 - m_pPitchInfo.m_pPitchInfo.m_fMovement);
    return target->Position + Vec3{warp.x, warp.y, 0} + target->OffsetPos;
}

float KXBall::GetPitchAngle(const PitchingPointData* passedPoint, const PitchingPointData* target, Vec3 pos) const {
    if (!passedPoint || !target) return HardValue().f_PC_BasicHomingAngle;
    const float stat = (m_pPitchInfo.m_pPitchInfo.m_fStatPitch - 0.5f) * 2;
    const float depth = passedPoint->Position.z - target->Position.z;
    const float part = depth == 0 ? 0 : (depth - (pos.z - target->Position.z)) / depth;
    if (part == 0) return HardValue().f_PC_BasicHomingAngle;
    return KXMath::NotSwapLerp(KXMath::Lerp(passedPoint->HAngleStartMin, passedPoint->HAngleStartMax, stat),
                               KXMath::Lerp(passedPoint->HAngleEndMin, passedPoint->HAngleEndMax, stat), part);
}

eChangePointType KXBall::CheckPitchPointToNext(Vec3 pos) {
    PitchBallInfo& pitch = m_pPitchInfo;
    const PitchingPointData* target = pitch.GetPitchPoint(pitch.m_iTargetPoint);
    if (!target || pos.z - target->Position.z > PointReached) return eChangePointType::NonChangePoint;
    pitch.m_iPassPoint = pitch.m_iTargetPoint;
    if (pitch.m_fBefroeHomingAngle != 0) {  // the next way begins to turn as this one has ended
        PitchingPointData& pass = pitch.m_pPitchInfo.m_dicPitchPoint[static_cast<size_t>(pitch.m_iPassPoint)];
        pass.HAngleStartMin = pass.HAngleStartMax = pitch.m_fBefroeHomingAngle;
    }
    bool hasNext = pitch.GetPitchPoint(pitch.m_iTargetPoint + 1) != nullptr;
    pitch.m_iTargetPoint = hasNext ? pitch.m_iTargetPoint + 1 : -1;
    return hasNext ? eChangePointType::ChangePoint : eChangePointType::NonTarget;
}

Vec3 KXBall::GuidePitchToSimulation() {
    PitchBallInfo& pitch = m_pPitchInfo;
    const float speed = GetSpeed();
    const Vec3 before = GetPosition(), beforeDirection = GetDirection();
    Vec3 pos = before, direction = beforeDirection;
    const Vec3 target = GetPositionToPitchTarget();
    pitch.m_fBefroeHomingAngle =
        GetPitchAngle(pitch.GetPitchPoint(pitch.m_iPassPoint), pitch.GetPitchPoint(pitch.m_iTargetPoint), pos);
    const float angle = pitch.m_fBefroeHomingAngle == 0 ? -1 : pitch.m_fBefroeHomingAngle;
    KXPhysicsKXT::GuidedMissile(pos, direction, target, angle, speed, {}, false, false);

    switch (CheckPitchPointToNext(pos)) {
    case eChangePointType::ChangePoint: {
        const PitchingPointData* passedPoint = pitch.GetPitchPoint(pitch.m_iPassPoint);
        if (float nextSpeed = GetSpeedToPointInfo(passedPoint); nextSpeed != 0) SetSpeed(nextSpeed);
        AddDirection(passedPoint->GetAddDirection(GetPitchSpeedRatioToStart()));
        direction = GetDirection();
        break;
    }
    case eChangePointType::NonTarget:  // the last tick is cut so that it ends exactly at the plate
        if (pos.z != target.z) {
            float part = before.z == pos.z ? 1 : Abs((target.z - before.z) / (before.z - pos.z));
            pos = before;
            direction = beforeDirection;
            KXPhysicsKXT::GuidedMissile(pos, direction, target, GetPitchAngle(nullptr, nullptr, pos), speed * part, {},
                                        false, false);
            pos.z = target.z;
        }
        break;
    case eChangePointType::NonChangePoint: break;
    }
    const PitchingPointData* passedPoint = pitch.GetPitchPoint(pitch.m_iPassPoint);
    float change = (passedPoint ? passedPoint->Accelerate : 0) * Single::Timer()->fixedDeltaTime() + angle * -0.2f;
    SetSpeed(GetSpeed() + change > 0 ? GetSpeed() + change : Abs(change));
    SetDirection(direction);
    return pos;
}

void KXBall::CreateInterpolatedPitchInfo(float ratio) {
    std::vector<PitchPastInfo>& points = m_pPitchInfo.m_dicPastPitchInfo;
    if (ratio == 1 || ratio <= 0 || points.size() < 2) return;
    const int last = ToInt(static_cast<float>(points.size() - 1) / ratio);
    std::vector<PitchPastInfo> interpolated;
    interpolated.push_back(points.front());
    for (int i = 1; i < last; ++i) {
        const float at = static_cast<float>(i) * ratio;
        const auto k = std::min(static_cast<size_t>(at), points.size() - 2);
        const float part = Clamp01(at - static_cast<float>(k));
        const PitchPastInfo &a = points[k], &b = points[k + 1];
        interpolated.push_back({Mix(a.m_fSpeed, b.m_fSpeed, part),
                                Mix(a.m_vDirection, b.m_vDirection, part).Normalized(),
                                Mix(a.m_vPosition, b.m_vPosition, part)});
    }
    interpolated.push_back(points.back());
    for (PitchPastInfo& past : interpolated) past.m_fSpeed *= ratio;
    points = std::move(interpolated);
    m_pPitchInfo.m_iFrameToAll = static_cast<int>(points.size());
}

namespace {
// Moves the path by the gap between the criterion and the end, wholly at the end's depth, not at all at the start's.
void CalcPastPointPosition(std::vector<PitchPastInfo>& path, Vec3 criterion, Vec3 start, Vec3 end) {
    if (criterion == start || criterion == end || start.z == end.z) return;
    for (size_t i = 0; i < path.size(); ++i) {
        Vec3& pos = path[i].m_vPosition;
        pos += (end - criterion) * (1 - Clamp01(Abs((pos.z - end.z) / (start.z - end.z))));
        if (i > 0) path[i].m_vDirection = KXMath::GetDirection(path[i - 1].m_vPosition, pos);
    }
}
}  // namespace

void KXBall::SetPitchInfoToPath() {
    PitchBallInfo& pitch = m_pPitchInfo;
    if (!pitch.GetPitchPointToStart() || pitch.m_dicPastPitchInfo.empty()) return;
    BasePitchInfo& base = pitch.m_pPitchInfo;
    const Vec3 forced = Single::Hard()->vPitchPos;
    base.m_vEndPos = forced == Vec3{} ? base.m_vEndPos + base.m_vErrorPos + base.m_vConvertPos : forced;
    pitch.vNotInitEndPosition = base.m_vEndPos;
    auto& path = pitch.m_dicPastPitchInfo;
    CalcPastPointPosition(path, path.back().m_vPosition, base.m_vStartPos, base.m_vEndPos);
    CalcPastPointPosition(path, path.front().m_vPosition, base.m_vEndPos, base.m_vStartPos);
    CatcherPastPostion();
}

void KXBall::CatcherPastPostion() {  // straight on behind the plate, where the catcher waits
    auto& path = m_pPitchInfo.m_dicPastPitchInfo;
    PitchPastInfo last = path.back();
    last.m_vDirection = -Axis::Forward;
    const float way = last.m_fSpeed * Single::Timer()->fixedDeltaTime();
    while (way > 0 && last.m_vPosition.z >= -1) {
        last.m_vPosition.z -= way;
        path.push_back(last);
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
    const PitchPastInfo* past = pitch.GetPastInfo(pitch.m_iFrame);
    if (!past || past->m_vPosition.z <= 0) {
        EndPitching();
        return {};
    }
    SetSpeed(past->m_fSpeed);
    SetDirection(past->m_vDirection);
    const Vec3 pos = past->m_vPosition;
    SendPitchFrameEvent(pos);
    if (pitch.PitchType() == ePitchType::Knuckle) m_pBasicInfo.SetRotate({});
    pitch.m_fAccumTime = 0;
    ++pitch.m_iFrame;
    return pos;
}

void KXBall::SendPitchFrameEvent(Vec3 pos) {
    if (m_pPitchInfo.m_bIsSimulation) return;
    const int frame = m_pPitchInfo.m_iFrame, framesLeft = m_pPitchInfo.m_iFrameToAll - frame;
    if (IsTimmingToAutoSwing()) SendBallEvent(eBallEvent::PitchToPassAutoSwingPoint);
    SendBallEvent(eBallEvent::FrameToPitch, pos);
    if (m_pEventInfo.IsCheckPitchFrameEventToStart(frame)) SendBallEvent(eBallEvent::FrameToStartPitch, frame, pos);
    if (m_pEventInfo.IsCheckPitchFrameEventToEnd(framesLeft))
        SendBallEvent(eBallEvent::FrameToEndPitch, framesLeft, pos);
}

void KXBall::EndPitching() {
    // The fielding client of a match of two waits for the other's word.
    if (Single::GameStep()->IsPvPPassEndPitching() && !Single::GameState()->m_bIsUserAttacker) return;
    FlyPastPlate();
}

void KXBall::FlyPastPlate() {
    const PitchPastInfo* last = m_pPitchInfo.GetPastInfoToLast();
    BaseFlyInfo order;
    if (last) order.SetInfo(last->m_fSpeed, last->m_vDirection);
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
    Vec3 pos = GetPosition(), velocity = GetSpeedToVector();
    const Vec3 from = pos, force = pos.z < BehindCatcher ? EarthGravity : Vec3{};
    int steps = 1;
    const float time = StepTime(steps);
    for (int i = 0; i < steps; ++i) {
        Step(velocity, pos, force, m_pBasicInfo.m_fHitFlyMass, time);
        SetSpeedToHitFly(velocity, eStadiumCollider::None);
        if (auto hit = CheckCollision(from, pos)) {
            pos = CollisionReActionToHitFly(*hit, from, pos, velocity.Length());
            break;
        }
    }
    ++m_pHitFlyInfo.m_iFrame;
    if (!m_pHitFlyInfo.m_bIsSimulation) SendBallEvent(eBallEvent::FrameToPitchFly);
    return pos;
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
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    return hitter ? hitter->m_pHitterInfo.m_iHitTiming : 0;
}
}  // namespace

bool KXBall::IsTimmingToAutoSwing() const {
    return !m_pPitchInfo.m_bIsSimulation && m_pPitchInfo.m_iFrameToAll - m_pPitchInfo.m_iFrame == HitTiming();
}
int KXBall::GetPitchFrameToAutoSwing() const { return m_pPitchInfo.m_iFrameToAll - HitTiming(); }
int KXBall::GetPitchFrameToBunt() const {
    int tic = KXTimerKXT::GetRevisionAbility(static_cast<float>(HardValue().i_HT_BunttingFrame));
    return m_pPitchInfo.m_iFrameToAll - Single::Timer()->GetFixedTicToAnimFrame(tic);
}

void KXBall::SetMoveToPitchFrame(int frame) {
    frame = std::min(frame, m_pPitchInfo.GetPastLastFrame());
    const PitchPastInfo* past = m_pPitchInfo.GetPastInfo(frame);
    if (!past) return;
    m_pPitchInfo.m_iFrame = frame;
    SetSpeed(past->m_fSpeed);
    SetDirection(past->m_vDirection);
    SetPositionToObject(past->m_vPosition);
}

Vec3 KXBall::GetNextInterpolationPostion(float tics, float tickPart) const {
    const float ahead = tics - std::floor(tics) + tickPart + 1;  // frames from now, plus 1
    const int whole = ToInt(ahead);
    const auto PlaceAhead = [this](int frames) {
        const PitchPastInfo* past = m_pPitchInfo.GetPastInfo(m_pPitchInfo.m_iFrame + frames);
        if (!past) past = m_pPitchInfo.GetPastInfoToLast();
        return past && frames > 0 ? past->m_vPosition : GetPosition();
    };
    const Vec3 from = PlaceAhead(whole - 1);  // the two fractions may add up to more than a frame
    return from + (PlaceAhead(whole) - from) * (ahead - static_cast<float>(whole));
}

// ---- for the board

std::string KXBall::GetStringToPitchType() const { return KXHardKXT::GetStrToFullPitchType(m_pPitchInfo.PitchType()); }
std::string KXBall::GetStringToPitchSpeed() const {
    if (GameData::Instance().m_MPH())
        return Format("{0:F1}mph", static_cast<double>(m_pPitchInfo.m_fViewSpeed) / 1.609);
    return Format("{0:F1}km/h", m_pPitchInfo.m_fViewSpeed);
}
