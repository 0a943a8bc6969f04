#pragma once
// Values over time: easing formulas, and curves that content draws.
#include <vector>

#include "engine/base/Math.h"
#include "engine/reflect/Reflect.h"

namespace engine {

NAMED_ENUM(EaseKind, Linear = 0, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut)

// 0 to 1 for 0 to 1, clamped; the steeper form bends the first three eases more.
float Ease(EaseKind kind, float part, bool steeper = false);
float BounceLogic(float part);

struct CurveKey : Record {
    float time = 0, value = 0;
    bool smooth = false;  // passes in the direction of its neighbours; else a corner
    FIELDS(time, value, smooth)
};

// Clamped at both ends; keys by time.
struct Curve : Record {
    std::vector<CurveKey> keys;
    FIELDS(keys)

    static Curve Line(float time, float value, float toTime, float toValue);
    float At(float time) const;  // 0 without keys
    bool Empty() const { return keys.empty(); }

private:
    float Slope(size_t key, size_t other) const;
};

}  // namespace engine
