#pragma once

// Users as others see them, clubs and the club league.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/eLocation.h"

namespace PacketData {

// Another user.
struct pd_User : Record {
    int64_t club_idx{};
    std::string club_name;
    int64_t account_idx{};
    std::string nickname;
    bool is_goldenpass{};
    int32_t user_level{}, elo_point{}, equip_icon_idn{}, equip_frame_idn{};
    DateTime last_login_date, created_at;
    std::string facebook_platform_id;
    int64_t wc_prev_rank{};
    int32_t wc_prev_reward{};
    bool is_moderate_image{};
    FIELDS(club_idx, club_name, account_idx, nickname, is_goldenpass, user_level, elo_point, equip_icon_idn,
           equip_frame_idn, last_login_date, created_at, facebook_platform_id, wc_prev_rank, wc_prev_reward,
           is_moderate_image)

    int64_t PrevRank() const { return wc_prev_reward != 0 ? wc_prev_rank : 0; }
    void UpdateInfo(const pd_User& fresher) { *this = fresher; }
};

// A club member.
struct pd_ClubMember : pd_User {
    eClubRole role{};
    int32_t weekly_donations{};
    DateTime weekly_donate_reset;
    eUserOnOffState is_online{};
    DateTime club_joined_at;
    int32_t win{}, lose{}, draw{};
    FIELDS_AFTER(pd_User, role, weekly_donations, weekly_donate_reset, is_online, club_joined_at, win, lose, draw)

    void UpdateInfo(const pd_ClubMember& fresher);  // all but club_joined_at
};

// A user found by search, with the online state.
struct pd_AnyMember : pd_User {
    eUserOnOffState is_online{};
    FIELDS_AFTER(pd_User, is_online)

    void UpdateInfo(const pd_AnyMember& fresher) { *this = fresher; }
};

// A user who asked to join, with the message and the time of the request.
struct pd_RequestUser : pd_User {
    std::string message;
    DateTime reqeust_time;
    FIELDS_AFTER(pd_User, message, reqeust_time)
};

// A member's online state change.
struct pd_ClubMemberOnOff : Record {
    int64_t account_idx{};
    eUserOnOffState state{};
    DateTime updated_at;
    FIELDS(account_idx, state, updated_at)
};

// A club's settings.
struct pd_ClubInfo : Record {
    std::string name, desc;
    eLocation location = eLocation::ALL;
    eClubLogo logo{};
    int32_t required_elo{}, point{};
    eClubType type{};
    FIELDS(name, desc, location, logo, required_elo, point, type)
};

// A club with its standing.
struct pd_ClubInfoBase : pd_ClubInfo {
    int64_t club_idx{};
    int32_t total_donations{}, weekly_donations{};
    DateTime weekly_donate_reset, created_at;
    int32_t clubleague_trophy{}, pre_clubleague_trophy{}, highest_clubleague_trophy{};
    int64_t reserved_clubleague_idx{}, non_reserved_clubleague_idx{};
    int32_t clubleague_ranking{};
    FIELDS_AFTER(pd_ClubInfo, club_idx, total_donations, weekly_donations, weekly_donate_reset, created_at,
                 clubleague_trophy, pre_clubleague_trophy, highest_clubleague_trophy, reserved_clubleague_idx,
                 non_reserved_clubleague_idx, clubleague_ranking)
};

// A club in a list, with its member count and a time stamp.
struct pd_Club : pd_ClubInfoBase {
    int32_t member_count{};
    DateTime dt;
    FIELDS_AFTER(pd_ClubInfoBase, member_count, dt)
};

// A club's statistics.
struct pd_ClubStats : Record {
    int32_t player_count{}, total_play_count{}, total_win_count{}, total_draw_count{}, total_lose_count{};
    FIELDS(player_count, total_play_count, total_win_count, total_draw_count, total_lose_count)
};

// A notice for the user about a club (removed from it, joined it).
struct pd_ClubNoti : Record {
    std::string club_name;
    eClubNotiType notiType{};
    FIELDS(club_name, notiType)
};

// Cards received from donations while offline.
struct pd_ClubOfflineReceived : Record {
    int32_t player_idn{}, count{};
    DateTime last_receive_at;
    int32_t over_count{};
    FIELDS(player_idn, count, last_receive_at, over_count)
};

// Whether the weekly donations were reset and when.
struct pd_ClubWeeklyDonate : Record {
    bool weekly_donate_reset{};
    DateTime weekly_donate_reset_at;
    FIELDS(weekly_donate_reset, weekly_donate_reset_at)
};

// The cards donated today by grade.
struct pd_ClubDailyDonateCount : Record {
    int32_t common{}, rare{}, epic{};
    FIELDS(common, rare, epic)

