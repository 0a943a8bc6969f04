#pragma once
// A club's channel: the group on a member's connection over which he gets the feed and posts to it.
#include "server/Connection.h"

namespace Server {

class ClubCall;
class GameServer;
class Transaction;

// Sends the notice, or holds it back while the channel is being joined. Does nothing outside that club's channel.
void SendIntoChannel(Connection& connection, int64_t club, std::shared_ptr<Record> notice);
bool IsInChannel(GameServer& server, int64_t account);  // also while he is joining it
void NoteClosedConnection(Transaction& transaction, int64_t account);

// The text must be clean and the emoji the member's own.
void PostChatLine(ClubCall& club, int64_t member, std::string text);
void PostEmoji(ClubCall& club, int64_t member, int32_t emoji);

}  // namespace Server
