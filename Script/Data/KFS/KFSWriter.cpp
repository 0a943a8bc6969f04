#include "Script/Data/KFS/KFSWriter.h"

#include <algorithm>
#include <cfloat>
#include <cstring>
#include <functional>
#include <set>
#include <stdexcept>
#include <unordered_map>
#include <unordered_set>

#include "Script/Data/KFS/KFSReader.h"
#include "Script/Data/KFS/VectorHelper.h"
#include "engine/base/Text.h"

namespace KFS {

namespace {

template<class T> std::string Raw(T value) { return {reinterpret_cast<const char*>(&value), sizeof(value)}; }

std::string RawText(std::string_view text) {
    std::string bytes;
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
    bytes += static_cast<char>(length);
    return bytes.append(text);
}

std::optional<bool> ReadFlag(std::string_view text) {
    text = Trim(text);
    if (SameIgnoringCase(text, "true")) return true;
    if (SameIgnoringCase(text, "false")) return false;
    return std::nullopt;
}

template<class T> std::optional<std::string> Whole(std::string_view text) {
    auto number = ReadInt(text);
    if (!number || !std::in_range<T>(*number)) return std::nullopt;
    return Raw(static_cast<T>(*number));
}

// The narrowest type for whole numbers.
KFSValueType TypeOfWhole(const std::vector<std::string>& values) {
    int64_t min = INT64_MAX, max = INT64_MIN;
    for (const std::string& cell : values) {
        int64_t number = *ReadInt(cell);
        min = std::min(min, number);
        max = std::max(max, number);
    }
    using enum KFSValueType;
    if (min >= 0)
        return max <= INT8_MAX     ? type_byte_half
               : max <= UINT8_MAX  ? type_byte
               : max <= INT16_MAX  ? type_short_half
               : max <= UINT16_MAX ? type_ushort
               : max <= INT32_MAX  ? type_int_half
               : max <= UINT32_MAX ? type_uint
                                   : type_long;
    return min >= INT8_MIN && max <= INT8_MAX     ? type_sbyte
           : min >= INT16_MIN && max <= INT16_MAX ? type_short
           : min >= INT32_MIN && max <= INT32_MAX ? type_int
                                                  : type_long;
}

}  // namespace

std::optional<std::string> EncodeValue(KFSValueType type, std::string_view text) {
    switch (type) {
    case KFSValueType::type_bool: {
        auto flag = ReadFlag(text);
        return flag ? std::optional(Raw(static_cast<uint8_t>(*flag))) : std::nullopt;
    }
    case KFSValueType::type_sbyte: return Whole<int8_t>(text);
    case KFSValueType::type_byte:
    case KFSValueType::type_byte_half: return Whole<uint8_t>(text);
    case KFSValueType::type_short:
    case KFSValueType::type_short_half: return Whole<int16_t>(text);
    case KFSValueType::type_ushort: return Whole<uint16_t>(text);
    case KFSValueType::type_int:
    case KFSValueType::type_int_half: return Whole<int32_t>(text);
    case KFSValueType::type_uint: return Whole<uint32_t>(text);
    case KFSValueType::type_long: return Whole<int64_t>(text);
    case KFSValueType::type_float: {
        auto number = ReadFloat(text);
        if (!number || std::abs(static_cast<float>(*number)) > FLT_MAX) return std::nullopt;
        return Raw(static_cast<float>(*number));
    }
    case KFSValueType::type_double: {
        auto number = ReadFloat(text);
        return number ? std::optional(Raw(*number)) : std::nullopt;
    }
    case KFSValueType::type_string: return RawText(text);
    case KFSValueType::type_datetime: {
        auto date = DateTime::Parse(text);
        return date ? std::optional(Raw(date->ticks)) : std::nullopt;
    }
    case KFSValueType::type_vector2: {
        Vec2 v;
        return VectorHelper::TryParseToVector2(text, v) ? std::optional(Raw(v)) : std::nullopt;
    }
    case KFSValueType::type_vector3: {
        Vec3 v;
        return VectorHelper::TryParseToVector3(text, v) ? std::optional(Raw(v)) : std::nullopt;
    }
    case KFSValueType::type_vector4: {
        Vec4 v;
        return VectorHelper::TryParseToVector4(text, v) ? std::optional(Raw(v)) : std::nullopt;
    }
    }
    throw std::invalid_argument(NameOf(type) + " has no writer. code bug");
}

KFSValueType StoredTypeOf(const ValueType& field) {
    switch (field.kind) {
    case Kind::Bool: return KFSValueType::type_bool;
    case Kind::Int8: return KFSValueType::type_sbyte;
    case Kind::UInt8: return KFSValueType::type_byte;
    case Kind::Int16: return KFSValueType::type_short;
    case Kind::UInt16: return KFSValueType::type_ushort;
    case Kind::Int32: return KFSValueType::type_int;
    case Kind::UInt32: return KFSValueType::type_uint;
    case Kind::Int64: return KFSValueType::type_long;
    case Kind::Float: return KFSValueType::type_float;
    case Kind::Double: return KFSValueType::type_double;
    case Kind::Text:
    case Kind::Enum: return KFSValueType::type_string;
    case Kind::Date: return KFSValueType::type_datetime;
    case Kind::Vec2: return KFSValueType::type_vector2;
    case Kind::Vec3: return KFSValueType::type_vector3;
    case Kind::Vec4:
    case Kind::Quat: return KFSValueType::type_vector4;
    default: throw std::invalid_argument("No column holds a " + FullName(*field.type));
    }
}

// ---- values

KFSWriter::FieldValueWriter::FieldValueWriter(std::vector<std::string> values, KFSIndexType indexType,
                                              KFSValueType type)
    : IndexType(indexType), m_values(std::move(values)) {
    const bool floats = type == KFSValueType::type_float || type >= KFSValueType::type_vector2;
    std::unordered_map<std::string, uint32_t> positions;
    for (size_t row = 0; row < m_values.size(); ++row) {
        std::string key = m_values[row];
        if (type == KFSValueType::type_double && key == Raw(-0.0)) key = Raw(0.0);
        for (size_t i = 0; floats && i < key.size(); i += 4)
            if (key.compare(i, 4, Raw(-0.0f)) == 0) key.replace(i, 4, Raw(0.0f));
        auto [entry, isNew] = positions.try_emplace(std::move(key), static_cast<uint32_t>(positions.size()));
        if (indexType == KFSIndexType::None) continue;
        if (isNew) m_dictionary.push_back(row);
        m_positions.push_back(entry->second);
    }
    m_distinct = static_cast<int>(positions.size());
}

void KFSWriter::FieldValueWriter::Save() {
    std::string dictionary, data;
    for (size_t row : m_dictionary) dictionary += m_values[row];
    switch (IndexType) {
    case KFSIndexType::None:
        for (const std::string& value : m_values) data += value;
        break;
    case KFSIndexType::Single:
        if (m_dictionary.size() != 1)
            Fail(Format("Dictionary type Invalid : type(Single), Actual({0})", m_dictionary.size()));
        break;
    case KFSIndexType::Index:
    case KFSIndexType::Index2: {
        bool wide = IndexType == KFSIndexType::Index2;
        if (m_dictionary.size() > (wide ? 65535 : 256))
            Fail(Format("Dictionary type Invalid : type({0}), Actual({1})", IndexType, m_dictionary.size()));
        for (uint32_t position : m_positions) {
            data += static_cast<char>(position);
            if (wide) data += static_cast<char>(position >> 8);
        }
        break;
    }
    default: return;
    }
    DictionaryBuffer = std::move(dictionary);
    DataBuffer = std::move(data);
}

// ---- columns

KFSValueType KFSWriter::TableFieldWriter::CheckValueType(const std::string& columnName,
                                                         const std::vector<std::string>& values, bool useDouble) {
    auto all = [&](const auto& test) { return std::all_of(values.begin(), values.end(), test); };
    auto allHave = [&](KFSValueType type) {
        return all([=](const std::string& cell) { return EncodeValue(type, cell).has_value(); });
    };
    using enum KFSValueType;
    if (all(VectorHelper::IsVector)) {
        for (KFSValueType type : {type_vector2, type_vector3, type_vector4})
            if (allHave(type)) return type;
        Fail("Invalid vector value : " + columnName);
    }
    if (allHave(type_datetime)) return type_datetime;
    if (allHave(type_long)) return TypeOfWhole(values);
    if (allHave(useDouble ? type_double : type_float)) {
        bool single = !useDouble || all([](const std::string& cell) {
            double number = *ReadFloat(cell);
            return ShortText(number) == ShortText(static_cast<float>(number));
        });
        return single ? type_float : type_double;
    }
    return allHave(type_bool) ? type_bool : type_string;
}

KFSValueType KFSWriter::TableFieldWriter::CheckValueType(const std::string& columnName,
                                                         const std::vector<std::string>& values,
                                                         const ValueType& field) {
    KFSValueType widest = StoredTypeOf(field);
    for (const std::string& cell : values)
        if (!EncodeValue(widest, cell)) Fail("Invalid value : " + cell + " in " + columnName);
    bool whole = widest >= KFSValueType::type_sbyte && widest <= KFSValueType::type_long;
    return whole && !values.empty() ? TypeOfWhole(values) : widest;
}

KFSIndexType KFSWriter::TableFieldWriter::CheckIndexType(KFSValueType fieldType,
                                                         const std::vector<std::string>& values) {
    if (fieldType <= KFSValueType::type_byte_half) return KFSIndexType::None;
    size_t distinct = std::unordered_set<std::string_view>(values.begin(), values.end()).size();
    if (distinct == 1) return KFSIndexType::Single;
    if (distinct >= values.size() / 2) return KFSIndexType::None;
    if (distinct < 256) return KFSIndexType::Index;
    bool wide = fieldType >= KFSValueType::type_int && fieldType <= KFSValueType::type_datetime;
    return wide && distinct < 65536 ? KFSIndexType::Index2 : KFSIndexType::None;
}

namespace {
std::vector<std::string> EncodeAll(const std::string& column, const std::vector<std::string>& cells,
                                   KFSValueType type) {
    std::vector<std::string> values;
    values.reserve(cells.size());
    for (const std::string& cell : cells) {
        auto value = EncodeValue(type, cell);
        if (!value) Fail("Invalid value : " + cell + " in " + column);
        values.push_back(std::move(*value));
    }
    return values;
}
}  // namespace

KFSWriter::TableFieldWriter::TableFieldWriter(std::string name, std::string description,
                                              const std::vector<std::string>& values, KFSValueType type)
    : Name(std::move(name)), Description(description.empty() ? Name : std::move(description)), FieldType(type),
      IndexType(CheckIndexType(type, values)), writer(EncodeAll(Name, values, type), IndexType, type) {}

KFSWriter::TableFieldWriter::TableFieldWriter(std::string name, std::string description,
                                              const std::vector<std::string>& values, bool useDouble)
    : TableFieldWriter(name, std::move(description), values, CheckValueType(name, values, useDouble)) {}

// ---- tables

KFSWriter::TableWriter::TableWriter(std::string tablename, std::vector<TableFieldWriter> fields, int rowCount)
    : Name(std::move(tablename)), Fields(std::move(fields)), RowCount(rowCount) {
    if (Fields.size() > 255) Fail(Name + " has more than 255 columns");
    if (RowCount > KFSTable::MostEqualRows &&
        std::all_of(Fields.begin(), Fields.end(),
                    [](const TableFieldWriter& field) { return field.IndexType == KFSIndexType::Single; }))
        Fail(Name + " has too many equal rows");
}

void KFSWriter::TableWriter::Save() {
    std::string header, data;
    for (TableFieldWriter& field : Fields) {
        field.writer.Save();
        const std::string &dictionary = field.writer.DictionaryBuffer, &rows = field.writer.DataBuffer;
        header += RawText(field.Name) + RawText(field.Description) + Raw(static_cast<uint8_t>(field.FieldType)) +
                  Raw(static_cast<uint8_t>(field.IndexType)) +
                  Raw(static_cast<uint16_t>(field.writer.DictionaryCount())) +
                  Raw(static_cast<int32_t>(dictionary.size())) + Raw(static_cast<int32_t>(rows.size()));
        data += dictionary + rows;
        if (data.size() > INT32_MAX) Fail(Name + " is larger than a table file can be");
    }
    HeaderBuffer = std::move(header);
    DataBuffer = std::move(data);
}

template<class MakeColumn> void KFSWriter::AddTable(std::string tablename, const Cells& values, MakeColumn&& make) {
    const size_t first = UseDescription ? 2 : 1;  // row of data
    if (values.size() < first) throw std::out_of_range(tablename + " has no row of names or descriptions");
    std::vector<TableFieldWriter> fields;
    for (size_t column = 0; column < values[0].size(); ++column) {
        std::vector<std::string> cells;
        for (size_t row = first; row < values.size(); ++row) cells.push_back(values[row].at(column));
        fields.push_back(make(values[0][column], UseDescription ? values[1].at(column) : std::string(), cells));
    }
    tables.emplace_back(std::move(tablename), std::move(fields), static_cast<int>(values.size() - first));
}

void KFSWriter::AddTable(std::string tablename, const Cells& values, bool useDouble) {
    AddTable(std::move(tablename), values,
             [&](const std::string& name, const std::string& description, const auto& cells) {
                 return TableFieldWriter(name, description, cells, useDouble);
             });
}

void KFSWriter::AddTable(std::string tablename, const Cells& values, const TypeInfo& record) {
    const std::vector<RecordColumn> columns = ColumnsOf(record);
    AddTable(
        std::move(tablename), values, [&](const std::string& name, const std::string& description, const auto& cells) {
            auto column =
                std::find_if(columns.begin(), columns.end(), [&](const RecordColumn& c) { return c.name == name; });
            if (column == columns.end()) Fail(name + " can't find in " + record.name);
            return TableFieldWriter(name, description, cells,
                                    TableFieldWriter::CheckValueType(name, cells, *column->type));
        });
}

// ---- the file

std::string KFSWriter::Encode() {
    Info.clear();
    constexpr int32_t CodecVersion = 1;
    std::string directory = Raw(CodecVersion) + Raw(static_cast<int32_t>(tables.size()));
    size_t offset = 0;
    std::set<std::string_view> names;
    for (TableWriter& table : tables) {
        if (!names.insert(table.Name).second) Fail("Two tables are named " + table.Name);
        table.Save();
        directory += RawText(table.Name) + Raw(static_cast<uint8_t>(table.Fields.size())) + Raw(table.RowCount) +
                     Raw(static_cast<int32_t>(table.HeaderBuffer.size())) +
                     Raw(static_cast<int32_t>(table.DataBuffer.size())) + Raw(static_cast<int32_t>(offset));
        offset += table.Length();
        if (offset > INT32_MAX) Fail("The tables are larger than a table file can be");
    }
    std::string file = Raw(static_cast<int32_t>(directory.size())) + directory;
    for (const TableWriter& table : tables) file.append(table.HeaderBuffer).append(table.DataBuffer);

    auto right = [](const std::string& text, size_t width) {
        return std::string(width - std::min(width, text.size()), ' ') + text;
    };
    Info += Format("filesize : {0:n0}, fileHeader : {1:n0}\r\n", file.size(), directory.size());
    Info += Format("tables : {0:n0}\r\n", tables.size());
    for (const TableWriter& table : tables) {
        size_t dataLength = 0;
        for (const TableFieldWriter& field : table.Fields) dataLength += field.writer.DataBuffer.size();
        Info += Format("  {0}, rows : {1:n0}, length : {2:n0}, data_length = {3:n0}\r\n", table.Name, table.RowCount,
                       table.Length(), dataLength);
        for (const TableFieldWriter& field : table.Fields)
            Info += Format("    {0}, type : {1}, dict : {2}({3:n0}), distinct : {4:n0}\r\n", right(field.Name, 20),
                           right(NameOf(field.FieldType).substr(5), 10), right(NameOf(field.IndexType), 10),
                           field.writer.DictionaryCount(), field.writer.DistinctCount());
    }
    return file;
}

void KFSWriter::Save(const std::filesystem::path& filepath) {
    std::string file = Encode();
    if (!engine::WriteFile(filepath, std::string_view(file))) Fail("Can't write " + filepath.string());
}

}  // namespace KFS
