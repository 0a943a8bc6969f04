/*
 * Holds values in slots parallel to the table's rows and turns them into a map on Build. Set
 * stores a value unconverted; the row's form is applied by Written at build time, so Get returns
 * what was stored and Build can be repeated.
 */
#include "Script/Platform/Sdk/ZPMapBuilder.h"

namespace ZormaPlus::Corex {

namespace {

// What the map holds for a value, or none when the value is left out.
std::optional<JsonValue> Written(const JsonValue& value, ZPMapBuilder::eForm form) {
    using enum ZPMapBuilder::eForm;
    // Has to precede the next test, which would drop a none.
    if (form == ValueEvenNone) return value;
    if (value.IsNone() || (value.Text().empty() && form != TextEvenEmpty)) return {};
    switch (form) {
    case YesNo: return value.Flag() ? "Y" : "N";
    case Word: return value.Flag() ? "True" : "False";
    case WordIfTrue: return value.Flag() ? std::optional<JsonValue>("True") : std::nullopt;
    case Digit: return value.Flag() ? "1" : "0";
    case Value: return value;
    case CodeUnlessNone: return value.Int() != -1 ? std::optional(value) : std::nullopt;
    default: return value.Text();
    }
}

}  // namespace

ZPMapBuilder& ZPMapBuilder::Set(std::string_view member, JsonValue value) {
    m_values[IndexOf(member)] = std::move(value);
    return *this;
}

JsonValue ZPMapBuilder::Build() const {
    JsonValue map = JsonValue::Map();
    for (size_t i = 0; i < m_members.size(); ++i) {
        const Member& member = m_members[i];
        std::optional<JsonValue> value = Written(m_values[i], member.form);
        // Members without a key are skipped before the check for duplicates; otherwise two of them
        // would clash on the empty key.
        if (member.key.empty() || !value) continue;
        if (map.Has(member.key)) throw std::invalid_argument(Format("The key {0} is set twice", member.key));
        map.Append(std::string(member.key), std::move(*value));
    }
    return map;
}

size_t ZPMapBuilder::IndexOf(std::string_view member) const {
    for (size_t i = 0; i < m_members.size(); ++i)
        if (m_members[i].name == member) return i;
    // A misspelt name fails at Set or Get, not later in Build.
    throw std::invalid_argument(Format("The SDK has no parameter {0}", member));
}

}  // namespace ZormaPlus::Corex
