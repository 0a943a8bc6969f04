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

}  // namespace

bool VectorHelper::IsVector(std::string_view value) {
    std::vector<std::string_view> parts = Split(value, ',');
    return parts.size() >= 2 &&
           std::all_of(parts.begin(), parts.end(), [](std::string_view part) { return ReadFloat(part); });
}

bool VectorHelper::TryParseToVector2(std::string_view value, Vec2& result) {
    return Parse(value, {&result.x, &result.y});
}
bool VectorHelper::TryParseToVector3(std::string_view value, Vec3& result) {
    return Parse(value, {&result.x, &result.y, &result.z});
}
bool VectorHelper::TryParseToVector4(std::string_view value, Vec4& result) {
    return Parse(value, {&result.x, &result.y, &result.z, &result.w});
}

Vec4 VectorHelper::ParseToVector(std::string_view value, int size) {
    Vec4 vector;
    if (!TryParseToVector4(value, vector) || std::ssize(Split(value, ',')) > size)
        throw std::invalid_argument(Format("Parse to vector{0} error : {1}", size, value));
    return vector;
}

}  // namespace KFS
