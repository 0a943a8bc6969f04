#include "Script/UI/Money/SO_MoveEffect.h"

#include "engine/ui/Sprite.h"

Curve SO_MoveEffect::BurstThenRush() {
    Curve curve = Curve::Line(0, 0.45f, 0.3f, 0.1f);
    curve.keys.push_back(Curve::Line(1, 1, 1, 1).keys.front());
    return curve;
}

SO_MoveEffect SO_MoveEffectByCount::AtCount() const {
    const auto count = static_cast<float>(m_iCrateCount);
    SO_MoveEffect fixed = *this;
    fixed.m_iOneCrateCount = ToInt(m_OneCreateCount.At(count));
    fixed.m_fCrateGapTime = m_CreateGap.At(count);
    fixed.m_fSpeed = m_speedCurve.At(count);
    fixed.m_fHomming = m_Homming.At(count);
    return fixed;
}

DESCRIBE(SO_MoveEffect)
DESCRIBE(SO_MoveEffectByCount)
