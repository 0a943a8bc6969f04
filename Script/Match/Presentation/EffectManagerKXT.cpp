#include "Script/Match/Presentation/EffectManagerKXT.h"

#include "Script/Data/Objects/KXObjectPoolKXT.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/PresentationTables.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/Effects/EffectShow.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "engine/render/Display.h"

EffectManagerKXT* Single::Effect() { return EffectManagerKXT::Instance(); }
SoundManagerKXT* Single::Sound() { return SoundManagerKXT::Instance(); }

namespace {

constexpr float Rest = 0.1f;  // seconds that an effect stays after its time

const CommonEffectData* RowOf(eCommonEffect effect) { return TableOf<CommonEffectTable>().GetCommonEffectData(effect); }
void GiveBack(const EffectInstance& effect) {
    if (SceneObject* picture = effect.effResource) Single::ObjectPool()->RemoveObject(effect.aniName, picture, true);
}
void PlaceAt(SceneObject* picture, Vec3 position, Quat rotation) {  // none without a picture
    if (!picture) return;
    picture->place.SetPosition(position);
    picture->place.SetRotation(rotation);
}
void Show(const EffectInstance& effect, bool inWorld) {
    if (auto* show = effect.effResource->Get<EffectShow>())
        show->Begin(EffectLook::Find(NameOf(effect.commonEffectType), effect.aniName), inWorld, effect.loop);
}
bool KeepsUpright(eCommonEffect effect) {  // these turn with the body's heading alone
    using enum eCommonEffect;
    return effect == FX_Skill_Barehands_Throw_R || effect == FX_Skill_Barehands_Throw_L ||
           effect == FX_Skill_Quick_Defense;
}

}  // namespace

// ---- starting

bool EffectManagerKXT::MayStart(eCommonEffect effect, bool mayBeExempt) {
    if (effect == eCommonEffect::None) return false;
    const bool isExempt = mayBeExempt && IsLowEffectException(effect);
    const KXHardKXT* hard = Single::Hard();
    if (hard && !hard->LowGameOptionToEffect() && !isExempt) return false;
    return isExempt || (Single::Timer()->GameSpeed() <= 1 && !KXGameStepManager::IsSkipSimulation());
}

EffectManagerKXT::Instance_t EffectManagerKXT::Make(eCommonEffect kind, bool mayBeExempt, SceneObject* parent) {
    if (!MayStart(kind, mayBeExempt)) return nullptr;
    const CommonEffectData* row = RowOf(kind);
    if (!row) return nullptr;
    auto effect = std::make_shared<EffectInstance>();
    effect->commonEffectType = kind;
    effect->aniName = row->ResourcePath;
    effect->followObject = row->FollowObject;
    effect->followRotation = row->FollowRotation;
    effect->loop = row->PlayFrame == 0;
    effect->playTime = row->PlayFrame + Rest;
    effect->delayTime = row->DelayFrame;
    if (!TheDisplay().Draws()) return effect;
    KXObjectPoolKXT* pool = Single::ObjectPool();
    pool->SetResource(effect->aniName, EffectShow::Template);
    SceneObject* picture = parent ? pool->GetObject(effect->aniName, parent) : pool->GetObject(effect->aniName);
    if (!picture) return nullptr;
    effect->effResource = picture;
    Show(*effect, !parent);
    return effect;
}

SceneObject* EffectManagerKXT::PlayEffectCommon(eCommonEffect kind, Vec3 position, Quat rotation, std::string_view name,
                                                float seconds, float scale, Callback<> endAction, bool loop) {
    const Instance_t effect = Make(kind, false);
    if (!effect) return nullptr;
    effect->playTime = seconds != 0 ? seconds : effect->playTime - Rest;
    effect->loop = loop;
    effect->delayTime = 0;
    effect->scale = scale;
    effect->endAction = std::move(endAction);
    PlaceAt(effect->effResource, position, rotation);
    Begin(effect);
    SendEventToPlay(eEffectPlayType::CommonTrans, *effect, name, {}, true, 0, position, rotation, seconds);
    return effect->effResource;
}

