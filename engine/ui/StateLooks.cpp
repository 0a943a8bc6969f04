#include "engine/ui/StateLooks.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Outline.h"
#include "engine/ui/Widget.h"

DESCRIBE(engine::StateLook)
DESCRIBE(engine::StateLooks)

namespace engine {

namespace {

void SetValue(SceneObject& object, const Outline& value) {
    if (value.Name() == "active") return object.SetActive(value.Value() == "true");
    for (Component* component : object.Components()) {
        const TypeInfo* type = TypeOfObject(*component);
        if (!type || !FieldInText(*type, value.Name())) continue;
        ReadField(*type, type->toSelf(component), value, {component});
        if (auto* widget = dynamic_cast<Widget*>(component); widget && value.Name() == "stretch") widget->Stretch();
        return;
    }
    value.Complain(Format("no component of {0} has a field {1}", object.name, value.Name()));
}

}  // namespace

void StateLooks::Apply(const StateLook& look, const Outline& origin) {
    for (const std::string_view text : Split(look.values, ';')) {
        Outline value{std::string(Trim(text)), {}, origin.file, origin.line};
        SceneObject* object = &Object();
        if (const size_t dot = value.Name().find('.'); dot != std::string_view::npos) {
            object = Object().Below(value.text.substr(0, dot));
            if (!object) return value.Complain("there is no child " + value.text.substr(0, dot));
            value.text.erase(0, dot + 1);
        }
        SetValue(*object, value);
    }
}

bool StateLooks::Has(std::string_view state) const {
    return std::any_of(looks.begin(), looks.end(), [&](const StateLook& look) { return look.name == state; });
}
bool StateLooks::Is(std::string_view state) const {
    return state == (m_state.empty() && !looks.empty() ? looks.front().name : m_state);
}

void StateLooks::Set(std::string_view state) {
    if (Is(state)) return;
    if (!Has(state)) return LogOnce(Level::Error, Format("{0} has no look {1}", Object().name, state));
    m_state = state;
    for (const StateLook& look : looks)
        if (look.name == looks.front().name || look.name == state) Apply(look, {});
}
void StateLooks::OnCreate() {
    if (!m_state.empty()) Set(std::exchange(m_state, {}));
}

void SetLookIfAny(const SceneObject& object, std::string_view state) {
    if (auto* looks = object.Get<StateLooks>(); looks && looks->Has(state)) looks->Set(state);
}

}  // namespace engine
