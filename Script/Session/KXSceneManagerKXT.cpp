#include "Script/Session/KXSceneManagerKXT.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Ui.h"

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

void KXBaseScene::Init() { SetMultiTouch(true); }

void KXBaseScene::SetMultiTouch(bool on) {
    for (UiCamera* camera : TheUi().cameras) camera->multiTouch = on;
}

bool KXSceneManagerKXT::isTestScene() { return TheScenes().Active() == NameOf(eSceneType::Test); }

bool KXSceneManagerKXT::IsPassedScene(eSceneType eType) const {
    return std::any_of(m_pHistory.begin(), m_pHistory.end(),
                       [=](const KXSceneHistory& step) { return step.m_eFrom == eType; });
}

void KXSceneManagerKXT::Begin(eSceneType eType) {
    m_eCurrentScene = eType;
    LoadSceneClass(GetAttribute(eType));
}

void KXSceneManagerKXT::GoTo(eSceneType eType) {
    if (!IsCurrentScene(eType)) Change(eType);
}

void KXSceneManagerKXT::Change(eSceneType eType) {
    constexpr auto Live = eLOG_STYLE{static_cast<int>(eLOG_STYLE::LOG) | static_cast<int>(eLOG_STYLE::LOG_LIVE)};
    if (IsLoading()) KXUtil::Log(eLOG_TITLE::COMMON, "Stop Prev LoadScene Coroutine", Live);
    m_CoLoadScene.Stop();
    KXUtil::LogWarning("SceneManager GoTo : {0} -> {1}", m_eCurrentScene, eType);
    m_pHistory.push_back({m_eCurrentScene, eType});
    m_eBeforeScene = std::exchange(m_eCurrentScene, eType);
    m_pEventToChangeScene.Raise(m_eBeforeScene, eType);
    m_CoLoadScene = Start(LoadScene(GetAttribute(eType)));
}

Routine<> KXSceneManagerKXT::LoadScene(SceneAttribute scene) {
    if (m_cover) co_await m_cover->Close(scene.cover);
    if (m_currentScene) {
        co_await m_currentScene->OnRelease();
        m_releasedScene = std::move(m_currentScene);  // it may be the caller of GoTo, so it must live on
    }
    co_await TheScenes().Load(NameOf(scene.eType));
    if (const auto released = std::move(m_releasedScene)) released->OnUnloaded();
    LoadSceneClass(scene);
    if (!m_currentScene) co_return;  // its Init has led on to another scene
    co_await m_currentScene->OnEnter();
    if (m_cover) m_cover->Open();
}

void KXSceneManagerKXT::LoadSceneClass(const SceneAttribute& scene) {
    m_currentScene = scene.create ? scene.create() : std::make_unique<KXBaseScene>();
    m_currentScene->Init();
}

SceneAttribute KXSceneManagerKXT::GetAttribute(eSceneType eType) {
    for (const SceneAttribute& scene : SceneClasses())
        if (scene.eType == eType) return scene;
    return {eType};
}

SCENE(Tutorial, KXBaseScene, LoadingScreen)

template class MonoSingleton<KXSceneManagerKXT>;
