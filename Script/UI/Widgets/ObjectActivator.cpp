#include "Script/UI/Widgets/ObjectActivator.h"

#include "engine/scene/Component.h"

SceneObject* ObjectActivator::Get(int index) const {
    return index >= 0 && index < static_cast<int>(m_Objects.size()) ? m_Objects[static_cast<size_t>(index)].Get()
                                                                    : nullptr;
}
void ObjectActivator::ActiveObject(int index) {
    if (index < 0 || index >= static_cast<int>(m_Objects.size()))
        return LogError(Format("ActiveObject Invalidate ObjectActivator Length {0} {1} ", index, m_Objects.size()));
    CurrentIndex = index;
    SetAllActive(false);
    if (SceneObject* shown = Get(index)) shown->SetActive(true);
}
bool ObjectActivator::IsActive(int index) const {
    const SceneObject* object = Get(index);
    return object && object->ActiveSelf();
}
void ObjectActivator::SetAllActive(bool active) {
    for (const auto& object : m_Objects)
        if (object) object->SetActive(active);
}

DESCRIBE(ObjectActivator)
