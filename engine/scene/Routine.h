#pragma once
// Routine<T> is the engine's coroutine. It runs at once up to its first wait and is resumed in a later tick or frame.
// It is stopped with the component that started it (its host), and passes its result or exception to whoever awaits it.
// Pass arguments by value, and never make a capturing lambda a routine: its captures are destroyed with the lambda.
// Do not put `catch (...)` around a wait, since a routine is stopped by an exception.
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Tracked.h"

namespace engine {

struct Stopped {};  // thrown out of a wait to unwind a routine whose object or awaited routine has ended

struct PromiseBase;
struct RoutineState {  // shared by a started routine and the routines that it awaits
    std::coroutine_handle<> root;
    PromiseBase* promise = nullptr;  // of the outermost routine
    std::exception_ptr error;
    int awaited = 0;  // the number of routines that wait for this one
    bool running = true, inside = false, stopAsked = false, stopped = false;
};

struct PromiseBase {
    Ref<Tracked> self;  // for a member function, its object; the routine stops when that is destroyed
    std::shared_ptr<RoutineState> state;
    std::coroutine_handle<> continuation;
    std::exception_ptr error;

    PromiseBase() = default;
    template<class Self, class... A> explicit PromiseBase(Self& object, A&...) {
        if constexpr (std::is_base_of_v<Tracked, std::remove_cv_t<Self>>) {
            self = const_cast<std::remove_cv_t<Self>*>(&object);
        }
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
        bool await_ready() noexcept { return false; }
        template<class P> std::coroutine_handle<> await_suspend(std::coroutine_handle<P> h) noexcept {
            auto next = h.promise().continuation;
            return next ? next : std::noop_coroutine();
        }
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
    void CheckSelf() const {
        if (self.Dead()) throw Stopped{};
    }
};

template<class T> struct PromiseValue : PromiseBase {
    using PromiseBase::PromiseBase;
    std::optional<T> value;
    template<class U> void return_value(U&& v) { value.emplace(std::forward<U>(v)); }
    T Take() {
        if (error) std::rethrow_exception(error);
        return std::move(*value);
    }
};
template<> struct PromiseValue<void> : PromiseBase {
    using PromiseBase::PromiseBase;
    void return_void() {}
    void Take() {
        if (error) std::rethrow_exception(error);
    }
};

template<class T = void> class [[nodiscard]] Routine {
public:
    struct promise_type : PromiseValue<T> {
        using PromiseValue<T>::PromiseValue;
        promise_type() = default;
        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& o) noexcept : m_handle(std::exchange(o.m_handle, {})) {}
    Routine& operator=(Routine&& o) noexcept {
        std::swap(m_handle, o.m_handle);
        return *this;
    }
    ~Routine() {
        if (m_handle) m_handle.destroy();
    }
    Handle Release() { return std::exchange(m_handle, {}); }

    struct Awaiter {
        Handle inner;
        PromiseBase* outer = nullptr;
        bool await_ready() const { return false; }
        template<class P> std::coroutine_handle<> await_suspend(std::coroutine_handle<P> h) {
            outer = &h.promise();
            inner.promise().state = outer->state;
            inner.promise().continuation = h;
            return inner;
        }
        T await_resume() {
            outer->CheckSelf();
            return inner.promise().Take();
        }
    };
    Awaiter operator co_await() && { return {m_handle}; }
    Awaiter operator co_await() & { return {m_handle}; }

private:
    explicit Routine(Handle handle) : m_handle(handle) {}
    Handle m_handle;
};

// ---- waits

enum class WaitPass { Tick, Frame, EndOfFrame };

class Wait {  // base of all awaitables; lives in the coroutine frame of the waiting routine
public:
    enum End { Soon, Later };  // Later: never in the tick or frame in which the wait began
    explicit Wait(WaitPass pass, End end = Soon) : m_pass(pass), m_end(end) {}
    Wait(const Wait&) = delete;
    virtual ~Wait();
    virtual bool Due() = 0;

