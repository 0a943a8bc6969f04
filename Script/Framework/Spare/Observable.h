#pragma once
// A value and those who want to hear of it.
#include "Script/Game.h"

template<class T> class Observable {
public:
    using Observer = Callback<T>;
    explicit Observable(T value) : target(std::move(value)) {}
    void AddObserver(const Observer& delegateFunc, bool propagateFirst) {
        onPropagated.Add(delegateFunc);
        if (propagateFirst) delegateFunc(target);
    }
    void DelObserver(const Observer& delegateFunc) { onPropagated.Remove(delegateFunc); }
    void Propagate() const { onPropagated.Raise(target); }
    T target;

private:
    ::engine::Event<T> onPropagated;
};
