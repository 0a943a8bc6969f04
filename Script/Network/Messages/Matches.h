#pragma once

// Requests about matches, leagues, rankings and events.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace PacketData {
struct pd_ClubInfoBase;
struct pd_ClubLeagueGroup;
struct pd_ClubLeagueRanking;
struct pd_ClubLeagueReward;
struct pd_ClubLeagueUserProgress;
struct pd_EventModeData;
struct pd_GetItemResult;
struct pd_Goods;
struct pd_Lineup;
struct pd_MatchInfo;
struct pd_PlayerInfo;
struct pd_ServerInfo;
struct pd_UserInfo;
struct pd_VexorLeague;
struct pd_VexorLeagueBenchSlot;
struct pd_VexorLeagueLineup;
struct pd_VexorLeagueRankingData;
struct pd_WorldClassPrevData;
struct pd_WorldClassSeasonRankData;
}  // namespace PacketData

namespace Tcp::Session::Game {

using namespace PacketData;

struct MatchAddAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Enters matchmaking for a mode (PvP, Vexor league, event mode, club league).
struct MatchAdd : Network::TcpInvoke<MatchAddAck> {
    eGameMode matching_type{};
    std::vector<std::shared_ptr<pd_ServerInfo>> server_info;
    FIELDS_AFTER(Network::ITcpInvoke, matching_type, server_info)
};

struct MatchAddRequestAck : Network::TcpAck {
    bool success_immediately{};
    FIELDS_AFTER(Network::TcpAck, success_immediately)
};

struct MatchAddRequest : Network::TcpInvoke<MatchAddRequestAck> {
    eGameMode matching_type{};
    std::vector<std::shared_ptr<pd_ServerInfo>> server_info;
    FIELDS_AFTER(Network::ITcpInvoke, matching_type, server_info)
};

struct MatchCancelAck : Network::TcpAck {
    bool canceled{};
    FIELDS_AFTER(Network::TcpAck, canceled)
};

// Leaves matchmaking (back or cancel on a match-waiting screen).
struct MatchCancel : Network::TcpInvoke<MatchCancelAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct MatchCancelRequestAck : Network::TcpAck {
    bool success_immediately{};
    FIELDS_AFTER(Network::TcpAck, success_immediately)
};

struct MatchCancelRequest : Network::TcpInvoke<MatchCancelRequestAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct MatchWithAIAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Asks for a match against the AI, as home or away team when the player chose one or without a choice.
struct MatchWithAI : Network::TcpInvoke<MatchWithAIAck> {
    eAIMatchPickHomeAway ai_match_pick_home_away{};
    FIELDS_AFTER(Network::ITcpInvoke, ai_match_pick_home_away)
};

struct CreateRoomAck : Network::TcpAck {
    std::string roomIdx;
    FIELDS_AFTER(Network::TcpAck, roomIdx)
};

// Creates a friendly-match room for a mode.
struct CreateRoom : Network::TcpInvoke<CreateRoomAck> {
    std::vector<std::shared_ptr<pd_ServerInfo>> server_info;
    eGameMode game_mode{};
    FIELDS_AFTER(Network::ITcpInvoke, server_info, game_mode)
};

struct JoinRoomAck : Network::TcpAck {
    static constexpr int NoSuchRoom = -1001, RoomCancelled = -1000;

