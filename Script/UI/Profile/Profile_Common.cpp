#include "Script/UI/Profile/Profile_Common.h"

#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/WorldClass.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Tables/LeagueTables.h"
#include "Script/Data/Tables/PlayerCardTable.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/GameEvents.h"
#include "Script/Match/Engine/KXGamePlayData.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Platform/Login/SNSLoginManager.h"
#include "Script/Records/Clubs.h"
#include "Script/Records/Common.h"
#include "Script/Session/ServerInfo.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Controls/ClubMarks.h"
#include "Script/UI/Controls/Control_PlayerCard.h"
#include "Script/UI/Emoji/SetEmoji.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Framework/ScreenSample.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Kit/Ratio.h"
#include "Script/UI/Lobby/PvPLeague_Stadium.h"
#include "Script/UI/Options/Button_More.h"
#include "Script/UI/Options/OptionManager.h"
#include "Script/UI/Profile/ExtensionIcon.h"
#include "Script/UI/Profile/PicBase.h"
#include "Script/UI/Profile/Profile_ChangeName.h"
#include "Script/UI/Profile/Profile_Common_BuffTooltip.h"
#include "Script/UI/Profile/Profile_SetInfoPhoto.h"
#include "Script/UI/Quests/AchievementUI.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/PlayerNickName.h"
#include "engine/ui/Clipboard.h"
#include "engine/ui/ProgressBar.h"

using namespace ClientGameData;
using ClubUI::MyRole;
using PacketData::pd_Common;

namespace {

bool IsInClub() { return Model<ClubGroup>().IsJoin(); }

// The player's own profile as the server would send it, but without his cards and his world rank.
Profile_Common::OpponentInfoAck OwnProfile() {
    const auto& account = GameDataManager::StoredAnswer();
    const auto* cards = GameDataManager::GetData<PlayersBaseInfo>();
    const auto favorite = cards->GetPlayerDataBySeq(account.favorite_player_seq);
    Profile_Common::OpponentInfoAck own;
    own.user_info = account.user_info;
    own.match_info = account.match_info;
    own.lineup = Single::GameInfo()->GetSelectLineUp();
    own.total_player_count = static_cast<int32_t>(cards->mList.size());
    own.favorite_player_idn =
        favorite ? favorite->m_pd_PlayerData->player_idn : static_cast<int32_t>(account.favorite_player_seq);
    if (IsInClub()) own.club_info = Model<ClubGroup>().m_ClubInfo;
    own.role = MyRole();
    own.is_goldenpass = Model<SeasonInfo>().IsGoldenPass();
    own.facebook_platform_id = ExtensionIcon::MySocialID();
    return own;
}

std::string NameOfCard(int cardID) {
    const auto* row = TableOf<PlayerCardTable>().Get_PlayerCardDic_byKFS().Find(cardID);
    if (row) return KFSLocalization::GetPlayerName(row->PlayerName);
    return cardID == 0 ? "-" : std::to_string(cardID);
}

}  // namespace

void Profile_Common::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    if (auto* server = ServerInfo::ServerGame()) server->OnPacketError.Add(Call<&Profile_Common::OnPacketError>(this));
    EventManager::Instance().AddHandler<OnAccountNoticesChanged>(
        {this, "OnAccountChanged", [this](const OnAccountNoticesChanged&) { OnAccountChanged(); }});
}

void Profile_Common::OutFocus(bool isHide) {
    BaseUI::OutFocus(isHide);
    if (auto* server = ServerInfo::ServerGame()) server->OnPacketError.RemoveOwner(this);
    m_tooltip->OnClick_Close();
    for (Control_PlayerCard* card : Object().AllDown<Control_PlayerCard>(true)) card->ReturnPool();
    TaskConfirm.Set(eConfirm::None);
}

// ---- whom it shows

void Profile_Common::Set_Me() {
    mOpponentAck = std::make_shared<OpponentInfoAck>(OwnProfile());
    SetCommon(eType::Me, ServerInfo::Instance()->AccountIdx, Model<PlayersBaseInfo>().mList);
    RefreshAlram();
}

Answer<Profile_Common::eConfirm> Profile_Common::Set_User(const OpponentInfoAck& user, int64_t accountIdx) {
    return SetOther(eType::User, user, accountIdx);
}

Answer<Profile_Common::eConfirm> Profile_Common::Set_ClubMember(const OpponentInfoAck& user,
                                                                const PacketData::pd_User& member) {
    const Answer<eConfirm> done = SetOther(eType::ClubMember, user, member.account_idx);
    extensionIcon->SetThumbIDN(user.user_info->UseThumbIDN, member.facebook_platform_id, member.is_moderate_image);
    return done;
}

