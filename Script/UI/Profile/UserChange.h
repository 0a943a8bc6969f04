#pragma once
// Requests that change the user's record (its level, nickname or uniform) or his quests. A reconnection brings the
// goods and cards anew, but not all of those, so they are asked for again when the answer to such a request is lost.
#include "Script/Session/ServerInfo.h"

void RenewUserRecord(Callback<> afterRenewal);  // as soon as the session can send

// As ServerInfo::C2S_SendSession; `reply` needs an `apply`. `afterRenewal` runs only after a lost answer.
template<class R> void SendUserChange(R request, Reply<typename R::Ack> reply, Callback<> afterRenewal) {
    const auto isAnswered = std::make_shared<bool>(false);
    reply.apply = [isAnswered, apply = std::move(reply.apply)](const typename R::Ack& answer) {
        *isAnswered = true;
        apply(answer);
    };
    reply.refused = [isAnswered, refused = std::move(reply.refused)](Network::PacketErrorCode code) {
        *isAnswered = true;
        if (refused) refused(code);
    };
    reply.end = [isAnswered, afterRenewal, end = std::move(reply.end)] {
        if (end) end();
        if (!*isAnswered) RenewUserRecord(afterRenewal);
    };
    ServerInfo::C2S_SendSession(std::move(request), std::move(reply));
}
