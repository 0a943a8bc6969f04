#include "Script/Platform/StandIns/LocalFacade.h"

#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Bridge/StoreProducts.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/Sdk/ZPKeys.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Platform/StandIns/DeviceToken.h"
#include "Script/Platform/StandIns/Faults.h"
#include "Script/Records/ServerTime.h"
#include "Script/Session/PlayerPrefsInfo.h"
#include "Script/Session/ServerInfo.h"
#include "engine/app/Machine.h"
#include "engine/data/Preferences.h"

namespace Platform {

namespace {

using namespace ZormaPlus::Corex;
using namespace Constants::Callbacks;
using Constants::ErrorCode;
using Constants::ResponseCode;

// A flag that is kept as a preference. Its setter's argument at `argument` writes it.
struct Flag {
    std::string_view preference, query, setter;
    size_t argument = 0;
};
constexpr Flag Flags[] = {
    {"SDK_TERMS_AGREED", "isMobileService", "setPublisherPolicy"},
    {"SDK_TERMS_AGREED", "isPrivacyPolicy", "setPublisherPolicy"},
    {"SDK_ADVERTISE_DAY", "isAdvertiseTerm", "setAdvertisePolicy"},
    {"SDK_ADVERTISE_DAY", "isAdvertiseTerm", "setAdvertisePolicyLocal"},
    {"SDK_ADVERTISE_NIGHT", "isAdvertiseNightTerm", "setAdvertisePolicy", 1},
    {"SDK_ADVERTISE_NIGHT", "isAdvertiseNightTerm", "setAdvertisePolicyLocal", 1},
    {"SDK_PUSH", "isPushAllow", "setPushAllow"},
    {"SDK_LOCAL_PUSH", "isLocalPushAllow", "setLocalPushAllow"},
};

// Methods that only report something.
constexpr std::string_view Reports[] = {"logTrackingEvent", "sendelk", "sendDownloadLog", "setUserIdAndProperties",
                                        "eventTracking"};

// Methods that are not served and whose answer would be a notice, with the name of that notice.
constexpr std::pair<std::string_view, std::string_view> UnservedNotices[] = {
    {"purchaseSub", onPurchase},
    {"getPriceLocalizationSubs", onPriceLocalization},
};

// Where an answer goes: to a call, or as a notice to nobody in particular.
struct Reply {
    std::string callId;
    std::string_view callback;

    static Reply Notice(std::string_view callback) { return {std::string(ZPPlugController::MainCallId), callback}; }

    void Succeed(JsonValue value) const { Send("", ResponseCode::SUCCESS, std::move(value)); }
    void Fail(ResponseCode code, ErrorCode reason = ErrorCode::API_OK) const {
        JsonValue value;
        value.Set("result_code", static_cast<int>(reason));
        Send("Fail", code, std::move(value));
    }
    // Answers for a fault that a test has asked for; false when there is none.
    bool FailIfAsked(eStandIn service) const {
        const std::optional<Fault> fault = Faults::Take(service);
        if (fault && !fault->silent) Fail(ResponseCode{fault->code}, ErrorCode{fault->reason});
        return fault.has_value();
    }

