#pragma once
// Leads from scene to scene. Each has an object of its own that enters it and leaves it.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Framework/eSceneType.h"
#include "engine/scene/Routine.h"

class KXBaseScene : public Tracked {
public:
    virtual void Init() {}
    virtual Routine<> OnEnter() { co_return; }
    virtual Routine<> OnRelease() { co_return; }
};

// Binds a scene to its class. A scene without one gets the plain KXBaseScene.
struct SceneAttribute {
    eSceneType eType{};
    std::unique_ptr<KXBaseScene> (*pCreate)() = nullptr;

    static bool Register(SceneAttribute scene);
};

// Stands in the source of a scene's class: SCENE(eSceneType::Lobby, KXLobbyScene)
#define SCENE(eType, T)                                                                                                \
    [[maybe_unused]] static const bool T##_registered =                                                                \
        SceneAttribute::Register({eType, []() -> std::unique_ptr<KXBaseScene> { return std::make_unique<T>(); }});

struct KXSceneHistory {
    eSceneType m_eTo{}, m_eFrom{};  // left, entered
};

class KXSceneManagerKXT : public MonoSingleton<KXSceneManagerKXT> {
public:
    void OnInitialize() override { SetDontDestroy(); }

    void GoTo(eSceneType eType);  // the type changes at once; the scene is there some frames later
    bool IsLoading() const { return m_CoLoadScene.Running(); }  // the current one isn't ready yet
    bool IsCurrentScene(eSceneType eType) const { return m_eCurrentScene == eType; }
    template<class T> T* GetCurrentScene() const { return dynamic_cast<T*>(m_currentScene.get()); }
    bool IsHistory() const { return !m_listHistory.empty(); }
    bool IsBeforeScene(eSceneType eType) const { return IsHistory() && m_listHistory.back().m_eTo == eType; }
    bool IsPassedScene(eSceneType eType) const;
    void RegeditToChangeCallback(Callback<eSceneType, eSceneType> pAction) {
        m_changed.Add(std::move(pAction));
    }  // old, new
    void DelToChangeCallback(const Callback<eSceneType, eSceneType>& pAction) { m_changed.Remove(pAction); }

    eSceneType m_eBeforeScene = eSceneType::None, m_eCurrentScene = eSceneType::None;

private:
    Routine<> LoadScene(eSceneType eType);
    static std::unique_ptr<KXBaseScene> LoadSceneClass(eSceneType eType);

    std::unique_ptr<KXBaseScene> m_currentScene;
    std::vector<KXSceneHistory> m_listHistory;
    Event<eSceneType, eSceneType> m_changed;
    RoutineHandle m_CoLoadScene;
};
