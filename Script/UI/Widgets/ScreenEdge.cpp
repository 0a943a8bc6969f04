#include "Script/UI/Widgets/ScreenEdge.h"

#include "engine/render/Display.h"
#include "engine/render/Theme.h"
#include "engine/scene/Component.h"
#include "engine/ui/Ui.h"

DESCRIBE(ScreenEdge)

void ScreenEdge::OnEnable() {
    m_fPassed = slides ? 0 : 1;
    Put();
}
void ScreenEdge::OnFrame() {
    m_fPassed = Clamp01(m_fPassed + Time().UnscaledDelta() / TimeOf("MatchPanel"));
    Put();
}

void ScreenEdge::Put() {
    constexpr float WideScreen = 1500;
    const Vec2 screen = ScreenSize(Object());
    const float scale = screen.y / Canvas::Height;
    const Rect safe = TheDisplay().SafeArea();  // y down
    const float margin = SizeOf(screen.x > WideScreen * scale ? "MarginWide" : "Margin"), low = SizeOf("Margin");
    const Vec2 part = PartOf(side);
    const auto inwards = [](float part, float from, float to, float margin) {
        return part < 0.5f ? from + margin : part > 0.5f ? to - margin : (from + to) / 2;
    };
    Vec2 at{inwards(part.x, safe.x, safe.x + safe.width, margin),
            inwards(1 - part.y, safe.y, safe.y + safe.height, low)};
    at = {at.x * scale - screen.x / 2, screen.y / 2 - at.y * scale};
    constexpr float Way = 320;  // beyond the edge
    const float left = (1 - m_fPassed) * (1 - m_fPassed) * Way;
    const Vec2 out{(part.x - 0.5f) * 2, part.x == 0.5f ? (part.y - 0.5f) * 2 : 0};
    Place().SetLocalPosition({at.x + out.x * left, at.y + out.y * left, Place().LocalPosition().z});
}
