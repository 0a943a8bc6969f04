#pragma once
// Writes table files from tables of text cells. Numbers and dates have one form on every machine.
//
//   KFS::KFSWriter writer(false);
//   writer.AddTable("Cards", {{"CardUID", "PlayerName"}, {"1", "Pim"}}, TypeOf<StaticData::sd_PlayerCard>());
//   writer.Save("KFS/PlayerCard.kfs");
//
// What no reader could open is refused (std::runtime_error), and the file at the target stays as it was.
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Script/Data/KFS/KFSTypes.h"

namespace KFS {

// The bytes that a file holds for a value; none when the text has not the form of its type or leaves its range.
std::optional<std::string> EncodeValue(KFSValueType type, std::string_view text);
// The widest stored type that a field takes.
KFSValueType StoredTypeOf(const ValueType& field);

class KFSWriter {
public:
    using Cells = std::vector<std::vector<std::string>>;  // the first row names the columns

    // The values of one column and the bytes that the file holds for them.
    class FieldValueWriter {
    public:
        // Values come encoded. Floats count as equal by value, so 0 and -0 share one entry of the dictionary.
        FieldValueWriter(std::vector<std::string> values, KFSIndexType indexType, KFSValueType type);
        KFSIndexType IndexType;
        std::string DataBuffer, DictionaryBuffer;  // empty before Save, and when the index type has no such part
        int Count() const { return static_cast<int>(m_values.size()); }
        int DictionaryCount() const { return static_cast<int>(m_dictionary.size()); }
        int DistinctCount() const { return m_distinct; }
        void Save();

    private:
        std::vector<std::string> m_values;
        std::vector<uint32_t> m_positions;  // of each row's value in the dictionary
        std::vector<size_t> m_dictionary;   // the rows that first hold its values
        int m_distinct = 0;
    };

    // One column: how it is stored is fixed when it is made.
    class TableFieldWriter {
    public:
        TableFieldWriter(std::string name, std::string description, const std::vector<std::string>& values,
                         bool useDouble);
        TableFieldWriter(std::string name, std::string description, const std::vector<std::string>& values,
                         KFSValueType type);
        std::string Name, Description;
        KFSValueType FieldType;
        KFSIndexType IndexType;
        FieldValueWriter writer;

        // The narrowest type whose form every cell has.
        static KFSValueType CheckValueType(const std::string& columnName, const std::vector<std::string>& values,
                                           bool useDouble);
        // The narrowest type that the record's field takes without loss.
        static KFSValueType CheckValueType(const std::string& columnName, const std::vector<std::string>& values,
                                           const ValueType& field);
        static KFSIndexType CheckIndexType(KFSValueType fieldType, const std::vector<std::string>& values);
    };

    class TableWriter {
    public:
        TableWriter(std::string tablename, std::vector<TableFieldWriter> fields, int rowCount);
        std::string Name;
        std::vector<TableFieldWriter> Fields;
        int RowCount;
        std::string HeaderBuffer, DataBuffer;
        size_t Length() const { return HeaderBuffer.size() + DataBuffer.size(); }
        void Save();
    };

    explicit KFSWriter(bool useDescription) : UseDescription(useDescription) {}

    // The stored types are guessed from the cells, or taken from the records that the table is for.
    void AddTable(std::string tablename, const Cells& values, bool useDouble);
    void AddTable(std::string tablename, const Cells& values, const TypeInfo& record);
    void AddTable(TableWriter table) { tables.push_back(std::move(table)); }

    std::string Encode();  // the whole file

    const bool UseDescription;  // the second row of every table describes the columns
    std::string Info;           // the report of the last file
    std::vector<TableWriter> tables;

private:
    template<class MakeColumn> void AddTable(std::string tablename, const Cells& values, MakeColumn&& make);

public:
    // Not called by the game itself.
    void Save(const std::filesystem::path& filepath);
};

}  // namespace KFS
