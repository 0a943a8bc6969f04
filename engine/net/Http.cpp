#include "engine/net/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/Runtime.h"

namespace engine {

namespace {

constexpr size_t LargestBody = 64 << 20;

struct Exchange {
    std::string url, type, body;
    bool post = false;
    double limit = 10;
    Answer<HttpAnswer> answer;

    HttpAnswer got;
    char problem[CURL_ERROR_SIZE] = {};
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    ~Exchange() {
        if (handle) curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

size_t Receive(char* data, size_t, size_t size, void* to) {
    std::string& body = static_cast<Exchange*>(to)->got.body;
    if (body.size() + size > LargestBody) return 0;
    body.append(data, size);
    return size;
}

bool IsThisMachine(const std::string& url) {
    CURLU* parts = curl_url();
    char* host = nullptr;
    bool own = curl_url_set(parts, CURLUPART_URL, url.c_str(), 0) == CURLUE_OK &&
               curl_url_get(parts, CURLUPART_HOST, &host, 0) == CURLUE_OK &&
               (std::string_view(host) == "localhost" || std::string_view(host) == "127.0.0.1" ||
                std::string_view(host) == "[::1]");
    curl_free(host);
    curl_url_cleanup(parts);
    return own;
}

// All exchanges of one game, on one thread.
class Web {
public:
    explicit Web(Runtime& runtime) : m_runtime(runtime) {
        static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        if (ready != CURLE_OK) LogError("No web requests: " + std::string(curl_easy_strerror(ready)));
        m_all = curl_multi_init();
        m_thread = std::thread([this] { Run(); });
    }
    ~Web() {
        m_ending = true;
        curl_multi_wakeup(m_all);
        m_thread.join();
        for (auto& e : m_running) curl_multi_remove_handle(m_all, e->handle);
        m_running.clear();
        curl_multi_cleanup(m_all);
    }
    void Add(std::unique_ptr<Exchange> exchange) {
        {
            std::lock_guard lock(m_lock);
            m_new.push_back(std::move(exchange));
        }
        curl_multi_wakeup(m_all);
    }

private:
    void Run() {
        Runtime::WorkFor mark(m_runtime);
        while (!m_ending) {
            std::vector<std::unique_ptr<Exchange>> begun;
            {
                std::lock_guard lock(m_lock);
                begun.swap(m_new);
            }
            for (auto& e : begun) Begin(std::move(e));
            int running = 0, left = 0;
            curl_multi_perform(m_all, &running);
            while (CURLMsg* message = curl_multi_info_read(m_all, &left))
                if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
            curl_multi_poll(m_all, nullptr, 0, 1000, nullptr);
        }
    }

    void Begin(std::unique_ptr<Exchange> e) {
        bool own = IsThisMachine(e->url);
        CURL* h = e->handle = curl_easy_init();
        curl_easy_setopt(h, CURLOPT_URL, e->url.c_str());
        curl_easy_setopt(h, CURLOPT_PROTOCOLS_STR, own ? "http,https" : "https");
        curl_easy_setopt(h, CURLOPT_REDIR_PROTOCOLS_STR, "https");
        curl_easy_setopt(h, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(h, CURLOPT_MAXREDIRS, 5L);
        if (own) curl_easy_setopt(h, CURLOPT_PROXY, "");
        curl_easy_setopt(h, CURLOPT_TIMEOUT_MS, static_cast<long>(std::clamp(e->limit, 0.001, 86400.0) * 1000));
        curl_easy_setopt(h, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(h, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(h, CURLOPT_ERRORBUFFER, e->problem);
        curl_easy_setopt(h, CURLOPT_WRITEFUNCTION, Receive);
        curl_easy_setopt(h, CURLOPT_WRITEDATA, e.get());
        if (e->post) {
            e->headers = curl_slist_append(e->headers, ("Content-Type: " + e->type).c_str());
            curl_easy_setopt(h, CURLOPT_HTTPHEADER, e->headers);
            curl_easy_setopt(h, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(e->body.size()));
            curl_easy_setopt(h, CURLOPT_POSTFIELDS, e->body.data());
        }
        curl_multi_add_handle(m_all, h);
        m_running.push_back(std::move(e));
    }

    void Finish(CURL* handle, CURLcode result) {
        auto at =
            std::find_if(m_running.begin(), m_running.end(), [handle](const auto& e) { return e->handle == handle; });
        std::unique_ptr<Exchange> e = std::move(*at);
        m_running.erase(at);
        curl_multi_remove_handle(m_all, handle);
        HttpAnswer& got = e->got;
        got.connected = result == CURLE_OK;
        if (got.connected) {
            long status = 0;
            curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
            got.status = static_cast<int>(status);
        } else {
            got.error = e->problem[0] ? e->problem : curl_easy_strerror(result);
            got.body.clear();
        }
        m_runtime.Post([answer = e->answer, got = std::move(got)] { answer.Set(got); });
    }

    Runtime& m_runtime;
    CURLM* m_all = nullptr;
    std::atomic<bool> m_ending = false;
    std::mutex m_lock;
    std::vector<std::unique_ptr<Exchange>> m_new, m_running;
    std::thread m_thread;
};

Answer<HttpAnswer> Ask(std::unique_ptr<Exchange> exchange) {
    Answer<HttpAnswer> answer = exchange->answer;
    Runtime::Current().Service<Web>().Add(std::move(exchange));
    return answer;
}

}  // namespace

Routine<HttpAnswer> HttpGet(std::string url, double limit) {
    auto exchange = std::make_unique<Exchange>();
    exchange->url = std::move(url);
    exchange->limit = limit;
    co_return co_await Ask(std::move(exchange));
}
Routine<HttpAnswer> HttpPost(std::string url, std::string type, std::string body, double limit) {
    auto exchange = std::make_unique<Exchange>();
    exchange->url = std::move(url);
    exchange->type = std::move(type);
    exchange->body = std::move(body);
    exchange->post = true;
    exchange->limit = limit;
    co_return co_await Ask(std::move(exchange));
}

}  // namespace engine
