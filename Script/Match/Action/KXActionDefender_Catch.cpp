// The catch itself: the motions on the way to the ball, whether he gets it, and what follows when the motion ends.
#include "Script/Data/Rules/HardValueTable.h"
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

// Carries a catch from the choice of its motion to the decision about the held ball. BeginCatch
// picks the motion; entry handlers set its speed and effects, tick handlers test for the ball and
// move him, and end handlers act on the ball or send him on to a stand-up or idle. IsCatchBall can
// turn a reached ball into a fumble, while SetCatchBall attaches it to his hand and has the play
// judged. m_bCathchingAction, TimeScale, m_pRunInfo and m_pCatchActionInfo carry the state between
// these steps.
bool KXActionDefender::IsStateToSlidingCatch() const { return DefenderSets::StateToSlidingCatch.Has(m_iStateID); }
bool KXActionDefender::IsStateToJumpCatch() const { return DefenderSets::StateToJumpCatch.Has(m_iStateID); }
bool KXActionDefender::IsStateToDiveCatch() const { return DefenderSets::StateToDiveCatch.Has(m_iStateID); }
bool KXActionDefender::IsStateToLowCatch() const { return DefenderSets::StateToLowCatch.Has(m_iStateID); }
// With checksFlyOut the state alone isn't enough: m_bIdleFlyOut must be set too, which
// OnEnterFlyCatch does and BeginCatch undoes.
bool KXActionDefender::IsStateToFlyOutWalkCatch(bool checksFlyOut) const {
    return DefenderSets::StateToFlyOutWalkCatch.Has(m_iStateID) && (!checksFlyOut || m_bIdleFlyOut);
}

// ---- does he get it

bool KXActionDefender::CheckAIToCatchBall() { return !m_bFakeCatch && CheckExceptionToCatchBall() && IsCatchBall(); }

namespace {
// A receiver on a base doesn't go for a throw that passes this near: he steps aside and stretches for it.
bool ReachesAside(int stateID, Vec3 actorPos, const BasicBallInfo& ball) {
    if (!IsFrom(stateID, Standing_L_BaseCatch_High_Long, Standing_R_BaseCatch_Low_Short)) return false;
    // way is the ball's movement over its last step. reach is the point of his body level with the
    // ball, but no higher than f_ActorHeight: with a height of 2, a ball at 1.2 gives 1.2 and a
    // ball at 3 gives 2.
    const Vec3 ballPos = ball.Position(), way = ballPos - ball.BeforePosition(),
               reach{actorPos.x, std::min(ballPos.y, Single::HardValue()->f_ActorHeight), actorPos.z};
    // As long as the ball still approaches he waits, so that it is taken at its nearest point and
    // not at the first moment within reach.
    const bool comesNearer = Dot(reach - ballPos, way) > 0;
    // Measures to the nearest point of the last step, since a fast ball can pass him between two
    // ticks. A ball that went from x 0 to x 2, with reach at x 1.5 and 0.5 to the side, gives a
    // share of 1 / 4 = 0.25, the point x 1.5 and a distance of 0.5.
    return !comesNearer &&
           Distance(reach, ballPos - way * Clamp01(KXMath::Divide(Dot(ballPos - reach, way), Dot(way, way)))) <=
               StepAndArm;
}
}  // namespace

// Not a pure question: for a batted ball it runs CheckAIToCatchError, which carries out the fumble
// at once. Thrown balls and balls at rest are judged by distance alone and don't reach that check.
bool KXActionDefender::IsCatchBall() {
    KXBall* ball = Ball();
    // A ball at rest is picked up by whoever stands over it, too: the tick of its catch is over for good.
    if (ball->IsStop() || ball->IsState(eBallState::Throw))
        return IsCatchBallOfInDist(ball->BasicInfo()) ||
               ReachesAside(m_iStateID, Actor->GetPosition(true), ball->BasicInfo());
    if (!IsCatchBallOfTic(ball->HitFlyInfo().m_iFrame)) return false;
    // Read before CheckAIToCatchError, which changes the state of the catch when he fumbles.
    const bool isInfieldFly = m_pCatchActionInfo.m_bIsInFieldFly;
    if (!CheckAIToCatchError()) return true;
    if (isInfieldFly) JudgeDecisionOfCatchBall(ball, {}, true, false);  // the batter is out all the same
    return false;
}

