#include "Script/UI/Widgets/UIWrapContent.h"

#include "engine/ui/ScrollView.h"

void UIWrapContent::OnStart() {
    SortBasedOnScrollMovement(minIndex);
    WrapContent(false);
    if (mScroll) mPanel->onClipMoved.Add(Call<&UIWrapContent::OnMove>(this));
    mFirstTime = false;
}

void UIWrapContent::OnMove(Panel&) {
    WrapContent(true);
    SetVisibleRealIndex();
}

bool UIWrapContent::Collect() {
    if (!CacheScrollView()) return false;
    mChildren.clear();
    for (SceneObject* child : Object().Children())
        if (!hideInactive || child->ActiveInTree()) mChildren.emplace_back(child);
    return true;
}

void UIWrapContent::SortBasedOnScrollMovement(int realIndex) {
    if (!Collect()) return;
    std::stable_sort(mChildren.begin(), mChildren.end(), [&](auto& a, auto& b) { return Along(*a) < Along(*b); });
    ResetChildPositions(realIndex);
}

void UIWrapContent::SortAlphabetically() {
    if (!Collect()) return;
    std::stable_sort(mChildren.begin(), mChildren.end(), [](auto& a, auto& b) { return a->name < b->name; });
    ResetChildPositions(0);
}

void UIWrapContent::ResetChildPositions(int realIndex) {
    std::erase_if(mChildren, [](const auto& child) { return !child; });
    for (int i = 0; i < childCount(); ++i) {
        SceneObject& child = *mChildren[static_cast<size_t>(i)];
        child.place.SetLocalPosition(Way(PlaceOf(realIndex + i)));
        if (InRange(realIndex + i)) UpdateItem(child, i);
    }
    if (mScroll) mScroll->InvalidateBounds();
}

void UIWrapContent::WrapContent(bool isRestrictWithinPanel) {
    std::erase_if(mChildren, [](const auto& child) { return !child; });
    if (!mScroll || childCount() < 2) return;
    const Span view = View();
    const float reach = static_cast<float>(itemSize * childCount()) / 2;
    bool allWithinRange = true, atStart = false;
    for (int i = 0; i < childCount(); ++i) {
        const auto at = static_cast<size_t>(i);
        const int shown = IndexAt(Along(*mChildren[at]));
        int index = shown;
        bool refused = false;
        while (!refused && Abs(PlaceOf(index) - view.Middle()) > reach) {  // more than once after a long jump
            const int next = index + (PlaceOf(index) < view.Middle() ? childCount() : -childCount());
            refused = minIndex != maxIndex && !InRange(next);
            if (refused) atStart = !mHorizontal && next < index;
            else index = next;
        }
        allWithinRange = allWithinRange && !refused;
        if (index != shown) {
            Transform& place = mChildren[at]->place;
            place.SetLocalPosition(place.LocalPosition() + Way(PlaceOf(index) - PlaceOf(shown)));
        }
        if (index != shown || (mFirstTime && !refused && (minIndex == maxIndex || InRange(index))))
            UpdateItem(*mChildren[at], i);

        SceneObject* child = mChildren[at];  // filling may have exchanged it
        if (!cullContent || !child || TheTouches().Pressed(*child)) continue;
        const auto margin = static_cast<float>(itemSize);
        // Those at an end of the list tell the scroll view where that end is.
        const bool isEnd = refused || (minIndex != maxIndex && (index == minIndex || index == maxIndex));
        child->SetActive(isEnd || (view.begin - margin < Along(*child) && Along(*child) < view.end + margin));
    }
    if (!allWithinRange && isRestrictWithinPanel) onRestrictWithinPanel(atStart);
    mScroll->restrictWithinPanel = !allWithinRange;
    mScroll->InvalidateBounds();
}

void UIWrapContent::UpdateItem(SceneObject& item, int childIndex) {
    const auto fill = onInitializeItem;
    fill(&item, childIndex, GetRealIndex(item, false));
}

float UIWrapContent::PlaceOf(int realIndex) const {
    return Along({Offset(), Offset(), 0}) + static_cast<float>(itemSize) * static_cast<float>(realIndex);
}

int UIWrapContent::IndexAt(float along) const {
    return ToInt(RoundEven((along - PlaceOf(0)) / static_cast<float>(std::max(itemSize, 1))));
}

int UIWrapContent::GetRealIndex(const SceneObject& item, bool isCheckChild) const {
    const auto isItem = [&](const Ref<SceneObject>& child) { return child.Get() == &item; };
    return isCheckChild && std::none_of(mChildren.begin(), mChildren.end(), isItem) ? -1 : IndexAt(Along(item));
}

SceneObject* UIWrapContent::GetItem(int realIndex) const {
    for (const auto& child : mChildren)
        if (child && Abs(Along(*child) - PlaceOf(realIndex)) < 1) return child;
    return nullptr;
}

bool UIWrapContent::Shows(const SceneObject& item) const {
    const auto* widget = item.Get<Widget>();
    return widget ? mPanel->Shows(*widget) : mPanel->Shows(item.place.Position());
}

bool UIWrapContent::IsVisible(int realIndex) const {
    const SceneObject* item = GetItem(realIndex);
    return item && Shows(*item);
}

void UIWrapContent::SetVisibleRealIndex() {
    Range range;
    for (const auto& child : mChildren) {
        if (!child || !Shows(*child)) continue;
        const int index = GetRealIndex(*child, false);
        range = {std::min(range.x, index), std::max(range.y, index)};
    }
    RangeVisibleRealIndex = range;
}

int UIWrapContent::GetDirection(int realIndex) const {
    std::optional<Span> all;
    for (const auto& child : mChildren) {
        if (!child) continue;
        const float along = Along(*child);
        all = all ? Span{std::min(all->begin, along), std::max(all->end, along)} : Span{along, along};
    }
    if (!all) return 0;
    return (all->Middle() < PlaceOf(realIndex)) - (all->Middle() > PlaceOf(realIndex));
}

DESCRIBE(UIWrapContent)
