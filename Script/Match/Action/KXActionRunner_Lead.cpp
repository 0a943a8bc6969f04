// Before the pitch: where a runner stands, how far he leads, and whether and how fast he steals.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionRunner.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eBASE;

// ---- put somewhere

void KXActionRunner::SetPosToDirect(Vec3 vPos) { Actor->SetPosition(vPos); }
void KXActionRunner::SetPosToBase(eBASE eBase) {
    if (eBase == BASE_NONE) return;
    Actor->SetPosition(GetPosToBase(eBase));
    Actor->SetRotation(GetDirectionToBaseOfBase(eBase, KXHardKXT::GetNextBase(eBase)), false);
}
bool KXActionRunner::SetPosToLead() {
    constexpr int MostSteps = 1000;  // far more than a lead takes
    if (m_eBaseOfSafe() == BASE_NONE)
        return KXUtil::ErrorReturn(false, "코드체크필수!! 강제 리드 명령이 왔는데 Safe된 베이스가 없는 주자입니다!!");
    SetPosToSafeBase();
    const float fAnimPlayBack = Single::HardValue()->v_RUN_FrontLeadAnimTime.x;
    for (int i = 0; i < MostSteps && !CheckLeadToMoveStop(1); ++i) MoveToLeadStep(fAnimPlayBack);
    Actor->m_tTransform.m_vBaseLeadPos = Actor->GetPosition();
    return true;
}

// ---- the lead

Vec3 KXActionRunner::GetDirectionToMound() const {
    return KXMath::GetDirectionZeroY(Actor->GetPosition(), KXHardKXT::GetPositionToMound());
}

void KXActionRunner::SetLeadLen(bool bLong) {
    // He dares so many ticks from his base that he is back before the pitcher's throw.
    constexpr float Least = 2, Long = 10, ThrowAdded = 3;  // metres; metres a second
    constexpr int Reaction = 8;
    Actor->SetRotation(GetDirectionToMound(), false);

    const eBASE eBase = m_eBaseOfSafe();
    const Vec3 vBase = GetPosToBase(eBase);
    float fLead = Long;
    if (!bLong) {
        const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
        const float fThrow = Distance(vBase, pPitcher ? pPitcher->GetPosition() : KXHardKXT::GetPositionToMound());
        const int iThrow =
            ToInt(fThrow / (Single::HardValue()->f_PC_PowerOfCheckBase + ThrowAdded) * KXTimerKXT::TicsPerSecond);
        const float fRun = Info()->GetStatToRunSpeedOfRunner();
        fLead = std::max(static_cast<float>(iThrow - Reaction) * fRun / KXTimerKXT::TicsPerSecond, Least);
    }
    const Vec3 vWay =
        GetDirectionToBaseOfBase(eBase, KXHardKXT::GetNextBase(eBase)) * (fLead * Info()->AddLeadLength());
    if (bLong) {
        Actor->SetPosition(vBase + vWay);
    } else {
        Actor->AddPositionToLeadStep(vWay);
        Actor->m_tTransform.m_vBaseLeadPos = Actor->GetPosition();
    }
}

namespace {
eStateToRunner AnyLeadIdle() {
    return static_cast<eStateToRunner>(static_cast<int>(eStateToRunner::Lead_Idle1) + KXUtil::RandomRange(0, 3));
}
bool MayLead(eBASE eSafe) {
    if (eSafe == BASE_HOME) return KXUtil::ErrorReturn(false, "코드체크필요!!! 홈에서 리드하려고 합니다.");
    return eSafe != BASE_NONE ||
           KXUtil::ErrorReturn(false, "코드체크필요!!! Safe된 베이스가 없는데 리드하려고 합니다.");
}
}  // namespace

