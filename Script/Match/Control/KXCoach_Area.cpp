// What a bat reaches. The strike zone holds the bat's cursor and the area around it; a measurement moves both there and
// puts them back.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Rules/HardValueTable.h"
#include "Script/Framework/KXMath.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Action/KXActionPitcher.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Records/Teams.h"

// ---- its size

Vec3 KXCoach::CalcHittingAreaSize(ePitchType type, float statPitcher, float statHitter, bool isPowerOn) {
    const HardValueTable& values = *Single::HardValue();
    if (KXHardKXT::IsBreakingBall(type)) statHitter -= values.f_HA_BreakingBall;
    const float ratio =
        (statPitcher == 0 ? statHitter : statHitter / statPitcher) * (isPowerOn ? values.f_HA_PowerSwingToSize : 1);
    const auto Size = [ratio](float area, float min, float max) { return Clamp(ratio * (area / 2) + min, min, max); };
    const Vec3 areas = values.v_HA_AreaSize, least = values.v_HA_MinAreaBasicSize, most = values.v_HA_MaxAreaBasicSize;
    const Vec3 size{Size(areas.x, least.x, most.x), Size(areas.y, least.y, most.y), Size(areas.z, least.z, most.z)};

    constexpr float BuntFactor = 1.7f;
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!hitter) return size;
    return size * ((hitter->IsBuntting() ? hitter->Info()->AddBuntArea() + BuntFactor : 1) *
                   hitter->Info()->GetReachBySkill());
}
Vec3 KXCoach::GetCalcHittingArea() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!pitcher || !hitter) return Single::StrikeZone()->GetSizeToHittingArea();
    const ePitchType type = pitcher->m_pPitchInfo.m_ePitchType;
    return CalcHittingAreaSize(type == ePitchType::None ? ePitchType::FourSeam : type,
                               pitcher->Info()->GetStatToPitch(), hitter->Info()->GetStatToHitContact(),
                               hitter->IsPowerOn());
}
void KXCoach::SetCalcHittingArea() { Single::StrikeZone()->SetSizeToHittingArea(GetCalcHittingArea()); }

// ---- its place

Bounds KXCoach::GetHitAreaBound(SwingInfo& swing, Vec3 ballPos, float guessRatio) {
    KXUIStrikeZone* zone = Single::StrikeZone();
    Vec3 marker = zone->GetPosition(eZoneObject::Bat_Normal);
    const Vec3 size = zone->GetSizeToHittingArea();
    if (guessRatio > 0)
        marker = swing.m_vBatPos = Mix(swing.m_vBatPos, {ballPos.x, ballPos.y, marker.z}, std::min(guessRatio, 1.0f));

    const float least = Single::HardValue()->f_Epsilon;
    for (float* stat : {&swing.m_fStatPitch, &swing.m_fStatContact, &swing.m_fStatPower})
        *stat = std::max(*stat, least);
    zone->SetSizeToHittingArea(
        CalcHittingAreaSize(swing.m_ePitchType, swing.m_fStatPitch, swing.m_fStatContact, swing.m_bIsPower));
    zone->SetPositionToBat(swing.m_vBatPos, swing.m_eDirToBatting);
    const Bounds area = zone->GetBoundToHittingArea();
    zone->SetPositionToBat(marker, swing.m_eDirToBatting);
    zone->SetSizeToHittingArea(size);
    return area;
}
Bounds KXCoach::GetBuntAreaBound() { return {Single::HardValue()->v_StrikeCenter, {0.7f, 0.7f, 50}}; }

// ---- does it meet the ball?

