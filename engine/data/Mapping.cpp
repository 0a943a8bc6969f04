/*
 * Turns described records into JsonValue trees and fills records from such trees, led by the
 * fields that a TypeInfo lists. ToValue runs a Writer, which goes from a record to its fields,
 * their values and back into nested records; FromValue runs a Filler along the same path the other
 * way. Both branch on the kind of a ValueType, so a form that one writes must be a form that the
 * other takes. They keep their place in members while they recurse and live for a single call, so
 * a thrown DataError leaves no stale depth or position behind.
 */
#include "engine/data/Mapping.h"

#include <cmath>
#include <cstring>
#include <limits>

#include "engine/base/Hash.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

// Writer puts this member first in a map, and FillShared looks for it in the first place alone, so
// the order of the two has to stay in step.
constexpr std::string_view TypeMember = "$type";
// Members that no log shows. The id of a social link is all that proves the link.
constexpr std::string_view Secrets[] = {"lumo_access_token", "access_token", "purchase_token", "platform_id"};
// Indexed by the position of a float within the value, for quaternions and colors too, so this
// order is the order in memory.
const char* const Parts[] = {"X", "Y", "Z", "W"};

// Nothing is checked here: T has to be what really lies at the address, and callers derive it from
// the kind.
template<class T> const T& As(const void* value) { return *static_cast<const T*>(value); }

std::string SpanText(TimeSpan span) { return Format("{0}", span); }
// In "-1.02:03:04" the sign goes first, then 1 is split off as days because a dot stands before
// the first colon. In "02:03:04.5" the dot comes after the colon, so it belongs to the seconds and
// no days are read.
std::optional<TimeSpan> ReadSpan(std::string_view text) {  // [-][d.]hh:mm:ss[.fffffff]
    bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    size_t colon = text.find(':'), dot = text.find('.');
    int64_t days = 0;
    if (dot < colon && colon != std::string_view::npos) {
        auto read = ReadInt(text.substr(0, dot));
        if (!read || *read < 0 || *read > 10675199) return std::nullopt;
        days = *read;
        text.remove_prefix(dot + 1);
    }
    // The time is read as one on the first day of year 1, which relies on ticks being counted from
    // that day: they are then the time of day alone. "-1.02:03:04" gives 86400 + 7384 = 93784
    // seconds, negated at the end.
    auto time = DateTime::Parse("0001-01-01 " + std::string(text));
    if (!time) return std::nullopt;
    int64_t ticks = days * 86400 * TimeSpan::PerSecond + time->ticks;
    return TimeSpan{negative ? -ticks : ticks};
}

// An unsigned 64-bit value is read by its bits, so the largest one comes out as -1. Filler::Number
// casts it back without a range check, and the value survives the way there and back.
int64_t Whole(const ValueType& type, const void* value) {
    switch (type.kind) {
    case Kind::Bool: return As<bool>(value);
    case Kind::Int8: return As<int8_t>(value);
    case Kind::Int16: return As<int16_t>(value);
    case Kind::UInt8: return As<uint8_t>(value);
    case Kind::UInt16: return As<uint16_t>(value);
    case Kind::UInt32: return As<uint32_t>(value);
    case Kind::Int64:
    case Kind::UInt64:
    case Kind::Date:
    case Kind::Span: return As<int64_t>(value);
    default: return As<int32_t>(value);  // enumerations too
    }
}

// A record is zero when all its column fields are, however deep. A shared record is zero only as a
// null pointer: one that exists but holds nothing but zeros still counts as something.
bool IsZero(const ValueType& type, const void* value) {
    switch (type.kind) {
    case Kind::Float: return As<float>(value) == 0;
    case Kind::Double: return As<double>(value) == 0;
    case Kind::Text: return As<std::string>(value).empty();
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4:
    case Kind::Quat:
    case Kind::Color:
        for (size_t i = 0; i < type.size / sizeof(float); ++i)
            if (static_cast<const float*>(value)[i] != 0) return false;
        return true;
    case Kind::Guid: return As<Guid>(value) == Guid{};
    case Kind::Record:
        return std::all_of(type.record().fields.begin(), type.record().fields.end(),
                           [value](const Field& f) { return !f.column || IsZero(*f.type, f.At(value)); });
    case Kind::List:
    case Kind::Map:
    case Kind::Optional: return type.count(value) == 0;
    case Kind::Shared: return type.pointee(value) == nullptr;
    case Kind::Handle: return true;
    default: return Whole(type, value) == 0;
    }
}
// Narrower than IsZero: an empty list or text is zero, but it is not none and is still written as
// an empty value.
bool IsNone(const ValueType& type, const void* value) {
    return (type.kind == Kind::Shared || type.kind == Kind::Optional || type.kind == Kind::Handle) &&
           IsZero(type, value);
}

