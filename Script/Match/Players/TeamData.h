#pragma once
// One side of a match: who it is, who stands where in the line-up and on the field, how the computer plays it, and its
// statistics in total and by inning.
#include "Script/Game.h"

namespace PacketData {
struct pd_AIDifficulty;
struct pd_HotZoneData;
struct pd_TeamInfo;
}  // namespace PacketData

struct TeamRecordInfo {  // one inning
    using ByEntry = OrderedMap<eEnterOrder, int>;
    int iScore = 0, iHits = 0, iErrors = 0, iBasesOnBalls = 0, iDeadBalls = 0, iSteals = 0, iHomerun = 0,
        iStrikeOut = 0;
    ByEntry dicScore, dicHits, dicErrors, dicBasesOnBalls, dicDeadBalls, dicSteals, dicHomeruns, dicStrikeOuts;

    void Initialize() { *this = {}; }
    void CopyTo(const TeamRecordInfo* source) {  // from the source into this one
        if (source) *this = *source;
    }
    TeamRecordInfo DeepCopy() const { return *this; }

    void AddScore(eEnterOrder who, int amount) { Add(iScore, dicScore, who, amount); }
    void AddHits(eEnterOrder who, int amount) { Add(iHits, dicHits, who, amount); }
    void AddError(eEnterOrder who, int amount) { Add(iErrors, dicErrors, who, amount); }
    void AddBasesOnBalls(eEnterOrder who, int amount) { Add(iBasesOnBalls, dicBasesOnBalls, who, amount); }
    void AddDeadBall(eEnterOrder who, int amount) { Add(iDeadBalls, dicDeadBalls, who, amount); }
    void AddSteal(eEnterOrder who, int amount) { Add(iSteals, dicSteals, who, amount); }
    void AddHomerun(eEnterOrder who, int amount) { Add(iHomerun, dicHomeruns, who, amount); }
    void AddStrikeOut(eEnterOrder who, int amount) { Add(iStrikeOut, dicStrikeOuts, who, amount); }

private:
    static void Add(int& total, ByEntry& byEntry, eEnterOrder who, int amount) {
        total += amount;
        byEntry[who] += amount;
    }
};

struct TeamData : Tracked {
    TeamData();

    void Initialize();  // the statistics of the match; line-up, AI, handicaps and hot zones stay
    std::shared_ptr<TeamData> DeepCopy() const;  // line-up and statistics; shares the AI record
    void CopyTo(const TeamData* source);         // from the source into this one
    void CopyOfRecordTo(const TeamData* source);

    int GetThrowDelayTic() const;  // drawn

    // ---- the line-up: 1 starter, 2 to 4 bullpen, 5 to 13 batting order. First in order of insertion.
    eDefensePosition GetDefensePosition(eEnterOrder orderID) const;
    eEnterOrder GetOrder(int64_t playerSeq) const;         // of a pitcher who bats: his place in the batting order
    eEnterOrder GetPitcherOrder(int64_t playerSeq) const;  // 1 to 4 only

    // ---- statistics
    void SetWinPitcher(eEnterOrder who) { eWinPitcher = who; }
    void SetLosePitcher(eEnterOrder who) { eLosePitcher = who; }
    void SetSavePitcher(eEnterOrder who) { eSavePitcher = who; }
    void AddHoldPitcher(eEnterOrder who) { HoldPitchers.push_back(who); }
    TeamRecordInfo& GetRecordInfo(int inning) { return dicRecordInfo[inning]; }  // made when missing
    void AddScore(int inning, eEnterOrder who, int amount);
    void AddHits(int inning, eEnterOrder who, eBASE safeBase, int amount);
    void AddError(int inning, eEnterOrder who, int amount);
    void AddBasesOnBalls(int inning, eEnterOrder who, int amount);
    void AddSteal(int inning, eEnterOrder who, int amount);
    void AddDeadBall(int inning, eEnterOrder who, int amount);
    void AddHomerun(int inning, eEnterOrder who, int amount);
    void AddStrikeOut(int inning, eEnterOrder who, int amount);
    void AddSacrificeFly(int amount) { iTotalSacrificeFly += amount; }
    void AddSacrificeBunt(int amount) { iTotalSacrificeBunt += amount; }
    void SetHotZoneSwing(bool adds);  // in the strike-zone cell of the swing
    void SetHitHotZone();

    int64_t TeamUID = 0;
    std::string strUniformInfo;
    int iTeamRank = 0;
    std::shared_ptr<PacketData::pd_AIDifficulty> AI;
    eEnterOrder eStartPitcher = eEnterOrder::NONE;
    OrderedMap<eEnterOrder, int64_t> dicEnterPlayer;  // to the player's sequence number
    OrderedMap<eEnterOrder, eDefensePosition> dicDefPosToOrder;
    int iHandiCapInitValue = 0;         // added to the shown stats of its players
    int iHandiCapAccumulatedValue = 0;  // added to their real stats
    eHomeGround e3DOutGameToHomeGround = eHomeGround::None;
    eEnterOrder eWinPitcher = eEnterOrder::NONE, eLosePitcher = eEnterOrder::NONE, eSavePitcher = eEnterOrder::NONE;
    std::vector<eEnterOrder> HoldPitchers;
    std::vector<eEnterOrder> listRecordToHomerun;               // the batter of each home run
    OrderedMap<int, TeamRecordInfo> dicRecordInfo;              // by inning
    std::shared_ptr<PacketData::pd_HotZoneData> m_pHotZone;     // brought into the match
    std::shared_ptr<PacketData::pd_HotZoneData> m_pNowHotZone;  // of this match
    std::vector<int64_t> m_usedPlayer;                          // not to be used any more, by sequence number
    int iTotalScore = 0, iTotalHits = 0, iTotalErrors = 0, iTotalBasesOnBalls = 0, iTotalSteals = 0,
        iTotalDeadBalls = 0, iTotalHomeRuns = 0, iTotalStrikeOuts = 0, iTotalHitsToBase1 = 0, iTotalHitsToBase2 = 0,
        iTotalHitsToBase3 = 0, iTotalHitsToBaseHome = 0, iTotalSacrificeFly = 0, iTotalSacrificeBunt = 0;
    std::shared_ptr<PacketData::pd_TeamInfo> m_pd_TeamInfo;

    // Not called by the game itself.
    int64_t GetPlayerSeqIDToDefensePosition(eDefensePosition position) const;  // 0 when none
    eEnterOrder GetOrderIDToDefensePosition(eDefensePosition position) const;
    bool IsOrderPlayer(int64_t playerSeq) const;
    void ReSetStartPitcher(int pitcherSlotID);
    void CheckRecordInfo(int inning) { GetRecordInfo(inning); }
};
