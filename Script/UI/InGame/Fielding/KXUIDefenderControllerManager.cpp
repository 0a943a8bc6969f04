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
    if (m_arrHeadPlace.size() == 4)
        KXUIRunnerHead::UpdateToHead(m_pHeads,
                                     {m_arrHeadPlace[0], m_arrHeadPlace[1], m_arrHeadPlace[2], m_arrHeadPlace[3]});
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
    Mark(eBase, "Base.Selected");
}
void KXUIDefenderControllerManager::SetGuideBtn(eBASE eBase) { Mark(eBase, "Base.Guide"); }
void KXUIDefenderControllerManager::Mark(eBASE eBase, std::string_view strLook) {
    for (size_t i = 0; i < m_arrBaseBtn.size(); ++i) {
        Sprite* pBase = m_arrBaseBtn[i];
        if (!pBase) continue;
        const bool bMarked = static_cast<int>(eBase) == static_cast<int>(BASE_HOME) + static_cast<int>(i);
        pBase->sprite = bMarked ? strLook : "Base.Ink";
        for (Label* pName : pBase->Object().AllDown<Label>()) pName->color = ColorOf(bMarked ? "Ink" : "Cream");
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
    if (!Single::StrikeZone()->IsTierUnder(LastGuidedTier) || !m_bGuide || state.Is3Out() ||
        !IngameUI::IsStep({HitsPlay}))
        return;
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
