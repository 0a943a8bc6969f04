#include "Script/Match/Engine/KXTimerKXT.h"

#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "engine/anim/ClipPlayer.h"

KXTimerKXT* Single::Timer() { return KXTimerKXT::Instance(); }

namespace {
int Nearest(float fValue) { return static_cast<int>(RoundEven(fValue)); }
auto Find(auto& list, std::string_view strID) {
    return std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.strID == strID; });
}
}  // namespace

TimeEvent::TimeEvent(Callback<> pObserver, float fSecond)
    : TimeEvent(std::move(pObserver), Single::Timer()->GetFixedTicToSec(fSecond)) {}

void KXTimerKXT::OnInitialize() { SetDontDestroy(); }

void KXTimerKXT::OnFrame() {
    m_listDeltaTime.push_back(Time().UnscaledDelta());
    if (m_listDeltaTime.size() > 5) m_listDeltaTime.erase(m_listDeltaTime.begin());
}
float KXTimerKXT::AveDeltaTime() const {
    if (m_listDeltaTime.empty()) return Clock::TickLength;
    float fSum = 0;
    for (float f : m_listDeltaTime) fSum += f;
    return fSum / static_cast<float>(m_listDeltaTime.size());
}

void KXTimerKXT::FrameMove() {
    ++m_iFrameCount;
    m_fFixedUpdateTime = Time().Now();
    ClipPlayer::AdvanceTick(Clock::TickLength);  // the clips' speeds hold the game speed
    Single::Coroutine()->FrameMove(m_fFixedDeltaTime);
    UpdateToTimeEvent();
    for (Counter& counter : m_dicDeltaTic) ++counter.m_iValue;
    if (bStartSlowEffect) UpdateToSlowEffect();
}

// ---- speed

void KXTimerKXT::Apply(float fSpeed) {
    if (fSpeed == m_fGameSpeed) return;
    m_fGameSpeed = fSpeed;
    m_fFixedDeltaTime = Clock::TickLength * fSpeed;
    if (KXGameEngineKXT::IsNull()) return;
    for (KXTeam* pTeam : {Single::Engine()->GetTeamToHome(), Single::Engine()->GetTeamToAway()})
        if (pTeam) pTeam->ChangeAnimSpeed(1);
}

void KXTimerKXT::UpdateToSlowEffect() {
    float fNext = m_fGameSpeed * (bSlow ? 0.75f : 1.25f);
    if (bSlow) {
        if (fNext <= 0.05f) bSlow = false;
    } else if (fNext > 1) {
        fNext = 1;
        bStartSlowEffect = false;
    }
    SetGameSpeed(fNext);
    RealSetGameSpeed();
}

// ---- conversions

int KXTimerKXT::GetFixedTicPerSecond() const { return Nearest(1 / m_fFixedDeltaTime); }
int KXTimerKXT::GetFixedTicToSec(float fSecond) const {
    return Nearest(static_cast<float>(GetFixedTicPerSecond()) * fSecond);
}
int KXTimerKXT::GetFixedTicToAnimFrame(int iAnimFrame) const {
    return Nearest(m_fAnimationDeltaTime * static_cast<float>(iAnimFrame) * static_cast<float>(GetFixedTicPerSecond()));
}
int KXTimerKXT::GetAnimFrameToSec(float fSecTime) const {
    return Nearest(static_cast<float>(GetAnimationFramePerSecond()) * fSecTime);
}
int KXTimerKXT::GetRevisionAbility(float fValue) { return Nearest(ReferenceStep / Clock::TickLength * fValue); }

// ---- timed events

