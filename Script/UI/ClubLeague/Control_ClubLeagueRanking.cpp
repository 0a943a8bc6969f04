#include "Script/UI/ClubLeague/Control_ClubLeagueRanking.h"

#include "Script/UI/ClubLeague/ClubLeagueAccess.h"
#include "Script/UI/ClubLeague/ClubLeagueRules.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/ui/Sprite.h"

void Control_ClubLeagueRanking::Set(const PacketData::pd_ClubLeagueRanking& entry) {
    constexpr int Medals = 3;
    mRankingData = entry;
    const bool hasMedal = entry.now_rank >= 1 && entry.now_rank <= Medals;
    Go_TopRank->Object().SetActive(hasMedal);
    if (hasMedal) Go_TopRank->sprite = ClubLeagueRules::RankSprite(entry.now_rank);
    Label_NormalRank->Object().SetActive(!hasMedal);
    Write(Label_NormalRank, entry.now_rank < 1 ? "-" : std::to_string(entry.now_rank));
    Go_CountingHigh->SetActive(entry.now_rank > entry.previous_rank);
    Write(Label_CountingHigh, entry.now_rank - entry.previous_rank);

    const StaticData::sd_ClubLeague& league = ClubUI::LeagueOf(entry.now_trophy);
    ClubLogo->Set(entry.club_logo, league.League, league.Tire);
    ClubName->Set(entry.club_name, league.League);
    ClubTrophy->Set(league.League, league.Tire);
    Write(Label_ClubTrophy, entry.now_trophy);
}

void Control_ClubLeagueRanking::Set(const PacketData::pd_ClubInfoBase& club) {
    PacketData::pd_ClubLeagueRanking entry;
    entry.club_idx = club.club_idx;
    entry.club_name = club.name;
    entry.club_logo = club.logo;
    entry.previous_rank = entry.now_rank = club.clubleague_ranking;
    entry.previous_trophy = entry.now_trophy = club.clubleague_trophy;
    Set(entry);
}

void Control_ClubLeagueRanking::OnClick_Club() {
    if (!ServerInfo::IsWaiting()) ClubUI::OpenClubCard(*this, mRankingData.club_idx, mRankingData.now_rank);
}

DESCRIBE(Control_ClubLeagueRanking)
