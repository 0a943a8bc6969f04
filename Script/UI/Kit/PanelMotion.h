#pragma once
// The way in and out of a sheet or popup: the panel on its object fades while `sheet` grows into its place. The way
// out is only drawn: the screen is closed at once and takes no more touches.
#include "engine/ui/Control.h"

class PanelMotion : public engine::Control {
public:
    struct Pose {
        float scale = 1, alpha = 1;
    };
    static Pose Opening(float part);  // 0 to 1 of the time "PanelIn"
    static Pose Closing(float part);  // of "PanelOut"

    Ref<SceneObject> sheet;
    FIELDS_AFTER(engine::Control, sheet)

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    static Routine<> Leave(Ref<PanelMotion> motion);
    void Show(Pose pose) const;

    float m_opened = 0;  // 0 to 1
};
