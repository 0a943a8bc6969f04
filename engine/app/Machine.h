#pragma once
// The machine that the game runs on, and the few things that it does for the player.
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"

namespace engine {

class Machine {
public:
    Machine();

    Rect Screen() const;            // in pixels
    Rect SafeArea() const;          // the part of it that nothing covers
    const std::string& Id() const;  // of this installation: the same in every session

    std::string language;                        // the player's, by its English name: "Korean"
    std::string timeZone;                        // "Asia/Seoul"
    OrderedMap<std::string, std::string> facts;  // for reports: system, machine, cores
    std::optional<Rect> safeArea;                // where it has rounded corners or a camera; none: all of the screen

    void Vibrate() { onVibrate.Raise(); }
    Event<> onVibrate;  // whoever drives a motor listens
    // Outside the game. Only https, and never through a shell; false for any other address.
    bool OpenAddress(const std::string& address);
    void Quit();  // after this step
};

Machine& TheMachine();

}  // namespace engine
