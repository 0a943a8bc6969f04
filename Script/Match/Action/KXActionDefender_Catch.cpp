// The catch itself: the motions on the way to the ball, whether he gets it, and what follows when the motion ends.
#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Match/Action/CatchChoice.h"
#include "Script/Match/Action/DefenderShow.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/KXPlayerModel.h"
#include "Script/Match/Action/States/CatchFrames.h"
#include "Script/Match/Action/States/DefenderSets.h"
#include "Script/Match/Action/ThrowChoice.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/Effects/BallEffects.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"

using enum eStateToDefender;
using eNotCatch = CatchActionInfo::eNotCatch;
using namespace FielderHelpers;

bool KXActionDefender::IsStateToSlidingCatch() const { return DefenderSets::StateToSlidingCatch.Has(m_iStateID); }
bool KXActionDefender::IsStateToJumpCatch() const { return DefenderSets::StateToJumpCatch.Has(m_iStateID); }
bool KXActionDefender::IsStateToDiveCatch() const { return DefenderSets::StateToDiveCatch.Has(m_iStateID); }
bool KXActionDefender::IsStateToLowCatch() const { return DefenderSets::StateToLowCatch.Has(m_iStateID); }
bool KXActionDefender::IsStateToFlyOutWalkCatch(bool bFlyOutCheck) const {
    return DefenderSets::StateToFlyOutWalkCatch.Has(m_iStateID) && (!bFlyOutCheck || m_bIdleFlyOut);
}

// ---- does he get it

bool KXActionDefender::CheckAIToCatchBall() { return !m_bFakeCatch && CheckExceptionToCatchBall() && IsCatchBall(); }

namespace {
// A receiver on a base doesn't go for a throw that passes this near: he steps aside and stretches for it.
bool ReachesAside(int iStateID, Vec3 vActorPos, const BasicBallInfo& cBall) {
    constexpr float StepAndArm = 1.9f;  // metres
    if (!IsFrom(iStateID, Standing_L_BaseCatch_High_Long, Standing_R_BaseCatch_Low_Short)) return false;
    const Vec3 vBall = cBall.Position(), vWay = vBall - cBall.BeforePosition(),
               vReach{vActorPos.x, std::min(vBall.y, Single::HardValue()->f_ActorHeight), vActorPos.z};
    const bool bComesNearer = Dot(vReach - vBall, vWay) > 0;
    return !bComesNearer &&
           Distance(vReach, vBall - vWay * Clamp01(KXMath::Divide(Dot(vBall - vReach, vWay), Dot(vWay, vWay)))) <=
               StepAndArm;
}
}  // namespace

bool KXActionDefender::IsCatchBall() {
    KXBall* pBall = Ball();
    // A ball at rest is picked up by whoever stands over it, too: the tick of its catch is over for good.
    if (pBall->IsStop() || pBall->IsState(eBallState::Throw))
        return IsCatchBallOfInDist(pBall->BasicInfo()) ||
               ReachesAside(m_iStateID, Actor->GetPosition(true), pBall->BasicInfo());
    if (!IsCatchBallOfTic(pBall->HitFlyInfo().m_iFrame)) return false;
    const bool bInFieldFly = m_pCatchActionInfo.m_bIsInFieldFly;
    if (!CheckAIToCatchError()) return true;
    if (bInFieldFly) JudgeDecisionOfCatchBall(pBall, {}, true, false);  // the batter is out all the same
    return false;
}

void KXActionDefender::SetCatchBall(Vec3 vActorPos, bool bOut) {
    KXBall* pBall = Ball();
    if (!pBall) return;
    if (vActorPos == Vec3{}) vActorPos = Actor->GetPosition(true);
    if (Info()->IsNoErrorCatch()) DefenderShow::StopEffect(eCommonEffect::FX_Skill_Cassel);
    if (Info()->m_pTeamInfo) m_iThrowDelayTic = Info()->m_pTeamInfo->GetThrowDelayTic();
    pBall->SetAttach(eAttachState::Defense, Actor, HandBone);
    JudgeDecisionOfCatchBall(pBall, vActorPos, bOut, true);
    m_pThrowInfo.Initialize();
    Single::InGameTutorial()->PlayToThrowBase2();
    Single::InGameTutorial()->PlayToThrowBase1();
}
bool KXActionDefender::BeginCatch(bool bRunning) {
    const Motion eMotion = CatchChoice(*this).CheckAIToCatchMotion();
    if (!eMotion) return false;
    OnCatchMotionChosen(*eMotion);
    StopSkillEffect(eEffectActive::Activate_ErrorMinus);
    m_bIdleFlyOut = false;
    if (m_bFakeCatch) Single::GameState()->ResetFakeCatcher(GetDefensePos());
    const bool bReached = CheckAIToCatchBall() && (bRunning || !CanCatchNextFrame(false));
    if (bReached || IsStrayThrow()) SetCatchBall({}, false);
    SetAnimCatchBall(*eMotion);
    return true;
}

