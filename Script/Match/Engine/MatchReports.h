#pragma once
// What a match tells the platform services: its facts, for the analytics and the billboards, and its own events.

namespace MatchReports {

// After the engine has been started, whether or not that succeeded: lets the platform layer read the match, and sends
// the line-ups.
void OnEngineStarted();
// At the end of a match against another player: the user's style of swinging, and whether it was his first match.
void OnPvPGameEnd();

}  // namespace MatchReports
