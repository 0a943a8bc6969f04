/*
 * Wraps the lookups of the season, ranking and user models and derives a few answers from them at
 * each call, storing nothing.
 */
#pragma once
// The models that all league screens read.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Records/GameConfig.h"

namespace LeagueUI {

using ClientGameData::GameDataManager;
using ClientGameData::Model;

inline ClientGameData::SeasonInfo& Season() { return Model<ClientGameData::SeasonInfo>(); }
inline ClientGameData::WorldClass& Rankings() { return Model<ClientGameData::WorldClass>(); }
inline ClientGameData::UserInfo& User() { return Model<ClientGameData::UserInfo>(); }

inline bool HasLeagueFund() { return User().Data().GrowthfundTrophy; }
// Without season pass data the ID is 0, so HasRankingBegun is then false for any start above 0.
inline int SeasonID() { return Season().SeasonPassData ? Season().SeasonPassData->seasonpass_idn : 0; }
inline bool HasRankingBegun() { return SeasonID() >= GameConfig::WorldClassRankingStartSeasonIDN(); }

}  // namespace LeagueUI
