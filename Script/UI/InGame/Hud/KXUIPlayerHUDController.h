#pragma once
// The tag that follows a player on the field: his name in his grade's colour, and one stat.
#include "Script/Framework/Enums/Actors.h"
#include "Script/UI/InGame/Hud/KXUIFollowTarget.h"

class KXPlayerInfo;
namespace engine {
class Label;
}  // namespace engine

class KXUIPlayerHUDController : public KXUIFollowTarget {
public:
    void Set(const KXPlayerInfo& info, eStatType stat);
    static Color GetColorToAbility(float value);

    Ref<SceneObject> m_spritePlayerImage;  // the mark of an exhausted player
    Ref<Label> m_labelPlayerName, m_labelAbility;
    FIELDS_AFTER(KXUIFollowTarget, m_spritePlayerImage, m_labelPlayerName, m_labelAbility)
};
