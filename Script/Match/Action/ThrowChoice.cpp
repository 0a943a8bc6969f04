#include "Script/Match/Action/ThrowChoice.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/States/DefenderSets.h"
#include "Script/Match/Action/States/ReleaseFrames.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using Motion = ThrowChoice::Motion;
using namespace FielderHelpers;

namespace {
int Number(eStateToDefender eState) { return static_cast<int>(eState); }

// The throws after a running catch follow each other by side of the catch, its height, the clock and the distance.
constexpr int Distances = 5, Clocks = 4;
enum Clock12 { Clock12h, Clock3h, Clock6h, Clock9h };
Clock12 ClockOf(eThrowDirection eDirection) {
    switch (eDirection) {
    case eThrowDirection::Dir12h: return Clock12h;
    case eThrowDirection::Dir3h: return Clock3h;
    case eThrowDirection::Dir9h: return Clock9h;
    default: return Clock6h;
    }
}
}  // namespace

// ---- distance and direction

eThrowDist ThrowChoice::GetThrowDistID(Vec3 vThrowPos) const {
    const HardValueTable& table = *Single::HardValue();
    const bool bOut = IsOutfielder(m_fielder.Info());
    const float fDist = Distance(m_fielder.Actor->GetPosition(true), vThrowPos);
    const eDefensePosition eSelf = m_fielder.GetDefensePos();
    const bool bCatcher = eSelf == eDefensePosition::CATCHER;
    if (fDist < table.GetDefThrowDist_Shortest(bOut)) return eThrowDist::Shortest;
    if (fDist < table.GetDefThrowDist_Short(bOut)) return eThrowDist::Short;
    if (fDist < table.GetDefThrowDist_Normal(bOut))
        return bCatcher || KXHardKXT::IsOutFieldDefender(eSelf) ? eThrowDist::Long : eThrowDist::Normal;
    return bCatcher || fDist < table.GetDefThrowDist_Longest(bOut) ? eThrowDist::Long : eThrowDist::Longest;
}
eThrowDirection ThrowChoice::GetThrowDirectionID(Vec3 vThrowPos) const {
    const float fAngle =
        KXPhysicsKXT::GetAxisAngle(m_fielder.Actor->GetPosition(true), m_fielder.Actor->GetDirection(), vThrowPos);
    switch (QuarterOf(fAngle)) {
    case Quarter::Front: return eThrowDirection::Dir12h;
    case Quarter::Right: return eThrowDirection::Dir3h;
    case Quarter::Left: return eThrowDirection::Dir9h;
    default: return eThrowDirection::Dir6h;
    }
}
float ThrowChoice::GetThrowHighToThrowDist2(Vec3 vThrowPos) const {
    const HardValueTable& table = *Single::HardValue();
    const bool bOut = IsOutfielder(m_fielder.Info());
    switch (GetThrowDistID(vThrowPos)) {
    case eThrowDist::Shortest: return table.GetDefThrowY_Shortest(bOut);
    case eThrowDist::Short: return table.GetDefThrowY_Short(bOut);
    case eThrowDist::Normal: return table.GetDefThrowY_Normal(bOut);
    case eThrowDist::Long: return table.GetDefThrowY_Long(bOut);
    default: return table.GetDefThrowY_Longest(bOut);
    }
}
float ThrowChoice::GetDistToBallThrowing() {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    return pBall ? pBall->GetDistanceToThrow() : 0;
}

// ---- the motion

eThrowGroup ThrowChoice::GetStateGroupToThrow(eStateToDefender eMotion) {
    if (DefenderSets::CatchBeforeThrowA.Has(eMotion)) return eThrowGroup::ThrowA;
    if (DefenderSets::CatchBeforeThrowB.Has(eMotion)) return eThrowGroup::ThrowB;
    if (DefenderSets::CatchBeforeThrowC.Has(eMotion)) return eThrowGroup::ThrowC;
    if (DefenderSets::CatchBeforeThrowD.Has(eMotion)) return eThrowGroup::ThrowD;
    return DefenderSets::CatchBeforeThrowE.Has(eMotion) ? eThrowGroup::ThrowE : eThrowGroup::None;
}
bool ThrowChoice::IsThrowGroupA(eStateToDefender eMotion) { return DefenderSets::ThrowGroupA.Has(eMotion); }
bool ThrowChoice::IsThrowGroupE(eStateToDefender eMotion) { return DefenderSets::ThrowGroupE.Has(eMotion); }
bool ThrowChoice::IsSkillThrow(eStateToDefender eMotion) { return DefenderSets::SkillThrow.Has(eMotion); }
bool ThrowChoice::IsThrowState(eStateToDefender eThrowMotion) { return FrameOf(ReleaseFrames, eThrowMotion) != 0; }