void KXActionDefender::SetCatchBall(Vec3 actorPos, bool isOut) {
    KXBall* ball = Ball();
    if (!ball) return;
    // The zero vector means "from where he stands"; OnFixedUpdateTo1BaseStandCatch passes the
    // position of first base instead.
    if (actorPos == Vec3{}) actorPos = Actor->GetPosition(true);
    if (Info()->IsNoErrorCatch()) DefenderShow::StopEffect(eCommonEffect::FX_Skill_Cassel);
    if (Info()->m_pTeamInfo) m_iThrowDelayTic = Info()->m_pTeamInfo->GetThrowDelayTic();
    ball->SetAttach(eAttachState::Defense, Actor, HandBone);
    // The ball is attached before the play is judged, and the throw data is cleared only
    // afterwards, so the judging still finds the throw that brought the ball.
    JudgeDecisionOfCatchBall(ball, actorPos, isOut, true);
    m_pThrowInfo.Initialize();
    Single::InGameTutorial()->PlayToThrowBase2();
    Single::InGameTutorial()->PlayToThrowBase1();
}
// Without a motion it returns false and has changed nothing, so the caller can go on as before.
bool KXActionDefender::BeginCatch(bool isRunning) {
    const Motion motion = CatchChoice(*this).CheckAIToCatchMotion();
    if (!motion) return false;
    OnCatchMotionChosen(*motion);
    StopSkillEffect(eEffectActive::Activate_ErrorMinus);
    // Cleared for the new catch, or IsStateToFlyOutWalkCatch could answer from an earlier fly
    // ball.
    m_bIdleFlyOut = false;
    if (m_bFakeCatch) Single::GameState()->ResetFakeCatcher(GetDefensePos());
    // CheckAIToCatchBall stands first and runs in either case, so a fumble can happen here
    // already. A standing fielder who can still catch on the next frame leaves the ball to the
    // ticks of the motion; a running one takes it now.
    const bool reached = CheckAIToCatchBall() && (isRunning || !CanCatchNextFrame(false));
    // A stray throw is taken even when the reach test has failed.
    if (reached || IsStrayThrow()) SetCatchBall({}, false);
    SetAnimCatchBall(*motion);
    return true;
}

// A batter's skill can make an error of any catch.
bool KXActionDefender::IsErrorByBatter(bool isInfielder) {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!hitter || Info()->IsNoErrorCatch()) return false;
    KXBall* ball = Ball();
    KXPlayerInfo* batter = hitter->Info();
    constexpr float LineDrive = 33;  // metres a second
    // This skill settles the answer alone, the later conditions aren't tried. At 35 metres a
    // second an infielder errs; at 30 he doesn't, and an outfielder doesn't at either speed.
    if (batter->GetErrorByLineDriveSkill()) return isInfielder && ball->GetSpeed() > LineDrive;
    const int skillState = batter->SkillRecordInfo.nSkillStateValue;
    const HitData* hit = hitter->m_pHitInfo ? hitter->m_pHitInfo->m_pHitData.get() : nullptr;
    // Only a fly that hasn't bounced counts. 45 * y / z is a rough launch angle in degrees: equal
    // parts give 45, and y 10 with z 20 gives 22.5.
    if (hit && skillState >= 0 && ball->IsState(eBallState::HitToFly) && ball->GetBoundCount() == 0 &&
        batter->IsCurveShotSkill(45 * KXMath::Divide(hit->m_vDirection.y, hit->m_vDirection.z), hit->m_fPower)) {
        DefenderShow::EffectAt(eCommonEffect::FX_Skill_Tilde_02, Actor->GetPosition(true), {}, 2);
        return true;
    }
    const SkillData* skill = batter->GetSkillData();
    return skill && skillState == skill->SkillID && batter->IsOnCondition(eSkillCondition::JustTimingBuff);
}

