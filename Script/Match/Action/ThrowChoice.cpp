#include "Script/Match/Action/ThrowChoice.h"

#include "Script/Data/Rules/HardValueTable.h"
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
int Number(eStateToDefender state) { return static_cast<int>(state); }

// The throws after a running catch follow each other by side of the catch, its height, the clock and the distance.
constexpr int Distances = 5, Clocks = 4;
enum Clock12 { Clock12h, Clock3h, Clock6h, Clock9h };
Clock12 ClockOf(eThrowDirection direction) {
    switch (direction) {
    case eThrowDirection::Dir12h: return Clock12h;
    case eThrowDirection::Dir3h: return Clock3h;
    case eThrowDirection::Dir9h: return Clock9h;
    default: return Clock6h;
    }
}
}  // namespace

// ---- distance and direction

eThrowDist ThrowChoice::GetThrowDistID(Vec3 throwPos) const {
    const HardValueTable& table = *Single::HardValue();
    const bool isOutfielder = IsOutfielder(m_fielder.Info());
    const float distance = Distance(m_fielder.Actor->GetPosition(true), throwPos);
    const eDefensePosition ownPosition = m_fielder.GetDefensePos();
    const bool isCatcher = ownPosition == eDefensePosition::CATCHER;
    if (distance < table.GetDefThrowDist_Shortest(isOutfielder)) return eThrowDist::Shortest;
    if (distance < table.GetDefThrowDist_Short(isOutfielder)) return eThrowDist::Short;
    if (distance < table.GetDefThrowDist_Normal(isOutfielder))
        return isCatcher || KXHardKXT::IsOutFieldDefender(ownPosition) ? eThrowDist::Long : eThrowDist::Normal;
    return isCatcher || distance < table.GetDefThrowDist_Longest(isOutfielder) ? eThrowDist::Long : eThrowDist::Longest;
}
eThrowDirection ThrowChoice::GetThrowDirectionID(Vec3 throwPos) const {
    const float angle =
        KXPhysicsKXT::GetAxisAngle(m_fielder.Actor->GetPosition(true), m_fielder.Actor->GetDirection(), throwPos);
    switch (QuarterOf(angle)) {
    case Quarter::Front: return eThrowDirection::Dir12h;
    case Quarter::Right: return eThrowDirection::Dir3h;
    case Quarter::Left: return eThrowDirection::Dir9h;
    default: return eThrowDirection::Dir6h;
    }
}
float ThrowChoice::GetThrowHighToThrowDist2(Vec3 throwPos) const {
    const HardValueTable& table = *Single::HardValue();
    const bool isOutfielder = IsOutfielder(m_fielder.Info());
    switch (GetThrowDistID(throwPos)) {
    case eThrowDist::Shortest: return table.GetDefThrowY_Shortest(isOutfielder);
    case eThrowDist::Short: return table.GetDefThrowY_Short(isOutfielder);
    case eThrowDist::Normal: return table.GetDefThrowY_Normal(isOutfielder);
    case eThrowDist::Long: return table.GetDefThrowY_Long(isOutfielder);
    default: return table.GetDefThrowY_Longest(isOutfielder);
    }
}
float ThrowChoice::GetDistToBallThrowing() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball ? ball->GetDistanceToThrow() : 0;
}

// ---- the motion

eThrowGroup ThrowChoice::GetStateGroupToThrow(eStateToDefender motion) {
    if (DefenderSets::CatchBeforeThrowA.Has(motion)) return eThrowGroup::ThrowA;
    if (DefenderSets::CatchBeforeThrowB.Has(motion)) return eThrowGroup::ThrowB;
    if (DefenderSets::CatchBeforeThrowC.Has(motion)) return eThrowGroup::ThrowC;
    if (DefenderSets::CatchBeforeThrowD.Has(motion)) return eThrowGroup::ThrowD;
    return DefenderSets::CatchBeforeThrowE.Has(motion) ? eThrowGroup::ThrowE : eThrowGroup::None;
}
bool ThrowChoice::IsThrowGroupA(eStateToDefender motion) { return DefenderSets::ThrowGroupA.Has(motion); }
bool ThrowChoice::IsThrowGroupE(eStateToDefender motion) { return DefenderSets::ThrowGroupE.Has(motion); }
bool ThrowChoice::IsSkillThrow(eStateToDefender motion) { return DefenderSets::SkillThrow.Has(motion); }
bool ThrowChoice::IsThrowState(eStateToDefender throwMotion) { return FrameOf(ReleaseFrames, throwMotion) != 0; }

