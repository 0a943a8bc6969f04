#pragma once
// The builds of the players: the scale of each bone, and how much higher or lower the body stands.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Presentation.h"

class KXBodyTypeTable : public KXFileTable<KXBodyTypeTable> {
public:
    KXBodyTypeTable() : KXFileTable("ClientBodyType") {}
    void Read(KXTableFile& file);
    const KXBodyTypeData* Item(int index) const { return m_Data->Find(index); }  // or none
    int GetCount() const { return static_cast<int>(m_Data->Size()); }
    const OrderedMap<int, KXBodyTypeData>& Data() const { return *m_Data; }
    RowMap<int, KXBodyTypeData> m_Data;

    // Not called by the game itself.
    bool IsKey(int index) const { return m_Data->Has(index); }
};
