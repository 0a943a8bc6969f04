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
    Ref<Button> m_pBunt, m_pPower;
    Ref<SceneObject> m_pPowerReady, m_pPowerSwing;  // shown on the two large buttons before a power swing
    Ref<SceneObject> m_pPvPSteal, longLeadOn;       // over the relay: runners who will steal take a longer lead
    Ref<Label> m_PvPStealCount;
    Ref<KeyMotion> readyPrompt;  // reminds a batter who lets the pitcher wait
    FIELDS_AFTER(engine::Control, readyPrompt, m_pNormalReady, m_pNormalSwing, m_pBunt, m_pPower, m_pPowerReady,
                 m_pPowerSwing, m_pPvPSteal, longLeadOn, m_PvPStealCount)
    METHODS(OnEventPvPStealMode, OnEventToReadyClick, OnEventToSwingPress, OnEventToSwingRelease, OnEventToBuntClick,
            OnEventToPowerClick)

    void SetActiveToReady(bool isActive);
    void SetSwingBtn(bool visible);

    void OnEventToReadyClick();
    void OnEventToSwingPress();
    void OnEventToSwingRelease();
    void OnEventToBuntClick();   // this batter bunts; a second tap: he swings again
    void OnEventToPowerClick();  // harder swings that meet the ball less often, until the next tap; he aims himself
    void OnEventPvPStealMode();

    void OnFrame() override;
    void OnEnable() override { InitDirectionReady(); }

private:
    void InitDirectionReady();
    void StartReadyDirection();
    void StopReadyDirection();
    void LetSwingRest() const;

    std::optional<double> m_promptAt;  // when the prompt is due
    bool m_waitsForReady = false;
};
