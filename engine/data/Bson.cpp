#include "engine/data/Bson.h"

#include <bit>
#include <cmath>
#include <cstring>

#include "engine/data/Mapping.h"
#include "engine/data/Utf8.h"

namespace engine {

static_assert(std::endian::native == std::endian::little,
              "BSON is little-endian, and so is every machine the game runs on");

namespace {
constexpr int64_t UnixStart = DateTime::FromUnix(0).ticks;
constexpr int64_t TicksPerMillisecond = 10'000;
// An element can be two bytes long and takes fifty times that in memory, so the length alone is no bound.
constexpr size_t MostElements = 200'000;

enum Element : uint8_t {
    Double = 0x01,
    Text,
    Document,
    Array,
    Binary,
    Undefined,
    ObjectId,
    Bool,
    Date,
    Null,
    Pattern,
    Pointer,
    Code,
    Symbol,
    ScopedCode,
    Int32,
    Timestamp,
    Int64,
    Decimal,
    Highest = 0x7f,
    Lowest = 0xff
};
}  // namespace

class BsonWriter {
public:
    void Map(const JsonValue& map) {
        size_t start = Begin();
        for (const JsonValue& m : map.Items()) Add(m.Name(), m);
        End(start);
    }
    Bytes bytes;

private:
    template<class T> void Put(T value) {
        auto* raw = reinterpret_cast<const std::byte*>(&value);
        bytes.insert(bytes.end(), raw, raw + sizeof(T));
    }
    void Put(std::string_view text) {
        auto* raw = reinterpret_cast<const std::byte*>(text.data());
        bytes.insert(bytes.end(), raw, raw + text.size());
    }
    size_t Begin() {
        Put(int32_t{});
        return bytes.size() - sizeof(int32_t);
    }
    void End(size_t start) {
        Put('\0');
        if (bytes.size() - start > INT32_MAX) throw DataError("BSON: the document is too large");
        auto length = static_cast<int32_t>(bytes.size() - start);
        std::memcpy(bytes.data() + start, &length, sizeof length);
    }
    void Head(Element kind, std::string_view name) {
        Put(static_cast<uint8_t>(kind));
        Put(name);
        Put('\0');
    }

    void Add(std::string_view name, const JsonValue& value) {
        if (name.find('\0') != std::string_view::npos) throw DataError("BSON: a name holds a zero");
        switch (value.GetKind()) {
        case JsonValue::Kind::None: Head(Null, name); break;
        case JsonValue::Kind::Flag:
            Head(Bool, name);
            Put(value.Flag());
            break;
        case JsonValue::Kind::Int:
            Head(Int32, name);
            Put(static_cast<int32_t>(value.Int()));
            break;
        case JsonValue::Kind::Long:
            Head(Int64, name);
            Put(value.Int());
            break;
        case JsonValue::Kind::Single:
        case JsonValue::Kind::Number:
            Head(Double, name);
            Put(value.Number());
            break;
        case JsonValue::Kind::Text: {
            std::string text = value.Text();
            Head(Text, name);
            Put(static_cast<int32_t>(text.size() + 1));
            Put(std::string_view(text));
            Put('\0');
            break;
        }
        case JsonValue::Kind::Date: {
            int64_t since = value.Date().ticks - UnixStart;
            Head(Date, name);
            Put(since / TicksPerMillisecond - (since % TicksPerMillisecond < 0 ? 1 : 0));
            break;
        }
        case JsonValue::Kind::Binary: {
            Bytes raw = value.Raw();
            Head(Binary, name);
            Put(static_cast<int32_t>(raw.size()));
            Put('\0');
            Put(AsText(raw));
            break;
        }
        case JsonValue::Kind::List: {
            Head(Array, name);
            size_t start = Begin(), index = 0;
            for (const JsonValue& item : value.Items()) Add(std::to_string(index++), item);
            End(start);
            break;
        }
        case JsonValue::Kind::Map:
            Head(Document, name);
            Map(value);
            break;
        }
    }
};

class BsonReader {
public:
    explicit BsonReader(std::span<const std::byte> bytes) : m_text(AsText(bytes)) {}