Motion ThrowChoice::GetStateToThrow(Vec3 vThrowPos) const {
    Motion eMotion = GetStateToThrow(vThrowPos, m_fielder.GetNowState());
    if (m_fielder.Info()->IsFlyoutThrowUp()) eMotion = FielderR_Skill_Velu_Throw;
    if (m_fielder.Info()->IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) eMotion = FielderR_Skill_Dov_Throw;
    if (m_fielder.IsActiveSkill(eSkillCondition::JustTimingBuff)) eMotion = FielderR_Skill_Teo_Throw;
    return eMotion;
}
Motion ThrowChoice::GetStateToThrow(Vec3 vThrowPos, eStateToDefender eState) const {
    if (Motion eDash = GetStateOfThrowDashCatchTo(eState, vThrowPos)) return eDash;
    if (Motion eAcrobatic = GetStateOfThrowAcrobaticCatchTo(eState)) return eAcrobatic;
    switch (GetStateGroupToThrow(eState)) {
    case eThrowGroup::ThrowB:
    case eThrowGroup::ThrowC:
    case eThrowGroup::ThrowD: return GetStateOfThrowRunningTo(eState, vThrowPos);
    case eThrowGroup::ThrowE: return GetStateOfThrowGroupETo(eState);
    default: return GetStateOfThrowGroupATo(vThrowPos);
    }
}
Motion ThrowChoice::GetStateOfThrowDashCatchTo(eStateToDefender eState, Vec3 vThrowPos) const {
    if (!IsFrom(eState, Dash_Catch_Backhand_High, Dash_Catch_Forehand_Low) ||
        !m_fielder.IsActiveSkill(eSkillCondition::DashCatch))
        return {};
    if (GetThrowDistID(vThrowPos) == eThrowDist::Shortest) return {};
    const bool bFore = eState >= Dash_Catch_Forehand_High;
    const int iHeight = Number(eState) - Number(bFore ? Dash_Catch_Forehand_High : Dash_Catch_Backhand_High);
    const bool bBehind = Dot(KXMath::GetDirectionZeroY(m_fielder.Actor->GetPosition(), vThrowPos),
                             m_fielder.Actor->GetDirection().Flat().Normalized()) < 0;
    return static_cast<eStateToDefender>(
        Number(bFore ? Dash_Catch_Throw_Forehand_High : Dash_Catch_Throw_Backhand_High) + iHeight + (bBehind ? 3 : 0));
}
Motion ThrowChoice::GetStateOfThrowAcrobaticCatchTo(eStateToDefender eState) const {
    switch (eState) {
    case FielderR_Skill_Kip_Forehand_High_Catch:
    case FielderR_Skill_Kip_Backhand_High_Catch: return FielderR_Skill_Kip_High_Throw;
    case FielderR_Skill_Kip_Backhand_Mid_Catch:
    case FielderR_Skill_Kip_Forehand_Mid_Catch: return FielderR_Skill_Kip_Mid_Throw;
    case FielderR_Skill_Kip_Backhand_Low_Catch:
    case FielderR_Skill_Kip_Forehand_Low_Catch: return FielderR_Skill_Kip_Low_Throw;
    case FielderR_Skill_Zef_JumpCatch_Backhand:
    case FielderR_Skill_Zef_JumpCatch_Forehand:
    case FielderR_Skill_Zef_JumpCatch_Front: return FielderR_Skill_Zef_JumpCatch_Throw;
    default:
        return m_fielder.IsActiveSkill(eSkillCondition::AcrobaticCatch) ? Motion(FielderR_Skill_Kip_Mid_Throw)
                                                                        : Motion();
    }
}
Motion ThrowChoice::GetStateOfThrowGroupATo(Vec3 vThrowPos) const {
    if (m_fielder.Info()->IsUniqueThrowMotion()) return Skill_Brannoch;
    if (IsSlowRunningThrow(vThrowPos)) return Throw_Running_Slow;
    if (IsNormalRunningThrow(vThrowPos)) return Throw_Running_Normal;
    if (Motion eAcrobatic = GetStateOfThrowAcrobaticCatchTo(m_fielder.GetNowState())) return eAcrobatic;
    return static_cast<eStateToDefender>(Number(Throw_Longest) + static_cast<int>(GetThrowDistID(vThrowPos)));
}
Motion ThrowChoice::GetStateOfThrowRunningTo(eStateToDefender eState, Vec3 vThrowPos) const {
    if (!IsFrom(eState, Ins_RunnigCatch_Front_High, Ins_RunnigCatch_Backhand_Low)) return {};
    const int iCatch = Number(eState) - Number(Ins_RunnigCatch_Front_High);  // its side and height
    const int iThrow = (iCatch * Clocks + ClockOf(GetThrowDirectionID(vThrowPos))) * Distances +
                       static_cast<int>(GetThrowDistID(vThrowPos));
    return static_cast<eStateToDefender>(Number(Ins_RunnigThrow_Front_High_12h_Longest) + iThrow);
}
Motion ThrowChoice::GetStateOfThrowGroupETo(eStateToDefender eState) {
    if (eState == Ins_RunnigHandCatch_Low_L) return Ins_RunnigHandThrow_Low_L;
    return eState == Ins_RunnigHandCatch_Low_R ? Motion(Ins_RunnigHandThrow_Low_R) : Motion();
}