void KXActionRunner::SetAnimToLeadIdle() { ChangeToState(AnyLeadIdle(), 0.15f); }
bool KXActionRunner::SetAnimToIdleLeadStep() {
    if (!MayLead(m_eBaseOfSafe())) return false;
    SetAnimToLeadIdle();
    return true;
}
bool KXActionRunner::SetAnimToLeadStep() {
    if (!MayLead(m_eBaseOfSafe())) return false;
    SetRunInfo(GetRPToLeadWalk(m_eBaseOfDest()));
    ChangeToState(Lead_SideStep, 0);
    return true;
}
bool KXActionRunner::SetAnimRightLeadStep() {
    if (!MayLead(m_eBaseOfSafe())) return false;
    ChangeToState(Lead_RightSideStep, 0.15f);
    return true;
}
bool KXActionRunner::SetAnimLeftLeadStep() {
    if (!MayLead(m_eBaseOfSafe())) return false;
    ChangeToState(Lead_LeftSideStep, 0.15f);
    return true;
}
void KXActionRunner::LeftSideStep(bool bMove) {
    SetRunInfo(bMove ? GetRPToLeadBackWalk(m_eBaseOfDest()) : GetRPToLeadWalk(m_eBaseOfDest()));
    if (bMove) {
        SetAnimLeftLeadStep();
    } else {
        SetAnimToLeadIdle();
    }
}
void KXActionRunner::RightSideStep(bool bMove) {
    SetRunInfo(bMove ? GetRPToLeadFrontWalk(m_eBaseOfDest()) : GetRPToLeadWalk(m_eBaseOfDest()));
    if (bMove) {
        SetAnimRightLeadStep();
    } else {
        SetAnimToLeadIdle();
    }
}

void KXActionRunner::MoveToLeadStep(bool bLeft) {
    const Vec3 vStep = GetDirectionToBaseOfBase(m_eBaseOfSafe(), KXHardKXT::GetNextBase(m_eBaseOfSafe())) *
                       (Single::HardValue()->f_RUN_FrontLeadSpeed * Single::Timer()->GameSpeed());
    Actor->SetRotation(GetDirectionToMound(), false);
    Actor->AddPositionToLeadStep(bLeft ? -vStep : vStep);
}
void KXActionRunner::MoveToLeadStep(float fAnimPlayBack) {
    const HardValueTable* pValue = Single::HardValue();
    auto IsIn = [=](Vec2 vWindow) { return vWindow.x <= fAnimPlayBack && fAnimPlayBack <= vWindow.y; };
    const float fStep = IsIn(pValue->v_RUN_FrontLeadAnimTime)  ? pValue->f_RUN_FrontLeadSpeed
                        : IsIn(pValue->v_RUN_BackLeadAnimTime) ? pValue->f_RUN_BackLeadSpeed
                                                               : 0;
    Actor->SetRotation(GetDirectionToMound(), false);
    if (fStep != 0)
        Actor->AddPositionToLeadStep(Actor->GetRotation() * Axis::Right * (fStep * Single::Timer()->GameSpeed()));
}
bool KXActionRunner::CheckLeadToMoveStop(float ratio) {
    if (GetDistToBase(m_eBaseOfSafe()) < GetDistToLead(0) * ratio) return false;
    SetAnimToLeadIdle();
    return true;
}
bool KXActionRunner::CheckLeftLeadToMoveStop() {
    constexpr float AtBase = 0.2f;
    if (GetDistToBase(m_eBaseOfSafe()) > AtBase) return false;
    SetAnimToLeadIdle();
    return true;
}

// ---- while he leads

void KXActionRunner::OnFixedUpdateToLeadIdle(int) {
    if (!CheckExceptionToActive()) return;
    CheckIdleToTagUp();
    if (CheckIdleTo2OutAdvance() || IsFoul() || IsHomeRun() || CheckIdleToAdvance() || CheckIdleToSafeBaseComback())
        return;
    CheckIdleToFlyOutOfBaseComback();
}
void KXActionRunner::OnFixedUpdateToLeadStep(int) {
    if (m_eBaseOfSafe() == BASE_NONE || m_eBaseOfSafe() == BASE_HOME) return;
    SendEventToLeave(GetBaseToSafeOfGameState());
    MoveToLeadStep(false);
    if (CheckLeadToMoveStop(0.6f) || CheckIdleTo2OutAdvance() || IsHomeRun() || CheckIdleToAdvance()) return;
    CheckIdleToFlyOutOfBaseComback();
}
void KXActionRunner::OnFixedUpdateToRightLeadStep(int) {
    if (m_eBaseOfSafe() == BASE_NONE || m_eBaseOfSafe() == BASE_HOME) return;
    MoveToLeadStep(false);
    SendEventToLeave(GetBaseToSafeOfGameState());
    if (CheckIdleTo2OutAdvance() || IsHomeRun() || CheckLongSideStepToAdvance()) return;
    CheckIdleToFlyOutOfBaseComback();
}
void KXActionRunner::OnFixedUpdateToLeftLeadStep(int) {
    if (m_eBaseOfSafe() == BASE_NONE || m_eBaseOfSafe() == BASE_HOME) return;
    if (CheckLeftLeadToMoveStop()) {
        SendEventToSafe(m_eBaseOfMainSafe());
        return;
    }
    MoveToLeadStep(true);
    SendEventToLeave(GetBaseToSafeOfGameState());
    if (CheckIdleTo2OutAdvance() || IsHomeRun() || CheckLongSideStepToAdvance()) return;
    CheckIdleToFlyOutOfBaseComback();
}

