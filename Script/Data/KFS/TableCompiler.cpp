#include "Script/Data/KFS/TableCompiler.h"

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

#include "Script/Data/KFS/KFSReader.h"
#include "Script/Data/KFS/KFSWriter.h"
#include "Script/Data/KFS/TableRules.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"

namespace KFS {

namespace {

std::string WhatFits(const ValueType& type) {
    switch (type.kind) {
    case Kind::Bool: return "true or false";
    case Kind::Float:
    case Kind::Double: return "a number";
    case Kind::Date: return "a date";
    case Kind::Vec2:
    case Kind::Vec3:
    case Kind::Vec4:
    case Kind::Quat: return std::to_string(type.size / sizeof(float)) + " numbers with commas between them";
    case Kind::Enum: return "a member of " + FullName(*type.type);
    default: return "a whole number of " + std::to_string(type.size * 8) + " bits";
    }
}

bool Fits(const ValueType& type, const std::string& cell) {
    if (type.kind == Kind::Enum) return EnumValue(type.rows(), cell, false).has_value();
    if (type.kind >= Kind::Vec2 && type.kind <= Kind::Quat && Split(cell, ',').size() != type.size / sizeof(float))
        return false;
    return EncodeValue(StoredTypeOf(type), cell).has_value();
}

// The line-ups of the clubs, which the game reads as text: only what they refer to is checked.
constexpr const char* Clubs = "../Clubs.tsv";

const TypeInfo* RecordNamed(std::string_view name) {
    if (const TypeInfo* type = FindType(name)) return type;
    for (const char* space : {"StaticData.", "PacketData."})
        if (const TypeInfo* type = FindType(space + std::string(name))) return type;
    return nullptr;
}

}  // namespace

int TableCompiler::Sheet::ColumnNamed(std::string_view column) const {
    auto found = std::find(columns.begin(), columns.end(), column);
    return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

void TableCompiler::Mistake(const std::string& path, int line, const std::string& column, const std::string& text) {
    m_mistakes.push_back((m_folder / path).lexically_normal().string() + ":" + std::to_string(line) + ": " + column +
                         (column.empty() ? "" : ": ") + text);
}

TableCompiler::TableCompiler(std::filesystem::path tables) : m_folder(std::move(tables)) {
    ReadManifest("Manifest.tsv");
    ReadManifest("ManifestLobby.tsv");
    for (const Sheet& sheet : m_sheets) CheckCells(sheet);
    CheckFiles();
    if (std::filesystem::exists(m_folder / Clubs)) {
        m_sheets.push_back(Read(Clubs));
        m_sheets.back().file = m_sheets.back().name = "Clubs";
    }
    if (m_mistakes.empty()) TableRules(*this).Check("References.tsv");
}

// ---- sheets

TableCompiler::Sheet TableCompiler::Read(const std::string& path) {
    Sheet sheet;
    sheet.path = path;
    auto bytes = ReadFile(m_folder / path);
    if (!bytes) {
        Mistake(path, 1, "", "can't be read");
        return sheet;
    }
    int line = 0;
    for (std::string_view text : Split(AsText(*bytes), '\n')) {
        ++line;
        if (text.ends_with('\r')) text.remove_suffix(1);
        if (text.empty() || text.starts_with('#')) continue;
        std::vector<std::string> cells;
        for (std::string_view cell : Split(text, '\t')) cells.push_back(Replace(cell, "\\n", "\n"));
        if (sheet.columns.empty()) {
            sheet.columns = std::move(cells);
        } else if (cells.size() != sheet.columns.size()) {
            Mistake(path, line, "", Format("has {0} cells for {1} columns", cells.size(), sheet.columns.size()));
        } else {
            sheet.rows.push_back({line, std::move(cells)});
        }
    }
    return sheet;
}

void TableCompiler::ReadManifest(const std::string& path) {
    const Sheet manifest = Read(path);
    if (manifest.columns != std::vector<std::string>{"File", "Sheet", "Record"})
        return Mistake(path, 1, "", "must have the columns File, Sheet and Record");
    for (const auto& [line, cells] : manifest.rows) {
        const TypeInfo* record = RecordNamed(cells[2]);
        if (!record || !record->make) {
            Mistake(path, line, "Record", cells[2] + " is no record type");
            continue;
        }
        std::set<std::string> names = {cells[1]};
        if (cells[1] == "*") names = SheetsIn(cells[0]);
        for (const std::string& name : names) {
            Sheet sheet = Read(cells[0] + "/" + name + ".tsv");
            sheet.file = cells[0];
            sheet.name = name;
            sheet.record = record;
            if (std::any_of(m_sheets.begin(), m_sheets.end(), [&](const Sheet& s) { return s.path == sheet.path; }))
                Mistake(path, line, "Sheet", sheet.path + " is named twice");
            else m_sheets.push_back(std::move(sheet));
        }
    }
}

std::set<std::string> TableCompiler::SheetsIn(const std::string& file) const {
    std::set<std::string> names;
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(m_folder / file, none))
        if (entry.path().extension() == ".tsv") names.insert(entry.path().stem().string());
    return names;
}

void TableCompiler::CheckFiles() {
    std::set<std::string> files;  // in the folders of tables
    std::error_code none;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(m_folder, none)) {
        const std::filesystem::path path = entry.path().lexically_relative(m_folder);
        if (path.has_parent_path() && path.extension() == ".tsv") files.insert(path.generic_string());
    }
    for (const Sheet& sheet : m_sheets) files.erase(sheet.path);
    for (const std::string& path : files) Mistake(path, 1, "", "is named by no manifest");
}

