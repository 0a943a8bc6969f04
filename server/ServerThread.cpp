#include "server/ServerThread.h"

#include "server/GameServer.h"

namespace Server {

ServerThread::ServerThread(std::shared_ptr<const Content> content, ServerOptions options)
    : m_server(std::make_unique<GameServer>(std::move(content), std::move(options))), m_address(m_server->Address()),
      m_thread([this](const std::stop_token& stop) {
          while (!stop.stop_requested())
              if (!m_server->Step()) std::this_thread::sleep_for(m_server->IdlePause());
      }) {}

ServerThread::~ServerThread() = default;

}  // namespace Server
