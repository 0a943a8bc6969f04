#include "engine/ui/Toggle.h"

#include "engine/ui/Screen.h"
#include "engine/ui/StateLooks.h"
#include "engine/ui/Widget.h"

DESCRIBE(engine::Toggle)

namespace engine {

void Toggle::OthersOff(bool notice) {
    if (group == 0) return;
    const SceneObject& scope = group == Siblings && Object().Parent() ? *Object().Parent() : ScreenOf(Object());
    for (Toggle* other : scope.AllDown<Toggle>(true))
        if (other != this && other->group == group && other->m_value) other->Set(false, notice);
}

void Toggle::Set(bool value, bool notice) {
    if (value == m_value) return;
    if (value) OthersOff(notice);
    m_value = value;
    if (m_begun) Apply(notice);
}
void Toggle::Apply(bool notice) {
    if (mark) mark->SetEnabled(m_value);
    if (on) on->SetActive(m_value);
    if (off) off->SetActive(!m_value);
    SetLookIfAny(Object(), m_value ? "On" : "Off");
    if (notice) onChange.Run();
}

void Toggle::OnStart() {
    m_begun = true;
    if (m_value) OthersOff(true);
    Apply(true);
}
void Toggle::TouchClick() {
    if (!m_value || group == 0) Set(!m_value);
}

}  // namespace engine
