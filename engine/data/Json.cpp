#include "engine/data/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Hash.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Mapping.h"
#include "engine/data/Utf8.h"

namespace engine {

namespace {
const JsonValue None;
}

// ---- values

JsonValue JsonValue::List() {
    JsonValue v;
    v.m_kind = Kind::List;
    return v;
}
JsonValue JsonValue::Map() {
    JsonValue v;
    v.m_kind = Kind::Map;
    return v;
}
JsonValue JsonValue::Binary(std::span<const std::byte> bytes) {
    JsonValue v(AsText(bytes));
    v.m_kind = Kind::Binary;
    return v;
}

bool JsonValue::Flag(bool otherwise) const {
    switch (m_kind) {
    case Kind::Flag:
    case Kind::Int:
    case Kind::Long: return m_integer != 0;
    case Kind::Single:
    case Kind::Number: return m_number != 0;
    case Kind::Text:
        if (SameIgnoringCase(Trim(m_text), "true")) return true;
        return !SameIgnoringCase(Trim(m_text), "false") && otherwise;
    default: return otherwise;
    }
}
int64_t JsonValue::Int(int64_t otherwise) const {
    auto cut = [otherwise](double number) {
        return std::fabs(number) < 9.2e18 ? static_cast<int64_t>(number) : otherwise;
    };
    switch (m_kind) {
    case Kind::Flag:
    case Kind::Int:
    case Kind::Long: return m_integer;
    case Kind::Single:
    case Kind::Number: return cut(m_number);
    case Kind::Text: {
        if (auto whole = ReadInt(m_text)) return *whole;
        auto number = ReadFloat(m_text);
        return number ? cut(*number) : otherwise;
    }
    default: return otherwise;
    }
}
double JsonValue::Number(double otherwise) const {
    switch (m_kind) {
    case Kind::Flag:
    case Kind::Int:
    case Kind::Long: return static_cast<double>(m_integer);
    case Kind::Single:
    case Kind::Number: return m_number;
    case Kind::Text: return ReadFloat(m_text).value_or(otherwise);
    default: return otherwise;
    }
}
std::string JsonValue::Text(std::string otherwise) const {
    switch (m_kind) {
    case Kind::Flag: return m_integer ? "true" : "false";
    case Kind::Int:
    case Kind::Long: return std::to_string(m_integer);
    case Kind::Single: return ShortText(static_cast<float>(m_number));
    case Kind::Number: return ShortText(m_number);
    case Kind::Text: return m_text;
    case Kind::Date: return DateTime{m_integer}.ToIso();
    case Kind::Binary: return Base64(std::as_bytes(std::span(m_text)));
    default: return otherwise;
    }
}
DateTime JsonValue::Date(DateTime otherwise) const {
    if (m_kind == Kind::Date) return {m_integer};
    return m_kind == Kind::Text ? DateTime::Parse(m_text).value_or(otherwise) : otherwise;
}
Bytes JsonValue::Raw() const { return m_kind == Kind::Binary ? AsBytes(m_text) : FromBase64(Text()).value_or(Bytes()); }

const JsonValue& JsonValue::operator[](std::string_view name) const {
    if (IsMap())  // of two equal names the later one counts
        for (size_t i = m_items.size(); i-- > 0;)
            if (m_items[i].m_name == name) return m_items[i];
    return None;
}
const JsonValue& JsonValue::operator[](size_t index) const { return index < m_items.size() ? m_items[index] : None; }

JsonValue& JsonValue::Add(JsonValue item) {
    if (!IsList()) *this = List();
    return m_items.emplace_back(std::move(item));
}
JsonValue& JsonValue::Append(std::string name, JsonValue value) {
    if (!IsMap()) *this = Map();
    value.m_name = std::move(name);
    return m_items.emplace_back(std::move(value));
}
JsonValue& JsonValue::Set(std::string_view name, JsonValue value) {
    for (JsonValue& m : m_items)
        if (IsMap() && m.m_name == name) {
            value.m_name = name;
            return m = std::move(value);
        }
    return Append(std::string(name), std::move(value));
}
bool JsonValue::Remove(std::string_view name) {
    return IsMap() && std::erase_if(m_items, [name](const JsonValue& m) { return m.m_name == name; }) > 0;
}

// ---- writing

std::string JsonText(std::string_view text, JsonValue::Letters letters) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string out = "\"";
    auto escape = [&out](uint32_t unit) {
        out += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4) out += digits[unit >> shift & 15];
    };
    auto plain = [&](char c) {
        switch (c) {
        case '"': out += "\\\""; break;
        case '\\': out += "\\\\"; break;
        case '\b': out += "\\b"; break;
        case '\f': out += "\\f"; break;
        case '\n': out += "\\n"; break;
        case '\r': out += "\\r"; break;
        case '\t': out += "\\t"; break;
        default:
            if (static_cast<unsigned char>(c) < 32 || c == 127) {
                escape(static_cast<uint32_t>(c));
            } else {
                out += c;
            }
        }
    };
    if (letters == JsonValue::Letters::All) {
        for (char c : text) plain(c);
    } else {
        for (char32_t c : Decode(text)) {
            if (c < 0x80) {
                plain(static_cast<char>(c));
            } else if (c < 0x10000) {
                escape(c);
            } else {
                escape(0xd7c0 + (c >> 10));
                escape(0xdc00 + (c & 0x3ff));
            }
        }
    }
    return out + '"';
}

