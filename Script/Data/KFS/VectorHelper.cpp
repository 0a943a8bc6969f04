#include "Script/Data/KFS/VectorHelper.h"

#include <algorithm>
#include <cfloat>
#include <stdexcept>

#include "engine/base/Text.h"

namespace KFS {

using namespace engine;

namespace {

bool Parse(std::string_view value, std::initializer_list<float*> components) {
    for (float* component : components) *component = 0;
    std::vector<std::string_view> parts = Split(value, ',');
    if (parts.size() > components.size()) return false;
    for (size_t i = 0; i < parts.size(); ++i) {
        auto number = ReadFloat(parts[i]);
        if (!number || Abs(static_cast<float>(*number)) > FLT_MAX) return false;
        *components.begin()[i] = static_cast<float>(*number);
    }
    return true;
}

[[noreturn]] void Fail(std::string_view message, std::string_view value) {
    throw std::invalid_argument(std::string(message) + std::string(value));
}

}  // namespace

bool VectorHelper::IsVector(std::string_view value) {
    std::vector<std::string_view> parts = Split(value, ',');
    return parts.size() >= 2 &&
           std::all_of(parts.begin(), parts.end(), [](std::string_view part) { return ReadFloat(part); });
}

bool VectorHelper::TryParseToVector2(std::string_view value, Vec2& o) { return Parse(value, {&o.x, &o.y}); }
bool VectorHelper::TryParseToVector3(std::string_view value, Vec3& o) { return Parse(value, {&o.x, &o.y, &o.z}); }
bool VectorHelper::TryParseToVector4(std::string_view value, Vec4& o) { return Parse(value, {&o.x, &o.y, &o.z, &o.w}); }

Vec2 VectorHelper::ParseToVector2(std::string_view value) {
    Vec2 vector;
    if (!TryParseToVector2(value, vector)) Fail("Parse to vector2 error : ", value);
    return vector;
}
Vec3 VectorHelper::ParseToVector3(std::string_view value) {
    Vec3 vector;
    if (!TryParseToVector3(value, vector)) Fail("Parse to vector3 error : ", value);
    return vector;
}
Vec4 VectorHelper::ParseToVector4(std::string_view value) {
    Vec4 vector;
    if (!TryParseToVector4(value, vector)) Fail("Parse to vector4 error : ", value);
    return vector;
}

}  // namespace KFS
