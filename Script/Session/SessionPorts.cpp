#include "Script/Session/SessionPorts.h"

namespace {
// Filled before main begins, and constant from then on.
std::vector<SessionSetup::Function>& Setups() {
    static std::vector<SessionSetup::Function> setups;
    return setups;
}
}  // namespace

bool SessionSetup::Register(Function setup) {
    Setups().push_back(setup);
    return true;
}

void SessionSetup::RunAll(ServerInfo& session) {
    for (Function setup : Setups()) setup(session);
}
