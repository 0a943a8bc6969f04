#include "server/MemoryServer.h"

#include "server/GameServer.h"

namespace Server {

MemoryServer::MemoryServer(ServerOptions options, std::shared_ptr<const Content> content)
    : m_content(content ? std::move(content) : Runtime::Current().SharedContent()), m_options(std::move(options)),
      m_time(m_options.date.value_or(DefaultTime())) {
    if (m_options.seed == 0) m_options.seed = 1;
    Restart();
}

MemoryServer::~MemoryServer() = default;

void MemoryServer::Restart() {
    m_server.reset();
    m_options.date = m_time;
    m_server = std::make_unique<GameServer>(m_content, m_options, m_network.AddHost());
    m_server->FixTime(m_time);
    m_options.listen = m_server->Address();
}

std::shared_ptr<MemoryHost> MemoryServer::AddClient(std::string address) {
    return m_network.AddHost(std::move(address));
}

NetAddress MemoryServer::Address() const { return m_server->Address(); }

void MemoryServer::Step(double seconds) {
    m_network.Advance(seconds);
    while (m_server->Step()) {
    }
    m_network.Advance(0);
}

void MemoryServer::SetTime(DateTime time) {
    m_time = time;
    m_server->FixTime(time);
}

}  // namespace Server
