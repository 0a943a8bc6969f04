#include "Script/Network/Messages/Relay.h"

#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Events.h"
#include "Script/Records/Quests.h"
#include "Script/Records/Rewards.h"
#include "Script/Records/Teams.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Tcp::PVP::pd_GameInfo)
DESCRIBE(Tcp::PVP::pd_BettingData)
DESCRIBE(Tcp::Session::PVP::ConnectAck)
DESCRIBE(Tcp::Session::PVP::Connect)
DESCRIBE(Tcp::Session::PVP::ReconnectAck)
DESCRIBE(Tcp::Session::PVP::Reconnect)
DESCRIBE(Tcp::PVP::JoinAck)
DESCRIBE(Tcp::PVP::Join)
DESCRIBE(Tcp::PVP::EndGameAck)
DESCRIBE(Tcp::PVP::EndGame)
DESCRIBE(Tcp::PVP::EnterHitterAck)
DESCRIBE(Tcp::PVP::EnterHitter)
DESCRIBE(Tcp::PVP::EnterPitcherAck)
DESCRIBE(Tcp::PVP::EnterPitcher)
DESCRIBE(Tcp::PVP::EndInningAck)
DESCRIBE(Tcp::PVP::EndInning)
DESCRIBE(Tcp::PVP::BettingInfoAck)
DESCRIBE(Tcp::PVP::BettingInfo)
DESCRIBE(Tcp::PVP::QuitAck)
DESCRIBE(Tcp::PVP::Quit)
DESCRIBE(Tcp::PVP::C2S_ReadyGame)
DESCRIBE(Tcp::PVP::C2S_Delay)
DESCRIBE(Tcp::PVP::C2S_InplayReady)
DESCRIBE(Tcp::PVP::C2S_InningChanged)
DESCRIBE(Tcp::PVP::C2S_SelectBallType)
DESCRIBE(Tcp::PVP::C2S_PlayerChangeRequest)
DESCRIBE(Tcp::PVP::C2S_BettingPointRequest)
DESCRIBE(Tcp::PVP::C2S_RecordAddAttacker)
DESCRIBE(Tcp::PVP::C2S_RecordAddDefender)
DESCRIBE(Tcp::PVP::C2S_PlayDebugInfo)
DESCRIBE(Tcp::PVP::WinTest)
DESCRIBE(Tcp::PVP::S2C_RemoveUser)
DESCRIBE(Tcp::PVP::S2C_Delay)
DESCRIBE(Tcp::PVP::S2C_Shutdown)
DESCRIBE(Tcp::PVP::S2C_InplayReady)
DESCRIBE(Tcp::PVP::S2C_SelectBallType)
DESCRIBE(Tcp::PVP::S2C_GameContinueInfo)
DESCRIBE(Tcp::PVP::S2C_BettingPointNotify)
DESCRIBE(Tcp::PVP::S2C_PlayerChangeResponse)
DESCRIBE(Tcp::PVP::S2C_PlayerDelayGame)
DESCRIBE(Tcp::PVP::S2C_OpponentGiveup)
