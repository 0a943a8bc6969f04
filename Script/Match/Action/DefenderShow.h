#pragma once
// Effects and sounds of the fielders' sources.
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/EffectManagerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

namespace DefenderShow {
inline void Effect(eCommonEffect effect, SceneObject* object) {
    if (object) Single::Effect()->PlayCommonEffect(effect, object);
}
inline void EffectAt(eCommonEffect effect, Vec3 pos, Quat rotation, float seconds) {
    Single::Effect()->PlayEffectCommon(effect, pos, rotation, {}, seconds);
}
inline void StopEffect(eCommonEffect effect) { Single::Effect()->StopCommonEffect(effect); }
inline void Sound(eSoundID sound, SceneObject* object) {
    if (object) Single::Sound()->PlayOneShotSoundEffect(sound, object, 1);
}
}  // namespace DefenderShow