class Writer {
public:
    explicit Writer(const MappingRules& rules) : m_rules(rules) {}

    // The type name is added only where `declared` is another type than the record's own, or null
    // because the place declares none. A reader could not tell which class to make there.
    JsonValue Write(const TypeInfo& type, const void* record, const TypeInfo* declared) {
        // Records and lists share this count: a record with a list of records takes three levels.
        // Level 33 throws, which also ends a structure that would otherwise recurse without limit.
        if (++m_depth > DeepestNesting)
            throw DataError(type.name + " is nested deeper than " + std::to_string(DeepestNesting) + " levels");
        JsonValue map = JsonValue::Map();
        if (m_rules.typeNames && declared != &type) map.Append(std::string(TypeMember), type.name);
        // A record as the constructor makes it, for comparison only; without one, ZerosAsMade acts
        // like Zeros.
        const void* made = type.blank ? type.blank() : nullptr;
        for (const Field& f : type.fields) {
            if (!f.column || f.type->kind == Kind::Handle) continue;
            // Stands before the test for none, so a hidden member doesn't even show up as null.
            if (!m_rules.secrets && std::find(std::begin(Secrets), std::end(Secrets), f.name) != std::end(Secrets))
                continue;
            const void* value = f.At(record);
            // What holds nothing is decided by `nones` alone and never gets to the rule for zeros.
            if (IsNone(*f.type, value)) {
                if (m_rules.nones) map.Append(f.name, nullptr);
                continue;
            }
            // Reading leaves missing members as the constructor made them. If it sets a field to 5
            // and the record holds 0, ZerosAsMade has to write the 0, or the reader would end up
            // with 5.
            if (m_rules.leaveOut != MappingRules::Nothing && IsZero(*f.type, value) &&
                (m_rules.leaveOut == MappingRules::Zeros || !made || IsZero(*f.type, f.At(made)))) {
                continue;
            }
            // A pointer back to a record that is still being written would never end, so the
            // member is left out, whatever `nones` says.
            if (f.type->kind == Kind::Shared && IsOpen(f.type->pointee(value))) continue;
            map.Append(f.name, Write(*f.type, value));
        }
        --m_depth;
        return map;
    }

private:
    bool IsOpen(const Record* record) const { return std::find(m_open.begin(), m_open.end(), record) != m_open.end(); }

