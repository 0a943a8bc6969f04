#pragma once
// The deep link with which the game was opened. This platform has none, unless the console sets one.
#include "Script/Platform/PlatformSettings.h"

struct NativeIntentParameterApi {
    // A link is handed out once; after that, and without one, the empty text.
    static std::string GetUrlString() { return std::exchange(Platform::PlatformSettings::Current().launchLink, {}); }
};
