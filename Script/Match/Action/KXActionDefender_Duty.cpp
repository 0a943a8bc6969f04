// Who covers and backs up a base and who goes out as relay man while another fielder goes for the ball. Each asks for
// himself, tick by tick, while he stands without the ball.
#include "Script/Framework/KXMath.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using AimRun = eDefenderAimToRun;
using namespace FielderHelpers;

namespace {
template<class Test> KXActionDefender* FirstDefender(Test test) {  // from the pitcher on
    for (eDefensePosition position : ValuesOf<eDefensePosition>()) {
        if (!KXHardKXT::IsFielderID(position)) continue;
        KXActionDefender* defender = Single::Engine()->GetActionToDefender(position);
        if (defender && test(*defender)) return defender;
    }
    return nullptr;
}
}  // namespace

bool KXActionDefender::CheckExceptionToBaseCover(eBASE base) {
    const KXGameState& state = *Single::GameState();
    if (base == eBASE::BASE_NONE || m_bFakeCatch || state.GetFakeCatchInfo(GetDefensePos()) || state.Is3Out() ||
        IsHaveBall() || IsWaitToTrackingBall() || IsIdleForCatchBall() || IsInBase(base))
        return false;
    const KXActionDefender* fielder = Single::Engine()->GetActionToDefender(state.GetCatchBallOfFirster());
    if (!fielder) return true;
    // Who can't be nearer to the base than the ball will be when it is caught stays where he is.
    const Vec3 catchPos = state.GetCatchPosOfFirster(), basePos = GetPosToBase(base), ownPos = Actor->GetPosition(true);
    const float seconds = static_cast<float>(fielder->GetTicToMove(catchPos)) / KXTimerKXT::TicsPerSecond;
    const Vec3 reachedPos =
        ownPos + KXMath::GetDirectionZeroY(ownPos, basePos) * (seconds * Info()->GetStatToRunSpeedOfDefender());
    return Distance(reachedPos, basePos) <= Distance(catchPos, basePos);
}
bool KXActionDefender::CheckAIToBaseCover(eBASE base) {
    if (!CheckExceptionToBaseCover(base)) return false;
    if (IsThrowBase(base)) return true;
    if (GetDefenderToInBase(base)) return false;
    if (KXActionDefender* other = GetDefenderToRunCoverBase(base)) {
        if (other->IsMyThrowCatcher() || other->GetTicToMove(base) < GetTicToMove(base)) return false;
        other->SetFlowActionToSlowStopRunAim();
    }
    Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    return true;
}
bool KXActionDefender::CheckAIToBaseBackUp(eBASE base) {
    KXGameState& state = *Single::GameState();
    const eEnterOrder ownID = Info()->eOrderID;
    if (!CheckExceptionToBaseCover(base) || state.GetBaseBackUp(ownID) != eBASE::BASE_NONE || state.IsFullBackUp(base))
        return false;
    state.AddBaseBackUp(base, ownID);
    return true;
}
KXActionDefender* KXActionDefender::GetDefenderToInBase(eBASE base) {
    const Vec3 basePos = GetPosToBase(base);
    return FirstDefender([&](const KXActionDefender& d) { return d.IsInPoint(basePos, OnBase); });
}
KXActionDefender* KXActionDefender::GetDefenderToRunCoverBase(eBASE base) {
    return FirstDefender([&](const KXActionDefender& d) {
        if (d.m_pRunInfo.IsAimRun(AimRun::CatchToThrowBall))
            return d.GetInBase(d.m_pThrowInfo.m_vThrowCatchPos.Flat()) == base;
        return d.m_pRunInfo.IsAimRun(AimRun::CoverToBase) && d.m_pRunInfo.m_eTargetBase == base;
    });
}
bool KXActionDefender::IsMyThrowCatcher() const {
    return m_pThrowInfo.IsThrowCatcher(GetDefensePos()) &&
           (IsBallState(eBallState::Throw) || IsBallState(eBallState::Attach));
}

bool KXActionDefender::CheckAIToRelay() const {
    const KXGameState& state = *Single::GameState();
    if (!Ball() || !Ball()->IsHitFlyBall() || !KXHardKXT::IsOutFieldDefender(state.GetCatchBallOfFirster()))
        return false;
    const bool isRight = state.GetCatchPosOfFirster().x >= 0;
    if (GetDefensePos() == eDefensePosition::BASE2) return isRight;
    return GetDefensePos() != eDefensePosition::SHORTSTOP || !isRight;
}
bool KXActionDefender::IsRelaying() {
    if (!m_pRelayInfo.m_pTarget) return true;
    if (Ball() && (Ball()->IsStates({eBallState::HitToFly, eBallState::ErrorCatch, eBallState::Attach}) ||
                   !KXHardKXT::IsInGround(Ball()->GetPosition())))
        return true;
    if (IsHaveBall() || IsMyThrowCatcher() || IsIdleForCatchBall()) return true;
    m_pRelayInfo.Initialize();
    return false;
}
bool KXActionDefender::IsRundown(eBASE base) {
    const KXActionHitter* runner = Single::GameState()->GetActionToLineBase(base);
    return runner && runner->IsTurnLine();
}
