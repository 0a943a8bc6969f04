#include "Script/Platform/StandIns/Faults.h"

namespace Platform {

std::optional<Fault> Faults::Take(eStandIn service) {
    const auto due = Instance().m_due.find(service);
    if (due == Instance().m_due.end() || due->second.times <= 0) return {};
    --due->second.times;
    return due->second;
}

}  // namespace Platform