void JsonValue::Write(std::string& out, Letters letters) const {
    switch (m_kind) {
    case Kind::None: out += "null"; break;
    case Kind::Text:
    case Kind::Date:
    case Kind::Binary: out += JsonText(Text(), letters); break;
    case Kind::Single:
    case Kind::Number: out += std::isfinite(m_number) ? Text() : "null"; break;
    case Kind::List: {
        char before = '[';
        for (const JsonValue& item : Items()) {
            out += std::exchange(before, ',');
            item.Write(out, letters);
        }
        out += before == '[' ? "[]" : "]";
        break;
    }
    case Kind::Map: {
        char before = '{';
        for (const JsonValue& m : Items()) {
            out += std::exchange(before, ',');
            out += JsonText(m.m_name, letters) + ':';
            m.Write(out, letters);
        }
        out += before == '{' ? "{}" : "}";
        break;
    }
    default: out += Text();
    }
}
std::string JsonValue::Json(Letters letters) const {
    std::string out;
    Write(out, letters);
    return out;
}
std::string JsonValue::Lines() const {
    std::string out = "{";
    for (const JsonValue& m : Items()) {
        out += out.size() > 1 ? ",\n  " : "\n  ";
        out += JsonText(m.m_name) + ": " + m.Json();
    }
    return out + "\n}\n";
}

// ---- reading

class JsonReader {
public:
    explicit JsonReader(std::string_view text) : m_text(text) {
        if (m_text.starts_with("\xef\xbb\xbf")) m_at = 3;
    }
    JsonValue Whole() {
        JsonValue value = Value(0);
        if (Peek()) Fail("nothing may follow the document");
        return value;
    }

private:
    [[noreturn]] void Fail(const std::string& why) const {
        std::string_view before = m_text.substr(0, std::min(m_at, m_text.size()));
        size_t line = 1 + static_cast<size_t>(std::count(before.begin(), before.end(), '\n'));
        size_t column = before.size() - (before.rfind('\n') + 1) + 1;
        throw DataError("JSON, line " + std::to_string(line) + ", column " + std::to_string(column) + ": " + why);
    }
    char Peek() {  // the next character that is no blank; 0 at the end
        while (m_at < m_text.size() &&
               (m_text[m_at] == ' ' || m_text[m_at] == '\t' || m_text[m_at] == '\n' || m_text[m_at] == '\r'))
            ++m_at;
        return m_at < m_text.size() ? m_text[m_at] : '\0';
    }
    bool Take(char c) {
        if (Peek() != c) return false;
        ++m_at;
        return true;
    }
    JsonValue Word(std::string_view word, JsonValue value) {
        if (m_text.substr(m_at, word.size()) != word) Fail("a value is expected");
        m_at += word.size();
        return value;
    }

    JsonValue Value(int depth) {
        if (depth > DeepestNesting) Fail("nested deeper than " + std::to_string(DeepestNesting) + " levels");
        switch (Peek()) {
        case '{': return Map(depth);
        case '[': return List(depth);
        case '"': return JsonValue(Text());
        case 't': return Word("true", true);
        case 'f': return Word("false", false);
        case 'n': return Word("null", nullptr);
        case '\0': Fail("the document ends too early");
        default: return Number();
        }
    }
    JsonValue List(int depth) {
        JsonValue list = JsonValue::List();
        ++m_at;
        if (Take(']')) return list;
        do list.Add(Value(depth + 1));
        while (Take(','));
        if (!Take(']')) Fail(Peek() ? "a comma or ] is expected" : "the document ends too early");
        return list;
    }
    JsonValue Map(int depth) {
        JsonValue map = JsonValue::Map();
        ++m_at;
        if (Take('}')) return map;
        do {
            if (Peek() != '"') Fail("a name in quotes is expected");
            std::string name = Text();
            if (!Take(':')) Fail("a colon is expected");
            map.Append(std::move(name), Value(depth + 1));
        } while (Take(','));
        if (!Take('}')) Fail(Peek() ? "a comma or } is expected" : "the document ends too early");
        return map;
    }

