#include "server/Economy/Payments.h"

#include "Script/Data/Tables/OfferTables.h"
#include "Script/Data/Tables/ShopInfoTable.h"
#include "Script/Network/Messages/Shop.h"
#include "engine/base/Secrets.h"
#include "server/Accounts/Secrets.h"
#include "server/Clubs/ClubNews.h"
#include "server/Economy/Offers.h"
#include "server/Economy/PiggyBank.h"
#include "server/Economy/Promotions.h"
#include "server/Economy/Seasons.h"
#include "server/Economy/Shop.h"
#include "server/GameServer.h"
#include "server/Handlers.h"
#include "server/ServerRules.h"

namespace Server {
namespace {

constexpr std::string_view TestPrefix = "TEST-";
constexpr size_t TestIdDigits = 32;
constexpr const char* Success = "SUCCESS";

constexpr ePurchaseError Delivered = ePurchaseError::None;
constexpr ePurchaseError UnknownProduct = ePurchaseError::NOTEXIST;
constexpr ePurchaseError NotOnOffer = ePurchaseError::REFUND_ITEM_ERROR;

bool IsTestId(std::string_view id) {
    return id.starts_with(TestPrefix) && IsHex(id.substr(TestPrefix.size()), TestIdDigits);
}

// A report holds its proof in a record, in members of its own, or (from a developer) not at all.
template<class Report> PaymentProof ProofOf(const Report& report) {
    if constexpr (requires { report.iap_info; }) return ProofIn(report.iap_info);
    else if constexpr (requires { report.transaction_id; }) return {report.transaction_id, report.pay_id};
    else return {};
}

// For the answers that hold the verdict in members of their own.
template<class Ack> void SetVerdict(Ack& ack, const pd_PurchaseIapResult& verdict) {
    ack.transaction_id = verdict.transaction_id;
    ack.pay_id = verdict.pay_id;
    ack.result_message = verdict.result_message;
    ack.is_success = verdict.is_success;
    ack.is_duplicated = verdict.is_duplicated;
    ack.is_first_purchase = verdict.is_first_purchase;
}

ePurchaseError HandOver(std::optional<Results> delivered, Results& answer) {
    if (!delivered) return NotOnOffer;
    answer = std::move(*delivered);
    return Delivered;
}

ePassCategory PassCategoryOf(const std::string& product) {
    const auto* row = Table<ShopInfoTable>().Get_PassItem(product);
    return row ? row->Category : ePassCategory::None;
}

template<class Report> typename Report::Ack BuyItem(Call& call, const Report& report) {
    typename Report::Ack ack;
    ack.iap_result = Shared(TakePayment(call, ProofOf(report), report.item_id, [&] {
        const pd_ShopItemInfo* item = Table<ShopInfoTable>().Get_ShopItemData(std::string_view(report.item_id));
        if (!item || item->CurrencyType != eGoodsType::CASH || item->SalesType != eSalesType::None)
            return UnknownProduct;
        ack.purchased_item = GrantItem(call, *item, UseSale(call, *item));
        return Delivered;
    }));
    return ack;
}

template<class Report> typename Report::Ack BuyPackage(Call& call, const Report& report) {
    typename Report::Ack ack;
    ack.purchase_iap_result = Shared(TakePayment(call, ProofOf(report), report.item_id, [&] {
        ShopInfoTable& shop = Table<ShopInfoTable>();
        if (const auto* row = shop.Get_PackageData(report.item_id, 0); row && row->CurrencyType == eGoodsType::CASH)
            return HandOver(DeliverPackage(call, row->PackageIDN), ack.purchased_item);
        if (const auto* product = shop.Get_ExternalPackage(std::string_view(report.item_id)))
            return HandOver(DeliverPromotionProduct(call, *product, report.promotion_idn), ack.purchased_item);
        return UnknownProduct;
    }));
    // The client replaces its list with this one, whatever was bought; a notice would reopen the shop.
    AdvanceOffers(call);
    call.news.packageOpened = false;
    ack.package_infos = PackagesOnOffer(call);
    return ack;
}

template<class Report> typename Report::Ack BuyPass(Call& call, const Report& report) {
    using enum ePassCategory;
    typename Report::Ack ack;
    SetVerdict(ack, TakePayment(call, ProofOf(report), report.item_id, [&] {
                   const ePassCategory category = PassCategoryOf(report.item_id);
                   if (category != SeasonPass && category != PlatinumPass && category != PlatinumPassUpgrade)
                       return UnknownProduct;
                   const pe_ItemType ticket =
                       category == SeasonPass ? pe_ItemType::GoldPassTicket : pe_ItemType::PlatinumPassTicket;
                   if (!CanGetPass(call, ticket) ||
                       (category == PlatinumPassUpgrade && !call.account.pass.is_goldenpass))
                       return NotOnOffer;
                   GrantPass(call, ticket);
                   ack.seasonpass_data = Shared(call.account.pass);
                   return Delivered;
               }));
    return ack;
}

template<class Report> typename Report::Ack BuyFund(Call& call, const Report& report) {
    using enum ePassCategory;
    typename Report::Ack ack;
    SetVerdict(ack, TakePayment(call, ProofOf(report), report.item_id, [&] {
                   const ePassCategory category = PassCategoryOf(report.item_id);
                   if (category != GrowthFundLevel && category != GrowthFundLeague) return UnknownProduct;
                   bool& owned = category == GrowthFundLevel ? call.account.user.GrowthfundLv
                                                             : call.account.user.GrowthfundTrophy;
                   return std::exchange(owned, true) ? NotOnOffer : Delivered;
               }));
    return ack;
}

PurchasePiggyBankIAPAck Handle(Call& call, const PurchasePiggyBankIAP& report) {
    PurchasePiggyBankIAPAck ack;
    SetVerdict(ack, TakePayment(call, ProofOf(report), report.store_id, [&] {
                   const auto* product = Table<PiggyBankTable>().Get(report.store_id);
                   return product ? HandOver(BreakPiggyBank(call, product->PiggyBankIDN), ack.purchased_item)
                                  : UnknownProduct;
               }));
    ack.piggybank_info = PiggyBankInfo(call.account);
    return ack;
}

PurchaseSeasonpassCheckAck Handle(Call& call, const PurchaseSeasonpassCheck& request) {
    constexpr int NoPass = 0, GoldenPass = 1, NothingToBuy = 2;
    const pd_SeasonPassData& pass = call.account.pass;
    const bool open = request.season_idn == pass.seasonpass_idn && CanGetPass(call, pe_ItemType::PlatinumPassTicket);
    PurchaseSeasonpassCheckAck ack;
    ack.result = !open ? NothingToBuy : pass.is_goldenpass ? GoldenPass : NoPass;
    return ack;
}

}  // namespace

PaymentProof ProofIn(const std::shared_ptr<pd_PurchaseIap>& info) {
    return info ? PaymentProof{info->transaction_id, info->pay_id} : PaymentProof{};
}

pd_PurchaseIapResult TakePayment(Call& call, PaymentProof proof, const std::string& product,
                                 const std::function<ePurchaseError()>& deliver) {
    const ServerOptions& options = call.transaction.server.Options();
    AccountStore& store = call.transaction.Store();
    if (proof.transactionId.empty() && options.dev)
        proof.transactionId = proof.payId = std::string(TestPrefix) + RandomHex(TestIdDigits / 2);
    pd_PurchaseIapResult verdict;
    verdict.transaction_id = proof.transactionId;
    verdict.pay_id = proof.payId;

    ePurchaseError error = Delivered;
    if (const auto payer = store.FindPayer(proof.transactionId)) {
        verdict.is_duplicated = *payer == call.account.idx;
        if (!verdict.is_duplicated) error = ePurchaseError::DUPLICATED;
    } else if (!options.testStore || !IsTestId(proof.transactionId) || call.IsBanned()) {
        error = ePurchaseError::FAILURE;
    } else if ((error = deliver()) == Delivered) {
        store.AddPayment(proof.transactionId, call.account.idx, product, call.now);
        PostClubGift(call, product);
        verdict.is_first_purchase = call.account.firstPurchaseAt == DateTime();
        if (verdict.is_first_purchase) call.account.firstPurchaseAt = call.now;
    }
    verdict.is_success = error == Delivered;
    verdict.result_message = verdict.is_success ? Success : NameOf(error);  // the client reads an empty one as success
    return verdict;
}

bool HonoursPayment(const Call& call, DateTime offerEnd) {
    return call.now <= offerEnd + TimeSpan::Hours(Rules().LatePaymentHours);
}

void AddPaymentHandlers(HandlerTable& table) {
    table.Add<PurchaseIAPItem>(BuyItem<PurchaseIAPItem>);
    table.Add<PurchaseIAPItemDev>(BuyItem<PurchaseIAPItemDev>);
    table.Add<PurchaseIAPPackage>(BuyPackage<PurchaseIAPPackage>);
    table.Add<PurchaseIAPPackageDev>(BuyPackage<PurchaseIAPPackageDev>);
    table.Add<PurchaseSeasonPassIAP>(BuyPass<PurchaseSeasonPassIAP>);
    table.Add<PurchaseSeasonPassIAPDev>(BuyPass<PurchaseSeasonPassIAPDev>);
    table.Add<PurchaseGrowthFundIAP>(BuyFund<PurchaseGrowthFundIAP>);
    table.Add<PurchaseGrowthFundIAPDev>(BuyFund<PurchaseGrowthFundIAPDev>);
    table.Add<PurchasePiggyBankIAP>(Handle);
    table.Add<PurchaseSeasonpassCheck>(Handle);
}

}  // namespace Server
