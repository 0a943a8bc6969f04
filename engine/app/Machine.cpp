#include "engine/app/Machine.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <unicode/decimfmt.h>
#include <unicode/locid.h>
#include <unicode/timezone.h>
#include <unicode/ucurr.h>
#include <unistd.h>

#include <fstream>
#include <memory>
#include <thread>

#include "engine/base/Hash.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/data/Preferences.h"
#include "engine/render/Display.h"

namespace engine {

namespace {

std::string Utf8(const icu::UnicodeString& text) {
    std::string utf8;
    return text.toUTF8String(utf8);
}

std::optional<CurrencyForm> FormIn(const icu::Locale& locale, const std::string& currency) {
    UErrorCode status = U_ZERO_ERROR;
    char16_t code[4] = {};
    ucurr_forLocale(locale.getName(), code, std::size(code), &status);
    if (U_FAILURE(status) || Utf8(code) != currency) return {};
    const std::unique_ptr<icu::NumberFormat> any(icu::NumberFormat::createCurrencyInstance(locale, status));
    const auto* format = dynamic_cast<const icu::DecimalFormat*>(any.get());
    if (!format) return {};
    const icu::DecimalFormatSymbols& symbols = *format->getDecimalFormatSymbols();
    icu::UnicodeString prefix;
    return CurrencyForm{.symbol = Utf8(symbols.getSymbol(symbols.kCurrencySymbol)),
                        .group = Utf8(symbols.getSymbol(symbols.kMonetaryGroupingSeparatorSymbol)),
                        .point = Utf8(symbols.getSymbol(symbols.kMonetarySeparatorSymbol)),
                        .decimals = format->getMaximumFractionDigits(),
                        .symbolLast = format->getPositivePrefix(prefix).isEmpty() != 0};
}

// The name that the firmware gives the computer; empty when it gives none.
std::string ModelName() {
    std::ifstream file("/sys/class/dmi/id/product_name");
    std::string line;
    std::getline(file, line);
    return std::string(Trim(line));
}

// Not every architecture names its processors.
std::optional<std::string> ProcessorName() {
    std::ifstream file("/proc/cpuinfo");
    for (std::string line; std::getline(file, line);) {
        const size_t colon = line.find(':');
        if (line.starts_with("model name") && colon != std::string::npos)
            return std::string(Trim(std::string_view(line).substr(colon + 1)));
    }
    return {};
}

}  // namespace

Machine& TheMachine() { return Runtime::Current().Service<Machine>(); }

Machine::Machine() {
    icu::UnicodeString text;
    icu::Locale::getDefault().getDisplayLanguage(icu::Locale::getEnglish(), text).toUTF8String(language);
    languageCode = icu::Locale::getDefault().getLanguage();
    region = icu::Locale::getDefault().getCountry();
    std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::detectHostTimeZone());
    zone->getID(text).toUTF8String(timeZone);
    utsname system{};
    if (uname(&system) == 0) facts["system"] = std::string(system.sysname) + " " + system.release;
    facts["model"] = ModelName();
    facts["processor"] = ProcessorName().value_or(system.machine);
    facts["cores"] = std::to_string(std::thread::hardware_concurrency());
    facts["megabytes"] = std::to_string(sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE) >> 20);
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

TimeSpan Machine::UtcOffset(DateTime time) const {
    const std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::createTimeZone(icu::UnicodeString::fromUTF8(timeZone)));
    UErrorCode status = U_ZERO_ERROR;
    int32_t standard = 0, summer = 0;  // milliseconds
    zone->getOffset(static_cast<double>(time.ToUnix()) * 1000, false, standard, summer, status);
    return TimeSpan::Seconds((standard + summer) / 1000);
}

std::optional<CurrencyForm> Machine::CurrencyFormOf(const std::string& currency) const {
    if (auto own = FormIn(icu::Locale(languageCode.c_str(), region.c_str()), currency)) return own;
    int32_t count = 0;
    const icu::Locale* locales = icu::Locale::getAvailableLocales(count);
    for (const icu::Locale& locale : std::span(locales, static_cast<size_t>(count)))
        if (auto form = FormIn(locale, currency)) return form;
    return {};
}

namespace {
std::shared_ptr<SDL_Haptic> OpenMotor() {
    const char* display = SDL_GetCurrentVideoDriver();
    if (!display || display == std::string_view("offscreen")) return nullptr;  // nobody holds the device
    if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0) return nullptr;
    const std::shared_ptr<SDL_Haptic> motor(SDL_HapticOpen(0), [](SDL_Haptic* opened) {
        if (opened) SDL_HapticClose(opened);
        SDL_QuitSubSystem(SDL_INIT_HAPTIC);
    });
    return motor && SDL_HapticRumbleInit(motor.get()) == 0 ? motor : nullptr;
}
}  // namespace

void Machine::Vibrate() {
    constexpr float Strength = 0.6f;
    constexpr uint32_t Milliseconds = 250;
    onVibrate.Raise();
    if (!m_motor) m_motor = OpenMotor();
    if (*m_motor) SDL_HapticRumblePlay(static_cast<SDL_Haptic*>(m_motor->get()), Strength, Milliseconds);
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
