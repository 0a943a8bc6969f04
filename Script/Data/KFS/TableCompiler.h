#pragma once
// Compiles the game's design tables.
//
// The manifests name the sheets and the record type of each; "*" stands for all sheets of a folder. A sheet is a text
// of tab-separated cells whose first line names the columns; lines that begin with "#" are remarks, "\n" in a cell is a
// line break. Flags are true or false, enumerations the names of their members, vectors "x,y,z", dates
// "2026-01-31 12:00:00" in UTC. What the sheets owe each other stands in References.tsv (see TableRules.h).
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Script/Data/KFS/KFSTypes.h"

namespace KFS {

class TableCompiler {
public:
    explicit TableCompiler(std::filesystem::path tables);  // the folder of the sheets: reads and checks them all

    // Every mistake with file, line and column; none in right tables.
    const std::vector<std::string>& Mistakes() const { return m_mistakes; }
    // Writes a table file for each folder of sheets, but leaves files alone that hold the same bytes already.
    int Write(const std::filesystem::path& output) const;  // how many were written
    // The record types of each file's tables.
    using Types = std::map<std::string, const TypeInfo*, std::less<>>;
    std::map<std::string, Types> TypesOfFiles() const;

private:
    struct Row {
        int line;
        std::vector<std::string> cells;
    };
    struct Sheet {
        std::string file, name;            // "PlayerCard", "PlayerCard"
        std::string path;                  // below the folder, for messages
        const TypeInfo* record = nullptr;  // none: only its references are checked
        std::vector<std::string> columns;
        std::vector<Row> rows;
        int ColumnNamed(std::string_view column) const;  // -1: none
    };
    friend class TableRules;

    Sheet Read(const std::string& path);
    void ReadManifest(const std::string& path);
    std::set<std::string> SheetsIn(const std::string& file) const;
    void CheckFiles();
    void CheckCells(const Sheet& sheet);
    void Mistake(const std::string& path, int line, const std::string& column, const std::string& text);

    const std::filesystem::path m_folder;
    std::vector<Sheet> m_sheets;
    std::vector<std::string> m_mistakes;
};

}  // namespace KFS
