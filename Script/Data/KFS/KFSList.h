#pragma once
// How many columns of a table a list field of its records takes, and what they are called.
#include <functional>
#include <string>
#include <typeinfo>
#include <vector>

namespace KFS {

// A value that ends a list. It only equals values of its own type.
struct KFSCheckValue {
    KFSCheckValue() = default;
    template<class T> KFSCheckValue(T value)
        : type(&typeid(T)), equals([value](const void* other) { return *static_cast<const T*>(other) == value; }) {}

    const std::type_info* type = nullptr;  // none: nothing ends the list
    std::function<bool(const void* other)> equals;
};

// The columns of a list field: the named ones, in the table's order; without names FIELD_1, FIELD_2 and so on. A list
// of records with the fields a and b has the columns a_1, b_1, a_2, b_2.
struct KFSListCheckValueAttribute {
    std::vector<std::string> FieldNames = {};
    int Count = 0;                    // of items that there must be; 0: any
    std::string CheckFieldName = {};  // the field that is compared with CheckValue; empty: every field
    KFSCheckValue CheckValue = {};    // the first item that holds it is left out, with all that follow
};
bool SetListSettings(const std::type_info& record, std::string field, KFSListCheckValueAttribute settings);

}  // namespace KFS

// Stands below a record whose FIELDS hold a list: LIST_COLUMNS(ControlTypeData1, Circle, .Count = 4)
#define LIST_COLUMNS(Type, field, ...)                                                                                 \
    inline const bool Type##_##field##_columns =                                                                       \
        sizeof(&Type::field) && ::KFS::SetListSettings(typeid(Type), #field, {__VA_ARGS__});
