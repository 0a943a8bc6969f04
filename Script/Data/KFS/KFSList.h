#pragma once
// How many columns of a table a list field of its records takes, and what they are called.
#include <string>
#include <typeinfo>
#include <vector>

namespace KFS {

// The columns of a list field: the named ones, in the table's order; without names FIELD_1, FIELD_2 and so on.
struct KFSListCheckValueAttribute {
    std::vector<std::string> FieldNames = {};
    int Count = 0;  // of columns that there must be; 0: any
};
bool SetListSettings(const std::type_info& record, std::string field, KFSListCheckValueAttribute settings);

}  // namespace KFS

// Stands below a record whose FIELDS hold a list: LIST_COLUMNS(ControlTypeData1, Circle, .Count = 4)
#define LIST_COLUMNS(Type, field, ...)                                                                                 \
    inline const bool Type##_##field##_columns =                                                                       \
        sizeof(&Type::field) && ::KFS::SetListSettings(typeid(Type), #field, {__VA_ARGS__});
