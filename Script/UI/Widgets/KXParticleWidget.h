#pragma once
// Draws an effect of Effects.tsv on a screen, as any widget: at its depth and clipped by its panel. The effect starts
// each time the object is shown.
#include "engine/ui/Widget.h"

struct EffectLook;

class KXParticleWidget : public Widget {
public:
    std::string effect;
    bool loop = false;
    float unitsPerMetre = 100;
    FIELDS_AFTER(Widget, effect, loop, unitsPerMetre)

    void Play();  // from its start
    bool IsPlaying() const;

    void OnEnable() override;
    void OnFrame() override;
    void Draw(Canvas& canvas, Rect r) override;

private:
    const EffectLook* m_look = nullptr;
    float m_age = 0;  // seconds
    float mParticleScaleRate = 1;

public:
    // Not called by the game itself.
    void Set_Scale(float scaleRate);  // of the pieces' size; 0 is ignored
};
