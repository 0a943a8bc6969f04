#include "Script/UI/Widgets/KXUIPopupInOutAction.h"

#include "Script/UI/Kit/PanelMotion.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Panel.h"

void KXUIPopupInOutAction::Close(bool forced) {
    if (forced || !IsPopupAction()) Start(eMove::Close);
}
void KXUIPopupInOutAction::CloseOnlyAction(bool forced) {
    if (forced || !IsPopupAction()) Start(eMove::CloseOnly);
}
void KXUIPopupInOutAction::StopClose() {
    if (m_eMove == eMove::Close && Object().ActiveSelf()) Start(eMove::Open);
}

void KXUIPopupInOutAction::Start(eMove next) {
    m_eMove = next;
    m_fPassed = 0;
    if (next == eMove::Open) Show(1, 0);
}
void KXUIPopupInOutAction::OnFrame() {
    if (!IsPopupAction()) return;
    const bool opens = m_eMove == eMove::Open;
    m_fPassed = Clamp01(m_fPassed + Time().UnscaledDelta() / TimeOf(opens ? "PanelIn" : "PanelOut"));
    const PanelMotion::Pose pose = opens ? PanelMotion::Opening(m_fPassed) : PanelMotion::Closing(m_fPassed);
    Show(pose.scale, pose.alpha);
    if (m_fPassed < 1) return;
    const bool hides = m_eMove == eMove::Close;
    m_eMove = eMove::None;
    Show(1, 1);
    if (hides) Object().SetActive(false);
}
void KXUIPopupInOutAction::Show(float scale, float alpha) {
    Place().SetLocalScale({scale, scale, 1});
    if (auto* panel = Object().Get<Panel>()) panel->SetAlpha(alpha);
}

DESCRIBE(KXUIPopupInOutAction)
