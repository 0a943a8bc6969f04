/*
 * Turns a type's own list of members into a table that other code can use without knowing the
 * type. Build lays T over raw memory, hands FieldCollector and MethodCollector to T's listing
 * functions and gets back names, offsets and callable methods. Each member's type is described by
 * one ValueType, which MakeValueType fills with small functions that work on void pointers. Item
 * and record tables are reached through functions and not through finished results, so a record
 * can hold lists of its own kind or pointers to it.
 */
#pragma once
// Builds type tables from FIELDS. Only for sources with DESCRIBE lines: it costs compile time for each member.
#include <functional>
#include <new>

#include "engine/base/Hash.h"
#include "engine/reflect/Reflect.h"

namespace engine {

namespace detail {

template<class T> struct IsList : std::false_type {};
template<class T> struct IsList<std::vector<T>> : std::true_type { using Item = T; };
template<class T> struct IsMap : std::false_type {};
template<class K, class V> struct IsMap<OrderedMap<K, V>> : std::true_type {
    using Key = K;
    using Item = V;
};
template<class T> struct IsOptional : std::false_type {};
template<class T> struct IsOptional<std::optional<T>> : std::true_type { using Item = T; };
template<class T> struct IsShared : std::false_type {};
template<class T> struct IsShared<std::shared_ptr<T>> : std::true_type { using Item = T; };
template<class T> struct IsRef : std::false_type {};
template<class T> struct IsRef<Ref<T>> : std::true_type { using Item = T; };

// What matches no test counts as a Record, so a new plain type needs its own line here; without
// one, MakeValueType would ask for a type table of it.
template<class T> constexpr Kind PlainKind() {
    // Has to come before the integer test: bool is an integral type of one byte without a sign and
    // would end as UInt8.
    if constexpr (std::is_same_v<T, bool>) return Kind::Bool;
    else if constexpr (std::is_same_v<T, float>) return Kind::Float;
    else if constexpr (std::is_same_v<T, double>) return Kind::Double;
    else if constexpr (std::is_same_v<T, std::string>) return Kind::Text;
    else if constexpr (std::is_same_v<T, DateTime>) return Kind::Date;
    else if constexpr (std::is_same_v<T, TimeSpan>) return Kind::Span;
    else if constexpr (std::is_same_v<T, Vec2>) return Kind::Vec2;
    else if constexpr (std::is_same_v<T, Vec3>) return Kind::Vec3;
    else if constexpr (std::is_same_v<T, Vec4>) return Kind::Vec4;
    else if constexpr (std::is_same_v<T, Quat>) return Kind::Quat;
    else if constexpr (std::is_same_v<T, Color>) return Kind::Color;
    else if constexpr (std::is_same_v<T, Guid>) return Kind::Guid;
    else if constexpr (std::is_enum_v<T>) return Kind::Enum;
    else if constexpr (std::is_integral_v<T>) {
        // Size and sign decide, not the type's name: uint16_t has 2 bytes and no sign, which gives
        // UInt16.
        constexpr bool sign = std::is_signed_v<T>;
        if constexpr (sizeof(T) == 1) return sign ? Kind::Int8 : Kind::UInt8;
        else if constexpr (sizeof(T) == 2) return sign ? Kind::Int16 : Kind::UInt16;
        else if constexpr (sizeof(T) == 4) return sign ? Kind::Int32 : Kind::UInt32;
        else return sign ? Kind::Int64 : Kind::UInt64;
    } else return Kind::Record;
}

// Assigns and doesn't construct, so both pointers must lead to live objects of exactly type T.
template<class T> void CopyValue(void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }
template<class T> bool SameValue(const void* a, const void* b) {
    return *static_cast<const T*>(a) == *static_cast<const T*>(b);
}

// Sets just the functions that fit the kind; the others stay as `v{}` left them. SameDeep relies
// on this when it tests whether `same` is there.
template<class T> ValueType MakeValueType() {
    ValueType v{};
    v.size = sizeof(T);
    v.align = alignof(T);
    v.type = &typeid(T);
    v.copy = &CopyValue<T>;
    if constexpr (IsList<T>::value) {
        using Item = typename IsList<T>::Item;
        // std::vector<bool> packs its items into bits, so `at` couldn't return the address of one.
        static_assert(!std::is_same_v<Item, bool>, "lists of flags hold uint8_t");
        v.kind = Kind::List;
        // The function's address is stored, not its result. Calling it here would enter the same
        // static again for a type that contains itself.
        v.item = &ValueTypeOf<Item>;
        v.count = [](const void* p) { return static_cast<const T*>(p)->size(); };
        v.at = [](void* p, size_t i) -> void* { return &(*static_cast<T*>(p))[i]; };
        v.clear = [](void* p) { static_cast<T*>(p)->clear(); };
        // The returned address holds until the next append, which may move the items, so an item
        // is filled before another is added.
        v.append = [](void* p, const void*) -> void* { return &static_cast<T*>(p)->emplace_back(); };
    } else if constexpr (IsMap<T>::value) {
        using K = typename IsMap<T>::Key;
        v.kind = Kind::Map;
        v.key = &ValueTypeOf<K>;
        v.item = &ValueTypeOf<typename IsMap<T>::Item>;
        v.count = [](const void* p) { return static_cast<const T*>(p)->Size(); };
        v.at = [](void* p, size_t i) -> void* {
            return &(static_cast<T*>(p)->begin() + static_cast<std::ptrdiff_t>(i))->second;
        };
        v.keyAt = [](const void* p, size_t i) -> const void* { return &static_cast<const T*>(p)->At(i).first; };
        v.clear = [](void* p) { static_cast<T*>(p)->Clear(); };
        // Here the key is needed and must point to a K; the lists and optionals ignore theirs.
        v.append = [](void* p, const void* key) -> void* {
            return &(*static_cast<T*>(p))[*static_cast<const K*>(key)];
        };
    } else if constexpr (IsOptional<T>::value) {
        v.kind = Kind::Optional;
        v.item = &ValueTypeOf<typename IsOptional<T>::Item>;
        // An optional counts as a list of 0 or 1 items, so loops over count and at need no case of
        // their own for it.
        v.count = [](const void* p) -> size_t { return static_cast<const T*>(p)->has_value(); };
        v.at = [](void* p, size_t) -> void* { return &**static_cast<T*>(p); };
        v.clear = [](void* p) { static_cast<T*>(p)->reset(); };
        v.append = [](void* p, const void*) -> void* { return &static_cast<T*>(p)->emplace(); };
    } else if constexpr (IsShared<T>::value) {
        using R = typename IsShared<T>::Item;
        v.kind = Kind::Shared;
        // A pointer to plain Record gets no record function; what it holds must be asked for its
        // own type, as CopyDeep does with TypeOf.
        if constexpr (!std::is_same_v<R, Record>) v.record = &TypeOf<R>;
        v.pointee = [](const void* p) -> Record* { return static_cast<const T*>(p)->get(); };
        v.hold = [](const void* p) -> std::shared_ptr<Record> { return *static_cast<const T*>(p); };
        // Null empties the pointer and succeeds. An object that is no R returns false and leaves
        // the old pointer in place.
        v.point = [](void* p, std::shared_ptr<Record> to) {
            T& pointer = *static_cast<T*>(p);
            if (!to) {
                pointer.reset();
                return true;
            }
            auto fitting = std::dynamic_pointer_cast<R>(to);
            if (!fitting) return false;
            pointer = std::move(fitting);
            return true;
        };
    } else if constexpr (IsRef<T>::value) {
        using O = typename IsRef<T>::Item;
        v.kind = Kind::Handle;
        v.target = [](const void* p) -> Tracked* { return static_cast<const T*>(p)->Get(); };
        v.aim = [](void* p, Tracked* to) {
            // Unlike `point`, a target of the wrong type clears the handle before false is
            // returned. Null clears it too, but counts as success.
            O* fitting = dynamic_cast<O*>(to);
            *static_cast<T*>(p) = fitting;
            return fitting != nullptr || !to;
        };
    } else {
        v.kind = PlainKind<T>();
        if constexpr (std::is_enum_v<T>) {
            v.rows = []() -> const std::vector<EnumRow>& { return RowsOf(EnumKey<T>{}); };
        }
        if constexpr (PlainKind<T>() == Kind::Record) {
            v.record = &TypeOf<T>;
        } else {
            // Only kinds other than Record need an operator== here; records are compared field by
            // field through SameFields.
            v.same = &SameValue<T>;
        }
    }
    return v;
}

struct FieldCollector {
    TypeInfo& info;
    const char* object;
    bool column;
    // The leading nullptr keeps both arrays legal when a type lists no members, as C++ has no
    // arrays of length 0; Add gets them from the second entry on.
    template<class... M> void operator()(const char* names, M&... members) const {
        const void* const addresses[] = {nullptr, &members...};
        const ValueType* const types[] = {nullptr, ValueTypeOf<M>()...};
        Add(names, addresses + 1, types + 1, sizeof...(M));
    }
    void Add(const char* names, const void* const* addresses, const ValueType* const* types, size_t count) const;
};

struct MethodCollector {
    TypeInfo& info;
    // Matches methods that aren't const and wraps each in a call on a void pointer; what the
    // method returns is dropped.
    template<class Self, class C, class R, class... A> void operator()(const char* name, R (C::*method)(A...)) const {
        static_assert(sizeof...(A) <= 1, "content can pass one argument at most");
        // The void pointer is cast straight to Self, with no check and no shift of the address, so
        // callers must pass the address of the Self object itself.
        Add(name, [method](void* self, [[maybe_unused]] const MethodArgument& argument) {
            Self& object = *static_cast<Self*>(self);
            (object.*method)(Take<std::decay_t<A>>(argument)...);
        });
    }
    void Add(const char* name, std::function<void(void*, const MethodArgument&)> call) const;
    // Converts the one argument to the type that the method asks for. An enum goes by the text
    // first and by the number if the text names no member; a pointer becomes null if the object
    // has another type.
    template<class A> static A Take(const MethodArgument& argument) {
        if constexpr (std::is_same_v<A, std::string>) return argument.text;
        else if constexpr (std::is_same_v<A, bool>) return argument.number != 0 || argument.text == "true";
        else if constexpr (std::is_enum_v<A>)
            return ValueOf<A>(argument.text).value_or(static_cast<A>(static_cast<int>(argument.number)));
        else if constexpr (std::is_arithmetic_v<A>) return static_cast<A>(argument.number);
        else if constexpr (std::is_pointer_v<A>) return dynamic_cast<A>(argument.object);
        else return A(argument.object);
    }
};

// Filled in by scene/Component.h for components.
template<class T> struct Attachable {
    static void Fill(TypeInfo&) {}
};

void StartType(TypeInfo& info, const std::type_info& type, size_t size, const TypeInfo* base);
void FinishRecord(const TypeInfo& info, size_t align);  // fields must cover the record

// The order matters: the base's fields and methods come first, then T's own, and FinishRecord
// checks the result only once both field lists are in.
template<class T> ADDRESSES_ONLY_ TypeInfo Build() {
    TypeInfo info;
    const TypeInfo* base = nullptr;
    if constexpr (!std::is_void_v<typename T::FieldsBase_>) base = &TypeOf<typename T::FieldsBase_>();
    StartType(info, typeid(T), sizeof(T), base);
    // Only addresses of members are taken, so raw memory serves where a type can't be made by itself.
    alignas(T) static char room[sizeof(T)];
    T* object = reinterpret_cast<T*>(room);
    // Offsets are distances from `room`, so the collector gets the same address that `object` was
    // made from.
    object->Fields(FieldCollector{info, room, true});
    if constexpr (requires { object->MoreFields_(FieldCollector{info, room, false}); }) {
        object->MoreFields_(FieldCollector{info, room, false});
    }
    if constexpr (requires { object->Methods_(MethodCollector{info}); }) object->Methods_(MethodCollector{info});
    // Only records that can be made without arguments get `make`, and only those have their layout
    // checked. Where it's absent, CopyDeep shares the object and DeepCopyOf returns null.
    if constexpr (std::is_base_of_v<Record, T> && std::is_default_constructible_v<T>) {
        info.make = []() -> std::shared_ptr<Record> { return std::make_shared<T>(); };
        // `using Unlisted_ = void;` in a record says that it also holds what is no field.
        if constexpr (!requires { typename T::Unlisted_; }) FinishRecord(info, alignof(T));
    }
    // The blank object is built at the first call and then kept. Tracked types get none.
    if constexpr (std::is_default_constructible_v<T> && !std::is_base_of_v<Tracked, T>) {
        info.blank = []() -> const void* {
            static const T blank{};
            return &blank;
        };
    }
    Attachable<T>::Fill(info);
    return info;
}

}  // namespace detail

// Built once for each type, at first use, and returned at the same address from then on.
// FieldCollector::Add compares types by that address.
template<class T> const ValueType* ValueTypeOf() {
    static const ValueType type = detail::MakeValueType<T>();
    return &type;
}

}  // namespace engine
