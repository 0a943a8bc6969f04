#pragma once
// The frame of the strike zone on the screen, with its thirds and corners.
#include "engine/render/Canvas.h"

void DrawZoneFrame(Canvas& canvas, Rect r, float cover);
