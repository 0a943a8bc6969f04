// Where a hit falls. The flight is estimated without bounces and drag, and held against the places and speeds of the
// fielders: a sure hit goes where nobody comes in time, an out to somebody.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Model/HardValueTable.h"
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
constexpr float FoulLine = 45;

float Gravity() { return Single::HardValue()->f_HitFlyMass * 9.81f; }
}  // namespace

namespace HitPlacing {

float EitherSign(float fValue) { return KXUtil::RandomTrue(0.5f) ? -fValue : fValue; }
Vec3 Towards(float fAngle) { return {Sin(fAngle * DegToRad), 0, Cos(fAngle * DegToRad)}; }
Vec3 Raised(Vec3 vFrom, Vec3 vTo, float fAngle) {
    const Vec3 vWay = (vTo - vFrom).Normalized(), vUp = (Axis::Up - vWay * Dot(Axis::Up, vWay)).Normalized();
    return vWay * Cos(fAngle * DegToRad) + vUp * Sin(fAngle * DegToRad);
}

Fielder FielderAt(eDefensePosition ePosition) {
    const KXActor* pActor = Single::Engine()->GetActorToDefender(ePosition);
    return pActor ? Fielder{pActor->GetPosition(true), pActor->Info()->GetStatToRunSpeedOfDefender()} : Fielder{};
}

eDefensePosition InfielderAt(float fDirectionX) {
    using enum eDefensePosition;
    return fDirectionX < -30 ? BASE3 : fDirectionX < -15 ? SHORTSTOP : fDirectionX < 15 ? BASE2 : BASE1;
}
eDefensePosition OutfielderAt(float fDirectionX) {
    using enum eDefensePosition;
    return fDirectionX < -15 ? FIELDER_LEFT : fDirectionX < 15 ? FIELDER_CENTER : FIELDER_RIGHT;
}

float RunUpToWall(Vec3 vFrom, Vec3 vWay, float fRun) {
    Hit wall;
    if (!KXPhysicsKXT::CheckGroundCollision(vFrom, vFrom + vWay * fRun, 0.1f, wall)) return fRun;
    const eStadiumCollider eWall = KXBall::GetEnumToCollider(wall);
    const bool bStops = eWall == eStadiumCollider::HomeRunZone || eWall == eStadiumCollider::Fence;
    return bStops ? Distance(vFrom, wall.point) : fRun;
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
void ForceOnFielder(HitData& hit, eDefensePosition ePosition, float fAngle) {
    const Fielder fielder = FielderAt(ePosition);
    const float fRadian = fAngle * DegToRad;
    float fTime = 0;
    KXCoach::GetHitPower(Distance(hit.m_vBallPos, fielder.vPos), fRadian, fTime);
    float fRun = fTime * fielder.fSpeed;
    const Vec3 vWay = Towards(EitherSign(KXUtil::RandomRange(95.0f, 170.0f)));
    fRun = RunUpToWall(fielder.vPos, vWay, fRun);
    const Vec3 vTarget = fielder.vPos + vWay * KXUtil::RandomRange(3.0f, fRun);
    hit.m_fPower = KXCoach::GetHitPower(Distance(hit.m_vBallPos, vTarget), fRadian, fTime);
    hit.m_vDirection = Raised(hit.m_vBallPos, vTarget, fAngle);
}
}  // namespace

// ---- a flight by its launch, and a launch by its length

float KXCoach::GetHitLen(float fRadian, float fPower, float& fTime) {
    if (fRadian <= 0) return 0;
    const float fRise = Sin(fRadian) * fPower / Gravity();  // seconds up to the highest point
    fTime = 2 * fRise - 0.7f;
    return Cos(fRadian) * fPower * 2 * fRise;
}
float KXCoach::GetHitPower(float fLength, float fRadian, float& fTime) {
    constexpr float Step = 10, Most = 90;
    float fBefore = 0;
    for (float fPower = Step; fPower <= Most; fPower += Step) {
        const float fRise = Sin(fRadian) * fPower / Gravity(), fReach = Cos(fRadian) * fPower * 2 * fRise;
        if (fLength <= fReach) {
            fTime = 2 * fRise - 0.6f;
            return fPower - Step + Step * (fLength - fBefore) / (fReach - fBefore);
        }
        fBefore = fReach;
    }
    return 0;
}

// ---- who catches it

eDefensePosition KXCoach::GetCatchDefender_ReNew(float fDirectionX, float fRadian, float fPower) {
    constexpr float Infield = 50;
    float fTime = 0;
    return GetHitLen(fRadian, fPower, fTime) <= Infield ? InfielderAt(fDirectionX) : OutfielderAt(fDirectionX);
}

// ---- the search

namespace {
// Hits harder, if need be, so that the ball leaves the infield; answers how far it flies.
float HitOutOfInfield(HitData& hit, float fRadian, float& fTime) {
    constexpr float ShortestHit = 35, MostPower = 47, Step = 5;
    float fLength = KXCoach::GetHitLen(fRadian, hit.m_fPower, fTime);
    while (fLength < ShortestHit) {
        hit.m_fPower += Step;
        if (hit.m_fPower >= MostPower) {
            hit.m_fPower = MostPower;
            break;
        }
        fLength = KXCoach::GetHitLen(fRadian, hit.m_fPower, fTime);
    }
    return fLength;
}

// The side, in degrees, to which a hit of that length is safe, or an out; none when there is no such side.
std::optional<float> FindSide(const HitData& hit, float fLength, float fTime, bool bSafe) {
    std::array<Fielder, 8> fielders;  // all but the catcher
    for (int i = 0; Fielder & fielder : fielders) {
        fielder = FielderAt(static_cast<eDefensePosition>(i == 0 ? 1 : i + 2));
        ++i;
    }
    const float fReach = bSafe ? 9.0f : -5.0f;
    const auto IsReached = [&](Vec3 vLanding) {
        return std::any_of(fielders.begin(), fielders.end(), [&](const Fielder& fielder) {
            return Distance(fielder.vPos, vLanding) <= fReach + fTime * fielder.fSpeed ||
                   (bSafe && Abs(fielder.vPos.x - vLanding.x) <= 2);
        });
    };
    const int iAside = KXUtil::RandomTrue(0.5f) ? KXUtil::RandomRange(3, 15) : KXUtil::RandomRange(-15, -3);
    float fSide = Clamp(hit.m_vDirection.x + static_cast<float>(iAside), -FoulLine, FoulLine);
    const float fStep = KXUtil::RandomTrue(0.5f) ? 1.0f : -1.0f;
    for (int iTry = 0; iTry <= 2 * static_cast<int>(FoulLine); ++iTry) {  // the whole fair field, a degree at a time
        fSide += fStep;
        if (fSide >= FoulLine) {
            fSide = -FoulLine;
        } else if (fSide <= -FoulLine) {
            fSide = FoulLine;
        }
        Vec3 vLanding = Towards(fSide) * fLength;
        vLanding.x += fTime * hit.fX2;
        if (IsReached(vLanding) != bSafe) return fSide;
    }
    return {};
}
}  // namespace

void KXCoach::GetOutSafeBallInfo_ReNew(float fDirectionY, eHitBalanceType eType, HitData& hit) {
    constexpr float LeastRise = 12, LongEnough = 30;
    const bool bSafe = eType == eHitBalanceType::FindForceSafe;
    float fAngle = fDirectionY;
    if (fDirectionY <= LeastRise) {  // on the ground
        fDirectionY = static_cast<float>(KXUtil::RandomRange(-50, -25));
        fAngle = Abs(fDirectionY) * 0.29f;
    }
    const float fRadian = fAngle * DegToRad;
    float fTime = 0;
    const float fLength = bSafe ? HitOutOfInfield(hit, fRadian, fTime) : GetHitLen(fRadian, hit.m_fPower, fTime);
    const std::optional<float> fFound = FindSide(hit, fLength, fTime, bSafe);
    const auto fSide = static_cast<float>(ToInt(fFound.value_or(hit.m_vDirection.x)));
    hit.m_vDirection = {fSide, fDirectionY, FoulLine};
    if (!fFound && !bSafe && fLength > LongEnough)
        ForceOnFielder(hit, GetCatchDefender_ReNew(fSide, fRadian, hit.m_fPower), fAngle);
}

void KXCoach::GetOutSafeBallInfo(float fDirectionY, HitData& hit) {
    const float fAngle = 0.7f * fDirectionY, fRadian = fAngle * DegToRad;
    const Fielder fielder = FielderAt(OutfielderAt(hit.m_vDirection.x));
    float fTime = 0;
    GetHitPower(Distance(hit.m_vBallPos, fielder.vPos), fRadian, fTime);
    const float fRun = fTime * fielder.fSpeed;
    const Vec3 vWay = Towards(KXUtil::RandomRange(150.0f, 210.0f));  // towards the infield
    Vec3 vTarget = fielder.vPos + vWay * KXUtil::RandomRange(fRun - 3, fRun + 2);
    vTarget.x = Clamp(vTarget.x, -Abs(vTarget.z), Abs(vTarget.z));  // the foul lines run at x = z
    hit.m_fPower = GetHitPower(Distance(hit.m_vBallPos, vTarget), fRadian, fTime);
    if (hit.m_fPower == 0) hit.m_fPower = KXUtil::RandomRange(35.0f, 40.0f);
    hit.m_vDirection = Raised(hit.m_vBallPos, vTarget, fAngle);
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
    const KXGameState* pState = Single::GameState();
    const PacketData::pd_AIDifficulty& level = LevelsOf(Single::Engine()->GetTeamToOpponent());
    if (KXUtil::RandomRange(0, 100) <= level.MyTeamOutBalance + 20 * pState->GetRunnerCount())
        return true;  // no ball in play

    eHitBalanceType eType = eHitBalanceType::FindOut;
    int iDirectionY = KXUtil::RandomRange(-30, 70);
    bool bOneHit = false;
    hit.m_vDirection.x = static_cast<float>(KXUtil::RandomRange(-44, 44));
    if (pState->IsMainSafeToBase3()) {
        hit.m_fPower = KXUtil::RandomRange(20.0f, 42.0f);
        if (pState->m_iOutCount < 2) {
            iDirectionY = KXUtil::RandomRange(-20, 13);
            hit.m_fPower = KXUtil::RandomRange(20.0f, 30.0f);
        }
    } else {
        if (KXUtil::RandomTrue(GetMssSafeChance())) {
            eType = eHitBalanceType::FindForceSafe;
            bOneHit = pState->IsMainSafeToBase2();
            hit.m_fPower = KXUtil::RandomRange(35.0f, bOneHit ? 40.0f : 45.0f);
            if (bOneHit) iDirectionY = 60;
        } else {
            hit.m_fPower = KXUtil::RandomRange(20.0f, 40.0f);
            if (pState->IsMainSafeToOnlyBase1() || pState->IsMainSafeToOnlyBase12()) {
                hit.m_vDirection.x = KXUtil::RandomTrue(0.5f) ? -31.0f : 13.0f;
                hit.m_fPower = KXUtil::RandomRange(20.0f, 30.0f);
                iDirectionY = 10;
            }
        }
    }
    if (LogWanted()) KXUtil::LogWarning("_eFindType : {0}", NameOf(eType));
    if (bOneHit) {
        GetOutSafeBallInfo(static_cast<float>(iDirectionY), hit);
    } else {
        GetOutSafeBallInfo_ReNew(static_cast<float>(iDirectionY), eType, hit);
    }
    if (hit.m_fPower >= 45) hit.m_fPower = 40;
    return true;
}
