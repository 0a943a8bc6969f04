#include "Script/Match/Action/KXActionJudge.h"

#include "Script/Data/Rules/HardValueTable.h"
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
eBASE BaseOf(eJudge type) { return static_cast<eBASE>(static_cast<int>(type) + static_cast<int>(eBASE::BASE_HOME)); }
bool IsBoundLeft() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && ball->HitFlyInfo().DecisionBoundPos().x < 0;
}
eStateToJudge OneOf(eStateToJudge first, eStateToJudge second) {
    ShowDice scope;
    return KXUtil::RandomTrue(0.5f) ? first : second;
}
}  // namespace

std::span<const StateRow> KXActionJudge::States() const {
    using Self = KXActionJudge;
    static constexpr StateRow rows[] = {
#include "Script/Match/Action/States/Judge.inc"
    };
    return rows;
}

KXActionJudge::KXActionJudge(eJudge type, SceneObject* object) : m_eJudgeType(type), m_pObject(object) {
    m_pAnimation = object->Get<ClipPlayer>();
    Initialize();
    SetActionTable();
    KXAction::ChangeToState(static_cast<int>(Idle_Stand), 0);
}

void KXActionJudge::ChangeToState(eStateToJudge state) {
    eJudgeState = state;
    RemoveFlowAction();
    AddFlowAction([this, state](int) {
        KXAction::ChangeToState(static_cast<int>(state), 0);
        return true;
    });
}
bool KXActionJudge::IsStateToDecision() const {
    return eJudgeState <= Deadball || (eJudgeState >= Strike && eJudgeState <= WildPitch_R);
}

// ---- where he is, and what he looks at

void KXActionJudge::SetActive(bool shown) { m_pObject->SetActive(shown); }
void KXActionJudge::SetPosition(Vec3 pos) { m_pObject->place.SetPosition(pos); }
void KXActionJudge::SetRotation(Quat rotation) {
    m_pObject->place.SetRotation(Quat{0, rotation.y, 0, rotation.w}.Normalized());
}
void KXActionJudge::SetLook(Vec3 lookPos) {
    const Vec3 direction = (lookPos - GetPosition()).Flat();
    if (!(lookPos == Vec3{}) && !(direction == Vec3{})) SetRotation(Quat::Look(direction));
}
Vec3 KXActionJudge::BallInView() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return {};
    for (Vec3 pos : {ball->GetPosition(), ball->GetBeforePosition()})
        if (!(pos == Vec3{})) return pos;
    return ball->GetPositionToWorld();
}
void KXActionJudge::StandAtPost() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    const KXTeam* fielding = Single::Engine()->GetTeamToDefense();
    if (const DefensePosData* places = KXHardKXT::GetPositionToDefender(true, fielding->GetShift()))
        SetPosition(
            places->GetPositionToJudgePos(m_eJudgeType, hitter && hitter->GetDirectionToHand() == eDirection::Left));
    SetLook(KXHardKXT::GetPosToBase(eBASE::BASE_HOME));
}
void KXActionJudge::SetToggleToCamera() {
    const bool isHitterView = Single::Camera()->IsHitterView();
    if (m_eJudgeType == eJudge::Chief) SetActive(!isHitterView);
    if (m_eJudgeType == eJudge::Base2) SetActive(isHitterView);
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
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (IsChief())
        ChangeToState(pitcher && pitcher->m_pPitchInfo.m_eErrorDirection == eDirection::Left ? WildPitch_R
                                                                                             : WildPitch_L);
}
void KXActionJudge::SetAnimToRunOfDogout() {
    RemoveFlowAction();
    eJudgeState = RunToDugout;
    KXAction::ChangeToState(static_cast<int>(RunToDugout), 0);
}

// ---- a play

bool KXActionJudge::IsPlayAtBase() const {
    const eBASE base = BaseOf(m_eJudgeType);
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return false;
    if (ball->IsThrowBall(base)) return true;
    return ball->IsAttach() && ball->GetAttachActor() &&
           KXHardKXT::IsInBaseToPosition(base, ball->GetAttachActor()->GetPosition());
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
        const eBASE facedBase = m_eJudgeType != eJudge::Base2 ? BaseOf(m_eJudgeType)
                                : IsBoundLeft()               ? eBASE::BASE_1
                                                              : eBASE::BASE_3;
        SetLook(KXHardKXT::GetPosToBase(facedBase));
        ChangeToState(eStateToJudge::Run);
    }
}
void KXActionJudge::OnFixedUpdateToReadyIdle(int) { WatchPlay(); }
void KXActionJudge::OnFixedUpdateToStandIdle(int) { WatchPlay(); }
bool KXActionJudge::MoveToPosition(Vec3 goal, float speed) {
    if (speed == 0 || goal == Vec3{}) return false;
    Vec3 pos = GetPosition(), direction = GetRotation() * Axis::Forward;
    goal.y = pos.y;
    KXPhysicsKXT::GuidedMissile(pos, direction, goal, 2, speed, {}, m_eJudgeType != eJudge::Base2, true);
    const bool isThere = Distance(pos, goal) < ThereDistance;
    SetPosition(isThere ? goal : pos);
    if (!(direction.Flat() == Vec3{})) SetRotation(Quat::Look(direction.Flat()));
    return isThere;
}
void KXActionJudge::OnFixedUpdateToRun(int) {
    if (IsStateToDecision()) return;
    if (MoveToPosition(GetDistPosToOutPlay(), Single::HardValue()->f_JUG_MoveSpeed) || IsPlayAtBase())
        SetAnimToIdleOfReady();
}
void KXActionJudge::OnFixedUpdateToRunDugout(int) {
    if (MoveToPosition(Single::HardValue()->v_LeftDugout, WalkSpeed)) SetActive(false);
}
