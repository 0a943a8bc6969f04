#include "Script/UI/Shop/GrowthFundUI.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/ProgressTables.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Network/TcpNetworkClient.h"
#include "Script/Records/Account.h"
#include "Script/UI/Kit/ListBox.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Shop/GrowthFundCard.h"
#include "Script/UI/Shop/GrowthFundOpen.h"
#include "Script/UI/Shop/ShopOrders.h"
#include "engine/ui/Label.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

namespace {

int64_t FundTotal(eGoodsType goods) {
    int64_t total = 0;
    for (const auto& reward : TableOf<UserLevelRewardTable>().GetSpecial())
        if (reward.RewardType == NameOf(goods)) total += reward.RewardCount;
    return total;
}

}  // namespace

void GrowthFundUI::Focus(bool isNew) {
    BaseUI::Focus(isNew);
    ServerInfo::ServerGame()->OnPacketError.Add(Call<&GrowthFundUI::OnPacketError>(this));
    GameDataManager::AddHandle<UserInfo>(Call<&GrowthFundUI::OnUserChanged>(this));
    Fill(!Model<UserInfo>().Data().GrowthfundLv);
    if (!isNew) return;
    m_shelf->ScrollToStart();
    for (const auto& card : mListGrowthFundCard)
        if (card->GetLevel() == Model<UserInfo>().Data().UserLevel) m_shelf->ScrollTo(card->Object());
}

void GrowthFundUI::OutFocus(bool isHide) {
    if (!ServerInfo::IsNull() && ServerInfo::ServerGame()) ServerInfo::ServerGame()->OnPacketError.RemoveOwner(this);
    GameDataManager::RemoveOwner(this);
    BaseUI::OutFocus(isHide);
}

void GrowthFundUI::Fill(bool isFundLocked) {
    UserLevelRewardTable& table = TableOf<UserLevelRewardTable>();
    mListGrowthFundCard.clear();
    m_shelf->Fill<GrowthFundCard>(table.GetNormal().size(), [&](GrowthFundCard& card, size_t i) {
        const auto& normal = table.GetNormal()[i];
        card.Set(normal, table.GetSpecial(normal.RewardUserLv), isFundLocked);
        mListGrowthFundCard.emplace_back(&card);
    });
    m_level->SetText(
        Format("{0} {1}", Extensions::Get(eString::Common_Player_Level), Model<UserInfo>().Data().UserLevel));
    ShowFund();
}

void GrowthFundUI::ShowFund() {
    const auto price = ShopOrders::PriceOfPass(ePassCategory::GrowthFundLevel);
    const bool isBought = Model<UserInfo>().Data().GrowthfundLv;
    m_gemTotal->SetText(Format("{0:n0}", FundTotal(eGoodsType::GEM)));
    m_goldTotal->SetText(Format("{0:n0}", FundTotal(eGoodsType::GOLD)));
    m_bought->SetActive(isBought);
    m_GoBuy->Object().SetActive(price && !isBought);
    if (price) price->ShowOn(*m_GoBuy);
}

void GrowthFundUI::OnClick_Buy() {
    const auto apply = [](const PurchaseGrowthFundIAPAck& /*answer*/) { Model<UserInfo>().SetGrowthfundLevel(true); };
    Purchases::Buy<PurchaseGrowthFundIAPAck>({.price = ShopOrders::PriceOfPass(ePassCategory::GrowthFundLevel).value(),
                                              .onBought = Call<&GrowthFundUI::StartUnLock>(this)},
                                             {.apply = apply});
}

void GrowthFundUI::OnPacketError(const Network::PacketError& error) {
    if (error.error_code != Network::PacketErrorCode::AlreadyGetGrowthFundLevel) return;
    Model<UserInfo>().SetGrowthfundLevel(true);
    Fill(false);
}

// The fund may arrive without an answer to its payment, after a lost connection.
void GrowthFundUI::OnUserChanged() {
    if (Model<UserInfo>().Data().GrowthfundLv && !m_bought->ActiveSelf()) StartUnLock();
}

// ---- unlocking

void GrowthFundUI::StartUnLock() {
    if (Active() && !m_unlocking.Running()) m_unlocking = Start(Coroutine_UnLock());
}

Routine<> GrowthFundUI::Coroutine_UnLock() {
    constexpr double UnlockSeconds = 0.3, AfterUnlockSeconds = 0.3;
    Fill(true);
    co_await KXUIManager::Instance()->OpenUI<GrowthFundOpen>()->Set_Coroutine();
    for (const auto& card : std::vector(mListGrowthFundCard)) {
        m_shelf->SpringTo(card->Object());
        card->Start(card->m_RewardCard_Special->UnLock());
        co_await Seconds(UnlockSeconds);
    }
    co_await Seconds(AfterUnlockSeconds);
    if (!mListGrowthFundCard.empty()) m_shelf->SpringTo(mListGrowthFundCard.front()->Object());
}

Routine<> GrowthFundUI::ShowUntil_UnLock() {
    StartUnLock();
    while (m_unlocking.Running()) co_await NextFrame();
    Hide();
}

DESCRIBE(GrowthFundUI)
