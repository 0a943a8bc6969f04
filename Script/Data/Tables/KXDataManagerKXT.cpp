#include "Script/Data/Tables/KXDataManagerKXT.h"

#include "Script/Data/Tables/KXLoader.h"
#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/KXSceneData.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameData.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Sprite.h"

KXDataManagerKXT* Single::Data() { return KXDataManagerKXT::Instance(); }
KXTableData* Single::TableData() {
    KXDataManagerKXT* data = Data();
    return data ? data->TableData() : nullptr;
}
KXResourceData* Single::ResourceData() {
    KXDataManagerKXT* data = Data();
    return data ? data->ResourcesData() : nullptr;
}

KXDataManagerKXT::KXDataManagerKXT()
    : m_pTableData(std::make_unique<KXTableData>()), m_pResourcesData(std::make_unique<KXResourceData>()),
      m_pSceneData(std::make_unique<KXSceneData>()), m_pGameData(std::make_unique<KXGameData>()),
      m_pLoader(std::make_unique<KXLoader>()) {}
KXDataManagerKXT::~KXDataManagerKXT() = default;

void KXDataManagerKXT::OnInitialize() {
    m_pTableData->OnInitialize();
    m_pResourcesData->OnInitialize();
    SetDontDestroy();
}

void KXDataManagerKXT::OnFinalize() {
    m_LoadBackgroundResourcesCoroutine.Stop();
    LoadTableTask.Stop();
    m_pTableData->OnFinalize();
    m_pResourcesData->OnFinalize();
}

void KXDataManagerKXT::OnFrame() {
    m_pTableData->FrameMove();
    m_pResourcesData->FrameMove();
    m_pLoader->FrameMove();
}

// ---- ahead of the first match

void KXDataManagerKXT::LoadBackground() {
    if (!std::exchange(IsLoadBackground, false)) return;
    KXUtil::LogWarning("Loading Background");
    LoadTableTask = Run(LoadTables());
    m_LoadBackgroundResourcesCoroutine = Run(LoadBackgroundResources());
}

Routine<> KXDataManagerKXT::LoadTables() {
    const double start = Clock::Real();
    co_await Work([preparations = m_pTableData->GetPreparations(), content = Runtime::Current().SharedContent()] {
        for (auto preparation : preparations) {
            try {
                preparation(*content);
            } catch (const std::exception&) {  // told below, when the table is loaded
            }
        }
        return true;
    });
    for (const auto& [name, data] : m_pTableData->GetLoadList(eSceneType::InGame)) {
        data->m_IsBackground = true;
        try {
            m_pTableData->Load(*data, {}, {});
        } catch (const std::exception& e) {
            LogError(e.what());
        }
    }
    KXUtil::LogWarning("LoadTable Finish");
    KXUtil::Log("{0} LoadTable Time {1}", eLOG_TITLE::LOADING_TIME, Clock::Real() - start);
}

Routine<> KXDataManagerKXT::LoadBackgroundResources() {
    co_await LoadTableTask;
    const double start = Clock::Real();
    const KXLoadList list = m_pResourcesData->GetLoadList(eSceneType::InGame);
    KXUtil::LogWarning("LoadBackground {0}", list.Size());
    for (const auto& [name, data] : list) {
        Operation loading;
        m_pResourcesData->Load(*data, {},
                               KXLoadDoneCall(nullptr, "Loaded", [loading](const std::string&, const KXLoadEndInfo&) {
                                   loading.Finish();
                               }));
        co_await loading;
    }
    KXUtil::Log("{0}  LoadBackgroundResources Time {1}", eLOG_TITLE::LOADING_TIME, Clock::Real() - start);
    KXUtil::LogWarning("LoadBackground Finish");
}

// ---- for a scene

void KXDataManagerKXT::Load(eSceneType scene, KXLoadNotice::Handler done, KXLoadNotice::Handler progress) {
    m_LoadBackgroundResourcesCoroutine.Stop();  // what it has not loaded yet is in this load's lists
    if (scene == eSceneType::InGame) m_pResourcesData->PreparePersist();
    m_pResourcesData->Optimize();
    ReleaseUnused();
    m_pLoader->LoadStart(GetLoadList(scene), std::move(done), std::move(progress));
}

std::vector<KXLoadList> KXDataManagerKXT::GetLoadList(eSceneType scene) {
    return {m_pTableData->GetLoadList(scene), m_pResourcesData->GetLoadList(scene), m_pSceneData->GetLoadList(scene)};
}

bool KXDataManagerKXT::IsLoadComplate() const { return m_pLoader->IsLoadComplate(); }
bool KXDataManagerKXT::IsLoadComplate(eDataType type) const { return m_pLoader->IsLoadComplate(type); }
bool KXDataManagerKXT::IsFail() const { return m_pLoader->IsFail(); }
void KXDataManagerKXT::ThrowIfFailed() const {
    std::string names;
    for (const std::string& name : m_pLoader->Failures()) names += " " + name;
    if (IsFail()) throw std::runtime_error("The game's data are damaged:" + names);
}

void KXDataManagerKXT::Load_Texture_FromStreamingAsset(TextureWidget* widget, int /*size*/, std::string_view path) {
    if (widget) widget->texture = Texture::FromContent(Format("StreamingAssets{0}", path));
}

template class MonoSingleton<KXDataManagerKXT>;
