// Requests about the session and the account as a whole.
#include "Script/Data/Tables/NewSeasonPassTable.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Tables/SocialTables.h"
#include "Script/Data/Tables/UniformTable.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Matches.h"
#include "engine/data/Json.h"
#include "server/Economy/Achievements.h"
#include "server/Economy/Quests.h"
#include "server/GameServer.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

constexpr int LastTutorialStep = 19, TutorialSkipped = 99;

void Handle(Exchange& exchange, const C2S_Delay& notice) {
    exchange.connection.AllowSilence(notice.delay ? Rules().PauseSilenceSeconds : Rules().SilenceSeconds);
    // A paused client can't cancel its search, and would be matched while its player is away.
    const int64_t idx = exchange.connection.accountIdx;
    if (notice.delay && exchange.transaction.server.Matchmaking().CancelSearch(idx))
        exchange.transaction.Notify(idx, Shared(S2C_MatchCanceled()));
}

template<class Ack> Ack AllowSilence(Connection& connection, int seconds) {
    connection.AllowSilence(seconds);
    Ack ack;
    ack.client_timeout = TimeSpan::Seconds(seconds);
    return ack;
}

ClientTimeOutUpdateAck Handle(Exchange& exchange, const ClientTimeOutUpdate&) {
    return AllowSilence<ClientTimeOutUpdateAck>(exchange.connection, Rules().AdvertSilenceSeconds);
}

ClientTimeOutResetAck Handle(Exchange& exchange, const ClientTimeOutReset&) {
    return AllowSilence<ClientTimeOutResetAck>(exchange.connection, Rules().SilenceSeconds);
}

EulaConfirmAck Handle(Call& call, const EulaConfirm&) {
    call.account.access.termsAccepted = true;
    return {};
}

AccountDeleteAck Handle(Call& call, const AccountDelete&) {
    std::optional<DateTime>& deletedAt = call.account.access.deletedAt;
    if (!deletedAt) deletedAt = call.now + TimeSpan::Days(Rules().DeletionDays);
    AccountDeleteAck ack;
    ack.request_success = true;
    ack.deleted_at = *deletedAt;
    return ack;
}

TutorialProgressUpdateAck Handle(Call& call, const TutorialProgressUpdate& request) {
    const int step = request.tutorial_progress;
    if ((step < 0 || step > LastTutorialStep) && step != TutorialSkipped) throw Bad("There is no such tutorial step");
    call.account.user.TutorialProgress = std::max(call.account.user.TutorialProgress, step);
    return {};
}

RefreshAck Handle(Call& call, const Refresh& request) {
    const Account& account = call.account;
    const auto wants = [&](eRefresh kind) {
        return std::any_of(request.info.begin(), request.info.end(),
                           [=](const auto& info) { return info->type == kind; });
    };
    RefreshAck ack;
    if (wants(eRefresh::User)) ack.user_info = Shared(account.user);
    if (wants(eRefresh::Goods)) ack.goods = account.GoodsTotals();
    if (wants(eRefresh::Player)) ack.players = account.CardInfos();
    if (wants(eRefresh::Appearance)) {
        ack.appearance_info = account.Appearances();
        ack.emoji_info = Shared(account.emojis);
    }
    if (wants(eRefresh::Quest)) {
        ack.quest_info = QuestInfo(account);
        ack.questslot_add_at = account.quests.nextFreeAt;
    }
    if (wants(eRefresh::Achievement)) {
        ack.reward_data = TakenAchievements(account);
        ack.count = AchievementCounts(account);
    }
    return ack;
}

RefreshDataAck Handle(Call& call, const RefreshData& request) {
    RefreshDataAck ack;
    switch (request.info) {
    case eRefreshData::ProfileUniform:
        // The table's row and the message's record have the same member names.
        for (const auto& row : Table<UniformTable>().m_Data)
            ack.uniform_info.push_back(Shared(FromJson<pd_UniformInfo>(ToJson(row)).value()));
        break;
    case eRefreshData::SeasonPass_new:
        for (const auto& step : Table<NewSeasonPassTable>().Get_NewSeasonPassList(call.account.pass.seasonpass_idn))
            ack.season_pass_Info.push_back(Shared(*step));
        break;
    case eRefreshData::ShopInfo_ShopItem: ack.shop_item_info = SharedList(*Table<ShopInfoTable>().mShopItemData); break;
    case eRefreshData::BanWord:
        for (const auto& word : Table<NotAllowWordTable>().m_Data)
            ack.ban_words.emplace_back(std::make_shared<pd_BanWord>())->text = word.Name;
        break;
    default: break;  // the shop has no table of categories
    }
    return ack;
}

// This server sets no dynamic parameter and runs no advertising event.
DynamicParametersGetAck Handle(Exchange&, const DynamicParametersGet&) { return {}; }
ADEventGetAck Handle(Exchange&, const ADEventGet&) { return {}; }

void Handle(Exchange& exchange, const C2S_ReportNotice& report) {
    Call& call = exchange.Caller();
    AccountStore& store = call.transaction.Store();
    // The kinds tell whether the index is a club's or an account's.
    const bool isOfClub =
        HasBits(report.report_type, eReportType::ClubName) || HasBits(report.report_type, eReportType::ClubDescription);
    const auto target =
        isOfClub ? call.transaction.World().LoadClub(report.idx_value) : store.LoadRecord(report.idx_value);
    if (call.IsBanned() || !target) return;
    store.AddReport(call.account.idx, report.idx_value, static_cast<int>(report.report_type), call.now);
}

AlertErrorException::Ack Handle(Exchange& exchange, const AlertErrorException& request) {
    throw exchange.IsDeveloper() ? Refusal(request.error_code) : Bad("The error test is off");
}

}  // namespace

void AddSessionHandlers(HandlerTable& table) {
    table.Add<C2S_Delay>(Handle);
    table.Add<ClientTimeOutUpdate>(Handle);
    table.Add<ClientTimeOutReset>(Handle);
    table.Add<EulaConfirm>(Handle);
    table.Add<AccountDelete>(Handle);
    table.Add<TutorialProgressUpdate>(Handle);
    table.Add<Refresh>(Handle);
    table.Add<RefreshData>(Handle);
    table.Add<DynamicParametersGet>(Handle);
    table.Add<ADEventGet>(Handle);
    table.Add<C2S_ReportNotice>(Handle);
    table.Add<AlertErrorException>(Handle);
}

}  // namespace Server
