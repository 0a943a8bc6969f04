#pragma once
// Two sets of a record's counters side by side, x and y, for the record checker and the mass simulation. A table names
// the counters.
#include "Script/DevTools/Console/DevEntry.h"
#include "Script/Match/Players/PlayerRecords.h"

template<class R> struct NamedCounter {
    std::string_view name;
    int (*of)(const R& record);
};

template<class R> class CounterPairs {
public:
    using Table = std::span<const NamedCounter<R>>;
    using Side = float Vec2::*;
    explicit CounterPairs(Table table) : m_table(table), m_pairs(table.size()) {}

    void Add(Side side, const R& record) {
        for (size_t i = 0; i < m_pairs.size(); ++i) m_pairs[i].*side += static_cast<float>(m_table[i].of(record));
    }
    Vec2 operator[](std::string_view name) const {
        return m_pairs.at(
            static_cast<size_t>(std::ranges::find(m_table, name, &NamedCounter<R>::name) - m_table.begin()));
    }

    // One line for each counter: {0} is its name, {1} and {2} are x and y.
    std::string Text(std::string_view line) const {
        std::string text;
        for (size_t i = 0; i < m_pairs.size(); ++i) text += Format(line, m_table[i].name, m_pairs[i].x, m_pairs[i].y);
        return text;
    }
    // Read-only rows of the console. They read these pairs for as long as `owner` lives.
    void AddEntries(DevEntries& entries, std::string_view prefix, Ref<Tracked> owner) const {
        for (size_t i = 0; i < m_pairs.size(); ++i)
            entries.push_back(DevEntry::Value(Format("{0}.{1}", prefix, m_table[i].name),
                                              [=, this] { return owner ? m_pairs[i] : Vec2(); }));
    }

private:
    Table m_table;
    std::vector<Vec2> m_pairs;
};

struct CheckBatterRecordInfo : CounterPairs<BatterPlayerRecordInfo> {
    CheckBatterRecordInfo();
};
struct PitcherRecordInfo : CounterPairs<PitcherPlayerRecordInfo> {
    PitcherRecordInfo();
};
struct PitcherRecordInfo2 : CounterPairs<PitcherPlayerRecordInfo> {  // the fewer counters of the balance report
    PitcherRecordInfo2();
};
