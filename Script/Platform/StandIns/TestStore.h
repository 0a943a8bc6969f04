#pragma once
// The ledger of the store that takes no money: the payments that were made and not yet finished, kept in the player's
// folder so that they survive a crash.
#include "Script/Game.h"
#include "engine/data/Json.h"

namespace Platform {

class TestStore {
public:
    static constexpr std::string_view FileName = "test-store.json";
    static constexpr std::string_view Currency = "XTS";  // the ISO code that is reserved for tests
    // A payment that was listed so often counts as refunded; else a refused one would haunt the player for ever.
    static constexpr int MostListings = 3;

    struct Buyer {
        std::string member, server;
    };

    TestStore();
    static TestStore& Instance() { return Runtime::Current().Service<TestStore>(); }

    // The payment in the form of LumoSDKObject::PayInfo; none when it could not be written down.
    std::optional<JsonValue> Charge(const Buyer& buyer, std::string_view product, std::string_view userPayload);
    bool Finish(std::string_view idOrToken, std::string_view payId);  // false when there is no such payment
    JsonValue ListUnfinished(const Buyer& buyer);
    size_t UnfinishedCount() const { return m_entries.size(); }

private:
    struct Entry {
        Buyer buyer;
        JsonValue payment;
        int listings = 0;
    };
    bool Save() const;

    std::filesystem::path m_file;  // empty: memory only
    std::vector<Entry> m_entries;
};

}  // namespace Platform
