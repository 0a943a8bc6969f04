// How hard a hit leaves the bat: the batter's power against the pitcher's spin, and how near the middle of the area the
// ball was, choose between two values of a table; the power is drawn between them.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/HitPlacing.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"

float KXCoach::GetHitPower_ReNew(Vec3 vArriveBallPos, float fHitLine, float fSideLine, float fStatPower,
                                 float fStatPitchSpin, bool bPower, bool& bBallHit) {
    const float fHitRatio = KXMath::Divide(fHitLine, fSideLine);
    if (bPower) fStatPower += GetHitPowerModeOfRatio(fHitRatio);
    const float fPower = GetHitPowerOfRatio_ReNew(Clamp(fStatPower / (fStatPitchSpin * 0.95f), 0.7f, 1.4f), fHitRatio);
    bBallHit = !Single::Judge()->IsStrikeToPos(vArriveBallPos);
    if (!bBallHit) return fPower;

    // The further outside, the less power; but never less than a weak hit has. The penalty: x is the width of a ring in
    // percent of the zone, y counts once, z for each ring.
    const Vec3 vPenalty = Single::HardValue()->v_HitPowerPenaltyToBallPitch;
    const auto InRing = [&](int iRing) {
        return KXJudge::IsStrikeToPos(
            Single::StrikeZone()->GetSizeToZone(1 + static_cast<float>(iRing) * vPenalty.x * 0.01f, 0), vArriveBallPos);
    };
    int iRing = 1;
    while (iRing <= 3 && !InRing(iRing)) ++iRing;
    const float fPenalty = vPenalty.y + vPenalty.z * static_cast<float>(iRing), fLeast = iRing == 1 ? 25.0f : 18.0f;
    const float fLeft = std::max(fPower - fPenalty, fLeast);
    KXUtil::Log("페널티 적용 Area {0} 적용전 ball power: {1} 적용후 power: {2} 페널티 값: {3}", iRing, fPower, fLeft,
                fPenalty);
    return fLeft;
}

size_t HitPlacing::GetPowerBand(float fStatRatio, float fHitRatio) {
    // The hit ratio up to which each pair of powers holds: (slope * stat ratio + base) * width.
    struct Band {
        float fSlope, fBase, fWidth;
    };
    static constexpr Band Bands[] = {
        {3.35f, -2.3f, 0.01f}, {3.5f, -2, 0.05f}, {2.5f, -1, 0.2f}, {2, -0.5f, 0.4f}, {0.5f, 0.5f, 0.8f}};
    size_t iBand = 0;
    while (iBand < std::size(Bands) &&
           fHitRatio > (Bands[iBand].fSlope * fStatRatio + Bands[iBand].fBase) * Bands[iBand].fWidth)
        ++iBand;
    return iBand;
}

float KXCoach::GetHitPowerOfRatio_ReNew(float fStatRatio, float fHitRatio) {
    const HardValueTable& values = *Single::HardValue();
    const KXActor* pHitter = Single::Engine()->GetActorToNowHitter();
    int iRow = pHitter ? pHitter->Info()->Card().PowerType - 1 : 0;
    if (const std::vector<float>* pChances = RowOf(values.l_PowerProbability, iRow)) {
        const float fDrawn = KXUtil::RandomRange(0.0f, 1.0f);
        float fSum = 0;
        for (size_t i = 0; i < pChances->size(); ++i) {
            if (fDrawn > (fSum += (*pChances)[i])) continue;
            iRow = static_cast<int>(i);
            break;
        }
    }
    const std::vector<float>* pPower = RowOf(values.l_PowerType, iRow);
    if (!pPower || pPower->size() < 7) return KXUtil::ErrorReturn(0.0f, "l_PowerType {0}", iRow);

    const size_t iBand = HitPlacing::GetPowerBand(fStatRatio, fHitRatio);
    return KXUtil::RandomRange((*pPower)[iBand + 1], (*pPower)[iBand]);
}

float KXCoach::GetHitPowerModeOfRatio(float fHitRatio) {
    for (const Vec4 row : Single::HardValue()->l_HA_PowerSwingToStatPlusGap)
        if (row.x <= fHitRatio && fHitRatio <= row.y) return KXUtil::RandomRange(row.z, row.w);
    return 0;
}
