#pragma once

// The two teams of a match.

#include "Script/Game.h"

namespace PacketData {
struct pd_AIDifficulty;
struct pd_ClubInfoBase;
struct pd_HotZoneData;
struct pd_Lineup;
struct pd_PlayerGlobalSkill;
struct pd_PlayerInfo;
struct pd_ShopPackageItemInfo;
struct pd_WorldClassPrevData;
}  // namespace PacketData

namespace PacketData {

// One team of a match as the server hands it out.
struct pd_TeamInfo : Record {
    int64_t account_idx{};
    int32_t player_level{};
    std::string nickname;
    int32_t elo_point{}, handicap_level{};
    std::shared_ptr<pd_AIDifficulty> ai_info;
    int32_t uniform_idn{}, thumb_idn{}, frame_idn{};
    bool is_goldenpass{};
    std::shared_ptr<pd_Lineup> lineup;
    std::vector<std::shared_ptr<pd_PlayerInfo>> players;
    std::vector<std::shared_ptr<pd_PlayerGlobalSkill>> skills;
    std::shared_ptr<pd_HotZoneData> hotzone_info;
    OrderedMap<int64_t, float> players_batting_average;
    std::vector<int32_t> equip_emoji;
    std::vector<std::shared_ptr<pd_ShopPackageItemInfo>> shop_package_data;
    std::string facebook_platform_id;
    std::shared_ptr<pd_ClubInfoBase> club_info;
    bool refuse_invitation{};
    std::shared_ptr<pd_WorldClassPrevData> wc_prev_data;
    bool is_moderate_image{};
    FIELDS(account_idx, player_level, nickname, elo_point, handicap_level, ai_info, uniform_idn, thumb_idn, frame_idn,
           is_goldenpass, lineup, players, skills, hotzone_info, players_batting_average, equip_emoji,
           shop_package_data, facebook_platform_id, club_info, refuse_invitation, wc_prev_data, is_moderate_image)

    int64_t PrevRank() const;
};

// The home and away accounts with their line-ups and cards.
struct pd_PVPPlayerInfo : Record {
    int64_t home_account_idx{}, away_account_idx{};
    std::shared_ptr<pd_Lineup> home_lineup, away_lineup;
    std::vector<std::shared_ptr<pd_PlayerInfo>> home_players, away_players;
    FIELDS(home_account_idx, away_account_idx, home_lineup, away_lineup, home_players, away_players)
};

// The batter at the plate.
struct pd_HitterInfo : Record {
    int64_t PlayerSeq{};
    FIELDS(PlayerSeq)
};

// The pitcher with his strike-outs, pitch count and remaining health.
struct pd_PitcherInfo : Record {
    int64_t PlayerSeq{};
    int32_t StrikeOutTotal{}, PitchCount{}, Health = 100;
    FIELDS(PlayerSeq, StrikeOutTotal, PitchCount, Health)
};

// A team's score.
struct pd_ScoreInfo : Record {
    OrderedMap<int32_t, int32_t> InningScore;
    int32_t Runs{}, Hits{}, Errors{}, BaseonBalls{};
    FIELDS(InningScore, Runs, Hits, Errors, BaseonBalls)
};

// A team's hot zones: its swings and hits by the cell of the strike zone in which the pitch arrives.
struct pd_HotZoneData : Record {
    static constexpr size_t Cells = 9;
    static int CellOf(Vec2 arrival);  // 3 x 3 from the top left; -1 outside

