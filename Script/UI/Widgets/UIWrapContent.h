#pragma once
// A long list made of a few children of one size. A child that leaves the view at one end moves to the other and
// is filled anew for the item that it now shows, its real index.
#include "Script/UI/Widgets/RecyclingList.h"

class UIWrapContent : public RecyclingList {
public:
    struct Range {
        int x = INT32_MAX, y = INT32_MIN;  // lowest and highest
    };

    int itemSize = 100;
    bool cullContent = true;                            // hides children more than one item outside the view
    int minIndex = 0, maxIndex = 0;                     // both included; equal: no limit
    bool hideInactive = false;                          // inactive children are not collected
    Callback<SceneObject*, int, int> onInitializeItem;  // the child, its place among the children, its real index
    Callback<bool> onRestrictWithinPanel;               // scrolling has met an end; true: a vertical list's first item
    Range RangeVisibleRealIndex;                        // as SetVisibleRealIndex found it
    FIELDS_AFTER(RecyclingList, itemSize, cullContent, minIndex, maxIndex, hideInactive)

    void SortBasedOnScrollMovement(int realIndex);  // collects the children; the first shows this item
    void ResetChildPositions(int realIndex);
    void WrapContent(bool isRestrictWithinPanel);
    void SetVisibleRealIndex();

    int GetRealIndex(const SceneObject& item, bool isCheckChild) const;  // checked: -1 for a stranger
    SceneObject* GetItem(int realIndex) const;
    bool FirstTime() const { return mFirstTime; }
    int childCount() const { return static_cast<int>(mChildren.size()); }

    void OnStart() override;

protected:
    virtual float Offset() const { return 0; }  // of item 0, on the list's own axis
    float PlaceOf(int realIndex) const;
    void UpdateItem(SceneObject& item, int childIndex);

    std::vector<Ref<SceneObject>> mChildren;

private:
    bool Collect();
    void OnMove(Panel& panel);
    int IndexAt(float along) const;
    bool InRange(int realIndex) const { return minIndex <= realIndex && realIndex <= maxIndex; }
    bool Shows(const SceneObject& item) const;

public:
    // Not called by the game itself.
    void SortAlphabetically();
    bool IsVisible(int realIndex) const;
    int GetDirection(int realIndex) const;  // -1: it lies before the children's middle, 1: behind it
};
