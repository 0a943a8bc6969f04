#pragma once

// What a client and the relay server of a match tell each other.

#include "Script/Game.h"
#include "Script/Records/Enums.h"
#include "Script/Records/Message.h"

namespace Tcp::Session::Game {
struct LoginInfo;
}
namespace PacketData {
struct pd_EventPromotionQuestData;
struct pd_Goods;
struct pd_HitterInfo;
struct pd_Lineup;
struct pd_PitcherInfo;
struct pd_PlayerGlobalSkill;
struct pd_PlayerRecordInfo;
struct pd_QuestResultData;
struct pd_RewardChest;
struct pd_ScoreInfo;
struct pd_TeamInfo;
}  // namespace PacketData

namespace Tcp::Session::PVP {

// The relay session is open.
struct ConnectAck : Network::TcpAck {
    bool is_debugging{};
    FIELDS_AFTER(Network::TcpAck, is_debugging)
};

// First request on the relay connection.
struct Connect : Network::TcpInvoke<ConnectAck> {
    int64_t account_idx{}, access_token{}, room_idx{};
    bool is_debugging{};
    std::shared_ptr<Tcp::Session::Game::LoginInfo> login_info;
    FIELDS_AFTER(Network::ITcpInvoke, account_idx, access_token, room_idx, is_debugging, login_info)
};

// The relay session is resumed.
struct ReconnectAck : Network::TcpAck {
    FIELDS_AFTER(Network::TcpAck)
};

// Resumes the relay session after a lost connection.
struct Reconnect : Network::TcpInvoke<ReconnectAck> {
    int64_t account_idx{}, access_token{}, game_group_idx{};
    std::shared_ptr<Tcp::Session::Game::LoginInfo> login_info;
    FIELDS_AFTER(Network::ITcpInvoke, account_idx, access_token, game_group_idx, login_info)
};

}  // namespace Tcp::Session::PVP

