#include "Script/UI/InGame/Hud/KXUIGameStateBar_CheatCtrl.h"

#include "Script/Data/Options/KXGlobalKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/Cheats/MatchCheats.h"
#include "Script/Match/Engine/KXGameData.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/Match/Simulation/KXSimulator.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/UI/InGame/Versus/PVPLog.h"
#include "engine/ui/Label.h"

namespace {

constexpr float SwingStep = 0.05f, SlowestSwing = 0.5f, FastestSwing = 1.5f;

bool MayCheat() {
    return Single::Global()->CheatMode() && MatchCheats::AreAllowed() &&
           Single::GameStep()->GetCurrentStep() < eGameStep::EndGame;
}

// Gives the team as many runs as it needs to be ahead by `lead`.
void RaiseScore(const KXTeam& team, const KXTeam& other, int lead) {
    constexpr int LastInning = 9;
    const int missing = other.Info()->iTotalScore + lead - team.Info()->iTotalScore;
    if (missing > 0) team.Info()->AddScore(LastInning, eEnterOrder::STARTTING_HITTER_1, missing);
}

void EndMatch(std::optional<bool> userWins) {  // none: a draw
    if (!MayCheat()) return;
    const int lead = userWins ? 1 : 0;
    if (userWins != false) RaiseScore(*Single::TeamUser(), *Single::TeamOpponent(), lead);
    if (userWins != true) RaiseScore(*Single::TeamOpponent(), *Single::TeamUser(), lead);
    Single::GameStep()->ChangeStepToDirect(eGameStep::EndGame);
}

void AddSwingTic(float change) {
    if (MayCheat())
        MatchCheats::Set(&DevSwitches::fSwingTic,
                         Clamp(Single::Hard()->fSwingTic + change, SlowestSwing, FastestSwing));
}

}  // namespace

void KXUIGameStateBar_CheatCtrl::OnFrame() {
    m_opener->SetActive(Single::Global()->CheatMode());
    if (!m_opener->ActiveSelf()) SetDisableCheatButton();
    if (!IsCheat() || !Single::TeamOpponent()) return;
    const TeamData& opponent = *Single::TeamOpponent()->Info();
    const float frameSeconds = Single::Timer()->AveDeltaTime();
    m_labelHandCap->SetText(Format("iHandiCapInitValue : {0} iHandiCapAccumulatedValue : {1}",
                                   opponent.iHandiCapInitValue, opponent.iHandiCapAccumulatedValue));
    m_labelFPS->SetText(Format("FPS : {0:F0}", frameSeconds > 0 ? 1 / frameSeconds : 0));
    m_labelPitchingTpye->SetText(Format("P : {0}", Single::Hard()->PitcingType));
    m_labelSwingSpeed->SetText(Format("{0:F2}", Single::Hard()->fSwingTic));
}

void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfCheatOpener() {
    if (!Single::Global()->CheatMode() || ++m_iOpenCnt < OpenerTaps) return;
    m_iOpenCnt = 0;
    m_buttons->SetActive(!IsCheat());
}

void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfInitStep() {
    if (MayCheat()) Single::GameStep()->SafeStepToChange();
}

void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfCheatUI() {
    if (MayCheat() && KXUIManager::Instance()->OpenUI("KXUICheatManager"))
        EventManager::Instance().TriggerEvent(OnToggleCheatOptionEvent());
}

void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfWin() { EndMatch(true); }
void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfLose() { EndMatch(false); }
void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfDraw() { EndMatch(std::nullopt); }

void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfFastGame() {
    if (!MayCheat()) return;
    Single::Simulator()->SetNewEnterHitter(false);
    Single::GameStep()->ChangeStepToDirect(eGameStep::CancleIntrude);
}

void KXUIGameStateBar_CheatCtrl::TogglePitchingType() {
    constexpr int Variants = 5;
    if (MayCheat()) MatchCheats::Set(&DevSwitches::PitcingType, Single::Hard()->PitcingType % Variants + 1);
}

void KXUIGameStateBar_CheatCtrl::SwingAdd() { AddSwingTic(SwingStep); }
void KXUIGameStateBar_CheatCtrl::SwingMinus() { AddSwingTic(-SwingStep); }

void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfStadiumTime() { Single::GameData()->Stadium()->NextTimeZone(); }

void KXUIGameStateBar_CheatCtrl::OnEventToButtonOfPvPLog() {
    if (auto* log = KXUIManager::Instance()->GetUI<PVPLog>()) log->Toggle();
}

void KXUIGameStateBar_CheatCtrl::ToggleCamera() { Single::Camera()->ToggleCamera(); }
void KXUIGameStateBar_CheatCtrl::TogglePingCheck() { KXPvPMgr::Instance()->TogglePingCheck(); }

DESCRIBE(KXUIGameStateBar_CheatCtrl)
