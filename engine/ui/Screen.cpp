#include "engine/ui/Screen.h"

DESCRIBE(engine::Screen)
DESCRIBE(engine::ScreenPart)

namespace engine {

SceneObject& ScreenOf(const SceneObject& object) {
    if (const auto* screen = object.GetUp<Screen>()) return screen->Object();
    const SceneObject* top = &object;
    while (top->Parent()) top = top->Parent();
    return const_cast<SceneObject&>(*top);
}

}  // namespace engine
