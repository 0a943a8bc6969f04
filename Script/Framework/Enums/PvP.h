#pragma once

// Matches against another player.

#include "engine/reflect/Reflect.h"

// The umpire decisions sent to the peer in PvP.
NAMED_ENUM(ePvPJudgeDecision, None = 0, FlyOut, TagOut, ForceOut, ForceSafe, TagSafe)

// The quick-talk reactions exchanged in PvP.
NAMED_ENUM(ePvPTalk, None = 0, Laugh, Like, Angry, Cry)

// The reasons shown while a PvP match waits.
NAMED_ENUM(ePvPWaitType, None = 0, Pause, Off, ReadyWait, MyTimeOut, OpponentTimeOut, PlayerChange)

// The single value that a fielder's throw set-up returns in place of a wait in ticks when no throw was started (no
// receiving fielder, or the motion is not a throw, or in PvP the replaying client waits for the peer's throw).
NAMED_ENUM(ePvPErrorCode, ThrowError = 9999999)
