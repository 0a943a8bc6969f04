#pragma once
// Binds records to the columns of a table. The description of a record type is all that is known of it: its own fields
// are the columns, found by name; a missing column is an error, and what no field names is left alone.
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "Script/Data/KFS/KFSList.h"
#include "Script/Data/KFS/KFSTypes.h"

namespace KFS {

class KFSTable;

const KFSListCheckValueAttribute& ListSettings(const TypeInfo& record, const Field& field);

// Every column that a complete table of these records has, with the type of the field or list item that it fills.
struct RecordColumn {
    std::string name;
    const ValueType* type;
};
std::vector<RecordColumn> ColumnsOf(const TypeInfo& record);

// One column and where its values go in a record.
struct FieldSerializer {
    std::string Path;  // "StaticData.sd_PlayerCard.CardUID", for messages
    const KFSFieldInfo* Info;
    size_t offset;
    const ValueType* type;            // of the value
    const ValueType* list = nullptr;  // the value goes into an item of the list at `offset`
    size_t itemOffset = 0;            // where in the item
    bool startsItem = false, startsList = false;
};

// What one column of a list's item fills.
struct ItemPart {
    std::string name;
    const ValueType* type;
    size_t offset;
};
std::vector<ItemPart> PartsOf(const Field& list);

// Fills the records of one table, one a row.
class KFSSerializer {
public:
    // Validating checks that every column's stored type suits its field, and the number of columns of each list.
    KFSSerializer(const KFSTable& table, const TypeInfo& type, bool validate);

    void Deserialize(std::span<void* const> records) const;
    const TypeInfo* Type() const { return m_type; }

private:
    void Bind(const TypeInfo& type, size_t offset, const std::string& path);
    void BindList(const TypeInfo& type, const Field& field, size_t offset, const std::string& path);
    const KFSFieldInfo& ColumnNamed(const std::string& name, const std::string& path) const;
    void Add(FieldSerializer field);
    void EndLists(std::span<void* const> records) const;

    const KFSTable& m_table;
    const TypeInfo* const m_type;
    const bool m_validate;
    std::vector<FieldSerializer> m_fields;
    struct ListEnd {  // a list ends before the first item in which one of the checked parts has the value
        size_t offset;
        const ValueType* list;
        std::vector<ItemPart> checked;
        const KFSCheckValue* value;
    };
    std::vector<ListEnd> m_ends;
};

using TypeResolver = std::function<const TypeInfo&(std::string_view tablename)>;

// Record types by table name, where a file holds tables of several kinds.
class FactoryTypeResolver {
public:
    explicit FactoryTypeResolver(std::map<std::string, const TypeInfo*, std::less<>> types)
        : m_types(std::move(types)) {}
    const TypeInfo& operator()(std::string_view tablename) const;

private:
    std::map<std::string, const TypeInfo*, std::less<>> m_types;
};

// Makes the serializers of an open file. The first table of each record type is bound with validation.
class FactoryAot {
public:
    FactoryAot();  // tables are named after their record types
    explicit FactoryAot(TypeResolver typeResolver) : m_typeResolver(std::move(typeResolver)) {}
    KFSSerializer Create(const KFSTable& table, const TypeInfo* type = nullptr);  // none: by the table's name

private:
    const TypeResolver m_typeResolver;
    std::mutex m_lock;
    std::set<const TypeInfo*> m_validated;
};

}  // namespace KFS
