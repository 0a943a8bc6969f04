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

    static void SetU_UserID(std::string_view _id) { SetMetadata("UserId", _id); }
    static void SetU_UserProperty(std::string_view _name, const JsonValue& _property) { SetMetadata(_name, _property); }
    static void SetMetadata(std::string_view _name, const JsonValue& _property);

    // Throws std::invalid_argument, and sends nothing, when two parameters share a name.
    static void SendEvent(std::string_view _name, const std::vector<SBParameter>& _param = {});
    static void SendEvent(std::string_view _name, std::string parameterName, JsonValue value) {
        SendEvent(_name, {SBParameter{std::move(parameterName), std::move(value)}});
    }
};
