#pragma once
// The game's bridge to the platform SDK: the sign-in and its result, consents and pages, the player's country, the
// prices of the store, and purchases with real money. It lives as long as the app.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Platform/Bridge/Payment.h"
#include "engine/data/Json.h"

namespace Platform {
struct PurchaseKind;
}

class LumoSDKObject : public MonoSingleton<LumoSDKObject> {
public:
    using PayInfo = Platform::PayInfo;
    using PriceInfo = Platform::PriceInfo;
    using Purchase_Respone = Platform::Purchase_Respone;
    using PurchaseCS = ::PurchaseCS;
    using ResponseCode = Platform::ResponseCode;
    using OnLogin = Callback<const std::string&, const std::string&>;  // the access token and the member id

    struct IPLocationInfo : Record {
        std::string Nation, Region;  // two-letter codes; the region of the United States is the state
        FIELDS(Nation, Region)
    };
    struct PushMessage : Record {
        std::string type, title, content, url, title_color, content_color, noti_bg_color, noti_bg_image_url,
            gcm_notification_large_icon;
        std::vector<int32_t> vibrates;
        std::string priority;
        FIELDS(type, title, content, url, title_color, content_color, noti_bg_color, noti_bg_image_url,
               gcm_notification_large_icon, vibrates, priority)
    };

    static constexpr std::string_view GuestKey = "GUEST";  // stored once a guest's sign-in has been accepted

    void OnInitialize() override;
    void InitLumoSDK();         // starts the SDK and forgets the sign-in, the location and the prices
    static bool LumoPayment();  // false: a developer's option skips the store

    // ---- Sign-in. A time-out is tried again a few times; any other failure shows a notice and ends the app.
    void Login(OnLogin afterLogin);
    void LoginByGamePlayIdGuest(OnLogin afterLogin);
    void LoginByGlobalGuest(OnLogin afterLogin);

    // ---- Consents and pages
    static std::string GetAdvertisingID();
    static void SetAdvertisePolicy(bool agreesToTerms, bool agreesAtNight);
    static bool IsAdvertiseTerm();
    static bool IsAdvertiseNightTerm();
    static void SetLocalPush(bool allow);
    static bool IsLocalPush();
    static void SetPublisherPolicy(bool agree);  // answers both of the next two
    static bool IsMobileService();
    static bool IsPrivacyPolicy();

    static std::string HelpUrl();
    static void LumoHelp();
    static void TermOfService();
    static void PrivacyPolicy();
    static void PersonalCollect();

    // ---- Location. Without an answer it falls back to the last one, then to the sign-in's nation.
    Routine<bool> ISetNationAndRegionbyIP();  // whether the look-up service answered

    // ---- Prices
    static bool IsStoreOpen();  // false on a server that delivers nothing for money; prices then say so
    void SetLocalPriceInfo();   // fills the cache from the tables
    std::vector<std::string> GetProductList();
    // False when the store failed or took longer than `timeOut` seconds; a late answer still updates the cache.
    Routine<bool> Get_PriceLocalizationAsync(std::vector<std::string> prdocutList, double timeOut);
    Routine<PriceInfo> Get_PriceInfo(std::string inAppID);
    std::string GetPriceText(const std::string& inappID, float rate = 1);

