/*
 * Puts up the throw buttons while a throw can be ordered, and marks one base among them.
 * KXUI_Defender decides when the screen is wanted; KXUIDefenderControllerManager passes a chosen
 * base to the port and marks it as selected. Until then it marks the base where the fielder's own
 * AI would throw, with m_bGuide as the switch: OnEnable sets it and an accepted throw clears it.
 */
#include "Script/UI/InGame/KXUIDefenderControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXGameState.h"
#include "Script/UI/InGame/KXUIRunnerHead.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Framework/KXUtil.h"

DESCRIBE(KXUIDefenderControllerManager)

using enum eBASE;
using enum eGameStep;

std::optional<bool> KXUI_Defender::IsWanted() const {
    // A pause neither opens nor closes the screen.
    if (Single::Engine()->IsPause) return Object().ActiveSelf();
    if (!Port().IsOpen(eCtrlOrder::Throw)) return false;
    if (!IsStep({CheckPlay})) return IsStep(GameSteps::BallInPlay | StepSet{FoulPlay});
    // Starting from the present state makes it stick: once up in this step, the screen stays
    // although the runner stops.
    bool bRunsOn = Object().ActiveSelf();  // in a pick-off only once a runner makes for the next base
    KXUtil::ForEachToRunner(
        [&](const KXActionHitter* pRunner) { bRunsOn |= pRunner->IsStateToRunning() && pRunner->IsFrontRun(); });
    return bRunsOn;
}

void KXUIDefenderControllerManager::OnEnable() {
    // Has to come before the flag is set, since SetBaseBtn clears m_bGuide.
    SetBaseBtn(BASE_NONE);
    m_bGuide = true;
}
void KXUIDefenderControllerManager::OnFrame() {
    if (m_arrHeadPlace.size() == 4)
        KXUIRunnerHead::UpdateToHead(m_pHeads,
                                     {m_arrHeadPlace[0], m_arrHeadPlace[1], m_arrHeadPlace[2], m_arrHeadPlace[3]});
    constexpr int Learned = 4;  // throws
    if (m_pHint) m_pHint->SetActive(m_iThrows < Learned);
    UpdateGuideBtn();
}
void KXUIDefenderControllerManager::OnEventToBase(eBASE eBase) {
    // A refused throw changes nothing: the guide goes on and the hint's count stands still.
    if (!IngameUI::Port().Throw(eBase)) return;
    SetBaseBtn(eBase);
    ++m_iThrows;
}

void KXUIDefenderControllerManager::SetBaseBtn(eBASE eBase) {
    m_bGuide = false;
    Mark(eBase, "Base.Selected");
}
void KXUIDefenderControllerManager::SetGuideBtn(eBASE eBase) { Mark(eBase, "Base.Guide"); }
void KXUIDefenderControllerManager::Mark(eBASE eBase, std::string_view strLook) {
    for (size_t i = 0; i < m_arrBaseBtn.size(); ++i) {
        Sprite* pBase = m_arrBaseBtn[i];
        if (!pBase) continue;
        // Button i stands for the base i places after BASE_HOME. The others are set back in the
        // same pass, so one mark at most remains.
        const bool bMarked = static_cast<int>(eBase) == static_cast<int>(BASE_HOME) + static_cast<int>(i);
        pBase->sprite = bMarked ? strLook : "Base.Ink";
        for (Label* pName : pBase->Object().AllDown<Label>()) pName->color = ColorOf(bMarked ? "Ink" : "Cream");
    }
}

// With the ball in hand: where his fielder himself would throw.
void KXUIDefenderControllerManager::UpdateGuideBtn() {
    const KXGameState* pState = Single::GameState();
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!m_bGuide || pState->Is3Out() || !IngameUI::IsStep({HitsPlay}) || pState->IsFlyCatchMan() || !pBall ||
        !pBall->IsAttach())
        return;
    KXActionDefender* pFielder = pBall->GetAttachAction();
    if (!pFielder) return;
    ShowDice scope;
    eBASE eBase = pFielder->GuideCheckAIToOutThrow().eBaseToThrow;
    // When the AI names no base, or a relay, the guide falls back to the goal of the foremost
    // runner.
    if (eBase == BASE_NONE || eBase == BASE_RELAY) eBase = pState->GetGoalBaseOfFirster();
    if (eBase >= BASE_HOME) SetGuideBtn(eBase);
}

INGAME_UI(KXUI_Defender)
