/*
 * Supplies the stored SDK settings, checks that the app's id, key and secret are filled in, and
 * builds the API address from the target server and the useDsa switch.
 */
#include "Script/Platform/Sdk/ZormaPlusSettings.h"

#include "Script/Platform/OwnSettings.h"

DESCRIBE(ZormaPlus::Corex::ZormaPlusSettings)

namespace ZormaPlus::Corex {

ZormaPlusSettings& ZormaPlusSettings::Instance() {
    return Platform::OwnSettings<ZormaPlusSettings>("ZormaPlusSettings");
}

bool ZormaPlusSettings::IsValid() const {
    // Only the first gap is logged, in the order ID, Key, Secret.
    const char* missing = ZormaAppId < 1           ? "ID"
                          : ZormaAppKey.empty()    ? "Key"
                          : ZormaAppSecret.empty() ? "Secret"
                                                   : nullptr;
    if (missing) LogError(Format("You didn't specify a ZormaPlus App {0}.", missing));
    return !missing;
}

std::string ZormaPlusSettings::GetBaseUrl() const {
    // A host left empty gives an empty address.
    const auto apiOf = [](const std::string& host) { return host.empty() ? "" : "https://" + host + "/api"; };
    switch (TargetServer) {
    case Constants::TargetServer::LUMO_LIVE: return apiOf(useDsa ? liveGlobalHost : liveHost);
    case Constants::TargetServer::LUMO_QA: return apiOf(useDsa ? qaGlobalHost : qaHost);
    default: return {};
    }
}

}  // namespace ZormaPlus::Corex
