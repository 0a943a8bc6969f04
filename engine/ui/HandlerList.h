#pragma once
// The handlers of one widget event: methods that a template names, and callbacks that code adds.
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/BoundMethod.h"

namespace engine {

class HandlerList : public Record {
public:
    std::vector<BoundMethod> methods;  // in a copied widget they are redirected to the copy's objects
    FIELDS(methods)
    using Unlisted_ = void;

    HandlerList() = default;
    HandlerList(const HandlerList& o) : Record(o), methods(o.methods) {}  // callbacks are not copied
    HandlerList& operator=(const HandlerList& o) {
        methods = o.methods;
        return *this;
    }

    void Set(Callback<> handler);                     // replaces all handlers
    void Add(Callback<> handler, bool once = false);  // replaces an equal one; `once`: removed when it runs
    void Remove(const Callback<>& handler);
    void Remove(const Component* target, std::string_view method);
    void Clear();
    bool Empty() const { return methods.empty() && m_calls.empty(); }
    // Handlers may change the list while it runs. An exception in one is logged, and the others still run.
    void Run();

private:
    struct Entry {
        Callback<> call;
        bool once;
    };
    std::vector<Entry> m_calls;
};

}  // namespace engine
