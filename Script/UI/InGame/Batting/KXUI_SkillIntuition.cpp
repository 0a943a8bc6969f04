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
void KXUI_SkillIntuition::SetSkillIntuition(bool visible, ePitchType type) {
    constexpr float Shown = 1.5f;
    m_fShowTime = visible ? Shown : 0;
    Object().SetActive(visible && Single::Engine()->IsAttackToUser());
    if (m_Label) m_Label->SetText(Upper(KXHardKXT::GetStrToPitchType(type)));
    if (!visible) return;
    if (KXActor* hitter = Single::Engine()->GetActorToNowHitter(false))
        Single::Effect()->PlayCommonEffect(eCommonEffect::FX_Skill_Wexley, hitter->Action->Body());
}
void KXUI_SkillIntuition::OnFrame() {
    if ((m_fShowTime -= Time().Delta()) <= 0) Object().SetActive(false);
}

void KXUI_SkillIntuition::OpenSample() {
    PlaySampleTo(eGameStep::StartPitch, true);
    SetSkillIntuition(true, ePitchType::Slider);
}

INGAME_UI(KXUI_SkillIntuition)
