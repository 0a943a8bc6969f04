/*
 * Gives three builders their tables, in which a row joins the name a caller uses to the SDK's key
 * and the form in which the value is written. A constructor hands its table to ZPMapBuilder, which
 * keeps a span of it and one value slot per row, so a table must outlive its builders; as
 * constexpr arrays at namespace scope these do. Set finds the slot by the row's name, and Build
 * walks the rows from top to bottom, so moving a row moves its key in the result. A row with a
 * name alone accepts a value that Build never writes.
 */
#include "Script/Platform/Sdk/ZPBuilders.h"

#include "Script/Platform/Sdk/Constants.h"
#include "Script/Platform/Sdk/ZPKeys.h"

namespace ZormaPlus::Corex {

namespace {

using namespace Constants;
using enum ZPMapBuilder::eForm;

// clang-format off
constexpr ZPMapBuilder::Member RequestMembers[] = {
    {"AppId", Params::APP_ID, Text},
    {"AppKey", Params::APP_KEY, Text},
    {"AppSecret", Params::APP_SECRET, Text},
    {"AppVersion", Params::APP_VERSION, Text},
    {"Udid", Params::UDID, Text},
    {"AccessToken", Params::ACCESS_TOKEN, Text},
    {"Email", Params::EMAIL, Text},
    {"Password", Params::PASSWORD, Text},
    {"OsVersion", Params::OS_VERSION, Text},
    {"DeviceCd", Params::DEVICE_CD, Name},
    {"Locale", Params::LOCALE, Name},
    {"ExtraInfo", Params::EXTRA_INFO, Text},
    {"DeviceToken", Params::DEVICE_TOKEN, Text},
    {"InappId", Params::INAPP_ID, Text},
    {"CheckFirst", Params::CHECK_FIRST_YN, YesNo},
    {"Receipt", Params::RECEIPT, Text},
    {"ProductId", Params::PRODUCT_ID, Text},
    {"PayId", Params::PAY_ID, Text},
    {"ExternAccessToken", Params::EXTERN_ACCESS_TOKEN, Text},
    {"MemberId", Params::MEMBER_ID, Text},
    {"MemberIds", Params::MEMBERIDS, Text},
    {"Member_Ids", Params::MEMBER_IDS, Text},
    {"Allow", Params::ALLOW, Word},
    {"Message", Params::MESSAGE, Text},
    {"Nickname", Params::NICKNAME, Text},
    {"ProfileImgUrl", Params::PROFILE_IMG_URL, Text},
    {"PhoneNumber", Params::PHONE_NUMBER, Text},
    {"Code", Params::CODE, Text},
    {"Use", Params::USE, Word},
    {"AppFriendOnly", Params::APP_FRIEND_ONLY, Digit},
    {"ZPFriendOnly", Params::ZP_FRIEND_ONLY, YesNo},
    {"Score", Params::SCORE, Number},
    {"ItemTitle"},
    {"Start", Params::START, Number},
    {"Size", Params::SIZE, Number},
    {"NewFriend", Params::NEW_FRIEND, YesNo},
    {"Provider", Params::PROVIDER, Name},
    {"ProviderClientId", Params::PROVIDER_CLIENT_ID, Text},
    {"ProviderUserSrl", Params::PROVIDER_USER_SRL, Text},
    {"ProviderAccessToken", Params::PROVIDER_ACCESS_TOKEN, Text},
    {"ProviderRefershToken", Params::PROVIDER_REFRESH_TOKEN, Text},
    {"Ci", Params::CI, Text},
    {"CiIssueDate", Params::CI_ISSUE_DATE, Text},
    {"Ad", Params::AD_YN, YesNo},
    {"AdNight", Params::AD_NIGHT_YN, YesNo},
    {"MemberCi", Params::MEMBER_CI, Text},
    {"ChosenMemberId", Params::CHOSEN_MEMBER_ID, Number},
    {"MobSvc", Params::MOB_SVC_YN, YesNo},
    {"Privacy", Params::PRIVACY_YN, YesNo},
    {"Offline", Params::OFFLINE, Text},
    {"IsForce", Params::IS_FORCE, YesNo},
    {"Gender", Params::GENDER, Text},
    {"DistrictSrl", Params::DISTRICT_SRL, Number},
    {"CountrySrl", Params::COUNTRY_SRL, Number},
    {"Depth", Params::DEPTH, Number},
};

// The names here begin in lower case and are compared exactly, so "AppId" fits RequestMembers but
// throws here, and agreePrivary has to be passed as it is spelt. The form of provider differs too:
// an empty text is still written, and an enumeration passed for it is held as its number, where
// Provider in RequestMembers holds the member's name. With isEditor, false leaves the key out
// instead of writing "False". The rows without a key at the end let a caller set and read those
// members without an exception, though they never reach the map.
constexpr ZPMapBuilder::Member RecordMembers[] = {
    {"appId", Params::APP_ID, Number},
    {"appKey", Params::APP_KEY, Text},
    {"appSecret", Params::APP_SECRET, Text},
    {"appVersion", Params::APP_VERSION, Text},
    {"udid", Params::UDID, Text},
    {"accessToken", Params::ACCESS_TOKEN, Text},
    {"checkToken", Params::CHECK_TOKEN, Text},
    {"lumoWebToken", Params::LUMO_WEB_TOKEN, Text},
    {"osVersion", Params::OS_VERSION, Text},
    {"deviceCd", Params::DEVICE_CD, Name},
    {"snsCd", Params::SNS_CD, Name},
    {"locale", Params::LOCALE, Name},
    {"extraInfo", Params::EXTRA_INFO, Text},
    {"deviceToken", Params::DEVICE_TOKEN, Text},
    {"inappId", Params::INAPP_ID, Text},
    {"checkFirst", Params::CHECK_FIRST_YN, YesNo},
    {"receipt", Params::RECEIPT, Text},
    {"productId", Params::PRODUCT_ID, Text},
    {"payId", Params::PAY_ID, Text},
    {"externUserSrl", Params::EXTERN_USER_SRL, Text},
    {"memberId", Params::MEMBER_ID, Text},
    {"memberIds", Params::MEMBERIDS, Text},
    {"member_ids", Params::MEMBER_IDS, Text},
    {"code", Params::CODE, Text},
    {"use", Params::USE, Word},
    {"score", Params::SCORE, Number},
    {"start", Params::START, Number},
    {"size", Params::SIZE, Number},
    {"provider", Params::PROVIDER, TextEvenEmpty},
    {"providerClientId", Params::PROVIDER_CLIENT_ID, Text},
    {"providerUserSrl", Params::PROVIDER_USER_SRL, Text},
    {"providerAccessToken", Params::PROVIDER_ACCESS_TOKEN, Text},
    {"providerRefreshToken", Params::PROVIDER_REFRESH_TOKEN, Text},
    {"appleAuthCode", Params::APPLE_AUTH_CODE, Text},
    {"ad", Params::AD_YN, YesNo},
    {"adNight", Params::AD_NIGHT_YN, YesNo},
    {"chosenMemberId", Params::CHOSEN_MEMBER_ID, Number},
    {"mobSvc", Params::MOB_SVC_YN, YesNo},
    {"privacy", Params::PRIVACY_YN, YesNo},
    {"isForce", Params::IS_FORCE, YesNo},
    {"districtSrl", Params::DISTRICT_SRL, Number},
    {"countrySrl", Params::COUNTRY_SRL, Number},
    {"depth", Params::DEPTH, Number},
    {"agreeMarketing", Params::AGREE_MARKETING_YN, YesNo},
    {"agreeMobileService", Params::AGREE_MOBILE_SERVICE_YN, YesNo},
    {"agreeLumo", Params::AGREE_LUMO_YN, YesNo},
    {"agreePrivary", Params::AGREE_PRIVACY_YN, YesNo},
    {"token", Params::TOKEN, Text},
    {"packageList", Params::PACKAGE_LIST, Text},
    {"option1", Params::OPTION1, Text},
    {"option2", Params::OPTION2, Text},
    {"option3", Params::OPTION3, Text},
    {"option4", Params::OPTION4, Text},
    {"option5", Params::OPTION5, Text},
    {"captcha", Params::CAPTCHA, Text},
    {"feeling", Params::FEELING, Text},
    {"accountSrl", Params::ACCOUNT_SRL, Text},
    {"merge", Params::MERGE_YN, YesNo},
    {"version", Params::VERSION, Text},
    {"platformCd", Params::PLATFORM_CD, Name},
    {"adTermsAgree", Params::AD_TERMS_AGREE_YN, YesNo},
    {"adNightAgree", Params::AD_NIGHT_AGREE_YN, YesNo},
    {"storeId", Params::STOREID, Text},
    {"tid", Params::TID, Text},
    {"userPayload", Params::USERPAYLOAD, Text},
    {"signedData", Params::SIGNEDDATA, Text},
    {"data", Params::DATA, Text},
    {"gameAuth", Params::GAMEAUTH, Text},
    {"referrer", Params::REFERRER, Text},
    {"deviceId", Params::DEVICE_ID, Text},
    {"isReview", Params::IS_REVIEW, Word},
    {"rewardOnly", Params::REWARD_ONLY, Word},
    {"rewardId", Params::REWARD_ID, Text},
    {"snsUserSrl", Params::SNS_USER_SRL, Text},
    {"block", Params::BLOCK, Word},
    {"useYn", Params::USE_YN, Word},
    {"isEditor", Params::EDITOR, WordIfTrue},
    {"releaseymd"},
    {"allow"},
    {"message"},
    {"itemTitle"},
    {"memberCi"},
    {"deleteZp"},
    {"deleteContact"},
    {"trackingId"},
    {"category"},
    {"action"},
};

// These values go out with their JSON type, not as texts: an AppId of 7 stays the number 7, and an
// enumeration becomes its number because no row has the form Name. AppKey and AppSecret are
// written even when they were never set, so their keys are present in any built set.
// ExternalPlatformCode is left out for -1, while 0 counts as a real code and is written. The iOS
// rows and WsaAppVersion have no key, so setting them changes nothing in the JSON.
constexpr ZPMapBuilder::Member PropertyMembers[] = {
    {"AppId", Properties::APP_ID, Value},
    {"AppKey", Properties::APP_KEY, ValueEvenNone},
    {"AppSecret", Properties::APP_SECRET, ValueEvenNone},
    {"DisplaySdkVersion", Properties::DISPLAY_SDK_VERSION, Value},
    {"RequestTimeout", Properties::REQUEST_TIMEOUT, Value},
    {"RequireAgeVerification", Properties::REQUIRE_AGE_VERIFICATION, Value},
    {"EnableCameraGalleryProfile", Properties::ENABLE_CAMERA_GALLERY_PROFILE, Value},
    {"AllowOldPolicy", Properties::ALLOW_OLD_POLICY, Value},
    {"ShareUdid", Properties::SHARE_UDID, Value},
    {"IS_DSA", Properties::DSA, Value},
    {"USE_Urlsession", Properties::USE_URLSESSION, Value},
    {"OpenInspectionAlert", Properties::OPEN_INSPECTION_ALERT, Value},
    {"FirebaseAuthUse", Properties::FIREBASE_AUTH_USE, Value},
    {"UseAnalytics", Properties::USE_ANALYTICS, Value},
    {"UseFacebookADTracking", Properties::USE_FACEBOOK_AD_TRACKING, Value},
    {"TargetServer", Properties::TARGET_SERVER, Value},
    {"LogLevel", Properties::LOG_LEVEL, Value},
    {"UseRetryUnfinishedPurchaseOnLogin", Properties::USE_RETRY_UNFINISHED_PURCHASE_ONLOGIN, Value},
    {"ExtraSessionInfo", Properties::EXTRA_SESSION_INFO, Value},
    {"ExternalPlatformSessionId", Properties::EXTERNAL_PLATFORM_SESSION_ID, Value},
    {"ExternalPlatformCode", Properties::EXTERNAL_PLATFORM_CODE, CodeUnlessNone},
    {"ExternalAccessToken", Properties::EXTERNAL_ACCESS_TOKEN, Value},
    {"ExternalNickname", Properties::EXTERNAL_NICKNAME, Value},
    {"ExternalProfileImgUrl", Properties::EXTERNAL_PROFILE_IMG_URL, Value},
    {"AndroidMarket", Properties::ANDROID_TARGET_MARKET, Value},
    {"AndroidScreenOrientation", Properties::ANDROID_SCREEN_ORIENTATION, Value},
    {"AndroidCsboardOrientation", Properties::ANDROID_CSBOARD_ORIENTATION, Value},
    {"AndroidUseImei", Properties::ANDROID_USE_IMEI, Value},
    {"IOSUseNewPurchase"},
    {"iOSPurchaseVersion"},
    {"iOSScreenOrientation"},
    {"iOSCsboardOrientation"},
    {"WsaAppVersion"},
};
// clang-format on

}  // namespace

// The other two constructors delegate to this one, so the device and the locale are in place
// before they set their own members.
ParamBuilder::ParamBuilder() : ZPMapBuilder(RequestMembers) {
    // Both rows have the form Name, so the enumeration overload of Set stores the names of the
    // members instead of their numbers. A later Set of either one replaces this start value.
    Set("DeviceCd", DeviceCd::IPHONE).Set("Locale", Locale::KR);
}
// An empty token is held but left out by Build, as the form of AccessToken is Text.
ParamBuilder::ParamBuilder(std::string_view accessToken) : ParamBuilder() { Set("AccessToken", accessToken); }
// The id is a text here, unlike the int that PropertyBuilder takes.
ParamBuilder::ParamBuilder(std::string_view appId, std::string_view appKey, std::string_view appSecret)
    : ParamBuilder() {
    // Each of the three is left out on its own when empty, so a set with an id alone builds
    // without complaint.
    Set("AppId", appId).Set("AppKey", appKey).Set("AppSecret", appSecret);
}

// No value is set and no row of the table writes an unset one, so Build gives a map without keys
// until the caller sets something.
ZPParams::ZPParams() : ZPMapBuilder(RecordMembers) {}

// Without any further Set, Build writes nine keys: the seven numbers below as 0, and AppKey and
// AppSecret as none.
PropertyBuilder::PropertyBuilder() : ZPMapBuilder(PropertyMembers) {
    // An unset member of the form Value would be missing from the JSON, so these start at 0 to be
    // written from the outset. RequestTimeout is not in the list and stays out until it is set.
    // The names are looked up in PropertyMembers, so renaming a row there without changing it here
    // makes the constructor throw.
    for (std::string_view number : {"AppId", "TargetServer", "LogLevel", "ExternalPlatformCode", "AndroidMarket",
                                    "AndroidScreenOrientation", "AndroidCsboardOrientation"})
        Set(number, 0);
}
// Runs after the zeros are set, so appId replaces the 0 of AppId while the other numbers keep
// theirs.
PropertyBuilder::PropertyBuilder(int appId, std::string_view appKey, std::string_view appSecret) : PropertyBuilder() {
    // An empty key or secret is written as an empty text, since their form skips the test for
    // emptiness.
    Set("AppId", appId).Set("AppKey", appKey).Set("AppSecret", appSecret);
}

}  // namespace ZormaPlus::Corex
