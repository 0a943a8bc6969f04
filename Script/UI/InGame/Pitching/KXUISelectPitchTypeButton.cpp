#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"

#include "Script/Data/Tables/Records/Play.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/InGame/Pitching/Fx_SuviPitchButton.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/StateLooks.h"

std::string_view KXUISelectPitchTypeButton::ArrowOf(ePitchType type) {
    constexpr float Straight = 0.03f, Flat = -0.1f;
    const Vec4 movement = KXHardKXT::GetPitchDirectionToArriveOfType(type);
    const float side = movement.z, up = movement.w;  // towards first base, up
    if (Abs(side) < Straight) return up < -Straight ? "ChangeUp" : "FourSeam";
    const bool isLeft = (side > 0) != Single::Camera()->IsHitterView();
    if (up > Flat) return isLeft ? "SliderLeft" : "Slider";
    const bool toGlove =
        (side > 0) == (Single::Engine()->GetActorToPitcher()->m_pInfo->eThrowingHand() == eDirection::Right);
    if (toGlove) return isLeft ? "CurveLeft" : "Curve";
    return isLeft ? "Sinker" : "SinkerRight";
}

void KXUISelectPitchTypeButton::SetButton(Callback<ePitchType> press, Callback<> release, int stat, ePitchType type) {
    m_ePitchType = type;
    m_pEventToPress = std::move(press);
    m_pEventToRelease = std::move(release);
    if (m_pArrow) m_pArrow->sprite = ArrowOf(type);
    if (m_pName) m_pName->SetText(Upper(KXHardKXT::GetStrToPitchType(type)));
    if (m_pPitchStat) m_pPitchStat->SetText(stat > 0 ? Format("{0}", stat) : std::string());
    if (m_SuviTrap) ShowTrap();
    Show(m_goSpecialOn, KXHardKXT::IsSpaceialPitch(type));
}
void KXUISelectPitchTypeButton::PlayEntry(float delay) {
    if (auto* shift = Object().Get<DrawShift>()) shift->Enter(delay);
}
void KXUISelectPitchTypeButton::OnFrame() {
    if (m_goSkillEffect) m_goSkillEffect->SetActive(IsBetterBySkill() || IsSigned());
    if (!m_pArrow) return;
    constexpr float Swell = 0.2f, Beat = 9;  // radians a second
    const bool bounces = m_ePitchType != ePitchType::None && IngameUI::Skills().GetBouncingButton() == m_ePitchType;
    m_bounced = bounces ? m_bounced + Time().Delta() : 0;
    m_pArrow->Place().SetLocalScale(Vec3{1, 1, 1} * (1 + Swell * Sin(m_bounced * Beat)));
}
void KXUISelectPitchTypeButton::SetState(bool isSelected) {
    m_selected = isSelected;
    SetLookIfAny(Object(), isSelected ? "On" : "Off");
}
void KXUISelectPitchTypeButton::SetActive(bool isActive) { Object().SetActive(isActive); }

void KXUISelectPitchTypeButton::TouchPress(bool begins) {
    if (begins) {
        if (m_pEventToPress) m_pEventToPress(m_ePitchType);
    } else if (m_pEventToRelease) {
        m_pEventToRelease();
    }
}

bool KXUISelectPitchTypeButton::IsBetterBySkill() const {
    using enum eSkillCondition;
    static constexpr struct {
        eSkillCondition condition;
        ePitchType type;
    } Rows[] = {{VelocityByHitAndScore, ePitchType::FourSeam},
                {IncreaseBallspeedAfterBreakingball, ePitchType::FourSeam},
                {RunnerAddSliderUp, ePitchType::Sable_Slider},
                {AngleReduction, ePitchType::Balthus_TwoSeam}};
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    const SkillData* skill = pitcher ? pitcher->m_pInfo->GetSkillData() : nullptr;
    return skill && std::any_of(std::begin(Rows), std::end(Rows), [&](const auto& row) {
               return row.condition == skill->Condition && row.type == m_ePitchType &&
                      pitcher->m_pInfo->IsOnConditionSkillEffect(skill->SkillID);
           });
}
bool KXUISelectPitchTypeButton::IsSigned() const {
    const KXActor* catcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER);
    return catcher && Single::StrikeZone()->IsObjectActivated(eZoneObject::PitchingDirection) &&
           m_ePitchType != ePitchType::None && catcher->m_pInfo->SkillRecordInfo.eSpinUp == m_ePitchType;
}
// A batter may sit on one pitch. Once he has seen it from this pitcher, it is known which; before, it may be any that
// he hasn't seen.
void KXUISelectPitchTypeButton::ShowTrap() const {
    m_SuviTrap->Object().SetActive(false);
    const KXActor *pitcher = Single::Engine()->GetActorToPitcher(),
                  *hitter = Single::Engine()->GetActorToNowHitter(false);
    const SkillData* skill = hitter ? hitter->m_pInfo->GetSkillData() : nullptr;
    if (!pitcher || !skill || skill->Condition != eSkillCondition::SittingOn) return;
    const auto& batting = hitter->m_pInfo->SkillRecordInfo;
    const auto Seen = [&](ePitchType type) {
        return batting.ContainPitchTypeReceivedAfterEnter(type) &&
               pitcher->m_pInfo->SkillRecordInfo.ContainPitchTypeAfterEnter(type);
    };
    const bool known = Seen(batting.ePitchTypeSittingOn);
    m_SuviTrap->Object().SetActive(known ? m_ePitchType == batting.ePitchTypeSittingOn : !Seen(m_ePitchType));
    m_SuviTrap->SetUndefined(!known);
}

DESCRIBE(KXUISelectPitchTypeButton)
