#pragma once
// Writes the name of the home side's park.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}  // namespace engine

class KXUIStadiumInfomationManager : public engine::Control {
public:
    Ref<Label> m_labelStadium;
    FIELDS_AFTER(engine::Control, m_labelStadium)

    void OnEnable() override;
};
