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
void KXUIDefenderControllerManager::OnEventToBase(eBASE base) {
    if (!IngameUI::Port().Throw(base)) return;
    SetBaseBtn(base);
    ++m_iThrows;
}

void KXUIDefenderControllerManager::SetBaseBtn(eBASE base) {
    m_bGuide = false;
    Mark(base, true);
}
void KXUIDefenderControllerManager::SetGuideBtn(eBASE base) { Mark(base, false); }
// A suggested key stays as it is, in a loose ring under a pointer. Only a pressed one is filled, and holds the ball.
void KXUIDefenderControllerManager::Mark(eBASE base, bool pressed) {
    constexpr float PointerAbove = 88, BallAbove = 15, WordBelow = -16;  // units from the middle of a key
    Show(pointer, false);
    Show(chosen, false);
    for (size_t i = 0; i < m_arrBaseBtn.size(); ++i) {
        Sprite* sprite = m_arrBaseBtn[i];
        if (!sprite) continue;
        const bool marked = static_cast<int>(base) == static_cast<int>(BASE_HOME) + static_cast<int>(i);
        const bool filled = marked && pressed;
        sprite->sprite = filled ? "Base.Selected" : marked ? "Base.Guide" : "Base.Ink";
        for (Label* name : sprite->Object().AllDown<Label>()) {
            name->color = ColorOf(filled ? "Ink" : "Cream");
            name->Place().SetLocalPosition({0, filled ? WordBelow : 0, 0});
        }
        SceneObject* mark = marked ? (pressed ? chosen : pointer).Get() : nullptr;
        if (!mark) continue;
        mark->SetActive(true);
        mark->place.SetLocalPosition(sprite->Place().LocalPosition() + Vec3{0, pressed ? BallAbove : PointerAbove, 0});
    }
}

bool KXUIDefenderControllerManager::IsAnybodyAdvancing() {
    bool runsOn = false;
    KXUtil::ForEachToRunner(
        [&](const KXActionHitter* runner) { runsOn |= runner->IsStateToRunning() && runner->IsFrontRun(); });
    return runsOn;
}

// Beginners are shown where the fielder who holds the ball would throw by himself.
void KXUIDefenderControllerManager::UpdateGuideBtn() {
    constexpr int LastGuidedTier = 2;
    const KXGameState& state = *Single::GameState();
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!Single::StrikeZone()->IsTierUnder(LastGuidedTier) || !m_bGuide || !IngameUI::IsStep({HitsPlay})) return;
    if (state.Is3Out() || !state.IsRunner()) return SetGuideBtn(BASE_NONE);  // nobody is left to put out
    KXActionDefender* fielder = ball && ball->IsAttach() ? ball->GetAttachAction() : nullptr;
    if (!fielder) return;
    if (state.IsFlyCatchMan() && !IsAnybodyAdvancing()) return;

    const ShowDice onlyShown;
    eBASE base = HeldBallChoice(*fielder).GuideCheckAIToOutThrow().eBaseToThrow;
    if (base == BASE_NONE || base == BASE_RELAY) {
        base = state.GetGoalBaseOfFirster();
        // After a clean single the throw goes ahead of the batter, to keep him on first.
        if (base == BASE_1 && KXHardKXT::IsOutFieldDefender(fielder->Info()->eDefensePos)) base = BASE_2;
    }
    if (base >= BASE_HOME) SetGuideBtn(base);
}

DESCRIBE(KXUIDefenderControllerManager)
