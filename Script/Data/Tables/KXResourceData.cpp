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
bool HasObject(const KXResource& object) { return object.index() != 0; }

struct ContentFile {  // where the content holds a resource, by its kind
    static bool HasSound(const std::string& path) {
        return Runtime::Current().GetContent().Has("Sounds/" + path + ".wav");
    }
    static bool HasTexture(const std::string& path) { return Runtime::Current().GetContent().Has(path + ".png"); }
};

const Clip* FindClip(const std::string& path) { return Clips().Find(path.substr(path.rfind('/') + 1)); }

bool HasResource(const std::string& path) {
    return HasAsset<Template>(path) || FindClip(path) || ContentFile::HasSound(path) || ContentFile::HasTexture(path) ||
           HasAsset<TextAsset>(path);
}

KXResource LoadResource(const std::string& path) {
    auto Of = [](auto object) { return object ? KXResource(std::move(object)) : KXResource(); };
    if (HasAsset<Template>(path)) return Of(std::shared_ptr<const Template>(Load<Template>(path)));
    if (const Clip* clip = FindClip(path)) return clip;
    if (ContentFile::HasSound(path)) return Of(Sound::FromContent(path));
    if (ContentFile::HasTexture(path)) return Of(Texture::FromContent(path + ".png"));
    if (HasAsset<TextAsset>(path)) return Of(std::shared_ptr<const TextAsset>(Load<TextAsset>(path)));
    return {};
}
}  // namespace

// ---- the cache

std::string KXResourceData::GetNameKey(std::string_view path) {
    path = path.substr(path.find_last_of("/\\") + 1);
    return Lower(path.substr(0, path.rfind('.')));
}

KXLoadList KXResourceData::GetLoadList(eSceneType scene) {
    KXLoadList list;
    if (scene != eSceneType::InGame) return list;
    KXResourceTable& paths = TableOf<KXResourceTable>();
    int missing = 0;
    auto Add = [&](const std::string& name) {
        if (name.empty() || IsContainResources(name) || list.Has(name)) return;
        if (!HasResource(paths.GetResoucesPath(name))) {
            ++missing;
            return;
        }
        auto load = std::make_shared<KXLoadData>();
        load->m_eDataType = eDataType::Resources;
        load->m_strName = name;
        load->m_pLoadFunc = [this](KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) {
            Load(data, start, done);
        };
        list.Add(name, load);
    };
    for (eCameraStep step : ValuesOf<eCameraStep>())
        if (step != eCameraStep::None && step != eCameraStep::Max) Add(NameOf(step));
    for (eSmallCameraStep step : ValuesOf<eSmallCameraStep>()) Add(NameOf(step));
    for (const std::string& name : TableOf<KXPreLoadResourceTable>().Data()) Add(name);
    if (Single::Hard()->LowGameOptionToEffect()) {
        for (const auto& [effect, data] : TableOf<CommonEffectTable>().GetAllData()) Add(data.ResourcePath);
    }
    KXUtil::LogWarning("[KXResourceData] GetLoadList : {0}, missing : {1}", list.Size(), missing);
    return list;
}

void KXResourceData::Load(KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) {
    if (IsContainResources(data.m_strName)) return done(data.m_strName, KXLoadEndInfo{true});
    const std::string& path = TableOf<KXResourceTable>().GetResoucesPath(data.m_strName);
    if (path.empty()) throw std::runtime_error("Not found resource : " + data.m_strName);
    LoadAsync(path, start, done);
}

void KXResourceData::LoadAsync(const std::string& path, const KXLoadStartCall& start, const KXLoadDoneCall& done) {
    if (path.empty()) return done(path, KXLoadEndInfo{false});
    const std::string key = GetNameKey(path);
    if (IsContainResources(key)) return done(key, KXLoadEndInfo{true});
    Operation operation;
    start(path, KXLoadStartInfo{operation});
    Run(LoadAsyncToNative(path, key, operation, done));
}

Routine<> KXResourceData::LoadAsyncToNative(std::string path, std::string key, Operation operation,
                                            KXLoadDoneCall done) {
    co_await NextFrame();
    const bool loaded = HasObject(AddResources(key, LoadResource(path)));
    if (!loaded) LogOnce(Level::Error, "로컬에서 파일로드 실패!!(경로 : " + path + ")");
    operation.Finish(!loaded);
    done(key, KXLoadEndInfo{loaded});
}

KXResource KXResourceData::LoadSync(const std::string& path) {
    if (path.empty()) return {};
    const std::string key = GetNameKey(path);
    if (const ResourceObject* known = m_dicResources.Find(key); known && HasObject(known->pObject))
        return known->pObject;
    KXResource object = AddResources(key, LoadResource(path));
    if (!HasObject(object)) LogOnce(Level::Error, "로컬에서 파일로드 실패!!(경로 : " + path + ")");
    return object;
}

bool KXResourceData::IsContainResources(std::string_view path) const {
    const ResourceObject* known = m_dicResources.Find(GetNameKey(path));
    return known && HasObject(known->pObject);
}

KXResource KXResourceData::AddResources(std::string_view path, KXResource object) {
    if (HasObject(object)) m_dicResources[GetNameKey(path)].pObject = object;
    return object;
}

KXResource KXResourceData::GetResources(std::string_view name) {
    const std::string key = GetNameKey(name);
    if (const ResourceObject* known = m_dicResources.Find(key); known && HasObject(known->pObject))
        return known->pObject;
    const std::string& path = TableOf<KXResourceTable>().GetResoucesPath(key);
    if (!path.empty()) return LoadSync(path);
    LogOnce(Level::Warning, "리소스테이블데이터(" + key + ")가 없습니다. 확인 바랍니다.");
    return {};
}

SceneObject* KXResourceData::GetGameObject(std::string_view name) { return Instantiate(GetPrefab(name)); }

void KXResourceData::UnloadResource(std::string_view path) {
    if (IsContainResources(path)) m_dicResources.Remove(GetNameKey(path));
}

void KXResourceData::PreparePersist() {
    for (const auto& [name, data] : GetLoadList(eSceneType::InGame))
        m_dicResources[GetNameKey(name)].Persist = PersistType::Persist;
}

void KXResourceData::Optimize() {
    KXUtil::Log("[KXResourceData] Optimize : {0}", m_dicResources.Size());
    OrderedMap<std::string, ResourceObject> kept;
    for (const auto& [key, object] : m_dicResources)
        if (object.Persist == PersistType::Persist) kept.Set(key, object);
    m_dicResources = std::move(kept);
    KXUtil::Log("[KXResourceData] Optimize Finish : {0}", m_dicResources.Size());
}
