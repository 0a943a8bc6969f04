#include "server/Accounts/Profile.h"

#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Data/Texts/KXUtil_Names.h"
#include "Script/Network/Messages/Cards.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Records/GameConfig.h"
#include "server/Economy/Seasons.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"
#include "server/World/ComputerAccounts.h"

namespace Server {
namespace {

constexpr int UnfitNickname = 1;
constexpr size_t EmojiSlots = 4;

UserNicknameChangeAck Handle(Call& call, const UserNicknameChange& request) {
    pd_UserInfo& user = call.account.user;
    UserNicknameChangeAck ack;
    if (request.change_nickname == user.NickName || !IsFitNickname(request.change_nickname)) {
        ack.error_code = UnfitNickname;
    } else {
        if (user.bSetNickname && !request.cash_change) throw Stale();
        if (user.bSetNickname) call.Pay(eGoodsType::GEM, GameConfig::NicknameChangeCost());
        user.NickName = request.change_nickname;
        user.bSetNickname = true;
    }
    ack.result_goods = call.account.GoodsTotals();
    return ack;
}

int32_t Owned(const Call& call, pe_ItemType type, int32_t idn) {
    if (!call.account.Owns(type, idn)) throw Bad(Format("The account owns no {0} {1}", type, idn));
    return idn;
}

UserIconChangeAck Handle(Call& call, const UserIconChange& request) {
    call.account.user.UseThumbIDN = Owned(call, pe_ItemType::Icon, request.icon_idn);
    return {};
}

UserFrameChangeAck Handle(Call& call, const UserFrameChange& request) {
    call.account.user.UseFrameIDN = Owned(call, pe_ItemType::Frame, request.frame_idn);
    return {};
}

UserUniformChangeAck Handle(Call& call, const UserUniformChange& request) {
    call.account.user.UseUniformIDN = Owned(call, pe_ItemType::Uniform, request.uniform_idn);
    return {};
}

EmojiSetAck Handle(Call& call, const EmojiSet& request) {
    std::vector<int32_t>& equipped = call.account.emojis.equip_emoji;
    equipped.clear();
    for (int32_t idn : request.equip_emoji.value_or(std::vector<int32_t>())) {
        if (equipped.size() == EmojiSlots || Contains(equipped, idn)) throw Bad("Up to four different emojis fit");
        equipped.push_back(Owned(call, pe_ItemType::Emoji, idn));
    }
    return {};
}

bool IsSoldInProfile(pe_ItemType type, int32_t idn) {
    if (type == pe_ItemType::Uniform) {
        const auto* uniform = FindRow(Table<UniformTable>().m_Data, &StaticData::sd_UniformInfo::UniformIDN, idn);
        return uniform && uniform->UniformActivate && uniform->ShopAppearance;
    }
    const auto* row = Table<ProfileTable>().Get_ProfileData(idn);
    return row && row->ProfileType == type && row->ProfileRoute == "Shop";
}

UserAppearanceUnlockAck Handle(Call& call, const UserAppearanceUnlock& request) {
    const auto price = PriceOfLook(request.appearance_type, request.appearance_idn);
    if (!price || price->goods_value <= 0 || !IsSoldInProfile(request.appearance_type, request.appearance_idn))
        throw Bad("That is not for sale");
    if (call.account.Owns(request.appearance_type, request.appearance_idn)) throw Stale();
    call.Pay(price->goods_idn, price->goods_value);
    UserAppearanceUnlockAck ack;
    ack.res_goods = call.GrantMerged({{request.appearance_type, request.appearance_idn}})->result_goods;
    return ack;
}

OpponentInfoAck Handle(Exchange& exchange, const OpponentInfo& request) {
    AccountStore& store = exchange.transaction.Store();
    const std::optional<Account> account = store.Load(request.opponent_idx);
    if (!account) {
        // Old rankings still name erased accounts, and this code is only a toast.
        if (store.EverExisted(request.opponent_idx)) throw Refusal(PacketErrorCode::ClubMemeberDoesNotExists);
        throw Bad("There is no such account");
    }
    OpponentInfoAck ack;
    ack.user_info = Shared(PublicUserInfo(*account));
    ack.match_info = Shared(account->match);
    ack.lineup = Shared(account->SelectedLineup());
    ack.players = account->SelectedCardInfos();
    ack.favorite_player_idn = account->FavoriteCard().idn;
    const bool isInSeason = exchange.transaction.now < SeasonOf(*account).SeasonEndTime;
    ack.is_goldenpass = account->pass.is_goldenpass && isInSeason;
    ack.wc_prev_data = Shared(isInSeason ? account->worldRank : pd_WorldClassPrevData());
    if (ClubCall* his = exchange.transaction.OpenClub(account->club.idx)) {
        ack.club_info = Shared(his->club.info);
        ack.role = his->club.FindMember(account->idx)->role;
    }
    ack.user_player_max_level = static_cast<int16_t>(account->HighestCardLevel());
    ack.total_player_count = FoundCards(*account);
    return ack;
}

}  // namespace

bool IsFitNickname(std::string_view name) {
    return !name.empty() && Length16(name) <= Rules().NicknameLetters && !PosesAsComputer(name) &&
           KXUtil::CheckNickName(name);
}

pd_UserInfo PublicUserInfo(const Account& account) {
    const pd_UserInfo& own = account.user;
    pd_UserInfo shown;
    shown.NickName = own.NickName;
    shown.UserLevel = own.UserLevel;
    shown.UserExp = own.UserExp;
    shown.SelectedLineupIDN = own.SelectedLineupIDN;
    shown.UseUniformIDN = own.UseUniformIDN;
    shown.UseThumbIDN = own.UseThumbIDN;
    shown.UseFrameIDN = own.UseFrameIDN;
    shown.ScoreProgress = own.ScoreProgress;
    shown.TotalPlayCount = own.TotalPlayCount;
    shown.TotalWinCount = own.TotalWinCount;
    shown.TotalWinStreak = own.TotalWinStreak;
    shown.RefuseInvitation = own.RefuseInvitation;
    return shown;
}

void AddProfileHandlers(HandlerTable& table) {
    table.Add<UserNicknameChange>(Handle);
    table.Add<UserIconChange>(Handle);
    table.Add<UserFrameChange>(Handle);
    table.Add<UserUniformChange>(Handle);
    table.Add<EmojiSet>(Handle);
    table.Add<UserAppearanceUnlock>(Handle);
    table.Add<OpponentInfo>(Handle);
}

}  // namespace Server