    int32_t GetPoint(int32_t commonWeight, int32_t rareWeight, int32_t epicWeight) const;  // the weighted sum
    void AddCount(eCardGrade grade, int32_t amount);
    void SetPoint(int32_t commonCount, int32_t rareCount, int32_t epicCount);  // sets the counts, not points
    void Init() { SetPoint(0, 0, 0); }
};

// A friendly-match room shared in a club.
struct pd_FriendlyMatchShareInfo : Record {
    int64_t Seq{}, ClubIdx{};
    std::string RoomIdx;
    DateTime ExpiredAt;
    FIELDS(Seq, ClubIdx, RoomIdx, ExpiredAt)
};

// A club-donation design row by league (design-table row).
struct sd_ClubDonation : Record {
    int32_t League{};
    int32_t Donation_Common{};  // the most cards of grade Common that one member may give to one card request
    int32_t Donation_Rare{};    // the same for grade Rare
    int32_t Donation_Epic{};    // the same for grade Epic
    int32_t Request_Common{}, Request_Rare{}, Request_Epic{};
    int32_t DailyDonation{};  // donation points that a member may give per day
    FIELDS(League, Donation_Common, Donation_Rare, Donation_Epic, Request_Common, Request_Rare, Request_Epic,
           DailyDonation)

    int32_t GetRequestByDonateCount(eCardGrade grade) const;  // the grade's Donation_ field, or 0
};

// A club-donation reward row by card grade (design-table row).
struct sd_ClubDonationByCard : Record {
    eCardGrade CardGrade{};  // the row's key
    int32_t Exp{}, Gold{}, DailyDonation{};
    FIELDS(CardGrade, Exp, Gold, DailyDonation)
};

// A club in a club-league group with its wins, emblem and name.
struct pd_ClubLeagueGroup : Record {
    int64_t club_idx{};
    int32_t win_count{}, club_thumb{};
    std::string club_name;
    FIELDS(club_idx, win_count, club_thumb, club_name)
};

// A club in the club-league ranking.
struct pd_ClubLeagueRanking : Record {
    int64_t club_idx{};
    std::string club_name;
    eClubLogo club_logo{};
    int32_t previous_rank{}, previous_trophy{}, now_rank{}, now_trophy{};
    int64_t reach_idx{};
    FIELDS(club_idx, club_name, club_logo, previous_rank, previous_trophy, now_rank, now_trophy, reach_idx)
};

// A pending club-league reward.
struct pd_ClubLeagueReward : Record {
    int64_t club_idx{}, clubleague_idx{};
    int32_t chest_idn{}, rank{};
    eClubLeagueReward reward_state{};
    int32_t slot1_player_idn{}, slot1_player_count{}, slot2_player_idn{}, slot2_player_count{}, slot3_player_idn{},
        slot3_player_count{}, slot4_player_idn{}, slot4_player_count{}, slot5_player_idn{}, slot5_player_count{},
        slot6_player_idn{}, slot6_player_count{}, slot7_player_idn{}, slot7_player_count{}, slot8_player_idn{},
        slot8_player_count{}, slot9_player_idn{}, slot9_player_count{}, slot10_player_idn{}, slot10_player_count{},
        remain_refresh_count{}, win_count{};
    std::string exclude_player;
    FIELDS(club_idx, clubleague_idx, chest_idn, rank, reward_state, slot1_player_idn, slot1_player_count,
           slot2_player_idn, slot2_player_count, slot3_player_idn, slot3_player_count, slot4_player_idn,
           slot4_player_count, slot5_player_idn, slot5_player_count, slot6_player_idn, slot6_player_count,
           slot7_player_idn, slot7_player_count, slot8_player_idn, slot8_player_count, slot9_player_idn,
           slot9_player_count, slot10_player_idn, slot10_player_count, remain_refresh_count, win_count, exclude_player)
};

// A member's club-league progress.
struct pd_ClubLeagueUserProgress : Record {
    int64_t account_idx{};
    std::string nickname;
    int32_t UseThumbIDN{}, UseFrameIDN{}, win_count{}, play_count{};
    FIELDS(account_idx, nickname, UseThumbIDN, UseFrameIDN, win_count, play_count)
};

}  // namespace PacketData