// A batter's skill can make an error of any catch.
bool KXActionDefender::IsErrorByBatter(bool bInfielder) {
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pHitter || Info()->IsNoErrorCatch()) return false;
    KXBall* pBall = Ball();
    KXPlayerInfo* pBatter = pHitter->Info();
    constexpr float LineDrive = 33;  // metres a second
    if (pBatter->GetErrorByLineDriveSkill()) return bInfielder && pBall->GetSpeed() > LineDrive;
    const int iState = pBatter->SkillRecordInfo.nSkillStateValue;
    const HitData* pHit = pHitter->m_pHitInfo ? pHitter->m_pHitInfo->m_pHitData.get() : nullptr;
    if (pHit && iState >= 0 && pBall->IsState(eBallState::HitToFly) && pBall->GetBoundCount() == 0 &&
        pBatter->IsCurveShotSkill(45 * KXMath::Divide(pHit->m_vDirection.y, pHit->m_vDirection.z), pHit->m_fPower)) {
        DefenderShow::EffectAt(eCommonEffect::FX_Skill_Tilde_02, Actor->GetPosition(true), {}, 2);
        return true;
    }
    const SkillData* pSkill = pBatter->GetSkillData();
    return pSkill && iState == pSkill->SkillID && pBatter->IsOnCondition(eSkillCondition::JustTimingBuff);
}

bool KXActionDefender::CheckAIToCatchError() {
    KXBall* pBall = Ball();
    const bool bInfielder = KXHardKXT::IsInFieldDefender(GetDefensePos());
    const bool bByBatter = IsErrorByBatter(bInfielder);
    if (bByBatter) m_pCatchActionInfo.m_eNotCatch = eNotCatch::Error;
    if (Info()->IsNoErrorCatch() || pBall->IsState(eBallState::ErrorCatch) ||
        m_pCatchActionInfo.m_eNotCatch != eNotCatch::Error)
        return false;

    const eCatchBallHeight eHeight = CatchChoice(*this).GetHeightToCatchPos(GetCatchBallInfo().vCatchPos);
    constexpr float FastInOutfield = 30;  // metres a second
    const bool bLow =
        bInfielder ? eHeight == eCatchBallHeight::Low : IsStateToLowCatch() && pBall->GetSpeed() > FastInOutfield;
    const bool bSliding = IsStateToSlidingCatch(), bDive = IsStateToDiveCatch();
    if (!bByBatter && !bInfielder && !bLow && !pBall->IsFlyBall() && !bSliding && !bDive) return false;

    const KXBall::Fumble fumble{.bInFielder = bInfielder, .bLow = bLow, .eHeight = eHeight, .bDiving = bDive};
    if (Single::GameStep()->IsRealPvPStep()) {
        pBall->SetPvPCatchError(fumble);
    } else {
        pBall->SetCatchError(fumble);
    }
    Single::GameState()->InitCatchInfo();
    Single::GameState()->m_bIsDefensive = true;
    KXUtil::ForEachToDefender([this](KXActionDefender* pDefender) {
        if (pDefender != this && !pDefender->m_bFakeCatch) pDefender->SetHitsErrorPlay();
    });
    if (Model()) Model()->SetFaceExpression(eFaceExpression::Surpris);
    if (!bSliding && !bDive) {  // nobody is blamed for a ball that was out of reach
        Single::Judge()->SetCatchError(GetDefensePos());
        BlameForFumble();
    }
    Info()->m_fBPToError = 0;
    if (KXActor* pPitcher = Single::Engine()->GetActorToPitcher()) pPitcher->m_pInfo->SkillRecordInfo.SetErrorBuff();
    return true;
}
void KXActionDefender::BlameForFumble() {
    Single::Recorder()->WriteRecordToError(Actor);
    PlayEffectToCatchError();
    SetDecision(eDecisionUnit::Error, eEnterOrder::NONE, eBASE::BASE_NONE);
}
bool KXActionDefender::CheckAIToNotCatch() {
    m_pCatchActionInfo.m_eNotCatch = eNotCatch::Mistake;
    if (!Ball() || !Ball()->IsFlyBall()) return false;
    Ball()->SetCatchError(KXUtil::RandomVector(-1, 1, -0.8f, -0.2f, -1, -0.9f), -1);
    Single::GameState()->InitCatchInfo();
    Single::GameState()->m_bIsDefensive = true;
    if (Model()) Model()->SetFaceExpression(eFaceExpression::Surpris);
    return true;
}
void KXActionDefender::PlayEffectToCatchError() { DefenderShow::Effect(eCommonEffect::FX_Error, Body()); }

