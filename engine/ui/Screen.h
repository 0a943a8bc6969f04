#pragma once
// Screens from their fields. A template places and styles the widgets that it binds; every other field that names a
// control gets a plain one in a plain flow, so that a screen can be seen and pressed from the day its class exists.
//
//   struct LoginUI : Screen {
//       Ref<Label> title;
//       Ref<Button> start;
//       void OnClick_Start();
//       FIELDS(title, start)
//       METHODS(OnClick_Start)      // the plain `start` calls it
//   };
#include "engine/ui/Control.h"

namespace engine {

class Screen : public Component {
public:
    FIELDS()
    void OnCreate() override;  // a class that overrides it calls it first
};

// A part that several screens share, with widgets of its own: FIELDS_AFTER(ScreenPart, ...).
class ScreenPart : public Control {
public:
    FIELDS_AFTER(Control)
    void OnCreate() override;  // a class that overrides it calls it first
};

// The screen that an object belongs to: the object of the nearest Screen above, else the top of its tree.
SceneObject& ScreenOf(const SceneObject& object);

}  // namespace engine
