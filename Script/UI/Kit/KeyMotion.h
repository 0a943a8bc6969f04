#pragma once
// Named motions of the objects below it, written as key frames in the template:
//
//   + KeyMotion | loops = Idle
//       keys =
//           # clip  object  seconds  x y    scale  turn  opacity  ease (towards this key)
//           Drop    Trunk   0        0 600
//           Drop    Trunk   0.4      0 0    1      0     1        EaseIn
//
// An object's keys stand together, in the order of time. Opacity needs a DrawShift on the object. One clip plays at a
// time; objects without keys in it stay as they are.
#include "engine/anim/Curve.h"
#include "engine/ui/Control.h"

struct MotionKey : engine::Record {
    std::string clip;
    engine::Ref<engine::SceneObject> object;
    float time = 0;
    engine::Vec2 at;
    float scale = 1, turn = 0, opacity = 1;
    engine::EaseKind ease = engine::EaseKind::EaseInOut;
    FIELDS(clip, object, time, at, scale, turn, opacity, ease)
};

class KeyMotion : public engine::Control {
public:
    std::vector<MotionKey> keys;
    std::vector<std::string> loops;  // the clips that repeat
    FIELDS_AFTER(engine::Control, keys, loops)

    // Shows the clip's start at once. `next` follows its end. An unknown clip is logged as an error.
    void Play(std::string_view clip, std::string_view next = {});
    void Finish();  // jumps to the end of the clip that plays
    void Stop();
    bool Playing() const { return m_playing; }
    const std::string& LastClip() const { return m_clip; }
    float Length(std::string_view clip) const;  // seconds

    void OnFrame() override;

private:
    void Show() const;

    std::string m_clip, m_next;
    float m_time = 0;
    bool m_playing = false;
};
