#pragma once
// The settings of the match that is about to be played or is being played. One instance for the life of the app.
#include "Script/Game.h"
#include "Script/Records/Enums.h"

namespace PacketData {
struct pd_Lineup;
}

class KXGamePlayData {
public:
    int64_t UserTeamUID() const;
    int64_t OpponentTeamUID() const;
    bool IsUserTeam(int64_t uid) const { return uid == UserTeamUID(); }
    int64_t GetHomeTeamUID() const;
    bool IsHome(int64_t uid) const { return uid == GetHomeTeamUID(); }
    bool IsHomeTo3DManager(eHomeGround homeGround, int64_t uid) const;

    void SetGameInfo();  // chooses the stadium
    // The computer plays both sides.
    bool IsWatched() const { return m_eGameMode == PacketData::eGameMode::HitSimul_AI; }
    std::shared_ptr<PacketData::pd_Lineup> GetSelectLineUp() const;
    void SetGameLogToCatchError() {}
    void SetGameLogToHitBalance() {}

    int64_t m_iGame_groupIdx = 0;
    PacketData::eGameMode m_eGameMode = PacketData::eGameMode::HitSimul;
    bool AgainTutorial = false, FriendlyMode = false, BigHeadMode = false;
    bool IsApplyBoost = true;   // the user's players play with their boost
    int m_iHitterControll = 1;  // how the batter is controlled: an eHitterControl
    int MaximumEloPoint = 0;
    eStadium m_eStadium = eStadium::ST_002;
    bool m_bIsHomeToUser = false;
    eInningMode m_eMaxInning = eInningMode::Inning_9;
    int m_iDiffLevelToChallengeMode = 1;
    bool m_bIsFirstClearOnCurrnetDifficulty = false;
    eSimulationMode m_eSimulMode = eSimulationMode::AllPlay;
    bool m_bIsLoopGame = false;  // developer switch: the match begins again at its end
    bool m_bInGame = false;      // from the start of the game to its end

    // Not called by the game itself.
    bool IsOpponentTeam(int uid) const { return uid == OpponentTeamUID(); }
    int64_t GetAwayTeamUID() const;
    void ResetKXGamePlayData();
    KXGamePlayData DeepCopy() const;
    void CopyTo(const KXGamePlayData* source);  // from the source into this one; the home side stays
    void SaveGameLog() {}
    void SetGameLogToCommon() {}
};
