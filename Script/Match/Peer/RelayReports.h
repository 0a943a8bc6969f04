#pragma once
// What a match over the relay tells the analytics.

class KXActor;
namespace Tcp::PVP {
struct EndGameAck;
}

namespace RelayReports {

void OnSearchBegun();  // the search screen calls it: the entry into a ranked match reports how long the search took
void OnEntry();        // after the match has been prepared
void OnSubstitution(const KXActor& outgoing, const KXActor& incoming);  // the user's own, when it is granted
void OnResult(const Tcp::PVP::EndGameAck& result);  // before the result reaches the account's models

}  // namespace RelayReports
