// Who catches the ball in play, catch errors, back-ups of bases and the booked throw.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Ball/BallInfo.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

namespace {
using CatchInfo = KXGameState::CatchInfo;

bool IsFaster(const CatchInfo& newInfo, const CatchInfo& oldInfo) {
    if (!oldInfo) return true;
    int newTics = newInfo->m_pBallHistory->m_iTic, oldTics = oldInfo->m_pBallHistory->m_iTic;
    return newTics < oldTics || (newTics == oldTics && newInfo->m_iTicToDefender < oldInfo->m_iTicToDefender);
}
}  // namespace

// ---- candidates

CatchBallInfo* KXGameState::Candidate(const OrderedMap<eDefensePosition, CatchInfo>& byPosition,
                                      eDefensePosition defenderPosition) {
    const CatchInfo* info = byPosition.Find(defenderPosition);
    return info ? info->get() : nullptr;
}
void KXGameState::InitCatchInfo() {
    m_bIsDefensive = m_bIsInFieldFly = false;
    m_pFlyCatchInfo = m_pBoundCatchInfo = m_pFlyFakeCatchInfo = m_pBoundFakeCatchInfo = nullptr;
    m_iMinCatchTime = INT32_MAX;
    dicCatchBallInfo.Clear();
    dicFakeCatchBallInfo.Clear();
}
CatchInfo KXGameState::CreateCatchInfo(eDefensePosition defenderPosition, int ticToDefender, int ticToStatOfWait,
                                       const HitFlyHistory& ballHistory, float length, bool stops) {
    return std::make_shared<CatchBallInfo>(CatchBallInfo{ticToStatOfWait, ticToDefender, length, defenderPosition,
                                                         std::make_shared<const HitFlyHistory>(ballHistory), stops});
}
void KXGameState::AddCatchInfo(eDefensePosition defenderPosition, int ticToDefender, int ticToStatOfWait,
                               const HitFlyHistory& ballHistory, float length) {
    if (defenderPosition == eDefensePosition::NONE) return;
    CatchInfo info = CreateCatchInfo(defenderPosition, ticToDefender, ticToStatOfWait, ballHistory, length, false);
    dicCatchBallInfo.Set(defenderPosition, info);
    ballHistory.m_iBoundCnt != 0 ? SetFastCatchInfoToBound(info) : SetFastCatchInfoToFly(info);
}
void KXGameState::AddFakeCatchInfo(eDefensePosition defenderPosition, int ticToDefender, int ticToStatOfWait,
                                   const HitFlyHistory& ballHistory, float length, bool stops) {
    if (defenderPosition == eDefensePosition::NONE) return;
    CatchInfo info = CreateCatchInfo(defenderPosition, ticToDefender, ticToStatOfWait, ballHistory, length, stops);
    const CatchBallInfo* old = GetFakeCatchInfo(defenderPosition);
    if (!old || ticToDefender < old->m_iTicToDefender) dicFakeCatchBallInfo.Set(defenderPosition, info);
    ballHistory.m_iBoundCnt != 0 ? SetFastFakeCatchInfoToBound(info) : SetFastFakeCatchInfoToFly(info);
}
void KXGameState::SetFastCatchInfoToFly(const CatchInfo& catchInfo) {
    if (!catchInfo) return;
    if (IsFaster(catchInfo, m_pFlyCatchInfo)) m_pFlyCatchInfo = catchInfo;
    int tics = m_pFlyCatchInfo->m_pBallHistory->m_iTic;
    if (tics <= m_iMinCatchTime) Single::Camera()->SetCatchDefender(m_pFlyCatchInfo->m_eDefPos);
    m_iMinCatchTime = std::min(m_iMinCatchTime, tics);
    Single::Camera()->SetZoomTime(Single::Timer()->GetSecToAnimFrame(m_iMinCatchTime));
}
void KXGameState::SetFastCatchInfoToBound(const CatchInfo& catchInfo) {
    if (!catchInfo) return;
    if (IsFaster(catchInfo, m_pBoundCatchInfo)) m_pBoundCatchInfo = catchInfo;
    int tics = m_pBoundCatchInfo->m_iTicToDefender;
    if (tics <= m_iMinCatchTime) {
        const HitFlyHistory& history = *m_pBoundCatchInfo->m_pBallHistory;
        const int soonTics = KXTimerKXT::GetRevisionAbility(15);  // ticks after the first bounce
        const bool isSoon = history.m_iBoundTic == -1 || history.m_iTic - history.m_iBoundTic <= soonTics;
        Single::Camera()->SetCatchDefender(isSoon ? m_pBoundCatchInfo->m_eDefPos : eDefensePosition::NONE);
    }
    m_iMinCatchTime = std::min(m_iMinCatchTime, tics);
    const int leadTics = KXTimerKXT::GetRevisionAbility(50);
    Single::Camera()->SetZoomTime(Single::Timer()->GetSecToAnimFrame(std::max(m_iMinCatchTime - leadTics, 0)));
}
void KXGameState::SetFastFakeCatchInfoToFly(const CatchInfo& catchInfo) {
    if (catchInfo && IsFaster(catchInfo, m_pFlyFakeCatchInfo)) m_pFlyFakeCatchInfo = catchInfo;
}
void KXGameState::SetFastFakeCatchInfoToBound(const CatchInfo& catchInfo) {
    if (catchInfo && IsFaster(catchInfo, m_pBoundFakeCatchInfo)) m_pBoundFakeCatchInfo = catchInfo;
}

