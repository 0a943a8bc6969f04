#pragma once
// Counts a number up on a label in half a second. Several counters can be staggered.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}  // namespace engine

class KXLabelNumberAction : public Control {
public:
    FIELDS_AFTER(Control)

    void initial(Label* label, std::string labelformat);  // the number is {0}; empty: the plain number
    // From the last total on. A hidden counter starts when it is shown. scaleAction: the object pops up as it starts.
    void setNumber(int total, bool scaleAction);
    // While staggering is on, each counter that is set starts later than the one before.
    static void setSerializeDelay();
    static void setSerializeDelayOff();

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void Run();
    void Pop();  // also each time the object is shown again
    void Show(int number) const;

    Ref<Label> m_labelNumber;
    std::string m_sLabelFormat;
    int m_iAnimationBeginTotal = 0, m_iAnimationFinishTotal = 0;
    float m_fDelay = 0;
    double m_fAnimationStartTime = 0;
    bool m_bScaleAction = false, m_bIsRunning = false, m_waitsToRun = false;
};
