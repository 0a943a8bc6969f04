#include "Script/Records/Teams.h"

#include "Script/Records/Cards.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Rankings.h"
#include "Script/Records/Shop.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_TeamInfo)
DESCRIBE(PacketData::pd_PVPPlayerInfo)
DESCRIBE(PacketData::pd_HitterInfo)
DESCRIBE(PacketData::pd_PitcherInfo)
DESCRIBE(PacketData::pd_ScoreInfo)
DESCRIBE(PacketData::pd_HotZoneData)
DESCRIBE(PacketData::pd_AIDifficulty)
DESCRIBE(PacketData::PlayerInfo)
DESCRIBE(PacketData::CustomTeam)

namespace PacketData {

int64_t pd_TeamInfo::PrevRank() const {
    return wc_prev_data && wc_prev_data->wc_prev_reward != 0 ? wc_prev_data->wc_prev_rank : 0;
}

int pd_HotZoneData::CellOf(Vec2 arrival) {
    constexpr float Columns[] = {-0.225f, -0.075f, 0.075f, 0.225f}, Rows[] = {1.07f, 0.87f, 0.67f, 0.47f};
    for (size_t row = 0; row < 3; ++row)
        for (size_t column = 0; column < 3; ++column)
            if (Columns[column] <= arrival.x && arrival.x <= Columns[column + 1] && Rows[row + 1] <= arrival.y &&
                arrival.y <= Rows[row])
                return static_cast<int>(3 * row + column);
    return -1;
}

int32_t CustomTeam::GetCardID(eEnterOrder orderID) const {
    switch (orderID) {
    case eEnterOrder::STARTTING_PITCHER_1: return PlayerIDToStartingPitcher1;
    case eEnterOrder::STARTTING_HITTER_1: return PlayerIDToHitter1;
    case eEnterOrder::STARTTING_HITTER_2: return PlayerIDToHitter2;
    case eEnterOrder::STARTTING_HITTER_3: return PlayerIDToHitter3;
    case eEnterOrder::STARTTING_HITTER_4: return PlayerIDToHitter4;
    case eEnterOrder::STARTTING_HITTER_5: return PlayerIDToHitter5;
    case eEnterOrder::STARTTING_HITTER_6: return PlayerIDToHitter6;
    case eEnterOrder::STARTTING_HITTER_7: return PlayerIDToHitter7;
    case eEnterOrder::STARTTING_HITTER_8: return PlayerIDToHitter8;
    case eEnterOrder::STARTTING_HITTER_9: return PlayerIDToHitter9;
    default: return 0;
    }
}

int64_t CustomTeam::GetSeq(eEnterOrder orderID) const { return TeamUID * -100000 - GetCardID(orderID); }

}  // namespace PacketData
