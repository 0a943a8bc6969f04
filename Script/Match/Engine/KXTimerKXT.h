#pragma once
// The match clock. It advances by FrameMove alone, once a match tick: timed events, tick stopwatches and the clips of
// the match stand still while the match does.
//
// A tick is one fixed step of the loop; at game speed 2 it counts as twice the time. An animation frame is 1/30 s.
#include "Script/Framework/MonoSingleton.h"

struct TimeEvent {
    int iFixedTic = 0;  // ticks left
    Callback<> pEvent;

    TimeEvent() = default;
    TimeEvent(Callback<> pObserver, int iTic) : iFixedTic(iTic), pEvent(std::move(pObserver)) {}
    TimeEvent(Callback<> pObserver, float fSecond);
};

class KXTimerKXT : public MonoSingleton<KXTimerKXT> {
public:
    static constexpr int TicsPerSecond = static_cast<int>(1 / Clock::TickLength + 0.5f);  // at game speed 1

    float time() const { return static_cast<float>(Time().Now()); }
    float deltaTime() const { return Time().Delta() * m_fGameSpeed; }  // in a tick: that tick's
    float fixedDeltaTime() const { return m_fFixedDeltaTime; }
    int FrameCount() const { return m_iFrameCount; }  // match ticks so far: the "engine frame" of play
    float AnimationDeltaTime() const { return m_fAnimationDeltaTime; }
    float GameSpeed() const { return m_fGameSpeed; }

    void SetGameSpeed(float fSpeed) { m_fSaveGameSpeed = fSpeed; }  // a request, until it is applied
    void RealSetGameSpeed() { Apply(m_fSaveGameSpeed); }
    void RealSetGameSpeed(int iSpeed) { Apply(static_cast<float>(iSpeed)); }
    float GetGameSpeed() const { return m_fGameSpeed * (Clock::TickLength / ReferenceStep); }  // against a 0.02 s step
    void StartSlowEffect() { bSlow = bStartSlowEffect = true; }
    void PauseGame() {}
    void ResumeGame() {}

    // The names are older than their meaning: the result is what stands behind each.
    int GetFixedTicPerSecond() const;
    int GetAnimationFramePerSecond() const { return 30; }
    int GetFixedTicToSec(float fSecond) const;  // ticks of seconds
    float GetSecToFixedTic(int iFixedTic) const {
        return m_fFixedDeltaTime * static_cast<float>(iFixedTic);
    }  // seconds of ticks
    float GetFixedTicToGameSpeed(int iFixedTic) const { return static_cast<float>(iFixedTic) / m_fGameSpeed; }
    int GetFixedTicToAnimFrame(int iAnimFrame) const;  // ticks of animation frames
    float GetSecToAnimFrame(int iAnimFrame) const { return m_fAnimationDeltaTime * static_cast<float>(iAnimFrame); }
    int GetAnimFrameToSec(float fSecTime) const;  // animation frames of seconds
    int GetAnimFrameToFixedTic(int iFixedTic) const { return GetAnimFrameToSec(GetSecToFixedTic(iFixedTic)); }
    static int GetRevisionAbility(float fValue);  // a count of ticks tuned for 0.02 s, in ticks of this clock

    // An id that is active keeps its event and drops a new one; cancel first to replace it. A handler that adds its own
    // id again loses the new event.
    void AddTimeEvent(std::string_view strID, TimeEvent pTimeEvent);
    void AddTimeEvent(std::string_view strID, Callback<> pObserver, float fLateTime) {
        AddTimeEvent(strID, TimeEvent(std::move(pObserver), fLateTime));
    }
    void DelTimeEvent(std::string_view strID);
    bool IsTimeEvent(std::string_view strID) const;
    void ExecuteTimeEvent(std::string_view strID);
    void ClearTimeAllEvent();

    // Stopwatches that count match ticks.
    void StartDeltaTic(std::string_view strID);
    bool IsDeltaTic(std::string_view strID) const { return FindTic(strID) != nullptr; }
    int GetDeltaTic(std::string_view strID) const;
    float GetDeltaTicToSecond(std::string_view strID) const { return GetSecToFixedTic(GetDeltaTic(strID)); }
    bool IsLaterTic(std::string_view strID, int iLaterTic) const { return GetDeltaTic(strID) > iLaterTic; }
    void StopDeltaTic(std::string_view strID);

    // Stopwatches of real time, for what only shows.
    void StartDeltaTime(std::string_view strID);
    float GetDeltaTimeToSecond(std::string_view strID) const;
    void StopDeltaTime(std::string_view strID);
    float AveDeltaTime() const;  // mean of the last five frames

    void FrameMove();
    void OnInitialize() override;
    void OnFrame() override;
    int Order() const override { return -30; }

private:
    static constexpr float ReferenceStep = 0.02f;  // seconds; the step that the match's constants are tuned for
    struct Named {
        std::string strID;
        TimeEvent pEvent;
    };
    struct Counter {
        std::string strID;
        int m_iValue = 0;
    };
    struct Stopwatch {
        std::string strID;
        double dStart = 0;
    };
    void Apply(float fSpeed);
    void UpdateToTimeEvent();
    void UpdateToSlowEffect();
    const Counter* FindTic(std::string_view strID) const;

    float m_fFixedDeltaTime = Clock::TickLength, m_fAnimationDeltaTime = 0.033333335f;
    float m_fGameSpeed = 1, m_fSaveGameSpeed = 1;
    double m_fFixedUpdateTime = 0;
    int m_iFrameCount = 0;
    std::vector<std::string> m_listRemoveTimeEvent;
    std::vector<Named> m_dicAddTimeEvent, m_dicTimeEvent;
    std::vector<Counter> m_dicDeltaTic;
    std::vector<Stopwatch> m_dicDeltaTime;
    std::vector<float> m_listDeltaTime;
    bool bSlow = true, bStartSlowEffect = false;

public:
    // Not called by the game itself.
    float SaveGameSpeed() const { return m_fSaveGameSpeed; }
    double FixedUpdateTime() const { return m_fFixedUpdateTime; }
    void EditTimeSpeed(int iScale) { Runtime::Current().clock.scale = static_cast<float>(iScale); }
    void ClearTimeEvent() { m_dicTimeEvent.clear(); }
    bool IsDeltaTime(std::string_view strID) const;
    bool IsLaterTime(std::string_view strID, float fLaterTime) const {
        return GetDeltaTimeToSecond(strID) > fLaterTime;
    }
};

extern template class MonoSingleton<KXTimerKXT>;
