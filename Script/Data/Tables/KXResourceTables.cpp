#include "Script/Data/Tables/KXResourceTables.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/Records/Presentation.h"

void KXResourceTable::Read(KXTableFile& file) {
    OrderedMap<std::string, std::string> paths;
    for (size_t i = 0; i < file.SheetCount(); ++i) {
        const std::string strFolder = Replace(file.SheetName(i), "_", "/") + "/";
        for (const ResourceTableData& row : file.Sheet<ResourceTableData>(i))
            if (!paths.Add(KXResourceData::GetNameKey(row.Path), strFolder + row.Path))
                throw std::runtime_error("The resource " + row.Path + " stands twice");
    }
    m_Data = std::move(paths);
}
const std::string& KXResourceTable::GetResoucesPath(std::string_view strName) {
    static const std::string strNone;
    const std::string* pPath = m_Data->Find(Lower(strName));
    return pPath ? *pPath : strNone;
}
bool KXResourceTable::IsContain(std::string_view strPath) const {
    return m_Data->Has(KXResourceData::GetNameKey(strPath));
}

void KXPreLoadResourceTable::Read(KXTableFile& file) {
    std::vector<std::string> names;
    for (const PreLoadResourceData& row : file.Rows<PreLoadResourceData>()) names.push_back(Lower(row.FileName));
    m_Data = std::move(names);
}
