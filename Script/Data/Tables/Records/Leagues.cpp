#include "Script/Data/Tables/Records/Leagues.h"

#include "engine/reflect/Describe.h"

DESCRIBE(StaticData::sd_EventMode)
DESCRIBE(StaticData::sd_EventModeBanPlayer)
DESCRIBE(StaticData::sd_EventPromotionQuest)
DESCRIBE(StaticData::sd_ClubLeague)
DESCRIBE(StaticData::sd_ClubLeagueReward)
DESCRIBE(StaticData::sd_ClubRankReward)
DESCRIBE(StaticData::sd_VexorLeagueSeason)
DESCRIBE(StaticData::sd_VexorLeagueMatching)
DESCRIBE(StaticData::sd_VexorLeagueSlotInfo)
DESCRIBE(StaticData::sd_VexorReward)
DESCRIBE(StaticData::sd_WorldClassRankRewardInfo)
DESCRIBE(StaticData::sd_WorldClassStadiumInfo)
DESCRIBE(sd_ClubGiftData)

namespace StaticData {

void sd_EventModeBanPlayer::Restructure() {
    m_BanPlayerIDN.clear();
    std::string players = Replace(Replace(BanPlayerIDN, "[", ""), "]", "");
    for (std::string_view part : Split(players, ',')) {
        if (auto player = ReadInt(part)) m_BanPlayerIDN.push_back(static_cast<int32_t>(*player));
        else if (!Trim(part).empty()) LogError(Format("banned players: \"{0}\" is no number", part));
    }
}

void sd_ClubLeague::SetLeagueInfo() {
    Tire = 1;
    League = eClubLeague::Bronze;
    for (eClubLeague league : ValuesOf<eClubLeague>()) {
        std::string name = NameOf(league);
        if (ClubLeague.find(name) == std::string::npos) continue;
        League = league;
        if (auto tier = ReadInt(Replace(ClubLeague, name, ""))) Tire = static_cast<int32_t>(*tier);
        else LogError(Format("club league {0}: \"{1}\" names no tier", ClubLeagueUIDN, ClubLeague));
        return;
    }
}

}  // namespace StaticData
