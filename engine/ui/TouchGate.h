#pragma once
// Lets a component keep touches from its object and all below it, such as while a panel slides in.

namespace engine {

class TouchGate {
public:
    virtual bool TakesTouches() const = 0;

protected:
    ~TouchGate() = default;
};

}  // namespace engine
