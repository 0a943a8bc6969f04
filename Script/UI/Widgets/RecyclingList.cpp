#include "Script/UI/Widgets/RecyclingList.h"

#include "engine/ui/ScrollView.h"

bool RecyclingList::CacheScrollView() {
    mPanel = Object().GetUp<Panel>();
    auto* scroll = mPanel ? mPanel->Object().Get<ScrollView>() : nullptr;
    if (!scroll || scroll->movement == ScrollMovement::Both) return false;
    mScroll = scroll;
    mHorizontal = scroll->movement == ScrollMovement::Horizontal;
    return true;
}

RecyclingList::Span RecyclingList::View() const {
    const Corners corners = mPanel->WorldCorners();
    return {Along(Place().ToLocal(corners[1])), Along(Place().ToLocal(corners[3]))};
}

Vec3 RecyclingList::ToScroll(float way) const {
    const Transform& panel = mPanel->Place();
    return panel.ToLocal(Place().ToWorld({})) - panel.ToLocal(Place().ToWorld(Way(way)));
}

DESCRIBE(RecyclingList)
