#pragma once
// What the kit's lists share: a scroll view, a scroll mark, a picture for when the list is empty, and rows that enter
// one after the other when it is shown. ListBox and KeyedList place the rows.
#include "engine/ui/Control.h"

namespace engine {
class ScrollView;
class Widget;
}  // namespace engine

class ListFrame : public engine::Control {
public:
    Ref<engine::ScrollView> view;
    Ref<engine::Widget> rail, thumb;  // of the scroll mark; may be none
    Ref<SceneObject> empty;
    FIELDS_AFTER(engine::Control, view, rail, thumb, empty)

    void EnterAgain() { m_enters = true; }  // for a list whose content has been replaced

    void OnEnable() override { m_enters = true; }
    void OnLate() override;

protected:
    virtual std::vector<SceneObject*> ArrangedRows() { return {}; }  // in their order, each in its place

private:
    void Enter();
    void PlaceThumb();

    bool m_enters = false;
};
