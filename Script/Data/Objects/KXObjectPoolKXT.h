#pragma once
// Keeps scene objects for reuse, by a key: the path of their template, unless another is set.
#include "Script/Framework/MonoSingleton.h"

class KXObjectPoolKXT : public MonoSingleton<KXObjectPoolKXT> {
public:
    SceneObject* GetObject(std::string_view key);  // a free one or a new one, shown; none when it can't be made
    // At its parent's place and layer, named like the key.
    SceneObject* GetObject(std::string_view key, SceneObject* parent);
    // Hides it and frees it for reuse. toPool: also moves it from its parent to the pool.
    void RemoveObject(std::string_view key, SceneObject* object, bool toPool);
    bool IsExist(std::string_view key) const { return m_dicPool.Has(std::string(key)); }  // was taken from once
    void SetResource(std::string_view key, std::string_view path) { m_dicPath[std::string(key)] = path; }

private:
    struct Pool {
        std::vector<Ref<SceneObject>> listUsed, listFree;
    };
    SceneObject* Take(const std::string& key);
    OrderedMap<std::string, Pool> m_dicPool;
    OrderedMap<std::string, std::string> m_dicPath;

public:
    // Not called by the game itself.
    void AllRemoveObejct(std::string_view key);
};

extern template class MonoSingleton<KXObjectPoolKXT>;
