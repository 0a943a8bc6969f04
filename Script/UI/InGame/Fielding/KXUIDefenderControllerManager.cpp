#include "Script/UI/InGame/Fielding/KXUIDefenderControllerManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/HeldBallChoice.h"
#include "Script/Match/Action/KXActionDefender.h"
#include "Script/Match/Action/KXActionHitter.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXUtil_Field.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Engine/Rules/KXHardKXT.h"
#include "Script/Match/Engine/Zone/KXUIStrikeZone.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/UI/InGame/Fielding/KXUIRunnerHead.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

using enum eBASE;
using enum eGameStep;

void KXUIDefenderControllerManager::OnEnable() {
    SetBaseBtn(BASE_NONE);
    m_bGuide = true;
}
void KXUIDefenderControllerManager::OnFrame() {
    if (m_arrBaseBtn.size() == 4)
        KXUIRunnerHead::UpdateToHead(m_pHeads, {&m_arrBaseBtn[0]->Object(), &m_arrBaseBtn[1]->Object(),
                                                &m_arrBaseBtn[2]->Object(), &m_arrBaseBtn[3]->Object()});
    constexpr int Learned = 4;  // throws
    if (m_pHint) m_pHint->SetActive(m_iThrows < Learned && IngameUI::ShowsHints());
    UpdateGuideBtn();
}
void KXUIDefenderControllerManager::OnEventToBase(eBASE eBase) {
    if (!IngameUI::Port().Throw(eBase)) return;
    SetBaseBtn(eBase);
    ++m_iThrows;
}

void KXUIDefenderControllerManager::SetBaseBtn(eBASE eBase) {
    m_bGuide = false;
    Mark(eBase, true);
}
void KXUIDefenderControllerManager::SetGuideBtn(eBASE eBase) { Mark(eBase, false); }
// A suggested key stays as it is, in a loose ring under a pointer. Only a pressed one is filled, and holds the ball.
void KXUIDefenderControllerManager::Mark(eBASE eBase, bool bPressed) {
    constexpr float PointerAbove = 88, BallAbove = 15, WordBelow = -16;  // units from the middle of a key
    Show(pointer, false);
    Show(chosen, false);
    for (size_t i = 0; i < m_arrBaseBtn.size(); ++i) {
        Sprite* pBase = m_arrBaseBtn[i];
        if (!pBase) continue;
        const bool bMarked = static_cast<int>(eBase) == static_cast<int>(BASE_HOME) + static_cast<int>(i);
        const bool bFilled = bMarked && bPressed;
        pBase->sprite = bFilled ? "Base.Selected" : bMarked ? "Base.Guide" : "Base.Ink";
        for (Label* pName : pBase->Object().AllDown<Label>()) {
            pName->color = ColorOf(bFilled ? "Ink" : "Cream");
            pName->Place().SetLocalPosition({0, bFilled ? WordBelow : 0, 0});
        }
        SceneObject* pMark = bMarked ? (bPressed ? chosen : pointer).Get() : nullptr;
        if (!pMark) continue;
        pMark->SetActive(true);
        pMark->place.SetLocalPosition(pBase->Place().LocalPosition() + Vec3{0, bPressed ? BallAbove : PointerAbove, 0});
    }
}

bool KXUIDefenderControllerManager::IsAnybodyAdvancing() {
    bool bRunsOn = false;
    KXUtil::ForEachToRunner(
        [&](const KXActionHitter* pRunner) { bRunsOn |= pRunner->IsStateToRunning() && pRunner->IsFrontRun(); });
    return bRunsOn;
}

// Beginners are shown where the fielder who holds the ball would throw by himself.
void KXUIDefenderControllerManager::UpdateGuideBtn() {
    constexpr int LastGuidedTier = 2;
    const KXGameState& state = *Single::GameState();
    const KXBall* pBall = Single::Engine()->GetCurrentBall();
    if (!Single::StrikeZone()->IsTierUnder(LastGuidedTier) || !m_bGuide || !IngameUI::IsStep({HitsPlay})) return;
    if (state.Is3Out() || !state.IsRunner()) return SetGuideBtn(BASE_NONE);  // nobody is left to put out
    KXActionDefender* pFielder = pBall && pBall->IsAttach() ? pBall->GetAttachAction() : nullptr;
    if (!pFielder) return;
    if (state.IsFlyCatchMan() && !IsAnybodyAdvancing()) return;

    const ShowDice onlyShown;
    eBASE eBase = HeldBallChoice(*pFielder).GuideCheckAIToOutThrow().eBaseToThrow;
    if (eBase == BASE_NONE || eBase == BASE_RELAY) {
        eBase = state.GetGoalBaseOfFirster();
        // After a clean single the throw goes ahead of the batter, to keep him on first.
        if (eBase == BASE_1 && KXHardKXT::IsOutFieldDefender(pFielder->Info()->eDefensePos)) eBase = BASE_2;
    }
    if (eBase >= BASE_HOME) SetGuideBtn(eBase);
}

DESCRIBE(KXUIDefenderControllerManager)
