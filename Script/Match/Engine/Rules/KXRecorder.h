#pragma once
// Writes the statistics of a match and reads batting and pitching figures back. It keeps no state of its own.
#include "Script/Game.h"

class KXActor;
class KXTeam;
struct BatterPlayerRecordInfo;
struct PitcherPlayerRecordInfo;

class KXRecorder : public Tracked {
public:
    void WriteRecordToPlayCount(KXActor* pActor, eActorType eType);
    void WriteRecordToOneHitter(KXActor* pHitter, KXActor* pPitcher, KXTeam* pTeamAttack);  // end of a plate appearance
    void WriteRecordToAddScore(eEnterOrder eRunner, int iAddScore);  // and adds the run to the team's score
    void WriteRecordToSteal(KXActor* pRunner, KXTeam* pTeamAttack);
    void WriteRecordToOutCount(int iOutCount);
    void WriteRecordToStrikeOutCount(eEnterOrder eHitter, int iOutCount);
    void WirteRecordToHitterStrikeOutCount(int iOutCount);
    void WriteRecordToThrowError(KXActor* pDefender, bool bSavesBatter);
    void WriteRecordToError(KXActor* pDefender);

    void ChangeHitter(KXActor* pBefore, KXActor* pAfter, KXTeam* pTeam);
    void ChangeRunner(KXActor* pBefore, KXActor* pAfter, KXTeam* pTeam);
    void ChangePitcher(KXActor* pBefore, KXActor* pAfter, KXTeam* pTeam);

    void WriteRecordToHoldPitcher(KXTeam* pTeam);  // of all but who pitches
    void WriteRecordToPitcher();                   // at the end of the game: win, save, holds, loss
    static bool CheckToSaveOrHold(int iDiffScore, int iRunnerCnt, int iOutCnt);
    bool CheckToWinPitcherOfStartPitcher(KXActor* pPitcher, KXTeam* pTeam) const;

    // Figures of one record; -1: no such one.
    static float GetTodayRecordOfHitter(eReadRecordToBatter eRecord, const BatterPlayerRecordInfo* pMatch);
    static float GetTodayRecordOfPitcher(eReadRecordToPitcher eRecord, const PitcherPlayerRecordInfo* pMatch);

private:
    static void WriteRecordToPitcherEarnedRuns(KXActor* pRunner);
    static void SetLosePitcher(KXTeam* pTeam, KXActor* pLosePitcher);
    static KXActor* WriteToWinPitcher(KXTeam* pTeam);
    static void WriteRecordToHoldChangePitcher(KXActor* pPitcher, KXTeam* pTeam);
    static void AddToHoldPitcher(KXActor* pPitcher, KXTeam* pTeam);

public:
    // Not called by the game itself.
    // Figures of two records together, of which neither may hold the other's plays already.
    static float GetTotalRecordOfHitter(eReadRecordToBatter eRecord, const BatterPlayerRecordInfo* pMatch,
                                        const BatterPlayerRecordInfo* pServer);
    static float GetTotalRecordOfPitcher(eReadRecordToPitcher eRecord, const PitcherPlayerRecordInfo* pMatch,
                                         const PitcherPlayerRecordInfo* pServer);
    static float GetServerRecordOfHitter(eReadRecordToBatter eRecord, const BatterPlayerRecordInfo* pServer) {
        return GetTodayRecordOfHitter(eRecord, pServer);
    }
    static float GetServerRecordOfPitcher(eReadRecordToPitcher eRecord, const PitcherPlayerRecordInfo* pServer) {
        return GetTodayRecordOfPitcher(eRecord, pServer);
    }
};
