#pragma once
// Times the player's sessions and matches for the partner's analytics, and tells its delegate when to report them.
#include "Script/Platform/Analytics/Pellark.h"

namespace Quillbar {

class IPellarkBusinessLayerDelegate : public Tracked {
public:
    virtual void ReportInitEvent() = 0;
    virtual void ReportClientInitEvent() = 0;
    virtual void ReportMatchEvent(const std::string& matchId, int64_t durationInSeconds) = 0;
    virtual void ReportSessionEvent(int64_t durationInSeconds) = 0;
};

class PellarkBusinessLayer {
public:
    static constexpr TimeSpan SessionTimeOut = TimeSpan::Minutes(5);  // a longer absence begins a new session

    static PellarkBusinessLayer& Instance() { return Runtime::Current().Service<PellarkBusinessLayer>(); }

    void Setup(Pellark::EnvironmentProperties environment, IPellarkBusinessLayerDelegate* delegate,
               const std::string& userId);
    bool IsSetup() const { return m_isSetup; }
    void SetDelegate(IPellarkBusinessLayerDelegate* delegate) { m_delegate = delegate; }
    void SetUserId(const std::string& newUserId);

    void OnMatchStart(std::string matchId = {});  // a GUID's text; empty: a new one
    void OnMatchEnd();
    void OnPause(bool paused);
    void OnQuit() { EndSegment(); }

private:
    void StartSession();
    void EndSegment();
    void ReportMatch();

    bool m_isSetup = false;
    Ref<IPellarkBusinessLayerDelegate> m_delegate;
    std::optional<DateTime> m_segmentStart, m_backgroundStart;
    std::optional<std::string> m_matchId;
    DateTime m_matchStart;
};

}  // namespace Quillbar
