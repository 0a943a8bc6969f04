#include "Script/UI/Widgets/Spare/RendererActiveTimer.h"

#include "engine/render/Renderer.h"

namespace {
Routine<> ShowLater(Ref<Renderer> renderer, float seconds) {
    co_await RealSeconds(seconds);
    if (renderer) renderer->SetEnabled(true);
}
}  // namespace

void RendererActiveTimer::OnEnable() {
    if (!targetRenderer) return;
    targetRenderer->SetEnabled(false);
    Run(ShowLater(targetRenderer, activeTime));  // goes on when the object is hidden again
}

DESCRIBE(RendererActiveTimer)
