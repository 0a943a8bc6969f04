// Clubs. The server keeps none yet, so every player is outside one.
#include "Script/Network/Messages/Clubs.h"
#include "Script/Records/Clubs.h"
#include "server/Handlers.h"

namespace Server {
namespace {

ClubLobbyAck Handle(Call& call, const ClubLobby&) {
    ClubLobbyAck ack;
    ack.daily_donate_count = std::make_shared<pd_ClubDailyDonateCount>();
    ack.reset_donate_cards_at = call.account.nextDayAt;
    return ack;
}

ClubRefuseInvitationAck Handle(Call& call, const ClubRefuseInvitation& request) {
    call.account.user.RefuseInvitation = request.refuse_invitation;
    return {};
}

}  // namespace

void AddClubHandlers(HandlerTable& table) {
    table.Add<ClubLobby>(Handle);
    table.Add<ClubRefuseInvitation>(Handle);
}

}  // namespace Server
