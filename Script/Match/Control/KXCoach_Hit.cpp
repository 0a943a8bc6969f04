// What a swing does to the ball. How well it was met, and batter against pitcher, draw the outcome: a hit, a hit made
// sure of, or an out. Only a well-timed ball gets a direction sought for it; the others go foul or along a line by
// themselves.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Action/Power.h"
#include "Script/Match/Ball/Skill/KXSkillDirectionDistanceUp.h"
#include "Script/Match/Ball/Skill/KXSkillGuessHitting.h"
#include "Script/Match/Ball/Skill/KXSkillJustTimingBuff.h"
#include "Script/Match/Ball/Skill/KXSkillOneTimeSwing.h"
#include "Script/Match/Control/KXCtrlPort.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Records/Teams.h"

namespace {
const HardValueTable& Value() { return *Single::HardValue(); }
float Special(const SkillData* skill, int number) { return skill ? static_cast<float>(skill->Special(number)) : 0; }
float Percent(const SkillData* skill, int number) { return Special(skill, number) * 0.01f; }
bool IsFair(float directionX) { return directionX >= -FoulLine && directionX <= FoulLine; }
}  // namespace

// One swing on its way to its outcome. The order of its steps is the order of the dice.
struct KXCoach::Swing {
    HitData& hit;
    SwingInfo& swing;
    KXActionHitter* hitter;
    const KXActionPitcher* pitcher;
    KXPlayerInfo& info = *hitter->Info();
    const SkillData* skill = info.GetSkillData();  // of his first slot
    int& skillState = info.SkillRecordInfo.nSkillStateValue;

    float gapY = 0;      // of the ball above the middle of the area
    float depth = 0;     // in the area: -1 at its back, 1 at its front
    float penalty = 0;   // for a ball outside the zone
    float contact = 0;   // batter against pitcher; below 0 he is beaten
    float accuracy = 0;  // 1 in the middle of the area
    float maxPower = 0;
    float ballRatio = 1;         // what the pitcher's power leaves of the angle
    bool isOutsideZone = false;  // it would have been a ball
    bool isLeftCurve = false;

    int SkillID() const { return skill ? skill->SkillID : -1; }
    bool IsOn(eSkillCondition condition) const { return info.IsOnCondition(condition); }
    float ToSide() const { return KXMath::Divide(hit.m_vDirection.x, hit.m_vDirection.z) * 45; }
    float Upwards() const { return KXMath::Divide(hit.m_vDirection.y, hit.m_vDirection.z) * 45; }

    void Meet(Vec3 ballPos, Vec3 beforeBallPos, Vec3 arriveBallPos, float ticRatio);
    float Measure(Vec2 modifier);
    float DrawPower(Vec2 modifier);
    void BendMiss(float directionY, float power);
    eHitBalanceType DrawOutcome() const;
    eHitBalanceType Balance(eHitBalanceType type) const;
    eHitBalanceType Direct(eHitBalanceType type);
    float DirectionOfWellTimed() const;
    float DirectionOfBadlyTimed() const;
    void ApplySkills();
    void Drift();
};

