#pragma once
#include "server/Basics.h"
#include "tests/server/TestServer.h"

namespace Server {

// Fills a message with values that mean something to the server, or lie at the edge of their type.
class Inventor {
public:
    explicit Inventor(uint64_t seed, std::vector<int64_t> numbers = {}) : m_dice(seed), m_numbers(std::move(numbers)) {}

    void Fill(const TypeInfo& type, void* record) {
        for (const Field& field : type.fields)
            if (m_dice.Chance(0.9f)) Fill(*field.type, field.At(record));
    }

private:
    template<class T> T Pick(std::initializer_list<T> choices) {
        return choices.begin()[m_dice.Below(static_cast<int>(choices.size()))];
    }
    int64_t Number() {
        if (!m_numbers.empty() && m_dice.Chance(0.5f)) return TakeOne(m_numbers);
        return Pick<int64_t>(
            {m_dice.Below(8), m_dice.Below(60), m_dice.Below(400), -1, 102, 10005, INT32_MAX, INT32_MIN, INT64_MAX});
    }

    void Fill(const ValueType& type, void* value) {
        switch (type.kind) {
        case Kind::Bool: *static_cast<bool*>(value) = m_dice.Chance(0.5f); return;
        case Kind::Int16: *static_cast<int16_t*>(value) = static_cast<int16_t>(Number()); return;
        case Kind::Int32: *static_cast<int32_t*>(value) = static_cast<int32_t>(Number()); return;
        case Kind::Int64: *static_cast<int64_t*>(value) = Number(); return;
        case Kind::Enum: {
            const auto& rows = type.rows();
            const int64_t named = rows[static_cast<size_t>(m_dice.Below(static_cast<int>(rows.size())))].value;
            *static_cast<int32_t*>(value) = static_cast<int32_t>(m_dice.Chance(0.8f) ? named : Number());
            return;
        }
        case Kind::Text:
            *static_cast<std::string*>(value) =
                Pick<std::string>({"", "gems_1", "pass_golden", "piggy_1", "custom_1_1", "'; DROP TABLE accounts; --",
                                   "{0}{9}", "\xFF\xC0", "TEST-" + Md5(std::to_string(m_dice.Bits()))});
            return;
        case Kind::List:
            for (int count = Pick({0, 1, 9}); count > 0; --count) Fill(*type.item(), type.append(value, nullptr));
            return;
        case Kind::Map:
            for (int count = Pick({0, 1, 3}); count > 0; --count) {
                int64_t number = 0;
                std::string text;
                void* key = type.key()->kind == Kind::Text ? static_cast<void*>(&text) : &number;
                Fill(*type.key(), key);
                Fill(*type.item(), type.append(value, key));
            }
            return;
        case Kind::Float: *static_cast<float*>(value) = Pick({0.0f, 0.5f, 1.0f, -1.0f, 1e30f}); return;
        case Kind::Record: return Fill(type.record(), value);
        case Kind::Shared: type.point(value, type.record().make()); return Fill(type.record(), type.pointee(value));
        default: return;
        }
    }

    int64_t TakeOne(const std::vector<int64_t>& from) {
        return from[static_cast<size_t>(m_dice.Below(static_cast<int>(from.size())))];
    }

    Random m_dice;
    const std::vector<int64_t> m_numbers;  // further ones that mean something
};

}  // namespace Server
