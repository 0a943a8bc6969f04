#pragma once
#include "Script/Game.h"
#include "engine/scene/Assets.h"

namespace Platform {

// The running game's own copy of a settings record, which it may change. It starts as Settings/<name>.txt has it, or
// with the record's defaults when there is no such file.
template<class T> T& OwnSettings(std::string_view name) {
    std::optional<T>& settings = Runtime::Current().Service<std::optional<T>>();
    if (!settings) {
        const std::shared_ptr<T> stored = HasAsset<T>(name) ? Load<T>(name) : nullptr;
        settings = stored ? *stored : T();
    }
    return *settings;
}

}  // namespace Platform
