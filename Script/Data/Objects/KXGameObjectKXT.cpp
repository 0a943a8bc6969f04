#include "Script/Data/Objects/KXGameObjectKXT.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Framework/Single.h"
#include "engine/render/Renderer.h"

KXGameObjectKXT* Single::Object() { return KXGameObjectKXT::Instance(); }

SceneObject* KXGameObjectKXT::GetDebugRootObject() {
    if (!m_pDebugRootObject) m_pDebugRootObject = Create("DebugObjects");
    return m_pDebugRootObject;
}
SceneObject* KXGameObjectKXT::CreateObjectToSphere(std::string_view strName, Vec3 vPos) {
    SceneObject* pObject = Create(strName);
    pObject->place.SetPosition(vPos);
    Mesher mesher;
    mesher.Add(Ball(0.5f, 16), {});
    auto* pRenderer = pObject->Add<Renderer>();
    pRenderer->mesh = std::make_shared<Mesh>(std::move(mesher.mesh));
    pRenderer->SetMaterials({std::make_shared<Material>()});
    return pObject;
}

// ---- textures and materials

void KXGameObjectKXT::SetTexture(SceneObject* pObject, std::string_view strShaderTex, std::string_view strTexName,
                                 Picture defaultTexture) {
    Picture pTexture = Single::ResourceData()->GetTexture(strTexName);
    if (!pTexture) pTexture = std::move(defaultTexture);
    if (!pTexture) return LogError(Format("[KXGameData] No Texture Resource : {0}", strTexName));
    SetTexture(pObject, strShaderTex, std::move(pTexture));
}
void KXGameObjectKXT::SetTexture(SceneObject* pObject, std::string_view strShaderTex, Picture pTexture) {
    auto* pRenderer = GetSafeComponent<Renderer>(pObject);
    if (!pRenderer || !pTexture) return;
    const auto listMaterial = pRenderer->Materials();
    if (listMaterial.empty()) return LogError(Format("[KXGameData] Not AddTexture : {0}", pTexture->name));
    listMaterial[0]->Set(strShaderTex, std::move(pTexture));
}
bool KXGameObjectKXT::IsSetTexture(const SceneObject* pObject, std::string_view strShaderTex,
                                   std::string_view strTexName) {
    const auto* pRenderer = GetSafeComponent<Renderer>(pObject);
    const auto listMaterial = pRenderer ? pRenderer->SharedMaterials() : std::vector<Material*>();
    const Picture pTexture = listMaterial.empty() ? nullptr : listMaterial[0]->GetTexture(strShaderTex);
    return pTexture && pTexture->name == strTexName;
}
void KXGameObjectKXT::AddMaterial(SceneObject* pObject, std::string_view strShader) {
    auto* pRenderer = GetSafeComponent<Renderer>(pObject);
    if (!pRenderer) return;
    auto pMaterial = std::make_shared<Material>();
    pMaterial->shader = strShader;
    std::vector<std::shared_ptr<Material>> listMaterial;
    for (const Material* pOld : pRenderer->SharedMaterials()) listMaterial.push_back(std::make_shared<Material>(*pOld));
    const auto pDefault = std::find_if(listMaterial.begin(), listMaterial.end(),
                                       [](const auto& p) { return p->name.find("Default") != std::string::npos; });
    if (pDefault != listMaterial.end()) {
        *pDefault = std::move(pMaterial);
    } else {
        listMaterial.push_back(std::move(pMaterial));
    }
    pRenderer->SetMaterials(std::move(listMaterial));
    pRenderer->shadows = false;
}

// ---- the tree

SceneObject* KXGameObjectKXT::FindChildren(const SceneObject* pGameObject, std::string_view strName) {
    if (!pGameObject) return nullptr;
    if (SceneObject* pFound = pGameObject->Child(strName)) return pFound;
    for (const SceneObject* pChild : pGameObject->Children())
        if (SceneObject* pFound = FindChildren(pChild, strName)) return pFound;
    return nullptr;
}
void KXGameObjectKXT::Attach(SceneObject* pParent, SceneObject* pChild) {
    if (!pParent || !pChild) return;
    pChild->SetParent(pParent);
    pChild->place.SetPosition(pParent->place.Position());
    pChild->place.SetRotation(pParent->place.Rotation());
}

template class MonoSingleton<KXGameObjectKXT>;
