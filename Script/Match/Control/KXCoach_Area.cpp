// What a bat reaches. The strike zone holds the bat's cursor and the area around it; a measurement moves both there and
// puts them back.
#include "Script/Match/Control/KXCoach.h"

#include "Script/Data/Model/HardValueTable.h"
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

Vec3 KXCoach::CalcHittingAreaSize(ePitchType eType, float fStatPitcher, float fStatHitter, bool bPower) {
    const HardValueTable& values = *Single::HardValue();
    if (KXHardKXT::IsBreakingBall(eType)) fStatHitter -= values.f_HA_BreakingBall;
    const float fRatio =
        (fStatPitcher == 0 ? fStatHitter : fStatHitter / fStatPitcher) * (bPower ? values.f_HA_PowerSwingToSize : 1);
    const auto Size = [fRatio](float fArea, float fMin, float fMax) {
        return Clamp(fRatio * (fArea / 2) + fMin, fMin, fMax);
    };
    const Vec3 vArea = values.v_HA_AreaSize, vMin = values.v_HA_MinAreaBasicSize, vMax = values.v_HA_MaxAreaBasicSize;
    const Vec3 vSize{Size(vArea.x, vMin.x, vMax.x), Size(vArea.y, vMin.y, vMax.y), Size(vArea.z, vMin.z, vMax.z)};

    constexpr float BuntFactor = 1.7f;
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pHitter) return vSize;
    return vSize * ((pHitter->IsBuntting() ? pHitter->Info()->AddBuntArea() + BuntFactor : 1) *
                    pHitter->Info()->GetReachBySkill());
}
Vec3 KXCoach::GetCalcHittingArea() {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pPitcher || !pHitter) return Single::StrikeZone()->GetSizeToHittingArea();
    const ePitchType eType = pPitcher->m_pPitchInfo.m_ePitchType;
    return CalcHittingAreaSize(eType == ePitchType::None ? ePitchType::FourSeam : eType,
                               pPitcher->Info()->GetStatToPitch(), pHitter->Info()->GetStatToHitContact(),
                               pHitter->IsPowerOn());
}
void KXCoach::SetCalcHittingArea() { Single::StrikeZone()->SetSizeToHittingArea(GetCalcHittingArea()); }

// ---- its place

Bounds KXCoach::GetHitAreaBound(SwingInfo& swing, Vec3 vBallPos, float fGuessRatio) {
    KXUIStrikeZone* pZone = Single::StrikeZone();
    Vec3 vMarker = pZone->GetPosition(eZoneObject::Bat_Normal);
    const Vec3 vSize = pZone->GetSizeToHittingArea();
    if (fGuessRatio > 0)
        vMarker = swing.m_vBatPos =
            Mix(swing.m_vBatPos, {vBallPos.x, vBallPos.y, vMarker.z}, std::min(fGuessRatio, 1.0f));

    const float fLeast = Single::HardValue()->f_Epsilon;
    for (float* pStat : {&swing.m_fStatPitch, &swing.m_fStatContact, &swing.m_fStatPower})
        *pStat = std::max(*pStat, fLeast);
    pZone->SetSizeToHittingArea(
        CalcHittingAreaSize(swing.m_ePitchType, swing.m_fStatPitch, swing.m_fStatContact, swing.m_bIsPower));
    pZone->SetPositionToBat(swing.m_vBatPos, swing.m_eDirToBatting);
    const Bounds area = pZone->GetBoundToHittingArea();
    pZone->SetPositionToBat(vMarker, swing.m_eDirToBatting);
    pZone->SetSizeToHittingArea(vSize);
    return area;
}
Bounds KXCoach::GetBuntAreaBound() { return {Single::HardValue()->v_StrikeCenter, {0.7f, 0.7f, 50}}; }

// ---- does it meet the ball?

