// Where a hit falls. The flight is estimated without bounces and drag, and held against the places and speeds of the
// fielders: a sure hit goes where nobody comes in time, an out to somebody.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/HitPlacing.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/Teams.h"

namespace {
float Gravity() { return Single::HardValue()->f_HitFlyMass * 9.81f; }
}  // namespace

namespace HitPlacing {

float EitherSign(float value) { return KXUtil::RandomTrue(0.5f) ? -value : value; }
Vec3 Towards(float angle) { return {Sin(angle * DegToRad), 0, Cos(angle * DegToRad)}; }
Vec3 Raised(Vec3 from, Vec3 to, float angle) {
    const Vec3 way = (to - from).Normalized(), up = (Axis::Up - way * Dot(Axis::Up, way)).Normalized();
    return way * Cos(angle * DegToRad) + up * Sin(angle * DegToRad);
}

Fielder FielderAt(eDefensePosition position) {
    const KXActor* actor = Single::Engine()->GetActorToDefender(position);
    return actor ? Fielder{actor->GetPosition(true), actor->Info()->GetStatToRunSpeedOfDefender()} : Fielder{};
}

eDefensePosition InfielderAt(float directionX) {
    using enum eDefensePosition;
    return directionX < -30 ? BASE3 : directionX < -15 ? SHORTSTOP : directionX < 15 ? BASE2 : BASE1;
}
eDefensePosition OutfielderAt(float directionX) {
    using enum eDefensePosition;
    return directionX < -15 ? FIELDER_LEFT : directionX < 15 ? FIELDER_CENTER : FIELDER_RIGHT;
}

float RunUpToWall(Vec3 from, Vec3 way, float run) {
    Hit wall;
    if (!KXPhysicsKXT::CheckGroundCollision(from, from + way * run, 0.1f, wall)) return run;
    const eStadiumCollider kind = KXBall::GetEnumToCollider(wall);
    const bool stops = kind == eStadiumCollider::HomeRunZone || kind == eStadiumCollider::Fence;
    return stops ? Distance(from, wall.point) : run;
}

float GetMssSafeChance() {
    const KXGameState& state = *Single::GameState();
    if ((state.IsMainSafeToOnlyBase1() || state.IsMainSafeToOnlyBase12()) && state.m_iOutCount < 2) return 0.3f;
    return 0.5f + (state.IsSafeRunner() ? 0 : 0.2f * static_cast<float>(state.m_iOutCount));
}

}  // namespace HitPlacing

using namespace HitPlacing;

namespace {
// Puts an out beside a fielder who can reach it.
void ForceOnFielder(HitData& hit, eDefensePosition position, float angle) {
    const Fielder fielder = FielderAt(position);
    const float radian = angle * DegToRad;
    float time = 0;
    KXCoach::GetHitPower(Distance(hit.m_vBallPos, fielder.vPos), radian, time);
    float run = time * fielder.fSpeed;
    const Vec3 way = Towards(EitherSign(KXUtil::RandomRange(95.0f, 170.0f)));
    run = RunUpToWall(fielder.vPos, way, run);
    const Vec3 target = fielder.vPos + way * KXUtil::RandomRange(3.0f, run);
    hit.m_fPower = KXCoach::GetHitPower(Distance(hit.m_vBallPos, target), radian, time);
    hit.m_vDirection = Raised(hit.m_vBallPos, target, angle);
}
}  // namespace

// ---- a flight by its launch, and a launch by its length

float KXCoach::GetHitLen(float radian, float power, float& time) {
    if (radian <= 0) return 0;
    const float rise = Sin(radian) * power / Gravity();  // seconds up to the highest point
    time = 2 * rise - 0.7f;
    return Cos(radian) * power * 2 * rise;
}
float KXCoach::GetHitPower(float length, float radian, float& time) {
    constexpr float Step = 10, Most = 90;
    float before = 0;
    for (float power = Step; power <= Most; power += Step) {
        const float rise = Sin(radian) * power / Gravity(), reach = Cos(radian) * power * 2 * rise;
        if (length <= reach) {
            time = 2 * rise - 0.6f;
            return power - Step + Step * (length - before) / (reach - before);
        }
        before = reach;
    }
    return 0;
}

