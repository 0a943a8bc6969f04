#pragma once
// The buttons of who bats. Where Ready was, Swing stands.
#include "engine/ui/Control.h"

class KeyMotion;
namespace engine {
class Button;
class EventTrigger;
class Label;
}  // namespace engine

class KXUIHitterButtons : public engine::Control {
public:
    Ref<Button> m_pNormalReady;
    Ref<EventTrigger> m_pNormalSwing;  // the press swings, not the release
    Ref<Button> m_pBunt;
    Ref<SceneObject> m_pPvPSteal, longLeadOn;  // over the relay: runners who will steal take a longer lead
    Ref<Label> m_PvPStealCount;
    Ref<KeyMotion> readyPrompt;  // reminds a batter who lets the pitcher wait
    FIELDS_AFTER(engine::Control, readyPrompt, m_pNormalReady, m_pNormalSwing, m_pBunt, m_pPvPSteal, longLeadOn,
                 m_PvPStealCount)
    METHODS(OnEventPvPStealMode, OnEventToReadyClick, OnEventToSwingPress, OnEventToSwingRelease, OnEventToBuntClick)

    void SetActiveToReady(bool bIsActive);
    void SetSwingBtn(bool bVisible);

    void OnEventToReadyClick();
    void OnEventToSwingPress();
    void OnEventToSwingRelease();
    void OnEventToBuntClick();  // this batter bunts; a second tap: he swings again
    void OnEventPvPStealMode();

    void OnFrame() override;
    void OnEnable() override { InitDirectionReady(); }

private:
    void InitDirectionReady();
    void StartReadyDirection();
    void StopReadyDirection();

    std::optional<double> m_promptAt;  // when the prompt is due
    bool m_waitsForReady = false;
};
