#pragma once
// A sub-panel of the match's stat panel that slides open and shut. The user's choice is stored under its object's name.
#include "engine/ui/Control.h"

class InfoDrawer : public engine::Control {
public:
    FIELDS_AFTER(engine::Control)

    bool IsOpened() const { return m_chosen || held; }
    void Toggle();
    void OnEnable() override;
    void OnFrame() override;

    bool held = false;  // open for the time of a count-up

private:
    void Put() const;

    bool m_chosen = false;
    float m_open = 0;  // 0 to 1
};
