#include "Script/Framework/KXCoroutineKXT.h"

#include "Script/Framework/Single.h"

KXCoroutineKXT* Single::Coroutine() { return KXCoroutineKXT::Instance(); }

namespace {

using Action = KXCoroutineKXT::Action;

::engine::Routine<> InvokeToNextUpdate(Action action) {
    co_await ::engine::NextFrame();
    action();
}
::engine::Routine<> InvokeToNextFixed(Action action) {
    co_await NextTick();
    action();
}
::engine::Routine<> InvokeToNextFrame(Action action, int frames) {
    for (int i = 0; i < frames; ++i) co_await EndOfFrame();
    action();
}
::engine::Routine<> InvokeToAsync(Callback<bool> action, Operation async) {
    bool done = co_await async;
    action(done);
}
::engine::Routine<> InvokeToRoutine(Action action, ::engine::Routine<> routine) {
    co_await std::move(routine);
    action();
}

}  // namespace

void KXCoroutineKXT::OnInitialize() { SetDontDestroy(); }

void KXCoroutineKXT::NextUpdate(Action action) {
    if (action) Start(InvokeToNextUpdate(std::move(action)));
}
void KXCoroutineKXT::NextFixed(Action action) {
    if (action) Start(InvokeToNextFixed(std::move(action)));
}
void KXCoroutineKXT::NextFrame(Action action, int frames) {
    if (action) Start(InvokeToNextFrame(std::move(action), frames));
}
void KXCoroutineKXT::Async(Callback<bool> action, Operation async) {
    if (action) Start(InvokeToAsync(std::move(action), std::move(async)));
}
void KXCoroutineKXT::Routine(Action action, ::engine::Routine<> routine) {
    if (action) Start(InvokeToRoutine(std::move(action), std::move(routine)));
}
void KXCoroutineKXT::Routine(::engine::Routine<> routine) { Start(std::move(routine)); }

void KXCoroutineKXT::WaitTime(Action action, float delay) {
    if (action) m_lWaitInvoke.push_back({delay, std::move(action)});
}
void KXCoroutineKXT::WaitMatch(Action action, float delay) {
    if (action) m_lWaitMatch.push_back({delay, std::move(action)});
}

void KXCoroutineKXT::excute(std::vector<WaitObject>& waits, float deltaTime) {
    if (waits.empty()) return;
    std::vector<Action> due;  // an action may add others: those start with the next move
    for (WaitObject& wait : waits)
        if ((wait.fLeft -= deltaTime) <= 1e-5f) due.push_back(std::exchange(wait.pAction, {}));
    std::erase_if(waits, [](const WaitObject& wait) { return !wait.pAction; });
    for (const Action& action : due) {
        try {
            action();
        } catch (const std::exception& e) {
            LogException(e);
        }
    }
}
void KXCoroutineKXT::FrameMove(float deltaTime) { excute(m_lWaitMatch, deltaTime); }
void KXCoroutineKXT::OnFrame() { excute(m_lWaitInvoke, Time().Delta()); }

template class MonoSingleton<KXCoroutineKXT>;
