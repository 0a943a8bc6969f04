// The requests that lead from the lobby into a match.
#include "Script/Network/Messages/Matches.h"
#include "server/GameServer.h"
#include "server/Handlers.h"
#include "server/Matches/Settlement.h"

namespace Server {
namespace {

constexpr const char* NoRoomMade = "0000";

Matchmaker& MatchmakerOf(const Call& call) { return call.transaction.server.Matchmaking(); }

// Always answered: a search screen shows no refusal, but it closes at the notice.
MatchAddAck Handle(Call& call, const MatchAdd& request) {
    const MatchMode* mode = MatchMode::Find(request.matching_type);
    if (mode && !mode->IsFriendly() && MayPlay(call, *mode))
        call.transaction.AfterCommit([&call, mode] { MatchmakerOf(call).Search(call.account.idx, *mode); });
    else call.transaction.Notify(call.account.idx, Shared(S2C_MatchCanceled()));
    return {};
}

// Also "cancelled" without a search, because the ranked mode's screen waits for that to show its failure.
MatchCancelAck Handle(Call& call, const MatchCancel&) {
    MatchmakerOf(call).CancelSearch(call.account.idx);
    MatchCancelAck ack;
    ack.canceled = !call.account.runningMatch;
    return ack;
}

MatchWithAIAck Handle(Exchange& exchange, const MatchWithAI& request) {
    if (!exchange.IsDeveloper()) throw Bad("Matches against the computer on demand are off");
    exchange.transaction.server.Matchmaking().PlayComputer(exchange.connection.accountIdx,
                                                           request.ai_match_pick_home_away);
    return {};
}

CreateRoomAck Handle(Call& call, const CreateRoom& request) {
    const MatchMode* mode = MatchMode::Find(request.game_mode);
    if (!mode || !mode->IsFriendly()) throw Bad("That is no friendly mode");
    CreateRoomAck ack;
    ack.roomIdx = MayPlay(call, *mode)
                      ? MatchmakerOf(call).OpenFriendlyRoom(call.account.idx, *mode, request.server_info)
                      : NoRoomMade;
    return ack;
}

JoinRoomAck Handle(Call& call, const JoinRoom& request) {
    using enum Matchmaker::Invitation;
    const Matchmaker::Invitation invitation =
        MayPlay(call, *MatchMode::Find(eGameMode::Friendly))
            ? MatchmakerOf(call).JoinFriendlyRoom(call.account.idx, request.roomIdx)
            : Unknown;
    JoinRoomAck ack;
    ack.valid = invitation == Open;
    ack.error_code = invitation == Unknown     ? JoinRoomAck::NoSuchRoom
                     : invitation == Cancelled ? JoinRoomAck::RoomCancelled
                                               : 0;
    return ack;
}

LeaveRoomAck Handle(Call& call, const LeaveRoom&) {
    LeaveRoomAck ack;
    ack.is_cancel = MatchmakerOf(call).CloseFriendlyRoom(call.account.idx);
    return ack;
}

}  // namespace

void AddMatchHandlers(HandlerTable& table) {
    table.Add<MatchAdd>(Handle);
    table.Add<MatchCancel>(Handle);
    table.Add<MatchWithAI>(Handle);
    table.Add<CreateRoom>(Handle);
    table.Add<JoinRoom>(Handle);
    table.Add<LeaveRoom>(Handle);
}

}  // namespace Server
