#include "engine/app/Machine.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <unicode/locid.h>
#include <unicode/timezone.h>

#include <memory>
#include <thread>

#include "engine/base/Hash.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/data/Preferences.h"
#include "engine/render/Display.h"

namespace engine {

Machine& TheMachine() { return Runtime::Current().Service<Machine>(); }

Machine::Machine() {
    icu::UnicodeString text;
    icu::Locale::getDefault().getDisplayLanguage(icu::Locale::getEnglish(), text).toUTF8String(language);
    std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::detectHostTimeZone());
    zone->getID(text).toUTF8String(timeZone);
    utsname system{};
    if (uname(&system) == 0) {
        facts["system"] = std::string(system.sysname) + " " + system.release;
        facts["machine"] = system.machine;
    }
    facts["cores"] = std::to_string(std::thread::hardware_concurrency());
}

Rect Machine::Screen() const {
    return {0, 0, static_cast<float>(TheDisplay().Width()), static_cast<float>(TheDisplay().Height())};
}
Rect Machine::SafeArea() const { return safeArea.value_or(Screen()); }

const std::string& Machine::Id() const {
    struct Installation {
        std::string id = ThePreferences().Text("DeviceId");
        Installation() {
            if (id.empty()) ThePreferences().Set("DeviceId", id = NewGuid().Text());
        }
    };
    return Runtime::Current().Service<Installation>().id;
}

bool Machine::OpenAddress(const std::string& address) {
    const bool plain = std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c < 127; });
    if (!plain || !Lower(address).starts_with("https://")) {
        LogError("Only https addresses are opened, not " + address);
        return false;
    }
    if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_OpenURL(address.c_str()) != 0)
        LogError(address + " can't be opened: " + SDL_GetError());
    return true;
}

void Machine::Quit() { Runtime::Current().Quit(); }

}  // namespace engine
