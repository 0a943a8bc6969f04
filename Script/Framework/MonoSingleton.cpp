#include "Script/Framework/MonoSingleton.h"

SceneObject* SingletonHolder(std::string_view strName) {
    SceneObject* pHolder = nullptr;
    TheWorld().Each([&](SceneObject& o) {
        if (o.name == strName && !o.Parent()) pHolder = &o;
        return !pHolder;
    });
    return pHolder ? pHolder : Create(strName);
}

bool IsSingletonCreatable(const std::type_info& type) { return FullName(type) != "KXRenderUITexture"; }
