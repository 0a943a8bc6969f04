#include "Script/Data/KFS/KFSSerializer.h"

#include <array>
#include <charconv>
#include <limits>
#include <stdexcept>
#include <typeindex>

#include "Script/Data/KFS/KFSLogger.h"
#include "Script/Data/KFS/KFSReader.h"
#include "engine/data/Utf8.h"

namespace KFS {

namespace {

// ---- which columns a record has

// Filled before main begins, and constant from then on.
auto& Lists() {
    static std::map<std::pair<std::type_index, std::string>, KFSListCheckValueAttribute> lists;
    return lists;
}

// The stored types that a field takes without loss, as bits.
constexpr uint32_t Bits(std::initializer_list<KFSValueType> types) {
    uint32_t bits = 0;
    for (KFSValueType type : types) bits |= 1u << static_cast<int>(type);
    return bits;
}
uint32_t Accepted(Kind kind) {
    using enum KFSValueType;
    switch (kind) {
    case Kind::Bool: return Bits({type_bool});
    case Kind::Int8: return Bits({type_sbyte, type_byte_half});
    case Kind::UInt8: return Bits({type_byte, type_byte_half});
    case Kind::Int16: return Bits({type_sbyte, type_byte, type_byte_half, type_short, type_short_half});
    case Kind::UInt16: return Bits({type_sbyte, type_byte, type_byte_half, type_ushort, type_short_half});
    case Kind::Int32:
        return Bits(
            {type_sbyte, type_byte, type_byte_half, type_short, type_ushort, type_short_half, type_int, type_int_half});
    case Kind::UInt32:
        return Bits({type_sbyte, type_byte, type_byte_half, type_short, type_ushort, type_short_half, type_uint,
                     type_int_half});
    case Kind::Int64:
        return Bits({type_sbyte, type_byte, type_byte_half, type_short, type_ushort, type_short_half, type_int,
                     type_uint, type_int_half, type_long});
    case Kind::Float:
        return Bits({type_sbyte, type_byte, type_byte_half, type_short, type_ushort, type_short_half, type_int,
                     type_uint, type_int_half, type_long, type_float});
    case Kind::Double:
        return Bits({type_sbyte, type_byte, type_byte_half, type_short, type_ushort, type_short_half, type_int,
                     type_uint, type_int_half, type_long, type_float, type_double});
    case Kind::Text: return ~0u;
    case Kind::Enum: return Bits({type_string});
    case Kind::Date: return Bits({type_datetime});
    case Kind::Vec2: return Bits({type_vector2});
    case Kind::Vec3: return Bits({type_vector2, type_vector3});
    case Kind::Vec4: return Bits({type_vector2, type_vector3, type_vector4});
    case Kind::Quat: return Bits({type_vector4});
    default: return 0;  // no column holds such a value
    }
}

template<class F> void ForEachColumn(const TypeInfo& type, F&& visit) {
    size_t inherited = type.base ? type.base->fields.size() : 0;  // a base's fields are no columns
    for (size_t i = inherited; i < type.fields.size(); ++i)
        if (type.fields[i].column) visit(type.fields[i]);
}

// ---- values

// Whether a column has the bytes that its values take; known before any record is made.
void CheckLengths(const KFSTable& table, const KFSFieldInfo& column) {
    auto holds = [&](int length, int values) {
        auto bytes = static_cast<size_t>(length), count = static_cast<size_t>(values), each = column.GetTypeLength();
        return each ? bytes == count * each : bytes >= count;
    };
    bool right = false;
    switch (column.IndexType) {
    case KFSIndexType::None: right = column.DictionaryLength == 0 && holds(column.DataLength, table.RowCount); break;
    case KFSIndexType::Single: right = column.DictionaryCount == 1 && column.DataLength == 0; break;
    case KFSIndexType::Index: right = column.DataLength == table.RowCount; break;
    case KFSIndexType::Index2: right = column.DataLength == int64_t{table.RowCount} * 2; break;
    default: Fail("Not Handled KFSIndexType." + NameOf(column.IndexType) + " in " + table.Path(column));
    }
    if (column.IndexType != KFSIndexType::None) right = right && holds(column.DictionaryLength, column.DictionaryCount);
    if (!right) Fail(table.Path(column) + " has another length than its values");
}

// How many rows are filled from every column before the next rows: as many as stay in the processor's cache.
constexpr size_t Block = 128;

// Reads one column front to back and puts its values where they belong.
class ColumnReader {
public:
    ColumnReader(const KFSTable& table, const FieldSerializer& field)
        : m_field(field), m_info(*field.Info), m_kind(field.type->kind), m_bytes(table.Read(m_info)) {
        if (m_info.IndexType != KFSIndexType::None) ReadDictionary(static_cast<size_t>(m_info.DictionaryCount));
    }

