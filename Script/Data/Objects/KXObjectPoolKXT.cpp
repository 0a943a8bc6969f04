#include "Script/Data/Objects/KXObjectPoolKXT.h"

#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Template.h"

KXObjectPoolKXT* Single::ObjectPool() { return KXObjectPoolKXT::Instance(); }

SceneObject* KXObjectPoolKXT::Take(const std::string& strKey) {
    if (Pool* pPool = m_dicPool.Find(strKey)) {
        std::erase_if(pPool->listFree, [](const Ref<SceneObject>& p) { return !p; });  // destroyed outside
        if (!pPool->listFree.empty()) {
            pPool->listUsed.push_back(pPool->listFree.back());
            pPool->listFree.pop_back();
            return pPool->listUsed.back();
        }
    }
    SceneObject* pObject = Instantiate(Template::FromContent(m_dicPath.Get(strKey, strKey)), &Object());
    if (pObject) m_dicPool[strKey].listUsed.emplace_back(pObject);
    return pObject;
}
SceneObject* KXObjectPoolKXT::GetObject(std::string_view strKey) {
    SceneObject* pObject = Take(std::string(strKey));
    if (!pObject) return nullptr;
    pObject->SetParent(&Object());
    pObject->SetActive(true);
    return pObject;
}
SceneObject* KXObjectPoolKXT::GetObject(std::string_view strKey, SceneObject* pParent) {
    SceneObject* pObject = Take(std::string(strKey));
    if (!pObject) return nullptr;
    Extensions::Init(pObject, pParent);
    if (pParent) pObject->SetLayerDown(pParent->layer);
    pObject->SetActive(true);
    pObject->name = strKey;
    return pObject;
}
void KXObjectPoolKXT::RemoveObject(std::string_view strKey, SceneObject* pObject, bool bToPool) {
    if (!pObject) return;
    if (Pool* pPool = m_dicPool.Find(std::string(strKey))) {
        std::erase_if(pPool->listUsed, [](const Ref<SceneObject>& p) { return !p; });
        if (std::erase_if(pPool->listUsed, [=](const Ref<SceneObject>& p) { return p.Raw() == pObject; }))
            pPool->listFree.emplace_back(pObject);
    }
    pObject->SetActive(false);
    if (bToPool) pObject->SetParent(&Object());
}
void KXObjectPoolKXT::AllRemoveObejct(std::string_view strKey) {
    const Pool* pPool = m_dicPool.Find(std::string(strKey));
    if (!pPool) return;
    const std::vector<Ref<SceneObject>> listUsed = pPool->listUsed;
    for (const auto& pObject : listUsed) RemoveObject(strKey, pObject, true);
}

template class MonoSingleton<KXObjectPoolKXT>;
