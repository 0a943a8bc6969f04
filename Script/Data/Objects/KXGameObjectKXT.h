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
    SceneObject* CreateObjectToSphere(std::string_view name, Vec3 pos);  // one metre wide

private:
    Ref<SceneObject> m_pDebugRootObject;

public:
    // Not called by the game itself.
    // Under a property of the renderer's first material. What is missing is passed over, a texture with an error line.
    static void SetTexture(SceneObject* object, std::string_view shaderTexture, std::string_view textureName,
                           Picture defaultTexture);
    static void SetTexture(SceneObject* object, std::string_view shaderTexture, Picture texture);

    template<class M> static M* GetSafeComponent(const SceneObject* object) {
        return object ? object->Get<M>() : nullptr;
    }
    // Nearest first: a child of that name, else one in the first child's tree that holds one.
    static SceneObject* FindChildren(const SceneObject* gameObject, std::string_view name);
    static void Attach(SceneObject* parent, SceneObject* child);  // at its parent's place
    template<class M> static M* GetObject() { return First<M>(); }
    static bool IsSetTexture(const SceneObject* object, std::string_view shaderTexture, std::string_view textureName);
    // In place of the renderer's "Default" material, or behind the others. It casts no shadow from then on.
    static void AddMaterial(SceneObject* object, std::string_view shader);
};

extern template class MonoSingleton<KXGameObjectKXT>;
