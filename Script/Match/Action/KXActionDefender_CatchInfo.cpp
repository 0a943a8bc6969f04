// Who can be where the ball will be. The whole flight is known as soon as the ball is hit: every fielder looks for the
// first tick of it at which he could be there, and the match state keeps the fastest of them.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/CatchChoice.h"
#include "Script/Match/Action/FielderHelpers.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Ball/Skill/KXSkill.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

using enum eStateToDefender;
using eNotCatch = CatchActionInfo::eNotCatch;
using namespace FielderHelpers;

namespace {
constexpr float FakeDistance = 17;  // metres from the ball within which a late fielder still runs for it

// Ticks until a fielder reacts: the stronger the batter against his defence, the later.
int ReactionTics(KXPlayerInfo* info) {
    if (Single::Hard()->IsNoStatDefense()) return 0;
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    const float power = hitter ? KXMath::Divide(hitter->m_pInfo->GetStatToHitPower(), info->GetStatToDefense()) : 0;
    const HardValueTable& table = *Single::HardValue();
    const bool isOutfielder = info->eGroupPosition() == eGroupPosition::OutFielder;
    const int usualTics =
        info->GetDefenseDelayBySkill(isOutfielder ? table.i_DEF_OUT_TicToStatOfWait : table.i_DEF_TicToStatOfWait);
    const int waitTics = Clamp(ToInt(0.5f * power * static_cast<float>(usualTics)), 0, std::max(usualTics, 0));
    return ToInt(std::nearbyint(static_cast<double>(waitTics) / static_cast<double>(Single::Timer()->GetGameSpeed())));
}

bool IsFoulGround(Vec3 pos) {
    Hit hit;
    return KXPhysicsKXT::CheckGroundCollision({pos.x, 1, pos.z}, {pos.x, -1, pos.z}, 0.1f, hit) &&
           KXBall::GetEnumToCollider(hit) == eStadiumCollider::FoulZone;
}

// He goes for a ball that he will just miss.
void FeignCatch(const KXActionDefender& fielder, const HitFlyHistory& history, int lateTics, int reactionTics) {
    const eDefensePosition ownPosition = fielder.GetDefensePos();
    const int Window = KXTimerKXT::GetRevisionAbility(18), WindowAtCorner = KXTimerKXT::GetRevisionAbility(9);
    constexpr float InItsWay = 0.5f, TooNear = 5;  // metres
    const bool isAtCorner = ownPosition == eDefensePosition::BASE1 || ownPosition == eDefensePosition::BASE3;
    const float window = Single::Timer()->GetFixedTicToGameSpeed(isAtCorner ? WindowAtCorner : Window),
                distance = Distance(fielder.Actor->GetPosition(true), history.m_vPos);
    if (ownPosition == eDefensePosition::CATCHER || distance >= FakeDistance || window <= static_cast<float>(lateTics))
        return;
    const bool isHardAtPitcher = ownPosition == eDefensePosition::PITCHER && history.m_fSpeed >= HardHit;
    const bool stops = isHardAtPitcher && Abs(history.m_vPos.x) <= InItsWay;
    if (isHardAtPitcher && !stops && distance < TooNear) return;
    Single::GameState()->AddFakeCatchInfo(ownPosition, ToInt(distance * 100), reactionTics, history,
                                          std::numeric_limits<float>::max(), stops);
}
}  // namespace

// ---- the search

