#pragma once
// The screen that hides a change of scene: an awning drops over everything but the wait overlay and the popups, and
// lifts again. It takes all touches while it is down.
#include "Script/UI/Framework/BaseUI.h"
#include "engine/ui/Widget.h"

class FadeUI;

// Ten stripes that drop one after the other. Its alpha says how far: 0 is up, 1 is down.
class AwningStripes : public Widget {
public:
    FIELDS_AFTER(Widget)
    void Draw(Canvas& canvas, Rect r) override;

    bool lifts = false;  // the stripes leave in the order in which they came
};

class SceneAwning : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/SceneAwning", .UIType = eUIType::DoModal, .IsDontDestroy = true, .depthGroup = 1100};

    Routine<> Drop();  // ends when it is down
    void Lift();       // closes the screen when it is up

    void OnFrame() override;
    void Hide() override;

    Ref<FadeUI> fade;
    Ref<AwningStripes> stripes;
    FIELDS(fade, stripes)

private:
    bool m_isDown = false;  // or on its way there
};
