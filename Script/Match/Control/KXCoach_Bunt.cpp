// What a bunt does to the ball: it goes where the batter aims, and spreads by his contact against the pitcher.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Model/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {
// Degrees beside the aim. Three parts of the spread are drawn by chance.
float Spread(const SwingInfo& swing) {
    const HardValueTable& values = *Single::HardValue();
    const Vec3 vChance =
        swing.m_fStatContact - swing.m_fStatPitchSpin > 0 ? values.v_HT_BuntZoneCon : values.v_HT_BuntZoneSpin;
    const Vec2 vAngle = values.v_HT_BuntZoneAngle;
    const float fWidth = vAngle.x + vAngle.y - vAngle.y * swing.m_fStatContact, fHalf = fWidth / 2;
    const Vec3 vPart = values.v_HT_BuntZoneSize * fWidth;
    const float fDrawn = static_cast<float>(KXUtil::RandomRange(0, 100));
    if (fDrawn <= vChance.x) return KXUtil::RandomRange(-fHalf, -fHalf + vPart.x);
    if (fDrawn <= vChance.x + vChance.y) return KXUtil::RandomRange(-fHalf + vPart.x, -fHalf + vPart.x + vPart.y);
    return KXUtil::RandomRange(fHalf - vPart.z, fHalf);
}

// Chopped into the ground, clean, or popped up.
float Height(const SwingInfo& swing) {
    const float fGap =
        (swing.m_fStatContact - swing.m_fStatPitch) * static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real);
    const float fSkill = (fGap + 200) / 400;
    const float fChopped = Clamp(0.5f - 0.15f * fSkill, 0.35f, 0.5f), fClean = Clamp(0.2f + 0.3f * fSkill, 0.2f, 0.5f);
    const float fDrawn = KXUtil::RandomRange(0.0f, 1.0f);
    if (KXHardKXT::IsTutorialMode()) return KXUtil::RandomRange(-15.0f, 15.0f);
    if (fDrawn > fChopped + fClean) return KXUtil::RandomRange(200.0f, 500.0f);
    if (fDrawn > fChopped) return KXUtil::RandomRange(-15.0f, 15.0f);
    return KXUtil::RandomRange(-200.0f, -100.0f);
}

float BuntPower(const SwingInfo& swing, Vec3 vBallPos) {
    if (!Single::Judge()->IsStrikeToPos(vBallPos)) {
        const float fPower = KXUtil::RandomRange(2.0f, 8.0f);
        return fPower > 6 ? fPower + 7 : fPower;
    }
    const float fPower = KXUtil::RandomRange(13.0f, 15.0f);
    return swing.m_fStatContact >= swing.m_fStatPitch ? KXUtil::RandomRange(10.0f, 15.0f) : fPower;
}

float GetHalfAngle(float fAngle) {  // -180 to 180; in the tutorial -10 to 10
    if (fAngle > 180) fAngle -= 360;
    return KXHardKXT::IsTutorialMode() ? Clamp(fAngle, -10.0f, 10.0f) : fAngle;
}

void ApplyPitcherSkill(HitData& hit) {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const SkillData* pSkill = pPitcher ? pPitcher->Info()->GetSkillData() : nullptr;
    if (!pSkill) return;
    const auto Percent = [pSkill](int iNumber) { return static_cast<float>(pSkill->Special(iNumber)) * 0.01f; };
    if (pPitcher->m_bPowerBall == eBallPower::Ball_AngleReduction) {
        hit.m_vDirection.y *= Percent(2);
        hit.m_fPower *= Percent(3);
        hit.m_bBatBroken = true;
    }
    const bool bUpgraded = pPitcher->m_bPowerBall == eBallPower::KnuckleBallUpGraded;
    if (bUpgraded && pPitcher->Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::Active_UpgradeKnuckle) == 5)
        hit.m_fPower *= 1 + Percent(5);
}
}  // namespace

std::shared_ptr<HitData> KXCoach::GetBuntInfo(const std::shared_ptr<SwingInfo>& pSwingInfo, Vec3 vBallPos,
                                              Vec3 vBeforeBallPos, Vec3 vArriveBallPos) {
    SwingInfo& swing = *pSwingInfo;
    auto pHit = std::make_shared<HitData>();
    HitData& hit = *pHit;
    hit.m_pSwingInfo = pSwingInfo;
    hit.m_vBallPos = vBallPos;
    hit.m_vBeforeBallPos = vBeforeBallPos;
    hit.m_vArriveBallPos = vArriveBallPos;
    const bool bDetail = Single::GameState()->m_bDetailBunt;  // he follows the ball with his bat
    hit.m_pAreaBound = bDetail ? GetHitAreaBound(swing, vBallPos, 0) : GetBuntAreaBound();
    hit.m_eDirToHitFail = GetDirToBallInHitArea(hit.m_pAreaBound, vBallPos, vBeforeBallPos, 0,
                                                swing.m_bIsPitcherMistake, hit.m_fHitTiming);
    if (hit.m_eDirToHitFail != eDirection3D::None) return pHit;

    hit.m_vDirection.x = GetHalfAngle(swing.m_fBuntDirection) + Spread(swing);
    hit.m_vDirection.y = bDetail
                             ? GetHitDirectionToY(vBallPos.y - hit.m_pAreaBound.center.y, hit.m_pAreaBound.extents.y)
                             : Height(swing);
    hit.m_vDirection.z = 45;
    hit.m_fPower = BuntPower(swing, vBallPos);
    StoreHitData(hit, "Bunt");
    ApplyPitcherSkill(hit);
    return pHit;
}
