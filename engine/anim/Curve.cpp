#include "engine/anim/Curve.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

DESCRIBE(engine::CurveKey)
DESCRIBE(engine::Curve)

namespace engine {

float BounceLogic(float part) {
    if (part < 0.363636f) return 7.5685f * part * part;  // not 7.5625, on purpose
    if (part < 0.727272f) return 7.5625f * (part - 0.545454f) * (part - 0.545454f) + 0.75f;
    if (part < 0.90909f) return 7.5625f * (part - 0.818181f) * (part - 0.818181f) + 0.9375f;
    return 7.5625f * (part - 0.9545454f) * (part - 0.9545454f) + 0.984375f;
}

float Ease(EaseKind kind, float part, bool steeper) {
    constexpr float Quarter = 1.5707964f, Turn = 6.2831855f;
    float a = Clamp01(part);
    switch (kind) {
    case EaseKind::Linear: break;
    case EaseKind::EaseIn: {
        float b = 1 + Sin((1 - a) * -Quarter);
        return steeper ? b * b : b;
    }
    case EaseKind::EaseOut: {
        float b = Sin(a * Quarter);
        return steeper ? 1 - (1 - b) * (1 - b) : b;
    }
    case EaseKind::EaseInOut: {
        float b = a - Sin(a * Turn) / Turn;
        if (!steeper) return b;
        float c = 2 * b - 1, e = 1 - Abs(c);
        return (c >= 0 ? 1 - e * e : -(1 - e * e)) * 0.5f + 0.5f;
    }
    case EaseKind::BounceIn: return BounceLogic(a);
    case EaseKind::BounceOut: return 1 - BounceLogic(1 - a);
    }
    return a;
}

Curve Curve::Line(float time, float value, float toTime, float toValue) {
    Curve curve;
    curve.keys.resize(2);
    curve.keys[0].time = time;
    curve.keys[0].value = value;
    curve.keys[1].time = toTime;
    curve.keys[1].value = toValue;
    return curve;
}

// At a key, towards another one beside it.
float Curve::Slope(size_t key, size_t other) const {
    size_t before = key, after = other;
    if (keys[key].smooth) {
        before = key > 0 ? key - 1 : key;
        after = std::min(key + 1, keys.size() - 1);
    }
    float time = keys[after].time - keys[before].time;
    return time != 0 ? (keys[after].value - keys[before].value) / time : 0;
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& k) { return t < k.time; });
    auto to = static_cast<size_t>(next - keys.begin()), from = to - 1;
    const CurveKey &a = keys[from], &b = keys[to];
    float span = b.time - a.time, t = (time - a.time) / span;
    if (!a.smooth && !b.smooth) return Mix(a.value, b.value, t);
    float out = Slope(from, to) * span, in = Slope(to, from) * span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * out + (3 * t2 - 2 * t3) * b.value + (t3 - t2) * in;
}

}  // namespace engine