// True means that the fumble has been carried out: the ball is loose, the other fielders are sent
// after it and the error may be on record. False leaves the ball and the other fielders alone.
bool KXActionDefender::CheckAIToCatchError() {
    KXBall* ball = Ball();
    const bool isInfielder = KXHardKXT::IsInFieldDefender(GetDefensePos());
    const bool byBatter = IsErrorByBatter(isInfielder);
    // The batter's skill forces the mark, so the test below lets the error through even if none
    // was planned for this catch.
    if (byBatter) m_pCatchActionInfo.m_eNotCatch = eNotCatch::Error;
    // A ball that is already loose from a fumble can't be fumbled again.
    if (Info()->IsNoErrorCatch() || ball->IsState(eBallState::ErrorCatch) ||
        m_pCatchActionInfo.m_eNotCatch != eNotCatch::Error)
        return false;

    const eCatchBallHeight height = CatchChoice(*this).GetHeightToCatchPos(GetCatchBallInfo().vCatchPos);
    constexpr float FastInOutfield = 30;  // metres a second
    // For an infielder the height of the catch point decides. An outfielder needs both a low-catch
    // motion and a fast ball: 31 metres a second counts as low, exactly 30 doesn't.
    const bool isLow =
        isInfielder ? height == eCatchBallHeight::Low : IsStateToLowCatch() && ball->GetSpeed() > FastInOutfield;
    const bool isSliding = IsStateToSlidingCatch(), isDive = IsStateToDiveCatch();
    // Drops a planned error of an outfielder on an easy ball: one that isn't low, isn't a fly and
    // needs neither slide nor dive. He then simply catches it.
    if (!byBatter && !isInfielder && !isLow && !ball->IsFlyBall() && !isSliding && !isDive) return false;

    const KXBall::Fumble fumble{.bInFielder = isInfielder, .bLow = isLow, .eHeight = height, .bDiving = isDive};
    if (Single::GameStep()->IsRealPvPStep()) {
        ball->SetPvPCatchError(fumble);
    } else {
        ball->SetCatchError(fumble);
    }
    // The old catch plan is cleared before the others are sent after the loose ball, so they don't
    // start from it.
    Single::GameState()->InitCatchInfo();
    Single::GameState()->m_bIsDefensive = true;
    KXUtil::ForEachToDefender([this](KXActionDefender* defender) {
        // The fumbler is left out because his motion is still running; EndOfCatch can send him
        // after the ball later. Fake catchers are left out as well.
        if (defender != this && !defender->m_bFakeCatch) defender->SetHitsErrorPlay();
    });
    if (Model()) Model()->SetFaceExpression(eFaceExpression::Surpris);
    if (!isSliding && !isDive) {  // nobody is blamed for a ball that was out of reach
        Single::Judge()->SetCatchError(GetDefensePos());
        BlameForFumble();
    }
    // Outside the test for blame on purpose of the flow: a sliding or diving fumble also resets
    // this value and gives the pitcher his buff.
    Info()->m_fBPToError = 0;
    if (KXActor* pitcher = Single::Engine()->GetActorToPitcher()) pitcher->m_pInfo->SkillRecordInfo.SetErrorBuff();
    return true;
}
void KXActionDefender::BlameForFumble() {
    Single::Recorder()->WriteRecordToError(Actor);
    PlayEffectToCatchError();
    SetDecision(eDecisionUnit::Error, eEnterOrder::NONE, eBASE::BASE_NONE);
}
bool KXActionDefender::CheckAIToNotCatch() {
    // Set before the ball is looked at, so the mark stays even when the method returns false.
    // OnEndAnimToFenceJumpCatch reads it when the motion ends.
    m_pCatchActionInfo.m_eNotCatch = eNotCatch::Mistake;
    if (!Ball() || !Ball()->IsFlyBall()) return false;
    // The ball drops off at random to either side, but always downwards, with y between -0.8 and
    // -0.2, and towards negative z.
    Ball()->SetCatchError(KXUtil::RandomVector(-1, 1, -0.8f, -0.2f, -1, -0.9f), -1);
    Single::GameState()->InitCatchInfo();
    Single::GameState()->m_bIsDefensive = true;
    if (Model()) Model()->SetFaceExpression(eFaceExpression::Surpris);
    return true;
}
void KXActionDefender::PlayEffectToCatchError() { DefenderShow::Effect(eCommonEffect::FX_Error, Body()); }

// ---- a motion begins

void KXActionDefender::OnEnterCatchAni(int stateID, int) {
    m_bCathchingAction = true;
    // The two values multiply: a catch speed of 1.2 with an animation bonus of 0.1 plays the clip
    // at 1.32.
    TimeScale = Info()->GetCatchSpeed() * (1 + Info()->GetDefenseAnimationSpeed());
    if (Single::Effect()->IsPlayEffect(eCommonEffect::FX_Skill_Sigurd_03))
        DefenderShow::StopEffect(eCommonEffect::FX_Skill_Sigurd_03);

    // What the thrower's skill shows in the glove, once the ball is there.
    const KXActionDefender* thrower = Single::Engine()->GetActionToDefender(m_pThrowInfo.m_eThrowerDefPos);
    if (thrower && thrower->Info()->GetSkillData()) {
        const int readyFrame = CatchChoice(*this).GetFrameToCatchReady(static_cast<eStateToDefender>(stateID));
        // Position and target are captured by value because the callback runs later, when
        // SetCatchBall may already have cleared m_pThrowInfo.
        Callback<> show(this, "ShowSkillOfThrower",
                        [this, throwerPosition = m_pThrowInfo.m_eThrowerDefPos, throwPos = m_pThrowInfo.m_vThrowPos] {
                            ShowSkillOfThrower(throwerPosition, throwPos);
                        });
        Single::Coroutine()->WaitMatch(std::move(show), Single::Timer()->GetSecToFixedTic(readyFrame));
    }
    if (IsPvPAttack()) {  // what the other client decides comes a little later
        const float time = KXMath::Divide(GetAnimMaxPlayTime(stateID), TimeScale);
        // Slows the clip so that it lasts longer by the ping: one second at scale 1 with a ping of
        // 0.25 gets 1 / 1.25 = 0.8 and takes 1.25 seconds.
        if (time > 0) TimeScale = time / (time + KXPvPMgr::Instance()->GetPingTime());
        const auto& received = KXPvPMgr::Instance()->m_listKxCathedInfo;
        // A decision for him that is already in the list makes the slowing pointless, so the clip
        // hurries to its end instead.
        if (std::ranges::find(received, Info()->PlayerSeq, &KXPvPMgr::KXCatchedAction::iPlayerSeqID) !=
            received.end()) {
            TimeScale = CatchUpSpeed;  // it is here already
            return;
        }
    }
    if (Info()->IsNoErrorCatch()) DefenderShow::Effect(eCommonEffect::FX_Skill_Cassel, Body());
}

