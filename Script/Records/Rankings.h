#pragma once

// The Vexor league and the world ranking.

#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {

struct pd_UserInfo;

// The Vexor league's state for the user.
struct pd_VexorLeague : Record {
    bool reward_exist{}, is_vexorleague_first_enter{};
    int32_t reward_idn{}, season_idn{};
    eVexorLeagueStateType now_season_type{};
    DateTime next_state_change_at;
    int32_t admission_fees{}, minimum_league{}, minimum_pitchers{}, daily_play_count_limit{};
    FIELDS(reward_exist, is_vexorleague_first_enter, reward_idn, season_idn, now_season_type, next_state_change_at,
           admission_fees, minimum_league, minimum_pitchers, daily_play_count_limit)
};

// The bench of the Vexor league: slot number to card.
struct pd_VexorLeagueBenchSlot : Record {
    OrderedMap<int32_t, int64_t> pitcher_seqs, catcher_seqs, outfield_seqs, infield_seqs;
    FIELDS(pitcher_seqs, catcher_seqs, outfield_seqs, infield_seqs)
};

// A league ranking entry.
struct pd_VexorLeagueRankingData : Record {
    int64_t account_idx{};
    int32_t season_idn{};
    int64_t rp{}, rank{};
    std::string nickname;
    int32_t equip_icon_idn{}, equip_frame_idn{};
    eClubLogo club_logo{};
    std::string club_name, facebook_platform_id;
    int64_t wc_prev_rank{};
    int32_t wc_prev_reward{};
    bool is_moderate_image{};
    FIELDS(account_idx, season_idn, rp, rank, nickname, equip_icon_idn, equip_frame_idn, club_logo, club_name,
           facebook_platform_id, wc_prev_rank, wc_prev_reward, is_moderate_image)
};

// A previous world-ranking result.
struct pd_WorldClassPrevData : Record {
    int64_t wc_prev_rank{};
    int32_t wc_prev_reward{};
    FIELDS(wc_prev_rank, wc_prev_reward)
};

// A world-ranking entry.
struct pd_WorldClassRankData : Record {
    int64_t account_idx{};
    int32_t season_idn{}, elo_point{};
    int64_t rank{}, wc_prev_rank{};
    std::string nickname;
    int32_t equip_icon_idn{}, equip_frame_idn{}, equip_uniform_idn{};
    eClubLogo club_logo{};
    std::string club_name;
    int32_t clubleague_trophy{};
    std::string facebook_platform_id;
    bool is_buy_pass{};
    DateTime last_updated_at;
    bool is_moderate_image{};
    FIELDS(account_idx, season_idn, elo_point, rank, wc_prev_rank, nickname, equip_icon_idn, equip_frame_idn,
           equip_uniform_idn, club_logo, club_name, clubleague_trophy, facebook_platform_id, is_buy_pass,
           last_updated_at, is_moderate_image)

    pd_WorldClassRankData() = default;
    // The user's own entry, or that of a tester when nobody is logged in.
    pd_WorldClassRankData(int64_t place, int32_t season, int64_t account, const pd_UserInfo* user);
};

// An entry of the world ranking with its reward of the season before.
struct pd_WorldClassRankingData : pd_WorldClassRankData {
    int32_t wc_prev_reward{};
    FIELDS_AFTER(pd_WorldClassRankData, wc_prev_reward)

    using pd_WorldClassRankData::pd_WorldClassRankData;
    int64_t PrevRank() const { return wc_prev_reward != 0 ? wc_prev_rank : 0; }
};

// A page of the ranking.
struct pd_WorldClassSeasonRankData : Record {
    int64_t my_rank{}, prev_my_rank{};
    int32_t wc_prev_reward{};
    std::vector<std::shared_ptr<pd_WorldClassRankingData>> wc_rank_data;
    FIELDS(my_rank, prev_my_rank, wc_prev_reward, wc_rank_data)
};

// A season reward of the world ranking.
struct pd_WorldClassRewardResult : Record {
    int32_t reward_idn{}, rank{};
    int64_t elo_point{};
    FIELDS(reward_idn, rank, elo_point)
};

// Cached ranked points and when they were updated.
struct pd_WorldClassRankingCache : Record {
    int64_t elo_point{};
    DateTime last_updated_at;
    FIELDS(elo_point, last_updated_at)
};

}  // namespace PacketData
