#pragma once
// Plays a clip from its start whenever its object is shown.
#include "engine/ui/Control.h"

namespace engine {
class ClipPlayer;
}  // namespace engine

class KXUIAnimationStarter : public Control {
public:
    Ref<ClipPlayer> m_pAnimation;  // its default clip is played
    FIELDS_AFTER(Control, m_pAnimation)
    METHODS(Play, Stop)

    void Play();  // rewinds now and plays in the next frame
    void Stop();

    void OnEnable() override { Play(); }
    void OnDisable() override { Stop(); }

private:
    Routine<> PlayInNextFrame();
};
