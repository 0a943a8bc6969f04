#pragma once
// The buttons of who bats. Where Ready was, Swing stands.
#include "engine/ui/Control.h"

namespace engine {
class Button;
class EventTrigger;
}  // namespace engine

class KXUIHitterButtons : public engine::Control {
public:
    Ref<Button> m_pNormalReady;
    Ref<EventTrigger> m_pNormalSwing;  // the press swings, not the release
    Ref<Button> m_pBunt;
    FIELDS_AFTER(engine::Control, m_pNormalReady, m_pNormalSwing, m_pBunt)
    METHODS(OnEventToReadyClick, OnEventToSwingPress, OnEventToSwingRelease, OnEventToBuntClick)

    void SetActiveToReady(bool bIsActive);
    void SetSwingBtn(bool bVisible);

    void OnEventToReadyClick();
    void OnEventToSwingPress();
    void OnEventToSwingRelease();
    void OnEventToBuntClick();  // this batter bunts; a second tap: he swings again
};
