#pragma once
// Shows the sprites on and below its object in grey, or in colour again. Changes are applied once, late in the frame.
#include "engine/ui/Control.h"

class UISpriteGray : public Control {
public:
    float m_effectAmount = 1, m_intensity = 1;  // how grey; how bright
    bool isGrayScale = false;                   // what Func_GrayScale applies
    FIELDS_AFTER(Control, m_effectAmount, m_intensity, isGrayScale)
    METHODS(SetGrayScale, ClearGrayScale, UpdateGrayScale, Func_GrayScale)

    void SetGrayScale() { Set(true); }
    void ClearGrayScale() { Set(false); }
    void Func_GrayScale() { Set(isGrayScale); }
    void UpdateGrayScale() { mUpdate = true; }  // after sprites were added

    static void Apply(const SceneObject& top, float effectAmount, float intensity);  // 0 and 1: in colour

    void OnEnable() override { UpdateGrayScale(); }
    void OnLate() override;

private:
    void Set(bool grey);

    bool mGrayScale = false, mUpdate = false;

public:
    // Not called by the game itself.
    bool IsGrayScale() const { return mGrayScale; }
};
