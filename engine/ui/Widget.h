#pragma once
// A rectangle on a screen. Labels, sprites and the game's own widgets derive from it and draw themselves.
#include <optional>

#include "engine/ui/Panel.h"

namespace engine {

class Canvas;

NAMED_ENUM(Pivot, TopLeft = 0, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight)
Vec2 PartOf(Pivot pivot);  // 0 to 1 from the lower left

// Ties one side of a widget to a fraction (0 to 1) of another object's rectangle, plus an offset in units.
struct AnchorSide : Record {
    Ref<SceneObject> target;
    float relative = 0, offset = 0;
    FIELDS(target, relative, offset)
};

// Distances of a widget's sides from those of the widget above it in the tree, or of the screen where there is none.
// With one side of an axis the widget keeps its size, with neither its place too:
//   stretch = 0 0 0 0       fills its parent
//   stretch = 24 88 - -     keeps its size, 24 from the left and 88 from the top
struct Insets : Record {
    std::optional<float> left, top, right, bottom;
    FIELDS(left, top, right, bottom)
    bool Any() const { return left || top || right || bottom; }
};

class Widget : public Control {
public:
    static constexpr float Unseen = 0.001f;  // an alpha up to this counts as invisible

    int depth = 0;  // within its panel
    Color color;
    Pivot pivot = Pivot::Center;  // the point of its rectangle that stands at the object's place
    bool hideOffScreen = false;
    AnchorSide left, right, bottom, top;
    Insets stretch;                  // applied when it is enabled and when its parent or the screen changes size
    float grey = 0, brightness = 1;  // grey: 0 in colour, 1 without
    Event<> onResize;
    FIELDS_AFTER(Control, depth, color, pivot, m_width, m_height, hideOffScreen, grey, left, right, bottom, top,
                 stretch)

    int Width() const;
    int Height() const;
    void SetSize(int width, int height);
    void SetWidth(int width) { SetSize(width, Height()); }
    void SetHeight(int height) { SetSize(Width(), height); }
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha) { color.a = alpha; }

    Rect LocalRect() const;  // in its own space, from the lower left
    Corners WorldCorners() const { return CornersOf(LocalRect(), Place()); }
    void SetRect(Rect inParent);
    bool Visible() const;  // active, not faded out, and in its panel's window where that hides it
    Panel* GetPanel() const { return Object().GetUp<Panel>(); }
    bool Anchored() const { return left.target || right.target || bottom.target || top.target; }
    void FollowAnchors();
    void Stretch();  // applies `stretch` now

    virtual bool Blank() const { return false; }  // it has nothing to show, such as a label without text
    virtual void FitPicture() {}                  // takes its picture's size
    // `r`: its rectangle on the canvas, y down.
    virtual void Draw(Canvas&, Rect) {}
    virtual std::optional<Rect> Cut() const { return std::nullopt; }  // a clip rectangle in local space

    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual Rect Room() const;      // what `stretch` is measured from, in the parent's space
    virtual void Settle() const {}  // called before the size is read; labels measure their text in it
    void Resized();
    Color Tinted(Color own) const { return own * color; }

    int m_width = 100, m_height = 100;
};

// Applies `stretch` of the active widgets whose parent rectangle is this object's.
void StretchBelow(const SceneObject& object);

// The bounds of all active widgets on and below an object (which itself may be hidden), in the space of `in` or the
// world. No size when there are none.
Bounds WidgetBounds(const SceneObject& top, const SceneObject* in = nullptr);

}  // namespace engine
