// Orders to run. Each is a record that says why, how fast, where to and how to stop; SetAnimToRun checks it and starts
// him.
#include "Script/Data/Rules/HardValueTable.h"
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

bool KXActionRunner::SetAnimToRun(const RunParam& runParam) {
    if (!CheckExceptionToRunParam(runParam)) {
        if (PvpLog::IsPvPLogWrite()) PvpLog::SetPvpPack(Format("달리기 셋팅 못했음/{0}", Info()->strPlayerName()));
        return false;
    }
    const float fadeValue = runParam.fFadeValue;
    const bool isLeaving = runParam.bSendEventToLeave;
    SetRunInfo(runParam);
    ChangeToState(GetStateToRunType(m_eRunType()), fadeValue);
    if (isLeaving) SendEventToLeave(GetBaseToSafeOfGameState());
    return true;
}

bool KXActionRunner::CheckExceptionToRunParam(const RunParam& runParam) const {
    const bool hasPoint = !(runParam.vDest == Vec3{}), hasBase = runParam.eDest != BASE_NONE;
    if (runParam.eAimRun == Aim::None)
        return KXUtil::ErrorReturn(false, "코드체크필요!! 달리는 목적이 있어야합니다.!!");
    if (runParam.eRunType == Pace::None) return KXUtil::ErrorReturn(false, "코드체크필요!! 달리기 타입이 없습니다.!!");
    if (hasBase && hasPoint)
        return KXUtil::ErrorReturn(false, "코드체크필요!! 목적지는 위치 혹은 베이스 중 하나만 있어야합니다.!!");
    if (hasBase && runParam.eDir == Dir::None)
        return KXUtil::ErrorReturn(
            false, "코드체크필요!! 베이스를 타켓으로 달릴때는 달리기 방향이 반드시 정의되어야 합니다!!");
    if (hasPoint && runParam.eStopType == Stop::None)
        return KXUtil::ErrorReturn(false,
                                   "코드체크필요!! 위치를 타켓으로 달릴때는 멈추기타입이 반드시 정의되어야 합니다!!");
    return runParam.eAimRun != Aim::AdvanceToSteal || !Single::GameStep()->IsCurrentStep(eGameStep::FourBallPlay);
}

eStateToRunner KXActionRunner::GetStateToRunType(eRunnerTypeToRun runType) const {
    switch (runType) {
    case Pace::Walk: return Run_Walk;
    case Pace::Slow: return Run_Slow;
    case Pace::Fast: return Run_Spurt;
    case Pace::Taunt: return Run_Taunt;
    default: break;
    }
    if (Info()->GetRunningTo1B(false) > 0) return Run_SkillNoraml;
    if (const float faster = Info()->GetRunningAcceleration(false); faster > 0)
        return faster > 0.15f ? Runner_Skill_Corwin_02 : Runner_Skill_Corwin_01;
    return m_bPossibleTagUp && Info()->IsTagupSpeed() ? Skill_Mirek_Run : Run_Normal;
}

void KXActionRunner::SetRunInfo(const RunParam& runParam) {
    SetRunInfo(runParam, GetTargetPosToRunInfo(runParam.vDest, GetNextBaseToRunInfo(runParam)));
}
void KXActionRunner::SetRunInfo(const RunParam& runParam, Vec3 target) {
    m_pRunInfo.m_pRunParam = runParam;
    RunParam& order = m_pRunInfo.m_pRunParam;
    m_eBaseOfDest(order.eDest);
    m_eBaseOfNext(GetNextBaseToRunInfo(order));
    m_fSpeed(GetSpeedToRunInfo(order));
    m_vTarget(target);
    m_vDirection(GetDirectionToRunInfo(order, target));
    if (order.bAddAdvance) m_bFirstAdvance = false;
    if (order.eRunType != Pace::Taunt)
        order.eRunType = GetRunTypeToSpeed(m_fSpeed());  // he shows the speed that he runs
}
eBASE KXActionRunner::GetNextBaseToRunInfo(const RunParam& runParam) const {
    const eBASE safeBase = m_eBaseOfSafe();
    if (runParam.eDir == Dir::Front) {
        const eBASE nextBase = GetNextBase(safeBase, Dir::Front);
        return nextBase == BASE_NONE ? runParam.eDest : nextBase;
    }
    // No way leads back from home, and a way to a point passes no base.
    if (runParam.eDest == BASE_NONE || safeBase == runParam.eDest || safeBase == BASE_HOME || safeBase == BASE_NONE)
        return runParam.eDest;
    return GetNextBase(safeBase, Dir::Back);
}
float KXActionRunner::GetSpeedToRunInfo(const RunParam& runParam) const {
    return runParam.fStaticSpeed != 0 ? runParam.fStaticSpeed : GetSpeedToRunType(runParam.eRunType);
}
Vec3 KXActionRunner::GetTargetPosToRunInfo(Vec3 targetPos, eBASE targetBase) {
    return targetPos == Vec3{} ? GetPosToBase(targetBase) : targetPos;
}
Vec3 KXActionRunner::GetDirectionToRunInfo(const RunParam& runParam, Vec3 target) const {
    if (!m_bFirstAdvance && !(runParam.vDir == Vec3{})) return runParam.vDir;
    const Vec3 direction = KXMath::GetDirectionZeroY(Actor->GetPosition(), target);
    return direction == Vec3{} ? runParam.vDir : direction;
}

