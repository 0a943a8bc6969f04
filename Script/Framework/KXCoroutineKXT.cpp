#include "Script/Framework/KXCoroutineKXT.h"

#include "Script/Framework/Single.h"

KXCoroutineKXT* Single::Coroutine() { return KXCoroutineKXT::Instance(); }

namespace {

using Action = KXCoroutineKXT::Action;

::engine::Routine<> InvokeToNextUpdate(Action pAction) {
    co_await ::engine::NextFrame();
    pAction();
}
::engine::Routine<> InvokeToNextFixed(Action pAction) {
    co_await NextTick();
    pAction();
}
::engine::Routine<> InvokeToNextFrame(Action pAction, int iNextFrame) {
    for (int i = 0; i < iNextFrame; ++i) co_await EndOfFrame();
    pAction();
}
::engine::Routine<> InvokeToAsync(Callback<bool> pAction, Operation pAsync) {
    bool bDone = co_await pAsync;
    pAction(bDone);
}
::engine::Routine<> InvokeToRoutine(Action pAction, ::engine::Routine<> pRoutine) {
    co_await std::move(pRoutine);
    pAction();
}

}  // namespace

void KXCoroutineKXT::OnInitialize() { SetDontDestroy(); }

void KXCoroutineKXT::NextUpdate(Action pAction) {
    if (pAction) Start(InvokeToNextUpdate(std::move(pAction)));
}
void KXCoroutineKXT::NextFixed(Action pAction) {
    if (pAction) Start(InvokeToNextFixed(std::move(pAction)));
}
void KXCoroutineKXT::NextFrame(Action pAction, int iNextFrame) {
    if (pAction) Start(InvokeToNextFrame(std::move(pAction), iNextFrame));
}
void KXCoroutineKXT::Async(Callback<bool> pAction, Operation pAsync) {
    if (pAction) Start(InvokeToAsync(std::move(pAction), std::move(pAsync)));
}
void KXCoroutineKXT::Routine(Action pAction, ::engine::Routine<> pRoutine) {
    if (pAction) Start(InvokeToRoutine(std::move(pAction), std::move(pRoutine)));
}
void KXCoroutineKXT::Routine(::engine::Routine<> pRoutine) { Start(std::move(pRoutine)); }

void KXCoroutineKXT::WaitTime(Action pAction, float fDelay) {
    if (pAction) m_lWaitInvoke.push_back({fDelay, std::move(pAction)});
}
void KXCoroutineKXT::WaitMatch(Action pAction, float fDelay) {
    if (pAction) m_lWaitMatch.push_back({fDelay, std::move(pAction)});
}

void KXCoroutineKXT::excute(std::vector<WaitObject>& listWait, float fDeltaTime) {
    if (listWait.empty()) return;
    std::vector<Action> listDue;  // an action may add others: those start with the next move
    for (WaitObject& wait : listWait)
        if ((wait.fLeft -= fDeltaTime) <= 1e-5f) listDue.push_back(std::exchange(wait.pAction, {}));
    std::erase_if(listWait, [](const WaitObject& wait) { return !wait.pAction; });
    for (const Action& pAction : listDue) {
        try {
            pAction();
        } catch (const std::exception& e) {
            LogException(e);
        }
    }
}
void KXCoroutineKXT::FrameMove(float fDeltaTime) { excute(m_lWaitMatch, fDeltaTime); }
void KXCoroutineKXT::OnFrame() { excute(m_lWaitInvoke, Time().Delta()); }

template class MonoSingleton<KXCoroutineKXT>;
