#include "engine/net/Transport.h"

#include <fstream>

#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/net/SocketTransport.h"

namespace engine {

namespace {
struct ChosenTransport {
    std::shared_ptr<Transport> transport;
};
}  // namespace

std::optional<NetAddress> NetAddress::Parse(std::string_view text) {
    const size_t colon = text.rfind(':');
    if (colon == std::string_view::npos) return std::nullopt;
    std::string_view host = text.substr(0, colon);
    if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
    const auto port = ReadInt(text.substr(colon + 1));
    if (host.empty() || !port || *port < 0 || *port > UINT16_MAX) return std::nullopt;
    return NetAddress{std::string(host), static_cast<int>(*port)};
}

std::string NetAddress::Text() const {
    return Format(host.find(':') == std::string::npos ? "{0}:{1}" : "[{0}]:{1}", host, port);
}

bool IsUnderDebugger() {
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (word == "TracerPid:") return status >> word && word != "0";
    return false;
}

Transport& TheTransport() {
    auto& chosen = Runtime::Current().Service<ChosenTransport>().transport;
    if (!chosen) chosen = std::make_shared<SocketTransport>();
    return *chosen;
}

void UseTransport(std::shared_ptr<Transport> transport) {
    Runtime::Current().Service<ChosenTransport>().transport = std::move(transport);
}

}  // namespace engine
