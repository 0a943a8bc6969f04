#pragma once
// What a widget tells of: methods that content names, and callbacks that code adds.
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/BoundMethod.h"

namespace engine {

class HandlerList : public Record {
public:
    std::vector<BoundMethod> methods;  // a copy of a widget calls its own; one alone runs with Call
    FIELDS(methods)
    using Unlisted_ = void;

    HandlerList() = default;
    HandlerList(const HandlerList& o) : Record(o), methods(o.methods) {}  // what code added stays with the original
    HandlerList& operator=(const HandlerList& o) {
        methods = o.methods;
        return *this;
    }

    void Set(Callback<> handler);                     // in place of all
    void Add(Callback<> handler, bool once = false);  // an equal one is replaced; `once`: gone before it runs
    void Remove(const Callback<>& handler);
    void Remove(const Component* target, std::string_view method);
    void Clear();
    bool Empty() const { return methods.empty() && m_calls.empty(); }
    // Over a copy, so that handlers may change the list. One that fails is logged, and the others still run.
    void Run();

private:
    struct Entry {
        Callback<> call;
        bool once;
    };
    std::vector<Entry> m_calls;
};

}  // namespace engine
