#pragma once
// The consent SDK, in its local form: the choice is a preference and nothing is sent either way. It needs no consent
// of its own unless `required` is set, so the game's rules by country decide who is asked.
#include "Script/Game.h"

namespace Platform {

NAMED_ENUM(ConsentStatus, Unknown = 0, NotRequired, Required, Obtained)
NAMED_ENUM(PrivacyOptionsRequirementStatus, Unknown = 0, NotRequired, Required)

struct ConsentMode {
    bool AnalyticsStorage = false, AdStorage = false, AdUserData = false, AdPersonalization = false;
};

class DorleCorex : public Tracked {
public:
    struct Failure {
        int code = 0;
        std::string text;
    };
    using Outcome = std::optional<Failure>;  // empty when the step has finished

    static DorleCorex& Instance() { return Runtime::Current().Service<DorleCorex>(); }

    void Setup(bool underAgeOfConsent) { m_underAge = underAgeOfConsent; }
    Routine<Outcome> LoadConsent();
    Routine<Outcome> RequestConsentIfRequired();
    Routine<Outcome> ManageConsent();  // always asks

    bool GetConsentValue() const;
    ConsentStatus GetConsentStatus() const;  // Unknown until the consent has been loaded
    PrivacyOptionsRequirementStatus GetPrivacyOptionsRequirementStatus() const;
    ConsentMode GetConsentMode() const;
    std::string GetEncodedTCString() const { return {}; }  // there are no vendors to encode a consent for

    bool required = false;  // for tests and the console

private:
    bool m_loaded = false, m_underAge = false;
};

}  // namespace Platform
