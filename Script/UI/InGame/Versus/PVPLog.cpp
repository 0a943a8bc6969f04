#include "Script/UI/InGame/Versus/PVPLog.h"

#include "Script/Framework/PvpLog.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Engine/KXTimerKXT.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Players/TeamData.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/Teams.h"
#include "engine/ui/Label.h"

// The server's setting decides at the start of the match; from then on Toggle does.
void PVPLog::Present(bool) {
    if (!std::exchange(m_isSettingRead, true)) SetActive(GameConfig::IsPVPLog());
}

void PVPLog::OnEnable() {
    for (const auto& line : m_labelPVPLog) line->SetText("");
    PvpLog::OnPvpPack().Add(Call<&PVPLog::SetPvpPack>(this));
}

void PVPLog::OnDisable() { PvpLog::OnPvpPack().Remove(Call<&PVPLog::SetPvpPack>(this)); }

void PVPLog::OnFrame() {
    const KXGameStepManager* steps = Single::GameStep();
    if (!steps || !Single::TeamOpponent()) return;
    KXPvPMgr& peer = *KXPvPMgr::Instance();
    const auto& ai = Single::TeamOpponent()->Info()->AI;
    const float frameSeconds = Single::Timer()->AveDeltaTime();
    SetPvPStep(Format("녹화좀... {0}\nping : {1}, pvp:{2} AI:{3}({4})\nFPS : {5:F2}", steps->GetCurrentStep(),
                      peer.GetPing(), peer.GroupPVP ? std::to_string(peer.GroupPVP->GroupIdx()) : "", ai ? ai->ID : 0,
                      ai ? ai->Main : 0, frameSeconds > 0 ? 1 / frameSeconds : 0));
}

void PVPLog::SetPvPStep(std::string_view text) { m_labelPvpStep->SetText(text); }

void PVPLog::SetPvpPack(const std::string& info) {
    if (!IsActive()) return;
    for (size_t i = m_labelPVPLog.size() - 1; i > 0; --i) m_labelPVPLog[i]->SetText(m_labelPVPLog[i - 1]->Text());
    m_labelPVPLog.front()->SetText(info);
}

void PVPLog::OpenSample() {
    SetActive(true);
    PlaySampleUntil([] { return IsStep({eGameStep::Pitching}); });
}

INGAME_UI_ON(PVPLog, Relay)
