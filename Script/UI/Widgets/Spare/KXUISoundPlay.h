#pragma once
// Sounds at set times after its object has shown.
#include "Script/Framework/Ids/eSoundID.h"
#include "engine/ui/Control.h"

struct UISoundData : engine::Record {
    float fSoundPlayTime = 0;  // seconds
    eSoundID PlaySound{};
    bool bLoop = false;
    FIELDS(fSoundPlayTime, PlaySound, bLoop)

    using Unlisted_ = void;  // how far it has come
    float fAccumTime = 0;
    bool bPlayed = false;
};

class KXUISoundPlay : public engine::Control {
public:
    std::vector<UISoundData> listSound;
    FIELDS_AFTER(engine::Control, listSound)

    void OnEnable() override;
    void OnTick() override;
};