namespace {
// Of a fielder who goes for the ball, metres a second.
float ChaseSpeed(KXPlayerInfo* info, float normalSpeed) {
    float speed = normalSpeed * (1 + info->GetRunSpeedByChasingBallSkill()) *
                  (1 + info->SkillRecordInfo.GetActionRunSpeedByBuff()) *
                  (1 + info->GetActionRunSpeedByDefenseAniFast());
    if (KXSkill* skill = info->GetSkillObject())
        speed *= 1 + 0.01f * static_cast<float>(skill->GetSpeedMoveBySkill(info));
    return speed;
}

// Whether this fielder may catch the ball at that moment of its flight. A pitch that got away and a fumbled ball are
// live in foul ground, too.
bool IsHisToCatch(const KXActionDefender& fielder, const HitFlyHistory& history, const CatchSearch& search) {
    const bool bounced = history.m_iBoundCnt > 0;
    if (fielder.GetDefensePos() == eDefensePosition::PITCHER && history.m_fSpeed >= HardHit) return false;
    if (search.bFumbled) return bounced;
    const bool beforeFirst = history.m_vPos.z < KXHardKXT::GetPosToBase(eBASE::BASE_1).z;
    const bool isWildPitch = Ball() && Ball()->IsState(eBallState::PitchFly);
    return !bounced || !beforeFirst || isWildPitch || !IsFoulGround(history.m_vPos);
}
}  // namespace

Vec3 KXActionDefender::WayOfMotion(eStateToDefender motion) const {
    const auto stateID = static_cast<int>(motion);
    const ActionState* state = GetStateInfo(stateID);
    if (!state) return {};
    const float turn = KXPhysicsKXT::GetAngleToPosition(-Axis::Forward, Actor->GetDirection());
    return Quat::Around(Axis::Up, turn) *
           (state->GetAnimMovePos(GetMaxFrame(stateID)) - state->GetAnimMovePos(0)).Flat();
}

// He dashes when he would be late by no more ticks than the dash makes up.
bool KXActionDefender::DashesTo(const HitFlyHistory& history, const SkillData& dash, int ballTics, int neededTics) {
    constexpr int EarliestDash = 8;
    std::erase(m_lstActivatedSkill, dash.SkillID);
    const int mostTics = dash.Special(1), lateTics = neededTics + dash.Special(2) - ballTics;
    if (ballTics < EarliestDash || lateTics <= 0 || lateTics > mostTics ||
        !Info()->IsDashCatch(CatchChoice(*this).GetDirection3DToCatchPos(history.m_vPos), history.m_iBoundCnt))
        return false;
    m_lstActivatedSkill.push_back(dash.SkillID);
    return true;
}

