// Who catches the ball in play, catch errors, back-ups of bases and the booked throw.
#include "Script/Data/Model/HardValueTable.h"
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

bool IsFaster(const CatchInfo& pNew, const CatchInfo& pOld) {
    if (!pOld) return true;
    int iNew = pNew->m_pBallHistory->m_iTic, iOld = pOld->m_pBallHistory->m_iTic;
    return iNew < iOld || (iNew == iOld && pNew->m_iTicToDefender < pOld->m_iTicToDefender);
}
}  // namespace

// ---- candidates

CatchBallInfo* KXGameState::Candidate(const OrderedMap<eDefensePosition, CatchInfo>& dicInfo,
                                      eDefensePosition eDefPos) {
    const CatchInfo* pInfo = dicInfo.Find(eDefPos);
    return pInfo ? pInfo->get() : nullptr;
}
void KXGameState::InitCatchInfo() {
    m_bIsDefensive = m_bIsInFieldFly = false;
    m_pFlyCatchInfo = m_pBoundCatchInfo = m_pFlyFakeCatchInfo = m_pBoundFakeCatchInfo = nullptr;
    m_iMinCatchTime = INT32_MAX;
    dicCatchBallInfo.Clear();
    dicFakeCatchBallInfo.Clear();
}
CatchInfo KXGameState::CreateCatchInfo(eDefensePosition eDefPos, int iTicToDefender, int iTicToStatOfWait,
                                       const HitFlyHistory& pBallHistory, float fLen, bool bStop) {
    return std::make_shared<CatchBallInfo>(CatchBallInfo{iTicToStatOfWait, iTicToDefender, fLen, eDefPos,
                                                         std::make_shared<const HitFlyHistory>(pBallHistory), bStop});
}
void KXGameState::AddCatchInfo(eDefensePosition eDefPos, int iTicToDefender, int iTicToStatOfWait,
                               const HitFlyHistory& pBallHistory, float fLen) {
    if (eDefPos == eDefensePosition::NONE) return;
    CatchInfo pInfo = CreateCatchInfo(eDefPos, iTicToDefender, iTicToStatOfWait, pBallHistory, fLen, false);
    dicCatchBallInfo.Set(eDefPos, pInfo);
    pBallHistory.m_iBoundCnt != 0 ? SetFastCatchInfoToBound(pInfo) : SetFastCatchInfoToFly(pInfo);
}
void KXGameState::AddFakeCatchInfo(eDefensePosition eDefPos, int iTicToDefender, int iTicToStatOfWait,
                                   const HitFlyHistory& pBallHistory, float fLen, bool bStop) {
    if (eDefPos == eDefensePosition::NONE) return;
    CatchInfo pInfo = CreateCatchInfo(eDefPos, iTicToDefender, iTicToStatOfWait, pBallHistory, fLen, bStop);
    const CatchBallInfo* pOld = GetFakeCatchInfo(eDefPos);
    if (!pOld || iTicToDefender < pOld->m_iTicToDefender) dicFakeCatchBallInfo.Set(eDefPos, pInfo);
    pBallHistory.m_iBoundCnt != 0 ? SetFastFakeCatchInfoToBound(pInfo) : SetFastFakeCatchInfoToFly(pInfo);
}
void KXGameState::SetFastCatchInfoToFly(const CatchInfo& pCatchInfo) {
    if (!pCatchInfo) return;
    if (IsFaster(pCatchInfo, m_pFlyCatchInfo)) m_pFlyCatchInfo = pCatchInfo;
    int iTime = m_pFlyCatchInfo->m_pBallHistory->m_iTic;
    if (iTime <= m_iMinCatchTime) Single::Camera()->SetCatchDefender(m_pFlyCatchInfo->m_eDefPos);
    m_iMinCatchTime = std::min(m_iMinCatchTime, iTime);
    Single::Camera()->SetZoomTime(Single::Timer()->GetSecToAnimFrame(m_iMinCatchTime));
}
void KXGameState::SetFastCatchInfoToBound(const CatchInfo& pCatchInfo) {
    if (!pCatchInfo) return;
    if (IsFaster(pCatchInfo, m_pBoundCatchInfo)) m_pBoundCatchInfo = pCatchInfo;
    int iTime = m_pBoundCatchInfo->m_iTicToDefender;
    if (iTime <= m_iMinCatchTime) {
        const HitFlyHistory& history = *m_pBoundCatchInfo->m_pBallHistory;
        const int iSoon = KXTimerKXT::GetRevisionAbility(15);  // ticks after the first bounce
        const bool bSoon = history.m_iBoundTic == -1 || history.m_iTic - history.m_iBoundTic <= iSoon;
        Single::Camera()->SetCatchDefender(bSoon ? m_pBoundCatchInfo->m_eDefPos : eDefensePosition::NONE);
    }
    m_iMinCatchTime = std::min(m_iMinCatchTime, iTime);
    const int iEarlier = KXTimerKXT::GetRevisionAbility(50);
    Single::Camera()->SetZoomTime(Single::Timer()->GetSecToAnimFrame(std::max(m_iMinCatchTime - iEarlier, 0)));
}
void KXGameState::SetFastFakeCatchInfoToFly(const CatchInfo& pCatchInfo) {
    if (pCatchInfo && IsFaster(pCatchInfo, m_pFlyFakeCatchInfo)) m_pFlyFakeCatchInfo = pCatchInfo;
}
void KXGameState::SetFastFakeCatchInfoToBound(const CatchInfo& pCatchInfo) {
    if (pCatchInfo && IsFaster(pCatchInfo, m_pBoundFakeCatchInfo)) m_pBoundFakeCatchInfo = pCatchInfo;
}

