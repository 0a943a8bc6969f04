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
template<class Test> KXActionDefender* FirstDefender(Test pTest) {  // from the pitcher on
    for (eDefensePosition ePosition : ValuesOf<eDefensePosition>()) {
        if (!KXHardKXT::IsFielderID(ePosition)) continue;
        KXActionDefender* pDefender = Single::Engine()->GetActionToDefender(ePosition);
        if (pDefender && pTest(*pDefender)) return pDefender;
    }
    return nullptr;
}
}  // namespace

bool KXActionDefender::CheckExceptionToBaseCover(eBASE eBase) {
    const KXGameState& cState = *Single::GameState();
    if (eBase == eBASE::BASE_NONE || m_bFakeCatch || cState.GetFakeCatchInfo(GetDefensePos()) || cState.Is3Out() ||
        IsHaveBall() || IsWaitToTrackingBall() || IsIdleForCatchBall() || IsInBase(eBase))
        return false;
    const KXActionDefender* pCatcher = Single::Engine()->GetActionToDefender(cState.GetCatchBallOfFirster());
    if (!pCatcher) return true;
    // Who can't be nearer to the base than the ball will be when it is caught stays where he is.
    const Vec3 vCatch = cState.GetCatchPosOfFirster(), vBase = GetPosToBase(eBase), vMine = Actor->GetPosition(true);
    const float fSeconds = static_cast<float>(pCatcher->GetTicToMove(vCatch)) / KXTimerKXT::TicsPerSecond;
    const Vec3 vThen =
        vMine + KXMath::GetDirectionZeroY(vMine, vBase) * (fSeconds * Info()->GetStatToRunSpeedOfDefender());
    return Distance(vThen, vBase) <= Distance(vCatch, vBase);
}
bool KXActionDefender::CheckAIToBaseCover(eBASE eBase) {
    if (!CheckExceptionToBaseCover(eBase)) return false;
    if (IsThrowBase(eBase)) return true;
    if (GetDefenderToInBase(eBase)) return false;
    if (KXActionDefender* pOther = GetDefenderToRunCoverBase(eBase)) {
        if (pOther->IsMyThrowCatcher() || pOther->GetTicToMove(eBase) < GetTicToMove(eBase)) return false;
        pOther->SetFlowActionToSlowStopRunAim();
    }
    Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    return true;
}
bool KXActionDefender::CheckAIToBaseBackUp(eBASE eBase) {
    KXGameState& cState = *Single::GameState();
    const eEnterOrder eMine = Info()->eOrderID;
    if (!CheckExceptionToBaseCover(eBase) || cState.GetBaseBackUp(eMine) != eBASE::BASE_NONE ||
        cState.IsFullBackUp(eBase))
        return false;
    cState.AddBaseBackUp(eBase, eMine);
    return true;
}
KXActionDefender* KXActionDefender::GetDefenderToInBase(eBASE eBase) {
    constexpr float OnBase = 1.5f;
    const Vec3 vBase = GetPosToBase(eBase);
    return FirstDefender([&](const KXActionDefender& d) { return d.IsInPoint(vBase, OnBase); });
}
KXActionDefender* KXActionDefender::GetDefenderToRunCoverBase(eBASE eBase) {
    return FirstDefender([&](const KXActionDefender& d) {
        if (d.m_pRunInfo.IsAimRun(AimRun::CatchToThrowBall))
            return d.GetInBase(d.m_pThrowInfo.m_vThrowCatchPos.Flat()) == eBase;
        return d.m_pRunInfo.IsAimRun(AimRun::CoverToBase) && d.m_pRunInfo.m_eTargetBase == eBase;
    });
}
bool KXActionDefender::IsMyThrowCatcher() const {
    return m_pThrowInfo.IsThrowCatcher(GetDefensePos()) &&
           (IsBallState(eBallState::Throw) || IsBallState(eBallState::Attach));
}

bool KXActionDefender::CheckAIToRelay() const {
    const KXGameState& cState = *Single::GameState();
    if (!Ball() || !Ball()->IsHitFlyBall() || !KXHardKXT::IsOutFieldDefender(cState.GetCatchBallOfFirster()))
        return false;
    const bool bRight = cState.GetCatchPosOfFirster().x >= 0;
    if (GetDefensePos() == eDefensePosition::BASE2) return bRight;
    return GetDefensePos() != eDefensePosition::SHORTSTOP || !bRight;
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
bool KXActionDefender::IsRundown(eBASE eBase) {
    const KXActionHitter* pRunner = Single::GameState()->GetActionToLineBase(eBase);
    return pRunner && pRunner->IsTurnLine();
}