Answer<Profile_Common::eConfirm> Profile_Common::SetOther(eType type, const OpponentInfoAck& user, int64_t accountIdx) {
    mOpponentAck = std::make_shared<OpponentInfoAck>(user);
    Cards cards;
    for (const auto& player : user.players) {
        cards.push_back(std::make_shared<ClientGameData::PlayerInfo>());
        cards.back()->SetUserPlayer(player->Data, user.user_info->UserLevel);
        cards.back()->SetBoostLevel(user.user_player_max_level);
    }
    SetCommon(type, accountIdx, cards);
    return TaskConfirm;
}

// The options, which open over the profile, may link the account and take its name and picture from there.
void Profile_Common::OnAccountChanged() {
    if (IsOpen() && mOpponentAck && m_Type == eType::Me) Set_Me();
}

// ---- filling

void Profile_Common::SetCommon(eType type, int64_t accountIdx, const Cards& cards) {
    std::exchange(TaskConfirm, {}).Set(eConfirm::None);
    m_action.Stop();
    m_Type = type;
    mAccountIdx = accountIdx;
    const PacketData::pd_MatchInfo& match = *mOpponentAck->match_info;
    RefreshNickName();
    RefreshFrameAndIcon();
    Write(label_tag, Format("[u]{0}[-]", Tag()));
    Write(label_favorite, NameOfCard(mOpponentAck->favorite_player_idn));
    Write(label_cards, mOpponentAck->total_player_count);
    Write(label_season, Format("{0:n0}", match.elo_point));
    Write(label_highest, Format("{0:n0}", match.highest_elo_point));
    Write(label_wins, Format("{0:n0}", mOpponentAck->user_info->TotalWinCount));
    Write(label_league,
          Extensions::Format(eString::Common_League, TableOf<LeagueInfoTable>().Get_LeagueTier(match.elo_point)));
    ShowLineUp(cards);
    ShowStadium();
    ShowLevel();
    ShowClub();
    ShowButtons();
}

std::string Profile_Common::Tag() const { return Format("#{0}", pd_Common::GetTag(mAccountIdx)); }

void Profile_Common::RefreshNickName() {
    const int64_t rank = m_Type == eType::Me ? Model<WorldClass>().PrevSeasonMyRank : mOpponentAck->PrevRank();
    m_PlayerNickName->Set(mOpponentAck->is_goldenpass, User().NickName, static_cast<int>(rank), true);
}

void Profile_Common::RefreshFrameAndIcon() {
    extensionIcon->Set(User().UseThumbIDN, User().UseFrameIDN, mOpponentAck->facebook_platform_id,
                       User().IsModerateImage);
}

// The session may replace the player's own record.
const PacketData::pd_UserInfo& Profile_Common::User() const {
    return m_Type == eType::Me ? *GameDataManager::StoredAnswer().user_info : *mOpponentAck->user_info;
}

void Profile_Common::RefreshAlram() {
    go_achievementAlram->SetActive(GameDataManager::StoredAnswer().is_achievement_notify);
    go_IconFrameAlram->SetActive(PlayerPrefsInfo::HasKeyByAccount(PicBase::NewMarksKey));
    EventManager::Instance().TriggerEvent(OnProfileAlarm());
}

void Profile_Common::ShowLineUp(const Cards& cards) {
    constexpr int CardWidth = 120;
    std::vector<int64_t> order =
        mOpponentAck->lineup ? mOpponentAck->lineup->hitter_player_seqs : std::vector<int64_t>{};
    order.resize(tfs_PlayerCard.size());
    for (size_t i = 0; i < order.size(); ++i) {
        auto* widget = tfs_PlayerCard[i]->GetDown<Control_PlayerCard>(true);
        if (!widget) widget = Control_Base::Get<Control_PlayerCard>(tfs_PlayerCard[i]);
        const auto batter =
            std::ranges::find(cards, order[i], [](const auto& card) { return card->m_pd_PlayerData->player_seq; });
        widget->SetWidth(CardWidth);
        widget->Set_Normal(batter != cards.end() ? *batter : nullptr);
    }
}

