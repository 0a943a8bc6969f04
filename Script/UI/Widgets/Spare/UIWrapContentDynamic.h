#pragma once
// A long list made of a few children whose sizes differ. Each child has a touch box, which gives its size and may
// change when the child is filled.
#include "Script/UI/Widgets/RecyclingList.h"
#include "engine/ui/Panel.h"

namespace engine {
class TouchBox;
class TweenAlpha;
class Widget;
}  // namespace engine

struct WrapContentItem {
    explicit WrapContentItem(SceneObject& child);
    Rect LocalRect() const;  // of its touch box, in its own space
    Corners worldCorners() const;

    Ref<SceneObject> Target;
    int RealIndex = 0;  // of the item that it shows
    Ref<TouchBox> Collider;
    Ref<engine::Widget> Widget;
};

class UIWrapContentDynamic : public RecyclingList {
public:
    std::function<int()> OnGetItemCount;
    Callback<WrapContentItem&, int> onInitializeItem;  // the slot and its place among the slots
    int StartIndex = 0;                                // shown by the first slot at first
    Ref<TweenAlpha> m_StartRestric, m_EndRestric;      // played when the list is pulled back at that end
    float Offset = 0;                                  // local y of a horizontal list's slots
    int MoveIndex = 0;                                 // for MoveTargetPositions_Menu
    FIELDS_AFTER(RecyclingList, StartIndex, m_StartRestric, m_EndRestric, Offset, MoveIndex)
    METHODS(MoveTargetPositions_Menu)

    // While the list is hidden, these three wait until it is shown.
    void Refresh(bool resetChildPosition);    // after the data have changed
    void InitScroll();                        // back to the first item
    void MoveTargetPositions(int realIndex);  // scrolls until this item is the last in view
    void MoveTargetPositions_Menu();

    void Init();
    void SortBasedOnScrollMovement();
    void SortAlphabetically();
    void ResetChildPositions(int startIndex);
    void ChildRePositions(int startRealIndex);  // after an item was inserted there
    void UpdateItemFix(WrapContentItem& item);  // fills it anew without showing it

    int ItemCount() const { return OnGetItemCount ? std::max(OnGetItemCount(), 0) : 0; }
    int FirstRealIndex() const;
    int LastRealIndex() const;                              // of the shown slots; -1 when there is none
    bool IsResetChildPosition(int addOrRemoveIndex) const;  // whether a change there touches the slots
    WrapContentItem* FindItem(int realIndex);
    template<class T> T* FindItem(int realIndex) {
        const WrapContentItem* item = FindItem(realIndex);
        return item ? item->Target->Get<T>() : nullptr;
    }

    void OnStart() override { Init(); }
    void OnEnable() override;

private:
    enum class eRefresh { None = 0, Init, UpdateItem, ResetPosition };

    bool Collect();
    void OnMove(Panel& panel);
    void WrapContent();
    void OnRestrictWithinBounds();
    void UpdateItem(WrapContentItem& item);
    int SlotCount() const { return static_cast<int>(mListWrapChildren.size()); }
    Span Edges(const WrapContentItem& item) const;  // along the list, from the slot's own place
    void PlaceAt(WrapContentItem& item, float along);
    void PlaceAfter(WrapContentItem& item, const WrapContentItem& previous);

    std::vector<WrapContentItem> mListWrapChildren;
    bool mInit = false;
    eRefresh mRefreshType = eRefresh::None;
    int mMoveTargetIndex = -1;
};
