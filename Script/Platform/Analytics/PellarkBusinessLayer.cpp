/*
 * Measures sessions and matches by server time and has the delegate report them. A session
 * consists of foreground segments: StartSession sets a new SessionId and opens one, EndSegment
 * closes it and reports its length. An empty m_segmentStart means no segment is open, so ending
 * twice reports once.
 */
#include "Script/Platform/Analytics/PellarkBusinessLayer.h"

#include "Script/Records/ServerTime.h"
#include "engine/base/Hash.h"

namespace Quillbar {

namespace {

const PellarkLogger& Logger() { return Pellark::Instance().Logger; }

// Rounds to the nearest second and never goes below zero, even if the start lies ahead of the
// current server time: 2.6 gives 3, -4 gives 0.
int64_t SecondsSince(DateTime start) {
    return std::max<int64_t>(0, std::llround((ServerTime() - start).TotalSeconds()));
}

}  // namespace

void PellarkBusinessLayer::Setup(Pellark::EnvironmentProperties environment, IPellarkBusinessLayerDelegate* delegate,
                                 const std::string& userId) {
    if (std::exchange(m_isSetup, true))
        Logger().Warning("Business Layer: Setup called when business layer was already setup. Will replace current "
                         "setup with the given parameters");
    // Environment, delegate and user must be in place before StartSession, which calls the
    // delegate at once.
    Pellark::Instance().Setup(std::move(environment));
    m_delegate = delegate;
    if (!userId.empty()) Pellark::Instance().UserId = userId;
    StartSession();
}

void PellarkBusinessLayer::SetUserId(const std::string& newUserId) {
    if (newUserId == Pellark::Instance().UserId) return;
    if (m_matchId)
        Logger().Warning(
            "Business Layer: Switching user while a match is running. A match will start in the new user.");
    // Closes the segment while UserId still names the old user. An empty new id then opens no
    // session.
    EndSegment();
    Pellark::Instance().UserId = newUserId;
    if (!newUserId.empty()) StartSession();
}

void PellarkBusinessLayer::OnMatchStart(std::string matchId) {
    if (!m_isSetup)
        return Logger().Warning(
            "Business Layer: OnMatchStart called when business layer was not setup. Ignoring call.");
    if (m_matchId)
        return Logger().Warning(
            "Business Layer: OnMatchStart called when a match was already underway. Ignoring second call.");
    Logger().Info("Business Layer: OnMatchStart called.");
    m_matchStart = ServerTime();
    m_matchId = matchId.empty() ? NewGuid().Text() : std::move(matchId);
}

void PellarkBusinessLayer::OnMatchEnd() {
    if (!m_isSetup)
        return Logger().Warning("Business Layer: OnMatchEnd called when business layer was not setup. Ignoring call.");
    Logger().Info("Business Layer: OnMatchEnd called.");
    if (!m_matchId)
        return Logger().Error(
            "Business Layer: OnMatchEnd was called without a matching OnMatchStart call. No event will be reported.");
    ReportMatch();
    m_matchId.reset();
}

void PellarkBusinessLayer::OnPause(bool paused) {
    // A filled m_backgroundStart means paused, so a repeated pause or resume is ignored.
    if (!m_isSetup || paused == m_backgroundStart.has_value()) return;
    // Six minutes away begins a new session; exactly five keeps the SessionId and only opens a new
    // segment.
    if (paused) {
        EndSegment();
        m_backgroundStart = ServerTime();
    } else if (ServerTime() - *std::exchange(m_backgroundStart, std::nullopt) > SessionTimeOut) {
        StartSession();
    } else {
        m_segmentStart = ServerTime();
    }
}

void PellarkBusinessLayer::StartSession() {
    Pellark::Instance().SessionId = NewGuid().Text();
    m_segmentStart = ServerTime();
    if (!m_delegate) return;
    m_delegate->ReportInitEvent();
    m_delegate->ReportClientInitEvent();
}

void PellarkBusinessLayer::EndSegment() {
    const std::optional<DateTime> start = std::exchange(m_segmentStart, std::nullopt);
    if (!start) return;
    // A running match is reported here too and stays open. Its time counts from the match's start,
    // not the segment's: a pause after 60 seconds and an end after 200 report 60, then 200, under
    // one id.
    ReportMatch();
    if (m_delegate) m_delegate->ReportSessionEvent(SecondsSince(*start));
}

void PellarkBusinessLayer::ReportMatch() {
    if (m_matchId && m_delegate) m_delegate->ReportMatchEvent(*m_matchId, SecondsSince(m_matchStart));
}

}  // namespace Quillbar