void KXActionDefender::ShowSkillOfThrower(eDefensePosition throwerPosition, Vec3 throwPos) {
    // Looked up anew, since this runs some time after the catch motion began and the position may
    // have no fielder by then.
    KXActionDefender* thrower = Single::Engine()->GetActionToDefender(throwerPosition);
    if (!thrower) return;
    using enum eCommonEffect;
    const KXPlayerInfo* info = thrower->Info();
    if (info->IsThrowSpeedMotion(true) && ThrowChoice(*thrower).GetThrowDistID(throwPos) <= eThrowDist::Short) {
        DefenderShow::Effect(FX_Skill_Velko_04, Body());
        DefenderShow::Effect(FX_Skill_Velko_04_1, Body());
        DefenderShow::Sound(eSoundID::Soundeffect_velko_skill_01, Body());
    }
    if (info->IsFlyoutThrowUp()) {
        DefenderShow::Effect(FX_Skill_Velu_03, Body());
        DefenderShow::Effect(FX_Skill_Velu_03_1, Body());
    }
    if (info->IsGunSlingerActivated()) {
        DefenderShow::Effect(FX_Skill_Tavish_02, Body());
        DefenderShow::Effect(FX_Skill_Tavish_02_1, Body());
    }
    // Tests the thrower's condition but plays the effects on the catcher. The result tells whether
    // they were shown, so the last call stops the older effect only when the new one replaces it.
    auto Active = [&](eSkillCondition condition, std::initializer_list<eCommonEffect> effects) {
        if (!thrower->IsActiveSkill(condition)) return false;
        for (eCommonEffect effect : effects) PlayEffectTogether(effect);
        std::erase(m_lstActivatedSkill, info->Card().Skill1);
        return true;
    };
    Active(eSkillCondition::AcrobaticCatch, {FX_Skill_Kip_03, FX_Skill_Kip_03_1});
    Active(eSkillCondition::TieStatThrowRunspeedUp, {FX_Skill_Dov_03_1});
    if (Active(eSkillCondition::JustTimingBuff, {FX_Skill_Teo_03})) StopSkillEffect(FX_Skill_Teo_02_2);
}

void KXActionDefender::OnEnterHighCatchAni(int stateID, int frame) {
    if (Info()->GetHighJumpCatchSkill() > 1) DefenderShow::Effect(eCommonEffect::FX_Skill_High_Jump_Catch, Body());
    OnEnterCatchAni(stateID, frame);
}
void KXActionDefender::OnEnterKipCatchAni(int stateID, int frame) {
    OnEnterCatchAni(stateID, frame);
    if (IsActiveSkill(eSkillCondition::AcrobaticCatch)) PlayEffectTogether(eCommonEffect::FX_Skill_Kip_04_L);
}
void KXActionDefender::OnEnterSuperCatchAni(int stateID, int frame) {
    const Vec3 catchPos = Single::GameState()->GetCatchPosOfFirster();
    const float readyTics =
        static_cast<float>(CatchChoice(*this).GetFixedTicToCatchReady(static_cast<eStateToDefender>(stateID)));
    // The way he would cover at his normal speed until the glove is ready. The ratio stretches it
    // to the real distance: 6 metres to go against 4 gives 1.5, which the super catch ticks pass
    // to RunOn.
    const float way = WayOfTic(Info()->GetStatToRunSpeedOfDefender()) * readyTics;
    fSuperRatio = KXMath::Divide(Distance(Actor->GetPosition(true), catchPos.Flat()), way);
    OnEnterCatchAni(stateID, frame);
}
void KXActionDefender::OnEnterDashCatchReadyAni(int stateID, int frame) {
    const Vec3 point = CheckAIToTrackingBall(true);
    // With no point to run to, or when he is already there, the whole entry is skipped,
    // OnEnterCatchAni included.
    if (point == Vec3{} || IsInDistanceToDest(point)) return;
    DefenderShow::Effect(eCommonEffect::FX_Skill_Quorin_02, Body());
    SetActionDataToRunOfBall(point, {}, 0);
    // The target is set but he stays where he is: PreProcessingToCatchRun returns at once at speed
    // zero.
    m_pRunInfo.m_fSpeed = 0;
    OnEnterCatchAni(stateID, frame);
}
void KXActionDefender::OnEnterDashCatchAni(int stateID, int frame) {
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Quorin_02);
    DefenderShow::Effect(eCommonEffect::FX_Skill_Quorin_01, Body());
    const Vec3 way = (GetCatchBallInfo().vCatchPos - Actor->GetPosition()).Flat();
    // When he already stands at the catch point there is no direction to look in, so the effect
    // keeps its default rotation.
    DefenderShow::EffectAt(eCommonEffect::FX_Skill_Quorin_04, Actor->GetPosition(),
                           way == Vec3{} ? Quat{} : Quat::Look(way), 3);
    OnEnterCatchAni(stateID, frame);
}
void KXActionDefender::OnEnterPassingBall(int, int) {
    m_pRunInfo.m_fSpeed = Info()->GetStatToRunSpeedOfDefender();
    CheckSkillEffect(eEffectActive::Activate_DefendRun);
}
void KXActionDefender::OnExitRunPassingCatch(int, int) {
    // Undoes what the run past the ball left behind: the fake catch, the clip speed and the effect
    // that OnEnterPassingBall asked for.
    m_bFakeCatch = false;
    TimeScale = 1;
    StopSkillEffect(eEffectActive::Activate_DefendRun);
}
void KXActionDefender::OnEnterFlyCatch(int, int) {
    // Drawn only when no delay is left, so entering the state again doesn't restart one that is
    // still running.
    if (m_fDelayFlyOutIdle <= 0) m_fDelayFlyOutIdle = KXUtil::RandomRange(0.5f, 1.5f);
    m_bIdleFlyOut = true;
    if (Info()->IsNoErrorCatch()) DefenderShow::Effect(eCommonEffect::FX_Skill_Cassel, Body());
}
void KXActionDefender::OnEnterBallCatchWait(int stateID, int) { SetLookToBall(stateID); }
void KXActionDefender::OnChangeAnimToCatch(int, int) {
    if (Model()) Model()->SetFaceExpression(eFaceExpression::Normal);
}
void KXActionDefender::OnChangeAnimToSlidingCatch(int stateID, int frame) {
    const float standSpeed = Info()->GetFastStanding();
    if (standSpeed != 1) CheckSkillEffect(eEffectActive::Activate_Fast);
    // Sets the speed of the stand-up. OnEndAnimToSlidingCatch puts TimeScale back to 1 before it
    // changes the state, so the speed of the catch itself isn't carried over.
    TimeScale = standSpeed * (1 + Info()->GetDefenseAnimationSpeed());
    OnChangeAnimToCatch(stateID, frame);
}

