// Who can be where the ball will be. The whole flight is known as soon as the ball is hit: every fielder looks for the
// first tick of it at which he could be there, and the match state keeps the fastest of them.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/CatchChoice.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eStateToDefender;
using eNotCatch = CatchActionInfo::eNotCatch;
using namespace FielderHelpers;

namespace {
constexpr float FakeDistance = 17;  // metres from the ball within which a late fielder still runs for it

// Ticks until a fielder reacts: the stronger the batter against his defence, the later.
int ReactionTics(KXPlayerInfo* pInfo) {
    if (Single::Hard()->IsNoStatDefense()) return 0;
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    const float fPower = pHitter ? KXMath::Divide(pHitter->m_pInfo->GetStatToHitPower(), pInfo->GetStatToDefense()) : 0;
    const HardValueTable& table = *Single::HardValue();
    const bool bOut = pInfo->eGroupPosition() == eGroupPosition::OutFielder;
    const int iBase =
        pInfo->GetDefenseDelayBySkill(bOut ? table.i_DEF_OUT_TicToStatOfWait : table.i_DEF_TicToStatOfWait);
    const int iWait = Clamp(ToInt(0.5f * fPower * static_cast<float>(iBase)), 0, std::max(iBase, 0));
    return ToInt(std::nearbyint(static_cast<double>(iWait) / static_cast<double>(Single::Timer()->GetGameSpeed())));
}

bool IsFoulGround(Vec3 vPos) {
    Hit hit;
    return KXPhysicsKXT::CheckGroundCollision({vPos.x, 1, vPos.z}, {vPos.x, -1, vPos.z}, 0.1f, hit) &&
           KXBall::GetEnumToCollider(hit) == eStadiumCollider::FoulZone;
}

// He goes for a ball that he will just miss.
void FeignCatch(const KXActionDefender& fielder, const HitFlyHistory& history, int iLate, int iReaction) {
    const eDefensePosition eSelf = fielder.GetDefensePos();
    const int Window = KXTimerKXT::GetRevisionAbility(18), WindowAtCorner = KXTimerKXT::GetRevisionAbility(9);
    constexpr float InItsWay = 0.5f, TooNear = 5;  // metres
    const bool bCorner = eSelf == eDefensePosition::BASE1 || eSelf == eDefensePosition::BASE3;
    const float fWindow = Single::Timer()->GetFixedTicToGameSpeed(bCorner ? WindowAtCorner : Window),
                fDist = Distance(fielder.Actor->GetPosition(true), history.m_vPos);
    if (eSelf == eDefensePosition::CATCHER || fDist >= FakeDistance || fWindow <= static_cast<float>(iLate)) return;
    const bool bHardAtPitcher = eSelf == eDefensePosition::PITCHER && history.m_fSpeed >= HardHit;
    const bool bStop = bHardAtPitcher && Abs(history.m_vPos.x) <= InItsWay;
    if (bHardAtPitcher && !bStop && fDist < TooNear) return;
    Single::GameState()->AddFakeCatchInfo(eSelf, ToInt(fDist * 100), iReaction, history,
                                          std::numeric_limits<float>::max(), bStop);
}
}  // namespace

// ---- the search

namespace {
// Of a fielder who goes for the ball, metres a second.
float ChaseSpeed(KXPlayerInfo* pInfo, float fNormal) {
    float fRun = fNormal * (1 + pInfo->GetRunSpeedByChasingBallSkill()) *
                 (1 + pInfo->SkillRecordInfo.GetActionRunSpeedByBuff()) *
                 (1 + pInfo->GetActionRunSpeedByDefenseAniFast());
    if (KXSkill* pSkill = pInfo->GetSkillObject())
        fRun *= 1 + 0.01f * static_cast<float>(pSkill->GetSpeedMoveBySkill(pInfo));
    return fRun;
}

// Whether this fielder may catch the ball at that moment of its flight. A pitch that got away and a fumbled ball are
// live in foul ground, too.
bool IsHisToCatch(const KXActionDefender& fielder, const HitFlyHistory& history, const CatchSearch& search) {
    const bool bBounced = history.m_iBoundCnt > 0;
    if (fielder.GetDefensePos() == eDefensePosition::PITCHER && history.m_fSpeed >= HardHit) return false;
    if (search.bFumbled) return bBounced;
    const bool bBeforeFirst = history.m_vPos.z < KXHardKXT::GetPosToBase(eBASE::BASE_1).z;
    const bool bWildPitch = Ball() && Ball()->IsState(eBallState::PitchFly);
    return !bBounced || !bBeforeFirst || bWildPitch || !IsFoulGround(history.m_vPos);
}
}  // namespace

