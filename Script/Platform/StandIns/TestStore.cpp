#include "Script/Platform/StandIns/TestStore.h"

#include "Script/Records/ServerTime.h"
#include "engine/base/Secrets.h"

namespace Platform {

namespace {

std::string NewTestId() {
    constexpr size_t RandomBytes = 16;
    return "TEST-" + RandomHex(RandomBytes);
}

}  // namespace

TestStore::TestStore() {
    const std::filesystem::path& folder = Runtime::Current().PersistentFolder();
    if (folder.empty()) return;
    m_file = folder / FileName;
    const std::optional<Bytes> bytes = ReadFile(m_file);
    const JsonValue stored = bytes ? ReadJson(AsText(*bytes)).value_or(nullptr) : nullptr;
    for (const JsonValue& entry : stored.Items())
        m_entries.push_back({{entry["member"].Text(), entry["server"].Text()},
                             entry["payment"],
                             static_cast<int>(entry["listings"].Int())});
}

std::optional<JsonValue> TestStore::Charge(const Buyer& buyer, std::string_view product, std::string_view userPayload) {
    JsonValue payment;
    payment.Set("store_product_id", product);
    for (const char* id : {"transaction_id", "pay_id", "purchase_token"}) payment.Set(id, NewTestId());
    payment.Set("purchased_time", std::to_string(ServerTime().ToUnix() * 1000));
    payment.Set("user_payload", userPayload);
    m_entries.push_back({buyer, payment});
    if (Save()) return payment;
    m_entries.pop_back();
    return {};
}

bool TestStore::Finish(std::string_view idOrToken, std::string_view payId) {
    const size_t finished = std::erase_if(m_entries, [&](const Entry& entry) {
        const JsonValue& payment = entry.payment;
        return payment["pay_id"].Text() == payId &&
               (payment["transaction_id"].Text() == idOrToken || payment["purchase_token"].Text() == idOrToken);
    });
    return finished > 0 && Save();
}

JsonValue TestStore::ListUnfinished(const Buyer& buyer) {
    JsonValue list = JsonValue::List();
    for (Entry& entry : m_entries) {
        if (entry.buyer.member != buyer.member || entry.buyer.server != buyer.server) continue;
        ++entry.listings;
        list.Add(entry.payment).Set("result_code", "000");
    }
    std::erase_if(m_entries, [](const Entry& entry) { return entry.listings >= MostListings; });
    if (list.Count() > 0) Save();
    return list;
}

bool TestStore::Save() const {
    if (m_file.empty()) return true;
    JsonValue stored = JsonValue::List();
    for (const Entry& entry : m_entries) {
        JsonValue& item = stored.Add(JsonValue::Map());
        item.Set("member", entry.buyer.member);
        item.Set("server", entry.buyer.server);
        item.Set("listings", entry.listings);
        item.Set("payment", entry.payment);
    }
    return WriteFile(m_file, stored.Json());
}

}  // namespace Platform
