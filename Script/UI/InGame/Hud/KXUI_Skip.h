#pragma once
// Cuts short what only shows: entrances, calls, trots, changes of sides. It stands where nothing else ever lies.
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
