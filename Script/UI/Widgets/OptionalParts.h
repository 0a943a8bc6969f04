#pragma once
// For handles that a template may set to `none`: these do nothing when the handle is empty.
#include "engine/base/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

inline void Write(engine::Label* label, std::string_view text) {
    if (label) label->SetText(text);
}
inline void Write(engine::Label* label, int number) { Write(label, engine::Format("{0}", number)); }
inline void Show(engine::SceneObject* object, bool shown) {
    if (object) object->SetActive(shown);
}