bool ThrowChoice::MayThrowOnRun() const {  // every other time
    return KXUtil::RandomTrue(0.5f) && KXHardKXT::IsInFieldDefender(m_fielder.GetDefensePos()) &&
           Single::GameState()->IsCatchBallToFirster(m_fielder.GetDefensePos()) &&
           m_fielder.IsState(Idle_StandOfWithBall);
}
bool ThrowChoice::IsSlowRunningThrow(Vec3 vThrowPos) const {
    if (!MayThrowOnRun() || Single::GameState()->GetRunnerCount() != 1) return false;
    constexpr float FarthestBase = 30;  // metres
    constexpr int AtLeisure = 10;       // ticks by which the ball must be there first
    const eBASE eBase = m_fielder.GetInBase(vThrowPos.Flat());
    if (eBase == eBASE::BASE_NONE || Distance(m_fielder.Actor->GetPosition(true), vThrowPos.Flat()) >= FarthestBase)
        return false;
    KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(KXHardKXT::GetPreviousBase(eBase));
    const int iRunner =
        pRunner ? pRunner->GetTicToRunner(vThrowPos, eRunnerTypeToRun::Fast, eRunnerTypeToStop::Normal) : 0;
    return GetTicToThrow(vThrowPos, Throw_Running_Slow) + AtLeisure < iRunner;
}
bool ThrowChoice::IsNormalRunningThrow(Vec3 vThrowPos) const {
    if (!MayThrowOnRun()) return false;
    const KXActionDefender* pCatcher = KXHardKXT::GetFastDefenderToPos(vThrowPos);
    const int iWait = pCatcher ? GetThrowWaitTic(pCatcher->GetDefensePos(), vThrowPos, Throw_Running_Normal) : 0;
    constexpr int WorthARun = 5;       // ticks that he has to wait for the receiver
    constexpr float NearestThrow = 9;  // metres that must remain
    if (iWait <= WorthARun) return false;
    const Vec3 vSelf = m_fielder.Actor->GetPosition(true), vWay = (vThrowPos - vSelf).Normalized();
    return Distance(vSelf + vWay * (m_fielder.Info()->GetStatToRunSpeedOfDefender() *
                                    (KXTimerKXT::TicsPerSecond / static_cast<float>(iWait))),
                    vThrowPos) > NearestThrow;
}

eStateToDefender ThrowChoice::GetStateToSwitchThrowOf9hAnd3h(eStateToDefender eMotion) {
    if (!IsFrom(eMotion, Ins_RunnigThrow_Front_High_12h_Longest, Ins_RunnigThrow_Backhand_Low_9h_Shortest))
        return eMotion;
    const int iThrow = Number(eMotion) - Number(Ins_RunnigThrow_Front_High_12h_Longest),
              iClock = iThrow / Distances % Clocks;
    const int iShift = iClock == Clock3h ? Clock9h - Clock3h : iClock == Clock9h ? Clock3h - Clock9h : 0;
    return static_cast<eStateToDefender>(Number(eMotion) + iShift * Distances);
}
eStateToDefender ThrowChoice::GetBaseThrowMotion(eStateToDefender eMotion) {
    const std::string strName = NameOf(eMotion);
    auto Has = [&](std::string_view strPart) { return strName.find(strPart) != strName.npos; };
    if (Has("Longest")) return Throw_Longest;
    if (Has("Long")) return Throw_Long;
    if (Has("Normal")) return Throw_Normal;
    if (Has("Shortest")) return Throw_Shortest;
    if (Has("Short")) return Throw_Short;
    switch (eMotion) {
    case FielderR_Skill_Kip_High_Throw:
    case FielderR_Skill_Kip_Mid_Throw:
    case FielderR_Skill_Kip_Low_Throw:
    case Throw_Catcher:
    case FielderR_Skill_Zef_JumpCatch_Throw: return eMotion;
    default: return Throw_Normal;
    }
}

// ---- frames and ticks

int ThrowChoice::GetFrameToThrow(eStateToDefender eMotion, bool bRatio) const {
    if (m_fielder.IsLeftHand()) eMotion = GetStateToSwitchThrowOf9hAnd3h(eMotion);
    const float fRatio =
        bRatio ? m_fielder.Info()->GetThrowSpeed() * (m_fielder.Info()->GetDefenseAnimationSpeed() + 1) : 1;
    return ToInt(KXMath::Divide(static_cast<float>(FrameOf(ReleaseFrames, eMotion)), fRatio));
}

