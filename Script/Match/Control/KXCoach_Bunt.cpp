// What a bunt does to the ball: it goes where the batter aims, and spreads by his contact against the pitcher.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/Skill/KXSkillUpgradeKnuckle.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Rules/KXJudge.h"
#include "Script/Match/Players/KXPlayerInfo.h"

namespace {
// Degrees beside the aim. Three parts of the spread are drawn by chance.
float Spread(const SwingInfo& swing) {
    const HardValueTable& values = *Single::HardValue();
    const Vec3 chances =
        swing.m_fStatContact - swing.m_fStatPitchSpin > 0 ? values.v_HT_BuntZoneCon : values.v_HT_BuntZoneSpin;
    const Vec2 angles = values.v_HT_BuntZoneAngle;
    const float width = angles.x + angles.y - angles.y * swing.m_fStatContact, half = width / 2;
    const Vec3 parts = values.v_HT_BuntZoneSize * width;
    const float roll = static_cast<float>(KXUtil::RandomRange(0, 100));
    if (roll <= chances.x) return KXUtil::RandomRange(-half, -half + parts.x);
    if (roll <= chances.x + chances.y) return KXUtil::RandomRange(-half + parts.x, -half + parts.x + parts.y);
    return KXUtil::RandomRange(half - parts.z, half);
}

// Chopped into the ground, clean, or popped up.
float Height(const SwingInfo& swing) {
    const float gap =
        (swing.m_fStatContact - swing.m_fStatPitch) * static_cast<float>(Single::HardValue()->i_MaxPlayerStat_Real);
    const float skill = (gap + 200) / 400;
    const float choppedChance = Clamp(0.5f - 0.15f * skill, 0.35f, 0.5f),
                cleanChance = Clamp(0.2f + 0.3f * skill, 0.2f, 0.5f);
    const float roll = KXUtil::RandomRange(0.0f, 1.0f);
    if (KXHardKXT::IsTutorialMode()) return KXUtil::RandomRange(-15.0f, 15.0f);
    if (roll > choppedChance + cleanChance) return KXUtil::RandomRange(200.0f, 500.0f);
    if (roll > choppedChance) return KXUtil::RandomRange(-15.0f, 15.0f);
    return KXUtil::RandomRange(-200.0f, -100.0f);
}

float BuntPower(const SwingInfo& swing, Vec3 ballPos) {
    if (!Single::Judge()->IsStrikeToPos(ballPos)) {
        const float power = KXUtil::RandomRange(2.0f, 8.0f);
        return power > 6 ? power + 7 : power;
    }
    const float power = KXUtil::RandomRange(13.0f, 15.0f);
    return swing.m_fStatContact >= swing.m_fStatPitch ? KXUtil::RandomRange(10.0f, 15.0f) : power;
}

float GetHalfAngle(float angle) {  // -180 to 180; in the tutorial -10 to 10
    if (angle > 180) angle -= 360;
    return KXHardKXT::IsTutorialMode() ? Clamp(angle, -10.0f, 10.0f) : angle;
}

void ApplyPitcherSkill(HitData& hit) {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const SkillData* skill = pitcher ? pitcher->Info()->GetSkillData() : nullptr;
    if (!skill) return;
    const auto Percent = [skill](int number) { return static_cast<float>(skill->Special(number)) * 0.01f; };
    if (pitcher->m_bPowerBall == eBallPower::Ball_AngleReduction) {
        hit.m_vDirection.y *= Percent(2);
        hit.m_fPower *= Percent(3);
        hit.m_bBatBroken = true;
    }
    constexpr int TCK = static_cast<int>(KXSkillUpgradeKnuckle::BallSequence::TCK);
    const bool upgraded = pitcher->m_bPowerBall == eBallPower::KnuckleBallUpGraded;
    if (upgraded && pitcher->Info()->SkillRecordInfo.GetSkillRecord(eSkillRecord::Active_UpgradeKnuckle) == TCK)
        hit.m_fPower *= 1 + Percent(TCK);
}
}  // namespace

std::shared_ptr<HitData> KXCoach::GetBuntInfo(const std::shared_ptr<SwingInfo>& swingInfo, Vec3 ballPos,
                                              Vec3 beforeBallPos, Vec3 arriveBallPos) {
    SwingInfo& swing = *swingInfo;
    auto result = std::make_shared<HitData>();
    HitData& hit = *result;
    hit.m_pSwingInfo = swingInfo;
    hit.m_vBallPos = ballPos;
    hit.m_vBeforeBallPos = beforeBallPos;
    hit.m_vArriveBallPos = arriveBallPos;
    const bool isDetailed = Single::GameState()->m_bDetailBunt;  // he follows the ball with his bat
    hit.m_pAreaBound = isDetailed ? GetHitAreaBound(swing, ballPos, 0) : GetBuntAreaBound();
    hit.m_eDirToHitFail =
        GetDirToBallInHitArea(hit.m_pAreaBound, ballPos, beforeBallPos, 0, swing.m_bIsPitcherMistake, hit.m_fHitTiming);
    if (hit.m_eDirToHitFail != eDirection3D::None) return result;

    hit.m_vDirection.x = GetHalfAngle(swing.m_fBuntDirection) + Spread(swing);
    hit.m_vDirection.y = isDetailed
                             ? GetHitDirectionToY(ballPos.y - hit.m_pAreaBound.center.y, hit.m_pAreaBound.extents.y)
                             : Height(swing);
    hit.m_vDirection.z = 45;
    hit.m_fPower = BuntPower(swing, ballPos);
    StoreHitData(hit, "Bunt");
    ApplyPitcherSkill(hit);
    return result;
}
