#pragma once
// One stat of a player as a bar with its value, and an arrow that compares it with another player's.
#include "engine/ui/Control.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

class KXUIInGameToPlayerStat : public engine::Control {
public:
    static constexpr float NoStat = -1;  // nothing to compare with

    void SetStat(float stat, float compareStat, float maxStat);  // a hidden bar fills from 0 once it is shown
    void SetStatToPitch(std::string_view title, float stat, float compareStat, float maxStat);
    void SetStatToControl(std::string_view word, float stat, float compareStat);  // a word in place of the value
    void OnFrame() override;

    Ref<Label> m_pTitleLabel, m_pStatLabel;
    Ref<ProgressBar> m_pStatSlider;
    Ref<SceneObject> m_pUp, m_pDown, m_pSame;
    Ref<Sprite> m_pSliderWidgetUp, m_pSliderWidgetMid, m_pSliderWidgetDown;  // the bar when it is long, fair and short
    Color m_pLabelColorUp, m_pLabelColorDown;
    float m_fActionTime = 0.5f;  // seconds in which it fills
    int m_iCipher = 0;           // decimals
    FIELDS_AFTER(engine::Control, m_pTitleLabel, m_pStatLabel, m_pStatSlider, m_pUp, m_pDown, m_pSame,
                 m_pSliderWidgetUp, m_pSliderWidgetMid, m_pSliderWidgetDown, m_pLabelColorUp, m_pLabelColorDown,
                 m_fActionTime, m_iCipher)

private:
    void SetCompare(float stat, float compareStat) const;
    void SetLabel() const;
    void SetSlider() const;

    float m_fCurStat = 0, m_fStat = 0, m_fMaxStat = 0;
};