    bool valid{};
    int32_t error_code{};  // NoSuchRoom, RoomCancelled; otherwise 0
    FIELDS_AFTER(Network::TcpAck, valid, error_code)
};

// Joins a friendly-match room by its code.
struct JoinRoom : Network::TcpInvoke<JoinRoomAck> {
    std::string roomIdx;
    std::vector<std::shared_ptr<pd_ServerInfo>> server_info;
    FIELDS_AFTER(Network::ITcpInvoke, roomIdx, server_info)
};

struct LeaveRoomAck : Network::TcpAck {
    bool is_cancel{};
    FIELDS_AFTER(Network::TcpAck, is_cancel)
};

// Leaves or closes the room when the room screen is hidden.
struct LeaveRoom : Network::TcpInvoke<LeaveRoomAck> {
    std::string roomIdx;
    FIELDS_AFTER(Network::ITcpInvoke, roomIdx)
};

struct OpponentInfoAck : Network::TcpAck {
    std::shared_ptr<pd_UserInfo> user_info;               // the user's account state (nickname, level, equipped items)
    std::shared_ptr<pd_MatchInfo> match_info;             // the user's ranked-match state
    std::vector<std::shared_ptr<pd_PlayerInfo>> players;  // the user's cards used in the line-up
    std::shared_ptr<pd_Lineup> lineup;                    // the user's active line-up
    int32_t favorite_player_idn{};                        // the design id of the favourite card
    std::shared_ptr<pd_ClubInfoBase> club_info;           // the user's club, when any
    eClubRole role{};
    std::string facebook_platform_id;                     // the user's social-network id, for the profile picture
    bool is_goldenpass{};                                 // the user holds the golden pass
    int16_t user_player_max_level{};                      // the highest card level of the user
    int32_t total_player_count{};                         // the number of cards the user owns
    std::shared_ptr<pd_WorldClassPrevData> wc_prev_data;  // the user's previous world-ranking result
    FIELDS_AFTER(Network::TcpAck, user_info, match_info, players, lineup, favorite_player_idn, club_info, role,
                 facebook_platform_id, is_goldenpass, user_player_max_level, total_player_count, wc_prev_data)

    int64_t PrevRank() const;
};

// Asks for another user's profile.
struct OpponentInfo : Network::TcpRepeatableInvoke<OpponentInfoAck> {
    int64_t opponent_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, opponent_idx)
};

struct VexorLeagueLobbyAck : Network::TcpAck {
    bool is_season_first{};                                    // first visit in this league season
    std::shared_ptr<pd_Goods> add_good;                        // currency granted on this visit
    std::shared_ptr<pd_VexorLeagueLineup> vexorleague_lineup;  // the league squad's pitcher rotation
    std::shared_ptr<pd_VexorLeagueBenchSlot> vexorleague_bench;
    int32_t play_count{};                    // league matches played
    std::vector<int64_t> used_pitchers_seq;  // card sequences of the pitchers already used
    int64_t total_member_count{};            // number of ranked players in the league
    int64_t current_rank{};
    int64_t current_rp{};                                           // own current rank points
    int32_t reward_idn{};                                           // the reward row that the rank earns
    int64_t prev_rank{};                                            // own rank of the previous season
    int64_t prev_rank_point{};                                      // own rank points of the previous season
    std::vector<std::shared_ptr<pd_GetItemResult>> result_rewards;  // season rewards granted on this visit
    std::vector<int32_t> available_bench_slots;                     // numbers of the bench slots that are open
    FIELDS_AFTER(Network::TcpAck, is_season_first, add_good, vexorleague_lineup, vexorleague_bench, play_count,
                 used_pitchers_seq, total_member_count, current_rank, current_rp, reward_idn, prev_rank,
                 prev_rank_point, result_rewards, available_bench_slots)
};

// Asks for the league lobby state.
struct VexorLeagueLobby : Network::TcpRepeatableInvoke<VexorLeagueLobbyAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct VexorLeagueAck : Network::TcpAck {
    std::shared_ptr<pd_VexorLeague> vexorleague_data;
    FIELDS_AFTER(Network::TcpAck, vexorleague_data)
};

struct VexorLeagueRequest : Network::TcpInvoke<VexorLeagueAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct VexorLeagueLineUpSetAllAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Saves the whole league squad.
struct VexorLeagueLineUpSetAll : Network::TcpRepeatableInvoke<VexorLeagueLineUpSetAllAck> {
    std::shared_ptr<pd_Lineup> lineup;
    std::vector<int64_t> extra_pitcher_seqs;
    OrderedMap<int32_t, int64_t> benche_pitcher_seqs, benche_catcher_seqs, benche_outfield_seqs, benche_infield_seqs;
    FIELDS_AFTER(Network::ITcpInvoke, lineup, extra_pitcher_seqs, benche_pitcher_seqs, benche_catcher_seqs,
                 benche_outfield_seqs, benche_infield_seqs)
};

struct VexorLeagueBenchSlotOpenAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    std::vector<int32_t> available_bench_slots;
    bool is_seasonpass{};
    FIELDS_AFTER(Network::TcpAck, result, available_bench_slots, is_seasonpass)
};

// Opens a bench slot for payment.
struct VexorLeagueBenchSlotOpen : Network::TcpRepeatableInvoke<VexorLeagueBenchSlotOpenAck> {
    int32_t slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, slot_idn)
};

struct VexorLeagueSeasonRankingGetAck : Network::TcpAck {
    int64_t total_member_count{};
    std::vector<std::shared_ptr<pd_VexorLeagueRankingData>> weekly_rank;
    FIELDS_AFTER(Network::TcpAck, total_member_count, weekly_rank)
};

// Asks for the league's current ranking.
struct VexorLeagueSeasonRankingGet : Network::TcpRepeatableInvoke<VexorLeagueSeasonRankingGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct WorldClassRankingGetAck : Network::TcpAck {
    std::shared_ptr<pd_WorldClassSeasonRankData> wc_data;
    FIELDS_AFTER(Network::TcpAck, wc_data)
};

// Asks for a page of the current ranking.
struct WorldClassRankingGet : Network::TcpRepeatableInvoke<WorldClassRankingGetAck> {
    int32_t start_rank{}, rank_count{};
    FIELDS_AFTER(Network::ITcpInvoke, start_rank, rank_count)
};

struct WorldClassRaningRangeGetAck : Network::TcpAck {
    std::shared_ptr<pd_WorldClassSeasonRankData> wc_data;
    FIELDS_AFTER(Network::TcpAck, wc_data)
};

// Asks for the ranking around the user when the league information opens.
struct WorldClassRaningRangeGet : Network::TcpRepeatableInvoke<WorldClassRaningRangeGetAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct WorldClassRankingHistoryGetAck : Network::TcpAck {
    std::shared_ptr<pd_WorldClassSeasonRankData> wc_data;
    FIELDS_AFTER(Network::TcpAck, wc_data)
};

// Asks for a page of a past season's ranking (hall of fame).
struct WorldClassRankingHistoryGet : Network::TcpRepeatableInvoke<WorldClassRankingHistoryGetAck> {
    int32_t season_idn{}, start_rank{}, rank_count{};
    FIELDS_AFTER(Network::ITcpInvoke, season_idn, start_rank, rank_count)
};

struct WorldClassFramePlayersInfosAck : Network::TcpAck {
    OrderedMap<int64_t, std::vector<std::shared_ptr<pd_PlayerInfo>>> players;
    FIELDS_AFTER(Network::TcpAck, players)
};

// Asks for the cards of the listed ranked users, keyed by account index (hall of fame).
struct WorldClassFramePlayersInfos : Network::TcpRepeatableInvoke<WorldClassFramePlayersInfosAck> {
    static constexpr int PodiumPlaces = 3;  // a request for more accounts is refused

    std::vector<int64_t> account_idx;
    FIELDS_AFTER(Network::ITcpInvoke, account_idx)
};

struct EventModeDataRequestAck : Network::TcpAck {
    std::shared_ptr<pd_EventModeData> data;
    FIELDS_AFTER(Network::TcpAck, data)
};

// Asks for the user's state in one event mode.
struct EventModeDataRequest : Network::TcpRepeatableInvoke<EventModeDataRequestAck> {
    int32_t event_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, event_idn)
};

struct EventModeRewardRequestAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Takes an event-mode reward.
struct EventModeRewardRequest : Network::TcpInvoke<EventModeRewardRequestAck> {
    int32_t event_idn{};
    EventModeRewardFlags reward_slot{};
    FIELDS_AFTER(Network::ITcpInvoke, event_idn, reward_slot)
};

struct EventModeFailedCountResetAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_Goods>> result_goods;
    FIELDS_AFTER(Network::TcpAck, result_goods)
};