eDirection3D KXCoach::GetDirToBallInHitArea(const Bounds& bounds, Vec3 ballPos, Vec3 beforeBallPos, float ticRatio,
                                            bool isMistake, float& hitTiming) {
    using enum eDirection3D;
    if (isMistake && !KXHardKXT::IsPvPMode()) return None;
    constexpr float WayOfBall = 0.3f;  // of its last tick, before and behind it
    const Vec3 way = (ballPos - beforeBallPos) * WayOfBall, from = ballPos - way, to = ballPos + way;
    const bool crosses = KXPhysicsKXT::CollisionToBox(bounds, from, (to - from).Normalized(), Distance(from, to));
    if (Single::Hard()->m_fbIsFalseSwing) return Front;
    const bool pitchIsOver = ticRatio == -1;
    if (!pitchIsOver && crosses) return None;
    const Vec3 min = bounds.Min(), max = bounds.Max();
    if (pitchIsOver || ballPos.z < min.z) {
        const float behind = min.z - ballPos.z;
        hitTiming = behind <= 0.25f ? 90 + 240 * behind : 150;
        return LookBack;
    }
    if (ballPos.z > max.z) {
        const float before = ballPos.z - max.z;
        hitTiming = before <= 6 ? -90 - 10 * before : -150;
        return Front;
    }
    hitTiming = 90 - 180 * (ballPos.z - min.z) / (max.z - min.z);
    if (min.x > ballPos.x) return ForeHand;
    if (max.x < ballPos.x) return BackHand;
    if (min.y > ballPos.y) return Down;
    if (max.y < ballPos.y) return Up;
    return None;
}

// ---- where the computer holds the bat

Vec3 KXCoach::GetBatPosToAI(SwingInfo& swing, Vec3 ballPos, Vec3 arriveBallPos) const {
    if (!swing.m_bIsAISwing) return swing.m_vBatPos;
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const float gauge = pitcher && !pitcher->m_pPitchInfo.m_bIsMistake ? pitcher->m_pPitchInfo.m_fGaugeControll : 0;
    const Bounds area = GetHitAreaBound(swing, ballPos, 0);
    const PacketData::pd_AIDifficulty& level = LevelsOf(GetTeamToAttack());
    KXBall* ball = Single::Engine()->GetCurrentBall();
    const float gap = KXHardKXT::GetHitTimmingGap(
        area, level.HittingTimming, gauge, arriveBallPos, level.StrikeZoneArea, level.AreaSwingRevisionAILevel,
        level.i_SwingBallType, ball ? ball->PitchInfo().PitchType() : swing.m_ePitchType);
    const HardValueTable& values = *Single::HardValue();
    Vec3 offset = swing.m_bIsPower ? values.v_HA_OffsetWithPowerUI : values.v_HA_OffsetWithUI;
    if (swing.m_eDirToBatting == eDirection::Right) offset.x = -offset.x;
    return {ballPos.x + swing.m_vBatPos.x + offset.x, ballPos.y + swing.m_vBatPos.y - offset.y,
            ballPos.z + gap - offset.z};
}

Vec2 KXCoach::CalcTraceBatError() {
    const KXActionPitcher* pitcher = Single::Engine()->GetActionToPitcher();
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter();
    if (!pitcher || !hitter || pitcher->m_pPitchInfo.m_bIsMistake) return {};
    const float pitcherStat = pitcher->Info()->NormalizeOfPitcherCalcTraceBatError(),
                hitterStat = hitter->Info()->GetStatToHitContact();
    const Vec3 size =
        CalcHittingAreaSize(pitcher->m_pPitchInfo.m_ePitchType, pitcherStat, hitterStat, hitter->IsPowerOn());
    const float corner = Vec2{size.x / 2, size.y / 2}.Length();
    const float reach = hitterStat == 0 ? corner : corner * pitcherStat / hitterStat;
    const float most = std::min(corner, (reach - 0.2f * corner) * Single::HardValue()->f_HB_TraceError);
    const float radius = KXUtil::RandomRange(0.1f * reach, most);
    const float x = Cos(KXUtil::RandomRange(0.0f, 360.0f) * DegToRad) * radius;  // an angle for each axis
    return {x, Sin(KXUtil::RandomRange(0.0f, 360.0f) * DegToRad) * radius};
}
