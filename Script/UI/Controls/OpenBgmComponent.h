#pragma once
// A screen's own music, after an opening sound if it has one.
#include "Script/Framework/Ids/eSoundID.h"
#include "engine/ui/Control.h"

namespace engine {
struct Sound;
}

class OpenBgmComponent : public engine::Control {
public:
    struct Entry : engine::Record {
        eSoundID id = eSoundID::None;
        std::shared_ptr<const engine::Sound> audioClip;  // none: that of the id's row in the sound table
        using Unlisted_ = void;                          // the clip is set by code
        FIELDS(id)
        bool IsSet() const { return id != eSoundID::None || audioClip; }
    };
    Entry opening, bgm;
    FIELDS_AFTER(engine::Control, opening, bgm)

    void PlayBGM();  // from the start
    void StopBGM();

private:
    void StopOpening();
    void PlayMain();
};
