#pragma once
// The bus of app-wide notices, keyed by the notice's exact class. One for each running game.
#include <typeindex>

#include "Script/Game.h"

struct GameEvent {
    virtual ~GameEvent() = default;
};

class EventManager {
public:
    static EventManager& Instance();
    static bool IsNull();  // for destructors; never makes one

    template<class T> void AddHandler(Callback<const T&> evt) {
        Add(typeid(T), {evt.owner.Get(), evt.method, [evt](const GameEvent& e) { evt(static_cast<const T&>(e)); }});
    }
    template<class T> void RemoveHandler(const Callback<const T&>& evt) {
        Remove(typeid(T), {evt.owner.Get(), evt.method, nullptr});
    }
    void TriggerEvent(const GameEvent& evt) const;

private:
    void Add(std::type_index type, Callback<const GameEvent&> handler);
    void Remove(std::type_index type, const Callback<const GameEvent&>& handler);

    std::unordered_map<std::type_index, ::engine::Event<const GameEvent&>> s_Events;

public:
    // Not called by the game itself.
    void Clear();
};
