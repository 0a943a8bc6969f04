#include "engine/ui/HandlerList.h"

#include "engine/scene/Guarded.h"

DESCRIBE(engine::HandlerList)

namespace engine {

void HandlerList::Set(Callback<> handler) {
    Clear();
    Add(std::move(handler));
}
void HandlerList::Add(Callback<> handler, bool once) {
    Remove(handler);
    m_calls.push_back({std::move(handler), once});
}
void HandlerList::Remove(const Callback<>& handler) {
    std::erase_if(m_calls, [&](const Entry& e) { return e.call == handler; });
}
void HandlerList::Remove(const Component* target, std::string_view method) {
    std::erase_if(methods, [&](const BoundMethod& m) { return m.target.Raw() == target && m.method == method; });
    std::erase_if(m_calls, [&](const Entry& e) { return e.call.owner.Raw() == target && e.call.method == method; });
}
void HandlerList::Clear() {
    methods.clear();
    m_calls.clear();
}

void HandlerList::Run() {
    std::erase_if(methods, [](const BoundMethod& m) { return !m.Living(); });
    std::erase_if(m_calls, [](const Entry& e) { return !e.call; });
    if (Empty()) return;
    const auto named = methods;
    const auto calls = m_calls;
    std::erase_if(m_calls, [](const Entry& e) { return e.once; });
    for (const BoundMethod& m : named) Guarded([&] { m.Call(); });  // the list itself may be gone by now
    for (const Entry& e : calls) Guarded([&] { e.call(); });
}

}  // namespace engine
