#include "Script/UI/Framework/Spare/Extensions_Scroll.h"

#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Ui.h"

bool Extensions::IsEnableScroll_Down(ScrollView& view, float) {
    if (!view.disableDragIfFits) return true;
    if (!view.MovesVertically()) return false;
    const float clipSize = view.GetPanel()->FinalClipRegion().w;
    const float half = (clipSize != 0 ? clipSize : ScreenSize(view.Object()).y) / 2;
    return view.ContentBounds().Min().y + 0.001f < view.GetPanel()->ClipOffset().y - half;
}

Vec3 Extensions::RestrictScroll_Horizontal(ScrollView& view, Vec3 target) {
    const Bounds& content = view.ContentBounds();
    const float clipSize = view.GetPanel()->FinalClipRegion().z;
    const float half = (clipSize != 0 ? clipSize : ScreenSize(view.Object()).x) / 2;
    if (view.MovesHorizontally()) target.x = Clamp(target.x, content.Min().x - half, content.Max().x - half);
    return -target;
}
Vec3 Extensions::RestrictScroll_Horizontal_1(ScrollView& view, Vec3 target) {
    const Bounds& content = view.ContentBounds();
    const Vec2 offset = view.GetPanel()->Constrain({target.x + content.Min().x, content.Min().y},
                                                   {target.x + content.Max().x, content.Max().y});
    constexpr float Noticed = 0.1f;  // smallest squared distance that counts as a move
    return offset.x * offset.x + offset.y * offset.y > Noticed ? Vec3{offset.x, offset.y, 0} : target;
}

// ---- bringing a point into view

namespace {

// The offset by which the content must move, limited so that its ends stay at the view's ends.
Vec2 WayTo(ScrollView& view, Vec3 point, Vec3 term, Vec2 aim, float fromLeft) {
    const Panel& panel = *view.GetPanel();
    const Bounds& content = view.ContentBounds();
    const Vec3 local = panel.Place().ToLocal(point) - term;
    float x = local.x;
    const float rest = content.Max().x - local.x - fromLeft, before = local.x + fromLeft - content.Min().x;
    if (rest < panel.ViewSize().x) x = local.x - (panel.ViewSize().x - rest);
    if (before < 0) x -= before;
    return {view.MovesHorizontally() ? aim.x - x : 0, view.MovesVertically() ? aim.y - local.y : 0};
}
struct View {  // in the panel's space
    Vec2 middle;
    float left;
};
View ViewOf(const Panel& panel, float worldOffset = 0) {
    const Corners corners = panel.WorldCorners();
    const Vec3 middle = (corners[0] + corners[2]) / 2;
    const Vec3 left = panel.Place().ToLocal({corners[0].x + worldOffset, middle.y, middle.z});
    const Vec3 local = panel.Place().ToLocal(middle);
    return {{local.x, local.y}, left.x};
}
Vec3 Moved(const Panel& panel, Vec2 way) { return panel.Place().LocalPosition() + Vec3{way.x, way.y, 0}; }

}  // namespace

void Extensions::SetScrollPosition(ScrollView& view, Vec3 pos, Vec3 term, float xOffset) {
    Panel& panel = *view.GetPanel();
    const View at = ViewOf(panel, xOffset);
    constexpr float Strength = 4;
    Spring::StartPanel(panel.Object(), Moved(panel, WayTo(view, pos, term, {at.left, at.middle.y}, 0)), Strength);
}
void Extensions::SetScrollPositionToCenter(ScrollView& view, Vec3 pos, Vec3 term, float xOffset, float strength) {
    Panel& panel = *view.GetPanel();
    const View at = ViewOf(panel);
    const Vec2 aim{at.middle.x + xOffset, at.middle.y};
    Spring::StartPanel(panel.Object(), Moved(panel, WayTo(view, pos, term, aim, at.left - aim.x)), strength);
}
void Extensions::SetPosition(ScrollView& view, Vec3 pos, Vec3 term, float) {
    const View at = ViewOf(*view.GetPanel());
    view.GetPanel()->Slide(WayTo(view, pos, term, at.middle, at.left - at.middle.x));
}

// ---- what is seen

int Extensions::IsRightPosition(const UIPanel& panel, const Widget& widget) {
    const Corners corners = widget.WorldCorners();
    return panel.Place().ToLocal({(corners[0].x + corners[2].x) / 2, 0, 0}).x > panel.FinalClipRegion().x ? 1 : 0;
}
bool Extensions::IsVisibleAll(const UIPanel& panel, const Widget& widget) {
    const Vec4 clip = panel.FinalClipRegion();
    const Corners corners = widget.WorldCorners();
    return std::all_of(corners.begin(), corners.end(), [&](Vec3 corner) {
        const Vec3 v = panel.Place().ToLocal(corner);
        return std::abs(v.x - clip.x) <= clip.z / 2 && std::abs(v.y - clip.y) <= clip.w / 2;
    });
}
void Extensions::SetSize(const Grid& grid, const ScrollView& view, Widget& widget) {
    const Vec2 viewSize = view.GetPanel()->ViewSize();
    const auto cells = static_cast<float>(grid.Object().Children().size());
    switch (grid.arrangement) {
    case Arrangement::Horizontal: return widget.SetSize(ToInt(grid.cellWidth * cells), ToInt(viewSize.y));
    case Arrangement::Vertical: return widget.SetSize(ToInt(viewSize.x), ToInt(grid.cellHeight * cells));
    case Arrangement::CellSnap: return widget.SetSize(0, 0);
    }
}
