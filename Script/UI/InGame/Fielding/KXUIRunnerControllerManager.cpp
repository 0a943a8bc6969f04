#include "Script/UI/InGame/Fielding/KXUIRunnerControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Presentation/KXCameraManagerKXT.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using enum eBASE;

namespace {
constexpr eBASE BaseOf(size_t i) { return static_cast<eBASE>(static_cast<size_t>(BASE_HOME) + i); }
bool CanAdvance(eBASE base) {  // somebody is behind it
    const KXGameState& state = *Single::GameState();
    if (state.IsSafeRunner(base)) return false;
    eBASE behind = base;
    do {
        behind = KXHardKXT::GetPreviousBase(behind);
        if (state.IsRunner(behind)) return true;
    } while (behind != BASE_HOME && behind != BASE_NONE);
    return false;
}
// Keys that can't be used now are flat and hollow.
void Close(const std::vector<Ref<SceneObject>>& keys, bool (*opens)(eBASE)) {
    constexpr float ClosedWord = 0.8f;
    for (size_t i = 0; i < keys.size(); ++i) {
        Sprite* key = keys[i] ? keys[i]->Get<Sprite>() : nullptr;
        if (!key) continue;
        const bool isOpen = opens(BaseOf(i));
        key->sprite = isOpen ? "Base.Ink" : "Base.Off";
        for (Label* name : key->Object().AllDown<Label>()) name->SetAlpha(isOpen ? 1 : ClosedWord);
    }
}
}  // namespace

void KXUIRunnerControllerManager::OnStart() {
    IngameUI::Port().EventToFail.Add(::Call<&KXUIRunnerControllerManager::ShowIconToFail>(this));
}
void KXUIRunnerControllerManager::OnFrame() {
    if (m_arrBase.size() == 4)
        KXUIRunnerHead::UpdateToHead(m_pHeads, {m_arrBase[0], m_arrBase[1], m_arrBase[2], m_arrBase[3]});
    if (m_fIconLeft > 0 && (m_fIconLeft -= Time().Delta()) <= 0) SetFrontRunnerNotMoveIcon(false, 0);
    Close(m_arrBase, CanAdvance);
    Close(m_arrTurn, [](eBASE base) { return Single::GameState()->IsLineRunner(base); });
    constexpr int Learned = 4;  // orders
    for (const auto& hint : m_arrHint)
        if (hint) hint->SetActive(m_iOrders < Learned);
}

void KXUIRunnerControllerManager::OnEventToBase(eBASE base) {
    constexpr float IconStays = 1.5f;  // seconds
    const bool blocked =
        Single::GameState()->IsSafeRunner(base) && Single::GameState()->IsRunner(KXHardKXT::GetPreviousBase(base));
    SetFrontRunnerNotMoveIcon(blocked, IconStays);
    OnOrder(IngameUI::Port().Advance(base));
}
void KXUIRunnerControllerManager::OnEventToTurn(eBASE base) { OnOrder(IngameUI::Port().Turn(base)); }
void KXUIRunnerControllerManager::OnEventToAadvanceAll() { OnOrder(IngameUI::Port().AllAdvance()); }
void KXUIRunnerControllerManager::OnEventToTurnAll() { OnOrder(IngameUI::Port().AllTurn()); }
void KXUIRunnerControllerManager::OnOrder(bool taken) {
    if (!taken) return;
    ++m_iOrders;
    SetStealCamera();
}
void KXUIRunnerControllerManager::SetStealCamera() {
    if (!IngameUI::IsStep({eGameStep::StealPlay})) return;
    Single::Camera()->SetCamera(eCameraStep::StealPlay);
    if (Single::GameState()->GetGoalBaseOfFirstRunner() != BASE_HOME) Single::Camera()->AllCloseMiniViewCamera();
}

void KXUIRunnerControllerManager::SetFrontRunnerNotMoveIcon(bool show, float closeTime) {
    Show(m_goFrontRunnerNotMoveIcon, show);
    m_fIconLeft = show ? closeTime : 0;
}
void KXUIRunnerControllerManager::ShowIconToFail(eEnterOrder runnerID) {
    if (KXUIRunnerHead* head = KXUIRunnerHead::GetHeadUI(m_pHeads, runnerID)) head->SetShowFail(1);
}

DESCRIBE(KXUIRunnerControllerManager)