namespace Tcp::PVP {

using namespace PacketData;

// Ballpark, time of day, and the count and inning a match starts with.
struct pd_GameInfo : Record {
    eStadium stadium_value{};
    eStadiumTimeZone timeslot{};
    int32_t start_strike_count{}, start_ball_count{}, start_out_count{}, start_inning{}, start_extend_inning{},
        last_inning{};
    FIELDS(stadium_value, timeslot, start_strike_count, start_ball_count, start_out_count, start_inning,
           start_extend_inning, last_inning)
};

// One player's betting state.
struct pd_BettingData : Record {
    bool is_last_betting{};
    int32_t my_betting_value{}, my_rp{};
    FIELDS(is_last_betting, my_betting_value, my_rp)
};

// The match setup.
struct JoinAck : Network::TcpGroupJoinAck {
    PVPJoinType joinType{};
    bool is_home{};
    std::shared_ptr<pd_TeamInfo> enemy_team_info;
    eGameMode game_mode{};
    std::shared_ptr<pd_GameInfo> game_default_info;
    int32_t use_frameplay_state{};
    bool is_big_head_event{};
    std::vector<std::shared_ptr<pd_PlayerGlobalSkill>> player_globalskill;
    std::shared_ptr<pd_Lineup> current_lineup;
    std::shared_ptr<pd_PitcherInfo> current_pitcher_data;
    OrderedMap<int64_t, std::vector<int64_t>> used_player_data;
    FIELDS_AFTER(Network::TcpGroupJoinAck, joinType, is_home, enemy_team_info, game_mode, game_default_info,
                 use_frameplay_state, is_big_head_event, player_globalskill, current_lineup, current_pitcher_data,
                 used_player_data)
};

// Joins the match's PVP group.
struct Join : Network::TcpGroupJoinInvoke<JoinAck> {
    PVPJoinType joinType{};
    FIELDS_AFTER(Network::ITcpInvoke, joinType)
};

// The match result and rewards.
struct EndGameAck : Network::TcpGroupAck {
    OrderedMap<int64_t, std::shared_ptr<pd_ScoreInfo>> ScoreInfo;
    std::vector<std::shared_ptr<pd_RewardChest>> result_chest;
    std::shared_ptr<pd_Goods> reward_goods;
    int32_t instead_reward_summary{}, instead_reward_max{}, elo_point{}, trophy_boost_add_elo_point{},
        score_chest_count{}, score_chest_point{};
    int64_t group_idx{}, unique_value{}, seasonpass_max_score{};
    std::vector<std::shared_ptr<pd_QuestResultData>> update_quests;
    std::vector<std::shared_ptr<pd_EventPromotionQuestData>> progress_list;
    eGameMode game_mode{};
    pe_GameResult game_result{};
    std::vector<std::shared_ptr<pd_PlayerGlobalSkill>> result_skill_data;
    int32_t capture_betting_value{}, capture_rp{}, winning_fee{}, total_betting_value{};
    GameGiveupType giveup_type{};
    FIELDS_AFTER(Network::TcpGroupAck, ScoreInfo, result_chest, reward_goods, instead_reward_summary,
                 instead_reward_max, elo_point, trophy_boost_add_elo_point, score_chest_count, score_chest_point,
                 group_idx, unique_value, seasonpass_max_score, update_quests, progress_list, game_mode, game_result,
                 result_skill_data, capture_betting_value, capture_rp, winning_fee, total_betting_value, giveup_type)
};

// Ends the match on the relay server.
struct EndGame : Network::TcpGroupInvoke<EndGameAck> {
    GameGiveupType giveup_type{};
    FIELDS_AFTER(Network::ITcpInvoke, giveup_type)
};

// Batter information.
struct EnterHitterAck : Network::TcpGroupAck {
    OrderedMap<int64_t, bool> skill_activator;
    OrderedMap<eReadRecordToBatter, std::string> record;
    std::shared_ptr<pd_PlayerGlobalSkill> global_skill;
    FIELDS_AFTER(Network::TcpGroupAck, skill_activator, record, global_skill)
};

// A batter comes up (enter-hitter steps of the PvP, betting and full-count modes).
struct EnterHitter : Network::TcpGroupInvoke<EnterHitterAck> {
    int64_t PlayerSeq{};
    FIELDS_AFTER(Network::ITcpInvoke, PlayerSeq)
};

// Pitcher statistics as display texts.
struct EnterPitcherAck : Network::TcpGroupAck {
    OrderedMap<eReadRecordToPitcher, std::string> record;
    FIELDS_AFTER(Network::TcpGroupAck, record)
};

// A pitcher takes the mound (enter-pitcher steps).
struct EnterPitcher : Network::TcpGroupInvoke<EnterPitcherAck> {
    int64_t PlayerSeq{};
    FIELDS_AFTER(Network::ITcpInvoke, PlayerSeq)
};

// The inning summary shown at the inning's end.
struct EndInningAck : Network::TcpGroupAck {
    int32_t HomeTeamHits{}, HomeTeamErrors{}, AwayTeamHits{}, AwayTeamErrors{};
    FIELDS_AFTER(Network::TcpGroupAck, HomeTeamHits, HomeTeamErrors, AwayTeamHits, AwayTeamErrors)
};

// An inning ends (end-inning step).
struct EndInning : Network::TcpGroupInvoke<EndInningAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

// The betting state.
struct BettingInfoAck : Network::TcpGroupAck {
    int64_t betting_seq{};
    int32_t betting_value{};
    eBettingState betting_state{};
    OrderedMap<int64_t, std::shared_ptr<pd_BettingData>> whoes_betting;
    FIELDS_AFTER(Network::TcpGroupAck, betting_seq, betting_value, betting_state, whoes_betting)
};

// Asks for the betting state.
struct BettingInfo : Network::TcpGroupInvoke<BettingInfoAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

struct QuitAck : Network::TcpGroupAck {
    FIELDS_AFTER(Network::TcpGroupAck)
};

// Leaves the group.
struct Quit : Network::TcpGroupInvoke<QuitAck> {
    FIELDS_AFTER(Network::ITcpInvoke)
};

// The client has entered the match and starts handling group messages.
struct C2S_ReadyGame : Network::TcpGroupC2S {
    FIELDS_AFTER(Network::TcpGroupC2S)
};

// The app is paused or resumed.
struct C2S_Delay : Network::TcpGroupC2S, Network::ITcpSendDelay {
    bool delay{};
    FIELDS_AFTER(Network::TcpGroupC2S, delay)
};

// The client is ready for the next play.
struct C2S_InplayReady : Network::TcpGroupC2S {
    bool SingleMode{};
    FIELDS_AFTER(Network::TcpGroupC2S, SingleMode)
};

// The half-inning changed.
struct C2S_InningChanged : Network::TcpGroupC2S {
    bool SingleMode{};
    FIELDS_AFTER(Network::TcpGroupC2S, SingleMode)
};

// The pitching side chose a pitch type.
struct C2S_SelectBallType : Network::TcpGroupC2S {
    ePitchType eType{};
    FIELDS_AFTER(Network::TcpGroupC2S, eType)
};

// Asks to substitute a player.
struct C2S_PlayerChangeRequest : Network::TcpGroupC2S {
    int64_t in_player_seq{}, out_player_seq{};
    FIELDS_AFTER(Network::TcpGroupC2S, in_player_seq, out_player_seq)
};

// A betting action.
struct C2S_BettingPointRequest : Network::TcpGroupC2S {
    eBettingType betting_type{};
    FIELDS_AFTER(Network::TcpGroupC2S, betting_type)
};

// Batting statistics gathered by the batting side.
struct C2S_RecordAddAttacker : Network::TcpGroupC2SWithAccountIdx {
    OrderedMap<int64_t, OrderedMap<eWriteRecordToBatter, int32_t>> record_by_hitter;
    FIELDS_AFTER(Network::TcpGroupC2SWithAccountIdx, record_by_hitter)
};

// Pitching and batting statistics gathered by the fielding side.
struct C2S_RecordAddDefender : Network::TcpGroupC2SWithAccountIdx {
    OrderedMap<int64_t, OrderedMap<eWriteRecordToPitcher, int32_t>> record_by_pitcher;
    OrderedMap<int64_t, OrderedMap<eWriteRecordToBatter, int32_t>> record_by_hitter;
    FIELDS_AFTER(Network::TcpGroupC2SWithAccountIdx, record_by_pitcher, record_by_hitter)
};

// The client's match state, for comparison on the server.
struct C2S_PlayDebugInfo : Network::TcpGroupC2S {
    int64_t CheckSnapShotVersion{};
    bool SingleMode{}, IsEndGame{};
    int32_t HomeTeamScore{}, AwayTeamScore{}, NowInning{};
    bool IsBottom{};
    int64_t AttackTeamUID{}, PvPNowPitcherSeq{}, PvPNowHitterSeq{};
    int32_t StrikeCount{}, BallCount{}, OutCount{};
    OrderedMap<eBASE, eEnterOrder> SafePlayerOrder;
    FIELDS_AFTER(Network::TcpGroupC2S, CheckSnapShotVersion, SingleMode, IsEndGame, HomeTeamScore, AwayTeamScore,
                 NowInning, IsBottom, AttackTeamUID, PvPNowPitcherSeq, PvPNowHitterSeq, StrikeCount, BallCount,
                 OutCount, SafePlayerOrder)
};

// Developer option that forces a result score.
struct WinTest : Network::TcpGroupC2S {
    int32_t win_score{};
    FIELDS_AFTER(Network::TcpGroupC2S, win_score)
};

// A user left the room.
struct S2C_RemoveUser : Network::TcpGroupS2C {
    int64_t account_idx{};
    FIELDS_AFTER(Network::TcpGroupS2C, account_idx)
};

// A player's delay state changed.
struct S2C_Delay : Network::TcpGroupS2C {
    int64_t account_idx{};
    pe_Delay delay_type{};
    std::optional<TimeSpan> timeout;
    FIELDS_AFTER(Network::TcpGroupS2C, account_idx, delay_type, timeout)
};

// The room shuts down.
struct S2C_Shutdown : Network::TcpGroupS2C {
    std::string reason;
    std::vector<int64_t> users;
    bool is_lost{};  // the match counts, as lost for these users; an older relay never says so
    FIELDS_AFTER(Network::TcpGroupS2C, reason, users, is_lost)
};

// Both clients are ready.
struct S2C_InplayReady : Network::TcpGroupS2C {
    bool SingleMode{};
    int64_t CheckSnapShotVersion{};
    OrderedMap<int64_t, std::vector<std::shared_ptr<pd_PlayerGlobalSkill>>> activated_skills;
    OrderedMap<int64_t, std::vector<int64_t>> in_player_seqs, out_player_seqs;
    OrderedMap<int64_t, int32_t> player_change_count;
    OrderedMap<int64_t, std::vector<std::shared_ptr<pd_PlayerRecordInfo>>> in_player_records;
    FIELDS_AFTER(Network::TcpGroupS2C, SingleMode, CheckSnapShotVersion, activated_skills, in_player_seqs,
                 out_player_seqs, player_change_count, in_player_records)
};

// The chosen pitch type.
struct S2C_SelectBallType : Network::TcpGroupS2C {
    ePitchType eType{};
    FIELDS_AFTER(Network::TcpGroupS2C, eType)
};

// The server's snapshot of the match, with which a client continues a match after reconnecting.
struct S2C_GameContinueInfo : Network::TcpGroupS2C {
    int64_t SnapShopVersion{};
    bool IsGameEnd{}, Continue{};
    eGameStep m_eSyncStep{};
    int32_t m_iNowInning{};
    bool m_bIsBottom{};
    int64_t m_iAttackTeamUID{}, m_PvPNowPitcherSeq{}, m_PvPNowHitterSeq{};
    int32_t m_iStrikeCount{}, m_iBallCount{}, m_iOutCount{};
    OrderedMap<int64_t, int32_t> m_dicRemainCheckCount;
    OrderedMap<int64_t, std::shared_ptr<pd_ScoreInfo>> m_dicUserScoreInfo;
    OrderedMap<int64_t, std::vector<std::shared_ptr<pd_PitcherInfo>>> m_dicUsedPitcherSeq;
    OrderedMap<int64_t, std::shared_ptr<pd_PitcherInfo>> m_dicPitcherInfo;
    OrderedMap<int64_t, std::shared_ptr<pd_HitterInfo>> m_dicHitterInfo;
    OrderedMap<int64_t, bool> m_SkillActivator;
    OrderedMap<eBASE, eEnterOrder> m_dicMainSafeInfo, m_dicSafeInfo;
    OrderedMap<int64_t, std::vector<std::shared_ptr<pd_PlayerGlobalSkill>>> player_globalskill;
    OrderedMap<int64_t, int32_t> player_change_count;
    FIELDS_AFTER(Network::TcpGroupS2C, SnapShopVersion, IsGameEnd, Continue, m_eSyncStep, m_iNowInning, m_bIsBottom,
                 m_iAttackTeamUID, m_PvPNowPitcherSeq, m_PvPNowHitterSeq, m_iStrikeCount, m_iBallCount, m_iOutCount,
                 m_dicRemainCheckCount, m_dicUserScoreInfo, m_dicUsedPitcherSeq, m_dicPitcherInfo, m_dicHitterInfo,
                 m_SkillActivator, m_dicMainSafeInfo, m_dicSafeInfo, player_globalskill, player_change_count)
};

// The betting state changed.
struct S2C_BettingPointNotify : Network::TcpGroupS2C {
    int64_t betting_seq{}, request_account_idx{};
    eBettingType response_betting_type{};
    eBettingState betting_state{};
    OrderedMap<int64_t, std::shared_ptr<pd_BettingData>> betting_info;
    FIELDS_AFTER(Network::TcpGroupS2C, betting_seq, request_account_idx, response_betting_type, betting_state,
                 betting_info)
};

// The outcome of a substitution request.
struct S2C_PlayerChangeResponse : Network::TcpGroupS2C {
    bool is_success{};
    int64_t request_account_idx{}, in_player_seq{}, out_player_seq{};
    bool instant_change_success{};
    std::shared_ptr<pd_PlayerRecordInfo> in_player_record;
    FIELDS_AFTER(Network::TcpGroupS2C, is_success, request_account_idx, in_player_seq, out_player_seq,
                 instant_change_success, in_player_record)
};

// A player is holding up the match.
struct S2C_PlayerDelayGame : Network::TcpGroupS2C {
    int64_t delayed_account_idx{};
    int32_t current_delay_ms{};
    FIELDS_AFTER(Network::TcpGroupS2C, delayed_account_idx, current_delay_ms)
};

// The opponent gave up.
struct S2C_OpponentGiveup : Network::TcpGroupS2C {
    int64_t giveup_account_idx{};
    FIELDS_AFTER(Network::TcpGroupS2C, giveup_account_idx)
};

}  // namespace Tcp::PVP