// Buys a reset of the event mode's failure count.
struct EventModeFailedCountReset : Network::TcpInvoke<EventModeFailedCountResetAck> {
    int32_t event_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, event_idn)
};

struct ClubLeagueInfoRequestAck : Network::TcpAck {
    eClubLeagueState now_state{};
    int64_t clubleague_reserved_idx{};
    DateTime state_change_at, last_played_at;
    std::vector<std::shared_ptr<pd_ClubLeagueGroup>> group_info;
    FIELDS_AFTER(Network::TcpAck, now_state, clubleague_reserved_idx, state_change_at, last_played_at, group_info)
};

// Asks for the club league's state.
struct ClubLeagueInfoRequest : Network::TcpRepeatableInvoke<ClubLeagueInfoRequestAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubLeaguePreSeasonGroupInfoAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_ClubLeagueGroup>> group_info;
    FIELDS_AFTER(Network::TcpAck, group_info)
};

// Asks for the groups of a previous club-league season.
struct ClubLeaguePreSeasonGroupInfo : Network::TcpRepeatableInvoke<ClubLeaguePreSeasonGroupInfoAck> {
    int64_t request_clubleague_idx{};
    FIELDS_AFTER(Network::ITcpInvoke, request_clubleague_idx)
};

struct ClubLeagueProgressInfoAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_ClubLeagueUserProgress>> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Asks for the members' progress in a season (current or previous).
struct ClubLeagueProgressInfo : Network::TcpRepeatableInvoke<ClubLeagueProgressInfoAck> {
    int32_t request_season_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, request_season_idn)
};

struct ClubLeagueRankingAck : Network::TcpAck {
    std::vector<std::shared_ptr<pd_ClubLeagueRanking>> ranking_data;
    FIELDS_AFTER(Network::TcpAck, ranking_data)
};

// Asks for the club-league ranking.
struct ClubLeagueRanking : Network::TcpRepeatableInvoke<ClubLeagueRankingAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubLeagueReserveAck : Network::TcpAck {
    bool is_success{}, is_already_reserved{};
    FIELDS_AFTER(Network::TcpAck, is_success, is_already_reserved)
};

// Enters the club into the next club league.
struct ClubLeagueReserve : Network::TcpInvoke<ClubLeagueReserveAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubLeagueRewardRequestAck : Network::TcpAck {
    std::shared_ptr<pd_ClubLeagueReward> reward;
    FIELDS_AFTER(Network::TcpAck, reward)
};

// Asks for the pending club-league reward (at login, after a reconnection and by the model).
struct ClubLeagueRewardRequest : Network::TcpRepeatableInvoke<ClubLeagueRewardRequestAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubLeagueRewardConfirmAck : Network::TcpAck {
    std::shared_ptr<pd_GetItemResult> result;
    FIELDS_AFTER(Network::TcpAck, result)
};

// Takes the club-league reward after its card slots are settled.
struct ClubLeagueRewardConfirm : Network::TcpInvoke<ClubLeagueRewardConfirmAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct ClubLeagueRewardSlotReloadAck : Network::TcpAck {
    int32_t remain_refresh_count{}, reload_player_idn{};
    FIELDS_AFTER(Network::TcpAck, remain_refresh_count, reload_player_idn)
};

// Re-rolls the card of one reward slot.
struct ClubLeagueRewardSlotReload : Network::TcpInvoke<ClubLeagueRewardSlotReloadAck> {
    int32_t reload_slot_idn{};
    FIELDS_AFTER(Network::ITcpInvoke, reload_slot_idn)
};

// Matchmaking was cancelled by the server.
struct S2C_MatchCanceled : Network::TcpS2C {
    FIELDS_AFTER(Network::TcpS2C)
};

struct S2C_MatchAddSuccess : Network::TcpS2C {
    FIELDS_AFTER(Network::TcpS2C)
};

struct S2C_MatchCancelSuccess : Network::TcpS2C {
    FIELDS_AFTER(Network::TcpS2C)
};

struct S2C_MatchFailedResult : Network::TcpS2C {
    FIELDS_AFTER(Network::TcpS2C)
};

}  // namespace Tcp::Session::Game
