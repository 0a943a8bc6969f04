#pragma once
// Runs work later on anybody's behalf. No action runs inside the call (but NextFrame with 0), none after its owner has
// ended, and one that throws does not stop the others.
#include "Script/Framework/MonoSingleton.h"

class KXCoroutineKXT : public MonoSingleton<KXCoroutineKXT> {
public:
    using Action = Callback<>;

    void WaitTime(Action pAction, float fDelay);   // seconds of frame time: what only shows
    void WaitMatch(Action pAction, float fDelay);  // seconds of match time, counted in ticks: what decides play
    void Routine(Action pAction, ::engine::Routine<> pRoutine);
    void Routine(::engine::Routine<> pRoutine);

    void FrameMove(float fDeltaTime);  // the match clock's tick

    void OnInitialize() override;
    void OnFrame() override;

private:
    struct WaitObject {
        float fLeft;
        Action pAction;
    };
    static void excute(std::vector<WaitObject>& listWait, float fDeltaTime);

    std::vector<WaitObject> m_lWaitInvoke, m_lWaitMatch;

public:
    // Not called by the game itself.
    void NextUpdate(Action pAction);
    void NextFixed(Action pAction);  // after the next tick's callbacks
    void Async(Callback<bool> pAction, Operation pAsync);
    void NextFrame(Action pAction, int iNextFrame);  // after so many ends of frames
};

extern template class MonoSingleton<KXCoroutineKXT>;
