#include "Script/Records/Clubs.h"

#include "engine/reflect/Describe.h"

DESCRIBE(PacketData::pd_User)
DESCRIBE(PacketData::pd_ClubMember)
DESCRIBE(PacketData::pd_AnyMember)
DESCRIBE(PacketData::pd_RequestUser)
DESCRIBE(PacketData::pd_ClubMemberOnOff)
DESCRIBE(PacketData::pd_ClubInfo)
DESCRIBE(PacketData::pd_ClubInfoBase)
DESCRIBE(PacketData::pd_Club)
DESCRIBE(PacketData::pd_ClubStats)
DESCRIBE(PacketData::pd_ClubNoti)
DESCRIBE(PacketData::pd_ClubOfflineReceived)
DESCRIBE(PacketData::pd_ClubWeeklyDonate)
DESCRIBE(PacketData::pd_ClubDailyDonateCount)
DESCRIBE(PacketData::pd_FriendlyMatchShareInfo)
DESCRIBE(PacketData::sd_ClubDonation)
DESCRIBE(PacketData::sd_ClubDonationByCard)
DESCRIBE(PacketData::pd_ClubLeagueGroup)
DESCRIBE(PacketData::pd_ClubLeagueRanking)
DESCRIBE(PacketData::pd_ClubLeagueReward)
DESCRIBE(PacketData::pd_ClubLeagueUserProgress)

namespace PacketData {

void pd_ClubMember::UpdateInfo(const pd_ClubMember& fresher) {
    pd_User::UpdateInfo(fresher);
    role = fresher.role;
    weekly_donations = fresher.weekly_donations;
    weekly_donate_reset = fresher.weekly_donate_reset;
    is_online = fresher.is_online;
    win = fresher.win;
    lose = fresher.lose;
    draw = fresher.draw;
}

int32_t pd_ClubDailyDonateCount::GetPoint(int32_t commonWeight, int32_t rareWeight, int32_t epicWeight) const {
    return common * commonWeight + rare * rareWeight + epic * epicWeight;
}

void pd_ClubDailyDonateCount::AddCount(eCardGrade grade, int32_t amount) {
    if (grade == eCardGrade::Common) common += amount;
    if (grade == eCardGrade::Rare) rare += amount;
    if (grade == eCardGrade::Epic) epic += amount;
}

void pd_ClubDailyDonateCount::SetPoint(int32_t commonCount, int32_t rareCount, int32_t epicCount) {
    common = commonCount;
    rare = rareCount;
    epic = epicCount;
}

int32_t sd_ClubDonation::GetRequestByDonateCount(eCardGrade grade) const {
    switch (grade) {
    case eCardGrade::Common: return Donation_Common;
    case eCardGrade::Rare: return Donation_Rare;
    case eCardGrade::Epic: return Donation_Epic;
    default: return 0;
    }
}

}  // namespace PacketData
