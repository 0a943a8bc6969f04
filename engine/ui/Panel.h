#pragma once
// A drawing layer: holds the widgets below it, down to the next panel, and may clip them to a rectangle (its window).
#include <array>

#include "engine/ui/Control.h"

namespace engine {

class Widget;

NAMED_ENUM(Clipping, None = 0, Soft)

using Corners = std::array<Vec3, 4>;                    // bottom-left, top-left, top-right, bottom-right
Corners CornersOf(Rect local, const Transform& place);  // in the world; a local rectangle starts at its lower left

class Panel : public Control {
public:
    int depth = 0;  // lower ones are drawn first
    Clipping clipping = Clipping::None;
    Vec2 softness;                // width of the soft border along the window's edges
    bool padsSoftBorder = false;  // scrolling keeps the content clear of that border
    // A panel inside a control. It is never drawn below the panel above it, whenever it was made, and when it clips,
    // its region is the rectangle of the widget above it with the soft border around that.
    bool followsParent = false;
    Event<Panel&> onClipMoved;  // after every change of the region or its offset
    FIELDS_AFTER(Control, depth, m_alpha, clipping, m_clipRegion, m_clipOffset, softness, padsSoftBorder, followsParent)

    int DrawDepth() const;
    float Alpha() const { return m_alpha; }
    void SetAlpha(float alpha) { m_alpha = Clamp01(alpha); }
    float AlphaInTree() const;  // multiplied with that of the panels above

    // The clip region in local space: centre x and y, width, height.
    Vec2 ClipOffset() const { return m_clipOffset; }
    void SetClipRegion(Vec4 region);
    void SetClipOffset(Vec2 offset);
    void FitParent();              // see followsParent
    Vec4 FinalClipRegion() const;  // moved by the offset; all 0 without clipping
    Vec2 ViewSize() const;         // the window's size; without clipping, the screen's
    Rect View() const;
    Corners WorldCorners() const { return CornersOf(View(), Place()); }
    void Slide(Vec2 way);  // moves the content; the window stands still

    // Without clipping everything is shown.
    bool Shows(Vec3 worldPoint) const;
    bool Shows(const Corners& world) const;
    bool Shows(const Widget& widget) const;
    // How far outside the window, per axis: negative to the left and above, positive to the right and below.
    Vec2 Outside(Vec3 worldPoint) const;
    Vec2 Outside(const Widget& widget) const;

    Vec2 Constrain(Vec2 contentMin, Vec2 contentMax) const;  // the offset that brings the content into the window
    bool KeepInside(SceneObject& child, bool atOnce);        // true: it had to move

    Panel* Above() const;

    void OnEnable() override;
    void OnDisable() override;

private:
    float m_alpha = 1;
    Vec4 m_clipRegion{0, 0, 300, 200};
    Vec2 m_clipOffset;
};

// Panel::Constrain along one axis. Content larger than the area may reach beyond it, but leaves no gap.
float ConstrainAxis(float contentMin, float contentMax, float areaMin, float areaMax);

}  // namespace engine
