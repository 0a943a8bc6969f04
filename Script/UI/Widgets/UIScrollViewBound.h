#pragma once
// A scroll view whose content may be measured by one widget, and that springs to places.
#include "engine/ui/ScrollView.h"

class UIScrollViewBound : public ScrollView {
public:
    bool isCustomBound = false;
    Ref<Widget> widget_Bound;
    FIELDS_AFTER(ScrollView, isCustomBound, widget_Bound)

    // Targets are local positions of the panel's object.
    void MoveTarget(Vec3 pos);  // at once
    void MoveTarget(Vec3 target, float strength, Callback<> onFinish = {});
    using ScrollView::MoveRelative;
    void MoveRelative(Vec3 offset, float strength, Callback<> onFinish = {});

protected:
    Bounds Measure() const override;

public:
    // Not called by the game itself.
    // Brings a point of the world to the middle of the view, as far as the content's bounds allow.
    void ScrollToPos(Vec3 pos, float strength, Callback<> onFinish = {});
};
