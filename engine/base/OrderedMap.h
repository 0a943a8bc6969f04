#pragma once
// A map that is walked in order of insertion; a replaced value keeps its place.
#include <initializer_list>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

template<class K, class V> class OrderedMap {
public:
    using Entry = std::pair<K, V>;
    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& e : entries) Set(e.first, e.second);
    }

    V* Find(const K& key) {
        auto at = Position(key);
        return at < m_entries.size() ? &m_entries[at].second : nullptr;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    V Get(const K& key, V otherwise = {}) const {
        const V* value = Find(key);
        return value ? *value : otherwise;
    }
    bool Has(const K& key) const { return Find(key) != nullptr; }
    V& operator[](const K& key) {
        if (V* value = Find(key)) return *value;
        m_entries.emplace_back(key, V{});
        if (m_entries.size() > Few) Index(m_entries.size() - 1);
        return m_entries.back().second;
    }
    void Set(const K& key, V value) { (*this)[key] = std::move(value); }
    bool Add(const K& key, V value) {  // false and unchanged when the key is there
        if (Has(key)) return false;
        (*this)[key] = std::move(value);
        return true;
    }
    bool Remove(const K& key) {
        size_t at = Position(key);
        if (at >= m_entries.size()) return false;
        m_entries.erase(m_entries.begin() + static_cast<std::ptrdiff_t>(at));
        m_index.clear();
        if (m_entries.size() > Few) Index(m_entries.size() - 1);
        return true;
    }
    void Clear() {
        m_entries.clear();
        m_index.clear();
    }
    size_t Size() const { return m_entries.size(); }
    bool Empty() const { return m_entries.empty(); }
    auto begin() { return m_entries.begin(); }
    auto end() { return m_entries.end(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }
    const Entry& At(size_t index) const { return m_entries[index]; }
    bool operator==(const OrderedMap& o) const { return m_entries == o.m_entries; }

private:
    static constexpr size_t Few = 12;  // up to here a plain walk is faster than a hash
    void Index(size_t last) {
        if (m_index.empty())
            for (size_t i = 0; i < last; ++i) m_index.emplace(m_entries[i].first, i);
        m_index.emplace(m_entries[last].first, last);
    }
    size_t Position(const K& key) const {  // reads only: threads share design tables
        if (m_entries.size() <= Few) {
            for (size_t i = 0; i < m_entries.size(); ++i)
                if (m_entries[i].first == key) return i;
            return m_entries.size();
        }
        auto found = m_index.find(key);
        return found == m_index.end() ? m_entries.size() : found->second;
    }
    std::vector<Entry> m_entries;
    std::unordered_map<K, size_t> m_index;  // only for many entries
};

}  // namespace engine