    // ---- Purchases. T, the server's answer, chooses the kind of product: PurchaseIAPItemAck, PurchaseIAPPackageAck,
    // PurchaseSeasonPassIAPAck, PurchaseGrowthFundIAPAck, PurchasePiggyBankIAPAck or PurchaseWeeklyShopAck.
    //
    //   const auto outcome = co_await LumoSDKObject::Instance()->Purchase<PurchaseIAPItemAck>(item.InAppID());
    //   if (outcome.delivered) KXUtil::Update_PurchaseItem(outcome.ack->purchased_item, eUpdateItem::Default);
    //
    // A purchase ends exactly once, after its toast or support popup, and goes on when its screen closes. One that is
    // started while another runs ends at once with LOGIC_FAIL. The caller applies and presents the goods.
    template<class T> using Outcome = Platform::PurchaseOutcome<T>;
    template<class T> Answer<Outcome<T>> Purchase(std::string_view inappID, std::optional<int> promotionIDN = {}) {
        const Answer<Outcome<T>> answer;
        Begin(typeid(T), NewPurchase(inappID, promotionIDN), [answer](const Outcome<Record>& outcome) {
            answer.Set({outcome.code, std::static_pointer_cast<T>(outcome.ack), outcome.delivered});
        });
        return answer;
    }

    // Delivers the payments that the store has charged and the game has not finished. For every entry to the lobby.
    Routine<> Retry_Purcahse_Item();
    // Stores the record for the account, unless one with its transaction id is there.
    static void KeepSupportRecord(const PurchaseCS& record);

    bool IsGuest = false;
    std::string RegNation;
    std::string LumoSDKMemberID = "Build";  // until a sign-in succeeds
    std::string AccessToken;
    IPLocationInfo IPLocation;
    std::optional<PayInfo> LastPayInfo;  // the payment that the retry has reached last

private:
    Routine<> SignIn(std::string operation, OnLogin afterAct);
    void LoginSucess(const JsonValue& answer);
    void TakePrices(const std::vector<std::string>& products, const JsonValue& value);

    using OnEnd = std::function<void(const Outcome<Record>&)>;
    struct Reported {
        Outcome<Record> outcome;
        std::optional<PurchaseCS> PurcahseCS = {};  // the server has refused the payment
    };
    static Purchase_Respone NewPurchase(std::string_view inAppID, std::optional<int> promotionIDN);
    void Begin(const std::type_info& ackType, Purchase_Respone purchase, OnEnd onEnd);
    Routine<> RunPurchase(const Platform::PurchaseKind* kind, Purchase_Respone purchase, OnEnd onEnd);
    Routine<Outcome<Record>> Buy(const Platform::PurchaseKind* kind, Purchase_Respone purchase);
    Routine<Reported> Report(const Platform::PurchaseKind* kind, Purchase_Respone purchase);
    static void FinishPurchase(const std::string& transactionId, const std::string& payId);
    static Routine<> ShowCSPopup(PurchaseCS purchaseCS);
    Routine<> Redeliver(PayInfo payment);

    OrderedMap<std::string, PriceInfo> dic_shopitem;
    std::string m_storeCurrency;           // empty until the store has answered
    CurrencyForm CurruntNumberFormatInfo;  // of that currency
    bool m_isPurchasing = false;

public:
    // Not called by the game itself.
    static void SetPush(int alarmID, int64_t intervalTime, const PushMessage& message);
    // A purchase with callbacks. `onSuccess` also hears a refusal, and none when the server did not answer.
    template<class T> void Purchase_Item_New(std::string_view inappID, Callback<std::shared_ptr<T>> onSuccess,
                                             Callback<ResponseCode> onFail, std::optional<int> promotionIDN = {}) {
        Purchase_Item_Test<T>(NewPurchase(inappID, promotionIDN), std::move(onSuccess), std::move(onFail));
    }
    template<class T> void Purchase_Item_Test(Purchase_Respone purchase, Callback<std::shared_ptr<T>> onSuccess,
                                              Callback<ResponseCode> onFail) {
        Begin(typeid(T), std::move(purchase), [onSuccess, onFail](const Outcome<Record>& outcome) {
            outcome.code == ResponseCode::SUCCESS ? onSuccess(std::static_pointer_cast<T>(outcome.ack))
                                                  : onFail(outcome.code);
        });
    }
    void logoutWithGooglePlay(Callback<> whenDone);
    static Routine<bool> CheckPublisherPolicy();
};

extern template class MonoSingleton<LumoSDKObject>;
