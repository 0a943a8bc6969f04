#include "Script/Platform/StandIns/DorleCorex.h"

#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/StandIns/Faults.h"
#include "engine/data/Preferences.h"

namespace Platform {

namespace {
constexpr std::string_view ChoiceKey = "SDK_CONSENT";
}

Routine<DorleCorex::Outcome> DorleCorex::LoadConsent() {
    co_await NextFrame();
    if (const auto fault = Faults::Take(eStandIn::ConsentLoad)) co_return Failure{fault->code, "No consent data"};
    m_loaded = true;
    co_return std::nullopt;
}

Routine<DorleCorex::Outcome> DorleCorex::RequestConsentIfRequired() {
    if (GetConsentStatus() == ConsentStatus::Required) co_return co_await ManageConsent();
    co_await NextFrame();
    co_return std::nullopt;
}

Routine<DorleCorex::Outcome> DorleCorex::ManageConsent() {
    co_await NextFrame();
    if (const auto fault = Faults::Take(eStandIn::ConsentForm)) co_return Failure{fault->code, "No consent form"};
    if (const std::optional<bool> choice = co_await PlatformScreens::Now().AskConsent())
        ThePreferences().Set(ChoiceKey, *choice ? 1 : 0);
    co_return std::nullopt;
}

bool DorleCorex::GetConsentValue() const { return !m_underAge && ThePreferences().Int(ChoiceKey) == 1; }

ConsentStatus DorleCorex::GetConsentStatus() const {
    if (!m_loaded) return ConsentStatus::Unknown;
    if (!required) return ConsentStatus::NotRequired;
    return ThePreferences().Has(ChoiceKey) ? ConsentStatus::Obtained : ConsentStatus::Required;
}

PrivacyOptionsRequirementStatus DorleCorex::GetPrivacyOptionsRequirementStatus() const {
    using enum PrivacyOptionsRequirementStatus;
    return !m_loaded ? Unknown : required ? Required : NotRequired;
}

ConsentMode DorleCorex::GetConsentMode() const {
    const bool given = GetConsentValue();
    return {.AnalyticsStorage = given, .AdStorage = given, .AdUserData = given, .AdPersonalization = given};
}

}  // namespace Platform
