/*
 * The screen's state is one list of shared player records: a search replaces it, an invitation
 * takes one record out, and both draw it through ShowUsers.
 */
#pragma once
// Finds players without a club by name or tag, so that a member can invite them from their profiles.
#include "Script/UI/Club/ClubMemberListItem.h"
#include "Script/UI/Framework/BaseUI.h"

// The underlying type makes the enum usable by value here, without the header that lists its
// texts.
enum class eString : int32_t;
class KeyedList;
namespace engine {
class InputField;
}

class Club_Search : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{.Path = "UI/Prefab/Club/Club_Search", .IsCheckBackKey = true};

    Ref<InputField> m_InputSearch;
    Ref<KeyedList> m_Users;
    Ref<Label> m_LabelSearchCount, m_LabelNotFound;
    FIELDS(m_InputSearch, m_Users, m_LabelSearchCount, m_LabelNotFound)
    METHODS(OnClick_Search, OnClick_X)

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    void OnClick_Search();
    void OnClick_X();  // empties the input

private:
    using User = std::shared_ptr<PacketData::pd_AnyMember>;

    void SearchByTag(int64_t uid);
    // Replaces the list and rewinds it; ShowUsers just draws what the list holds now.
    void ShowResult(std::vector<User> users, eString whenNone);
    void ShowUsers(eString whenNone);
    void OnClickItem_SearchUser(ClubMemberListItem& row, ClubMemberListItem::eEvent event);
    Routine<> OfferInvitation(User user);
    void OnKick_Club(const std::string& clubName);

    // A running OfferInvitation shares its record, so replacing this list doesn't end it.
    std::vector<User> mListSearchedUser;
};
