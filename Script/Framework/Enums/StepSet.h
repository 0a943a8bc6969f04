#pragma once
// Sets of a match's steps, and the ones on which orders, panels and cameras have to agree.
#include <cstdint>
#include <initializer_list>

#include "Script/Framework/Enums/Match.h"

class StepSet {
public:
    constexpr StepSet(std::initializer_list<eGameStep> list) {
        for (eGameStep step : list) m_iBits |= BitOf(step);
    }
    static constexpr StepSet From(eGameStep first, eGameStep last) {  // both included
        return StepSet((BitOf(last) << 1) - BitOf(first));
    }

    constexpr bool Has(eGameStep step) const { return (m_iBits & BitOf(step)) != 0; }
    constexpr StepSet operator|(StepSet other) const { return StepSet(m_iBits | other.m_iBits); }
    constexpr StepSet operator-(StepSet other) const { return StepSet(m_iBits & ~other.m_iBits); }

private:
    constexpr explicit StepSet(uint64_t bits) : m_iBits(bits) {}
    static constexpr uint64_t BitOf(eGameStep step) { return uint64_t{1} << static_cast<int>(step); }

    uint64_t m_iBits = 0;
};

namespace GameSteps {

constexpr StepSet Any = StepSet::From(eGameStep::None, eGameStep::TimeOutWait);
// The batter waits for the pitcher to choose his pitch.
constexpr StepSet Waiting{eGameStep::EnterReady, eGameStep::InPlayReady, eGameStep::SelectBallType};
// Runners may still decide to steal.
constexpr StepSet BeforePitch = StepSet::From(eGameStep::InPlayReady, eGameStep::SelectBallSpeed);
// From the choice of the pitch until it reaches the bat or the catcher.
constexpr StepSet Pitch = StepSet::From(eGameStep::SelectBallType, eGameStep::Pitching);
constexpr StepSet ToContact = BeforePitch | Pitch;
// The ten steps of a turn at bat, from the ready batter to the call of a ball or a strike.
constexpr StepSet AtBat = StepSet::From(eGameStep::EnterReady, eGameStep::DecisionBall);
// Runners run and fielders throw. A foul is not among them: it is live only once it has been caught.
constexpr StepSet BallInPlay{eGameStep::StealPlay, eGameStep::CheckPlay, eGameStep::ErrorPlay, eGameStep::HitsPlay};
constexpr StepSet HomeRunFlight = StepSet::From(eGameStep::HomeRunNormal, eGameStep::HomeRunNodoubt3);
constexpr StepSet HomeRun = HomeRunFlight | StepSet{eGameStep::HomeRunAction};

}  // namespace GameSteps
