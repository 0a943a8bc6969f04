#pragma once
// An anchor that keeps to the part of its container that lies within a second object, or within the screen.
#include "Script/UI/Widgets/UIAnchor.h"

class UIAnchorEx : public UIAnchor {
public:
    Ref<SceneObject> containerEx;  // none: the screen, centred on the origin
    FIELDS_AFTER(UIAnchor, containerEx)

protected:
    void DoUpdate() override;
};
