#pragma once
// A row of a club's member list or of the search for players, or the row that offers to invite players. Its template
// has a look for each kind.
#include "Script/Records/Clubs.h"
#include "engine/ui/Screen.h"

class ExtensionIcon;
class PlayerNickName;
namespace engine {
class Label;
class Widget;
}  // namespace engine

class ClubMemberListItem : public ScreenPart {
public:
    enum class eType { None = 0, InviteClub, Invited, Memeber, Search, Requested };
    enum class eEvent { None = 0, Select, InviteClub, Leave, TipDonation, TipClubLeague };
    using Action = Callback<ClubMemberListItem&, eEvent>;

    Ref<PlayerNickName> m_NickName;
    Ref<ExtensionIcon> m_MemberPic;
    Ref<Widget> m_SpriteOnlineInfo;
    Ref<Label> m_LabelNote;  // a member's role, another player's level
    Ref<Label> m_MemberLabelDonateCount, m_MemberClubLeagueInfo, m_CommonLabelTrophy;
    Ref<SceneObject> m_ParentBubbleDonation, m_ParentBubbleClubLeague;
    Color m_ColorOnline, m_ColorOffline;
    FIELDS_AFTER(ScreenPart, m_NickName, m_MemberPic, m_SpriteOnlineInfo, m_LabelNote, m_MemberLabelDonateCount,
                 m_MemberClubLeagueInfo, m_CommonLabelTrophy, m_ParentBubbleDonation, m_ParentBubbleClubLeague,
                 m_ColorOnline, m_ColorOffline)
    METHODS(OnClick_Item, OnClick_Leave, OnClick_TipDonation, OnClick_TipClubLeague)

    void Set_InviteClub(Action onClick);
    void Set_Member(std::shared_ptr<PacketData::pd_ClubMember> member, Action onClick);
    void Set_Search(std::shared_ptr<PacketData::pd_AnyMember> user, Action onClick);
    template<class M> std::shared_ptr<M> GetUserInfo() const { return std::dynamic_pointer_cast<M>(m_UserInfo); }

    void OnClick_Item() { ActionOnClick(*this, m_Type == eType::InviteClub ? eEvent::InviteClub : eEvent::Select); }
    void OnClick_Leave() { ActionOnClick(*this, eEvent::Leave); }
    void OnClick_TipDonation() { ActionOnClick(*this, eEvent::TipDonation); }
    void OnClick_TipClubLeague() { ActionOnClick(*this, eEvent::TipClubLeague); }

private:
    void Init(eType type, std::string_view look, std::shared_ptr<PacketData::pd_User> user, Action onClick);
    void ShowUser(PacketData::eUserOnOffState state);

    eType m_Type = eType::None;
    std::shared_ptr<PacketData::pd_User> m_UserInfo;
    Action ActionOnClick;
};
