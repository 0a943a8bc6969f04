#pragma once
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Play.h"

class EquipmentTable : public KXFileTable<EquipmentTable> {
public:
    EquipmentTable() : KXFileTable("ClientEquipmentTable") {}
    void Read(KXTableFile& file);
    const EquipmentData* GetData(int id) const { return m_Data->Find(id); }  // or none
    RowMap<int, EquipmentData> m_Data;
};
