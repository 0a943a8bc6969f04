#pragma once
// Assembles a key/value set for the platform SDK. A table of members gives each one's key, how its value is written
// and the order of the keys.
#include <span>

#include "Script/Game.h"
#include "engine/data/Json.h"

namespace ZormaPlus::Corex {

class ZPMapBuilder {
public:
    // A member that was never set, or holds the empty text, is left out unless its form says otherwise.
    enum class eForm {
        Text,
        TextEvenEmpty,
        YesNo,       // "Y", "N"
        Word,        // "True", "False"
        WordIfTrue,  // "True", or left out
        Digit,       // "1", "0"
        Number,      // as decimal text
        Name,        // of an enumeration member
        Value,       // as JSON has it; an enumeration as its number
        ValueEvenNone,
        CodeUnlessNone  // an enumeration's number; -1 is left out
    };
    struct Member {
        std::string_view name;
        std::string_view key = {};  // empty: the member is held, but never written
        eForm form = eForm::Text;
    };

    // Throws std::invalid_argument for a name that the table lacks.
    ZPMapBuilder& Set(std::string_view member, JsonValue value);
    template<class E>
    requires std::is_enum_v<E> ZPMapBuilder& Set(std::string_view member, E value) {
        const bool byName = m_members[IndexOf(member)].form == eForm::Name;
        return Set(member, byName ? JsonValue(NameOf(value)) : JsonValue(static_cast<int>(value)));
    }
    const JsonValue& Get(std::string_view member) const { return m_values[IndexOf(member)]; }

    JsonValue Build() const;  // a map; throws std::invalid_argument when two members that are set share a key

protected:
    explicit ZPMapBuilder(std::span<const Member> members) : m_members(members), m_values(members.size()) {}

private:
    size_t IndexOf(std::string_view member) const;

    std::span<const Member> m_members;
    std::vector<JsonValue> m_values;
};

}  // namespace ZormaPlus::Corex
