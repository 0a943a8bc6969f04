/*
 * Projects the aimed point of the strike zone onto the screen and draws a ring with a cross there,
 * whose arc grows with the port's gauge. It keeps no state of its own: place, fade and fill are
 * read anew at each draw.
 */
#include "Script/UI/InGame/KXUIPitchGaugeCircleSpeedManager.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXUIStrikeZone.h"
#include "Script/UI/InGame/IngameUI.h"
#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"

DESCRIBE(KXUIPitchGaugeCircleSpeedManager)

// The widget stands in the middle of the screen; the ring is drawn where the aim is seen.
void KXUIPitchGaugeCircleSpeedManager::Draw(Canvas& canvas, Rect) {
    const Vec3 vAim = Single::StrikeZone()->GetPosition(eZoneObject::BallMark_PitchPos);
    Vec2 at;
    // An aim that can't be projected draws nothing. The return stands before PushFade, so that
    // each push still meets its Pop.
    if (!TheDisplay().ToScreen({vAim.x, vAim.y, 0}, at)) return;
    // From the screen's corner to its middle: on a canvas 1280 wide, x = 700 becomes 60.
    at = at - Vec2{canvas.Width(), Canvas::Height} / 2;

    constexpr float Radius = 40, Line = 9, Rim = 15, Arm = 13, Thin = 5, BelowBall = 0.4f;
    canvas.PushFade(IngameUI::IsStep({eGameStep::Pitching}) ? BelowBall : 1);
    const Color ink = ColorOf("Ink"), sun = ColorOf("Sun");
    canvas.Ring(at, Radius, Rim, ink.WithAlpha(0.8f));
    canvas.Ring(at, Radius, Line, ColorOf("Cream").WithAlpha(0.35f));
    // The gauge runs from 0 to 1, so 0.25 gives an arc of 90 degrees. While the ball type is
    // chosen the ring stays empty, whatever the gauge holds.
    const float fFilled = IngameUI::IsStep({eGameStep::SelectBallType}) ? 0 : IngameUI::Port().GetGauge();
    if (fFilled > 0) canvas.Arc(at, Radius, Line, 0, 360 * fFilled, sun);
    const Vec2 across[] = {at - Vec2{Arm, 0}, at + Vec2{Arm, 0}}, up[] = {at - Vec2{0, Arm}, at + Vec2{0, Arm}};
    // Both ink arms come before both sun arms, so that no ink crosses the sun in the middle.
    // Widths 9 and 5 leave an edge of 2 on each side.
    for (const auto& arm : {across, up}) canvas.Line({arm, 2}, Line, ink);
    for (const auto& arm : {across, up}) canvas.Line({arm, 2}, Thin, sun);
    canvas.Pop();
}
