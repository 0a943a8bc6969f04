#pragma once
// Facts about the device that the game runs on, and the operating system's services that the game uses.
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"

namespace engine {

class Machine {
public:
    Machine();

    Rect Screen() const;            // in pixels
    Rect SafeArea() const;          // the part of it that nothing covers
    const std::string& Id() const;  // of this installation: the same in every session

    TimeSpan UtcOffset(DateTime time) const;  // of `timeZone` at that moment

    // How amounts of a currency (ISO 4217) are written: as in the player's locale when the currency is his own, else as
    // in the first locale that uses it. None when no locale does.
    std::optional<CurrencyForm> CurrencyFormOf(const std::string& currency) const;

    std::string language;                        // the player's, by its English name: "Korean"
    std::string languageCode, region;            // of the system's locale: "ko", "KR"; the region may be empty
    std::string timeZone;                        // "Asia/Seoul"
    OrderedMap<std::string, std::string> facts;  // for reports: system, model, processor, cores, memory, graphics card
    std::optional<Rect> safeArea;                // where it has rounded corners or a camera; none: all of the screen

    void Vibrate();     // briefly, where the device has a motor
    Event<> onVibrate;  // raised by every call of Vibrate
    // Outside the game. Only https, and never through a shell; false for any other address.
    bool OpenAddress(const std::string& address);
    void Quit();  // after this step

private:
    std::optional<std::shared_ptr<void>> m_motor;  // opened at the first vibration; none: the device has no motor
};

Machine& TheMachine();

}  // namespace engine
