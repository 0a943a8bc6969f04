#pragma once
// The console's options by category. Their rows stand in the DebugEntries_*.cpp sources, by subject.
#include "Script/Data/Options/DebugOptions.h"
#include "Script/DevTools/Console/DevEntry.h"

struct DebugCategory {
    std::string_view name;
    DevEntries (*entries)();
};
std::span<const DebugCategory> DebugCategories();

inline DebugOptions& Options() { return DebugOptions::Current(); }

namespace DebugEntries {

DevEntries Ingame(), Stadium();
DevEntries Net(), NetGame(), NetPVP();
DevEntries PromotionPackage(), InApp(), RewardAD(), AD(), Dorle(), Facebook();
DevEntries Etc(), Scroll(), TrophyBoost(), SeasonPass(), WorldClass(), VexorLeague();

// An entry for a field of DebugOptions. With a `notice`, a change is announced under that name.
template<class T> DevEntry Option(std::string name, T DebugOptions::*field, std::string notice = {}) {
    return DevEntry::Value(
        std::move(name), [field] { return Options().*field; },
        [field, notice](const T& value) {
            Options().*field = value;
            if (!notice.empty()) Options().OnValueChanged(notice, value);
        });
}

}  // namespace DebugEntries
