#include "Script/Data/Objects/KXObjectPoolKXT.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Template.h"

KXObjectPoolKXT* Single::ObjectPool() { return KXObjectPoolKXT::Instance(); }

SceneObject* KXObjectPoolKXT::Take(const std::string& key) {
    if (Pool* pool = m_dicPool.Find(key)) {
        std::erase_if(pool->listFree, [](const Ref<SceneObject>& p) { return !p; });  // destroyed outside
        if (!pool->listFree.empty()) {
            pool->listUsed.push_back(pool->listFree.back());
            pool->listFree.pop_back();
            return pool->listUsed.back();
        }
    }
    SceneObject* object = Instantiate(Template::FromContent(m_dicPath.Get(key, key)), &Object());
    if (object) m_dicPool[key].listUsed.emplace_back(object);
    return object;
}
SceneObject* KXObjectPoolKXT::GetObject(std::string_view key) {
    SceneObject* object = Take(std::string(key));
    if (!object) return nullptr;
    object->SetParent(&Object());
    object->SetActive(true);
    return object;
}
SceneObject* KXObjectPoolKXT::GetObject(std::string_view key, SceneObject* parent) {
    SceneObject* object = Take(std::string(key));
    if (!object) return nullptr;
    Extensions::Init(object, parent);
    if (parent) object->SetLayerDown(parent->layer);
    object->SetActive(true);
    object->name = key;
    return object;
}
void KXObjectPoolKXT::RemoveObject(std::string_view key, SceneObject* object, bool toPool) {
    if (!object) return;
    if (Pool* pool = m_dicPool.Find(std::string(key))) {
        std::erase_if(pool->listUsed, [](const Ref<SceneObject>& p) { return !p; });
        if (std::erase_if(pool->listUsed, [=](const Ref<SceneObject>& p) { return p.Raw() == object; }))
            pool->listFree.emplace_back(object);
    }
    object->SetActive(false);
    if (toPool) object->SetParent(&Object());
}
void KXObjectPoolKXT::AllRemoveObejct(std::string_view key) {
    const Pool* pool = m_dicPool.Find(std::string(key));
    if (!pool) return;
    const std::vector<Ref<SceneObject>> used = pool->listUsed;
    for (const auto& object : used) RemoveObject(key, object, true);
}

template class MonoSingleton<KXObjectPoolKXT>;
