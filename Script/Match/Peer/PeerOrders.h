#pragma once
// The orders that only a match over the relay has, and what such a match forbids of the others.
//
//   Bet         ranked: bets, or raises the opponent's bet
//   Substitute  ranked: asks for a bench player in place of one who bats, runs or fields now
//   GiveUp      friendly and ranked
//   ClaimWin    while Facts.opponentAway is set; in a friendly match it also ends the wait early, without a winner
//   Leave       any mode: closes the connection without a word, which loses a running match
//   Emoji       shows one of the user's emoji to the opponent
//
// A panel asks the player to confirm before it gives GiveUp or Leave.
class KXCtrlPort;

namespace PeerOrders {

void Bind(KXCtrlPort& port);

}  // namespace PeerOrders
