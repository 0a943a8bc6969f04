// Orders to run. Each is a record that says why, how fast, where to and how to stop; SetAnimToRun checks it and starts
// him.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

using enum eBASE;
using Aim = eRunnerAimToRun;
using Pace = eRunnerTypeToRun;
using Stop = eRunnerTypeToStop;
using Dir = eDirectionToDepth;

// ---- starting

bool KXActionRunner::SetAnimToRun(const RunParam& pRunParam) {
    if (!CheckExceptionToRunParam(pRunParam)) {
        if (PvpLog::IsPvPLogWrite()) PvpLog::SetPvpPack(Format("달리기 셋팅 못했음/{0}", Info()->strPlayerName()));
        return false;
    }
    const float fFadeValue = pRunParam.fFadeValue;
    const bool bLeaves = pRunParam.bSendEventToLeave;
    SetRunInfo(pRunParam);
    ChangeToState(GetStateToRunType(m_eRunType()), fFadeValue);
    if (bLeaves) SendEventToLeave(GetBaseToSafeOfGameState());
    return true;
}

bool KXActionRunner::CheckExceptionToRunParam(const RunParam& pRunParam) const {
    const bool bPoint = !(pRunParam.vDest == Vec3{}), bBase = pRunParam.eDest != BASE_NONE;
    if (pRunParam.eAimRun == Aim::None)
        return KXUtil::ErrorReturn(false, "코드체크필요!! 달리는 목적이 있어야합니다.!!");
    if (pRunParam.eRunType == Pace::None) return KXUtil::ErrorReturn(false, "코드체크필요!! 달리기 타입이 없습니다.!!");
    if (bBase && bPoint)
        return KXUtil::ErrorReturn(false, "코드체크필요!! 목적지는 위치 혹은 베이스 중 하나만 있어야합니다.!!");
    if (bBase && pRunParam.eDir == Dir::None)
        return KXUtil::ErrorReturn(
            false, "코드체크필요!! 베이스를 타켓으로 달릴때는 달리기 방향이 반드시 정의되어야 합니다!!");
    if (bPoint && pRunParam.eStopType == Stop::None)
        return KXUtil::ErrorReturn(false,
                                   "코드체크필요!! 위치를 타켓으로 달릴때는 멈추기타입이 반드시 정의되어야 합니다!!");
    return pRunParam.eAimRun != Aim::AdvanceToSteal || !Single::GameStep()->IsCurrentStep(eGameStep::FourBallPlay);
}

eStateToRunner KXActionRunner::GetStateToRunType(eRunnerTypeToRun eRunType) const {
    switch (eRunType) {
    case Pace::Walk: return Run_Walk;
    case Pace::Slow: return Run_Slow;
    case Pace::Fast: return Run_Spurt;
    case Pace::Taunt: return Run_Taunt;
    default: break;
    }
    if (Info()->GetRunningTo1B(false) > 0) return Run_SkillNoraml;
    if (const float fFaster = Info()->GetRunningAcceleration(false); fFaster > 0)
        return fFaster > 0.15f ? Runner_Skill_Corwin_02 : Runner_Skill_Corwin_01;
    return m_bPossibleTagUp && Info()->IsTagupSpeed() ? Skill_Mirek_Run : Run_Normal;
}

