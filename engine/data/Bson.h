#pragma once
// BSON, the form of message bodies. Any thread.
#include "engine/data/Json.h"

namespace engine {

// A member is left out when it holds nothing, or when it is zero and the constructor makes zero too.
Bytes ToBson(const TypeInfo& type, const void* record);
void FromBson(const TypeInfo& type, void* record, std::span<const std::byte> bytes);  // throws DataError

template<class T> Bytes ToBson(const T& record) { return ToBson(OwnTypeOf(record), &record); }
template<class T> T FromBson(std::span<const std::byte> bytes) {  // bytes behind the document are passed over
    T record;
    FromBson(TypeOf<T>(), &record, bytes);
    return record;
}

// Documents of any form.
Bytes ValueToBson(const JsonValue& map);
JsonValue BsonToValue(std::span<const std::byte> bytes);  // throws DataError

}  // namespace engine
