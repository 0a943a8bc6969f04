#include "Script/Data/Tables/CustomTeamTable.h"

void CustomTeamTable::Read(KXTableFile& file) { m_Data = file.Rows<PacketData::CustomTeam>(); }
