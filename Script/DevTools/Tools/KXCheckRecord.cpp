#include "Script/DevTools/Tools/KXCheckRecord.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/Rules/KXRecorder.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"

namespace {

std::string NameOfPlayer(const KXActor* actor) { return actor ? actor->Info()->strPlayerName() : ""; }
KXActor* PitcherOf(const KXTeam& team) { return team.GetActorToLastPitcher(); }
std::span<KXActor* const> RelieversOf(const KXTeam& team) { return std::span(team.m_lstPitcher).subspan(1); }

bool EarnsSaveOrHold(const KXActor& pitcher) {
    const PitcherRecordValue& record = pitcher.RecordToPitcher;
    return KXRecorder::CheckToSaveOrHold(record.iEnterToDiffScore, record.iEnterToRunnerCnt, record.iOutCount);
}

// He left with the lead, and so can't win any more.
bool HasHold(const KXActor& pitcher) { return pitcher.Info()->ServerPitcherRecord.iHolds > 0; }

void Count(const KXTeam& team, CheckBatterRecordInfo& batting, PitcherRecordInfo& pitching) {
    batting = {};
    for (const auto& [orderID, actor] : team.m_dicActorToEnter) {
        batting.Add(&Vec2::x, actor->Info()->ServerBatterRecord);
        batting.Add(&Vec2::y, actor->Info()->NowBatterRecord);
    }
    const KXActor* pitcher = PitcherOf(team);
    if (!pitcher) return;
    pitching = {};
    pitching.Add(&Vec2::x, pitcher->Info()->ServerPitcherRecord);
    pitching.Add(&Vec2::y, pitcher->Info()->NowPitcherRecord);
}

}  // namespace

std::string KXCheckRecord::Refusal() const { return Single::GameStep() ? "" : "Needs a running match."; }

DevEntries KXCheckRecord::Entries() {
    DevEntries entries = DevTool::Entries();
    m_pUserTeamToHitter.AddEntries(entries, "m_pUserTeamToHitter", this);
    m_pUserTeamToPitcher.AddEntries(entries, "m_pUserTeamToPitcher", this);
    m_pOppoTeamToHitter.AddEntries(entries, "m_pOppoTeamToHitter", this);
    m_pOppoTeamToPitcher.AddEntries(entries, "m_pOppoTeamToPitcher", this);
    return entries;
}

// The listeners end with the tool.
void KXCheckRecord::OnCreate() {
    constexpr std::pair<eGameStep, eState> States[] = {{eGameStep::EnterHitter, eState::EnterHitter},
                                                       {eGameStep::EnterPitcher, eState::EnterPitcher},
                                                       {eGameStep::SelectBallSpeed, eState::Playing},
                                                       {eGameStep::EndGame, eState::None}};
    if (!Single::GameStep()) return;
    for (const auto& row : States)
        Single::GameStep()->AddEventToEnterStep(row.first, {this, "OnEnterStep", [this, row] {
                                                                OnTick();
                                                                m_eState = row.second;
                                                            }});
}

void KXCheckRecord::OnTick() {
    if (m_eState == eState::Playing && Single::TeamUser()) Refresh();
}

void KXCheckRecord::StartCheckRecord() {
    m_eState = eState::Playing;
    OnTick();
}

void KXCheckRecord::PauseEditor() {
    if (MatchCheats::AreAllowed())
        Single::Engine()->Pause(!Single::Engine()->IsPausedFor(ePauseReason::Developer), ePauseReason::Developer);
}

void KXCheckRecord::Refresh() {
    Count(*Single::TeamUser(), m_pUserTeamToHitter, m_pUserTeamToPitcher);
    Count(*Single::TeamOpponent(), m_pOppoTeamToHitter, m_pOppoTeamToPitcher);
    UpdateToPitcherSpecial();
}

void KXCheckRecord::UpdateToPitcherSpecial() {
    m_strWins = m_strSaves = m_strLoses = "";
    KXTeam *leading = Single::Engine()->GetTeamToWin(), *trailing = Single::Engine()->GetTeamToLose();
    if (!leading || !trailing) return;
    m_strWins = GetWinPitcher(*leading);
    m_strSaves = GetSavePitcher(*leading, m_strWins);
    m_pHolds = GetHoldPitcher(*leading);
    m_strLoses = GetLosePitcher(*trailing);
}

std::string KXCheckRecord::GetWinPitcher(KXTeam& leading) {
    KXActor *starter = leading.GetActorToStartPitcher(), *current = PitcherOf(leading);
    if (!starter || !current) return {};
    if (starter == current)
        return Single::Recorder()->CheckToWinPitcherOfStartPitcher(starter, &leading) ? NameOfPlayer(starter) : "";
    if (starter->RecordToPitcher.IsWinPitcher) return NameOfPlayer(starter);

    const KXActor *turnedIt = nullptr, *busiest = nullptr, *earliest = nullptr;
    for (const KXActor* reliever : RelieversOf(leading)) {
        const PitcherRecordValue& record = reliever->RecordToPitcher;
        if (HasHold(*reliever)) continue;
        if (record.IsTurnAround) turnedIt = reliever;
        if (record.iPitchCount > (busiest ? busiest->RecordToPitcher.iPitchCount : 0)) busiest = reliever;
        if (!earliest || record.iEnterInning < earliest->RecordToPitcher.iEnterInning) earliest = reliever;
    }
    return NameOfPlayer(turnedIt ? turnedIt : busiest ? busiest : earliest);
}

std::string KXCheckRecord::GetSavePitcher(const KXTeam& leading, const std::string& winner) {
    const KXActor* current = PitcherOf(leading);
    return current && NameOfPlayer(current) != winner && EarnsSaveOrHold(*current) ? NameOfPlayer(current) : "";
}

std::vector<std::string> KXCheckRecord::GetHoldPitcher(const KXTeam& leading) {
    std::vector<std::string> names;
    for (const KXActor* reliever : RelieversOf(leading)) {
        const bool earnsIt =
            reliever != PitcherOf(leading) && reliever->RecordToPitcher.IsHold && EarnsSaveOrHold(*reliever);
        if (HasHold(*reliever) || earnsIt) names.push_back(NameOfPlayer(reliever));
    }
    return names;
}

std::string KXCheckRecord::GetLosePitcher(const KXTeam& trailing) {
    const KXActor* starter = trailing.GetActorToStartPitcher();
    if (!starter) return {};
    if (starter->RecordToPitcher.IsLoses) return NameOfPlayer(starter);
    for (const KXActor* reliever : RelieversOf(trailing))
        if (reliever->RecordToPitcher.IsLoses) return NameOfPlayer(reliever);
    return {};
}

DEV_TOOL(KXCheckRecord, Match)
