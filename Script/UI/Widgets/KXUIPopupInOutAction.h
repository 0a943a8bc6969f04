#pragma once
// Opens and closes a popup: it grows into its place while it fades in, and at the end of its closing it hides its
// object.
#include "engine/ui/Control.h"

class KXUIPopupInOutAction : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)

    void Close(bool forced);  // not forced: nothing while it moves
    void StopClose();         // opens again
    bool IsPopupAction() const { return m_eMove != eMove::None; }

    void OnEnable() override { Start(eMove::Open); }
    void OnFrame() override;

private:
    enum class eMove { None, Open, Close, CloseOnly };
    void Start(eMove next);
    void Show(float scale, float alpha);
    eMove m_eMove = eMove::None;
    float m_fPassed = 0;

public:
    // Not called by the game itself.
    void CloseOnlyAction(bool forced);  // it stays shown
};
