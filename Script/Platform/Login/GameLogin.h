#pragma once
// The calls of the login adapter that the login scene and the options need.
#include "Script/Platform/Capabilities.h"

namespace Platform {

// Without a login adapter, Login does nothing and the questions are answered with the empty text or false.
struct GameLogin {
    static void Login(IGameLogin::OnLogin callback);
    static bool IsGuest();
    static bool IsAutoLogin();

    // Not called by the game itself.
    static std::string Nation();
};

}  // namespace Platform
