// The hit formulas that no match uses: an earlier model, and the two of a home-run challenge.
#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Control/HitPlacing.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"

using namespace HitPlacing;

// ---- power

float KXCoach::GetHitPower(Vec3 arrivePos, float hitLine, float sideLine, float statPower, float statPitchSpin,
                           bool isPowerOn, bool isHit) {
    constexpr float LeastOutside = 25, LeastForHomeRun = 35, HomeRun = 50, NearBat = 0.22f;
    const HardValueTable& values = *Single::HardValue();
    const float hitRatio = KXMath::Divide(hitLine, sideLine);
    const float bonus = isPowerOn ? GetHitPowerModeOfRatio(hitRatio) : 0;
    float power = GetHitPowerOfRatio(Clamp(KXMath::Divide(bonus + statPower, statPitchSpin), 0.7f, 1.4f), hitRatio);
    if (!Single::Judge()->IsStrikeToPos(arrivePos))
        power = Clamp(power + values.f_HitPowerPenaltyToBallPitch, LeastOutside, values.f_HT_MaxPower);

    const KXTeam* team = GetTeamToAttack();
    const bool hasGuessed = Single::GameState()->m_eAutoState == eHitterCtrlState::HalfSelect &&
                            Distance(arrivePos, Single::StrikeZone()->m_vFirstBatPos) <= NearBat;
    if (power <= LeastForHomeRun || !isHit || !team || !hasGuessed) return power;
    const float strength = static_cast<float>(values.i_MaxPlayerStat_Real) * statPower;
    return KXUtil::RandomTrue(KXMath::Divide(strength * 0.3333f, team->m_fBsetPower)) ? HomeRun : power;
}

float KXCoach::GetHitPowerOfRatio(float statRatio, float hitRatio) {
    const std::vector<int>& powers = Single::HardValue()->l_HA_PowerSwingToStatGap;
    const size_t band = GetPowerBand(statRatio, hitRatio);
    if (band >= powers.size()) return 0;
    if (band == 0) return KXUtil::RandomRange(static_cast<float>(powers[0]), Single::HardValue()->f_HT_MaxPower);
    return static_cast<float>(KXUtil::RandomRange(powers[band], powers[band - 1]));
}

float KXCoach::GetHitPowerToChallengeHit(float hitLine, float sideLine, float statPower, float statContact,
                                         float statPitch, bool isPowerOn) {
    const float centred = KXMath::Divide(sideLine - std::min(hitLine, sideLine), sideLine);
    const float contact = Clamp01(KXMath::Divide(statContact, statPitch) - 0.85f);
    const float strength = KXMath::Divide(statPower + (isPowerOn ? 0.008f : 0), statPitch);
    return Clamp(strength * 0.8f * 95 * Clamp01(centred + contact), 35.0f, 65.0f);
}

float KXCoach::GetHitPowerToChallengeHitOfRatio(float statRatio, float hitRatio) {
    constexpr std::pair<float, float> Bands[] = {{0.03f, 65}, {0.05f, 60}, {0.1f, 55},
                                                 {0.2f, 50},  {0.4f, 45},  {0.8f, 40}};
    for (const auto& [bound, power] : Bands)
        if (hitRatio <= bound * statRatio / 1.4f) return power;
    return 35;
}

// ---- direction

float KXCoach::GetHitDirectionToYOfSpecial(float directionY, ePitchType type) {
    using enum ePitchType;
    const HardValueTable& values = *Single::HardValue();
    const bool drops = type == ChangeUp || type == Curve || type == Fork || type == Sinker;
    if (!drops || values.l_BT_DirectionY.empty()) return directionY;
    const auto [lowest, highest] = std::ranges::minmax(values.l_BT_DirectionY, {}, &Vec3::z);
    return Clamp(directionY - values.f_BT_SpecialDirectionY, lowest.z, highest.z);
}

eDefensePosition KXCoach::GetSafeCatchDefender(float directionX, float angle) {
    return angle < 10 ? InfielderAt(directionX) : OutfielderAt(directionX);
}

// ---- place

