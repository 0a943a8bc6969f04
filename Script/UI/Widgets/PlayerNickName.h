#pragma once
// A player's or a club's name with its marks: golden letters for holders of the pass, a badge for the world's best.
#include "engine/ui/Control.h"

namespace engine {
class Label;
}

class PlayerNickName : public engine::Control {
public:
    Ref<engine::Label> m_label, m_labelGold, m_labelRank;  // the second stands in place of the first
    Ref<SceneObject> m_goRank;                             // the badge
    Color m_colorMy, m_colorOther;                         // of the plain name
    FIELDS_AFTER(engine::Control, m_label, m_labelGold, m_labelRank, m_goRank, m_colorMy, m_colorOther)

    void Set(bool bGoldenPass, std::string_view strName, int iWorldRank, bool bMyTeam);
};
