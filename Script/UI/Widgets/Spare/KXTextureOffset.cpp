#include "Script/UI/Widgets/Spare/KXTextureOffset.h"

#include "engine/render/Renderer.h"

DESCRIBE(KXTextureOffset)

void KXTextureOffset::OnStart() {
    auto* renderer = Object().Get<Renderer>();
    if (renderer && !renderer->Shared().empty()) renderer->Materials().front()->offset = offeset;
}