Vec3 KXActionDefender::WayOfMotion(eStateToDefender eMotion) const {
    const auto iState = static_cast<int>(eMotion);
    const ActionState* pState = GetStateInfo(iState);
    if (!pState) return {};
    const float fTurn = KXPhysicsKXT::GetAngleToPosition(-Axis::Forward, Actor->GetDirection());
    return Quat::Around(Axis::Up, fTurn) *
           (pState->GetAnimMovePos(GetMaxFrame(iState)) - pState->GetAnimMovePos(0)).Flat();
}

// He dashes when he would be late by no more ticks than the dash makes up.
bool KXActionDefender::DashesTo(const HitFlyHistory& history, const SkillData& dash, int iBall, int iNeed) {
    constexpr int EarliestDash = 8;
    std::erase(m_lstActivatedSkill, dash.SkillID);
    const int iMost = dash.Special(1), iLate = iNeed + dash.Special(2) - iBall;
    if (iBall < EarliestDash || iLate <= 0 || iLate > iMost ||
        !Info()->IsDashCatch(CatchChoice(*this).GetDirection3DToCatchPos(history.m_vPos), history.m_iBoundCnt))
        return false;
    m_lstActivatedSkill.push_back(dash.SkillID);
    return true;
}

void KXActionDefender::CalcCatchInfo(const HitInfo* pHitInfo, int iBallLeftFrame, CatchSearch search) {
    if (!pHitInfo || !pHitInfo->m_pSimulInfo) return;
    m_bCathchingAction = false;
    const SimulInfoToHitFly& flight = *pHitInfo->m_pSimulInfo;
    const std::vector<int>& listTic = flight.TicToCatch();
    KXPlayerInfo* pInfo = Info();
    const Vec3 vSelf = Actor->GetPosition(true);
    const int iReaction = ReactionTics(pInfo);
    const float fHeight = BodyHeight(pInfo);
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    const bool bBunt = pHitter && pHitter->m_pHitInfo && pHitter->m_pHitInfo->m_bIsBunt;
    const float fNormal = GetRunSpeedToRunType(eDefenderTypeToRun::Normal), fFirstRun = ChaseSpeed(pInfo, fNormal);
    float fRun = fFirstRun;

    // What skills allow: higher jumps, a jump that throws at once, a dive over a long way, a dash that saves ticks.
    float fJump = std::max({1.0f, pInfo->GetHighJumpCatchSkill(), pInfo->GetHighJumpCatchThrow()});
    const bool bJumpThrow = pInfo->IsOnCondition(eSkillCondition::JumpCatchThrow) && IsBallState(eBallState::HitToFly);
    bool bBoost = pInfo->IsSuperCatch();
    const SkillData* pDash = pInfo->GetSkillData();
    if (pDash && pDash->Condition != eSkillCondition::DashCatch) pDash = nullptr;

    // After some catches he has to get up first, and comes a little way with it.
    const Motion eHold = GetAnimThrowToHold();
    const int iHoldTic = eHold ? GetMaxFrame(static_cast<int>(*eHold)) : 0;
    const Vec3 vHoldWay = eHold ? WayOfMotion(*eHold) : Vec3{};

    for (size_t i = 0; i < listTic.size(); ++i) {
        const HitFlyHistory* pTic = flight.FindHistory(listTic[i]);
        if (!pTic) continue;
        const HitFlyHistory& history = *pTic;
        const bool bBounced = history.m_iBoundCnt > 0;
        if (bBunt && bBounced) fRun = fNormal * (1 + pInfo->GetBoundByBuntSkill(false));
        if (bJumpThrow && bBounced) fJump = 1;
        const float fReach =
            history.m_bIsUp ? KXHardKXT::GetDistToCatchBall(fHeight) : KXHardKXT::GetCatchBallHeightToJump(fHeight);
        if (history.m_vPos.y > fReach * fJump || Distance(vSelf, history.m_vPos) > search.fDistToLimit) continue;

        constexpr float JumpHeight = 2.5f, BoostedRun = 1.15f;
        int iJump = fJump > 1 && history.m_vPos.y > JumpHeight ? GetJumpTic() : 0;
        if (bJumpThrow) fRun = fFirstRun * pInfo->GetJumpCatchThrowRunSpeedRatio(history.m_iTic);
        const bool bBoosted = bBoost && history.m_iBoundCnt <= 1;
        int iWait = search.iTicToDelay + iReaction;
        Vec3 vDest = history.m_vPos;
        if (eHold) {
            iWait = std::max(iWait, iHoldTic);
            vDest = vDest.Flat() - vHoldWay;
            iJump = 0;
        }
        int iNeed = iJump + iWait + GetTicToMove(vDest, bBoosted ? fRun * BoostedRun : fRun);
        const int iBall = history.m_iTic - iBallLeftFrame;
        if (pDash && DashesTo(history, *pDash, iBall, iNeed)) iNeed = iBall;

        const bool bLast = i + 1 == listTic.size();  // he runs to where it comes to rest
        if (iBall < iNeed && !bLast) {
            if (!search.bFumbled) FeignCatch(*this, history, iNeed - iBall, iReaction);
            continue;
        }
        // A fair ball that rolls along the foul line is left to go foul, but fetched if it stays there.
        const bool bStaysFair = bLast && flight.m_eDecision == eDecisionToHit::Hits;
        if (!bStaysFair && !IsHisToCatch(*this, history, search)) continue;
        const int LongRun = KXTimerKXT::GetRevisionAbility(50);  // ticks that the long dive is for
        if (bBoosted && iNeed < LongRun) {
            bBoost = false;
            continue;
        }
        Single::GameState()->AddCatchInfo(GetDefensePos(), iNeed, iReaction, history,
                                          static_cast<float>(iNeed - history.m_iBoundTic));
        return;
    }
}
void KXActionDefender::CalcCatchInfo(CatchSearch search) {
    if (!Ball()) return;
    const HitFlyBallInfo& flight = Ball()->HitFlyInfo();
    CalcCatchInfo(flight.m_pHitInfo.get(), flight.m_iFrame, search);
}
void KXActionDefender::CalcCatchInfo_To_SimulBall() {
    KXBall* pBall = Single::Engine()->GetSaveSimulBall();
    if (!pBall) return;
    HitInfo hit;  // that ball keeps only the flight
    hit.m_pSimulInfo = pBall->HitFlyInfo().m_pSimulInfo.DeepCopy();
    CalcCatchInfo(&hit, 0, {});
}
void KXActionDefender::OnlyCalcCatchInfo(const HitInfo* pHitInfo) { CalcCatchInfo(pHitInfo, 0, {}); }
int KXActionDefender::GetJumpTic() const { return Info()->GetHighJumpCatchThrow() > 1 ? 0 : 5; }

