#pragma once
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/PlayerCards.h"

class MentalInfoTable : public KXFileTable<MentalInfoTable> {
public:
    MentalInfoTable() : KXFileTable("Mental") {}
    void Read(KXTableFile& file);
    RowList<StaticData::sd_MentalInfo> m_Data;

    // Not called by the game itself.
    const std::vector<StaticData::sd_MentalInfo>& Get_MentalInfoList() { return *m_Data; }
};
