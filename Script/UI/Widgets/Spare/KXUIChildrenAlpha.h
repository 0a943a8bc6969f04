#pragma once
// Fades the widgets below it along with the position tween, or else the scale tween, on its object.
#include "engine/ui/Control.h"

namespace engine {
class Tween;
class Widget;
}  // namespace engine

class KXUIChildrenAlpha : public Control {
public:
    bool bLoop = false;
    bool bAlphaZero = true;  // true: alpha is m_fAlpha less the tween's factor; false: the factor less m_fAlpha
    float m_fAlpha = 1;
    FIELDS_AFTER(Control, bLoop, bAlphaZero, m_fAlpha)
    METHODS(Reset)

    void Reset();  // restarts the tween and follows it

    void OnStart() override { Collect(); }
    void OnLate() override;

private:
    void Collect();
    void SetAlpha(float alpha) const;

    Ref<Tween> m_TweenAlpha;
    std::vector<Ref<Widget>> m_widgets;
    bool m_bStartAlpha = false;
};
