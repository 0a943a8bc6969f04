#pragma once
// Scroll views: their position, and which items are in view. Points are in the world, ways and answers in the panel's
// units.
#include "Script/Framework/UIPanel.h"

namespace engine {
class Grid;
class ScrollView;
class Widget;
}  // namespace engine

namespace Extensions {

bool IsEnableScroll_Down(ScrollView& view, float offset = 0);  // more lies below
Vec3 RestrictScroll_Horizontal(ScrollView& view, Vec3 target);
Vec3 RestrictScroll_Horizontal_1(ScrollView& view, Vec3 target);
// Bring a point into view: by a spring to the left side or to the middle, or at once to the middle.
void SetScrollPosition(ScrollView& view, Vec3 pos, Vec3 term, float xOffset);
void SetScrollPositionToCenter(ScrollView& view, Vec3 pos, Vec3 term, float xOffset, float strength);
void SetPosition(ScrollView& view, Vec3 pos, Vec3 term, float xOffset);
int IsRightPosition(const UIPanel& panel, const Widget& widget);  // 1: beyond the middle of the view
bool IsVisibleAll(const UIPanel& panel, const Widget& widget);
void SetSize(const Grid& grid, const ScrollView& view, Widget& widget);  // as much as the grid's cells take

}  // namespace Extensions
