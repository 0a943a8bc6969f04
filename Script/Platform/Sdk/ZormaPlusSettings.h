#pragma once
// The app's registration with the platform SDK and the SDK's options, read from Settings/ZormaPlusSettings.txt.
#include "Script/Platform/Sdk/Constants.h"

namespace ZormaPlus::Corex {

struct ZormaPlusSettings : Record {
    static ZormaPlusSettings& Instance();  // this game's own copy; the defaults when the file is missing

    int32_t ZormaAppId = 0;
    std::string ZormaAppKey, ZormaAppSecret;  // credentials: never logged
    Constants::TargetServer TargetServer{};
    Constants::LogLevel LogLevel = Constants::LogLevel::DEBUG;
    bool useDsa = false;  // selects the global hosts
    std::string liveHost, liveGlobalHost, qaHost, qaGlobalHost;

    bool SupportGoogleGame = false, FirebaseAuthUse = false;
    std::string GoogleGameAppId, GoogleGidClientId, GcmSenderId, FacebookAppId, FacebookClientToken, FirebaseAppId,
        FirebaseSenderId;

    Constants::Android::Market AndroidMarket = Constants::Android::Market::GOOGLEPLAY;
    Constants::Android::ScreenOrientation AndroidScreenOrientation = Constants::Android::ScreenOrientation::LANDSCAPE,
                                          AndroidCSBoardOrientation = Constants::Android::ScreenOrientation::LANDSCAPE;
    Constants::iOS::SupportedScreenOrientation iOSScreenOrientation = Constants::iOS::SupportedScreenOrientation::ALL,
                                               iOSCSBoardOrientation = Constants::iOS::SupportedScreenOrientation::ALL;
    Constants::iOS::PurchaseVersion iOSPurchaseVersion = Constants::iOS::PurchaseVersion::V3;
    bool iOSAnalytics = true;
    std::string iOSAnalyticsDescription = "input IDFA Get Description", WsaAppVersion;
    int32_t WindowsBrowserHeight = 640, WindowsBrowserWidth = 480;

    FIELDS(ZormaAppId, ZormaAppKey, ZormaAppSecret, TargetServer, LogLevel, useDsa, liveHost, liveGlobalHost, qaHost,
           qaGlobalHost, SupportGoogleGame, FirebaseAuthUse, GoogleGameAppId, GoogleGidClientId, GcmSenderId,
           FacebookAppId, FacebookClientToken, FirebaseAppId, FirebaseSenderId, AndroidMarket, AndroidScreenOrientation,
           AndroidCSBoardOrientation, iOSScreenOrientation, iOSCSBoardOrientation, iOSPurchaseVersion, iOSAnalytics,
           iOSAnalyticsDescription, WsaAppVersion, WindowsBrowserHeight, WindowsBrowserWidth)

    // Not called by the game itself.
    bool IsValid() const;            // logs what the registration lacks
    std::string GetBaseUrl() const;  // of the target server's API; empty while none is chosen
};

}  // namespace ZormaPlus::Corex