// ---- the first catcher

Vec3 KXGameState::GetCatchPos(eDefensePosition eDefPos) const {
    const CatchBallInfo* pInfo = GetCatchInfo(eDefPos);
    return pInfo ? pInfo->m_pBallHistory->m_vPos : Vec3{};
}
Vec3 KXGameState::GetCatchPosOfFirster() const { return Firster() ? Firster()->m_pBallHistory->m_vPos : Vec3{}; }
float KXGameState::GetCatchBallSpeedOfFirster() const { return Firster() ? Firster()->m_pBallHistory->m_fSpeed : 0; }
bool KXGameState::IsCatchErrorOfFirster() const {
    const KXActionDefender* pFirster =
        Firster() ? Single::Engine()->GetActionToDefender(Firster()->m_eDefPos) : nullptr;
    return pFirster && pFirster->m_pCatchActionInfo.IsPreProcessingToCatchRun();
}
bool KXGameState::IsMistakeFlyOut() const {
    const auto fSoon = static_cast<float>(KXTimerKXT::GetRevisionAbility(10));
    return m_pBoundCatchInfo && Single::Engine()->GetCurrentBall() &&
           m_pBoundCatchInfo->m_pBallHistory->m_iBoundCnt <= 1 && m_pBoundCatchInfo->m_fLen <= fSoon;
}
void KXGameState::ResetFakeCatcher(eDefensePosition ePositon) {
    m_pFlyFakeCatchInfo = m_pBoundFakeCatchInfo = nullptr;
    dicFakeCatchBallInfo.Remove(ePositon);
}
void KXGameState::ExceptionFakeCatch() {
    constexpr float TooNear = 3;  // metres
    if (m_pFlyCatchInfo) dicFakeCatchBallInfo.Remove(m_pFlyCatchInfo->m_eDefPos);
    if (m_pBoundCatchInfo) dicFakeCatchBallInfo.Remove(m_pBoundCatchInfo->m_eDefPos);
    if (const CatchBallInfo* pReal = GetCatchInfo(GetCatchBallOfFirster())) {
        std::vector<eDefensePosition> listLate;
        for (const auto& [ePosition, pFake] : dicFakeCatchBallInfo)
            if (pFake->m_pBallHistory->m_iTic >= pReal->m_pBallHistory->m_iTic) listLate.push_back(ePosition);
        for (eDefensePosition ePosition : listLate) dicFakeCatchBallInfo.Remove(ePosition);
    }
    for (auto [pFake, pReal] :
         {std::pair(&m_pFlyFakeCatchInfo, &m_pFlyCatchInfo), std::pair(&m_pBoundFakeCatchInfo, &m_pBoundCatchInfo)}) {
        if (!*pFake || !*pReal) continue;
        const HitFlyHistory &fake = *(*pFake)->m_pBallHistory, &real = *(*pReal)->m_pBallHistory;
        if ((*pFake)->m_eDefPos == (*pReal)->m_eDefPos || (fake.m_vPos - real.m_vPos).Length() < TooNear ||
            fake.m_iTic > real.m_iTic) {
            pFake->reset();
        }
    }
}

