#pragma once
// The simulator's commands to the controllers, for its sources alone.
#include "Script/Framework/Single.h"
#include "Script/Match/Control/KXActorCtrlManager.h"
#include "Script/Match/Step/Orders.h"

namespace SimulOrders {

template<class Command> void Send(Command command, const KXActorCtrlArgs& args) {
    Single::ActorCtrl()->Execute(RoleOf(command), static_cast<int>(command), &args);
}
template<class Command> void Send(std::initializer_list<Command> commands) {
    for (Command command : commands) Send(command, {});
}
inline void SendToAllButPitcher(eCtrlToDefender command) {
    Send(command, KXActorCtrlArgs({eDefensePosition::PITCHER}));
}

}  // namespace SimulOrders