// ---- how the catch will end, drawn when the ball is hit

void KXActionDefender::CalcCatchError() {
    m_pCatchActionInfo.Initialize();
    if (IsInFieldFly()) Single::GameState()->m_bIsInFieldFly = m_pCatchActionInfo.m_bIsInFieldFly = true;
    if (IsCatchError()) {
        float fSaved = 0;  // chance that a skill saves him from the error
        if (Info()->HaveKeystoneBuffSS2BStatUp()) {
            fSaved = Info()->GetErrorReductionBySS2BStatUp();
        } else if (KXSkill* pSkill = Info()->GetSkillObject()) {
            fSaved = static_cast<float>(pSkill->GetSkillReductionErrorBySkill(Info())) * 0.01f;
        }
        if (fSaved <= 0 || !KXUtil::RandomTrue(fSaved)) m_pCatchActionInfo.m_eNotCatch = eNotCatch::Error;
    } else if (IsDelayCatch()) {
        m_pCatchActionInfo.m_eNotCatch = eNotCatch::DelayCatch;
    }
}
namespace {
std::optional<bool> FixedDraw() {  // by a developer's switch or in the tutorial
    const KXHardKXT* pHard = Single::Hard();
    if (pHard->IsNoStatDefense() || KXHardKXT::IsTutorialMode()) return false;
    if (pHard->IsDefenderMistate()) return true;
    return pHard->IsEditHitBalance() ? std::optional(false) : std::nullopt;
}
}  // namespace
bool KXActionDefender::IsCatchError() {
    if (std::optional<bool> bFixed = FixedDraw()) return *bFixed;
    const CatchPoint point = GetCatchBallInfo();
    return KXHardKXT::IsDefenseError(Info()->GetStatToError(), Info()->m_fBPToError, Info()->Health, Info(),
                                     GetTicToMove(point.vCatchPos), point.iTicOfBallCatch);
}
bool KXActionDefender::IsDelayCatch() {
    if (std::optional<bool> bFixed = FixedDraw()) return *bFixed;
    return KXUtil::RandomTrue(1 - Info()->GetStatToDelayCatch());
}
bool KXActionDefender::IsInFieldFly() const {
    const KXGameState* pState = Single::GameState();
    KXBall* pBall = Ball();
    return pBall && pBall->IsInGroundToFirstBound() && !pBall->HitFlyInfo().IsDecisionToFoul() &&
           pBall->GetMaxHitHeight() >= Single::HardValue()->f_InInFieldFlyOfHeight && pState->IsFlyCatchMan() &&
           !Single::Judge()->m_bIsBunt && pState->m_iOutCount <= 1 &&
           (pState->IsMainSafeToBase12() || pState->IsMainSafeToALL());
}
bool KXActionDefender::IsHardCatchBall() const {
    if (Single::Hard()->IsEditHitBalance()) return Single::Hard()->IsEditHitBalanceOutFind();
    if (m_bFakeCatch) return true;
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    return pHitter &&
           KXUtil::RandomTrue((Info()->GetStatToDefense() - pHitter->Info()->GetStatToHitPower() + 1) * 0.5f);
}

