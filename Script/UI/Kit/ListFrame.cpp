#include "Script/UI/Kit/ListFrame.h"

#include "engine/render/Theme.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/ScrollView.h"

void ListFrame::OnLate() {
    if (std::exchange(m_enters, false)) Enter();
    if (rail && thumb) PlaceThumb();
}
void ListFrame::Enter() {
    float delay = 0;
    for (SceneObject* row : ArrangedRows()) {
        const auto* widget = row->Get<Widget>();
        if (!widget || !view->GetPanel()->Shows(*widget)) continue;
        auto* shift = row->Get<DrawShift>();
        (shift ? shift : row->Add<DrawShift>())->Enter(delay);
        delay += TimeOf("RowsApart");
    }
}
void ListFrame::PlaceThumb() {
    const bool scrolls = view->LargerVertically();
    rail->Object().SetActive(scrolls);
    if (!scrolls) return;
    constexpr float Shortest = 32;
    const Panel& panel = *view->GetPanel();
    const Bounds& content = view->ContentBounds();
    const Rect window = panel.View(), track = rail->LocalRect();
    const float shown = window.height - 2 * panel.softness.y, hidden = content.Size().y - shown;
    const float fromBottom = Clamp01((window.y + panel.softness.y - content.Min().y) / hidden);
    const float length = std::max(track.height * shown / content.Size().y, Shortest);
    thumb->SetRect({track.x, track.y + (track.height - length) * fromBottom, track.width, length});
}

DESCRIBE(ListFrame)
