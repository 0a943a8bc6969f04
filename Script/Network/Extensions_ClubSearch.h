#pragma once
// The filter of a club search.
#include "Script/Network/Messages/Clubs.h"

namespace Extensions {

using ClubSearchFilter = Tcp::Session::Game::ClubSearchFilter;
void Init(ClubSearchFilter* filter);  // finds every club
bool IsInitData(const ClubSearchFilter* filter);
void Copy(const ClubSearchFilter& origin, ClubSearchFilter& target);

}  // namespace Extensions