    JsonValue Read(size_t end, bool list, int depth) {  // elements must end inside their document
        if (depth > DeepestNesting) Fail("nested deeper than " + std::to_string(DeepestNesting) + " levels");
        size_t start = m_at;
        auto length = Take<int32_t>(end);
        if (length < 5 || static_cast<size_t>(length) > end - start) Fail("a document is longer than its place");
        end = start + static_cast<size_t>(length);
        JsonValue all = list ? JsonValue::List() : JsonValue::Map();
        while (uint8_t kind = Take<uint8_t>(end)) {
            if (++m_elements > MostElements) Fail("more than " + std::to_string(MostElements) + " elements");
            std::string_view name = Name(end);
            JsonValue value = Value(kind, end, depth);
            if (list) {
                all.Add(std::move(value));
            } else {
                all.Append(ValidUtf8(std::string(name)), std::move(value));
            }
        }
        if (m_at != end) Fail("a document ends before its length");
        return all;
    }

private:
    [[noreturn]] void Fail(const std::string& why) const {
        throw DataError("BSON, byte " + std::to_string(m_at) + ": " + why);
    }

    std::string_view Raw(size_t size, size_t end) {
        if (size > end - m_at) Fail("the document ends too early");
        m_at += size;
        return m_text.substr(m_at - size, size);
    }
    template<class T> T Take(size_t end) {
        T value;
        std::memcpy(&value, Raw(sizeof(T), end).data(), sizeof(T));
        return value;
    }
    size_t Length(size_t end, size_t least) {
        auto length = Take<int32_t>(end);
        if (length < static_cast<int32_t>(least)) Fail("a length is wrong");
        return static_cast<size_t>(length);
    }
    std::string_view Name(size_t end) {
        size_t zero = m_text.find('\0', m_at);
        if (zero >= end) Fail("a name does not end");
        std::string_view name = m_text.substr(m_at, zero - m_at);
        m_at = zero + 1;
        return name;
    }
    std::string String(size_t end) {
        std::string_view text = Raw(Length(end, 1), end);
        if (text.back() != '\0') Fail("a text does not end with zero");
        text.remove_suffix(1);
        return ValidUtf8(std::string(text));
    }
    JsonValue Value(uint8_t kind, size_t end, int depth) {
        switch (kind) {
        case Double: return Take<double>(end);
        case Text:
        case Code:
        case Symbol: return String(end);
        case Document: return Read(end, false, depth + 1);
        case Array: return Read(end, true, depth + 1);
        case Binary: {
            size_t length = Length(end, 0);
            Raw(1, end);
            std::string_view raw = Raw(length, end);
            return JsonValue::Binary(std::as_bytes(std::span(raw)));
        }
        case Undefined:
        case Null:
        case Highest:
        case Lowest: return nullptr;
        case Bool: return Take<uint8_t>(end) != 0;
        case Date: {
            auto since = Take<int64_t>(end);
            if (since < -UnixStart / TicksPerMillisecond || since > 253402300799999) Fail("a date is out of range");
            return DateTime{UnixStart + since * TicksPerMillisecond};
        }
        case Int32: return Take<int32_t>(end);
        case Timestamp:
        case Int64: return Take<int64_t>(end);
        // Nothing that the game reads; passed over.
        case ObjectId: Raw(12, end); return nullptr;
        case Decimal: Raw(16, end); return nullptr;
        case Pattern: Name(end), Name(end); return nullptr;
        case Pointer: String(end), Raw(12, end); return nullptr;
        case ScopedCode: {
            size_t length = Length(end, 4);
            Raw(length - 4, end);
            return nullptr;
        }
        default: Fail("there is no element of kind " + std::to_string(kind));
        }
    }

    std::string_view m_text;
    size_t m_at = 0, m_elements = 0;
};

Bytes ValueToBson(const JsonValue& map) {
    BsonWriter writer;
    writer.Map(map);
    return std::move(writer.bytes);
}
JsonValue BsonToValue(std::span<const std::byte> bytes) { return BsonReader(bytes).Read(bytes.size(), false, 0); }

Bytes ToBson(const TypeInfo& type, const void* record) {
    MappingRules rules;
    rules.leaveOut = MappingRules::ZerosAsMade;
    rules.noneItems = false;
    return ValueToBson(ToValue(type, record, rules));
}
void FromBson(const TypeInfo& type, void* record, std::span<const std::byte> bytes) {
    FromValue(type, record, BsonToValue(bytes));
}

}  // namespace engine
