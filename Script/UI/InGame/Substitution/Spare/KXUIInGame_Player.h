#pragma once
// One place of the line-up on the timed substitution screen.
#include "Script/UI/InGame/Substitution/Spare/SubstitutionPlan.h"
#include "engine/ui/Screen.h"

class KXPlayerInfo;
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class KXUIInGame_Player : public ScreenPart {
public:
    void SetPlayer(const KXPlayerInfo& player, std::string_view place, SubstitutionPlan::Need need, Callback<> onClick);
    void SetSelect(bool selected) { m_goSelect->SetActive(selected); }
    void Click_Player();

    Ref<Sprite> m_spritePlayer;
    Ref<Label> position;
    Ref<SceneObject> m_goSelect, m_goRequire, m_goDisable;
    FIELDS_AFTER(ScreenPart, m_spritePlayer, position, m_goSelect, m_goRequire, m_goDisable)
    METHODS(Click_Player)

private:
    Callback<> m_actionClick;
};