// ---- a motion begins

void KXActionDefender::OnEnterCatchAni(int iStateID, int) {
    m_bCathchingAction = true;
    TimeScale = Info()->GetCatchSpeed() * (1 + Info()->GetDefenseAnimationSpeed());
    if (Single::Effect()->IsPlayEffect(eCommonEffect::FX_Skill_Sigurd_03))
        DefenderShow::StopEffect(eCommonEffect::FX_Skill_Sigurd_03);

    // What the thrower's skill shows in the glove, once the ball is there.
    const KXActionDefender* pThrower = Single::Engine()->GetActionToDefender(m_pThrowInfo.m_eThrowerDefPos);
    if (pThrower && pThrower->Info()->GetSkillData()) {
        const int iReady = CatchChoice(*this).GetFrameToCatchReady(static_cast<eStateToDefender>(iStateID));
        Callback<> show(this, "ShowSkillOfThrower",
                        [this, eThrower = m_pThrowInfo.m_eThrowerDefPos, vThrow = m_pThrowInfo.m_vThrowPos] {
                            ShowSkillOfThrower(eThrower, vThrow);
                        });
        Single::Coroutine()->WaitMatch(std::move(show), Single::Timer()->GetSecToFixedTic(iReady));
    }
    if (IsPvPAttack()) {  // what the other client decides comes a little later
        const float fTime = KXMath::Divide(GetAnimMaxPlayTime(iStateID), TimeScale);
        if (fTime > 0) TimeScale = fTime / (fTime + KXPvPMgr::Instance()->GetPingTime());
        const auto& listReceived = KXPvPMgr::Instance()->m_listKxCathedInfo;
        if (std::ranges::find(listReceived, Info()->PlayerSeq, &KXPvPMgr::KXCatchedAction::iPlayerSeqID) !=
            listReceived.end()) {
            TimeScale = CatchUpSpeed;  // it is here already
            return;
        }
    }
    if (Info()->IsNoErrorCatch()) DefenderShow::Effect(eCommonEffect::FX_Skill_Cassel, Body());
}

void KXActionDefender::ShowSkillOfThrower(eDefensePosition eThrower, Vec3 vThrowPos) {
    KXActionDefender* pThrower = Single::Engine()->GetActionToDefender(eThrower);
    if (!pThrower) return;
    using enum eCommonEffect;
    const KXPlayerInfo* pInfo = pThrower->Info();
    if (pInfo->IsThrowSpeedMotion(true) && ThrowChoice(*pThrower).GetThrowDistID(vThrowPos) <= eThrowDist::Short) {
        DefenderShow::Effect(FX_Skill_Velko_04, Body());
        DefenderShow::Effect(FX_Skill_Velko_04_1, Body());
        DefenderShow::Sound(eSoundID::Soundeffect_velko_skill_01, Body());
    }
    if (pInfo->IsFlyoutThrowUp()) {
        DefenderShow::Effect(FX_Skill_Velu_03, Body());
        DefenderShow::Effect(FX_Skill_Velu_03_1, Body());
    }
    if (pInfo->IsGunSlingerActivated()) {
        DefenderShow::Effect(FX_Skill_Tavish_02, Body());
        DefenderShow::Effect(FX_Skill_Tavish_02_1, Body());
    }
    auto Active = [&](eSkillCondition eCondition, std::initializer_list<eCommonEffect> listEffect) {
        if (!pThrower->IsActiveSkill(eCondition)) return false;
        for (eCommonEffect eEffect : listEffect) PlayEffectTogether(eEffect);
        std::erase(m_lstActivatedSkill, pInfo->Card().Skill1);
        return true;
    };
    Active(eSkillCondition::AcrobaticCatch, {FX_Skill_Kip_03, FX_Skill_Kip_03_1});
    Active(eSkillCondition::TieStatThrowRunspeedUp, {FX_Skill_Dov_03_1});
    if (Active(eSkillCondition::JustTimingBuff, {FX_Skill_Teo_03})) StopSkillEffect(FX_Skill_Teo_02_2);
}

