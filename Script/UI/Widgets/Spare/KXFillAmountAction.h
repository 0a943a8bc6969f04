#pragma once
// Fills a sprite up to a share, over full passes when asked, and writes the percentage.
#include "engine/ui/Control.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXFillAmountAction : public engine::Control {
public:
    Ref<engine::Sprite> m_Sprite;
    Ref<engine::Label> m_Label;
    Callback<> m_OnFullAmout;          // a pass has filled it and the next one begins
    Callback<> m_actionOneFullAmount;  // a pass has ended
    FIELDS_AFTER(engine::Control, m_Sprite, m_Label)

    void StartAction(float amount, float baseAmount, int loop, float duration, float delay);
    void OnFrame() override;

private:
    void Show(float fill);
    float m_fFillAmount = 0, m_fBaseAmout = 0, m_fTime = 1, m_fDelay = 0, m_fAccumTime = 0;
    int m_iLoop = 0;
    bool m_bStart = false;
};
