#pragma once
// Reads a tab-separated content file. Blank lines and lines that begin with # are skipped; the first other line names
// the columns. An empty or missing cell gives the default that the caller passes. A cell that can't be read gives it
// too, and logs an error with file, line and column.
//
//     for (const Sheet::Row& row : Sheet(content, "Views.tsv")) Add(row.Text("View"), row.Number("Degrees", 20));
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/Math.h"
#include "engine/reflect/Reflect.h"

namespace engine {

class Sheet {
public:
    enum class Header { FirstRow, None };  // None: rows differ in length and are read through Cells()

    // Valid as long as its sheet.
    class Row {
    public:
        std::string_view Text(std::string_view column) const;  // without surrounding blanks
        float Number(std::string_view column, float otherwise = 0) const;
        int Int(std::string_view column, int otherwise = 0) const;
        bool Flag(std::string_view column) const;  // true, false, Yes or No
        std::vector<float> Numbers(std::string_view column, char separator = ' ') const;
        Vec3 Place(std::string_view column, Vec3 otherwise = {}) const;  // three numbers
        template<class E> E Choice(std::string_view column, E otherwise = {}) const {
            const auto value = ValueOf<E>(Text(column));
            if (!value) ComplainUnlessEmpty(column, "none of its choices");
            return value.value_or(otherwise);
        }

        const std::vector<std::string_view>& Cells() const { return m_cells; }
        int Line() const { return m_line; }
        void Complain(std::string_view mistake) const;  // logs "FILE:LINE: mistake" as an error

    private:
        friend Sheet;
        void ComplainUnlessEmpty(std::string_view column, std::string_view what) const;

        const Sheet* m_sheet = nullptr;
        int m_line = 0;
        std::vector<std::string_view> m_cells;
    };

    Sheet(const Content& content, std::string path, Header header = Header::FirstRow);  // a missing file has no rows
    Sheet(const Sheet&) = delete;

    bool Exists() const { return m_exists; }
    auto begin() const { return m_rows.begin(); }
    auto end() const { return m_rows.end(); }

private:
    std::string m_path;
    Bytes m_text;
    bool m_exists = false;
    std::vector<std::string_view> m_columns;
    std::vector<Row> m_rows;
};

}  // namespace engine