    JsonValue Write(const ValueType& type, const void* value) {
        switch (type.kind) {
        case Kind::Bool: return As<bool>(value);
        case Kind::Float: return As<float>(value);
        case Kind::Double: return As<double>(value);
        case Kind::Text: return As<std::string>(value);
        case Kind::Enum: {
            // A text that reads as a whole number is taken to mean that the value has no name; it
            // is written as a number then, not as digits in quotes.
            std::string name = EnumText(type.rows(), Whole(type, value));
            return ReadInt(name) ? JsonValue(As<int32_t>(value)) : JsonValue(name);
        }
        case Kind::Date: return As<DateTime>(value);
        case Kind::Span: return SpanText(As<TimeSpan>(value));
        case Kind::Int64:
        case Kind::UInt64: return Whole(type, value);
        case Kind::UInt32: return As<uint32_t>(value);
        case Kind::Vec2:
        case Kind::Vec3:
        case Kind::Vec4:
        case Kind::Quat:
        case Kind::Color: {
            JsonValue parts = JsonValue::Map();
            for (size_t i = 0; i < type.size / sizeof(float); ++i)
                parts.Append(Parts[i], static_cast<const float*>(value)[i]);
            return parts;
        }
        case Kind::Guid: return As<Guid>(value).Text();
        case Kind::Record: return Write(type.record(), value, &type.record());
        case Kind::Shared: {
            const Record* record = type.pointee(value);
            // Reached for items of lists and maps, where a record that is still open becomes null
            // instead of being left out.
            if (!record || IsOpen(record)) return nullptr;
            // Open only until its own members are written. The same record in two neighbouring
            // fields is therefore written in full twice; only a way back into itself is cut.
            m_open.push_back(record);
            // The record's own class decides which fields are written, not the declared one, so
            // members of a derived class are kept.
            JsonValue written = Write(OwnType(*record), record, type.record ? &type.record() : nullptr);
            m_open.pop_back();
            return written;
        }
        case Kind::Optional:
            return type.count(value) ? Write(*type.item(), type.at(const_cast<void*>(value), 0)) : JsonValue();
        case Kind::List:
        case Kind::Map: {
            if (++m_depth > DeepestNesting)
                throw DataError("Lists are nested deeper than " + std::to_string(DeepestNesting) + " levels");
            JsonValue all = type.kind == Kind::Map ? JsonValue::Map() : JsonValue::List();
            size_t count = type.count(value);
            for (size_t i = 0; i < count; ++i) {
                JsonValue item = Write(*type.item(), type.at(const_cast<void*>(value), i));
                // FillItem refuses a null in such a place, so with noneItems off the error comes
                // at writing, before a document exists that can't be read back.
                if (item.IsNone() && type.item()->kind == Kind::Shared && !m_rules.noneItems)
                    throw DataError("A list or map of records holds none");
                if (type.kind == Kind::Map) {
                    // Names in a document are texts, so a key takes the form of its text: 7
                    // becomes "7", and AppendKey turns it back through the same rules as for
                    // values.
                    all.Append(Write(*type.key(), type.keyAt(value, i)).Text(), std::move(item));
                } else {
                    all.Add(std::move(item));
                }
            }
            --m_depth;
            return all;
        }
        case Kind::Handle: return nullptr;
        default: return static_cast<int32_t>(Whole(type, value));
        }
    }

    // Only a reference: the rules must outlive the Writer, as they do within ToValue.
    const MappingRules& m_rules;
    std::vector<const Record*> m_open;  // that are being written
    int m_depth = 0;
};

class Filler {
public:
    // Members come in the order of the document, and those without a described column are passed
    // over. A null leaves the field as it was, just like a missing member. After a throw, the
    // fields before the bad one are already changed.
    void Fill(const TypeInfo& type, void* record, const JsonValue& from) {
        if (!from.IsMap()) Fail("a record is expected");
        // Set only after the test above, so that a value that is no map is reported under the
        // outer record and the field that holds it.
        auto outer = std::exchange(m_type, &type);
        for (const JsonValue& m : from.Items()) {
            const Field* field = type.FieldNamed(m.Name());
            if (!field || !field->column || m.IsNone()) continue;
            auto before = std::exchange(m_field, field);
            Fill(*field->type, field->At(record), m);
            m_field = before;
        }
        m_type = outer;
    }

private:
    // Before the first record is entered there is no type to name, and the message is the bare
    // reason.
    [[noreturn]] void Fail(const std::string& why) const {
        throw DataError((m_type ? m_type->name + (m_field ? "." + m_field->name : "") + ": " : "") + why);
    }

