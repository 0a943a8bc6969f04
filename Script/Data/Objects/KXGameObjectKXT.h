#pragma once
// Small services on scene objects: looking below them, attaching them, the textures and materials of their renderers.
#include "Script/Framework/MonoSingleton.h"

namespace engine {
struct Texture;
}

class KXGameObjectKXT : public MonoSingleton<KXGameObjectKXT> {
public:
    using Picture = std::shared_ptr<const Texture>;

    SceneObject* GetDebugRootObject();
    SceneObject* CreateObjectToSphere(std::string_view strName, Vec3 vPos);  // one metre wide

private:
    Ref<SceneObject> m_pDebugRootObject;

public:
    // Not called by the game itself.
    // Under a property of the renderer's first material. What is missing is passed over, a texture with an error line.
    static void SetTexture(SceneObject* pObject, std::string_view strShaderTex, std::string_view strTexName,
                           Picture defaultTexture);
    static void SetTexture(SceneObject* pObject, std::string_view strShaderTex, Picture pTexture);

    template<class M> static M* GetSafeComponent(const SceneObject* pObject) {
        return pObject ? pObject->Get<M>() : nullptr;
    }
    // Nearest first: a child of that name, else one in the first child's tree that holds one.
    static SceneObject* FindChildren(const SceneObject* pGameObject, std::string_view strName);
    static void Attach(SceneObject* pParent, SceneObject* pChild);  // at its parent's place
    template<class M> static M* GetObject() { return First<M>(); }
    static bool IsSetTexture(const SceneObject* pObject, std::string_view strShaderTex, std::string_view strTexName);
    // In place of the renderer's "Default" material, or behind the others. It casts no shadow from then on.
    static void AddMaterial(SceneObject* pObject, std::string_view strShader);
};

extern template class MonoSingleton<KXGameObjectKXT>;
