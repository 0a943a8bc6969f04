#pragma once
// The form for searching clubs: by a tag, or by name, region, size and points. A search stores its filter in the club
// model, where it stays until a search with the default filter clears it.
#include "Script/Network/Messages/Clubs.h"
#include "Script/UI/Framework/BaseUI.h"

class ClubTrophy;
class MenuButton;
namespace engine {
class InputField;
class Label;
class Toggle;
}  // namespace engine

class PopupClubSearchOption : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Club/Popup_ClubSearchOption", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    static constexpr int MaxClubPoint = 4000, IncrementClubPoint = 100;
    static constexpr int MaxClubLeaguePoint = 3900, IncrementClubLeaguePoint = 100;
    using Found = std::optional<std::vector<std::shared_ptr<PacketData::pd_Club>>>;  // none: the filter was reset

    Ref<InputField> m_InputClubName;
    Ref<Label> m_LabelClubLocation, m_LabelMinMembers, m_LabelMaxMembers, m_LabelMinClubPoint,
        m_LabelMinClubLeaguePoint;
    Ref<Toggle> m_ToggleCanJoin;
    Ref<ClubTrophy> m_ClubTrophy;
    Ref<MenuButton> m_ResetButton;
    FIELDS(m_InputClubName, m_LabelClubLocation, m_LabelMinMembers, m_LabelMaxMembers, m_LabelMinClubPoint,
           m_LabelMinClubLeaguePoint, m_ToggleCanJoin, m_ClubTrophy, m_ResetButton)
    METHODS(OnChnage_InputClubName, OnClick_Location, OnClick_MinMember, OnClick_MaxMember, OnClick_MinClubPoint,
            OnClick_MinClubLeaguePoint, OnToggle_RequrieElo, OnClick_Confirm, OnClick_Reset)

    void Show(Callback<const Found&> onSearch);  // not called when the form is closed without a search

    void OnChnage_InputClubName();
    void OnClick_Location() { Start(PickLocation()); }
    // `direction` is 1 for the plus button and -1 for the minus button.
    void OnClick_MinMember(int direction);
    void OnClick_MaxMember(int direction);
    void OnClick_MinClubPoint(int direction);
    void OnClick_MinClubLeaguePoint(int direction);
    void OnToggle_RequrieElo();
    void OnClick_Confirm();
    void OnClick_Reset();

private:
    void OnUpdateSearchFilter();
    Routine<> PickLocation();
    void SearchByTag(int64_t uid);
    void OnClick_BackByList(const Found& found);  // hands the result to the opener, and closes

    Tcp::Session::Game::ClubSearchFilter mClubSearchFilter;
    Callback<const Found&> OnSearch;
};