// ---- while the ball is loose

namespace {
// A ball that was to be caught rolling, but has come to rest before that: he fetches it from where it lies.
bool RestsEarly(const KXBall& ball, const HitFlyHistory& history) { return ball.IsStop() && !history.m_bIsStop; }
}  // namespace

bool KXActionDefender::IsMyCatchFlyBall() const {
    return Ball() && Ball()->IsFlyBall() && Single::GameState()->IsFlyCatchMan(GetDefensePos());
}
bool KXActionDefender::IsMyCatchBallToFirster() {
    if (!Ball() || !(Ball()->IsHitFlyBall() || Ball()->IsPitchFlyBall())) return false;
    const bool bFake = Single::GameState()->GetFakeCatchInfo(GetDefensePos()) != nullptr;
    m_bFakeCatch |= bFake;
    return bFake || Single::GameState()->IsCatchBallToFirster(GetDefensePos());
}
bool KXActionDefender::CheckExceptionToCatchBall() {
    if (!m_bIsSelfAction || !Ball() || IsWhoCatchBall()) return false;
    return Ball()->IsHitFlyBall() || Ball()->IsPitchFlyBall() ? IsMyCatchBallToFirster() : IsMyThrowCatcher();
}
bool KXActionDefender::IsWaitToTrackingBall() {
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
    return pCatch && pCatch->m_iTicToStatOfWait > 0 && CheckExceptionToTrackingBall();
}
bool KXActionDefender::IsCatchBallOfTic(int iBallTic) const {
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
    if (!pCatch) return false;
    constexpr int LatestWord = 10;  // ticks before the catch: the match waits for the other client's draws
    const int iLeft = pCatch->m_pBallHistory->m_iTic - iBallTic;
    if (iLeft <= LatestWord && IsPvPAttack() && !Single::GameState()->PvPCatchInfo)
        Single::Engine()->Pause(true, ePauseReason::PeerCatch);
    return iLeft < 1;
}

