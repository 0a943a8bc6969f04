#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eBASE;

namespace {
constexpr float OwnArea = 9;  // metres: balls farther off are the others'
bool IsChasing(eDefensePosition ePosition) {
    const KXActionDefender* pDefender = Single::Engine()->GetActionToDefender(ePosition);
    return pDefender && pDefender->m_pRunInfo.IsAimRun(eDefenderAimToRun::TrackingBall);
}
}  // namespace

// ---- a play begins

void KXActionPitcher::SetStealPlay() {
    SetSelfAction(true);
    ToggleActor(eDefensePosition::PITCHER, true);
    if (!IsState(eStateToPitcher::Down)) SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionPitcher::SetCheckPlay() {
    SetSelfAction(true);
    ToggleActor(eDefensePosition::PITCHER, true);
}
void KXActionPitcher::SetPitchErrorPlay() {
    KXActionDefender_PvPAI::SetPitchErrorPlay();
    SetAnimRunToBaseCover(BASE_HOME, {}, 0);
    SetLookBallToRunning();
}
void KXActionPitcher::SetHitsDefendding() {
    SetSelfAction(!Single::GameStep()->IsHomerunStep(false));
    ToggleActor(eDefensePosition::PITCHER, true);
    SetAnimIdle(eDefenderAimToWait::NotAnimaiton);
    CalcCatchInfo({.fDistToLimit = OwnArea});
    CalcCatchError();
}
void KXActionPitcher::OnlyCalcCatchInfo(const HitInfo* pHitInfo) {
    CalcCatchInfo(pHitInfo, 0, {.fDistToLimit = OwnArea});
}

// ---- where he helps

eBASE KXActionPitcher::CheckAIToBaseBackUpBasic() const {
    if (Single::GameState()->GetFakeCatchInfo(eDefensePosition::PITCHER) || m_bFakeCatch) return BASE_NONE;
    return IsChasing(eDefensePosition::BASE1) ? BASE_1 : IsChasing(eDefensePosition::CATCHER) ? BASE_HOME : BASE_NONE;
}
eBASE KXActionPitcher::CheckAIToBaseBackUpAdd() const {
    if (Single::GameState()->GetBaseBackUp(Info()->eOrderID) != BASE_NONE) return BASE_NONE;
    return IsRundown(BASE_3) ? BASE_HOME : IsRundown(BASE_1) ? BASE_1 : BASE_NONE;
}
bool KXActionPitcher::CheckAIToDelBaseBackUp() const {
    const KXGameState* pState = Single::GameState();
    const eBASE eBase = pState->GetBaseBackUp(Info()->eOrderID);
    if (eBase == BASE_HOME) return !pState->IsLineRunner(BASE_3);
    if (eBase < BASE_1) return false;
    return !pState->IsLineRunner(KXHardKXT::GetPreviousBase(eBase)) && !pState->IsLineRunner(eBase);
}
void KXActionPitcher::OnFixedUpdateToRun(int iStateID) {
    KXActionDefender_PvPAI::OnFixedUpdateToRun(iStateID);
    if (!m_bIsSelfAction || m_pRunInfo.IsAimRun(eDefenderAimToRun::CoverToBase)) return;
    const eBASE eBase = CheckAIToBaseBackUpBasic();
    if (!CheckExceptionToBaseCover(eBase)) return;
    Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    SetAnimRunToBaseCover(eBase, {}, 0);
    SetLookBallToRunning();
}

bool KXActionPitcher::IsLookBack() const {
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    return !m_bIsExcuteToLookBack && pBall && pBall->IsFlyBall() && !pBall->IsInGroundToFirstBound();
}
void KXActionPitcher::SetAnimLookBack(eDirection eDir) {
    m_bIsExcuteToLookBack = true;
    ChangeToState(eDir == eDirection::Left ? eStateToPitcher::Lookback1B : eStateToPitcher::Lookback3B, 0.3f);
}
std::optional<Vec3> KXActionPitcher::ChoosePlaceBehindBase() {
    constexpr float Aside = 15;  // degrees off the centre line
    const KXGameState* pState = Single::GameState();
    const CatchBallInfo* pFake = pState->GetFakeCatchInfo(eDefensePosition::PITCHER);
    if (m_bFisrtBackUpCheck || (pFake && pFake->m_bStop)) return {};
    m_bFisrtBackUpCheck = true;
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pBall || pState->IsFlyCatchMan() || !KXHardKXT::IsOutFieldDefender(pState->GetBoundCatchMan())) return {};
    const float fAngle = KXPhysicsKXT::GetAngleToPosition(pBall->GetBoundPos(0), Axis::Forward, true);
    const HardValueTable& value = *Single::HardValue();
    const auto& listPlace = fAngle > Aside    ? value.l_PitcherLeftBackUp
                            : fAngle < -Aside ? value.l_PitcherRightBackUp
                                              : value.l_PitcherCenterBackUp;
    const auto index = static_cast<size_t>(pState->PitcherMainSafeToRunnerCount());
    return index < listPlace.size() ? std::optional<Vec3>(listPlace[index]) : std::nullopt;
}
void KXActionPitcher::OnFixedUpdateToIdleOfWithOutBall(int iStateID) {
    KXActionDefender_PvPAI::OnFixedUpdateToIdleOfWithOutBall(iStateID);
    if (m_iStateID != iStateID || !m_bIsSelfAction || IsWaitToTrackingBall() || IsIdleForCatchBall()) return;
    KXGameState* pState = Single::GameState();
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    const eEnterOrder eMe = Info()->eOrderID;
    if (IsLookBack()) return SetAnimLookBack(pBall->GetBoundPos(0).x > 0 ? eDirection::Left : eDirection::Right);
    if (GetCoverBase() != BASE_NONE) return;
    if (CheckAIToDelBaseBackUp()) pState->DelBaseBackUp(eMe);

    if (CheckAIToBaseCover(m_pTagRunInfo.m_eStartBase)) {
        SetAnimRunToBaseCover(m_pTagRunInfo.m_eStartBase, {}, 0);
        return SetLookBallToRunning();
    }
    for (eBASE eBase : {m_pTagRunInfo.m_eDestBase, CheckAIToBaseBackUpBasic(), CheckAIToBaseBackUpAdd()})
        CheckAIToBaseBackUp(eBase);
    const eBASE eBase = pState->GetBaseBackUp(eMe);
    if (CheckAIToBaseCover(eBase)) {
        SetAnimRunToBaseCover(eBase, {}, 0);
    } else if (eBase != BASE_NONE) {
        if (CheckToEndRunAnimOfBaseBackUp()) return pState->DelBaseBackUp(eMe);
        SetAnimRunToBaseBackUP(eBase);
    } else if (const std::optional<Vec3> vPlace = ChoosePlaceBehindBase()) {
        SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::PitcherBackUp, *vPlace, {}, 0, NoAngle);
    } else {
        if (!IsState(eStateToDefender::Idle_Stand1) && !IsState(eStateToDefender::Idle_Stand2))
            SetAnimIdle(eDefenderAimToWait::None);
        return SetLookToBall(iStateID);
    }
    SetLookBallToRunning();
}
