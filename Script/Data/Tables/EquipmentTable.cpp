#include "Script/Data/Tables/EquipmentTable.h"

void EquipmentTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<EquipmentData>(), &EquipmentData::EquipmentID);
}
