#pragma once
// What a table file says of its columns.
#include <cstdint>
#include <string>

#include <stdexcept>

#include "engine/reflect/Reflect.h"

namespace KFS {

using namespace engine;

// The form of one stored value, little-endian. The half kinds hold values from 0 to the largest of the signed type of
// their width, so that signed and unsigned fields alike take them.
NAMED_ENUM(KFSValueType, type_bool = 0, type_sbyte, type_byte, type_byte_half, type_short, type_ushort, type_short_half,
           type_int, type_uint, type_int_half, type_long, type_float, type_double, type_string, type_datetime,
           type_vector2, type_vector3, type_vector4)

// How a column gives each row its value: one after the other; one for all rows; or by 8-bit or 16-bit positions in a
// dictionary of distinct values that stands before the rows.
NAMED_ENUM(KFSIndexType, None = 0, Single, Index, Index2)

struct KFSFieldInfo {
    std::string Name, Description;
    KFSValueType FieldType{};
    KFSIndexType IndexType{};
    int DictionaryCount = 0;
    int DictionaryLength = 0, DataLength = 0;  // bytes
    int64_t Offset = 0;                        // from the start of the table's data

    // Bytes of one value; 0 for texts, whose length varies.
    size_t GetTypeLength() const;
};

[[noreturn]] inline void Fail(const std::string& why) { throw std::runtime_error(why); }

}  // namespace KFS