void KXTimerKXT::AddTimeEvent(std::string_view strID, TimeEvent pTimeEvent) {
    auto found = Find(m_dicAddTimeEvent, strID);
    if (found != m_dicAddTimeEvent.end()) {
        found->pEvent = std::move(pTimeEvent);
    } else {
        m_dicAddTimeEvent.push_back({std::string(strID), std::move(pTimeEvent)});
    }
}
void KXTimerKXT::DelTimeEvent(std::string_view strID) {
    std::erase_if(m_dicAddTimeEvent, [&](const Named& named) { return named.strID == strID; });
    if (IsTimeEvent(strID)) m_listRemoveTimeEvent.emplace_back(strID);
}
bool KXTimerKXT::IsTimeEvent(std::string_view strID) const {
    return Find(m_dicTimeEvent, strID) != m_dicTimeEvent.end();
}
void KXTimerKXT::ExecuteTimeEvent(std::string_view strID) {
    auto found = Find(m_dicTimeEvent, strID);
    if (found == m_dicTimeEvent.end()) return;
    TimeEvent pTimeEvent = found->pEvent;
    std::string strKey(strID);  // the handler may change the list that holds it
    pTimeEvent.pEvent();
    DelTimeEvent(strKey);
}
void KXTimerKXT::ClearTimeAllEvent() {
    m_listRemoveTimeEvent.clear();
    m_dicAddTimeEvent.clear();
    m_dicTimeEvent.clear();
    bStartSlowEffect = false;
}

void KXTimerKXT::UpdateToTimeEvent() {
    for (const std::string& strID : m_listRemoveTimeEvent)
        std::erase_if(m_dicTimeEvent, [&](const Named& named) { return named.strID == strID; });
    m_listRemoveTimeEvent.clear();
    for (Named& named : m_dicAddTimeEvent)
        if (!IsTimeEvent(named.strID)) m_dicTimeEvent.push_back(std::move(named));
    m_dicAddTimeEvent.clear();
    if (m_dicTimeEvent.empty()) return;

    std::vector<std::string> listDue;  // a handler may cancel others, or clear them all
    for (Named& named : m_dicTimeEvent)
        if (--named.pEvent.iFixedTic <= 0) listDue.push_back(named.strID);
    for (const std::string& strID : listDue) {
        bool bCancelled =
            std::find(m_listRemoveTimeEvent.begin(), m_listRemoveTimeEvent.end(), strID) != m_listRemoveTimeEvent.end();
        if (!bCancelled) ExecuteTimeEvent(strID);
    }
}

// ---- stopwatches

const KXTimerKXT::Counter* KXTimerKXT::FindTic(std::string_view strID) const {
    auto found = Find(m_dicDeltaTic, strID);
    return found == m_dicDeltaTic.end() ? nullptr : &*found;
}
void KXTimerKXT::StartDeltaTic(std::string_view strID) {
    if (const Counter* pCounter = FindTic(strID)) {
        const_cast<Counter*>(pCounter)->m_iValue = 0;
    } else {
        m_dicDeltaTic.push_back({std::string(strID), 0});
    }
}
int KXTimerKXT::GetDeltaTic(std::string_view strID) const {
    const Counter* pCounter = FindTic(strID);
    return pCounter ? pCounter->m_iValue : 0;
}
void KXTimerKXT::StopDeltaTic(std::string_view strID) {
    std::erase_if(m_dicDeltaTic, [&](const Counter& counter) { return counter.strID == strID; });
}

void KXTimerKXT::StartDeltaTime(std::string_view strID) {
    StopDeltaTime(strID);
    m_dicDeltaTime.push_back({std::string(strID), Clock::Real()});
}
float KXTimerKXT::GetDeltaTimeToSecond(std::string_view strID) const {
    auto found = Find(m_dicDeltaTime, strID);
    return found == m_dicDeltaTime.end() ? 0 : static_cast<float>(Clock::Real() - found->dStart);
}
void KXTimerKXT::StopDeltaTime(std::string_view strID) {
    std::erase_if(m_dicDeltaTime, [&](const Stopwatch& watch) { return watch.strID == strID; });
}

// ---- not called by the game itself

bool KXTimerKXT::IsDeltaTime(std::string_view strID) const {
    return Find(m_dicDeltaTime, strID) != m_dicDeltaTime.end();
}

template class MonoSingleton<KXTimerKXT>;