int ThrowChoice::GetTicToThrow(Vec3 vThrowPos, eStateToDefender eThrowMotion) const {
    return GetTicToThrow(m_fielder.Actor->GetPosition(true), vThrowPos, eThrowMotion);
}
int ThrowChoice::GetTicToThrow(Vec3 vActorPos, Vec3 vThrowPos, eStateToDefender eThrowMotion) const {
    const float fSpeed = m_fielder.Info()->GetStatToThrowSpeed(1 + m_fielder.Info()->GetStatToAddThrow() +
                                                               m_fielder.Info()->GetStatToAddThrowBySkill());
    return Single::Timer()->GetFixedTicToAnimFrame(GetFrameToThrow(eThrowMotion, true)) +
           KXActionDefender::GetTicToMove(vActorPos, vThrowPos, fSpeed);
}
int ThrowChoice::GetTicToThrow(eBASE eBase, eStateToDefender eThrowMotion) const {
    return GetTicToThrow(KXHardKXT::GetPosToBase(eBase), eThrowMotion);
}
int ThrowChoice::GetTicToThrow(Vec3 vThrowPos) const {
    return GetTicToThrow(vThrowPos, GetStateToThrow(vThrowPos).value_or(Throw_Normal));
}
int ThrowChoice::GetTicActorToThrow(Vec3 vActor, Vec3 vThrowPos) const {
    return GetTicToThrow(vActor, vThrowPos, GetStateToThrow(vThrowPos).value_or(Throw_Normal));
}
int ThrowChoice::GetTicToDefThrowOf(Vec3 vPos) const {
    const Vec3 vCatch = m_fielder.m_pThrowInfo.m_vThrowCatchPos;
    if (!(vCatch == Vec3{})) {
        if (KXActionDefender* pCatcher =
                Single::Engine()->GetActionToDefender(m_fielder.m_pThrowInfo.m_eThrowCatchDefPos)) {
            return GetTicToThrow(vCatch) + ThrowChoice(*pCatcher).GetTicActorToThrow(vCatch, vPos);
        }
    }
    if (KXActionDefender* pRelay = Single::Engine()->GetActionOutToDefender(m_fielder.GetDefensePos())) {
        const Vec3 vRelay = pRelay->GetPosToBroadCast();
        return GetTicToThrow(vRelay) + ThrowChoice(*pRelay).GetTicActorToThrow(vRelay, vPos);
    }
    return GetTicToThrow(vPos);
}

// The ball may not be there before the receiver has stood for a moment.
int ThrowChoice::GetThrowWaitTic(eDefensePosition eCatcher, Vec3 vBasePos, eStateToDefender eThrowMotion) const {
    constexpr int StandFrames = 10;
    const KXActionDefender* pCatcher = Single::Engine()->GetActionToDefender(eCatcher);
    if (!pCatcher) return 0;
    const int iCatcher = pCatcher->GetTicToMove(vBasePos), iThrow = GetTicToThrow(vBasePos, eThrowMotion);
    if (const eBASE eBase = m_fielder.m_pThrowInfo.m_eThrowBase; eBase >= eBASE::BASE_HOME) {
        KXActionDefender* pCover = KXActionDefender::GetDefenderToRunCoverBase(eBase);
        if (pCover && !pCover->IsMyThrowCatcher() && pCatcher->GetTicToMove(eBase) < pCover->GetTicToMove(eBase))
            pCover->SetFlowActionToSlowStopRunAim();
    }
    return std::max(iCatcher + Single::Timer()->GetFixedTicToAnimFrame(StandFrames) - iThrow, 0);
}
int ThrowChoice::GetThrowWaitTic(eDefensePosition eCatcher, eBASE eBase, eStateToDefender eThrowMotion) const {
    return GetThrowWaitTic(eCatcher, KXHardKXT::GetPosToBase(eBase), eThrowMotion);
}
int ThrowChoice::GetThrowTicToMove(Vec3 vPos, Vec3 vDest, float fSpeed) {
    return KXPhysicsKXT::GetThrowTicToMove(vPos, vDest, fSpeed);
}
int ThrowChoice::GetThrowWaitTicForCurrentState() const {
    return m_fielder.IsState(FielderR_Skill_Zef_JumpCatch_Down) ? m_fielder.GetFrameToLeft() : 0;
}

// ---- not called by the game itself

int ThrowChoice::GetTicToThrow(eBASE eBase) const { return GetTicToThrow(KXHardKXT::GetPosToBase(eBase)); }
bool ThrowChoice::IsThrowState() const { return IsThrowState(m_fielder.GetNowState()); }
