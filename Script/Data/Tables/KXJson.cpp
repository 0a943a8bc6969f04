#include "Script/Data/Tables/KXJson.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/KXResourceTables.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Assets.h"

KXJson::KXJson(std::string_view fileName) {
    const std::string path = "JSons/" + std::filesystem::path(fileName).stem().string() + ".json";
    try {
        GetNodeToJsonFile(path);
    } catch (const std::exception& e) {
        throw std::runtime_error("Read Json Fail : " + path + ": " + e.what());
    }
}

const JsonValue& KXJson::GetNodeToJsonFile(const std::string& path) {
    auto bytes = ReadContent(path);
    if (!bytes) throw std::runtime_error("There is no such file");
    m_strJson = AsText(*bytes);
    return m_pJsonNode = JsonValue::Parse(m_strJson);
}

KXBytes::KXBytes(std::string_view name) {
    if (TableOf<KXResourceTable>().IsContain(name)) m_pTextAsset = Single::ResourceData()->GetTextAsset(name);
}
Bytes KXBytes::GetBytes() const { return m_pTextAsset ? AsBytes(m_pTextAsset->text) : Bytes(); }
