#include "Script/Data/Tables/KXJson.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/KXResourceTables.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "engine/scene/Assets.h"

KXJson::KXJson(std::string_view strFileName) {
    const std::string strPath = "JSons/" + std::filesystem::path(strFileName).stem().string() + ".json";
    try {
        GetNodeToJsonFile(strPath);
    } catch (const std::exception& e) {
        throw std::runtime_error("Read Json Fail : " + strPath + ": " + e.what());
    }
}

const JsonValue& KXJson::GetNodeToJsonFile(const std::string& strPath) {
    auto bytes = ReadContent(strPath);
    if (!bytes) throw std::runtime_error("There is no such file");
    m_strJson = AsText(*bytes);
    return m_pJsonNode = JsonValue::Parse(m_strJson);
}

KXBytes::KXBytes(std::string_view strName) {
    if (TableOf<KXResourceTable>().IsContain(strName)) m_pTextAsset = Single::ResourceData()->GetTextAsset(strName);
}
Bytes KXBytes::GetBytes() const { return m_pTextAsset ? AsBytes(m_pTextAsset->text) : Bytes(); }
