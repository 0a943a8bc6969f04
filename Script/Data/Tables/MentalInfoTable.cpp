#include "Script/Data/Tables/MentalInfoTable.h"

void MentalInfoTable::Read(KXTableFile& file) { m_Data = file.Rows<StaticData::sd_MentalInfo>(); }
