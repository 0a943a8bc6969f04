#pragma once
// What a ball tells the match. Events are queued and delivered after the ball has moved, so that every listener sees it
// in its new place.
#include <array>

#include "Script/Framework/EventManager.h"
#include "Script/Framework/KXEvent.h"
#include "Script/Framework/MatchEnums.h"

class KXBall;

struct EventParamToBall {
    ePitchType ePitch = ePitchType::None;
    Vec3 vBallPos, vStartPos, vRealEndPos, vInputEndPos,
        vHitPos;  // the ball; the pitch's release, arrival, aim; the contact
    eStadiumCollider eCollider = eStadiumCollider::None;
    int iEventFrame = 0;
};

// What sounds and effects follow. Unlike the ball's own events these go on the bus at once, and no rule listens to
// them.
NAMED_ENUM(eBallMoment, Hit = 0, Bound, Catch,
           Throw)  // by a fielder, to make a play

struct OnBallMomentEvent : GameEvent {
    eBallMoment eMoment{};
    KXBall* pBall = nullptr;
    Vec3 vPos;                                            // of the contact with bat, ground, fence, stands or glove
    eStadiumCollider eCollider = eStadiumCollider::None;  // Bound: what it met
};

class EventBallInfo {
public:
    using BallEvent = KXEvent<const EventParamToBall&>;
    using Handler = BallEvent::Handler;
    void AddEvent(eBallEvent kind, Handler observer, int frame = -1);
    void DelEvent(eBallEvent kind, const Handler& observer);
    bool IsCheckPitchFrameEventToStart(int frame) const { return Find(m_dicEventOfPitchFrameStart, frame) != nullptr; }
    bool IsCheckPitchFrameEventToEnd(int frame) const { return Find(m_dicEventOfPitchFrameEnd, frame) != nullptr; }
    void Initialize();  // drops every handler
    void Queue(eBallEvent kind, const EventParamToBall& param);
    void CallEvent();

private:
    static constexpr size_t Kinds = static_cast<size_t>(eBallEvent::FrameToPitchFly) + 1;
    using FrameEvents = std::vector<std::pair<int, BallEvent>>;
    static const BallEvent* Find(const FrameEvents& list, int frame);
    BallEvent* Of(eBallEvent kind, int frame);

    std::array<BallEvent, Kinds> m_dicEvent;
    FrameEvents m_dicEventOfPitchFrameStart, m_dicEventOfPitchFrameEnd;  // by frame; by frames left to the plate
    std::vector<std::pair<eBallEvent, EventParamToBall>> m_listEventQueue, m_listDelivery;
};
