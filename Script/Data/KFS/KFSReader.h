#pragma once
// Reads the game's table files: sets of named tables, stored column by column.
//
//   KFS::KFSReader file("PlayerCard", *ReadContent("KFS/PlayerCard.kfs"));
//   auto cards = file.GetTableInfo("Cards").Deserialize<StaticData::sd_PlayerCard>();
//
// A damaged file fails with one error (std::runtime_error) and hands over nothing. An open file never changes, so any
// number of threads may read from it.
#include <algorithm>
#include <cstring>
#include <deque>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

#include "Script/Data/KFS/KFSSerializer.h"
#include "engine/base/Files.h"

namespace KFS {

class KFSReader;

// A range of a file's bytes, read front to back and never past its end.
class KFSReadBuffer {
public:
    KFSReadBuffer(std::span<const std::byte> bytes, std::string path) : m_rest(bytes), m_path(std::move(path)) {}
    template<class T> T Read() {
        T value;
        std::memcpy(&value, Take(sizeof(T)), sizeof(T));
        return value;
    }
    std::string_view ReadText() {  // as stored; see ValidUtf8
        size_t length = Read<uint8_t>();
        if (length >= 0x80) length = ReadLength(length);
        return {reinterpret_cast<const char*>(Take(length)), length};
    }
    const std::byte* Take(size_t count) {
        if (count > m_rest.size()) Fail("ends too early");
        const std::byte* taken = m_rest.data();
        m_rest = m_rest.subspan(count);
        return taken;
    }
    size_t Left() const { return m_rest.size(); }
    const std::string& Path() const { return m_path; }
    [[noreturn]] void Fail(const std::string& why) const;

private:
    size_t ReadLength(size_t first);
    std::span<const std::byte> m_rest;
    std::string m_path;
};

class KFSTable {
public:
    static constexpr int MostEqualRows = 1 << 16;  // in a table whose rows take no bytes of their own

    KFSTable(const KFSReader& reader, KFSReadBuffer& directory);

    std::string Name;
    int FieldCount = 0, RowCount = 0;
    std::vector<KFSFieldInfo> Fields;

    std::string Path() const;
    std::string Path(const KFSFieldInfo& field) const { return Path() + "." + field.Name; }
    KFSReadBuffer Read(const KFSFieldInfo& field) const;  // the column's dictionary, then its rows

    // The rows as records, in order.
    template<class M> std::vector<M> Deserialize() const {
        const KFSSerializer serializer = CreateSerializer(&TypeOf<M>());
        std::vector<M> records(static_cast<size_t>(RowCount));
        std::vector<void*> rows(records.size());
        std::transform(records.begin(), records.end(), rows.begin(), [](M& record) { return &record; });
        serializer.Deserialize(rows);
        return records;
    }
    std::vector<std::shared_ptr<Record>> Deserialize() const;  // of the type that the file's factory names

private:
    friend class KFSReader;
    void ReadHeader();
    KFSSerializer CreateSerializer(const TypeInfo* type) const;

    const KFSReader& m_reader;
    int64_t m_headerLength, m_dataLength, m_offset;
};

class KFSReader {
public:
    // The factory says which records the tables hold when the caller doesn't.
    KFSReader(std::string name, engine::Bytes buffer, std::shared_ptr<FactoryAot> factory = nullptr);
    explicit KFSReader(const std::filesystem::path& file, std::shared_ptr<FactoryAot> factory = nullptr);
    KFSReader(const KFSReader&) = delete;
    KFSReader& operator=(const KFSReader&) = delete;

    const std::string Name;
    int CodecVersion = 0;
    std::deque<KFSTable> Tables;

    // The records of all tables, one table after the other.
    template<class M> std::vector<M> Deserialize() const {
        std::vector<M> records;
        for (const KFSTable& table : Tables) {
            std::vector<M> more = table.Deserialize<M>();
            if (records.empty()) records.swap(more);
            else std::move(more.begin(), more.end(), std::back_inserter(records));
        }
        return records;
    }

    KFSReadBuffer Read(int64_t offset, int64_t count, const std::string& path) const;  // from the tables' start

private:
    friend class KFSTable;
    void ReadHeader();

    const engine::Bytes m_buffer;
    const std::shared_ptr<FactoryAot> m_factory;
    int64_t m_tableOffset = 0;

public:
    // Not called by the game itself.
    const KFSTable& GetTableInfo(std::string_view tablename) const;  // fails when there is none
};

}  // namespace KFS
