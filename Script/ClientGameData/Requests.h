#pragma once
#include "Script/Session/ServerInfo.h"

namespace ClientGameData {

// A request that a model makes on its own, as when a timer runs out. Gives none when it has failed; unlike
// ServerInfo::IC2S_Send it doesn't trouble the player with a time-out or a closed connection.
template<class R> Routine<std::shared_ptr<typename R::Ack>> AskQuietly(R request) {
    using Ack = typename R::Ack;
    const Answer<std::shared_ptr<Ack>> result;
    Reply<Ack> reply;
    reply.apply = [result](const Ack& answer) { result.Set(std::make_shared<Ack>(answer)); };
    reply.end = [result] { result.Set(nullptr); };
    ServerInfo::C2S_Send(std::move(request), std::move(reply));
    co_return co_await result;
}

}  // namespace ClientGameData