Motion ThrowChoice::GetStateToThrow(Vec3 throwPos) const {
    Motion motion = GetStateToThrow(throwPos, m_fielder.GetNowState());
    if (m_fielder.Info()->IsFlyoutThrowUp()) motion = FielderR_Skill_Velu_Throw;
    if (m_fielder.Info()->IsOnCondition(eSkillCondition::TieStatThrowRunspeedUp)) motion = FielderR_Skill_Dov_Throw;
    if (m_fielder.IsActiveSkill(eSkillCondition::JustTimingBuff)) motion = FielderR_Skill_Teo_Throw;
    return motion;
}
Motion ThrowChoice::GetStateToThrow(Vec3 throwPos, eStateToDefender state) const {
    if (Motion dash = GetStateOfThrowDashCatchTo(state, throwPos)) return dash;
    if (Motion acrobatic = GetStateOfThrowAcrobaticCatchTo(state)) return acrobatic;
    switch (GetStateGroupToThrow(state)) {
    case eThrowGroup::ThrowB:
    case eThrowGroup::ThrowC:
    case eThrowGroup::ThrowD: return GetStateOfThrowRunningTo(state, throwPos);
    case eThrowGroup::ThrowE: return GetStateOfThrowGroupETo(state);
    default: return GetStateOfThrowGroupATo(throwPos);
    }
}
Motion ThrowChoice::GetStateOfThrowDashCatchTo(eStateToDefender state, Vec3 throwPos) const {
    if (!IsFrom(state, Dash_Catch_Backhand_High, Dash_Catch_Forehand_Low) ||
        !m_fielder.IsActiveSkill(eSkillCondition::DashCatch))
        return {};
    if (GetThrowDistID(throwPos) == eThrowDist::Shortest) return {};
    const bool isForehand = state >= Dash_Catch_Forehand_High;
    const int height = Number(state) - Number(isForehand ? Dash_Catch_Forehand_High : Dash_Catch_Backhand_High);
    const bool behind = Dot(KXMath::GetDirectionZeroY(m_fielder.Actor->GetPosition(), throwPos),
                            m_fielder.Actor->GetDirection().Flat().Normalized()) < 0;
    return static_cast<eStateToDefender>(
        Number(isForehand ? Dash_Catch_Throw_Forehand_High : Dash_Catch_Throw_Backhand_High) + height +
        (behind ? 3 : 0));
}
Motion ThrowChoice::GetStateOfThrowAcrobaticCatchTo(eStateToDefender state) const {
    switch (state) {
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
Motion ThrowChoice::GetStateOfThrowGroupATo(Vec3 throwPos) const {
    if (m_fielder.Info()->IsUniqueThrowMotion()) return Skill_Brannoch;
    if (IsSlowRunningThrow(throwPos)) return Throw_Running_Slow;
    if (IsNormalRunningThrow(throwPos)) return Throw_Running_Normal;
    if (Motion acrobatic = GetStateOfThrowAcrobaticCatchTo(m_fielder.GetNowState())) return acrobatic;
    return static_cast<eStateToDefender>(Number(Throw_Longest) + static_cast<int>(GetThrowDistID(throwPos)));
}
Motion ThrowChoice::GetStateOfThrowRunningTo(eStateToDefender state, Vec3 throwPos) const {
    if (!IsFrom(state, Ins_RunnigCatch_Front_High, Ins_RunnigCatch_Backhand_Low)) return {};
    const int catchIndex = Number(state) - Number(Ins_RunnigCatch_Front_High);  // its side and height
    const int throwIndex = (catchIndex * Clocks + ClockOf(GetThrowDirectionID(throwPos))) * Distances +
                           static_cast<int>(GetThrowDistID(throwPos));
    return static_cast<eStateToDefender>(Number(Ins_RunnigThrow_Front_High_12h_Longest) + throwIndex);
}
Motion ThrowChoice::GetStateOfThrowGroupETo(eStateToDefender state) {
    if (state == Ins_RunnigHandCatch_Low_L) return Ins_RunnigHandThrow_Low_L;
    return state == Ins_RunnigHandCatch_Low_R ? Motion(Ins_RunnigHandThrow_Low_R) : Motion();
}

bool ThrowChoice::MayThrowOnRun() const {  // every other time
    return KXUtil::RandomTrue(0.5f) && KXHardKXT::IsInFieldDefender(m_fielder.GetDefensePos()) &&
           Single::GameState()->IsCatchBallToFirster(m_fielder.GetDefensePos()) &&
           m_fielder.IsState(Idle_StandOfWithBall);
}
bool ThrowChoice::IsSlowRunningThrow(Vec3 throwPos) const {
    if (!MayThrowOnRun() || Single::GameState()->GetRunnerCount() != 1) return false;
    constexpr float FarthestBase = 30;  // metres
    constexpr int AtLeisure = 10;       // ticks by which the ball must be there first
    const eBASE base = m_fielder.GetInBase(throwPos.Flat());
    if (base == eBASE::BASE_NONE || Distance(m_fielder.Actor->GetPosition(true), throwPos.Flat()) >= FarthestBase)
        return false;
    KXActionHitter* runner = Single::GameState()->GetActionToLineBase(KXHardKXT::GetPreviousBase(base));
    const int runnerTics =
        runner ? runner->GetTicToRunner(throwPos, eRunnerTypeToRun::Fast, eRunnerTypeToStop::Normal) : 0;
    return GetTicToThrow(throwPos, Throw_Running_Slow) + AtLeisure < runnerTics;
}
bool ThrowChoice::IsNormalRunningThrow(Vec3 throwPos) const {
    if (!MayThrowOnRun()) return false;
    const KXActionDefender* receiver = KXHardKXT::GetFastDefenderToPos(throwPos);
    const int waitTics = receiver ? GetThrowWaitTic(receiver->GetDefensePos(), throwPos, Throw_Running_Normal) : 0;
    constexpr int WorthARun = 5;       // ticks that he has to wait for the receiver
    constexpr float NearestThrow = 9;  // metres that must remain
    if (waitTics <= WorthARun) return false;
    const Vec3 ownPos = m_fielder.Actor->GetPosition(true), way = (throwPos - ownPos).Normalized();
    return Distance(ownPos + way * (m_fielder.Info()->GetStatToRunSpeedOfDefender() *
                                    (KXTimerKXT::TicsPerSecond / static_cast<float>(waitTics))),
                    throwPos) > NearestThrow;
}

eStateToDefender ThrowChoice::GetStateToSwitchThrowOf9hAnd3h(eStateToDefender motion) {
    if (!IsFrom(motion, Ins_RunnigThrow_Front_High_12h_Longest, Ins_RunnigThrow_Backhand_Low_9h_Shortest))
        return motion;
    const int throwIndex = Number(motion) - Number(Ins_RunnigThrow_Front_High_12h_Longest),
              clock = throwIndex / Distances % Clocks;
    const int shift = clock == Clock3h ? Clock9h - Clock3h : clock == Clock9h ? Clock3h - Clock9h : 0;
    return static_cast<eStateToDefender>(Number(motion) + shift * Distances);
}
eStateToDefender ThrowChoice::GetBaseThrowMotion(eStateToDefender motion) {
    const std::string name = NameOf(motion);
    auto Has = [&](std::string_view part) { return name.find(part) != name.npos; };
    if (Has("Longest")) return Throw_Longest;
    if (Has("Long")) return Throw_Long;
    if (Has("Normal")) return Throw_Normal;
    if (Has("Shortest")) return Throw_Shortest;
    if (Has("Short")) return Throw_Short;
    switch (motion) {
    case FielderR_Skill_Kip_High_Throw:
    case FielderR_Skill_Kip_Mid_Throw:
    case FielderR_Skill_Kip_Low_Throw:
    case Throw_Catcher:
    case FielderR_Skill_Zef_JumpCatch_Throw: return motion;
    default: return Throw_Normal;
    }
}

// ---- frames and ticks

int ThrowChoice::GetFrameToThrow(eStateToDefender motion, bool atSpeed) const {
    if (m_fielder.IsLeftHand()) motion = GetStateToSwitchThrowOf9hAnd3h(motion);
    const float ratio =
        atSpeed ? m_fielder.Info()->GetThrowSpeed() * (m_fielder.Info()->GetDefenseAnimationSpeed() + 1) : 1;
    return ToInt(KXMath::Divide(static_cast<float>(FrameOf(ReleaseFrames, motion)), ratio));
}

int ThrowChoice::GetTicToThrow(Vec3 throwPos, eStateToDefender throwMotion) const {
    return GetTicToThrow(m_fielder.Actor->GetPosition(true), throwPos, throwMotion);
}
int ThrowChoice::GetTicToThrow(Vec3 actorPos, Vec3 throwPos, eStateToDefender throwMotion) const {
    const float speed = m_fielder.Info()->GetStatToThrowSpeed(1 + m_fielder.Info()->GetStatToAddThrow() +
                                                              m_fielder.Info()->GetStatToAddThrowBySkill());
    return Single::Timer()->GetFixedTicToAnimFrame(GetFrameToThrow(throwMotion, true)) +
           KXActionDefender::GetTicToMove(actorPos, throwPos, speed);
}
int ThrowChoice::GetTicToThrow(eBASE base, eStateToDefender throwMotion) const {
    return GetTicToThrow(KXHardKXT::GetPosToBase(base), throwMotion);
}
int ThrowChoice::GetTicToThrow(Vec3 throwPos) const {
    return GetTicToThrow(throwPos, GetStateToThrow(throwPos).value_or(Throw_Normal));
}
int ThrowChoice::GetTicActorToThrow(Vec3 actorPos, Vec3 throwPos) const {
    return GetTicToThrow(actorPos, throwPos, GetStateToThrow(throwPos).value_or(Throw_Normal));
}
int ThrowChoice::GetTicToDefThrowOf(Vec3 pos) const {
    const Vec3 catchPos = m_fielder.m_pThrowInfo.m_vThrowCatchPos;
    if (!(catchPos == Vec3{})) {
        if (KXActionDefender* receiver =
                Single::Engine()->GetActionToDefender(m_fielder.m_pThrowInfo.m_eThrowCatchDefPos)) {
            return GetTicToThrow(catchPos) + ThrowChoice(*receiver).GetTicActorToThrow(catchPos, pos);
        }
    }
    if (KXActionDefender* relay = Single::Engine()->GetActionOutToDefender(m_fielder.GetDefensePos())) {
        const Vec3 relayPos = relay->GetPosToBroadCast();
        return GetTicToThrow(relayPos) + ThrowChoice(*relay).GetTicActorToThrow(relayPos, pos);
    }
    return GetTicToThrow(pos);
}

// The ball may not be there before the receiver has stood for a moment.
int ThrowChoice::GetThrowWaitTic(eDefensePosition receiverPosition, Vec3 basePos, eStateToDefender throwMotion) const {
    constexpr int StandFrames = 10;
    const KXActionDefender* receiver = Single::Engine()->GetActionToDefender(receiverPosition);
    if (!receiver) return 0;
    const int receiverTics = receiver->GetTicToMove(basePos), throwTics = GetTicToThrow(basePos, throwMotion);
    if (const eBASE base = m_fielder.m_pThrowInfo.m_eThrowBase; base >= eBASE::BASE_HOME) {
        KXActionDefender* cover = KXActionDefender::GetDefenderToRunCoverBase(base);
        if (cover && !cover->IsMyThrowCatcher() && receiver->GetTicToMove(base) < cover->GetTicToMove(base))
            cover->SetFlowActionToSlowStopRunAim();
    }
    return std::max(receiverTics + Single::Timer()->GetFixedTicToAnimFrame(StandFrames) - throwTics, 0);
}
int ThrowChoice::GetThrowWaitTic(eDefensePosition receiverPosition, eBASE base, eStateToDefender throwMotion) const {
    return GetThrowWaitTic(receiverPosition, KXHardKXT::GetPosToBase(base), throwMotion);
}
int ThrowChoice::GetThrowTicToMove(Vec3 pos, Vec3 goal, float speed) {
    return KXPhysicsKXT::GetThrowTicToMove(pos, goal, speed);
}
int ThrowChoice::GetThrowWaitTicForCurrentState() const {
    return m_fielder.IsState(FielderR_Skill_Zef_JumpCatch_Down) ? m_fielder.GetFrameToLeft() : 0;
}

// ---- not called by the game itself

int ThrowChoice::GetTicToThrow(eBASE base) const { return GetTicToThrow(KXHardKXT::GetPosToBase(base)); }
bool ThrowChoice::IsThrowState() const { return IsThrowState(m_fielder.GetNowState()); }
