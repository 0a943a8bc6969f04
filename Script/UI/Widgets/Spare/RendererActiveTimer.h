#pragma once
// Shows a renderer a while after its object is shown.
#include "engine/ui/Control.h"

namespace engine {
class Renderer;
}  // namespace engine

class RendererActiveTimer : public Control {
public:
    Ref<Renderer> targetRenderer;
    float activeTime = 0;  // seconds, whatever the game's speed
    FIELDS_AFTER(Control, targetRenderer, activeTime)

    void OnEnable() override;
};
