#pragma once
// For handles that a template may set to `none`: these do nothing when the handle is empty.
#include "engine/base/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

inline void Write(engine::Label* pLabel, std::string_view strText) {
    if (pLabel) pLabel->SetText(strText);
}
inline void Write(engine::Label* pLabel, int iNumber) { Write(pLabel, engine::Format("{0}", iNumber)); }
inline void Show(engine::SceneObject* pObject, bool bShown) {
    if (pObject) pObject->SetActive(bShown);
}
