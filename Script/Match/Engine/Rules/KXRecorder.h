#pragma once
// Writes the statistics of a match and reads batting and pitching figures back. It keeps no state of its own.
#include "Script/Game.h"

class KXActor;
class KXTeam;
struct BatterPlayerRecordInfo;
struct PitcherPlayerRecordInfo;

class KXRecorder : public Tracked {
public:
    void WriteRecordToPlayCount(KXActor* actor, eActorType type);
    void WriteRecordToOneHitter(KXActor* hitter, KXActor* pitcher, KXTeam* teamAttack);  // end of a plate appearance
    void WriteRecordToAddScore(eEnterOrder runnerID, int addScore);  // and adds the run to the team's score
    void WriteRecordToSteal(KXActor* runner, KXTeam* teamAttack);
    void WriteRecordToOutCount(int outCount);
    void WriteRecordToStrikeOutCount(eEnterOrder hitterID, int outCount);  // of the fielding team
    void WirteRecordToHitterStrikeOutCount(int outCount);                  // of the pitcher
    void WriteRecordToThrowError(KXActor* defender, bool savesBatter);
    void WriteRecordToError(KXActor* defender);

    void ChangeHitter(KXActor* outgoing, KXActor* incoming, KXTeam* team);
    void ChangeRunner(KXActor* outgoing, KXActor* incoming, KXTeam* team);
    void ChangePitcher(KXActor* outgoing, KXActor* incoming, KXTeam* team);

    void WriteRecordToHoldPitcher(KXTeam* team);  // of all but who pitches
    void WriteRecordToPitcher();                  // at the end of the game: win, save, holds, loss
    // Lead and runners as he came in, and the outs that he has made since.
    static bool CheckToSaveOrHold(int diffScore, int runnerCount, int outCount);
    bool CheckToWinPitcherOfStartPitcher(KXActor* pitcher, KXTeam* team) const;

    // Figures of one record; -1: no such one.
    static float GetTodayRecordOfHitter(eReadRecordToBatter figure, const BatterPlayerRecordInfo* record);
    static float GetTodayRecordOfPitcher(eReadRecordToPitcher figure, const PitcherPlayerRecordInfo* record);

private:
    static void WriteRecordToPitcherEarnedRuns(KXActor* runner);
    static void SetLosePitcher(KXTeam* team, KXActor* losePitcher);
    static KXActor* WriteToWinPitcher(KXTeam* team);
    static void WriteRecordToHoldChangePitcher(KXActor* pitcher, KXTeam* team);
    static void AddToHoldPitcher(KXActor* pitcher, KXTeam* team);

public:
    // Not called by the game itself.
    // Figures of two records together, of which neither may hold the other's plays already.
    static float GetTotalRecordOfHitter(eReadRecordToBatter figure, const BatterPlayerRecordInfo* matchRecord,
                                        const BatterPlayerRecordInfo* serverRecord);
    static float GetTotalRecordOfPitcher(eReadRecordToPitcher figure, const PitcherPlayerRecordInfo* matchRecord,
                                         const PitcherPlayerRecordInfo* serverRecord);
    static float GetServerRecordOfHitter(eReadRecordToBatter figure, const BatterPlayerRecordInfo* serverRecord) {
        return GetTodayRecordOfHitter(figure, serverRecord);
    }
    static float GetServerRecordOfPitcher(eReadRecordToPitcher figure, const PitcherPlayerRecordInfo* serverRecord) {
        return GetTodayRecordOfPitcher(figure, serverRecord);
    }
};
