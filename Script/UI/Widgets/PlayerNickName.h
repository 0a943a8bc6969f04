#pragma once
// A player's or a club's name with its marks: golden letters for holders of the pass, a badge for the world's best.
#include "engine/ui/Widget.h"

namespace engine {
class Label;
}

class PlayerNickName : public engine::Control {
public:
    Ref<engine::Label> m_label, m_labelGold, m_labelRank;  // the second stands in place of the first
    Ref<SceneObject> m_goRank;                             // the badge: an object with a sprite
    Color m_colorMy, m_colorOther;                         // of the plain name
    FIELDS_AFTER(engine::Control, m_label, m_labelGold, m_labelRank, m_goRank, m_colorMy, m_colorOther)

    void Set(bool hasGoldenPass, std::string_view name, int worldRank, bool isMyTeam);  // the name as it was typed
    void Set_Me();
    // Any player, in spite of its name.
    void Set_Me(bool hasGoldenPass, std::string_view name, int prevRank, bool isMyTeam) {
        Set(hasGoldenPass, name, prevRank, isMyTeam);
    }

private:
    void Reposition();

    engine::Callback<> m_pOnReposition;

public:
    // Not called by the game itself.
    void SetPivot(engine::Pivot pivot);
    void Set_OnRepostion(engine::Callback<> after) { m_pOnReposition = std::move(after); }  // after each layout
};
