#include "Script/Framework/Spare/ObjectFormatter.h"

#include <stdexcept>

namespace {

struct Place {  // one value somewhere in a record
    const ValueType* type = nullptr;
    const void* value = nullptr;
};

Place Through(Place place) {  // what an optional or a shared record holds
    while (place.type && place.value) {
        if (place.type->kind == Kind::Optional) {
            place = {place.type->item(),
                     place.type->count(place.value) ? place.type->at(const_cast<void*>(place.value), 0) : nullptr};
        } else {
            break;
        }
    }
    return place;
}

Place FieldOf(const TypeInfo* type, const void* record, std::string_view name) {
    const Field* field = type ? type->FieldNamed(name) : nullptr;
    if (!field)
        throw std::invalid_argument(
            Format("Unable to find the property {0} in type {1}.", name, type ? type->name : "none"));
    return {field->type, field->At(record)};
}
Place FieldOf(Place place, std::string_view name) {
    if (place.type->kind == Kind::Shared) {
        const Record* record = place.type->pointee(place.value);
        return record ? FieldOf(TypeOf(*record), record, name) : Place{};
    }
    return FieldOf(place.type->kind == Kind::Record ? &place.type->record() : nullptr, place.value, name);
}
Place ItemOf(Place place, std::string_view index) {
    const ValueType& type = *place.type;
    const size_t count = type.kind == Kind::List || type.kind == Kind::Map ? type.count(place.value) : 0;
    for (size_t i = 0; i < count; ++i) {
        bool wanted = type.kind == Kind::List && ReadInt(index) == static_cast<int64_t>(i);
        if (type.kind == Kind::Map) {
            const std::string wantedKey = Replace(Trim(index), "\"", "");
            const void* key = type.keyAt(place.value, i);
            wanted = type.key()->kind == Kind::Text    ? *static_cast<const std::string*>(key) == wantedKey
                     : type.key()->kind == Kind::Int32 ? ReadInt(wantedKey) == *static_cast<const int32_t*>(key)
                     : type.key()->kind == Kind::Enum
                         ? EnumValue(type.key()->rows(), wantedKey, false) == *static_cast<const int32_t*>(key)
                         : false;
        }
        if (wanted) return {type.item(), type.at(const_cast<void*>(place.value), i)};
    }
    throw std::invalid_argument(Format("There is nothing at the index {0}.", index));
}

Place Find(const Record& source, std::string_view path) {
    Place place;
    bool isFirst = true;
    for (std::string_view part : Split(path, '.')) {
        const std::string plain = Replace(part, "]", "");
        const auto pieces = Split(plain, '[');
        place = Through(isFirst ? FieldOf(TypeOf(source), &source, pieces[0]) : FieldOf(place, pieces[0]));
        isFirst = false;
        for (size_t i = 1; i < pieces.size() && place.value; ++i) place = Through(ItemOf(place, pieces[i]));
        if (!place.value) return {};
    }
    return place;
}

FormatArgument ArgumentOf(Place place) {
    if (!place.value) return std::string_view();
    auto As = [&]<class T>(const T*) { return *static_cast<const T*>(place.value); };
    switch (place.type->kind) {
    case Kind::Bool: return As((bool*)nullptr);
    case Kind::Int8: return As((int8_t*)nullptr);
    case Kind::Int16: return As((int16_t*)nullptr);
    case Kind::Int32: return As((int32_t*)nullptr);
    case Kind::Int64: return As((int64_t*)nullptr);
    case Kind::UInt8: return As((uint8_t*)nullptr);
    case Kind::UInt16: return As((uint16_t*)nullptr);
    case Kind::UInt32: return As((uint32_t*)nullptr);
    case Kind::UInt64: return As((uint64_t*)nullptr);
    case Kind::Float: return As((float*)nullptr);
    case Kind::Double: return As((double*)nullptr);
    case Kind::Date: return As((DateTime*)nullptr);
    case Kind::Span: return As((TimeSpan*)nullptr);
    case Kind::Text: return std::string_view(*static_cast<const std::string*>(place.value));
    default: throw std::invalid_argument("A value of this type has no text.");
    }
}

}  // namespace

std::string ObjectFormatter::FormatWith(std::string_view formatString, const Record* source, const Tokens& tokens) {
    std::vector<std::string> names;
    std::vector<std::unique_ptr<std::string>> texts;  // of enumerations
    std::vector<FormatArgument> arguments;
    for (const auto& [name, value] : tokens) {
        names.push_back(name);
        arguments.emplace_back(std::string_view(value));
    }
    std::string out;
    size_t from = 0;
    bool isInName = false;
    for (size_t i = 0; i < formatString.size(); ++i) {
        const char c = formatString[i];
        if (c == '{') {
            if (i + 1 == formatString.size()) throw std::invalid_argument("The text ends with an open brace.");
            if (formatString[i + 1] == '{') {
                ++i;
                continue;
            }
            out += formatString.substr(from, i + 1 - from);
            from = i + 1;
            isInName = true;
        } else if (isInName && (c == ':' || c == '}')) {
            const std::string name(formatString.substr(from, i - from));
            const auto index = static_cast<size_t>(std::find(names.begin(), names.end(), name) - names.begin());
            if (index == names.size()) {
                const Place place = source ? Find(*source, name) : Place{};
                names.push_back(name);
                if (place.value && place.type->kind == Kind::Enum) {
                    texts.push_back(std::make_unique<std::string>(
                        EnumText(place.type->rows(), *static_cast<const int32_t*>(place.value))));
                    arguments.emplace_back(std::string_view(*texts.back()));
                } else {
                    arguments.push_back(ArgumentOf(place));
                }
            }
            out += std::to_string(index);
            from = i;
            isInName = false;
        }
    }
    out += formatString.substr(from);
    return FormatList(out, arguments.data(), arguments.size());
}
