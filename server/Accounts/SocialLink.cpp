// The link code by which a player reaches his account from another device. Whoever knows the code gets the account, so
// only its hash is kept.
#include "Script/Network/Messages/Account.h"
#include "engine/base/Hash.h"
#include "engine/base/Secrets.h"
#include "server/Accounts/Profile.h"
#include "server/Accounts/Secrets.h"
#include "server/Economy/Gifts.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

constexpr size_t LinkCodeDigits = 32;

// Players write the code down and type it in, so dashes, blanks and letter case don't count.
std::optional<std::string> HashOfCode(std::string_view typed) {
    const std::string code = Lower(Replace(Replace(typed, "-", ""), " ", ""));
    return IsHex(code, LinkCodeDigits) ? std::optional(Sha256(code)) : std::nullopt;
}

// True when this is the account's first link, which is rewarded.
bool AddLink(Call& call, const std::string& codeHash) {
    Access& access = call.account.access;
    access.linkHash = codeHash;
    call.transaction.Store().SetLogin(SocialLogin, codeHash, call.account.idx);
    if (access.linkGift != 0) return false;
    access.linkGift = SendGift(call, "Link");
    call.GrantMerged({{pe_ItemType::Icon, Rules().SocialPicture}});
    return true;
}

void RemoveLink(Call& call) {
    call.account.access.linkHash.clear();
    call.transaction.Store().RemoveLogins(SocialLogin, call.account.idx);
    pd_UserInfo& user = call.account.user;
    if (user.UseThumbIDN == Rules().SocialPicture) user.UseThumbIDN = Rules().StartPictures.front();
}

PlatformRegistAck Handle(Exchange& exchange, const PlatformRegist& request) {
    RefuseGuessing(exchange);
    const auto codeHash = HashOfCode(request.platform_id);
    if (request.platform != LoginPlatform::Facebook || !codeHash)
        throw FailedAttempt(exchange, Bad("That is no link code"));
    Call& call = exchange.Caller();
    exchange.connection.linkConflict.reset();

    PlatformRegistAck ack;
    if (call.account.access.linkHash == *codeHash) return ack;  // sent again, since the answer was lost
    if (!call.account.access.linkHash.empty()) {
        ack.result = pe_PlatformResult::AlreadyRegist;
    } else if (const auto holder = call.transaction.Store().FindLogin(SocialLogin, *codeHash)) {
        const Account other = call.transaction.Store().Load(*holder).value();
        ack.result = pe_PlatformResult::OtherAccountRegist;
        ack.account = std::make_shared<pd_PlatformAccount>();
        ack.account->account_idx = other.idx;
        ack.account->nickname = other.user.NickName;
        ack.account->user_level = other.user.UserLevel;
        ack.account->goods_info = other.GoodsTotals();
        exchange.connection.linkConflict = {*codeHash, other.idx};
    } else {
        ack.get_reward = AddLink(call, *codeHash);
    }
    return ack;
}

PlatformAccountSelectAck Handle(Exchange& exchange, const PlatformAccountSelect& request) {
    Call& call = exchange.Caller();
    if (call.IsBanned()) throw Bad("The account is banned");
    AccountStore& store = call.transaction.Store();
    const auto conflict = exchange.connection.linkConflict;
    if (!conflict || store.FindLogin(SocialLogin, conflict->codeHash) != conflict->otherIdx ||
        (request.account_idx != call.account.idx && request.account_idx != conflict->otherIdx))
        throw FailedAttempt(exchange, Refusal(PacketErrorType::PlatformAccountSelectError));

    if (request.account_idx == call.account.idx) {
        RemoveLink(*call.transaction.Open(conflict->otherIdx));
        AddLink(call, conflict->codeHash);
    } else {
        store.SetLogin(call.account.access.loginKind, call.account.access.loginHash, conflict->otherIdx);
    }
    call.transaction.AfterCommit([&connection = exchange.connection] { connection.linkConflict.reset(); });
    return {};
}

PlatformRevokeAck Handle(Call& call, const PlatformRevoke&) {
    RemoveLink(call);
    PlatformRevokeAck ack;
    ack.now_nickname = call.account.user.NickName;
    ack.now_icon_idn = call.account.user.UseThumbIDN;
    return ack;
}

FacebookConnectCompleteAck Handle(Call& call, const FacebookConnectComplete& request) {
    Access& access = call.account.access;
    if (access.linkHash.empty() || access.tookSocialName || !IsFitNickname(request.nickname)) return {};
    access.tookSocialName = true;
    call.account.user.NickName = request.nickname;
    return {};
}

FacebookConfirmAck Handle(Call& call, const FacebookConfirm&) {
    call.account.access.socialNoticeSeen = true;
    const pd_GiftInfo* gift = FindBy(call.account.gifts, &pd_GiftInfo::gift_seq, call.account.access.linkGift);
    FacebookConfirmAck ack;
    ack.get_reward = gift && !gift->is_rewarded;
    return ack;
}

}  // namespace

void AddSocialLinkHandlers(HandlerTable& table) {
    table.Add<PlatformRegist>(Handle);
    table.Add<PlatformAccountSelect>(Handle);
    table.Add<PlatformRevoke>(Handle);
    table.Add<FacebookConnectComplete>(Handle);
    table.Add<FacebookConfirm>(Handle);
}

}  // namespace Server
