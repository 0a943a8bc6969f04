/*
 * Starts, parks and resumes coroutines. Run steps a new one at once to its first wait, where Park
 * enters the Wait in the list of its pass; Resume goes through that list later and steps those
 * that are due. Step also ends a routine, destroying its frame and passing on its error. The Wait
 * objects live in the coroutine frames, so the lists hold bare pointers, which ~Wait clears.
 */
#include "engine/scene/Routine.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Runtime.h"

namespace engine {

Routines& TheRoutines() { return Runtime::Current().Service<Routines>(); }

void RunOnWorker(std::function<void()> job, std::function<void()> then) {
    Runtime& runtime = Runtime::Current();
    runtime.OnWorker([&runtime, job = std::move(job), then = std::move(then)]() mutable {
        job();
        runtime.Post(std::move(then));  // not a copy: handles that it captured belong to the game's own thread
    });
}

Wait::~Wait() {
    if (m_list) m_list->m_waits[static_cast<int>(m_pass)][m_slot] = nullptr;
}

void Wait::Park(std::coroutine_handle<> handle, PromiseBase& promise) {
    m_handle = handle;
    m_promise = &promise;
    Runtime& runtime = Runtime::Current();
    m_list = &runtime.Service<Routines>();
    if (m_end == Later) m_begun = m_pass == WaitPass::Tick ? runtime.clock.Tick() : runtime.clock.Frame();
    auto& waits = m_list->m_waits[static_cast<int>(m_pass)];
    m_slot = waits.size();
    waits.push_back(this);
}

// The frames must go while m_waits still exists, since the ~Wait of a parked routine writes to it.
Routines::~Routines() { StopAll(); }

void Routines::StopAll() {
    auto running = std::move(m_running);
    m_running.clear();
    for (auto& state : running) RoutineHandle{state}.Stop();
}

RoutineHandle Routines::Run(std::coroutine_handle<> root, PromiseBase& promise) {
    auto state = std::make_shared<RoutineState>();
    state->root = root;
    state->promise = &promise;
    promise.state = state;
    // The state is on the promise before this first step, as awaited routines copy it from there.
    Step(root, state);
    if (state->running) {
        if (m_running.size() == m_running.capacity())
            std::erase_if(m_running, [](const auto& s) { return !s->running; });
        m_running.push_back(state);
    }
    return {state};
}

void Routines::Step(std::coroutine_handle<> handle, const std::shared_ptr<RoutineState>& state) {
    bool outer = std::exchange(state->inside, true);
    handle.resume();
    state->inside = outer;
    // The outer step is still running the routine, so the frame can't be destroyed here; the
    // ending is left to it.
    if (outer) return;
    if (state->root.done()) {
        std::exception_ptr error = state->promise->error;
        state->running = false;
        std::exchange(state->root, {}).destroy();
        if (!error) return;
        try {
            std::rethrow_exception(error);
        } catch (const Stopped&) {
            state->stopped = true;
        } catch (const std::exception& e) {
            if (state->awaited) {
                state->error = error;
            } else {
                LogException(e);
            }
        }
    } else if (state->stopAsked) {
        RoutineHandle{state}.Stop();
    }
}

void RoutineHandle::Stop() {
    if (!Running()) return;
    if (state->inside) {  // it goes on to its next wait
        state->stopAsked = true;
        return;
    }
    // The flags change before the frame goes, so a destructor in it that calls Stop again returns
    // at once.
    state->running = false;
    state->stopped = true;
    std::exchange(state->root, {}).destroy();
}

void Routines::Resume(WaitPass pass) {
    auto& waits = m_waits[static_cast<int>(pass)];
    Runtime& runtime = Runtime::Current();
    Random* dice = pass == WaitPass::Tick ? &runtime.matchDice : &runtime.showDice;
    int64_t now = pass == WaitPass::Tick ? runtime.clock.Tick() : runtime.clock.Frame();
    // Waits added by resumed routines lie beyond count and come up in the next Resume of this
    // pass.
    size_t count = waits.size();
    for (size_t i = 0; i < count; ++i) {
        Wait* wait = waits[i];
        if (!wait || wait->m_begun == now) continue;
        runtime.dice = dice;
        bool due = true;
        // With a dead host Due isn't asked: the wait counts as due, and CheckSelf throws Stopped
        // inside the routine.
        if (!wait->m_promise->self.Dead()) {
            try {
                due = wait->Due();
            } catch (const std::exception&) {  // a condition that throws does so in its routine
                wait->m_error = std::current_exception();
            }
            // Due may have stopped the routine; ~Wait has then emptied the slot, and wait must not
            // be touched.
            if (waits[i] != wait) continue;
        }
        if (!due) continue;
        waits[i] = nullptr;
        wait->m_list = nullptr;
        // A copy, since Step may destroy the frame with the promise in it.
        auto state = wait->m_promise->state;
        Step(wait->m_handle, state);
    }
    // Closes the gaps in order: of A, null, C there remain A and C, and C's slot goes from 2 to 1.
    size_t kept = 0;
    for (Wait* wait : waits)
        if (wait) {
            wait->m_slot = kept;
            waits[kept++] = wait;
        }
    waits.resize(kept);
}

}  // namespace engine
