#pragma once
// Base of the client models. GameDataManager makes, fills and owns them; a model lives for one login.
//
// The models share their records and lists with the stored login answer (ServerInfo::m_ConnectAck), so a change made
// through one is seen through the other.
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Game.h"

namespace Tcp::Session::Game {
struct ConnectAck;
}

namespace ClientGameData {

using Tcp::Session::Game::ConnectAck;
template<class T> using Records = std::vector<std::shared_ptr<T>>;

class BaseData : public Tracked {
public:
    BaseData() = default;
    BaseData(const BaseData&) = delete;
    ~BaseData() override { StopRoutines(); }

    // Called after the login and again after every reconnection.
    virtual void SetData(ConnectAck& /*answer*/) {}
    // The model's subscribers (GameDataManager::AddHandle) are called once, in the next frame update.
    void Notify();

protected:
    static ConnectAck& Login();              // the stored login answer; an empty one before the first login
    RoutineHandle Start(Routine<> routine);  // it ends with the model

    // An event of the model, made with `this`. GameDataManager::RemoveOwner reaches all of them.
    template<class... A> struct Event : engine::Event<A...> {
        explicit Event(BaseData* model) {
            model->m_removals.push_back([this](const Tracked* owner) { this->RemoveOwner(owner); });
        }
    };

private:
    friend class GameDataManager;
    void StopRoutines();

    std::vector<RoutineHandle> m_routines;
    std::vector<std::function<void(const Tracked*)>> m_removals;  // of an owner's handlers, one for each event
};

// The first record whose field holds the value, or none.
template<class T, class Owner, class F, class V>
std::shared_ptr<T> FindRecord(const Records<T>& list, F Owner::*field, const V& value) {
    for (const auto& record : list)
        if ((*record).*field == value) return record;
    return nullptr;
}

// The same, but a missing record is appended with that value in the field.
template<class T, class F> std::shared_ptr<T> FindOrAdd(Records<T>& list, F T::*field, const F& value) {
    if (auto record = FindRecord(list, field, value)) return record;
    auto record = list.emplace_back(std::make_shared<T>());
    (*record).*field = value;
    return record;
}

// The record that the pointer holds; an empty one is made when the server left it out.
template<class T> T& Require(std::shared_ptr<T>& record) {
    if (!record) record = std::make_shared<T>();
    return *record;
}

template<class T, class V> bool Contains(const std::vector<T>& list, const V& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace ClientGameData
