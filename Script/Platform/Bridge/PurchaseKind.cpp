#include "Script/Platform/Bridge/PurchaseKind.h"

#include "Script/ClientGameData/GameDataManager.h"
#include "Script/ClientGameData/LinkedPromotionData.h"
#include "Script/ClientGameData/SeasonInfo.h"
#include "Script/ClientGameData/ShopPromotion.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/Messages/Shop.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Analytics/EventRecords.h"
#include "Script/Platform/Analytics/QUPellarkPlatform.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Session/AppInfo.h"
#include "Script/Session/ServerInfo.h"

namespace Platform {

namespace {

using namespace Tcp::Session::Game;
using ClientGameData::Model;
using Report = PurchaseKind::Report;

std::string GetPellarkSessionID() {
    const auto* partner = PlatformManager::Find<QUPellarkPlatform>();
    return partner ? partner->GetSessionID() : "";
}

// ---- reports

// Some reports hold the proof of purchase in a record, the others in fields of the same names.
template<class Proof> void WriteProof(Proof& proof, const PayInfo& payment, const PriceInfo& price) {
    if constexpr (requires { proof.iap_info; }) {
        WriteProof(*(proof.iap_info = std::make_shared<pd_PurchaseIap>()), payment, price);
    } else {
        proof.transaction_id = payment.transaction_id;
        proof.pay_id = payment.pay_id;
        proof.purchase_token = payment.purchase_token;
        proof.developer_payload = payment.developer_payload;
        proof.pellark_session_id = GetPellarkSessionID();
        proof.local_currency = price.currency;
        proof.purchase_value = ShortText(price.price);
        proof.runtime_platform = AppInfo::Platform;
    }
}

template<class Request> Routine<std::shared_ptr<Record>> Send(Request request) {
    co_return co_await ServerInfo::IC2S_Send(std::move(request));
}

// The live report with its proof, or for a developer's purchase the Dev one. `fill` sets what both have in common.
template<class Live, class Dev = Live>
Report MakeReport(const Purchase_Respone& purchase, const PriceInfo& price, const auto& fill) {
    const auto make = [&]<class Request>(Request request) -> Report {
        if constexpr (std::is_same_v<Request, Live>) WriteProof(request, purchase.payInfo, price);
        if constexpr (requires { request.item_id; }) request.item_id = purchase.payInfo.store_product_id;
        fill(request);
        return Send(std::move(request));
    };
    return purchase.IsDev ? make(Dev()) : make(Live());
}

Report BuySeasonPass_byCash(const Purchase_Respone& purchase, const PriceInfo& price) {
    return MakeReport<PurchaseSeasonPassIAP, PurchaseSeasonPassIAPDev>(purchase, price, [](auto&) {});
}

Report BuyGrowthFund(const Purchase_Respone& purchase, const PriceInfo& price) {
    const auto* pass = TableOf<ShopInfoTable>().Get_PassItem(purchase.payInfo.store_product_id);
    const ePassCategory category = pass ? pass->Category : ePassCategory::None;
    if (category != ePassCategory::GrowthFundLevel && category != ePassCategory::GrowthFundLeague) return {};
    return MakeReport<PurchaseGrowthFundIAP, PurchaseGrowthFundIAPDev>(purchase, price, [&](auto& request) {
        if (!purchase.IsDev) request.store_id = "";  // sent as an empty text
        request.type = category == ePassCategory::GrowthFundLevel ? eGrowthFundType::Levelup : eGrowthFundType::Trophy;
    });
}

// A step of a linked promotion belongs to the first running one, unless the payment names another.
int DefaultPromotionOf(std::string_view inAppID) {
    const auto* external = TableOf<ShopInfoTable>().Get_ExternalPackage(inAppID);
    if (!external || !TableOf<LinkedPromotionTable>().Get_RewardByIAP(external)) return 0;
    return Model<LinkedPromotionData>().GetFirstActivePrmotionIDN();
}

Report BuyPackage(const Purchase_Respone& purchase, const PriceInfo& price) {
    const int promotion = purchase.GetUserPayload(DefaultPromotionOf(purchase.payInfo.store_product_id));
    const std::optional<int64_t> time = ReadInt(purchase.payInfo.purchased_time);
    Log(Format("purchased_time : {0}", time.value_or(0)));
    if (promotion == 0 && !time) LogError("CS 팝업");
    return MakeReport<PurchaseIAPPackage, PurchaseIAPPackageDev>(purchase, price, [&](auto& request) {
        request.promotion_idn = promotion;
        request.purchased_time = time.value_or(0);
    });
}

Report BuyCash(const Purchase_Respone& purchase, const PriceInfo& price) {
    const auto* item = TableOf<ShopInfoTable>().Get_ShopItemData(purchase.payInfo.store_product_id);
    const bool isOnSale = item && std::ranges::any_of(Model<ClientGameData::ShopPromotion>().purchased_promotion_data,
                                                      [item](const auto& entry) {
                                                          return entry && entry->shop_idn == item->ShopItemIDN;
                                                      });
    return MakeReport<PurchaseIAPItem, PurchaseIAPItemDev>(
        purchase, price, [isOnSale](auto& request) { request.is_promotion_request = isOnSale; });
}

Report BuyPiggyBank(const Purchase_Respone& purchase, const PriceInfo& price) {
    return MakeReport<PurchasePiggyBankIAP>(purchase, price, [&](auto& request) {
        request.store_id = purchase.payInfo.store_product_id;
        request.is_response_dev = purchase.IsDev;
    });
}

Report BuyWeeklyItem(const Purchase_Respone& purchase, const PriceInfo& price) {
    const auto* item = TableOf<ShopInfoTable>().Get_ShopItemData(purchase.payInfo.store_product_id);
    if (!item) return {};
    return MakeReport<PurchaseWeeklyShop>(purchase, price,
                                          [item](auto& request) { request.shop_item_idn = item->ShopItemIDN; });
}

// ---- answers

template<class Ack> std::optional<PurchaseKind::Verdict> VerdictOf(Record& record) {
    auto* const result = [](Ack& ack) {
        if constexpr (requires { ack.purchase_iap_result; }) return ack.purchase_iap_result.get();
        else if constexpr (requires { ack.iap_result; }) return ack.iap_result.get();
        else return &ack;
    }(static_cast<Ack&>(record));
    if (!result) return {};
    // A weekly item never counts as the first purchase.
    const bool isFirst = result->is_first_purchase && !std::is_same_v<Ack, PurchaseWeeklyShopAck>;
    return {{result->result_message, result->transaction_id, result->pay_id, result->is_duplicated, isFirst,
             &result->is_success}};
}

void OnPackageGranted(const Record& record) {
    const auto& ack = static_cast<const PurchaseIAPPackageAck&>(record);
    for (const auto& item : ack.purchased_item) {
        if (!item) continue;
        for (const auto& token : item->add_event_tokens)
            if (token && token->token_value >= 1)
                Analytics::CustomEvent("currency_flow",
                                       token->token_type == eEventTokenType::Normal ? "soft_token" : "hard_token",
                                       "source", "in_app_purchase", token->token_value);
    }
    if (const auto& login = Single::Login()->m_ConnectAck) login->package_infos = ack.package_infos;
}

void OnSeasonPassGranted(const Record& record) {
    const auto& bought = static_cast<const PurchaseSeasonPassIAPAck&>(record).seasonpass_data;
    const auto& season = Model<ClientGameData::SeasonInfo>();
    if (!bought || !bought->is_platinumpass || !season.SeasonPassData) return;
    SeasonPointFlow flow;
    flow.PointsEarned = bought->score_point - season.SeasonPassData->score_point;
    flow.PointsTotal = bought->score_point;
    flow.Rank = season.ConvertScoreToSeasonTier(bought->score_point);
    flow.Context = "in_app_purchase";
    flow.SeasonID = std::to_string(season.SeasonPassData->seasonpass_idn);
    flow.CompletedSeason = season.IsCompleteSeasonReward(bought->score_point, true);
    Analytics::CustomEvent("season_point_flow", flow);
}

template<class Ack> PurchaseKind KindOf(decltype(PurchaseKind::makeReport) makeReport,
                                        PurchaseKind::eFinishWith finishWith,
                                        decltype(PurchaseKind::onGranted) onGranted = nullptr) {
    return {typeid(Ack), makeReport, VerdictOf<Ack>, finishWith, onGranted};
}

using enum PurchaseKind::eFinishWith;

const PurchaseKind Kinds[] = {
    KindOf<PurchaseSeasonPassIAPAck>(BuySeasonPass_byCash, AnswerIds, OnSeasonPassGranted),
    KindOf<PurchaseGrowthFundIAPAck>(BuyGrowthFund, AnswerIds),
    KindOf<PurchaseIAPPackageAck>(BuyPackage, AnswerIds, OnPackageGranted),
    KindOf<PurchaseIAPItemAck>(BuyCash, AnswerIds),
    KindOf<PurchasePiggyBankIAPAck>(BuyPiggyBank, PaymentIds),
    KindOf<PurchaseWeeklyShopAck>(BuyWeeklyItem, PaymentIds),
};

}  // namespace

const PurchaseKind* PurchaseKind::Of(const std::type_info& ackType) {
    for (const PurchaseKind& kind : Kinds)
        if (kind.ackType == ackType) return &kind;
    return nullptr;
}

}  // namespace Platform
