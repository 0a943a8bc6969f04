// The places that a fielder runs to when he doesn't chase the ball: bases, points behind them and behind others, the
// relay point, his position and the dugout.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using enum eStateToDefender;
using Type = eDefenderTypeToRun;
using AimRun = eDefenderAimToRun;
using namespace FielderHelpers;

namespace {
constexpr float BehindDistance = 5, SamePlace = 0.5f, Arrived = 0.7f;  // metres
}  // namespace

Vec3 KXActionDefender::GetPosToBase(eBASE baseID, bool) { return Single::GameData()->GetPositionToBase(baseID); }
eBASE KXActionDefender::GetCoverBase() const {
    for (eBASE base : KXHardKXT::GetBaseToOrder())
        if (IsInPoint(GetPosToBase(base), OnBase)) return base;
    return eBASE::BASE_NONE;
}

// ---- covering a base

void KXActionDefender::SetAnimRunToBaseCover(eBASE goalBase, Vec3 arrivalLookPos, float homingAngle) {
    if (goalBase == eBASE::BASE_NONE) {
        KXUtil::LogError("코드체크필수!! 베이스를 목적지로 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
    } else if (!IsInBase(goalBase)) {
        SetActionDataToRunOfBaseCover(goalBase, arrivalLookPos, homingAngle);
        SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
    }
}
void KXActionDefender::SetActionDataToRunOfBaseCover(eBASE goalBase, Vec3 arrivalLookPos, float homingAngle) {
    const Vec3 goal = KXHardKXT::GetPosToBase(goalBase, true).Flat();
    SetActionDataToRunOfPosition(Type::Normal, AimRun::CoverToBase, goal, arrivalLookPos, homingAngle);
    m_pRunInfo.m_eTargetBase = goalBase;
}

// ---- backing up

void KXActionDefender::SetAnimRunToBaseBackUP(eBASE base) {
    if (base == eBASE::BASE_NONE) {
        KXUtil::LogError("코드체크필수!! 베이스 백업을 위해 달리는데 벡업 대상 베이스 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    const Vec3 pos = GetPosToBaseBackUP(base);
    if (IsInPoint(pos, SamePlace)) return;
    m_pBackUpInfo = {base, eDefensePosition::NONE};
    SetAnimRunToPosition(Type::Normal, AimRun::BackUpToBase, pos, {}, 0, NoAngle);
    SetLookBallToRunning();
}
Vec3 KXActionDefender::GetPosToBaseBackUP(eBASE base) const {
    const eOrders order = Single::GameState()->GetOrderToBackUp(Info()->eOrderID);
    if (order == eOrders::First || order == eOrders::Second) return KXHardKXT::GetBaseBackUpPos(order, base);
    const Vec3 basePos = GetPosToBase(base).Flat(), ballPos = Ball() ? Ball()->GetPosition().Flat() : Vec3{};
    return basePos + (basePos - ballPos).Normalized() * BehindDistance;
}
void KXActionDefender::SetAnimRunToDefenderBackUP(eDefensePosition backUpDefender) {
    if (Ball() && Ball()->GetBoundCount() > 0) return;
    if (!KXHardKXT::IsFielderID(backUpDefender)) {
        KXUtil::LogError("코드체크필수!! 수비수 백업을 위해 달리는데 벡업 대상 수비수 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    const Vec3 pos = GetPosToDefenderBackUP(backUpDefender).Flat();
    if (IsInPoint(pos, Arrived + SamePlace)) return;
    m_pBackUpInfo = {eBASE::BASE_NONE, backUpDefender};
    SetAnimRunToPosition(Type::Normal, AimRun::BackUpToDefender, pos, {}, 0, NoAngle);
    SetLookTargetToRunning(backUpDefender);
}
Vec3 KXActionDefender::GetPosToDefenderBackUP(eDefensePosition position) const {
    const Vec3 target = GetPositionToRunTarget(position), home = GetPosToBase(eBASE::BASE_HOME);
    return (target + (target - home).Normalized() * BehindDistance).Flat();
}
Vec3 KXActionDefender::GetPositionToRunTarget(eDefensePosition position) {
    const KXActionDefender* defender = Single::Engine()->GetActionToDefender(position);
    if (!defender) return {};
    if (defender->m_eActionState == eDefenderActionState::Running) {
        const RunActionInfo& run = defender->m_pRunInfo;
        if (run.m_pRunTarget) return run.m_pRunTarget->m_vPos;
        if (!(run.m_vTargetPos == Vec3{})) return run.m_vTargetPos;
    }
    return defender->Actor->GetPosition(true);
}

// ---- relaying

bool KXActionDefender::SetAnimRunToRelay(const KXTransform* target, eDefensePosition position) {
    if (!target) {
        KXUtil::LogError("코드체크필수!! 중계위치로 달리는데 중계 대상자 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return false;
    }
    const eDefensePosition ownPosition = GetDefensePos();
    const Vec3 pos = GetPosToBroadCast();
    if (IsInPoint(pos, SamePlace) ||
        (ownPosition != eDefensePosition::BASE2 && ownPosition != eDefensePosition::SHORTSTOP))
        return false;
    m_pRelayInfo.m_pTarget = target;
    m_pRelayInfo.m_eDefPos = position;
    m_pBackUpInfo.Initialize();
    SetAnimRunToPosition(Type::Normal, AimRun::Relay, pos, {}, 0, NoAngle);
    SetLookTargetToRunning(position);
    return true;
}
namespace {
// On the way from the ball to where it is wanted next.
Vec3 RelayPoint(const KXActionDefender& fielder, Vec3 catchPos) {
    struct Way {
        Vec3 from;
        float part, least;  // of the way from there to the ball; metres
    };
    const KXGameState& state = *Single::GameState();
    const Vec3 actorPos = fielder.Actor->GetPosition();
    const bool deep = actorPos.z > catchPos.z || Distance(actorPos, catchPos) < 1;
    const bool hasRunner = state.GetPlayerToLastBase(eBASE::BASE_1) != eEnterOrder::NONE ||
                           state.GetPlayerToLastBase(eBASE::BASE_2) != eEnterOrder::NONE;
    const float toThird = fielder.GetDefensePos() == eDefensePosition::FIELDER_RIGHT ? 0.6f : 0.4f;
    const auto Base = [](eBASE base) { return KXActionDefender::GetPosToBase(base); };
    const Way way =
        deep ? (hasRunner ? Way{Base(eBASE::BASE_HOME), 0.7f, 44} : Way{KXHardKXT::GetPositionToMound(), 0.7f, 30})
             : (hasRunner ? Way{Base(eBASE::BASE_3), toThird, 14} : Way{Base(eBASE::BASE_2), 0.4f, 12});
    const float distance = std::max(Distance(way.from, catchPos) * way.part, way.least);
    return way.from + KXMath::GetDirection(way.from, catchPos) * distance;
}
}  // namespace
Vec3 KXActionDefender::GetPosToBroadCast() {
    const KXGameState& state = *Single::GameState();
    if (IsNowMyThrowCatcher()) return m_pThrowInfo.m_vThrowCatchPos.Flat();
    eBASE targetBase = state.GetGoalBaseOfFirster();
    if (state.m_eBookingThrowBase > eBASE::BASE_RELAY) targetBase = state.m_eBookingThrowBase;
    const Vec3 basePos = GetPosToBase(targetBase);
    if (basePos == m_pRelayInfo.m_vBroadCastBase) return m_pRelayInfo.m_vTargetPos;

    const KXActionDefender* fielder = Single::Engine()->GetActionToDefender(state.GetCatchBallOfFirster());
    const Vec3 catchPos = state.GetCatchPosOfFirster().Flat();
    const bool isPickOff = Single::Hard()->AICheckBase() != eBASE::BASE_NONE;
    if (!isPickOff && !fielder)  // nobody goes for the ball: the last point, or the base
        return m_pRelayInfo.m_vTargetPos == Vec3{} ? basePos : m_pRelayInfo.m_vTargetPos;
    const Vec3 pos = isPickOff ? (basePos.Flat() + catchPos) * 0.5f : RelayPoint(*fielder, catchPos);
    m_pRelayInfo.m_vBroadCastBase = basePos;
    return m_pRelayInfo.m_vTargetPos = pos;
}

// ---- between the dugout and the field

void KXActionDefender::SetAnimRunToEnter(Vec3 startPos, Vec3 goal) {
    if (!EnterFrom(startPos, goal)) return;
    const eDefensePosition ownPosition = GetDefensePos();
    const bool walks = ownPosition == eDefensePosition::PITCHER || ownPosition == eDefensePosition::CATCHER;
    SetAnimRunToPosition(walks ? Type::Walk : Type::Slow, AimRun::MovePos, goal, Single::HardValue()->v_StrikeCenter, 0,
                         NoAngle);
}
void KXActionDefender::SetAnimRunToEndGame(Vec3 startPos, Vec3 goal) {
    if (!EnterFrom(startPos, goal)) return;
    eStateToDefender state = GetStateToRunTypeOfEndGame();
    const eDefensePosition ownPosition = GetDefensePos();
    if (ownPosition == eDefensePosition::PITCHER || ownPosition == eDefensePosition::CATCHER) state = Run_Walk;
    Type type = Type::Slow;
    if (state == Run_Walk || state == Run_Win03) type = Type::Walk;
    if (state == Run_Lose01 || state == Run_Lose02) type = Type::SlowWalk;
    SetActionDataToRunOfPosition(type, AimRun::MovePos, goal, {}, 0);
    eFaceExpression face = eFaceExpression::Normal;
    {
        ShowDice scope;
        if (KXUtil::RandomTrue(0.5f))
            face = Single::GameState()->IsWinToAttacker() ? eFaceExpression::Cry : eFaceExpression::Smile;
    }
    if (Model()) Model()->SetFaceExpression(face);
    SetAnimRun(m_pRunInfo.m_fSpeed, type, state);
}
bool KXActionDefender::EnterFrom(Vec3 startPos, Vec3 goal) {
    if (goal == Vec3{}) {
        KXUtil::LogError("코드체크필수!! 구장에 입장하는데 목적지가 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return false;
    }
    if (IsInPoint(goal, Arrived + 1)) return false;
    Actor->SetPosition(startPos);
    ToggleActor(GetDefensePos(), true);
    return true;
}
eStateToDefender KXActionDefender::GetStateToRunTypeOfEndGame() {
    static const std::vector<eStateToDefender> lost{Run_Slow, Run_Walk, Run_Lose01, Run_Lose02, Run_Lose03},
        won{Run_Slow, Run_Walk, Run_Win01, Run_Win02, Run_Win03}, drawn{Run_Slow, Run_Walk};
    const KXGameState& state = *Single::GameState();
    return KXUtil::RandomN(state.IsWinToAttacker() ? lost : state.IsLoseToAttacker() ? won : drawn);
}
void KXActionDefender::SetAcionDataToPosition(Vec3 goal) {
    goal = goal.Flat();
    if (goal == Vec3{}) {
        KXUtil::LogError("코드체크필수!! 특정위치를 목적지로 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    if (IsInPoint(goal, Arrived)) return;
    m_pRunInfo.Initialize();
    SetTargetPos(goal);
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), goal);
    Actor->SetPosition(goal);
}
