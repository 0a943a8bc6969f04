#include "Script/Match/Action/KXActionDefender.h"

#include "Script/Data/Options/KXVibrateKXT.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/DefenderShow.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Action/States/DefenderSets.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"

using enum eStateToDefender;
using namespace FielderHelpers;

namespace {
eStateToDefender OneOf(eStateToDefender first, int count) {  // it or one of those that follow
    return static_cast<eStateToDefender>(static_cast<int>(first) + KXUtil::RandomRange(0, count - 1));
}
}  // namespace

KXActionDefender::KXActionDefender() = default;
KXActionDefender::~KXActionDefender() = default;

// ---- states

std::span<const StateRow> KXActionDefender::States() const {
    using Self = KXActionDefender;
    static constexpr StateRow rows[] = {
#include "Script/Match/Action/States/Defender.inc"
    };
    return rows;
}
void KXActionDefender::SetActionTable() {
    KXAction::SetActionTable();
    m_OnFixedCommon = static_cast<StateFixedCommonDelegate>(&KXActionDefender::OnFxiedUpdateToCommon);
    SetActionTableToOverride();
}

void KXActionDefender::ChangeToState(eStateToDefender state, float fadeValue) {
    if (m_fAnimFadeValue != 0) fadeValue = std::exchange(m_fAnimFadeValue, 0.0f);
    if (KXSkill* skill = Info()->GetSkillObject()) state = skill->ExchangeActionBySkill(Info(), state);
    if (GetStateInfo(static_cast<int>(state)) && !IsState(state)) Actor->m_vNextPos = Actor->GetPosition();
    KXAction::ChangeToState(static_cast<int>(state), fadeValue);
}
eStateToDefender KXActionDefender::GetNowState() const {
    const bool isFielderState = m_iStateID >= 0 && m_iStateID <= static_cast<int>(MaxDefenderState);
    return isFielderState ? static_cast<eStateToDefender>(m_iStateID) : Idle_Stand1;
}
bool KXActionDefender::IsStateToImmediatelyMotion() const {
    return DefenderSets::StateToImmediatelyMotion.Has(m_iStateID);
}
bool KXActionDefender::IsStateToRun() const { return DefenderSets::StateToRun.Has(m_iStateID); }
bool KXActionDefender::IsStateToIdle() const { return DefenderSets::StateToIdle.Has(m_iStateID); }
bool KXActionDefender::IsLeftHand() const { return Info()->IsThrowingLeft(); }
bool KXActionDefender::IsRightHand() const { return Info()->eThrowingHand() == eDirection::Right; }
eDefensePosition KXActionDefender::GetDefensePos() const { return Info()->eDefensePos; }
void KXActionDefender::ChangeThrowingDirection(eDirection direction) {
    if (Info()->eThrowingHand() != direction) Info()->OwnCard().ThrowingHand = direction;
}

// ---- a play

