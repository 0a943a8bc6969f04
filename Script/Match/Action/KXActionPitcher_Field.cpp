#include "Script/Data/Rules/HardValueTable.h"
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
bool IsChasing(eDefensePosition position) {
    const KXActionDefender* defender = Single::Engine()->GetActionToDefender(position);
    return defender && defender->m_pRunInfo.IsAimRun(eDefenderAimToRun::TrackingBall);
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
void KXActionPitcher::OnlyCalcCatchInfo(const HitInfo* hitInfo) {
    CalcCatchInfo(hitInfo, 0, {.fDistToLimit = OwnArea});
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
    const KXGameState* gameState = Single::GameState();
    const eBASE base = gameState->GetBaseBackUp(Info()->eOrderID);
    if (base == BASE_HOME) return !gameState->IsLineRunner(BASE_3);
    if (base < BASE_1) return false;
    return !gameState->IsLineRunner(KXHardKXT::GetPreviousBase(base)) && !gameState->IsLineRunner(base);
}
void KXActionPitcher::OnFixedUpdateToRun(int stateID) {
    KXActionDefender_PvPAI::OnFixedUpdateToRun(stateID);
    if (!m_bIsSelfAction || m_pRunInfo.IsAimRun(eDefenderAimToRun::CoverToBase)) return;
    const eBASE base = CheckAIToBaseBackUpBasic();
    if (!CheckExceptionToBaseCover(base)) return;
    Single::GameState()->DelBaseBackUp(Info()->eOrderID);
    SetAnimRunToBaseCover(base, {}, 0);
    SetLookBallToRunning();
}

bool KXActionPitcher::IsLookBack() const {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    return !m_bIsExcuteToLookBack && ball && ball->IsFlyBall() && !ball->IsInGroundToFirstBound();
}
void KXActionPitcher::SetAnimLookBack(eDirection direction) {
    m_bIsExcuteToLookBack = true;
    ChangeToState(direction == eDirection::Left ? eStateToPitcher::Lookback1B : eStateToPitcher::Lookback3B, 0.3f);
}
std::optional<Vec3> KXActionPitcher::ChoosePlaceBehindBase() {
    constexpr float Aside = 15;  // degrees off the centre line
    const KXGameState* gameState = Single::GameState();
    const CatchBallInfo* fakeCatch = gameState->GetFakeCatchInfo(eDefensePosition::PITCHER);
    if (m_bFisrtBackUpCheck || (fakeCatch && fakeCatch->m_bStop)) return {};
    m_bFisrtBackUpCheck = true;
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball || gameState->IsFlyCatchMan() || !KXHardKXT::IsOutFieldDefender(gameState->GetBoundCatchMan())) return {};
    const float angle = KXPhysicsKXT::GetAngleToPosition(ball->GetBoundPos(0), Axis::Forward, true);
    const HardValueTable& values = *Single::HardValue();
    const auto& places = angle > Aside    ? values.l_PitcherLeftBackUp
                         : angle < -Aside ? values.l_PitcherRightBackUp
                                          : values.l_PitcherCenterBackUp;
    const auto index = static_cast<size_t>(gameState->PitcherMainSafeToRunnerCount());
    return index < places.size() ? std::optional<Vec3>(places[index]) : std::nullopt;
}
void KXActionPitcher::OnFixedUpdateToIdleOfWithOutBall(int stateID) {
    KXActionDefender_PvPAI::OnFixedUpdateToIdleOfWithOutBall(stateID);
    if (m_iStateID != stateID || !m_bIsSelfAction || IsWaitToTrackingBall() || IsIdleForCatchBall()) return;
    KXGameState* gameState = Single::GameState();
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    const eEnterOrder ownID = Info()->eOrderID;
    if (IsLookBack()) return SetAnimLookBack(ball->GetBoundPos(0).x > 0 ? eDirection::Left : eDirection::Right);
    if (GetCoverBase() != BASE_NONE) return;
    if (CheckAIToDelBaseBackUp()) gameState->DelBaseBackUp(ownID);

    if (CheckAIToBaseCover(m_pTagRunInfo.m_eStartBase)) {
        SetAnimRunToBaseCover(m_pTagRunInfo.m_eStartBase, {}, 0);
        return SetLookBallToRunning();
    }
    for (eBASE base : {m_pTagRunInfo.m_eDestBase, CheckAIToBaseBackUpBasic(), CheckAIToBaseBackUpAdd()})
        CheckAIToBaseBackUp(base);
    const eBASE base = gameState->GetBaseBackUp(ownID);
    if (CheckAIToBaseCover(base)) {
        SetAnimRunToBaseCover(base, {}, 0);
    } else if (base != BASE_NONE) {
        if (CheckToEndRunAnimOfBaseBackUp()) return gameState->DelBaseBackUp(ownID);
        SetAnimRunToBaseBackUP(base);
    } else if (const std::optional<Vec3> place = ChoosePlaceBehindBase()) {
        SetAnimRunToPosition(eDefenderTypeToRun::Normal, eDefenderAimToRun::PitcherBackUp, *place, {}, 0, NoAngle);
    } else {
        if (!IsState(eStateToDefender::Idle_Stand1) && !IsState(eStateToDefender::Idle_Stand2))
            SetAnimIdle(eDefenderAimToWait::None);
        return SetLookToBall(stateID);
    }
    SetLookBallToRunning();
}
