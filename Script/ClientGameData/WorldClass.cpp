#include "Script/ClientGameData/WorldClass.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/LoginRecord.h"
#include "Script/Records/ServerTime.h"

namespace ClientGameData {

using namespace PacketData;
using SeasonRecord = PlayerPrefsInfo::WorldClassRanking;

namespace {

std::string SuffixOf(int seasonID) { return Format("_{0}", seasonID); }

std::optional<eStadium> StadiumOfRank(int64_t rank) {
    const auto* reward = TableOf<WorldClassTable>().Get_RankRewardInfoByRank(rank);
    const auto item = reward ? FindRecord(reward->ProvideItems, &ProvideItem::itemType, pe_ItemType::Stadium) : nullptr;
    const auto id = item && !item->itemIDNs.empty() ? ReadInt(item->itemIDNs.front()) : std::nullopt;
    if (!id) return {};
    return WorldClassTable::Get_Stadium(static_cast<int>(*id));
}

}  // namespace

void WorldClass::SetData(ConnectAck& answer) {
    Season = answer.match_info ? answer.match_info->season : 0;
    PrevSeason = Season > GameConfig::WorldClassRankingStartSeasonIDN() ? KXUtil::GetOffsetSeasonIdn(Season, -1) : 0;
    PrevSeasonMyRank = answer.wc_prev_season_rank == 0 ? NoRank : static_cast<int>(answer.wc_prev_season_rank);
    Update_Ranking(answer.wc_my_rank);
    WorldClassSaveData = PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::WorldClassSaveData>();
    if (!WorldClassSaveData) Set_AlramHallOfFame();  // a new device shows no alert for a season that is long over
}

// ---- the lists

WorldClass::Ranking WorldClass::Set_Ranking(const pd_WorldClassSeasonRankData& page, int seasonID) {
    const Ranking season = Get_RankData(seasonID);
    auto& entries = season->wc_rank_data = page.wc_rank_data;
    std::ranges::stable_sort(entries, {}, &pd_WorldClassRankData::rank);
    season->my_rank = page.my_rank;
    season->total_rank = std::ssize(entries);
    season->minRank = entries.empty() ? 0 : entries.front()->rank;
    season->maxRank = entries.empty() ? 0 : entries.back()->rank;
    if (!IsCurrent(seasonID)) {
        m_pastSeasons.Set(seasonID, season);
        PlayerPrefsInfo::SetInfoByAccout(*season, SuffixOf(seasonID));
    }
    return season;
}

WorldClass::Ranking WorldClass::Get_RankData(int seasonID, bool isPrevSeason) const {
    if (isPrevSeason && seasonID == CurrentSeason) {
        seasonID = PrevSeason;
    } else if (IsCurrent(seasonID)) {
        return WorldClassRankData;
    }
    return m_pastSeasons.Get(seasonID, std::make_shared<SeasonRecord>());
}

std::shared_ptr<pd_WorldClassRankingData> WorldClass::Get_SeasonRankingInfo(int64_t rank, int seasonID) const {
    return FindRecord(Get_RankData(seasonID)->wc_rank_data, &pd_WorldClassRankData::rank, rank);
}

bool WorldClass::Load_PrevSeasonRank(int seasonID, int64_t firstRank, int64_t count) {
    if (IsCurrent(seasonID)) return false;
    if (!m_pastSeasons.Has(seasonID)) {
        auto saved = PlayerPrefsInfo::GetInfoByAccount<SeasonRecord>(SuffixOf(seasonID));
        if (!saved) return false;
        m_pastSeasons.Set(seasonID, std::make_shared<SeasonRecord>(std::move(*saved)));
    }
    const Ranking season = Get_RankData(seasonID);
    return season->minRank <= firstRank && firstRank + count - 1 <= season->maxRank;
}

bool WorldClass::IsRefreshRankingList() const {
    return !m_refreshedAt ||
           ServerTime() - *m_refreshedAt >= TimeSpan::Seconds(GameConfig::WorldClassRankerListCallSecond());
}

void WorldClass::UpdateRefreshTime() { m_refreshedAt = ServerTime(); }

// ---- the hall of fame

void WorldClass::Add_RankerLineup(const OrderedMap<int64_t, Lineup>& lineups) {
    for (const auto& [account, lineup] : lineups) m_lineups[account] = lineup;
}

void WorldClass::Set_AlramHallOfFame() {
    if (!WorldClassSaveData) WorldClassSaveData.emplace();
    WorldClassSaveData->Show_HallOfFame = PrevSeason;
    PlayerPrefsInfo::SetInfoByAccout(*WorldClassSaveData);
}

void WorldClass::ChangeStadium(int64_t opponentPrevRank, eStadium& stadium, std::string& ownerName) const {
    const int64_t best = std::min<int64_t>(PrevSeasonMyRank, opponentPrevRank > 0 ? opponentPrevRank : NoRank);
    const std::optional<eStadium> earned = best == NoRank ? std::nullopt : StadiumOfRank(best);
    if (!earned) return;
    stadium = *earned;
    if (best == PrevSeasonMyRank) ownerName = Single::Login()->MyTeamName;
}

void WorldClassExtension::UpdateMyRankData(pd_WorldClassRankData& entry) {
    const pd_UserInfo& user = Model<UserInfo>().Data();
    entry.equip_icon_idn = user.UseThumbIDN;
    entry.equip_frame_idn = user.UseFrameIDN;

    entry.club_logo = eClubLogo::None;
    if (Model<ClubGroup>().IsJoin()) {
        const pd_ClubInfoBase& club = *Model<ClubGroup>().m_ClubInfo;
        entry.club_name = club.name;
        entry.club_logo = club.logo;
        entry.clubleague_trophy = club.clubleague_trophy;
    }

    const auto link = FindRecord(GameDataManager::StoredAnswer().activated_platform, &pd_PlatformData::platform,
                                 LoginPlatform::Facebook);
    entry.facebook_platform_id = link ? link->platform_id : std::string();
}

}  // namespace ClientGameData
