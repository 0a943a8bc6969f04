// Connects the models to the session below them: which model hears which answer or notice, and what the session may ask
// of the models.
#include "Script/ClientGameData/Achievement.h"
#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/Club.h"
#include "Script/ClientGameData/ClubGroup.h"
#include "Script/ClientGameData/ClubLeague.h"
#include "Script/ClientGameData/EventPromotion.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Matches.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Session/NetworkGroupClub.h"
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

namespace {

using namespace Tcp::Club;
using namespace Tcp::Session::Game;

// Hands every message of class M to the live model of class T.
template<class M, class T> void Route(ServerInfo& session, void (*handler)(T& model, const M& message)) {
    session.Subscribe<M>({nullptr, typeid(T).name(), [handler](const M& message) { handler(Model<T>(), message); }});
}

void RenewCards(const RefreshAck& /*answer*/) { GameDataManager::SetCards(GameDataManager::StoredAnswer()); }

void RouteLoginAnswers(ServerInfo& session) {
    Route<ClubLobbyAck, Club>(session, [](auto& club, auto& answer) { club.SetData(answer); });
    Route<ClubLeagueRewardRequestAck, ClubLeague>(
        session, [](auto& league, auto& answer) { league.Update_LeagueReward(answer.reward); });
    Route<ClubLeagueInfoRequestAck, ClubLeague>(session, [](auto& league, auto& answer) { league.Set(answer); });
    Route<AchievementDataRequestAck, Achievement>(session, [](auto& model, auto& answer) { model.SetData(answer); });
    Route<DailyShopGetAck, ClientData_Shop>(session, [](auto& shop, auto& answer) { shop.SetData_Daily(answer); });
    Route<WeeklyShopGetAck, ClientData_Shop>(session, [](auto& shop, auto& answer) { shop.SetData_Weekly(answer); });
    // The session publishes this answer when it has replaced the stored cards.
    session.Subscribe(RenewCards);
    Route<Network::ClubChannelData, ClubGroup>(session, [](auto& group, auto& data) {
        const bool hasJoinedUnheard = data.join->joinType == JoinType::Reconnect && !group.IsJoin();
        group.SetData(*data.join, *data.messages, *data.newCards, *data.friendlyMatches);
        Model<ClubLeague>().Set(*data.join);
        if (hasJoinedUnheard) Model<Club>().OnJoined();
    });
}

void RouteNotices(ServerInfo& session) {
    Route<S2C_EventPromotionQuest, EventPromotion>(
        session, [](auto& event, auto& notice) { event.Add_PromotionMission(notice.progress_list); });
    Route<S2C_PiggyBankUpdate, PiggyBank>(session,
                                          [](auto& bank, auto& notice) { bank.SetData(notice.piggybank_info, true); });
    Route<S2C_ClubInvite, Club>(session, [](auto& club, auto& notice) { club.AddClubInvited(notice.club_info); });
    Route<S2C_ClubJoinRequest, Club>(session,
                                     [](auto& club, auto& notice) { club.AddJoinRequestUser(notice.request_user); });
    Route<S2C_ClubJoinRequestAccept, Club>(session,
                                           [](auto& club, auto& notice) { club.JoinClub(notice.club_idx, false); });
    Route<S2C_ClubJoinRequestDeny, Club>(
        session, [](auto& club, auto& notice) { club.RemoveJoinRequestUser(notice.opponent_idx); });
    Route<S2C_ClubKick, ClubGroup>(session, [](auto& group, auto& /*notice*/) {
        group.Forget();
        Model<Club>().KickedClub(Network::NetworkGroupClub::Instance()->ClubName());
    });
}

void RouteClubChannel(ServerInfo& session) {
    const auto route = [&]<class M>(void (*handler)(ClubGroup&, const M&)) { Route(session, handler); };
    route(+[](ClubGroup& club, const C2C_Chat& m) { club.AddChat(m.Chat); });
    route(+[](ClubGroup& club, const C2C_Emoji& m) { club.AddChat(m.Emoji); });
    route(+[](ClubGroup& club, const S2C_RequestCards& m) { club.RequestCard(m.Donation); });
    route(+[](ClubGroup& club, const S2C_ReceiveCards& m) { club.ReciveCards(m); });
    route(+[](ClubGroup& club, const S2C_ResetRequestCards& m) { club.ResetRequestCard(m.AccountIdx, m.Seq); });
    route(+[](ClubGroup& club, const S2C_AddMember& m) { club.AddMember(m.Noti, m.member); });
    route(+[](ClubGroup& club, const S2C_DeleteMember& m) { club.DelelteMemeber(m.Noti, m.LeaveMebmerIdx); });
    route(+[](ClubGroup& club, const S2C_ChangeRole& m) { club.ChangeRole(m.Noti, m.AccountIdx); });
    route(+[](ClubGroup& club, const S2C_ClubLeaderChange& m) {
        if (m.Noti) club.ChangeRole(m.Noti, m.Noti->AccountIdx);
    });
    route(+[](ClubGroup& club, const S2C_ClubSettings& m) { club.ClubSetting(m); });
    route(+[](ClubGroup& club, const S2C_ClubPointRefresh& m) { club.UpdateClubPoint(m.point); });
    route(+[](ClubGroup& club, const S2C_ClubConnectMember& m) {
        if (m.member) club.UpdateClubMember(*m.member);
    });
    route(+[](ClubGroup& club, const S2C_ClubMemberStateUpdate& m) {
        club.ChangeStateClubMemeber(m.account_idx, m.state);
    });
    route(+[](ClubGroup& club, const S2C_ClubGift& m) { club.AddChat(m.Gift); });
    route(+[](ClubGroup& club, const S2C_ClubNewPlayerCard& m) {
        for (const auto& entry : m.newPlayerCard) club.AddChat(entry);
    });
    route(+[](ClubGroup& club, const S2C_InviteFriendlyMatch& m) { club.AddChat(m.Chat); });
    route(+[](ClubGroup& club, const S2C_JoinFriendlyMatch& m) {
        if (m.Chat) club.JoinFriendlyMatch(*m.Chat);
    });
    route(+[](ClubGroup& club, const S2C_CancelFriendlyMatch& m) { club.CancelFriendlyMatch(m.Seq); });
    route(+[](ClubGroup& club, const S2C_EndGameFriendlyMatch& m) { club.EndGameFriendlyMatch(m); });
}

Routine<> LoadLinkedPromotions() { co_await Model<LinkedPromotionData>().RequestAllLinkedPromotionData(); }

void ConnectModels(ServerInfo& session) {
    session.OnAccountData.Add({&session, "FillModels", [&session](bool isLogin) {
                                   if (isLogin) GameDataManager::ClearData();  // also after a login that failed midway
                                   GameDataManager::SetData(isLogin, session.m_ConnectAck);
                               }});
    RouteLoginAnswers(session);
    RouteNotices(session);
    RouteClubChannel(session);

    SessionPorts& ports = session.ports;
    ports.GetGoodsValue = [](eGoodsType type) { return Model<Goods>().GetGoodsValue(type); };
    ports.Get_PromotionGoods = [](eEventTokenType type) { return Model<EventPromotion>().Get_PromotionGoods(type); };
    ports.IsOpenShardShop = [] { return Model<PlayersBaseInfo>().IsOpenShardShop(); };
    ports.RequestAllLinkedPromotionData = LoadLinkedPromotions;
    ports.MyMember = [] { return Model<ClubGroup>().MyClubMemberInfo(); };
    ports.ClearClubGroup = [] { Model<ClubGroup>().ClearClubGroup(); };
}
SESSION_SETUP(ConnectModels)

}  // namespace

}  // namespace ClientGameData
