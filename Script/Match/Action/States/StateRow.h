#pragma once

// A state of an action as data. The tables (Defender.inc, Catcher.inc, Hitter.inc, Runner.inc, Pitcher.inc, Judge.inc)
// hold one row a state:
//
//   STATE(number, name, "clip", options)
//
// `{left|right}` in the clip's name takes the first text for a left-handed player, else the second. Options:
//   ENTER_ANI(f)  before the state's clip starts       ENTER(f)        after the old state's exit
//   FRAME(f)      for each frame of the clip passed    FIXED(f)        on every tick
//   END(f)        at the end of the clip               CHANGE(f)       when another clip takes its place
//   BEFORE_EXIT(f), EXIT(f)                            when the state is left
//   UPDATE(kind)  where movement is applied            ANI_PASS()      the old clip plays on
//   TURN(angle)   extra turn of the body, in degrees   KEEP_HEIGHT()   over the root bone, between ticks
//   HEAD(lowest, highest, leftmost, rightmost)         limits of the head's turn, in degrees
//   END_EARLY(part)  the end is reported this part of the clip early; also the fade into the next state
//   ABSENT()      named and with a clip, but no state is made of it
//
// The handlers f are members of the action; virtual ones run the object's own. To read a table:
//
//   std::span<const StateRow> KXActionJudge::States() {
//       using Self = KXActionJudge;
//       static constexpr StateRow rows[] = {
//   #include "Script/Match/Action/States/Judge.inc"
//       };
//       return rows;
//   }
//
// Who wants something else of the rows defines STATE before the include.

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

class KXAction;

enum class eStateUpdate : uint8_t {
    NONE,       // root motion on the tick
    ANIMATION,  // root motion by the clip's own time
    POSITION    // the position between two ticks
};

struct StateRow {
    using Event = void (KXAction::*)(int32_t stateID, int32_t frame);
    using Tick = void (KXAction::*)(int32_t stateID);

    int32_t id;
    std::string_view name, clip;
    Event enterAni{}, enter{}, frame{}, end{}, change{}, beforeExit{}, exit{};
    Tick fixed{};
    engine::Vec4 head{};
    float turn = 0, endEarly = 0;
    eStateUpdate update = eStateUpdate::NONE;
    bool aniPass = false, keepHeight = false, absent = false;

    constexpr StateRow(int32_t number, std::string_view state, std::string_view pattern)
        : id(number), name(state), clip(pattern) {}
    template<class T> constexpr StateRow With(T StateRow::*column, T value) const {
        StateRow row = *this;
        row.*column = value;
        return row;
    }
};

// The clip's name for one hand: "Fielder{L|R}_Walk_30" gives "FielderL_Walk_30" or "FielderR_Walk_30".
inline std::string ClipOfHand(std::string_view pattern, bool left) {
    std::string name;
    for (size_t open; (open = pattern.find('{')) != pattern.npos;) {
        const size_t bar = pattern.find('|', open), close = pattern.find('}', bar);
        name += pattern.substr(0, open);
        name += left ? pattern.substr(open + 1, bar - open - 1) : pattern.substr(bar + 1, close - bar - 1);
        pattern.remove_prefix(close + 1);
    }
    return name += pattern;
}