void KXActionDefender::OnEnterHighCatchAni(int iStateID, int iFrame) {
    if (Info()->GetHighJumpCatchSkill() > 1) DefenderShow::Effect(eCommonEffect::FX_Skill_High_Jump_Catch, Body());
    OnEnterCatchAni(iStateID, iFrame);
}
void KXActionDefender::OnEnterKipCatchAni(int iStateID, int iFrame) {
    OnEnterCatchAni(iStateID, iFrame);
    if (IsActiveSkill(eSkillCondition::AcrobaticCatch)) PlayEffectTogether(eCommonEffect::FX_Skill_Kip_04_L);
}
void KXActionDefender::OnEnterSuperCatchAni(int iStateID, int iFrame) {
    const Vec3 vCatch = Single::GameState()->GetCatchPosOfFirster();
    const float fReady =
        static_cast<float>(CatchChoice(*this).GetFixedTicToCatchReady(static_cast<eStateToDefender>(iStateID)));
    const float fWay = WayOfTic(Info()->GetStatToRunSpeedOfDefender()) * fReady;
    fSuperRatio = KXMath::Divide(Distance(Actor->GetPosition(true), vCatch.Flat()), fWay);
    OnEnterCatchAni(iStateID, iFrame);
}
void KXActionDefender::OnEnterDashCatchReadyAni(int iStateID, int iFrame) {
    const Vec3 vPoint = CheckAIToTrackingBall(true);
    if (vPoint == Vec3{} || IsInDistanceToDest(vPoint)) return;
    DefenderShow::Effect(eCommonEffect::FX_Skill_Quorin_02, Body());
    SetActionDataToRunOfBall(vPoint, {}, 0);
    m_pRunInfo.m_fSpeed = 0;
    OnEnterCatchAni(iStateID, iFrame);
}
void KXActionDefender::OnEnterDashCatchAni(int iStateID, int iFrame) {
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Quorin_02);
    DefenderShow::Effect(eCommonEffect::FX_Skill_Quorin_01, Body());
    const Vec3 vWay = (GetCatchBallInfo().vCatchPos - Actor->GetPosition()).Flat();
    DefenderShow::EffectAt(eCommonEffect::FX_Skill_Quorin_04, Actor->GetPosition(),
                           vWay == Vec3{} ? Quat{} : Quat::Look(vWay), 3);
    OnEnterCatchAni(iStateID, iFrame);
}
void KXActionDefender::OnEnterPassingBall(int, int) {
    m_pRunInfo.m_fSpeed = Info()->GetStatToRunSpeedOfDefender();
    CheckSkillEffect(eEffectActive::Activate_DefendRun);
}
void KXActionDefender::OnExitRunPassingCatch(int, int) {
    m_bFakeCatch = false;
    TimeScale = 1;
    StopSkillEffect(eEffectActive::Activate_DefendRun);
}
void KXActionDefender::OnEnterFlyCatch(int, int) {
    if (m_fDelayFlyOutIdle <= 0) m_fDelayFlyOutIdle = KXUtil::RandomRange(0.5f, 1.5f);
    m_bIdleFlyOut = true;
    if (Info()->IsNoErrorCatch()) DefenderShow::Effect(eCommonEffect::FX_Skill_Cassel, Body());
}
void KXActionDefender::OnEnterBallCatchWait(int iStateID, int) { SetLookToBall(iStateID); }
void KXActionDefender::OnChangeAnimToCatch(int, int) {
    if (Model()) Model()->SetFaceExpression(eFaceExpression::Normal);
}
void KXActionDefender::OnChangeAnimToSlidingCatch(int iStateID, int iFrame) {
    const float fStand = Info()->GetFastStanding();
    if (fStand != 1) CheckSkillEffect(eEffectActive::Activate_Fast);
    TimeScale = fStand * (1 + Info()->GetDefenseAnimationSpeed());
    OnChangeAnimToCatch(iStateID, iFrame);
}

// ---- while it lasts

