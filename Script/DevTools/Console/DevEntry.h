#pragma once
// One row of the developer console: a value that it shows and perhaps edits, or a command. Values pass as the texts
// that templates use: true, 12, 0.5, Loop, 0 1.5 0.
#include "Script/Game.h"
#include "engine/reflect/Describe.h"

struct DevEntry {
    std::string name;
    const ValueType* type = nullptr;  // none: a command
    std::function<std::string()> read = {};
    std::function<bool(std::string_view)> write = {};  // none: read-only. False: the text is no such value
    std::function<void()> run = {};

    static DevEntry Command(std::string name, std::function<void()> run) {
        return {.name = std::move(name), .run = run};
    }

    template<class Get, class T = std::decay_t<std::invoke_result_t<Get>>>
    static DevEntry Value(std::string name, Get get) {
        return {std::move(name), ValueTypeOf<T>(), [get] {
                    const T value = get();
                    return TextOf(*ValueTypeOf<T>(), &value);
                }};
    }
    template<class Get, class Set, class T = std::decay_t<std::invoke_result_t<Get>>>
    static DevEntry Value(std::string name, Get get, Set set) {
        DevEntry entry = Value(std::move(name), get);
        entry.write = [set](std::string_view text) {
            T value{};
            if (!Parse(*ValueTypeOf<T>(), &value, text)) return false;
            set(value);
            return true;
        };
        return entry;
    }

    static std::string TextOf(const ValueType& type, const void* value);
    static bool Parse(const ValueType& type, void* value, std::string_view text);
    bool Step(int by) const;  // to the next or the previous value of a switch or a choice
};

using DevEntries = std::vector<DevEntry>;