std::shared_ptr<HitData> KXCoach::GetHitData_ReNew(const std::shared_ptr<SwingInfo>& swingInfo, Vec3 ballPos,
                                                   Vec3 beforeBallPos, Vec3 arriveBallPos,
                                                   Vec2 upVectorAndPowerModifier, float ticRatio) {
    if (Single::Engine()->IsAttackToUser()) {
        const bool isAuto = Single::GameInfo()->m_iHitterControll == static_cast<int>(eHitterControl::AutoTwoHand);
        ++(isAuto ? m_iAutoSwingCount : m_iControlSwingCount);
    }
    auto result = std::make_shared<HitData>();
    HitData& hit = *result;
    hit.m_pSwingInfo = swingInfo;
    KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    if (!hitter || !pitcher) {
        hit.m_eDirToHitFail = eDirection3D::Front;
        return result;
    }
    Swing swing{hit, *swingInfo, hitter, pitcher};
    swing.Meet(ballPos, beforeBallPos, arriveBallPos, ticRatio);
    const float directionY = swing.Measure(upVectorAndPowerModifier);
    const float power = swing.DrawPower(upVectorAndPowerModifier);
    swing.BendMiss(directionY, power);
    if (hit.m_eDirToHitFail != eDirection3D::None || CheckMssMode_ReNew(hit)) return result;

    hit.m_vDirection = {0, directionY, 45};
    hit.m_fPower = power;
    if (swing.Direct(swing.Balance(swing.DrawOutcome())) == eHitBalanceType::FindOut && !IsFair(hit.m_vDirection.x)) {
        const Vec4 foul = GetFoulFlyOutInfo(hit.m_fPower, hit.m_vDirection);
        hit.m_vDirection = {foul.x, foul.y, foul.z};
        hit.m_fPower = foul.w;
    } else {
        hit.m_vDirection = KXHardKXT::GetBatDirection(hit.m_vDirection);
    }
    hit.m_vDirection.y *= swing.ballRatio;
    hit.m_fPower *= PowerReductionByBallSkill();
    swing.ApplySkills();
    hit.m_fPower = Clamp(hit.m_fPower, 0.0f, swing.maxPower);
    swing.Drift();
    Single::Camera()->SetTraceRotate(Abs(hit.m_vDirection.x));
    StoreHitData(hit, "Swing");
    return result;
}

// ---- is the ball met, and how well?

void KXCoach::Swing::Meet(Vec3 ballPos, Vec3 beforeBallPos, Vec3 arriveBallPos, float ticRatio) {
    hit.m_vBallPos = ballPos;
    hit.m_vBeforeBallPos = beforeBallPos;
    hit.m_vArriveBallPos = arriveBallPos;
    const auto Test = [&](float& timing) {
        return GetDirToBallInHitArea(hit.m_pAreaBound, ballPos, beforeBallPos, ticRatio, swing.m_bIsPitcherMistake,
                                     timing);
    };
    hit.m_pAreaBound = GetHitAreaBound(swing, ballPos, 0);
    float aim = Single::Hard()->m_bAimBatting ? 1.0f : 0.0f;
    if (IsOn(eSkillCondition::GuessHitting))
        if (auto* guess = info.GetSkill<KXSkillGuessHitting>()) aim = guess->GetDataOfAimAccurency(hitter);
    float timing = 0;
    if (aim > 0 && Test(timing) == eDirection3D::None) hit.m_pAreaBound = GetHitAreaBound(swing, ballPos, aim);
    hit.m_eDirToHitFail = Test(hit.m_fHitTiming);
}

// Gives the vertical direction.
float KXCoach::Swing::Measure(Vec2 modifier) {
    const Vec3 ballPos = hit.m_vBallPos, centre = hit.m_pAreaBound.center, extents = hit.m_pAreaBound.extents;
    gapY = ballPos.y - centre.y;
    const float directionY = GetHitDirectionToY_ReNew(gapY, extents.y, hit.m_fUpSwing);
    depth = KXMath::Divide(ballPos.z - centre.z, extents.z);
    penalty = Single::Judge()->GetBallSubtractPoint(ballPos);
    if (LogWanted())
        KXUtil::LogWarning("봍타입{0}볼에 대한 컨택 마이너스 : {1} HitUpVectorAndPowerModifier ({2}, {3})",
                           NameOf(swing.m_ePitchType), penalty, modifier.x, modifier.y);

    // A batter who is a little worse counts as a little better, one who is much worse comes nearer. The more his side
    // has scored, the harder it gets.
    constexpr float Lift = 7, ScoreExponent = 2.7f;
    const float step = Value().f_RevisionContactStat;
    contact = (swing.m_fStatContact - swing.m_fStatPitch) * static_cast<float>(Value().i_MaxPlayerStat_Real);
    if (contact <= Lift)
        contact +=
            Lift - (KXMath::Divide(contact, step) <= -1 ? -step : std::fmod(contact, std::max(std::trunc(step), 1.0f)));
    if (!Single::Judge()->IsStrikeToPos(ballPos)) contact -= penalty;
    if (const int score = Single::GameState()->GetTotalScoreToAttack(); score > 1)
        contact -= Pow(static_cast<float>(score - 1), ScoreExponent);
    if (swing.m_bIsPitcherMistake) contact = Abs(contact);
    return directionY * (1 + modifier.x * 0.01f);
}

