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

eEnterOrder UIStealManager::GetRunnerToBase(eBASE base) {
    const KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    return engine && engine->GameState() ? engine->GameState()->GetPlayerToMainSafeBase(base) : eEnterOrder::NONE;
}
bool UIStealManager::UpdateToButton() {
    const auto runners = std::count_if(std::begin(Bases), std::end(Bases),
                                       [](eBASE e) { return GetRunnerToBase(e) != eEnterOrder::NONE; });
    float height = 0;
    for (size_t i = 0; i < std::size(Bases); ++i) {
        const eEnterOrder runnerID = GetRunnerToBase(Bases[i]);
        const bool taken = runnerID != eEnterOrder::NONE;
        SceneObject* button = At(m_arrClickBase, i);
        Show(button, taken);
        if (!taken || !button) continue;
        button->place.SetLocalPosition({button->place.LocalPosition().x, height, 0});
        height += fRow;
        if (KXUIRunnerHead* head = At(m_arrRunnerBase, i)) head->SetRunner(runnerID);
        if (Label* label = At(m_arrLabelBase, i))
            label->SetText(KFSLocalization::Get(runners > 1 ? NextBases[i] : "Ingame_BT_Steal"));
        const KXActionHitter* runner = Single::Engine()->GetActionToAttacker(runnerID);
        SetStateToButton(Bases[i], runner && runner->IsStealBase());
    }
    return runners > 0;
}
void UIStealManager::SetStateToButton(eBASE base, bool isOn) {
    for (size_t i = 0; i < std::size(Bases); ++i)
        if (Bases[i] == base) Show(At(m_arrBaseSteal, i), isOn);
}

void UIStealManager::OnUIEventToggleStealBase(eBASE base) {
    constexpr float Pause = 0.4f;
    if (buttonDelay > 0 || !IngameUI::Port().Steal(GetRunnerToBase(base))) return;
    buttonDelay = Pause;
}

DESCRIBE(UIStealManager)