// ---- who catches it

eDefensePosition KXCoach::GetCatchDefender_ReNew(float directionX, float radian, float power) {
    constexpr float Infield = 50;
    float time = 0;
    return GetHitLen(radian, power, time) <= Infield ? InfielderAt(directionX) : OutfielderAt(directionX);
}

// ---- the search

namespace {
// Hits harder, if need be, so that the ball leaves the infield; answers how far it flies.
float HitOutOfInfield(HitData& hit, float radian, float& time) {
    constexpr float ShortestHit = 35, MostPower = 47, Step = 5;
    float length = KXCoach::GetHitLen(radian, hit.m_fPower, time);
    while (length < ShortestHit) {
        hit.m_fPower += Step;
        if (hit.m_fPower >= MostPower) {
            hit.m_fPower = MostPower;
            break;
        }
        length = KXCoach::GetHitLen(radian, hit.m_fPower, time);
    }
    return length;
}

// The side, in degrees, to which a hit of that length is safe, or an out; none when there is no such side.
std::optional<float> FindSide(const HitData& hit, float length, float time, bool isSafe) {
    std::array<Fielder, 8> fielders;  // all but the catcher, who is number 2
    for (int i = 0; Fielder & fielder : fielders) {
        fielder = FielderAt(static_cast<eDefensePosition>(i == 0 ? 1 : i + 2));
        ++i;
    }
    const float reach = isSafe ? 9.0f : -5.0f;
    const auto IsReached = [&](Vec3 landing) {
        return std::any_of(fielders.begin(), fielders.end(), [&](const Fielder& fielder) {
            return Distance(fielder.vPos, landing) <= reach + time * fielder.fSpeed ||
                   (isSafe && Abs(fielder.vPos.x - landing.x) <= 2);
        });
    };
    const int aside = KXUtil::RandomTrue(0.5f) ? KXUtil::RandomRange(3, 15) : KXUtil::RandomRange(-15, -3);
    float side = Clamp(hit.m_vDirection.x + static_cast<float>(aside), -FoulLine, FoulLine);
    const float step = KXUtil::RandomTrue(0.5f) ? 1.0f : -1.0f;
    for (int attempt = 0; attempt <= 2 * static_cast<int>(FoulLine); ++attempt) {  // each degree of the fair field
        side += step;
        if (side >= FoulLine) {
            side = -FoulLine;
        } else if (side <= -FoulLine) {
            side = FoulLine;
        }
        Vec3 landing = Towards(side) * length;
        landing.x += time * hit.fX2;
        if (IsReached(landing) != isSafe) return side;
    }
    return {};
}
}  // namespace

void KXCoach::GetOutSafeBallInfo_ReNew(float directionY, eHitBalanceType type, HitData& hit) {
    constexpr float LeastRise = 12, LongEnough = 30;
    const bool isSafe = type == eHitBalanceType::FindForceSafe;
    float angle = directionY;
    if (directionY <= LeastRise) {  // on the ground
        directionY = static_cast<float>(KXUtil::RandomRange(-50, -25));
        angle = Abs(directionY) * 0.29f;
    }
    const float radian = angle * DegToRad;
    float time = 0;
    const float length = isSafe ? HitOutOfInfield(hit, radian, time) : GetHitLen(radian, hit.m_fPower, time);
    const std::optional<float> found = FindSide(hit, length, time, isSafe);
    const auto side = static_cast<float>(ToInt(found.value_or(hit.m_vDirection.x)));
    hit.m_vDirection = {side, directionY, FoulLine};
    if (!found && !isSafe && length > LongEnough)
        ForceOnFielder(hit, GetCatchDefender_ReNew(side, radian, hit.m_fPower), angle);
}

