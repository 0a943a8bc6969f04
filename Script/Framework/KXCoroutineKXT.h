#pragma once
// Runs work later on anybody's behalf. No action runs inside the call (but NextFrame with 0), none after its owner has
// ended, and one that throws does not stop the others.
#include "Script/Framework/MonoSingleton.h"

class KXCoroutineKXT : public MonoSingleton<KXCoroutineKXT> {
public:
    using Action = Callback<>;

    void WaitTime(Action action, float delay);   // seconds of frame time: what only shows
    void WaitMatch(Action action, float delay);  // seconds of match time, counted in ticks: what decides play
    void Routine(Action action, ::engine::Routine<> routine);
    void Routine(::engine::Routine<> routine);

    void FrameMove(float deltaTime);  // the match clock's tick

    void OnInitialize() override;
    void OnFrame() override;

private:
    struct WaitObject {
        float fLeft;
        Action pAction;
    };
    static void excute(std::vector<WaitObject>& waits, float deltaTime);

    std::vector<WaitObject> m_lWaitInvoke, m_lWaitMatch;

public:
    // Not called by the game itself.
    void NextUpdate(Action action);
    void NextFixed(Action action);  // after the next tick's callbacks
    void Async(Callback<bool> action, Operation async);
    void NextFrame(Action action, int frames);  // after so many ends of frames
};

extern template class MonoSingleton<KXCoroutineKXT>;
