#include "Script/UI/InGame/Batting/KXUIPastBallInfo.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXPhysicsKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/MatchNow.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

bool KXUIPastBallInfo::IsWanted() const {
    constexpr int Stays = 90;  // ticks of the play; a close view of a base needs the room sooner
    if (Single::GameStep()->m_iCallCnt >= Stays || Single::Camera()->Shot() == eMatchShot::Base) return false;
    KXBall* ball = Single::Engine()->GetCurrentBall();
    return ball && ball->HitFlyInfo().m_pHitInfo && ball->HitFlyInfo().m_iFrame < Stays;
}
void KXUIPastBallInfo::OnEnable() {
    const KXUIStrikeZone& zone = *Single::StrikeZone();
    const Vec3 middle = zone.GetPosition(eZoneObject::Zone);
    if (const KXUIPastBallMark* mark = zone.GetPastBallMark(zone.m_iPastBallMarkIdx))
        SetMark(mark->vPos - middle, zone.GetRotationToBat(), zone.GetPosition(eZoneObject::Bat_Normal) - middle);
    SetTimingBar();
    SetJustTiming();
}

void KXUIPastBallInfo::SetMark(Vec3 zoneLocalPos, float angle, Vec3 batPos) {
    SetBallInfo();
    SetBallPosition(zoneLocalPos);
    SetBatPosition(batPos, angle);
}
void KXUIPastBallInfo::SetBallInfo() {
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!ball) return;
    if (m_labelPitchType) m_labelPitchType->SetText(Upper(ball->GetStringToPitchType()));
    if (m_labelPitchSpeed) m_labelPitchSpeed->SetText(ball->GetStringToPitchSpeed());
}
Vec3 KXUIPastBallInfo::OnCard(Vec3 pos) const {
    constexpr float Edge = 0.27f;  // what is farther out lies at the edge
    return Vec3{Clamp(pos.x, -Edge, Edge), Clamp(pos.y, -Edge, Edge), 0} * fMetre;
}
void KXUIPastBallInfo::SetBallPosition(Vec3 pos) {
    if (m_spriteBall) m_spriteBall->place.SetLocalPosition(OnCard(pos));
}
void KXUIPastBallInfo::SetBatPosition(Vec3 pos, float angle) {
    if (!m_pBat) return;
    m_pBat->place.SetLocalPosition(OnCard(pos));
    m_pBat->place.SetLocalRotation(Quat::Around(Axis::Forward, angle));
}
// Who is early pulls the ball to his own side.
void KXUIPastBallInfo::SetTimingBar() {
    const KXActionHitter* hitter = Single::Engine()->GetActionToNowHitter(false);
    if (!m_goTimingBar || !hitter || !hitter->m_pHitInfo || !hitter->m_pHitInfo->m_pHitData) return;
    const float angle =
        KXPhysicsKXT::GetAngleToPosition(hitter->m_pHitInfo->m_pHitData->m_vDirection, Axis::Forward, true);
    float lateness = (angle + 45) / -90 + 1;  // 0 to 1 from one foul line to the other
    if (hitter->IsLeftHand()) lateness = 1 - lateness;
    constexpr float Length = 134;
    m_goTimingBar->place.SetLocalPosition({(Clamp01(lateness) - 0.5f) * Length, 0, 0});
}
void KXUIPastBallInfo::SetJustTiming() {
    constexpr float UnitsOfPoint = 1.8f;
    const KXPlayerInfo* batter = MatchNow::Batter();
    const bool skilled = batter && batter->CheckSkillCondition(eSkillCondition::JustTimingBuff);
    Show(justTiming, skilled);
    Show(perfect, skilled && batter->SkillRecordInfo.nSkillStateValue >= 1);
    if (!skilled) return;
    const float width =
        static_cast<float>(batter->SkillRecordInfo.GetSkillRecord(eSkillRecord::timing_gauge)) * UnitsOfPoint;
    justTiming->Get<Sprite>()->SetWidth(ToInt(width));
}

INGAME_UI(KXUIPastBallInfo)
