#pragma once
// The bus of app-wide notices, keyed by the notice's exact class. One for each running game.
#include <typeindex>

#include "Script/Game.h"

struct GameEvent {
    virtual ~GameEvent() = default;
};

class EventManager {
public:
    static EventManager& Instance() { return Runtime::Current().Service<EventManager>(); }
    static bool IsNull() { return !Runtime::Current().Find<EventManager>(); }  // for destructors; never makes one

    template<class T> void AddHandler(Callback<const T&> evt) {
        s_Events[typeid(T)].Add(
            {evt.owner.Get(), evt.method, [evt](const GameEvent& e) { evt(static_cast<const T&>(e)); }});
    }
    template<class T> void RemoveHandler(const Callback<const T&>& evt) {
        auto found = s_Events.find(typeid(T));
        if (found != s_Events.end()) found->second.Remove({evt.owner.Get(), evt.method, nullptr});
    }
    void TriggerEvent(const GameEvent& evt) const {
        auto found = s_Events.find(typeid(evt));
        if (found != s_Events.end()) found->second.Raise(evt);
    }
    void Clear() { s_Events.clear(); }

private:
    std::unordered_map<std::type_index, ::engine::Event<const GameEvent&>> s_Events;
};
