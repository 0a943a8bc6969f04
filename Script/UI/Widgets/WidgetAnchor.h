#pragma once
// Keeps its object a fixed gap below a sibling widget of changing height, such as a text that wraps.
#include "engine/ui/Widget.h"

class WidgetAnchor : public engine::Control {
public:
    Ref<engine::Widget> m_widget;  // with its pivot on its top edge; none: the object stays where it is
    float offset = 0;              // added to that widget's lower edge
    FIELDS_AFTER(engine::Control, m_widget, offset)

    void Reposition();
    void OnStart() override { Reposition(); }
};

// Places several anchors whenever it is enabled, in their order: a later one may follow an earlier one's widget.
class WidgetAnchorList : public engine::Control {
public:
    std::vector<Ref<WidgetAnchor>> m_list;
    FIELDS_AFTER(engine::Control, m_list)

    void Reposition();
    void OnEnable() override { Reposition(); }
};
