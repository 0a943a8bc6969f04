#include "Script/Network/Messages/Login.h"

#include "engine/reflect/Describe.h"
#include "Script/Network/Data/Account.h"
#include "Script/Network/Data/Cards.h"
#include "Script/Network/Data/Events.h"
#include "Script/Network/Data/Packages.h"
#include "Script/Network/Data/Quests.h"
#include "Script/Network/Data/Rankings.h"
#include "Script/Network/Data/Rewards.h"
#include "Script/Network/Data/SeasonPass.h"
#include "Script/Network/Data/Shop.h"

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
