#pragma once
// The popup in which the player types a new nickname. The first change is free, each later one costs gems.
#include "Script/UI/Framework/BaseUI.h"

enum class eString : int32_t;
class MenuButton;
namespace engine {
class InputField;
class Label;
}  // namespace engine

class Profile_ChangeName : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Profile/Set_Name", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    static eString Objection(std::string_view name, std::string_view present);  // None: the name will do

    void OnClick_OK();
    void OnClick_OK_UseGem();
    void OnClick_Back() { Hide(); }

    void Focus(bool isNew) override;

    Ref<InputField> m_Input;
    Ref<Label> m_text;
    Ref<MenuButton> m_free, m_paid;
    FIELDS(m_Input, m_text, m_free, m_paid)
    METHODS(OnClick_OK, OnClick_OK_UseGem, OnClick_Back)

private:
    bool CheckNickName() const;  // tells the objection
    void Send_NickName();
};
