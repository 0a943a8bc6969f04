#include "Script/UI/Framework/PopupView.h"

#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

DESCRIBE(PopupView)

namespace {
const PopupManager::Shown* Shown() {
    const auto* pPopup = KXUIManager::Instance()->GetUI<PopupManager>();
    return pPopup && pPopup->m_pShown ? &*pPopup->m_pShown : nullptr;
}
void SetActive(SceneObject* pObject, bool bActive) {
    if (pObject && pObject->ActiveSelf() != bActive) pObject->SetActive(bActive);
}
}  // namespace

// What a warning asks for is confirmed on the left, in the quiet colour.
bool PopupView::IsOKRight() { return !Shown() || !Shown()->bWarning || !Shown()->bCancel; }
void PopupView::Answer(bool bOK) {
    auto* pPopup = KXUIManager::Instance()->GetUI<PopupManager>();
    if (!pPopup) return;
    bOK ? pPopup->OnClick_OK() : pPopup->OnClick_Cancel();
}

void PopupView::Show() {
    const PopupManager::Shown* pShown = Shown();
    if (!pShown) return;
    const bool bToast = pShown->eType == PopupType::Type4_Toast, bTwo = pShown->bOK && pShown->bCancel;
    SetActive(m_goToast, bToast);
    SetActive(m_goCard, !bToast);
    SetActive(m_goCurtain, !bToast);
    SetActive(m_goTwo, bTwo);
    SetActive(m_goOne, !bTwo && (pShown->bOK || pShown->bCancel));
    SetActive(m_goAsks, bTwo);
    SetActive(m_goWarns, !bTwo);
    Write(m_title, pShown->strTitle);
    Write(m_message, pShown->strMsg);
    Write(m_toast, pShown->strMsg);
    Write(m_left, IsOKRight() ? pShown->strCancel : pShown->strOK);
    Write(m_right, IsOKRight() ? pShown->strOK : pShown->strCancel);
    Write(m_single, pShown->bOK ? pShown->strOK : pShown->strCancel);
}
