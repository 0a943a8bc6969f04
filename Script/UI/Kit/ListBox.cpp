#include "Script/UI/Kit/ListBox.h"

#include "engine/scene/Template.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"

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

std::vector<SceneObject*> ListBox::ArrangedRows() {
    Arrange();
    return items->Items();
}

void ListBox::SpringTo(const SceneObject& shown) {
    const Vec3 from = view->Place().LocalPosition();
    ScrollTo(shown);
    const Vec3 to = view->Place().LocalPosition();
    view->MoveRelative({from.x - to.x, from.y - to.y});
    Spring::StartPanel(view->Object(), to, Spring::UsualStrength);
}

DESCRIBE(ListBox)
