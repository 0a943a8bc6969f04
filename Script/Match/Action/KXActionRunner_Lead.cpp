// Before the pitch: where a runner stands, how far he leads, and whether and how fast he steals.
#include "Script/Data/Rules/HardValueTable.h"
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

void KXActionRunner::SetPosToDirect(Vec3 pos) { Actor->SetPosition(pos); }
void KXActionRunner::SetPosToBase(eBASE base) {
    if (base == BASE_NONE) return;
    Actor->SetPosition(GetPosToBase(base));
    Actor->SetRotation(GetDirectionToBaseOfBase(base, KXHardKXT::GetNextBase(base)), false);
}
bool KXActionRunner::SetPosToLead() {
    constexpr int MostSteps = 1000;  // far more than a lead takes
    if (m_eBaseOfSafe() == BASE_NONE)
        return KXUtil::ErrorReturn(false, "코드체크필수!! 강제 리드 명령이 왔는데 Safe된 베이스가 없는 주자입니다!!");
    SetPosToSafeBase();
    const float animPlayBack = Single::HardValue()->v_RUN_FrontLeadAnimTime.x;
    for (int i = 0; i < MostSteps && !CheckLeadToMoveStop(1); ++i) MoveToLeadStep(animPlayBack);
    Actor->m_tTransform.m_vBaseLeadPos = Actor->GetPosition();
    return true;
}

// ---- the lead

Vec3 KXActionRunner::GetDirectionToMound() const {
    return KXMath::GetDirectionZeroY(Actor->GetPosition(), KXHardKXT::GetPositionToMound());
}

void KXActionRunner::SetLeadLen(bool isLong) {
    // He dares so many ticks from his base that he is back before the pitcher's throw.
    constexpr float Least = 2, Long = 10, ThrowAdded = 3;  // metres; metres a second
    constexpr int Reaction = 8;
    Actor->SetRotation(GetDirectionToMound(), false);

    const eBASE base = m_eBaseOfSafe();
    const Vec3 basePos = GetPosToBase(base);
    float lead = Long;
    if (!isLong) {
        const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
        const float throwDistance =
            Distance(basePos, pitcher ? pitcher->GetPosition() : KXHardKXT::GetPositionToMound());
        const int throwTics = ToInt(throwDistance / (Single::HardValue()->f_PC_PowerOfCheckBase + ThrowAdded) *
                                    KXTimerKXT::TicsPerSecond);
        const float runSpeed = Info()->GetStatToRunSpeedOfRunner();
        lead = std::max(static_cast<float>(throwTics - Reaction) * runSpeed / KXTimerKXT::TicsPerSecond, Least);
    }
    const Vec3 way = GetDirectionToBaseOfBase(base, KXHardKXT::GetNextBase(base)) * (lead * Info()->AddLeadLength());
    if (isLong) {
        Actor->SetPosition(basePos + way);
    } else {
        Actor->AddPositionToLeadStep(way);
        Actor->m_tTransform.m_vBaseLeadPos = Actor->GetPosition();
    }
}