// ---- catch errors

Vec4 KXGameState::CalculateFlyErrorDirection() { return KXUtil::RandomVector(-2, 2, -1, 0, -2, 2, -1); }
Vec3 KXGameState::CalculateLowErrorDirection() const {
    const HardValueTable& hard = *Single::HardValue();
    float fSpeed = GetCatchBallSpeedOfFirster();
    const auto& listWeight = fSpeed > hard.v_Error_HitBall_Speed_Lv3.x   ? hard.v_Error_After_Catch_Direction_Lv3
                             : fSpeed > hard.v_Error_HitBall_Speed_Lv2.x ? hard.v_Error_After_Catch_Direction_Lv2
                             : fSpeed > hard.v_Error_HitBall_Speed_Lv1.x ? hard.v_Error_After_Catch_Direction_Lv1
                                                                         : hard.v_Error_After_Catch_Direction_Default;
    float fAngle = KXUtil::RandomOneW(StartDegreeSplitedAsFourAngle, listWeight);
    fAngle = KXUtil::RandomRange(fAngle - Pi / 4, fAngle + Pi / 2);
    return {Cos(fAngle), 0, Sin(fAngle)};
}
float KXGameState::CalculateErrorPassThroughPercent() const {
    const HardValueTable& hard = *Single::HardValue();
    float fSpeed = GetCatchBallSpeedOfFirster();
    for (Vec2 vLevel : {hard.v_Error_HitBall_PassThrough_Speed_Lv3, hard.v_Error_HitBall_PassThrough_Speed_Lv2,
                        hard.v_Error_HitBall_PassThrough_Speed_Lv1})
        if (fSpeed > vLevel.x) return vLevel.y;
    return 0;
}

// ---- back-ups and the booked throw

void KXGameState::InitBaseBackUpInfo() {
    for (eBASE eBase : {eBASE::BASE_RELAY, eBASE::BASE_HOME, eBASE::BASE_1, eBASE::BASE_2, eBASE::BASE_3})
        m_dicBaseBackUpInfo[eBase].clear();
}
void KXGameState::AddBaseBackUp(eBASE eBase, eEnterOrder eOrderID) {
    if (eOrderID == eEnterOrder::NONE) return;
    if (BackUpList* pList = m_dicBaseBackUpInfo.Find(eBase)) pList->push_back(eOrderID);
}
void KXGameState::DelBaseBackUp(eEnterOrder eOrderID) {
    for (auto& [eBase, listBackUp] : m_dicBaseBackUpInfo) std::erase(listBackUp, eOrderID);
}
eBASE KXGameState::GetBaseBackUp(eEnterOrder eOrderID) const {
    eBASE eFound = eBASE::BASE_NONE;  // the last one
    for (const auto& [eBase, listBackUp] : m_dicBaseBackUpInfo)
        if (std::find(listBackUp.begin(), listBackUp.end(), eOrderID) != listBackUp.end()) eFound = eBase;
    return eFound;
}
eOrders KXGameState::GetOrderToBackUp(eEnterOrder eOrderID) const {
    const BackUpList* pList = GetBackUpList(GetBaseBackUp(eOrderID));
    if (!pList) return eOrders::None;
    auto iPlace = std::find(pList->begin(), pList->end(), eOrderID) - pList->begin();
    return iPlace == 0 ? eOrders::First : iPlace == 1 ? eOrders::Second : eOrders::None;
}
void KXGameState::InitThrowBase() {
    m_eBookingThrowBase = eBASE::BASE_NONE;
    m_iTime_FirstTimeBookingThrowBase = 0;
}

// ---- not called by the game itself

Vec3 KXGameState::GetFakeCatchPos(eDefensePosition eDefPos) const {
    const CatchBallInfo* pInfo = GetFakeCatchInfo(eDefPos);
    return pInfo ? pInfo->m_pBallHistory->m_vPos : Vec3{};
}
bool KXGameState::IsFakeCatchBallToFirster(eDefensePosition eDefPos) const {
    const CatchInfo& pFake = m_pFlyCatchInfo ? m_pFlyFakeCatchInfo : m_pBoundFakeCatchInfo;
    return Firster() && pFake && pFake->m_eDefPos == eDefPos && pFake->m_eDefPos != Firster()->m_eDefPos;
}
