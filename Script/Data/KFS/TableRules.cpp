#include "Script/Data/KFS/TableRules.h"

#include <algorithm>

#include "Script/Data/Rules/Economy.h"
#include "Script/Framework/Enums.h"
#include "Script/Framework/Ids/eCommonEffect.h"
#include "Script/Framework/Ids/eSoundID.h"
#include "Script/Framework/eCameraStep.h"
#include "engine/base/Text.h"

namespace KFS {

namespace {

// The enumerations whose members texts name.
template<class E> const std::vector<EnumRow>& Rows() { return RowsOf(EnumKey<E>{}); }
const std::map<std::string_view, const std::vector<EnumRow>& (*)()> Enumerations = {
    {"eCameraStep", &Rows<eCameraStep>}, {"eCardGrade", &Rows<eCardGrade>},
    {"eChestType", &Rows<eChestType>},   {"eCommonEffect", &Rows<eCommonEffect>},
    {"eGoodsType", &Rows<eGoodsType>},   {"ePurchaseError", &Rows<ePurchaseError>},
    {"eSoundID", &Rows<eSoundID>},       {"eStadium", &Rows<eStadium>},
};

// The values in a cell: "7", "[1,2]", "[[1,2],[3,4]]" or "Fx_A,Fx_B". Numbers count by their whole part.
std::vector<std::string> Entries(std::string_view cell) {
    constexpr std::string_view Around = " []\"";
    std::vector<std::string> entries;
    for (std::string_view part : Split(cell, ',')) {
        size_t first = part.find_first_not_of(Around);
        if (first == std::string_view::npos) continue;
        part = part.substr(first, part.find_last_not_of(Around) - first + 1);
        auto number = ReadFloat(part);
        entries.push_back(number ? std::to_string(static_cast<int64_t>(*number)) : std::string(part));
    }
    return entries;
}

std::vector<std::string> Parts(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    for (size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + separator.size()))
        parts.emplace_back(text.substr(0, end));
    parts.emplace_back(text);
    return parts;
}

}  // namespace

std::vector<TableRules::Column> TableRules::Find(const std::string& columns) {
    std::vector<Column> found;
    const size_t dot = columns.rfind('.');
    const std::string place = columns.substr(0, dot);
    for (const std::string& name : Parts(std::string_view(columns).substr(dot + 1), ",")) {
        const size_t before = found.size();
        for (const Sheet& sheet : m_tables.m_sheets)
            if (int index = sheet.ColumnNamed(name);
                index >= 0 && (place == sheet.file || place == sheet.file + "." + sheet.name))
                found.push_back({&sheet, static_cast<size_t>(index)});
        if (found.size() == before) m_tables.Mistake(m_path, m_line, "", "there is no column " + place + "." + name);
    }
    return found;
}

TableRules::Names TableRules::Values(const std::string& sources) {
    Names values;
    for (const std::string& source : Parts(sources, " or ")) {
        if (auto enumeration = Enumerations.find(source); enumeration != Enumerations.end()) {
            for (const EnumRow& row : enumeration->second()) values.emplace(row.name, nullptr);
        } else if (source.find('.') == std::string::npos) {
            values.emplace(source, nullptr);
        } else {
            for (const Column& column : Find(source))
                for (const Row& row : column.sheet->rows)
                    for (std::string& entry : Entries(row.cells[column.index]))
                        values.emplace(std::move(entry), column.sheet);
        }
    }
    return values;
}

void TableRules::Check(const std::string& path) {
    const Sheet rules = m_tables.Read(path);
    m_path = path;
    m_line = 1;
    if (rules.columns != std::vector<std::string>{"Column", "Rule", "Of", "When"})
        return m_tables.Mistake(path, 1, "", "must have the columns Column, Rule, Of and When");
    for (const auto& [line, cells] : rules.rows) {
        m_line = line;
        Rule rule{cells[1], cells[2], {}, {}, {}, {}};
        if (rule.name == "has" || rule.name.ends_with("in")) rule.allowed = Values(rule.of);
        if (rule.name == "text") rule.allowed = Values("Localization_English.KEY");
        if (cells[0].starts_with("Item.")) {
            m_items[cells[0].substr(5)] = rule.allowed;
            continue;
        }
        for (const std::string& condition : Parts(cells[3], "; ")) {
            if (condition.starts_with("not ")) {
                auto freed = Parts(std::string_view(condition).substr(4), ",");
                rule.freed.insert(freed.begin(), freed.end());
            } else if (size_t equals = condition.find('='); equals != std::string::npos) {
                rule.whenColumn = condition.substr(0, equals);
                rule.whenValue = condition.substr(equals + 1);
            }
        }
        const std::vector<Column> columns = Find(cells[0]);
        if (rule.name.starts_with("unique")) {
            CheckUnique(rule, columns);
        } else if (rule.name == "has") {
            CheckHas(rule, columns);
        } else {
            for (const Column& column : columns)
                for (const Row& row : column.sheet->rows)
                    if (std::string problem = Problem(rule, *column.sheet, row, column.index); !problem.empty())
                        m_tables.Mistake(column.sheet->path, row.line, column.sheet->columns[column.index], problem);
        }
    }
}

