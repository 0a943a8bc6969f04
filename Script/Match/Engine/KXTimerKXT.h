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
    TimeEvent(Callback<> observer, int tics) : iFixedTic(tics), pEvent(std::move(observer)) {}
    TimeEvent(Callback<> observer, float seconds);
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

    void SetGameSpeed(float speed) { m_fSaveGameSpeed = speed; }  // a request, until it is applied
    void RealSetGameSpeed() { Apply(m_fSaveGameSpeed); }
    void RealSetGameSpeed(int speed) { Apply(static_cast<float>(speed)); }
    float GetGameSpeed() const { return m_fGameSpeed * (Clock::TickLength / ReferenceStep); }  // against a 0.02 s step
    void StartSlowEffect() { bSlow = bStartSlowEffect = true; }
    void PauseGame() {}
    void ResumeGame() {}

    // A name begins with the result and ends with what is given: GetFixedTicToSec returns the ticks of so many seconds.
    int GetFixedTicPerSecond() const;
    int GetAnimationFramePerSecond() const { return 30; }
    int GetFixedTicToSec(float seconds) const;                                                       // ticks of seconds
    float GetSecToFixedTic(int tics) const { return m_fFixedDeltaTime * static_cast<float>(tics); }  // seconds of ticks
    float GetFixedTicToGameSpeed(int tics) const { return static_cast<float>(tics) / m_fGameSpeed; }
    int GetFixedTicToAnimFrame(int animFrames) const;  // ticks of animation frames
    float GetSecToAnimFrame(int animFrames) const { return m_fAnimationDeltaTime * static_cast<float>(animFrames); }
    int GetAnimFrameToSec(float seconds) const;  // animation frames of seconds
    int GetAnimFrameToFixedTic(int tics) const { return GetAnimFrameToSec(GetSecToFixedTic(tics)); }
    static int GetRevisionAbility(float value);  // a count of ticks tuned for 0.02 s, in ticks of this clock

    // An id that is active keeps its event and drops a new one; cancel first to replace it. A handler that adds its own
    // id again loses the new event.
    void AddTimeEvent(std::string_view id, TimeEvent timeEvent);
    void AddTimeEvent(std::string_view id, Callback<> observer, float seconds) {
        AddTimeEvent(id, TimeEvent(std::move(observer), seconds));
    }
    void DelTimeEvent(std::string_view id);
    bool IsTimeEvent(std::string_view id) const;  // adding and deleting show from the next tick on
    void ExecuteTimeEvent(std::string_view id);
    void ClearTimeAllEvent();

    // Stopwatches that count match ticks.
    void StartDeltaTic(std::string_view id);
    bool IsDeltaTic(std::string_view id) const { return FindTic(id) != nullptr; }
    int GetDeltaTic(std::string_view id) const;
    float GetDeltaTicToSecond(std::string_view id) const { return GetSecToFixedTic(GetDeltaTic(id)); }
    bool IsLaterTic(std::string_view id, int tics) const { return GetDeltaTic(id) > tics; }
    void StopDeltaTic(std::string_view id);

    // Stopwatches of real time, for what only shows.
    void StartDeltaTime(std::string_view id);
    float GetDeltaTimeToSecond(std::string_view id) const;
    void StopDeltaTime(std::string_view id);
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
    void Apply(float speed);
    void UpdateToTimeEvent();
    void UpdateToSlowEffect();
    const Counter* FindTic(std::string_view id) const;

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
    void EditTimeSpeed(int scale) { Runtime::Current().clock.scale = static_cast<float>(scale); }
    void ClearTimeEvent() { m_dicTimeEvent.clear(); }
    bool IsDeltaTime(std::string_view id) const;
    bool IsLaterTime(std::string_view id, float seconds) const { return GetDeltaTimeToSecond(id) > seconds; }
};

extern template class MonoSingleton<KXTimerKXT>;