// ---- the first catcher

Vec3 KXGameState::GetCatchPos(eDefensePosition defenderPosition) const {
    const CatchBallInfo* info = GetCatchInfo(defenderPosition);
    return info ? info->m_pBallHistory->m_vPos : Vec3{};
}
Vec3 KXGameState::GetCatchPosOfFirster() const { return Firster() ? Firster()->m_pBallHistory->m_vPos : Vec3{}; }
float KXGameState::GetCatchBallSpeedOfFirster() const { return Firster() ? Firster()->m_pBallHistory->m_fSpeed : 0; }
bool KXGameState::IsCatchErrorOfFirster() const {
    const KXActionDefender* firster = Firster() ? Single::Engine()->GetActionToDefender(Firster()->m_eDefPos) : nullptr;
    return firster && firster->m_pCatchActionInfo.IsPreProcessingToCatchRun();
}
bool KXGameState::IsMistakeFlyOut() const {
    const auto soon = static_cast<float>(KXTimerKXT::GetRevisionAbility(10));
    return m_pBoundCatchInfo && Single::Engine()->GetCurrentBall() &&
           m_pBoundCatchInfo->m_pBallHistory->m_iBoundCnt <= 1 && m_pBoundCatchInfo->m_fLen <= soon;
}
void KXGameState::ResetFakeCatcher(eDefensePosition position) {
    m_pFlyFakeCatchInfo = m_pBoundFakeCatchInfo = nullptr;
    dicFakeCatchBallInfo.Remove(position);
}
void KXGameState::ExceptionFakeCatch() {
    constexpr float TooNear = 3;  // metres
    if (m_pFlyCatchInfo) dicFakeCatchBallInfo.Remove(m_pFlyCatchInfo->m_eDefPos);
    if (m_pBoundCatchInfo) dicFakeCatchBallInfo.Remove(m_pBoundCatchInfo->m_eDefPos);
    if (const CatchBallInfo* realInfo = GetCatchInfo(GetCatchBallOfFirster())) {
        std::vector<eDefensePosition> late;
        for (const auto& [position, fakeInfo] : dicFakeCatchBallInfo)
            if (fakeInfo->m_pBallHistory->m_iTic >= realInfo->m_pBallHistory->m_iTic) late.push_back(position);
        for (eDefensePosition position : late) dicFakeCatchBallInfo.Remove(position);
    }
    for (auto [fakeInfo, realInfo] :
         {std::pair(&m_pFlyFakeCatchInfo, &m_pFlyCatchInfo), std::pair(&m_pBoundFakeCatchInfo, &m_pBoundCatchInfo)}) {
        if (!*fakeInfo || !*realInfo) continue;
        const HitFlyHistory &fake = *(*fakeInfo)->m_pBallHistory, &real = *(*realInfo)->m_pBallHistory;
        if ((*fakeInfo)->m_eDefPos == (*realInfo)->m_eDefPos || (fake.m_vPos - real.m_vPos).Length() < TooNear ||
            fake.m_iTic > real.m_iTic) {
            fakeInfo->reset();
        }
    }
}

