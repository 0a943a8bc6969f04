#pragma once
// Who plays which side of a match over the relay, and the way from each side to the other client.
#include "Script/Game.h"

namespace Network {
struct TcpGroupC2C;
}

namespace Roles {

constexpr Vec3 NoSyncPosition{999, 999, 999};  // in place of a fielder's position while the ball is in the air

// Both are false while the computer plays the opponent's side.
bool PeerBats();
bool PeerFields();
// Whether this is a step in which the batting client reports what its runners do. In all others, such as a walk or a
// home run, each client moves them by itself.
bool IsRunnersStep();
bool AreRunnersReported();  // both clients are in such a step

void SendAsBatter(const Network::TcpGroupC2C& message);
void SendAsFielder(const Network::TcpGroupC2C& message);

}  // namespace Roles