// ---- steals. The outcome is drawn when he starts; speed and delay then bring it about.

bool KXActionRunner::SetStealBase() {
    const eBASE eBase = KXHardKXT::GetNextBase(m_eBaseOfMainSafe());
    if (eBase == BASE_NONE || eBase == BASE_1) {
        CancelStealBase();
        return KXUtil::ErrorReturn(false, "코드체크필요!!! 도루가능한 베이스가 아닙니다!!(Base : {0})", eBase);
    }
    m_eBaseOfSteal(eBase);
    return true;
}

float KXActionRunner::GetStealSpeed(eBASE eBase, bool bSuccess, int iLeastFrames, float& fDelayTime) const {
    constexpr int LatestStart = 35;  // animation frames
    constexpr float Fastest = 20;    // no margin makes him faster
    const KXTimerKXT* pTimer = Single::Timer();
    const float fOwn = Info()->GetStatToRunSpeedOfRunner();
    const int iMargin = KXCoach::GetStealTic(eBase, this);  // by which he would beat the throw
    const int iLeast = pTimer->GetFixedTicToAnimFrame(iLeastFrames),
              iMostWait = pTimer->GetFixedTicToAnimFrame(LatestStart);
    fDelayTime = 0;
    if (bSuccess ? iMargin >= iLeast : iMargin <= -iLeast) return fOwn;

    int iRun = KXPhysicsKXT::GetTicToMove(Actor->GetPosition(), GetPosToBase(eBase), fOwn);
    const int iShift = std::abs(iMargin) + iLeast;
    if (bSuccess) {
        iRun -= iShift;
    } else {  // he starts late, and what is left makes him slower
        fDelayTime = pTimer->GetSecToFixedTic(std::min(iShift, iMostWait));
        iRun += std::max(iShift - iMostWait, 0);
    }
    const float fWay = Distance(Actor->GetPosition(true), GetPosToBase(eBase).Flat());
    return std::min(fWay / static_cast<float>(std::max(iRun, 1)) * static_cast<float>(pTimer->GetFixedTicPerSecond()),
                    Fastest);
}
bool KXActionRunner::IsStealSuccess(eBASE eBase) const {  // drawn
    const KXActor* pCatcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER);
    const float fGap = Info()->RealRunSpeed() - (pCatcher ? pCatcher->Info()->RealThrowing() : 0);
    return KXHardKXT::GetStealRandom(eBase, fGap, Info()->GetStealingSkillForStealPercent());
}

float KXActionRunner::GetStealRunSpeed(eBASE eStaealBase, float& fDelayTime) {
    constexpr int LeastFrames = 10;  // by which he is to be safe or out
    const bool bHome = eStaealBase == BASE_HOME;
    const bool bSuccess = IsStealSuccess(eStaealBase) || (!bHome && Info()->GetStealingPerfectSkill());
    float fSpeed = GetStealSpeed(eStaealBase, bSuccess, LeastFrames, fDelayTime);
    if (!bHome) return fSpeed;

    if (fDelayTime > 0) fSpeed -= 0.3f;
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    const float fGap = Info()->RealRunSpeed() - (pPitcher ? pPitcher->Info()->ViewVelocity() : 0);
    const auto& listDelay = Single::HardValue()->l_HomeStealDelay;
    const auto row = std::find_if(listDelay.begin(), listDelay.end(), [=](Vec2 v) { return fGap <= v.x; });
    fDelayTime += KXUtil::RandomTrue(row == listDelay.end() ? 1 : row->y) ? 1.5f : 0.5f;
    return fSpeed;
}
float KXActionRunner::GetStealOnePlayerRunSpeed(eBASE eStaealBase, float& fDelayTime) {
    constexpr int LeastFrames = 15;
    return GetStealSpeed(eStaealBase, IsStealSuccess(eStaealBase), LeastFrames, fDelayTime);
}
