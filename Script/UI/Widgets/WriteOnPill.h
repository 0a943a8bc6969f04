#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

// Writes a label that stands on a pill or badge of its own. An empty text hides the pill.
inline void WriteOnPill(engine::Label& label, std::string_view text) {
    label.SetText(text);
    label.Object().Parent()->SetActive(!text.empty());
}
