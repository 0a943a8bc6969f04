#pragma once
// One stat of the match's stat panel. It shows an arrow, or counts up, when a skill has raised it.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}  // namespace engine

class StatCell : public engine::Control {
public:
    Ref<Label> title, value;
    Ref<SceneObject> arrow;
    FIELDS_AFTER(engine::Control, title, value, arrow)

    void Set(std::string_view name, int stat, bool coloured = true);
    void SetValue(int stat);
    void ShowArrow();
    void CountUp(int rise);  // to its present value
    void Finish();
    bool IsCounting() const { return m_rise != 0; }

    void OnFrame() override;

private:
    void Put() const;

    int m_stat = 0, m_rise = 0;
    bool m_coloured = true;
    float m_counted = 0, m_arrowLeft = 0;  // seconds
};
