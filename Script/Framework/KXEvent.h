#pragma once
// An event that a class holds as a field, one for each thing it announces: KXEvent<EventRunnerParam> EventToSafe.
#include "Script/Game.h"

template<class... A> class KXEvent {
public:
    // Takes the event's arguments, or none if it needs none. Write
    // Call<&KXActorCtrlManager::OnActionEventToSafe>(this).
    struct Handler : Callback<A...> {
        Handler() = default;
        Handler(Callback<A...> function) : Callback<A...>(std::move(function)) {}
        Handler(const Callback<>& plain)
            requires(sizeof...(A) > 0)
        {
            this->owner = plain.owner;
            this->method = plain.method;
            if (plain.function) this->function = [function = plain.function](A...) { function(); };
        }
    };

    KXEvent() = default;
    explicit KXEvent(Handler observer) { Add(std::move(observer)); }

    // The common form refuses a handler while a living one of the same method name is held, whatever its object; with
    // perObject only the very same handler is refused.
    bool Add(Handler observer, bool perObject = false) {
        if (!observer) return false;
        return perObject ? m_handlers.Add(std::move(observer)) : m_handlers.AddMethodOnce(std::move(observer));
    }
    void Del(const Handler& observer) { m_handlers.Remove(observer); }
    void Clear() { m_handlers.Clear(); }
    bool IsAddEvent() const { return !m_handlers.Empty(); }
    bool IsAddEvent(const Handler& observer) const { return m_handlers.Has(observer); }
    void CallBack(A... args) const { m_handlers.Raise(std::forward<A>(args)...); }

private:
    ::engine::Event<A...> m_handlers;
};
