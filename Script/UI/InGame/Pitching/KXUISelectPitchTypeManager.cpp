#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "engine/scene/Component.h"

void KXUISelectPitchTypeManager::SetPitchButtons(Callback<ePitchType> pPress, Callback<> pRelease) {
    const KXActor* pPitcher = Single::Engine()->GetActorToPitcher();
    if (!pPitcher) return;
    const std::vector<ePitchType> listType = pPitcher->m_pInfo->GetPitchType();
    for (size_t i = 0; i < m_pButtons.size(); ++i) {
        KXUISelectPitchTypeButton* pButton = m_pButtons[i];
        if (!pButton) continue;
        pButton->SetActive(i < listType.size());
        const ePitchType eType = i < listType.size() ? listType[i] : ePitchType::None;
        if (eType != ePitchType::None)
            pButton->SetButton(pPress, pRelease, MatchFacts::PitchRating(*pPitcher->m_pInfo, eType), eType);
        constexpr float OneAfterAnother = 0.05f;  // seconds
        if (Single::GameState()->IsFirstPitch()) pButton->PlayEntry(OneAfterAnother * static_cast<float>(i));
    }
    if (!GetButton(m_eCurPitchType) && !listType.empty()) m_eCurPitchType = listType.front();
}
void KXUISelectPitchTypeManager::SelectPitchType(ePitchType eType) {
    if (eType != ePitchType::None) m_eCurPitchType = eType;
    for (const auto& pButton : m_pButtons)
        if (pButton) pButton->SetState(eType != ePitchType::None && pButton->m_ePitchType == eType);
}
KXUISelectPitchTypeButton* KXUISelectPitchTypeManager::GetButton(ePitchType eType) const {
    for (const auto& pButton : m_pButtons)
        if (pButton && pButton->Object().ActiveSelf() && pButton->m_ePitchType == eType) return pButton;
    return nullptr;
}

DESCRIBE(KXUISelectPitchTypeManager)
