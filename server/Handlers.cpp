#include "server/Handlers.h"

#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Rewards.h"
#include "Script/Network/Messages/Shop.h"
#include "engine/data/Bson.h"
#include "server/GameServer.h"

namespace Server {

// Each subject's source adds its own rows.
using AddRows = void(HandlerTable&);
AddRows AddLoginHandlers, AddSessionHandlers, AddSocialLinkHandlers, AddProfileHandlers, AddCardHandlers,
    AddChestSlotHandlers, AddChanceChestHandlers, AddQuestHandlers, AddAchievementHandlers, AddAttendanceHandlers,
    AddSeasonHandlers, AddAdvertHandlers, AddGiftHandlers, AddShopHandlers, AddDailyShopHandlers, AddOfferHandlers,
    AddPromotionHandlers, AddEventHandlers, AddPaymentHandlers, AddMatchHandlers, AddRelayHandlers,
    AddRankedLeagueHandlers, AddWorldClassHandlers, AddClubLobbyHandlers, AddMembershipHandlers, AddClubChannelHandlers,
    AddCardRequestHandlers, AddClubGiftHandlers, AddFriendlyMatchHandlers, AddDevCommandHandlers, AddClubLeagueHandlers,
    AddClubLeagueRewardHandlers;

namespace {

template<class M> typename M::Ack RefuseUnused(Exchange&, const M&) { throw Bad("This request is not in use"); }
template<class... M> void AddUnused(HandlerTable& table) { (table.Add<M>(RefuseUnused<M>), ...); }

HandlerTable MakeTable() {
    HandlerTable table;
    for (auto add :
         {AddLoginHandlers,         AddSessionHandlers,      AddSocialLinkHandlers,  AddProfileHandlers,
          AddCardHandlers,          AddChestSlotHandlers,    AddChanceChestHandlers, AddQuestHandlers,
          AddAchievementHandlers,   AddAttendanceHandlers,   AddSeasonHandlers,      AddAdvertHandlers,
          AddGiftHandlers,          AddShopHandlers,         AddDailyShopHandlers,   AddOfferHandlers,
          AddPromotionHandlers,     AddEventHandlers,        AddPaymentHandlers,     AddMatchHandlers,
          AddRelayHandlers,         AddRankedLeagueHandlers, AddWorldClassHandlers,  AddClubLobbyHandlers,
          AddMembershipHandlers,    AddClubChannelHandlers,  AddCardRequestHandlers, AddClubGiftHandlers,
          AddFriendlyMatchHandlers, AddDevCommandHandlers,   AddClubLeagueHandlers,  AddClubLeagueRewardHandlers})
        add(table);
    // The catalogue holds these, but the client never sends them.
    AddUnused<AccountScheduledDeletion, ADEventUpdate, PurchaseGrowthFundCheck, PiggyBankInfoGet, CustomPackageDataGet,
              RewardChestStart, RewardChestComplete, RewardChestReserve, RewardChestReservedComplete,
              AttendanceRewardGet, EventPromotionQuestRefresh, MatchAddRequest, MatchCancelRequest, VexorLeagueRequest,
              ClubInfo, ClubSearch, ClubJoinRequestList, ClubInviteList, Channel::ClubRefresh>(table);
    return table;
}

}  // namespace

const HandlerTable& Handlers() {
    static const HandlerTable table = MakeTable();
    return table;
}

const HandlerTable::Row* HandlerTable::Find(const std::type_info& message) const {
    const auto found = m_rows.find(message);
    return found == m_rows.end() ? nullptr : &found->second;
}

Call& Exchange::Caller() {
    Call* call = transaction.Open(connection.accountIdx);
    if (!call) throw Refusal(PacketErrorType::SessionExpired);
    if (call->IsBanned() && !m_bannedRecord) m_bannedRecord = ToBson(call->account);
    return *call;
}

void Exchange::RefuseChangeWhileBanned() {
    if (m_bannedRecord && *m_bannedRecord != ToBson(Caller().account)) throw Bad("The account is banned");
}

bool Exchange::IsDeveloper() const { return transaction.server.Options().dev; }

}  // namespace Server
