#include "Script/UI/InGame/PVPLog.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Peer/KXPvPMgr.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Records/GameConfig.h"
#include "engine/ui/Label.h"

// The server's setting decides at the start of the match; from then on Toggle does.
void PVPLog::Present(bool) {
    if (!std::exchange(m_isSettingRead, true)) SetActive(GameConfig::IsPVPLog());
}

void PVPLog::OnEnable() {
    for (const auto& line : m_labelPVPLog) line->SetText("");
    KXPvPMgr::Instance()->OnPvpPack.Add(Call<&PVPLog::SetPvpPack>(this));
}

void PVPLog::OnDisable() { KXPvPMgr::Instance()->OnPvpPack.Remove(Call<&PVPLog::SetPvpPack>(this)); }

void PVPLog::OnFrame() {
    if (const KXGameStepManager* steps = Single::GameStep())
        SetPvPStep(Format("{0} / {1}  {2} ms", NameOf(steps->GetCurrentStep()),
                          NameOf(steps->m_eCurrentEnemyUserGameStep), KXPvPMgr::Instance()->GetPing()));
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