void TableCompiler::CheckCells(const Sheet& sheet) {
    const std::vector<RecordColumn> expected = ColumnsOf(*sheet.record);
    std::vector<const ValueType*> types;
    std::vector<std::string> order;
    for (const std::string& name : sheet.columns) {
        auto column =
            std::find_if(expected.begin(), expected.end(), [&](const RecordColumn& c) { return c.name == name; });
        if (column == expected.end()) Mistake(sheet.path, 1, name, "is no column of " + sheet.record->name);
        else if (std::count(sheet.columns.begin(), sheet.columns.end(), name) > 1)
            Mistake(sheet.path, 1, name, "stands there twice");
        types.push_back(column == expected.end() ? nullptr : column->type);
    }
    bool complete = true;
    for (const RecordColumn& column : expected) {
        order.push_back(column.name);
        if (sheet.ColumnNamed(column.name) >= 0) continue;
        Mistake(sheet.path, 1, column.name, "is missing");
        complete = false;
    }
    // Lists take their items in the order of the columns.
    if (complete && types.size() == expected.size() && sheet.columns != order)
        Mistake(sheet.path, 1, "", "has its columns in another order than " + sheet.record->name);
    if (sheet.rows.empty()) Mistake(sheet.path, 1, "", "has no rows");

    for (const auto& [line, cells] : sheet.rows)
        for (size_t i = 0; i < cells.size(); ++i)
            if (types[i] && !Fits(*types[i], cells[i]))
                Mistake(sheet.path, line, sheet.columns[i], "\"" + cells[i] + "\" is not " + WhatFits(*types[i]));
}

std::map<std::string, TableCompiler::Types> TableCompiler::TypesOfFiles() const {
    std::map<std::string, Types> files;
    for (const Sheet& sheet : m_sheets)
        if (sheet.record) files[sheet.file][sheet.name] = sheet.record;
    return files;
}

int TableCompiler::Write(const std::filesystem::path& output) const {
    int written = 0;
    for (const auto& [name, types] : TypesOfFiles()) {
        KFSWriter writer(false);
        for (const Sheet& sheet : m_sheets) {
            if (sheet.file != name) continue;
            KFSWriter::Cells cells = {sheet.columns};
            for (const Row& row : sheet.rows) cells.push_back(row.cells);
            writer.AddTable(sheet.name, cells, *sheet.record);
        }
        const Bytes bytes = AsBytes(writer.Encode());
        // What the game could not read must not leave here.
        KFSReader reader(name, bytes, std::make_shared<FactoryAot>(FactoryTypeResolver(types)));
        for (const KFSTable& table : reader.Tables) table.Deserialize();

        const std::filesystem::path file = output / "KFS" / (name + ".kfs");
        if (ReadFile(file) == bytes) continue;
        std::filesystem::create_directories(file.parent_path());
        if (!WriteFile(file, bytes)) throw std::runtime_error("Can't write " + file.string());
        ++written;
    }
    return written;
}

}  // namespace KFS