float KXCoach::Swing::DrawPower(Vec2 modifier) {
    const Vec3 offset = hit.m_vBallPos - hit.m_pAreaBound.center, extents = hit.m_pAreaBound.extents;
    const float hitLine = Vec2{offset.x, offset.y}.Length(), sideLine = Vec2{extents.x, extents.y}.Length();
    accuracy = 1 - hitLine / sideLine;
    float power = GetHitPower_ReNew(hit.m_vArriveBallPos, hitLine, sideLine, swing.m_fStatPower, swing.m_fStatPitchSpin,
                                    swing.m_bIsPower, isOutsideZone);
    power *= 1 + modifier.y * 0.01f;
    if (info.CheckSkillCondition(eSkillCondition::FastballBuff) && KXHardKXT::IsFastBall(swing.m_ePitchType))
        power *= 1 + Percent(skill, 1);
    if (pitcher->m_bPowerBall == eBallPower::Ball_AngleReduction) {
        ballRatio = Percent(pitcher->Info()->GetSkillData(), 2);
        hit.m_bBatBroken = true;
    }
    if (KXSkill* skillObject = info.GetSkillObject())
        power *= 1 + 0.01f * static_cast<float>(skillObject->GetHitDistanceBySkill(&info));
    maxPower = KXHardKXT::GetMaxBalanceToHitPower(swing.m_fStatPower, swing.m_fHitBalancePoint);
    hit.m_bIsPointBalance = maxPower != Value().f_HT_MaxPower;
    return Clamp(power, 0.0f, maxPower);
}

// A curve shot may turn a miss into a hit.
void KXCoach::Swing::BendMiss(float directionY, float power) {
    const bool isCurved = info.IsCurveShotSkill(directionY * ballRatio, power);
    isLeftCurve = info.IsLeftCurveShotSkill(directionY * ballRatio, power);
    if (isCurved) {
        const bool bends = KXUtil::RandomTrue(Percent(skill, 3));
        if (bends) hit.m_eDirToHitFail = eDirection3D::None;
        skillState = bends ? SkillID() : -1;
    } else if (isLeftCurve) {
        isLeftCurve = KXUtil::RandomTrue(Percent(skill, 6));
        if (isLeftCurve) {
            hit.m_eDirToHitFail = eDirection3D::None;
        } else {
            skillState = -1;
        }
    }
}

// ---- the outcome

eHitBalanceType KXCoach::Swing::DrawOutcome() const {
    if (contact >= 0) return eHitBalanceType::FindSafe;
    if (pitcher->m_iPitchingPower == Power::Chosen && hitter->m_iHitterPower != Power::Chosen)
        return eHitBalanceType::FindOut;
    const float score = static_cast<float>(Clamp(Single::GameState()->GetTotalScoreToAttack(), 0, 999));
    const float chance = (1 - 0.15f * score) * (0.8f - 2.396f * (swing.m_fStatPitch - swing.m_fStatContact));
    if (KXUtil::RandomTrue(Clamp(chance, 0.004f, 0.8f))) return eHitBalanceType::FindSafe_Free;
    // A ball met in the middle has a second chance. The penalty is never 0 or less, so nobody gets it.
    const Vec3 offset = hit.m_vBallPos - hit.m_pAreaBound.center, extents = hit.m_pAreaBound.extents;
    const bool isMiddle = penalty <= 0 && Abs(offset.x) / extents.x <= Value().v_HA_HitArea.x &&
                          Abs(offset.y) / extents.y < Value().v_HA_HitArea.y;
    return isMiddle && KXUtil::RandomTrue(Mix(Value().f_HT_FreeHitMin, Value().f_HT_FreeHitMax, accuracy))
               ? eHitBalanceType::FindSafe_Free
               : eHitBalanceType::FindOut;
}