KXActionDefender::CatchPoint KXActionDefender::GetCatchBallInfo() const {
    KXBall* pBall = Ball();
    CatchPoint point;
    if (!pBall) return point;
    if (pBall->IsState(eBallState::Throw)) {
        constexpr int ForeseenTics = 16;
        point.vCatchPos = pBall->GetPosToThrow();
        if (pBall->ThrowInfo().m_iBound > 0) point.vCatchPos.y = pBall->GetPosition().y;
        point.iTicOfBall = pBall->GetTicToThrow();
        if (point.iTicOfBall <= ForeseenTics) point.vCatchPos = pBall->SimulEulerToThrow(point.iTicOfBall);
        return point;
    }
    if (!pBall->IsStates({eBallState::HitToFly, eBallState::ErrorCatch, eBallState::PitchFly})) return point;
    const CatchBallInfo* pCatch = PlannedCatch(*this);
    if (!pCatch) return point;
    const HitFlyHistory& history = *pCatch->m_pBallHistory;
    const bool bRests = RestsEarly(*pBall, history);
    point.vCatchPos = bRests ? pBall->GetPosition() : history.m_vPos;
    point.iTicOfBallCatch = history.m_iTic;
    point.iTicOfBall =
        history.m_bIsStop || bRests ? GetTicToMove(point.vCatchPos) : history.m_iTic - pBall->HitFlyInfo().m_iFrame;
    if (point.iTicOfBall < 0 && !m_bFakeCatch) {
        KXUtil::Log("타구 공잡기 오류!! 공을 잡기로한 시간을 {0}틱 지나쳤습니다.", point.iTicOfBall);
        point.iTicOfBall = 0;
    }
    return point;
}
bool KXActionDefender::CanCatchNextFrame(bool bRunningCatch) const {
    KXBall* pBall = Ball();
    if (!pBall || !((pBall->IsStop() && bRunningCatch) || pBall->IsState(eBallState::Throw))) return false;
    Vec3 vPos = pBall->GetPosition(), vSpeed = pBall->GetSpeedToVector();
    KXPhysicsKXT::CalculationEuler(EarthGravity, vPos, vSpeed, pBall->BasicInfo().m_fMass);
    constexpr float Reach = 1.4f;  // metres
    return Distance(vPos, Actor->GetPosition(true)) < Reach;
}
bool KXActionDefender::IsCatchBallOfInDist(const BasicBallInfo& info) const {
    return KXHardKXT::IsCatchBallOfInDist(Actor->GetPosition(true), info);
}
bool KXActionDefender::CheckDelayCatch(eCatchBallHeight eHeight) const {
    constexpr float Fast = 25;  // metres a second
    return eHeight == eCatchBallHeight::Low && m_pCatchActionInfo.m_eNotCatch == eNotCatch::DelayCatch &&
           IsBallState(eBallState::HitToFly) && Single::GameState()->GetCatchBallSpeedOfFirster() >= Fast;
}

