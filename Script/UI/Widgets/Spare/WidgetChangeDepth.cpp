#include "Script/UI/Widgets/Spare/WidgetChangeDepth.h"

#include "engine/ui/Widget.h"

void WidgetChangeDepth::Init(const SceneObject* target, bool reset) {
    if (std::exchange(isInit, true) && !reset) return;
    ListWidget.clear();
    ArrWidget.clear();
    UnderWidget = nullptr;
    for (Widget* widget : (target ? *target : Object()).AllDown<Widget>(true)) {
        if (widget == Object().Get<Widget>()) continue;
        ArrWidget.emplace_back(widget);
        const auto* group = widget->Object().GetUp<WidgetChangeDepth>();
        if (group && group != this && &group->Object() != &widget->Object()) continue;
        ListWidget.push_back({widget, widget->depth});
        if (!UnderWidget || widget->depth < UnderWidget->depth) UnderWidget = widget;
    }
}

int WidgetChangeDepth::StandardDepth() const {
    const auto* standard = Object().Get<Widget>();
    return standard ? standard->depth : 0;
}

void WidgetChangeDepth::AdjustDepth() {
    if (!Object().Get<Widget>() || !UnderWidget) return;
    const int shift = StandardDepth() - UnderWidget->depth;
    for (Widget* widget : ArrWidget)
        if (widget) widget->depth += shift;
}

void WidgetChangeDepth::SetDepth(int depth) {
    Init(nullptr, false);
    if (auto* standard = Object().Get<Widget>()) standard->depth = depth;
    AdjustDepth();
}

void WidgetChangeDepth::SetDepth() {
    Init(nullptr, true);
    AdjustDepth();
}

void WidgetChangeDepth::Adjust_StandardDepth() { PlaceAbove(StandardDepth()); }
void WidgetChangeDepth::ResetDepth() { PlaceAbove(0); }

void WidgetChangeDepth::PlaceAbove(int depth) {
    for (const WidgetInfo& info : ListWidget)
        if (info.Widget) info.Widget->depth = info.InitDepth + depth;
}

void WidgetChangeDepth::OnFrame() {
    if (std::exchange(setDepthNow, false)) SetDepth();
}

void WidgetChangeDepth::OnChildrenChanged() {
    if (!StandardType || !ChildCheck) return;
    if (Object().Children().empty()) {
        ResetDepth();
        ListWidget.clear();
        return;
    }
    if (ListWidget.empty()) Init(nullptr, true);
    Adjust_StandardDepth();
}

DESCRIBE(WidgetChangeDepth)
