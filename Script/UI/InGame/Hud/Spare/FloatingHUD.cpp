#include "Script/UI/InGame/Hud/Spare/FloatingHUD.h"

#include "Script/UI/InGame/Hud/KXUIFollowTarget.h"
#include "engine/scene/Template.h"

SceneObject* FloatingHUD::Float(std::string_view templateName, float metres, float units) {
    OnDisable();
    if (!root) return nullptr;
    m_metres = metres;
    m_units = units;
    m_goChild = Instantiate(Template::FromContent(Format("UI/Prefab/InGame/FloatingHUD/{0}", templateName)), root);
    return m_goChild.Get();
}

void FloatingHUD::OnLate() {
    if (!m_goChild) return;
    const Vec3 point = (m_trTarget ? m_trTarget->place : Place()).Position() + Axis::Up * m_metres;
    m_goChild->SetActive(m_goChild->Get<KXUIFollowTarget>()->Follow(point, m_units));
}

void FloatingHUD::OnDisable() {
    if (m_goChild) Destroy(m_goChild.Get());
    m_goChild = nullptr;
}

DESCRIBE(FloatingHUD)
