#include "engine/anim/Tween.h"

#include <array>

#include "engine/base/Text.h"

DESCRIBE(engine::TweenPath)
DESCRIBE(engine::TweenEvent)

namespace engine {

float TweenPath::Length() const {
    float length = 0;
    for (size_t i = 0; i + 1 < nodes.size(); ++i) length += Distance(nodes[i], nodes[i + 1]);
    return length;
}

Vec3 TweenPath::At(float part) const {
    if (nodes.empty()) return {};
    float left = Clamp01(part) * Length();
    for (size_t i = 0; i + 1 < nodes.size(); ++i) {
        Vec3 a = nodes[i], b = nodes[i + 1];
        float step = Distance(a, b);
        if (left > step && i + 2 < nodes.size()) {
            left -= step;
            continue;
        }
        if (step <= 0) return b;
        float t = Clamp01(left / step), t2 = t * t, t3 = t2 * t;
        Vec3 before = i > 0 ? nodes[i - 1] : a, after = i + 2 < nodes.size() ? nodes[i + 2] : b;
        Vec3 out = (b - before) * 0.5f, in = (after - a) * 0.5f;
        return a * (2 * t3 - 3 * t2 + 1) + out * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) + in * (t3 - t2);
    }
    return nodes.front();
}

namespace {
std::optional<Vec3> ReadVec3(const std::string* text) {
    if (!text) return std::nullopt;
    std::array<float, 3> numbers{};
    size_t count = 0;
    for (std::string_view part : Split(*text, ' '))
        if (auto number = ReadFloat(part); number && count < 3) numbers[count++] = static_cast<float>(*number);
    if (count == 0) return std::nullopt;
    if (count == 1) return Vec3{numbers[0], numbers[0], numbers[0]};
    return Vec3{numbers[0], numbers[1], numbers[2]};
}
}  // namespace

float TweenEvent::Number(std::string_view value, float otherwise) const {
    const std::string* text = values.Find(std::string(value));
    auto number = text ? ReadFloat(*text) : std::nullopt;
    return number ? static_cast<float>(*number) : otherwise;
}

void TweenEvent::Play() {
    m_playing = true;
    m_begun = false;
    m_passed = 0;
    m_time = Number("time", 1);
    m_delay = Number("delay", 0);
}
void TweenEvent::Stop() { m_playing = false; }

void TweenEvent::Begin() {
    m_begun = true;
    Transform& place = Place();
    m_from = what == What::Scale ? place.LocalScale() : what == What::Move ? place.LocalPosition() : place.LocalEuler();
    m_from = ReadVec3(values.Find("from")).value_or(m_from);
    m_to = ReadVec3(values.Find("to")).value_or(m_from);
    m_path = nullptr;
    if (const std::string* path = values.Find("path"))
        for (SceneObject* o = &Object(); o && !m_path; o = o->Parent())
            for (TweenPath* p : o->AllDown<TweenPath>(true))
                if (p->name == *path && !m_path) m_path = p;
    Tell("onStart", "onStartText");
}

void TweenEvent::OnFrame() {
    if (!m_playing) return;
    m_passed += Time().Delta();
    if (m_passed < m_delay) return;
    if (!m_begun) Begin();
    if (!m_playing) return;
    float part = m_time > 0 ? Clamp01((m_passed - m_delay) / m_time) : 1;
    Show(part);
    if (part < 1) return;
    if (values.Get("loop") == "true" && m_time > 0) {
        m_passed -= m_time;
        return;
    }
    m_playing = false;
    Tell("onComplete", "onCompleteText");
}

void TweenEvent::Show(float part) {
    std::string ease = values.Get("ease");
    float t = part - 1;
    float eased = ease == "OutBack" ? 1 + 2.7f * t * t * t + 1.7f * t * t
                                    : Ease(ValueOf<EaseKind>(ease).value_or(EaseKind::Linear), part);
    Vec3 value = m_path ? m_path->At(eased) : Mix(m_from, m_to, eased);
    switch (what) {
    case What::Scale: Place().SetLocalScale(value); break;
    case What::Move: Place().SetLocalPosition(value); break;
    case What::Turn: Place().SetLocalEuler(value); break;
    }
}

SceneObject* TweenEvent::Around(std::string_view wanted) const {
    for (SceneObject* o = &Object(); o; o = o->Parent())
        if (SceneObject* found = o->Below(wanted)) return found;
    return nullptr;
}

void TweenEvent::Tell(const char* method, const char* text) {
    std::string called = values.Get(method), argument = values.Get(text);
    if (called.empty()) return;
    SceneObject* listener = &Object();
    if (size_t dot = called.rfind('.'); dot != std::string::npos) {
        listener = Around(called.substr(0, dot));
        called = called.substr(dot + 1);
    }
    if (listener) listener->Call(called, {argument, ReadFloat(argument).value_or(0), nullptr});
}

TweenEvent* FindTween(const SceneObject* object, std::string_view name) {
    if (!object || !object->ActiveInTree() || name.empty()) return nullptr;
    for (TweenEvent* tween : object->GetAll<TweenEvent>())
        if (tween->name == name && tween->Enabled()) return tween;
    return nullptr;
}

}  // namespace engine
