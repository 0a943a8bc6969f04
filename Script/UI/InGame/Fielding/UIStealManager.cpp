#include "Script/UI/InGame/Fielding/UIStealManager.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

using enum eBASE;

namespace {
constexpr eBASE Bases[] = {BASE_1, BASE_2, BASE_3};
constexpr std::string_view NextBases[] = {"Ingame_BT_StealBase2", "Ingame_BT_StealBase3", "Ingame_BT_StealHome"};
template<class T> T* At(const std::vector<Ref<T>>& list, size_t i) { return i < list.size() ? list[i].Get() : nullptr; }
}  // namespace

void UIStealManager::OnFrame() {
    if (buttonDelay >= 0) buttonDelay -= Time().Delta();
    constexpr float Pale = 0.6f;
    if (m_arrStealBtn) m_arrStealBtn->SetAlpha(IngameUI::Port().IsOpen(eCtrlOrder::Steal) ? 1 : Pale);
}

eEnterOrder UIStealManager::GetRunnerToBase(eBASE eBase) {
    const KXGameEngineKXT* pEngine = KXGameEngineKXT::Living();
    return pEngine && pEngine->GameState() ? pEngine->GameState()->GetPlayerToMainSafeBase(eBase) : eEnterOrder::NONE;
}
bool UIStealManager::UpdateToButton() {
    const auto iRunners = std::count_if(std::begin(Bases), std::end(Bases),
                                        [](eBASE e) { return GetRunnerToBase(e) != eEnterOrder::NONE; });
    float fHigh = 0;
    for (size_t i = 0; i < std::size(Bases); ++i) {
        const eEnterOrder eRunner = GetRunnerToBase(Bases[i]);
        const bool bTaken = eRunner != eEnterOrder::NONE;
        SceneObject* pButton = At(m_arrClickBase, i);
        Show(pButton, bTaken);
        if (!bTaken || !pButton) continue;
        pButton->place.SetLocalPosition({pButton->place.LocalPosition().x, fHigh, 0});
        fHigh += fRow;
        if (KXUIRunnerHead* pHead = At(m_arrRunnerBase, i)) pHead->SetRunner(eRunner);
        if (Label* pLabel = At(m_arrLabelBase, i))
            pLabel->SetText(KFSLocalization::Get(iRunners > 1 ? NextBases[i] : "Ingame_BT_Steal"));
        const KXActionHitter* pRunner = Single::Engine()->GetActionToAttacker(eRunner);
        SetStateToButton(Bases[i], pRunner && pRunner->IsStealBase());
    }
    return iRunners > 0;
}
void UIStealManager::SetStateToButton(eBASE eBase, bool bIsOn) {
    for (size_t i = 0; i < std::size(Bases); ++i)
        if (Bases[i] == eBase) Show(At(m_arrBaseSteal, i), bIsOn);
}

void UIStealManager::OnUIEventToggleStealBase(eBASE eBase) {
    constexpr float Pause = 0.4f;
    if (buttonDelay > 0 || !IngameUI::Port().Steal(GetRunnerToBase(eBase))) return;
    buttonDelay = Pause;
}

DESCRIBE(UIStealManager)
