#pragma once
// Where fielders and umpires stand, for each shift and each placing of the runners.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Play.h"

class DefensePosTable : public KXFileTable<DefensePosTable> {
public:
    using Situations = OrderedMap<int, DefensePosData>;  // by the placing of the runners

    DefensePosTable() : KXFileTable("ClientDefensePos") {}
    void Read(KXTableFile& file);

    // The rules hub's shift, when one is set, goes before the one asked for; a bunt makes no difference.
    const Situations* GetDefensePosToList(eDirection direction, bool isBunt, eSimulCtrlShift shift) const;
    const DefensePosData* GetDefensePosData(eDirection direction, bool isBunt, int safeInfo, eSimulCtrlShift shift);

    RowMap<std::string, Situations> m_Data;
    std::string szTest;  // the choice that was logged last

private:
    static constexpr int SheetCount = 8;
    std::array<const Situations*, SheetCount> m_listSheets{};
};
