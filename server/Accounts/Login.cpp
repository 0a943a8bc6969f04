// Opening and resuming a session, and the picture of the account that both answers carry.
#include "Script/Network/Messages/Login.h"

#include "Script/Records/GameConfig.h"
#include "engine/base/Hash.h"
#include "engine/base/Secrets.h"
#include "server/Accounts/NewAccount.h"
#include "server/Accounts/Secrets.h"
#include "server/Economy/Adverts.h"
#include "server/Economy/Attendance.h"
#include "server/Economy/ChestSlots.h"
#include "server/Economy/DailyShop.h"
#include "server/Economy/Events.h"
#include "server/Economy/Gifts.h"
#include "server/Economy/Offers.h"
#include "server/Economy/PiggyBank.h"
#include "server/Economy/Promotions.h"
#include "server/Economy/Quests.h"
#include "server/Economy/Seasons.h"
#include "server/GameServer.h"
#include "server/Handlers.h"
#include "server/Leagues/RankedLeague.h"
#include "server/Leagues/WorldClass.h"
#include "server/Matches/Settlement.h"

namespace Server {
namespace {

constexpr size_t DeviceTokenDigits = 64;
constexpr size_t ShownLinkDigits = 16;

// 63 random bits, so that it is never negative.
int64_t NewAccessToken() { return static_cast<int64_t>(std::stoull(RandomHex(sizeof(int64_t)), nullptr, 16) >> 1); }

template<class Ack> void FillOffers(Call& call, Ack& ack) {
    const OfferState& offers = call.account.offers;
    ack.package_infos = PackagesOnOffer(call);
    if (offers.character) ack.character_package = Shared(*offers.character);
    if (offers.event) ack.event_package = {Shared(*offers.event)};
    ack.custom_package_data = LiveCustomPackages(call);
    ack.bp_data = RunningBundles(call);
    ack.linkedpromotion_active_list = RunningChains(call);
    ack.resale_promotion = RunningResales(call);
    ack.piggybank_info = PiggyBankInfo(call.account);

    const FeaturedCards featured = FeaturedCardsOf(call);
    ack.promotion_idn = featured.promotionIdn;
    ack.promotion_state = featured.state;
    ack.promotion_start_at = featured.startsAt;
    ack.promotion_end_at = featured.endsAt;
    ack.new_player_card_schedule = SharedList(featured.newCards);
    ack.player_level_boosting_schedule = SharedList(featured.levelBoosts);

    // Without an event the client still expects both records.
    const pd_EventPromotion* event = RunningEvent(call);
    ack.event_promotion_info = Shared(event ? *event : pd_EventPromotion());
    ack.event_promotion_data = Shared(event ? call.account.events.tokens : pd_EventPromotionData());
    if (event) ack.event_promotion_quest_data = SharedList(call.account.events.missions);
    ack.event_mode_schedule = EventModeSchedule(call);
}

template<class Ack> void FillMatches(Call& call, Ack& ack) {
    const NetAddress address = call.transaction.server.PublicAddress();
    pd_ServerInfo relay;
    relay.host = address.host;
    relay.port = address.port;
    relay.region = "Local";
    ack.pvp_server_list = {Shared(relay)};
    ack.global_skill_data = HittingStreaks(call.account);
    ack.vexorleague_data = Shared(RankedLeagueInfo(call));
    ack.trophyboost_count = call.account.boostedWins;
    ack.wc_my_rank = WorldRankOf(call);
    ack.wc_prev_season_rank = call.account.worldRank.wc_prev_rank;
    ack.wc_prev_reward = call.account.worldRank.wc_prev_reward;
}

// All that ConnectAck and ReconnectAck have in common. The client overwrites its copy with each field of either.
template<class Ack> void FillShared(Call& call, Ack& ack) {
    const Account& account = call.account;
    ack.ServerTime = call.now;
    ack.GameConfigData = GameConfig::ToRecords();
    ack.service_type = "Local";
    SetBits(ack.off_client_libs, eOffClientLibs::Adverty);
    SetBits(ack.off_client_libs, eOffClientLibs::Anzu);
    ack.is_new_user = account.IsNewUser();
    ack.from_created_day = std::max((call.now - account.joinedAt).Days(), 0);
    if (call.IsBanned()) {
        ack.ban_info = std::make_shared<pd_BanInfo>();
        ack.ban_info->is_ban = true;
        ack.ban_info->updated_at = account.access.bannedUntil;
    }

    ack.goods_info = account.GoodsTotals();
    ack.players = account.CardInfos();
    ack.favorite_player_seq = account.FavoriteCard().seq;
    ack.match_info = Shared(account.match);
    ack.reward_slot = ChestSlotsInfo(account);
    ack.boost_info = Shared(ChestBoost(call));
    ack.questslot_add_at = account.quests.nextFreeAt;
    ack.is_achievement_notify = account.achievements.announced;
    ack.is_gift_notify = HasWaitingGift(account) ? GiftNotiType::Gift : GiftNotiType::None;
    ack.attendance_reward = Shared(account.attendance);
    ack.out_game_ads_infos = AdvertLadderInfo(account);
    ack.seasonpass_new_info = Shared(account.pass);
    ack.seasonpass_started_at = SeasonOf(account).SeasonStartTime;
    ack.seasonpass_end_at = SeasonOf(account).SeasonEndTime;
    ack.season_change_info = std::make_shared<pd_SeasonChangeInfo>();
    FillOffers(call, ack);
    FillMatches(call, ack);
}

ConnectAck Describe(Call& call) {
    call.SettleQuietly();
    const Account& account = call.account;
    UpdatePerson(call);  // so that the world rank counts a season that has just begun
    ConnectAck ack;
    FillShared(call, ack);
    ack.account_idx = account.idx;
    ack.join_date = account.joinedAt;
    ack.first_purchase_date = account.firstPurchaseAt;
    ack.user_info = Shared(account.user);
    ack.nickname_type = account.user.bSetNickname ? NicknameType::Changed : NicknameType::Default;
    ack.is_eula_confirm = account.access.termsAccepted;
    ack.facebook_confirm = account.access.socialNoticeSeen || account.IsNewUser();
    ack.account_deleted_reserve = account.access.deletedAt.has_value();
    ack.account_deleted_at = account.access.deletedAt.value_or(DateTime());
    ack.lineup = SharedList(account.lineups);
    ack.appearance_info = account.Appearances();
    ack.emoji_info = Shared(account.emojis);
    ack.quest_info = QuestInfo(account);
    ack.daily_shop_infos = DailyShopInfo(account);
    ack.trophy_rewarded_list = account.trophyRewardsTaken;
    ack.level_rewarded_list = account.levelRewardsTaken;
    return ack;
}

// The client adds the season's chest to its cards, goods and quests by itself, so it gets these as they were before.
ConnectAck DescribeWithSeasonChange(Call& call) {
    const auto change = ChangeSeason(call);
    const auto worldReward = RenewWorldReward(call);
    RenewDailyShop(call);
    const ConnectAck before = Describe(call);
    OpenSeasonChest(call, *change);
    ConnectAck ack = Describe(call);
    ack.players = before.players;
    ack.goods_info = before.goods_info;
    ack.quest_info = before.quest_info;
    ack.season_change_info = change;
    ack.wc_seasonchange_reward = worldReward;
    ack.seasonpass_new_info->is_new = true;
    return ack;
}

std::vector<std::shared_ptr<pd_PlatformData>> LinkedPlatforms(const Account& account, const Connect& request) {
    std::vector<pd_PlatformData> platforms;
    const auto add = [&](LoginPlatform platform, std::string id) {
        platforms.emplace_back().platform = platform;
        platforms.back().platform_id = std::move(id);
    };
    if (request.platform != LoginPlatform::Facebook) add(request.platform, request.platform_id);
    // The link code itself is not kept, so a part of its hash stands in for it.
    if (!account.access.linkHash.empty())
        add(LoginPlatform::Facebook, account.access.linkHash.substr(0, ShownLinkDigits));
    return SharedList(platforms);
}

// The developer login's token is fixed and known to all, so its account is named by the id that it shows.
std::pair<std::string, std::string> LoginOf(Exchange& exchange, const Connect& request) {
    if (request.platform == LoginPlatform::DevID) {
        if (!exchange.IsDeveloper() || !exchange.connection.IsLoopback())
            throw FailedAttempt(exchange, Bad("The developer login is off"));
        return {DeveloperLogin, Sha256(request.platform_id)};
    }
    if (!IsHex(request.lumo_access_token, DeviceTokenDigits))
        throw FailedAttempt(exchange, Bad("The device token is malformed"));
    return {DeviceLogin, Sha256(request.lumo_access_token)};
}

Call* FindAccount(Transaction& transaction, const std::string& kind, const std::string& hash) {
    const auto idx = transaction.Store().FindLogin(kind, hash);
    if (!idx) return nullptr;
    Call* call = transaction.Open(*idx);
    if (!call) throw DataError(Format("The record of account {0} is missing", *idx));
    if (!call->IsToBeErased()) return call;
    transaction.Erase(*idx);
    return nullptr;
}

Call& CreateAccount(Exchange& exchange) {
    GameServer& server = exchange.transaction.server;
    const std::string address = exchange.connection.Address();
    if (!server.Limits().Allows(address, AddressLimits::Deed::NewAccount))
        throw Bad("Too many new accounts from this address; try again in an hour");
    server.Limits().Note(address, AddressLimits::Deed::NewAccount);
    Call& call = exchange.transaction.Create();
    (server.Options().sampleAccounts ? FillSampleAccount : FillNewAccount)(call);
    return call;
}

void RefuseIfFull(const Exchange& exchange, int64_t idx) {
    if (!exchange.transaction.server.HasPlaceFor(idx)) throw Bad("The server is full");
}

// Gives the connection to the account once the login is committed. An older connection of the account ends.
void Bind(Exchange& exchange, int64_t idx, std::optional<pe_DisconnectType> noticeToOlder) {
    exchange.transaction.AfterCommit(
        [&server = exchange.transaction.server, &connection = exchange.connection, idx, noticeToOlder] {
            if (Connection* older = server.ConnectionOf(idx)) {
                if (noticeToOlder) older->Dismiss(*noticeToOlder);
                else older->Close("Replaced by a newer connection");
            }
            connection.role = Role::Player;
            connection.accountIdx = idx;
        });
}

// Whatever the account's older client waited for is over. Returns the way back into its match, if there is one.
std::shared_ptr<ServerConnectInfo> TakeOverMatch(Call& call) {
    GameServer& server = call.transaction.server;
    const int64_t idx = call.account.idx, room = call.account.runningMatch ? call.account.runningMatch->room : 0;
    call.transaction.AfterCommit([&server, idx, room] {
        server.Matchmaking().CancelSearch(idx);
        server.Matchmaking().CloseFriendlyRoom(idx);
        server.Matches().NoteNewLogin(room, idx);
    });
    return server.Matches().HasSeat(room, idx) ? server.Matches().ConnectInfo(room) : nullptr;
}

ConnectAck Handle(Exchange& exchange, const Connect& request) {
    RefuseGuessing(exchange);
    const auto [kind, hash] = LoginOf(exchange, request);
    Call* known = FindAccount(exchange.transaction, kind, hash);
    RefuseIfFull(exchange, known ? known->account.idx : 0);
    Call& call = known ? *known : CreateAccount(exchange);
    Account& account = call.account;
    if (!known) exchange.transaction.Store().SetLogin(kind, hash, account.idx);

    const int64_t accessToken = NewAccessToken();
    account.access.sessionHash = SessionHash(accessToken);
    account.access.loginKind = kind;
    account.access.loginHash = hash;
    if (request.login_info) account.language = request.login_info->game_language;
    NoteLogin(call);
    OfferCharacterPackage(call);
    const bool seasonEnded = HasSeasonEnded(call);
    if (!seasonEnded) RenewDailyShop(call);

    ConnectAck ack = seasonEnded ? DescribeWithSeasonChange(call) : Describe(call);
    ack.access_token = accessToken;
    ack.is_signup = !known && account.IsNewUser();
    ack.activated_platform = LinkedPlatforms(account, request);
    ack.pvp_server_connect_info = TakeOverMatch(call);
    Bind(exchange, account.idx, pe_DisconnectType::Duplicated);
    return ack;
}

ReconnectAck Handle(Exchange& exchange, const Reconnect& request) {
    GameServer& server = exchange.transaction.server;
    const auto match = CheckSession(exchange, request.account_idx, request.access_token).runningMatch;
    RefuseIfFull(exchange, request.account_idx);
    // A match that the player has left is settled first, so that the answer holds its result.
    if (match && server.Matches().NoteReturnToLobby(match->room, request.account_idx)) {
        S2C_EnterGame notice;
        notice.pvp_server_connect_info = server.Matches().ConnectInfo(match->room);
        exchange.transaction.Notify(request.account_idx, Shared(notice));
    }
    Call* call = exchange.transaction.Open(request.account_idx);
    if (HasSeasonEnded(*call)) throw Refusal(PacketErrorType::SessionExpired);
    NoteLogin(*call);
    call->SettleQuietly();

    const Account& account = call->account;
    ReconnectAck ack;
    FillShared(*call, ack);
    ack.total_play_count = account.user.TotalPlayCount;
    ack.is_play_started = account.user.IsPlayStarted;
    ack.matching = server.Matchmaking().IsSearching(account.idx);
    ack.scorechest_count = account.user.ScoreChestCount;
    ack.scorechest_point = account.user.ScoreChestPoint;
    ack.equip_frame_idn = account.user.UseFrameIDN;
    ack.quest_slots = SharedList(account.quests.slots);
    ack.appearance_data = account.Appearances();
    Bind(exchange, account.idx, std::nullopt);
    return ack;
}

}  // namespace

void AddLoginHandlers(HandlerTable& table) {
    table.Add<Connect>(Handle, Role::Stranger);
    table.Add<Reconnect>(Handle, Role::Stranger);
}

}  // namespace Server
