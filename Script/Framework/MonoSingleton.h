#pragma once
// Base of the managers: components with at most one instance in a running game, which is found or created on first use.
// So that not every source compiles that anew, a manager's header ends with
//     extern template class MonoSingleton<PlatformManager>;
// and its source with the same line without `extern`.
#include "Script/Game.h"

constexpr std::string_view SingletonsToDestroy = "KXSingletons (Destroy)";   // destroyed with its scene
constexpr std::string_view SingletonsToKeep = "KXSingletons (DontDestroy)";  // survives scene loads

SceneObject* SingletonHolder(std::string_view strName);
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
        if (T* pInstance = Instance()) pInstance->CleanDuplicate();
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
    static void Initialize(Slot& slot, T* pInstance);
    static void Destroyed(T* pInstance);

public:
    // Not called by the game itself.
    template<class F> static void SafeInvoke(F act) {
        if (T* pInstance = Instance()) act(*pInstance);
    }
    static SceneObject* GetParent(std::string_view strName) { return SingletonHolder(strName); }
    static bool IsCreatableSingleton(const std::type_info& type) { return IsSingletonCreatable(type); }
    void UnSetDontDestroy() { Object().SetParent(SingletonHolder(SingletonsToDestroy)); }
};

template<class T> void MonoSingleton<T>::SetDontDestroy() {
    SceneObject* pHolder = SingletonHolder(SingletonsToKeep);
    TheWorld().Keep(*pHolder);
    Object().SetParent(pHolder);
    TheWorld().Keep(Object());
}

template<class T> void MonoSingleton<T>::CleanDuplicate() {
    auto listAll = All<T>(true);
    if (listAll.size() < 2) return;
    for (T* pOther : listAll)
        if (!pOther->m_bInitialized) ::engine::Destroy(&pOther->Object());
}

template<class T> T* MonoSingleton<T>::FindOrCreate() {
    Slot& slot = Runtime::Current().Service<Slot>();
    if (Runtime::Current().Quitting()) return nullptr;
    T* pFound = First<T>(true);
    if (!pFound) {
        if (!IsSingletonCreatable(typeid(T))) {
            LogError("Don't Create New singlton object : " + FullName(typeid(T)));
            return nullptr;
        }
        pFound = Create(FullName(typeid(T)))->template Add<T>();
        if (slot.pInstance) return slot.pInstance;  // its creation has registered it
        if (!pFound) {
            LogError("Problem during the creation of " + FullName(typeid(T)));
            return nullptr;
        }
    }
    Initialize(slot, pFound);
    return slot.pInstance;
}

template<class T> void MonoSingleton<T>::Initialize(Slot& slot, T* pInstance) {
    slot.pInstance = pInstance;
    pInstance->Object().SetParent(SingletonHolder(SingletonsToDestroy));
    pInstance->OnInitialize();
    pInstance->m_bInitialized = true;
}

template<class T> void MonoSingleton<T>::Destroyed(T* pInstance) {
    Slot* slot = Runtime::Current().Find<Slot>();
    if (!slot || slot->pInstance != pInstance) return;
    pInstance->OnFinalize();
    slot->pInstance = nullptr;
    ::engine::Destroy(&pInstance->Object());
}

// The same for a class that is not a component.
template<class T> struct Singleton {
    static T& Instance() { return Runtime::Current().Service<T>(); }
};
