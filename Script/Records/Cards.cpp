#include "Script/Records/Cards.h"

#include "Script/Records/Account.h"
#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_PlayerData)
DESCRIBE(PacketData::pd_PlayerDataWithShard)
DESCRIBE(PacketData::pd_PlayerDatas)
DESCRIBE(PacketData::pd_PlayerReward)
DESCRIBE(PacketData::pd_PlayerStatData)
DESCRIBE(PacketData::pd_PlayerInfo)
DESCRIBE(PacketData::pd_PlayerGlobalSkill)
DESCRIBE(PacketData::pd_PlayerRecordInfo)
DESCRIBE(PacketData::pd_PlayerRecordData)
DESCRIBE(PacketData::pd_Lineup)
DESCRIBE(PacketData::pd_VexorLeagueLineup)

namespace PacketData {

void pd_PlayerStatData::AddStat(const pd_PlayerStatData& other) {
    Power += other.Power;
    Contact += other.Contact;
    RunSpeed += other.RunSpeed;
    Throwing += other.Throwing;
    Defend += other.Defend;
    Control += other.Control;
    Stamina += other.Stamina;
    Velocity += other.Velocity;
    Movement += other.Movement;
    Spin += other.Spin;
}

std::shared_ptr<pd_PlayerData> pd_PlayerData::CopyTo() const { return std::make_shared<pd_PlayerData>(*this); }
pd_PlayerData& pd_PlayerDatas::CopyTo(pd_PlayerData& target) const { return target = *this; }

eGroupPosition pd_Lineup::LineupPosition(int32_t slot) {
    if (slot == 0) return eGroupPosition::Pitcher;
    if (slot == 1) return eGroupPosition::Catcher;
    return slot >= 2 && slot <= 5 ? eGroupPosition::InFielder : eGroupPosition::OutFielder;
}

eDefensePosition pd_Lineup::GetDefensePosition(int32_t slot) {
    return slot >= 0 && slot <= 9 ? static_cast<eDefensePosition>(slot + 1) : eDefensePosition::NONE;
}

}  // namespace PacketData
