#include "Script/Data/Tables/ControlTypeTable.h"

void ControlTypeTable::Read(KXTableFile& file) {
    m_dicControlType1 = file.Sheet<ControlTypeData1>(size_t(0));
    m_dicControlType2 = file.Sheet<ControlTypeData2>(size_t(1));
}
