#pragma once
// One stat of a card as a name, a number and a bar. On the card info screen it also previews the next level.
#include "Script/Game.h"
#include "engine/ui/Control.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

class CardStatRow : public Control {
public:
    static constexpr float MaxStat = 235;
    static float FillOf(float value);  // of the bar, 0 to 1

    Ref<Label> m_name, m_value;
    Ref<Sprite> m_filled;
    bool colourValue = true;  // the number takes the bar's colour, which only reads well on a dark ground
    // Only rows that preview have these.
    Ref<Label> m_gain;
    Ref<Sprite> m_preview;
    Ref<SceneObject> m_effect;
    FIELDS_AFTER(Control, m_name, m_value, m_filled, colourValue, m_gain, m_preview, m_effect)

    void Set(std::string_view name, float value, bool colourName);
    Routine<> Lvup_StatUpdate(int next);  // counts the gain up, one point a frame
    Routine<> Raise(int next);            // pulses and takes the new value
    void StopEffect();

private:
    void ShowValue(float value);

    float m_shown = 0;
};
