#include "Script/UI/Widgets/Spare/UIWrapContentDynamic.h"

#include "engine/ui/ScrollView.h"
#include "engine/ui/Tween.h"

WrapContentItem::WrapContentItem(SceneObject& child)
    : Target(&child), Collider(child.Get<TouchBox>()), Widget(child.Get<engine::Widget>()) {}

Rect WrapContentItem::LocalRect() const {
    if (Widget && (!Collider || Collider->follow)) return Widget->LocalRect();
    if (!Collider) return {};
    const Vec3 size = Collider->Size(), corner = Collider->Center() - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

Corners WrapContentItem::worldCorners() const { return CornersOf(LocalRect(), Target->place); }

// ---- setting up

void UIWrapContentDynamic::Init() {
    if (std::exchange(mInit, true)) return;
    SortBasedOnScrollMovement();
    if (!mScroll) return;
    mPanel->onClipMoved.Add(Call<&UIWrapContentDynamic::OnMove>(this));
    mScroll->onRestrict.Add(Call<&UIWrapContentDynamic::OnRestrictWithinBounds>(this));
    mFirstTime = false;
    mScroll->ResetPosition();
    if (StartIndex != 0) ResetChildPositions(StartIndex);
    WrapContent();
}

bool UIWrapContentDynamic::Collect() {
    if (!CacheScrollView()) return false;
    mListWrapChildren.clear();
    for (SceneObject* child : Object().Children()) mListWrapChildren.emplace_back(*child);
    return true;
}

void UIWrapContentDynamic::SortBasedOnScrollMovement() {
    if (!Collect()) return;
    std::stable_sort(mListWrapChildren.begin(), mListWrapChildren.end(),
                     [&](auto& a, auto& b) { return Along(*a.Target) < Along(*b.Target); });
    ResetChildPositions(0);
}

void UIWrapContentDynamic::SortAlphabetically() {
    if (!Collect()) return;
    std::stable_sort(mListWrapChildren.begin(), mListWrapChildren.end(),
                     [](auto& a, auto& b) { return a.Target->name < b.Target->name; });
    ResetChildPositions(0);
}

// ---- requests

void UIWrapContentDynamic::OnEnable() {
    if (!mInit) return;
    switch (std::exchange(mRefreshType, eRefresh::None)) {
    case eRefresh::None: break;
    case eRefresh::Init: InitScroll(); break;
    case eRefresh::UpdateItem: Refresh(false); break;
    case eRefresh::ResetPosition: Refresh(true); break;
    }
    if (const int index = std::exchange(mMoveTargetIndex, -1); index > 0) MoveTargetPositions(index);
}

void UIWrapContentDynamic::Refresh(bool resetChildPosition) {
    if (!mInit || !mScroll) return;
    const auto needed = mListWrapChildren.begin() + std::min(ItemCount(), SlotCount());
    const bool hasGrown =
        std::any_of(mListWrapChildren.begin(), needed, [](auto& item) { return !item.Target->ActiveSelf(); });
    const bool reset = resetChildPosition || hasGrown;
    if (!Object().ActiveInTree()) {
        if (reset) mRefreshType = eRefresh::ResetPosition;
        else if (mRefreshType == eRefresh::None) mRefreshType = eRefresh::UpdateItem;
    } else if (reset) {
        ResetChildPositions(FirstRealIndex());
    } else {
        for (WrapContentItem& item : mListWrapChildren) UpdateItem(item);
    }
}

void UIWrapContentDynamic::InitScroll() {
    if (!mInit || !mScroll) return;
    if (!Object().ActiveInTree()) {
        mRefreshType = eRefresh::Init;
        return;
    }
    mPanel->onClipMoved.RemoveOwner(this);  // the view is far from the slots for a moment
    ResetChildPositions(0);
    mScroll->ResetPosition();
    mPanel->onClipMoved.Add(Call<&UIWrapContentDynamic::OnMove>(this));
    WrapContent();
}

void UIWrapContentDynamic::MoveTargetPositions(int realIndex) {
    if (!Object().ActiveInTree()) {
        mMoveTargetIndex = realIndex;
        return;
    }
    Init();
    if (!mScroll) return;
    if (ItemCount() < SlotCount()) {
        ResetChildPositions(0);
        const bool overflows = mHorizontal ? mScroll->LargerHorizontally() : mScroll->LargerVertically();
        return overflows ? mScroll->SetDragAmount(1, 1) : mScroll->ResetPosition();
    }
    realIndex = Clamp(realIndex, 0, std::max(ItemCount() - 1, 0));
    if (!FindItem(realIndex)) ResetChildPositions(std::max(realIndex + 1 - SlotCount(), 0));
    const WrapContentItem* item = FindItem(realIndex);
    if (!item) return;
    const Vec3 way = ToScroll(Along(*item->Target) + Edges(*item).end - View().end);
    mScroll->MoveRelative({way.x, way.y});
    if (mScroll->restrictWithinPanel) mScroll->RestrictWithinBounds(true);  // an early item can't be the last in view
}

void UIWrapContentDynamic::MoveTargetPositions_Menu() {
    MoveIndex = std::min(MoveIndex, LastRealIndex());
    MoveTargetPositions(MoveIndex);
}

// ---- layout

void UIWrapContentDynamic::ResetChildPositions(int startIndex) {
    startIndex = std::max(std::min(startIndex, ItemCount() - SlotCount()), 0);
    for (WrapContentItem& item : mListWrapChildren) {
        item.RealIndex = startIndex++;
        UpdateItem(item);
    }
    for (size_t i = 0; i < mListWrapChildren.size(); ++i) {
        if (i == 0) PlaceAt(mListWrapChildren[i], 0);
        else PlaceAfter(mListWrapChildren[i], mListWrapChildren[i - 1]);
    }
    if (mScroll) mScroll->InvalidateBounds();
}

void UIWrapContentDynamic::ChildRePositions(int startRealIndex) {
    if (startRealIndex == 0) return ResetChildPositions(0);
    if (!IsResetChildPosition(startRealIndex)) return;
    for (int index = startRealIndex + 1; WrapContentItem* item = FindItem(index); ++index) {
        UpdateItem(*item);
        PlaceAfter(*item, *FindItem(index - 1));
    }
    mScroll->RestrictWithinBounds(true);
}

void UIWrapContentDynamic::OnMove(Panel&) { WrapContent(); }

// Only the first and the last slot move, so that the slots always show consecutive items.
void UIWrapContentDynamic::WrapContent() {
    const int count = ItemCount();
    if (count <= SlotCount() || mListWrapChildren.empty()) {
        mScroll->restrictWithinPanel = count <= SlotCount();
        return;
    }
    const Span view = View();
    bool atEnd = false;
    for (int direction = 0;;) {  // a pass keeps its direction: slots of different sizes could go to and fro
        WrapContentItem &first = *FindItem(FirstRealIndex()), &last = *FindItem(first.RealIndex + SlotCount() - 1);
        const Span slots{Along(*first.Target) + Edges(first).begin, Along(*last.Target) + Edges(last).end};
        const float lead = view.Middle() - slots.Middle();  // positive: the view is ahead of the slots
        const int wanted = lead > Edges(first).Length() / 2 ? 1 : -lead > Edges(last).Length() / 2 ? -1 : 0;
        const bool atFirst = first.RealIndex == 0, atLast = last.RealIndex >= count - 1;
        atEnd = (atFirst && lead <= 0) || (atLast && lead >= 0);
        if (wanted == 0 || wanted == -direction || (wanted > 0 ? atLast : atFirst)) break;
        direction = wanted;
        if (wanted > 0) {
            first.RealIndex = last.RealIndex + 1;
            UpdateItem(first);
            PlaceAt(first, slots.end - Edges(first).begin);
        } else {
            last.RealIndex = first.RealIndex - 1;
            UpdateItem(last);
            PlaceAt(last, slots.begin - Edges(last).end);
        }
    }
    mScroll->restrictWithinPanel = atEnd;
    mScroll->InvalidateBounds();
}

void UIWrapContentDynamic::OnRestrictWithinBounds() {
    const auto shows = [&](int index) {
        const WrapContentItem* item = FindItem(index);
        return item && mPanel->Shows(item->worldCorners());
    };
    TweenAlpha* flash = shows(ItemCount() - 1) ? m_EndRestric.Get() : shows(0) ? m_StartRestric.Get() : nullptr;
    if (!flash) return;
    flash->Reset();
    flash->PlayForward();
}

void UIWrapContentDynamic::UpdateItem(WrapContentItem& item) {
    if (!onInitializeItem) return;
    item.Target->SetActive(item.RealIndex < ItemCount());
    UpdateItemFix(item);
}

void UIWrapContentDynamic::UpdateItemFix(WrapContentItem& item) {
    if (item.RealIndex < ItemCount()) onInitializeItem(item, static_cast<int>(&item - mListWrapChildren.data()));
}

RecyclingList::Span UIWrapContentDynamic::Edges(const WrapContentItem& item) const {
    const Rect r = item.LocalRect();
    return {Along({r.x, r.y + r.height, 0}), Along({r.x + r.width, r.y, 0})};
}

void UIWrapContentDynamic::PlaceAt(WrapContentItem& item, float along) {
    Transform& place = item.Target->place;
    place.SetLocalPosition(Way(along) + (mHorizontal ? Vec3{0, Offset, 0} : Vec3{place.LocalPosition().x, 0, 0}));
}

void UIWrapContentDynamic::PlaceAfter(WrapContentItem& item, const WrapContentItem& previous) {
    PlaceAt(item, Along(*previous.Target) + Edges(previous).end - Edges(item).begin);
}

// ---- queries

int UIWrapContentDynamic::FirstRealIndex() const {
    const auto first = std::min_element(mListWrapChildren.begin(), mListWrapChildren.end(),
                                        [](auto& a, auto& b) { return a.RealIndex < b.RealIndex; });
    return first == mListWrapChildren.end() ? 0 : first->RealIndex;
}

int UIWrapContentDynamic::LastRealIndex() const {
    int last = -1;
    for (const WrapContentItem& item : mListWrapChildren)
        if (item.Target->ActiveSelf()) last = std::max(last, item.RealIndex);
    return last;
}

bool UIWrapContentDynamic::IsResetChildPosition(int addOrRemoveIndex) const {
    return FirstRealIndex() <= addOrRemoveIndex && addOrRemoveIndex <= LastRealIndex();
}

WrapContentItem* UIWrapContentDynamic::FindItem(int realIndex) {
    for (WrapContentItem& item : mListWrapChildren)
        if (item.RealIndex == realIndex) return &item;
    return nullptr;
}

DESCRIBE(UIWrapContentDynamic)