void KXActionRunner::SetRunInfo(const RunParam& pRunParam) {
    SetRunInfo(pRunParam, GetTargetPosToRunInfo(pRunParam.vDest, GetNextBaseToRunInfo(pRunParam)));
}
void KXActionRunner::SetRunInfo(const RunParam& pRunParam, Vec3 vTarget) {
    m_pRunInfo.m_pRunParam = pRunParam;
    RunParam& order = m_pRunInfo.m_pRunParam;
    m_eBaseOfDest(order.eDest);
    m_eBaseOfNext(GetNextBaseToRunInfo(order));
    m_fSpeed(GetSpeedToRunInfo(order));
    m_vTarget(vTarget);
    m_vDirection(GetDirectionToRunInfo(order, vTarget));
    if (order.bAddAdvance) m_bFirstAdvance = false;
    if (order.eRunType != Pace::Taunt)
        order.eRunType = GetRunTypeToSpeed(m_fSpeed());  // he shows the speed that he runs
}
eBASE KXActionRunner::GetNextBaseToRunInfo(const RunParam& pRunParam) const {
    const eBASE eSafe = m_eBaseOfSafe();
    if (pRunParam.eDir == Dir::Front) {
        const eBASE eNext = GetNextBase(eSafe, Dir::Front);
        return eNext == BASE_NONE ? pRunParam.eDest : eNext;
    }
    // No way leads back from home, and a way to a point passes no base.
    if (pRunParam.eDest == BASE_NONE || eSafe == pRunParam.eDest || eSafe == BASE_HOME || eSafe == BASE_NONE)
        return pRunParam.eDest;
    return GetNextBase(eSafe, Dir::Back);
}
float KXActionRunner::GetSpeedToRunInfo(const RunParam& pRunParam) const {
    return pRunParam.fStaticSpeed != 0 ? pRunParam.fStaticSpeed : GetSpeedToRunType(pRunParam.eRunType);
}
Vec3 KXActionRunner::GetTargetPosToRunInfo(Vec3 vTargetPos, eBASE eTargetBase) {
    return vTargetPos == Vec3{} ? GetPosToBase(eTargetBase) : vTargetPos;
}
Vec3 KXActionRunner::GetDirectionToRunInfo(const RunParam& pRunParam, Vec3 vTarget) const {
    if (!m_bFirstAdvance && !(pRunParam.vDir == Vec3{})) return pRunParam.vDir;
    const Vec3 vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), vTarget);
    return vDirection == Vec3{} ? pRunParam.vDir : vDirection;
}

eBASE KXActionRunner::GetNextBase(eBASE eBase, eDirectionToDepth eDir) {
    return eDir == Dir::Front  ? KXHardKXT::GetNextBase(eBase)
           : eDir == Dir::Back ? KXHardKXT::GetPreviousBase(eBase)
                               : BASE_NONE;
}
Vec3 KXActionRunner::GetPosToBase(eBASE eBase) { return KXHardKXT::GetPosToBase(eBase); }

// ---- the records

namespace {
constexpr float Fade = 0.2f;  // seconds

RunParam To(eBASE eDest, Aim eAim, Pace eRun, Stop eStop, Dir eDir) {
    RunParam order;
    order.eAimRun = eAim;
    order.eRunType = eRun;
    order.eStopType = eStop;
    order.eDest = eDest;
    order.eDir = eDir;
    order.fFadeValue = Fade;
    return order;
}
RunParam To(Vec3 vDest, Aim eAim, Pace eRun, Stop eStop, Dir eDir) {
    RunParam order = To(BASE_NONE, eAim, eRun, eStop, eDir);
    order.vDest = vDest;
    return order;
}
}  // namespace

