#include "Script/Match/Ball/BallInfo.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

void BasicBallInfo::Initialize() {
    const HardValueTable* values = Single::HardValue();
    *this = {};
    m_fMass = values->f_Mass;
    m_fHitFlyMass = values->f_HitFlyMass;
}
void BasicBallInfo::CopyTo(const BasicBallInfo& source) {
    KXTransform transform = m_tTransform;
    transform.CopyTo(source.m_tTransform);
    Vec3 direction = source.m_vDirection == Vec3{} ? m_vDirection : source.m_vDirection;
    *this = source;
    m_tTransform = transform;
    m_vDirection = direction;
}

void StateBallInfo::SetState(eBallState state) {
    m_iState_Frame = Single::Timer()->FrameCount();
    m_eBeforeState = m_eState;
    m_eState = state;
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
void ThrowBallInfo::ThrowCountting(bool isBaseThrow) {
    ++(isBaseThrow ? m_iBaseCount : m_iReleaseCount);
    ++m_iAllCount;
}
void ThrowBallInfo::CopyTo(const ThrowBallInfo& source) {
    int bound = m_iBound, tic = m_iTic;
    int64_t sync = m_SyncTic;
    *this = source;
    m_iBound = bound;
    m_iTic = tic;
    m_SyncTic = sync;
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
void AttachBallInfo::SetAttach(KXActor* actor, Transform* hand) {
    m_iCatchTic = 0;
    if (!m_pFirstCatchActor && Single::GameStep()->IsCurrentStep(eGameStep::HitsPlay)) m_pFirstCatchActor = actor;
    m_pAttachActor = actor;
    m_pHand = hand;
    m_listCatchActor.push_back(actor);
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
    Vec3 peoplePos = m_vPeopleCollPos;
    *this = {};
    m_vPeopleCollPos = peoplePos;
}
const HitFlyHistory* SimulInfoToHitFly::FindHistory(int tic) const {
    if (!m_pFlight) return nullptr;
    auto index = static_cast<size_t>(tic - m_pFlight->iFirstTic);
    return index < m_pFlight->listHistory.size() ? &m_pFlight->listHistory[index] : nullptr;
}
HitFlyHistory SimulInfoToHitFly::GetFlyHistory(int tic) const {
    const HitFlyHistory* history = FindHistory(tic);
    return history ? *history : HitFlyHistory{};
}
const std::vector<int>& SimulInfoToHitFly::TicToCatch() const {
    return m_pFlight ? m_pFlight->m_listTicToCatch : NoTicks;
}
const std::vector<int>& SimulInfoToHitFly::TicToBound() const {
    return m_pFlight ? m_pFlight->m_listTicToBound : NoTicks;
}
void SimulInfoToHitFly::CopyTo(const SimulInfoToHitFly& source) {
    Vec3 peoplePos = m_vPeopleCollPos;
    *this = source;
    m_vPeopleCollPos = peoplePos;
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
    auto copy = std::make_shared<SimulInfoToHitFly>();
    copy->CopyTo(*this);
    return copy;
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
void HitFlyBallInfo::SetFlyHistory(const BasicBallInfo& info, int tic, int boundCount, int fenceCount, int boundTic,
                                   bool stops) {
    auto& flight = m_pSimulInfo.m_pFlight;
    if (!flight) {
        flight = std::make_shared<SimulInfoToHitFly::Flight>();
        flight->iFirstTic = tic;
        flight->listHistory.reserve(256);
    }
    HitFlyHistory before = m_pSimulInfo.GetFlyHistory(tic - 1);
    Vec3 pos = info.Position();
    flight->listHistory.push_back(
        {tic, boundCount, fenceCount, boundTic, stops, before.m_vPos.y < pos.y, pos, info.m_vDirection, info.m_fSpeed});
    if (pos.y > m_pSimulInfo.m_fMaxHeight) {
        m_pSimulInfo.m_fMaxHeight = pos.y;
        m_pSimulInfo.m_iMaxHeightTic = tic;
    }
    if (pos.y < CatchableHeight) flight->m_listTicToCatch.push_back(tic);
    if (before.m_iBoundCnt != boundCount) flight->m_listTicToBound.push_back(tic);
}
void HitFlyBallInfo::SetDecision(eDecisionToHit decision, Vec3 pos, int boundCount, int tic) {
    if (m_pSimulInfo.m_eDecision == decision) return;
    m_pSimulInfo.m_eDecision = decision;
    m_pSimulInfo.m_vDecisionBoundPos = pos;
    m_pSimulInfo.m_iDecisionBoundCnt = boundCount;
    m_pSimulInfo.m_iDecisionBoundTic = tic;
}
Vec3 HitFlyBallInfo::GetBoundPos(int index) const {
    const std::vector<int>& list = m_pSimulInfo.TicToBound();
    return static_cast<size_t>(index) < list.size() ? GetFlyHistory(list[static_cast<size_t>(index)]).m_vPos : Vec3{};
}

// ---- not called by the game itself

std::shared_ptr<const HitFlyHistory> SimulInfoToHitFly::GetFlyHistoryToDeepCopy(int tic) const {
    if (const HitFlyHistory* history = FindHistory(tic)) return {m_pFlight, history};  // records never change
    return std::make_shared<HitFlyHistory>();
}
