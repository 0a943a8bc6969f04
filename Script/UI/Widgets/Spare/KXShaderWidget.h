#pragma once
// Slides its object as the device tilts, as the sheen over a card does. No device that the game runs on has a
// gyroscope: the tilt is `rotation`, which a developer sets.
#include "Script/Game.h"
#include "engine/ui/Control.h"

class KXShaderWidget : public Control {
public:
    bool isRotationTest = false;  // off: it rests
    Vec3 rotation;                // degrees
    FIELDS_AFTER(Control, isRotationTest, rotation)

    // How far it slides on each axis, in units; a quarter turn is the farthest (DebugOptions::prismMinMax).
    static Vec3 NormalizeGyroEulerAngles(Vec3 gyroEulerAngles);
    static float OscillateWithAmplitude(float degrees, float amplitude);

    void OnStart() override { m_atRest = Place().LocalPosition(); }
    void OnFrame() override;

private:
    Vec3 m_atRest;
};
