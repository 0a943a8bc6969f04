#include "Script/DevTools/Console/DevEntry.h"

#include "engine/scene/Outline.h"

std::string DevEntry::TextOf(const ValueType& type, const void* value) {
    const auto as = [value]<class T>(T) { return *static_cast<const T*>(value); };
    switch (type.kind) {
    case Kind::Bool: return as(bool{}) ? "true" : "false";
    case Kind::Int32: return std::to_string(as(int32_t{}));
    case Kind::Int64: return std::to_string(as(int64_t{}));
    case Kind::Float: return ShortText(as(float{}));
    case Kind::Double: return ShortText(as(double{}));
    case Kind::Text: return as(std::string{});
    case Kind::Enum: return EnumText(type.rows(), as(int32_t{}));
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4: {
        std::string text;
        for (const float part : std::span(static_cast<const float*>(value), type.size / sizeof(float)))
            text += (text.empty() ? "" : " ") + ShortText(part);
        return text;
    }
    case Kind::List: {
        std::string text;
        for (size_t i = 0; i < type.count(value); ++i)
            text += (i ? "; " : "") + TextOf(*type.item(), type.at(const_cast<void*>(value), i));
        return text;
    }
    default: return "...";
    }
}

bool DevEntry::Parse(const ValueType& type, void* value, std::string_view text) {
    if (type.kind == Kind::Text) {
        *static_cast<std::string*>(value) = text;
        return true;
    }
    Outline line;
    line.text = Format("value = {0}", text);
    return ReadValue(type, value, line);
}

bool DevEntry::Step(int by) const {
    if (!write) return false;
    if (type->kind == Kind::Bool) return write(read() == "true" ? "false" : "true");
    if (type->kind != Kind::Enum) return false;
    const std::vector<int64_t> values = EnumValues(type->rows());
    const int64_t now = EnumValue(type->rows(), read(), false).value_or(values.front());
    const auto index = std::ranges::find(values, now) - values.begin() + by + std::ssize(values);
    return write(EnumText(type->rows(), values[static_cast<size_t>(index) % values.size()]));
}
