#pragma once
// The form in which a player founds a club, and in which its leaders change its settings.
#include "Script/Records/Clubs.h"
#include "Script/UI/Club/AnsweringUI.h"
#include "engine/ui/Button.h"

class MenuButton;
namespace engine {
class InputField;
class Label;
class Sprite;
}  // namespace engine

class PopupClubCreateAndSet : public AnsweringUI<bool> {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_ClubCreateAndSet", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    NAMED_ENUM(eType, Create = 0, Setting)  // the template has a look for each

    Ref<Label> m_LabelTitle, m_LabelFixClubName, m_LabelLocation, m_LabelPublicType, m_LabelRequireTrophies,
        m_LabelCreatePrice;
    Ref<InputField> m_InputClubName, m_InputClubDescription;
    Ref<Sprite> m_SpriteLogo;
    Ref<Button> m_ButtonCreate, m_ButtonPlusRequireTrophy, m_ButtonMinusRequireTrophy;
    Ref<SceneObject> m_GoAlramLogo;
    FIELDS(m_LabelTitle, m_LabelFixClubName, m_LabelLocation, m_LabelPublicType, m_LabelRequireTrophies,
           m_LabelCreatePrice, m_InputClubName, m_InputClubDescription, m_SpriteLogo, m_ButtonCreate,
           m_ButtonPlusRequireTrophy, m_ButtonMinusRequireTrophy, m_GoAlramLogo)
    METHODS(OnClick_Create, OnClick_Save, OnClick_SearchBadage, OnClick_SearchLocation, OnClick_PublicType, OnClick_Elo,
            OnChange_Name, OnSubmit_Description)

    Answer<bool> Show(eType type);  // whether a club was founded or changed

    void OnClick_Create();
    void OnClick_Save();
    void OnClick_SearchBadage() { Start(PickLogo()); }
    void OnClick_SearchLocation() { Start(PickLocation()); }
    // `direction` is 1 for the right button and -1 for the left.
    void OnClick_PublicType(int direction);
    void OnClick_Elo(int direction);
    void OnChange_Name();
    void OnSubmit_Description();  // covers forbidden words

    void OnCreate() override;

private:
    void InitClanInfo(eType type);
    void ShowValues();
    Routine<> PickLogo();
    Routine<> PickLocation();
    void OnChangeEvent_PlusRequireTrophy(ButtonState state) { RestartRepeat(state, 1); }
    void OnChangeEvent_MinusRequireTrophy(ButtonState state) { RestartRepeat(state, -1); }
    void RestartRepeat(ButtonState state, int direction);
    Routine<> Repeat(int direction);
    bool CheckName(const std::string& name) const;

    eType m_Type = eType::Create;
    PacketData::pd_ClubInfo mClubInfo;
    RoutineHandle ChangeRequireTrophy;
};
