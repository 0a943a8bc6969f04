#pragma once
// What the recycling lists share: the scroll view above them, and measures along its axis.
#include "engine/ui/Control.h"

namespace engine {
class Panel;
class ScrollView;
}  // namespace engine

class RecyclingList : public Control {
public:
    FIELDS_AFTER(Control)

protected:
    bool CacheScrollView();  // false without a scroll view that moves along one axis

    // Places along the list grow with the index: to the right, or downwards.
    float Along(Vec3 local) const { return mHorizontal ? local.x : -local.y; }
    float Along(const SceneObject& child) const { return Along(child.place.LocalPosition()); }
    Vec3 Way(float along) const { return mHorizontal ? Vec3{along, 0, 0} : Vec3{0, -along, 0}; }
    struct Span {
        float begin, end;
        float Middle() const { return (begin + end) / 2; }
        float Length() const { return end - begin; }
    };
    Span View() const;               // the panel's window, in the list's space
    Vec3 ToScroll(float way) const;  // how far the panel's object moves when the window moves on by this

    Ref<Panel> mPanel;
    Ref<ScrollView> mScroll;
    bool mHorizontal = false;
    bool mFirstTime = true;  // until the first layout has ended; meanwhile every item in view is filled
};
