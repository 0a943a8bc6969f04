#include "Script/Session/KXSceneManagerKXT.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Scenes.h"

namespace {
std::vector<SceneAttribute>& SceneClasses() {  // filled before main, constant afterwards
    static std::vector<SceneAttribute> list;
    return list;
}
}  // namespace

bool SceneAttribute::Register(SceneAttribute scene) {
    SceneClasses().push_back(scene);
    return true;
}

KXSceneManagerKXT* Single::Scene() { return KXSceneManagerKXT::Instance(); }

bool KXSceneManagerKXT::IsPassedScene(eSceneType eType) const {
    return std::any_of(m_listHistory.begin(), m_listHistory.end(),
                       [=](const KXSceneHistory& step) { return step.m_eFrom == eType; });
}
void KXSceneManagerKXT::GoTo(eSceneType eType) {
    if (IsCurrentScene(eType)) return;
    m_CoLoadScene.Stop();
    KXUtil::LogWarning("SceneManager GoTo : {0} -> {1}", m_eCurrentScene, eType);
    m_listHistory.push_back({m_eCurrentScene, eType});
    m_eBeforeScene = std::exchange(m_eCurrentScene, eType);
    m_changed.Raise(m_eBeforeScene, eType);
    m_CoLoadScene = Start(LoadScene(eType));
}
std::unique_ptr<KXBaseScene> KXSceneManagerKXT::LoadSceneClass(eSceneType eType) {
    for (const SceneAttribute& scene : SceneClasses())
        if (scene.eType == eType) return scene.pCreate();
    return std::make_unique<KXBaseScene>();
}
Routine<> KXSceneManagerKXT::LoadScene(eSceneType eType) {
    if (m_currentScene) {
        co_await m_currentScene->OnRelease();
        m_currentScene.reset();
    }
    co_await TheScenes().Load(NameOf(eType));
    m_currentScene = LoadSceneClass(eType);
    m_currentScene->Init();
    co_await m_currentScene->OnEnter();
}
