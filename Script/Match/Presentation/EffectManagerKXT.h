#pragma once
// The effects of the match: which play now, what they follow and when they end. A row of the common effect table says
// how long each lasts; how it looks stands in Effects.tsv. Without a picture only the records are kept.
#include "Script/Framework/EventManager.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MatchEnums.h"
#include "Script/Framework/MonoSingleton.h"

// One started effect. Who started it may keep it and see whether it still shows.
struct EffectInstance {
    Ref<SceneObject> effResource;  // shown; none without a picture
    Ref<SceneObject> refObject;    // whose effect it is
    Ref<SceneObject> effDummy;     // what it follows
    std::string aniName;           // what it looks like: a name of Effects.tsv
    float playTime = 0;            // seconds left
    float delayTime = 0;           // seconds until it shows
    float yGap = 0;
    Vec3 positionOffset;
    bool loop = false, followObject = true, followRotation = false, IsAura = false;
    Callback<> endAction;
    float scale = 1;
    eCommonEffect commonEffectType = eCommonEffect::None;
};

struct PlayEffectEventInfo {
    eEffectPlayType m_ePlayType{};
    eCommonEffect m_eEffectType{};
    Vec3 m_vPos;
    Quat m_qRot;
    std::string m_strName;
    float m_fPlayTime = 0, m_fScale = 1;
    Ref<SceneObject> m_pObject{};
    float m_fYGap = 0;
    bool m_fScaleRef = true;
    float m_fDelayTime = 0;
};
struct StopEffectEventInfo {
    eEffectStopType m_eStopType{};
    std::string m_strAnimName;
    Ref<SceneObject> m_pObject;
    eCommonEffect m_eEffectType{};
};

// An effect for the match's main screen.
struct OnScreenEffectEvent : GameEvent {
    eCommonEffect eEffect{};
};

class EffectManagerKXT : public MonoSingleton<EffectManagerKXT> {
public:
    using Instance_t = std::shared_ptr<EffectInstance>;  // none: it didn't start

    // At a place. 0 seconds: as long as its row says.
    SceneObject* PlayEffectCommon(eCommonEffect kind, Vec3 position, Quat rotation, std::string_view name = {},
                                  float seconds = 0, float scale = 1, Callback<> endAction = {}, bool loop = false);
    // On an object: a body, a bone, the ball.
    Instance_t PlayEffectCommon(eCommonEffect kind, SceneObject* reference, std::string_view name = {},
                                float height = 0, float scale = 1, bool followsScale = true, Callback<> endAction = {},
                                float timedelay = 0);
    // A player's aura: it stands on the ground below him.
    Instance_t PlayEffectCommon(eCommonEffect kind, SceneObject* reference, Vec3 offset, std::string_view name,
                                float height, float scale, bool followsScale, bool withAura);
    // Later. 0 seconds: as late as its row says.
    Instance_t PlayEffectCommon(eCommonEffect kind, float delay, SceneObject* reference, std::string_view name = {},
                                float height = 0, float scale = 1, bool followsScale = true);
    void PlayCommonEffect(eCommonEffect effect, SceneObject* at) { PlayEffectCommon(effect, at); }

    void PlayEffectCommonUI(eCommonEffect kind, SceneObject* reference, std::string_view name = {}, float height = 0,
                            float scale = 1, bool followsScale = true, Callback<> endAction = {});
    void StopCommonEffect(eCommonEffect effectType);  // wherever it plays, and where it waits to
    void StopCommonEffect(eCommonEffect effectType, const SceneObject* at) { StopEffectData(at, effectType); }
    void StopEffectData(const SceneObject* object, eCommonEffect effectType);
    void EffectToAllStop();

    bool IsPlayEffect(eCommonEffect kind) const;  // one that still waits doesn't play
    void PreLoadEffectCommon(eCommonEffect kind);
    static SceneObject* FindEffectDummy(std::string_view name, SceneObject* object);

    KXEvent<PlayEffectEventInfo> EventToPlay;
    KXEvent<StopEffectEventInfo> EventToStop;
    std::vector<Instance_t> m_listEffcts, m_listDelayed;

    void OnInitialize() override { SetDontDestroy(); }
    void OnLate() override;

private:
    static bool IsLowEffectException(eCommonEffect effect) { return effect == eCommonEffect::FX_Error; }
    static bool MayStart(eCommonEffect effect, bool mayBeExempt);
    Instance_t Make(eCommonEffect kind, bool mayBeExempt, SceneObject* parent = nullptr);
    Instance_t Attach(Instance_t effect, SceneObject* object, Vec3 offset, float yGap, float scale);
    void Begin(const Instance_t& effect);
    static void SetPosObj(const EffectInstance& effect);
    static bool Follow(EffectInstance& effect);  // false: it has nothing to play on any more
    void End(std::vector<Instance_t>& list, const std::function<bool(EffectInstance&)>& wanted, bool runsEndAction);
    void SendEventToPlay(eEffectPlayType playType, const EffectInstance& effect, std::string_view name,
                         const Ref<SceneObject>& object, bool scalesWithObject, float delayTime, Vec3 pos = {},
                         Quat rot = {}, float playTime = 0);
    void SendEventToStop(eEffectStopType stopType, std::string_view animName, const SceneObject* object,
                         eCommonEffect effectType);

public:
    // Not called by the game itself.
    SceneObject* PlayEffectCommon(eCommonEffect kind, Vec3 position, Quat rotation, std::string_view name,
                                  Ref<SceneObject> dummy, float scale);
    void StopEffectData(const SceneObject* object, std::string_view animName);
    void StopEffectRef(const SceneObject* object);
    void StopEffectAni(const SceneObject* object, std::string_view animName);
    SceneObject* GetCommonEffectRes(eCommonEffect kind) const;
    void StopEffectDataOfLoop(const SceneObject* object, std::string_view animName);
};

extern template class MonoSingleton<EffectManagerKXT>;
