#include "Script/Match/Action/KXActionJudge.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"

using enum eStateToJudge;

namespace {
constexpr float ThereDistance = 0.1f;  // metres
constexpr float WalkSpeed = 1.5f;
eBASE BaseOf(eJudge eType) { return static_cast<eBASE>(static_cast<int>(eType) + static_cast<int>(eBASE::BASE_HOME)); }
bool IsBoundLeft() {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    return pBall && pBall->HitFlyInfo().DecisionBoundPos().x < 0;
}
eStateToJudge OneOf(eStateToJudge eFirst, eStateToJudge eSecond) {
    ShowDice scope;
    return KXUtil::RandomTrue(0.5f) ? eFirst : eSecond;
}
}  // namespace

std::span<const StateRow> KXActionJudge::States() const {
    using Self = KXActionJudge;
    static constexpr StateRow rows[] = {
#include "Script/Match/Action/States/Judge.inc"
    };
    return rows;
}

KXActionJudge::KXActionJudge(eJudge eType, SceneObject* pObject) : m_eJudgeType(eType), m_pObject(pObject) {
    m_pAnimation = pObject->Get<ClipPlayer>();
    Initialize();
    SetActionTable();
    KXAction::ChangeToState(static_cast<int>(Idle_Stand), 0);
}

void KXActionJudge::ChangeToState(eStateToJudge eState) {
    eJudgeState = eState;
    RemoveFlowAction();
    AddFlowAction([this, eState](int) {
        KXAction::ChangeToState(static_cast<int>(eState), 0);
        return true;
    });
}
bool KXActionJudge::IsStateToDecision() const {
    return eJudgeState <= Deadball || (eJudgeState >= Strike && eJudgeState <= WildPitch_R);
}

// ---- where he is, and what he looks at

void KXActionJudge::SetActive(bool bToggle) { m_pObject->SetActive(bToggle); }
void KXActionJudge::SetPosition(Vec3 vPos) { m_pObject->place.SetPosition(vPos); }
void KXActionJudge::SetRotation(Quat qRotation) {
    m_pObject->place.SetRotation(Quat{0, qRotation.y, 0, qRotation.w}.Normalized());
}
void KXActionJudge::SetLook(Vec3 vLookPos) {
    const Vec3 vDirection = (vLookPos - GetPosition()).Flat();
    if (!(vLookPos == Vec3{}) && !(vDirection == Vec3{})) SetRotation(Quat::Look(vDirection));
}
Vec3 KXActionJudge::BallInView() {
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pBall) return {};
    for (Vec3 vPos : {pBall->GetPosition(), pBall->GetBeforePosition()})
        if (!(vPos == Vec3{})) return vPos;
    return pBall->GetPositionToWorld();
}
void KXActionJudge::StandAtPost() {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter(false);
    const KXTeam* pFielding = Single::Engine()->GetTeamToDefense();
    if (const DefensePosData* pPlaces = KXHardKXT::GetPositionToDefender(true, pFielding->GetShift()))
        SetPosition(
            pPlaces->GetPositionToJudgePos(m_eJudgeType, pHitter && pHitter->GetDirectionToHand() == eDirection::Left));
    SetLook(KXHardKXT::GetPosToBase(eBASE::BASE_HOME));
}
void KXActionJudge::SetToggleToCamera() {
    const bool bHitterView = Single::Camera()->IsHitterView();
    if (m_eJudgeType == eJudge::Chief) SetActive(!bHitterView);
    if (m_eJudgeType == eJudge::Base2) SetActive(bHitterView);
}

// ---- stances

void KXActionJudge::SetAnimToEnter() {
    StandAtPost();
    SetActive(true);
    SetAnimToIdleOfLookAround();
}
void KXActionJudge::SetAnimToIdleOfBasicPos() {
    StandAtPost();
    m_bIsMoveAI = false;
    SetAnimToIdleOfReady();
}
void KXActionJudge::SetAnimToIdleOfReady() {
    if (!IsStateToReady()) ChangeToState(IsStateToStand() ? StandToReady : Idle_Ready);
}
void KXActionJudge::SetAnimToIdleOfStand() {
    if (!IsStateToStand()) ChangeToState(IsStateToReady() ? ReadyToStand : Idle_Stand);
}

// ---- calls

