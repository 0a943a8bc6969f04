#include "Script/UI/Widgets/UIFlatList.h"

#include "engine/ui/ScrollView.h"
#include "engine/ui/Spring.h"

void UIFlatList::OnStart() {
    UIWrapContent::OnStart();
    if (auto move = std::exchange(m_waitingMove, std::nullopt))
        ScrollTarget(move->index, move->strength, move->onFinish);
}

void UIFlatList::ScrollTarget(int index, float strength, Callback<> onFinish) {
    if (mFirstTime) m_waitingMove = Move{index, strength, onFinish};
    if (mFirstTime || !mScroll) return;

    const Span view = View();
    const float halfItem = static_cast<float>(itemSize) / 2;
    const float border = !mPanel->padsSoftBorder ? 0 : mHorizontal ? mPanel->softness.x : mPanel->softness.y;
    const float first = PlaceOf(minIndex) - halfItem - border;
    const float last = PlaceOf(maxIndex) + halfItem + border - view.Length();
    const float wanted = PlaceOf(Clamp(index, minIndex, std::max(minIndex, maxIndex))) - view.Length() / 2;
    const float begin = std::max(std::min(wanted, last), first);
    const Vec3 way = ToScroll(begin - view.begin);
    mScroll->momentum = {};
    if (strength > 0) {
        Spring::StartPanel(mPanel->Object(), mPanel->Place().LocalPosition() + way, strength, std::move(onFinish));
        return;
    }
    // The children are centred on the new view, so that moving the panel there recycles none of them again.
    const float firstChild = (begin + view.Length() / 2 - PlaceOf(0)) / static_cast<float>(itemSize) -
                             static_cast<float>(childCount() - 1) / 2;
    ResetChildPositions(std::max(std::min(ToInt(RoundEven(firstChild)), maxIndex - childCount() + 1), minIndex));
    Spring::Stop(mPanel->Object());
    mScroll->MoveRelative({way.x, way.y});
    WrapContent(false);
    SetVisibleRealIndex();
    onFinish();
}

void UIFlatList::RepalceChild(SceneObject& oldItem, SceneObject& newItem) {
    const auto slot =
        std::find_if(mChildren.begin(), mChildren.end(), [&](const auto& child) { return child.Get() == &oldItem; });
    if (slot == mChildren.end()) return;
    *slot = &newItem;
    oldItem.SetActive(false);
    newItem.place.SetLocalPosition(oldItem.place.LocalPosition());
    newItem.SetActive(true);
    UpdateItem(newItem, static_cast<int>(slot - mChildren.begin()));
}

DESCRIBE(UIFlatList)
