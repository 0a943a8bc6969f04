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
bool CanAdvance(eBASE eBase) {  // somebody is behind it
    const KXGameState& state = *Single::GameState();
    if (state.IsSafeRunner(eBase)) return false;
    eBASE eBehind = eBase;
    do {
        eBehind = KXHardKXT::GetPreviousBase(eBehind);
        if (state.IsRunner(eBehind)) return true;
    } while (eBehind != BASE_HOME && eBehind != BASE_NONE);
    return false;
}
// Keys that can't be used now are flat and hollow.
void Close(const std::vector<Ref<SceneObject>>& keys, bool (*bOpen)(eBASE)) {
    constexpr float ClosedWord = 0.8f;
    for (size_t i = 0; i < keys.size(); ++i) {
        Sprite* pKey = keys[i] ? keys[i]->Get<Sprite>() : nullptr;
        if (!pKey) continue;
        const bool bIsOpen = bOpen(BaseOf(i));
        pKey->sprite = bIsOpen ? "Base.Ink" : "Base.Off";
        for (Label* pName : pKey->Object().AllDown<Label>()) pName->SetAlpha(bIsOpen ? 1 : ClosedWord);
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
    Close(m_arrTurn, [](eBASE eBase) { return Single::GameState()->IsLineRunner(eBase); });
    constexpr int Learned = 4;  // orders
    for (const auto& pHint : m_arrHint)
        if (pHint) pHint->SetActive(m_iOrders < Learned);
}

void KXUIRunnerControllerManager::OnEventToBase(eBASE eBase) {
    constexpr float IconStays = 1.5f;  // seconds
    const bool bBlocked =
        Single::GameState()->IsSafeRunner(eBase) && Single::GameState()->IsRunner(KXHardKXT::GetPreviousBase(eBase));
    SetFrontRunnerNotMoveIcon(bBlocked, IconStays);
    OnOrder(IngameUI::Port().Advance(eBase));
}
void KXUIRunnerControllerManager::OnEventToTurn(eBASE eBase) { OnOrder(IngameUI::Port().Turn(eBase)); }
void KXUIRunnerControllerManager::OnEventToAadvanceAll() { OnOrder(IngameUI::Port().AllAdvance()); }
void KXUIRunnerControllerManager::OnEventToTurnAll() { OnOrder(IngameUI::Port().AllTurn()); }
void KXUIRunnerControllerManager::OnOrder(bool bTaken) {
    if (!bTaken) return;
    ++m_iOrders;
    SetStealCamera();
}
void KXUIRunnerControllerManager::SetStealCamera() {
    if (!IngameUI::IsStep({eGameStep::StealPlay})) return;
    Single::Camera()->SetCamera(eCameraStep::StealPlay);
    if (Single::GameState()->GetGoalBaseOfFirstRunner() != BASE_HOME) Single::Camera()->AllCloseMiniViewCamera();
}

void KXUIRunnerControllerManager::SetFrontRunnerNotMoveIcon(bool bShow, float fCloseTime) {
    Show(m_goFrontRunnerNotMoveIcon, bShow);
    m_fIconLeft = bShow ? fCloseTime : 0;
}
void KXUIRunnerControllerManager::ShowIconToFail(eEnterOrder eRunner) {
    if (KXUIRunnerHead* pHead = KXUIRunnerHead::GetHeadUI(m_pHeads, eRunner)) pHead->SetShowFail(1);
}

DESCRIBE(KXUIRunnerControllerManager)
