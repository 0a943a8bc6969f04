#pragma once
// Plays one side of a match over the relay as a person does: he goes by what the screen draws, presses early or late,
// misses his aim, and now and then acts on a whim. Whether a match is fair is measured with him.
#include <optional>

#include "Script/Framework/MatchEnums.h"
#include "Script/Game.h"

class KXBall;
class KXCtrlPort;

class ModelledPlayer {
public:
    struct Skill {
        float press;       // seconds: how far he is off the moment to swing. Like the next two, a standard deviation
        float sight, aim;  // metres on the strike zone: of the pitches that he sees, and of those that he throws
        float whims;       // the part of his decisions that he doesn't think about
    };
    static constexpr Skill Good{0.035f, 0.02f, 0.03f, 0.05f}, Ordinary{0.06f, 0.035f, 0.045f, 0.1f},
        Clumsy{0.1f, 0.05f, 0.06f, 0.2f};
    struct Habits {
        bool samePitch = false;      // always throws his pitcher's first type
        bool downTheMiddle = false;  // instead of at the edges of the zone
        bool swingsAtAll = false;
    };

    ModelledPlayer(Skill skill, Habits habits, uint64_t seed) : m_skill(skill), m_habits(habits), m_dice(seed) {}
    void Act();  // between two ticks of the current game's match

private:
    void Pitch(KXCtrlPort& port);
    Vec2 PlaceToPitch();
    void Bat(KXCtrlPort& port);
    bool DecideToSwing();
    void Field(KXCtrlPort& port);
    eBASE BaseToThrowTo(const KXBall& ball) const;
    void Run(KXCtrlPort& port);
    float Error(float deviation);
    bool HasWhim() { return m_dice.Chance(m_skill.whims); }

    Skill m_skill;
    Habits m_habits;
    Random m_dice;
    int m_visit = -1;

    std::optional<float> m_ticksToPress;  // Swing; none: the pitch isn't on its way
    std::optional<bool> m_swings;         // none: he hasn't decided yet
    bool m_hasPressed = false;

    int m_ballEvents = 0;               // of this play: the ball coming down, and each catch
    std::optional<int> m_ticksToThrow;  // until he has seen what the last of them means
    int m_looseTicks = 0;               // since a hit came down that no outfielder has reached
};
