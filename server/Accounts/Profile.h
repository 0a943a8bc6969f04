#pragma once
// What other players see of an account: its name, its looks and its team.
#include "server/Account.h"

namespace Server {

bool IsFitNickname(std::string_view name);
// Name, level, looks and match counts; nothing that only the owner may know.
pd_UserInfo PublicUserInfo(const Account& account);

}  // namespace Server