    template<class T> void Number(void* to, const JsonValue& from) const {
        using Limits = std::numeric_limits<T>;
        int64_t whole = 0;
        switch (from.GetKind()) {
        case JsonValue::Kind::Flag:
        case JsonValue::Kind::Int:
        case JsonValue::Kind::Long: whole = from.Int(); break;
        case JsonValue::Kind::Single:
        case JsonValue::Kind::Number: {
            // Rounds to the nearest, halves to the even number in the usual rounding mode: 2.5
            // gives 2 and 3.5 gives 4. JsonValue::Int alone would cut them.
            double number = std::nearbyint(from.Number());
            // The bound lies just below 2^63, so the cast that follows is defined. The test is
            // negated so that NaN, for which every comparison is false, fails as well.
            if (!(std::fabs(number) < 9.2e18)) Fail(from.Text() + " is out of range");
            whole = static_cast<int64_t>(number);
            break;
        }
        case JsonValue::Kind::Text: {
            auto read = ReadInt(from.Text());
            if (!read) Fail(JsonText(from.Text()) + " is no whole number");
            whole = *read;
            break;
        }
        default: Fail("a number is expected");
        }
        // Narrow types only: as int64_t the upper limit of uint64_t would turn into -1 and refuse
        // nearly everything. For int8_t, 300 fails here instead of being cut to 44.
        if constexpr (sizeof(T) < 8) {
            if (whole < static_cast<int64_t>(Limits::min()) || whole > static_cast<int64_t>(Limits::max()))
                Fail(std::to_string(whole) + " is out of range");
        }
        *static_cast<T*>(to) = static_cast<T>(whole);
    }
    double Real(const JsonValue& from) const {
        // JsonValue::Number never fails but answers its fallback, so a wrong kind has to be
        // refused first or it would silently read as 0.
        if (from.IsList() || from.IsMap() || from.IsNone() || from.GetKind() == JsonValue::Kind::Date)
            Fail("a number is expected");
        if (from.GetKind() == JsonValue::Kind::Text && !ReadFloat(from.Text()))
            Fail(JsonText(from.Text()) + " is no number");
        return from.Number();
    }
    // Names in any letter case, joined or not; numbers.
    int32_t Enumeration(const ValueType& type, const JsonValue& from) const {
        if (from.GetKind() != JsonValue::Kind::Text) {
            int32_t value = 0;
            Number<int32_t>(&value, from);
            return value;
        }
        std::string text = from.Text();
        int64_t value = 0;
        // Joined names are combined bit by bit: two names that stand for 1 and 4 give 5. One
        // unknown part refuses the whole text.
        for (std::string_view name : Split(text, ',')) {
            name = Trim(name);
            auto known = EnumValue(type.rows(), name, false);
            if (!known) known = EnumValue(type.rows(), name, true);
            if (!known) known = ReadInt(name);
            if (!known) Fail("there is no value " + JsonText(name));
            value |= *known;
        }
        return static_cast<int32_t>(value);
    }

    void Fill(const ValueType& type, void* to, const JsonValue& from) {
        switch (type.kind) {
        case Kind::Bool:
            if (from.GetKind() == JsonValue::Kind::Text && !SameIgnoringCase(from.Text(), "true") &&
                !SameIgnoringCase(from.Text(), "false"))
                Fail(JsonText(from.Text()) + " is neither true nor false");
            if (from.IsList() || from.IsMap() || from.GetKind() == JsonValue::Kind::Date)
                Fail("true or false is expected");
            *static_cast<bool*>(to) = from.Flag();
            break;
        case Kind::Int8: Number<int8_t>(to, from); break;
        case Kind::Int16: Number<int16_t>(to, from); break;
        case Kind::Int32: Number<int32_t>(to, from); break;
        case Kind::Int64: Number<int64_t>(to, from); break;
        case Kind::UInt8: Number<uint8_t>(to, from); break;
        case Kind::UInt16: Number<uint16_t>(to, from); break;
        case Kind::UInt32: Number<uint32_t>(to, from); break;
        case Kind::UInt64: Number<uint64_t>(to, from); break;
        case Kind::Float: *static_cast<float*>(to) = static_cast<float>(Real(from)); break;
        case Kind::Double: *static_cast<double*>(to) = Real(from); break;
        case Kind::Text:
            if (from.IsList() || from.IsMap()) Fail("a text is expected");
            *static_cast<std::string*>(to) = from.Text();
            break;
        // Written as four bytes, the same width that Whole reads, so a described enumeration needs
        // an underlying type of that size.
        case Kind::Enum: *static_cast<int32_t*>(to) = Enumeration(type, from); break;
        case Kind::Date: {
            bool good = from.GetKind() == JsonValue::Kind::Date ||
                        (from.GetKind() == JsonValue::Kind::Text && DateTime::Parse(from.Text()));
            if (!good) Fail("a date is expected");
            *static_cast<DateTime*>(to) = from.Date();
            break;
        }
        case Kind::Span: {
            auto span = from.GetKind() == JsonValue::Kind::Text ? ReadSpan(from.Text()) : std::nullopt;
            if (!span) Fail("a span of time is expected");
            *static_cast<TimeSpan*>(to) = *span;
            break;
        }
        case Kind::Vec2:
        case Kind::Vec3:
        case Kind::Vec4:
        case Kind::Quat:
        case Kind::Color:
            if (!from.IsMap()) Fail("X and Y are expected");
            // Parts that the map doesn't name keep their value, and other names are ignored; a
            // part given as null is an error in Real.
            for (const JsonValue& m : from.Items())
                for (size_t i = 0; i < type.size / sizeof(float); ++i)
                    if (SameIgnoringCase(m.Name(), Parts[i])) static_cast<float*>(to)[i] = static_cast<float>(Real(m));
            break;
        case Kind::Guid: {
            auto guid = Guid::Parse(from.Text());
            if (!guid) Fail("an identifier is expected");
            *static_cast<Guid*>(to) = *guid;
            break;
        }
        case Kind::Record: Fill(type.record(), to, from); break;
        case Kind::Shared: FillShared(type, to, from); break;
        case Kind::Optional: Fill(*type.item(), type.append(to, nullptr), from); break;
        case Kind::List:
            if (!from.IsList()) Fail("a list is expected");
            // A list in the document replaces what the constructor put there; without this its
            // items would come after the old ones.
            type.clear(to);
            for (const JsonValue& item : from.Items()) FillItem(*type.item(), type.append(to, nullptr), item);
            break;
        case Kind::Map:
            if (!from.IsMap()) Fail("a map is expected");
            type.clear(to);
            for (const JsonValue& m : from.Items()) FillItem(*type.item(), AppendKey(type, to, m.Name()), m);
            break;
        case Kind::Handle: break;
        }
    }