RunParam KXActionRunner::GetRPToStop(eBASE eDest) const {
    return To(eDest, Aim::Stop, Pace::None, Stop::None, Dir::None);
}
RunParam KXActionRunner::GetRPToLeadWalk(eBASE eDest) const {
    return To(eDest, Aim::LeadWalk, Pace::Slow, Stop::Slow, Dir::None);
}
RunParam KXActionRunner::GetRPToLeadBackWalk(eBASE eDest) const {
    return To(eDest, Aim::LeadWalk, Pace::Slow, Stop::Slow, Dir::Back);
}
RunParam KXActionRunner::GetRPToLeadFrontWalk(eBASE eDest) const {
    return To(eDest, Aim::LeadWalk, Pace::Slow, Stop::Slow, Dir::Front);
}
RunParam KXActionRunner::GetRPToAdvance(eBASE eDest) const {
    return To(eDest, Aim::AdvanceToNormal, Pace::Normal, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPTo2OutAdvance(eBASE eDest) const {
    return To(eDest, Aim::AdvanceTo2OutNormal, Pace::Normal, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPToTagUpAdvance(eBASE eDest) const {
    return To(eDest, Aim::AdvanceToTagUp, Pace::Normal, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPToFuzzAdvance(Vec3 vDest) const {
    RunParam order = To(vDest, Aim::AdvanceToFuzz, Pace::Normal, Stop::Slow, Dir::Front);
    order.vDir = KXMath::GetDirectionZeroY(Actor->GetPosition(), vDest);
    return order;
}
RunParam KXActionRunner::GetRPToStealAdvance(eBASE eDest) {
    RunParam order = To(eDest, Aim::AdvanceToSteal, Pace::Normal, Stop::None, Dir::Front);
    order.fStaticSpeed = GetStealRunSpeed(eDest, order.fDealyTime);
    return order;
}
RunParam KXActionRunner::GetRPToOnePlayerStealAdvance(eBASE eDest) {
    RunParam order = To(eDest, Aim::AdvanceToSteal, Pace::Normal, Stop::None, Dir::Front);
    order.fStaticSpeed = GetStealOnePlayerRunSpeed(eDest, order.fDealyTime);
    return order;
}
RunParam KXActionRunner::GetRPToStealHitplay(eBASE eDest, eRunnerTypeToRun eRunType,
                                             eRunnerTypeToStop eStopType) const {
    return To(eDest, Aim::RunToStealHitplay, eRunType, eStopType, Dir::Front);
}
RunParam KXActionRunner::GetRPToSafeAdvance(eBASE eDest, eRunnerTypeToRun eRunType) const {
    return To(eDest, Aim::AdvanceToSafe, eRunType, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPToSafeAdvanceSlow(eBASE eDest, eRunnerTypeToRun eRunType) const {
    RunParam order = GetRPToSafeAdvance(eDest, eRunType);
    order.fStaticSpeed = 1;
    return order;
}
RunParam KXActionRunner::GetRPToHomerunAdvance(eBASE eDest, eRunnerTypeToRun eRunType) const {
    return To(eDest, Aim::AdvanceToSafe, eRunType,
              Info()->IsHomerunCelemony() ? Stop::InToHomeOfHomerunTaunt : Stop::InToHomeOfHomerun, Dir::Front);
}
RunParam KXActionRunner::GetRPToComback(eBASE eDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const {
    return To(eDest, Aim::TurnToComback, eRunType, eStopType, Dir::Back);
}
RunParam KXActionRunner::GetRPToComback(Vec3 vDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) const {
    return To(vDest, Aim::TurnToComback, eRunType, eStopType, Dir::Back);
}
RunParam KXActionRunner::GetRPToTurnning(eBASE eDest) const {
    return To(eDest, Aim::TurnToNormal, Pace::Normal, Stop::None, Dir::Back);
}
RunParam KXActionRunner::GetRPToCombackOfBase1() const {
    RunParam order = GetRPToComback(BASE_1, Pace::Walk, Stop::Walk);
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToDougoutOfWalk(Vec3 vDest, Vec3 vDir, float fSpeed) const {
    RunParam order = To(vDest, Aim::ActionToDougout, Pace::Walk, Stop::Walk, Dir::None);
    order.vDir = vDir;
    order.fStaticSpeed = fSpeed;
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToDougoutBaseOfSlow(Vec3 vBasePos) const {
    RunParam order = To(vBasePos, Aim::ActionToDougout, Pace::Slow, Stop::Walk, Dir::None);
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToFoulAdvance(eBASE eDest) const {
    return To(GetPosToBase(eDest), Aim::ActionToFoul, Pace::Normal, Stop::Normal, Dir::Front);
}
RunParam KXActionRunner::GetRPToSlowStop(eBASE eDest, eDirectionToDepth eDir) const {
    RunParam order =
        To(eDest, eDir == Dir::Front ? Aim::AdvanceToNormal : Aim::TurnToNormal, Pace::Normal, Stop::None, eDir);
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToAddAdvance(eBASE eDest, bool bRealAddAdvance) const {
    RunParam order = GetRPToAdvance(eDest);
    order.eAddDest = bRealAddAdvance ? BASE_NONE : eDest;
    order.vDir = m_vDirection();
    order.fStaticSpeed = m_fSpeed();
    order.bAddAdvance = true;
    return order;
}

// ---- advances

void KXActionRunner::SetAnimRunToAdvance(eBASE eDest) {
    if (m_bPossibleTagUp) {
        SetAnimRunToTagUpAdvance(eDest);
    } else {
        SetAnimToRun(GetRPToAdvance(eDest));
    }
}
void KXActionRunner::SetAnimRunToTagUpAdvance(eBASE eDest) {
    SetAnimToRun(GetRPToTagUpAdvance(eDest));
    ExcuteSoundCommentaryTagUp();
}
void KXActionRunner::ExcuteSoundCommentaryTagUp() {
    ShowDice scope;
    Single::Sound()->PlayOneShotSoundCommentary(KXHardKXT::GetSoundCMToTagUp());
}
void KXActionRunner::SetAnimRunTo2OutAdvance(eBASE eDest) {
    m_b2OutRun = true;
    SetAnimToRun(GetRPTo2OutAdvance(eDest));
}
void KXActionRunner::SetAnimRunToFuzzAdvance(Vec3 vDest) {
    m_bFuzzRun = true;
    SetAnimToRun(GetRPToFuzzAdvance(vDest));
}
void KXActionRunner::SetAnimStealHitplayToAdvance(eBASE eDest, eRunnerTypeToRun eRunType, eRunnerTypeToStop eStopType) {
    m_bStealHitplay = true;
    SetAnimToRun(GetRPToStealHitplay(eDest, eRunType, eStopType));
}

void KXActionRunner::StartSteal(RunParam order) {
    const float fDelay = order.fDealyTime;
    Single::Coroutine()->WaitMatch(
        Callback<>(this, "SetAnimToRun",
                   [this, order = std::move(order)] {  // unless he was called back or put out meanwhile
                       if (IsStealBase() && IsActiveRunner()) SetAnimToRun(order);
                   }),
        fDelay);
}
void KXActionRunner::SetAnimRunToStealAdvance() {
    if (!IsStealBase()) return;
    CheckSkillEffect(eEffectActive::Activate_Run);
    if (m_eHitterCtrlMode != eActionCtrlMode::PvPAI) StartSteal(GetRPToStealAdvance(m_eBaseOfSteal()));
}
void KXActionRunner::SetAnimRunToOnePlayerStealAdvance() {
    if (IsStealBase()) StartSteal(GetRPToOnePlayerStealAdvance(m_eBaseOfSteal()));
}

void KXActionRunner::SetAnimRunToSafeAdvanceOfNormal(eBASE eDest, eBASE eSafeAdvance) {
    m_eBaseOfSafeAdvance(eSafeAdvance == BASE_NONE ? eDest : eSafeAdvance);
    SetAnimToRun(GetRPToSafeAdvance(eDest, Pace::Normal));
}
void KXActionRunner::SetAnimRunToSafeAdvanceOfSlow(eBASE eDest, eBASE eSafeAdvance) {
    m_eBaseOfSafeAdvance(eSafeAdvance == BASE_NONE ? eDest : eSafeAdvance);
    SetAnimToRun(GetRPToSafeAdvance(eDest, Info()->IsHomerunCelemony() ? Pace::Taunt : Pace::Slow));
}
void KXActionRunner::SetAnimRunToSafeAdvanceOfWalk(eBASE eDest, eBASE eSafeAdvance) {
    m_eBaseOfSafeAdvance(eSafeAdvance == BASE_NONE ? eDest : eSafeAdvance);
    SetAnimToRun(GetRPToSafeAdvance(eDest, Pace::Walk));
}
void KXActionRunner::SetAnimRunToSafeAdvanceOfSlowWalk(eBASE eDest, eBASE eSafeAdvance) {
    m_eBaseOfSafeAdvance(eSafeAdvance == BASE_NONE ? eDest : eSafeAdvance);
    SetAnimToRun(GetRPToSafeAdvanceSlow(eDest, Pace::Walk));
}
void KXActionRunner::SetAnimRunToHomerun(eBASE eDest) {
    SetAnimToRun(GetRPToHomerunAdvance(eDest, Info()->IsHomerunCelemony() ? Pace::Taunt : Pace::Slow));
}
void KXActionRunner::SetAnimTauntToHomerun() {
    if (Info()->IsHomerunCelemony()) ChangeToState(RunStop_HomeOfTauntHomrun, 0);
}

// ---- returns

bool KXActionRunner::CheckExceptionToCombackBase(eBASE eBase) const {
    if (eBase == BASE_HOME) return KXUtil::ErrorReturn(false, "홈으로는 컴백 베이스할 수 없습니다.!!");
    if (eBase == BASE_NONE) return KXUtil::ErrorReturn(false, "컴백할 베이스가 None입니다.!!");
    const bool bDeadBall = Single::GameStep()->IsCurrentStep({eGameStep::FoulPlay, eGameStep::DeadBallPlay});
    // Ball four sends the man before him back, so that a thief may slide to a base that is taken.
    const bool bTaken = Single::GameStep()->IsCurrentStep(eGameStep::FourBallPlay) &&
                        Single::GameState()->IsMainSafeRunner(m_eBaseOfDest());
    return bDeadBall || bTaken || !(IsStateToSliding() || IsStateToSlidingStand());
}
void KXActionRunner::SetAnimToCombackBaseOfWalk(eBASE eBase) {
    if (CheckExceptionToCombackBase(eBase)) SetAnimToRun(GetRPToComback(eBase, Pace::Walk, Stop::Walk));
}
void KXActionRunner::SetAnimToCombackPosOfWalk(Vec3 vDest) {
    SetAnimToRun(GetRPToComback(vDest, Pace::Walk, Stop::Walk));
}
void KXActionRunner::SetAnimToCombackBaseOfNormal(eBASE eBase, eRunnerTypeToStop eStopType) {
    constexpr float Dive = 4;  // metres
    if (!CheckExceptionToCombackBase(eBase)) return;
    if (eStopType == Stop::None) eStopType = GetDistToBase(eBase) > Dive ? Stop::SlidingHead : Stop::SlidingFeet;
    SetAnimToRun(GetRPToComback(eBase, Pace::Normal, eStopType));
}

void KXActionRunner::SetAnimRunToError() {
    const eBASE eMain = m_eBaseOfMainSafe();
    if (eMain == BASE_NONE || IsStateToRunning()) return;
    if (eMain != BASE_3 && !Single::GameState()->IsFullRunnerToNextBase(eMain, BASE_HOME)) {
        SetAnimRunTo2OutAdvance(KXHardKXT::GetNextBase(eMain));
    } else {
        SetAnimToCombackBaseOfNormal(eMain, Stop::None);
    }
}

// ---- off the field, and on

void KXActionRunner::SetAnimRunToDougout(Vec3 vDest) {
    auto Walk = [this, vDest] { SetAnimToRun(GetRPToDougoutOfWalk(vDest, {}, 0)); };
    float fWait = 0;                          // seconds to slow down in
    if (KXHardKXT::IsTutorialMode()) Walk();  // sets off at once, and then like everybody
    if (IsStateToOnlyRunning()) {
        ChangeToState(RunStop_Normal, 0.4f);
        fWait = 0.9f;
    } else if (IsStateToStopping() && (IsLoopAnim() || !IsEndAnim())) {
        fWait = 0.5f;
    } else {
        Walk();
        return;
    }
    Single::Coroutine()->WaitMatch(Callback<>(this, "SetAnimRunToDougout", Walk), fWait);
    SetDiclineSpeed(2);
}
void KXActionRunner::SetAnimRunToDougoutBase(eBASE eBase) {
    SetAnimToRun(GetRPToDougoutBaseOfSlow(GetPosToBase(eBase)));
}

// ---- the user's orders

void KXActionRunner::SetAnimRunToMNAdvance(eBASE eBase) {
    DelAIChecker(eRunnerTypeToAI::All);
    if (IsStateToTurn()) return;
    if (IsStateToRunning() && IsBackRun()) {
        SetAnimToTurn(eBase);
    } else {
        SetAnimRunToAdvance(eBase);
    }
}
void KXActionRunner::SetAnimRunToMNTurnBack(eBASE eBase) {
    DelAIChecker(eRunnerTypeToAI::All);
    if (IsStateToTurn()) return;
    if (IsStateToRunning() && IsFrontRun()) {
        SetAnimToTurn(eBase);
    } else {
        SetAnimToRun(GetRPToTurnning(eBase));
    }
}

// ---- speed

void KXActionRunner::SetDiclineSpeed(float fDecline) { m_fSpeed(std::max(m_fSpeed() - fDecline, fDecline)); }
void KXActionRunner::ResetSpeed() { m_fSpeed(GetSpeedToRunType(m_eRunType())); }
float KXActionRunner::ApplyCheatRunSpeed(float fSpeed) const {
    if (m_eRunType() != Pace::Normal && m_eRunType() != Pace::Fast) return fSpeed;
    if (const float fCheat = Single::Hard()->m_fRunnerRunSpeed; fCheat != 0) return fCheat;
    return Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::SlowRunners) ? KXInGameTutorialKXT::RunSpeed
                                                                                   : fSpeed;
}
