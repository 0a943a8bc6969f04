#pragma once
// One running game: its services, clocks, dice and posted work. The current one is bound to the thread that steps it.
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

    static Runtime& Current();  // ends the program with a message on a thread that steps no game
    static Runtime* CurrentOrNone();
    struct Use {  // binds a game to this thread
        explicit Use(Runtime& runtime);
        ~Use();
        Use(const Use&) = delete;

    private:
        Runtime* m_before;
    };

    struct WorkFor {  // marks this thread as one that works for a game: it may read content and log
        explicit WorkFor(Runtime& runtime);
        ~WorkFor();
        WorkFor(const WorkFor&) = delete;
    };

    // Made at first use with T(Runtime&) or T(), destroyed in reverse order.
    template<class T> T& Service() {
        if (T* service = Find<T>()) return *service;
        std::shared_ptr<T> made;
        if constexpr (std::constructible_from<T, Runtime&>) {
            made = std::make_shared<T>(*this);
        } else {
            made = std::make_shared<T>();
        }
        Keep(detail::ServiceId<T>(), made, made.get());
        return *made;
    }
    template<class T> T* Find() const {  // never makes
        auto id = static_cast<size_t>(detail::ServiceId<T>());
        return id < m_byType.size() ? static_cast<T*>(m_byType[id]) : nullptr;
    }

    void Post(std::function<void()> work);         // any thread; runs at the start of the next step
    void OnWorker(std::function<void()> job);      // never waits for another job; all are joined at the end
    void Retire(std::unique_ptr<Tracked> object);  // dead at once, freed after the step
    void Quit() { m_quitAsked = true; }
    bool QuitAsked() const { return m_quitAsked; }
    bool Quitting() const { return m_quitting; }  // the game is being taken down
    void BeginQuit() { m_quitting = true; }

    const Content& GetContent() const { return *m_content; }
    std::shared_ptr<const Content> SharedContent() const { return m_content; }
    const std::filesystem::path& PersistentFolder() const { return m_persistent; }
    uint64_t Seed() const { return m_seed; }

    Clock clock;
    Random matchDice, showDice;
    Random* dice = &matchDice;
    Event<const LogLine&> logListeners;

    // For the loop.
    void RunPosted();
    void FreeRetired();
    void JoinWorkers();                 // jobs that none has begun are dropped
    void HearLog(const LogLine& line);  // any thread
    bool FirstTime(const std::string& text);

private:
    void Keep(int id, std::shared_ptr<void> owner, void* service);

    std::shared_ptr<const Content> m_content;
    std::filesystem::path m_persistent;
    uint64_t m_seed;
    std::vector<void*> m_byType;
    std::vector<std::pair<int, std::shared_ptr<void>>> m_services;
    std::vector<std::unique_ptr<Tracked>> m_retired;
    std::mutex m_lock;
    std::vector<std::function<void()>> m_posted;
    std::vector<std::thread> m_workers;
    std::vector<std::function<void()>> m_jobs;  // that no worker has taken yet
    size_t m_idleWorkers = 0;
    std::condition_variable m_jobsChanged;
    std::unordered_set<std::string> m_saidOnce;
    std::atomic<bool> m_quitAsked = false;
    std::atomic<bool> m_quitting = false;
};

}  // namespace engine
