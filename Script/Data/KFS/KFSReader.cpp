#include "Script/Data/KFS/KFSReader.h"

#include <stdexcept>
#include <unordered_set>

#include "engine/data/Utf8.h"
#include "engine/reflect/Describe.h"

namespace KFS {

size_t KFSFieldInfo::GetTypeLength() const {
    static constexpr uint8_t lengths[] = {1, 1, 1, 1, 2, 2, 2, 4, 4, 4, 8, 4, 8, 0, 8, 8, 12, 16};
    return FieldType <= KFSValueType::type_vector4 ? lengths[static_cast<size_t>(FieldType)] : 0;
}

// ---- bytes

void KFSReadBuffer::Fail(const std::string& why) const { throw std::runtime_error(m_path + " " + why); }

size_t KFSReadBuffer::ReadLength(size_t first) {
    uint64_t length = first & 0x7f;
    for (int shift = 7; shift < 35; shift += 7) {
        auto next = Read<uint8_t>();
        length |= static_cast<uint64_t>(next & 0x7f) << shift;
        if (next < 0x80) return length;
    }
    Fail("holds a text of no valid length");
}

// ---- a table

KFSTable::KFSTable(const KFSReader& reader, KFSReadBuffer& directory) : m_reader(reader) {
    Name = ValidUtf8(std::string(directory.ReadText()));
    FieldCount = directory.Read<uint8_t>();
    RowCount = directory.Read<int32_t>();
    m_headerLength = directory.Read<int32_t>();
    m_dataLength = directory.Read<int32_t>();
    m_offset = directory.Read<int32_t>();
    if (RowCount < 0 || m_headerLength < 0 || m_dataLength < 0) directory.Fail("holds a table of no valid size");
}

std::string KFSTable::Path() const { return m_reader.Name + "." + Name; }

void KFSTable::ReadHeader() {
    KFSReadBuffer header = m_reader.Read(m_offset, m_headerLength, Path());
    Fields.resize(static_cast<size_t>(FieldCount));
    int64_t offset = 0;
    for (KFSFieldInfo& field : Fields) {
        field.Name = ValidUtf8(std::string(header.ReadText()));
        field.Description = ValidUtf8(std::string(header.ReadText()));
        field.FieldType = static_cast<KFSValueType>(header.Read<uint8_t>());
        field.IndexType = static_cast<KFSIndexType>(header.Read<uint8_t>());
        field.DictionaryCount = header.Read<uint16_t>();
        field.DictionaryLength = header.Read<int32_t>();
        field.DataLength = header.Read<int32_t>();
        field.Offset = offset;
        if (field.DictionaryLength < 0 || field.DataLength < 0) header.Fail("holds a column of no valid size");
        offset += int64_t{field.DictionaryLength} + field.DataLength;
    }
    if (offset > m_dataLength) header.Fail("holds more columns than bytes");
    m_reader.Read(m_offset + m_headerLength, m_dataLength, Path());  // fails where the columns end beyond the file
    // Rows take bytes unless they are all equal: a damaged count must not ask for more memory than there is.
    if (RowCount > MostEqualRows && std::none_of(Fields.begin(), Fields.end(), [&](const KFSFieldInfo& field) {
            return field.DataLength >= RowCount;
        }))
        header.Fail("has more rows than bytes");
}

KFSReadBuffer KFSTable::Read(const KFSFieldInfo& field) const {
    return m_reader.Read(m_offset + m_headerLength + field.Offset, int64_t{field.DictionaryLength} + field.DataLength,
                         Path(field));
}

KFSSerializer KFSTable::CreateSerializer(const TypeInfo* type) const { return m_reader.m_factory->Create(*this, type); }

std::vector<std::shared_ptr<Record>> KFSTable::Deserialize() const {
    const KFSSerializer serializer = CreateSerializer(nullptr);
    std::vector<std::shared_ptr<Record>> records(static_cast<size_t>(RowCount));
    std::vector<void*> rows;
    rows.reserve(records.size());
    for (auto& record : records) {
        record = serializer.Type()->make();
        rows.push_back(record.get());
    }
    serializer.Deserialize(rows);
    return records;
}

// ---- a file

KFSReader::KFSReader(std::string name, engine::Bytes buffer, std::shared_ptr<FactoryAot> factory)
    : Name(std::move(name)), m_buffer(std::move(buffer)),
      m_factory(factory ? std::move(factory) : std::make_shared<FactoryAot>()) {
    ReadHeader();
}

namespace {
engine::Bytes ReadWhole(const std::filesystem::path& file) {
    auto bytes = engine::ReadFile(file);
    if (!bytes) throw std::runtime_error("Can't read " + file.string());
    return std::move(*bytes);
}
}  // namespace

KFSReader::KFSReader(const std::filesystem::path& file, std::shared_ptr<FactoryAot> factory)
    : KFSReader(file.string(), ReadWhole(file), std::move(factory)) {}

void KFSReader::ReadHeader() {
    KFSReadBuffer start(m_buffer, Name);
    auto length = start.Read<int32_t>();
    if (length < 0) start.Fail("has no valid header");
    m_tableOffset = int64_t{length} + 4;
    KFSReadBuffer header = Read(-int64_t{length}, length, Name);
    CodecVersion = header.Read<int32_t>();
    std::unordered_set<std::string_view> names;
    for (auto left = header.Read<int32_t>(); left > 0; --left) {
        const KFSTable& table = Tables.emplace_back(*this, header);
        if (!names.insert(table.Name).second) header.Fail("holds two tables named " + table.Name);
    }
    for (KFSTable& table : Tables) table.ReadHeader();
}

KFSReadBuffer KFSReader::Read(int64_t offset, int64_t count, const std::string& path) const {
    int64_t from = m_tableOffset + offset;
    auto size = static_cast<int64_t>(m_buffer.size());
    if (from < 0 || count < 0 || from > size || count > size - from)
        throw std::runtime_error(path + " lies beyond the end of the file");
    return {std::span(m_buffer).subspan(static_cast<size_t>(from), static_cast<size_t>(count)), path};
}

const KFSTable& KFSReader::GetTableInfo(std::string_view tablename) const {
    for (const KFSTable& table : Tables)
        if (table.Name == tablename) return table;
    throw std::invalid_argument("Can't find " + std::string(tablename) + " in " + Name);
}

}  // namespace KFS