// ---- catch errors

Vec4 KXGameState::CalculateFlyErrorDirection() { return KXUtil::RandomVector(-2, 2, -1, 0, -2, 2, -1); }
Vec3 KXGameState::CalculateLowErrorDirection() const {
    const HardValueTable& hard = *Single::HardValue();
    float speed = GetCatchBallSpeedOfFirster();
    const auto& weights = speed > hard.v_Error_HitBall_Speed_Lv3.x   ? hard.v_Error_After_Catch_Direction_Lv3
                          : speed > hard.v_Error_HitBall_Speed_Lv2.x ? hard.v_Error_After_Catch_Direction_Lv2
                          : speed > hard.v_Error_HitBall_Speed_Lv1.x ? hard.v_Error_After_Catch_Direction_Lv1
                                                                     : hard.v_Error_After_Catch_Direction_Default;
    float angle = KXUtil::RandomOneW(StartDegreeSplitedAsFourAngle, weights);
    angle = KXUtil::RandomRange(angle - Pi / 4, angle + Pi / 2);
    return {Cos(angle), 0, Sin(angle)};
}
float KXGameState::CalculateErrorPassThroughPercent() const {
    const HardValueTable& hard = *Single::HardValue();
    float speed = GetCatchBallSpeedOfFirster();
    for (Vec2 level : {hard.v_Error_HitBall_PassThrough_Speed_Lv3, hard.v_Error_HitBall_PassThrough_Speed_Lv2,
                       hard.v_Error_HitBall_PassThrough_Speed_Lv1})
        if (speed > level.x) return level.y;
    return 0;
}

// ---- back-ups and the booked throw

void KXGameState::InitBaseBackUpInfo() {
    for (eBASE base : {eBASE::BASE_RELAY, eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        m_dicBaseBackUpInfo[base].clear();
}
void KXGameState::AddBaseBackUp(eBASE base, eEnterOrder orderID) {
    if (orderID == eEnterOrder::NONE) return;
    if (BackUpList* list = m_dicBaseBackUpInfo.Find(base)) list->push_back(orderID);
}
void KXGameState::DelBaseBackUp(eEnterOrder orderID) {
    for (auto& [base, backUps] : m_dicBaseBackUpInfo) std::erase(backUps, orderID);
}
eBASE KXGameState::GetBaseBackUp(eEnterOrder orderID) const {
    eBASE found = eBASE::BASE_NONE;  // the last one
    for (const auto& [base, backUps] : m_dicBaseBackUpInfo)
        if (std::find(backUps.begin(), backUps.end(), orderID) != backUps.end()) found = base;
    return found;
}
eOrders KXGameState::GetOrderToBackUp(eEnterOrder orderID) const {
    const BackUpList* list = GetBackUpList(GetBaseBackUp(orderID));
    if (!list) return eOrders::None;
    auto place = std::find(list->begin(), list->end(), orderID) - list->begin();
    return place == 0 ? eOrders::First : place == 1 ? eOrders::Second : eOrders::None;
}
void KXGameState::InitThrowBase() {
    m_eBookingThrowBase = eBASE::BASE_NONE;
    m_iTime_FirstTimeBookingThrowBase = 0;
}

// ---- not called by the game itself

Vec3 KXGameState::GetFakeCatchPos(eDefensePosition defenderPosition) const {
    const CatchBallInfo* info = GetFakeCatchInfo(defenderPosition);
    return info ? info->m_pBallHistory->m_vPos : Vec3{};
}
bool KXGameState::IsFakeCatchBallToFirster(eDefensePosition defenderPosition) const {
    const CatchInfo& fake = m_pFlyCatchInfo ? m_pFlyFakeCatchInfo : m_pBoundFakeCatchInfo;
    return Firster() && fake && fake->m_eDefPos == defenderPosition && fake->m_eDefPos != Firster()->m_eDefPos;
}
