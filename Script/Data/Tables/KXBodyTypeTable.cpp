#include "Script/Data/Tables/KXBodyTypeTable.h"

void KXBodyTypeTable::Read(KXTableFile& file) {
    m_Data = RowsByKey(file.Rows<KXBodyTypeData>(), &KXBodyTypeData::BodyTypeIndex);
}
