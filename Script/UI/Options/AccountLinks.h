#pragma once
// Links the account to the social network, to the phone maker's sign-in or to the store's game service. A link that
// fails or is cancelled changes nothing.
#include "Script/Game.h"

struct AccountLinks {
    static Routine<> ConnectSocial();
    static Routine<> DisconnectSocial();
    static Routine<> SwitchApple();  // links or unlinks
    static Routine<> ConnectPlayAccount();
};
