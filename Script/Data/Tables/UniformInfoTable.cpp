#include "Script/Data/Tables/UniformInfoTable.h"

void UniformInfoTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<UniformInfoData>(), &UniformInfoData::Uniform);
}
