// A purchase: the store charges, the game server grants, and only then is the payment finished with the store. A
// payment that gets no further stays with the store until the next retry.
#include "Script/Platform/Bridge/LumoSDKObject.h"

#include "Script/Data/Options/DebugOptions.h"
#include "Script/Framework/KXUtil.h"
#include "Script/Framework/TimeLimit.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Bridge/PurchaseKind.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"

namespace {

using namespace Platform;
using ZormaPlus::Corex::ZPPlugController;

bool IsSuccess(std::string_view message) { return message.empty() || message == "SUCCESS"; }

void ProcessAnalytics_InApp(const Record& ack, const PurchaseKind::Verdict& verdict, const PayInfo& payment,
                            const PriceInfo& price) {
    const auto& login = ServerInfo::Instance()->m_ConnectAck;
    if (verdict.is_first_purchase && login && login->from_created_day < 1)
        Platform::Analytics::SendEvent("is_payer_24h");
    Platform::Analytics::SendRevenue("af_purchase", payment.transaction_id, price.currency, price.price);
    Platform::Analytics::CustomEvent_Result(&ack, payment.transaction_id, payment.store_product_id);
}

}  // namespace

LumoSDKObject::Purchase_Respone LumoSDKObject::NewPurchase(std::string_view inAppID, std::optional<int> promotionIDN) {
    Purchase_Respone purchase(inAppID);
    if (promotionIDN) purchase.SetUserPayload(*promotionIDN);
    return purchase;
}

void LumoSDKObject::Begin(const std::type_info& ackType, Purchase_Respone purchase, OnEnd onEnd) {
    if (m_isPurchasing) return onEnd({ResponseCode::LOGIC_FAIL, nullptr});
    Start(RunPurchase(PurchaseKind::Of(ackType), std::move(purchase), std::move(onEnd)));
}

Routine<> LumoSDKObject::RunPurchase(const PurchaseKind* kind, Purchase_Respone purchase, OnEnd onEnd) {
    Outcome<Record> outcome;
    m_isPurchasing = true;
    try {
        outcome = co_await Buy(kind, std::move(purchase));
    } catch (const std::exception& e) {
        LogException(e);
    } catch (const Stopped&) {  // a popup went with its scene
        if (Ended()) throw;
    }
    m_isPurchasing = false;
    onEnd(outcome);
}

Routine<LumoSDKObject::Outcome<Record>> LumoSDKObject::Buy(const PurchaseKind* kind, Purchase_Respone purchase) {
    if (!kind) co_return Outcome<Record>();  // nobody pays for what could not be reported
    if (LumoPayment()) {
        const ZormaPlus::Corex::ZPArguments order{purchase.payInfo.store_product_id, purchase.payInfo.user_payload};
        const ZPPlugController::Result result = co_await ZPPlugController::Instance().Ask("Purchase", order);
        purchase.Set(result.text);
    }
    ResponseCode& code = purchase.respone.respone_code;
    if (code == ResponseCode::SUCCESS && !purchase.IsDev && purchase.payInfo.pay_id.empty())
        code = ResponseCode::UNKNOWN;
    if (code != ResponseCode::SUCCESS) {
        PlatformScreens::Now().Toast(purchase.respone.ErrorText());
        co_await NextFrame();
        co_return Outcome<Record>{code, nullptr};
    }

    if (const std::string& forced = DebugOptions::Current().Pay_id; !forced.empty()) purchase.payInfo.pay_id = forced;
    const Reported reported = co_await Report(kind, std::move(purchase));
    if (reported.PurcahseCS) co_await ShowCSPopup(*reported.PurcahseCS);
    co_return reported.outcome;
}

Routine<LumoSDKObject::Reported> LumoSDKObject::Report(const PurchaseKind* kind, Purchase_Respone purchase) {
    const PayInfo& payment = purchase.payInfo;
    const int64_t buyer = ServerInfo::Instance()->AccountIdx;
    if (!co_await Within(ServerInfo::ConnectionLimitSeconds, ServerInfo::CanSend)) co_return Reported();
    const PriceInfo price = co_await Get_PriceInfo(payment.store_product_id);
    PurchaseKind::Report report = kind->makeReport(purchase, price);
    if (!report || ServerInfo::Instance()->AccountIdx != buyer) co_return Reported();

    const std::shared_ptr<Record> ack = co_await *report;
    const std::optional<PurchaseKind::Verdict> verdict = ack ? kind->verdictOf(*ack) : std::nullopt;
    if (!verdict) co_return Reported();

    Reported reported{{ResponseCode::SUCCESS, ack}};
    if (IsSuccess(verdict->result_message)) {
        reported.outcome.delivered = !verdict->is_duplicated;
        if (reported.outcome.delivered) {
            ProcessAnalytics_InApp(*ack, *verdict, payment, price);
            if (kind->onGranted) kind->onGranted(*ack);
        }
        kind->finishWith == PurchaseKind::eFinishWith::AnswerIds
            ? FinishPurchase(verdict->transaction_id, verdict->pay_id)
            : FinishPurchase(payment.transaction_id, payment.pay_id);
        *verdict->is_success = true;
    } else if (verdict->result_message == NameOf(ePurchaseError::DUPLICATED)) {
        FinishPurchase(payment.transaction_id, payment.pay_id);
    } else {
        reported.PurcahseCS = payment.SupportRecord(KXUtil::StringToEnum<ePurchaseError>(verdict->result_message));
    }
    co_return reported;
}

void LumoSDKObject::FinishPurchase(const std::string& transactionId, const std::string& payId) {
    if (DebugOptions::IsFinishPurcahse() && LumoPayment())
        ZPPlugController::Instance().Run("FinishPurchase", {transactionId, payId});
}

Routine<> LumoSDKObject::ShowCSPopup(PurchaseCS purchaseCS) {
    KeepSupportRecord(purchaseCS);
    co_await PlatformScreens::Now().ShowSupport(purchaseCS);
}

void LumoSDKObject::KeepSupportRecord(const PurchaseCS& record) {
    auto stored = PlayerPrefsInfo::GetInfoByAccount<PlayerPrefsInfo::CS_Info>().value_or(PlayerPrefsInfo::CS_Info());
    for (const auto& known : stored.List_CS)
        if (known && known->transactionID == record.transactionID) return;
    stored.List_CS.push_back(std::make_shared<PurchaseCS>(record));
    PlayerPrefsInfo::SetInfoByAccout(stored);
}