// ---- while it lasts

void KXActionDefender::PreProcessingToCatchRun(float slowDown, bool keepsGoing) {
    RunActionInfo& run = m_pRunInfo;
    // Speed zero means that he isn't to run, so his target must not be moved either.
    if (run.m_fSpeed == 0) return;
    if (IsHaveBall() || m_pCatchActionInfo.IsPreProcessingToCatchRun() || m_bFakeCatch) {
        // The factor works on every tick: 6 metres a second with 0.9 becomes 5.4, then 4.86. The
        // inner min keeps a factor above 1 from speeding him up, and the max keeps him from
        // running backwards.
        run.m_fSpeed = std::max(std::min(run.m_fSpeed, run.m_fSpeed * slowDown), 0.0f);
    }
    const Vec3 ownPos = Actor->GetPosition(true),
               target = (run.m_pRunTarget ? run.m_pRunTarget->m_vPos : run.m_vTargetPos).Flat();
    if (!IsInDistanceToDest(target)) return;
    // Normally he overruns along the line on which he came. With keepsGoing, or when he stands
    // exactly on the target, that line is empty and the way he faces is used.
    const Vec3 way = keepsGoing ? Vec3{} : KXMath::GetDirectionZeroY(ownPos, target);
    // The moving target is dropped first, or it would go on overriding the fixed point set next.
    run.SetTargetTransformToRun(nullptr);
    SetTargetPos(target + (way == Vec3{} ? Actor->GetDirection() : way));  // he can't stop at once
}
void KXActionDefender::RunOn(float speedRatio) {
    RunningToPosition(speedRatio);
    RunningToTarget();
}
void KXActionDefender::RunToCatch(float slowDown) {
    PreProcessingToCatchRun(slowDown, false);
    RunOn(1);
}
bool KXActionDefender::CatchIfReached() {
    if (!CheckAIToCatchBall()) return false;
    SetCatchBall({}, false);
    return true;
}

