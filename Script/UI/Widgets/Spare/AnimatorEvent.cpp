#include "Script/UI/Widgets/Spare/AnimatorEvent.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

void AnimatorEvent::PlaySoundEffect(const std::string& id) {
    Log("PlaySoundEffect: " + id);
    Single::Sound()->PlayOneShotSoundEffect(KXUtil::StringToEnum<eSoundID>(id), &Object());
}

DESCRIBE(AnimatorEvent)
