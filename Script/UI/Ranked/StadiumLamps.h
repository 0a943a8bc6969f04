#pragma once
// Strings of lamps that light up group after group, in time with the main music.
#include "engine/ui/Control.h"

class StadiumLamps : public engine::Control {
public:
    std::vector<Ref<engine::SceneObject>> groups;  // each with the looks Lit and Dim
    float stepSeconds = 0.5f;                      // fitted so that a tune holds a whole number of rounds
    FIELDS_AFTER(engine::Control, groups, stepSeconds)

    void OnFrame() override;

private:
    int Step() const;

    int m_shownStep = -1;
};
