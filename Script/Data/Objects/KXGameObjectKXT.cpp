#include "Script/Data/Objects/KXGameObjectKXT.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Framework/Single.h"
#include "engine/render/Renderer.h"

KXGameObjectKXT* Single::Object() { return KXGameObjectKXT::Instance(); }

SceneObject* KXGameObjectKXT::GetDebugRootObject() {
    if (!m_pDebugRootObject) m_pDebugRootObject = Create("DebugObjects");
    return m_pDebugRootObject;
}
SceneObject* KXGameObjectKXT::CreateObjectToSphere(std::string_view name, Vec3 pos) {
    SceneObject* object = Create(name);
    object->place.SetPosition(pos);
    Mesher mesher;
    mesher.Add(Ball(0.5f, 16), {});
    auto* renderer = object->Add<Renderer>();
    renderer->mesh = std::make_shared<Mesh>(std::move(mesher.mesh));
    renderer->SetMaterials({std::make_shared<Material>()});
    return object;
}

// ---- textures and materials

void KXGameObjectKXT::SetTexture(SceneObject* object, std::string_view shaderTexture, std::string_view textureName,
                                 Picture defaultTexture) {
    Picture texture = Single::ResourceData()->GetTexture(textureName);
    if (!texture) texture = std::move(defaultTexture);
    if (!texture) return LogError(Format("[KXGameData] No Texture Resource : {0}", textureName));
    SetTexture(object, shaderTexture, std::move(texture));
}
void KXGameObjectKXT::SetTexture(SceneObject* object, std::string_view shaderTexture, Picture texture) {
    auto* renderer = GetSafeComponent<Renderer>(object);
    if (!renderer || !texture) return;
    const auto materials = renderer->Materials();
    if (materials.empty()) return LogError(Format("[KXGameData] Not AddTexture : {0}", texture->name));
    materials[0]->Set(shaderTexture, std::move(texture));
}
bool KXGameObjectKXT::IsSetTexture(const SceneObject* object, std::string_view shaderTexture,
                                   std::string_view textureName) {
    const auto* renderer = GetSafeComponent<Renderer>(object);
    const auto materials = renderer ? renderer->SharedMaterials() : std::vector<Material*>();
    const Picture texture = materials.empty() ? nullptr : materials[0]->GetTexture(shaderTexture);
    return texture && texture->name == textureName;
}
void KXGameObjectKXT::AddMaterial(SceneObject* object, std::string_view shader) {
    auto* renderer = GetSafeComponent<Renderer>(object);
    if (!renderer) return;
    auto material = std::make_shared<Material>();
    material->shader = shader;
    std::vector<std::shared_ptr<Material>> materials;
    for (const Material* old : renderer->SharedMaterials()) materials.push_back(std::make_shared<Material>(*old));
    const auto standard = std::find_if(materials.begin(), materials.end(),
                                       [](const auto& p) { return p->name.find("Default") != std::string::npos; });
    if (standard != materials.end()) {
        *standard = std::move(material);
    } else {
        materials.push_back(std::move(material));
    }
    renderer->SetMaterials(std::move(materials));
    renderer->shadows = false;
}

// ---- the tree

SceneObject* KXGameObjectKXT::FindChildren(const SceneObject* gameObject, std::string_view name) {
    if (!gameObject) return nullptr;
    if (SceneObject* found = gameObject->Child(name)) return found;
    for (const SceneObject* child : gameObject->Children())
        if (SceneObject* found = FindChildren(child, name)) return found;
    return nullptr;
}
void KXGameObjectKXT::Attach(SceneObject* parent, SceneObject* child) {
    if (!parent || !child) return;
    child->SetParent(parent);
    child->place.SetPosition(parent->place.Position());
    child->place.SetRotation(parent->place.Rotation());
}

template class MonoSingleton<KXGameObjectKXT>;
