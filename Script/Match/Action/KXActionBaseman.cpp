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

bool KXActionBaseman::GoToCover(eBASE base) {
    const bool needed = CheckAIToBaseCover(base);
    if (needed) CoverBase(base);
    return needed;
}
void KXActionBaseman::CoverBase(eBASE base, Vec3 arrivalLookPos) {
    SetAnimRunToBaseCover(base, arrivalLookPos, 0);
    SetLookBallToRunning();
}
void KXActionBaseman::BackUpBase(eBASE base) {
    SetAnimRunToBaseBackUP(base);
    SetLookBallToRunning();
}
void KXActionBaseman::CoverOrBackUp(eBASE coverBase, eBASE backUpBase) {
    if (GoToCover(coverBase) || backUpBase == BASE_NONE) return;
    if (CheckToEndRunAnimOfBaseBackUp()) {
        Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    } else {
        BackUpBase(backUpBase);
    }
}
bool KXActionBaseman::MayLookAround(int stateID) {
    return m_iStateID == stateID && m_bIsSelfAction && !IsWaitToTrackingBall() && !IsIdleForCatchBall();
}
bool KXActionBaseman::GoToRelay() {
    if (!CheckAIToRelay()) return false;
    const eDefensePosition fielderPosition = Single::GameState()->GetCatchBallOfFirster();
    const KXActor* fielder = Single::Engine()->GetActorToDefender(fielderPosition);
    if (!SetAnimRunToRelay(fielder ? &fielder->m_tTransform : nullptr, fielderPosition)) return false;
    Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    return true;
}

void KXActionBaseman::SetStealPlay() {
    KXActionDefender::SetStealPlay();
    if (const eBASE base = GetPlayBase(); base != BASE_NONE) CoverBase(base);
}
void KXActionBaseman::SetCheckPlay() {
    KXActionDefender::SetCheckPlay();
    if (const eBASE base = GetPlayBase(); base != BASE_NONE) CoverBase(base, KXHardKXT::GetPositionToMound());
}
void KXActionBaseman::SetPitchErrorPlay() {
    KXActionDefender::SetPitchErrorPlay();
    if (const eBASE base = GetPlayBase(); base != BASE_NONE) CoverBase(base);
}
void KXActionBaseman::OnFixedUpdateToIdleOfWithOutBall(int stateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(stateID);
    if (!MayLookAround(stateID) || GoToRelay() || GetCoverBase() != BASE_NONE) return;
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    CheckAIToBaseBackUp(m_eBase);
    const bool isRundown = m_eBase == BASE_1 ? IsRundown(BASE_1) : IsRundown(BASE_2) || IsRundown(BASE_3);
    const eBASE claimedBase = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    CoverOrBackUp(isRundown ? claimedBase : m_eBase, isRundown ? claimedBase : BASE_NONE);
}

// ---- second base, which the second baseman and the short stop share

bool KXActionMiddleInfielder::HasClaim() const {
    return Single::GameState()->GetBaseBackUp(Info()->eOrderID) != BASE_NONE;
}
// Whether the other of the two leaves second base to this one.
bool KXActionMiddleInfielder::IsSecondMine() const {
    const KXActionDefender* other = Single::Engine()->GetActionToDefender(m_eNeighbour);
    if (!other) return true;
    const RunActionInfo& run = other->m_pRunInfo;
    const eBASE goal = GetInBase(run.m_vTargetPos);
    if (run.IsAimRun(AimRun::TrackingBall)) return true;
    if (run.IsAimRun(AimRun::CoverToBase) && goal == BASE_3 && m_eNeighbour == eDefensePosition::SHORTSTOP) return true;
    if (run.IsAimRun(AimRun::CoverToBase) && goal == BASE_2) return false;
    if (run.IsAimRun(AimRun::CatchToThrowBall) && GetInBase(other->m_pThrowInfo.m_vThrowCatchPos.Flat()) == BASE_2)
        return false;
    const int otherTics = other->GetTicToMove(BASE_2), ownTics = GetTicToMove(BASE_2);
    return ownTics < otherTics || (ownTics == otherTics && GetDefensePos() == eDefensePosition::BASE2);
}
bool KXActionMiddleInfielder::CheckAIToBaseBackUpOfBase2() {
    return HasClaim() || (IsSecondMine() && CheckAIToBaseBackUp(BASE_2));
}
bool KXActionMiddleInfielder::CheckAIToBaseBackUpOf2Or3() {
    const eBASE safeBase = Single::GameState()->GetBaseOfFirstSafe();
    return HasClaim() || CheckAIToBaseBackUp(safeBase == BASE_2 || safeBase == BASE_3 ? BASE_3 : BASE_2);
}
bool KXActionShortStop::CheckAIToBaseBackUpOfBase3() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    const bool wanted =
        ball && ball->IsHitFlyBall() && Single::GameState()->IsCatchBallToFirster(eDefensePosition::BASE3);
    return HasClaim() || (wanted && CheckAIToBaseBackUp(BASE_3));
}
eBASE KXActionMiddleInfielder::GetPlayBase() {
    CheckAIToBaseBackUpOfBase2();
    const eBASE claimedBase = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    return CheckAIToBaseCover(claimedBase) ? claimedBase : BASE_NONE;
}
void KXActionMiddleInfielder::OnFixedUpdateToIdleOfWithOutBall(int stateID) {
    KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(stateID);
    if (!MayLookAround(stateID) || !IsRelaying() || GoToRelay() || GetCoverBase() != BASE_NONE) return;
    if (GoToCover(m_pTagRunInfo.m_eStartBase)) return;
    CheckAIToBaseBackUp(m_pTagRunInfo.m_eDestBase);
    const bool backsUpThird = CheckAIToBaseBackUpOfBase3(), backsUpSecond = CheckAIToBaseBackUpOfBase2();
    CheckAIToBaseBackUpOf2Or3();
    const bool isRundown =
        IsRundown(BASE_1) || IsRundown(BASE_2) || (m_eNeighbour == eDefensePosition::BASE2 && IsRundown(BASE_3));
    const eBASE claimedBase = Single::GameState()->GetBaseBackUp(Info()->eOrderID);
    const eBASE coverBase = isRundown ? claimedBase : BASE_2;
    if ((coverBase == BASE_2 && !backsUpSecond) || (coverBase == BASE_3 && !backsUpThird)) return;
    CoverOrBackUp(coverBase, isRundown ? claimedBase : BASE_NONE);
}