void KXActionDefender::StandCatch(Vec3 actorPos) {
    if (!CheckAIToCatchBall()) {
        // On the attacking side of a PvP match the received decisions are tried when his own test
        // doesn't give him the ball.
        if (IsPvPAttack()) SetCathedAction();
        return;
    }
    SetCatchBall(actorPos, false);
    const Decision decision = HeldBallChoice(*this).CheckAIToNotTagRunCatchedAction();
    // A throw, tag or run cuts into the catch motion at once. Holding the ball or idling doesn't:
    // the motion plays on, and EndOfCatch asks again.
    if (!decision.bThrowToHold && !decision.bCatchIdleToStand) SetAnimToCatchedAction(decision, {});
}
void KXActionDefender::OnFixedUpdateToStandCatch(int) { StandCatch({}); }
// First base is passed as his place, so the play is judged from the base and not from where the
// stretch has left his body.
void KXActionDefender::OnFixedUpdateTo1BaseStandCatch(int) { StandCatch(KXHardKXT::GetPosToBase(eBASE::BASE_1, true)); }
void KXActionDefender::OnFixedUpdateToSlidingCatch(int) {
    CatchIfReached();
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_Sliding(IsOutfielder(Info())));
}
void KXActionDefender::OnFixedUpdateToDiveCatch(int) {
    CatchIfReached();
    // After tick 25 he lies still, but the test for the ball goes on to the end of the motion.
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
        // At the fence reaching the ball isn't enough: m_bHardCatchCheck decides between a catch,
        // judged as an out, and a ball that drops off his glove.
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
void KXActionDefender::RollToCatch(int lastTic, int turnTic) {
    constexpr float Loss = 0.997f;
    CatchIfReached();
    // From here on the roll carries him no further, though the catch was still tested above. The
    // loss is small: 25 ticks at 0.997 leave about 93 percent of the speed.
    if (m_iCurFixedTic > lastTic) return;
    if (m_iCurFixedTic == turnTic) Actor->SetRotation(Quat::Around(Axis::Up, 2) * Actor->GetRotation());
    RunToCatch(Loss);
}
void KXActionDefender::OnFixedUpdateToDiveRollCatch(int) { RollToCatch(25, 19); }
void KXActionDefender::OnFixedUpdateToDiveRollLowCatch(int) { RollToCatch(29, 14); }
// A turn tick of -1 doesn't occur, so this slide keeps its direction.
void KXActionDefender::OnFixedUpdateToKneeSlidingCatch(int) { RollToCatch(25, -1); }
void KXActionDefender::OnFixedUpdateToSuperDiveCatch(int) {
    CatchIfReached();
    // A factor of 1 takes no speed away; the call is here to move the target on once he has
    // reached it.
    PreProcessingToCatchRun(1, false);
    // The two windows brake in turn. If the factor applies on each of these 18 ticks, 8 metres a
    // second fall to about 3.2, and the next window brakes harder. Once he holds the ball he
    // slides on the way he faces.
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
    // He keeps moving with the ball, so the play is judged again on each tick from his new place.
    if (IsHaveBall()) JudgeDecisionOfCatchBall(Ball(), Actor->GetPosition(true), false, false);
}
// There is no test for the ball here: he only runs past it.
void KXActionDefender::OnFixedUpdateToRunPassingCatch(int) { RunToCatch(0.985f); }

// ---- jumps

void KXActionDefender::JumpArc(float part) {
    const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
    constexpr float RaisedArm = 0.4f;  // metres above his head
    const float reach = BodyHeight(Info()) + RaisedArm;
    // How far his feet must rise for the raised glove to meet the ball: a ball at 3.4 and a body
    // of 1.8 give 3.4 - 2.2 = 1.2. Without a catch plan the jump is 3.5 high.
    const float peak = catchInfo ? catchInfo->m_pBallHistory->m_vPos.y - reach : 3.5f;
    // part runs from 0 on the ground to 1 at the top. He rises fast and hangs near the peak: at
    // 0.5 the sine is 0.707, rest is 0.293 and the height is already about 91 percent of the peak.
    const float rest = 1 - Sin(Clamp01(part) * Pi / 2);
    Vec3 pos = Actor->GetPosition();
    pos.y = peak * (1 - rest * rest) + 0.005f;
    Actor->SetPosition(pos, false, true);
    KeepShadowOnGround();
}
void KXActionDefender::OnFixedUpdateToFrontHighJump(int, int frame) {
    // Up from frame 8 to the top at 18, down again until 28; frames 13 and 23 both give 0.5.
    // Outside this range his height is left alone.
    if (frame >= 8 && frame <= 28)
        JumpArc(frame < 18 ? static_cast<float>(frame - 8) / 10 : static_cast<float>(28 - frame) / 10);
    CatchIfReached();
}
void KXActionDefender::OnFixedUpdateToSideHighJump(int, int frame) {
    RunToCatch(Single::HardValue()->GetDefDecCatchSpeed_SideJump(IsOutfielder(Info())));
    // The way up takes 9 frames and the way down 10, hence the two divisors: frame 13 gives 10 /
    // 10, the top.
    if (frame >= 4 && frame <= 23)
        JumpArc(frame < 13 ? static_cast<float>(frame - 4) / 9 : static_cast<float>(23 - frame) / 10);
    CatchIfReached();
}

// The clips of these jumps carry the body: their way is stretched so that it leads to the ball.
Quat KXActionDefender::TurnOfMotion() const {
    // The clip's way is laid out along -Forward, so that is the direction turned onto the way he
    // faces.
    return Quat::Around(Axis::Up, KXPhysicsKXT::GetAngleToPosition(-Axis::Forward, Actor->GetDirection()));
}
void KXActionDefender::PlaceOnMotion(int stateID, int frame) {
    const ActionState* state = GetStateInfo(stateID);
    if (!state) return;
    const Quat turn = TurnOfMotion();
    auto Place = [&](int i) {
        // Only the way over the ground is stretched. With a ratio of 1.5 a clip offset of 2 along
        // x becomes 3, while the height of the jump stays as it was animated.
        const Vec3 way = turn * state->GetAnimMovePos(i);
        return Vec3{way.x * m_vRatioMove, way.y, way.z * m_vRatioMove} + m_vPosOrigin - m_vPosAdjust;
    };
    Actor->m_vBeforeUpdatePos = Place(frame);
    Actor->m_vNextPos = Place(frame + 1);
    KeepShadowOnGround();
}
// How much of the clip's way is free.
void KXActionDefender::StopMotionAtObstacle(int stateID) {
    const ActionState* state = GetStateInfo(stateID);
    if (!state || !state->IsAnimMoveInfo()) return;
    // From the first to the last position of the clip, unstretched, so the ratio found below is a
    // share of the clip's own way.
    const Vec3 way =
        TurnOfMotion() * (state->GetAnimMovePos(state->GetCntToAnimMoveInfo() - 1) - state->GetAnimMovePos(0));
    const Vec3 from = {m_vPosOrigin.x, 0.01f, m_vPosOrigin.z},
               to = {m_vPosOrigin.x + way.x, 0.02f, m_vPosOrigin.z + way.z};
    const float length = Vec3{way.x, 0.01f, way.z}.Length();
    // A way of 4 metres with an obstacle after 3 gives 0.75, and PlaceOnMotion then lets him come
    // down in front of it. With nothing in the way the ratio stays as it was; very short ways are
    // left out because the division would blow up.
    if (auto hit = KXPhysicsKXT::CheckPlayerCollision(from, to, 0.6f); hit && length > 0.1f)
        m_vRatioMove = Distance(from, hit->point) / length;
}
void KXActionDefender::OnEnterHighJumpCatchAni(int stateID, int) {
    SetAnimationInitialPosition(stateID);
    const ActionState* state = GetStateInfo(stateID);
    // A throw comes to where he stands: only to a batted ball must the jump lead him.
    const bool isThrown = Ball() && Ball()->IsState(eBallState::Throw);
    // The zero vector skips the stretching below, so a thrown ball leaves the ratio untouched.
    const Vec3 catchPos = isThrown ? Vec3{} : Single::GameState()->GetCatchPos(GetDefensePos()).Flat();
    if (state && !(catchPos == Vec3{})) {
        constexpr int CatchFrame = 6;
        constexpr Vec3 HandWay{0.10638f, 0.0052788f, 0};  // of the glove against the body, metres
        const Vec3 way = (state->GetAnimMovePos(CatchFrame) - state->GetAnimMovePos(0)).Flat() + HandWay;
        // Fits the clip so that the glove is at the catch point on CatchFrame: if it travels 2
        // metres by then and the ball comes down 3 away, the ratio is 1.5.
        m_vRatioMove = Distance(m_vPosOrigin, catchPos) / way.Length();
    }
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_02);
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_04);
    DefenderShow::Sound(eSoundID::Soundeffect_skill_zef_jump, Body());
}
void KXActionDefender::OnEnterHighJumpCatchDownAni(int stateID, int) {
    StopMotionAtObstacle(stateID);
    SetAnimationInitialPosition(stateID);
}
void KXActionDefender::OnFrameUpdateToHiJumpWithAnimation(int stateID, int frame) { PlaceOnMotion(stateID, frame); }
void KXActionDefender::OnFrameUpdateToJumpCatchDown(int stateID, int frame) {
    if (CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos())) --catchInfo->m_iTicToStatOfWait;
    PlaceOnMotion(stateID, frame);
}