void KXActionDefender::CalcCatchInfo(const HitInfo* hitInfo, int flightFrame, CatchSearch search) {
    if (!hitInfo || !hitInfo->m_pSimulInfo) return;
    m_bCathchingAction = false;
    const SimulInfoToHitFly& flight = *hitInfo->m_pSimulInfo;
    const std::vector<int>& flightTics = flight.TicToCatch();
    KXPlayerInfo* info = Info();
    const Vec3 ownPos = Actor->GetPosition(true);
    const int reactionTics = ReactionTics(info);
    const float bodyHeight = BodyHeight(info);
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    const bool isBunt = hitter && hitter->m_pHitInfo && hitter->m_pHitInfo->m_bIsBunt;
    const float normalSpeed = GetRunSpeedToRunType(eDefenderTypeToRun::Normal),
                firstSpeed = ChaseSpeed(info, normalSpeed);
    float runSpeed = firstSpeed;

    // What skills allow: higher jumps, a jump that throws at once, a dive over a long way, a dash that saves ticks.
    float jumpRatio = std::max({1.0f, info->GetHighJumpCatchSkill(), info->GetHighJumpCatchThrow()});
    const bool throwsInJump = info->IsOnCondition(eSkillCondition::JumpCatchThrow) && IsBallState(eBallState::HitToFly);
    bool mayBoost = info->IsSuperCatch();
    const SkillData* dash = info->GetSkillData();
    if (dash && dash->Condition != eSkillCondition::DashCatch) dash = nullptr;

    // After some catches he has to get up first, and comes a little way with it.
    const Motion hold = GetAnimThrowToHold();
    const int holdTics = hold ? GetMaxFrame(static_cast<int>(*hold)) : 0;
    const Vec3 holdWay = hold ? WayOfMotion(*hold) : Vec3{};

    for (size_t i = 0; i < flightTics.size(); ++i) {
        const HitFlyHistory* found = flight.FindHistory(flightTics[i]);
        if (!found) continue;
        const HitFlyHistory& history = *found;
        const bool bounced = history.m_iBoundCnt > 0;
        if (isBunt && bounced) runSpeed = normalSpeed * (1 + info->GetBoundByBuntSkill(false));
        if (throwsInJump && bounced) jumpRatio = 1;
        const float reach = history.m_bIsUp ? KXHardKXT::GetDistToCatchBall(bodyHeight)
                                            : KXHardKXT::GetCatchBallHeightToJump(bodyHeight);
        if (history.m_vPos.y > reach * jumpRatio || Distance(ownPos, history.m_vPos) > search.fDistToLimit) continue;

        constexpr float JumpHeight = 2.5f, BoostedRun = 1.15f;
        int jumpTics = jumpRatio > 1 && history.m_vPos.y > JumpHeight ? GetJumpTic() : 0;
        if (throwsInJump) runSpeed = firstSpeed * info->GetJumpCatchThrowRunSpeedRatio(history.m_iTic);
        const bool boosted = mayBoost && history.m_iBoundCnt <= 1;
        int waitTics = search.iTicToDelay + reactionTics;
        Vec3 goal = history.m_vPos;
        if (hold) {
            waitTics = std::max(waitTics, holdTics);
            goal = goal.Flat() - holdWay;
            jumpTics = 0;
        }
        int neededTics = jumpTics + waitTics + GetTicToMove(goal, boosted ? runSpeed * BoostedRun : runSpeed);
        const int ballTics = history.m_iTic - flightFrame;
        if (dash && DashesTo(history, *dash, ballTics, neededTics)) neededTics = ballTics;

        const bool isLast = i + 1 == flightTics.size();  // he runs to where it comes to rest
        if (ballTics < neededTics && !isLast) {
            if (!search.bFumbled) FeignCatch(*this, history, neededTics - ballTics, reactionTics);
            continue;
        }
        // A fair ball that rolls along the foul line is left to go foul, but fetched if it stays there.
        const bool staysFair = isLast && flight.m_eDecision == eDecisionToHit::Hits;
        if (!staysFair && !IsHisToCatch(*this, history, search)) continue;
        const int LongRun = KXTimerKXT::GetRevisionAbility(50);  // ticks that the long dive is for
        if (boosted && neededTics < LongRun) {
            mayBoost = false;
            continue;
        }
        Single::GameState()->AddCatchInfo(GetDefensePos(), neededTics, reactionTics, history,
                                          static_cast<float>(neededTics - history.m_iBoundTic));
        return;
    }
}
void KXActionDefender::CalcCatchInfo(CatchSearch search) {
    if (!Ball()) return;
    const HitFlyBallInfo& flight = Ball()->HitFlyInfo();
    CalcCatchInfo(flight.m_pHitInfo.get(), flight.m_iFrame, search);
}
void KXActionDefender::CalcCatchInfo_To_SimulBall() {
    KXBall* ball = Single::Engine()->GetSaveSimulBall();
    if (!ball) return;
    HitInfo hit;  // that ball keeps only the flight
    hit.m_pSimulInfo = ball->HitFlyInfo().m_pSimulInfo.DeepCopy();
    CalcCatchInfo(&hit, 0, {});
}
void KXActionDefender::OnlyCalcCatchInfo(const HitInfo* hitInfo) { CalcCatchInfo(hitInfo, 0, {}); }
int KXActionDefender::GetJumpTic() const { return Info()->GetHighJumpCatchThrow() > 1 ? 0 : 5; }

// ---- how the catch will end, drawn when the ball is hit

