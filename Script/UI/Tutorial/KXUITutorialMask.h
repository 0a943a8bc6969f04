#pragma once
// Darkens the screen around the one control that a lesson teaches, and prepares the match for it while it shows.
// What each lesson's mask does to the match is a row of a table in the source.
#include "Script/Framework/Enums/Progress.h"
#include "engine/ui/Control.h"

class Spotlight;
struct CtrlOrder;

class KXUITutorialMask : public Control {
public:
    eInGameTutorialStep m_eStep = eInGameTutorialStep::None;
    int m_iFinishCount = 1;  // finish events that end it: touches beside the control, or orders given with it
    Ref<Spotlight> m_pMaskPanel;
    FIELDS_AFTER(Control, m_eStep, m_iFinishCount, m_pMaskPanel)
    METHODS(OnEventToFinish)

    void SetActiveMask(Callback<> finish);
    void SetActive(bool active) { Object().SetActive(active); }
    bool IsActive() const { return Object().ActiveSelf(); }
    void OnEventToFinish();

    void OnEnable() override;
    void OnDisable() override;

private:
    void OnOrder(const CtrlOrder& order);

    Callback<> m_pFinishCallBack;
    int m_iNowFinishCount = 0;
};

class KXUITutorialMaskManager : public Control {
public:
    std::vector<Ref<KXUITutorialMask>> m_pMasks;
    FIELDS_AFTER(Control, m_pMasks)

    std::vector<KXUITutorialMask*> GetMaskPanels(eInGameTutorialStep step) const;
    void SetDisableAllMask();
    void SetActiveMask(eInGameTutorialStep step, const Callback<>& finish);  // hides all others
};
