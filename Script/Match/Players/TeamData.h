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
    void CopyTo(const TeamRecordInfo* pSource) {  // from the source into this one
        if (pSource) *this = *pSource;
    }
    TeamRecordInfo DeepCopy() const { return *this; }

    void AddScore(eEnterOrder eWho, int iAdd) { Add(iScore, dicScore, eWho, iAdd); }
    void AddHits(eEnterOrder eWho, int iAdd) { Add(iHits, dicHits, eWho, iAdd); }
    void AddError(eEnterOrder eWho, int iAdd) { Add(iErrors, dicErrors, eWho, iAdd); }
    void AddBasesOnBalls(eEnterOrder eWho, int iAdd) { Add(iBasesOnBalls, dicBasesOnBalls, eWho, iAdd); }
    void AddDeadBall(eEnterOrder eWho, int iAdd) { Add(iDeadBalls, dicDeadBalls, eWho, iAdd); }
    void AddSteal(eEnterOrder eWho, int iAdd) { Add(iSteals, dicSteals, eWho, iAdd); }
    void AddHomerun(eEnterOrder eWho, int iAdd) { Add(iHomerun, dicHomeruns, eWho, iAdd); }
    void AddStrikeOut(eEnterOrder eWho, int iAdd) { Add(iStrikeOut, dicStrikeOuts, eWho, iAdd); }

private:
    static void Add(int& iTotal, ByEntry& dicByEntry, eEnterOrder eWho, int iAdd) {
        iTotal += iAdd;
        dicByEntry[eWho] += iAdd;
    }
};

struct TeamData : Tracked {
    TeamData();

    void Initialize();  // the statistics of the match; line-up, AI, handicaps and hot zones stay
    std::shared_ptr<TeamData> DeepCopy() const;  // line-up and statistics; shares the AI record
    void CopyTo(const TeamData* pSource);        // from the source into this one
    void CopyOfRecordTo(const TeamData* pSource);

    int GetThrowDelayTic() const;  // drawn

    // ---- the line-up: 1 starter, 2 to 4 bullpen, 5 to 13 batting order. First in order of insertion.
    eDefensePosition GetDefensePosition(eEnterOrder eOrder) const;
    eEnterOrder GetOrder(int64_t iPlayerSeq) const;         // of a pitcher who bats: his place in the batting order
    eEnterOrder GetPitcherOrder(int64_t iPlayerSeq) const;  // 1 to 4 only

    // ---- statistics
    void SetWinPitcher(eEnterOrder eWho) { eWinPitcher = eWho; }
    void SetLosePitcher(eEnterOrder eWho) { eLosePitcher = eWho; }
    void SetSavePitcher(eEnterOrder eWho) { eSavePitcher = eWho; }
    void AddHoldPitcher(eEnterOrder eWho) { HoldPitchers.push_back(eWho); }
    TeamRecordInfo& GetRecordInfo(int iInning) { return dicRecordInfo[iInning]; }  // made when missing
    void AddScore(int iInning, eEnterOrder eWho, int iAdd);
    void AddHits(int iInning, eEnterOrder eWho, eBASE eSafeBase, int iAdd);
    void AddError(int iInning, eEnterOrder eWho, int iAdd);
    void AddBasesOnBalls(int iInning, eEnterOrder eWho, int iAdd);
    void AddSteal(int iInning, eEnterOrder eWho, int iAdd);
    void AddDeadBall(int iInning, eEnterOrder eWho, int iAdd);
    void AddHomerun(int iInning, eEnterOrder eWho, int iAdd);
    void AddStrikeOut(int iInning, eEnterOrder eWho, int iAdd);
    void AddSacrificeFly(int iAdd) { iTotalSacrificeFly += iAdd; }
    void AddSacrificeBunt(int iAdd) { iTotalSacrificeBunt += iAdd; }
    void SetHotZoneSwing(bool bAdd);  // in the strike-zone cell of the swing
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
    int64_t GetPlayerSeqIDToDefensePosition(eDefensePosition ePos) const;  // 0 when none
    eEnterOrder GetOrderIDToDefensePosition(eDefensePosition ePos) const;
    bool IsOrderPlayer(int64_t iPlayerSeq) const;
    void ReSetStartPitcher(int iPitcherSlotID);
    void CheckRecordInfo(int iInning) { GetRecordInfo(iInning); }
};