    bool await_ready() const { return false; }
    template<class P> void await_suspend(std::coroutine_handle<P> h) { Park(h, h.promise()); }
    void await_resume() const {
        m_promise->CheckSelf();
        if (m_error) std::rethrow_exception(m_error);
    }

protected:
    void Park(std::coroutine_handle<> handle, PromiseBase& promise);

private:
    friend class Routines;
    WaitPass m_pass;
    End m_end;
    int64_t m_begun = -1;  // the tick or frame in which it must not end
    std::coroutine_handle<> m_handle;
    PromiseBase* m_promise = nullptr;
    class Routines* m_list = nullptr;
    size_t m_slot = 0;
    std::exception_ptr m_error;
};

struct NextTick : Wait {
    NextTick() : Wait(WaitPass::Tick, Later) {}
    bool Due() override { return true; }
};
struct Ticks : Wait {
    explicit Ticks(int count) : Wait(WaitPass::Tick, Later), m_left(count) {}
    bool Due() override { return --m_left <= 0; }
    int m_left;
};
struct NextFrame : Wait {
    NextFrame() : Wait(WaitPass::Frame, Later) {}
    bool Due() override { return true; }
};
struct Frames : Wait {
    explicit Frames(int count) : Wait(WaitPass::Frame, Later), m_left(count) {}
    bool Due() override { return --m_left <= 0; }
    int m_left;
};
struct EndOfFrame : Wait {
    EndOfFrame() : Wait(WaitPass::EndOfFrame) {}
    bool Due() override { return true; }
};
struct Seconds : Wait {  // waits in scaled time; 0 waits for the next frame
    explicit Seconds(double seconds) : Wait(WaitPass::Frame, Later), m_until(Time().FrameNow() + seconds) {}
    bool Due() override { return Time().FrameNow() >= m_until - 1e-6; }
    double m_until;
};
struct RealSeconds : Wait {  // waits in unscaled time
    explicit RealSeconds(double seconds) : Wait(WaitPass::Frame, Later), m_left(seconds) {}
    bool Due() override { return (m_left -= Time().UnscaledDelta()) <= 1e-6; }
    double m_left;
};
struct Until : Wait {  // the condition must not refer to anything that may be destroyed before the routine
    explicit Until(std::function<bool()> condition) : Wait(WaitPass::Frame), m_condition(std::move(condition)) {}
    bool Due() override { return m_condition(); }
    std::function<bool()> m_condition;
};

// A future result. Only the first value counts; a waiting routine resumes in the next frame, never inside the call.
template<class T> class Answer {
public:
    void Set(T value) const {
        if (m_state->done) return;
        m_state->value.emplace(std::move(value));
        m_state->done = true;
    }
    void Fail(std::exception_ptr error) const {
        if (m_state->done) return;
        m_state->error = std::move(error);
        m_state->done = true;
    }
    bool Done() const { return m_state->done; }
    const T* Value() const { return m_state->value ? &*m_state->value : nullptr; }

    struct State {
        std::optional<T> value;
        std::exception_ptr error;
        bool done = false;
    };
    struct Awaiter : Wait {
        explicit Awaiter(std::shared_ptr<State> state) : Wait(WaitPass::Frame), m_state(std::move(state)) {}
        bool Due() override { return m_state->done; }
        T await_resume() {
            Wait::await_resume();
            if (m_state->error) std::rethrow_exception(m_state->error);
            return *m_state->value;
        }
        std::shared_ptr<State> m_state;
    };
    Awaiter operator co_await() const { return Awaiter(m_state); }

private:
    std::shared_ptr<State> m_state = std::make_shared<State>();
};

// The handle of a started routine. The routine may have finished already when Start returns.
struct RoutineHandle {
    std::shared_ptr<RoutineState> state;
    bool Running() const { return state && state->running; }
    void Stop();

    struct Awaiter : Wait {
        explicit Awaiter(std::shared_ptr<RoutineState> state) : Wait(WaitPass::Frame), m_state(std::move(state)) {
            if (m_state) ++m_state->awaited;
        }
        ~Awaiter() override {
            if (m_state) --m_state->awaited;
        }
        bool Due() override { return !m_state || !m_state->running; }
        void await_resume() {
            Wait::await_resume();
            if (m_state && m_state->error) std::rethrow_exception(m_state->error);
            if (m_state && m_state->stopped) throw Stopped{};
        }
        std::shared_ptr<RoutineState> m_state;
    };
    Awaiter operator co_await() const { return Awaiter(state); }
};

// The progress of a load. A failed load is done too.
struct Operation {
    struct State {
        float progress = 0;
        bool done = false, failed = false;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
    float Progress() const { return state->progress; }
    bool Done() const { return state->done; }
    bool Failed() const { return state->failed; }
    void Finish(bool failed = false) const { *state = {1, true, failed}; }

    struct Awaiter : Wait {
        explicit Awaiter(std::shared_ptr<State> state) : Wait(WaitPass::Frame), m_state(std::move(state)) {}
        bool Due() override { return m_state->done; }
        bool await_resume() {  // whether it succeeded
            Wait::await_resume();
            return !m_state->failed;
        }
        std::shared_ptr<State> m_state;
    };
    Awaiter operator co_await() const { return Awaiter(state); }
};

// The scheduler: holds the waiting routines of one running game.
class Routines {
public:
    ~Routines();
    RoutineHandle Run(std::coroutine_handle<> root, PromiseBase& promise);
    void Resume(WaitPass pass);  // resumes the routines that are due, in the order in which they began to wait
    void StopAll();              // stops the routines that have no host

private:
    friend class Wait;
    friend struct RoutineHandle;
    void Step(std::coroutine_handle<> handle, const std::shared_ptr<RoutineState>& state);
    std::vector<Wait*> m_waits[3];
    std::vector<std::shared_ptr<RoutineState>> m_running;  // ended ones are dropped now and then
};

Routines& TheRoutines();

// Starts a routine without a host: it may run as long as the game does.
template<class T> RoutineHandle Run(Routine<T> routine) {
    auto handle = routine.Release();
    return TheRoutines().Run(handle, handle.promise());
}

// Runs a job on a worker; whoever awaits the answer goes on in the game's own thread.
void RunOnWorker(std::function<void()> job, std::function<void()> then);
template<class F> auto Work(F job) {
    using T = decltype(job());
    Answer<T> answer;
    struct Result {
        std::optional<T> value;
        std::exception_ptr error;
    };
    auto result = std::make_shared<Result>();
    RunOnWorker(
        [job = std::move(job), result]() mutable {
            try {
                result->value.emplace(job());
            } catch (...) {
                result->error = std::current_exception();
            }
        },
        [answer, result] { result->error ? answer.Fail(result->error) : answer.Set(std::move(*result->value)); });
    return answer;
}

}  // namespace engine
