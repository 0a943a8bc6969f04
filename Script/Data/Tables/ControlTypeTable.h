#pragma once
// How far and in which direction a pitcher misses: weights from which the coach draws.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Play.h"

class ControlTypeTable : public KXFileTable<ControlTypeTable> {
public:
    ControlTypeTable() : KXFileTable("ClientControlType") {}
    void Read(KXTableFile& file);
    const ControlTypeData1* GetControllType1(int index) const { return At(*m_dicControlType1, index); }  // or none
    const ControlTypeData2* GetControllType2(int index) const { return At(*m_dicControlType2, index); }
    RowList<ControlTypeData1> m_dicControlType1;  // the file's first sheet
    RowList<ControlTypeData2> m_dicControlType2;  // its second

private:
    template<class R> static const R* At(const std::vector<R>& rows, int index) {
        return index >= 0 && static_cast<size_t>(index) < rows.size() ? &rows[static_cast<size_t>(index)] : nullptr;
    }
};
