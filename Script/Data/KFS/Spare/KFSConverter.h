#pragma once
// Table files on disk as records, in one call. The log tells of each file.
#include <map>

#include "Script/Data/KFS/KFSLogger.h"
#include "Script/Data/KFS/KFSReader.h"

namespace KFS {

struct KFSConverter {
    // The records of all tables, one table after the other.
    template<class M> static std::vector<M> Deserialize(const std::filesystem::path& filename) {
        return Read(filename, [](const KFSReader& reader) { return reader.Deserialize<M>(); });
    }
    // The records by table name.
    template<class M>
    static std::map<std::string, std::vector<M>> DeserializeToTable(const std::filesystem::path& filename) {
        return Read(filename, [](const KFSReader& reader) {
            std::map<std::string, std::vector<M>> tables;
            for (const KFSTable& table : reader.Tables) tables[table.Name] = table.Deserialize<M>();
            return tables;
        });
    }

private:
    template<class F> static auto Read(const std::filesystem::path& filename, F&& decode) {
        const KFSReader reader(filename);
        try {
            auto records = decode(reader);
            KFSLogger::Log(KFSLogger::LogLevel::Debug, "[KFS] Load " + filename.string());
            return records;
        } catch (const std::exception& e) {
            KFSLogger::Log(KFSLogger::LogLevel::Error, std::string("[KFS] ") + e.what() + " in " + filename.string());
            throw;
        }
    }
};

}  // namespace KFS
