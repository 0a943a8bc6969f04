#include "Script/Data/Tables/ClubTables.h"

#include "Script/Framework/KXUtil.h"

void ClubLeagueTable::Read(KXTableFile& file) {
    auto leagues = file.Sheet<StaticData::sd_ClubLeague>("ClubLeague");
    for (StaticData::sd_ClubLeague& league : leagues) league.SetLeagueInfo();
    m_LeagueData = std::move(leagues);
    m_LeagueRewardData = file.Sheet<StaticData::sd_ClubLeagueReward>("SingleLeagueReward");
    m_RankRewardData = file.Sheet<StaticData::sd_ClubRankReward>("RankReward");
    file.Drop({"ClubLeagueSetup"});
}

const StaticData::sd_ClubLeague* ClubLeagueTable::Get_League(int clubLeagueUIDN) {
    return FindRow(m_LeagueData, &StaticData::sd_ClubLeague::ClubLeagueUIDN, clubLeagueUIDN);
}

const StaticData::sd_ClubLeague* ClubLeagueTable::Get_LeagueByPoint(int leaguePoint) {
    const StaticData::sd_ClubLeague* reached = nullptr;
    for (const auto& league : m_LeagueData)
        if (league.CutLine <= std::max(leaguePoint, 0)) reached = &league;
    return reached;
}

void ClubDonationTable::Read(KXTableFile& file) {
    m_Data_Donation = file.Sheet<PacketData::sd_ClubDonation>("ClubDonation");
    m_Data_Card = file.Sheet<PacketData::sd_ClubDonationByCard>("ClubDonationByCard");
    for (const auto& rule : m_Data_Donation) ClubDonationMaxLeague = std::max(ClubDonationMaxLeague, rule.League);
}

const PacketData::sd_ClubDonation* ClubDonationTable::GetClubDonation(int league) {
    return FindRow(m_Data_Donation, &PacketData::sd_ClubDonation::League,
                   std::min(std::max(league, 1), ClubDonationMaxLeague));
}

const PacketData::sd_ClubDonationByCard* ClubDonationTable::GetClubDonationByCard(eCardGrade grade) {
    return FindRow(m_Data_Card, &PacketData::sd_ClubDonationByCard::CardGrade, grade);
}

const std::vector<PacketData::sd_ClubDonationByCard>& ClubDonationTable::GetAllClubDonationByCard() {
    return *m_Data_Card;
}

bool ClubDonationTable::IsEnableCardRequest(int league, eCardGrade grade) {
    const PacketData::sd_ClubDonation* rule = GetClubDonation(league);
    if (!rule) return false;
    switch (grade) {
    case eCardGrade::Common: return rule->Donation_Common >= 1;
    case eCardGrade::Rare: return rule->Donation_Rare >= 1;
    case eCardGrade::Epic: return rule->Donation_Epic >= 1;
    default: return false;
    }
}

void ClubGiftTable::Read(KXTableFile& file) { m_Data = file.Rows<sd_ClubGiftData>(); }
const sd_ClubGiftData* ClubGiftTable::Get(int id) { return FindRow(m_Data, &sd_ClubGiftData::ID, id); }
const sd_ClubGiftData* ClubGiftTable::Get(std::string_view productID) {
    return FindRow(m_Data, &sd_ClubGiftData::ProductID, productID);
}

void ClubLogoTable::Read(KXTableFile& file) { m_Data = file.Rows<sd_ClubLogoData>(); }
const sd_ClubLogoData* ClubLogoTable::Get(PacketData::eClubLogo logoType) {
    if (const sd_ClubLogoData* logo = FindRow(m_Data, &sd_ClubLogoData::LogoType, logoType)) return logo;
    KXUtil::LogError("Invalid ClubLogo {0}", logoType);
    return FindRow(m_Data, &sd_ClubLogoData::LogoType, PacketData::eClubLogo::BEAR);
}
std::vector<const sd_ClubLogoData*> ClubLogoTable::GetUnLockList(int targetLeague) const {
    std::vector<const sd_ClubLogoData*> list;
    for (const sd_ClubLogoData& logo : m_Data)
        if (logo.UnlockClubLeague == targetLeague) list.push_back(&logo);
    return list;
}

DESCRIBE(sd_ClubLogoData)
