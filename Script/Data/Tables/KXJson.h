#pragma once
// The two other forms in which a table may come: a JSON document and plain bytes.
#include "Script/Game.h"

#include "engine/data/Json.h"

namespace engine {
struct TextAsset;
}

class KXJson {
public:
    KXJson() = default;
    explicit KXJson(std::string_view fileName);  // JSons/NAME.json of content; throws when it can't be read
    const JsonValue& GetNodeToJsonFile(const std::string& path);
    const std::string& String() const { return m_strJson; }
    const JsonValue& Node() const { return m_pJsonNode; }
    bool CheckJson() const { return !m_pJsonNode.IsNone(); }

private:
    std::string m_strJson;
    JsonValue m_pJsonNode;
};

class KXBytes {
public:
    KXBytes() = default;
    explicit KXBytes(std::string_view name);
    bool CheckBytes() const { return m_pTextAsset != nullptr; }
    Bytes GetBytes() const;

private:
    std::shared_ptr<const TextAsset> m_pTextAsset;
};
