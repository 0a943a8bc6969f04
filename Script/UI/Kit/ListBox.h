#pragma once
// A scrolling list or shelf: copies of one item in a grid, a scroll mark, and a picture for when it is empty. Its rows
// enter one after the other when it is shown. Serves up to about a thousand items.
#include "engine/ui/Control.h"

namespace engine {
class Layout;
class ScrollView;
class Widget;
}  // namespace engine

class ListBox : public engine::Control {
public:
    Ref<SceneObject> item;  // the hidden pattern of the items
    Ref<engine::Layout> items;
    Ref<engine::ScrollView> view;
    Ref<engine::Widget> rail, thumb;  // of the scroll mark; may be none
    Ref<SceneObject> empty;
    FIELDS_AFTER(engine::Control, item, items, view, rail, thumb, empty)

    // Shows `count` items and has each filled; the objects of the last call are used again. The list keeps its scroll
    // position. T is a component on the item's top object.
    template<class T, class F> void Fill(size_t count, F fill) {
        const std::vector<SceneObject*> shown = Resize(count);
        for (size_t i = 0; i < shown.size(); ++i)
            if (T* row = shown[i]->Get<T>()) fill(*row, i);
        Arrange();
    }
    void ScrollToStart();
    void ScrollTo(const SceneObject& shown);  // to the middle, as far as the list's ends allow

    void OnCreate() override;
    void OnEnable() override { m_enters = true; }
    void OnLate() override;

private:
    std::vector<SceneObject*> Resize(size_t count);
    void Arrange();
    void Enter();
    void PlaceThumb();

    bool m_enters = false, m_scrolls = false;
};