void KXActionDefender::CalcCatchError() {
    m_pCatchActionInfo.Initialize();
    if (IsInFieldFly()) Single::GameState()->m_bIsInFieldFly = m_pCatchActionInfo.m_bIsInFieldFly = true;
    if (IsCatchError()) {
        float saveChance = 0;  // chance that a skill saves him from the error
        if (Info()->HaveKeystoneBuffSS2BStatUp()) {
            saveChance = Info()->GetErrorReductionBySS2BStatUp();
        } else if (KXSkill* skill = Info()->GetSkillObject()) {
            saveChance = static_cast<float>(skill->GetSkillReductionErrorBySkill(Info())) * 0.01f;
        }
        if (saveChance <= 0 || !KXUtil::RandomTrue(saveChance)) m_pCatchActionInfo.m_eNotCatch = eNotCatch::Error;
    } else if (IsDelayCatch()) {
        m_pCatchActionInfo.m_eNotCatch = eNotCatch::DelayCatch;
    }
}
namespace {
std::optional<bool> FixedDraw() {  // by a developer's switch or in the tutorial
    const KXHardKXT* hard = Single::Hard();
    if (hard->IsNoStatDefense() || KXHardKXT::IsTutorialMode()) return false;
    if (hard->IsDefenderMistate()) return true;
    return hard->IsEditHitBalance() ? std::optional(false) : std::nullopt;
}
}  // namespace
bool KXActionDefender::IsCatchError() {
    if (std::optional<bool> fixed = FixedDraw()) return *fixed;
    const CatchPoint point = GetCatchBallInfo();
    return KXHardKXT::IsDefenseError(Info()->GetStatToError(), Info()->m_fBPToError, Info()->Health, Info(),
                                     GetTicToMove(point.vCatchPos), point.iTicOfBallCatch);
}
bool KXActionDefender::IsDelayCatch() {
    if (std::optional<bool> fixed = FixedDraw()) return *fixed;
    return KXUtil::RandomTrue(1 - Info()->GetStatToDelayCatch());
}
bool KXActionDefender::IsInFieldFly() const {
    const KXGameState* state = Single::GameState();
    KXBall* ball = Ball();
    return ball && ball->IsInGroundToFirstBound() && !ball->HitFlyInfo().IsDecisionToFoul() &&
           ball->GetMaxHitHeight() >= Single::HardValue()->f_InInFieldFlyOfHeight && state->IsFlyCatchMan() &&
           !Single::Judge()->m_bIsBunt && state->m_iOutCount <= 1 &&
           (state->IsMainSafeToBase12() || state->IsMainSafeToALL());
}
bool KXActionDefender::IsHardCatchBall() const {
    if (Single::Hard()->IsEditHitBalance()) return Single::Hard()->IsEditHitBalanceOutFind();
    if (m_bFakeCatch) return true;
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    return hitter && KXUtil::RandomTrue((Info()->GetStatToDefense() - hitter->Info()->GetStatToHitPower() + 1) * 0.5f);
}

// ---- while the ball is loose

namespace {
// A ball that was to be caught rolling, but has come to rest before that: he fetches it from where it lies.
bool RestsEarly(const KXBall& ball, const HitFlyHistory& history) { return ball.IsStop() && !history.m_bIsStop; }
}  // namespace

bool KXActionDefender::IsMyCatchFlyBall() const {
    return Ball() && Ball()->IsFlyBall() && Single::GameState()->IsFlyCatchMan(GetDefensePos());
}
bool KXActionDefender::IsMyCatchBallToFirster() {
    if (!Ball() || !(Ball()->IsHitFlyBall() || Ball()->IsPitchFlyBall())) return false;
    const bool isFake = Single::GameState()->GetFakeCatchInfo(GetDefensePos()) != nullptr;
    m_bFakeCatch |= isFake;
    return isFake || Single::GameState()->IsCatchBallToFirster(GetDefensePos());
}
bool KXActionDefender::CheckExceptionToCatchBall() {
    if (!m_bIsSelfAction || !Ball() || IsWhoCatchBall()) return false;
    return Ball()->IsHitFlyBall() || Ball()->IsPitchFlyBall() ? IsMyCatchBallToFirster() : IsMyThrowCatcher();
}
bool KXActionDefender::IsWaitToTrackingBall() {
    const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
    return catchInfo && catchInfo->m_iTicToStatOfWait > 0 && CheckExceptionToTrackingBall();
}
bool KXActionDefender::IsCatchBallOfTic(int ballTic) const {
    const CatchBallInfo* catchInfo = Single::GameState()->GetCatchInfo(GetDefensePos());
    if (!catchInfo) return false;
    constexpr int LatestWord = 10;  // ticks before the catch: the match waits for the other client's draws
    const int ticsLeft = catchInfo->m_pBallHistory->m_iTic - ballTic;
    if (ticsLeft <= LatestWord && IsPvPAttack() && !Single::GameState()->PvPCatchInfo)
        Single::Engine()->Pause(true, ePauseReason::PeerCatch);
    return ticsLeft < 1;
}