// The computer's level may help or hold back the user's side.
eHitBalanceType KXCoach::Swing::Balance(eHitBalanceType type) const {
    const PacketData::pd_AIDifficulty& level = LevelsOf(Single::Engine()->GetTeamToOpponent());
    const KXGameState* state = Single::GameState();
    constexpr int Off = -1, LeastMargin = -998;
    if (Single::Engine()->IsAttackToUser()) {
        const bool helps =
            level.OpponentTeamHitBalance != Off && level.GainOpponentScore > state->GetTotalScoreToUser();
        return helps && KXUtil::RandomRange(0, 100) <= level.OpponentTeamHitBalance ? eHitBalanceType::FindForceSafe
                                                                                    : type;
    }
    if (level.MyTeamOutBalance != Off)
        return KXUtil::RandomRange(0, 100) <= level.MyTeamOutBalance ? eHitBalanceType::FindOut : type;
    if (level.MSS < LeastMargin) return type;
    if (state->GetTotalScoreToAttack() - state->GetTotalScoreToDefense() <= level.MSS) return eHitBalanceType::FindSafe;
    return KXUtil::RandomTrue(0.7f) ? eHitBalanceType::FindOut : type;
}

// ---- the direction

// Seen from the batter, the angle between the ball and its way: the earlier it is met, the more he pulls it.
float KXCoach::Swing::DirectionOfWellTimed() const {
    const bool isRight = swing.m_eDirToBatting == eDirection::Right;
    const Vec3 batterSide{isRight ? -1.0f : 1.0f, 0, 0};
    Vec3 way = (hit.m_vBallPos - hit.m_vBeforeBallPos).Flat().Normalized();
    if (way == Vec3{}) way = -Axis::Forward;
    const float angle = KXPhysicsKXT::GetAngleToPosition((hit.m_vBallPos - batterSide).Flat().Normalized(), way, true);
    const float spread = Single::Timer()->GameSpeed() * (KXUtil::RandomTrue(0.5f) ? 15.0f : -15.0f);
    return -Clamp(angle + (isRight ? -90.0f : 90.0f) + KXUtil::RandomRange(0.0f, spread), -45.0f, 45.0f);
}
// From a foul line on, the further the ball was from the well-timed part of the area.
float KXCoach::Swing::DirectionOfBadlyTimed() const {
    const float half = hit.m_pAreaBound.extents.z, good = half * Value().v_HT_HitsRatio.z, bad = half - good;
    const float offset = hit.m_vBallPos.z - hit.m_pAreaBound.center.z;
    if (depth == 0) return 0;
    const float x = depth < 0 ? -90 * (-0.5f + 0.5f * KXMath::Divide(offset + good, bad))
                              : -90 * (0.5f + 0.5f * KXMath::Divide(offset - good, bad));
    return swing.m_eDirToBatting == eDirection::Right ? x : -x;
}

eHitBalanceType KXCoach::Swing::Direct(eHitBalanceType type) {
    if (depth < Value().v_HT_HitsRatio.y || depth >= Value().v_HT_HitsRatio.z) {
        hit.m_vDirection.x = DirectionOfBadlyTimed();
        return type;
    }
    hit.m_vDirection.x = DirectionOfWellTimed();
    constexpr float StrongPower = 50;  // from here on a hit takes care of itself
    if (type == eHitBalanceType::FindSafe && hit.m_fPower < StrongPower &&
        KXUtil::RandomTrue(accuracy * info.Card().ForcedHitProbability + Value().f_HT_FindHItBalance)) {
        type = eHitBalanceType::FindForceSafe;
    }
    bool justTimed = false;
    if (IsOn(eSkillCondition::JustTimingBuff)) {
        skillState = 0;
        auto* timing = info.GetSkill<KXSkillJustTimingBuff>();
        justTimed = timing && timing->GetRatioOfGaugeActiveCondition(&info, ToSide());
    }
    if ((type == eHitBalanceType::FindForceSafe || type == eHitBalanceType::FindOut) && !justTimed) {
        const float directionY = GetHitDirectionToY_ReNew(gapY, hit.m_pAreaBound.extents.y, hit.m_fUpSwing);
        GetOutSafeBallInfo_ReNew(directionY, type, hit);
        if (LogWanted()) KXUtil::LogWarning("eFindType : {0}", NameOf(type));
    }
    return type;
}

