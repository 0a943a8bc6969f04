#pragma once

// Player cards, their statistics, and line-ups.

#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_Goods;
}

namespace PacketData {

// One owned card.
struct pd_PlayerData : Record {
    static constexpr int64_t LowestSeq = 10000;  // the players of the match's own clubs have lower numbers

    int64_t player_seq{};
    int32_t player_idn{};
    int16_t player_level{};
    int32_t player_exp{};
    FIELDS(player_seq, player_idn, player_level, player_exp)

    std::shared_ptr<pd_PlayerData> CopyTo() const;  // a new record
};

// A card with its shard movement.
struct pd_PlayerDataWithShard : pd_PlayerData {
    int64_t save_value{}, add_value{}, use_value{};
    FIELDS_AFTER(pd_PlayerData, save_value, add_value, use_value)
};

// A card with its owner's account index as text.
struct pd_PlayerDatas : pd_PlayerData {
    std::string account_idx;
    FIELDS_AFTER(pd_PlayerData, account_idx)

    // Not called by the game itself.
    pd_PlayerData& CopyTo(pd_PlayerData& target) const;  // all but account_idx
};

// A card gained from a reward.
struct pd_PlayerReward : pd_PlayerData {
    int32_t over_exp{};
    std::shared_ptr<pd_Goods> over_reward;
    bool is_new{};
    FIELDS_AFTER(pd_PlayerData, over_exp, over_reward, is_new)
};

// A card's ten stats as single-precision numbers.
struct pd_PlayerStatData : Record {
    float Power{}, Contact{}, RunSpeed{}, Throwing{}, Defend{}, Control{}, Stamina{}, Velocity{}, Movement{}, Spin{};
    FIELDS(Power, Contact, RunSpeed, Throwing, Defend, Control, Stamina, Velocity, Movement, Spin)

    void AddStat(const pd_PlayerStatData& other);
};

// A card with its stats and saved shards.
struct pd_PlayerInfo : Record {
    std::shared_ptr<pd_PlayerData> Data;
    std::shared_ptr<pd_PlayerStatData> Stats;
    int64_t saved_shard{};
    FIELDS(Data, Stats, saved_shard)
};

// A card's special-skill values.
struct pd_PlayerGlobalSkill : Record {
    int64_t player_seq{};
    int32_t player_idn{}, skill_idn{}, skill_value1{}, skill_value2{}, skill_value3{};
    FIELDS(player_seq, player_idn, skill_idn, skill_value1, skill_value2, skill_value3)
};

// A card's season record as texts keyed by record kind.
struct pd_PlayerRecordInfo : Record {
    int64_t player_seq{};
    int32_t player_idn{};
    OrderedMap<eReadRecordToBatter, std::string> hitter_record;
    OrderedMap<eReadRecordToPitcher, std::string> pitcher_record;
    FIELDS(player_seq, player_idn, hitter_record, pitcher_record)
};

// A card's counted statistics. Hits are singles only, AtBats the runs batted in, and pHits leave out home runs.
struct pd_PlayerRecordData : Record {
    int64_t player_seq{};
    int32_t player_idn{}, play_count{}, PlateAppearances{}, Hits{}, DoubleHits{}, TripleHits{}, HomerunHits{},
        BasesOnBalls{}, StrikeOut{}, Ball3StrikeOut{}, StealBases{}, Steal2Base{}, Steal3Base{}, SacrificeFly{},
        SacrificeBunt{}, RunsScored{}, AtBats{}, DeadBalls{}, AvoidDefenseError{}, DoublePlay{}, DoublePlayHit{},
        FlyOut{}, BoundOut{}, StealOut{}, CheckOut{}, DefenseError{}, FlyOutCatch{}, OutAssist{}, DoubleOutPlay{},
        TripleOutPlay{}, NiceCatchOut{}, iLongHit{}, FielderisChoice{}, Out{}, pOutCount{}, pHits{}, pHomerunHits{},
        pBasesOnBalls{}, pStrikeOut{}, pDoubleOutPlay{}, pEarnedRuns{}, pLosePoint{}, pBattersFaces{}, pWins{},
        pSaves{}, pHolds{}, pLoses{}, pDeadballs{}, pPitching1Count{}, pPitching2Count{}, pPitching3Count{},
        pPitching4Count{}, pPitching5Count{}, pPitching6Count{}, pCheckOut{}, pErrorPitching{}, pDefenseError{},
        pDefensePitcherError{};
    FIELDS(player_seq, player_idn, play_count, PlateAppearances, Hits, DoubleHits, TripleHits, HomerunHits,
           BasesOnBalls, StrikeOut, Ball3StrikeOut, StealBases, Steal2Base, Steal3Base, SacrificeFly, SacrificeBunt,
           RunsScored, AtBats, DeadBalls, AvoidDefenseError, DoublePlay, DoublePlayHit, FlyOut, BoundOut, StealOut,
           CheckOut, DefenseError, FlyOutCatch, OutAssist, DoubleOutPlay, TripleOutPlay, NiceCatchOut, iLongHit,
           FielderisChoice, Out, pOutCount, pHits, pHomerunHits, pBasesOnBalls, pStrikeOut, pDoubleOutPlay, pEarnedRuns,
           pLosePoint, pBattersFaces, pWins, pSaves, pHolds, pLoses, pDeadballs, pPitching1Count, pPitching2Count,
           pPitching3Count, pPitching4Count, pPitching5Count, pPitching6Count, pCheckOut, pErrorPitching, pDefenseError,
           pDefensePitcherError)
};

// A line-up.
struct pd_Lineup : Record {
    eLineupType lineup_idn{};
    std::vector<int64_t> slot_player_seqs;    // by fielding position, the pitcher first
    std::vector<int64_t> hitter_player_seqs;  // the same cards in batting order
    FIELDS(lineup_idn, slot_player_seqs, hitter_player_seqs)

    static eGroupPosition LineupPosition(int32_t slot);
    static eDefensePosition GetDefensePosition(int32_t slot);
};

// The Vexor-league pitcher rotation.
struct pd_VexorLeagueLineup : Record {
    std::vector<int64_t> slot_pitcher_seqs;
    FIELDS(slot_pitcher_seqs)
};

}  // namespace PacketData