KXActionDefender::CatchPoint KXActionDefender::GetCatchBallInfo() const {
    KXBall* ball = Ball();
    CatchPoint point;
    if (!ball) return point;
    if (ball->IsState(eBallState::Throw)) {
        constexpr int ForeseenTics = 16;
        point.vCatchPos = ball->GetPosToThrow();
        if (ball->ThrowInfo().m_iBound > 0) point.vCatchPos.y = ball->GetPosition().y;
        point.iTicOfBall = ball->GetTicToThrow();
        if (point.iTicOfBall <= ForeseenTics) point.vCatchPos = ball->SimulEulerToThrow(point.iTicOfBall);
        return point;
    }
    if (!ball->IsStates({eBallState::HitToFly, eBallState::ErrorCatch, eBallState::PitchFly})) return point;
    const CatchBallInfo* catchInfo = PlannedCatch(*this);
    if (!catchInfo) return point;
    const HitFlyHistory& history = *catchInfo->m_pBallHistory;
    const bool rests = RestsEarly(*ball, history);
    point.vCatchPos = rests ? ball->GetPosition() : history.m_vPos;
    point.iTicOfBallCatch = history.m_iTic;
    point.iTicOfBall =
        history.m_bIsStop || rests ? GetTicToMove(point.vCatchPos) : history.m_iTic - ball->HitFlyInfo().m_iFrame;
    if (point.iTicOfBall < 0 && !m_bFakeCatch) {
        KXUtil::Log("타구 공잡기 오류!! 공을 잡기로한 시간을 {0}틱 지나쳤습니다.", point.iTicOfBall);
        point.iTicOfBall = 0;
    }
    return point;
}
bool KXActionDefender::CanCatchNextFrame(bool whileRunning) const {
    KXBall* ball = Ball();
    if (!ball || !((ball->IsStop() && whileRunning) || ball->IsState(eBallState::Throw))) return false;
    Vec3 pos = ball->GetPosition(), velocity = ball->GetSpeedToVector();
    KXPhysicsKXT::CalculationEuler(EarthGravity, pos, velocity, ball->BasicInfo().m_fMass);
    constexpr float Reach = 1.4f;  // metres
    return Distance(pos, Actor->GetPosition(true)) < Reach;
}
bool KXActionDefender::IsCatchBallOfInDist(const BasicBallInfo& info) const {
    return KXHardKXT::IsCatchBallOfInDist(Actor->GetPosition(true), info);
}
bool KXActionDefender::CheckDelayCatch(eCatchBallHeight height) const {
    constexpr float Fast = 25;  // metres a second
    return height == eCatchBallHeight::Low && m_pCatchActionInfo.m_eNotCatch == eNotCatch::DelayCatch &&
           IsBallState(eBallState::HitToFly) && Single::GameState()->GetCatchBallSpeedOfFirster() >= Fast;
}

