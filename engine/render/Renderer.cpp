#include "engine/render/Renderer.h"

#include "engine/render/Display.h"

namespace engine {

float Material::GetFloat(std::string_view property) const {
    const Value* v = m_values.Find(std::string(property));
    return v && std::holds_alternative<float>(*v) ? std::get<float>(*v) : 0;
}
Vec4 Material::GetVector(std::string_view property) const {
    const Value* v = m_values.Find(std::string(property));
    return v && std::holds_alternative<Vec4>(*v) ? std::get<Vec4>(*v) : Vec4{};
}
std::shared_ptr<const Texture> Material::GetTexture(std::string_view property) const {
    const Value* v = m_values.Find(std::string(property));
    return v && std::holds_alternative<std::shared_ptr<const Texture>>(*v)
               ? std::get<std::shared_ptr<const Texture>>(*v)
               : nullptr;
}

void Renderer::SetMaterials(std::vector<std::shared_ptr<Material>> shared) {
    m_materials = std::move(shared);
    m_own = false;
}

std::vector<Material*> Renderer::Materials() {
    if (!m_own)
        for (auto& m : m_materials)
            if (m) {
                m = std::make_shared<Material>(*m);
                m->name += " (Instance)";
            }
    m_own = true;
    return SharedMaterials();
}

std::vector<Material*> Renderer::SharedMaterials() const {
    std::vector<Material*> list;
    for (const auto& m : m_materials) list.push_back(m.get());
    return list;
}

void Renderer::OnEnable() { TheDisplay().renderers.push_back(this); }
void Renderer::OnDisable() { std::erase(TheDisplay().renderers, this); }

}  // namespace engine

DESCRIBE(engine::Renderer)
