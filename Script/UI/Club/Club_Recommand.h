#pragma once
// The club screen of a player without a club: recommended clubs, the result of a search, or the clubs that have invited
// him. The picked club's ClubInfo takes the place of the left panel. It gives way to the home when he joins a club.
#include "Script/UI/Club/ClubInfo.h"
#include "Script/UI/Club/ClubListItemInvited.h"

class ClubListItem;
class KeyedList;

class Club_Recommand : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Club/Club_Recommand", .IsCheckBackKey = true};
    NAMED_ENUM(eType, None = 0, Recommand, Invited, Search)  // the template has a look for each
    using Clubs = std::vector<ClubInfo::Club>;

    Ref<KeyedList> m_GridRecommand, m_GridInvited;
    Ref<SceneObject> m_GoLeft, m_ButtonClubCreate, m_ButtonClubCreateCoolTime, m_GoSearchOn;
    Ref<Label> m_LabelClubCreateCoolTime;
    FIELDS(m_GridRecommand, m_GridInvited, m_GoLeft, m_ButtonClubCreate, m_ButtonClubCreateCoolTime, m_GoSearchOn,
           m_LabelClubCreateCoolTime)
    METHODS(OnClick_Recommand, OnClick_SerachClub, OnClick_RecommandRefresh, OnClick_CreateClub,
            OnClick_BlockCreateClub)

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    void OnClick_Recommand() { ChangeType(eType::Recommand); }
    void OnClick_SerachClub();
    void OnClick_RecommandRefresh();
    void OnClick_CreateClub();
    void OnClick_BlockCreateClub();

private:
    void ChangeType(eType type);  // also to the one shown, which then begins anew
    Clubs* ShownClubs();          // none while the recommended clubs are not loaded
    void InitClub();
    void InitInvited();
    Routine<> CountDownToCreation();

    void SelectClub(ClubInfo::Club club);  // none also closes ClubInfo
    void OnClickItem_Club(ClubListItem& row);
    void OnClickItem_Invited(ClubListItemInvited& row, ClubListItemInvited::eEvent event);
    Routine<> OnActionEvent_ClubInfo(ClubInfo::Club club, Answer<ClubInfo::eEvent> outcome);
    void OnSearch(const std::optional<Clubs>& found);

    void OnJoin_Club();
    void OnChange_Invited(int64_t clubIdx);
    void OnRefresh_ClubRecommanded() { ChangeType(eType::Recommand); }
    void OnChange_ClubSearchFilter();

    eType m_Type = eType::None;
    Clubs ListSearchClub;
    ClubInfo::Club mSelectedClub;
};
