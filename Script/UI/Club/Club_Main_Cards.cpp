// The club home's card requests, donations and gifts.
#include "Script/ClientGameData/Goods.h"
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/Data/Tables/ClubTables.h"
#include "Script/Data/Texts/KXUtil_Text.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Network/Messages/Clubs.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/ClubChatListItem_Donation.h"
#include "Script/UI/Club/ClubChatListItem_Gift.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/PopupClubCardRequest.h"
#include "Script/UI/Club/PopupClubRequest.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Money/MoneyUI.h"
#include "Script/UI/Money/PlayerLvInfoUI.h"
#include "Script/UI/Widgets/OptionalParts.h"
#include "Script/UI/Widgets/TimerUI.h"
#include "engine/ui/Sprite.h"

using namespace ClubUI;
namespace Game = Tcp::Session::Game;
using ClientGameData::Goods;
using Network::PacketErrorCode;
using Platform::Analytics;

namespace {

// Stores the totals, and lets what they add fly from a place in the world to the currency bar.
void Collect(const Records<PacketData::pd_Goods>& totals, Vec3 from) {
    Records<PacketData::pd_Goods> grown = totals;
    std::erase_if(grown,
                  [](auto& total) { return total->goods_value <= Model<Goods>().GetGoodsValue(total->goods_idn); });
    Model<Goods>().SetGoodsData(totals, false);
    if (MoneyUI* bar = MoneyUI::Find()) bar->PlayGoodsAnim_Results(grown, from);
}

void ApplyDonation(const std::shared_ptr<Tcp::Club::Donation>& request, const Game::ClubDonateAck& answer, Vec3 from) {
    for (const auto& total : answer.result_goods) {
        const int64_t gain = total->goods_value - Model<Goods>().GetGoodsValue(total->goods_idn);
        if (total->goods_idn == eGoodsType::GOLD && gain > 0)
            Analytics::CustomEvent("currency_flow", "gold", "source", "club_card_exchange", gain);
    }
    auto& cards = Model<ClientGameData::PlayersBaseInfo>();
    const auto card = cards.GetPlayerDataByIdn(request->PlayerIdn);
    if (card && !card->IsMaxLevel() && card->m_pd_PlayerData->player_exp > 0) --card->m_pd_PlayerData->player_exp;
    cards.Notify();
    Collect(answer.result_goods, from);

    ServerInfo& session = *ServerInfo::Instance();
    KXUIManager::Instance()->OpenUI<PlayerLvInfoUI>()->Play_Anim(false, answer.user_level, answer.user_exp, from);
    if (answer.user_level > session.m_ConnectAck->user_info->UserLevel)
        Analytics::CustomEvent("level_progression", answer.user_level);
    session.Set_UserInfo(answer.user_level, answer.user_exp);
    Joined().UpdateReciveCard(request, session.AccountIdx, false);
}

void LogDonation(const Tcp::Club::Donation& request) {
    const eCardGrade grade =
        Model<ClientGameData::PlayersBaseInfo>().GetPlayerDataByIdn(request.PlayerIdn, true)->Grade();
    KXUtil::Log("OnClick_Donation : {0} {1} {2} {3} || {4} > {5}", request.Seq,
                Model<ClientGameData::SeasonInfo>().Get_MyLeagueTier(), request.PlayerIdn, grade,
                MyDonationRule().GetRequestByDonateCount(grade),
                request.GetTotalCount(ServerInfo::Instance()->AccountIdx));
}

void ReportGift(int tableId) {
    const sd_ClubGiftData* row = TableOf<ClubGiftTable>().Get(tableId);
    if (row && (row->RewardType == eGoodsType::GEM || row->RewardType == eGoodsType::GOLD ||
                row->RewardType == eGoodsType::SHARD))
        Analytics::CustomEvent("currency_flow", Lower(NameOf(row->RewardType)), "source", "club_gift",
                               row->RewardValue);
}

}  // namespace

// ---- asking for cards

