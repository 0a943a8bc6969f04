#include "Script/UI/Framework/Spare/Extensions_Scroll.h"

#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"
#include "engine/ui/Ui.h"

bool Extensions::IsEnableScroll_Down(ScrollView& view, float) {
    if (!view.disableDragIfFits) return true;
    if (!view.MovesVertically()) return false;
    const float fClip = view.GetPanel()->FinalClipRegion().w;
    const float fHalf = (fClip != 0 ? fClip : ScreenSize(view.Object()).y) / 2;
    return view.ContentBounds().Min().y + 0.001f < view.GetPanel()->ClipOffset().y - fHalf;
}

Vec3 Extensions::RestrictScroll_Horizontal(ScrollView& view, Vec3 target) {
    const Bounds& content = view.ContentBounds();
    const float fClip = view.GetPanel()->FinalClipRegion().z;
    const float fHalf = (fClip != 0 ? fClip : ScreenSize(view.Object()).x) / 2;
    if (view.MovesHorizontally()) target.x = Clamp(target.x, content.Min().x - fHalf, content.Max().x - fHalf);
    return -target;
}
Vec3 Extensions::RestrictScroll_Horizontal_1(ScrollView& view, Vec3 target) {
    const Bounds& content = view.ContentBounds();
    const Vec2 vOffset = view.GetPanel()->Constrain({target.x + content.Min().x, content.Min().y},
                                                    {target.x + content.Max().x, content.Max().y});
    constexpr float Noticed = 0.1f;  // smallest squared distance that counts as a move
    return vOffset.x * vOffset.x + vOffset.y * vOffset.y > Noticed ? Vec3{vOffset.x, vOffset.y, 0} : target;
}

// ---- bringing a point into view

namespace {

// The offset by which the content must move, limited so that its ends stay at the view's ends.
Vec2 WayTo(ScrollView& view, Vec3 vPoint, Vec3 vTerm, Vec2 vAim, float fFromLeft) {
    const Panel& panel = *view.GetPanel();
    const Bounds& content = view.ContentBounds();
    const Vec3 vLocal = panel.Place().ToLocal(vPoint) - vTerm;
    float fX = vLocal.x;
    const float fRest = content.Max().x - vLocal.x - fFromLeft, fBefore = vLocal.x + fFromLeft - content.Min().x;
    if (fRest < panel.ViewSize().x) fX = vLocal.x - (panel.ViewSize().x - fRest);
    if (fBefore < 0) fX -= fBefore;
    return {view.MovesHorizontally() ? vAim.x - fX : 0, view.MovesVertically() ? vAim.y - vLocal.y : 0};
}
struct View {  // in the panel's space
    Vec2 vMiddle;
    float fLeft;
};
View ViewOf(const Panel& panel, float fWorldOffset = 0) {
    const Corners corners = panel.WorldCorners();
    const Vec3 vMiddle = (corners[0] + corners[2]) / 2;
    const Vec3 vLeft = panel.Place().ToLocal({corners[0].x + fWorldOffset, vMiddle.y, vMiddle.z});
    const Vec3 vLocal = panel.Place().ToLocal(vMiddle);
    return {{vLocal.x, vLocal.y}, vLeft.x};
}
Vec3 Moved(const Panel& panel, Vec2 vWay) { return panel.Place().LocalPosition() + Vec3{vWay.x, vWay.y, 0}; }

}  // namespace

void Extensions::SetScrollPosition(ScrollView& view, Vec3 pos, Vec3 term, float xOffset) {
    Panel& panel = *view.GetPanel();
    const View at = ViewOf(panel, xOffset);
    constexpr float Strength = 4;
    Spring::StartPanel(panel.Object(), Moved(panel, WayTo(view, pos, term, {at.fLeft, at.vMiddle.y}, 0)), Strength);
}
void Extensions::SetScrollPositionToCenter(ScrollView& view, Vec3 pos, Vec3 term, float xOffset, float strength) {
    Panel& panel = *view.GetPanel();
    const View at = ViewOf(panel);
    const Vec2 vAim{at.vMiddle.x + xOffset, at.vMiddle.y};
    Spring::StartPanel(panel.Object(), Moved(panel, WayTo(view, pos, term, vAim, at.fLeft - vAim.x)), strength);
}
void Extensions::SetPosition(ScrollView& view, Vec3 pos, Vec3 term, float) {
    const View at = ViewOf(*view.GetPanel());
    view.GetPanel()->Slide(WayTo(view, pos, term, at.vMiddle, at.fLeft - at.vMiddle.x));
}

// ---- what is seen

int Extensions::IsRightPosition(const UIPanel& panel, const Widget& widget) {
    const Corners corners = widget.WorldCorners();
    return panel.Place().ToLocal({(corners[0].x + corners[2].x) / 2, 0, 0}).x > panel.FinalClipRegion().x ? 1 : 0;
}
bool Extensions::IsVisibleAll(const UIPanel& panel, const Widget& widget) {
    const Vec4 vClip = panel.FinalClipRegion();
    const Corners corners = widget.WorldCorners();
    return std::all_of(corners.begin(), corners.end(), [&](Vec3 vCorner) {
        const Vec3 v = panel.Place().ToLocal(vCorner);
        return std::abs(v.x - vClip.x) <= vClip.z / 2 && std::abs(v.y - vClip.y) <= vClip.w / 2;
    });
}
void Extensions::SetSize(const Grid& grid, const ScrollView& view, Widget& widget) {
    const Vec2 vView = view.GetPanel()->ViewSize();
    const auto fCells = static_cast<float>(grid.Object().Children().size());
    switch (grid.arrangement) {
    case Arrangement::Horizontal: return widget.SetSize(ToInt(grid.cellWidth * fCells), ToInt(vView.y));
    case Arrangement::Vertical: return widget.SetSize(ToInt(vView.x), ToInt(grid.cellHeight * fCells));
    case Arrangement::CellSnap: return widget.SetSize(0, 0);
    }
}
