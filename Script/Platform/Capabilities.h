#pragma once
// What an adapter can offer. The game reaches adapters through these interfaces, mostly by way of the facades AD,
// Analytics, GameLogin and RequestAuth.
#include "Script/Platform/Analytics/EventArgument.h"

enum class eCameraStep : int32_t;
namespace PacketData {
enum class LoginPlatform : int32_t;
}

namespace Platform {

// Billboards in the stadium.
class IAD {
public:
    virtual ~IAD() = default;
    virtual void InitGameAD() = 0;
    virtual void SetGameAD(eCameraStep camera) = 0;
    virtual void ReleaseGameAD() = 0;
    virtual bool IsEnable() const = 0;
    virtual void SetEnable(bool isEnable) = 0;
    virtual void SetDebugMode(bool debugMode) = 0;
    virtual bool IsDebugMode() const = 0;
};

// An analytics service. An adapter overrides what its service takes; the other calls are dropped.
class IAnalytics {
public:
    virtual ~IAnalytics() = default;
    virtual void SetUser(const std::string& id) = 0;
    virtual void SetUserProperty(std::string_view /*name*/, const JsonValue& /*property*/) {}
    virtual void SetMetaData(std::string_view /*name*/, const JsonValue& /*property*/) {}
    virtual void SendEvent(std::string_view /*key*/) {}
    virtual void SendRevenue(const Revenue& /*revenue*/) {}
    virtual void SendAdRevenue(const AdImpression& /*impressionData*/) {}
    virtual void SendAdRevenue(std::string_view /*adType*/, double /*revenue*/) {}
    virtual void CustomEvent(std::string_view /*key*/, const EventArguments& /*arg*/) {}
    virtual void OnApplicationPause(bool /*pauseStatus*/) {}
    virtual void OnApplicationQuit() {}
};

class IGameLogin {
public:
    using OnLogin = Callback<const std::string&, const std::string&>;  // the access token and the member id

    virtual ~IGameLogin() = default;
    virtual void Login(OnLogin resultCallback) = 0;
    virtual std::string GetLoginID() const = 0;
    virtual void SetLoginID(const std::string& /*id*/) {}  // only the developer login has an id to choose
    virtual std::string GetAccessToken() const = 0;
    virtual std::string GetNation() const = 0;
    virtual bool IsGuest() const = 0;
    virtual PacketData::LoginPlatform GetLoginPlatformType() = 0;
    virtual void TermOfService() = 0;
    virtual void PrivacyPolicy() = 0;
    virtual void PersonalCollect() = 0;
    virtual bool IsAdvertiseTerm() const = 0;  // notifications are allowed by day
    virtual bool IsAdvertiseNightTerm() const = 0;
    virtual void SetAdvertisePolicy(bool boxAlert, bool nightAlert) = 0;
    virtual bool IsAutoLogin() const = 0;  // the login goes on without the developer's id panel
};

// The player's consent to local notifications.
class INotification {
public:
    virtual ~INotification() = default;
    virtual void SetLocalPush(bool allow) = 0;
    virtual bool IsLocalPush() const = 0;
};

// How a player may be targeted with adverts: the consent SDK asks him, the game asks him, he may opt out, or no
// consent is needed.
NAMED_ENUM(eTypeTargetAD, None = 0, OptIn_CMP, OptIn_QuillBar, OptOut_QuillBar, OptOut)

// A service that must be told the player's privacy choices.
class IRequestAuth {
public:
    enum eConsent { None = 0, AnalyticsStorage = 1, AdStorage = 2, AdUserData = 4, AdPersonalization = 8 };

    virtual ~IRequestAuth() = default;
    // The permission to track for advertising, which this platform does not have to ask for.
    virtual void RequestIDFA(const Callback<int>& /*statusCallback*/) {}
    virtual int GetIDFA() const { return 0; }
    virtual void SetPrivacyInfo(eTypeTargetAD /*typeTargetAD*/, bool /*isBetterAD*/, eConsent /*privcyType*/) {}
};

// A social network.
class ISNS {
public:
    virtual ~ISNS() = default;
    virtual void Login(Callback<const std::string&> onResult) = 0;  // the user's id; empty when it failed
    virtual void Logout() = 0;
};

}  // namespace Platform
