#pragma once
// Spreads ready-made items over pages that stand side by side, with a dot for each page.
#include "engine/ui/Control.h"

namespace engine {
class ScrollView;
class Widget;
}  // namespace engine

class DotScrollView : public Control {
public:
    Ref<SceneObject> m_PrefabItem;  // that the screen copies for its items
    std::function<std::vector<SceneObject*>()> OnGetItemList;
    Ref<ScrollView> scrollView;
    Ref<SceneObject> page;  // a hidden object with a grid, below the scroll view; its copies stand beside it
    Ref<Widget> dot;        // hidden; its copies are centred on its place
    int columns = 1, rows = 1;
    float dotStep = 24;
    Color activeColor, otherColor;
    FIELDS_AFTER(Control, m_PrefabItem, scrollView, page, dot, columns, rows, dotStep, activeColor, otherColor)

    void Repostion();          // asks for the items again and pages them anew
    void ShowPage(int index);  // at once
    int PageCount() const { return m_pageCount; }
    int Page() const { return m_page; }

private:
    void AddPage();
    void OnCenter(SceneObject* centred);
    void ShowDots() const;

    std::vector<Ref<SceneObject>> m_pages;
    std::vector<Ref<Widget>> m_dots;
    int m_pageCount = 0, m_page = 0;
    bool m_initialised = false;

public:
    // Not called by the game itself.
    void Init();  // pages the items, once; nothing without OnGetItemList
};