void KXActionDefender::SetStealPlay() {
    SetSelfAction(true);
    ToggleActor(GetDefensePos(), true);
    SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionDefender::SetCheckPlay() { KXActionDefender::SetStealPlay(); }
void KXActionDefender::SetPitchErrorPlay() {
    SetSelfAction(true);
    ToggleActor(GetDefensePos(), true);
    CalcCatchInfo({});
}
void KXActionDefender::SetHitsDefendding() {
    SetSelfAction(true);
    ToggleActor(GetDefensePos(), true);
    SetAnimIdle(eDefenderAimToWait::Defend);
    CalcCatchInfo({});
    CalcCatchError();
    m_bCathchingAction = false;
    m_pCatchActionInfo.m_bHardCatchCheck = IsHardCatchBall();
}
void KXActionDefender::SetHitsDefendding_To_SimulBall() { CalcCatchInfo_To_SimulBall(); }
void KXActionDefender::SetHitsErrorPlay() {
    CalcCatchInfo({.bFumbled = true});
    m_bFakeCatch = false;
}
void KXActionDefender::SetStopDefendding() {
    InitDefenderValue();
    SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionDefender::SetStopDefenddingToNoIdle() { InitDefenderValue(); }
void KXActionDefender::SetHitsDefendding_AIPvP() {
    SetSelfAction(true);
    ToggleActor(GetDefensePos(), true);
    SetAnimIdle(eDefenderAimToWait::None);
    CalcCatchInfo({});
}
void KXActionDefender::SetHitsDefendding_PvP(OrderedMap<int64_t, std::vector<std::optional<bool>>>& catchNotes) {
    SetHitsDefendding();
    using eNotCatch = CatchActionInfo::eNotCatch;
    const CatchActionInfo& info = m_pCatchActionInfo;
    catchNotes.Set(Info()->PlayerSeq, {info.m_bHardCatchCheck, info.m_eNotCatch == eNotCatch::Error,
                                       info.m_eNotCatch == eNotCatch::DelayCatch});
}

void KXActionDefender::InitDefenderValue() {
    m_bIsSelfAction = false;
    m_eActionState = eDefenderActionState::IdleToWithOutBall;
    m_pCatchActionInfo.Initialize();
    m_pIdleInfo.Initialize();
    m_pRunInfo.Initialize();
    m_pThrowInfo.Initialize();
    m_pBackUpInfo.Initialize();
    m_pRelayInfo.Initialize();
    m_pTagRunInfo.Initialize();
    m_pBaseTagInfo.Initialize();
    RemoveFlowAction();
    m_lstActivatedSkill.clear();
    Info()->SkillRecordInfo.nSkillStateValue = -1;
    Info()->SkillRecordInfo.listSkillStateBuffValue.clear();
    m_bOneCheckEffect = m_bRunControll = true;
    m_bThrowAction = m_bFakeCatch = m_bIdleFlyOut = false;
    m_fThrowSpeed = m_fThrowControll = 1;
    m_cbeforeChangeCatcherInfo = nullptr;
    m_iThrowDelayTic = Info()->m_pTeamInfo ? Info()->m_pTeamInfo->GetThrowDelayTic() : 0;
    m_eStandTagTargetPlayer = eEnterOrder::NONE;
}

void KXActionDefender::StopMove() {
    if (Ball() && Ball()->AttachInfo().IsCatchActor(GetDefensePos())) return;
    const bool isPlay = Single::GameStep()->IsCurrentStep({eGameStep::HitsPlay, eGameStep::FoulPlay});
    ChangeToState(OneOf(isPlay ? Idle_Stand1 : Idle_Defence1, 2), 0.2f);
}

void KXActionDefender::OnCtrlEventToEnterFromDougOut() {
    if (KXTeam* team = DefenseTeam())
        SetAnimRunToEnter(team->GetPosToDougOut(), team->GetPosToBasicDefender(GetDefensePos()));
}

// ---- waiting

void KXActionDefender::SetAnimIdle(eDefenderAimToWait aim) {
    using enum eDefenderAimToWait;
    if (aim != TagTouch) m_pRunInfo.Initialize();
    m_pIdleInfo.m_eAimWait = aim;
    if (Model()) Model()->SetFaceExpression(eFaceExpression::Normal);
    switch (aim) {
    case CatcherStand: GetAnimIdleToCatcher(); break;
    case NotAnimaiton: SetNotAnimIdleToStand(); break;
    case Stand:
    case CatchToHitBall: SetAnimIdleToStand(); break;
    case Defend: SetAnimIdleToDefense(); break;
    case Stretch: GetAnimIdleToStretch(); break;
    case CatchToThrowBall: SetAnimIdleToRelayStand(); break;
    case CatchedBall: SetAnimIdleToStandOfWithBall(); break;
    case CatchedBall_NotHoldThrow: SetAnimIdleToStandOfWithBall_NotHoldType(); break;
    case PvPCatchedBall: SetAnimIdleToStandOfWithBallPvP(); break;
    case TagTouch: GetAnimIdleToTagToch(); break;
    case PlayerChange_Stretch: GetAnimIdleToPlayerChange(); break;
    case AfterError: SetAnimIdleToStandOfAfterError(); break;
    default: GetAnimIdleToDefault(); break;
    }
}
void KXActionDefender::GetAnimIdleToDefault() { IsHaveBall() ? SetAnimIdleToStandOfWithBall() : SetAnimIdleToStand(); }
void KXActionDefender::SetAnimIdleToStand() {
    if (!IsState(Idle_Defence1) && !IsState(Idle_Defence2) && IsMyCatchFlyBall()) {
        ChangeToState(Idle_Fly_Catch, 0.2f);
    } else {
        GetAnimIdleToCatcher();
    }
}
void KXActionDefender::GetAnimIdleToCatcher() {
    if (IsState(Idle_Defence1) || IsState(Idle_Defence2)) {
        ChangeToState(Idle_DefenceToStand, 0);
    } else {
        ChangeToState(Info()->Health <= 0 ? Idle_Defence_Tired : OneOf(Idle_Stand1, 2), 0.2f);
    }
}
void KXActionDefender::SetNotAnimIdleToStand() { ChangeToState(Idle_Stand_Ani_Pass, 0); }
void KXActionDefender::SetAnimIdleToDefense() {
    const bool stands = IsState(Idle_Stand1) || IsState(Idle_Stand2);
    ChangeToState(stands ? Idle_StandToDefence : OneOf(Idle_Defence1, 2), 0);
}
void KXActionDefender::GetAnimIdleToStretch() {
    const int choice = KXUtil::RandomRange(0, 3);
    choice == 0 ? SetAnimIdleToStand()
                : ChangeToState(static_cast<eStateToDefender>(static_cast<int>(Idle_Clean) + choice - 1), 0);
}
void KXActionDefender::SetAnimIdleToRelayStand() {
    ChangeToState(IsInAllBase() ? Idel_BaseWait : Idle_RelayWait, 0.2f);
}
void KXActionDefender::StandWithBall(float fadeValue) {
    if (Motion hold = GetAnimThrowToHold()) {
        ChangeToState(*hold, 0);
        return;
    }
    Actor->SetPosition(Actor->GetPosition());
    ChangeToState(Idle_StandOfWithBall, fadeValue);
    KeepShadowOnGround();
}
void KXActionDefender::SetAnimIdleToStandOfWithBall() { StandWithBall(0); }
void KXActionDefender::SetAnimIdleToStandOfWithBall_NotHoldType() {
    ChangeToState(Idle_StandOfWithBall_NotHoldThrow, 0.2f);
}
void KXActionDefender::SetAnimIdleToStandOfWithBallPvP() { StandWithBall(0.2f); }
void KXActionDefender::GetAnimIdleToTagToch() {
    const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(m_pTagRunInfo.m_eTagRunTarget);
    ChangeToState(runner && runner->IsStateToSliding() ? TagTouch_Down : TagTouch_Mid, 0.2f);
}
void KXActionDefender::GetAnimIdleToPlayerChange() { ChangeToState(OneOf(Idle_PlayerChangeIdle_1, 2), 0.2f); }
void KXActionDefender::SetAnimIdleToStandOfAfterError() { ChangeToState(Fielder_Error_Idle, 0); }

bool KXActionDefender::FlowActionToIdle(int) {
    m_fAnimFadeValue = 0.5f;
    SetAnimIdle(eDefenderAimToWait::None);
    SetLookToBase(eBASE::BASE_NONE);
    return true;
}
bool KXActionDefender::RelayToIdle(int) {
    SetAnimIdleToRelayStand();
    return true;
}

bool KXActionDefender::OnFxiedUpdateToCommon(int) {
    if (m_bIsSelfHUD && Actor->IsActiveActor())
        Actor->SetHUD(IsHaveBall() || CheckExceptionToTrackingBall() || IsNowMyThrowCatcher());
    return true;
}
void KXActionDefender::OnEnterIdleOfWithOutBall(int, int) { TimeScale = 1; }

void KXActionDefender::OnFixedUpdateToIdleOfWithBall(int stateID) {
    m_eActionState = eDefenderActionState::IdleToWithBall;
    if (!m_bIsSelfAction) return;
    if (m_pThrowInfo.IsThrowWaitting()) {
        if (m_pThrowInfo.isMyCatch() && IsHaveBall())
            SetAnimRunToDestBall(GetPosToBase(m_pThrowInfo.m_eThrowBase), {}, 0);
    } else if (IsHaveBall()) {
        const Decision decision = HeldBallChoice(*this).CheckAIIdleOfWithBallToCatchedAction();
        SetAnimToCatchedAction(
            decision,
            {.bIsNoThrowToHold = stateID == static_cast<int>(Idle_StandOfWithBall_NotHoldThrow), .bNotStop = true});
    } else {
        SetAnimIdle(eDefenderAimToWait::None);
    }
}

void KXActionDefender::OnFixedUpdateToIdleOfWithOutBall(int stateID) {
    if (m_bIdleFlyOut) {  // the ball is caught elsewhere: after a while he walks towards where it came down
        m_fDelayFlyOutIdle -= Single::Timer()->fixedDeltaTime();
        if (m_fDelayFlyOutIdle <= 0) return ChangeToState(WalkToBound(), 0.2f);
    }
    m_eActionState = eDefenderActionState::IdleToWithOutBall;
    if (!m_bIsSelfAction) return;
    if (IsHaveBall()) {
        SetAnimIdle(eDefenderAimToWait::None);
        return;
    }
    if (BeginCatch(false)) return;
    const Vec3 point = CheckAIToTrackingBall(true);
    if (point == Vec3{} || m_bIdleFlyOut) {
        SetLookToBall(stateID);
    } else if (IsActiveSkill(eSkillCondition::DashCatch)) {
        ChangeToState(Dash_Catch_Ready, 0.5f);
    } else {
        const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
        const HitFlyHistory* history = catchInfo ? catchInfo->m_pBallHistory.get() : nullptr;
        const bool offFence = history && history->m_iBoundCnt == 1 && history->m_iBoundFenceCnt == 1;
        SetAnimRunToTrackingBall(point, offFence ? history->m_vPos : Vec3{}, 0);
    }
}

eStateToDefender KXActionDefender::WalkToBound() const {
    const Vec3 boundPos = Ball() ? Ball()->HitFlyInfo().DecisionBoundPos() : Vec3{},
               way = boundPos - Actor->GetPosition(true);
    if (way == Vec3{}) return OneOf(Run_BackWalk, 3);
    const float angle = KXPhysicsKXT::GetAngleToPosition(way, -Axis::Forward, true), aside = Abs(angle);
    if (aside < 45) return Run_FrontWalk;
    if (aside > 45 && aside < 135) return angle > 0 ? Run_SideWalk_L : Run_SideWalk_R;
    return Run_BackWalk;
}

void KXActionDefender::OnFixedUpdateToIdleAfterError(int) {
    CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
    if (!catchInfo || --catchInfo->m_iTicToStatOfWait <= 0) SetAnimIdle(eDefenderAimToWait::None);
}

void KXActionDefender::OnEndAnimToChangeIdle(int stateID, int) {
    ChangeToState(OneOf(stateID == static_cast<int>(Idle_StandToDefence) ? Idle_Defence1 : Idle_Stand1, 2), 0);
}
void KXActionDefender::OnEndAnimToSetAnimIdle(int, int) {
    TimeScale = 1;
    if (Info()->IsThrowSpeedMotion(true)) {
        using enum eCommonEffect;
        for (eCommonEffect effect : {FX_Skill_Velko_01, FX_Skill_Velko_02, FX_Skill_Velko_03, FX_Skill_Velko_05})
            DefenderShow::StopEffect(effect);
    }
    StopSkillEffect(eEffectActive::Activate_Throw);
    StopSkillEffect(eEffectActive::Activate_FastBallCatch);
    SetAnimIdle(eDefenderAimToWait::None);
}
void KXActionDefender::OnEndAnimToSetChangeIdle01(int, int) {
    TimeScale = 1;
    ChangeToState(Idle_PlayerChangeIdle_Stand, 0);
}
void KXActionDefender::OnEndAnimToSetChangeIdle02(int, int) {
    TimeScale = 1;
    ChangeToState(Idle_PlayerChangeIdle_End, 0);
}

// ---- the ball

bool IdleActionInfo::IsIdleForCatchBall() const {
    if (m_eAimWait != eDefenderAimToWait::CatchToHitBall && m_eAimWait != eDefenderAimToWait::CatchToThrowBall)
        return false;
    const KXBall* ball = Ball();
    return ball && (!ball->IsStop() || ball->IsAttach());
}
bool KXActionDefender::IsHaveBall() const { return Ball() && Ball()->GetAttachActor() == Actor; }
bool KXActionDefender::IsWhoCatchBall() const { return Ball() && Ball()->GetAttachActor(); }
bool KXActionDefender::IsBallState(eBallState state) const { return Ball() && Ball()->IsState(state); }
bool KXActionDefender::CheckExceptionToTrackingBall() { return !IsWhoCatchBall() && IsMyCatchBallToFirster(); }
bool KXActionDefender::IsNowMyThrowCatcher() const {
    return m_pThrowInfo.IsThrowCatcher(GetDefensePos()) && IsBallState(eBallState::Throw);
}

bool KXActionDefender::MayHandOver(bool startsThrow, bool always) const {
    const eDefensePosition ownPosition = GetDefensePos();
    return always ||
           (m_pThrowInfo.IsThrowCatcher(ownPosition) && (!startsThrow || m_pThrowInfo.m_eThrowerDefPos == ownPosition));
}
eDefensePosition KXActionDefender::ChangeCatcher(bool startsThrow, bool always, int) {
    if (!MayHandOver(startsThrow, always) || !Ball()) return eDefensePosition::NONE;
    KXActionDefender* nearest = nullptr;
    float shortest = std::numeric_limits<float>::max();
    KXUtil::ForEachToDefender([&](KXActionDefender* defender) {
        const float distance = Distance(defender->Actor->GetPosition(), Ball()->GetPosition());
        if (defender->m_pThrowInfo.m_eThrowerDefPos == eDefensePosition::NONE || distance >= shortest) return;
        nearest = defender;
        shortest = distance;
    });
    if (!nearest) nearest = this;  // a pick-off names no thrower
    const eDefensePosition receiverPosition = nearest->GetDefensePos();
    nearest->m_pThrowInfo.m_iDelayTic = 0;
    nearest->m_pThrowInfo.m_eThrowCatchDefPos = m_pThrowInfo.m_eThrowCatchDefPos = receiverPosition;
    Ball()->ThrowInfo().SetCatcher(receiverPosition);
    return receiverPosition;
}
void KXActionDefender::ChangeCatcher(bool startsThrow, bool always, eDefensePosition receiverPosition,
                                     int changeCatcher) {
    if (!MayHandOver(startsThrow, always)) return;
    if (KXActionDefender* receiver = Single::Engine()->GetActionToDefender(receiverPosition)) {
        receiver->m_pThrowInfo.m_eThrowCatchDefPos = m_pThrowInfo.m_eThrowCatchDefPos = receiverPosition;
        receiver->m_pThrowInfo.m_iDelayTic = 0;
        if (changeCatcher == 0 && receiverPosition != GetDefensePos()) {
            KXUtil::ForEachToDefender([](KXActionDefender* defender) {
                if (defender->m_pThrowInfo.m_eThrowerDefPos != eDefensePosition::NONE)
                    defender->m_pThrowInfo.m_bIsError = true;
            });
        }
    }
    if (Ball()) Ball()->ThrowInfo().SetCatcher(receiverPosition);
}

void KXActionDefender::ActiveEffectByBuf() {
    std::vector<int>& buffs = Info()->SkillRecordInfo.listSkillStateBuffValue;
    auto Has = [&](eSkillCondition condition) {
        return std::find(buffs.begin(), buffs.end(), static_cast<int>(condition)) != buffs.end();
    };
    if (Has(eSkillCondition::SS2BStatUp)) {
        DefenderShow::Effect(eCommonEffect::FX_Skill_Sigurd_03, Ball()->Object());
        Ball()->SetActiveTrail(false);
        std::erase(buffs, static_cast<int>(eSkillCondition::SS2BStatUp));
    }
    if (Has(eSkillCondition::JustTimingBuff)) {
        DefenderShow::Effect(eCommonEffect::FX_Skill_Teo_02_2, Ball()->Object());
        Ball()->SetActiveTrail(false);
    }
}
void KXActionDefender::SetVibrate() {
    const bool bold =
        m_iStateID >= static_cast<int>(SlidingCatch_Front) && m_iStateID <= static_cast<int>(JumpHighCatch_Backhand);
    if (bold && Single::Judge()->m_bIsFlyOut && !Single::Engine()->IsAttackToUser()) Single::Vibrate()->SetVibrate();
}
void KXActionDefender::ExcuteSoundEffect_Catch() {
    DefenderShow::Sound(eSoundID::SoundEffect_Catch_Fielder_Normal, Body());
}

bool KXActionDefender::IsPvPAttack() {
    return Single::GameStep()->IsRealPvPStep() && Single::GameState()->m_bIsUserAttacker;
}
KXTeam* KXActionDefender::DefenseTeam() { return Single::Engine()->GetTeamToDefense(); }
float KXActionDefender::CalculateYaw(Vec3 direction) { return Atan2(direction.x, direction.z) * RadToDeg; }
Vec3 KXActionDefender::YawToVector3(float yaw) { return {Sin(yaw * DegToRad), 0, Cos(yaw * DegToRad)}; }

void KXActionDefender::KeepShadowOnGround() {  // a body in the air leaves them below
    if (!Model()) return;
    const Vec3 pos = Actor->GetPosition();
    if (SceneObject* part = Model()->GetParts(ePlayerMesh::BallCatchEffect))
        part->place.SetPosition({pos.x, 0.026f, pos.z});
    if (SceneObject* part = Model()->GetParts(ePlayerMesh::ShadowPlane))
        part->place.SetPosition({pos.x, 0.016f, pos.z});
}

// ---- not called by the game itself

void KXActionDefender::SetBallPosition() {
    if (!IsBallState(eBallState::Throw)) return;
    const Vec3 pos = Actor->GetPosition();
    Ball()->SetPositionToObject({pos.x, 0.7f, pos.z});
    Ball()->SetStop();
}
void KXActionDefender::PvPCatchMotion(eStateToDefender motion) {
    if (m_bFakeCatch) Single::GameState()->ResetFakeCatcher(GetDefensePos());
    if (CheckAIToCatchBall() || IsStrayThrow()) SetCatchBall({}, false);
    ChangeToState(motion, 0);
}
bool KXActionDefender::IsStateToStandCatch() const { return DefenderSets::StateToStandCatch.Has(m_iStateID); }
