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
    bool IsOpponentTeam(int uid) const { return uid == OpponentTeamUID(); }
    int64_t GetHomeTeamUID() const;
    int64_t GetAwayTeamUID() const;
    bool IsHome(int64_t uid) const { return uid == GetHomeTeamUID(); }
    bool IsHomeTo3DManager(eHomeGround eHome, int64_t uid) const;

    void SetGameInfo();  // chooses the stadium
    std::shared_ptr<PacketData::pd_Lineup> GetSelectLineUp() const;
    void ResetKXGamePlayData();
    KXGamePlayData DeepCopy() const;
    void CopyTo(const KXGamePlayData* source);  // from the source into this one; the home side stays

    void SaveGameLog() {}
    void SetGameLogToCommon() {}
    void SetGameLogToCatchError() {}
    void SetGameLogToHitBalance() {}

    int64_t m_iGame_groupIdx = 0;
    PacketData::eGameMode m_eGameMode = PacketData::eGameMode::HitSimul;
    bool AgainTutorial = false, FriendlyMode = false, BigHeadMode = false;
    bool IsApplyBoost = true;   // the user's players play with their boost
    int m_iHitterControll = 1;  // how the batter is controlled: 0 two hands, 1 automatic, 2 half automatic, 3 one hand
    int MaximumEloPoint = 0;
    int LoadADType = 2;
    ePostSeson m_ePostSeaon = ePostSeson::None;
    eStadium m_eStadium = eStadium::ST_002;
    bool m_bIsHomeToUser = false;
    eInningMode m_eMaxInning = eInningMode::Inning_9;
    int m_iMaxSeasonGameCount = 30, m_iOpponentTeamRank = 0;
    int m_iDiffLevelToChallengeMode = 1, m_iPlayerSeqToChallengeHitMode = 0;
    bool m_bIsFirstClearOnCurrnetDifficulty = false;
    eSimulationMode m_eSimulMode = eSimulationMode::AllPlay;
    bool m_bPlayedInGamePlay = false, m_bPlayedInGamePlay_PostSeason = false;
    int m_iCurrentSeasonGame = 0, m_iCurrentPostGame = 0;
    bool m_bIsLoopGame = false;  // developer switch: the match begins again at its end
    bool m_bIsLogToGameResult = true, m_bIsLogToCatchError = false, m_bIsLogToHitBalance = false;
    int Screen_Width = 0, Screen_height = 0;
    bool m_bIsIgnoreRelayGame = false;
    bool m_bInGame = false;  // from the start of the game to its end
};
