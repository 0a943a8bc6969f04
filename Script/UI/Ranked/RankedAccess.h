#pragma once
// What the ranked mode's screens all read: its two models, its design table and the account's cards.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/VexorLeague.h"
#include "Script/ClientGameData/VexorLeagueLineUp.h"
#include "Script/Data/Tables/LeagueTables.h"

namespace Ranked {

using ClientGameData::Contains;

using ClientGameData::Model;
inline ClientGameData::VexorLeague& League() { return Model<ClientGameData::VexorLeague>(); }
inline ClientGameData::VexorLeagueLineUp& Roster() { return Model<ClientGameData::VexorLeagueLineUp>(); }
inline ClientGameData::PlayersBaseInfo& Cards() { return Model<ClientGameData::PlayersBaseInfo>(); }
inline VexorLeagueTable& Table() { return TableOf<VexorLeagueTable>(); }

}  // namespace Ranked
