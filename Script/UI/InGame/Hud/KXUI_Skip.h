#pragma once
// The Skip button, shown while a scene without play can be cut short: an entrance, a call, a home-run trot, a change of
// sides. No other control shares its place on the screen.
#include "Script/UI/InGame/IngameUI.h"

namespace engine {
class Button;
}

class KXUI_Skip : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Ingame/Panels/Panel - Skip",
                                            .UIType = eUIType::Modeless};
    bool IsWanted() const override;
    void OnUIEventSkip();

    Ref<Button> m_pSkip;
    FIELDS(m_pSkip)
    METHODS(OnUIEventSkip)
};
