#include "Script/Match/Ball/BallInfo.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

void BasicBallInfo::Initialize() {
    const HardValueTable* pHard = Single::HardValue();
    *this = {};
    m_fMass = pHard->f_Mass;
    m_fHitFlyMass = pHard->f_HitFlyMass;
}
void BasicBallInfo::CopyTo(const BasicBallInfo& source) {
    KXTransform tTransform = m_tTransform;
    tTransform.CopyTo(source.m_tTransform);
    Vec3 vDirection = source.m_vDirection == Vec3{} ? m_vDirection : source.m_vDirection;
    *this = source;
    m_tTransform = tTransform;
    m_vDirection = vDirection;
}

void StateBallInfo::SetState(eBallState eState) {
    m_iState_Frame = Single::Timer()->FrameCount();
    m_eBeforeState = m_eState;
    m_eState = eState;
}

void ThrowBallInfo::Initialize() {
    ThrowBallInfo fresh;
    fresh.m_iAllCount = m_iAllCount;
    fresh.m_iBaseCount = m_iBaseCount;
    fresh.m_iReleaseCount = m_iReleaseCount;
    *this = fresh;
}
void ThrowBallInfo::InitToThrowCount() {
    m_SyncTic = 0;
    m_iAllCount = m_iBaseCount = m_iReleaseCount = m_iBound = m_iTic = 0;
}
void ThrowBallInfo::ThrowCountting(bool bIsBaseThrow) {
    ++(bIsBaseThrow ? m_iBaseCount : m_iReleaseCount);
    ++m_iAllCount;
}
void ThrowBallInfo::CopyTo(const ThrowBallInfo& source) {
    int iBound = m_iBound, iTic = m_iTic;
    int64_t iSync = m_SyncTic;
    *this = source;
    m_iBound = iBound;
    m_iTic = iTic;
    m_SyncTic = iSync;
}

void AttachBallInfo::Initialize() {
    m_pAttachActor = nullptr;
    m_pHand = nullptr;
    m_eStateToAttach = eAttachState::None;
}
void AttachBallInfo::AllInitialize() {
    Initialize();
    m_listCatchActor.clear();
    m_pFirstCatchActor = nullptr;
    m_iCatchCount = 0;
}
void AttachBallInfo::SetAttach(KXActor* pActor, Transform* pHand) {
    m_iCatchTic = 0;
    if (!m_pFirstCatchActor && Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)) m_pFirstCatchActor = pActor;
    m_pAttachActor = pActor;
    m_pHand = pHand;
    m_listCatchActor.push_back(pActor);
    if (m_eStateToAttach == eAttachState::Defense) ++m_iCatchCount;
}
void AttachBallInfo::CopyTo(const AttachBallInfo& source) {
    m_pAttachActor = source.m_pAttachActor;
    m_pHand = source.m_pHand;
    m_eStateToAttach = source.m_eStateToAttach;
    m_listCatchActor = source.m_listCatchActor;
}
eDefensePosition AttachBallInfo::GetDefPosToAttach() const {
    return m_pAttachActor ? m_pAttachActor->m_pInfo->eDefensePos : eDefensePosition::NONE;
}

// ---- the flight foreseen

namespace {
constexpr float CatchableHeight = 4;  // metres: above it nobody tries
const std::vector<int> NoTicks;
}  // namespace

