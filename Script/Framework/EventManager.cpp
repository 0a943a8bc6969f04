#include "Script/Framework/EventManager.h"

EventManager& EventManager::Instance() { return Runtime::Current().Service<EventManager>(); }

bool EventManager::IsNull() { return !Runtime::Current().Find<EventManager>(); }

void EventManager::TriggerEvent(const GameEvent& evt) const {
    auto found = s_Events.find(typeid(evt));
    if (found != s_Events.end()) found->second.Raise(evt);
}

void EventManager::Clear() { s_Events.clear(); }

void EventManager::Add(std::type_index type, Callback<const GameEvent&> handler) {
    s_Events[type].Add(std::move(handler));
}

void EventManager::Remove(std::type_index type, const Callback<const GameEvent&>& handler) {
    auto found = s_Events.find(type);
    if (found != s_Events.end()) found->second.Remove(handler);
}
