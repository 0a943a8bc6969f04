#pragma once
// Watches the statistics of the running match: each team's counters, x from the players' server records and y from
// their records of this match, and the pitchers who would get the decisions if the match ended now.
#include "Script/DevTools/Console/DevTool.h"
#include "Script/DevTools/Tools/CounterPairs.h"

class KXTeam;

class KXCheckRecord : public DevTool {
public:
    NAMED_ENUM(eState, None = 0, EnterHitter, EnterPitcher, Playing)

    std::string Refusal() const override;
    DevEntries Entries() override;
    void OnCreate() override;
    void OnTick() override;

    void StartCheckRecord();  // at once, without waiting for the next pitch
    void PauseEditor();       // stops the match, or lets it go on

    // Names of players; empty when there is nobody.
    static std::string GetWinPitcher(KXTeam& leading);
    static std::string GetSavePitcher(const KXTeam& leading, const std::string& winner);
    static std::vector<std::string> GetHoldPitcher(const KXTeam& leading);
    static std::string GetLosePitcher(const KXTeam& trailing);

    CheckBatterRecordInfo m_pUserTeamToHitter, m_pOppoTeamToHitter;
    PitcherRecordInfo m_pUserTeamToPitcher, m_pOppoTeamToPitcher;
    std::string m_strWins, m_strSaves, m_strLoses;
    std::vector<std::string> m_pHolds;
    eState m_eState = eState::None;
    FIELDS_AFTER(DevTool)
    MORE_FIELDS(m_eState, m_strWins, m_strSaves, m_strLoses, m_pHolds)
    METHODS(StartCheckRecord, PauseEditor)

private:
    void Refresh();
    void UpdateToPitcherSpecial();
};
