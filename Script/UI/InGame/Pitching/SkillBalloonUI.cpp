#include "Script/UI/InGame/Pitching/SkillBalloonUI.h"

#include "Script/Match/Control/SkillControls.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

bool SkillBalloonUI::IsWanted() const { return Skills().GetTextBalloon() && Port().IsOpen(eCtrlOrder::PitchType); }
void SkillBalloonUI::OnFrame() {
    const auto& balloon = Skills().GetTextBalloon();
    if (!balloon) return;
    gain->SetText(balloon->label);
    amount->SetText(balloon->value);
    amount->color = ColorOf(balloon->longSequence ? "Out" : "Mint");
}

void SkillBalloonUI::OpenSample() {
    PlaySampleTo(eGameStep::SelectBallType, false);
    Skills().SetTextBalloon({KXHardKXT::GetStrToPitchType(ePitchType::Knuckle), "+12"});
}

INGAME_UI(SkillBalloonUI)
