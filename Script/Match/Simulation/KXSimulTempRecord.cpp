#include "Script/Match/Simulation/KXSimulTempRecord.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Players/TeamData.h"

void KXSimulTempRecord::SetTempRecord() {
    const KXGameEngineKXT& engine = *Single::Engine();
    const KXActor &batter = *engine.GetActorToNowHitter(), &pitcher = *engine.GetActorToPitcher();
    m_pHitterInfo = batter.Info()->DeepCopy();
    m_pPitcherInfo = pitcher.Info()->DeepCopy();
    m_pHitterRecord = batter.RecordToHitter;
    m_pPitcherRecord = pitcher.RecordToPitcher;
    m_pGameState = Single::GameState()->DeepCopy();
    m_pHomeTeam = engine.GetTeamToHome()->Info()->DeepCopy();
    m_pAwayTeam = engine.GetTeamToAway()->Info()->DeepCopy();
    m_iPastBallMarkIdx = Single::StrikeZone()->m_iPastBallMarkIdx;
}

void KXSimulTempRecord::RevertTempRecord() const {
    // CopyTo and CopyOfRecordTo take from their argument; DeepCopyOfRecord writes into it.
    const KXGameEngineKXT& engine = *Single::Engine();
    KXActor &batter = *engine.GetActorToNowHitter(), &pitcher = *engine.GetActorToPitcher();
    RevertPlayerRecord(batter, *m_pHitterInfo);
    RevertPlayerRecord(pitcher, *m_pPitcherInfo);
    batter.RecordToHitter.CopyTo(&m_pHitterRecord);
    pitcher.RecordToPitcher.CopyTo(&m_pPitcherRecord);
    RevertTeamRecord(*engine.GetTeamToHome()->Info(), *m_pHomeTeam);
    RevertTeamRecord(*engine.GetTeamToAway()->Info(), *m_pAwayTeam);
    Single::GameState()->CopyTo(m_pGameState.get());
    Single::StrikeZone()->m_iPastBallMarkIdx = m_iPastBallMarkIdx;
}

// The ball changes only walks, strike-outs, outs and pitch counts, so the whole records can be put back.
void KXSimulTempRecord::RevertPlayerRecord(KXActor& actor, const KXPlayerInfo& copy) {
    actor.Info()->Health = copy.Health;
    copy.DeepCopyOfRecord(*actor.Info());
}

void KXSimulTempRecord::RevertTeamRecord(TeamData& team, const TeamData& copy) { team.CopyOfRecordTo(&copy); }
