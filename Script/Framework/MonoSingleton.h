#pragma once
// Base of the managers: components with at most one instance in a running game, which is found or created on first use.
// So that not every source compiles that anew, a manager's header ends with
//     extern template class MonoSingleton<PlatformManager>;
// and its source with the same line without `extern`.
#include "Script/Game.h"

constexpr std::string_view SingletonsToDestroy = "KXSingletons (Destroy)";   // destroyed with its scene
constexpr std::string_view SingletonsToKeep = "KXSingletons (DontDestroy)";  // survives scene loads

SceneObject* SingletonHolder(std::string_view name);
bool IsSingletonCreatable(const std::type_info& type);

template<class T> class MonoSingleton : public Component {
public:
    static T* Instance() {  // null during shutdown, and if T must be placed in the scene and is not there
        const Slot* slot = Runtime::Current().Find<Slot>();
        return slot && slot->pInstance ? slot->pInstance : FindOrCreate();
    }
    static bool IsNull() {  // does not create the instance
        const Slot* slot = Runtime::Current().Find<Slot>();
        return !slot || !slot->pInstance;
    }

    void CreateSingleton() {}  // Instance()->CreateSingleton() says that only the creation is wanted
    void SetDontDestroy();
    void CleanDuplicate();

    virtual void OnInitialize() {}
    virtual void OnFinalize() {}
    virtual void DoDestroy() { Destroyed(static_cast<T*>(this)); }

    void OnCreate() override {
        if (T* instance = Instance()) instance->CleanDuplicate();
    }
    void OnDestroy() override { Destroyed(static_cast<T*>(this)); }
    void OnQuit() override { Destroyed(static_cast<T*>(this)); }

protected:
    bool m_bInitialized = false;  // false for a duplicate

private:
    struct Slot {
        T* pInstance = nullptr;
    };
    static T* FindOrCreate();
    static void Initialize(Slot& slot, T* instance);
    static void Destroyed(T* instance);

public:
    // Not called by the game itself.
    template<class F> static void SafeInvoke(F act) {
        if (T* instance = Instance()) act(*instance);
    }
    static SceneObject* GetParent(std::string_view name) { return SingletonHolder(name); }
    static bool IsCreatableSingleton(const std::type_info& type) { return IsSingletonCreatable(type); }
    void UnSetDontDestroy() { Object().SetParent(SingletonHolder(SingletonsToDestroy)); }
};

template<class T> void MonoSingleton<T>::SetDontDestroy() {
    SceneObject* holder = SingletonHolder(SingletonsToKeep);
    TheWorld().Keep(*holder);
    Object().SetParent(holder);
    TheWorld().Keep(Object());
}

template<class T> void MonoSingleton<T>::CleanDuplicate() {
    auto all = All<T>(true);
    if (all.size() < 2) return;
    for (T* other : all)
        if (!other->m_bInitialized) ::engine::Destroy(&other->Object());
}

template<class T> T* MonoSingleton<T>::FindOrCreate() {
    Slot& slot = Runtime::Current().Service<Slot>();
    if (Runtime::Current().Quitting()) return nullptr;
    T* found = First<T>(true);
    if (!found) {
        if (!IsSingletonCreatable(typeid(T))) {
            LogError("Don't Create New singlton object : " + FullName(typeid(T)));
            return nullptr;
        }
        found = Create(FullName(typeid(T)))->template Add<T>();
        if (slot.pInstance) return slot.pInstance;  // its creation has registered it
        if (!found) {
            LogError("Problem during the creation of " + FullName(typeid(T)));
            return nullptr;
        }
    }
    Initialize(slot, found);
    return slot.pInstance;
}

template<class T> void MonoSingleton<T>::Initialize(Slot& slot, T* instance) {
    slot.pInstance = instance;
    instance->Object().SetParent(SingletonHolder(SingletonsToDestroy));
    instance->OnInitialize();
    instance->m_bInitialized = true;
}

template<class T> void MonoSingleton<T>::Destroyed(T* instance) {
    Slot* slot = Runtime::Current().Find<Slot>();
    if (!slot || slot->pInstance != instance) return;
    instance->OnFinalize();
    slot->pInstance = nullptr;
    ::engine::Destroy(&instance->Object());
}

// The same for a class that is not a component.
template<class T> struct Singleton {
    static T& Instance() { return Runtime::Current().Service<T>(); }
};
