#pragma once
// Direct calls to the engine's own analytics and crash reports, for the console. The game's events go through
// Platform::Analytics instead.
#include "Script/Game.h"
#include "engine/data/Json.h"

struct Analytics {
    struct SBParameter {
        std::string name;
        JsonValue value;
    };

    static void SetU_UserID(std::string_view id) { SetMetadata("UserId", id); }
    static void SetU_UserProperty(std::string_view name, const JsonValue& property) { SetMetadata(name, property); }
    static void SetMetadata(std::string_view name, const JsonValue& property);

    // Throws std::invalid_argument, and sends nothing, when two parameters share a name.
    static void SendEvent(std::string_view name, const std::vector<SBParameter>& parameters = {});
    static void SendEvent(std::string_view name, std::string parameterName, JsonValue value) {
        SendEvent(name, {SBParameter{std::move(parameterName), std::move(value)}});
    }
};
