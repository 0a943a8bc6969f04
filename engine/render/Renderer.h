#pragma once
// Shows a mesh with its materials at the object's place.
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/render/Solids.h"
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace engine {

class Material {
public:
    using Value = std::variant<float, Vec4, std::shared_ptr<const Texture>>;

    std::string name, shader = "Solid";
    int queue = 2000;          // lower ones are drawn first; from 3000 on they are see-through
    Vec2 offset, scale{1, 1};  // of the texture
    bool Has(std::string_view property) const { return m_values.Has(std::string(property)); }
    float GetFloat(std::string_view property) const;
    Vec4 GetVector(std::string_view property) const;
    std::shared_ptr<const Texture> GetTexture(std::string_view property) const;
    void Set(std::string_view property, Value value) { m_values[std::string(property)] = std::move(value); }

private:
    OrderedMap<std::string, Value> m_values;
};

class Renderer : public Component {
public:
    std::shared_ptr<const Mesh> mesh;
    Material block;  // values that hold for this renderer alone, before those of the material
    bool shadows = true;
    FIELDS(shadows)

    void SetMaterials(std::vector<std::shared_ptr<Material>> shared);
    // Its own: the first call copies the shared ones, named like them + " (Instance)".
    std::vector<Material*> Materials();
    std::vector<Material*> SharedMaterials() const;
    const std::vector<std::shared_ptr<Material>>& Shared() const { return m_materials; }  // to put others beside them

    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<std::shared_ptr<Material>> m_materials;
    bool m_own = false;
};

}  // namespace engine
