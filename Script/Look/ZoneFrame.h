#pragma once
// The frame of the strike zone on the screen, with its thirds and corners.
#include "engine/render/Canvas.h"

constexpr float Edging = 0.75f;  // of the Ink around lines that lie on the field

void DrawZoneFrame(Canvas& canvas, Rect r, float cover);
