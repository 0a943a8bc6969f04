/*
 * Plays the click through one source on the Ui's top object, which is added when first needed and
 * used again after that.
 */
#include "Script/UI/Kit/UICRPlaySound.h"

#include "engine/audio/Audio.h"
#include "engine/scene/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"

void UICRPlaySound::TouchClick() {
    if (const auto* button = Object().Get<Button>(); button && !button->Enabled()) return;
    SceneObject& top = TheUi().Top();  // it outlasts the screen that the click closes
    auto* source = top.Get<AudioSource>();
    if (!source) source = top.Add<AudioSource>();
    // A clip set in audioClip wins; without any clip the click stays silent.
    if (const auto clip = audioClip ? audioClip : Load<Sound>(sound)) source->OneShot(clip, TheUi().soundVolume);
}

DESCRIBE(UICRPlaySound)
