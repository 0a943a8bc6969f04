// The retry of unfinished payments. No screen waits for these goods, so they are applied and presented here.
#include "Script/Platform/Bridge/LumoSDKObject.h"

#include "Script/ClientGameData/BundlePackage.h"
#include "Script/ClientGameData/ClientData_Shop.h"
#include "Script/ClientGameData/CustomPackage.h"
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/KXUtil_Purchase.h"
#include "Script/ClientGameData/PiggyBank.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/ClientGameData/UserInfo.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Data/Texts/Extensions.h"
#include "Script/Framework/Single.h"
#include "Script/Framework/TimeLimit.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Bridge/PurchaseKind.h"
#include "Script/Platform/Bridge/StoreProducts.h"
#include "Script/Platform/LiveLog.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Records/GameConfig.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Session/PlayerPrefsInfo.h"

namespace {

using namespace Platform;
using namespace Tcp::Session::Game;
using ZormaPlus::Corex::ZPPlugController;

constexpr double ListLimitSeconds = 5;
constexpr double ToastSeconds = 1.5;
constexpr std::string_view ValidResult = "000";

using ClientGameData::Model;

struct Delivery {
    Purchase_Respone purchase;
    std::shared_ptr<Record> ack;

    template<class Ack> const Ack& As() const { return static_cast<const Ack&>(*ack); }
    const std::string& Product() const { return purchase.payInfo.store_product_id; }
};

Routine<> DeliverSeasonPass(Delivery delivery) {
    const auto& ack = delivery.As<PurchaseSeasonPassIAPAck>();
    if (!ack.seasonpass_data) co_return;
    Model<ClientGameData::SeasonInfo>().Update_SeasonPasData(ack.seasonpass_data, false, true);
    KXUtil::Update_PurchaseItem(ack.purchased_item, eUpdateItem::Default);
    co_await PlatformScreens::Now().IPlay_PurchaseSeasonPass(ack.seasonpass_data->is_platinumpass, ack.purchased_item);
}

Routine<> DeliverGrowthFund(Delivery delivery) {
    auto& user = Model<ClientGameData::UserInfo>();
    const bool isTrophyFund =
        TableOf<ShopInfoTable>().Get_PassItem(delivery.Product())->Category == ePassCategory::GrowthFundLeague;
    isTrophyFund ? user.SetGrowthfundTrophy(true) : user.SetGrowthfundLevel(true);
    co_await PlatformScreens::Now().ShowGrowthFundUnlock(isTrophyFund ? eGrowthFundType::Trophy
                                                                      : eGrowthFundType::Levelup);
}

Routine<> DeliverPackage(Delivery delivery) {
    const KXUtil::Results& items = delivery.As<PurchaseIAPPackageAck>().purchased_item;
    KXUtil::Update_PurchaseItem(items, eUpdateItem::Default);
    co_await PlatformScreens::Now().IPlay_PurchaseItem(items);
    PlatformScreens::Now().RefreshShopBanner();
}

Routine<> DeliverExternalPackage(Delivery delivery) {
    using enum eShopPackageCondition;
    const StaticData::sd_ExternalPackage& package = *TableOf<ShopInfoTable>().Get_ExternalPackage(delivery.Product());
    const KXUtil::Results& items = delivery.As<PurchaseIAPPackageAck>().purchased_item;
    const int promotion = delivery.purchase.GetUserPayload(0);
    KXUtil::Update_PurchaseItem(items, eUpdateItem::Default);
    switch (package.PackageType) {
    case LinkedPromotion: break;
    case BundlePackage:
        if (const auto* product = TableOf<BundlePackageTable>().GetProductByIAP(package.PackageIDN))
            Model<::BundlePackage>().AddPurchasePackageIDN(promotion, product->BundleIDN);
        break;
    case BuyAll: Model<::BundlePackage>().AddAllPurchasePackageIDN(promotion); break;
    case CustomPackage:
        Model<ClientGameData::CustomPackage>().AddRewardIndex(promotion, ClientGameData::CustomPackage::NextReward);
        break;
    default:
        co_return LogLive(eLOG_TITLE::PURCHASE_INAPP,
                          Format("externalPackage mismatched: {0} {1}", package.PackageType, promotion),
                          eLOG_STYLE::LOG_ERROR);
    }
    co_await PlatformScreens::Now().IPlay_PurchaseItem(items);
}

Routine<> DeliverPiggyBank(Delivery delivery) {
    const auto& ack = delivery.As<PurchasePiggyBankIAPAck>();
    KXUtil::Update_PurchaseItem(ack.purchased_item, eUpdateItem::Default);
    PlatformScreens::Now().ShowPiggyBankReward(ack.purchased_item);
    Model<ClientGameData::PiggyBank>().SetData(ack.piggybank_info, true);
    co_return;
}

void DeliverGoods(const KXUtil::Result& goods) {
    if (!goods) return;
    KXUtil::Update_PurchaseItem(goods, eUpdateItem::Default);
    PlatformScreens::Now().Play_PurchaseGoods(goods);
}

Routine<> DeliverWeeklyItem(Delivery delivery) {
    const auto& ack = delivery.As<PurchaseWeeklyShopAck>();
    DeliverGoods(ack.result);
    if (ack.updated_item) Model<ClientGameData::ClientData_Shop>().Update_WeeklyItem(ack.updated_item);
    co_return;
}

Routine<> DeliverCash(Delivery delivery) {
    const int item = TableOf<ShopInfoTable>().Get_ShopItemData(delivery.Product())->ShopItemIDN;
    Model<ClientGameData::ShopPromotion>().ShopItemPromotion_Increase(item);
    DeliverGoods(delivery.As<PurchaseIAPItemAck>().purchased_item);
    co_return;
}

struct Route {
    const std::type_info& ackType;
    Routine<> (*deliver)(Delivery delivery);
};

// By the first table that knows the product.
std::optional<Route> RouteOf(std::string_view product) {
    if (const auto* pass = TableOf<ShopInfoTable>().Get_PassItem(product)) {
        if (pass->Category == ePassCategory::GrowthFundLeague || pass->Category == ePassCategory::GrowthFundLevel)
            return Route{typeid(PurchaseGrowthFundIAPAck), DeliverGrowthFund};
        return Route{typeid(PurchaseSeasonPassIAPAck), DeliverSeasonPass};
    }
    if (TableOf<ShopInfoTable>().IsPackageItem(product)) return Route{typeid(PurchaseIAPPackageAck), DeliverPackage};
    if (TableOf<ShopInfoTable>().Get_ExternalPackage(product))
        return Route{typeid(PurchaseIAPPackageAck), DeliverExternalPackage};
    if (TableOf<PiggyBankTable>().Get(product)) return Route{typeid(PurchasePiggyBankIAPAck), DeliverPiggyBank};
    const auto* item = TableOf<ShopInfoTable>().Get_ShopItemData(product);
    if (!item) return {};
    if (item->SalesType == eSalesType::Weekly) return Route{typeid(PurchaseWeeklyShopAck), DeliverWeeklyItem};
    return Route{typeid(PurchaseIAPItemAck), DeliverCash};
}

bool IsWeeklyItemLeft(std::string_view product) {
    const auto entry = Model<ClientGameData::ClientData_Shop>().Find_WeeklyItem(
        TableOf<ShopInfoTable>().Get_ShopItemData(product)->ShopItemIDN);
    return entry && entry->AvailableQuantity > 0;
}

std::optional<PurchaseCS> StoredSupportRecord(std::string_view transactionID) {
    if (const auto stored = PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::CS_Info>())
        for (const auto& record : stored->List_CS)
            if (record && record->transactionID == transactionID) return *record;
    return {};
}

Routine<std::vector<PayInfo>> UnfinishedPayments() {
    const auto answer = ZPPlugController::Instance().Ask("RetryUnfinishedPurchase");
    std::vector<PayInfo> payments;
    if (!co_await Within(ListLimitSeconds, [answer] { return answer.Done(); })) co_return payments;
    if (const JsonValue& list = answer.Value()->json["value"]; answer.Value()->success && list.IsList())
        for (const JsonValue& entry : list.Items())
            if (const auto payment = FromJson<PayInfo>(entry.Json())) payments.push_back(*payment);
    co_return payments;
}

}  // namespace