namespace {

struct Placement {
    Vec3 target;
    float angle = 0;             // degrees
    std::optional<float> power;  // none: whatever carries the ball there
};

bool IsInfielder(eDefensePosition position) { return position < eDefensePosition::FIELDER_LEFT; }

eDefensePosition GetOutCatchDefender(float directionX, float angle) {
    return angle < 15 || KXUtil::RandomTrue(0.5f) ? InfielderAt(directionX) : OutfielderAt(directionX);
}

float RunWhileFlying(const Fielder& fielder, const HitData& hit, float angle) {
    float seconds = 0;
    KXCoach::GetHitPower(Distance(hit.m_vBallPos, fielder.vPos), angle * DegToRad, seconds);
    return seconds * fielder.fSpeed;
}

Placement PlaceOut(const HitData& hit, float angle, eHitBalanceType type) {
    const eDefensePosition position = GetOutCatchDefender(hit.m_vDirection.x, angle);
    const bool isInfield = IsInfielder(position);
    const Fielder fielder = FielderAt(position);
    const Vec3 way = Towards(KXUtil::RandomRange(0.0f, 359.0f));
    const float run = RunUpToWall(fielder.vPos, way, RunWhileFlying(fielder, hit, angle));
    const Vec3 target = fielder.vPos + way * KXUtil::RandomRange(1.0f, isInfield ? 4.5f : run - 5);
    if (type != eHitBalanceType::FindOut || !isInfield) return {target, angle, {}};
    const int kind = KXUtil::RandomRange(0, 100);
    const Vec2 angles = kind >= 66 ? Vec2{8, 12} : kind >= 33 ? Vec2{-30, -15} : Vec2{-2, 4};
    return {target, KXUtil::RandomRange(angles.x, angles.y), KXUtil::RandomRange(24.0f, 30.0f)};
}

Placement PlaceSafe(const HitData& hit, float angle) {
    const eDefensePosition position = KXCoach::GetSafeCatchDefender(hit.m_vDirection.x, angle);
    const Fielder fielder = FielderAt(position);
    if (angle > -15 && angle <= 5) angle = KXUtil::RandomRange(-45.0f, -20.0f);
    if (IsInfielder(position)) {
        const Vec3 way = Towards(EitherSign(KXUtil::RandomRange(70.0f, 110.0f)));
        return {fielder.vPos + way * KXUtil::RandomRange(4.0f, 10.0f), angle, KXUtil::RandomRange(45.0f, 55.0f)};
    }
    const float run = RunWhileFlying(fielder, hit, angle);
    const Vec3 way = Towards(EitherSign(KXUtil::RandomRange(95.0f, 170.0f)));
    return {fielder.vPos + way * KXUtil::RandomRange(run - 3, run + 2), angle, {}};
}

}  // namespace

void KXCoach::GetOutSafeBallInfo(float directionY, eHitBalanceType type, HitData& hit, bool oneHitScores) {
    const bool isSafe = type == eHitBalanceType::FindForceSafe;
    if (isSafe && oneHitScores) return GetOutSafeBallInfo(directionY, hit);
    auto [target, angle, drawnPower] =
        isSafe ? PlaceSafe(hit, 0.7f * directionY) : PlaceOut(hit, 0.7f * directionY, type);
    target.x = Clamp(target.x, -Abs(target.z), Abs(target.z));  // the foul lines run at x = z
    float seconds = 0;
    const float power = drawnPower.value_or(GetHitPower(Distance(hit.m_vBallPos, target), angle * DegToRad, seconds));
    if (power != 0 || isSafe) hit.m_fPower = power != 0 ? power : KXUtil::RandomRange(35.0f, 40.0f);
    hit.m_vDirection = Raised(hit.m_vBallPos, target, angle);
}

bool KXCoach::CheckMssMode(HitData& hit) {
    if (!IsMssMode()) return false;
    const KXGameState& state = *Single::GameState();
    eHitBalanceType type = eHitBalanceType::FindOut;
    bool isOneHit = false;
    int directionY = KXUtil::RandomRange(-30, 70);
    hit.m_vDirection.x = static_cast<float>(KXUtil::RandomRange(-44, 44));
    if (state.IsMainSafeToBase3()) {
        if (state.m_iOutCount < 2) directionY = KXUtil::RandomRange(-20, 13);
    } else if (KXUtil::RandomTrue(GetMssSafeChance())) {
        type = eHitBalanceType::FindForceSafe;
        isOneHit = state.IsMainSafeToBase2();
        if (isOneHit) directionY = 60;
    } else if (state.IsMainSafeToOnlyBase1() || state.IsMainSafeToOnlyBase12()) {
        hit.m_vDirection.x = KXUtil::RandomTrue(0.5f) ? -31.0f : 13.0f;
        directionY = 10;
    }
    GetOutSafeBallInfo(static_cast<float>(directionY), type, hit, isOneHit);
    if (hit.m_fPower >= 50) hit.m_fPower = 45;
    return true;
}
