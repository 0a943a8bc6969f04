#pragma once
// One description per type, for everything that looks types up by name: tables, JSON, BSON, store, copies, templates.
//
//   struct pd_ClubInfo : Record { std::string name; int32_t logo{}; FIELDS(name, logo) };
//   struct pd_Club : pd_ClubInfo { int32_t member_count{}; FIELDS_AFTER(pd_ClubInfo, member_count) };
//   DESCRIBE(PacketData::pd_Club)                       // once, in the source beside the header
//   NAMED_ENUM(eDirection, None = 0, Left, Right)       // in a namespace or a class; values are decimal numbers
#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Tracked.h"

namespace engine {

struct Guid;
class TypeInfo;

// Base of the records that tables, messages and the store share.
struct Record {
    virtual ~Record() = default;
    Record() = default;
    Record(const Record&) = default;
    Record& operator=(const Record&) = default;
};

// ---- enumerations

struct EnumRow {
    std::string name;
    int64_t value;
};
std::vector<EnumRow> ReadEnum(const char* list);

template<class E> struct EnumKey { friend const std::vector<EnumRow>& RowsOf(EnumKey<E>); };
template<class E, class Names> struct EnumLink {
    friend const std::vector<EnumRow>& RowsOf(EnumKey<E>) {
        static const std::vector<EnumRow> rows = ReadEnum(Names::List());
        return rows;
    }
};
#define NAMED_ENUM(E, ...)                                                                                             \
    enum class E : int32_t { __VA_ARGS__ };                                                                            \
    struct E##_Names {                                                                                                 \
        static const char* List() { return #__VA_ARGS__; }                                                             \
    };                                                                                                                 \
    static_assert(sizeof(::engine::EnumLink<E, E##_Names>));

std::string EnumText(const std::vector<EnumRow>& rows, int64_t value);
std::optional<int64_t> EnumValue(const std::vector<EnumRow>& rows, std::string_view name, bool anyCase);
std::vector<int64_t> EnumValues(const std::vector<EnumRow>& rows);

// The first declared name of a value, digits when there is none, bit sets joined by ", ".
template<class E> std::string NameOf(E value) { return EnumText(RowsOf(EnumKey<E>{}), static_cast<int64_t>(value)); }
template<class E> std::optional<E> ValueOf(std::string_view name, bool anyCase = false) {
    auto value = EnumValue(RowsOf(EnumKey<E>{}), name, anyCase);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}
template<class E> std::span<const E> ValuesOf() {  // each value once, rising
    static const std::vector<E> values = [] {
        std::vector<E> all;
        for (int64_t v : EnumValues(RowsOf(EnumKey<E>{}))) all.push_back(static_cast<E>(v));
        return all;
    }();
    return values;
}

// ---- fields

enum class Kind {
    Bool,
    Int8,
    Int16,
    Int32,
    Int64,
    UInt8,
    UInt16,
    UInt32,
    UInt64,
    Float,
    Double,
    Text,
    Enum,
    Date,
    Span,
    Vec2,
    Vec3,
    Vec4,
    Quat,
    Color,
    Guid,
    Record,    // by value: record()
    List,      // item
    Map,       // key, item
    Optional,  // item
    Shared,    // shared_ptr to a record: record(), or any record derived from it
    Handle     // Ref to an object or component
};

// How values of one C++ type are read and written without knowing it.
struct ValueType {
    Kind kind;
    size_t size, align;
    const std::vector<EnumRow>& (*rows)() = nullptr;       // Enum
    const TypeInfo& (*record)() = nullptr;                 // Record, Shared
    const ValueType* (*key)() = nullptr;                   // Map
    const ValueType* (*item)() = nullptr;                  // List, Map, Optional
    void (*copy)(void* to, const void* from) = nullptr;    // assignment
    bool (*same)(const void* a, const void* b) = nullptr;  // plain kinds only
    size_t (*count)(const void* value) = nullptr;          // List, Map; Optional: 0 or 1
    void* (*at)(void* value, size_t index) = nullptr;      // the item; Map: its value
    const void* (*keyAt)(const void* value, size_t index) = nullptr;
    void (*clear)(void* value) = nullptr;
    void* (*append)(void* value, const void* key) = nullptr;           // a new item at the end; Map: under that key
    Record* (*pointee)(const void* value) = nullptr;                   // Shared: none or the record
    bool (*point)(void* value, std::shared_ptr<Record> to) = nullptr;  // Shared: false for a record of another type
    std::shared_ptr<Record> (*hold)(const void* value) = nullptr;      // Shared: the pointer itself
    Tracked* (*target)(const void* value) = nullptr;                   // Handle
    bool (*aim)(void* value, Tracked* to) = nullptr;                   // Handle: false for an object of another type
    const std::type_info* type = nullptr;                              // typeid of the C++ type: names it in messages
};
template<class T> const ValueType* ValueTypeOf();

struct Field {
    std::string name;
    size_t offset;
    const ValueType* type;
    bool column;  // false: copied and dumped, but no table column, not sent
    void* At(void* record) const { return static_cast<char*>(record) + offset; }
    const void* At(const void* record) const { return static_cast<const char*>(record) + offset; }
};

// What a handler named in content passes on.
struct MethodArgument {
    std::string text;
    double number = 0;
    Tracked* object = nullptr;
};
struct Method {
    std::string name;
    std::function<void(void* self, const MethodArgument& argument)> call;
};

class TypeInfo {
public:
    std::string name;  // with namespaces, joined by "."
    const TypeInfo* base = nullptr;
    std::vector<Field> fields;    // the base's first
    std::vector<Method> methods;  // the base's first
    size_t size = 0;
    const std::type_info* type = nullptr;
    std::shared_ptr<Record> (*make)() = nullptr;   // records
    const void* (*blank)() = nullptr;              // records: one as the constructor makes it
    void* (*attach)(void* sceneObject) = nullptr;  // components
    void* (*toSelf)(Tracked* object) = nullptr;    // components: from the common base to the type itself

    const Field* FieldNamed(std::string_view field) const;
    const Method* MethodNamed(std::string_view method) const;
    bool Is(const TypeInfo& other) const;  // this type or one derived from it
};

template<class T> const TypeInfo& TypeOf() { return T::Description_(); }
const TypeInfo* FindType(std::string_view fullName);
std::string FullName(const std::type_info& type);     // with namespaces, joined by "."
const TypeInfo* TypeOf(const Record& record);         // of the record's own class; none when undescribed
const TypeInfo* TypeOfObject(const Tracked& object);  // of its own class; none when undescribed
std::vector<const TypeInfo*> AllTypes();              // by name

// A copy in which shared references stay shared and cycles stay cycles.
void DeepCopyInto(const TypeInfo& type, void* to, const void* from);
std::shared_ptr<Record> DeepCopyOf(const Record& from);  // of its own class; none when undescribed
template<class T> T DeepCopy(const T& from) {
    T copy;
    DeepCopyInto(TypeOf<T>(), &copy, &from);
    return copy;
}
template<class T> std::shared_ptr<T> DeepCopy(const std::shared_ptr<T>& from) {
    return from ? std::dynamic_pointer_cast<T>(DeepCopyOf(*from)) : nullptr;
}
bool SameFields(const TypeInfo& type, const void* a, const void* b);  // follows shared records
std::string Dump(const TypeInfo& type, const void* record);           // one line a field
template<class T> bool SameFields(const T& a, const T& b) { return SameFields(TypeOf<T>(), &a, &b); }

// The type's table only takes addresses of members, of an object that needn't exist.
#define ADDRESSES_ONLY_ [[clang::no_sanitize("vptr")]]
// Lives in the class: lists its own members, after those of its base. A record must list all of them, unless it also
// says `using Unlisted_ = void;`.
#define FIELDS(...)                                                                                                    \
    using FieldsBase_ = void;                                                                                          \
    FIELDS_BODY_(__VA_ARGS__)
#define FIELDS_AFTER(Base, ...)                                                                                        \
    using FieldsBase_ = Base;                                                                                          \
    FIELDS_BODY_(__VA_ARGS__)
#define FIELDS_BODY_(...)                                                                                              \
    static const ::engine::TypeInfo& Description_();                                                                   \
    template<class V_> ADDRESSES_ONLY_ void Fields(V_&& visit_) { visit_(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__); }
// Members that are copied and dumped, but are no table columns and are not sent.
#define MORE_FIELDS(...)                                                                                               \
    template<class V_> ADDRESSES_ONLY_ void MoreFields_(V_&& visit_) {                                                 \
        visit_(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__);                                                               \
    }

// Methods that content may call by name: they take nothing, or one text, number, enumeration value, flag or object.
#define METHODS(...)                                                                                                   \
    using MethodsBase_ = void;                                                                                         \
    METHODS_BODY_(__VA_ARGS__)
#define METHODS_AFTER(Base, ...)                                                                                       \
    using MethodsBase_ = Base;                                                                                         \
    METHODS_BODY_(__VA_ARGS__)
#define METHODS_BODY_(...)                                                                                             \
    template<class V_> void Methods_(V_&& visit_) {                                                                    \
        using Self_ = std::remove_reference_t<decltype(*this)>;                                                        \
        EACH_(METHOD_, __VA_ARGS__)                                                                                    \
    }
#define METHOD_(f) visit_.template operator()<Self_>(#f, &Self_::f);
#define EACH_(m, ...) __VA_OPT__(EXPAND_(EACH_STEP_(m, __VA_ARGS__)))
#define EACH_STEP_(m, first, ...) m(first) __VA_OPT__(EACH_AGAIN_ PAREN_(m, __VA_ARGS__))
#define EACH_AGAIN_() EACH_STEP_
#define PAREN_ ()
#define EXPAND_(...) EXPAND1_(EXPAND1_(EXPAND1_(EXPAND1_(__VA_ARGS__))))
#define EXPAND1_(...) EXPAND2_(EXPAND2_(EXPAND2_(EXPAND2_(__VA_ARGS__))))
#define EXPAND2_(...) EXPAND3_(EXPAND3_(EXPAND3_(EXPAND3_(__VA_ARGS__))))
#define EXPAND3_(...) __VA_ARGS__

// Defines the type's table and registers the type by its full name. Needs engine/reflect/Describe.h.
#define DESCRIBE(T)                                                                                                    \
    const ::engine::TypeInfo& T::Description_() {                                                                      \
        static const ::engine::TypeInfo info = ::engine::detail::Build<T>();                                           \
        return info;                                                                                                   \
    }                                                                                                                  \
    [[maybe_unused]] static const bool DESCRIBE_NAME_(described_, __COUNTER__) =                                       \
        ::engine::detail::Register(typeid(T), &T::Description_);
#define DESCRIBE_NAME_(a, b) DESCRIBE_NAME2_(a, b)
#define DESCRIBE_NAME2_(a, b) a##b

namespace detail {
bool Register(const std::type_info& type, const TypeInfo& (*info)());
}

}  // namespace engine