Routine<> LumoSDKObject::Retry_Purcahse_Item() {
    // A purchase that is running reports its own payment; the others keep until the next entry to the lobby.
    if (!LumoPayment() || m_isPurchasing) co_return;
    const std::vector<PayInfo> payments = co_await UnfinishedPayments();
    for (const PayInfo& payment : payments) {
        LastPayInfo = payment;
        if (payment.result_code == ValidResult) {
            if (payment.error_code.empty()) co_await Redeliver(payment);
        } else if (GameConfig::IsDevOption()) {
            co_await PlatformScreens::Now().Notice(
                "Fail Retry", Format("Reason[{0}]\n {1}, {2}, {3}, {4}", payment.result_code, payment.result_msg,
                                     payment.error_code, payment.wrong_member, payment.is_token_finish));
        }
    }
}

Routine<> LumoSDKObject::Redeliver(PayInfo payment) {
    const std::string& product = payment.store_product_id;
    if (const auto refused = StoredSupportRecord(payment.transaction_id)) co_return co_await ShowCSPopup(*refused);
    const std::optional<Route> route = RouteOf(product);
    if (!route) co_return co_await ShowCSPopup(payment.SupportRecord(ePurchaseError::NOTEXIST));

    // A weekly item is reported even when it is sold out: this very payment may have bought it.
    const bool isWeekly = route->deliver == DeliverWeeklyItem;
    const Purchase_Respone purchase(payment);
    Reported reported = co_await Report(PurchaseKind::Of(route->ackType), purchase);
    if (reported.PurcahseCS) {
        if (isWeekly && !IsWeeklyItemLeft(product)) reported.PurcahseCS->errorCode = ePurchaseError::REFUND_ITEM_ERROR;
        co_return co_await ShowCSPopup(*reported.PurcahseCS);
    }
    if (!reported.outcome.delivered) co_return;
    const Delivery delivery{purchase, reported.outcome.ack};
    co_await route->deliver(delivery);
    if (isWeekly) co_return;

    const std::string name = StoreProducts::DisplayName(product);
    PlatformScreens::Now().CenterToast((name.empty() ? "" : name + "\n") +
                                       Extensions::Get(eString::Common_Popup_Type1_RecallGoods));
    co_await Seconds(ToastSeconds);
}
