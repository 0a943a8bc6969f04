#include "Script/UI/Controls/OpenBgmComponent.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "engine/audio/Audio.h"

void OpenBgmComponent::PlayBGM() {
    StopOpening();
    SoundManagerKXT& sound = *Single::Sound();
    sound.PauseMainBGM();
    if (!opening.IsSet()) return PlayMain();
    const float length = opening.audioClip ? sound.PlayOneShotSoundEffect(opening.id, opening.audioClip, &Object())
                                           : sound.PlayOneShotSoundEffect(opening.id, &Object());
    After(length, Call<&OpenBgmComponent::PlayMain>(this));
}

void OpenBgmComponent::StopBGM() {
    if (!opening.IsSet() && !bgm.IsSet()) return;
    StopOpening();
    Single::Sound()->PauseMainBGM();
}

void OpenBgmComponent::StopOpening() {
    CancelCalls();
    for (AudioSource* source : Object().GetAll<AudioSource>()) source->Stop();
}

void OpenBgmComponent::PlayMain() {
    if (bgm.audioClip) Single::Sound()->PlaySoundMainBGM(bgm.id, bgm.audioClip);
    else if (bgm.IsSet()) Single::Sound()->PlaySoundMainBGM(bgm.id, false, 1, true);
}

DESCRIBE(OpenBgmComponent::Entry)
DESCRIBE(OpenBgmComponent)
