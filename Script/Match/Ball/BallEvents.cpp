#include "Script/Match/Ball/BallEvents.h"

#include "Script/Match/Ball/KXBall.h"

const EventBallInfo::BallEvent* EventBallInfo::Find(const FrameEvents& list, int frame) {
    for (const auto& [key, event] : list)
        if (key == frame && event.IsAddEvent()) return &event;
    return nullptr;
}

EventBallInfo::BallEvent* EventBallInfo::Of(eBallEvent kind, int frame) {
    FrameEvents* frames = kind == eBallEvent::FrameToStartPitch ? &m_dicEventOfPitchFrameStart
                          : kind == eBallEvent::FrameToEndPitch ? &m_dicEventOfPitchFrameEnd
                                                                : nullptr;
    if (!frames) return &m_dicEvent[static_cast<size_t>(kind)];
    for (auto& [key, event] : *frames)
        if (key == frame) return &event;
    return &frames->emplace_back(frame, BallEvent()).second;
}

void EventBallInfo::AddEvent(eBallEvent kind, Handler observer, int frame) {
    bool perObject = kind == eBallEvent::HitFlyToStart || kind == eBallEvent::HitFlyToEnd;
    Of(kind, frame)->Add(std::move(observer), perObject);
}

void EventBallInfo::DelEvent(eBallEvent kind, const Handler& observer) {
    if (kind == eBallEvent::FrameToStartPitch || kind == eBallEvent::FrameToEndPitch) {
        auto& list = kind == eBallEvent::FrameToStartPitch ? m_dicEventOfPitchFrameStart : m_dicEventOfPitchFrameEnd;
        for (auto& [frame, event] : list) event.Del(observer);
    } else {
        m_dicEvent[static_cast<size_t>(kind)].Del(observer);
    }
}

void EventBallInfo::Initialize() {
    for (BallEvent& event : m_dicEvent) event.Clear();
    m_dicEventOfPitchFrameStart.clear();
    m_dicEventOfPitchFrameEnd.clear();
}

void EventBallInfo::Queue(eBallEvent kind, const EventParamToBall& param) {
    if (Of(kind, param.iEventFrame)->IsAddEvent()) m_listEventQueue.emplace_back(kind, param);
}

void EventBallInfo::CallEvent() {
    if (m_listEventQueue.empty()) return;
    auto deliveries = std::move(m_listDelivery);  // what is raised meanwhile waits for the next delivery
    deliveries.clear();
    deliveries.swap(m_listEventQueue);
    for (const auto& [kind, param] : deliveries) {
        const BallEvent event = *Of(kind, param.iEventFrame);
        if (kind == eBallEvent::HitFlyToMaxHeight || kind == eBallEvent::BoundToDecision)
            Of(kind, -1)->Clear();  // heard once
        event.CallBack(param);
    }
    m_listDelivery = std::move(deliveries);
}