    void Fill(void* const* records, size_t count) {
        void* targets[Block];
        for (size_t i = 0; i < count; ++i) targets[i] = static_cast<std::byte*>(records[i]) + m_field.offset;
        if (m_field.list) {
            if (m_field.startsList) std::for_each_n(targets, count, m_field.list->clear);
            std::transform(targets, targets + count, targets, [&](void* list) { return InItem(*m_field.list, list); });
        }
        if (m_info.IndexType == KFSIndexType::None) ReadValues(targets, count);
        else ReadPositions(targets, count);
    }

    void Finish() const {
        if (m_bytes.Left()) m_bytes.Fail("has bytes left over");
    }

private:
    void* InItem(const ValueType& type, void* list) const {
        void* item = m_field.startsItem ? type.append(list, nullptr) : type.at(list, type.count(list) - 1);
        return static_cast<std::byte*>(item) + m_field.itemOffset;
    }

    // ---- dictionaries

    using Slot = std::array<uint64_t, 2>;  // room for any value but a text
    void ReadDictionary(size_t entries) {
        std::vector<void*> targets(entries);
        if (m_kind == Kind::Text) {
            m_texts.resize(entries);
            std::transform(m_texts.begin(), m_texts.end(), targets.begin(), [](std::string& text) { return &text; });
        } else {
            m_slots.resize(entries);
            std::transform(m_slots.begin(), m_slots.end(), targets.begin(), [](Slot& slot) { return &slot; });
        }
        for (size_t i = 0; i < entries; i += Block) ReadValues(targets.data() + i, std::min(Block, entries - i));
    }

    void ReadPositions(void* const* targets, size_t count) {
        uint16_t positions[Block] = {};
        if (m_info.IndexType == KFSIndexType::Index) {
            const std::byte* from = m_bytes.Take(count);
            std::transform(from, from + count, positions, [](std::byte b) { return static_cast<uint16_t>(b); });
        } else if (m_info.IndexType == KFSIndexType::Index2) {
            std::memcpy(positions, m_bytes.Take(count * 2), count * 2);
        }
        if (*std::max_element(positions, positions + count) >= m_info.DictionaryCount)
            m_bytes.Fail("points beyond its dictionary");
        if (m_kind == Kind::Text) {
            for (size_t i = 0; i < count; ++i) *static_cast<std::string*>(targets[i]) = m_texts[positions[i]];
            return;
        }
        switch (m_field.type->size) {
        case 1: return CopySlots<1>(targets, positions, count);
        case 2: return CopySlots<2>(targets, positions, count);
        case 4: return CopySlots<4>(targets, positions, count);
        case 8: return CopySlots<8>(targets, positions, count);
        case 12: return CopySlots<12>(targets, positions, count);
        case 16: return CopySlots<16>(targets, positions, count);
        }
    }
    template<size_t Size> void CopySlots(void* const* targets, const uint16_t* positions, size_t count) const {
        for (size_t i = 0; i < count; ++i) std::memcpy(targets[i], &m_slots[positions[i]], Size);
    }

