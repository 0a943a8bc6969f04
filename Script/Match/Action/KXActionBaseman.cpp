#include "Script/Match/Action/KXActionBaseman.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"

using AimRun = eDefenderAimToRun;
using enum eBASE;

bool KXActionBaseman::GoToCover(eBASE eBase) {
    const bool bNeeded = CheckAIToBaseCover(eBase);
    if (bNeeded) CoverBase(eBase);
    return bNeeded;
}
void KXActionBaseman::CoverBase(eBASE eBase, Vec3 vArrivalLookPos) {
    SetAnimRunToBaseCover(eBase, vArrivalLookPos, 0);
    SetLookBallToRunning();
}
void KXActionBaseman::BackUpBase(eBASE eBase) {
    SetAnimRunToBaseBackUP(eBase);
    SetLookBallToRunning();
}
void KXActionBaseman::CoverOrBackUp(eBASE eCover, eBASE eBackUp) {
    if (GoToCover(eCover) || eBackUp == BASE_NONE) return;
    if (CheckToEndRunAnimOfBaseBackUp()) {
        Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    } else {
        BackUpBase(eBackUp);
    }
}
bool KXActionBaseman::MayLookAround(int iStateID) {
    return m_iStateID == iStateID && m_bIsSelfAction && !IsWaitToTrackingBall() && !IsIdleForCatchBall();
}
bool KXActionBaseman::GoToRelay() {
    if (!CheckAIToRelay()) return false;
    const eDefensePosition eCatcher = Single::GameState()->GetCatchBallOfFirster();
    const KXActor* pCatcher = Single::Engine()->GetActorToDefender(eCatcher);
    if (!SetAnimRunToRelay(pCatcher ? &pCatcher->m_tTransform : nullptr, eCatcher)) return false;
    Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    return true;
}

void KXActionBaseman::SetStealPlay() {
    KXActionDefender::SetStealPlay();
    if (const eBASE eBase = GetPlayBase(); eBase != BASE_NONE) CoverBase(eBase);
}
void KXActionBaseman::SetCheckPlay() {
    KXActionDefender::SetCheckPlay();
    if (const eBASE eBase = GetPlayBase(); eBase != BASE_NONE) CoverBase(eBase, KXHardKXT::GetPositionToMound());
}
void KXActionBaseman::SetPitchErrorPlay() {
    KXActionDefender::SetPitchErrorPlay();
    if (const eBASE eBase = GetPlayBase(); eBase != BASE_NONE) CoverBase(eBase);
}
void KXActionBaseman::OnFixedUpdateToIdleOfWithOutBall(int iStateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(iStateID);
    if (!MayLookAround(iStateID) || GoToRelay() || GetCoverBase() != BASE_NONE) return;
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    CheckAIToBaseBackUp(m_eBase);
    const bool bRundown = m_eBase == BASE_1 ? IsRundown(BASE_1) : IsRundown(BASE_2) || IsRundown(BASE_3);
    const eBASE eClaimed = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    CoverOrBackUp(bRundown ? eClaimed : m_eBase, bRundown ? eClaimed : BASE_NONE);
}

// ---- second base, which the second baseman and the short stop share

bool KXActionMiddleInfielder::HasClaim() const {
    return Single::GameState()->GetBaseBackUp(Info()->eOrderID) != BASE_NONE;
}
// Whether the other of the two leaves second base to this one.
bool KXActionMiddleInfielder::IsSecondMine() const {
    const KXActionDefender* pOther = Single::Engine()->GetActionToDefender(m_eNeighbour);
    if (!pOther) return true;
    const RunActionInfo& run = pOther->m_pRunInfo;
    const eBASE eGoal = GetInBase(run.m_vTargetPos);
    if (run.IsAimRun(AimRun::TrackingBall)) return true;
    if (run.IsAimRun(AimRun::CoverToBase) && eGoal == BASE_3 && m_eNeighbour == eDefensePosition::SHORTSTOP)
        return true;
    if (run.IsAimRun(AimRun::CoverToBase) && eGoal == BASE_2) return false;
    if (run.IsAimRun(AimRun::CatchToThrowBall) && GetInBase(pOther->m_pThrowInfo.m_vThrowCatchPos.Flat()) == BASE_2)
        return false;
    const int iOther = pOther->GetTicToMove(BASE_2), iMine = GetTicToMove(BASE_2);
    return iMine < iOther || (iMine == iOther && GetDefensePos() == eDefensePosition::BASE2);
}
bool KXActionMiddleInfielder::CheckAIToBaseBackUpOfBase2() {
    return HasClaim() || (IsSecondMine() && CheckAIToBaseBackUp(BASE_2));
}
bool KXActionMiddleInfielder::CheckAIToBaseBackUpOf2Or3() {
    const eBASE eSafe = Single::GameState()->GetBaseOfFirstSafe();
    return HasClaim() || CheckAIToBaseBackUp(eSafe == BASE_2 || eSafe == BASE_3 ? BASE_3 : BASE_2);
}
bool KXActionShortStop::CheckAIToBaseBackUpOfBase3() {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    const bool bWanted =
        pBall && pBall->IsHitFlyBall() && Single::GameState()->IsCatchBallToFirster(eDefensePosition::BASE3);
    return HasClaim() || (bWanted && CheckAIToBaseBackUp(BASE_3));
}
eBASE KXActionMiddleInfielder::GetPlayBase() {
    CheckAIToBaseBackUpOfBase2();
    const eBASE eClaimed = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    return CheckAIToBaseCover(eClaimed) ? eClaimed : BASE_NONE;
}
void KXActionMiddleInfielder::OnFixedUpdateToIdleOfWithOutBall(int iStateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(iStateID);
    if (!MayLookAround(iStateID) || !IsRelaying() || GoToRelay() || GetCoverBase() != BASE_NONE) return;
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    const bool bThird = CheckAIToBaseBackUpOfBase3(), bSecond = CheckAIToBaseBackUpOfBase2();
    CheckAIToBaseBackUpOf2Or3();
    const bool bRundown =
        IsRundown(BASE_1) || IsRundown(BASE_2) || (m_eNeighbour == eDefensePosition::BASE2 && IsRundown(BASE_3));
    const eBASE eClaimed = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    const eBASE eCover = bRundown ? eClaimed : BASE_2;
    if ((eCover == BASE_2 && !bSecond) || (eCover == BASE_3 && !bThird)) return;
    CoverOrBackUp(eCover, bRundown ? eClaimed : BASE_NONE);
}
