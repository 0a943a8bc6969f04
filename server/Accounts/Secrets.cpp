#include "server/Accounts/Secrets.h"

#include "engine/base/Hash.h"
#include "server/GameServer.h"

namespace Server {

std::string SessionHash(int64_t accessToken) { return Sha256(std::to_string(accessToken)); }

Account CheckSession(Exchange& exchange, int64_t idx, int64_t accessToken) {
    RefuseGuessing(exchange);
    std::optional<Account> account = exchange.transaction.server.Store().Load(idx);
    if (!account || account->access.sessionHash != SessionHash(accessToken))
        throw FailedAttempt(exchange, Refusal(PacketErrorType::SessionExpired));
    return std::move(*account);
}

void RefuseGuessing(Exchange& exchange) {
    if (!exchange.transaction.server.Limits().Allows(exchange.connection.Address(), AddressLimits::Deed::FailedLogin))
        throw Bad("Too many failed attempts from this address; try again in an hour");
}

Refusal FailedAttempt(Exchange& exchange, Refusal refusal) {
    exchange.transaction.server.Limits().Note(exchange.connection.Address(), AddressLimits::Deed::FailedLogin);
    return refusal;
}

}  // namespace Server
