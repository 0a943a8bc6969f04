#include "Script/Match/Ball/BallEvents.h"

#include "Script/Match/Ball/KXBall.h"

const EventBallInfo::BallEvent* EventBallInfo::Find(const FrameEvents& list, int iFrame) {
    for (const auto& [iKey, event] : list)
        if (iKey == iFrame && event.IsAddEvent()) return &event;
    return nullptr;
}

EventBallInfo::BallEvent* EventBallInfo::Of(eBallEvent eEvent, int iFrame) {
    FrameEvents* pFrames = eEvent == eBallEvent::FrameToStartPitch ? &m_dicEventOfPitchFrameStart
                           : eEvent == eBallEvent::FrameToEndPitch ? &m_dicEventOfPitchFrameEnd
                                                                   : nullptr;
    if (!pFrames) return &m_dicEvent[static_cast<size_t>(eEvent)];
    for (auto& [iKey, event] : *pFrames)
        if (iKey == iFrame) return &event;
    return &pFrames->emplace_back(iFrame, BallEvent()).second;
}

void EventBallInfo::AddEvent(eBallEvent eEvent, Handler pObserver, int iFrame) {
    bool bCheckInstance = eEvent == eBallEvent::HitFlyToStart || eEvent == eBallEvent::HitFlyToEnd;
    Of(eEvent, iFrame)->Add(std::move(pObserver), bCheckInstance);
}

void EventBallInfo::DelEvent(eBallEvent eEvent, const Handler& pObserver) {
    if (eEvent == eBallEvent::FrameToStartPitch || eEvent == eBallEvent::FrameToEndPitch) {
        auto& list = eEvent == eBallEvent::FrameToStartPitch ? m_dicEventOfPitchFrameStart : m_dicEventOfPitchFrameEnd;
        for (auto& [iFrame, event] : list) event.Del(pObserver);
    } else {
        m_dicEvent[static_cast<size_t>(eEvent)].Del(pObserver);
    }
}

void EventBallInfo::Initialize() {
    for (BallEvent& event : m_dicEvent) event.Clear();
    m_dicEventOfPitchFrameStart.clear();
    m_dicEventOfPitchFrameEnd.clear();
}

void EventBallInfo::Queue(eBallEvent eEvent, const EventParamToBall& param) {
    if (Of(eEvent, param.iEventFrame)->IsAddEvent()) m_listEventQueue.emplace_back(eEvent, param);
}

void EventBallInfo::CallEvent() {
    if (m_listEventQueue.empty()) return;
    auto listDelivery = std::move(m_listDelivery);  // what is raised meanwhile waits for the next delivery
    listDelivery.clear();
    listDelivery.swap(m_listEventQueue);
    for (const auto& [eEvent, param] : listDelivery) {
        const BallEvent event = *Of(eEvent, param.iEventFrame);
        if (eEvent == eBallEvent::HitFlyToMaxHeight || eEvent == eBallEvent::BoundToDecision)
            Of(eEvent, -1)->Clear();  // heard once
        event.CallBack(param);
    }
    m_listDelivery = std::move(listDelivery);
}
