#pragma once
// The session with the game server. Survives scene loads.
#include "Script/Framework/MonoSingleton.h"
#include "Script/Records/LoginRecord.h"

class ServerInfo : public MonoSingleton<ServerInfo>, public LoginRecord {
public:
    void OnInitialize() override { SetDontDestroy(); }
};
