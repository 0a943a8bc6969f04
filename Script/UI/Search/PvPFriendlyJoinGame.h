#pragma once
// Takes the number of a friend's room, typed or pasted, and joins that room.
#include "Script/UI/Framework/BaseUI.h"

class MenuButton;
namespace engine {
class InputField;
}

class PvPFriendlyJoinGame : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Pvp/PvpFriendly_JoinGame", .IsCheckBackKey = true};

    void OnInputChange() { OnCheckRoomNum(); }
    void OnClick_Paste();
    void OnClick_Join();
    void OnClick_Close() { Hide(); }

    void Focus(bool isNew) override;

    Ref<InputField> m_input;
    Ref<MenuButton> m_button;
    FIELDS(m_input, m_button)
    METHODS(OnInputChange, OnClick_Paste, OnClick_Join, OnClick_Close)

private:
    void OnCheckRoomNum();
    Routine<> Join();

    RoutineHandle m_joining;
};