void KXActionDefender::PreProcessingToCatchRun(float fSlowDown, bool bKeepGoing) {
    RunActionInfo& run = m_pRunInfo;
    if (run.m_fSpeed == 0) return;
    if (IsHaveBall() || m_pCatchActionInfo.IsPreProcessingToCatchRun() || m_bFakeCatch) {
        run.m_fSpeed = std::max(std::min(run.m_fSpeed, run.m_fSpeed * fSlowDown), 0.0f);
    }
    const Vec3 vSelf = Actor->GetPosition(true),
               vTarget = (run.m_pRunTarget ? run.m_pRunTarget->m_vPos : run.m_vTargetPos).Flat();
    if (!IsInDistanceToDest(vTarget)) return;
    const Vec3 vWay = bKeepGoing ? Vec3{} : KXMath::GetDirectionZeroY(vSelf, vTarget);
    run.SetTargetTransformToRun(nullptr);
    SetTargetPos(vTarget + (vWay == Vec3{} ? Actor->GetDirection() : vWay));  // he can't stop at once
}
void KXActionDefender::RunOn(float fSpeedRatio) {
    RunningToPosition(fSpeedRatio);
    RunningToTarget();
}
void KXActionDefender::RunToCatch(float fSlowDown) {
    PreProcessingToCatchRun(fSlowDown, false);
    RunOn(1);
}
bool KXActionDefender::CatchIfReached() {
    if (!CheckAIToCatchBall()) return false;
    SetCatchBall({}, false);
    return true;
}

void KXActionDefender::StandCatch(Vec3 vActorPos) {
    if (!CheckAIToCatchBall()) {
        if (IsPvPAttack()) SetCathedAction();
        return;
    }
    SetCatchBall(vActorPos, false);
    const Decision decision = HeldBallChoice(*this).CheckAIToNotTagRunCatchedAction();
    if (!decision.bThrowToHold && !decision.bCatchIdleToStand) SetAnimToCatchedAction(decision, {});
}
void KXActionDefender::OnFixedUpdateToStandCatch(int) { StandCatch({}); }
void KXActionDefender::OnFixedUpdateTo1BaseStandCatch(int) { StandCatch(KXHardKXT::GetPosToBase(eBASE::BASE_1, true)); }
void KXActionDefender::OnFixedUpdateToSlidingCatch(int) {
    CatchIfReached();
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_Sliding(IsOutfielder(Info())));
}
void KXActionDefender::OnFixedUpdateToDiveCatch(int) {
    CatchIfReached();
    if (m_iCurFixedTic <= 25) RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_Dive(IsOutfielder(Info())));
}
void KXActionDefender::OnFixedUpdateToShortSlidingCatch(int) {
    CatchIfReached();
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_ShortSliding(IsOutfielder(Info())));
}
void KXActionDefender::OnFixedUpdateToFrontJump(int) { CatchIfReached(); }
void KXActionDefender::OnFixedUpdateToJumpCatch(int) { CatchIfReached(); }
void KXActionDefender::OnFixedUpdateToSideJump(int) {
    CatchIfReached();
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_SideJump(IsOutfielder(Info())));
}
void KXActionDefender::OnFixedUpdateToFenveJumpCatch(int) {
    if (CheckAIToCatchBall()) {
        if (m_pCatchActionInfo.m_bHardCatchCheck) {
            SetCatchBall({}, true);
        } else {
            CheckAIToNotCatch();
        }
    }
    RunOn(1);
}
void KXActionDefender::OnFixedUpdateToLookbackCatch(int) {
    CatchIfReached();
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_LookBack(IsOutfielder(Info())));
}
void KXActionDefender::RollToCatch(int iLastTic, int iTurnTic) {
    constexpr float Loss = 0.997f;
    CatchIfReached();
    if (m_iCurFixedTic > iLastTic) return;
    if (m_iCurFixedTic == iTurnTic) Actor->SetRotation(Quat::Around(Axis::Up, 2) * Actor->GetRotation());
    RunToCatch(Loss);
}
void KXActionDefender::OnFixedUpdateToDiveRollCatch(int) { RollToCatch(25, 19); }
void KXActionDefender::OnFixedUpdateToDiveRollLowCatch(int) { RollToCatch(29, 14); }
void KXActionDefender::OnFixedUpdateToKneeSlidingCatch(int) { RollToCatch(25, -1); }
void KXActionDefender::OnFixedUpdateToSuperDiveCatch(int) {
    CatchIfReached();
    PreProcessingToCatchRun(1, false);
    if (m_iCurFixedTic >= 16 && m_iCurFixedTic <= 33) PreProcessingToCatchRun(0.95f, IsHaveBall());
    if (m_iCurFixedTic >= 34 && m_iCurFixedTic <= 46) PreProcessingToCatchRun(0.85f, IsHaveBall());
    RunOn(fSuperRatio);
}
void KXActionDefender::OnFixedUpdateToSuperDiveCatchOut(int) {
    CatchIfReached();
    PreProcessingToCatchRun(1, false);
    if (m_iCurFixedTic > 28) return;
    if (m_iCurFixedTic > 18) PreProcessingToCatchRun(0.95f, IsHaveBall());
    RunOn(fSuperRatio);
}
void KXActionDefender::OnFixedUpdateToDashCatch(int) {
    CatchIfReached();
    PreProcessingToCatchRun(1, false);
    if (m_iCurFixedTic < 20) RunOn(fSuperRatio);
}
void KXActionDefender::OnFixedUpdateToDashCatchOut(int) {
    CatchIfReached();
    if (m_iCurFixedTic < 20) RunOn(fSuperRatio);
}
void KXActionDefender::OnFixedUpdateToRunCatch(int) {
    CatchIfReached();
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_InRun(IsOutfielder(Info())));
    if (IsHaveBall()) JudgeDecisionOfCatchBall(Ball(), Actor->GetPosition(true), false, false);
}
void KXActionDefender::OnFixedUpdateToRunPassingCatch(int) { RunToCatch(0.985f); }

