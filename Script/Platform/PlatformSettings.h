#pragma once
// Addresses and keys of the outside services, read from Settings/Platform.txt. With the addresses empty, as they are
// shipped, nothing leaves the machine.
#include "Script/Game.h"

namespace Platform {

struct PlatformSettings : Record {
    static PlatformSettings& Current();  // this game's own copy

    // Scheme and host, as "https://example.org". An empty site leaves its pages as bare paths, such as "/terms".
    std::string partnerSite, supportSite, sdkSite;
    std::string locationService;  // tells the country by IP address; empty: the look-up fails at once
    std::string timeServer;       // "host" or "host:port", for a developer's tool alone
    std::string storePage;        // the store's page for app details; empty: the game shows a page of its own
    std::string packageId;
    std::string loadBalancer;  // tells the state and the address of the server "Live"

    std::string productionApiKey, productionHmacKey, stagingApiKey, stagingHmacKey;  // of the partner's analytics
    std::string rewardedVideoKey, rewardedVideoTestKey, attributionKey, anzuKey;

    bool developerLogin = false;  // set before PlatformManager::Init: DevLoginPlatform takes the login's place
    std::string launchLink;       // the deep link with which the game was opened

    FIELDS(partnerSite, supportSite, sdkSite, locationService, timeServer, storePage, packageId, loadBalancer,
           productionApiKey, productionHmacKey, stagingApiKey, stagingHmacKey, rewardedVideoKey, rewardedVideoTestKey,
           attributionKey, anzuKey, developerLogin, launchLink)
};

}  // namespace Platform
