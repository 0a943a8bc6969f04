#include "engine/data/Sheet.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

Sheet::Sheet(const Content& content, std::string path, Header header) : m_path(std::move(path)) {
    if (auto bytes = content.Read(m_path)) {
        m_text = std::move(*bytes);
        m_exists = true;
    }
    int number = 0;
    for (std::string_view line : Split(AsText(m_text), '\n')) {
        ++number;
        if (Trim(line).empty() || line.front() == '#') continue;
        Row row;
        row.m_sheet = this;
        row.m_line = number;
        for (std::string_view cell : Split(line, '\t')) row.m_cells.push_back(Trim(cell));
        while (row.m_cells.back().empty()) row.m_cells.pop_back();

        if (header == Header::FirstRow && m_columns.empty()) {
            m_columns = std::move(row.m_cells);
            continue;
        }
        if (header == Header::FirstRow && row.m_cells.size() > m_columns.size())
            row.Complain("the row has more cells than the file has columns");
        m_rows.push_back(std::move(row));
    }
}

std::string_view Sheet::Row::Text(std::string_view column) const {
    const auto& columns = m_sheet->m_columns;
    const auto at = static_cast<size_t>(std::find(columns.begin(), columns.end(), column) - columns.begin());
    return at < columns.size() && at < m_cells.size() ? m_cells[at] : std::string_view();
}

float Sheet::Row::Number(std::string_view column, float otherwise) const {
    const auto value = ReadFloat(Text(column));
    if (!value) ComplainUnlessEmpty(column, "no number");
    return value ? static_cast<float>(*value) : otherwise;
}

int Sheet::Row::Int(std::string_view column, int otherwise) const {
    const auto value = ReadInt(Text(column));
    if (value && *value >= INT32_MIN && *value <= INT32_MAX) return static_cast<int>(*value);
    ComplainUnlessEmpty(column, "no whole number");
    return otherwise;
}

bool Sheet::Row::Flag(std::string_view column) const {
    const std::string_view text = Text(column);
    if (text == "true" || text == "Yes") return true;
    if (text != "false" && text != "No") ComplainUnlessEmpty(column, "neither yes nor no");
    return false;
}

std::vector<float> Sheet::Row::Numbers(std::string_view column, char separator) const {
    std::vector<float> numbers;
    for (std::string_view word : Split(Text(column), separator)) {
        if (word.empty()) continue;
        const auto value = ReadFloat(word);
        if (!value) {
            ComplainUnlessEmpty(column, "no list of numbers");
            return {};
        }
        numbers.push_back(static_cast<float>(*value));
    }
    return numbers;
}

Vec3 Sheet::Row::Place(std::string_view column, Vec3 otherwise) const {
    const std::vector<float> numbers = Numbers(column);
    if (numbers.size() == 3) return {numbers[0], numbers[1], numbers[2]};
    if (!numbers.empty()) ComplainUnlessEmpty(column, "not three numbers");
    return otherwise;
}

void Sheet::Row::Complain(std::string_view mistake) const {
    LogError(Format("{0}:{1}: {2}", m_sheet->m_path, m_line, mistake));
}

void Sheet::Row::ComplainUnlessEmpty(std::string_view column, std::string_view what) const {
    if (!Text(column).empty()) Complain(Format("{0}: \"{1}\" is {2}", column, Text(column), what));
}

}  // namespace engine