// ---- frames that show something

void KXActionDefender::OnFrameUpdateToSliding(int, int frame) {
    // One fixed frame, so the dust rises once in a slide.
    if (frame != 10 || !HandBoneSpine1) return;
    const Vec3 ground = HandBoneSpine1->Position().Flat();
    if (BallEffects::IsClay(ground))  // what grass raises comes with the clip, and hides less of him
        DefenderShow::EffectAt(eCommonEffect::Fx_TackleLand, ground, {}, 0);
}
void KXActionDefender::OnFrameUpdateToDive(int stateID, int frame) { OnFrameUpdateToSliding(stateID, frame); }
void KXActionDefender::OnFrameUpdateToDiveRoll(int, int frame) {
    if (frame == 1) DefenderShow::Effect(eCommonEffect::Fx_Skill_Dive_Roll, Body());
}
void KXActionDefender::OnFrameUpdateToAcrobaticCatch(int stateID, int frame) {
    if (frame != 0 || !IsActiveSkill(eSkillCondition::AcrobaticCatch)) return;
    using enum eCommonEffect;
    // IsFrom takes a stretch of the state enum, so the bounds must follow its order: the high
    // catches begin with the forehand, the middle ones with the backhand. Whatever lies in neither
    // stretch gets the effect of the low catch.
    const bool isHigh = IsFrom(stateID, FielderR_Skill_Kip_Forehand_High_Catch, FielderR_Skill_Kip_Backhand_High_Catch);
    const bool isMiddle = IsFrom(stateID, FielderR_Skill_Kip_Backhand_Mid_Catch, FielderR_Skill_Kip_Forehand_Mid_Catch);
    PlayEffectTogether(isHigh ? FX_Skill_Kip_02_2 : isMiddle ? FX_Skill_Kip_02 : FX_Skill_Kip_02_1);
    if (!isHigh) PlayEffectTogether(FX_Skill_Kip_04_L);
}

// ---- a motion ends

