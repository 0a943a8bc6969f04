#include "Script/UI/Widgets/Spare/AnimEvent.h"

#include "Script/Framework/KXUtil.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"

void AnimEvent::PlaySound(const std::string& soundID) {
    Single::Sound()->PlayOneShotSoundEffect(KXUtil::StringToEnum<eSoundID>(soundID), &Object());
    EventInfos.push_back(soundID);
}

bool AnimEvent::IsPlaySound(eSoundID soundID) const {
    return std::find(EventInfos.begin(), EventInfos.end(), NameOf(soundID)) != EventInfos.end();
}

DESCRIBE(AnimEvent)
