#pragma once
// Described records as document values and back: what JSON and BSON share.
#include "engine/data/Json.h"

namespace engine {

struct MappingRules {
    bool typeNames = true;  // where a record's class differs from the declared one
    bool secrets = true;    // members with tokens
    bool nones = false;     // members that hold nothing
    bool noneItems = true;  // false: a missing record in a list or map, which no reader takes, is an error
    enum { Nothing, Zeros, ZerosAsMade } leaveOut = Nothing;  // ZerosAsMade: only where the constructor makes zero too
};

JsonValue ToValue(const TypeInfo& type, const void* record, const MappingRules& rules);
void FromValue(const TypeInfo& type, void* record, const JsonValue& from);  // throws DataError

}  // namespace engine
