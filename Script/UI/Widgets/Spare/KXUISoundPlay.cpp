#include "Script/UI/Widgets/Spare/KXUISoundPlay.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "engine/scene/Component.h"

void KXUISoundPlay::OnEnable() {
    for (UISoundData& cSound : listSound) {
        cSound.fAccumTime = 0;
        cSound.bPlayed = false;
    }
}
void KXUISoundPlay::OnTick() {
    for (UISoundData& cSound : listSound) {
        cSound.fAccumTime += Single::Timer()->fixedDeltaTime();
        if (cSound.bPlayed || cSound.fAccumTime < cSound.fSoundPlayTime) continue;
        cSound.fAccumTime = 0;
        cSound.bPlayed = !cSound.bLoop;
        Single::Sound()->PlayOneShotSoundEffect(cSound.PlaySound, &Object());
    }
}

DESCRIBE(UISoundData)
DESCRIBE(KXUISoundPlay)
