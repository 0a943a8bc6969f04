#pragma once
// What the sheets owe each other. One rule a line of Content/Tables/References.tsv:
//
//   Column    "File.Column" means that column in every sheet of the file, "File.Sheet.Column" in one; several columns
//             of one place stand side by side with commas.
//   Rule, Of  unique                        no value stands there twice, in all sheets together
//             unique in sheet, in row       ... in one sheet; in the named columns of one row
//             unique entries (in row)       the same for what the lists in the cells hold
//             in SOURCE                     each value is one of the source's
//             first in, second in SOURCE    ... of pairs as [[1,2],[3,4]]
//             tiers in SOURCE               the value is a base: it and each of the ten reward tiers add up to one
//             item of COLUMN                the value is an item of the kind that the other column names
//             has SOURCE                    each of the source's values stands there
//             text KEY                      there is an English text of that key; {0} stands for the value
//             sheet File.Sheet              there is such a sheet; {0} stands for the value
//             row of File.Sheet             the value is a row's number from 0
//             between LOW,HIGH              both ends included
//             equals, at most, as many as COLUMN   of the same row: its value, its number of values
//   When      "not 0,None" frees these values, "Column=Value" the rows where the column holds another value; both may
//             stand there with "; " between them
//
// A source is an enumeration, a column or a value; several are joined by " or ". A cell may hold a list, as [1,2].
// What an item of a kind is stands in lines whose column is "Item.KIND".
#include <map>
#include <unordered_map>
#include <unordered_set>

#include "Script/Data/KFS/TableCompiler.h"

namespace KFS {

class TableRules {
public:
    explicit TableRules(TableCompiler& tables) : m_tables(tables) {}
    void Check(const std::string& path);

private:
    using Sheet = TableCompiler::Sheet;
    using Names = std::unordered_map<std::string, const Sheet*>;  // each with a sheet that holds it, or none
    using Row = TableCompiler::Row;
    struct Column {
        const Sheet* sheet;
        size_t index;
    };
    struct Rule {
        std::string name, of;
        Names allowed;
        std::unordered_set<std::string> freed;
        std::string whenColumn, whenValue;
    };

    std::vector<Column> Find(const std::string& columns);
    Names Values(const std::string& sources);
    void CheckUnique(const Rule& rule, const std::vector<Column>& columns);
    void CheckHas(const Rule& rule, const std::vector<Column>& columns);
    std::string Problem(const Rule& rule, const Sheet& sheet, const Row& row, size_t column);

    TableCompiler& m_tables;
    std::map<std::string, Names> m_items;  // by kind
    std::string m_path;                    // of the rule at hand, for messages
    int m_line = 0;
};

}  // namespace KFS
