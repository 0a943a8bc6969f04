#include "Script/Session/ServerInfo.h"

#include "Script/Framework/Single.h"

LoginRecord* Single::Login() { return ServerInfo::Instance(); }
