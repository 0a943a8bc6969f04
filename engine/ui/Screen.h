#pragma once
// The classes whose widgets come from a template. Every handle in their FIELDS must be bound there, or be set to
// `none`: the build checks it, so their code needs no tests for missing widgets.
//
//   struct LoginUI : Screen {
//       Ref<Label> title;           // bound to the object named Title
//       void OnClick_Start();
//       FIELDS(title)
//       METHODS(OnClick_Start)      // onClick = OnClick_Start
//   };
#include "engine/ui/Control.h"

namespace engine {

class Screen : public Component {
public:
    FIELDS()
};

// A row, a card or another part with widgets of its own: FIELDS_AFTER(ScreenPart, ...).
class ScreenPart : public Control {
public:
    FIELDS_AFTER(Control)
};

// The screen that an object belongs to: the object of the nearest Screen above it, else the top of its tree.
SceneObject& ScreenOf(const SceneObject& object);

}  // namespace engine