eDirection3D KXCoach::GetDirToBallInHitArea(const Bounds& pBound, Vec3 vBallPos, Vec3 vBeforeBallPos, float fTicRatio,
                                            bool bIsMistake, float& fHitTiming) {
    using enum eDirection3D;
    if (bIsMistake && !KXHardKXT::IsPvPMode()) return None;
    constexpr float WayOfBall = 0.3f;  // of its last tick, before and behind it
    const Vec3 vWay = (vBallPos - vBeforeBallPos) * WayOfBall, vFrom = vBallPos - vWay, vTo = vBallPos + vWay;
    const bool bCrosses = KXPhysicsKXT::CollisionToBox(pBound, vFrom, (vTo - vFrom).Normalized(), Distance(vFrom, vTo));
    if (Single::Hard()->m_fbIsFalseSwing) return Front;
    const bool bPitchIsOver = fTicRatio == -1;
    if (!bPitchIsOver && bCrosses) return None;
    const Vec3 vMin = pBound.Min(), vMax = pBound.Max();
    if (bPitchIsOver || vBallPos.z < vMin.z) {
        const float fBehind = vMin.z - vBallPos.z;
        fHitTiming = fBehind <= 0.25f ? 90 + 240 * fBehind : 150;
        return LookBack;
    }
    if (vBallPos.z > vMax.z) {
        const float fBefore = vBallPos.z - vMax.z;
        fHitTiming = fBefore <= 6 ? -90 - 10 * fBefore : -150;
        return Front;
    }
    fHitTiming = 90 - 180 * (vBallPos.z - vMin.z) / (vMax.z - vMin.z);
    if (vMin.x > vBallPos.x) return ForeHand;
    if (vMax.x < vBallPos.x) return BackHand;
    if (vMin.y > vBallPos.y) return Down;
    if (vMax.y < vBallPos.y) return Up;
    return None;
}

// ---- where the computer holds the bat

Vec3 KXCoach::GetBatPosToAI(SwingInfo& swing, Vec3 vBallPos, Vec3 vArriveBallPos) const {
    if (!swing.m_bIsAISwing) return swing.m_vBatPos;
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const float fGauge = pPitcher && !pPitcher->m_pPitchInfo.m_bIsMistake ? pPitcher->m_pPitchInfo.m_fGaugeControll : 0;
    const Bounds area = GetHitAreaBound(swing, vBallPos, 0);
    const PacketData::pd_AIDifficulty& level = LevelsOf(GetTeamToAttack());
    KXBall* pBall = Single::Engine()->GetCurrentBall();
    const float fGap = KXHardKXT::GetHitTimmingGap(
        area, level.HittingTimming, fGauge, vArriveBallPos, level.StrikeZoneArea, level.AreaSwingRevisionAILevel,
        level.i_SwingBallType, pBall ? pBall->PitchInfo().PitchType() : swing.m_ePitchType);
    const HardValueTable& values = *Single::HardValue();
    Vec3 vOffset = swing.m_bIsPower ? values.v_HA_OffsetWithPowerUI : values.v_HA_OffsetWithUI;
    if (swing.m_eDirToBatting == eDirection::Right) vOffset.x = -vOffset.x;
    return {vBallPos.x + swing.m_vBatPos.x + vOffset.x, vBallPos.y + swing.m_vBatPos.y - vOffset.y,
            vBallPos.z + fGap - vOffset.z};
}

Vec2 KXCoach::CalcTraceBatError() {
    const KXActionPitcher* pPitcher = Single::Engine()->GetActionToPitcher();
    const KXActionHitter* pHitter = Single::Engine()->GetActionToNowHitter();
    if (!pPitcher || !pHitter || pPitcher->m_pPitchInfo.m_bIsMistake) return {};
    const float fPitcher = pPitcher->Info()->NormalizeOfPitcherCalcTraceBatError(),
                fHitter = pHitter->Info()->GetStatToHitContact();
    const Vec3 vSize =
        CalcHittingAreaSize(pPitcher->m_pPitchInfo.m_ePitchType, fPitcher, fHitter, pHitter->IsPowerOn());
    const float fCorner = Vec2{vSize.x / 2, vSize.y / 2}.Length();
    const float fReach = fHitter == 0 ? fCorner : fCorner * fPitcher / fHitter;
    const float fMost = std::min(fCorner, (fReach - 0.2f * fCorner) * Single::HardValue()->f_HB_TraceError);
    const float fRadius = KXUtil::RandomRange(0.1f * fReach, fMost);
    const float fX = Cos(KXUtil::RandomRange(0.0f, 360.0f) * DegToRad) * fRadius;  // an angle for each axis
    return {fX, Sin(KXUtil::RandomRange(0.0f, 360.0f) * DegToRad) * fRadius};
}