    JsonValue Number() {
        size_t start = m_at, at = m_at;
        auto digits = [&] {
            size_t first = at;
            while (at < m_text.size() && m_text[at] >= '0' && m_text[at] <= '9') ++at;
            return at - first;
        };
        auto is = [&](char a, char b) { return at < m_text.size() && (m_text[at] == a || m_text[at] == b); };
        if (is('-', '-')) ++at;
        size_t first = at, count = digits();
        if (count == 0 || (count > 1 && m_text[first] == '0')) Fail("a value is expected");
        bool whole = true;
        if (is('.', '.')) {
            ++at;
            whole = false;
            if (digits() == 0) Fail("digits are expected after the point");
        }
        if (is('e', 'E')) {
            ++at;
            whole = false;
            if (is('+', '-')) ++at;
            if (digits() == 0) Fail("digits are expected in the exponent");
        }
        const char *from = m_text.data() + start, *to = m_text.data() + at;
        m_at = at;
        int64_t integer = 0;
        if (whole && std::from_chars(from, to, integer).ec == std::errc()) {
            if (integer == static_cast<int32_t>(integer)) return JsonValue(static_cast<int32_t>(integer));
            return JsonValue(integer);
        }
        double number = 0;  // below the smallest: 0
        if (std::from_chars(from, to, number).ec != std::errc() &&
            std::string_view(from, to).find("e-") == std::string_view::npos &&
            std::string_view(from, to).find("E-") == std::string_view::npos) {
            Fail("the number is too large");
        }
        return JsonValue(number);
    }

    char32_t Unit() {  // four hexadecimal digits
        uint32_t unit = 0;
        const char* from = m_text.data() + std::min(m_at, m_text.size());
        const char* to = m_text.data() + std::min(m_at + 4, m_text.size());
        if (to - from != 4 || std::from_chars(from, to, unit, 16).ptr != to)
            Fail("four hexadecimal digits are expected");
        m_at += 4;
        return unit;
    }
    std::string Text() {
        std::string text;
        for (++m_at;;) {
            if (m_at >= m_text.size()) Fail("the document ends within a text");
            char c = m_text[m_at++];
            if (c == '"') return ValidUtf8(std::move(text));
            if (static_cast<unsigned char>(c) < 32) Fail("a text holds a control character");
            if (c != '\\') {
                text += c;
                continue;
            }
            c = m_at < m_text.size() ? m_text[m_at++] : '\0';
            switch (c) {
            case '"':
            case '\\':
            case '/': text += c; break;
            case 'b': text += '\b'; break;
            case 'f': text += '\f'; break;
            case 'n': text += '\n'; break;
            case 'r': text += '\r'; break;
            case 't': text += '\t'; break;
            case 'u': {
                char32_t letter = Unit();
                if (letter >= 0xd800 && letter < 0xdc00 && m_text.substr(m_at, 2) == "\\u") {
                    m_at += 2;
                    char32_t low = Unit();
                    if (low >= 0xdc00 && low < 0xe000) {
                        letter = 0x10000 + ((letter - 0xd800) << 10) + (low - 0xdc00);
                    } else {
                        text += Encode(letter);
                        letter = low;
                    }
                }
                text += Encode(letter);
                break;
            }
            default: Fail("there is no such escape");
            }
        }
    }

    std::string_view m_text;
    size_t m_at = 0;
};

JsonValue JsonValue::Parse(std::string_view json) { return JsonReader(json).Whole(); }

std::optional<JsonValue> ReadJson(std::string_view json) {
    try {
        return JsonValue::Parse(json);
    } catch (const DataError& e) {
        LogWarning(e.what());
        return std::nullopt;
    }
}

// ---- records

std::string ToJson(const TypeInfo& type, const void* record, JsonForm form) {
    MappingRules rules;
    rules.typeNames = form == JsonForm::Record;
    rules.secrets = form == JsonForm::Record;
    rules.nones = form == JsonForm::LogAll;
    rules.leaveOut = form == JsonForm::Log ? MappingRules::Zeros : MappingRules::Nothing;
    return ToValue(type, record, rules).Json();
}
bool FromJson(const TypeInfo& type, void* record, std::string_view json) {
    try {
        FromValue(type, record, JsonValue::Parse(json));
        return true;
    } catch (const DataError& e) {
        LogWarning(type.name + " can't be read: " + e.what());
        return false;
    }
}

}  // namespace engine
