#pragma once
// Vectors as comma-separated numbers.
#include <string_view>

#include "engine/base/Math.h"

namespace KFS {

struct VectorHelper {
    static bool IsVector(std::string_view value);  // two numbers or more
    // Missing components are 0; more than there is room for is no such vector.
    static bool TryParseToVector2(std::string_view value, engine::Vec2& oValue);
    static bool TryParseToVector3(std::string_view value, engine::Vec3& oValue);
    static bool TryParseToVector4(std::string_view value, engine::Vec4& oValue);
    static engine::Vec2 ParseToVector2(std::string_view value);  // these fail instead
    static engine::Vec3 ParseToVector3(std::string_view value);
    static engine::Vec4 ParseToVector4(std::string_view value);
};

}  // namespace KFS