    // ---- values one after the other

    void ReadValues(void* const* targets, size_t count) {
        switch (m_info.FieldType) {
        case KFSValueType::type_bool: return ReadFlags(targets, count);
        case KFSValueType::type_sbyte: return ReadNumbers<int8_t>(targets, count);
        case KFSValueType::type_byte:
        case KFSValueType::type_byte_half: return ReadNumbers<uint8_t>(targets, count);
        case KFSValueType::type_short:
        case KFSValueType::type_short_half: return ReadNumbers<int16_t>(targets, count);
        case KFSValueType::type_ushort: return ReadNumbers<uint16_t>(targets, count);
        case KFSValueType::type_int:
        case KFSValueType::type_int_half: return ReadNumbers<int32_t>(targets, count);
        case KFSValueType::type_uint: return ReadNumbers<uint32_t>(targets, count);
        case KFSValueType::type_long: return ReadNumbers<int64_t>(targets, count);
        case KFSValueType::type_float: return ReadNumbers<float>(targets, count);
        case KFSValueType::type_double: return ReadNumbers<double>(targets, count);
        case KFSValueType::type_string: return ReadTexts(targets, count);
        case KFSValueType::type_datetime: return ReadDates(targets, count);
        case KFSValueType::type_vector2: return ReadVectors(targets, count, 2);
        case KFSValueType::type_vector3: return ReadVectors(targets, count, 3);
        case KFSValueType::type_vector4: return ReadVectors(targets, count, 4);
        }
    }

    void ReadFlags(void* const* targets, size_t count) {
        const std::byte* from = m_bytes.Take(count);
        for (size_t i = 0; i < count; ++i) {
            bool value = from[i] != std::byte{0};
            if (m_kind == Kind::Bool) *static_cast<bool*>(targets[i]) = value;
            else if (m_kind == Kind::Text) *static_cast<std::string*>(targets[i]) = value ? "True" : "False";
            else NoConversion();
        }
    }

    template<class S> void ReadNumbers(void* const* targets, size_t count) {
        S values[Block];
        std::memcpy(values, m_bytes.Take(count * sizeof(S)), count * sizeof(S));
        switch (m_kind) {
        case Kind::Int8: return Put<int8_t>(targets, values, count);
        case Kind::UInt8: return Put<uint8_t>(targets, values, count);
        case Kind::Int16: return Put<int16_t>(targets, values, count);
        case Kind::UInt16: return Put<uint16_t>(targets, values, count);
        case Kind::Int32: return Put<int32_t>(targets, values, count);
        case Kind::UInt32: return Put<uint32_t>(targets, values, count);
        case Kind::Int64: return Put<int64_t>(targets, values, count);
        case Kind::Float: return Put<float>(targets, values, count);
        case Kind::Double: return Put<double>(targets, values, count);
        case Kind::Text:
            for (size_t i = 0; i < count; ++i) {
                std::string& text = *static_cast<std::string*>(targets[i]);
                if constexpr (std::is_floating_point_v<S>) text = ShortText(values[i]);
                else text = std::to_string(values[i]);
            }
            return;
        default: NoConversion();
        }
    }
    template<class D, class S> void Put(void* const* targets, const S* values, size_t count) {
        if constexpr (std::is_floating_point_v<S> && std::is_integral_v<D>) {
            NoConversion();
        } else {
            bool fits = true;
            for (size_t i = 0; i < count; ++i) {
                if constexpr (std::is_integral_v<D>) fits &= std::in_range<D>(values[i]);
                *static_cast<D*>(targets[i]) = static_cast<D>(values[i]);
            }
            if (!fits) m_bytes.Fail("holds a number that is too large for " + m_field.Path);
        }
    }

