#include "Script/Network/Messages/Cards.h"

#include "Script/Records/Account.h"
#include "Script/Records/Cards.h"
#include "Script/Records/Rewards.h"
#include "engine/reflect/Describe.h"

DESCRIBE(Tcp::Session::Game::LineupSetAck)
DESCRIBE(Tcp::Session::Game::LineupSet)
DESCRIBE(Tcp::Session::Game::LineupSelectAck)
DESCRIBE(Tcp::Session::Game::LineupSelect)
DESCRIBE(Tcp::Session::Game::PlayerLevelUpAck)
DESCRIBE(Tcp::Session::Game::PlayerLevelUp)
DESCRIBE(Tcp::Session::Game::PlayerShardSaveAck)
DESCRIBE(Tcp::Session::Game::PlayerShardSave)
DESCRIBE(Tcp::Session::Game::RequestPlayerRecordAck)
DESCRIBE(Tcp::Session::Game::RequestPlayerRecord)
DESCRIBE(Tcp::Session::Game::UserNicknameChangeAck)
DESCRIBE(Tcp::Session::Game::UserNicknameChange)
DESCRIBE(Tcp::Session::Game::UserIconChangeAck)
DESCRIBE(Tcp::Session::Game::UserIconChange)
DESCRIBE(Tcp::Session::Game::UserFrameChangeAck)
DESCRIBE(Tcp::Session::Game::UserFrameChange)
DESCRIBE(Tcp::Session::Game::UserUniformChangeAck)
DESCRIBE(Tcp::Session::Game::UserUniformChange)
DESCRIBE(Tcp::Session::Game::UserAppearanceUnlockAck)
DESCRIBE(Tcp::Session::Game::UserAppearanceUnlock)
DESCRIBE(Tcp::Session::Game::UserLevelUpAck)
DESCRIBE(Tcp::Session::Game::UserLevelUp)
DESCRIBE(Tcp::Session::Game::UserLevelRewardGetAck)
DESCRIBE(Tcp::Session::Game::UserLevelRewardGet)
DESCRIBE(Tcp::Session::Game::EmojiSetAck)
DESCRIBE(Tcp::Session::Game::EmojiSet)
