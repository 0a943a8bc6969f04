#include "Script/UI/Events/ViewHolder.h"

#include "Script/Data/Texts/KXUtil_Look.h"

SceneObject* ViewHolder::Load(std::string_view path) {
    if (m_view) {
        m_view->SetActive(false);
        Destroy(m_view);
    }
    UIPanel& own = *Object().Get<UIPanel>();
    mArrPanel = {&own};
    m_view = KXUtil::Get_GameObjectCloneFromResources(path, &Object());
    if (!m_view) return nullptr;
    for (UIPanel* panel : m_view->AllDown<UIPanel>(true)) {
        panel->depth += own.depth;
        mArrPanel.emplace_back(panel);
    }
    return m_view;
}
