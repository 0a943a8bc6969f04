#pragma once
// Holds its object at a corner, an edge or the centre of the screen, of its safe area or of another object.
#include "engine/ui/Control.h"

namespace engine {
class UiCamera;
}  // namespace engine

class UIAnchor : public Control {
public:
    NAMED_ENUM(Side, BottomLeft = 0, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center)

    Ref<SceneObject> container;  // none: the screen
    Ref<UiCamera> uiCamera;      // none: the one that draws its layer
    Side side = Side::Center;
    Vec2 relativeOffset;           // in shares of the rectangle's width and height
    Vec2 pixelOffset;              // in units
    bool runOnlyOnce = false;      // places once, and again when the screen's size changes
    bool SafeArea = false;         // the screen's safe area stands for the screen
    bool IgnoreAnimation = false;  // also places while a clip plays on its object
    FIELDS_AFTER(Control, container, uiCamera, side, relativeOffset, pixelOffset, runOnlyOnce, SafeArea,
                 IgnoreAnimation)

    void OnStart() override { DoUpdate(); }
    void OnFrame() override;

protected:
    virtual void DoUpdate();
    bool IsAnimated() const;
    // An object's rectangle in its parent's space. For none: the screen's, in units from its lower left corner, and
    // `useCamera` is set.
    Rect GetRect(const SceneObject* obj, bool& useCamera);
    void UpdatePosition(bool useCamera);  // moves the object to its point of mRect
    Vec2 SideShare() const;               // 0 to 1 from the lower left

    Rect mRect;

private:
    std::optional<Vec2> m_placedForScreen;

public:
    // Not called by the game itself.
    void UpdateAnchor() { DoUpdate(); }  // places the object now
};
