#pragma once
// How each pitch flies, for each hand: the points of its flight with their speeds and angles.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Data/Tables/Records/Play.h"

class PitchingTable : public KXFileTable<PitchingTable> {
public:
    using Points = OrderedMap<int, PitchingPointData>;  // by number

    PitchingTable() : KXFileTable("ClientPitching") {}
    void Read(KXTableFile& file);

    // A sheet whose name ends with the rules hub's pitching type goes before the plain one. None, reported, when there
    // is neither.
    const Points* GetPitchingData(ePitchType type, eDirection hand);
    const Points* GetPitchingData(const std::string& name) const;
    static void SetVariation(PitchingPointData& point);  // m_Variation from its text
    // A developer's edit of one point. It holds in this game alone, until the table is read again.
    void ChangePoint(ePitchType type, eDirection hand, PitchingPointData point);

    RowMap<std::string, Points> m_Data;

private:
    struct Found {  // what was asked before
        int iPitcingType = -1;
        const Points* pPoints = nullptr;
    };
    std::vector<Found> m_listFound;
};