// ---- jumps

void KXActionDefender::JumpArc(float fPart) {
    const CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos());
    constexpr float RaisedArm = 0.4f;  // metres above his head
    const float fReach = BodyHeight(Info()) + RaisedArm;
    const float fPeak = pCatch ? pCatch->m_pBallHistory->m_vPos.y - fReach : 3.5f;
    const float fRest = 1 - Sin(Clamp01(fPart) * Pi / 2);
    Vec3 vPos = Actor->GetPosition();
    vPos.y = fPeak * (1 - fRest * fRest) + 0.005f;
    Actor->SetPosition(vPos, false, true);
    KeepShadowOnGround();
}
void KXActionDefender::OnFixedUpdateToFrontHighJump(int, int iFrame) {
    if (iFrame >= 8 && iFrame <= 28)
        JumpArc(iFrame < 18 ? static_cast<float>(iFrame - 8) / 10 : static_cast<float>(28 - iFrame) / 10);
    CatchIfReached();
}
void KXActionDefender::OnFixedUpdateToSideHighJump(int, int iFrame) {
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_SideJump(IsOutfielder(Info())));
    if (iFrame >= 4 && iFrame <= 23)
        JumpArc(iFrame < 13 ? static_cast<float>(iFrame - 4) / 9 : static_cast<float>(23 - iFrame) / 10);
    CatchIfReached();
}

// The clips of these jumps carry the body: their way is stretched so that it leads to the ball.
Quat KXActionDefender::TurnOfMotion() const {
    return Quat::Around(Axis::Up, KXPhysicsKXT::GetAngleToPosition(-Axis::Forward, Actor->GetDirection()));
}
void KXActionDefender::PlaceOnMotion(int iStateID, int iFrame) {
    const ActionState* pState = GetStateInfo(iStateID);
    if (!pState) return;
    const Quat qTurn = TurnOfMotion();
    auto Place = [&](int i) {
        const Vec3 vWay = qTurn * pState->GetAnimMovePos(i);
        return Vec3{vWay.x * m_vRatioMove, vWay.y, vWay.z * m_vRatioMove} + m_vPosOrigin - m_vPosAdjust;
    };
    Actor->m_vBeforeUpdatePos = Place(iFrame);
    Actor->m_vNextPos = Place(iFrame + 1);
    KeepShadowOnGround();
}
// How much of the clip's way is free.
void KXActionDefender::StopMotionAtObstacle(int iStateID) {
    const ActionState* pState = GetStateInfo(iStateID);
    if (!pState || !pState->IsAnimMoveInfo()) return;
    const Vec3 vWay =
        TurnOfMotion() * (pState->GetAnimMovePos(pState->GetCntToAnimMoveInfo() - 1) - pState->GetAnimMovePos(0));
    const Vec3 vFrom = {m_vPosOrigin.x, 0.01f, m_vPosOrigin.z},
               vTo = {m_vPosOrigin.x + vWay.x, 0.02f, m_vPosOrigin.z + vWay.z};
    const float fLength = Vec3{vWay.x, 0.01f, vWay.z}.Length();
    if (auto hit = KXPhysicsKXT::CheckPlayerCollision(vFrom, vTo, 0.6f); hit && fLength > 0.1f)
        m_vRatioMove = Distance(vFrom, hit->point) / fLength;
}
void KXActionDefender::OnEnterHighJumpCatchAni(int iStateID, int) {
    SetAnimationInitialPosition(iStateID);
    const ActionState* pState = GetStateInfo(iStateID);
    // A throw comes to where he stands: only to a batted ball must the jump lead him.
    const bool bThrow = Ball() && Ball()->IsState(eBallState::Throw);
    const Vec3 vCatch = bThrow ? Vec3{} : Single::GameState()->GetCatchPos(GetDefensePos()).Flat();
    if (pState && !(vCatch == Vec3{})) {
        constexpr int CatchFrame = 6;
        constexpr Vec3 HandWay{0.10638f, 0.0052788f, 0};  // of the glove against the body, metres
        const Vec3 vWay = (pState->GetAnimMovePos(CatchFrame) - pState->GetAnimMovePos(0)).Flat() + HandWay;
        m_vRatioMove = Distance(m_vPosOrigin, vCatch) / vWay.Length();
    }
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_02);
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_04);
    DefenderShow::Sound(eSoundID::Soundeffect_skill_zef_jump, Body());
}
void KXActionDefender::OnEnterHighJumpCatchDownAni(int iStateID, int) {
    StopMotionAtObstacle(iStateID);
    SetAnimationInitialPosition(iStateID);
}
void KXActionDefender::OnFrameUpdateToHiJumpWithAnimation(int iStateID, int iFrame) { PlaceOnMotion(iStateID, iFrame); }
void KXActionDefender::OnFrameUpdateToJumpCatchDown(int iStateID, int iFrame) {
    if (CatchBallInfo* pCatch = Single::GameState()->GetCatchInfo(GetDefensePos())) --pCatch->m_iTicToStatOfWait;
    PlaceOnMotion(iStateID, iFrame);
}

