#pragma once
// Plays one side of a match over the relay through the port, as a lively and not very careful player would.
#include <set>

#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

class KXCtrlPort;

class RelayBot {
public:
    // How often he does a thing: once in so many chances. 0 is never.
    struct Habits {
        int takes = 3, mistimes = 3, bunts = 14, steals = 5;
        int sendsRunners = 60, turnsRunners = 250;  // of ticks
        int pickOffs = 10, walks = 40, throwsAnywhere = 8;
        int bets = 8, substitutes = 6;
        int relieves = 0;   // of substitutions: only the pitcher will do
        int fidgets = 0;    // presses Swing again and again, from the wind-up until the pitch is called
        int hesitates = 0;  // lets his time to pitch run out
        int rethrows = 0;   // of ticks: touches another base than the one he has chosen
        int skips = 10;     // of ticks: a scene
        int fiddles = 0;    // of ticks: gives any order that is open
        bool pitches = true;
    };

    explicit RelayBot(uint64_t seed) : m_dice(seed) {}
    void Act();  // between two ticks of the current game's match

    Habits habits;

private:
    void PlanPitch(KXCtrlPort& port);
    void Bat(KXCtrlPort& port);
    void Pitch(KXCtrlPort& port);
    void Field(KXCtrlPort& port);
    void Substitute(KXCtrlPort& port);
    bool Chance(int oneIn) { return oneIn > 0 && m_dice.Below(oneIn) == 0; }
    eBASE AnyBase();
    eEnterOrder AnyRunner();

    Random m_dice;
    int m_visit = -1;
    std::optional<int> m_swingFrame;  // after the ideal one; none: he takes the pitch
    std::set<eEnterOrder> m_stealers;
    bool m_fidgets = false, m_hesitates = false;  // at this pitch
    bool m_substitutes = false;                   // at some moment before this pitch is called
};

// Early and double presses, several touches in a row, second thoughts.
inline constexpr RelayBot::Habits HastyHabits{.fidgets = 3, .hesitates = 12, .rethrows = 40};
// And every other key, too.
inline constexpr RelayBot::Habits RestlessHabits{.fidgets = 3, .hesitates = 12, .rethrows = 40, .fiddles = 4};
// Watches every scene, and lets his time to pitch run out.
inline constexpr RelayBot::Habits UnhurriedHabits{.hesitates = 1, .skips = 0};
