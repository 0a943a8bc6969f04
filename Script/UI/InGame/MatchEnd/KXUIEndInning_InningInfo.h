#pragma once
// Marks the side that bats next on the board between two halves.
#include "Script/Framework/MatchEnums.h"
#include "engine/ui/Control.h"

class KXUIEndInning_InningInfo : public engine::Control {
public:
    void SetInning(eInning half);

    Ref<SceneObject> m_pTop, m_pBottom;
    FIELDS_AFTER(engine::Control, m_pTop, m_pBottom)
};
