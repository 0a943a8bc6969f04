#include "Script/Framework/Spare/ObjectFormatter.h"

#include <stdexcept>

namespace {

struct Place {  // one value somewhere in a record
    const ValueType* pType = nullptr;
    const void* pValue = nullptr;
};

Place Through(Place place) {  // what an optional or a shared record holds
    while (place.pType && place.pValue) {
        if (place.pType->kind == Kind::Optional) {
            place = {place.pType->item(),
                     place.pType->count(place.pValue) ? place.pType->at(const_cast<void*>(place.pValue), 0) : nullptr};
        } else {
            break;
        }
    }
    return place;
}

Place FieldOf(const TypeInfo* pType, const void* pRecord, std::string_view strName) {
    const Field* pField = pType ? pType->FieldNamed(strName) : nullptr;
    if (!pField)
        throw std::invalid_argument(
            Format("Unable to find the property {0} in type {1}.", strName, pType ? pType->name : "none"));
    return {pField->type, pField->At(pRecord)};
}
Place FieldOf(Place place, std::string_view strName) {
    if (place.pType->kind == Kind::Shared) {
        const Record* pRecord = place.pType->pointee(place.pValue);
        return pRecord ? FieldOf(TypeOf(*pRecord), pRecord, strName) : Place{};
    }
    return FieldOf(place.pType->kind == Kind::Record ? &place.pType->record() : nullptr, place.pValue, strName);
}
Place ItemOf(Place place, std::string_view strIndex) {
    const ValueType& type = *place.pType;
    const size_t iCount = type.kind == Kind::List || type.kind == Kind::Map ? type.count(place.pValue) : 0;
    for (size_t i = 0; i < iCount; ++i) {
        bool bWanted = type.kind == Kind::List && ReadInt(strIndex) == static_cast<int64_t>(i);
        if (type.kind == Kind::Map) {
            const std::string strKey = Replace(Trim(strIndex), "\"", "");
            const void* pKey = type.keyAt(place.pValue, i);
            bWanted = type.key()->kind == Kind::Text    ? *static_cast<const std::string*>(pKey) == strKey
                      : type.key()->kind == Kind::Int32 ? ReadInt(strKey) == *static_cast<const int32_t*>(pKey)
                      : type.key()->kind == Kind::Enum
                          ? EnumValue(type.key()->rows(), strKey, false) == *static_cast<const int32_t*>(pKey)
                          : false;
        }
        if (bWanted) return {type.item(), type.at(const_cast<void*>(place.pValue), i)};
    }
    throw std::invalid_argument(Format("There is nothing at the index {0}.", strIndex));
}

Place Find(const Record& source, std::string_view strPath) {
    Place place;
    bool bFirst = true;
    for (std::string_view strPart : Split(strPath, '.')) {
        const std::string strPlain = Replace(strPart, "]", "");
        const auto listPiece = Split(strPlain, '[');
        place = Through(bFirst ? FieldOf(TypeOf(source), &source, listPiece[0]) : FieldOf(place, listPiece[0]));
        bFirst = false;
        for (size_t i = 1; i < listPiece.size() && place.pValue; ++i) place = Through(ItemOf(place, listPiece[i]));
        if (!place.pValue) return {};
    }
    return place;
}

FormatArgument ArgumentOf(Place place) {
    if (!place.pValue) return std::string_view();
    auto As = [&]<class T>(const T*) { return *static_cast<const T*>(place.pValue); };
    switch (place.pType->kind) {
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
    case Kind::Text: return std::string_view(*static_cast<const std::string*>(place.pValue));
    default: throw std::invalid_argument("A value of this type has no text.");
    }
}

}  // namespace

std::string ObjectFormatter::FormatWith(std::string_view formatString, const Record* source, const Tokens& tokens) {
    std::vector<std::string> listName;
    std::vector<std::unique_ptr<std::string>> listText;  // of enumerations
    std::vector<FormatArgument> listArgument;
    for (const auto& [strName, strValue] : tokens) {
        listName.push_back(strName);
        listArgument.emplace_back(std::string_view(strValue));
    }
    std::string strOut;
    size_t iFrom = 0;
    bool bInName = false;
    for (size_t i = 0; i < formatString.size(); ++i) {
        const char c = formatString[i];
        if (c == '{') {
            if (i + 1 == formatString.size()) throw std::invalid_argument("The text ends with an open brace.");
            if (formatString[i + 1] == '{') {
                ++i;
                continue;
            }
            strOut += formatString.substr(iFrom, i + 1 - iFrom);
            iFrom = i + 1;
            bInName = true;
        } else if (bInName && (c == ':' || c == '}')) {
            const std::string strName(formatString.substr(iFrom, i - iFrom));
            const auto iKnown =
                static_cast<size_t>(std::find(listName.begin(), listName.end(), strName) - listName.begin());
            if (iKnown == listName.size()) {
                const Place place = source ? Find(*source, strName) : Place{};
                listName.push_back(strName);
                if (place.pValue && place.pType->kind == Kind::Enum) {
                    listText.push_back(std::make_unique<std::string>(
                        EnumText(place.pType->rows(), *static_cast<const int32_t*>(place.pValue))));
                    listArgument.emplace_back(std::string_view(*listText.back()));
                } else {
                    listArgument.push_back(ArgumentOf(place));
                }
            }
            strOut += std::to_string(iKnown);
            iFrom = i;
            bInName = false;
        }
    }
    strOut += formatString.substr(iFrom);
    return FormatList(strOut, listArgument.data(), listArgument.size());
}