namespace {
eStateToRunner AnyLeadIdle() {
    return static_cast<eStateToRunner>(static_cast<int>(eStateToRunner::Lead_Idle1) + KXUtil::RandomRange(0, 3));
}
bool MayLead(eBASE safeBase) {
    if (safeBase == BASE_HOME) return KXUtil::ErrorReturn(false, "코드체크필요!!! 홈에서 리드하려고 합니다.");
    return safeBase != BASE_NONE ||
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
void KXActionRunner::LeftSideStep(bool moves) {
    SetRunInfo(moves ? GetRPToLeadBackWalk(m_eBaseOfDest()) : GetRPToLeadWalk(m_eBaseOfDest()));
    if (moves) {
        SetAnimLeftLeadStep();
    } else {
        SetAnimToLeadIdle();
    }
}
void KXActionRunner::RightSideStep(bool moves) {
    SetRunInfo(moves ? GetRPToLeadFrontWalk(m_eBaseOfDest()) : GetRPToLeadWalk(m_eBaseOfDest()));
    if (moves) {
        SetAnimRightLeadStep();
    } else {
        SetAnimToLeadIdle();
    }
}

void KXActionRunner::MoveToLeadStep(bool isLeft) {
    const Vec3 step = GetDirectionToBaseOfBase(m_eBaseOfSafe(), KXHardKXT::GetNextBase(m_eBaseOfSafe())) *
                      (Single::HardValue()->f_RUN_FrontLeadSpeed * Single::Timer()->GameSpeed());
    Actor->SetRotation(GetDirectionToMound(), false);
    Actor->AddPositionToLeadStep(isLeft ? -step : step);
}
void KXActionRunner::MoveToLeadStep(float animPlayBack) {
    const HardValueTable* values = Single::HardValue();
    auto IsIn = [=](Vec2 window) { return window.x <= animPlayBack && animPlayBack <= window.y; };
    const float step = IsIn(values->v_RUN_FrontLeadAnimTime)  ? values->f_RUN_FrontLeadSpeed
                       : IsIn(values->v_RUN_BackLeadAnimTime) ? values->f_RUN_BackLeadSpeed
                                                              : 0;
    Actor->SetRotation(GetDirectionToMound(), false);
    if (step != 0)
        Actor->AddPositionToLeadStep(Actor->GetRotation() * Axis::Right * (step * Single::Timer()->GameSpeed()));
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
    const eBASE base = KXHardKXT::GetNextBase(m_eBaseOfMainSafe());
    if (base == BASE_NONE || base == BASE_1) {
        CancelStealBase();
        return KXUtil::ErrorReturn(false, "코드체크필요!!! 도루가능한 베이스가 아닙니다!!(Base : {0})", base);
    }
    m_eBaseOfSteal(base);
    return true;
}

float KXActionRunner::GetStealSpeed(eBASE base, bool succeeds, int leastFrames, float& delayTime) const {
    constexpr int LatestStart = 35;  // animation frames
    constexpr float Fastest = 20;    // no margin makes him faster
    const KXTimerKXT* timer = Single::Timer();
    const float ownSpeed = Info()->GetStatToRunSpeedOfRunner();
    const int marginTics = KXCoach::GetStealTic(base, this);  // by which he would beat the throw
    const int leastTics = timer->GetFixedTicToAnimFrame(leastFrames),
              mostWaitTics = timer->GetFixedTicToAnimFrame(LatestStart);
    delayTime = 0;
    if (succeeds ? marginTics >= leastTics : marginTics <= -leastTics) return ownSpeed;

    int runTics = KXPhysicsKXT::GetTicToMove(Actor->GetPosition(), GetPosToBase(base), ownSpeed);
    const int shiftTics = std::abs(marginTics) + leastTics;
    if (succeeds) {
        runTics -= shiftTics;
    } else {  // he starts late, and what is left makes him slower
        delayTime = timer->GetSecToFixedTic(std::min(shiftTics, mostWaitTics));
        runTics += std::max(shiftTics - mostWaitTics, 0);
    }
    const float distance = Distance(Actor->GetPosition(true), GetPosToBase(base).Flat());
    return std::min(distance / static_cast<float>(std::max(runTics, 1)) *
                        static_cast<float>(timer->GetFixedTicPerSecond()),
                    Fastest);
}
bool KXActionRunner::IsStealSuccess(eBASE base) const {  // drawn
    const KXActor* catcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER);
    const float gap = Info()->RealRunSpeed() - (catcher ? catcher->Info()->RealThrowing() : 0);
    return KXHardKXT::GetStealRandom(base, gap, Info()->GetStealingSkillForStealPercent());
}

float KXActionRunner::GetStealRunSpeed(eBASE stealBase, float& delayTime) {
    constexpr int LeastFrames = 10;  // by which he is to be safe or out
    const bool isHome = stealBase == BASE_HOME;
    const bool succeeds = IsStealSuccess(stealBase) || (!isHome && Info()->GetStealingPerfectSkill());
    float speed = GetStealSpeed(stealBase, succeeds, LeastFrames, delayTime);
    if (!isHome) return speed;

    if (delayTime > 0) speed -= 0.3f;
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    const float gap = Info()->RealRunSpeed() - (pitcher ? pitcher->Info()->ViewVelocity() : 0);
    const auto& delays = Single::HardValue()->l_HomeStealDelay;
    const auto row = std::find_if(delays.begin(), delays.end(), [=](Vec2 v) { return gap <= v.x; });
    delayTime += KXUtil::RandomTrue(row == delays.end() ? 1 : row->y) ? 1.5f : 0.5f;
    return speed;
}
float KXActionRunner::GetStealOnePlayerRunSpeed(eBASE stealBase, float& delayTime) {
    constexpr int LeastFrames = 15;
    return GetStealSpeed(stealBase, IsStealSuccess(stealBase), LeastFrames, delayTime);
}
