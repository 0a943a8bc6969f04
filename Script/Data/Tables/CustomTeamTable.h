#pragma once
// The fixed teams of the tutorial and of the test matches.
#include "Script/Data/Tables/KXBaseTable.h"
#include "Script/Records/Teams.h"

class CustomTeamTable : public KXFileTable<CustomTeamTable> {
public:
    CustomTeamTable() : KXFileTable("CustomTeam") {}
    void Read(KXTableFile& file);
    const PacketData::CustomTeam* Get(eCustomTeamType type) const {
        return FindRow(m_Data, &PacketData::CustomTeam::TeamType, type);
    }
    // The number of a card as a player of such a team.
    static int64_t GetSeq(int cardID, int64_t teamUID) { return teamUID * -100000 - cardID; }
    RowList<PacketData::CustomTeam> m_Data;
};