void TableRules::CheckUnique(const Rule& rule, const std::vector<Column>& columns) {
    std::map<std::pair<std::string, std::string>, std::string> seen;  // where each value stands, by scope
    for (const Column& column : columns)
        for (const Row& row : column.sheet->rows) {
            const std::string& cell = row.cells[column.index];
            const std::string place = column.sheet->path + ":" + std::to_string(row.line);
            const std::string scope = rule.name.ends_with("in row")     ? place
                                      : rule.name.ends_with("in sheet") ? column.sheet->path
                                                                        : "";
            const bool isList = rule.name.starts_with("unique entries");
            for (const std::string& value : isList ? Entries(cell) : std::vector{cell}) {
                auto [first, isNew] = seen.try_emplace({scope, value}, place);
                if (!isNew && !rule.freed.contains(value))
                    m_tables.Mistake(column.sheet->path, row.line, column.sheet->columns[column.index],
                                     value + " stands in " + first->second + " already");
            }
        }
}

void TableRules::CheckHas(const Rule& rule, const std::vector<Column>& columns) {
    std::unordered_set<std::string> present;
    for (const Column& column : columns)
        for (const Row& row : column.sheet->rows)
            for (std::string& entry : Entries(row.cells[column.index])) present.insert(std::move(entry));
    for (const auto& [value, source] : rule.allowed) {
        if (present.contains(value) || rule.freed.contains(value) || columns.empty()) continue;
        // The Korean sheet that lacks a text has the name of the English one that holds it.
        const auto namesake = std::ranges::find_if(
            columns, [&](const Column& column) { return source && column.sheet->name == source->name; });
        const Column& place = namesake == columns.end() ? columns.front() : *namesake;
        m_tables.Mistake(place.sheet->path, 1, place.sheet->columns[place.index], "lacks " + value);
    }
}

// What is wrong with one cell; empty when nothing is.
std::string TableRules::Problem(const Rule& rule, const Sheet& sheet, const Row& row, size_t column) {
    auto other = [&](const std::string& name) -> const std::string& {
        static const std::string none;
        int index = sheet.ColumnNamed(name);
        if (index < 0) m_tables.Mistake(m_path, m_line, "", sheet.path + " has no column " + name);
        return index < 0 ? none : row.cells[static_cast<size_t>(index)];
    };
    const std::string& cell = row.cells[column];
    if (!rule.whenColumn.empty() && other(rule.whenColumn) != rule.whenValue) return "";
    if (rule.name == "text") {
        const std::string key = Format(rule.of, cell);
        return rule.allowed.contains(key) ? "" : "there is no text " + key;
    }
    const std::vector<std::string> entries = Entries(cell);

    if (rule.name == "equals") return cell == other(rule.of) ? "" : cell + " is not " + rule.of;
    if (rule.name == "at most") {
        const std::string& most = other(rule.of);
        auto low = ReadFloat(cell), high = ReadFloat(most);
        return (low && high ? *low <= *high : cell <= most) ? "" : cell + " is above " + rule.of;
    }
    if (rule.name == "as many as")
        return entries.size() == Entries(other(rule.of)).size() ? "" : "holds another number of values than " + rule.of;

    const Names* allowed = &rule.allowed;
    std::string source = rule.of;
    if (rule.name == "item of") {
        const std::string& kind = other(rule.of);
        auto items = m_items.find(kind);
        if (items == m_items.end()) return "";  // a kind that needs no id
        allowed = &items->second;
        source = "an item of kind " + kind;
    }
    for (size_t i = 0; i < entries.size(); ++i) {
        const std::string& entry = entries[i];
        if (rule.freed.contains(entry)) continue;
        if ((rule.name == "first in" && i % 2 != 0) || (rule.name == "second in" && i % 2 != 1)) continue;
        const int64_t number = ReadInt(entry).value_or(-1);
        if (rule.name == "sheet") {
            const std::string sheetName = Format(rule.of, entry);
            if (std::none_of(m_tables.m_sheets.begin(), m_tables.m_sheets.end(),
                             [&](const Sheet& s) { return s.file + "." + s.name == sheetName; }))
                return "there is no sheet " + sheetName;
        } else if (rule.name == "row of") {
            auto target = std::find_if(m_tables.m_sheets.begin(), m_tables.m_sheets.end(),
                                       [&](const Sheet& s) { return s.file + "." + s.name == rule.of; });
            if (target == m_tables.m_sheets.end() || number < 0 || number >= static_cast<int64_t>(target->rows.size()))
                return entry + " is no row of " + rule.of;
        } else if (rule.name == "between") {
            auto ends = Parts(rule.of, ",");
            if (number < ReadInt(ends.front()) || number > ReadInt(ends.back()))
                return entry + " is not between " + rule.of;
        } else if (rule.name == "tiers in") {
            for (int tier = 1; tier <= RewardTiers; ++tier)
                if (!allowed->contains(std::to_string(number + tier)))
                    return std::to_string(number + tier) + " is not in " + source;
        } else if (rule.name.ends_with("in") || rule.name == "item of") {
            if (!allowed->contains(entry)) return entry + " is not in " + source;
        } else {
            m_tables.Mistake(m_path, m_line, "", "there is no rule " + rule.name);
            return "";
        }
    }
    return "";
}

}  // namespace KFS
