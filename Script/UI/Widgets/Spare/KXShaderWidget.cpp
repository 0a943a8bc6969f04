/*
 * Turns each angle into a shift by its sine and adds the shifts to the resting place, not to the
 * current one, so they don't pile up over the frames.
 */
#include "Script/UI/Widgets/Spare/KXShaderWidget.h"

#include "Script/Data/Options/DebugOptions.h"

Vec3 KXShaderWidget::NormalizeGyroEulerAngles(Vec3 gyroEulerAngles) {
    const float farthest = DebugOptions::Current().prismMinMax;
    return {OscillateWithAmplitude(gyroEulerAngles.x, farthest), OscillateWithAmplitude(gyroEulerAngles.y, farthest),
            OscillateWithAmplitude(gyroEulerAngles.z, farthest)};
}
float KXShaderWidget::OscillateWithAmplitude(float degrees, float amplitude) {
    // 30 degrees give half the amplitude, 90 all of it.
    return std::sin(degrees * DegToRad) * amplitude;
}

void KXShaderWidget::OnFrame() {
    if (isRotationTest) Place().SetLocalPosition(m_atRest + NormalizeGyroEulerAngles(rotation));
}

DESCRIBE(KXShaderWidget)
