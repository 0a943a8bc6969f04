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
    KXDataManagerKXT* pData = Data();
    return pData ? pData->TableData() : nullptr;
}
KXResourceData* Single::ResourceData() {
    KXDataManagerKXT* pData = Data();
    return pData ? pData->ResourcesData() : nullptr;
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
    const double dStart = Clock::Real();
    co_await Work([listPreparations = m_pTableData->GetPreparations(), pContent = Runtime::Current().SharedContent()] {
        for (auto pPreparation : listPreparations) {
            try {
                pPreparation(*pContent);
            } catch (const std::exception&) {  // told below, when the table is loaded
            }
        }
        return true;
    });
    for (const auto& [strName, pData] : m_pTableData->GetLoadList(eSceneType::InGame)) {
        pData->m_IsBackground = true;
        try {
            m_pTableData->Load(*pData, {}, {});
        } catch (const std::exception& e) {
            LogError(e.what());
        }
    }
    KXUtil::LogWarning("LoadTable Finish");
    KXUtil::Log("{0} LoadTable Time {1}", eLOG_TITLE::LOADING_TIME, Clock::Real() - dStart);
}

Routine<> KXDataManagerKXT::LoadBackgroundResources() {
    co_await LoadTableTask;
    const double dStart = Clock::Real();
    const KXLoadList list = m_pResourcesData->GetLoadList(eSceneType::InGame);
    KXUtil::LogWarning("LoadBackground {0}", list.Size());
    for (const auto& [strName, pData] : list) {
        Operation pLoading;
        m_pResourcesData->Load(*pData, {},
                               KXLoadDoneCall(nullptr, "Loaded", [pLoading](const std::string&, const KXLoadEndInfo&) {
                                   pLoading.Finish();
                               }));
        co_await pLoading;
    }
    KXUtil::Log("{0}  LoadBackgroundResources Time {1}", eLOG_TITLE::LOADING_TIME, Clock::Real() - dStart);
    KXUtil::LogWarning("LoadBackground Finish");
}

// ---- for a scene

void KXDataManagerKXT::Load(eSceneType eScene, KXLoadNotice::Handler pComplate, KXLoadNotice::Handler pProgress) {
    m_LoadBackgroundResourcesCoroutine.Stop();  // what it has not loaded yet is in this load's lists
    if (eScene == eSceneType::InGame) m_pResourcesData->PreparePersist();
    m_pResourcesData->Optimize();
    ReleaseUnused();
    m_pLoader->LoadStart(GetLoadList(eScene), std::move(pComplate), std::move(pProgress));
}

std::vector<KXLoadList> KXDataManagerKXT::GetLoadList(eSceneType eScene) {
    return {m_pTableData->GetLoadList(eScene), m_pResourcesData->GetLoadList(eScene),
            m_pSceneData->GetLoadList(eScene)};
}

bool KXDataManagerKXT::IsLoadComplate() const { return m_pLoader->IsLoadComplate(); }
bool KXDataManagerKXT::IsLoadComplate(eDataType eType) const { return m_pLoader->IsLoadComplate(eType); }
bool KXDataManagerKXT::IsFail() const { return m_pLoader->IsFail(); }
void KXDataManagerKXT::ThrowIfFailed() const {
    std::string strNames;
    for (const std::string& strName : m_pLoader->Failures()) strNames += " " + strName;
    if (IsFail()) throw std::runtime_error("The game's data are damaged:" + strNames);
}

void KXDataManagerKXT::Load_Texture_FromStreamingAsset(TextureWidget* widget, int /*size*/, std::string_view path) {
    if (widget) widget->texture = Texture::FromContent(Format("StreamingAssets{0}", path));
}

template class MonoSingleton<KXDataManagerKXT>;
