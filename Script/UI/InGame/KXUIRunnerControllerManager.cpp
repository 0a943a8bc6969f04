/*
 * Gives the player's orders to his runners and shows which of them are possible now. The base
 * buttons go through the port, which decides; OnFrame places the runners' heads and fades the
 * bases that are closed. An order that fails comes back as the port's EventToFail and is shown on
 * the head of that runner. m_iOrders adds up what the port returned and decides how long the hints
 * stay.
 */
#include "Script/UI/InGame/KXUIRunnerControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/Match/Engine/KXHardKXT.h"
#include "Script/Match/Engine/KXJudge.h"
#include "Script/UI/InGame/KXUIRunnerHead.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widget.h"

DESCRIBE(KXUIRunnerControllerManager)

using enum eBASE;

std::optional<bool> KXUI_Runner::IsWanted() const {
    // During a pause the panel stays as it is, shown or hidden, since the conditions below are not
    // looked at.
    if (Single::Engine()->IsPause) return Object().ActiveSelf();
    return Single::Engine()->IsAttackToUser() && Port().IsOpen(eCtrlOrder::Advance) &&
           Single::GameState()->IsRunner() && !Single::Judge()->m_bIsHomeRun;
}

namespace {
// Index 0 is home and the next ones follow the values of eBASE, so the lists of bases must be
// filled in that order.
constexpr eBASE BaseOf(size_t i) { return static_cast<eBASE>(static_cast<size_t>(BASE_HOME) + i); }
// Walks back from the base until it meets a runner. With one runner, on first, third is open: the
// walk passes second and finds him on first. A base with a safe runner on it is closed at once.
bool CanAdvance(eBASE eBase) {  // somebody is behind it
    const KXGameState& state = *Single::GameState();
    if (state.IsSafeRunner(eBase)) return false;
    eBASE eBehind = eBase;
    // The step back comes before the test for home, because home is also a base to run to: a plain
    // while loop would end there without looking at third.
    do {
        eBehind = KXHardKXT::GetPreviousBase(eBehind);
        if (state.IsRunner(eBehind)) return true;
    } while (eBehind != BASE_HOME && eBehind != BASE_NONE);
    return false;
}
// Changes only the look: a faded base can still be pressed, and the port answers. An empty entry
// is passed over but keeps its index, so the bases after it still match.
void Dim(const std::vector<Ref<SceneObject>>& bases, bool (*bOpen)(eBASE)) {
    constexpr float Closed = 0.45f;
    for (size_t i = 0; i < bases.size(); ++i)
        for (Widget* pWidget : bases[i] ? bases[i]->AllDown<Widget>() : std::vector<Widget*>())
            pWidget->SetAlpha(bOpen(BaseOf(i)) ? 1 : Closed);
}
}  // namespace

void KXUIRunnerControllerManager::OnStart() {
    IngameUI::Port().EventToFail.Add(::Call<&KXUIRunnerControllerManager::ShowIconToFail>(this));
}
void KXUIRunnerControllerManager::OnFrame() {
    // UpdateToHead takes exactly four places; with any other number the heads are left alone.
    if (m_arrHeadPlace.size() == 4)
        KXUIRunnerHead::UpdateToHead(m_pHeads,
                                     {m_arrHeadPlace[0], m_arrHeadPlace[1], m_arrHeadPlace[2], m_arrHeadPlace[3]});
    Dim(m_arrBase, CanAdvance);
    Dim(m_arrTurn, [](eBASE eBase) { return Single::GameState()->IsLineRunner(eBase); });
    constexpr int Learned = 4;  // orders
    for (const auto& pHint : m_arrHint)
        if (pHint) pHint->SetActive(m_iOrders < Learned);
}

// The port's answer is added as a number, so an order answered with false or 0 doesn't bring the
// end of the hints nearer. The three orders below count the same way.
void KXUIRunnerControllerManager::OnEventToBase(eBASE eBase) { m_iOrders += IngameUI::Port().Advance(eBase); }
void KXUIRunnerControllerManager::OnEventToTurn(eBASE eBase) { m_iOrders += IngameUI::Port().Turn(eBase); }
void KXUIRunnerControllerManager::OnEventToAadvanceAll() { m_iOrders += IngameUI::Port().AllAdvance(); }
void KXUIRunnerControllerManager::OnEventToTurnAll() { m_iOrders += IngameUI::Port().AllTurn(); }
void KXUIRunnerControllerManager::ShowIconToFail(Tracked*, const KXEventArgs* pArgs) {
    // There may be no head for this runner; the failure is then not shown.
    if (KXUIRunnerHead* pHead = KXUIRunnerHead::GetHeadUI(m_pHeads, KXEventKXT::GetArgs<eEnterOrder>(pArgs)))
        pHead->SetShowFail(1);
}

INGAME_UI(KXUI_Runner)
