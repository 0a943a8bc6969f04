/*
 * Works out one hole, from a target's widget bounds or a fixed rectangle, and uses it both for
 * touches and for drawing. PointAt stores one source and clears the other, then runs OnLate at
 * once so that the blockers fit without waiting. OnLate and Draw each ask Hole again, so a moving
 * target is followed.
 */
#include "Script/UI/Kit/Spotlight.h"

#include "Script/Game.h"
#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"
#include "engine/ui/Ui.h"

void Spotlight::PointAt(const SceneObject* target) {
    m_target = target;
    m_place.reset();
    OnLate();
}

void Spotlight::PointAt(Rect onScreen) {
    const Rect own = LocalRect();
    m_target = nullptr;
    // Turns the upper left origin into the lower left one: in a space 1000 high that starts at 0,
    // a y of 100 with a height of 50 becomes 850.
    m_place = {own.x + onScreen.x, own.y + own.height - onScreen.y - onScreen.height, onScreen.width, onScreen.height};
    OnLate();
}

std::optional<Rect> Spotlight::Hole() const {
    std::optional<Rect> thing = m_place;
    // A target that is gone or inactive gives no hole, since PointAt has cleared m_place.
    if (m_target && m_target->ActiveInTree()) {
        const Bounds bounds = WidgetBounds(*m_target, &Object());
        thing = {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
    }
    if (!thing) return {};
    return Rect{thing->x - margin, thing->y - margin, thing->width + 2 * margin, thing->height + 2 * margin};
}

void Spotlight::OnLate() {
    // Without a hole, an empty one in the corner makes the second strip cover everything.
    const Rect all = LocalRect(), hole = Hole().value_or(Rect{all.x, all.y, 0, 0});
    const float right = hole.x + hole.width, top = hole.y + hole.height;
    // Left and right take the full height, below and above only the hole's width, so the strips
    // don't overlap.
    const Rect beside[] = {{all.x, all.y, hole.x - all.x, all.height},
                           {right, all.y, all.x + all.width - right, all.height},
                           {hole.x, all.y, hole.width, hole.y - all.y},
                           {hole.x, top, hole.width, all.y + all.height - top}};
    if (inside) inside->Object().SetActive(hole.width > 0);
    if (inside && hole.width > 0) inside->SetRect(hole);
    for (size_t i = 0; i < blockers.size() && i < std::size(beside); ++i) {
        const bool hasRoom = beside[i].width > 0 && beside[i].height > 0;
        blockers[i]->Object().SetActive(hasRoom);
        if (hasRoom) blockers[i]->SetRect(beside[i]);
    }
}

// The dim part is one frame around the hole, wide enough to reach every corner of the screen.
void Spotlight::Draw(Canvas& canvas, Rect r) {
    const auto hole = Hole();
    if (!hole) return canvas.Fill(r, color);
    constexpr float RimWidth = 4, PulseUnits = 3, PulsesPerSecond = 1.2f;
    const Rect own = LocalRect();
    const Rect shown{r.x + hole->x - own.x, r.y + own.y + own.height - hole->y - hole->height, hole->width,
                     hole->height};
    // At most half the shorter side, or the corners would run into each other: 15 for a hole of 40
    // by 30.
    const float radius = std::min(corner, std::min(shown.width, shown.height) / 2);
    const auto frame = [&](float outward, float width, Color ink) {
        canvas.Frame({shown.x - outward, shown.y - outward, shown.width + 2 * outward, shown.height + 2 * outward},
                     radius + outward, width, ink);
    };
    // More than the diagonal: 700 against 500 for a rectangle of 300 by 400.
    const float reach = r.width + r.height;
    frame(reach / 2, reach, color);
    const float pulse = Sin(static_cast<float>(std::fmod(TheUi().seconds * PulsesPerSecond, 1)) * 2 * Pi);
    // The pulse of -1 to 1 becomes 0 to 3 units outward.
    frame(RimWidth / 2 + PulseUnits * (1 + pulse) / 2, RimWidth, ColorOf("Sun"));
}

DESCRIBE(Spotlight)
