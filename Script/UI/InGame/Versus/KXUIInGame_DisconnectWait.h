#pragma once
// Counts down the time that the absent opponent of a ranked match has left, and then lets the player take the win.
#include "Script/UI/InGame/IngameUI.h"

class MenuButton;
namespace engine {
class Label;
}

class KXUIInGame_DisconnectWait : public IngameUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/InGame/Panels/Panel - DisconnectWait",
                                            .UIType = eUIType::Modeless,
                                            .depthGroup = PopupGroup};
    void OnButtonClick() { Port().ClaimWin(); }

    bool IsWanted() const override;
    void Present(bool shown) override;
    void OpenSample() override;

    Ref<Label> m_description;
    Ref<MenuButton> claim;
    FIELDS(m_description, claim)
    METHODS(OnButtonClick)
};
