#pragma once
// Leads from scene to scene. Each scene has an object of its own that enters it and leaves it.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Framework/eSceneType.h"
#include "engine/scene/Routine.h"

class KXBaseScene : public Tracked {
public:
    virtual void Init();                        // once the scene is loaded; the base lets several fingers touch at once
    virtual Routine<> OnEnter() { co_return; }  // the change stays covered until it ends
    virtual Routine<> OnRelease() { co_return; }
    virtual void OnUnloaded() {}  // after OnRelease, when the scene's objects are gone

protected:
    static void SetMultiTouch(bool on);
};

enum class eSceneCover { None, Awning, LoadingScreen };

// Hides a change of scene from the player. The screens supply it; without one, scenes change uncovered.
class SceneCover : public Tracked {
public:
    virtual Routine<> Close(eSceneCover kind) = 0;  // in place of any earlier cover; ends when the screen is hidden
    virtual void Open() = 0;
};

// Binds a scene to its class and to the cover under which it is entered.
struct SceneAttribute {
    eSceneType eType{};
    eSceneCover cover{};
    std::unique_ptr<KXBaseScene> (*create)() = nullptr;

    static bool Register(SceneAttribute scene);
};

// Stands in the source of a scene's class: SCENE(Lobby, KXLobbyScene, Awning)
#define SCENE(Type, T, Cover)                                                                                          \
    [[maybe_unused]] static const bool Type##_registered =                                                             \
        SceneAttribute::Register({eSceneType::Type, eSceneCover::Cover,                                                \
                                  []() -> std::unique_ptr<KXBaseScene> { return std::make_unique<T>(); }});

struct KXSceneHistory {
    eSceneType m_eTo{}, m_eFrom{};  // against their names, the scene left and the scene entered
};

class KXSceneManagerKXT : public MonoSingleton<KXSceneManagerKXT> {
public:
    using Listener = Callback<eSceneType, eSceneType>;  // the old scene and the new one

    void Begin(eSceneType type);  // the first scene of a run: only its Init runs, and no history is recorded
    void GoTo(eSceneType type);   // the type changes at once, the scene some frames later; nothing for the current one
    void Reload() { Change(m_eCurrentScene); }
    void SetCover(SceneCover* cover) { m_cover = cover; }

    bool IsLoading() const { return m_CoLoadScene.Running(); }  // until the current scene's OnEnter has ended
    bool IsCurrentScene(eSceneType type) const { return m_eCurrentScene == type; }
    template<class T> T* GetCurrentScene() const { return dynamic_cast<T*>(m_currentScene.get()); }  // or none
    bool IsHistory() const { return !m_pHistory.empty(); }
    bool IsBeforeScene(eSceneType type) const { return IsHistory() && m_pHistory.back().m_eTo == type; }

    void RegeditToChangeCallback(Listener listener) { m_pEventToChangeScene.Add(std::move(listener)); }

    void OnInitialize() override { SetDontDestroy(); }

    eSceneType m_eBeforeScene = eSceneType::None, m_eCurrentScene = eSceneType::None;

private:
    void Change(eSceneType type);
    Routine<> LoadScene(SceneAttribute scene);
    void LoadSceneClass(const SceneAttribute& scene);
    static SceneAttribute GetAttribute(eSceneType type);

    std::unique_ptr<KXBaseScene> m_currentScene, m_releasedScene;
    std::vector<KXSceneHistory> m_pHistory;
    Event<eSceneType, eSceneType> m_pEventToChangeScene;
    Ref<SceneCover> m_cover;
    RoutineHandle m_CoLoadScene;

public:
    // Not called by the game itself.
    static bool isTestScene();
    bool IsPassedScene(eSceneType type) const;
    bool IsRegeditCallback(const Listener& listener) const { return m_pEventToChangeScene.Has(listener); }
    void DelToChangeCallback(const Listener& listener) { m_pEventToChangeScene.Remove(listener); }
};

extern template class MonoSingleton<KXSceneManagerKXT>;
