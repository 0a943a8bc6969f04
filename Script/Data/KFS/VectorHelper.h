#pragma once
// Vectors as comma-separated numbers.
#include <string_view>

#include "engine/base/Math.h"

namespace KFS {

struct VectorHelper {
    // Missing components are 0; more than there is room for is no such vector.
    static bool TryParseToVector2(std::string_view value, engine::Vec2& oValue);
    static bool TryParseToVector3(std::string_view value, engine::Vec3& oValue);
    static bool TryParseToVector4(std::string_view value, engine::Vec4& oValue);

    // Not called by the game itself.
    static bool IsVector(std::string_view value);  // two numbers or more
    // Fails when the text holds more than `size` numbers, 2 to 4.
    static engine::Vec4 ParseToVector(std::string_view value, int size);
};

}  // namespace KFS
