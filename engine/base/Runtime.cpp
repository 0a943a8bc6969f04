#include "engine/base/Runtime.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>

namespace engine {

namespace {
thread_local Runtime* t_current = nullptr;  // the game that this thread steps
thread_local Runtime* t_works = nullptr;    // the game that this thread works for
}  // namespace

int detail::NextServiceId() {
    static std::atomic<int> next = 0;
    return next++;
}

Runtime::Runtime(std::shared_ptr<const Content> content, uint64_t seed, std::filesystem::path persistent)
    : matchDice(seed), showDice(seed ^ 0x9e3779b97f4a7c15), m_content(content ? std::move(content) : Content::None()),
      m_persistent(std::move(persistent)), m_seed(seed) {}

Runtime::~Runtime() {
    JoinWorkers();
    Use use(*this);
    FreeRetired();
    while (!m_services.empty()) {  // in reverse order of making; what a destructor asks for in vain reads as none
        auto [id, service] = std::move(m_services.back());
        m_services.pop_back();
        m_byType[static_cast<size_t>(id)] = nullptr;
        service.reset();
    }
}

Runtime& Runtime::Current() {
    if (!t_current) {
        std::fputs("This thread steps no game: services belong to the stepping thread alone.\n", stderr);
        std::abort();
    }
    return *t_current;
}
Runtime* Runtime::CurrentOrNone() { return t_current; }
Runtime::Use::Use(Runtime& runtime) : m_before(std::exchange(t_current, &runtime)) {}
Runtime::Use::~Use() { t_current = m_before; }
Runtime::WorkFor::WorkFor(Runtime& runtime) { t_works = &runtime; }
Runtime::WorkFor::~WorkFor() { t_works = nullptr; }

void Runtime::Keep(int id, void* service, void (*destroy)(void*)) {
    std::shared_ptr<void> owner(service, destroy);
    auto at = static_cast<size_t>(id);
    if (at >= m_byType.size()) m_byType.resize(at + 1);
    m_byType[at] = service;
    m_services.emplace_back(id, std::move(owner));
}

void Runtime::Post(std::function<void()> work) {
    std::lock_guard lock(m_lock);
    m_posted.push_back(std::move(work));
}

void Runtime::RunPosted() {
    std::vector<std::function<void()>> posted;
    {
        std::lock_guard lock(m_lock);
        posted.swap(m_posted);
    }
    for (auto& work : posted) {
        try {
            work();
        } catch (const std::exception& e) {
            LogException(e);
        }
    }
}

void Runtime::OnWorker(std::function<void()> job) {
    std::lock_guard lock(m_lock);
    if (m_quitting) return;
    m_jobs.push_back(std::move(job));
    if (m_idleWorkers >= m_jobs.size()) {
        m_jobsChanged.notify_one();
        return;
    }
    m_workers.emplace_back([this] {
        WorkFor mark(*this);
        std::unique_lock lock(m_lock);
        while (true) {
            ++m_idleWorkers;
            m_jobsChanged.wait(lock, [this] { return m_quitting || !m_jobs.empty(); });
            --m_idleWorkers;
            if (m_quitting) return;
            auto job = std::move(m_jobs.front());
            m_jobs.erase(m_jobs.begin());
            lock.unlock();
            job();
            job = nullptr;
            lock.lock();
        }
    });
}

void Runtime::JoinWorkers() {
    std::vector<std::thread> workers;
    {
        std::lock_guard lock(m_lock);
        m_quitting = true;
        workers.swap(m_workers);
    }
    m_jobsChanged.notify_all();
    for (std::thread& worker : workers) worker.join();
    m_jobs.clear();
}

void Runtime::Retire(std::unique_ptr<Tracked> object) {
    if (!object) return;
    object->EndLife();
    m_retired.push_back(std::move(object));
}

void Runtime::FreeRetired() {
    while (!m_retired.empty()) {
        std::vector<std::unique_ptr<Tracked>> retired;
        retired.swap(m_retired);
    }
}

void Runtime::HearLog(const LogLine& line) {
    if (t_current == this) {
        logListeners.Raise(line);
    } else {
        Post([this, line] { logListeners.Raise(line); });
    }
}

bool Runtime::FirstTime(const std::string& text) { return m_saidOnce.insert(text).second; }

Clock& Time() { return Runtime::Current().clock; }

double Clock::Real() {
    using namespace std::chrono;
    return duration<double>(steady_clock::now().time_since_epoch()).count();
}

// In whole seconds, since the two clocks are read one after the other.
double Clock::Slept() {
    timespec awake{}, all{};
    clock_gettime(CLOCK_MONOTONIC, &awake);
    clock_gettime(CLOCK_BOOTTIME, &all);
    return static_cast<double>(all.tv_sec - awake.tv_sec - (all.tv_nsec < awake.tv_nsec ? 1 : 0));
}

std::optional<Bytes> ReadContent(std::string_view path) {
    Runtime* runtime = t_current ? t_current : t_works;
    return runtime ? runtime->GetContent().Read(path) : std::nullopt;
}

std::filesystem::path Folder(eFolder folder) {
    Runtime* runtime = t_current ? t_current : t_works;
    switch (folder) {
    case eFolder::Persistent:
        if (runtime && !runtime->PersistentFolder().empty()) return runtime->PersistentFolder();
        break;
    case eFolder::Content:
        if (runtime) return runtime->GetContent().Find("");
        break;
    }
    return std::filesystem::temp_directory_path();
}

// ---- log

namespace {
std::atomic<bool> s_wanted = false;
std::atomic<Level> s_lowest = Level::Warning;

void Write(const LogLine& line) {
    static const char* const names[] = {"", "warning: ", "error: ", "exception: ", "assertion: "};
    if (line.level >= s_lowest) {
        std::string out = names[static_cast<int>(line.level)] + line.text + "\n";
        if (!line.stack.empty()) out += line.stack;
        std::fwrite(out.data(), 1, out.size(), stderr);
    }
    if (Runtime* runtime = t_current ? t_current : t_works) runtime->HearLog(line);
}
}  // namespace

std::string StackOfThrow();

void Log(Level level, std::string text) { Write({level, std::move(text), {}}); }
void LogWarning(std::string text) { Log(Level::Warning, std::move(text)); }
void LogError(std::string text) { Log(Level::Error, std::move(text)); }
void LogException(const std::exception& e) { Write({Level::Exception, e.what(), StackOfThrow()}); }
void LogOnce(Level level, const std::string& text) {
    Runtime* runtime = t_current;
    if (!runtime || runtime->FirstTime(text)) Log(level, text);
}
void ListenLog(Callback<const LogLine&> listener) { Runtime::Current().logListeners.Add(std::move(listener)); }
bool LogWanted() { return s_wanted.load(std::memory_order_relaxed); }
void WantLog(bool wanted) { s_wanted = wanted; }
void ShowLog(Level lowest) { s_lowest = lowest; }

}  // namespace engine
