#include "Script/UI/Kit/KeyMotion.h"

#include "engine/ui/DrawShift.h"

using namespace engine;

namespace {

void ShowBetween(const MotionKey& from, const MotionKey& to, float part) {
    const auto mix = [part](auto first, auto second) { return first + (second - first) * part; };
    const Vec2 at = mix(from.at, to.at);
    const float scale = mix(from.scale, to.scale);
    SceneObject& object = *to.object;
    object.place.SetLocalPosition({at.x, at.y, 0});
    object.place.SetLocalScale({scale, scale, 1});
    object.place.SetLocalEuler({0, 0, mix(from.turn, to.turn)});
    if (auto* shift = object.Get<DrawShift>()) shift->opacity = mix(from.opacity, to.opacity);
}

}  // namespace

void KeyMotion::Play(std::string_view clip, std::string_view next) {
    if (std::ranges::count(keys, clip, &MotionKey::clip) == 0)
        return LogError(Format("{0} has no motion {1}", Object().name, clip));
    m_clip = clip;
    m_next = next;
    m_time = 0;
    m_playing = true;
    Show();
}

void KeyMotion::Finish() {
    if (!m_playing) return;
    m_time = Length(m_clip);
    Show();
    if (!m_next.empty()) return Play(std::exchange(m_next, {}));
    m_time = 0;
    m_playing = std::ranges::count(loops, m_clip) > 0;
}

void KeyMotion::Stop() {
    m_playing = false;
    m_clip.clear();
}

float KeyMotion::Length(std::string_view clip) const {
    float length = 0;
    for (const MotionKey& key : keys)
        if (key.clip == clip) length = std::max(length, key.time);
    return length;
}

void KeyMotion::OnFrame() {
    if (!m_playing) return;
    m_time += Time().Delta();
    if (m_time >= Length(m_clip)) return Finish();
    Show();
}

void KeyMotion::Show() const {
    const MotionKey* before = nullptr;
    for (const MotionKey& key : keys) {
        if (key.clip != m_clip) continue;
        if (!before || before->object.Get() != key.object.Get() || m_time >= key.time) ShowBetween(key, key, 0);
        else if (m_time > before->time)
            ShowBetween(*before, key, Ease(key.ease, (m_time - before->time) / (key.time - before->time)));
        before = &key;
    }
}

DESCRIBE(MotionKey)
DESCRIBE(KeyMotion)
