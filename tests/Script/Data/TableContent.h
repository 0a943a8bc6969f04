#pragma once
// Content made of a few table files, each row given by the columns that matter: "LeagueIDN=1 CutLine=400". The others
// hold nothing. A blank within a value is written as "~".
#include "Script/Data/KFS/KFSSerializer.h"
#include "Script/Data/KFS/KFSWriter.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"

class TableContent {
public:
    template<class R> TableContent& Sheet(const std::string& file, const std::string& sheet,
                                          std::initializer_list<std::string_view> rows) {
        const auto columns = KFS::ColumnsOf(TypeOf<R>());
        KFS::KFSWriter::Cells cells(1);
        for (const auto& column : columns) cells[0].push_back(column.name);
        for (std::string_view row : rows) {
            auto& line = cells.emplace_back();
            for (const auto& column : columns) line.push_back(Cell(row, column));
        }
        auto& writer = m_files.try_emplace(file, false).first->second;
        writer.AddTable(sheet, cells, TypeOf<R>());
        return *this;
    }
    std::shared_ptr<const Content> Make() {
        for (auto& [file, writer] : m_files) writer.Save(m_folder.path / "KFS" / (file + ".kfs"));
        return std::make_shared<const Content>(std::vector{m_folder.path});
    }
    void Put(const std::string& path, std::string_view text) { ASSERT_TRUE(WriteFile(m_folder.path / path, text)); }

private:
    static std::string Cell(std::string_view row, const KFS::RecordColumn& column) {
        for (std::string_view part : Split(row, ' '))
            if (part.starts_with(column.name + "=")) return Replace(part.substr(column.name.size() + 1), "~", " ");
        switch (column.type->kind) {
        case Kind::Text: return "";
        case Kind::Bool: return "false";
        case Kind::Enum: return column.type->rows()[0].name;
        case Kind::Date: return "2020-01-01";
        case Kind::Vec2: return "0,0";
        case Kind::Vec3: return "0,0,0";
        default: return "0";
        }
    }
    const TemporaryFolder m_folder;
    std::map<std::string, KFS::KFSWriter> m_files;
};
