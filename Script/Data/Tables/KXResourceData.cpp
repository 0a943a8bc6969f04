#include "Script/Data/Tables/KXResourceData.h"

#include "Script/Data/Tables/KXResourceTables.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Framework/eCameraStep.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "engine/anim/Clip.h"
#include "engine/audio/Sound.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"

// ---- one resource of any kind

namespace {
bool Stands(const KXResource& pObject) { return pObject.index() != 0; }

struct ContentFile {  // where the content holds a resource, by its kind
    static bool HasSound(const std::string& strPath) {
        return Runtime::Current().GetContent().Has("Sounds/" + strPath + ".wav");
    }
    static bool HasTexture(const std::string& strPath) { return Runtime::Current().GetContent().Has(strPath + ".png"); }
};

const Clip* FindClip(const std::string& strPath) { return Clips().Find(strPath.substr(strPath.rfind('/') + 1)); }

bool HasResource(const std::string& strPath) {
    return HasAsset<Template>(strPath) || FindClip(strPath) || ContentFile::HasSound(strPath) ||
           ContentFile::HasTexture(strPath) || HasAsset<TextAsset>(strPath);
}

KXResource LoadResource(const std::string& strPath) {
    auto Of = [](auto pObject) { return pObject ? KXResource(std::move(pObject)) : KXResource(); };
    if (HasAsset<Template>(strPath)) return Of(std::shared_ptr<const Template>(Load<Template>(strPath)));
    if (const Clip* pClip = FindClip(strPath)) return pClip;
    if (ContentFile::HasSound(strPath)) return Of(Sound::FromContent(strPath));
    if (ContentFile::HasTexture(strPath)) return Of(Texture::FromContent(strPath + ".png"));
    if (HasAsset<TextAsset>(strPath)) return Of(std::shared_ptr<const TextAsset>(Load<TextAsset>(strPath)));
    return {};
}
}  // namespace

// ---- the cache

std::string KXResourceData::GetNameKey(std::string_view strPath) {
    strPath = strPath.substr(strPath.find_last_of("/\\") + 1);
    return Lower(strPath.substr(0, strPath.rfind('.')));
}

KXLoadList KXResourceData::GetLoadList(eSceneType eScene) {
    KXLoadList list;
    if (eScene != eSceneType::InGame) return list;
    KXResourceTable& paths = TableOf<KXResourceTable>();
    int iMissing = 0;
    auto Add = [&](const std::string& strName) {
        if (strName.empty() || IsContainResources(strName) || list.Has(strName)) return;
        if (!HasResource(paths.GetResoucesPath(strName))) {
            ++iMissing;
            return;
        }
        auto pData = std::make_shared<KXLoadData>();
        pData->m_eDataType = eDataType::Resources;
        pData->m_strName = strName;
        pData->m_pLoadFunc = [this](KXLoadData& data, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) {
            Load(data, pStart, pDone);
        };
        list.Add(strName, pData);
    };
    for (eCameraStep eStep : ValuesOf<eCameraStep>())
        if (eStep != eCameraStep::None && eStep != eCameraStep::Max) Add(NameOf(eStep));
    for (eSmallCameraStep eStep : ValuesOf<eSmallCameraStep>()) Add(NameOf(eStep));
    for (const std::string& strName : TableOf<KXPreLoadResourceTable>().Data()) Add(strName);
    if (Single::Hard()->LowGameOptionToEffect()) {
        for (const auto& [eEffect, data] : TableOf<CommonEffectTable>().GetAllData()) Add(data.ResourcePath);
    }
    KXUtil::LogWarning("[KXResourceData] GetLoadList : {0}, missing : {1}", list.Size(), iMissing);
    return list;
}

