#pragma once
// Runtime holds all state of one running game: its services, clock, random generators and queued work. A process may
// run several games; Runtime::Current is the one that the calling thread steps.
#include <atomic>
#include <concepts>
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_set>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Event.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Tracked.h"

namespace engine {

namespace detail {
int NextServiceId();
template<class T> int ServiceId() {
    static const int id = NextServiceId();
    return id;
}
}  // namespace detail

class Runtime {
public:
    Runtime(std::shared_ptr<const Content> content, uint64_t seed, std::filesystem::path persistent = {});
    ~Runtime();
    Runtime(const Runtime&) = delete;

    static Runtime& Current();  // aborts with a message if this thread has no game
    static Runtime* CurrentOrNone();
    struct Use {  // makes a game the current one of this thread while the object lives
        explicit Use(Runtime& runtime);
        ~Use();
        Use(const Use&) = delete;

    private:
        Runtime* m_before;
    };

    struct WorkFor {  // lets a worker thread read the game's content and write to its log
        explicit WorkFor(Runtime& runtime);
        ~WorkFor();
        WorkFor(const WorkFor&) = delete;
    };

    // The game's one instance of T. It is constructed on first use, with T(Runtime&) or T(); services are destroyed in
    // the reverse order of their construction.
    template<class T> T& Service() {
        if (T* service = Find<T>()) return *service;
        T* made;
        if constexpr (std::constructible_from<T, Runtime&>) {
            made = new T(*this);
        } else {
            made = new T();
        }
        Keep(detail::ServiceId<T>(), made, [](void* service) { delete static_cast<T*>(service); });
        return *made;
    }
    template<class T> T* Find() const {  // null if the service has not been constructed
        auto id = static_cast<size_t>(detail::ServiceId<T>());
        return id < m_byType.size() ? static_cast<T*>(m_byType[id]) : nullptr;
    }

    // Queues work for the start of the game's next step. May be called from any thread.
    void Post(std::function<void()> work);
    // Runs a job on a worker thread, starting another thread if all are busy. They are joined when the game ends.
    void OnWorker(std::function<void()> job);
    // Handles to the object read as null from now on; its memory is freed after the current step.
    void Retire(std::unique_ptr<Tracked> object);
    void Quit() { m_quitAsked = true; }
    bool QuitAsked() const { return m_quitAsked; }
    bool Quitting() const { return m_quitting; }  // the game is shutting down
    void BeginQuit() { m_quitting = true; }

    const Content& GetContent() const { return *m_content; }
    std::shared_ptr<const Content> SharedContent() const { return m_content; }
    const std::filesystem::path& PersistentFolder() const { return m_persistent; }
    uint64_t Seed() const { return m_seed; }

    Clock clock;
    Random matchDice;           // for whatever decides the course of a match
    Random showDice;            // for effects and sounds, so that they never change a match
    Random* dice = &matchDice;  // the generator in use now
    Event<const LogLine&> logListeners;

    // Called by the main loop.
    void RunPosted();
    void FreeRetired();
    void JoinWorkers();                       // drops the jobs that no worker has started
    void HearLog(const LogLine& line);        // may be called from any thread
    bool FirstTime(const std::string& text);  // true once for each text, for messages that are logged only once

private:
    void Keep(int id, void* service, void (*destroy)(void*));

    std::shared_ptr<const Content> m_content;
    std::filesystem::path m_persistent;
    uint64_t m_seed;
    std::vector<void*> m_byType;
    std::vector<std::pair<int, std::shared_ptr<void>>> m_services;
    std::vector<std::unique_ptr<Tracked>> m_retired;
    std::mutex m_lock;
    std::vector<std::function<void()>> m_posted;
    std::vector<std::thread> m_workers;
    std::vector<std::function<void()>> m_jobs;  // waiting for a worker
    size_t m_idleWorkers = 0;
    std::condition_variable m_jobsChanged;
    std::unordered_set<std::string> m_saidOnce;
    std::atomic<bool> m_quitAsked = false;
    std::atomic<bool> m_quitting = false;
};

}  // namespace engine
