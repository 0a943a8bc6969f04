#include "Script/UI/Widgets/ScreenEdge.h"

#include "engine/render/Display.h"
#include "engine/render/Theme.h"

void ScreenEdge::OnEnable() {
    m_slid = slides ? 0 : 1;
    m_shownFor = 0;
    DoUpdate();
}

void ScreenEdge::OnFrame() {
    m_shownFor += Time().UnscaledDelta();
    m_slid = Clamp01(m_slid + Time().UnscaledDelta() / TimeOf("MatchPanel"));
    DoUpdate();
}

void ScreenEdge::DoUpdate() {
    constexpr float SlideWay = 320;  // units beyond the edge
    const Vec2 outwards = SideShare() * 2 - Vec2{1, 1};
    const float beyond = (1 - m_slid) * (1 - m_slid) * SlideWay;
    const float sideMargin = SizeOf(TheDisplay().Across() > SizeOf("WideScreen") ? "MarginWide" : "Margin");
    // In a corner it slides only sideways.
    pixelOffset = {outwards.x * (beyond - sideMargin),
                   outwards.y * ((outwards.x == 0 ? beyond : 0) - SizeOf("Margin"))};
    UIAnchor::DoUpdate();
}

DESCRIBE(ScreenEdge)
