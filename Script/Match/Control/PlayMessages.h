#pragma once
// What the controllers of a match over the relay share: the messages of whoever decides, the player or the computer in
// his opponent's place, and the start of a player's pitch on both clients.
#include "Script/Game.h"

namespace Tcp::PVP {
struct C2C_EndSelectBallType;
}

namespace PlayMessages {

void SendSwing(const std::function<void()>& swing);  // carries it out, and sends it unless the batter refused it
void SendSelectBallType(ePitchType type);
void SendEndSelectBallType(float gaugeTime);  // the seconds that the gauge takes; 0 without one
void SendBallInfo();
void SendCheckBase(eBASE base);
void PvPError();  // starts the fielders after the ball, and sends who will catch it and what errors were drawn

// The wind-up begins after so many seconds, and the runners who steal set off half a second into it.
void StartPitch(float seconds);

}  // namespace PlayMessages
