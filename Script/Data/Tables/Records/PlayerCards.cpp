#include "Script/Data/Tables/Records/PlayerCards.h"

#include "engine/reflect/Describe.h"

DESCRIBE(StaticData::sd_PlayerCard)
DESCRIBE(StaticData::sd_CardUpgrade)
DESCRIBE(StaticData::sd_CardStat)
DESCRIBE(StaticData::sd_UserLevel)
DESCRIBE(StaticData::sd_UserLevelReward)
DESCRIBE(StaticData::sd_LeagueInfo)
DESCRIBE(StaticData::sd_PlayerSkill)
DESCRIBE(StaticData::sd_MentalInfo)
DESCRIBE(StaticData::sd_ExchangeEliteShard)
DESCRIBE(StaticData::sd_PlayerLevelBoosting)
DESCRIBE(StaticData::sd_Nickname)

namespace StaticData {

eDirection sd_PlayerCard::BattingDirection() const {
    return BattingHand == eDirectionBatting::Left ? eDirection::Left : eDirection::Right;
}

std::string sd_LeagueInfo::ResourceName() const {
    return IsUpperLeague() ? "Stadium_" + League : Format("Stadium_{0:D2}", LeagueIDN);
}

std::string sd_LeagueInfo::SpriteName() const {
    return Format("stadium_{0:D2}", IsUpperLeague() ? LeagueIDN - 11 : LeagueIDN - 1);
}

}  // namespace StaticData