Vec3 KXActionDefender::CheckAIToTrackingBall(bool bCheckWait) {
    if (CheckToEndRunAnimOfTrackingBall() || !Ball()) return {};
    const Vec3 vSelf = Actor->GetPosition(true);
    KXBall* pBall = Ball();
    if ((pBall->IsHitFlyBall() || pBall->IsPitchFlyBall()) && CheckExceptionToTrackingBall()) {
        CatchBallInfo* pCatch = PlannedCatch(*this);
        if (!pCatch) return {};
        const bool bReacts = !bCheckWait || pCatch->m_iTicToStatOfWait < 1 || --pCatch->m_iTicToStatOfWait < 1;
        const HitFlyHistory& history = *pCatch->m_pBallHistory;
        const Vec3 vDest = (RestsEarly(*pBall, history) ? pBall->GetPosition() : history.m_vPos).Flat();
        return !bReacts || pCatch->m_bStop || vDest == vSelf ? Vec3{} : vDest;
    }
    if (!pBall->IsState(eBallState::Throw)) return {};
    if (pBall->ThrowInfo().IsChaseBall()) return pBall->GetPosition();
    const Vec3 vThrow = m_pThrowInfo.m_vThrowPos, vCatch = m_pThrowInfo.m_vThrowCatchPos;
    if (IsInDistanceToDest(vThrow.Flat()) || m_pThrowInfo.m_iDelayTic-- >= 1 || vThrow == vCatch) return {};
    constexpr float StepAndArm = 1.9f;  // metres that he reaches from the base
    return Distance(vThrow.Flat(), vCatch.Flat()) > StepAndArm || GetInBase(vSelf) == eBASE::BASE_NONE ? vThrow
                                                                                                       : Vec3{};
}
bool KXActionDefender::CheckToEndRunAnimOfTrackingBall() {
    const KXJudge* pJudge = Single::Judge();
    if (pJudge->m_bIsHomeRun || pJudge->m_bIsGroundRuleDouble || pJudge->m_bIsFoul) return true;
    if (CheckExceptionToCatchBall()) return false;
    return !(IsBallState(eBallState::HitToFly) && KXHardKXT::IsOutFieldDefender(GetDefensePos()));
}

// ---- on the way to it

namespace {
bool HasPlace(Vec3 vDest, const KXActionDefender& fielder) {
    if (vDest != Vec3{}) return true;
    KXUtil::LogError("코드체크필수!! 공을 추적하며 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                     NameOf(fielder.GetDefensePos()));
    return false;
}
}  // namespace

void KXActionDefender::SetAnimRunToTrackingBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle) {
    if (!HasPlace(vDest, *this) || IsInDistanceToDest(vDest)) return;
    SetActionDataToRunOfBall(vDest, vArrivalLookPos, fHommingAngle);
    SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
}
void KXActionDefender::SetAnimRunToDestBall(Vec3 vDest, Vec3 vArrivalLookPos, float fHommingAngle) {
    if (!HasPlace(vDest, *this) || IsInDistanceToDest(vDest)) return;
    const bool bSlowThrow = m_pThrowInfo.m_eThrowMotion == Throw_Running_Slow;
    ChangeToRunAni(vDest, vArrivalLookPos, fHommingAngle,
                   bSlowThrow ? eDefenderTypeToRun::SlowThrow : eDefenderTypeToRun::Slow);
}
void KXActionDefender::SetLookToBall(int iState) {
    const bool bFoul =
        GetDefensePos() == eDefensePosition::PITCHER && Single::GameStep()->IsCurrentStep(eGameStep::FoulPlay);
    if (iState == static_cast<int>(Idle_Fly_Catch) || bFoul) return;
    constexpr float Step = 5;  // degrees a tick
    const Vec3 vBall = GetPositionToBall() - Actor->GetPosition(true), vFacing = Actor->GetDirection();
    if (vBall.Flat() == Vec3{}) return;
    const float fAngle = Clamp(KXPhysicsKXT::GetAngleToPosition(vFacing, vBall, true), -Step, Step);
    if (fAngle != 0) Actor->SetRotation(Quat::Around(Axis::Up, fAngle) * Actor->GetRotation());
}