void SimulInfoToHitFly::Initialize() {
    Vec3 vPeople = m_vPeopleCollPos;
    *this = {};
    m_vPeopleCollPos = vPeople;
}
const HitFlyHistory* SimulInfoToHitFly::FindHistory(int iTic) const {
    if (!m_pFlight) return nullptr;
    auto index = static_cast<size_t>(iTic - m_pFlight->iFirstTic);
    return index < m_pFlight->listHistory.size() ? &m_pFlight->listHistory[index] : nullptr;
}
HitFlyHistory SimulInfoToHitFly::GetFlyHistory(int iTic) const {
    const HitFlyHistory* pHistory = FindHistory(iTic);
    return pHistory ? *pHistory : HitFlyHistory{};
}
const std::vector<int>& SimulInfoToHitFly::TicToCatch() const {
    return m_pFlight ? m_pFlight->m_listTicToCatch : NoTicks;
}
const std::vector<int>& SimulInfoToHitFly::TicToBound() const {
    return m_pFlight ? m_pFlight->m_listTicToBound : NoTicks;
}
void SimulInfoToHitFly::CopyTo(const SimulInfoToHitFly& source) {
    Vec3 vPeople = m_vPeopleCollPos;
    *this = source;
    m_vPeopleCollPos = vPeople;
}
void SimulInfoToHitFly::CopyOfCatchInfoTo(const SimulInfoToHitFly& source) {
    SimulInfoToHitFly before = *this;
    *this = source;
    m_eDecision = before.m_eDecision;
    m_iDecisionBoundCnt = before.m_iDecisionBoundCnt;
    m_iDecisionBoundTic = before.m_iDecisionBoundTic;
    m_vDecisionBoundPos = before.m_vDecisionBoundPos;
    m_vPeopleCollPos = before.m_vPeopleCollPos;
}
std::shared_ptr<SimulInfoToHitFly> SimulInfoToHitFly::DeepCopy() const {
    auto pCopy = std::make_shared<SimulInfoToHitFly>();
    pCopy->CopyTo(*this);
    return pCopy;
}

void HitFlyBallInfo::Initialize() {
    SimulInfoToHitFly simul = std::move(m_pSimulInfo);
    *this = {};
    simul.Initialize();
    m_pSimulInfo = std::move(simul);
}
void HitFlyBallInfo::CopyTo(const HitFlyBallInfo& source) {
    m_iFrame = source.m_iFrame;
    m_iBoundCnt = source.m_iBoundCnt;
    m_iBoundFenceCnt = source.m_iBoundFenceCnt;
    m_iDecreaseCnt = source.m_iDecreaseCnt;
    m_bIsSimulation = source.m_bIsSimulation;
    m_bIsAbsoluteFoul = source.m_bIsAbsoluteFoul;
    m_pSimulInfo.CopyTo(source.m_pSimulInfo);
}
void HitFlyBallInfo::SetFlyHistory(const BasicBallInfo& info, int iTic, int iBoundCnt, int iFenceCnt, int iBoundTic,
                                   bool bStop) {
    auto& pFlight = m_pSimulInfo.m_pFlight;
    if (!pFlight) {
        pFlight = std::make_shared<SimulInfoToHitFly::Flight>();
        pFlight->iFirstTic = iTic;
        pFlight->listHistory.reserve(256);
    }
    HitFlyHistory before = m_pSimulInfo.GetFlyHistory(iTic - 1);
    Vec3 vPos = info.Position();
    pFlight->listHistory.push_back({iTic, iBoundCnt, iFenceCnt, iBoundTic, bStop, before.m_vPos.y < vPos.y, vPos,
                                    info.m_vDirection, info.m_fSpeed});
    if (vPos.y > m_pSimulInfo.m_fMaxHeight) {
        m_pSimulInfo.m_fMaxHeight = vPos.y;
        m_pSimulInfo.m_iMaxHeightTic = iTic;
    }
    if (vPos.y < CatchableHeight) pFlight->m_listTicToCatch.push_back(iTic);
    if (before.m_iBoundCnt != iBoundCnt) pFlight->m_listTicToBound.push_back(iTic);
}
void HitFlyBallInfo::SetDecision(eDecisionToHit eDecision, Vec3 vPos, int iBoundCnt, int iTic) {
    if (m_pSimulInfo.m_eDecision == eDecision) return;
    m_pSimulInfo.m_eDecision = eDecision;
    m_pSimulInfo.m_vDecisionBoundPos = vPos;
    m_pSimulInfo.m_iDecisionBoundCnt = iBoundCnt;
    m_pSimulInfo.m_iDecisionBoundTic = iTic;
}
Vec3 HitFlyBallInfo::GetBoundPos(int iIndex) const {
    const std::vector<int>& list = m_pSimulInfo.TicToBound();
    return static_cast<size_t>(iIndex) < list.size() ? GetFlyHistory(list[static_cast<size_t>(iIndex)]).m_vPos : Vec3{};
}

// ---- not called by the game itself

std::shared_ptr<const HitFlyHistory> SimulInfoToHitFly::GetFlyHistoryToDeepCopy(int iTic) const {
    if (const HitFlyHistory* pHistory = FindHistory(iTic)) return {m_pFlight, pHistory};  // records never change
    return std::make_shared<HitFlyHistory>();
}