// ---- frames that show something

void KXActionDefender::OnFrameUpdateToSliding(int, int iFrame) {
    if (iFrame != 10 || !HandBoneSpine1) return;
    const Vec3 vGround = HandBoneSpine1->Position().Flat();
    if (BallEffects::IsClay(vGround))  // what grass raises comes with the clip, and hides less of him
        DefenderShow::EffectAt(eCommonEffect::Fx_TackleLand, vGround, {}, 0);
}
void KXActionDefender::OnFrameUpdateToDive(int iStateID, int iFrame) { OnFrameUpdateToSliding(iStateID, iFrame); }
void KXActionDefender::OnFrameUpdateToDiveRoll(int, int iFrame) {
    if (iFrame == 1) DefenderShow::Effect(eCommonEffect::Fx_Skill_Dive_Roll, Body());
}
void KXActionDefender::OnFrameUpdateToAcrobaticCatch(int iStateID, int iFrame) {
    if (iFrame != 0 || !IsActiveSkill(eSkillCondition::AcrobaticCatch)) return;
    using enum eCommonEffect;
    const bool bHigh = IsFrom(iStateID, FielderR_Skill_Kip_Forehand_High_Catch, FielderR_Skill_Kip_Backhand_High_Catch);
    const bool bMiddle = IsFrom(iStateID, FielderR_Skill_Kip_Backhand_Mid_Catch, FielderR_Skill_Kip_Forehand_Mid_Catch);
    PlayEffectTogether(bHigh ? FX_Skill_Kip_02_2 : bMiddle ? FX_Skill_Kip_02 : FX_Skill_Kip_02_1);
    if (!bHigh) PlayEffectTogether(FX_Skill_Kip_04_L);
}

// ---- a motion ends

