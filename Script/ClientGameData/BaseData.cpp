#include "Script/ClientGameData/BaseData.h"

#include "Script/ClientGameData/GameDataManager.h"

namespace ClientGameData {

void BaseData::Notify() {
    if (!Ended() && !GameDataManager::IsNull()) GameDataManager::Instance()->MarkChanged(typeid(*this));
}

ConnectAck& BaseData::Login() { return GameDataManager::StoredAnswer(); }

RoutineHandle BaseData::Start(Routine<> routine) {
    std::erase_if(m_routines, [](const RoutineHandle& handle) { return !handle.Running(); });
    RoutineHandle started = Run(std::move(routine));  // may start others before its first wait
    return m_routines.emplace_back(std::move(started));
}

void BaseData::StopRoutines() {
    for (RoutineHandle& handle : std::exchange(m_routines, {})) handle.Stop();
}

}  // namespace ClientGameData
