#pragma once
// A scrolling list or shelf: copies of one item in a grid, an object for each. A long column of records, or one that
// changes while it is shown, is a KeyedList.
#include "Script/UI/Kit/ListFrame.h"

namespace engine {
class Layout;
}  // namespace engine

class ListBox : public ListFrame {
public:
    Ref<SceneObject> item;  // the hidden pattern of the items
    Ref<engine::Layout> items;
    FIELDS_AFTER(ListFrame, item, items)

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

    void SpringTo(const SceneObject& shown);  // the same in a short movement

    void OnCreate() override;

private:
    std::vector<SceneObject*> Resize(size_t count);
    void Arrange();
    std::vector<SceneObject*> ArrangedRows() override;

    bool m_scrolls = false;
};
