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
    explicit KXEvent(Handler pObserver) { Add(std::move(pObserver)); }

    // The common form refuses a handler while a living one of the same method name is held, whatever its object; with
    // bCheckInstance only the very same handler is refused.
    bool Add(Handler pObserver, bool bCheckInstance = false) {
        if (!pObserver) return false;
        return bCheckInstance ? m_handlers.Add(std::move(pObserver)) : m_handlers.AddMethodOnce(std::move(pObserver));
    }
    void Del(const Handler& pObserver) { m_handlers.Remove(pObserver); }
    void Clear() { m_handlers.Clear(); }
    bool IsAddEvent() const { return !m_handlers.Empty(); }
    bool IsAddEvent(const Handler& pObserver) const { return m_handlers.Has(pObserver); }
    void CallBack(A... pArgs) const { m_handlers.Raise(std::forward<A>(pArgs)...); }

private:
    ::engine::Event<A...> m_handlers;
};
