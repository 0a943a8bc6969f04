#include "Script/UI/Leagues/WorldClass_LeagueOpen.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Presentation/SoundManagerKXT.h"
#include "Script/UI/Framework/ScreenSample.h"

void WorldClass_LeagueOpen::Focus(bool isNew) {
    VexorLeague_EventOpen::Focus(isNew);
    Single::Sound()->PauseMainBGM();
    Single::Sound()->PlayOneShotSoundEffect(eSoundID::Soundeffect_world_enter_01, &Object());
}

void WorldClass_LeagueOpen::OutFocus(bool isHide) {
    VexorLeague_EventOpen::OutFocus(isHide);
    Single::Sound()->UnPauseMainBGM();
}

DESCRIBE(WorldClass_LeagueOpen)
SCREEN(WorldClass_LeagueOpen)
