#pragma once
// Moves a group of widgets to the depth of the widget on its own object, the standard one, keeping their order.
#include "engine/ui/Control.h"

namespace engine {
class Widget;
}  // namespace engine

class WidgetChangeDepth : public Control {
public:
    bool StandardType = false, ChildCheck = true;  // both: children that come follow the standard depth at once
    bool setDepthNow = false;                      // collects and adjusts in the next frame
    FIELDS_AFTER(Control, StandardType, ChildCheck, setDepthNow)

    void Init(const SceneObject* target, bool reset);  // collects the widgets below it; none: below its own object
    void AdjustDepth();                                // the lowest of the group lands on the standard depth
    void SetDepth(int depth);                          // of the standard widget, then AdjustDepth
    void SetDepth();                                   // collects anew, then AdjustDepth
    void Adjust_StandardDepth();                       // each to its first depth plus the standard depth
    void ResetDepth();                                 // each back to its first depth
    int StandardDepth() const;

    void OnFrame() override;
    void OnChildrenChanged() override;

private:
    struct WidgetInfo {
        Ref<engine::Widget> Widget;
        int InitDepth;
    };
    void PlaceAbove(int depth);

    std::vector<WidgetInfo> ListWidget;  // without the members of nested groups
    std::vector<Ref<Widget>> ArrWidget;  // with them
    Ref<Widget> UnderWidget;             // the lowest of ListWidget
    bool isInit = false;
};