void KXCoach::GetOutSafeBallInfo(float directionY, HitData& hit) {
    const float angle = 0.7f * directionY, radian = angle * DegToRad;
    const Fielder fielder = FielderAt(OutfielderAt(hit.m_vDirection.x));
    float time = 0;
    GetHitPower(Distance(hit.m_vBallPos, fielder.vPos), radian, time);
    const float run = time * fielder.fSpeed;
    const Vec3 way = Towards(KXUtil::RandomRange(150.0f, 210.0f));  // towards the infield
    Vec3 target = fielder.vPos + way * KXUtil::RandomRange(run - 3, run + 2);
    target.x = Clamp(target.x, -Abs(target.z), Abs(target.z));  // the foul lines run at x = z
    hit.m_fPower = GetHitPower(Distance(hit.m_vBallPos, target), radian, time);
    if (hit.m_fPower == 0) hit.m_fPower = KXUtil::RandomRange(35.0f, 40.0f);
    hit.m_vDirection = Raised(hit.m_vBallPos, target, angle);
}

// ---- a level of the computer that places the hits of its side outright

bool KXCoach::IsMssMode() {
    constexpr int On = -1000;
    const KXGameState& state = *Single::GameState();
    return !Single::Engine()->IsAttackToUser() && LevelsOf(Single::Engine()->GetTeamToOpponent()).MSS == On &&
           Clamp(state.GetTotalScoreToDefense(), 0, 4) - state.GetTotalScoreToAttack() <= 2;
}

bool KXCoach::CheckMssMode_ReNew(HitData& hit) {
    if (!IsMssMode()) return false;
    const KXGameState* state = Single::GameState();
    const PacketData::pd_AIDifficulty& level = LevelsOf(Single::Engine()->GetTeamToOpponent());
    if (KXUtil::RandomRange(0, 100) <= level.MyTeamOutBalance + 20 * state->GetRunnerCount())
        return true;  // no ball in play

    eHitBalanceType type = eHitBalanceType::FindOut;
    int directionY = KXUtil::RandomRange(-30, 70);
    bool oneHitScores = false;
    hit.m_vDirection.x = static_cast<float>(KXUtil::RandomRange(-44, 44));
    if (state->IsMainSafeToBase3()) {
        hit.m_fPower = KXUtil::RandomRange(20.0f, 42.0f);
        if (state->m_iOutCount < 2) {
            directionY = KXUtil::RandomRange(-20, 13);
            hit.m_fPower = KXUtil::RandomRange(20.0f, 30.0f);
        }
    } else {
        if (KXUtil::RandomTrue(GetMssSafeChance())) {
            type = eHitBalanceType::FindForceSafe;
            oneHitScores = state->IsMainSafeToBase2();
            hit.m_fPower = KXUtil::RandomRange(35.0f, oneHitScores ? 40.0f : 45.0f);
            if (oneHitScores) directionY = 60;
        } else {
            hit.m_fPower = KXUtil::RandomRange(20.0f, 40.0f);
            if (state->IsMainSafeToOnlyBase1() || state->IsMainSafeToOnlyBase12()) {
                hit.m_vDirection.x = KXUtil::RandomTrue(0.5f) ? -31.0f : 13.0f;
                hit.m_fPower = KXUtil::RandomRange(20.0f, 30.0f);
                directionY = 10;
            }
        }
    }
    if (LogWanted()) KXUtil::LogWarning("_eFindType : {0}", NameOf(type));
    if (oneHitScores) {
        GetOutSafeBallInfo(static_cast<float>(directionY), hit);
    } else {
        GetOutSafeBallInfo_ReNew(static_cast<float>(directionY), type, hit);
    }
    if (hit.m_fPower >= 45) hit.m_fPower = 40;
    return true;
}
