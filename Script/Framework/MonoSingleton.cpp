#include "Script/Framework/MonoSingleton.h"

SceneObject* SingletonHolder(std::string_view name) {
    SceneObject* holder = nullptr;
    TheWorld().Each([&](SceneObject& o) {
        if (o.name == name && !o.Parent()) holder = &o;
        return !holder;
    });
    return holder ? holder : Create(name);
}

bool IsSingletonCreatable(const std::type_info& type) { return FullName(type) != "KXRenderUITexture"; }
