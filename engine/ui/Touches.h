#pragma once
// Routes touches, keys and the mouse wheel to the screens. A window or a test queues the events with Hear; they are
// delivered at a fixed point of the next frame.
#include <string_view>
#include <vector>

#include "engine/app/Window.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Control.h"

namespace engine {

class InputField;
class ScrollView;
class UiCamera;
class Widget;

// A component that also derives from Touchable receives its object's touches.
struct Touchable {
    virtual ~Touchable() = default;
    virtual void TouchPress(bool) {}  // true: begins
    virtual void TouchDrag(Vec2) {}   // in units
    virtual void TouchDragOut() {}
    virtual void TouchDragEnd() {}
    virtual void TouchClick() {}
    virtual bool DragsAtOnce() const { return false; }  // true: any movement starts a drag, without a threshold
};

// The rectangle in which an object takes touches.
class TouchBox : public BoxCollider {
public:
    bool follow = true;  // takes the size of the widget on its object
    float least = 0;     // minimum width and height, for small widgets
    // The space bar presses it, as the second finger of who plays with a mouse.
    bool spaceBar = false;
    // It pays, deletes or leads away: it takes no hasty click that may be meant for what stood there before.
    bool careful = false;
    bool known = false;  // it was in sight when the last click came
    FIELDS_AFTER(BoxCollider, follow, least, spaceBar, careful)

    void Fit();  // takes the widget's rectangle now
    bool Holds(Vec3 worldPoint) const;

    void OnEnable() override;  // registers with Touches, not with the physics
    void OnDisable() override;
};

struct Touch {
    int id;                    // of the finger: the mouse is 0, the space bar SpaceBarFinger
    Vec2 point, moved, start;  // pixels from the lower left; moved: in this frame
    Ref<SceneObject> pressed, under;
    Ref<UiCamera> camera;
    bool drag = false, left = false, clicks = true;
    float age = 0;                  // seconds between the device's report and this frame
    Ref<ScrollView> scrolled = {};  // goes on following the finger when the row that was pressed is hidden
};
constexpr int SpaceBarFinger = -1;

class Touches {
public:
    Touches();
    void Hear(const WindowEvent& event);

    const Touch* Current() const { return m_current; }  // the touch being delivered, if any
    void DropClick();                                   // that touch does all but click
    void ForgetClick();                                 // the button that got it asks something else now
    // The topmost object that takes a touch there. `held` does so wherever its box is now: a press may make it smaller.
    SceneObject* Under(Vec2 pixels, const SceneObject* held = nullptr) const;
    bool Pressed(const SceneObject& object) const;
    bool AnyPressed() const { return !m_touches.empty(); }
    std::vector<Vec2> FreeFingers() const;  // the places of those that came down on no control

    Event<SceneObject*, bool> onPress;  // every press and release: its object or none
    Event<SceneObject*> onClick;
    Event<> onKey;  // any key has gone down, other than a space bar that presses something

    void Select(InputField* field);  // the field that receives the keys; may be none
    InputField* Selected() const { return m_selected; }
    Event<std::optional<Rect>> onTextWanted;  // the selected field's place in pixels; none: typing has ended

    std::vector<TouchBox*> boxes;  // the enabled ones

private:
    void Deliver();
    WindowEvent WithSpaceBar(const WindowEvent& event) const;
    void Begin(const WindowEvent& event);
    void Move(Touch& touch, Vec2 point);
    void End(Touch& touch, bool click);
    bool IsHasty(const Touch& touch) const;
    void Key(const WindowEvent& event);
    void Wheel(const WindowEvent& event) const;

    std::vector<WindowEvent> m_heard;
    std::vector<Touch> m_touches;
    Touch* m_current = nullptr;
    Ref<InputField> m_selected;
    struct {
        Ref<SceneObject> object;
        Vec2 point;
        float age = 1;  // seconds
    } m_lastClick;
};

Touches& TheTouches();

// For tests and bots: real touches, delivered in the next frame.
void Press(const Component& target);
void Click(Vec2 pixels);  // whatever lies there
void Drag(const Component& target, Vec2 units);
void Type(InputField& field, std::string_view text);

}  // namespace engine
