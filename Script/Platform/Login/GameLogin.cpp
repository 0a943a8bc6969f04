#include "Script/Platform/Login/GameLogin.h"

#include "Script/Platform/PlatformManager.h"

namespace Platform {

namespace {
IGameLogin* Adapter() { return PlatformManager::Find<IGameLogin>(); }
}  // namespace

void GameLogin::Login(IGameLogin::OnLogin callback) {
    if (IGameLogin* login = Adapter()) login->Login(std::move(callback));
}
std::string GameLogin::Nation() { return Adapter() ? Adapter()->GetNation() : ""; }
bool GameLogin::IsGuest() { return Adapter() && Adapter()->IsGuest(); }
bool GameLogin::IsAutoLogin() { return Adapter() && Adapter()->IsAutoLogin(); }

}  // namespace Platform
