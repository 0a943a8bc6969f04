#include "Script/UI/Framework/BaseUI.h"

#include "Script/Framework/UIPanel.h"
#include "Script/UI/Widgets/UIAnimatorController.h"

void BaseUI::OnCreate() {
    if (!Object().GetDown<UIPanel>(true)) Object().Add<UIPanel>();  // without one nothing of it is drawn
    if (!KXUIManager::IsNull() && !m_pClass) m_pClass = KXUIManager::Instance()->m_pMaking;
    mUIAnimatorController = Object().Get<UIAnimatorController>();
    m_LockMoneyUI = false;
    mArrPanel.clear();
    for (UIPanel* pPanel : Object().AllDown<UIPanel>(true))
        if (!Info().depthExceptType || !Info().depthExceptType(pPanel->Object())) mArrPanel.emplace_back(pPanel);
}
const UIInfoAttribute& BaseUI::Info() const {
    static constexpr UIInfoAttribute Plain{};
    return m_pClass && m_pClass->pInfo ? *m_pClass->pInfo : Plain;
}

void BaseUI::Hide() {
    if (KXUIManager* pManager = KXUIManager::Instance()) pManager->Close(this);
}
void BaseUI::Focus(bool isNew) {
    constexpr float PreviewDepth = 1000;  // so that a screen lies in front of the figures that others show
    const Vec3 at = Place().LocalPosition();
    const auto previews = static_cast<float>(KXUIManager::Instance()->CountOthersWithPreview(this));
    Place().SetLocalPosition({at.x, at.y, -PreviewDepth * previews});
    if (Info().HoldsBackKey) HoldBackKey(true);
    if (isNew && Info().IsCheckBackKey) BackKeyManager::Instance()->Add_BackKeyAction(Call<&BaseUI::Hide>(this));
}
void BaseUI::OutFocus(bool isHide) {
    HoldBackKey(false);
    if (isHide && Info().IsCheckBackKey && !BackKeyManager::IsNull())
        BackKeyManager::Instance()->Del_BackKeyAction(Call<&BaseUI::Hide>(this));
}

void BaseUI::HoldBackKey(bool hold) {
    if (!hold) m_backKeyHold.reset();
    else if (!m_backKeyHold) m_backKeyHold.emplace();
}

namespace {
Routine<> UntilClosed(Ref<BaseUI> pScreen, const bool* pOpen) {
    while (pScreen && *pOpen) co_await NextFrame();
}
}  // namespace
Routine<> BaseUI::WaitClose() { return UntilClosed(this, &m_bOpen); }

int BaseUI::GetHighestPanelDepth() const {
    int iHighest = 0;
    for (const auto& pPanel : mArrPanel)
        if (pPanel) iHighest = std::max(iHighest, pPanel->depth);
    return iHighest;
}
void BaseUI::SetPanelDepth(int iDepth, bool (*bExcept)(const SceneObject&)) {
    std::vector<UIPanel*> listPanel;
    for (const auto& pPanel : mArrPanel)
        if (pPanel && (!bExcept || !bExcept(pPanel->Object()))) listPanel.push_back(pPanel);
    if (listPanel.empty()) return;
    const auto pLowest =
        std::min_element(listPanel.begin(), listPanel.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    const int iShift = iDepth - (*pLowest)->depth;
    for (UIPanel* pPanel : listPanel) pPanel->depth += iShift;
}
