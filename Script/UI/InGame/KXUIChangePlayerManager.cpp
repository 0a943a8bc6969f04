#include "Script/UI/InGame/KXUIChangePlayerManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/Widgets/KXUIMultiImgButton.h"
#include "Script/UI/Widgets/KXUIPopupInOutAction.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"

DESCRIBE(KXUIChangePlayerToDefenderPlayerInfo)
DESCRIBE(KXUIChangePlayerToDefender)
void KXUIChangePlayerManager::OpenSample() {
    PlaySampleUntil([] { return Port().IsOpen(eCtrlOrder::ChangePitcher); });
    Object().SetActive(true);
    Init();
}

INGAME_UI(KXUIChangePlayerManager)

namespace {
int Rounded(float fNumber) { return ToInt(fNumber + 0.5f); }
}  // namespace

void KXUIChangePlayerToDefenderPlayerInfo::SetPlayerInfo(KXActor* pActor) {
    m_pActor = pActor;
    SetSelected(false);
    if (!pActor) return;
    const KXPlayerInfo& info = *pActor->Info();
    Write(m_pNumber, Format("{0}", info.iBackNumber()));
    Write(m_pName, Upper(KFSLocalization::GetPlayerName(info.strPlayerName())));
    Write(m_pControlStat, Rounded(info.ViewControl()));
    Write(m_pVelocityStat, Rounded(info.BaseVelocity()));
    Write(m_pPitches, Format(KFSLocalization::Get("Ingame_Change_Pitches"), pActor->RecordToPitcher.iPitchCount));
    if (m_pHealthStat) m_pHealthStat->SetValue(info.NormalizeOfHealth());
}
void KXUIChangePlayerToDefenderPlayerInfo::SetSelected(bool bSelected) {
    if (m_pSelected) m_pSelected->SetActive(bSelected);
}

void KXUIChangePlayerToDefender::OnEnable() {
    m_pSelectOutPlayer = m_pSelectInPlayer = nullptr;
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    if (!pEngine || !pEngine->TeamUser()) return;
    m_pSelectOutPlayer = pEngine->GetActorToPitcher();
    if (m_pOutPlayerInfo) m_pOutPlayerInfo->SetPlayerInfo(m_pSelectOutPlayer);
    size_t iEntry = 0;
    for (const auto& [eOrder, pReliever] : pEngine->GetTeamToDefense()->m_dicChangeToPitcher) {
        if (iEntry == m_arrInPlayer.size()) break;
        if (auto& pInfo = m_arrInPlayer[iEntry++]) {
            pInfo->SetPlayerInfo(pReliever);
            pInfo->SetActive(true);
        }
    }
    if (m_pNonPlayer) m_pNonPlayer->SetActive(iEntry == 0);
    for (; iEntry < m_arrInPlayer.size(); ++iEntry)
        if (m_arrInPlayer[iEntry]) m_arrInPlayer[iEntry]->SetActive(false);
}
void KXUIChangePlayerToDefender::OnInPlayer(int iEntry) {
    if (iEntry < 1 || iEntry > static_cast<int>(m_arrInPlayer.size())) return;
    const auto& pChosen = m_arrInPlayer[static_cast<size_t>(iEntry) - 1];
    if (!pChosen || !pChosen->m_pActor) return;
    m_pSelectInPlayer = pChosen->m_pActor;
    for (auto& pInfo : m_arrInPlayer)
        if (pInfo) pInfo->SetSelected(pInfo == pChosen);
}

// ---- the popup

void KXUIChangePlayerManager::Init() { Single::Engine()->Pause(true, ePauseReason::ChangePlayer); }
void KXUIChangePlayerManager::OnFrame() { SetActiveToChangeButton(m_pDefender && m_pDefender->IsChange()); }
void KXUIChangePlayerManager::SetActiveToChangeButton(bool bActive) {
    const ButtonState eState = bActive ? ButtonState::Normal : ButtonState::Disabled;
    if (m_pButtonChange && (m_pButtonChange->GetState() == ButtonState::Disabled) == bActive)
        m_pButtonChange->SetState(eState);
}
void KXUIChangePlayerManager::OnEventToChange() {
    if (!m_pDefender || !m_pDefender->IsChange()) return;
    const eEnterOrder eReliever = m_pDefender->m_pSelectInPlayer->Info()->eOrderID;
    OnEventToClose();
    Port().ChangePitcher(eReliever);
}
void KXUIChangePlayerManager::OnEventToClose() {
    Single::Engine()->Pause(false, ePauseReason::ChangePlayer);
    if (auto* pAction = Object().Get<KXUIPopupInOutAction>()) {
        pAction->Close(true);
    } else {
        Object().SetActive(false);
    }
}
