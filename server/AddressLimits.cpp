#include "server/AddressLimits.h"

#include "engine/net/Transport.h"
#include "server/ServerRules.h"

namespace Server {
namespace {
constexpr double WindowSeconds = 3600;
}

bool AddressLimits::Allows(const std::string& address, Deed deed) const {
    const auto found = m_times.find({address, deed});
    const int limit = deed == Deed::NewAccount ? Rules().NewAccountsPerHour : Rules().FailedLoginsPerHour;
    return found == m_times.end() || std::ssize(found->second) < limit;
}

void AddressLimits::Note(const std::string& address, Deed deed) {
    if (!IsLoopbackAddress(address)) m_times[{address, deed}].push_back(TheTransport().Now());
}

void AddressLimits::ForgetOld() {
    const double oldest = TheTransport().Now() - WindowSeconds;
    for (auto& [key, times] : m_times)
        while (!times.empty() && times.front() < oldest) times.pop_front();
    std::erase_if(m_times, [](const auto& entry) { return entry.second.empty(); });
}

}  // namespace Server
