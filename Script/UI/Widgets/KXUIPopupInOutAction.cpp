#include "Script/UI/Widgets/KXUIPopupInOutAction.h"

#include "Script/UI/Kit/PanelMotion.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Panel.h"

void KXUIPopupInOutAction::Close(bool bForced) {
    if (bForced || !IsPopupAction()) Start(eMove::Close);
}
void KXUIPopupInOutAction::CloseOnlyAction(bool bForced) {
    if (bForced || !IsPopupAction()) Start(eMove::CloseOnly);
}
void KXUIPopupInOutAction::StopClose() {
    if (m_eMove == eMove::Close && Object().ActiveSelf()) Start(eMove::Open);
}

void KXUIPopupInOutAction::Start(eMove eNext) {
    m_eMove = eNext;
    m_fPassed = 0;
    if (eNext == eMove::Open) Show(1, 0);
}
void KXUIPopupInOutAction::OnFrame() {
    if (!IsPopupAction()) return;
    const bool bOpens = m_eMove == eMove::Open;
    m_fPassed = Clamp01(m_fPassed + Time().UnscaledDelta() / TimeOf(bOpens ? "PanelIn" : "PanelOut"));
    const PanelMotion::Pose pose = bOpens ? PanelMotion::Opening(m_fPassed) : PanelMotion::Closing(m_fPassed);
    Show(pose.scale, pose.alpha);
    if (m_fPassed < 1) return;
    const bool bHides = m_eMove == eMove::Close;
    m_eMove = eMove::None;
    Show(1, 1);
    if (bHides) Object().SetActive(false);
}
void KXUIPopupInOutAction::Show(float fScale, float fAlpha) {
    Place().SetLocalScale({fScale, fScale, 1});
    if (auto* pPanel = Object().Get<Panel>()) pPanel->SetAlpha(fAlpha);
}

DESCRIBE(KXUIPopupInOutAction)
