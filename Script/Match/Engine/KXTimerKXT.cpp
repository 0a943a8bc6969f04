#include "Script/Match/Engine/KXTimerKXT.h"

#include "Script/Framework/KXCoroutineKXT.h"
#include "Script/Framework/Single.h"
#include "Script/Match/Engine/KXGameEngineKXT.h"
#include "Script/Match/Engine/KXTeam.h"
#include "engine/anim/ClipPlayer.h"

KXTimerKXT* Single::Timer() { return KXTimerKXT::Instance(); }

namespace {
int Nearest(float value) { return static_cast<int>(RoundEven(value)); }
auto Find(auto& list, std::string_view id) {
    return std::find_if(list.begin(), list.end(), [&](const auto& item) { return item.strID == id; });
}
}  // namespace

TimeEvent::TimeEvent(Callback<> observer, float seconds)
    : TimeEvent(std::move(observer), Single::Timer()->GetFixedTicToSec(seconds)) {}

void KXTimerKXT::OnInitialize() { SetDontDestroy(); }

void KXTimerKXT::OnFrame() {
    m_listDeltaTime.push_back(Time().UnscaledDelta());
    if (m_listDeltaTime.size() > 5) m_listDeltaTime.erase(m_listDeltaTime.begin());
}
float KXTimerKXT::AveDeltaTime() const {
    if (m_listDeltaTime.empty()) return Clock::TickLength;
    float sum = 0;
    for (float f : m_listDeltaTime) sum += f;
    return sum / static_cast<float>(m_listDeltaTime.size());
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

void KXTimerKXT::Apply(float speed) {
    if (speed == m_fGameSpeed) return;
    m_fGameSpeed = speed;
    m_fFixedDeltaTime = Clock::TickLength * speed;
    if (KXGameEngineKXT::IsNull()) return;
    for (KXTeam* team : {Single::Engine()->GetTeamToHome(), Single::Engine()->GetTeamToAway()})
        if (team) team->ChangeAnimSpeed(1);
}

void KXTimerKXT::UpdateToSlowEffect() {
    float next = m_fGameSpeed * (bSlow ? 0.75f : 1.25f);
    if (bSlow) {
        if (next <= 0.05f) bSlow = false;
    } else if (next > 1) {
        next = 1;
        bStartSlowEffect = false;
    }
    SetGameSpeed(next);
    RealSetGameSpeed();
}

// ---- conversions

int KXTimerKXT::GetFixedTicPerSecond() const { return Nearest(1 / m_fFixedDeltaTime); }
int KXTimerKXT::GetFixedTicToSec(float seconds) const {
    return Nearest(static_cast<float>(GetFixedTicPerSecond()) * seconds);
}
int KXTimerKXT::GetFixedTicToAnimFrame(int animFrames) const {
    return Nearest(m_fAnimationDeltaTime * static_cast<float>(animFrames) * static_cast<float>(GetFixedTicPerSecond()));
}
int KXTimerKXT::GetAnimFrameToSec(float seconds) const {
    return Nearest(static_cast<float>(GetAnimationFramePerSecond()) * seconds);
}
int KXTimerKXT::GetRevisionAbility(float value) { return Nearest(ReferenceStep / Clock::TickLength * value); }

// ---- timed events

void KXTimerKXT::AddTimeEvent(std::string_view id, TimeEvent timeEvent) {
    auto found = Find(m_dicAddTimeEvent, id);
    if (found != m_dicAddTimeEvent.end()) {
        found->pEvent = std::move(timeEvent);
    } else {
        m_dicAddTimeEvent.push_back({std::string(id), std::move(timeEvent)});
    }
}
void KXTimerKXT::DelTimeEvent(std::string_view id) {
    std::erase_if(m_dicAddTimeEvent, [&](const Named& named) { return named.strID == id; });
    if (IsTimeEvent(id)) m_listRemoveTimeEvent.emplace_back(id);
}
bool KXTimerKXT::IsTimeEvent(std::string_view id) const { return Find(m_dicTimeEvent, id) != m_dicTimeEvent.end(); }
void KXTimerKXT::ExecuteTimeEvent(std::string_view id) {
    auto found = Find(m_dicTimeEvent, id);
    if (found == m_dicTimeEvent.end()) return;
    TimeEvent timeEvent = found->pEvent;
    std::string key(id);  // the handler may change the list that holds it
    timeEvent.pEvent();
    DelTimeEvent(key);
}
void KXTimerKXT::ClearTimeAllEvent() {
    m_listRemoveTimeEvent.clear();
    m_dicAddTimeEvent.clear();
    m_dicTimeEvent.clear();
    bStartSlowEffect = false;
}

void KXTimerKXT::UpdateToTimeEvent() {
    for (const std::string& id : m_listRemoveTimeEvent)
        std::erase_if(m_dicTimeEvent, [&](const Named& named) { return named.strID == id; });
    m_listRemoveTimeEvent.clear();
    for (Named& named : m_dicAddTimeEvent)
        if (!IsTimeEvent(named.strID)) m_dicTimeEvent.push_back(std::move(named));
    m_dicAddTimeEvent.clear();
    if (m_dicTimeEvent.empty()) return;

    std::vector<std::string> due;  // a handler may cancel others, or clear them all
    for (Named& named : m_dicTimeEvent)
        if (--named.pEvent.iFixedTic <= 0) due.push_back(named.strID);
    for (const std::string& id : due) {
        bool cancelled =
            std::find(m_listRemoveTimeEvent.begin(), m_listRemoveTimeEvent.end(), id) != m_listRemoveTimeEvent.end();
        if (!cancelled) ExecuteTimeEvent(id);
    }
}

// ---- stopwatches

const KXTimerKXT::Counter* KXTimerKXT::FindTic(std::string_view id) const {
    auto found = Find(m_dicDeltaTic, id);
    return found == m_dicDeltaTic.end() ? nullptr : &*found;
}
void KXTimerKXT::StartDeltaTic(std::string_view id) {
    if (const Counter* counter = FindTic(id)) {
        const_cast<Counter*>(counter)->m_iValue = 0;
    } else {
        m_dicDeltaTic.push_back({std::string(id), 0});
    }
}
int KXTimerKXT::GetDeltaTic(std::string_view id) const {
    const Counter* counter = FindTic(id);
    return counter ? counter->m_iValue : 0;
}
void KXTimerKXT::StopDeltaTic(std::string_view id) {
    std::erase_if(m_dicDeltaTic, [&](const Counter& counter) { return counter.strID == id; });
}

void KXTimerKXT::StartDeltaTime(std::string_view id) {
    StopDeltaTime(id);
    m_dicDeltaTime.push_back({std::string(id), Clock::Real()});
}
float KXTimerKXT::GetDeltaTimeToSecond(std::string_view id) const {
    auto found = Find(m_dicDeltaTime, id);
    return found == m_dicDeltaTime.end() ? 0 : static_cast<float>(Clock::Real() - found->dStart);
}
void KXTimerKXT::StopDeltaTime(std::string_view id) {
    std::erase_if(m_dicDeltaTime, [&](const Stopwatch& watch) { return watch.strID == id; });
}

// ---- not called by the game itself

bool KXTimerKXT::IsDeltaTime(std::string_view id) const { return Find(m_dicDeltaTime, id) != m_dicDeltaTime.end(); }

template class MonoSingleton<KXTimerKXT>;