    // A null in the place of a record is refused, so that no reader has to test the items of a list or map.
    void FillItem(const ValueType& type, void* to, const JsonValue& from) {
        // A null for any other kind of item is passed over, but its place stays: [1, null, 3]
        // still gives three items.
        if (!from.IsNone() || type.kind == Kind::Shared) Fill(type, to, from);
    }

    void* AppendKey(const ValueType& type, void* map, const std::string& name) {
        const ValueType& key = *type.key();
        // A text can't be built in the raw bytes below, so the name itself is handed over.
        if (key.kind == Kind::Text) return type.append(map, &name);
        // Relies on the order of the kinds: those from Record on are no plain values and have no
        // form as a name.
        if (key.kind >= Kind::Record) Fail("its keys can't be read");
        alignas(16) std::byte room[sizeof(Guid)] = {};  // plain values, the largest is an identifier
        Fill(key, room, JsonValue(name));
        return type.append(map, room);
    }

    void FillShared(const ValueType& type, void* to, const JsonValue& from) {
        if (!from.IsMap()) Fail("a record is expected");
        const TypeInfo* wanted = type.record ? &type.record() : nullptr;
        auto members = from.Items();
        // A name in the document overrides the declared type; whether that class fits the place is
        // tested by `point` below.
        if (!members.empty() && members[0].Name() == TypeMember) {
            std::string name = members[0].Text();
            wanted = FindType(name);
            if (!wanted) Fail("there is no type " + JsonText(name));
        }
        if (!wanted) Fail("a record without a type name");
        Record* made = type.pointee(to);  // what the constructor made is filled
        // An existing record is kept only if its class is exactly the wanted one. Where the
        // constructor made a derived record and the document names no type, a fresh one of the
        // declared type takes its place.
        if (!made || TypeOf(*made) != wanted) {
            auto fresh = wanted->make ? wanted->make() : nullptr;
            if (!fresh || !type.point(to, fresh)) Fail(wanted->name + " can't stand here");
            made = fresh.get();
        }
        // The record already stands in its place while it is filled, so an error further down
        // leaves it there half filled.
        Fill(*wanted, made, from);
    }

    const TypeInfo* m_type = nullptr;
    const Field* m_field = nullptr;
};

}  // namespace

// Looks up the class that the object really has, which may be derived from the one that the
// reference names.
const TypeInfo& OwnType(const Record& record) {
    const TypeInfo* type = TypeOf(record);
    if (!type) throw DataError(std::string(typeid(record).name()) + " is not described");
    return *type;
}

// The type is passed as its own declared type, so the outermost record carries no type name; the
// caller has to know what it reads.
JsonValue ToValue(const TypeInfo& type, const void* record, const MappingRules& rules) {
    return Writer(rules).Write(type, record, &type);
}
void FromValue(const TypeInfo& type, void* record, const JsonValue& from) { Filler().Fill(type, record, from); }

}  // namespace engine
