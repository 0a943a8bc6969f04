#pragma once
// JSON: documents of any form, and texts of described records.
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Files.h"
#include "engine/reflect/Reflect.h"

namespace engine {

// A document that can't be read; says where and why. Nothing of it has been handed over.
struct DataError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

constexpr int DeepestNesting = 32;  // of documents, read or written

// One value of a document. Reading never fails: what is missing or of another kind reads as `otherwise`.
//
//   JsonValue answer = JsonValue::Parse(text);           // or ReadJson, which answers none
//   answer["country"]["code"].Text();  answer["list"][0].Int();
//   for (const JsonValue& member : answer.Items()) Use(member.Name(), member.Int());
class JsonValue {
public:
    enum class Kind { None, Flag, Int, Long, Single, Number, Text, Date, Binary, List, Map };

    JsonValue() = default;
    JsonValue(std::nullptr_t) {}
    JsonValue(std::same_as<bool> auto value) : m_kind(Kind::Flag), m_integer(value) {}  // no pointer
    template<class T>
        requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
    JsonValue(T value) : m_kind(sizeof(T) > 4 ? Kind::Long : Kind::Int), m_integer(static_cast<int64_t>(value)) {
        if (sizeof(T) == 4 && std::is_unsigned_v<T> && static_cast<int64_t>(value) > INT32_MAX) m_kind = Kind::Long;
    }
    JsonValue(float value) : m_kind(Kind::Single), m_number(static_cast<double>(value)) {}
    JsonValue(double value) : m_kind(Kind::Number), m_number(value) {}
    JsonValue(std::string value) : m_kind(Kind::Text), m_text(std::move(value)) {}
    JsonValue(std::string_view value) : JsonValue(std::string(value)) {}
    JsonValue(const char* value) : JsonValue(std::string(value)) {}
    JsonValue(DateTime value) : m_kind(Kind::Date), m_integer(value.ticks) {}
    template<class T> JsonValue(const std::vector<T>& items) : JsonValue(List()) {
        for (const T& item : items) Add(JsonValue(item));
    }
    static JsonValue List();
    static JsonValue Map();
    static JsonValue Binary(std::span<const std::byte> bytes);

    static JsonValue Parse(std::string_view json);  // throws DataError

    Kind GetKind() const { return m_kind; }
    bool IsNone() const { return m_kind == Kind::None; }
    bool IsList() const { return m_kind == Kind::List; }
    bool IsMap() const { return m_kind == Kind::Map; }
    explicit operator bool() const { return m_kind != Kind::None; }

    bool Flag(bool otherwise = false) const;
    int64_t Int(int64_t otherwise = 0) const;  // numbers are cut toward zero
    double Number(double otherwise = 0) const;
    std::string Text(std::string otherwise = {}) const;
    DateTime Date(DateTime otherwise = {}) const;
    Bytes Raw() const;  // binary, or a text in base 64

    const JsonValue& operator[](std::string_view name) const;  // a member; none when there is none
    const JsonValue& operator[](size_t index) const;           // an item of a list
    const JsonValue& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
    const JsonValue& operator[](const char* name) const { return (*this)[std::string_view(name)]; }
    bool Has(std::string_view name) const { return !(*this)[name].IsNone(); }
    std::span<const JsonValue> Items() const& { return m_items; }  // of a list or, each with its name, of a map
    void Items() const&& = delete;                                 // they would end with the value
    size_t Count() const { return m_items.size(); }
    const std::string& Name() const { return m_name; }  // as a member of a map

    JsonValue& Add(JsonValue item);                          // to a list, or what becomes one; answers the item
    JsonValue& Set(std::string_view name, JsonValue value);  // in a map, or what becomes one; answers the value
    JsonValue& Append(std::string name, JsonValue value);    // the same for a name that the map doesn't hold yet
    bool Remove(std::string_view name);

    enum class Letters { All, Ascii };                       // Ascii: all others as \uxxxx
    std::string Json(Letters letters = Letters::All) const;  // without blanks
    std::string Lines() const;                               // one member a line, for files that people read

private:
    void Write(std::string& out, Letters letters) const;

    Kind m_kind = Kind::None;
    int64_t m_integer = 0;  // Flag, Int, Long; Date: its ticks
    double m_number = 0;    // Single, Number
    std::string m_name, m_text;
    std::vector<JsonValue> m_items;
};

std::optional<JsonValue> ReadJson(std::string_view json);  // one log line when it can't be read
// In quotes, escaped.
std::string JsonText(std::string_view text, JsonValue::Letters letters = JsonValue::Letters::All);

// ---- described records

// Record: members by name, none left out. Log also leaves out secrets, zeros and type names; LogAll only secrets and
// type names.
enum class JsonForm { Record, Log, LogAll };

std::string ToJson(const TypeInfo& type, const void* record, JsonForm form);
bool FromJson(const TypeInfo& type, void* record,
              std::string_view json);           // false, with one log line, when it can't be read
const TypeInfo& OwnType(const Record& record);  // throws DataError for an undescribed one

template<class T> const TypeInfo& OwnTypeOf(const T& record) {
    if constexpr (std::is_base_of_v<Record, T>) {
        return OwnType(record);
    } else {
        return TypeOf<T>();
    }
}
template<class T> std::string ToJson(const T& record, JsonForm form = JsonForm::Record) {
    return ToJson(OwnTypeOf(record), &record, form);
}
template<class T> std::optional<T> FromJson(std::string_view json) {  // missing members keep what the constructor made
    std::optional<T> record(std::in_place);
    if (!FromJson(TypeOf<T>(), &*record, json)) record.reset();
    return record;
}

}  // namespace engine
