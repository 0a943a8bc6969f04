#pragma once
// Keeps scene objects for reuse, by a key: the path of their template, unless another is set.
#include "Script/Framework/MonoSingleton.h"

class KXObjectPoolKXT : public MonoSingleton<KXObjectPoolKXT> {
public:
    SceneObject* GetObject(std::string_view strKey);  // a free one or a new one, shown; none when it can't be made
    SceneObject* GetObject(std::string_view strKey,
                           SceneObject* pParent);  // at its parent's place and layer, named like the key
    void RemoveObject(std::string_view strKey, SceneObject* pObject, bool bToPool);  // hidden; back under the pool
    bool IsExist(std::string_view strKey) const { return m_dicPool.Has(std::string(strKey)); }  // was taken from once
    void SetResource(std::string_view strKey, std::string_view strPath) { m_dicPath[std::string(strKey)] = strPath; }

private:
    struct Pool {
        std::vector<Ref<SceneObject>> listUsed, listFree;
    };
    SceneObject* Take(const std::string& strKey);
    OrderedMap<std::string, Pool> m_dicPool;
    OrderedMap<std::string, std::string> m_dicPath;

public:
    // Not called by the game itself.
    void AllRemoveObejct(std::string_view strKey);
};

extern template class MonoSingleton<KXObjectPoolKXT>;
