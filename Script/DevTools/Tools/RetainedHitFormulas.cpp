#include "Script/DevTools/Console/DevTool.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Control/KXCoach.h"
#include "Script/Match/Step/KXGameStepManager.h"

// Logs what the earlier hit formulas make of one swing against the fielders as they stand.
class RetainedHitFormulas : public DevTool {
public:
    float hitRatio = 0.1f;  // how far from the middle of the bat: 0 to 1
    float power = 0.6f, contact = 0.6f, pitch = 0.5f;
    bool powerSwing = false;
    Vec3 arrival{0, 0.8f, 0};
    Vec2 direction{10, 25};  // degrees: sideways, upwards
    ePitchType pitchType = ePitchType::Curve;
    eHitBalanceType outcome = eHitBalanceType::FindOut;
    FIELDS_AFTER(DevTool, hitRatio, power, contact, pitch, powerSwing, arrival, direction, pitchType, outcome)
    METHODS(LogPowers, LogPlace)

    std::string Refusal() const override { return Single::GameStep() ? "" : "Start a match."; }

    void LogPowers() {
        const ShowDice onlyShown;
        Log(Format("Power: earlier {0}, challenge {1}, challenge by bands {2}",
                   KXCoach::GetHitPower(arrival, hitRatio, 1, power, pitch, powerSwing, true),
                   KXCoach::GetHitPowerToChallengeHit(hitRatio, 1, power, contact, pitch, powerSwing),
                   KXCoach::GetHitPowerToChallengeHitOfRatio(power / pitch, hitRatio)));
    }

    void LogPlace() {
        const ShowDice onlyShown;
        if (KXCoach::IsFoulDirectionX(direction.x)) return Log("Foul");
        HitData hit;
        hit.m_vBallPos = arrival;
        hit.m_vDirection.x = direction.x;
        if (!KXCoach::CheckMssMode(hit))
            KXCoach::GetOutSafeBallInfo(KXCoach::GetHitDirectionToYOfSpecial(direction.y, pitchType), outcome, hit,
                                        false);
        const Vec3 way = hit.m_vDirection;
        Log(Format("Placed with power {0} towards {1} {2} {3}", hit.m_fPower, way.x, way.y, way.z));
    }
};

DEV_TOOL(RetainedHitFormulas, Match)
