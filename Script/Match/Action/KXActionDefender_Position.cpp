// The places that a fielder runs to when he doesn't chase the ball: bases, points behind them and behind others, the
// relay point, his position and the dugout.
#include "Script/Data/Model/HardValueTable.h"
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

Vec3 KXActionDefender::GetPosToBase(eBASE eBaseID, bool) { return Single::GameData()->GetPositionToBase(eBaseID); }
eBASE KXActionDefender::GetCoverBase() const {
    constexpr float OnBase = 1.5f;
    for (eBASE eBase : KXHardKXT::GetBaseToOrder())
        if (IsInPoint(GetPosToBase(eBase), OnBase)) return eBase;
    return eBASE::BASE_NONE;
}

// ---- covering a base

void KXActionDefender::SetAnimRunToBaseCover(eBASE eDestBase, Vec3 vArrivalLookPos, float fHommingAngle) {
    if (eDestBase == eBASE::BASE_NONE) {
        KXUtil::LogError("코드체크필수!! 베이스를 목적지로 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
    } else if (!IsInBase(eDestBase)) {
        SetActionDataToRunOfBaseCover(eDestBase, vArrivalLookPos, fHommingAngle);
        SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
    }
}
void KXActionDefender::SetActionDataToRunOfBaseCover(eBASE eDestBase, Vec3 vArrivalLookPos, float fHommingAngle) {
    const Vec3 vDest = KXHardKXT::GetPosToBase(eDestBase, true).Flat();
    SetActionDataToRunOfPosition(Type::Normal, AimRun::CoverToBase, vDest, vArrivalLookPos, fHommingAngle);
    m_pRunInfo.m_eTargetBase = eDestBase;
}

// ---- backing up

void KXActionDefender::SetAnimRunToBaseBackUP(eBASE eBase) {
    if (eBase == eBASE::BASE_NONE) {
        KXUtil::LogError("코드체크필수!! 베이스 백업을 위해 달리는데 벡업 대상 베이스 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    const Vec3 vPos = GetPosToBaseBackUP(eBase);
    if (IsInPoint(vPos, SamePlace)) return;
    m_pBackUpInfo = {eBase, eDefensePosition::NONE};
    SetAnimRunToPosition(Type::Normal, AimRun::BackUpToBase, vPos, {}, 0, NoAngle);
    SetLookBallToRunning();
}
Vec3 KXActionDefender::GetPosToBaseBackUP(eBASE eBase) const {
    const eOrders eOrder = Single::GameState()->GetOrderToBackUp(Info()->eOrderID);
    if (eOrder == eOrders::First || eOrder == eOrders::Second) return KXHardKXT::GetBaseBackUpPos(eOrder, eBase);
    const Vec3 vBase = GetPosToBase(eBase).Flat(), vBall = Ball() ? Ball()->GetPosition().Flat() : Vec3{};
    return vBase + (vBase - vBall).Normalized() * BehindDistance;
}
void KXActionDefender::SetAnimRunToDefenderBackUP(eDefensePosition eBackUPDefender) {
    if (Ball() && Ball()->GetBoundCount() > 0) return;
    if (!KXHardKXT::IsFielderID(eBackUPDefender)) {
        KXUtil::LogError("코드체크필수!! 수비수 백업을 위해 달리는데 벡업 대상 수비수 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    const Vec3 vPos = GetPosToDefenderBackUP(eBackUPDefender).Flat();
    if (IsInPoint(vPos, Arrived + SamePlace)) return;
    m_pBackUpInfo = {eBASE::BASE_NONE, eBackUPDefender};
    SetAnimRunToPosition(Type::Normal, AimRun::BackUpToDefender, vPos, {}, 0, NoAngle);
    SetLookTargetToRunning(eBackUPDefender);
}
Vec3 KXActionDefender::GetPosToDefenderBackUP(eDefensePosition ePosition) const {
    const Vec3 vTarget = GetPositionToRunTarget(ePosition), vHome = GetPosToBase(eBASE::BASE_HOME);
    return (vTarget + (vTarget - vHome).Normalized() * BehindDistance).Flat();
}
Vec3 KXActionDefender::GetPositionToRunTarget(eDefensePosition eDefPos) {
    const KXActionDefender* pDefender = Single::Engine()->GetActionToDefender(eDefPos);
    if (!pDefender) return {};
    if (pDefender->m_eActionState == eDefenderActionState::Running) {
        const RunActionInfo& run = pDefender->m_pRunInfo;
        if (run.m_pRunTarget) return run.m_pRunTarget->m_vPos;
        if (!(run.m_vTargetPos == Vec3{})) return run.m_vTargetPos;
    }
    return pDefender->Actor->GetPosition(true);
}

// ---- relaying

bool KXActionDefender::SetAnimRunToRelay(const KXTransform* pTarget, eDefensePosition ePosition) {
    if (!pTarget) {
        KXUtil::LogError("코드체크필수!! 중계위치로 달리는데 중계 대상자 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return false;
    }
    const eDefensePosition eMine = GetDefensePos();
    const Vec3 vPos = GetPosToBroadCast();
    if (IsInPoint(vPos, SamePlace) || (eMine != eDefensePosition::BASE2 && eMine != eDefensePosition::SHORTSTOP))
        return false;
    m_pRelayInfo.m_pTarget = pTarget;
    m_pRelayInfo.m_eDefPos = ePosition;
    m_pBackUpInfo.Initialize();
    SetAnimRunToPosition(Type::Normal, AimRun::Relay, vPos, {}, 0, NoAngle);
    SetLookTargetToRunning(ePosition);
    return true;
}
namespace {
// On the way from the ball to where it is wanted next.
Vec3 RelayPoint(const KXActionDefender& catcher, Vec3 vCatch) {
    struct Way {
        Vec3 vFrom;
        float fPart, fLeast;  // of the way from there to the ball; metres
    };
    const KXGameState& cState = *Single::GameState();
    const Vec3 vActor = catcher.Actor->GetPosition();
    const bool bDeep = vActor.z > vCatch.z || Distance(vActor, vCatch) < 1;
    const bool bRunner = cState.GetPlayerToLastBase(eBASE::BASE_1) != eEnterOrder::NONE ||
                         cState.GetPlayerToLastBase(eBASE::BASE_2) != eEnterOrder::NONE;
    const float fToThird = catcher.GetDefensePos() == eDefensePosition::FIELDER_RIGHT ? 0.6f : 0.4f;
    const auto Base = [](eBASE eBase) { return KXActionDefender::GetPosToBase(eBase); };
    const Way way =
        bDeep ? (bRunner ? Way{Base(eBASE::BASE_HOME), 0.7f, 44} : Way{KXHardKXT::GetPositionToMound(), 0.7f, 30})
              : (bRunner ? Way{Base(eBASE::BASE_3), fToThird, 14} : Way{Base(eBASE::BASE_2), 0.4f, 12});
    const float fDistance = std::max(Distance(way.vFrom, vCatch) * way.fPart, way.fLeast);
    return way.vFrom + KXMath::GetDirection(way.vFrom, vCatch) * fDistance;
}
}  // namespace
Vec3 KXActionDefender::GetPosToBroadCast() {
    const KXGameState& cState = *Single::GameState();
    if (IsNowMyThrowCatcher()) return m_pThrowInfo.m_vThrowCatchPos.Flat();
    eBASE eTarget = cState.GetGoalBaseOfFirster();
    if (cState.m_eBookingThrowBase > eBASE::BASE_RELAY) eTarget = cState.m_eBookingThrowBase;
    const Vec3 vBase = GetPosToBase(eTarget);
    if (vBase == m_pRelayInfo.m_vBroadCastBase) return m_pRelayInfo.m_vTargetPos;

    const KXActionDefender* pCatcher = Single::Engine()->GetActionToDefender(cState.GetCatchBallOfFirster());
    const Vec3 vCatch = cState.GetCatchPosOfFirster().Flat();
    const bool bPickOff = Single::Hard()->AICheckBase() != eBASE::BASE_NONE;
    if (!bPickOff && !pCatcher)  // nobody goes for the ball: the last point, or the base
        return m_pRelayInfo.m_vTargetPos == Vec3{} ? vBase : m_pRelayInfo.m_vTargetPos;
    const Vec3 vPos = bPickOff ? (vBase.Flat() + vCatch) * 0.5f : RelayPoint(*pCatcher, vCatch);
    m_pRelayInfo.m_vBroadCastBase = vBase;
    return m_pRelayInfo.m_vTargetPos = vPos;
}

// ---- between the dugout and the field

void KXActionDefender::SetAnimRunToEnter(Vec3 vStartPos, Vec3 vDestPos) {
    if (!EnterFrom(vStartPos, vDestPos)) return;
    const eDefensePosition eMine = GetDefensePos();
    const bool bWalks = eMine == eDefensePosition::PITCHER || eMine == eDefensePosition::CATCHER;
    SetAnimRunToPosition(bWalks ? Type::Walk : Type::Slow, AimRun::MovePos, vDestPos,
                         Single::HardValue()->v_StrikeCenter, 0, NoAngle);
}
void KXActionDefender::SetAnimRunToEndGame(Vec3 vStartPos, Vec3 vDestPos) {
    if (!EnterFrom(vStartPos, vDestPos)) return;
    eStateToDefender eState = GetStateToRunTypeOfEndGame();
    const eDefensePosition eMine = GetDefensePos();
    if (eMine == eDefensePosition::PITCHER || eMine == eDefensePosition::CATCHER) eState = Run_Walk;
    Type eType = Type::Slow;
    if (eState == Run_Walk || eState == Run_Win03) eType = Type::Walk;
    if (eState == Run_Lose01 || eState == Run_Lose02) eType = Type::SlowWalk;
    SetActionDataToRunOfPosition(eType, AimRun::MovePos, vDestPos, {}, 0);
    eFaceExpression eFace = eFaceExpression::Normal;
    {
        ShowDice scope;
        if (KXUtil::RandomTrue(0.5f))
            eFace = Single::GameState()->IsWinToAttacker() ? eFaceExpression::Cry : eFaceExpression::Smile;
    }
    if (Model()) Model()->SetFaceExpression(eFace);
    SetAnimRun(m_pRunInfo.m_fSpeed, eType, eState);
}
bool KXActionDefender::EnterFrom(Vec3 vStartPos, Vec3 vDestPos) {
    if (vDestPos == Vec3{}) {
        KXUtil::LogError("코드체크필수!! 구장에 입장하는데 목적지가 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return false;
    }
    if (IsInPoint(vDestPos, Arrived + 1)) return false;
    Actor->SetPosition(vStartPos);
    ToggleActor(GetDefensePos(), true);
    return true;
}
eStateToDefender KXActionDefender::GetStateToRunTypeOfEndGame() {
    static const std::vector<eStateToDefender> lost{Run_Slow, Run_Walk, Run_Lose01, Run_Lose02, Run_Lose03},
        won{Run_Slow, Run_Walk, Run_Win01, Run_Win02, Run_Win03}, drawn{Run_Slow, Run_Walk};
    const KXGameState& cState = *Single::GameState();
    return KXUtil::RandomN(cState.IsWinToAttacker() ? lost : cState.IsLoseToAttacker() ? won : drawn);
}
void KXActionDefender::SetAcionDataToPosition(Vec3 vDest) {
    vDest = vDest.Flat();
    if (vDest == Vec3{}) {
        KXUtil::LogError("코드체크필수!! 특정위치를 목적지로 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                         NameOf(GetDefensePos()));
        return;
    }
    if (IsInPoint(vDest, Arrived)) return;
    m_pRunInfo.Initialize();
    SetTargetPos(vDest);
    m_pRunInfo.m_vDirection = KXMath::GetDirectionZeroY(Actor->GetPosition(), vDest);
    Actor->SetPosition(vDest);
}
