#include "server/Matches/SaneValues.h"

#include "server/ServerRules.h"

namespace Server {
namespace {

constexpr float FarthestMetres = 300;
constexpr float NowhereMarker = 999;  // clients send it in place of a position
constexpr float GreatestDegrees = 720;

bool IsSane(const TypeInfo& type, const void* record);

bool AreSane(const Field& field, std::initializer_list<float> components) {
    const float limit = field.name == "vRotate" ? GreatestDegrees : FarthestMetres;
    return std::ranges::all_of(components, [=](float c) { return std::abs(c) <= limit || c == NowhereMarker; });
}

template<class T> const T& As(const void* value) { return *static_cast<const T*>(value); }

bool IsSane(const Field& field, const ValueType& type, const void* value) {
    switch (type.kind) {
    case Kind::Float: return std::isfinite(As<float>(value));
    case Kind::Vec2: return AreSane(field, {As<Vec2>(value).x, As<Vec2>(value).y});
    case Kind::Vec3: return AreSane(field, {As<Vec3>(value).x, As<Vec3>(value).y, As<Vec3>(value).z});
    case Kind::Vec4:
        return AreSane(field, {As<Vec4>(value).x, As<Vec4>(value).y, As<Vec4>(value).z, As<Vec4>(value).w});
    case Kind::Text: return std::ssize(As<std::string>(value)) <= Rules().TextBytes;
    case Kind::Enum:
        return std::ranges::any_of(type.rows(), [&](const EnumRow& row) { return row.value == As<int32_t>(value); });
    case Kind::Record: return IsSane(type.record(), value);
    case Kind::Shared: return !type.pointee(value) || HasSaneValues(*type.pointee(value));
    case Kind::List:
    case Kind::Map:
    case Kind::Optional:
        if (std::cmp_greater(type.count(value), Rules().ListEntries)) return false;
        for (size_t i = 0; i < type.count(value); ++i) {
            if (type.kind == Kind::Map && !IsSane(field, *type.key(), type.keyAt(value, i))) return false;
            if (!IsSane(field, *type.item(), type.at(const_cast<void*>(value), i))) return false;
        }
        return true;
    default: return true;
    }
}

bool IsSane(const TypeInfo& type, const void* record) {
    return std::ranges::all_of(type.fields,
                               [&](const Field& field) { return IsSane(field, *field.type, field.At(record)); });
}

}  // namespace

bool HasSaneValues(const Record& message) { return IsSane(OwnType(message), &message); }

}  // namespace Server
