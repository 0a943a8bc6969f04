// The race that every decision of a runner rests on: his ticks to a point against those of the ball and of who has it.
// On the same numbers stand how he stops, when he begins to, and when he yields a base.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/RunnerStops.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/Teams.h"

using enum eBASE;
using Pace = eRunnerTypeToRun;
using Stop = eRunnerTypeToStop;
using Dir = eDirectionToDepth;

namespace {
constexpr int Never = INT32_MAX;
constexpr float NearDest = 8;  // metres
int Tics(float fSecond) { return Single::Timer()->GetFixedTicToSec(fSecond); }
KXActionDefender* Defender(eDefensePosition ePosition) { return Single::Engine()->GetActionToDefender(ePosition); }
}  // namespace

// ---- his speed, and the way and time of his stops

float KXActionRunner::GetSpeedToRunType(eRunnerTypeToRun eRunType) const {
    const HardValueTable* pValue = Single::HardValue();
    const bool bOut = Info()->eGroupPosition() == ::eGroupPosition::OutFielder;
    const float fSlow = bOut ? pValue->f_RUN_OUT_SlowSpeed : pValue->f_RUN_SlowSpeed;
    switch (eRunType) {
    case Pace::Walk: return bOut ? pValue->f_RUN_OUT_WalkSpeed : pValue->f_RUN_WalkSpeed;
    case Pace::Slow:
    case Pace::Taunt: return fSlow;
    case Pace::Fast: return Info()->GetStatToRunSpeedOfRunner() * 1.2f;
    default: break;
    }
    const float fLeast = fSlow - 2, fOwn = Info()->GetStatToRunSpeedOfRunner();
    if (m_bPossibleTagUp && Info()->IsTagupSpeed())
        return std::max(fOwn * (1 + static_cast<float>(Info()->GetValue(eSkillCondition::TagupSpeed, 1)) / 100) -
                            m_fDecreaseSpeedAtRunning,
                        fLeast);
    const float fSpeed = fOwn - m_fDecreaseSpeedAtRunning;
    return fSpeed < fLeast ? fLeast
                           : std::min(fSpeed, bOut ? pValue->f_RUN_OUT_MaxRunSpeed : pValue->f_RUN_MaxRunSpeed);
}
eRunnerTypeToRun KXActionRunner::GetRunTypeToSpeed(float fSpeed) const {
    return fSpeed <= GetSpeedToRunType(Pace::Walk)   ? Pace::Walk
           : fSpeed <= GetSpeedToRunType(Pace::Slow) ? Pace::Slow
                                                     : Pace::Normal;
}
int KXActionRunner::GetTicToStopType(eRunnerTypeToStop eStopType) const {
    const auto iStop = static_cast<size_t>(eStopType);
    const int iFrames = iStop < std::size(RunnerStops) ? RunnerStops[iStop].frames : 0;
    return Single::Timer()->GetFixedTicToAnimFrame(iFrames);
}
float KXActionRunner::GetDiclineToStopType(eRunnerTypeToStop eStopType) const {
    const HardValueTable* pValue = Single::HardValue();
    switch (eStopType) {
    case Stop::Slow: return pValue->f_RUN_DeclineToSlow;
    case Stop::Normal: return pValue->f_RUN_DeclineToNormal;
    case Stop::SlidingFeet: return pValue->f_RUN_DeclineToSlidingFeet;
    default: return 1;
    }
}
float KXActionRunner::GetDistToStopType(eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const {
    const float fStanding = KXHardKXT::GetDistToStopRunnerInTarget();
    if (eRunType == Pace::None || eStopType == Stop::None) return fStanding;
    const float fOfTic =
        Single::Timer()->fixedDeltaTime() * GetSpeedToRunType(eRunType) * (1 + GetDiclineToStopType(eStopType));
    return std::max(fOfTic * 0.5f + fOfTic * static_cast<float>(GetTicToStopType(eStopType) / 2), fStanding);
}

// ---- his ticks

int KXActionRunner::GetTicToNoStopRunner(Vec3 vFrom, Vec3 vTo, eRunnerTypeToRun eRunType) const {
    return KXPhysicsKXT::GetTicToMove(vFrom, vTo, GetSpeedToRunType(eRunType));
}
int KXActionRunner::GetTicToRunner(Vec3 vFrom, Vec3 vTo, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const {
    const float fWay = Distance(vFrom, vTo) - GetDistToStopType(eRunType, eStopType);  // up to where he begins to stop
    const int iWay = KXPhysicsKXT::GetTicMove(Abs(fWay), GetSpeedToRunType(eRunType));
    return GetTicToStopType(eStopType) + (fWay < 0 ? -iWay : iWay);
}
int KXActionRunner::GetTicToRunner(Vec3 vTo, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const {
    return GetTicToRunner(Actor->GetPosition(true), vTo, eRunType, eStopType);
}
int KXActionRunner::GetTicToRunner(eBASE eBase, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const {
    return GetTicToRunner(GetPosToBase(eBase), eRunType, eStopType);
}
int KXActionRunner::GetTicToRunner(Vec3 vTo) const { return GetTicToRunner(vTo, Pace::Normal, Stop::Normal); }

// ---- the ticks of the ball and the fielders

int KXActionRunner::GetTicToBallOf(Vec3 vPos) {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    return pBall ? KXPhysicsKXT::GetTicToMove(pBall->GetPosition(), vPos, pBall->GetDirection(), pBall->GetSpeed()) : 0;
}
int KXActionRunner::GetTicToDefThrowOf(eDefensePosition eDefPos, Vec3 vCatchPos, Vec3 vPos) {
    KXActionDefender* pDefender = Defender(eDefPos);
    return pDefender ? ThrowChoice(*pDefender).GetTicToThrow(vCatchPos, vPos) : 0;
}
int KXActionRunner::GetTicToDefDelay(eDefensePosition eDefPos) {
    const KXActionDefender* pDefender = Defender(eDefPos);
    const bool bFree = !pDefender || pDefender->IsStateToRun() || pDefender->IsStateToImmediatelyMotion() ||
                       pDefender->IsLoopAnim() || pDefender->IsEndAnim();
    return bFree ? 0 : pDefender->GetTicToLeft();
}
int KXActionRunner::GetTicToDefRunAndThrow(Vec3 vTargetPos) {
    const eDefensePosition eCatcher = Single::GameState()->GetCatchBallOfFirster();
    const Vec3 vCatch = Single::GameState()->GetCatchPosOfFirster();
    KXActionDefender* pCatcher = eCatcher == eDefensePosition::NONE || vCatch == Vec3{} ? nullptr : Defender(eCatcher);
    if (!pCatcher) return Never;
    const int iCatch = std::max(pCatcher->GetTicToMove(vCatch), GetTicToBallOf(vCatch));
    if (KXActionDefender* pRelay = Single::Engine()->GetActionOutToDefender(eCatcher)) {
        const Vec3 vRelay = pRelay->GetPosToBroadCast();
        return iCatch + ThrowChoice(*pCatcher).GetTicToThrow(vRelay) +
               ThrowChoice(*pRelay).GetTicToThrow(vRelay, vTargetPos);
    }
    return iCatch + ThrowChoice(*pCatcher).GetTicToThrow(vCatch, vTargetPos) + GetTicToDefDelay(eCatcher);
}

// The computer's runners may misjudge a long throw, until they have passed the next base.
void KXActionRunner::SetDeviationTic(float fLen, const KXActionDefender* cDefender) {
    constexpr float Long = 50;  // metres
    if (!cDefender || fLen <= Long || KXHardKXT::IsTutorialMode()) return;
    const TeamData* pTeam = Info()->m_pTeamInfo;
    const PacketData::pd_AIDifficulty* pAI = pTeam ? pTeam->AI.get() : nullptr;
    if (pAI && KXUtil::RandomTrue(static_cast<float>(pAI->OverRunCheck) * 0.01f)) m_iDeviationTic(pAI->OverRunTic);
}

// Each check asks with a number of its own. One answer a check and phase of the ball is enough: it is noted which was
// given last, and the same question then gets 0.
int KXActionRunner::GetTicToBallOfState(Vec3 vPos, int iDelimiter) {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pBall) return 0;
    auto IsAsked = [&](int iPhase) {
        if (iDelimiter == NoMemo) return true;
        return std::exchange(m_iCheckBallState, iDelimiter + iPhase) != iDelimiter + iPhase;
    };
    if (pBall->IsAttach()) {
        if (!IsAsked(1)) return 0;
        KXActionDefender* pHolder = Defender(pBall->AttachInfo().GetDefPosToAttach());
        if (!pHolder) return m_iDeviationTic();
        SetDeviationTic(Distance(pHolder->Actor->GetPosition(true), vPos), pHolder);
        return ThrowChoice(*pHolder).GetTicToDefThrowOf(vPos) + m_iDeviationTic();
    }
    if (pBall->IsStates({eBallState::HitToFly, eBallState::ErrorCatch, eBallState::PitchFly})) {
        if (!IsAsked(2)) return 0;
        SetDeviationTic(Distance(Single::GameState()->GetCatchPosOfFirster(), vPos),
                        Defender(Single::GameState()->GetCatchBallOfFirster()));
        const int iTic = GetTicToDefRunAndThrow(vPos);
        return iTic == Never ? Never : iTic + m_iDeviationTic();
    }
    const ThrowBallInfo& thrown = pBall->ThrowInfo();
    if (!pBall->IsState(eBallState::Throw) || !IsAsked(thrown.IsChaseBall() ? 4 : 3))
        return 0;  // again when it gets away

    KXActionDefender* pReceiver = Defender(thrown.m_eCatcher);
    Vec3 vCatch = thrown.m_vTargetPos;
    int iRun = 0;
    if (pReceiver && (pReceiver->m_pThrowInfo.m_bIsError || thrown.IsChaseBall())) {  // it goes past him to the fence
        constexpr float Height = 0.3f, Radius = 0.05f, Far = 300;
        const Vec3 vStart{thrown.m_vStartPos.x, Height, thrown.m_vStartPos.z};
        const Vec3 vWay = KXMath::GetDirection(thrown.m_vStartPos, thrown.m_vTargetPos).Flat();
        Hit hit;
        const bool bFence = KXPhysicsKXT::CheckGroundCollision(vStart, vStart + vWay * Far, Radius, hit);
        if (bFence || thrown.IsChaseBall()) {
            vCatch = bFence ? hit.point : pBall->GetPosition().Flat();  // in foul ground it rolls out
            iRun = KXPhysicsKXT::GetTicToMove(pReceiver->Actor->GetPosition(true), vCatch,
                                              pReceiver->Info()->GetStatToRunSpeedOfDefender());
        }
    }
    SetDeviationTic(Distance(vCatch, vPos), pReceiver);
    return GetTicToBallOf(vCatch) + (pReceiver ? ThrowChoice(*pReceiver).GetTicToThrow(vCatch, vPos) : 0) + iRun +
           m_iDeviationTic();
}

bool KXActionRunner::IsMyFastThanBall(eBASE eDestBase, eBASE eNextBase, eDirectionToDepth eDir, int iDelimiter) {
    if (eDestBase == BASE_NONE) return m_bRun;
    const int iBefore = m_iCheckBallState, iBall = GetTicToBallOfState(GetPosToBase(eDestBase), iDelimiter);
    if (m_iCheckBallState == iBefore) return m_bRun;

    int iRunner = m_bIsLineToTurn ? Single::Timer()->GetFixedTicToAnimFrame(GetFrameToUTurn()) : 0;
    Vec3 vFrom = Actor->GetPosition(true);
    eBASE eBase = eNextBase == BASE_NONE ? eDestBase : eNextBase;
    for (int i = 0; i < 4 && eBase != eDestBase; ++i) {
        const Vec3 vBase = GetPosToBase(eBase);
        iRunner += GetTicToNoStopRunner(vFrom, vBase, Pace::Normal);
        vFrom = vBase;
        eBase = GetNextBase(eBase, eDir);
    }
    iRunner += GetTicToRunner(vFrom, GetPosToBase(eDestBase), Pace::Normal, Stop::Normal);
    return m_bRun = iRunner < iBall || Single::Hard()->AIDoTagUp();
}

// ---- how he stops

eRunnerTypeToStop KXActionRunner::GetStopType(Vec3 vTargetPos) {
    if (const Stop eForced = Single::Hard()->RunnerStopType(); eForced != Stop::None) return eForced;
    if (m_eStopType() != Stop::None) return m_eStopType();
    if (m_eRunType() == Pace::None || m_eRunType() == Pace::Walk) return Stop::Walk;
    if (m_eRunType() == Pace::Slow) return Stop::Slow;
    switch (GetInBase(vTargetPos.Flat())) {
    case BASE_HOME: return GetStopTypeToBaseHome();
    case BASE_1: return GetStopTypeToBase1();
    case BASE_2: return GetStopTypeToBase2();
    case BASE_3: return GetStopTypeToBase3();
    default: return Stop::Walk;
    }
}
eRunnerTypeToStop KXActionRunner::GetStopTypeToBase1() {
    return IsBackRun() ? GetStopTypeToCommon(BASE_1) : Stop::InToBase1;
}
eRunnerTypeToStop KXActionRunner::GetStopTypeToBaseHome() {
    const Stop eStop = GetStopTypeToCommon(BASE_HOME);
    if (eStop != Stop::Normal) return eStop;
    if (!Single::Judge()->m_bIsHomeRun) return Stop::InToHomeOfNormal;
    return Info()->IsHomerunCelemony() ? Stop::InToHomeOfHomerunTaunt : Stop::InToHomeOfHomerun;
}
eRunnerTypeToStop KXActionRunner::GetStopTypeToCommon(eBASE eBase) {
    constexpr float TooNearToDive = 0.8f;
    if (eBase == BASE_HOME && Info()->IsRunningToHome()) return Stop::Normal;
    const Vec3 vBase = GetPosToBase(eBase);
    const int64_t iMargin =
        int64_t(GetTicToBallOfState(vBase, NoMemo)) - GetTicToRunner(vBase, m_eRunType(), Stop::SlidingHead);
    if (iMargin < Tics(2)) {
        if (Info()->GetHeadFirst(false) > 0) return Stop::SlidingHead_Tamberly;
        if (Single::GameStep()->IsCurrentStep(eGameStep::StealPlay) && Info()->GetStealingSkillForStealPercent() > 0)
            return Stop::SlidingHead;
    }
    if (iMargin >= Tics(1)) return Stop::Normal;
    if (iMargin >= Tics(0.5f)) return Stop::SlidingFeet;
    return GetDistToTarget(vBase) < TooNearToDive * GetDistToStopType(m_eRunType(), Stop::SlidingHead)
               ? Stop::SlidingFeet
               : Stop::SlidingHead;
}

bool KXActionRunner::IsArrivePos(Vec3 vTargetPos) const {
    constexpr float Passed = 0.8320503f;  // cosine of the turn of the way to the point since the last step
    if (IsInPoint(vTargetPos)) return true;
    const Vec3 vNow = (vTargetPos - Actor->GetPosition()).Flat(),
               vBefore = (vTargetPos - Actor->GetBeforePosition()).Flat();
    return Dot(vNow.Normalized(), vBefore.Normalized()) < Passed;
}
bool KXActionRunner::CheckToMoveStop(Vec3 vTargetPos, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType,
                                     float fRatio) const {
    return GetDistToTarget(vTargetPos) <= GetDistToStopType(eRunType, eStopType) * fRatio || IsArrivePos(vTargetPos);
}
void KXActionRunner::StartSliding() { SetAnimToStop(m_eRunType(), Stop::SlidingHead); }

// ---- a base that another runner has, or will have first

bool KXActionRunner::IsStopCheck() {
    const KXGameStepManager* pStep = Single::GameStep();
    return Single::GameState()->m_bIsUserAttacker && (pStep->IsPlayStep() || pStep->IsPvPStep()) &&
           !pStep->IsHomerunStep(true);
}
bool KXActionRunner::IsMyLateArrivalBase() const {
    const eBASE eDest = m_eBaseOfDest();
    if (eDest == BASE_NONE || GetDistToBase(eDest) > NearDest) return false;
    const KXActionHitter* pOther =
        Single::GameState()->GetActionToLineBase(IsFrontRun() ? eDest : KXHardKXT::GetPreviousBase(eDest));
    if (!pOther || !pOther->IsStateToMoving()) return false;
    const bool bMeets = (IsFrontRun() && pOther->IsBackRun()) || (IsBackRun() && pOther->IsFrontRun());
    const Vec3 vDest = GetPosToBase(eDest);
    return bMeets &&
           GetTicToRunner(pOther->Actor->GetPosition(true), vDest, Pace::Normal, Stop::Normal) < GetTicToRunner(vDest);
}
bool KXActionRunner::CheckNowStop() {
    constexpr float Apart = 3;  // metres to the base
    if (!IsStopCheck()) return false;
    const float fDist = GetDistToBase(m_eBaseOfDest());
    if (!(IsSafeRunner(m_eBaseOfDest()) && fDist <= NearDest) && !IsMyLateArrivalBase()) return false;
    const Vec3 vPos = Actor->GetPosition(true);
    SetRunInfo(GetRPToSlowStop(m_eBaseOfDest(), m_eDir()),
               vPos + KXMath::GetDirectionZeroY(vPos, m_vTarget()) * std::max(fDist - Apart, 0.0f));
    DelAIChecker(eRunnerTypeToAI::All);
    SetAnimToStop(m_eRunType(), Stop::Normal);
    return true;
}

// ---- ways

float KXActionRunner::GetDistToTarget(Vec3 vTarget) const { return Distance(Actor->GetPosition(true), vTarget.Flat()); }
float KXActionRunner::GetDistToBase(eBASE eBase) const { return GetDistToTarget(GetPosToBase(eBase)); }
float KXActionRunner::GetDistToLead(float defaultVal) const {
    const Vec3 vWidth = Single::HardValue()->v_RUN_LeadWidth;
    const eBASE eBase = m_eBaseOfSafe();
    if (!IsBaseTo123(eBase)) return defaultVal;
    const float fWidth = eBase == BASE_1 ? vWidth.x : eBase == BASE_2 ? vWidth.y : vWidth.z;
    return Distance(GetPosToBase(eBase), GetPosToBase(KXHardKXT::GetNextBase(eBase))) * fWidth;
}
float KXActionRunner::GetDistRatioToBase(eBASE eFromBase, eBASE eToBase) const {
    return KXMath::Divide(GetDistToBase(eFromBase), Distance(GetPosToBase(eFromBase), GetPosToBase(eToBase)));
}
float KXActionRunner::GetDistRatioToRunner() const {
    if (m_vTarget() == Vec3{}) return 1;
    return 1 - KXMath::Divide(GetDistToTarget(m_vTarget()), Distance(GetPosToBase(BASE_1), GetPosToBase(BASE_2)));
}
Vec3 KXActionRunner::GetDirectionToBaseOfBase(eBASE eFrom, eBASE eTo) {
    return KXMath::GetDirectionZeroY(GetPosToBase(eFrom), GetPosToBase(eTo));
}
Vec3 KXActionRunner::GetPosToNextBaseRatio(eBASE eBase, eDirectionToDepth eRunDir, float fRatio) {
    return KXMath::Lerp(GetPosToBase(eBase), GetPosToBase(GetNextBase(eBase, eRunDir)), fRatio);
}
Vec3 KXActionRunner::GetPosToFuzz(eBASE eFrom, eBASE eTo, int iTic) const {
    const float fOfTic = GetSpeedToRunType(Pace::Normal) * Single::Timer()->fixedDeltaTime();
    return GetPosToBase(eFrom) + GetDirectionToBaseOfBase(eFrom, eTo) * (fOfTic * static_cast<float>(iTic));
}
