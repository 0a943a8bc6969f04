#pragma once
// Deep copies of records: shared ones stay shared, cycles stay cycles.
#include <stdexcept>

#include "Script/Game.h"

struct ObjectCopy {
    template<class T> static std::shared_ptr<T> DeepClone(const std::shared_ptr<T>& obj) {
        if (!obj) throw std::invalid_argument("Object cannot be null.");
        return DeepCopy(obj);
    }
    template<class T> static T DeepClone(const T& obj) { return DeepCopy(obj); }
};