Vec3 KXActionDefender::CheckAIToTrackingBall(bool checksWait) {
    if (CheckToEndRunAnimOfTrackingBall() || !Ball()) return {};
    const Vec3 ownPos = Actor->GetPosition(true);
    KXBall* ball = Ball();
    if ((ball->IsHitFlyBall() || ball->IsPitchFlyBall()) && CheckExceptionToTrackingBall()) {
        CatchBallInfo* catchInfo = PlannedCatch(*this);
        if (!catchInfo) return {};
        const bool reacts = !checksWait || catchInfo->m_iTicToStatOfWait < 1 || --catchInfo->m_iTicToStatOfWait < 1;
        const HitFlyHistory& history = *catchInfo->m_pBallHistory;
        const Vec3 goal = (RestsEarly(*ball, history) ? ball->GetPosition() : history.m_vPos).Flat();
        return !reacts || catchInfo->m_bStop || goal == ownPos ? Vec3{} : goal;
    }
    if (!ball->IsState(eBallState::Throw)) return {};
    if (ball->ThrowInfo().IsChaseBall()) return ball->GetPosition();
    const Vec3 throwPos = m_pThrowInfo.m_vThrowPos, catchPos = m_pThrowInfo.m_vThrowCatchPos;
    if (IsInDistanceToDest(throwPos.Flat()) || m_pThrowInfo.m_iDelayTic-- >= 1 || throwPos == catchPos) return {};
    return Distance(throwPos.Flat(), catchPos.Flat()) > StepAndArm || GetInBase(ownPos) == eBASE::BASE_NONE ? throwPos
                                                                                                            : Vec3{};
}
bool KXActionDefender::CheckToEndRunAnimOfTrackingBall() {
    const KXJudge* judge = Single::Judge();
    if (judge->m_bIsHomeRun || judge->m_bIsGroundRuleDouble || judge->m_bIsFoul) return true;
    if (CheckExceptionToCatchBall()) return false;
    return !(IsBallState(eBallState::HitToFly) && KXHardKXT::IsOutFieldDefender(GetDefensePos()));
}

// ---- on the way to it

namespace {
bool HasPlace(Vec3 goal, const KXActionDefender& fielder) {
    if (goal != Vec3{}) return true;
    KXUtil::LogError("코드체크필수!! 공을 추적하며 달리는데 목적지 설정이 되지 않았습니다!!({0})",
                     NameOf(fielder.GetDefensePos()));
    return false;
}
}  // namespace

void KXActionDefender::SetAnimRunToTrackingBall(Vec3 goal, Vec3 arrivalLookPos, float homingAngle) {
    if (!HasPlace(goal, *this) || IsInDistanceToDest(goal)) return;
    SetActionDataToRunOfBall(goal, arrivalLookPos, homingAngle);
    SetAnimRun(m_pRunInfo.m_fSpeed, NoAngle);
}
void KXActionDefender::SetAnimRunToDestBall(Vec3 goal, Vec3 arrivalLookPos, float homingAngle) {
    if (!HasPlace(goal, *this) || IsInDistanceToDest(goal)) return;
    const bool throwsSlowly = m_pThrowInfo.m_eThrowMotion == Throw_Running_Slow;
    ChangeToRunAni(goal, arrivalLookPos, homingAngle,
                   throwsSlowly ? eDefenderTypeToRun::SlowThrow : eDefenderTypeToRun::Slow);
}
void KXActionDefender::SetLookToBall(int stateID) {
    const bool isFoul =
        GetDefensePos() == eDefensePosition::PITCHER && Single::GameStep()->IsCurrentStep(eGameStep::FoulPlay);
    if (stateID == static_cast<int>(Idle_Fly_Catch) || isFoul) return;
    constexpr float Step = 5;  // degrees a tick
    const Vec3 toBall = GetPositionToBall() - Actor->GetPosition(true), facing = Actor->GetDirection();
    if (toBall.Flat() == Vec3{}) return;
    const float angle = Clamp(KXPhysicsKXT::GetAngleToPosition(facing, toBall, true), -Step, Step);
    if (angle != 0) Actor->SetRotation(Quat::Around(Axis::Up, angle) * Actor->GetRotation());
}
