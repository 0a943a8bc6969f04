/*
 * Runs a clock of its own for each sound, advanced by the fixed tick and set back whenever the
 * object is enabled.
 */
#include "Script/UI/Widgets/Spare/KXUISoundPlay.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "engine/scene/Component.h"

void KXUISoundPlay::OnEnable() {
    for (UISoundData& sound : listSound) {
        sound.fAccumTime = 0;
        sound.bPlayed = false;
    }
}
void KXUISoundPlay::OnTick() {
    for (UISoundData& sound : listSound) {
        sound.fAccumTime += Single::Timer()->fixedDeltaTime();
        if (sound.bPlayed || sound.fAccumTime < sound.fSoundPlayTime) continue;
        // A looping sound with time 2 plays about every 2 seconds; any other plays once, until the
        // next enabling.
        sound.fAccumTime = 0;
        sound.bPlayed = !sound.bLoop;
        Single::Sound()->PlayOneShotSoundEffect(sound.PlaySound, &Object());
    }
}

DESCRIBE(UISoundData)
DESCRIBE(KXUISoundPlay)
