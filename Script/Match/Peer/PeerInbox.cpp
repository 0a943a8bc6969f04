#include "Script/Match/Peer/PeerInbox.h"

#include "Script/Framework/Single.h"
#include "Script/Match/Action/KXActor.h"
#include "Script/Match/Ball/KXBall.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/Rules/KXGameState.h"
#include "Script/Match/Players/KXPlayerInfo.h"
#include "Script/Match/Step/KXGameStepManager.h"
#include "Script/Network/Messages/Peer.h"
#include "Script/Network/Messages/Relay.h"
#include "Script/Records/Play.h"

using namespace Tcp::PVP;
using enum eGameStep;

namespace {

// Whether this client is on its way through a pitch and has yet to come to this step. The steps of a pitch are
// numbered in their order, and all that a pitch can lead to come after them.
bool IsStillBefore(eGameStep step) {
    const KXGameStepManager& steps = *Single::GameStep();
    const bool isUnderWay = steps.IsCurrentStep(InPlayReady) ? steps.m_ePvPComplateStep == InPlayReady
                                                             : steps.IsCurrentStep(GameSteps::Pitch);
    return isUnderWay && steps.GetCurrentStep() < step;
}

// The steps that a message about a pitch belongs to.
struct Moment {
    eGameStep first = None;        // in which this client takes it
    eGameStep last = TimeOutWait;  // in which the other one sends it
};
Moment MomentOf(const Record& message) {
    static const std::unordered_map<std::type_index, Moment> Moments = {
        {typeid(S2C_SelectBallType), {SelectBallType, SelectBallType}},
        {typeid(C2C_EndSelectBallType), {SelectBallSpeed, SelectBallSpeed}},
        {typeid(C2C_BallInfo), {SelectBallSpeed, StartPitch}},
        {typeid(C2C_Swing), {None, CatcherCatch}},
        {typeid(C2C_PitchBallCatch), {Pitching, Pitching}},
        {typeid(C2C_PitchDecision), {Pitching, Pitching}},
        {typeid(C2C_CatcherCatch), {CatcherCatch, CatcherCatch}}};
    const auto found = Moments.find(typeid(message));
    return found == Moments.end() ? Moment() : found->second;
}

// The pitch, while it has frames left to fly; else none.
KXBall* FlyingPitch() {
    KXBall* ball = Single::Engine()->GetCurrentBall();
    if (!Single::GameStep()->IsCurrentStep(Pitching) || !ball || !ball->IsState(eBallState::Pitch)) return nullptr;
    const PitchPastInfo* next = ball->PitchInfo().GetPastInfo(ball->PitchInfo().m_iFrame);
    return next && next->m_vPosition.z > 0 ? ball : nullptr;
}

// Who has hit the ball, and has yet to reach a base, to be given one or to be put out; or none.
const KXActor* RunningBatter() {
    const KXGameState& state = *Single::GameState();
    const KXBall* ball = Single::Engine()->GetCurrentBall();
    const KXActor* batter = Single::Engine()->GetActorToNowHitter(false);
    if (!Single::GameStep()->IsCurrentStep(HitsPlay) || !batter || !state.IsRunner(batter->Info()->eOrderID))
        return nullptr;
    const bool isDone = state.Is3Out() || batter->RecordToHitter.eSafeBase != eBASE::BASE_NONE;
    return isDone || (ball && ball->IsThrownIntoSeats()) ? nullptr : batter;
}

// Counted from the hit. The other client can put him anywhere on this one's field.
bool CanHaveReachedFirst(const KXActor& batter) {
    constexpr float Way = 25;  // metres, a little less than from base to base
    const float seconds = static_cast<float>(Single::GameStep()->m_iCallCnt) * Clock::TickLength;
    return seconds * batter.Info()->GetStatToRunSpeedOfRunner() >= Way;
}

}  // namespace

bool PeerInbox::IsDue(const Record& message) const {
    // What the other client sends in a step follows its announcement of that step. A false announcement, behind which
    // comes something of an earlier step, would hold that back for good.
    if (const auto* announcement = dynamic_cast<const C2C_CurrentGameStep*>(&message))
        return announcement->eStep == TimeOutWait || !IsStillBefore(announcement->eStep) ||
               std::ranges::any_of(m_waiting,
                                   [&](const auto& waiting) { return MomentOf(*waiting).last < announcement->eStep; });
    if (IsStillBefore(MomentOf(message).first)) return false;
    // Nobody could put out a batter who is said to be safe, or his hit to be over, while he still runs.
    if (const KXActor* batter = RunningBatter()) {
        const auto* end = dynamic_cast<const C2C_HitPlayEnd*>(&message);
        const auto* places = dynamic_cast<const C2C_RunPos*>(&message);
        const auto* arrival = dynamic_cast<const C2C_RenewDest*>(&message);
        if (end && end->eNextStep == InPlayEnd) return false;
        if ((places && places->listPos.Has(batter->Info()->PlayerSeq)) ||
            (arrival && arrival->eOrder == batter->Info()->eOrderID))
            return CanHaveReachedFirst(*batter);
    }

    // The pitcher's client throws late, to allow for a slow link. On a quick one his pitch would be cut short.
    if (dynamic_cast<const C2C_PitchBallCatch*>(&message) || dynamic_cast<const C2C_PitchDecision*>(&message))
        return !FlyingPitch();
    if (const auto* swing = dynamic_cast<const C2C_Swing*>(&message); swing && swing->SwingData && !swing->bRapidSwing)
        return !FlyingPitch() || FlyingPitch()->GetPosition().z <= swing->SwingData->vBallPos.z;
    return true;
}

void PeerInbox::Deliver() {
    while (!m_waiting.empty() && IsDue(*m_waiting.front())) {
        const std::shared_ptr<const Record> message = std::move(m_waiting.front());
        m_waiting.pop_front();
        const Record& record = *message;
        const auto found = m_receivers.find(typeid(record));
        if (found == m_receivers.end()) continue;
        const auto receiver = found->second;  // a copy: it may set another
        receiver(record);
    }
}