    void Send(std::string_view suffix, ResponseCode code, JsonValue value) const {
        JsonValue result;
        result.Set("response_code", static_cast<int>(code));
        if (code != ResponseCode::SUCCESS) result.Set("result_msg", NameOf(code));
        result.Set("value", std::move(value));
        Runtime::Current().Post([message = Format("{0}|{1}{2}|{3}", callId, callback, suffix, result.Json())] {
            ZPPlugController::Instance().OnEvent(message);
        });
    }
};

// Reads or writes the flags that the method names; none when it names no flag.
std::optional<JsonValue> UseFlags(std::string_view method, const ZPArguments& arguments) {
    std::optional<JsonValue> answer;
    for (const Flag& flag : Flags) {
        if (flag.query == method) return ThePreferences().Int(flag.preference) == 1;
        if (flag.setter != method) continue;
        ThePreferences().Set(flag.preference, arguments.at(flag.argument).Flag() ? 1 : 0);
        answer.emplace();
    }
    return answer;
}

void Refuse(std::string_view method, const ZPArguments& arguments) {
    LogWarning(Format("The local platform does not serve {0}", method));
    for (const auto& [name, notice] : UnservedNotices)
        if (name == method) return Reply::Notice(notice).Fail(ResponseCode::LOGIC_FAIL);
    for (const ZPOperation& operation : ZPOperation::All()) {
        if (operation.Method() != method) continue;
        const std::vector<std::string_view> passed = operation.Passed();
        const auto place = static_cast<size_t>(std::ranges::find(passed, ZPOperation::CallId) - passed.begin());
        if (place < passed.size()) Reply{arguments.at(place).Text(), onRequest}.Fail(ResponseCode::LOGIC_FAIL);
        return;
    }
}

// "host" of "host:port".
std::string_view HostOf(std::string_view address) { return address.substr(0, address.rfind(':')); }

}  // namespace

JsonValue LocalFacade::Call(std::string_view method, const Arguments& arguments) {
    static constexpr std::pair<std::string_view, void (LocalFacade::*)(const Arguments&)> Served[] = {
        {"loginByGamePlayIdGuest", &LocalFacade::SignIn},
        {"loginByGlobalGuest", &LocalFacade::SignIn},
        {"getPriceLocalization", &LocalFacade::QuotePrices},
        {"purchase", &LocalFacade::Purchase},
        {"finishPurchase", &LocalFacade::FinishPurchase},
        {"finishPurchaseWithToken", &LocalFacade::FinishPurchase},
        {"retryUnfinishedPurchase", &LocalFacade::RetryUnfinishedPurchase},
        {"checkPublisherPolicy", &LocalFacade::CheckPublisherPolicy},
    };
    for (const auto& [name, serve] : Served) {
        if (name != method) continue;
        (this->*serve)(arguments);
        return true;
    }
    if (const std::optional<JsonValue> flag = UseFlags(method, arguments)) return *flag;
    if (method == "initialize" || method == "setProperties") return {};
    if (method == "getAdvertisingID") return Guid().Text();  // all zeros: the id of a device that is not tracked
    if (std::ranges::count(Reports, method) > 0) {
        AnalyticsSink::Add(AnalyticsSink::eService::PlatformSdk, method, {{"arguments", arguments}});
    } else {
        Refuse(method, arguments);
    }
    return {};
}

void LocalFacade::SignIn(const Arguments& arguments) {
    const Reply reply{arguments.at(0).Text(), onLogin};
    if (reply.FailIfAsked(eStandIn::SignIn)) return;
    const std::optional<std::string> token = DeviceToken::For(HostOf(ServerInfo::Instance()->ServerURL));
    if (!token) return reply.Fail(ResponseCode::LOGIC_FAIL);
    m_memberId = DeviceToken::MemberId(*token);
    // There is no other kind of sign-in, so the login need not ask whether a guest's will do.
    PlayerPrefsInfo::SetKey(LumoSDKObject::GuestKey);

    JsonValue value;
    value.Set("access_token", *token);
    JsonValue& member = value.Set("member", JsonValue::Map());
    member.Set("member_id", m_memberId);
    member.Set("is_guest_login", "true");
    member.Set("reg_nation", TheMachine().region.empty() ? "US" : TheMachine().region);
    member.Set("recent_login_dt", ServerTime().ToIso());
    reply.Succeed(std::move(value));
}

void LocalFacade::QuotePrices(const Arguments& arguments) {
    constexpr int64_t MillionthsPerCent = 10'000;
    const Reply reply = Reply::Notice(onPriceLocalization);
    if (reply.FailIfAsked(eStandIn::Prices)) return;
    const OrderedMap<std::string, double> prices = StoreProducts::TablePrices();
    JsonValue value;
    value.Set("price_currency_code", TestStore::Currency);
    value.Set("price_currency_symbol", StoreProducts::TestCurrencyForm().symbol);
    JsonValue& quoted = value.Set("price", JsonValue::Map());
    for (const JsonValue& product : arguments.at(0).Items())
        if (const double* price = prices.Find(product.Text()))
            quoted.Set(product.Text(), std::to_string(std::llround(*price * 100) * MillionthsPerCent));
    reply.Succeed(std::move(value));
}

Routine<> LocalFacade::Sell(Arguments arguments) {
    const Reply reply = Reply::Notice(onPurchase);
    const std::string product = arguments.at(0).Text();
    const auto isText = [](const JsonValue& argument) { return argument.GetKind() == JsonValue::Kind::Text; };
    const auto payload = std::find_if(arguments.begin() + 1, arguments.end(), isText);
    const TestStore::Buyer buyer = Buyer();
    co_await NextFrame();

    if (reply.FailIfAsked(eStandIn::Purchase)) co_return;
    const double price = StoreProducts::TablePrices().Get(product);
    if (price <= 0) co_return reply.Fail(ResponseCode::MARKET_FAIL, ErrorCode::API_ERR_PAY_GOOGLE_ITEM_UNAVAILABLE);
    if (!LumoSDKObject::IsStoreOpen())
        co_return reply.Fail(ResponseCode::MARKET_FAIL, ErrorCode::API_ERR_PAY_GOOGLE_NOT_SUPPORTED);
    if (!co_await PlatformScreens::Now().ConfirmTestPurchase(StoreProducts::NameOnSheet(product),
                                                             CurrencyText(price, StoreProducts::TestCurrencyForm())))
        co_return reply.Fail(ResponseCode::USER_CANCEL);

    const auto payment =
        TestStore::Instance().Charge(buyer, product, payload != arguments.end() ? payload->Text() : "");
    if (!payment) co_return reply.Fail(ResponseCode::MARKET_FAIL, ErrorCode::API_ERR_PAY_ZPSVR_INTERNAL_ERROR);
    reply.Succeed(*payment);
}

void LocalFacade::FinishPurchase(const Arguments& arguments) {
    const bool finished =
        !Faults::Take(eStandIn::Finish) && TestStore::Instance().Finish(arguments.at(0).Text(), arguments.at(1).Text());
    Reply::Notice(onFinishPurchase).Send("", finished ? ResponseCode::SUCCESS : ResponseCode::LOGIC_FAIL, finished);
}

void LocalFacade::RetryUnfinishedPurchase(const Arguments& arguments) {
    const Reply reply{arguments.at(0).Text(), onRetryPurchase};
    if (!reply.FailIfAsked(eStandIn::Retry)) reply.Succeed(TestStore::Instance().ListUnfinished(Buyer()));
}

void LocalFacade::CheckPublisherPolicy(const Arguments& arguments) {
    Reply{arguments.at(0).Text(), onCheckPublisherPolicy}.Succeed(Call("isMobileService", {}).Text());
}

// The server inside the game takes a new port at every start, and a developer's logins all share the device's member.
TestStore::Buyer LocalFacade::Buyer() const {
    const ServerInfo& session = *ServerInfo::Instance();
    const std::string server = session.ServiceType == "Local" ? session.ServiceType : session.ServerURL;
    return {Format("{0}/{1}", m_memberId, session.AccountIdx), server};
}

}  // namespace Platform
