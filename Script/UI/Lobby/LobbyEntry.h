#pragma once
// How far the latest entry into the lobby has come with its chain of popups, and what the chain's links tell each
// other. The chain itself is the table in Script/App/LobbyChain.cpp.
#include "Script/Game.h"

struct LobbyEntry {
    // Tutorial: the tutorial check runs, or the lobby tutorial has taken over. IngCheckPopup: the chain runs.
    enum class eState { None = 0, Tutorial, IngCheckPopup, DoneCheckPopup };

    static LobbyEntry& Current() { return Runtime::Current().Service<LobbyEntry>(); }
    static bool IsDone() { return Current().mState == eState::DoneCheckPopup; }  // screens may open popups of their own

    eState mState = eState::None;
    bool isWin = false;  // the last match has raised the player's trophies
};
