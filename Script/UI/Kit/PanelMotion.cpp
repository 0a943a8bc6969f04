/*
 * Animates a panel's alpha and its sheet's scale. OnEnable sets the first pose and OnFrame moves
 * m_opened to 1, while OnDisable starts Leave, a routine of its own. As long as Leave runs, the
 * panels stand in the Ui's `leaving`, and it takes them out again at the end.
 */
#include "Script/UI/Kit/PanelMotion.h"

#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Ui.h"

namespace {

constexpr float SmallScale = 0.92f;

void AddShownPanels(const SceneObject& object, std::vector<Ref<Panel>>& panels) {
    if (auto* panel = object.Get<Panel>(); panel && panel->Enabled()) panels.emplace_back(panel);
    for (const SceneObject* child : object.Children())
        if (child->ActiveSelf()) AddShownPanels(*child, panels);
}

}  // namespace

// Runs past 1 and settles: the scale is 0.92 at 0, peaks near 1.008 and is 1 at the end. The alpha
// is full after half the time.
PanelMotion::Pose PanelMotion::Opening(float part) {
    constexpr float Overshoot = 1.70158f;
    const float left = part - 1;
    return {1 + (1 - SmallScale) * left * left * ((Overshoot + 1) * left + Overshoot), Clamp01(part * 2)};
}
PanelMotion::Pose PanelMotion::Closing(float part) { return {Mix(1.0f, SmallScale, part * part), 1 - part * part}; }

void PanelMotion::Show(Pose pose) const {
    if (sheet) sheet->place.SetLocalScale({pose.scale, pose.scale, 1});
    if (auto* panel = Object().Get<Panel>()) panel->SetAlpha(pose.alpha);
}

void PanelMotion::OnEnable() {
    m_opened = 0;
    Show(Opening(0));
}
void PanelMotion::OnFrame() {
    if (m_opened >= 1) return;
    m_opened = Clamp01(m_opened + Time().UnscaledDelta() / TimeOf("PanelIn"));
    Show(Opening(m_opened));
}
void PanelMotion::OnDisable() {
    // A panel that has had no frame yet is still at alpha 0, so there is nothing to fade out.
    if (m_opened > 0 && TheDisplay().Draws() && !Runtime::Current().Quitting()) Run(Leave(this));
}

Routine<> PanelMotion::Leave(Ref<PanelMotion> motion) {
    if (!motion) co_return;
    std::vector<Ref<Panel>> panels;
    AddShownPanels(motion->Object(), panels);
    TheUi().leaving.insert(TheUi().leaving.end(), panels.begin(), panels.end());
    for (float part = 0; part < 1; part += Time().UnscaledDelta() / TimeOf("PanelOut")) {
        motion->Show(Closing(part));
        co_await NextFrame();
        // Once the panel is shown again, OnEnable and OnFrame set the pose, so Leave must stop
        // writing it.
        if (!motion || motion->Active()) break;
    }
    // Reached after a break too, so no panel stays listed.
    for (const Ref<Panel>& panel : panels)
        std::erase_if(TheUi().leaving, [&](const Ref<Panel>& p) { return !p || p.Raw() == panel.Raw(); });
}

DESCRIBE(PanelMotion)
