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

bool KXSceneManagerKXT::IsPassedScene(eSceneType type) const {
    return std::any_of(m_pHistory.begin(), m_pHistory.end(),
                       [=](const KXSceneHistory& step) { return step.m_eFrom == type; });
}

void KXSceneManagerKXT::Begin(eSceneType type) {
    m_eCurrentScene = type;
    LoadSceneClass(GetAttribute(type));
}

void KXSceneManagerKXT::GoTo(eSceneType type) {
    if (!IsCurrentScene(type)) Change(type);
}

void KXSceneManagerKXT::Change(eSceneType type) {
    constexpr auto Live = eLOG_STYLE{static_cast<int>(eLOG_STYLE::LOG) | static_cast<int>(eLOG_STYLE::LOG_LIVE)};
    if (IsLoading()) KXUtil::Log(eLOG_TITLE::COMMON, "Stop Prev LoadScene Coroutine", Live);
    m_CoLoadScene.Stop();
    KXUtil::LogWarning("SceneManager GoTo : {0} -> {1}", m_eCurrentScene, type);
    m_pHistory.push_back({m_eCurrentScene, type});
    m_eBeforeScene = std::exchange(m_eCurrentScene, type);
    m_pEventToChangeScene.Raise(m_eBeforeScene, type);
    m_CoLoadScene = Start(LoadScene(GetAttribute(type)));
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

SceneAttribute KXSceneManagerKXT::GetAttribute(eSceneType type) {
    for (const SceneAttribute& scene : SceneClasses())
        if (scene.eType == type) return scene;
    return {type};
}

SCENE(Tutorial, KXBaseScene, LoadingScreen)

template class MonoSingleton<KXSceneManagerKXT>;
