#include "Script/Data/Rules/HardValueTable.h"

#include <cstring>
#include <set>

#include "Script/Data/Rules/CheckSumData.h"
#include "Script/Data/Tables/KXJson.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"

namespace {

// Calls visit(name, value) for each stored constant, in the order of the bytes.
template<class V> void EachStored(HardValues& values, V&& visit) {
#define STORED(type, name, ...) visit(#name, values.name);
#define KEPT(type, name, ...)
#define AGAIN(name) visit(#name, values.name);
#include "Script/Data/Rules/HardValues.inc"
#undef STORED
#undef KEPT
#undef AGAIN
}

struct ByteReader {
    std::span<const std::byte> left;

    template<class T> T Plain() {
        if (left.size() < sizeof(T)) throw std::runtime_error("The bytes of the balance table end early");
        T value;
        std::memcpy(&value, left.data(), sizeof(T));
        left = left.subspan(sizeof(T));
        return value;
    }
    void Read(int& value) { value = Plain<int32_t>(); }
    void Read(float& value) { value = Plain<float>(); }
    void Read(bool& value) { value = Plain<uint8_t>() != 0; }
    void Read(Vec2& value) { value = Plain<Vec2>(); }
    void Read(Vec3& value) { value = Plain<Vec3>(); }
    void Read(Vec4& value) { value = Plain<Vec4>(); }
    template<class T> void Read(std::vector<T>& list) {
        constexpr size_t Least = std::is_class_v<T> && !std::is_trivially_copyable_v<T> ? sizeof(int32_t) : sizeof(T);
        auto count = Plain<int32_t>();
        if (count < 0 || static_cast<size_t>(count) > left.size() / Least)
            throw std::runtime_error("A list of the balance table is longer than its bytes");
        list.resize(static_cast<size_t>(count));
        for (T& item : list) Read(item);
    }
};

struct ByteWriter {
    Bytes bytes;

    template<class T> void Plain(const T& value) {
        auto* data = reinterpret_cast<const std::byte*>(&value);
        bytes.insert(bytes.end(), data, data + sizeof(T));
    }
    void Write(bool value) { Plain(static_cast<uint8_t>(value)); }
    template<class T> void Write(const T& value) { Plain(value); }
    template<class T> void Write(const std::vector<T>& list) {
        Plain(static_cast<int32_t>(list.size()));
        for (const T& item : list) Write(item);
    }
};

// A missing member reads as 0 or an empty list.
void FromNode(const JsonValue& node, int& value) { value = static_cast<int>(node.Int()); }
void FromNode(const JsonValue& node, float& value) { value = static_cast<float>(node.Number()); }
void FromNode(const JsonValue& node, bool& value) { value = node.Flag(); }
void FromNode(const JsonValue& node, Vec2& value) {
    FromNode(node[0], value.x);
    FromNode(node[1], value.y);
}
void FromNode(const JsonValue& node, Vec3& value) {
    FromNode(node[0], value.x);
    FromNode(node[1], value.y);
    FromNode(node[2], value.z);
}
void FromNode(const JsonValue& node, Vec4& value) {
    FromNode(node[0], value.x);
    FromNode(node[1], value.y);
    FromNode(node[2], value.z);
    FromNode(node[3], value.w);
}
template<class T> void FromNode(const JsonValue& node, std::vector<T>& list) {
    list.resize(node.IsList() ? node.Count() : 0);
    for (size_t i = 0; i < list.size(); ++i) FromNode(node[i], list[i]);
}

bool Fits(const JsonValue& node, int) { return node.GetKind() == JsonValue::Kind::Int; }
bool Fits(const JsonValue& node, float) {
    return node.GetKind() == JsonValue::Kind::Int || node.GetKind() == JsonValue::Kind::Number;
}
bool Fits(const JsonValue& node, bool) { return node.GetKind() == JsonValue::Kind::Flag; }
template<class V>
    requires(std::is_same_v<V, Vec2> || std::is_same_v<V, Vec3> || std::is_same_v<V, Vec4>)
bool Fits(const JsonValue& node, V) {
    return node.Count() == sizeof(V) / sizeof(float) &&
           std::all_of(node.Items().begin(), node.Items().end(),
                       [](const JsonValue& item) { return Fits(item, 0.0f); });
}
template<class T> bool Fits(const JsonValue& node, const std::vector<T>&) {
    return node.IsList() &&
           std::all_of(node.Items().begin(), node.Items().end(), [](const JsonValue& item) { return Fits(item, T()); });
}

}  // namespace

const HardValueTable* Single::HardValue() {
    KXTableData* tables = TableData();
    return tables ? tables->GetTable<HardValueTable>() : nullptr;
}

std::optional<bool> HardValueTable::LoadJsonTable(const KXJson* json, std::string_view) {
    if (!json) return false;
    const JsonValue& node = json->Node()["HardValue"][0];
    if (node.IsNone()) return false;
    EachStored(*this, [&](std::string_view name, auto& value) { FromNode(node[name], value); });
    m_bIsLoadTable = true;
    return true;
}

std::vector<std::string> HardValueTable::Mistakes(const JsonValue& document) {
    const JsonValue& node = document["HardValue"][0];
    std::vector<std::string> mistakes;
    std::set<std::string_view> known;
    HardValues values;
    EachStored(values, [&](std::string_view name, const auto& value) {
        if (!known.insert(name).second) return;  // stored twice in the bytes
        if (!node.Has(name)) mistakes.push_back(Format("{0} is missing", name));
        else if (!Fits(node[name], value)) mistakes.push_back(Format("{0} has a value of another kind", name));
    });
    for (const JsonValue& member : node.Items())
        if (!known.contains(member.Name())) mistakes.push_back(Format("there is no constant {0}", member.Name()));
    return mistakes;
}

std::optional<bool> HardValueTable::LoadBytesTable(const Bytes* bytes) {
    if (!bytes) return false;
    if (!CheckSumData::VerifyChecksum(m_strFileName))
        LogWarning("The balance table isn't the one that the game shipped with");
    HardValues values = *this;  // a damaged file changes nothing
    ByteReader reader{*bytes};
    EachStored(values, [&](std::string_view, auto& value) { reader.Read(value); });
    static_cast<HardValues&>(*this) = std::move(values);
    m_bIsLoadTable = true;
    return true;
}

Bytes HardValueTable::GetBytesTable() {
    if (!IsLoadTable()) LoadJson(m_strFileName);
    ByteWriter writer;
    EachStored(*this, [&](std::string_view, auto& value) { writer.Write(value); });
    return std::move(writer.bytes);
}

Vec3 HardValueTable::GetBallBoundDescreaseGap(int boundCount) const {
    auto count = static_cast<float>(boundCount);
    for (Vec3 row : l_CollDescreaseGap)
        if (row.x <= count && count <= row.y) return row;
    return {};
}
