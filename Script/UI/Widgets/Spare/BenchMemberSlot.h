#pragma once
// The position label of a bench slot (template UI/Cards/BenchMemberSlot). A tap is raised as OnClickBenchMember.
#include "Script/Framework/EventManager.h"
#include "engine/ui/Screen.h"

namespace engine {
class Label;
}

struct OnClickBenchMember : GameEvent {
    eGroupPosition groupPos{};
};

class BenchMemberSlot : public ScreenPart {
public:
    Ref<SceneObject> m_Select;
    Ref<Label> m_label_position;
    FIELDS_AFTER(ScreenPart, m_Select, m_label_position)
    METHODS(OnClick_ChangeMemberSlot)

    void Set(eGroupPosition position);  // unselected, and it takes no touches
    void SetSelect(bool selected) { m_Select->SetActive(selected); }
    void OnClick_ChangeMemberSlot();

private:
    eGroupPosition m_GroupPosition = eGroupPosition::None;
};