eBASE KXActionRunner::GetNextBase(eBASE base, eDirectionToDepth direction) {
    return direction == Dir::Front  ? KXHardKXT::GetNextBase(base)
           : direction == Dir::Back ? KXHardKXT::GetPreviousBase(base)
                                    : BASE_NONE;
}
Vec3 KXActionRunner::GetPosToBase(eBASE base) { return KXHardKXT::GetPosToBase(base); }

// ---- the records

namespace {
constexpr float Fade = 0.2f;  // seconds

RunParam To(eBASE goalBase, Aim aim, Pace pace, Stop stop, Dir direction) {
    RunParam order;
    order.eAimRun = aim;
    order.eRunType = pace;
    order.eStopType = stop;
    order.eDest = goalBase;
    order.eDir = direction;
    order.fFadeValue = Fade;
    return order;
}
RunParam To(Vec3 goalPos, Aim aim, Pace pace, Stop stop, Dir direction) {
    RunParam order = To(BASE_NONE, aim, pace, stop, direction);
    order.vDest = goalPos;
    return order;
}
}  // namespace

RunParam KXActionRunner::GetRPToStop(eBASE goalBase) const {
    return To(goalBase, Aim::Stop, Pace::None, Stop::None, Dir::None);
}
RunParam KXActionRunner::GetRPToLeadWalk(eBASE goalBase) const {
    return To(goalBase, Aim::LeadWalk, Pace::Slow, Stop::Slow, Dir::None);
}
RunParam KXActionRunner::GetRPToLeadBackWalk(eBASE goalBase) const {
    return To(goalBase, Aim::LeadWalk, Pace::Slow, Stop::Slow, Dir::Back);
}
RunParam KXActionRunner::GetRPToLeadFrontWalk(eBASE goalBase) const {
    return To(goalBase, Aim::LeadWalk, Pace::Slow, Stop::Slow, Dir::Front);
}
RunParam KXActionRunner::GetRPToAdvance(eBASE goalBase) const {
    return To(goalBase, Aim::AdvanceToNormal, Pace::Normal, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPTo2OutAdvance(eBASE goalBase) const {
    return To(goalBase, Aim::AdvanceTo2OutNormal, Pace::Normal, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPToTagUpAdvance(eBASE goalBase) const {
    return To(goalBase, Aim::AdvanceToTagUp, Pace::Normal, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPToFuzzAdvance(Vec3 goalPos) const {
    RunParam order = To(goalPos, Aim::AdvanceToFuzz, Pace::Normal, Stop::Slow, Dir::Front);
    order.vDir = KXMath::GetDirectionZeroY(Actor->GetPosition(), goalPos);
    return order;
}
RunParam KXActionRunner::GetRPToStealAdvance(eBASE goalBase) {
    RunParam order = To(goalBase, Aim::AdvanceToSteal, Pace::Normal, Stop::None, Dir::Front);
    order.fStaticSpeed = GetStealRunSpeed(goalBase, order.fDealyTime);
    return order;
}
RunParam KXActionRunner::GetRPToOnePlayerStealAdvance(eBASE goalBase) {
    RunParam order = To(goalBase, Aim::AdvanceToSteal, Pace::Normal, Stop::None, Dir::Front);
    order.fStaticSpeed = GetStealOnePlayerRunSpeed(goalBase, order.fDealyTime);
    return order;
}
RunParam KXActionRunner::GetRPToStealHitplay(eBASE goalBase, eRunnerTypeToRun runType,
                                             eRunnerTypeToStop stopType) const {
    return To(goalBase, Aim::RunToStealHitplay, runType, stopType, Dir::Front);
}
RunParam KXActionRunner::GetRPToSafeAdvance(eBASE goalBase, eRunnerTypeToRun runType) const {
    return To(goalBase, Aim::AdvanceToSafe, runType, Stop::None, Dir::Front);
}
RunParam KXActionRunner::GetRPToSafeAdvanceSlow(eBASE goalBase, eRunnerTypeToRun runType) const {
    RunParam order = GetRPToSafeAdvance(goalBase, runType);
    order.fStaticSpeed = 1;
    return order;
}
RunParam KXActionRunner::GetRPToHomerunAdvance(eBASE goalBase, eRunnerTypeToRun runType) const {
    return To(goalBase, Aim::AdvanceToSafe, runType,
              Info()->IsHomerunCelemony() ? Stop::InToHomeOfHomerunTaunt : Stop::InToHomeOfHomerun, Dir::Front);
}
RunParam KXActionRunner::GetRPToComback(eBASE goalBase, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const {
    return To(goalBase, Aim::TurnToComback, runType, stopType, Dir::Back);
}
RunParam KXActionRunner::GetRPToComback(Vec3 goalPos, eRunnerTypeToRun runType, eRunnerTypeToStop stopType) const {
    return To(goalPos, Aim::TurnToComback, runType, stopType, Dir::Back);
}
RunParam KXActionRunner::GetRPToTurnning(eBASE goalBase) const {
    return To(goalBase, Aim::TurnToNormal, Pace::Normal, Stop::None, Dir::Back);
}
RunParam KXActionRunner::GetRPToCombackOfBase1() const {
    RunParam order = GetRPToComback(BASE_1, Pace::Walk, Stop::Walk);
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToDougoutOfWalk(Vec3 goalPos, Vec3 direction, float speed) const {
    RunParam order = To(goalPos, Aim::ActionToDougout, Pace::Walk, Stop::Walk, Dir::None);
    order.vDir = direction;
    order.fStaticSpeed = speed;
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToDougoutBaseOfSlow(Vec3 basePos) const {
    RunParam order = To(basePos, Aim::ActionToDougout, Pace::Slow, Stop::Walk, Dir::None);
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToFoulAdvance(eBASE goalBase) const {
    return To(GetPosToBase(goalBase), Aim::ActionToFoul, Pace::Normal, Stop::Normal, Dir::Front);
}
RunParam KXActionRunner::GetRPToSlowStop(eBASE goalBase, eDirectionToDepth direction) const {
    RunParam order = To(goalBase, direction == Dir::Front ? Aim::AdvanceToNormal : Aim::TurnToNormal, Pace::Normal,
                        Stop::None, direction);
    order.bSendEventToLeave = false;
    return order;
}
RunParam KXActionRunner::GetRPToAddAdvance(eBASE goalBase, bool atOnce) const {
    RunParam order = GetRPToAdvance(goalBase);
    order.eAddDest = atOnce ? BASE_NONE : goalBase;
    order.vDir = m_vDirection();
    order.fStaticSpeed = m_fSpeed();
    order.bAddAdvance = true;
    return order;
}

// ---- advances

void KXActionRunner::SetAnimRunToAdvance(eBASE goalBase) {
    if (m_bPossibleTagUp) {
        SetAnimRunToTagUpAdvance(goalBase);
    } else {
        SetAnimToRun(GetRPToAdvance(goalBase));
    }
}
void KXActionRunner::SetAnimRunToTagUpAdvance(eBASE goalBase) {
    SetAnimToRun(GetRPToTagUpAdvance(goalBase));
    ExcuteSoundCommentaryTagUp();
}
void KXActionRunner::ExcuteSoundCommentaryTagUp() {
    ShowDice scope;
    Single::Sound()->PlayOneShotSoundCommentary(KXHardKXT::GetSoundCMToTagUp());
}
void KXActionRunner::SetAnimRunTo2OutAdvance(eBASE goalBase) {
    m_b2OutRun = true;
    SetAnimToRun(GetRPTo2OutAdvance(goalBase));
}
void KXActionRunner::SetAnimRunToFuzzAdvance(Vec3 goalPos) {
    m_bFuzzRun = true;
    SetAnimToRun(GetRPToFuzzAdvance(goalPos));
}
void KXActionRunner::SetAnimStealHitplayToAdvance(eBASE goalBase, eRunnerTypeToRun runType,
                                                  eRunnerTypeToStop stopType) {
    m_bStealHitplay = true;
    SetAnimToRun(GetRPToStealHitplay(goalBase, runType, stopType));
}

void KXActionRunner::StartSteal(RunParam order) {
    const float delay = order.fDealyTime;
    Single::Coroutine()->WaitMatch(
        Callback<>(this, "SetAnimToRun",
                   [this, order = std::move(order)] {  // unless he was called back or put out meanwhile
                       if (IsStealBase() && IsActiveRunner()) SetAnimToRun(order);
                   }),
        delay);
}
void KXActionRunner::SetAnimRunToStealAdvance() {
    if (!IsStealBase()) return;
    CheckSkillEffect(eEffectActive::Activate_Run);
    if (m_eHitterCtrlMode != eActionCtrlMode::PvPAI) StartSteal(GetRPToStealAdvance(m_eBaseOfSteal()));
}
void KXActionRunner::SetAnimRunToOnePlayerStealAdvance() {
    if (IsStealBase()) StartSteal(GetRPToOnePlayerStealAdvance(m_eBaseOfSteal()));
}

void KXActionRunner::SetAnimRunToSafeAdvanceOfNormal(eBASE goalBase, eBASE safeAdvanceBase) {
    m_eBaseOfSafeAdvance(safeAdvanceBase == BASE_NONE ? goalBase : safeAdvanceBase);
    SetAnimToRun(GetRPToSafeAdvance(goalBase, Pace::Normal));
}
void KXActionRunner::SetAnimRunToSafeAdvanceOfSlow(eBASE goalBase, eBASE safeAdvanceBase) {
    m_eBaseOfSafeAdvance(safeAdvanceBase == BASE_NONE ? goalBase : safeAdvanceBase);
    SetAnimToRun(GetRPToSafeAdvance(goalBase, Info()->IsHomerunCelemony() ? Pace::Taunt : Pace::Slow));
}
void KXActionRunner::SetAnimRunToSafeAdvanceOfWalk(eBASE goalBase, eBASE safeAdvanceBase) {
    m_eBaseOfSafeAdvance(safeAdvanceBase == BASE_NONE ? goalBase : safeAdvanceBase);
    SetAnimToRun(GetRPToSafeAdvance(goalBase, Pace::Walk));
}
void KXActionRunner::SetAnimRunToSafeAdvanceOfSlowWalk(eBASE goalBase, eBASE safeAdvanceBase) {
    m_eBaseOfSafeAdvance(safeAdvanceBase == BASE_NONE ? goalBase : safeAdvanceBase);
    SetAnimToRun(GetRPToSafeAdvanceSlow(goalBase, Pace::Walk));
}
void KXActionRunner::SetAnimRunToHomerun(eBASE goalBase) {
    SetAnimToRun(GetRPToHomerunAdvance(goalBase, Info()->IsHomerunCelemony() ? Pace::Taunt : Pace::Slow));
}
void KXActionRunner::SetAnimTauntToHomerun() {
    if (Info()->IsHomerunCelemony()) ChangeToState(RunStop_HomeOfTauntHomrun, 0);
}

// ---- returns

bool KXActionRunner::CheckExceptionToCombackBase(eBASE base) const {
    if (base == BASE_HOME) return KXUtil::ErrorReturn(false, "홈으로는 컴백 베이스할 수 없습니다.!!");
    if (base == BASE_NONE) return KXUtil::ErrorReturn(false, "컴백할 베이스가 None입니다.!!");
    const bool isDeadBall = Single::GameStep()->IsCurrentStep({eGameStep::FoulPlay, eGameStep::DeadBallPlay});
    // Ball four sends the man before him back, so that a thief may slide to a base that is taken.
    const bool taken = Single::GameStep()->IsCurrentStep(eGameStep::FourBallPlay) &&
                       Single::GameState()->IsMainSafeRunner(m_eBaseOfDest());
    return isDeadBall || taken || !(IsStateToSliding() || IsStateToSlidingStand());
}
void KXActionRunner::SetAnimToCombackBaseOfWalk(eBASE base) {
    if (CheckExceptionToCombackBase(base)) SetAnimToRun(GetRPToComback(base, Pace::Walk, Stop::Walk));
}
void KXActionRunner::SetAnimToCombackPosOfWalk(Vec3 goalPos) {
    SetAnimToRun(GetRPToComback(goalPos, Pace::Walk, Stop::Walk));
}
void KXActionRunner::SetAnimToCombackBaseOfNormal(eBASE base, eRunnerTypeToStop stopType) {
    constexpr float Dive = 4;  // metres
    if (!CheckExceptionToCombackBase(base)) return;
    if (stopType == Stop::None) stopType = GetDistToBase(base) > Dive ? Stop::SlidingHead : Stop::SlidingFeet;
    SetAnimToRun(GetRPToComback(base, Pace::Normal, stopType));
}

void KXActionRunner::SetAnimRunToError() {
    const eBASE mainBase = m_eBaseOfMainSafe();
    if (mainBase == BASE_NONE || IsStateToRunning()) return;
    if (mainBase != BASE_3 && !Single::GameState()->IsFullRunnerToNextBase(mainBase, BASE_HOME)) {
        SetAnimRunTo2OutAdvance(KXHardKXT::GetNextBase(mainBase));
    } else {
        SetAnimToCombackBaseOfNormal(mainBase, Stop::None);
    }
}

// ---- off the field, and on

void KXActionRunner::SetAnimRunToDougout(Vec3 goalPos) {
    auto Walk = [this, goalPos] { SetAnimToRun(GetRPToDougoutOfWalk(goalPos, {}, 0)); };
    float wait = 0;                           // seconds to slow down in
    if (KXHardKXT::IsTutorialMode()) Walk();  // sets off at once, and then like everybody
    if (IsStateToOnlyRunning()) {
        ChangeToState(RunStop_Normal, 0.4f);
        wait = 0.9f;
    } else if (IsStateToStopping() && (IsLoopAnim() || !IsEndAnim())) {
        wait = 0.5f;
    } else {
        Walk();
        return;
    }
    Single::Coroutine()->WaitMatch(Callback<>(this, "SetAnimRunToDougout", Walk), wait);
    SetDiclineSpeed(2);
}
void KXActionRunner::SetAnimRunToDougoutBase(eBASE base) { SetAnimToRun(GetRPToDougoutBaseOfSlow(GetPosToBase(base))); }

// ---- the user's orders

void KXActionRunner::SetAnimRunToMNAdvance(eBASE base) {
    DelAIChecker(eRunnerTypeToAI::All);
    if (IsStateToTurn()) return;
    if (IsStateToRunning() && IsBackRun()) {
        SetAnimToTurn(base);
    } else {
        SetAnimRunToAdvance(base);
    }
}
void KXActionRunner::SetAnimRunToMNTurnBack(eBASE base) {
    DelAIChecker(eRunnerTypeToAI::All);
    if (IsStateToTurn()) return;
    if (IsStateToRunning() && IsFrontRun()) {
        SetAnimToTurn(base);
    } else {
        SetAnimToRun(GetRPToTurnning(base));
    }
}

// ---- speed

void KXActionRunner::SetDiclineSpeed(float decline) { m_fSpeed(std::max(m_fSpeed() - decline, decline)); }
void KXActionRunner::ResetSpeed() { m_fSpeed(GetSpeedToRunType(m_eRunType())); }
float KXActionRunner::ApplyCheatRunSpeed(float speed) const {
    if (m_eRunType() != Pace::Normal && m_eRunType() != Pace::Fast) return speed;
    if (const float cheat = Single::Hard()->m_fRunnerRunSpeed; cheat != 0) return cheat;
    return Single::InGameTutorial()->IsCtrlState(KXInGameTutorialKXT::SlowRunners) ? KXInGameTutorialKXT::RunSpeed
                                                                                   : speed;
}
