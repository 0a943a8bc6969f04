#include "Script/Network/Messages/Account.h"

#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Cheats.h"
#include "Script/Records/Quests.h"
#include "Script/Records/SeasonPass.h"
#include "Script/Records/Shop.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Tcp::Session::Game::AccountDeleteAck)
DESCRIBE(Tcp::Session::Game::AccountDelete)
DESCRIBE(Tcp::Session::Game::AccountScheduledDeletionAck)
DESCRIBE(Tcp::Session::Game::AccountScheduledDeletion)
DESCRIBE(Tcp::Session::Game::EulaConfirmAck)
DESCRIBE(Tcp::Session::Game::EulaConfirm)
DESCRIBE(Tcp::Session::Game::FacebookConfirmAck)
DESCRIBE(Tcp::Session::Game::FacebookConfirm)
DESCRIBE(Tcp::Session::Game::FacebookConnectCompleteAck)
DESCRIBE(Tcp::Session::Game::FacebookConnectComplete)
DESCRIBE(Tcp::Session::Game::PlatformAccountSelectAck)
DESCRIBE(Tcp::Session::Game::PlatformAccountSelect)
DESCRIBE(Tcp::Session::Game::PlatformRegistAck)
DESCRIBE(Tcp::Session::Game::PlatformRegist)
DESCRIBE(Tcp::Session::Game::PlatformRevokeAck)
DESCRIBE(Tcp::Session::Game::PlatformRevoke)
DESCRIBE(Tcp::Session::Game::ClientTimeOutUpdateAck)
DESCRIBE(Tcp::Session::Game::ClientTimeOutUpdate)
DESCRIBE(Tcp::Session::Game::ClientTimeOutResetAck)
DESCRIBE(Tcp::Session::Game::ClientTimeOutReset)
DESCRIBE(Tcp::Session::Game::RefreshAck)
DESCRIBE(Tcp::Session::Game::Refresh)
DESCRIBE(Tcp::Session::Game::RefreshDataAck)
DESCRIBE(Tcp::Session::Game::RefreshData)
DESCRIBE(Tcp::Session::Game::DynamicParametersGetAck)
DESCRIBE(Tcp::Session::Game::DynamicParametersGet)
DESCRIBE(Tcp::Session::Game::TutorialProgressUpdateAck)
DESCRIBE(Tcp::Session::Game::TutorialProgressUpdate)
DESCRIBE(Tcp::Session::Game::ADEventGetAck)
DESCRIBE(Tcp::Session::Game::ADEventGet)
DESCRIBE(Tcp::Session::Game::ADEventUpdateAck)
DESCRIBE(Tcp::Session::Game::ADEventUpdate)
DESCRIBE(Tcp::Session::Game::RequestCheatInfoAck)
DESCRIBE(Tcp::Session::Game::RequestCheatInfo)
DESCRIBE(Tcp::Session::Game::RequestCheatParamInfoAck)
DESCRIBE(Tcp::Session::Game::RequestCheatParamInfo)
DESCRIBE(Tcp::Session::Game::CheatAck)
DESCRIBE(Tcp::Session::Game::Cheat)
DESCRIBE(Tcp::Session::Game::AlertErrorExceptionAck)
DESCRIBE(Tcp::Session::Game::AlertErrorException)
DESCRIBE(Tcp::Session::Game::C2S_ReportNotice)
DESCRIBE(Tcp::Session::Game::S2C_Notify)
