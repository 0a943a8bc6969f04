#pragma once
// How each kind of chest sounds, and the sky that it is shown under.
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Game.h"

struct ChestLook {
    eSoundID landing, opening;
    std::string_view hour;  // of the pictures Ground.HOUR and Poster.HOUR

    static const ChestLook& Of(eChestType type);
};

std::string ChestName(eChestType type);  // localized, for every kind
void PlayRewardSound(eSoundID sound, const Component& source);
