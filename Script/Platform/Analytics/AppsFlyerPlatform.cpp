/*
 * Turns the game's analytics calls into records for the attribution service of AnalyticsSink.
 * Events pass through a fixed list that both filters and renames them, while user, advert revenue
 * and consent calls each become one record with named values. Nothing here checks that Init or
 * StartSDK has run, so the caller keeps that order.
 */
#include "Script/Platform/Analytics/AppsFlyerPlatform.h"

#include "Script/Platform/PlatformSettings.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"

namespace Platform {

namespace {

using enum AnalyticsSink::eService;

struct EventInfo {
    std::string_view key;
    std::string_view value = {};  // the name under which it is sent; empty: the key
};

// SendEvent drops a key that is missing here, without a log line. The second name is needed only
// where the sent name differs: "finish_first_match" goes out as "af_first_match", "af_login" as
// itself.
constexpr EventInfo EventInfos[] = {
    {"af_login"},
    {"af_login_3"},
    {"af_login_7"},
    {"af_fileload_2"},
    {"af_fileload_3"},
    {"af_tutorial_Lineup"},
    {"iT_loading_out", "af_tutorial_completion"},
    {"finish_first_match", "af_first_match"},
    {"is_payer_24h"},
};

}  // namespace

void AppsFlyerPlatform::Init() {
    m_Init = true;
    AnalyticsSink::Add(
        Attribution, "init",
        {{"app_key", Trim(PlatformSettings::Current().attributionKey)}, {"app_id", ""}, {"debug", true}});
}

void AppsFlyerPlatform::StartSDK() { AnalyticsSink::Add(Attribution, "start"); }

void AppsFlyerPlatform::SetUser(const std::string& id) { AnalyticsSink::Add(Attribution, "user", {{"id", id}}); }

void AppsFlyerPlatform::SendEvent(std::string_view key) {
    const auto info = std::ranges::find(EventInfos, key, &EventInfo::key);
    if (info != std::end(EventInfos)) AnalyticsSink::Add(Attribution, info->value.empty() ? key : info->value);
}

// An impression without a revenue is still recorded, with 0 as its amount.
void AppsFlyerPlatform::SendAdRevenue(const AdImpression& impressionData) {
    AnalyticsSink::Add(Attribution, "ad_revenue",
                       {{"network", impressionData.adNetwork},
                        {"mediation", "IronSource"},
                        {"currency", "USD"},
                        {"revenue", impressionData.revenue.value_or(0)},
                        {"country", impressionData.country},
                        {"ad_unit", impressionData.adFormat},
                        {"ad_type", impressionData.adFormat},
                        {"placement", impressionData.placement}});
}

void AppsFlyerPlatform::SendAdRevenue(std::string_view adType, double revenue) {
    const bool isBillboard = adType == "anzu" || adType == "adverty";
    AnalyticsSink::Add(Attribution, "ad_revenue",
                       {{"network", adType},
                        {"mediation", isBillboard ? "Custom" : "IronSource"},
                        {"currency", "USD"},
                        {"revenue", revenue}});
}

void AppsFlyerPlatform::SetPrivacyInfo(eTypeTargetAD typeTargetAD, bool isBetterAD, eConsent privcyType) {
    // Under OptIn_CMP each answer comes from its own bit of privcyType; under the other opt-in
    // both copy isBetterAD. OptIn_CMP with AdUserData alone gives data_usage true and
    // ads_personalization false, whatever isBetterAD says.
    const bool askedBySdk = typeTargetAD == eTypeTargetAD::OptIn_CMP;
    if (!askedBySdk && typeTargetAD != eTypeTargetAD::OptIn_QuillBar)
        return AnalyticsSink::Add(Attribution, "consent", {{"subject_to_gdpr", false}});
    AnalyticsSink::Add(Attribution, "consent",
                       {{"subject_to_gdpr", true},
                        {"data_usage", askedBySdk ? (privcyType & AdUserData) != 0 : isBetterAD},
                        {"ads_personalization", askedBySdk ? (privcyType & AdPersonalization) != 0 : isBetterAD}});
}

}  // namespace Platform