void Profile_Common::ShowStadium() {
    constexpr float WorldLeagueScale = 0.95f;
    const StaticData::sd_LeagueInfo& league =
        *TableOf<LeagueInfoTable>().Get_League(mOpponentAck->match_info->elo_point);
    go_UpperStadiumParnet->SetActive(league.IsUpperLeague());
    sprite_stadium->Object().SetActive(!league.IsUpperLeague());
    if (!league.IsUpperLeague()) {
        sprite_stadium->sprite = league.SpriteName();
    } else if (!mGoUpperStadium || mGoUpperStadium->Object().name != league.ResourceName()) {
        if (mGoUpperStadium) Destroy(&mGoUpperStadium->Object());
        mGoUpperStadium = &PvPLeague_Stadium::Make(league, *go_UpperStadiumParnet);
        if (league.IsWorldLeague()) mGoUpperStadium->SetScale(WorldLeagueScale, WorldLeagueScale, WorldLeagueScale);
    }
}

void Profile_Common::ShowLevel() {
    auto& levels = TableOf<UserLevelTable>();
    const auto& next = *levels.Get_UserLevelInfo(User().UserLevel + 1);
    const bool isHighest = next.PlayerLv <= User().UserLevel;
    const std::string needed = isHighest ? Extensions::Get(eString::Common_Count_Max) : Format("{0:n0}", next.NeedExp);
    Write(label_level, User().UserLevel);
    Write(label_exp, Format("{0:n0}/{1}", User().UserExp, needed));
    slider_exp->SetValue(isHighest ? 1 : Ratio(User().UserExp, next.NeedExp));
    m_bonus->SetCaption(Format("+{0}", Profile_Common_BuffTooltip::Total(*levels.Get_UserLevelInfo(User().UserLevel))));
}

void Profile_Common::ShowClub() {
    const auto& club = mOpponentAck->club_info;
    m_GoClubInfo->SetActive(club != nullptr);
    m_ButtonMore->m_ReportInfo = {
        mAccountIdx, User().NickName, Tag(), club ? club->name : "", club ? std::to_string(club->club_idx) : "", ""};
    if (!club) return;
    const int trophies = Extensions::Get_DisplayClubLeagueTrophy(*club, GameDataManager::GetData<ClubLeague>());
    const StaticData::sd_ClubLeague& league = ClubUI::LeagueOf(trophies);
    m_ClubName->Set(club->name, league.League);
    m_ClubLogo->Set(club->logo, league.League, league.Tire);
    Write(m_LabelClubPostion, KFSLocalization::GetClubRoleName(mOpponentAck->role));
}

void Profile_Common::ShowButtons() {
    const bool isMe = m_Type == eType::Me, isMember = m_Type == eType::ClubMember;
    m_GoMyButtos->SetActive(isMe);
    go_btnprofilepic->SetActive(isMe);
    go_FacebooBTN->SetActive(isMe && !SNSLoginManager::Instance()->IsLoginFacebook() && !User().SocialActive);
    m_ButtonMore->Object().SetActive(!isMe);
    m_GoClubKick->SetActive(isMember && pd_Common::GetClubAuthority_Kick(MyRole(), mOpponentAck->role));
    m_GoClubPromote->SetActive(isMember && pd_Common::GetClubAuthority_Promote(MyRole(), mOpponentAck->role));
    m_GoClubDemote->SetActive(isMember && pd_Common::GetClubAuthority_Demote(MyRole(), mOpponentAck->role));
    m_GoInviteButton->Object().SetActive(m_Type == eType::User && !mOpponentAck->club_info && IsInClub());
    m_GoInviteButton->SetEnabled(!User().RefuseInvitation);
}

// ---- buttons

void Profile_Common::OnClick_Buff() { m_tooltip->Set(*TableOf<UserLevelTable>().Get_UserLevelInfo(User().UserLevel)); }
void Profile_Common::OnClick_ChangeName() { KXUIManager::Instance()->OpenUI<Profile_ChangeName>(); }
void Profile_Common::OnClick_Facebook() { KXUIManager::Instance()->OpenUI<OptionManager>(); }
void Profile_Common::OnClick_Emoji() { KXUIManager::Instance()->OpenUI<SetEmoji>()->Set(); }

void Profile_Common::OnClick_ProfilePic() {
    if (m_Type == eType::Me) KXUIManager::Instance()->OpenUI<Profile_SetInfoPhoto>()->Show();
}

void Profile_Common::OnClick_Achievement() { AchievementUI::Open(); }

void Profile_Common::OnClick_PlayerTag() {
    TheClipboard().SetText(Tag());
    PopupManager::Instance()->Open_Popup_Toast(Extensions::Get(eString::Club_SelectList_Info_Tag_Msg));
}

DESCRIBE(Profile_Common)
SCREEN(Profile_Common, [](Profile_Common& profile) { profile.Set_Me(); })