void KXActionJudge::SetAnimToOut() { ChangeToState(OneOf(BaseOutNormal, BaseOutOver)); }
void KXActionJudge::SetAnimToSafe() { ChangeToState(OneOf(BaseSafeNormal, BaseSafeOver)); }
void KXActionJudge::SetAnimToStrike() {
    if (IsChief()) ChangeToState(Strike);
}
void KXActionJudge::SetAnimToStrikeOut() {
    if (IsChief()) ChangeToState(OneOf(StrikeOut1, StrikeOut2));
}
void KXActionJudge::SetAnimToDeadBall() {
    if (IsChief()) ChangeToState(Deadball);
}
void KXActionJudge::SetAnimToError() {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    if (IsChief())
        ChangeToState(pPitcher && pPitcher->m_pPitchInfo.m_eErrorDirection == eDirection::Left ? WildPitch_R
                                                                                               : WildPitch_L);
}
void KXActionJudge::SetAnimToRunOfDogout() {
    RemoveFlowAction();
    eJudgeState = RunToDugout;
    KXAction::ChangeToState(static_cast<int>(RunToDugout), 0);
}

// ---- a play

bool KXActionJudge::IsPlayAtBase() const {
    const eBASE eBase = BaseOf(m_eJudgeType);
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!pBall) return false;
    if (pBall->IsThrowBall(eBase)) return true;
    return pBall->IsAttach() && pBall->GetAttachActor() &&
           KXHardKXT::IsInBaseToPosition(eBase, pBall->GetAttachActor()->GetPosition());
}
Vec3 KXActionJudge::GetDistPosToOutPlay() const {
    const HardValueTable& value = *Single::HardValue();
    switch (m_eJudgeType) {
    case eJudge::Chief: return value.v_JUG_ChiefMovePos;
    case eJudge::Base1: return value.v_JUG_Base1MovePos;
    case eJudge::Base2: return IsBoundLeft() ? value.v_JUG_Base2MovePos_1 : value.v_JUG_Base2MovePos_3;
    case eJudge::Base3: return value.v_JUG_Base3MovePos;
    }
    return {};
}
void KXActionJudge::WatchPlay() {
    if (IsStateToDecision()) return;
    SetLook(BallInView());
    if (!m_bIsMoveAI) return;
    if (IsPlayAtBase()) {
        SetAnimToIdleOfReady();
    } else if (Distance(GetPosition(), GetDistPosToOutPlay()) > ThereDistance) {
        const eBASE eFaced = m_eJudgeType != eJudge::Base2 ? BaseOf(m_eJudgeType)
                             : IsBoundLeft()               ? eBASE::BASE_1
                                                           : eBASE::BASE_3;
        SetLook(KXHardKXT::GetPosToBase(eFaced));
        ChangeToState(eStateToJudge::Run);
    }
}
void KXActionJudge::OnFixedUpdateToReadyIdle(int) { WatchPlay(); }
void KXActionJudge::OnFixedUpdateToStandIdle(int) { WatchPlay(); }
bool KXActionJudge::MoveToPosition(Vec3 vDistPos, float fSpeed) {
    if (fSpeed == 0 || vDistPos == Vec3{}) return false;
    Vec3 vPos = GetPosition(), vDirection = GetRotation() * Axis::Forward;
    vDistPos.y = vPos.y;
    KXPhysicsKXT::GuidedMissile(vPos, vDirection, vDistPos, 2, fSpeed, {}, m_eJudgeType != eJudge::Base2, true);
    const bool bThere = Distance(vPos, vDistPos) < ThereDistance;
    SetPosition(bThere ? vDistPos : vPos);
    if (!(vDirection.Flat() == Vec3{})) SetRotation(Quat::Look(vDirection.Flat()));
    return bThere;
}
void KXActionJudge::OnFixedUpdateToRun(int) {
    if (IsStateToDecision()) return;
    if (MoveToPosition(GetDistPosToOutPlay(), Single::HardValue()->f_JUG_MoveSpeed) || IsPlayAtBase())
        SetAnimToIdleOfReady();
}
void KXActionJudge::OnFixedUpdateToRunDugout(int) {
    if (MoveToPosition(Single::HardValue()->v_LeftDugout, WalkSpeed)) SetActive(false);
}
