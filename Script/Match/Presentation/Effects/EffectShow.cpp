#include "Script/Match/Presentation/Effects/EffectShow.h"

#include "Script/Data/Objects/KXObjectPoolKXT.h"
#include "Script/Framework/GameEvents.h"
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

void EffectShow::End(std::string_view look) {
    const auto shown = Shown();  // each one that ends leaves the list
    for (EffectShow* show : shown)
        if (show->m_endsItself && show->m_look == EffectLook::Find(look))
            Single::ObjectPool()->RemoveObject(Template, &show->Object(), true);
}

void EffectShow::Begin(const EffectLook* look, bool inWorld, bool loops) {
    m_look = look;
    m_age = 0;
    m_seed = ++AllShown().begun * 7919;
    m_inWorld = inWorld;
    m_loops = loops;
    m_endsItself = false;
    m_path.clear();
    m_targets.clear();
}

Vec3 EffectShow::PlaceBefore(float seconds) const {
    const float age = m_age - seconds;
    Visit later{m_age, Place().Position()};
    for (auto visit = m_path.rbegin(); visit != m_path.rend(); later = *visit++)
        if (visit->age < age) return Mix(visit->at, later.at, (age - visit->age) / (later.age - visit->age));
    return later.at;
}

// Players are named right after the effect that spreads to them has begun.
void EffectShow::OnCreate() { EventManager::Instance().AddHandler<OnEffectEvent>(Call<&EffectShow::OnSpread>(this)); }
void EffectShow::OnSpread(const OnEffectEvent& event) {
    if (m_age == 0) m_targets.emplace_back(event.target_gameObj);
}

void EffectShow::OnEnable() { AllShown().list.push_back(this); }
void EffectShow::OnDisable() { std::erase(AllShown().list, this); }
void EffectShow::OnFrame() {
    constexpr float Remembered = 1;  // seconds
    const float seconds = Single::Timer()->deltaTime();
    m_age += seconds;
    if (seconds > 0 && (m_path.empty() || m_path.back().at != Place().Position()))
        m_path.push_back({m_age, Place().Position()});
    if (m_path.size() > 1 && m_path[1].age < m_age - Remembered) m_path.erase(m_path.begin());
    if (m_endsItself && (!m_look || m_age > m_look->length))
        Single::ObjectPool()->RemoveObject(Template, &Object(), true);
}

DESCRIBE(EffectShow)
