#include "Script/Platform/Sdk/PropertyBuilder.h"

#include "Script/Platform/Sdk/Constants.h"
#include "Script/Platform/Sdk/ZPKeys.h"

namespace ZormaPlus::Corex {

namespace {

using namespace Constants;
using enum ZPMapBuilder::eForm;

// clang-format off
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

PropertyBuilder::PropertyBuilder() : ZPMapBuilder(PropertyMembers) {
    for (std::string_view number : {"AppId", "TargetServer", "LogLevel", "ExternalPlatformCode", "AndroidMarket",
                                    "AndroidScreenOrientation", "AndroidCsboardOrientation"})
        Set(number, 0);
}
PropertyBuilder::PropertyBuilder(int appId, std::string_view appKey, std::string_view appSecret) : PropertyBuilder() {
    Set("AppId", appId).Set("AppKey", appKey).Set("AppSecret", appSecret);
}

}  // namespace ZormaPlus::Corex
