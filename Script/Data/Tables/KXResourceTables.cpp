#include "Script/Data/Tables/KXResourceTables.h"

#include "Script/Data/Tables/KXResourceData.h"
#include "Script/Data/Tables/Records/Presentation.h"

void KXResourceTable::Read(KXTableFile& file) {
    OrderedMap<std::string, std::string> paths;
    for (size_t i = 0; i < file.SheetCount(); ++i) {
        const std::string folder = Replace(file.SheetName(i), "_", "/") + "/";
        for (const ResourceTableData& row : file.Sheet<ResourceTableData>(i))
            if (!paths.Add(KXResourceData::GetNameKey(row.Path), folder + row.Path))
                throw std::runtime_error("The resource " + row.Path + " stands twice");
    }
    m_Data = std::move(paths);
}
const std::string& KXResourceTable::GetResoucesPath(std::string_view name) {
    static const std::string none;
    const std::string* path = m_Data->Find(Lower(name));
    return path ? *path : none;
}
bool KXResourceTable::IsContain(std::string_view path) const { return m_Data->Has(KXResourceData::GetNameKey(path)); }

void KXPreLoadResourceTable::Read(KXTableFile& file) {
    std::vector<std::string> names;
    for (const PreLoadResourceData& row : file.Rows<PreLoadResourceData>()) names.push_back(Lower(row.FileName));
    m_Data = std::move(names);
}
