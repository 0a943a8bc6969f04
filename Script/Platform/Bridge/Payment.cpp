#include "Script/Platform/Bridge/Payment.h"

#include "Script/Data/Tables/KFSLocalization.h"
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Data/Tables/OfferTables.h"
#include "Script/Framework/Single.h"
#include "Script/Platform/LiveLog.h"
#include "Script/Records/ServerTime.h"

DESCRIBE(Platform::PayInfo)

namespace Platform {

namespace {

using ZormaPlus::Corex::Constants::ErrorCode;

constexpr std::pair<ResponseCode, ePurchaseError> ResponseErrors[] = {
    {ResponseCode::TIMEOUT, ePurchaseError::TIMEOUT},
    {ResponseCode::HTTP_STATUS_FAIL, ePurchaseError::HTTP_STATUS_FAIL},
    {ResponseCode::LOGIC_FAIL, ePurchaseError::LOGIC_FAIL},
    {ResponseCode::USER_CANCEL, ePurchaseError::USER_CANCEL},
    {ResponseCode::UNKNOWN, ePurchaseError::UNKNOWN},
};

// The reasons for MARKET_FAIL.
constexpr std::pair<ErrorCode, ePurchaseError> MarketErrors[] = {
    {ErrorCode::API_ERR_PAY_USER_CANCEL, ePurchaseError::USER_CANCEL},
    {ErrorCode::API_ERR_PAY_GOOGLE_ITEM_UNAVAILABLE, ePurchaseError::API_ERR_PAY_GOOGLE_ITEM_UNAVAILABLE},
    {ErrorCode::API_ERR_PAY_GOOGLE_NOT_SUPPORTED, ePurchaseError::API_ERR_PAY_GOOGLE_NOT_SUPPORTED},
    {ErrorCode::API_ERR_PAY_GOOGLE_DEVELOPER, ePurchaseError::API_ERR_PAY_GOOGLE_DEVELOPER},
    {ErrorCode::API_ERR_PAY_GOOGLE_ITEM_NOT_OWNED, ePurchaseError::API_ERR_PAY_GOOGLE_ITEM_NOT_OWNED},
    {ErrorCode::API_ERR_PAY_VERIFY, ePurchaseError::API_ERR_PAY_VERIFY},
    {ErrorCode::API_ERR_PAY_ZPSVR_INTERNAL_ERROR, ePurchaseError::API_ERR_PAY_ZPSVR_INTERNAL_ERROR},
    {ErrorCode::API_ERR_PAY_LIMIT_EXCEED, ePurchaseError::API_ERR_PAY_LIMIT_EXCEED},
    {ErrorCode::API_ERR_PAY_NEED_VERIFY, ePurchaseError::API_ERR_PAY_NEED_VERIFY},
    {ErrorCode::API_ERR_PAY_NOT_FIRST, ePurchaseError::API_ERR_PAY_NOT_FIRST},
};

std::string TextOf(ePurchaseError error) {
    const auto* row = TableOf<PurchaseErrorTable>().Get(error);
    return row ? KFSLocalization::Get(row->Purchase_Key) : NameOf(error);
}

// A code that the table lacks reads as UNKNOWN, followed by its number.
template<class Code, size_t Count>
std::string TextOf(const std::pair<Code, ePurchaseError> (&errors)[Count], Code code) {
    for (const auto& [known, error] : errors)
        if (known == code) return TextOf(error);
    return TextOf(ePurchaseError::UNKNOWN) + (code == Code{} ? "" : Format("[{0}]", static_cast<int>(code)));
}

void LogPayload(const std::string& text) { LogLive(eLOG_TITLE::PURCHASE_INAPP, text); }

}  // namespace

PurchaseCS PayInfo::SupportRecord(ePurchaseError error) const {
    PurchaseCS record;
    record.inAppID = store_product_id;
    record.payID = pay_id;
    record.transactionID = transaction_id;
    record.errorCode = error;
    return record;
}

std::string Respone::ErrorText() const {
    return respone_code == ResponseCode::MARKET_FAIL ? TextOf(MarketErrors, result_code)
                                                     : TextOf(ResponseErrors, respone_code);
}

Purchase_Respone::Purchase_Respone(std::string_view inAppID) {
    payInfo.store_product_id = inAppID;
    payInfo.purchased_time = std::to_string(ServerTime().ToUnix() * 1000);
}

void Purchase_Respone::Set(std::string_view message) {
    const JsonValue answer = ReadJson(message).value_or(nullptr);
    IsDev = false;
    respone.respone_code =
        static_cast<ResponseCode>(answer["response_code"].Int(static_cast<int>(ResponseCode::UNKNOWN)));
    if (respone.respone_code == ResponseCode::SUCCESS) {
        payInfo = FromJson<PayInfo>(answer["value"].Json()).value_or(PayInfo());
    } else {
        respone.result_code = static_cast<ErrorCode>(answer["value"]["result_code"].Int());
    }
}

void Purchase_Respone::SetUserPayload(int value) {
    payInfo.user_payload = std::to_string(value);
    LogPayload("SetUserPayload : " + payInfo.user_payload);
}

int Purchase_Respone::GetUserPayload(int otherwise) const {
    if (payInfo.user_payload.empty()) LogPayload("GetUserPayload IS NULL : ");
    return static_cast<int>(ReadInt(payInfo.user_payload).value_or(otherwise));
}

}  // namespace Platform
