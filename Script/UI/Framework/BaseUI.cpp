#include "Script/UI/Framework/BaseUI.h"

#include "Script/Framework/UIPanel.h"
#include "Script/UI/Widgets/UIAnimatorController.h"

void BaseUI::OnCreate() {
    if (!Object().GetDown<UIPanel>(true)) Object().Add<UIPanel>();  // without one nothing of it is drawn
    if (!KXUIManager::IsNull() && !m_pClass) m_pClass = KXUIManager::Instance()->m_pMaking;
    mUIAnimatorController = Object().Get<UIAnimatorController>();
    m_LockMoneyUI = false;
    mArrPanel.clear();
    for (UIPanel* panel : Object().AllDown<UIPanel>(true))
        if (!Info().depthExceptType || !Info().depthExceptType(panel->Object())) mArrPanel.emplace_back(panel);
}
const UIInfoAttribute& BaseUI::Info() const {
    static constexpr UIInfoAttribute Plain{};
    return m_pClass && m_pClass->pInfo ? *m_pClass->pInfo : Plain;
}

void BaseUI::Hide() {
    if (KXUIManager* manager = KXUIManager::Instance()) manager->Close(this);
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
Routine<> UntilClosed(Ref<BaseUI> screen, const bool* open) {
    while (screen && *open) co_await NextFrame();
}
}  // namespace
Routine<> BaseUI::WaitClose() { return UntilClosed(this, &m_bOpen); }

int BaseUI::GetHighestPanelDepth() const {
    int highest = 0;
    for (const auto& panel : mArrPanel)
        if (panel) highest = std::max(highest, panel->depth);
    return highest;
}
void BaseUI::SetPanelDepth(int depth, bool (*isExcepted)(const SceneObject&)) {
    std::vector<UIPanel*> panels;
    for (const auto& inner : mArrPanel)
        if (inner && (!isExcepted || !isExcepted(inner->Object()))) panels.push_back(inner);
    if (panels.empty()) return;
    const auto lowest =
        std::min_element(panels.begin(), panels.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    const int shift = depth - (*lowest)->depth;
    for (UIPanel* inner : panels) inner->depth += shift;
}
