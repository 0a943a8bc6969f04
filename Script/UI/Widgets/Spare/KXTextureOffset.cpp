/*
 * Sets the first material's offset at start; an object without renderer or materials is left
 * alone.
 */
#include "Script/UI/Widgets/Spare/KXTextureOffset.h"

#include "engine/render/Renderer.h"

void KXTextureOffset::OnStart() {
    auto* renderer = Object().Get<Renderer>();
    if (renderer && !renderer->Shared().empty()) renderer->Materials().front()->offset = offeset;
}

DESCRIBE(KXTextureOffset)
