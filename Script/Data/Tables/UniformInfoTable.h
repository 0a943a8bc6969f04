#pragma once
// How each uniform is drawn: colours of names and numbers, cap, helmet, materials.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Presentation.h"

class UniformInfoTable : public KXFileTable<UniformInfoTable> {
public:
    UniformInfoTable() : KXFileTable("ClientUniformInfoTable") {}
    void Read(KXTableFile& file);
    const UniformInfoData* GetData(std::string_view uniform) {  // or none
        return m_Data->Find(std::string(uniform));
    }
    RowMap<std::string, UniformInfoData> m_Data;
};
