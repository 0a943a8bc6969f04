#pragma once
// The models that all league screens read.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/LeagueInfoTable.h"
#include "Script/Records/GameConfig.h"

namespace LeagueUI {

using ClientGameData::GameDataManager;
using ClientGameData::TableOf;

inline ClientGameData::SeasonInfo& Season() { return *GameDataManager::GetData<ClientGameData::SeasonInfo>(); }
inline ClientGameData::WorldClass& Rankings() { return *GameDataManager::GetData<ClientGameData::WorldClass>(); }
inline ClientGameData::UserInfo& User() { return *GameDataManager::GetData<ClientGameData::UserInfo>(); }

inline bool HasLeagueFund() { return User().Data().GrowthfundTrophy; }
inline int SeasonID() { return Season().SeasonPassData ? Season().SeasonPassData->seasonpass_idn : 0; }
inline bool HasRankingBegun() { return SeasonID() >= GameConfig::WorldClassRankingStartSeasonIDN(); }

}  // namespace LeagueUI
