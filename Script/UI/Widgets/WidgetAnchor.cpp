#include "Script/UI/Widgets/WidgetAnchor.h"

void WidgetAnchor::Reposition() {
    if (!m_widget) return;
    engine::Vec3 at = Place().LocalPosition();
    at.y = offset + m_widget->Place().LocalPosition().y - static_cast<float>(m_widget->Height());
    Place().SetLocalPosition(at);
}

void WidgetAnchorList::Reposition() {
    for (WidgetAnchor* anchor : m_list) anchor->Reposition();
}

DESCRIBE(WidgetAnchor)
DESCRIBE(WidgetAnchorList)
