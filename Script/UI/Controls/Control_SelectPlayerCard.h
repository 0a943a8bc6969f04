#pragma once
// The frame that a chosen card gets, with its menu below it, or above where the screen ends.
#include "Script/UI/Controls/Control_Base.h"

class Control_PlayerCard;

class Control_SelectPlayerCard : public Control_Base {
public:
    static constexpr std::string_view PoolKey = "Control_SelectPlayerCard",
                                      Path = "UI/Prefab/Control/Control_SelectPlayerCard";
    NAMED_ENUM(eCondition, None = 0, Info = 1, Upgarde = 4, Replace = 8)  // a set of bits
    friend constexpr eCondition operator|(eCondition a, eCondition b) {
        return static_cast<eCondition>(static_cast<int32_t>(a) | static_cast<int32_t>(b));
    }

    Ref<SceneObject> m_menu, m_info, m_levelUp, m_replace;
    FIELDS_AFTER(Control_Base, m_menu, m_info, m_levelUp, m_replace)
    METHODS(OnClick_CardInfo, OnClick_Replace, OnClick_LevelUp)

    // For an owned card it adds Upgarde or Info itself.
    void OnSelect(Control_PlayerCard& card, eCondition condition, std::optional<int> depth = {});
    void OffSelect();
    void OnClick_CardInfo() { Run(OnAction_CardInfo); }
    void OnClick_Replace() { Run(OnAction_Replace); }
    void OnClick_LevelUp() { Run(OnAction_LevelUp); }

    void ReturnPool() override;

    Callback<Control_PlayerCard&> OnAction_CardInfo, OnAction_Replace, OnAction_LevelUp;

private:
    void PlaceMenu();
    void Run(Callback<Control_PlayerCard&> action) const;

    Ref<Control_PlayerCard> m_card;
};
