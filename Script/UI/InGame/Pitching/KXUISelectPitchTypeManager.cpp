#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/MatchFacts.h"
#include "Script/UI/InGame/Pitching/KXUISelectPitchTypeButton.h"
#include "engine/scene/Component.h"

void KXUISelectPitchTypeManager::SetPitchButtons(Callback<ePitchType> press, Callback<> release) {
    const KXActor* pitcher = Single::Engine()->GetActorToPitcher();
    if (!pitcher) return;
    const std::vector<ePitchType> types = pitcher->m_pInfo->GetPitchType();
    for (size_t i = 0; i < m_pButtons.size(); ++i) {
        KXUISelectPitchTypeButton* button = m_pButtons[i];
        if (!button) continue;
        button->SetActive(i < types.size());
        const ePitchType type = i < types.size() ? types[i] : ePitchType::None;
        if (type != ePitchType::None)
            button->SetButton(press, release, MatchFacts::PitchRating(*pitcher->m_pInfo, type), type);
        constexpr float OneAfterAnother = 0.05f;  // seconds
        if (Single::GameState()->IsFirstPitch()) button->PlayEntry(OneAfterAnother * static_cast<float>(i));
    }
    if (!GetButton(m_eCurPitchType) && !types.empty()) m_eCurPitchType = types.front();
}
void KXUISelectPitchTypeManager::SelectPitchType(ePitchType type) {
    if (type != ePitchType::None) m_eCurPitchType = type;
    for (const auto& button : m_pButtons)
        if (button) button->SetState(type != ePitchType::None && button->m_ePitchType == type);
}
KXUISelectPitchTypeButton* KXUISelectPitchTypeManager::GetButton(ePitchType type) const {
    for (const auto& button : m_pButtons)
        if (button && button->Object().ActiveSelf() && button->m_ePitchType == type) return button;
    return nullptr;
}

DESCRIBE(KXUISelectPitchTypeManager)