bool KXActionDefender::ActOnCaughtBall() {
    if (!HeldBallChoice(*this).CheckExceptionToCatchedAction()) return false;
    if (!SetAnimToCatchedAction(HeldBallChoice(*this).CheckAIIdleOfWithBallToCatchedAction(), {}))
        SetAnimIdle(eDefenderAimToWait::CatchedBall);
    return true;
}
void KXActionDefender::EndOfCatch(bool bHold) {
    m_bCathchingAction = false;
    TimeScale = 1;
    m_pRunInfo.m_fSpeed = 0;
    if (!ActOnCaughtBall()) {
        m_bRunControll = true;
        if (m_bFakeCatch) {
            SetAnimIdle(eDefenderAimToWait::Stand);
            m_bFakeCatch = false;
        } else {
            if (m_pCatchActionInfo.IsPreProcessingToCatchRun()) SetHitsErrorPlay();
            if (m_pCatchActionInfo.m_eNotCatch == eNotCatch::Error)
                Single::Sound()->PlayOneShotSoundCommentary(eSoundID::SoundCommentary_CB_I_L_error);
            bHold ? SetAnimThrowToHoldOfLerp() : SetAnimIdle(eDefenderAimToWait::None);
        }
    }
    m_pCatchActionInfo.Initialize();
}
void KXActionDefender::OnEndAnimToCatch(int, int) { EndOfCatch(true); }
void KXActionDefender::OnEndAnimToSlidingCatch(int iStateID, int) {
    TimeScale = 1;
    m_bCathchingAction = false;
    const bool bNoHurry = Single::GameState()->GetRunnerCount() == 0 && Single::GameState()->IsFlyCatchMan();
    switch (static_cast<eStateToDefender>(iStateID)) {
    case SlidingCatch_Front: ChangeToState(SlidingCatch_FrontStand, 0); break;
    case DiveCatch_Forehand: ChangeToState(bNoHurry ? DiveCatch_ForehandStand : DiveCatch_ForehandStandFast, 0); break;
    case DiveCatch_Backhand: ChangeToState(bNoHurry ? DiveCatch_BackhandStand : DiveCatch_BackhandStandFast, 0); break;
    default: break;
    }
    if (!IsStateToFlyOutWalkCatch(false) && IsHaveBall())
        JudgeDecisionOfCatchBall(Ball(), Actor->GetPosition(true), false, false);
}
void KXActionDefender::OnEndAnimSuperCatch(int iStateID, int iFrame) {
    OnEndAnimToCatch(iStateID, iFrame);
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Vey_01);
}
void KXActionDefender::OnEndAnimSuperCatchOut(int, int) {
    TimeScale = 1;
    m_bCathchingAction = false;
    ChangeToState(After(GetNowState(), 3), 0);  // its stand-up
}
void KXActionDefender::OnEndAnimDashCatch(int iStateID, int) {
    m_bCathchingAction = false;
    TimeScale = 1;
    m_pRunInfo.m_fSpeed = 0;
    if (HeldBallChoice(*this).CheckExceptionToCatchedAction()) {
        const Decision decision = HeldBallChoice(*this).CheckAIIdleOfWithBallToCatchedAction();
        if (decision.eBaseToThrow != eBASE::BASE_NONE && decision.eThrowMotion != Throw_Shortest) {
            Decision toBase;  // the throw alone, whatever else was decided
            toBase.bCheckOK = true;
            toBase.bIsBookingThrow = decision.bIsBookingThrow;
            toBase.eBaseToThrow = decision.eBaseToThrow;
            toBase.eThrowMotion = decision.eThrowMotion;
            toBase.eAimToThrow = decision.eAimToThrow;
            toBase.eCatcherOfThrow = decision.eCatcherOfThrow;
            SetAnimToCatchedAction(toBase, {});
            m_pCatchActionInfo.Initialize();
            return;
        }
    }
    const int iStand = iStateID - static_cast<int>(Dash_Catch_Backhand_High);
    ChangeToState(After(Dash_CatchOut_Backhand_High_Stand, iStand), 0);
}
void KXActionDefender::OnEndAnimDashCatchOut(int, int) {
    TimeScale = 1;
    m_bCathchingAction = false;
    std::erase(m_lstActivatedSkill, Info()->Card().Skill1);
    ChangeToState(After(GetNowState(), 6), 0);
}
void KXActionDefender::OnEndAnimToDashCatch(int, int) {
    std::erase(m_lstActivatedSkill, Info()->Card().Skill1);
    EndOfCatch(false);
}
void KXActionDefender::OnEndAnimToFenceJumpCatch(int, int) {
    if (m_pCatchActionInfo.m_eNotCatch == eNotCatch::Mistake) {
        SetHitsErrorPlay();
        ChangeToState(Run_Normal, 0.2f);
    }
    const bool bThrows = Single::GameState()->GeMainSafeToRunnerCount() != 0 && !Single::GameState()->Is3Out();
    if (IsState(Fence_L_JumpCatch_Backhand) || IsState(Fence_R_JumpCatch_Backhand)) {
        ChangeToState(After(GetNowState(), bThrows ? 2 : 1), 0);
    } else {
        SetAnimIdle(eDefenderAimToWait::None);
    }
}
void KXActionDefender::OnEndAnimToSkillJumpCatch(int iStateID, int iFrame) {
    if (IsHaveBall()) JudgeDecisionOfCatchBall(Ball(), Actor->GetPosition(true), false, false);
    OnEndAnimToCatch(iStateID, iFrame);
}
void KXActionDefender::OnEndAnimToJumpCatchStand(int, int) {
    TimeScale = 1;
    ChangeToState(FielderR_Skill_Zef_JumpCatch_Down_Stand, 0);
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_03_1);
}
