#pragma once
// A recycling list whose range can grow, that scrolls to an item, and whose children can be exchanged.
#include "Script/UI/Widgets/UIWrapContent.h"

class UIFlatList : public UIWrapContent {
public:
    FIELDS_AFTER(UIWrapContent)

    // Brings the item to the middle of the view, as far as the list's ends allow: at once with strength 0, else by a
    // spring (4 is usual). Before the first layout the request waits for it.
    void ScrollTarget(int index, float strength, Callback<> onFinish = {});

    void OnStart() override;

private:
    struct Move {
        int index;
        float strength;
        Callback<> onFinish;
    };
    std::optional<Move> m_waitingMove;

public:
    // Not called by the game itself.
    void Expand_Low(int expandCount) { minIndex -= expandCount; }
    void Expand_High(int expandCount) { maxIndex += expandCount; }
    void RepalceChild(SceneObject& oldItem, SceneObject& newItem);
};
