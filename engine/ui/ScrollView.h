#pragma once
// Scrolls the content of the panel on its object: the panel moves, and its window stands still.
#include "engine/ui/Panel.h"
#include "engine/ui/Touches.h"
#include "engine/ui/Widget.h"

namespace engine {

NAMED_ENUM(ScrollMovement, Horizontal = 0, Vertical, Both)

class ScrollView : public Control {
public:
    ScrollMovement movement = ScrollMovement::Horizontal;
    Pivot contentPivot = Pivot::TopLeft;
    bool restrictWithinPanel = true;
    bool disableDragIfFits = false;
    Vec2 momentum;                                                   // units a second
    float momentumAmount = 1, dampenStrength = 5, stopStrength = 9;  // stop: while content is out of bounds
    Event<> onDragStarted, onRestrict;
    Event<> onDragEnded;  // also after a press that only stopped the content's movement
    FIELDS_AFTER(Control, movement, contentPivot, restrictWithinPanel, disableDragIfFits, momentumAmount,
                 dampenStrength, stopStrength)

    Panel* GetPanel() const { return Object().Get<Panel>(); }
    const Bounds& ContentBounds();  // in local space; cached until InvalidateBounds
    void InvalidateBounds() { m_measured = false; }
    bool Dragging() const { return m_dragging; }

    void ResetPosition();
    void SetDragAmount(float x, float y);  // 0 to 1 from the left and the top
    void MoveRelative(Vec2 way);
    void Scroll(float amount);               // in units along its axis, then springs back into bounds
    bool RestrictWithinBounds(bool atOnce);  // true: it had to move
    bool MovesHorizontally() const { return movement != ScrollMovement::Vertical; }
    bool MovesVertically() const { return movement != ScrollMovement::Horizontal; }
    bool LargerHorizontally();  // whether the content is larger than the window
    bool LargerVertically();

    // Called by DragScroll.
    void Press(bool begins);
    void Drag(Vec2 way);
    // By the mouse wheel, which also moves horizontal content. False: it can't move that way.
    bool Turn(Vec2 notches);

    void OnFrame() override;
    void OnChildrenChanged() override { InvalidateBounds(); }

protected:
    virtual Bounds Measure() const;

private:
    Vec2 Along(Vec2 way) const;     // the part of an offset along its axes
    Vec2 Outside(Vec2 moved = {});  // the offset that would bring the content, moved so far, back into bounds
    void FollowWindow();            // after a change of its size
    Bounds m_bounds;
    Vec2 m_moved;  // by the finger, since the last frame
    Vec2 m_speed;
    Vec2 m_windowSize;
    bool m_measured = false, m_pressed = false, m_dragging = false;
    bool m_stopped = false;  // by the press: the content moved
};

// Drags of its object move a scroll view: the given one, or the nearest above.
class DragScroll : public Control, public Touchable {
public:
    Ref<ScrollView> view;
    FIELDS_AFTER(Control, view)
    void TouchPress(bool begins) override;
    void TouchDrag(Vec2 way) override;
    ScrollView* View() const { return view ? view.Get() : Object().GetUp<ScrollView>(); }
};

// On a scroll view's content: centres one child in the window, and after a drag the nearest one.
class CenterOnChild : public Control {
public:
    Event<SceneObject*> onCenter;  // raised when the movement begins
    FIELDS_AFTER(Control)
    void CenterOn(SceneObject& child);

    void OnEnable() override;
    void OnDisable() override;

private:
    void DragEnded();
};

// Centres its object in the scroll view when it is clicked.
class CenterOnClick : public Control, public Touchable {
public:
    FIELDS_AFTER(Control)
    void TouchClick() override;
};

}  // namespace engine