    std::vector<int32_t> swing_data, hit_data;
    FIELDS(swing_data, hit_data)
};

// The tuning of an AI team. A text like "[1]" is a list of levels, counted from 1. A match draws one of them into the
// `i_` or `l_` field of that name, where it counts from 0; only BallCountPitch is used as a whole list.
struct pd_AIDifficulty : Record {
    std::string ID = "Invalid";
    int32_t Main = 1;
    std::string Swing_Revision = "[1]", SwingS_B = "[1]", SwingB_S = "[1]";
    int32_t SwingArrivePos = 1, HittingTimming = 1;
    std::string PitchNewType = "[1]", BallCountPitch = "[1]";
    int32_t StrikeZoneArea = 1, AreaSwingRevisionAILevel = 1;
    std::string SwingBallType = "[1]", SameBallTypeSwingUp = "[1]", SameBallTypeMissSwingUp = "[1]";
    int32_t OpponentTeamHitBalance = -1, MyTeamOutBalance = -1, MSS = -999, GainOpponentScore = -1, DelayThrowMinTic{},
            DelayThrowMaxTic{}, OverRunCheck{}, OverRunTic{}, l_SwingRevision{}, i_SwingS_B{}, i_SwingB_S{},
            i_PitchNewType{}, i_SwingBallType{}, i_SameBallTypeSwingUp{}, i_SameBallTypeMissSwingUp{};
    std::vector<int32_t> ListBallCountPitch;
    FIELDS(ID, Main, Swing_Revision, SwingS_B, SwingB_S, SwingArrivePos, HittingTimming, PitchNewType, BallCountPitch,
           StrikeZoneArea, AreaSwingRevisionAILevel, SwingBallType, SameBallTypeSwingUp, SameBallTypeMissSwingUp,
           OpponentTeamHitBalance, MyTeamOutBalance, MSS, GainOpponentScore, DelayThrowMinTic, DelayThrowMaxTic,
           OverRunCheck, OverRunTic, l_SwingRevision, i_SwingS_B, i_SwingB_S, i_PitchNewType, i_SwingBallType,
           i_SameBallTypeSwingUp, i_SameBallTypeMissSwingUp, ListBallCountPitch)
};

// A player card laid out as a table row.
struct PlayerInfo : Record {
    int64_t PlayerSeq{};
    int32_t CardUID{};
    double Health{};
    int16_t RemainingGames{};
    int32_t Attribute_1{}, Attribute_2{}, Attribute_3{}, StrengthLevel{}, StrengthPoint{}, PowerExp{}, ContactExp{},
        SpeedExp{}, ThrowingExp{}, DefendExp{};
    ePitchType PitchSlot1{}, PitchSlot2{}, PitchSlot3{}, PitchSlot4{}, PitchSlot5{}, PitchSlot6{};
    int32_t PitchSlot1Exp{}, PitchSlot2Exp{}, PitchSlot3Exp{}, PitchSlot4Exp{}, PitchSlot5Exp{}, PitchSlot6Exp{},
        Equipment_1{}, Equipment_2{}, Equipment_3{};
    bool IsLock{};
    int32_t TeamUID{}, TransStrengthExp{}, DivisionExp{}, PowerAbility{}, ContactAbility{}, SpeedAbility{},
        ThrowingAbility{}, DefendAbility{}, PitchAbility1{}, PitchAbility2{}, PitchAbility3{}, PitchAbility4{},
        PitchAbility5{}, PitchAbility6{}, PitchRankingPlayStatus{}, AwakenCount{}, AwakenDivisionExp{},
        SelectSetdeckId1{}, SelectSetdeckId2{}, IsBasePlayer{}, CollectionLevel{}, CollectionExp{};
    eMentalState MentalState{};
    FIELDS(PlayerSeq, CardUID, Health, RemainingGames, Attribute_1, Attribute_2, Attribute_3, StrengthLevel,
           StrengthPoint, PowerExp, ContactExp, SpeedExp, ThrowingExp, DefendExp, PitchSlot1, PitchSlot2, PitchSlot3,
           PitchSlot4, PitchSlot5, PitchSlot6, PitchSlot1Exp, PitchSlot2Exp, PitchSlot3Exp, PitchSlot4Exp,
           PitchSlot5Exp, PitchSlot6Exp, Equipment_1, Equipment_2, Equipment_3, IsLock)
    MORE_FIELDS(TeamUID, TransStrengthExp, DivisionExp, PowerAbility, ContactAbility, SpeedAbility, ThrowingAbility,
                DefendAbility, PitchAbility1, PitchAbility2, PitchAbility3, PitchAbility4, PitchAbility5, PitchAbility6,
                PitchRankingPlayStatus, AwakenCount, AwakenDivisionExp, SelectSetdeckId1, SelectSetdeckId2,
                IsBasePlayer, CollectionLevel, CollectionExp, MentalState)
};

// A fixed team of the tutorial or a test match, a row of its table.
struct CustomTeam : Record {
    eCustomTeamType TeamType{};  // the row's key
    int64_t TeamUID{};           // id of the computer team
    std::string Uniform;         // uniform that the computer team wears
    int32_t AIDifficulty{};      // main AI level, counted from 1 (the match-team builder keeps the value minus 1)
    int32_t OpponentTeamHitBalance{}, MyTeamOutBalance{}, MSS{}, GainOpponentScore{}, DelayThrowMinTic{},
        DelayThrowMaxTic{}, OverRunCheck{}, OverRunTic{};
    // Each of these texts is a list of AI levels, counted from 1, of which a match draws one: "[3,4]".
    std::string Swing_Revision_AIDifficulty, SwingS_B_AIDifficulty, SwingB_S_AIDifficulty;
    int32_t StrikeZoneArea_AIDifficulty{};  // AI level counted from 1
    int32_t AreaSwingRevisionAILevel_AIDifficulty{}, SwingArrivePos_AIDifficulty{}, HittingTimming_AIDifficulty{};
    std::string PitchNewType_AIDifficulty;  // a list like Swing_Revision_AIDifficulty
    std::string BallCountPitch;
    // Lists like Swing_Revision_AIDifficulty.
    std::string SwingBallType_AIDifficulty, SameBallTypeSwingUp_AIDifficulty, SameBallTypeMissSwingUp_AIDifficulty;
    int32_t StartingPitcherSlotID{};
    int32_t PlayerIDToHitter1{};  // player card id of batting order 1
    int32_t PlayerIDToHitter2{}, PlayerIDToHitter3{}, PlayerIDToHitter4{}, PlayerIDToHitter5{}, PlayerIDToHitter6{},
        PlayerIDToHitter7{}, PlayerIDToHitter8{}, PlayerIDToHitter9{};
    int32_t PositionToHitter1{};  // fielding position of batting order 1, numbered 1 to 10
    int32_t PositionToHitter2{}, PositionToHitter3{}, PositionToHitter4{}, PositionToHitter5{}, PositionToHitter6{},
        PositionToHitter7{}, PositionToHitter8{}, PositionToHitter9{}, PlayerIDToStartingPitcher1{},
        PlayerIDToStartingPitcher2{}, PlayerIDToStartingPitcher3{}, PlayerIDToStartingPitcher4{},
        PlayerIDToStartingPitcher5{}, PlayerIDToBullpenPitcher1{}, PlayerIDToBullpenPitcher2{},
        PlayerIDToBullpenPitcher3{}, PlayerIDToBullpenPitcher4{}, PlayerIDToBullpenPitcher5{}, PlayerIDToSubHitter1{},
        PlayerIDToSubHitter2{}, PlayerIDToSubHitter3{}, PlayerIDToSubHitter4{}, PlayerIDToSubHitter5{},
        PlayerIDToSubHitter6{}, StaffId1{}, StaffId2{}, StaffId3{}, StaffId4{};
    bool Home{};
    int32_t Helper{}, TeamBatterPoint{}, TeamPitcherPoint{}, TeamRankingPoint{}, MaxTeamRankingPoint{},
        HandiCapInitValue{}, HandiCapAccumulatedValue{}, AutoSetGrade{}, AutoSetTeam{}, AutoSetYear{},
        AutoSetTeamInfo{}, AutoSetYearInfo{}, StartingPitcherBuff{}, BullpenPitcherBuff{}, HitterBuff{},
        UniformEffectId{};
    std::shared_ptr<pd_HotZoneData> HotZoneData;
    FIELDS(TeamType, TeamUID, Uniform, AIDifficulty, OpponentTeamHitBalance, MyTeamOutBalance, MSS, GainOpponentScore,
           DelayThrowMinTic, DelayThrowMaxTic, OverRunCheck, OverRunTic, Swing_Revision_AIDifficulty,
           SwingS_B_AIDifficulty, SwingB_S_AIDifficulty, StrikeZoneArea_AIDifficulty,
           AreaSwingRevisionAILevel_AIDifficulty, SwingArrivePos_AIDifficulty, HittingTimming_AIDifficulty,
           PitchNewType_AIDifficulty, BallCountPitch, SwingBallType_AIDifficulty, SameBallTypeSwingUp_AIDifficulty,
           SameBallTypeMissSwingUp_AIDifficulty, StartingPitcherSlotID, PlayerIDToHitter1, PlayerIDToHitter2,
           PlayerIDToHitter3, PlayerIDToHitter4, PlayerIDToHitter5, PlayerIDToHitter6, PlayerIDToHitter7,
           PlayerIDToHitter8, PlayerIDToHitter9, PositionToHitter1, PositionToHitter2, PositionToHitter3,
           PositionToHitter4, PositionToHitter5, PositionToHitter6, PositionToHitter7, PositionToHitter8,
           PositionToHitter9, PlayerIDToStartingPitcher1)
    MORE_FIELDS(PlayerIDToStartingPitcher2, PlayerIDToStartingPitcher3, PlayerIDToStartingPitcher4,
                PlayerIDToStartingPitcher5, PlayerIDToBullpenPitcher1, PlayerIDToBullpenPitcher2,
                PlayerIDToBullpenPitcher3, PlayerIDToBullpenPitcher4, PlayerIDToBullpenPitcher5, PlayerIDToSubHitter1,
                PlayerIDToSubHitter2, PlayerIDToSubHitter3, PlayerIDToSubHitter4, PlayerIDToSubHitter5,
                PlayerIDToSubHitter6, StaffId1, StaffId2, StaffId3, StaffId4, Home, Helper, TeamBatterPoint,
                TeamPitcherPoint, TeamRankingPoint, MaxTeamRankingPoint, HandiCapInitValue, HandiCapAccumulatedValue,
                AutoSetGrade, AutoSetTeam, AutoSetYear, AutoSetTeamInfo, AutoSetYearInfo, StartingPitcherBuff,
                BullpenPitcherBuff, HitterBuff, UniformEffectId, HotZoneData)

    int32_t GetCardID(eEnterOrder orderID) const;
    int64_t GetSeq(eEnterOrder orderID) const;  // stands for the card in a match
};

}  // namespace PacketData