    void ReadTexts(void* const* targets, size_t count) {
        if (m_kind != Kind::Text && m_kind != Kind::Enum) NoConversion();
        for (size_t i = 0; i < count; ++i) {
            std::string_view text = m_bytes.ReadText();
            if (m_kind == Kind::Enum) {
                *static_cast<int32_t*>(targets[i]) = Parse(text);
            } else {
                *static_cast<std::string*>(targets[i]) = ValidUtf8(std::string(text));
            }
        }
    }

    // A member's name or a decimal number. Other texts are a warning, but an error where one text serves all rows.
    int32_t Parse(std::string_view text) const {
        const std::vector<EnumRow>& rows = m_field.type->rows();
        if (auto value = EnumValue(rows, text, false)) return static_cast<int32_t>(*value);
        std::string_view digits = text.substr(text.starts_with('+') ? 1 : 0);
        int32_t number = 0;
        auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
        if (!digits.empty() && error == std::errc{} && end == digits.data() + digits.size()) return number;

        std::string type = FullName(*m_field.type->type);
        if (m_info.IndexType == KFSIndexType::Single)
            Fail(Format("Enum value({0}.{1}) not found in {2}", type, text, m_field.Path));
        if (const auto invalid = EnumValue(rows, "Invalid", false)) {  // the enumeration's own member for such texts
            KFSLogger::Log(KFSLogger::LogLevel::Warn, Format("Enum value({0}.{1}) not found in {2}. set {3}.Invalid",
                                                             type, text, m_field.Path, type));
            return static_cast<int32_t>(*invalid);
        }
        KFSLogger::Log(KFSLogger::LogLevel::Warn,
                       Format("Enum value({0}.{1}) not found in {2}. set -1", type, text, m_field.Path));
        return -1;
    }

    void ReadDates(void* const* targets, size_t count) {
        // The two bits above the ticks hold a kind; the ticks of every kind are UTC here.
        constexpr int64_t Ticks = (int64_t{1} << 62) - 1;
        constexpr int64_t Last = 3155378975999999999;
        for (size_t i = 0; i < count; ++i) {
            DateTime date{m_bytes.Read<int64_t>() & Ticks};
            if (date.ticks > Last) m_bytes.Fail("holds no valid date");
            if (m_kind == Kind::Date) *static_cast<DateTime*>(targets[i]) = date;
            else if (m_kind == Kind::Text) *static_cast<std::string*>(targets[i]) = date.ToIso();
            else NoConversion();
        }
    }

    void ReadVectors(void* const* targets, size_t count, size_t parts) {
        size_t room = m_kind == Kind::Vec2                           ? 2
                      : m_kind == Kind::Vec3                         ? 3
                      : m_kind == Kind::Vec4 || m_kind == Kind::Quat ? 4
                                                                     : 0;
        if (room < parts && m_kind != Kind::Text) NoConversion();
        for (size_t i = 0; i < count; ++i) {
            float values[4] = {};
            std::memcpy(values, m_bytes.Take(parts * sizeof(float)), parts * sizeof(float));
            if (m_kind == Kind::Text) {
                std::string& text = *static_cast<std::string*>(targets[i]) = ShortText(values[0]);
                for (size_t part = 1; part < parts; ++part) text += "," + ShortText(values[part]);
            } else {
                std::memcpy(targets[i], values, room * sizeof(float));
            }
        }
    }

    [[noreturn]] void NoConversion() const {
        Fail(
            Format("Invalid binding : {0}, {1} in {2}", FullName(*m_field.type->type), m_info.FieldType, m_field.Path));
    }