void KXResourceData::Load(KXLoadData& pData, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) {
    if (IsContainResources(pData.m_strName)) return pDone(pData.m_strName, KXLoadEndInfo{true});
    const std::string& strPath = TableOf<KXResourceTable>().GetResoucesPath(pData.m_strName);
    if (strPath.empty()) throw std::runtime_error("Not found resource : " + pData.m_strName);
    LoadAsync(strPath, pStart, pDone);
}

void KXResourceData::LoadAsync(const std::string& strPath, const KXLoadStartCall& pStart, const KXLoadDoneCall& pDone) {
    if (strPath.empty()) return pDone(strPath, KXLoadEndInfo{false});
    const std::string strKey = GetNameKey(strPath);
    if (IsContainResources(strKey)) return pDone(strKey, KXLoadEndInfo{true});
    Operation pOperation;
    pStart(strPath, KXLoadStartInfo{pOperation});
    Run(LoadAsyncToNative(strPath, strKey, pOperation, pDone));
}

Routine<> KXResourceData::LoadAsyncToNative(std::string strPath, std::string strKey, Operation pOperation,
                                            KXLoadDoneCall pDone) {
    co_await NextFrame();
    const bool bLoaded = Stands(AddResources(strKey, LoadResource(strPath)));
    if (!bLoaded) LogOnce(Level::Error, "로컬에서 파일로드 실패!!(경로 : " + strPath + ")");
    pOperation.Finish(!bLoaded);
    pDone(strKey, KXLoadEndInfo{bLoaded});
}

KXResource KXResourceData::LoadSync(const std::string& strPath) {
    if (strPath.empty()) return {};
    const std::string strKey = GetNameKey(strPath);
    if (const ResourceObject* pKnown = m_dicResources.Find(strKey); pKnown && Stands(pKnown->pObject))
        return pKnown->pObject;
    KXResource pObject = AddResources(strKey, LoadResource(strPath));
    if (!Stands(pObject)) LogOnce(Level::Error, "로컬에서 파일로드 실패!!(경로 : " + strPath + ")");
    return pObject;
}

bool KXResourceData::IsContainResources(std::string_view strPath) const {
    const ResourceObject* pKnown = m_dicResources.Find(GetNameKey(strPath));
    return pKnown && Stands(pKnown->pObject);
}

KXResource KXResourceData::AddResources(std::string_view strPath, KXResource pObject) {
    if (Stands(pObject)) m_dicResources[GetNameKey(strPath)].pObject = pObject;
    return pObject;
}

KXResource KXResourceData::GetResources(std::string_view strName) {
    const std::string strKey = GetNameKey(strName);
    if (const ResourceObject* pKnown = m_dicResources.Find(strKey); pKnown && Stands(pKnown->pObject))
        return pKnown->pObject;
    const std::string& strPath = TableOf<KXResourceTable>().GetResoucesPath(strKey);
    if (!strPath.empty()) return LoadSync(strPath);
    LogOnce(Level::Warning, "리소스테이블데이터(" + strKey + ")가 없습니다. 확인 바랍니다.");
    return {};
}

SceneObject* KXResourceData::GetGameObject(std::string_view strName) { return Instantiate(GetPrefab(strName)); }

void KXResourceData::UnloadResource(std::string_view strPath) {
    if (IsContainResources(strPath)) m_dicResources.Remove(GetNameKey(strPath));
}

void KXResourceData::PreparePersist() {
    for (const auto& [strName, pData] : GetLoadList(eSceneType::InGame))
        m_dicResources[GetNameKey(strName)].Persist = PersistType::Persist;
}

void KXResourceData::Optimize() {
    KXUtil::Log("[KXResourceData] Optimize : {0}", m_dicResources.Size());
    OrderedMap<std::string, ResourceObject> kept;
    for (const auto& [strKey, object] : m_dicResources)
        if (object.Persist == PersistType::Persist) kept.Set(strKey, object);
    m_dicResources = std::move(kept);
    KXUtil::Log("[KXResourceData] Optimize Finish : {0}", m_dicResources.Size());
}
