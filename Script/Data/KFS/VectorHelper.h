#pragma once
// Vectors as comma-separated numbers.
#include <string_view>

#include "engine/base/Math.h"

namespace KFS {

struct VectorHelper {
    // Missing components are 0; more than there is room for is no such vector.
    static bool TryParseToVector2(std::string_view value, engine::Vec2& result);
    static bool TryParseToVector3(std::string_view value, engine::Vec3& result);
    static bool TryParseToVector4(std::string_view value, engine::Vec4& result);

    // Not called by the game itself.
    static bool IsVector(std::string_view value);  // two numbers or more
    // Fails when the text holds more than `size` numbers, 2 to 4.
    static engine::Vec4 ParseToVector(std::string_view value, int size);
};

}  // namespace KFS
