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
    SceneObject* PlayEffectCommon(eCommonEffect _eCommonEffectType, Vec3 _v3Position, Quat _qRotation,
                                  std::string_view _strName = {}, float _fPlayTime = 0, float _fScale = 1,
                                  Callback<> endAction = {}, bool loop = false);
    // On an object: a body, a bone, the ball.
    Instance_t PlayEffectCommon(eCommonEffect _eCommonEffectType, SceneObject* _goRefObject,
                                std::string_view _strName = {}, float _fYGap = 0, float _fEffectScale = 1,
                                bool _bScaleRef = true, Callback<> endAction = {}, float timedelay = 0);
    // A player's aura: it stands on the ground below him.
    Instance_t PlayEffectCommon(eCommonEffect _eCommonEffectType, SceneObject* _goRefObject, Vec3 vecOffSet,
                                std::string_view _strName, float _fYGap, float _fEffectScale, bool _bScaleRef,
                                bool bAura);
    // Later. 0 seconds: as late as its row says.
    Instance_t PlayEffectCommon(eCommonEffect _eCommonEffectType, float _fDelayTime, SceneObject* _goRefObject,
                                std::string_view _strName = {}, float _fYGap = 0, float _fEffectScale = 1,
                                bool _bScaleRef = true);
    void PlayCommonEffect(eCommonEffect eEffect, SceneObject* pAt) { PlayEffectCommon(eEffect, pAt); }

    void PlayEffectCommonUI(eCommonEffect _eCommonEffectType, SceneObject* _goRefObject, std::string_view _strName = {},
                            float _fYGap = 0, float _fEffectScale = 1, bool _bScaleRef = true,
                            Callback<> endAction = {});
    void StopCommonEffect(eCommonEffect eEffectType);  // wherever it plays, and where it waits to
    void StopCommonEffect(eCommonEffect eEffectType, const SceneObject* pAt) { StopEffectData(pAt, eEffectType); }
    void StopEffectData(const SceneObject* pObject, eCommonEffect eEffectType);
    void EffectToAllStop();

    bool IsPlayEffect(eCommonEffect eEffect) const;  // one that still waits doesn't play
    void PreLoadEffectCommon(eCommonEffect _eCommonEffectType);
    static SceneObject* FindEffectDummy(std::string_view _strDummyName, SceneObject* pObject);

    KXEvent<PlayEffectEventInfo> EventToPlay;
    KXEvent<StopEffectEventInfo> EventToStop;
    std::vector<Instance_t> m_listEffcts, m_listDelayed;

    void OnInitialize() override { SetDontDestroy(); }
    void OnLate() override;

private:
    static bool IsLowEffectException(eCommonEffect eEffect) { return eEffect == eCommonEffect::FX_Error; }
    static bool MayStart(eCommonEffect eEffect, bool bException);
    Instance_t Make(eCommonEffect eEffect, bool bException, SceneObject* pParent = nullptr);
    Instance_t Attach(Instance_t pEffect, SceneObject* pObject, Vec3 vOffset, float fYGap, float fScale);
    void Begin(const Instance_t& pEffect);
    static void SetPosObj(const EffectInstance& cEffect);
    static bool Follow(EffectInstance& cEffect);  // false: it has nothing to play on any more
    void End(std::vector<Instance_t>& list, const std::function<bool(EffectInstance&)>& wanted, bool bEndAction);
    void SendEventToPlay(eEffectPlayType ePlayType, const EffectInstance& cEffect, std::string_view strName,
                         const Ref<SceneObject>& pObject, bool fScaleRef, float fDelayTime, Vec3 vPos = {},
                         Quat qRot = {}, float fPlayTime = 0);
    void SendEventToStop(eEffectStopType eStopType, std::string_view strAnimName, const SceneObject* pObject,
                         eCommonEffect eEffectType);

public:
    // Not called by the game itself.
    SceneObject* PlayEffectCommon(eCommonEffect _eCommonEffectType, Vec3 _v3Position, Quat _qRotation,
                                  std::string_view _strName, Ref<SceneObject> _goDummy, float _fScale);
    void StopEffectData(const SceneObject* pObject, std::string_view strAnimName);
    void StopEffectRef(const SceneObject* pObject);
    void StopEffectAni(const SceneObject* pObject, std::string_view strAnimName);
    SceneObject* GetCommonEffectRes(eCommonEffect _eCommonEffectType) const;
    void StopEffectDataOfLoop(const SceneObject* pObject, std::string_view strAnimName);
};

extern template class MonoSingleton<EffectManagerKXT>;