SceneObject* EffectManagerKXT::PlayEffectCommon(eCommonEffect kind, Vec3 position, Quat rotation, std::string_view name,
                                                Ref<SceneObject> dummy, float scale) {
    const Instance_t effect = Make(kind, false);
    if (!effect) return nullptr;
    effect->delayTime = 0;
    effect->scale = scale;
    PlaceAt(effect->effResource, position, rotation);
    Begin(effect);
    SendEventToPlay(eEffectPlayType::CommonTransDummy, *effect, name, dummy, true, 0, position, rotation);
    return effect->effResource;
}

EffectManagerKXT::Instance_t EffectManagerKXT::Attach(Instance_t effect, SceneObject* object, Vec3 offset, float yGap,
                                                      float scale) {
    SceneObject* dummy = FindEffectDummy(RowOf(effect->commonEffectType)->DummyPath, object);
    effect->refObject = object;
    effect->effDummy = dummy ? dummy : object;  // "this", and a part that the body lacks
    effect->positionOffset = offset;
    effect->yGap = yGap;
    effect->scale = scale;
    SetPosObj(*effect);
    Begin(effect);
    return effect;
}

EffectManagerKXT::Instance_t EffectManagerKXT::PlayEffectCommon(eCommonEffect kind, SceneObject* reference,
                                                                std::string_view name, float height, float scale,
                                                                bool followsScale, Callback<> endAction,
                                                                float timedelay) {
    Instance_t effect = Make(kind, true);
    if (!effect) return nullptr;
    if (!reference) LogError("_goRefObj null");
    effect->endAction = std::move(endAction);
    Attach(effect, reference, RowOf(kind)->PositionOffset, height, scale);
    SendEventToPlay(eEffectPlayType::CommonObject, *effect, name, reference, followsScale, timedelay);
    return effect;
}

EffectManagerKXT::Instance_t EffectManagerKXT::PlayEffectCommon(eCommonEffect kind, SceneObject* reference, Vec3 offset,
                                                                std::string_view name, float height, float scale,
                                                                bool followsScale, bool withAura) {
    Instance_t effect = withAura ? Make(kind, false) : nullptr;
    if (!effect) return nullptr;
    effect->IsAura = true;
    Attach(effect, reference, offset, height, scale);
    SendEventToPlay(eEffectPlayType::CommonObject, *effect, name, reference, followsScale, 0);
    return effect;
}

EffectManagerKXT::Instance_t EffectManagerKXT::PlayEffectCommon(eCommonEffect kind, float delay, SceneObject* reference,
                                                                std::string_view name, float height, float scale,
                                                                bool followsScale) {
    Instance_t effect = Make(kind, false);
    if (!effect) return nullptr;
    if (delay != 0) effect->delayTime = delay;
    Attach(effect, reference, {}, height, scale);
    SendEventToPlay(eEffectPlayType::CommonObjectDelay, *effect, name, reference, followsScale, delay);
    return effect;
}

void EffectManagerKXT::PlayEffectCommonUI(eCommonEffect kind, SceneObject* reference, std::string_view name,
                                          float height, float scale, bool followsScale, Callback<> endAction) {
    const Instance_t effect = Make(kind, true, reference);
    if (!effect) return;
    effect->endAction = std::move(endAction);
    Attach(effect, reference, RowOf(kind)->PositionOffset, height, scale);
    SendEventToPlay(eEffectPlayType::CommonObject, *effect, name, reference, followsScale, 0);
}

void EffectManagerKXT::PreLoadEffectCommon(eCommonEffect kind) {
    const CommonEffectData* row = RowOf(kind);
    if (!row || !TheDisplay().Draws() || Single::ObjectPool()->IsExist(row->ResourcePath)) return;
    Single::ObjectPool()->SetResource(row->ResourcePath, EffectShow::Template);
    Single::ObjectPool()->RemoveObject(row->ResourcePath, Single::ObjectPool()->GetObject(row->ResourcePath), true);
}

