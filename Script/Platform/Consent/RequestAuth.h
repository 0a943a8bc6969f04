#pragma once
// Passes the player's privacy choices to every adapter that must know them.
#include "Script/Platform/Capabilities.h"

namespace Platform {

struct ConsentMode;

struct RequestAuth {
    static void SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, const ConsentMode& consentMode);
    static void SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, IRequestAuth::eConsent consent);
    static IRequestAuth::eConsent GetConsent(const ConsentMode& consentMode);

    // Not called by the game itself.
    static void RequestIDFA(const Callback<int>& callback);
    static int GetIDFA();
};

}  // namespace Platform
