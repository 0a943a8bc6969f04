#pragma once
// Effects and sounds of the fielders' sources.
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

namespace DefenderShow {
inline void Effect(eCommonEffect eEffect, SceneObject* pObject) {
    if (pObject) Single::Effect()->PlayCommonEffect(eEffect, pObject);
}
inline void EffectAt(eCommonEffect eEffect, Vec3 vPos, Quat qRotation, float fSeconds) {
    Single::Effect()->PlayEffectCommon(eEffect, vPos, qRotation, {}, fSeconds);
}
inline void StopEffect(eCommonEffect eEffect) { Single::Effect()->StopCommonEffect(eEffect); }
inline void Sound(eSoundID eSound, SceneObject* pObject) {
    if (pObject) Single::Sound()->PlayOneShotSoundEffect(eSound, pObject, 1);
}
}  // namespace DefenderShow
