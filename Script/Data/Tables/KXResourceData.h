#pragma once
// The resources that have been loaded, by file name: without folder and ending, in any case. What a match needs stays,
// all else goes when a scene is loaded.
#include <variant>

#include "Script/Data/Tables/KXBaseData.h"

namespace engine {
struct Clip;
struct Sound;
class Template;
struct TextAsset;
struct Texture;
}  // namespace engine

// One of these, or nothing.
using KXResource = std::variant<std::monostate, std::shared_ptr<const Template>, std::shared_ptr<const Texture>,
                                const Clip*, std::shared_ptr<const Sound>, std::shared_ptr<const TextAsset>>;

class KXResourceData : public KXBaseData {
public:
    enum class PersistType { None, Persist };
    struct ResourceObject {
        PersistType Persist = PersistType::None;
        KXResource pObject;  // nothing: only marked to be kept
    };

    void OnInitialize() override { m_dicResources.Clear(); }
    void OnFinalize() override { m_dicResources.Clear(); }
    KXLoadList GetLoadList(eSceneType scene) override;  // for a match: cameras, what is named, effects
    void Load(KXLoadData& data, const KXLoadStartCall& start, const KXLoadDoneCall& done) override;
    void LoadAsync(const std::string& path, const KXLoadStartCall& start, const KXLoadDoneCall& done);
    KXResource LoadSync(const std::string& path);

    bool IsContainResources(std::string_view path) const;
    KXResource AddResources(std::string_view path, KXResource object);
    KXResource GetResources(std::string_view name);  // loads it when needed

    // None when it is missing or of another kind.
    std::shared_ptr<const Template> GetPrefab(std::string_view name) {
        return As<std::shared_ptr<const Template>>(name);
    }
    std::shared_ptr<const Texture> GetTexture(std::string_view name) {
        return As<std::shared_ptr<const Texture>>(name);
    }
    std::shared_ptr<const Sound> GetSound(std::string_view name) { return As<std::shared_ptr<const Sound>>(name); }
    std::shared_ptr<const TextAsset> GetTextAsset(std::string_view name) {
        return As<std::shared_ptr<const TextAsset>>(name);
    }
    SceneObject* GetGameObject(std::string_view name);  // a new one

    void PreparePersist();  // marks what a match needs
    void Optimize();        // drops what isn't marked

    static std::string GetNameKey(std::string_view path);  // "Effect/Fx_HitStar.txt" and "FX_HITSTAR" are one

private:
    template<class T> T As(std::string_view name) {
        KXResource resource = GetResources(name);
        T* object = std::get_if<T>(&resource);
        return object ? *object : T{};
    }
    Routine<> LoadAsyncToNative(std::string path, std::string key, Operation operation, KXLoadDoneCall done);
    OrderedMap<std::string, ResourceObject> m_dicResources;

public:
    // Not called by the game itself.
    const Clip* GetAniamiton(std::string_view name) { return As<const Clip*>(name); }
    void UnloadResource(std::string_view path);
};