void Club_Main::ShowRequestTime() {
    const TimeSpan wait = TimeToNextCardRequest();
    const bool waits = wait > TimeSpan();
    m_GoRequest->SetActive(!waits);
    m_GoRequestEvent->SetActive(!waits && Relations().m_WeeklyEndEvent);
    m_GoRequestReset->SetActive(waits);
    if (!waits) return;
    WriteTimeLeft(*m_LabelTime, KXUtil::GetTimeSpanThree(wait));
    Write(m_LabelResetPrice, PriceOfNextCardRequest());
}

void Club_Main::OnClick_CardRequest() {
    Start(TimeToNextCardRequest() > TimeSpan() ? ResetRequestTime() : RequestCards());
}

Routine<> Club_Main::RequestCards() {
    Game::ClubRequestCards request;
    request.player_idn = co_await KXUIManager::Instance()->OpenUI<PopupClubCardRequest>()->Show();
    if (request.player_idn == 0) co_return;
    ServerInfo::C2S_SendSession(request, {.apply = [](const Game::ClubRequestCardsAck& answer) {
                                    Relations().SetRequestCardTime(answer.reset_request_cards_at, true);
                                }});
}

Routine<> Club_Main::ResetRequestTime() {
    if (!ServerInfo::Instance()->Check_EnoughMoney(eGoodsType::GEM, PriceOfNextCardRequest(),
                                                   ServerInfo::OnLack::OfferShop))
        co_return;
    const auto choice = co_await KXUIManager::Instance()->OpenUI<PopupClubRequest>()->ShowResetRequest();
    if (choice.m_Event != PopupClubRequest::eEvent::Confirm) co_return;
    const auto apply = [price = PriceOfNextCardRequest()](const Game::ClubRequestCardsResetAck& answer) {
        Relations().SetRequestCardTime(ServerInfo::ServerTime(), false);
        Model<Goods>().SetGoodsData(answer.result_goods, true);
        Analytics::CustomEvent("sinked_gems", "speed_up_request_card", price);
    };
    ServerInfo::C2S_SendSession(Game::ClubRequestCardsReset(), {.apply = apply});
}

// ---- the feed's buttons

void Club_Main::OnClickChatItem(ClubChatListItem_Base& chatListItem, ClubChatListItem_Base::eEvent eventType) {
    using enum ClubChatListItem_Base::eEvent;
    switch (eventType) {
    case Donate: return Club_Main::Donate(dynamic_cast<ClubChatListItem_Donation&>(chatListItem));
    case DonateInfo: return dynamic_cast<ClubChatListItem_Donation&>(chatListItem).SetDonationInfo(true);
    case ReceiveGift: return ClaimGift(dynamic_cast<ClubChatListItem_Gift&>(chatListItem));
    case None: return;
    }
}

void Club_Main::Donate(const ClubChatListItem_Donation& row) {
    if (ServerInfo::IsWaiting()) return;
    const auto wanted = row.GetInfo<Tcp::Club::Donation>();
    LogDonation(*wanted);
    Game::ClubDonate request;
    request.seq = wanted->Seq;
    request.reuqest_accountIdx = wanted->AccountIdx;
    const Vec3 from = row.m_ButtonDonate->place.Position();
    ServerInfo::C2S_SendSession(
        request, {.apply = [=](const Game::ClubDonateAck& answer) { ApplyDonation(wanted, answer, from); },
                  .owner = this,
                  .refused = [this](PacketErrorCode code) { OnDonationRefused(code); }});
}

// These two refusals mean that the day's counts differ from the server's.
void Club_Main::OnDonationRefused(PacketErrorCode code) {
    if (code != PacketErrorCode::ClubMaxedDonate && code != PacketErrorCode::ClubDailyDonateFull) return;
    ReloadRelations(*this, [this] { m_TableChat->Refresh(); });
}

void Club_Main::ClaimGift(const ClubChatListItem_Gift& row) {
    const auto gift = row.GetInfo<Tcp::Club::ClubGift>();
    Game::ClubClaimGift request;
    request.seq = gift->Seq;
    const auto apply = [gift, from = row.m_SpriteRewardIcon->Place().Position()](const Game::ClubClaimGiftAck& answer) {
        ReportGift(gift->TableID);
        Collect(answer.result_goods, from);
        gift->IsReceived = true;
    };
    SendOnce(request, {.apply = apply, .owner = this, .end = [this] { m_TableChat->Refresh(); }});
}
