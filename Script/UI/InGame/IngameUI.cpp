#include "Script/UI/InGame/IngameUI.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/scene/Loop.h"
#include "engine/ui/Touches.h"

void IngameUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    Object().SetActive(false);
}

void IngameUI::PlaySampleUntil(const std::function<bool()>& done) {
    constexpr int MostTicks = 20000, BetweenOrders = 40;
    for (int tick = 1; tick <= MostTicks && !done() && !IsStep({eGameStep::EndGame}); ++tick) {
        if (tick % BetweenOrders == 0) {
            Port().Ready();
            Port().Skip();
            Port().Pitch(ePitchType::FourSeam);
        }
        KXBall* ball = Single::Engine()->GetCurrentBall();
        if (ball && ball->IsPitching() && ball->PitchInfo().m_iFrame == ball->GetSwingFream() + 1) Port().Swing(true);
        TheLoop().Step();
    }
}
void IngameUI::PlaySampleTo(eGameStep step, bool isBatting) {
    constexpr int SlideIn = 10;  // ticks
    PlaySampleUntil([=] { return IsStep({step}) && Single::Engine()->IsAttackToUser() == isBatting; });
    TheLoop().Steps(SlideIn);
}
void IngameUI::OpenSample() {
    PlaySampleUntil([this] { return Object().ActiveSelf(); });
    Object().SetActive(true);
}

KXCtrlPort& IngameUI::Port() { return Single::ActorCtrl()->Port(); }
SkillControls& IngameUI::Skills() { return Single::ActorCtrl()->Skills(); }
const PanelFacts& IngameUI::Facts() { return KXPvPMgr::Instance()->Facts; }
float IngameUI::TouchRatio() {
    const Touch* touch = TheTouches().Current();
    return Clamp01(Time().TickPart() - (touch ? touch->age : 0) / Clock::TickLength);
}
bool IngameUI::IsStep(StepSet steps) { return Single::GameStep()->IsCurrentStep(steps); }
bool IngameUI::ShowsHints() { return !KXHardKXT::IsTutorialMode(); }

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
