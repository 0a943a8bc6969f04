#pragma once
// What one simulated ball can change, so that it can be taken back and thrown again in full.
#include "Script/Match/Action/ActorRecords.h"

class KXActor;
class KXGameState;
class KXPlayerInfo;
struct TeamData;

class KXSimulTempRecord {
public:
    void SetTempRecord();
    void RevertTempRecord() const;  // for the same batter and pitcher

private:
    static void RevertPlayerRecord(KXActor& actor, const KXPlayerInfo& copy);
    static void RevertTeamRecord(TeamData& team, const TeamData& copy);

    std::shared_ptr<KXPlayerInfo> m_pHitterInfo, m_pPitcherInfo;  // with their health
    HitterRecordValue m_pHitterRecord;
    PitcherRecordValue m_pPitcherRecord;
    std::shared_ptr<KXGameState> m_pGameState;
    std::shared_ptr<TeamData> m_pHomeTeam, m_pAwayTeam;
    int m_iPastBallMarkIdx = 0;
};