// Itself or the first object below that bears the name; "null" is itself.
SceneObject* EffectManagerKXT::FindEffectDummy(std::string_view name, SceneObject* object) {
    if (name == "null" || !object || object->name == name) return object;
    for (SceneObject* child : object->Children())
        if (child->ActiveSelf())
            if (SceneObject* found = FindEffectDummy(name, child)) return found;
    return nullptr;
}

void EffectManagerKXT::SetPosObj(const EffectInstance& effect) {
    SceneObject *picture = effect.effResource, *dummy = effect.effDummy;
    if (!picture || !dummy) return;
    picture->place.SetPosition(dummy->place.Position() + effect.positionOffset);
    if (effect.followRotation) picture->place.SetRotation(dummy->place.Rotation());
}

void EffectManagerKXT::Begin(const Instance_t& effect) {
    SceneObject* picture = effect->effResource;
    if (picture) picture->place.SetLocalScale(Vec3{1, 1, 1} * effect->scale);
    if (effect->delayTime > 0) {
        if (picture) picture->SetActive(false);
        m_listDelayed.push_back(effect);
    } else {
        m_listEffcts.push_back(effect);
    }
}

// ---- running

bool EffectManagerKXT::Follow(EffectInstance& effect) {
    if (effect.refObject.Dead() || (effect.refObject && !effect.refObject->ActiveInTree())) return false;
    SceneObject *picture = effect.effResource, *dummy = effect.effDummy;
    if (!picture || !dummy || !effect.followObject) return true;
    const Transform& dummyPlace = dummy->place;
    if (effect.IsAura) {
        picture->place.SetPosition(dummyPlace.Position().Flat());
        return true;
    }
    if (KeepsUpright(effect.commonEffectType)) {
        picture->place.SetRotation(Quat::Euler(0, dummyPlace.Euler().y, 0));
    } else if (effect.followRotation) {
        picture->place.SetRotation(dummyPlace.Rotation());
    }
    picture->place.SetPosition(dummyPlace.Position() + effect.positionOffset + Axis::Up * effect.yGap);
    return true;
}

void EffectManagerKXT::OnLate() {
    if (m_listEffcts.empty() && m_listDelayed.empty()) return;
    const float seconds = Single::Timer()->deltaTime();
    End(
        m_listEffcts,
        [seconds](EffectInstance& effect) {
            if (!Follow(effect)) return true;
            return !effect.loop && (effect.playTime -= seconds) < 0;
        },
        true);

    std::vector<Instance_t> due;
    for (const Instance_t& delayed : m_listDelayed)
        if ((delayed->delayTime -= seconds) <= 0) due.push_back(delayed);
    for (const Instance_t& delayed : due) {
        std::erase(m_listDelayed, delayed);
        if (!Follow(*delayed)) {
            KXUtil::Log("EffectRef NULL");
            GiveBack(*delayed);
            continue;
        }
        if (SceneObject* picture = delayed->effResource) {
            picture->SetActive(true);
            Show(*delayed, true);
        }
        m_listEffcts.push_back(delayed);
    }
}

// ---- ending

// An end action may start or stop others: the list is whole again before it runs.
void EffectManagerKXT::End(std::vector<Instance_t>& list, const std::function<bool(EffectInstance&)>& wanted,
                           bool runsEndAction) {
    std::vector<Instance_t> ended;
    std::erase_if(list, [&](const Instance_t& effect) {
        if (!wanted(*effect)) return false;
        ended.push_back(effect);
        return true;
    });
    for (const Instance_t& effect : ended) {
        GiveBack(*effect);
        if (runsEndAction) effect->endAction();
    }
}

