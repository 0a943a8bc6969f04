#pragma once
// Told on the bus while a pitcher's skill plays music of its own, faster from inning to inning.
#include "Script/Framework/EventManager.h"
#include "Script/Framework/Ids/eSoundID.h"

struct OnSkillMusicEvent : GameEvent {
    eSoundID eMusic{};
    float fPitch = 1;
};
