#include "Script/UI/InGame/IngameUI.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/ui/Touches.h"

void IngameUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Object().SetActive(false);
}

KXCtrlPort& IngameUI::Port() { return Single::ActorCtrl()->Port(); }
SkillControls& IngameUI::Skills() { return Single::ActorCtrl()->Skills(); }
float IngameUI::TouchRatio() {
    const Touch* pTouch = TheTouches().Current();
    return Clamp01(Time().TickPart() - (pTouch ? pTouch->age : 0) / Clock::TickLength);
}
bool IngameUI::IsStep(StepSet steps) { return Single::GameStep()->IsCurrentStep(steps); }

namespace {
std::vector<IngameUI::Panel>& List() {
    static std::vector<IngameUI::Panel> list;
    return list;
}
}  // namespace
bool IngameUI::Add(Panel panel) {
    std::vector<Panel>& list = List();
    list.insert(
        std::upper_bound(list.begin(), list.end(), panel, [](auto& a, auto& b) { return a.strName < b.strName; }),
        panel);
    return true;
}
const std::vector<IngameUI::Panel>& IngameUI::Kinds() { return List(); }