    const FieldSerializer& m_field;
    const KFSFieldInfo& m_info;
    const Kind m_kind;
    KFSReadBuffer m_bytes;
    std::vector<std::string> m_texts;  // the dictionary of a text field
    std::vector<Slot> m_slots;         // that of any other
};

}  // namespace

bool SetListSettings(const std::type_info& record, std::string field, KFSListCheckValueAttribute settings) {
    Lists()[{record, std::move(field)}] = std::move(settings);
    return true;
}

const KFSListCheckValueAttribute& ListSettings(const TypeInfo& record, const Field& field) {
    static const KFSListCheckValueAttribute none;
    auto found = Lists().find({*record.type, field.name});
    return found == Lists().end() ? none : found->second;
}

std::vector<ItemPart> PartsOf(const Field& list) {
    const ValueType& item = *list.type->item();
    if (item.kind != Kind::Record) return {{list.name, &item, 0}};
    std::vector<ItemPart> parts;
    ForEachColumn(item.record(), [&](const Field& field) { parts.push_back({field.name, field.type, field.offset}); });
    return parts;
}

std::vector<RecordColumn> ColumnsOf(const TypeInfo& record) {
    std::vector<RecordColumn> columns;
    ForEachColumn(record, [&](const Field& field) {
        if (field.type->kind == Kind::Record) {
            for (RecordColumn& inner : ColumnsOf(field.type->record())) columns.push_back(std::move(inner));
        } else if (field.type->kind == Kind::List) {
            const KFSListCheckValueAttribute& settings = ListSettings(record, field);
            for (const std::string& name : settings.FieldNames) columns.push_back({name, field.type->item()});
            for (int i = 1; i <= settings.Count; ++i)
                for (const ItemPart& part : PartsOf(field))
                    columns.push_back({part.name + "_" + std::to_string(i), part.type});
        } else {
            columns.push_back({field.name, field.type});
        }
    });
    return columns;
}

// ---- binding

KFSSerializer::KFSSerializer(const KFSTable& table, const TypeInfo& type, bool validate)
    : m_table(table), m_type(&type), m_validate(validate) {
    Bind(type, 0, type.name);
}

void KFSSerializer::Bind(const TypeInfo& type, size_t offset, const std::string& path) {
    ForEachColumn(type, [&](const Field& field) {
        std::string fieldPath = path + "." + field.name;
        if (field.type->kind == Kind::List) return BindList(type, field, offset + field.offset, fieldPath);
        if (field.type->kind == Kind::Record) return Bind(field.type->record(), offset + field.offset, fieldPath);
        Add({fieldPath, &ColumnNamed(field.name, fieldPath), offset + field.offset, field.type});
    });
}

const KFSFieldInfo& KFSSerializer::ColumnNamed(const std::string& name, const std::string& path) const {
    const auto column = std::ranges::find(m_table.Fields, name, &KFSFieldInfo::Name);
    if (column == m_table.Fields.end()) Fail(name + " can't find in " + path);
    return *column;
}

void KFSSerializer::BindList(const TypeInfo& type, const Field& field, size_t offset, const std::string& path) {
    const KFSListCheckValueAttribute& settings = ListSettings(type, field);
    const std::vector<std::string>& names = settings.FieldNames;
    const std::vector<ItemPart> parts = PartsOf(field);
    const std::string prefix = parts.at(0).name + "_";
    int count = 0;
    for (const KFSFieldInfo& column : m_table.Fields) {
        if (names.empty() ? !column.Name.starts_with(prefix)
                          : std::find(names.begin(), names.end(), column.Name) == names.end())
            continue;
        const std::string number = "_" + std::to_string(++count), expected = parts[0].name + number;
        if (names.empty() && column.Name != expected) Fail(field.name + " have to " + expected + " in " + path);
        Add({path, &column, offset, parts[0].type, field.type, parts[0].offset, true, count == 1});
        for (const ItemPart& part : std::span(parts).subspan(1))
            Add({path + "." + part.name, &ColumnNamed(part.name + number, path), offset, part.type, field.type,
                 part.offset});
    }
    if (count == 0) Fail(field.name + " list can't find in " + path);
    if (m_validate && settings.Count > 0 && settings.Count != count)
        Fail(Format("Invalid KFSListValue Count : {0} (Validate:{1}, Actual:{2})", path, settings.Count, count));

    std::vector<ItemPart> checked = parts;
    if (!settings.CheckFieldName.empty())
        std::erase_if(checked, [&](const ItemPart& part) { return part.name != settings.CheckFieldName; });
    if (checked.empty()) Fail("Not found check field " + settings.CheckFieldName + " in " + path);
    if (settings.CheckValue.type) m_ends.push_back({offset, field.type, std::move(checked), &settings.CheckValue});
}

void KFSSerializer::Add(FieldSerializer field) {
    const KFSFieldInfo& column = *field.Info;
    uint32_t accepted = Accepted(field.type->kind);
    if (!accepted) Fail("Not Handled FieldSerializer : " + FullName(*field.type->type) + " in " + field.Path);
    if (column.FieldType > KFSValueType::type_vector4)
        Fail(Format("{0} has no reader. code bug", static_cast<int>(column.FieldType)));
    bool vectorAsText = field.type->kind == Kind::Text && column.FieldType >= KFSValueType::type_vector2;
    if (vectorAsText || (m_validate && !(accepted & Bits({column.FieldType})))) {
        std::string type = FullName(*field.type->type);
        if (field.type->kind == Kind::Enum) Fail("Invalid EnumType(" + type + " in " + m_table.Path(column) + ")");
        Fail(Format("Invalid binding : {0}, {1} in {2}", type, column.FieldType, field.Path));
    }
    CheckLengths(m_table, column);
    m_fields.push_back(std::move(field));
}

void KFSSerializer::Deserialize(std::span<void* const> records) const {
    std::vector<ColumnReader> columns;
    columns.reserve(m_fields.size());
    for (const FieldSerializer& field : m_fields) columns.emplace_back(m_table, field);
    for (size_t row = 0; row < records.size(); row += Block)
        for (ColumnReader& column : columns) column.Fill(&records[row], std::min(Block, records.size() - row));
    for (const ColumnReader& column : columns) column.Finish();
    EndLists(records);
}

void KFSSerializer::EndLists(std::span<void* const> records) const {
    for (const ListEnd& end : m_ends) {
        const ValueType& type = *end.list;
        const std::shared_ptr<Record> spare = m_type->make();  // its list holds the items while the other is shortened
        void* items = reinterpret_cast<std::byte*>(spare.get()) + end.offset;
        const auto isLast = [&](size_t index, void* list) {
            return std::ranges::any_of(end.checked, [&](const ItemPart& part) {
                return *part.type->type == *end.value->type &&
                       end.value->equals(static_cast<std::byte*>(type.at(list, index)) + part.offset);
            });
        };
        for (void* record : records) {
            void* list = static_cast<std::byte*>(record) + end.offset;
            size_t length = 0;
            while (length < type.count(list) && !isLast(length, list)) ++length;
            type.copy(items, list);
            type.clear(list);
            for (size_t i = 0; i < length; ++i) type.item()->copy(type.append(list, nullptr), type.at(items, i));
        }
    }
}

// ---- record types of tables

const TypeInfo& FactoryTypeResolver::operator()(std::string_view tablename) const {
    auto found = m_types.find(tablename);
    if (found == m_types.end()) Fail("Can't find type : " + std::string(tablename));
    return *found->second;
}

FactoryAot::FactoryAot()
    : FactoryAot([](std::string_view name) -> const TypeInfo& {
          const TypeInfo* type = FindType(name);
          if (!type) Fail("Can't find type : " + std::string(name));
          return *type;
      }) {}

KFSSerializer FactoryAot::Create(const KFSTable& table, const TypeInfo* type) {
    if (!type) type = &m_typeResolver(table.Name);
    if (!type->make) Fail("Can't find Serializer for " + type->name);
    std::unique_lock lock(m_lock);
    bool validate = m_validated.insert(type).second;
    lock.unlock();
    return KFSSerializer(table, *type, validate);
}

}  // namespace KFS
