#include "Script/Platform/Bridge/LumoSDKObject.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Framework/TimeLimit.h"
#include "Script/Platform/Bridge/StoreProducts.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Platform/StandIns/TestStore.h"
#include "Script/Records/GameConfig.h"
#include "engine/app/Machine.h"

namespace {

using namespace Platform;
using namespace ZormaPlus::Corex;

constexpr double PurchasePriceLimitSeconds = 5;
constexpr double MillionthsPerUnit = 1'000'000;

PriceInfo TablePrice(const std::string& inAppID) { return {"USD", StoreProducts::TablePrices().Get(inAppID)}; }

CurrencyForm FormOf(const std::string& currency) {
    if (currency == TestStore::Currency) return StoreProducts::TestCurrencyForm();
    // A currency that no locale uses is written by its code, never with the sign of another.
    return TheMachine().CurrencyFormOf(currency).value_or(CurrencyForm{.symbol = currency, .symbolLast = true});
}

}  // namespace

void LumoSDKObject::SetLocalPriceInfo() {
    dic_shopitem.Clear();
    for (const auto& [inAppID, price] : StoreProducts::TablePrices())
        dic_shopitem.Add(inAppID, {.currency = "", .price = price, .isLocal = true});
}

std::vector<std::string> LumoSDKObject::GetProductList() {
    if (dic_shopitem.Empty()) SetLocalPriceInfo();
    std::vector<std::string> products;
    for (const auto& [inAppID, price] : dic_shopitem) products.push_back(inAppID);
    return products;
}

Routine<bool> LumoSDKObject::Get_PriceLocalizationAsync(std::vector<std::string> prdocutList, double timeOut) {
    if (!LumoPayment()) co_return true;
    const Answer<bool> answer;
    const auto onPrices = [self = Ref(this), prdocutList, answer](const std::string& text) {
        if (self) self->TakePrices(prdocutList, ReadJson(text).value_or(nullptr)["value"]);
        answer.Set(true);
    };
    ZPPlugController::Instance().Run("GetPriceLocalization", {JsonValue(prdocutList)},
                                     ZPEventHandler{onPrices, [answer](const std::string&) { answer.Set(false); }});
    if (co_await Within(timeOut, [answer] { return answer.Done(); })) co_return *answer.Value();
    LogError("Time out");
    co_return false;
}

// Merges the answer into the cache: the prices that were not asked for stay.
void LumoSDKObject::TakePrices(const std::vector<std::string>& products, const JsonValue& value) {
    m_storeCurrency = value["price_currency_code"].Text();
    CurruntNumberFormatInfo = FormOf(m_storeCurrency);
    for (const std::string& inAppID : products)
        dic_shopitem.Set(inAppID,
                         {m_storeCurrency, ReadFloat(value["price"][inAppID].Text()).value_or(0) / MillionthsPerUnit});
}

Routine<LumoSDKObject::PriceInfo> LumoSDKObject::Get_PriceInfo(std::string inAppID) {
    if (!dic_shopitem.Has(inAppID)) {
        std::vector<std::string> products(1, inAppID);
        co_await Get_PriceLocalizationAsync(std::move(products), PurchasePriceLimitSeconds);
    }
    co_return dic_shopitem.Has(inAppID) ? dic_shopitem.Get(inAppID) : TablePrice(inAppID);
}

bool LumoSDKObject::IsStoreOpen() { return !GameConfig::IsInit() || GameConfig::IsTestStoreOpen(); }

std::string LumoSDKObject::GetPriceText(const std::string& inappID, float rate) {
    if (!IsStoreOpen()) return KFSLocalization::Get("Shop_NotSold");
    if (dic_shopitem.Empty()) SetLocalPriceInfo();
    const PriceInfo info = dic_shopitem.Has(inappID) ? dic_shopitem.Get(inappID) : TablePrice(inappID);
    if (info.price == 0) return "Unknown";
    // A price that the store has not quoted is never written in the store's currency.
    const bool isQuoted = !m_storeCurrency.empty() && info.currency == m_storeCurrency;
    return CurrencyText(info.price * static_cast<double>(rate),
                        isQuoted ? CurruntNumberFormatInfo : StoreProducts::TestCurrencyForm());
}
