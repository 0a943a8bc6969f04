#pragma once
// What the login says of the account, and the two teams of the next match. ServerInfo owns and fills it; code that
// needs no connection reads it through Single::Login().
#include "Script/Game.h"

namespace Tcp::Session::Game {
struct ConnectAck;
}

struct LoginRecord {
    bool IsThatMe(int64_t account) const { return account == AccountIdx; }

    std::shared_ptr<Tcp::Session::Game::ConnectAck> m_ConnectAck;  // none before the login
    int64_t AccountIdx = 0;                                        // also the id of the user's team
    std::optional<int64_t> ClubTeamUID;  // that id instead, while a logged-in player leads a local club
    std::string MyTeamName = "MyTeam";
    int64_t OpponentTeamID = 1;
    std::string OpponentTeamName = "OpponentTeam";
    bool OpponenetGoldPass = false;
    std::string HomeTeamName = "HomeTeam", AwayTeamName = "AwayTeam";
    int64_t HomeTeamUID = 0, AwayTeamUID = 0;
};
