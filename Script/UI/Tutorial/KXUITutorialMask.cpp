#include "Script/UI/Tutorial/KXUITutorialMask.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Tutorial/KXInGameTutorialKXT.h"
#include "Script/UI/InGame/IngameUI.h"
#include "Script/UI/Kit/Spotlight.h"
#include "Script/UI/Tutorial/TaughtControls.h"

namespace {

struct MaskRule {
    eInGameTutorialStep step;
    eCtrlOrder taught;  // the hole is around the control that gives this order
    bool pauses = true;
    eBASE base = eBASE::BASE_NONE;  // of a throw
};

// The tutorial's gate keeps the batter's other buttons away, so the masks that only hide them need nothing more.
MaskRule RuleOf(eInGameTutorialStep step) {
    using enum eInGameTutorialStep;
    static constexpr MaskRule Rules[] = {
        {Hitter_Step1, eCtrlOrder::Swing, false},
        {Hitter_Step4, eCtrlOrder::Swing},
        {Hitter_Step7, eCtrlOrder::Swing, false},
        {Hitter_Step9, eCtrlOrder::Swing},
        {Hitter_Step10, eCtrlOrder::Swing},
        {Hitter_Step12, eCtrlOrder::Swing},
        {Pitcher_Step6, eCtrlOrder::PressGauge, false},
        {Pitcher_Step7, eCtrlOrder::PressGauge},
        {Runner_Step1, eCtrlOrder::Advance},
        {Throw_Step1, eCtrlOrder::Throw, true, eBASE::BASE_2},
        {Throw_Step2, eCtrlOrder::Throw, true, eBASE::BASE_1},
    };
    const auto rule = std::ranges::find(Rules, step, &MaskRule::step);
    return rule != std::end(Rules) ? *rule : MaskRule{step, eCtrlOrder::None, false};
}

}  // namespace

void KXUITutorialMask::SetActiveMask(Callback<> finish) {
    m_pFinishCallBack = std::move(finish);
    SetActive(true);
}

void KXUITutorialMask::OnEnable() {
    const MaskRule rule = RuleOf(m_eStep);
    m_iNowFinishCount = 0;
    m_pMaskPanel->PointAt(TaughtControl(rule.taught, rule.base));
    IngameUI::Port().onOrder.Add(::Call<&KXUITutorialMask::OnOrder>(this));
    if (rule.pauses) Single::Engine()->Pause(true, ePauseReason::Lesson);
    if (rule.pauses && rule.taught == eCtrlOrder::Swing) Single::InGameTutorial()->isSwingAsked = true;
}

void KXUITutorialMask::OnDisable() {
    KXGameEngineKXT* engine = KXGameEngineKXT::Living();
    if (!engine || !engine->ActorCtrl()) return;
    IngameUI::Port().onOrder.RemoveOwner(this);
    if (RuleOf(m_eStep).pauses) engine->Pause(false, ePauseReason::Lesson);
}

void KXUITutorialMask::OnOrder(const CtrlOrder& order) {
    if (order.eOrder == RuleOf(m_eStep).taught) OnEventToFinish();
}

// Hidden first: the next lesson may be a mask that pauses the match again.
void KXUITutorialMask::OnEventToFinish() {
    if (!IsActive() || ++m_iNowFinishCount < m_iFinishCount) return;
    SetActive(false);
    std::exchange(m_pFinishCallBack, {})();
}

std::vector<KXUITutorialMask*> KXUITutorialMaskManager::GetMaskPanels(eInGameTutorialStep step) const {
    std::vector<KXUITutorialMask*> masks;
    for (KXUITutorialMask* mask : m_pMasks)
        if (mask && mask->m_eStep == step) masks.push_back(mask);
    return masks;
}

void KXUITutorialMaskManager::SetDisableAllMask() {
    for (KXUITutorialMask* mask : m_pMasks)
        if (mask) mask->SetActive(false);
}

void KXUITutorialMaskManager::SetActiveMask(eInGameTutorialStep step, const Callback<>& finish) {
    SetDisableAllMask();
    for (KXUITutorialMask* mask : GetMaskPanels(step)) mask->SetActiveMask(finish);
}

DESCRIBE(KXUITutorialMask)
DESCRIBE(KXUITutorialMaskManager)
