// How hard a hit leaves the bat: the batter's power against the pitcher's spin, and how near the middle of the area the
// ball was, choose between two values of a table; the power is drawn between them.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/HitPlacing.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"

float KXCoach::GetHitPower_ReNew(Vec3 arriveBallPos, float hitLine, float sideLine, float statPower,
                                 float statPitchSpin, bool isPowerOn, bool& isOutsideZone) {
    const float hitRatio = KXMath::Divide(hitLine, sideLine);
    if (isPowerOn) statPower += GetHitPowerModeOfRatio(hitRatio);
    const float power = GetHitPowerOfRatio_ReNew(Clamp(statPower / (statPitchSpin * 0.95f), 0.7f, 1.4f), hitRatio);
    isOutsideZone = !Single::Judge()->IsStrikeToPos(arriveBallPos);
    if (!isOutsideZone) return power;

    // The further outside, the less power; but never less than a weak hit has. The penalty: x is the width of a ring in
    // percent of the zone, y counts once, z for each ring.
    const Vec3 penalties = Single::HardValue()->v_HitPowerPenaltyToBallPitch;
    const auto InRing = [&](int ring) {
        return KXJudge::IsStrikeToPos(
            Single::StrikeZone()->GetSizeToZone(1 + static_cast<float>(ring) * penalties.x * 0.01f, 0), arriveBallPos);
    };
    int ring = 1;
    while (ring <= 3 && !InRing(ring)) ++ring;
    const float penalty = penalties.y + penalties.z * static_cast<float>(ring), least = ring == 1 ? 25.0f : 18.0f;
    const float reduced = std::max(power - penalty, least);
    KXUtil::Log("페널티 적용 Area {0} 적용전 ball power: {1} 적용후 power: {2} 페널티 값: {3}", ring, power, reduced,
                penalty);
    return reduced;
}

size_t HitPlacing::GetPowerBand(float statRatio, float hitRatio) {
    // The hit ratio up to which each pair of powers holds: (slope * stat ratio + base) * width.
    struct Band {
        float slope, base, width;
    };
    static constexpr Band Bands[] = {
        {3.35f, -2.3f, 0.01f}, {3.5f, -2, 0.05f}, {2.5f, -1, 0.2f}, {2, -0.5f, 0.4f}, {0.5f, 0.5f, 0.8f}};
    size_t band = 0;
    while (band < std::size(Bands) && hitRatio > (Bands[band].slope * statRatio + Bands[band].base) * Bands[band].width)
        ++band;
    return band;
}

float KXCoach::GetHitPowerOfRatio_ReNew(float statRatio, float hitRatio) {
    const HardValueTable& values = *Single::HardValue();
    const KXActor* hitter = Single::Engine()->GetActorToNowHitter();
    int row = hitter ? hitter->Info()->Card().PowerType - 1 : 0;
    if (const std::vector<float>* chances = RowOf(values.l_PowerProbability, row)) {
        const float roll = KXUtil::RandomRange(0.0f, 1.0f);
        float sum = 0;
        for (size_t i = 0; i < chances->size(); ++i) {
            sum += (*chances)[i];
            if (roll > sum) continue;
            row = static_cast<int>(i);
            break;
        }
    }
    const std::vector<float>* powers = RowOf(values.l_PowerType, row);
    if (!powers || powers->size() < 7) return KXUtil::ErrorReturn(0.0f, "l_PowerType {0}", row);

    const size_t band = HitPlacing::GetPowerBand(statRatio, hitRatio);
    return KXUtil::RandomRange((*powers)[band + 1], (*powers)[band]);
}

float KXCoach::GetHitPowerModeOfRatio(float hitRatio) {
    for (const Vec4 row : Single::HardValue()->l_HA_PowerSwingToStatPlusGap)
        if (row.x <= hitRatio && hitRatio <= row.y) return KXUtil::RandomRange(row.z, row.w);
    return 0;
}
