#include "Script/UI/Widgets/Spare/KXColorController.h"

#include "engine/render/Renderer.h"

Material* KXColorController::MaterialWithProperty() const {
    const auto materials = m_pRenderer ? m_pRenderer->Materials() : std::vector<Material*>();
    return !materials.empty() && materials.front()->Has(m_strColorProperty) ? materials.front() : nullptr;
}

void KXColorController::SetColor(Color c) {
    if (Material* material = MaterialWithProperty()) material->Set(m_strColorProperty, Vec4{c.r, c.g, c.b, c.a});
}

Color KXColorController::GetColor() const {
    const Material* material = MaterialWithProperty();
    if (!material) return {};
    const Vec4 c = material->GetVector(m_strColorProperty);
    return {c.x, c.y, c.z, c.w};
}

void KXColorController::OnFrame() {
    if (m_bIsEnable) SetColor(m_pColor);
}

DESCRIBE(KXColorController)
