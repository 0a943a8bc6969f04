/*
 * Registers the connection-lookup, login, reconnect and disconnect messages for reflection.
 * Login.h only forward-declares the records these messages point to, so the Records headers are
 * included here.
 */
#include "Script/Network/Messages/Login.h"

#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Events.h"
#include "Script/Records/Packages.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rankings.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Records/Shop.h"
#include "engine/reflect/Describe.h"

// Every struct defined in Login.h has its line here, LoginInfo included; names are fully qualified
// because the lines stand outside the namespaces.
DESCRIBE(ApiPacket::ApiState)
DESCRIBE(ApiPacket::ApiStateAck)
DESCRIBE(Tcp::Session::Game::LoginInfo)
DESCRIBE(Tcp::Session::Game::ConnectAck)
DESCRIBE(Tcp::Session::Game::Connect)
DESCRIBE(Tcp::Session::Game::ReconnectAck)
DESCRIBE(Tcp::Session::Game::Reconnect)
DESCRIBE(Tcp::Session::Common::Disconnect)
DESCRIBE(Tcp::Session::Game::S2C_EnterGame)
DESCRIBE(Tcp::Session::Game::S2C_Delay)
DESCRIBE(Tcp::Session::Game::C2S_Delay)