void EffectManagerKXT::StopCommonEffect(eCommonEffect effectType) {
    SendEventToStop(eEffectStopType::Common, {}, nullptr, effectType);
    auto IsOfType = [=](const EffectInstance& c) { return c.commonEffectType == effectType; };
    End(m_listDelayed, IsOfType, false);
    End(m_listEffcts, IsOfType, true);
}
void EffectManagerKXT::StopEffectData(const SceneObject* object, std::string_view animName) {
    if (!object) return;
    SendEventToStop(eEffectStopType::Name, animName, object, eCommonEffect::None);
    End(
        m_listEffcts, [=](const EffectInstance& c) { return c.refObject.Raw() == object && c.aniName == animName; },
        false);
}
void EffectManagerKXT::StopEffectData(const SceneObject* object, eCommonEffect effectType) {
    if (!object) return;
    SendEventToStop(eEffectStopType::Type, {}, object, effectType);
    End(
        m_listEffcts,
        [=](const EffectInstance& c) { return c.refObject.Raw() == object && c.commonEffectType == effectType; },
        false);
}
void EffectManagerKXT::StopEffectDataOfLoop(const SceneObject* object, std::string_view animName) {
    if (!object) return;
    SendEventToStop(eEffectStopType::NameOfLoop, animName, object, eCommonEffect::None);
    End(
        m_listEffcts,
        [=](const EffectInstance& c) { return c.loop && c.refObject.Raw() == object && c.aniName == animName; }, false);
}
void EffectManagerKXT::StopEffectRef(const SceneObject* object) {
    if (!object) return;
    SendEventToStop(eEffectStopType::Ref, {}, object, eCommonEffect::None);
    End(
        m_listEffcts, [=](const EffectInstance& c) { return c.refObject.Raw() == object; }, false);
}
void EffectManagerKXT::StopEffectAni(const SceneObject* object, std::string_view animName) {
    SendEventToStop(eEffectStopType::Ani, animName, object, eCommonEffect::None);
    if (animName != "LOOP") StopEffectDataOfLoop(object, animName);
}
void EffectManagerKXT::EffectToAllStop() {
    for (eCommonEffect effect : ValuesOf<eCommonEffect>())
        if (effect != eCommonEffect::MAX) StopCommonEffect(effect);
}

// ---- asking and telling

bool EffectManagerKXT::IsPlayEffect(eCommonEffect kind) const {
    return std::any_of(m_listEffcts.begin(), m_listEffcts.end(),
                       [=](const Instance_t& effect) { return effect->commonEffectType == kind; });
}
SceneObject* EffectManagerKXT::GetCommonEffectRes(eCommonEffect kind) const {
    for (const Instance_t& effect : m_listEffcts)
        if (effect->commonEffectType == kind) return effect->effResource;
    return nullptr;
}
void EffectManagerKXT::SendEventToPlay(eEffectPlayType playType, const EffectInstance& effect, std::string_view name,
                                       const Ref<SceneObject>& object, bool scalesWithObject, float delayTime, Vec3 pos,
                                       Quat rot, float playTime) {
    if (!EventToPlay.IsAddEvent()) return;
    PlayEffectEventInfo info{playType, effect.commonEffectType, pos, rot, std::string(name), playTime};
    info.m_fScale = effect.scale;
    info.m_pObject = object;
    info.m_fYGap = effect.yGap;
    info.m_fScaleRef = scalesWithObject;
    info.m_fDelayTime = delayTime;
    EventToPlay.CallBack(std::move(info));
}
void EffectManagerKXT::SendEventToStop(eEffectStopType stopType, std::string_view animName, const SceneObject* object,
                                       eCommonEffect effectType) {
    if (!EventToStop.IsAddEvent()) return;
    EventToStop.CallBack(
        StopEffectEventInfo{stopType, std::string(animName), const_cast<SceneObject*>(object), effectType});
}

template class MonoSingleton<EffectManagerKXT>;
