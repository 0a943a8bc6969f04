// Every operation of the platform SDK, and the few that check or convert their arguments first.
#include "Script/Platform/Sdk/ZPOperation.h"

#include "Script/Platform/Analytics/FirebasePlatform.h"
#include "Script/Platform/Sdk/ZPPlugController.h"
#include "Script/Platform/Sdk/ZormaPlusSettings.h"

namespace ZormaPlus::Corex {

namespace {

// Serves CheckPublisherPolicy(nation_cd): when the nation is none, the call goes out with the
// handler's id alone. An empty text is not absent and is still passed on, which is the difference
// from IsEmpty.
bool IsAbsent(const JsonValue& argument) { return argument.IsNone(); }
// Has two uses: the two OpenTermsAndPolicy rows with parameters drop trailing empty arguments by
// it, and the checks below refuse an empty first argument. As dropping works from the end, a
// nation with an empty anchor sends the nation alone, whereas an empty nation before a filled
// anchor stays, so that the anchor keeps its place.
bool IsEmpty(const JsonValue& argument) { return argument.Text().empty(); }

// Adds a second log line with the SDK's method, after the row's own line. For LogoutAllOtherDevice
// it reads "ZP::AOS logoutAllOtherDevice", with the small first letter of the call and not the
// capital of the signature. The arguments are neither read nor changed.
bool LogPlatformCall(const ZPOperation& operation, ZPArguments&) {
    Log(Format("ZP::AOS {0}", operation.Method()));
    // True lets the operation go on to the SDK.
    return true;
}

// Gates the rows that work through Firebase Auth, LeaveMember among them although its name does
// not tell. The setting is read on each call, so a change to it takes effect with the next
// operation.
bool NeedsFirebaseAuth(const ZPOperation& operation, ZPArguments& arguments) {
    // With the setting on, the result is that of LogPlatformCall, so these rows log the SDK's
    // method as well and then proceed.
    if (ZormaPlusSettings::Instance().FirebaseAuthUse) return LogPlatformCall(operation, arguments);
    Log("ZP::Set Firebase Auth Use Property for use Firebase Auth API");
    // Stops the operation without an exception. The log line above is the one sign this function
    // gives, so a caller that waits for an answer learns nothing from it here.
    return false;
}

// Refuses PushPublish whatever its arguments are. The empty call of that row would not do so by
// itself: OpenWebView and CheckAuthCredential have an empty call too, but no function to prepare
// them, and so they raise nothing here.
bool NotAvailable(const ZPOperation& operation, ZPArguments&) {
    // Names the operation and not the method, which is empty for this row. The type is
    // logic_error, so a handler for the invalid_argument that Find throws catches this one only if
    // it also takes the common base.
    throw std::logic_error(Format("{0} is not available on this platform", operation.Name()));
}

// Prepares SetUserIdAndProperties by adding the application's id to the user's properties. It
// indexes two arguments without checking their number, so it depends on arguments that fit the
// signature. Both checks come before the map is changed, so a refused call leaves the arguments as
// they were and writes no line here.
bool AddAppId(const ZPOperation&, ZPArguments& arguments) {
    // One message covers both causes: an empty user id, or no default Firebase app at the time of
    // the call.
    if (IsEmpty(arguments[0]) || !Platform::FirebasePlatform::HasDefaultApp())
        throw std::invalid_argument("userId or Firebase Instance null");
    // A caller's own appId is refused and not overwritten, in line with the way Build treats a key
    // that is set twice. It also means that passing the same map again after it was changed here
    // fails.
    if (arguments[1].Has("appId")) throw std::invalid_argument("The key appId is set twice");
    // The id goes in as text, so an id of 7 becomes "7" and not the number 7.
    arguments[1].Set("appId", std::to_string(ZormaPlusSettings::Instance().ZormaAppId));
    // The row's own log text is empty, so this line takes its place and appears only once the
    // checks have passed.
    Log("ZP::SetUserIdAndProperties : " + arguments[0].Text());
    return true;
}

// Guards EventTracking and leaves its arguments unchanged. An event needs a name and at least one
// parameter: a name with an empty map is refused, although such a map fits the signature and Find
// accepts it.
bool NeedsEvent(const ZPOperation&, ZPArguments& arguments) {
    // The name and the count are tested before Firebase is asked, and the first failure ends the
    // test. The message is the same for the three causes, so it does not tell which of them
    // applied.
    if (IsEmpty(arguments[0]) || arguments[1].Count() == 0 || !Platform::FirebasePlatform::HasDefaultApp())
        throw std::invalid_argument("eventName or eventParam or Firebase Instance null");
    // Logs the name alone; the parameters do not appear. As with AddAppId, the row has an empty
    // log text, and a refused event leaves no line from here.
    Log("ZP::EventTracking : " + arguments[0].Text());
    return true;
}

// From a list of the names of Android::Permission to the one text that the SDK takes.
bool JoinPermissions(const ZPOperation&, ZPArguments& arguments) {
    // Collects full names as strings of their own, so nothing in them refers to the list when it
    // is replaced below.
    std::vector<std::string> names;
    // The prefix goes before each entry, so callers pass bare names. With CAMERA and RECORD_AUDIO
    // the result is the prefix and CAMERA, a colon, then the prefix and RECORD_AUDIO. A name that
    // already has the prefix would get it twice.
    for (const JsonValue& permission : arguments[0].Items())
        names.push_back(std::string(ZPPlugController::PERMISSION_PREFIX) + permission.Text());
    // Changes the argument from a list to a text. That has to happen after Find has matched the
    // row, whose signature asks for a list and would not fit a text. The row has no isOmitted, so
    // the text is passed on even when the list was empty.
    arguments[0] = Join(names, ":");
    return true;
}

using enum ePending;

// clang-format off
constexpr ZPOperation Operations[] = {
    {"Initialize(json jsonString)", "setProperties(jsonString)", "ZP::Initialize - jsonString:\n{0}"},
    {"SetProperties(json jsonString)", "setProperties(jsonString)", "ZP::SetProperties\n{0}"},

    // Web pages
    {"OpenCustomerCenter()", "openCustomerCenter('', '')", "ZP::OpenCustomerCenter"},
    {"OpenCustomerCenter(nation_cd)", "openCustomerCenter(nation_cd, '')", "ZP::OpenCustomerCenter nation : {0}"},
    {"OpenCustomerCenter(forceLang, typeCd)", "openCustomerCenter(forceLang, typeCd)",
     "ZP::OpenCustomerCenter force_lang : {0} {1}"},
    {"OpenTermsAndPolicy()", "openTermsAndPolicy()", "ZP::OpenTermsAndPolicy"},
    {"OpenTermsAndPolicy(nationCd)", "openTermsAndPolicy(nationCd)", "ZP::OpenTermsAndPolicy nation_cd : {0}",
     None, nullptr, IsEmpty},
    {"OpenTermsAndPolicy(nationCd, anchor)", "openTermsAndPolicy(nationCd, anchor)",
     "ZP::OpenTermsAndPolicy nation_cd : {0} anchor : {1}", None, nullptr, IsEmpty},
    {"OpenPrivacyPolicy(nationCd)", "openPrivacyPolicy(nationCd)", "ZP::OpenPrivacyAndPolicy"},
    {"OpenPersonalPolicy()", "openPersonalPolicy()", "ZP::OpenPersonalPolicy"},
    {"OpenWebView(url)", "", "ZP::openWebView"},

    // Logins and accounts
    {"LoginByGamePlayIdGuest()", "loginByGamePlayIdGuest(callId)", "ZP::LoginByGamePlayIdGuest", OnLogin},
    {"LoginByGamePlayIdGuestCache()", "loginByGamePlayIdGuestCache(callId)", "ZP::LoginByGamePlayIdGuestCache",
     OnLogin},
    {"LoginByGlobalGuest()", "loginByGlobalGuest(callId)", "ZP::LoginByGamePlayIdGuest_DMQ", OnLogin},
    {"LogoutWithGooglePlay()", "logoutWithGooglePlay(callId)", "ZP::LogoutWithGooglePlay", OnLogin},
    {"LoginByProviderSNS(provider, providerUserSrl, accessToken, accesstokenSecret, appleAuthCode)",
     "LoginByProviderSNS(callId, provider, providerUserSrl, accessToken, accesstokenSecret)",
     "ZP::LoginByProviderSNS", OnLogin},
    {"ConflictCheck(provider, providerUserSrl)", "ConflictCheck(callId, provider, providerUserSrl)",
     "ZP::ConflictCheck"},
    {"SwapMemberGuestToSNS(provider, providerUserSrl)", "swapMemberGuestToSNS(callId, provider, providerUserSrl)",
     "ZP::SwapMemberGuestToSNS", OnLogin},
    {"CheckOldMember(username, password)", "checkOldMember(callId, username, password)", "ZP::checkOldMember"},
    {"LogoutAllOtherDevice()", "logoutAllOtherDevice(callId)", "ZP::LogoutAllOtherDevice",
     OnLogoutAllOtherDevice, LogPlatformCall},
    {"LoginByFirebaseAuth(provider)", "loginByFirebaseAuth(callId, provider)", "ZP::LoginByFirebaseAuth",
     OnLogin, NeedsFirebaseAuth},
    {"LogoutByFirebaseAuth()", "logoutByFirebaseAuth(callId)", "ZP::LogoutByFirebaseAuth",
     OnLogout, NeedsFirebaseAuth},
    {"AutoLoginWithFirebaseAuth()", "autoLoginWithFirebaseAuth(callId)", "ZP::AutoLoginWithFirebaseAuth",
     OnLogin, NeedsFirebaseAuth},
    {"LinkSNSWithFirebaseAuth(provider)", "linkSNSWithFirebaseAuth(callId, provider)", "ZP::LinkSNSWithFirebaseAuth",
     OnLink, NeedsFirebaseAuth},
    {"UnlinkSNSFromAuth(provider)", "unlinkSNSFromAuth(callId, provider)", "ZP::UnlinkSNSFromAuth",
     OnUnlink, NeedsFirebaseAuth},
    {"FirebaseMemberForSwap(conflictMemberId, provider, providerSNSSrl)",
     "firebaseMemberForSwap(callId, conflictMemberId, provider, providerSNSSrl)", "ZP::FirebaseMemberForSwap",
     OnSwap, NeedsFirebaseAuth},
    {"LeaveMember(int delayDay)", "leaveMember(callId, delayDay)", "ZP::LeaveNowMember", OnLeave, NeedsFirebaseAuth},
    {"LogoutByProviderSNS()", "LogoutByProviderSNS()", "ZP::LoginByProviderSNS UDID Cache Delete"},
    {"CheckInspection()", "checkInspection()", "ZP::checkInspection"},
    {"CheckAuthCredential()", "", "ZP::checkAuthCredential"},

    // Purchases and prices
    {"Purchase(storeInAppId)", "purchase(storeInAppId)", "ZP::Purchase - storeInAppId:{0}", OnPurchase},
    {"Purchase(storeInAppId, flag isFirstPay)", "purchase(storeInAppId, isFirstPay)",
     "ZP::Purchase - storeInAppId:{0}, isFirstPay: {1}", OnPurchase},
    {"Purchase(storeInAppId, userPayload)", "purchase(storeInAppId, userPayload)",
     "ZP::Purchase - storeInAppId:{0}, userPayload:{1}", OnPurchase},
    {"Purchase(storeInAppId, flag isFirstPay, userPayload, ci, ciIssueDate)",
     "purchase(storeInAppId, isFirstPay, userPayload, ci, ciIssueDate)",
     "ZP::Purchase - storeInAppId:{0}, isFirstPay: {1}, userPayload: {2}, ci:{3}, ciIssueDate:{4}", OnPurchase},
    {"PurchaseSub(toStoreInAppId, fromStoreInAppId, userPayload, updown, int ratioType)",
     "purchaseSub(toStoreInAppId, fromStoreInAppId, userPayload, ratioType)",
     "ZP::PurchaseSub tier Change {3} - From storeInAppId:{1} to:{0}, userPayload: {2},ration: {4}", OnPurchase},
    {"RegisterPromotion()", "registerpromotion()", "ZP::Purchase - RegisterPromotion"},
    {"UnregisterPromotion()", "unregisterpromotion()", "ZP::Purchase - UnregisterPromotion"},
    {"RetryUnfinishedPurchase()", "retryUnfinishedPurchase(callId)", "ZP::RetryUnfinishedPurchase"},
    {"FinishPurchase(purchaseId, payId)", "finishPurchase(purchaseId, payId)",
     "ZP::FinishPurchase - purchaseId:{0}, payId:{1}"},
    {"FinishPurchaseWithToken(purchaseToken, payId)", "finishPurchaseWithToken(purchaseToken, payId)",
     "ZP::FinishPurchase - purchaseId:{0}, payId:{1}"},
    {"RestoreCompletedPurchases()", "", "ZP::Restore", OnRestoreCompleted},
    {"RestoreAllTransaction()", "", "ZP::RestoreAllTransaction", OnRestoreCompletedPurchases},
    {"GetPriceLocalization(list productID)", "getPriceLocalization(productID)",
     "ZP::PriceLocalization product count: {0}", OnPriceLocalization},
    {"GetPriceLocalization(list productID, long measure)", "getPriceLocalization(productID, measure)",
     "ZP::PriceLocalization product count: {0}", OnPriceLocalization},
    {"GetPriceLocalizationSubs(list productID)", "getPriceLocalizationSubs(productID)",
     "ZP::PriceLocalization product count: {0}", OnPriceLocalization},
    {"GetPriceLocalizationSubs(list productID, long measure)", "getPriceLocalizationSubs(productID, measure)",
     "ZP::PriceLocalization product count: {0}", OnPriceLocalization},
    {"GetPriceLocalizationCache(list productID, nation_cd)", "getPriceLocalizationCache(productID, nation_cd, callId)",
     "ZP::PriceLocalizationCache product count: {0}", OnPriceLocalizationCache},
    {"CheckSubscriptionStatus(int beforeMonth)", "checkSubscriptionStatus(callId, beforeMonth)",
     "ZP::CheckSubscriptionStatus beforeMonth: {0}", OnCheckSubscriptionStatus},

    // Consents and policies
    {"SetAdvertisePolicy(flag adTermsAgree, flag adNightAgree)", "setAdvertisePolicy(adTermsAgree, adNightAgree)",
     "ZP::SetAdvertisePolicy - adTermsAgree:{0}, adNightAgree:{1}"},
    {"SetAdvertisePolicy(flag adTermsAgree, flag adNightAgree, nationCd)",
     "setAdvertisePolicy(adTermsAgree, adNightAgree, nationCd)",
     "ZP::SetAdvertisePolicy - adTermsAgree:{0}, adNightAgree:{1}, nationCd:{2}"},
    {"SetAdvertisePolicy(flag adTermsAgree, flag adNightAgree, flag isShow)",
     "setAdvertisePolicy(adTermsAgree, adNightAgree, isShow)",
     "ZP::SetAdvertisePolicy - adTermsAgree:{0}, adNightAgree:{1}\nisShow:{2}"},
    {"SetAdvertisePolicyLocal(flag adTermsAgree, flag adNightAgree)",
     "setAdvertisePolicyLocal(adTermsAgree, adNightAgree)",
     "ZP::SetAdvertisePolicyLocal - adTermsAgree:{0}, adNightAgree:{1}"},
    {"IsPrivacyPolicy()", "isPrivacyPolicy()", "ZP::isPrivacyPolicy"},
    {"IsMobileService()", "isMobileService()", "ZP::isMobileService"},
    {"IsAdvertiseTerm()", "isAdvertiseTerm()", "ZP::IsAdvertiseTerm"},
    {"IsAdvertiseNightTerm()", "isAdvertiseNightTerm()", "ZP::IsAdvertiseNightTerm"},
    {"CheckPublisherPolicy()", "checkPublisherPolicy(callId)", "ZP::CheckPublisherPolicy", OnCheckPublisherPolicy},
    {"CheckPublisherPolicy(nation_cd)", "checkPublisherPolicy(callId, nation_cd)",
     "ZP::CheckPublisherPolicy nation : {0}", OnCheckPublisherPolicy, nullptr, IsAbsent},
    {"SetPublisherPolicy(flag agree)", "setPublisherPolicy(agree)", "ZP::SetPublisherPolicy"},

    // Pushes and local alarms
    {"IsPushAllow()", "isPushAllow()", "ZP::IsPushAllow"},
    {"SetPushAllow(flag allow)", "setPushAllow(allow)", "ZP::SetPushAllow - allow:{0}"},
    {"PushPublish(list memberIds, message)", "", "ZP::PushPublish - member count: {0}, message:{1}",
     None, NotAvailable},
    {"IsLocalPushAllow()", "isLocalPushAllow()", "ZP::IsLocalPushAllow"},
    {"SetLocalPushAllow(flag allow)", "setLocalPushAllow(allow)", "ZP::SetLocalPushAllow - allow:{0}"},
    {"RegisterAlarm(int alarmId, long intervalTime, jsonMessage)", "registerAlarm(alarmId, intervalTime, jsonMessage)",
     "ZP::RegisterAlarm"},
    {"CancelAlarm(int alarmId)", "cancelAlarm(alarmId)", "ZP::CancelAlarm"},
    {"CancelAllAlarm()", "cancelAllAlarm()", "ZP::CancelAllAlarm"},
    {"CheckScheduleExactAlarms()", "checkScheduleExactAlarms()", "ZP::CheckScheduleExactAlarms"},
    {"RequestScheduleExactAlarm()", "requestScheduleExactAlarm()", "ZP::RequestScheduleExactAlarm"},
    {"SetPushGroup(pushgroup, locale)", "setPushGroup(callId, locale, pushgroup)",
     "ZP::SetPushGroup pushgroup : {0}locale : {1}"},
    {"GetPushGroup()", "getPushGroup(callId)", "ZP::GetPushGroup"},

    // Analytics and logs
    {"LogTrackingEvent(category, action)", "logTrackingEvent(category, action)", "ZP::logTrackingEvent category:{0}"},
    {"SendELK(type, jsonParam)", "sendelk(type, jsonParam)", "ZP::SendELK log : {1}"},
    {"SendDownloadLog(app_version, int status, int file_count, int file_size, jsonParam)",
     "sendDownloadLog(app_version, status, file_count, file_size, jsonParam)", "ZP::SendELK Download log: {4}"},
    {"SetUserIdAndProperties(userId, map userProperties)", "setUserIdAndProperties(userId, userProperties)", "",
     None, AddAppId},
    {"EventTracking(eventName, map eventParam)", "eventTracking(eventName, eventParam)", "", None, NeedsEvent},

    // The SDK's server, and the device
    {"Request(path, jsonParam, method, flag needsLogin, extraInfo)",
     "request(path, jsonParam, method, needsLogin, extraInfo, callId)",
     "ZP::Request - path:{0}, jsonParam: {1}, method:{2}, requireAccessToken:{3}, extraInfo: {4}"},
    {"GetAdvertisingID()", "getAdvertisingID()", "ZP::getAdvertisingID"},
    {"GrantPermissions(list permissions)", "grantPermissions(callId, permissions)", "", None, JoinPermissions},
    {"CheckNetworkStatus()", "checkNetworkStatus()", "ZP::CheckNetworkStatus"},
};
// clang-format on

}  // namespace

// The span views a constexpr array, so it and the references that Find returns stay valid for the
// whole run. Rows of one name must differ in the number or types of their parameters, as a later
// row with the same ones is never reached: SetAdvertisePolicy tells nationCd from isShow by text
// against flag. The names in a call may leave out or reorder those of the signature. PurchaseSub
// logs updown as {3} but does not pass it, and SetPushGroup takes the group first and passes the
// locale first. Numbers in the log text follow the signature.
std::span<const ZPOperation> ZPOperation::All() { return Operations; }

}  // namespace ZormaPlus::Corex
