#pragma once
// Dims its whole rectangle but for a hole around one thing, for tutorials. The hole follows the thing as it moves.
// The four objects of `blockers`, if the template has them, take the touches beside the hole, and
// `inside` those in it.
#include "engine/ui/Widget.h"

class Spotlight : public engine::Widget {
public:
    float margin = 10, corner = 24;  // of the hole, in units
    std::vector<Ref<engine::Widget>> blockers;
    Ref<engine::Widget> inside;
    FIELDS_AFTER(engine::Widget, margin, corner, blockers, inside)

    void PointAt(const SceneObject* target);   // the widgets on and below it; none: no hole
    void PointAt(engine::Rect onScreen);       // in its own units, from its upper left corner
    std::optional<engine::Rect> Hole() const;  // in its own space, from the lower left

    void OnLate() override;
    void Draw(engine::Canvas& canvas, engine::Rect r) override;

private:
    Ref<const SceneObject> m_target;
    std::optional<engine::Rect> m_place;
};
