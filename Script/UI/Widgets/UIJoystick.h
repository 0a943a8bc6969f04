#pragma once
// A touch joystick: aims a pitch, moves the bat, steers a bunt. It tells of every movement of the finger, from the
// first pixel on.
#include "Script/Framework/KXEvent.h"
#include "engine/ui/Touches.h"

class UIJoystick : public engine::Control, public engine::Touchable {
public:
    KXEvent<Vec2> eventTouch;           // the movement, in units of a screen 2 high
    KXEvent<Vec2> eventTouchDirection;  // its direction
    KXEvent<Vec2> eventStickDirection;  // where the stick leans
    KXEvent<> eventTouchEnd;
    float fadeOutAlpha = 1;  // after a while without a touch; 0: it doesn't fade
    bool m_bBuntControll = false;
    Ref<SceneObject> stick;
    float radius = 70, fadeDelay = 0.5f, fadeTime = 0.3f;
    FIELDS_AFTER(engine::Control, fadeOutAlpha, m_bBuntControll, stick, radius, fadeDelay, fadeTime)

    void SetAlpha(float alpha);

    void TouchPress(bool begins) override;
    void TouchDrag(Vec2 way) override;
    bool DragsAtOnce() const override { return true; }
    void OnFrame() override;
    void OnDisable() override;

private:
    void End();
    void PutStick(Vec2 place);
    bool m_bTouched = false, m_bFades = false;
    Vec2 m_vStick, m_vFinger;           // from the centre
    float m_fReleased = 0;              // seconds since the touch ended
    float m_fBefore = 1, m_fFaded = 1;  // its alpha before the fade, and as the fade has set it last

public:
    // Not called by the game itself.
    void ClearEvent();
};