// ---- skills of the batter

void KXCoach::Swing::ApplySkills() {
    using enum eSkillCondition;
    if (const int sector = info.SkillRecordInfo.GetSkillRecord(eSkillRecord::DirectionDistanceUp_Dir);
        sector >= 1 && IsOn(DirectionDistanceUp)) {
        // Left, centre or right; the outer sectors reach out to 55 degrees.
        const auto Bound = [](float angle) { return Abs(angle) > 30 ? angle * 1.2222222f : angle; };
        const float angle = Atan2(hit.m_vDirection.x, hit.m_vDirection.z) * RadToDeg;
        const float from = static_cast<float>(sector - 2) * 30 - 15;
        auto* distanceUp = info.GetSkill<KXSkillDirectionDistanceUp>();
        if (distanceUp && Bound(from) < angle && angle < Bound(from + 30)) {
            hit.m_fPower *= distanceUp->GetPowerSkillActivate(hitter);
            hit.m_bDistanceUp = true;
        }
    }
    if (auto* guess = info.GetSkill<KXSkillGuessHitting>(); guess && !isOutsideZone && IsOn(GuessHitting)) {
        skillState = SkillID();
        if (const float least = guess->GetMinAngle(&info); Upwards() < least)
            hit.m_vDirection.y = least * hit.m_vDirection.z / 45;  // 45 deep, unless placed beside a fielder
        hit.m_fPower = std::max(guess->GetMinPower(&info), hit.m_fPower);
    }
    if (auto* oneTime = info.GetSkill<KXSkillOneTimeSwing>(); oneTime && !isOutsideZone && IsOn(OneTimeSwing)) {
        skillState = SkillID();
        hit.m_fPower = std::max(oneTime->GetMinPower(&info), hit.m_fPower);
    }
    if (auto* timing = info.GetSkill<KXSkillJustTimingBuff>(); timing && IsOn(JustTimingBuff)) {
        constexpr float LeastPower = 35;
        skillState = 0;
        if (timing->GetRatioOfGaugeActiveCondition(&info, ToSide())) {
            skillState = SkillID();
            swing.m_fStatContact = info.GetStatToAddHitContact();
            swing.m_fStatPower = info.GetStatToAddHitPower();
            hit.m_fPower *= timing->GetPowerSkillActivate(hitter);
            if (!isOutsideZone) hit.m_fPower = std::max(hit.m_fPower, LeastPower);
        }
    }
    if (isLeftCurve) skillState = info.IsLeftCurveShotSkill(Upwards(), hit.m_fPower) ? SkillID() : -1;
}

float KXCoach::PowerReductionByBallSkill() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const SkillData* skill = pitcher ? pitcher->Info()->GetSkillData() : nullptr;
    if (!skill) return 1;
    switch (pitcher->m_bPowerBall) {
    case eBallPower::PowerBall: return Percent(skill, 2);
    case eBallPower::Ball_AngleReduction: return Percent(skill, 3);
    case eBallPower::Ball_ControlUpBallPowerDown: {
        const int furthestBase = KXPlayerInfo::RunnerExist();
        return furthestBase >= 1 ? 1 + Percent(skill, 2 * furthestBase) : 1;
    }
    default: return 1;
    }
}

// ---- the drift of a flying ball to the side

