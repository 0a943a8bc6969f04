#pragma once
// A small chest in the row that shows which chests of a reward sequence are still to come.
#include "Script/UI/Controls/Control_Base.h"

class KeyMotion;
namespace engine {
class Sprite;
}

class Reward_Box_Navi : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Reward_Box_Navi", Path = "UI/Prefab/Reward_Boxes/Reward_Box_Navi";
    static constexpr float BetweenDistance = 94;

    Ref<KeyMotion> m_Animator;
    Ref<Sprite> m_SpriteBox;
    Ref<SceneObject> m_LabelNext;
    FIELDS_AFTER(Control_Base, m_Animator, m_SpriteBox, m_LabelNext)

    void Set(eChestType type, int index);  // the first stands at its parent's origin
    void Set_Next(bool active) { m_LabelNext->SetActive(active); }
    void Box_ComeIn();         // leaves the row
    Routine<> Box_WaitMove();  // moves up by one place
};
