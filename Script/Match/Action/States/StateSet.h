#pragma once

// A set of states of one action: built at compile time, asked with one bit test.

#include <array>
#include <cstdint>
#include <initializer_list>

class StateSet {
public:
    struct Item {  // one state, or all from the first to the last
        int32_t first, last;
        template<class E> constexpr Item(E state) : Item(state, state) {}
        template<class E> constexpr Item(E from, E to) : first(int32_t(from)), last(int32_t(to)) {}
    };

    constexpr StateSet(std::initializer_list<Item> items) {
        for (Item item : items)
            for (int32_t id = item.first; id <= item.last; ++id) m_bits[size_t(id) / 64] |= uint64_t(1) << (id % 64);
    }
    template<class E> constexpr bool Has(E state) const {
        const auto id = uint32_t(state);
        return id < m_bits.size() * 64 && (m_bits[id / 64] >> (id % 64) & 1);
    }

private:
    std::array<uint64_t, 8> m_bits{};  // the highest state of any action is 509
};
