#pragma once
// Which effects of the match play now. Whoever draws them listens.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Framework/Ids/eCommonEffect.h"

class EffectManagerKXT : public MonoSingleton<EffectManagerKXT> {
public:
    struct Play {
        eCommonEffect eEffect{};
        Ref<SceneObject> pAt;  // follows it
        Vec3 vPos;             // or stands here
        Quat qRotation;
        float fSeconds = 0;    // 0: until it is stopped
    };
    void PlayEffectCommon(eCommonEffect eEffect, SceneObject* pAt, std::string_view strName = {}, float fSeconds = 0, float fScale = 1, bool bFollow = true);
    void PlayEffectCommon(eCommonEffect eEffect, Vec3 vPos, Quat qRotation, std::string_view strName = {}, float fSeconds = 0, float fScale = 1);
    void PlayCommonEffect(eCommonEffect eEffect, SceneObject* pAt) { PlayEffectCommon(eEffect, pAt); }
    void StopCommonEffect(eCommonEffect eEffect, const SceneObject* pAt = nullptr);  // none: wherever it plays
    bool IsPlayEffect(eCommonEffect eEffect) const;
    void StopAll();

    Event<const Play&> EventToPlay;
    Event<eCommonEffect> EventToStop;

private:
    void Start(Play play);
    std::vector<Play> m_listPlay;  // those without an end of their own
};
