#include "Script/UI/Widgets/Spare/DragObject.h"

#include "engine/scene/Component.h"
#include "engine/ui/Panel.h"

namespace {
struct DragPause {
    bool isOn = false;
};
}  // namespace
bool& DragObject::CompellingPause() { return Runtime::Current().Service<DragPause>().isOn; }

void DragObject::Set(const DragObject& other) {
    share = other.share;
    inside = other.inside;
}
void DragObject::TouchDrag(Vec2 way) {
    if (CompellingPause() || !target) return;
    const Vec3 place = target->place.LocalPosition();
    target->place.SetLocalPosition({place.x + way.x * share.x, place.y + way.y * share.y, place.z});
    if (inside) inside->KeepInside(*target, true);
}

DESCRIBE(DragObject)
