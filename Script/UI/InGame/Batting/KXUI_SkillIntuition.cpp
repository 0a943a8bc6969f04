#include "Script/UI/InGame/Batting/KXUI_SkillIntuition.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXAction.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

void KXUI_SkillIntuition::OnCreate() {
    IngameUI::OnCreate();
    KXUIManager::Instance()->Events().AddHandler<OnPitchingPredictionEvent>(
        ::Call<&KXUI_SkillIntuition::OnPitchingPrediction>(this));
}
void KXUI_SkillIntuition::SetSkillIntuition(bool bVisible, ePitchType eType) {
    constexpr float Shown = 1.5f;
    m_fShowTime = bVisible ? Shown : 0;
    Object().SetActive(bVisible && Single::Engine()->IsAttackToUser());
    if (m_Label) m_Label->SetText(Upper(KXHardKXT::GetStrToPitchType(eType)));
    if (!bVisible) return;
    if (KXActor* pHitter = Single::Engine()->GetActorToNowHitter(false))
        Single::Effect()->PlayCommonEffect(eCommonEffect::FX_Skill_Wexley, pHitter->Action->Body());
}
void KXUI_SkillIntuition::OnFrame() {
    if ((m_fShowTime -= Time().Delta()) <= 0) Object().SetActive(false);
}

void KXUI_SkillIntuition::OpenSample() {
    PlaySampleTo(eGameStep::StartPitch, true);
    SetSkillIntuition(true, ePitchType::Slider);
}

INGAME_UI(KXUI_SkillIntuition)
