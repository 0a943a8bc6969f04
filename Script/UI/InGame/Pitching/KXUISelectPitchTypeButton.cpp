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

std::string_view KXUISelectPitchTypeButton::ArrowOf(ePitchType eType) {
    constexpr float Straight = 0.03f, Flat = -0.1f;
    const Vec4 vBreak = KXHardKXT::GetPitchDirectionToArriveOfType(eType);
    const float fSide = vBreak.z, fUp = vBreak.w;  // towards first base, up
    if (Abs(fSide) < Straight) return fUp < -Straight ? "ChangeUp" : "FourSeam";
    const bool bLeft = (fSide > 0) != Single::Camera()->IsHitterView();
    if (fUp > Flat) return bLeft ? "SliderLeft" : "Slider";
    const bool bToGlove =
        (fSide > 0) == (Single::Engine()->GetActorToPitcher()->m_pInfo->eThrowingHand() == eDirection::Right);
    if (bToGlove) return bLeft ? "CurveLeft" : "Curve";
    return bLeft ? "Sinker" : "SinkerRight";
}

void KXUISelectPitchTypeButton::SetButton(Callback<ePitchType> pPress, Callback<> pRelease, int iStat,
                                          ePitchType eType) {
    m_ePitchType = eType;
    m_pEventToPress = std::move(pPress);
    m_pEventToRelease = std::move(pRelease);
    if (m_pArrow) m_pArrow->sprite = ArrowOf(eType);
    if (m_pName) m_pName->SetText(Upper(KXHardKXT::GetStrToPitchType(eType)));
    if (m_pPitchStat) m_pPitchStat->SetText(iStat > 0 ? Format("{0}", iStat) : std::string());
    if (m_SuviTrap) ShowTrap();
    Show(m_goSpecialOn, KXHardKXT::IsSpaceialPitch(eType));
}
void KXUISelectPitchTypeButton::PlayEntry(float fDelay) {
    if (auto* pShift = Object().Get<DrawShift>()) pShift->Enter(fDelay);
}
void KXUISelectPitchTypeButton::OnFrame() {
    if (m_goSkillEffect) m_goSkillEffect->SetActive(IsBetterBySkill() || IsSigned());
    if (!m_pArrow) return;
    constexpr float Swell = 0.2f, Beat = 9;  // radians a second
    const bool bounces = m_ePitchType != ePitchType::None && IngameUI::Skills().GetBouncingButton() == m_ePitchType;
    m_bounced = bounces ? m_bounced + Time().Delta() : 0;
    m_pArrow->Place().SetLocalScale(Vec3{1, 1, 1} * (1 + Swell * Sin(m_bounced * Beat)));
}
void KXUISelectPitchTypeButton::SetState(bool bIsSelect) {
    m_selected = bIsSelect;
    SetLookIfAny(Object(), bIsSelect ? "On" : "Off");
}
void KXUISelectPitchTypeButton::SetActive(bool bIsActive) { Object().SetActive(bIsActive); }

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
        eSkillCondition eCondition;
        ePitchType eType;
    } Rows[] = {{VelocityByHitAndScore, ePitchType::FourSeam},
                {IncreaseBallspeedAfterBreakingball, ePitchType::FourSeam},
                {RunnerAddSliderUp, ePitchType::Sable_Slider},
                {AngleReduction, ePitchType::Balthus_TwoSeam}};
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    const SkillData* pSkill = pPitcher ? pPitcher->m_pInfo->GetSkillData() : nullptr;
    return pSkill && std::any_of(std::begin(Rows), std::end(Rows), [&](const auto& row) {
               return row.eCondition == pSkill->Condition && row.eType == m_ePitchType &&
                      pPitcher->m_pInfo->IsOnConditionSkillEffect(pSkill->SkillID);
           });
}
bool KXUISelectPitchTypeButton::IsSigned() const {
    const KXActor* pCatcher = Single::Engine()->GetActorToDefender(eDefensePosition::CATCHER);
    return pCatcher && Single::StrikeZone()->IsObjectActivated(eZoneObject::PitchingDirection) &&
           m_ePitchType != ePitchType::None && pCatcher->m_pInfo->SkillRecordInfo.eSpinUp == m_ePitchType;
}
// A batter may sit on one pitch. Once he has seen it from this pitcher, it is known which; before, it may be any that
// he hasn't seen.
void KXUISelectPitchTypeButton::ShowTrap() const {
    m_SuviTrap->Object().SetActive(false);
    const KXActor *pPitcher = Single::Engine()->GetActorToPitcher(),
                  *pHitter = Single::Engine()->GetActorToNowHitter(false);
    const SkillData* pSkill = pHitter ? pHitter->m_pInfo->GetSkillData() : nullptr;
    if (!pPitcher || !pSkill || pSkill->Condition != eSkillCondition::SittingOn) return;
    const auto& batting = pHitter->m_pInfo->SkillRecordInfo;
    const auto Seen = [&](ePitchType eType) {
        return batting.ContainPitchTypeReceivedAfterEnter(eType) &&
               pPitcher->m_pInfo->SkillRecordInfo.ContainPitchTypeAfterEnter(eType);
    };
    const bool bKnown = Seen(batting.ePitchTypeSittingOn);
    m_SuviTrap->Object().SetActive(bKnown ? m_ePitchType == batting.ePitchTypeSittingOn : !Seen(m_ePitchType));
    m_SuviTrap->SetUndefined(!bKnown);
}

DESCRIBE(KXUISelectPitchTypeButton)