bool KXActionDefender::ActOnCaughtBall() {
    if (!HeldBallChoice(*this).CheckExceptionToCatchedAction()) return false;
    if (!SetAnimToCatchedAction(HeldBallChoice(*this).CheckAIIdleOfWithBallToCatchedAction(), {}))
        SetAnimIdle(eDefenderAimToWait::CatchedBall);
    return true;
}
void KXActionDefender::EndOfCatch(bool holds) {
    // The resets come before ActOnCaughtBall, which may start a new motion; done afterwards they
    // would wipe out the speed and marks of that motion.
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
            holds ? SetAnimThrowToHoldOfLerp() : SetAnimIdle(eDefenderAimToWait::None);
        }
    }
    // Cleared last, because the branches above still read from it whether he missed or fumbled.
    m_pCatchActionInfo.Initialize();
}
void KXActionDefender::OnEndAnimToCatch(int, int) { EndOfCatch(true); }
void KXActionDefender::OnEndAnimToSlidingCatch(int stateID, int) {
    TimeScale = 1;
    m_bCathchingAction = false;
    // He may get up slowly only when the bases are empty and the ball was caught as a fly;
    // otherwise the diving catches use the fast stand-up.
    const bool hasTime = Single::GameState()->GetRunnerCount() == 0 && Single::GameState()->IsFlyCatchMan();
    switch (static_cast<eStateToDefender>(stateID)) {
    case SlidingCatch_Front: ChangeToState(SlidingCatch_FrontStand, 0); break;
    case DiveCatch_Forehand: ChangeToState(hasTime ? DiveCatch_ForehandStand : DiveCatch_ForehandStandFast, 0); break;
    case DiveCatch_Backhand: ChangeToState(hasTime ? DiveCatch_BackhandStand : DiveCatch_BackhandStandFast, 0); break;
    default: break;
    }
    if (!IsStateToFlyOutWalkCatch(false) && IsHaveBall())
        JudgeDecisionOfCatchBall(Ball(), Actor->GetPosition(true), false, false);
}
void KXActionDefender::OnEndAnimSuperCatch(int stateID, int frame) {
    OnEndAnimToCatch(stateID, frame);
    DefenderShow::StopEffect(eCommonEffect::FX_Skill_Vey_01);
}
void KXActionDefender::OnEndAnimSuperCatchOut(int, int) {
    TimeScale = 1;
    m_bCathchingAction = false;
    // Found by its distance in the state enum, so a state inserted between the two would break the
    // pairing.
    ChangeToState(After(GetNowState(), 3), 0);  // its stand-up
}
void KXActionDefender::OnEndAnimDashCatch(int stateID, int) {
    m_bCathchingAction = false;
    TimeScale = 1;
    m_pRunInfo.m_fSpeed = 0;
    if (HeldBallChoice(*this).CheckExceptionToCatchedAction()) {
        const Decision decision = HeldBallChoice(*this).CheckAIIdleOfWithBallToCatchedAction();
        // Only a throw to a base may skip the stand-up, and not with the shortest motion.
        // Everything else waits until he is on his feet.
        if (decision.eBaseToThrow != eBASE::BASE_NONE && decision.eThrowMotion != Throw_Shortest) {
            // CatchedAction takes the first part that is set, so a tag or a base to cover in the
            // full decision would win over the throw.
            Decision toBase;  // the throw alone, whatever else was decided
            toBase.bCheckOK = true;
            toBase.bIsBookingThrow = decision.bIsBookingThrow;
            toBase.eBaseToThrow = decision.eBaseToThrow;
            toBase.eThrowMotion = decision.eThrowMotion;
            toBase.eAimToThrow = decision.eAimToThrow;
            toBase.eCatcherOfThrow = decision.eCatcherOfThrow;
            SetAnimToCatchedAction(toBase, {});
            // This exit doesn't pass through EndOfCatch, so it clears the record of the catch
            // itself.
            m_pCatchActionInfo.Initialize();
            return;
        }
    }
    // Catches and stand-ups follow the same order in the enum: the third catch state is 2 steps on
    // and leads to the third stand-up.
    const int steps = stateID - static_cast<int>(Dash_Catch_Backhand_High);
    ChangeToState(After(Dash_CatchOut_Backhand_High_Stand, steps), 0);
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
    const bool throws = Single::GameState()->GeMainSafeToRunnerCount() != 0 && !Single::GameState()->Is3Out();
    if (IsState(Fence_L_JumpCatch_Backhand) || IsState(Fence_R_JumpCatch_Backhand)) {
        // Two follow-up states stand behind each backhand catch: the second when there is still a
        // runner to play on and fewer than three outs, else the first.
        ChangeToState(After(GetNowState(), throws ? 2 : 1), 0);
    } else {
        SetAnimIdle(eDefenderAimToWait::None);
    }
}
void KXActionDefender::OnEndAnimToSkillJumpCatch(int stateID, int frame) {
    // Judged before the end of the catch is handled, since that may already start a throw.
    if (IsHaveBall()) JudgeDecisionOfCatchBall(Ball(), Actor->GetPosition(true), false, false);
    OnEndAnimToCatch(stateID, frame);
}
void KXActionDefender::OnEndAnimToJumpCatchStand(int, int) {
    // Only the clip speed is reset: the catch goes on into its landing stand, so
    // m_bCathchingAction isn't touched here.
    TimeScale = 1;
    ChangeToState(FielderR_Skill_Zef_JumpCatch_Down_Stand, 0);
    PlayEffectTogether(eCommonEffect::FX_Skill_Zef_03_1);
}
