#include "Script/UI/InGame/Batting/SkillButtonUI.h"

#include "Script/Match/Control/SkillControls.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Touches.h"

bool SkillButtonUI::IsWanted() const { return Skills().IsSkillButtonShown(); }
void SkillButtonUI::OnCreate() {
    IngameUI::OnCreate();
    TheTouches().onPress.Add(::Call<&SkillButtonUI::OnPressAnywhere>(this));
}
void SkillButtonUI::OnFrame() {
    Show(armed, Skills().IsSkillActivated());
    Show(spent, Skills().IsSkillButtonEffectShown());
    Show(locked, Skills().IsSkillButtonFixed() && !Skills().IsSkillActivated());
}
void SkillButtonUI::OnClickSkill() { Port().SkillButton(!Skills().IsSkillActivated()); }
void SkillButtonUI::OnPressAnywhere(SceneObject*, bool begins) {
    if (begins && Port().IsOpen(eCtrlOrder::SkipStart)) Port().SkipStart();
}

void SkillButtonUI::OpenSample() {
    PlaySampleTo(eGameStep::EnterReady, true);
    Skills().ActiveSkillButton(true);
    OnClickSkill();
}

INGAME_UI(SkillButtonUI)
