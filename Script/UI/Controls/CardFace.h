#pragma once
// The widgets of a player card in one of its two forms. Its marks (new, lock, the info side...) are templates beside
// the form's own and are made when first shown, so that a plain card stays cheap to make and to draw.
#include <map>

#include "Script/Game.h"
#include "engine/ui/Control.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

// From the bottom up. The names are those of the templates.
NAMED_ENUM(eCardMark, Empty = 0, LegendEffect, Info, Boost, Offer, InUseName, InUseCount, Resting, ShardChange, Ban,
           Lock, LevelUp, New)

class CardFace : public Control {
public:
    std::string marks;  // the path of the file that holds this form's marks
    Ref<SceneObject> m_front, m_levelDisc;
    Ref<Sprite> m_photo;
    Ref<Label> m_position, m_playerName, m_level;
    // Of the full form only.
    Ref<Sprite> m_tallPhoto;  // a legend breaks out of his frame
    Ref<Label> m_grade, m_count;
    Ref<ProgressBar> m_bar;
    FIELDS_AFTER(Control, marks, m_front, m_levelDisc, m_photo, m_position, m_playerName, m_level, m_tallPhoto, m_grade,
                 m_count, m_bar)

    SceneObject& Mark(eCardMark mark);              // made hidden
    SceneObject* Shown(eCardMark mark) const;       // none while it is hidden
    SceneObject* Show(eCardMark mark, bool shown);  // answers as Shown
    void HideMarks();

private:
    std::map<eCardMark, Ref<SceneObject>> m_made;
};
