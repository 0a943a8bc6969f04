#pragma once
// Components that position their object's children. They do so in their first frame, and later on request.
#include "engine/ui/Widget.h"

namespace engine {

NAMED_ENUM(Arrangement, Horizontal = 0, Vertical, CellSnap)
NAMED_ENUM(Sorting, None = 0, Horizontal, Vertical, ByName, Custom)

class Layout : public Control {
public:
    Sorting sorting = Sorting::None;
    bool skipInactive = true;
    bool smooth = false;         // the children spring to their places
    bool repositionNow = false;  // requests a layout in the next frame in which the object is active
    std::function<bool(const SceneObject&, const SceneObject&)> before;  // the order for Sorting::Custom
    Callback<> onReposition;
    FIELDS_AFTER(Control, sorting, skipInactive, smooth, repositionNow)

    void Reposition();                        // lays out at once, even while the object is hidden
    std::vector<SceneObject*> Items() const;  // the children in layout order

    void OnStart() override { Reposition(); }
    void OnFrame() override;

protected:
    virtual std::vector<Vec2> Places(const std::vector<SceneObject*>& items) const = 0;
};

class Grid : public Layout {
public:
    Arrangement arrangement = Arrangement::Horizontal;
    float cellWidth = 200, cellHeight = 200;
    int maxPerLine = 0;  // 0: one line
    Pivot pivot = Pivot::TopLeft;
    FIELDS_AFTER(Layout, arrangement, cellWidth, cellHeight, maxPerLine, pivot)

protected:
    std::vector<Vec2> Places(const std::vector<SceneObject*>& items) const override;
};

// Columns as wide as their widest child, rows as high as their highest.
class Table : public Layout {
public:
    int columns = 0;        // 0: one row
    Vec2 padding;           // on every side of a child
    bool ownRects = false;  // a child is as large as its own widget, whatever stands out of it
    FIELDS_AFTER(Layout, columns, padding, ownRects)

protected:
    std::vector<Vec2> Places(const std::vector<SceneObject*>& items) const override;
};

}  // namespace engine
