#include "server/RequestLimits.h"

#include "engine/data/Json.h"
#include "server/Basics.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

void CheckRecord(const TypeInfo& type, const void* record);

int LongestText(const Field& field) {
    if (field.name == "Msg") return TheWorldRules().ChatBytes;
    return field.name == "device_info" ? Rules().DeviceInfoBytes : Rules().TextBytes;
}

void CheckValue(const Field& field, const ValueType& type, const void* value) {
    switch (type.kind) {
    case Kind::Text:
        if (std::ssize(*static_cast<const std::string*>(value)) > LongestText(field))
            throw Bad(field.name + " is too long");
        return;
    case Kind::Record: return CheckRecord(type.record(), value);
    case Kind::Shared:
        if (const Record* record = type.pointee(value)) CheckRequestLimits(*record);
        return;
    case Kind::List:
    case Kind::Map:
    case Kind::Optional:
        if (std::cmp_greater(type.count(value), Rules().ListEntries)) throw Bad(field.name + " has too many entries");
        for (size_t i = 0; i < type.count(value); ++i)
            CheckValue(field, *type.item(), type.at(const_cast<void*>(value), i));
        return;
    default: return;
    }
}

void CheckRecord(const TypeInfo& type, const void* record) {
    for (const Field& field : type.fields) CheckValue(field, *field.type, field.At(record));
}

}  // namespace

void CheckRequestLimits(const Record& message) { CheckRecord(OwnType(message), &message); }

}  // namespace Server
