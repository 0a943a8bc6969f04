/*
 * Holds the registry of described types and the work done on their tables: finding types, reading
 * and writing enum names, copying, comparing and dumping records. Register fills the registry with
 * functions that yield a table, and lookups call them. Copying and comparing walk a record's
 * fields and go down by kind through CopyDeep and SameDeep, which call back into CopyRecord and
 * SameFields for nested records. One map of finished copies goes along with a whole copy, so
 * objects that were shared in the source are shared in the copy too.
 */
#include "engine/reflect/Reflect.h"

#include <cxxabi.h>

#include <cctype>
#include <cstdlib>
#include <functional>
#include <map>
#include <typeindex>
#include <unordered_map>

#include "engine/base/Hash.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/reflect/Describe.h"

namespace engine {

// Reads the text of an enum's member list. Values count up from the last one, so "A, B = 5, C, D =
// A" gives 0, 5, 6 and 0.
std::vector<EnumRow> ReadEnum(const char* list) {
    std::vector<EnumRow> rows;
    int64_t next = 0;
    for (std::string_view part : Split(list, ',')) {
        size_t equals = part.find('=');
        std::string_view name = Trim(part.substr(0, equals));
        // A comma after the last member leaves an empty part, which is no member.
        if (name.empty()) continue;
        if (equals != std::string_view::npos) {
            std::string value(Trim(part.substr(equals + 1)));
            char* end = nullptr;
            next = std::strtoll(value.c_str(), &end, 10);
            // strtoll stops at the first character that is no digit, so anything left over means
            // the value wasn't a plain decimal number.
            if (*end) {  // the name of an earlier member
                for (const EnumRow& row : rows)
                    if (row.name == value) next = row.value;
            }
        }
        rows.push_back({std::string(name), next++});
    }
    return rows;
}

// Tries an exact row first, then a sum of flags, then falls back to the number. With A = 1, B = 2
// and C = 4, the value 6 gives "B, C", while 9 leaves 8 uncovered and gives "9".
std::string EnumText(const std::vector<EnumRow>& rows, int64_t value) {
    // Most lists are numbered from 0 without gaps.
    if (value >= 0 && static_cast<size_t>(value) < rows.size() && rows[static_cast<size_t>(value)].value == value) {
        // Neighbouring rows may share a value; stepping back picks the first of them, as the
        // search below would.
        size_t at = static_cast<size_t>(value);
        while (at > 0 && rows[at - 1].value == value) --at;
        return rows[at].name;
    }
    for (const EnumRow& row : rows)
        if (row.value == value) return row.name;
    std::string joined;
    int64_t left = value;
    // Goes backwards and puts each name in front, so the names end up in the order of the list.
    // Only rows with a single bit set take part; a negative value skips the loop and comes out as
    // a number.
    for (auto row = rows.rbegin(); row != rows.rend() && left > 0; ++row)
        if (row->value > 0 && (row->value & (row->value - 1)) == 0 && (left & row->value)) {
            left &= ~row->value;
            joined = joined.empty() ? row->name : row->name + ", " + joined;
        }
    // The test for an empty text covers 0 without a row of its own, which becomes "0" and not an
    // empty name.
    return left == 0 && !joined.empty() ? joined : std::to_string(value);
}

// The first matching row wins. Joined flags such as "B, C" from EnumText aren't taken apart here.
std::optional<int64_t> EnumValue(const std::vector<EnumRow>& rows, std::string_view name, bool anyCase) {
    for (const EnumRow& row : rows)
        if (anyCase ? SameIgnoringCase(row.name, name) : row.name == name) return row.value;
    return std::nullopt;
}

// Ascending, with members of equal value given once.
std::vector<int64_t> EnumValues(const std::vector<EnumRow>& rows) {
    std::vector<int64_t> values;
    for (const EnumRow& row : rows) values.push_back(row.value);
    std::sort(values.begin(), values.end());
    values.erase(std::unique(values.begin(), values.end()), values.end());
    return values;
}

const Field* TypeInfo::FieldNamed(std::string_view wanted) const {
    for (const Field& f : fields)
        if (f.name == wanted) return &f;
    return nullptr;
}
// Searches from the back: StartType puts the base's methods first, so a method that the type lists
// again under the same name is found before the base's.
const Method* TypeInfo::MethodNamed(std::string_view wanted) const {
    for (auto m = methods.rbegin(); m != methods.rend(); ++m)
        if (m->name == wanted) return &*m;
    return nullptr;
}
// Compares addresses, which needs a single table for each type. A type is also itself.
bool TypeInfo::Is(const TypeInfo& other) const {
    for (const TypeInfo* t = this; t; t = t->base)
        if (t == &other) return true;
    return false;
}

namespace {
// Stores functions, not tables, so registering a type doesn't build its table. std::less<> lets a
// string_view be looked up without making a string.
struct Registry {
    std::map<std::string, const TypeInfo& (*)(), std::less<>> byName;
    std::unordered_map<std::type_index, const TypeInfo& (*)()> byType;
};
Registry& TheRegistry() {  // filled while the program starts, never changed afterwards
    // A static inside the function is ready for whichever source registers first, whatever the
    // order in which the sources are initialised.
    static Registry registry;
    return registry;
}
}  // namespace

// Gives names with dots, such as engine.BoxCollider for engine::BoxCollider. If the name can't be
// demangled, the raw one is used.
std::string FullName(const std::type_info& type) {
    int status = 0;
    char* plain = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = status == 0 ? plain : type.name();
    // __cxa_demangle allocates with malloc; on failure the pointer is null, which free accepts.
    std::free(plain);
    return Replace(name, "::", ".");
}

bool detail::Register(const std::type_info& type, const TypeInfo& (*info)()) {
    // emplace keeps the first entry if a name comes twice.
    TheRegistry().byName.emplace(FullName(type), info);
    TheRegistry().byType.emplace(type, info);
    return true;
}

const TypeInfo* FindType(std::string_view fullName) {
    auto found = TheRegistry().byName.find(fullName);
    return found == TheRegistry().byName.end() ? nullptr : &found->second();
}
// typeid sees the object's real class, not the one of the reference. A class that isn't registered
// gives null, even if its base is.
const TypeInfo* TypeOf(const Record& record) {
    auto found = TheRegistry().byType.find(typeid(record));
    return found == TheRegistry().byType.end() ? nullptr : &found->second();
}
const TypeInfo* TypeOfObject(const Tracked& object) {
    auto found = TheRegistry().byType.find(typeid(object));
    return found == TheRegistry().byType.end() ? nullptr : &found->second();
}
// In the order of their names; each table that doesn't exist yet is built on the way.
std::vector<const TypeInfo*> AllTypes() {
    std::vector<const TypeInfo*> all;
    for (const auto& [name, info] : TheRegistry().byName) all.push_back(&info());
    return all;
}

void detail::StartType(TypeInfo& info, const std::type_info& type, size_t size, const TypeInfo* base) {
    info.name = FullName(type);
    info.type = &type;
    info.size = size;
    info.base = base;
    if (base) {
        // The base's offsets are taken over unchanged, so the base must lie at the very start of
        // the derived type.
        info.fields = base->fields;
        info.methods = base->methods;
    }
}

void detail::FieldCollector::Add(const char* names, const void* const* addresses, const ValueType* const* types,
                                 size_t count) const {
    // The names are the member list as text, so part i belongs to address i.
    std::vector<std::string_view> parts = Split(names, ',');
    for (size_t i = 0; i < count; ++i) {
        auto offset = static_cast<size_t>(static_cast<const char*>(addresses[i]) - object);
        // A member that came in with the base's table may be listed again; same offset and same
        // type mean the same member. The type is needed because a record and its first member can
        // share an offset.
        bool known = std::any_of(info.fields.begin(), info.fields.end(),
                                 [&](const Field& f) { return f.offset == offset && f.type == types[i]; });
        if (!known) info.fields.push_back({std::string(Trim(parts[i])), offset, types[i], column});
    }
}
void detail::MethodCollector::Add(const char* name, std::function<void(void*, const MethodArgument&)> call) const {
    info.methods.push_back({name, std::move(call)});
}

void detail::FinishRecord(const TypeInfo& info, size_t align) {
    // Between members lies only what their alignment asks for, else one was forgotten.
    std::vector<const Field*> sorted;
    for (const Field& f : info.fields) sorted.push_back(&f);
    // Fields may be listed in another order than they have in memory, and the walk below needs
    // them by offset.
    std::sort(sorted.begin(), sorted.end(), [](const Field* a, const Field* b) { return a->offset < b->offset; });
    // Rounds up to a multiple: after a member that ends at 12, one with alignment 8 is expected at
    // (12 + 7) / 8 * 8 = 16. At 24 it would be reported.
    auto aligned = [](size_t offset, size_t to) { return (offset + to - 1) / to * to; };
    size_t end = sizeof(Record);
    for (const Field* f : sorted) {
        if (f->offset != aligned(end, f->type->align))
            LogError(info.name + ": a member before " + f->name + " is missing in its fields");
        end = f->offset + f->type->size;
    }
    if (info.size != aligned(end, align)) LogError(info.name + ": a member at the end is missing in its fields");
}

namespace {

using Copied = std::unordered_map<const Record*, std::shared_ptr<Record>>;

void CopyRecord(const TypeInfo& type, void* to, const void* from, Copied& copied);

// Whether plain assignment would share what must be copied. A record may hold lists of its own kind.
bool HoldsShared(const ValueType& type, std::vector<const TypeInfo*>& seen) {
    switch (type.kind) {
    case Kind::Shared: return true;
    case Kind::List:
    case Kind::Map:
    case Kind::Optional: return HoldsShared(*type.item(), seen);
    case Kind::Record: {
        const TypeInfo& record = type.record();
        // A record already visited adds nothing new: its first visit answers for it. This also
        // ends the search when a record contains lists of itself.
        if (std::find(seen.begin(), seen.end(), &record) != seen.end()) return false;
        seen.push_back(&record);
        return std::any_of(record.fields.begin(), record.fields.end(),
                           [&seen](const Field& f) { return HoldsShared(*f.type, seen); });
    }
    default: return false;
    }
}
bool HoldsShared(const ValueType& type) {
    // Relies on the order of Kind: the kinds before Record hold nothing else.
    if (type.kind < Kind::Record) return false;
    std::vector<const TypeInfo*> seen;
    return HoldsShared(type, seen);
}

// Copies a value so that no shared record is left in common, apart from those that can't be made
// anew. Handles are simply assigned and keep their target.
void CopyDeep(const ValueType& type, void* to, const void* from, Copied& copied) {
    if (!HoldsShared(type)) {
        type.copy(to, from);
        return;
    }
    if (type.kind == Kind::Record) {
        CopyRecord(type.record(), to, from, copied);
    } else if (type.kind == Kind::Shared) {
        const Record* source = type.pointee(from);
        if (!source) return;  // what the constructor made stays
        // References into an unordered_map stay valid when it grows, so this one survives later
        // insertions.
        auto& copy = copied[source];
        if (!copy) {
            const TypeInfo* own = TypeOf(*source);
            if (!own || !own->make) {
                // Without a way to make a new object, both sides share the old one.
                type.copy(to, from);
                return;
            }
            auto made = own->make();
            // Entered before its fields are copied: a record that leads back to itself then finds
            // this copy instead of starting another without end.
            copy = made;
            CopyRecord(*own, made.get(), source, copied);
            type.point(to, made);
            return;
        }
        type.point(to, copy);
    } else {
        type.clear(to);
        size_t count = type.count(from);
        for (size_t i = 0; i < count; ++i) {
            // Each item is filled before the next is appended, as a growing list may move its
            // items. Only maps pass a key.
            void* item = type.append(to, type.kind == Kind::Map ? type.keyAt(from, i) : nullptr);
            CopyDeep(*type.item(), item, type.at(const_cast<void*>(from), i), copied);
        }
    }
}

// Copies listed fields only; everything else in the target stays as it was.
void CopyRecord(const TypeInfo& type, void* to, const void* from, Copied& copied) {
    for (const Field& f : type.fields) CopyDeep(*f.type, f.At(to), f.At(from), copied);
}

bool SameDeep(const ValueType& type, const void* a, const void* b) {
    if (type.same) return type.same(a, b);
    switch (type.kind) {
    case Kind::Record: return SameFields(type.record(), a, b);
    case Kind::Shared: {
        const Record *x = type.pointee(a), *y = type.pointee(b);
        // Two empty pointers are equal, an empty one and a set one aren't.
        if (!x || !y) return x == y;
        // The same object is equal without a look inside. Two different ones need the same real
        // class, and it must be registered.
        return x == y || (typeid(*x) == typeid(*y) && TypeOf(*x) && SameFields(*TypeOf(*x), x, y));
    }
    case Kind::Handle: return type.target(a) == type.target(b);
    default: {
        size_t count = type.count(a);
        if (count != type.count(b)) return false;
        for (size_t i = 0; i < count; ++i) {
            // Entries are compared by position, so maps with equal entries in another order
            // differ. Keys must be of a kind that has `same`, which records and containers lack.
            if (type.kind == Kind::Map && !type.key()->same(type.keyAt(a, i), type.keyAt(b, i))) return false;
            if (!SameDeep(*type.item(), type.at(const_cast<void*>(a), i), type.at(const_cast<void*>(b), i)))
                return false;
        }
        return true;
    }
    }
}

std::string DumpValue(const ValueType& type, const void* value) {
    // The argument only picks the type to read; its value is ignored.
    auto as = [value]<class T>(T) { return *static_cast<const T*>(value); };
    switch (type.kind) {
    case Kind::Bool: return as(bool{}) ? "True" : "False";
    case Kind::Int8: return std::to_string(as(int8_t{}));
    case Kind::Int16: return std::to_string(as(int16_t{}));
    case Kind::Int32: return std::to_string(as(int32_t{}));
    case Kind::Int64: return std::to_string(as(int64_t{}));
    case Kind::UInt8: return std::to_string(as(uint8_t{}));
    case Kind::UInt16: return std::to_string(as(uint16_t{}));
    case Kind::UInt32: return std::to_string(as(uint32_t{}));
    case Kind::UInt64: return std::to_string(as(uint64_t{}));
    case Kind::Float: return ShortText(as(float{}));
    case Kind::Double: return ShortText(as(double{}));
    case Kind::Text: return *static_cast<const std::string*>(value);
    // Reads four bytes, so an enum shown here must have the size of an int32_t.
    case Kind::Enum: return EnumText(type.rows(), as(int32_t{}));
    case Kind::Date: return as(DateTime{}).ToIso();
    case Kind::Span: return ShortText(as(TimeSpan{}).TotalSeconds()) + " s";
    case Kind::Guid: return as(Guid{}).Text();
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4:
    case Kind::Quat:
    case Kind::Color: {
        std::string text = "(";
        // These types are read as a plain row of floats: 12 bytes give three parts.
        auto* parts = static_cast<const float*>(value);
        for (size_t i = 0; i < type.size / sizeof(float); ++i) text += (i ? ", " : "") + ShortText(parts[i]);
        return text + ")";
    }
    case Kind::Record: return type.record().name;
    case Kind::Shared: {
        const Record* record = type.pointee(value);
        const TypeInfo* own = record ? TypeOf(*record) : nullptr;
        return !record ? "none" : own ? own->name : "?";
    }
    case Kind::Handle: return type.target(value) ? "set" : "none";
    // Containers show only their count, such as [3], which keeps each of them on one line.
    default: return "[" + std::to_string(type.count(value)) + "]";
    }
}

}  // namespace

// The target must already be an object of this type. The source itself isn't entered in the map,
// so a pointer inside that leads back to it gets a separate copy.
void DeepCopyInto(const TypeInfo& type, void* to, const void* from) {
    Copied copied;
    CopyRecord(type, to, from, copied);
}

std::shared_ptr<Record> DeepCopyOf(const Record& from) {
    const TypeInfo* own = TypeOf(from);
    if (!own || !own->make) return nullptr;
    Copied copied;
    auto copy = own->make();
    // Enters the root as well, so pointers back to it lead to the new root. Null comes back if the
    // type is unknown or can't be made.
    copied[&from] = copy;
    CopyRecord(*own, copy.get(), &from, copied);
    return copy;
}

// Both sides must be of this type. One without fields counts as equal.
bool SameFields(const TypeInfo& type, const void* a, const void* b) {
    return std::all_of(type.fields.begin(), type.fields.end(),
                       [&](const Field& f) { return SameDeep(*f.type, f.At(a), f.At(b)); });
}

std::string Dump(const TypeInfo& type, const void* record) {
    std::string text;
    for (const Field& f : type.fields) text += f.name + " = " + DumpValue(*f.type, f.At(record)) + "\n";
    return text;
}

}  // namespace engine
