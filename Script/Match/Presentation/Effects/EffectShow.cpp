#include "Script/Match/Presentation/Effects/EffectShow.h"

#include "Script/Data/KXObjectPoolKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "engine/render/Display.h"

namespace {
struct ShownEffects {
    std::vector<EffectShow*> list;
    uint32_t begun = 0;
};
ShownEffects& AllShown() { return Runtime::Current().Service<ShownEffects>(); }
}  // namespace

const std::vector<EffectShow*>& EffectShow::Shown() { return AllShown().list; }

EffectShow* EffectShow::Play(std::string_view look, Vec3 at, float scale) {
    if (!TheDisplay().Draws()) return nullptr;
    KXObjectPoolKXT* pool = Single::ObjectPool();
    SceneObject* object = pool->GetObject(Template);
    EffectShow* show = object ? object->Get<EffectShow>() : nullptr;
    if (!show) return nullptr;
    object->place.SetPosition(at);
    object->place.SetRotation({});
    object->place.SetLocalScale(Vec3{1, 1, 1} * scale);
    show->Begin(EffectLook::Find(look), true);
    show->m_endsItself = true;
    return show;
}

void EffectShow::Begin(const EffectLook* look, bool inWorld, bool loops) {
    m_look = look;
    m_age = 0;
    m_seed = ++AllShown().begun * 7919;
    m_inWorld = inWorld;
    m_loops = loops;
    m_endsItself = false;
}

void EffectShow::OnEnable() { AllShown().list.push_back(this); }
void EffectShow::OnDisable() { std::erase(AllShown().list, this); }
void EffectShow::OnFrame() {
    m_age += Single::Timer()->deltaTime();
    if (m_endsItself && (!m_look || m_age > m_look->length))
        Single::ObjectPool()->RemoveObject(Template, &Object(), true);
}

DESCRIBE(EffectShow)
