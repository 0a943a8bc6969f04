#include "Script/UI/Kit/ListBox.h"

#include "engine/render/Theme.h"
#include "engine/scene/Template.h"
#include "engine/ui/DrawShift.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"

DESCRIBE(ListBox)

void ListBox::OnCreate() {
    if (item) item->SetActive(false);
}

std::vector<SceneObject*> ListBox::Resize(size_t count) {
    SceneObject& parent = items->Object();
    item->SetActive(false);
    while (parent.Children().size() < count) Instantiate(*item, &parent);
    std::vector<SceneObject*> all = parent.Children();
    for (size_t i = 0; i < all.size(); ++i) all[i]->SetActive(i < count);
    if (empty) empty->SetActive(count == 0);
    all.resize(count);
    return all;
}

// A list that fits its window, or did so before, starts at the window's edge; else it stays where it was scrolled to.
void ListBox::Arrange() {
    items->Reposition();
    const bool scrolls = view->MovesVertically() ? view->LargerVertically() : view->LargerHorizontally();
    if (std::exchange(m_scrolls, scrolls) && scrolls) {
        view->RestrictWithinBounds(true);
    } else {
        ScrollToStart();
    }
}
void ListBox::ScrollToStart() { view->ResetPosition(); }
void ListBox::ScrollTo(const SceneObject& shown) {
    Arrange();
    const Vec3 at = view->Place().ToLocal(shown.place.Position());
    const Vec2 way = view->GetPanel()->View().Center() - Vec2{at.x, at.y};
    view->momentum = {};
    view->MoveRelative({view->MovesHorizontally() ? way.x : 0, view->MovesVertically() ? way.y : 0});
    Arrange();
}

void ListBox::OnLate() {
    if (std::exchange(m_enters, false)) Enter();
    if (rail && thumb) PlaceThumb();
}
void ListBox::Enter() {
    Arrange();
    float delay = 0;
    for (SceneObject* row : items->Items()) {
        const auto* widget = row->Get<Widget>();
        if (!widget || !view->GetPanel()->Shows(*widget)) continue;
        auto* shift = row->Get<DrawShift>();
        (shift ? shift : row->Add<DrawShift>())->Enter(delay);
        delay += TimeOf("RowsApart");
    }
}
void ListBox::PlaceThumb() {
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
