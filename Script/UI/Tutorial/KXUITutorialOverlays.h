#pragma once
// The panel that holds the tutorial's masks and cartoons, and shows the one that the coach asks for.
#include "Script/UI/InGame/IngameUI.h"

class KXUITutorial2DAnimationManager;
class KXUITutorialMaskManager;
struct OnTutorialOverlayEvent;

class KXUITutorialOverlays : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/InGame/Panels/Panel - TutorialOverlays", .UIType = eUIType::Modeless, .depthGroup = 2};
    void OnCreate() override;
    void OpenSample() override;

    Ref<KXUITutorialMaskManager> masks;
    Ref<KXUITutorial2DAnimationManager> cartoons;
    FIELDS(masks, cartoons)

private:
    void Show(const OnTutorialOverlayEvent& lesson);
};
