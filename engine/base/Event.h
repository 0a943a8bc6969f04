#pragma once
// Callback is a function tied to the lifetime of its owner; Event is a list of callbacks.
#include <algorithm>
#include <exception>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Tracked.h"

namespace engine {

// A call does nothing once the owner has been destroyed; a callback without an owner is always called. Two callbacks
// are equal when owner and method name are.
template<class... A> struct Callback {
    Callback() = default;
    Callback(std::nullptr_t) {}
    Callback(Tracked* owner, std::string_view method, std::function<void(A...)> function)
        : owner(owner), method(method), function(std::move(function)) {}

    Ref<Tracked> owner;
    std::string_view method;  // must have static lifetime
    std::function<void(A...)> function;

    explicit operator bool() const { return function && !owner.Dead(); }
    template<class... B> void operator()(B&&... arguments) const {
        if (*this) function(std::forward<B>(arguments)...);
    }
    bool operator==(const Callback& o) const { return owner.Raw() == o.owner.Raw() && method == o.method; }
};

namespace detail {
template<auto Method> constexpr std::string_view MethodName() {  // the bare name, without its class
    std::string_view text = __PRETTY_FUNCTION__;
    size_t end = text.rfind(']');
    text = text.substr(0, end);
    return text.substr(text.rfind(':') + 1);
}
template<class M> struct MethodOf;
template<class C, class... A> struct MethodOf<void (C::*)(A...)> { using Callback = engine::Callback<A...>; };
template<class C, class... A> struct MethodOf<void (C::*)(A...) const> { using Callback = engine::Callback<A...>; };
}  // namespace detail

// Makes the callback for a member function: Call<&Door::OnOpened>(this)
template<auto Method, class T> auto Call(T* owner) {
    using C = typename detail::MethodOf<decltype(Method)>::Callback;
    return C(owner, detail::MethodName<Method>(),
             [owner](auto&&... a) { (owner->*Method)(std::forward<decltype(a)>(a)...); });
}

// Raise calls the handlers in the order in which they were added, skipping those whose owner is gone. Adding or
// removing a handler during a raise takes effect with the next one.
template<class... A> class Event {
public:
    using Handler = Callback<A...>;

    bool Add(Handler handler) {  // false if an equal handler is there already
        return Insert(std::move(handler), [](const Handler& a, const Handler& b) { return a == b; });
    }
    bool AddMethodOnce(Handler handler) {  // false if any owner's handler of that method name is there
        return Insert(std::move(handler), [](const Handler& a, const Handler& b) { return a.method == b.method; });
    }
    void Remove(const Handler& handler) {
        Keep([&](const Handler& h) { return !(h == handler); });
    }
    void RemoveOwner(const Tracked* owner) {
        Keep([&](const Handler& h) { return h.owner.Raw() != owner; });
    }
    void Clear() { m_handlers.reset(); }
    bool Has(const Handler& handler) const {
        return m_handlers && std::find(m_handlers->begin(), m_handlers->end(), handler) != m_handlers->end();
    }
    bool Empty() const {
        if (m_handlers)
            for (const Handler& h : *m_handlers)
                if (h) return false;
        return true;
    }
    size_t Count() const {
        size_t living = 0;
        if (m_handlers)
            for (const Handler& h : *m_handlers) living += h ? 1 : 0;
        return living;
    }
    void Raise(A... arguments) const {  // an exception skips the remaining handlers
        if (auto handlers = m_handlers)
            for (const Handler& h : *handlers) h(arguments...);
    }
    template<class Failed>
    void RaiseEach(Failed failed, A... arguments) const {  // a throwing handler stops only itself
        if (auto handlers = m_handlers)
            for (const Handler& h : *handlers) {
                try {
                    h(arguments...);
                } catch (const std::exception& e) {
                    failed(e);
                }
            }
    }

private:
    using List = std::vector<Handler>;
    template<class Same> bool Insert(Handler handler, Same same) {
        auto next = std::make_shared<List>();
        if (m_handlers)
            for (const Handler& h : *m_handlers)
                if (h) {
                    if (same(h, handler)) return false;
                    next->push_back(h);
                }
        next->push_back(std::move(handler));
        m_handlers = std::move(next);
        return true;
    }
    template<class Wanted> void Keep(Wanted wanted) {
        if (!m_handlers) return;
        auto next = std::make_shared<List>();
        for (const Handler& h : *m_handlers)
            if (h && wanted(h)) next->push_back(h);
        m_handlers = next->empty() ? nullptr : std::move(next);
    }
    std::shared_ptr<const List> m_handlers;
};

}  // namespace engine
