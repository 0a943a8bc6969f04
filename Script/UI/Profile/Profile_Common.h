#pragma once
// The profile of a user: the player's own with its settings, another user's, or a club member's with what the player
// may do to him.
//
//   const auto done = co_await KXUIManager::Instance()->OpenUI<Profile_Common>()->Set_User(*answer, accountIdx);
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Records/Enums.h"
#include "Script/UI/Framework/BaseUI.h"

class Button_More;
class ClubLogoUI;
class ClubName;
class ExtensionIcon;
class MenuButton;
class PlayerNickName;
class Profile_Common_BuffTooltip;
class PvPLeague_Stadium;
namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine
namespace Network {
enum class PacketErrorCode : int32_t;
struct PacketError;
}  // namespace Network
namespace PacketData {

struct pd_User;
struct pd_UserInfo;
}  // namespace PacketData
namespace Tcp::Session::Game {
struct OpponentInfoAck;
}

class Profile_Common : public BaseUI {
public:
    static constexpr UIInfoAttribute UIInfo{
        .Path = "UI/Prefab/Profile/NewProfile_Common", .UIType = eUIType::Modeless, .IsCheckBackKey = true};
    using OpponentInfoAck = Tcp::Session::Game::OpponentInfoAck;
    NAMED_ENUM(eType, Me = 0, ClubMember, User)
    NAMED_ENUM(eConfirm, None = 0, Kick, Promote, Demote, InviteClub)

    void Set_Me();
    // These answer, when the screen closes in whatever way, with what the player has done.
    Answer<eConfirm> Set_User(const OpponentInfoAck& user, int64_t accountIdx);
    Answer<eConfirm> Set_ClubMember(const OpponentInfoAck& user, const PacketData::pd_User& member);

    void RefreshAlram();
    void RefreshFrameAndIcon();
    void RefreshNickName();

    void OnClick_Buff();
    void OnClick_ProfilePic();
    void OnClick_ChangeName();
    void OnClick_Achievement();
    void OnClick_Facebook();
    void OnClick_Emoji();
    void OnClick_PlayerTag();
    void OnClick_Kick() { Act(Kick()); }
    void OnClick_Promote() { Act(ChangeRole(eConfirm::Promote)); }
    void OnClick_Demote() { Act(ChangeRole(eConfirm::Demote)); }
    void OnClick_InviteClub() { Act(Invite()); }

    void Focus(bool isNew) override;
    void OutFocus(bool isHide) override;

    Ref<PlayerNickName> m_PlayerNickName;
    Ref<ExtensionIcon> extensionIcon;
    Ref<Sprite> sprite_stadium;
    Ref<Label> label_tag, label_level, label_exp, label_season, label_highest, label_wins, label_cards, label_favorite,
        label_league, m_LabelClubPostion;
    Ref<ProgressBar> slider_exp;
    Ref<MenuButton> m_bonus, m_GoInviteButton;
    Ref<Profile_Common_BuffTooltip> m_tooltip;
    std::vector<Ref<SceneObject>> tfs_PlayerCard;
    Ref<SceneObject> go_UpperStadiumParnet, go_achievementAlram, go_IconFrameAlram, go_FacebooBTN, go_btnprofilepic;
    Ref<SceneObject> m_GoMyButtos, m_GoClubInfo, m_GoClubKick, m_GoClubPromote, m_GoClubDemote;
    Ref<Button_More> m_ButtonMore;
    Ref<ClubName> m_ClubName;
    Ref<ClubLogoUI> m_ClubLogo;
    FIELDS(m_PlayerNickName, extensionIcon, sprite_stadium, label_tag, label_level, label_exp, label_season,
           label_highest, label_wins, label_cards, label_favorite, label_league, m_LabelClubPostion, slider_exp,
           m_bonus, m_GoInviteButton, m_tooltip, tfs_PlayerCard, go_UpperStadiumParnet, go_achievementAlram,
           go_IconFrameAlram, go_FacebooBTN, go_btnprofilepic, m_GoMyButtos, m_GoClubInfo, m_GoClubKick,
           m_GoClubPromote, m_GoClubDemote, m_ButtonMore, m_ClubName, m_ClubLogo)
    METHODS(OnClick_Buff, OnClick_ProfilePic, OnClick_ChangeName, OnClick_Achievement, OnClick_Facebook, OnClick_Emoji,
            OnClick_PlayerTag, OnClick_Kick, OnClick_Promote, OnClick_Demote, OnClick_InviteClub)

private:
    using Cards = std::vector<ClientGameData::PlayersBaseInfo::Card>;

    Answer<eConfirm> SetOther(eType type, const OpponentInfoAck& user, int64_t accountIdx);
    void SetCommon(eType type, int64_t accountIdx, const Cards& cards);
    void ShowLineUp(const Cards& cards);
    void ShowStadium();
    void ShowLevel();
    void ShowClub();
    void ShowButtons();
    std::string Tag() const;
    const PacketData::pd_UserInfo& User() const;
    void OnAccountChanged();

    // Profile_Common_Club.cpp
    void Act(Routine<> action);
    Routine<> Kick();
    Routine<> ChangeRole(eConfirm direction);
    Routine<> Invite();
    bool Refuses(Network::PacketErrorCode code);  // any but 0 is told, and closes the screen
    void Finish(eConfirm done);
    void OnPacketError(const Network::PacketError& error);

    eType m_Type = eType::Me;
    int64_t mAccountIdx = 0;
    std::shared_ptr<OpponentInfoAck> mOpponentAck;  // the player's own data take this form too
    Answer<eConfirm> TaskConfirm;
    Ref<PvPLeague_Stadium> mGoUpperStadium;
    RoutineHandle m_action;
};