void KXCoach::Swing::Drift() {
    hit.fX = hit.fX2 = GetXMoveValueBySkill(GetXMoveValue(hit.m_vDirection), hit.m_vDirection, hit.m_fPower);
    if (const float forced = Single::Hard()->m_fAddDirectionX; forced != 0) hit.fX = hit.fX2 = forced;
}
float KXCoach::GetXMoveValue(Vec3 direction) {
    if (Single::Hard()->isDefineHitDirection()) return 0;
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    const bool isLeft = hitter && hitter->Info()->eBattingHand() == eDirectionBatting::Left;
    // From, to, chance of none, and the height up to which none may be.
    const Vec4 move = isLeft ? Value().v_L_Hand_XMove : Value().v_R_Hand_XMove;
    return direction.y <= move.w && KXUtil::RandomTrue(move.z) ? 0 : KXUtil::RandomRange(move.x, move.y);
}
float KXCoach::GetXMoveValueBySkill(float xMove, Vec3 direction, float power) {
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    if (!hitter || hitter->Info()->SkillRecordInfo.nSkillStateValue < 0) return xMove;
    const KXPlayerInfo* info = hitter->Info();
    float toRight = 0;  // of a left-handed batter
    if (info->IsCurveShotSkill(direction.y, power)) {
        toRight = -4;
    } else if (info->CheckSkillCondition(eSkillCondition::LeftCurveShot)) {
        toRight = info->GetCurveValueByLeftCurveShotSkill(direction);
    } else {
        return xMove;
    }
    switch (info->eBattingHand()) {
    case eDirectionBatting::Left: return toRight;
    case eDirectionBatting::Right: return -toRight;
    default: return xMove;
    }
}

// ---- vertical directions

namespace {
struct Band {
    float angle = 0, cap = 0;
};
float CapOf(Vec3) { return 0; }
float CapOf(Vec4 v) { return v.w; }
// Rows from, to, angle, and a cap: between this row's angle and the next one's, since a row is a tenth wide.
template<class Row> Band BandOf(const std::vector<Row>& rows, float gap, float halfHeight) {
    const float at = Clamp(KXMath::Divide(gap, halfHeight), -1.0f, 1.0f);
    for (size_t i = 0; i < rows.size(); ++i) {
        if (at < rows[i].x || at >= rows[i].y) continue;
        const float angle = rows[i].z, next = rows[std::min(i + 1, rows.size() - 1)].z;
        return {angle + (next - angle) * 10 * (at - rows[i].x), CapOf(rows[i])};
    }
    return {};
}
}  // namespace

float KXCoach::GetHitDirectionToY(float gap, float halfHeight) {
    return BandOf(Value().l_BT_DirectionY, gap, halfHeight).angle;
}
float KXCoach::GetHitDirectionToY_ReNew(float gap, float halfHeight, float& upSwing) {
    const Band band = BandOf(Value().l_BT_NewDirectionY, gap, halfHeight);
    upSwing = 0;
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    const std::vector<float>* chances =
        hitter ? RowOf(Value().l_SwingAngle, hitter->Info()->Card().SwingType - 1) : nullptr;
    if (!chances) return band.angle;
    constexpr int Step = 10;  // degrees that each further chance adds
    const float roll = KXUtil::RandomRange(0.0f, 1.0f);
    float sum = 0;
    for (int i = 0; const float chance : *chances) {
        sum += chance;
        if (roll <= sum) {
            if (i > 0) upSwing = static_cast<float>(KXUtil::RandomRange(Step * (i - 1), Step * i));
            break;
        }
        ++i;
    }
    upSwing = std::min(upSwing, band.cap);
    return band.angle + upSwing;
}

Vec4 KXCoach::GetFoulFlyOutInfo(float, Vec3 direction) {
    std::vector<Vec4> fouls = Value().l_HitFoulFlyOut;
    std::erase_if(fouls, [&](Vec4 v) { return KXMath::Sign(v.x) != KXMath::Sign(direction.x); });
    return KXUtil::RandomN(fouls);
}
