#include <thread>

#include "engine/net/Http.h"
#include "engine/net/Tcp.h"
#include "tests/Test.h"

namespace {

// A frame: one byte for its length, then that many. 255 breaks it.
struct Protocol : TcpHandler {
    explicit Protocol(bool pings = false) : pings(pings) {}
    long FrameSize(std::span<const std::byte> bytes) override {
        auto length = static_cast<size_t>(bytes[0]);
        return length == 255 ? -1 : bytes.size() > length ? static_cast<long>(length + 1) : 0;
    }
    bool Arrived(Frame& frame) override { return frame.bytes.size() > 1; }  // an empty one is a ping
    void Idle(TcpConnection& connection) override {
        if (pings) connection.Send({std::byte{0}});
    }
    bool pings;
};
Bytes Framed(std::string_view text) { return AsBytes(static_cast<char>(text.size()) + std::string(text)); }
std::string TextOf(const Frame& frame) { return std::string(AsText(frame.bytes).substr(1)); }

struct Net : testing::Test, TestGame {
    template<class T> T Wait(Routine<T> routine) {
        std::optional<T> result;
        auto keep = [](Routine<T> inner, std::optional<T>& to) -> Routine<> { to = co_await inner; };
        RoutineHandle handle = engine::Run(keep(std::move(routine), result));
        StepUntil([&] { return !handle.Running(); });
        return *result;
    }
    bool StepUntil(const std::function<bool()>& done) {
        for (double end = Clock::Real() + 20; !done();) {
            if (Clock::Real() > end) return false;
            Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    std::shared_ptr<TcpConnection> Open(int port, TcpOptions options = {}, bool pings = false) {
        return Wait(TcpConnection::Open("localhost", port, options, std::make_shared<Protocol>(pings)));
    }
};

}  // namespace

TEST_F(Net, FramesGoBothWays) {
    TcpServer server(0, [] { return std::make_shared<Protocol>(); });
    auto client = Open(server.Port());
    ASSERT_TRUE(client->Connected()) << client->Why();
    std::shared_ptr<TcpConnection> other;
    ASSERT_TRUE(StepUntil([&] { return (other = server.Next()) != nullptr; }));

    constexpr int Count = 2000;
    for (int i = 0; i < Count; ++i) client->Send(Framed(std::to_string(i)));
    int echoed = 0, came = 0;
    ASSERT_TRUE(StepUntil([&] {
        for (Frame frame; other->Next(frame); ++echoed) other->Send(frame.bytes);
        for (Frame frame; client->Next(frame); ++came) EXPECT_EQ(TextOf(frame), std::to_string(came));
        return came == Count;
    }));
    EXPECT_LT(Clock::Real() - client->LastReceive(), 5);

    // What was sent before the end still arrives; dropping a connection closes it.
    client->Send(Framed("last"));
    client.reset();
    Frame last;
    ASSERT_TRUE(StepUntil([&] { return !other->Connected(); }));
    EXPECT_EQ(other->Reason(), NetError::ClosedByPeer);
    EXPECT_TRUE(other->Next(last) && TextOf(last) == "last" && !other->Next(last));
}

TEST_F(Net, ConnectionsEnd) {
    auto silent = std::make_unique<TcpServer>(0, [] { return std::make_shared<Protocol>(); });
    int port = silent->Port();
    auto quiet = Open(port, {.silence = 0.1}), pinged = Open(port, {.silence = 0.1}), broken = Open(port);
    std::vector<std::shared_ptr<TcpConnection>> others;
    ASSERT_TRUE(StepUntil([&] {
        if (auto next = silent->Next()) others.push_back(next);
        return others.size() == 3;
    }));
    others[2]->Send({std::byte{255}});
    double began = Clock::Real();
    ASSERT_TRUE(StepUntil([&] {
        others[1]->Send(Framed(""));
        return !quiet->Connected() && !broken->Connected() && Clock::Real() > began + 0.3;
    }));
    EXPECT_EQ(quiet->Reason(), NetError::Silence);
    EXPECT_EQ(broken->Reason(), NetError::BrokenFrame);
    EXPECT_TRUE(pinged->Connected()) << pinged->Why();

    silent.reset();
    EXPECT_EQ(Open(port)->Reason(), NetError::NotConnected);
    EXPECT_EQ(Wait(TcpConnection::Open("nobody.invalid", 1, {}, std::make_shared<Protocol>()))->Reason(),
              NetError::NotFound);
    TcpServer first(0, [] { return std::make_shared<Protocol>(); }), second(first.Port(), nullptr);
    EXPECT_TRUE(second.Port() == 0 && Logged("can't be opened"));
    engine::Run(
        TcpConnection::Open("localhost", first.Port(), {}, std::make_shared<Protocol>(true)));  // ends with the game
}

namespace {
struct Web : TcpHandler {  // a request ends with its header here
    long FrameSize(std::span<const std::byte> bytes) override {
        return AsText(bytes).find("\r\n\r\n") == std::string_view::npos ? 0 : static_cast<long>(bytes.size());
    }
};
}  // namespace

TEST_F(Net, Http) {
    TcpServer server(0, [] { return std::make_shared<Web>(); });
    std::string url = "http://localhost:" + std::to_string(server.Port()) + "/state";
    struct Replies : Component {
        void OnFrame() override {
            if (auto next = server->Next()) open.push_back(next);
            for (auto& connection : open)
                for (Frame frame; connection->Next(frame);) {
                    bool known = AsText(frame.bytes).starts_with("POST /state ");
                    connection->Send(AsBytes(known ? "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngood"
                                                   : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"));
                }
        }
        TcpServer* server = nullptr;
        std::vector<std::shared_ptr<TcpConnection>> open;
    };
    auto* replies = Create("replies")->Add<Replies>();
    replies->server = &server;

    HttpAnswer answer = Wait(HttpPost(url, "application/json", "{}"));
    EXPECT_TRUE(answer.Good() && answer.body == "good") << answer.error;
    answer = Wait(HttpGet(url));
    EXPECT_TRUE(answer.connected && answer.status == 404);
    replies->server = nullptr;
    Destroy(replies);
    answer = Wait(HttpGet(url, 0.1));  // nobody answers
    EXPECT_TRUE(!answer.connected && !answer.error.empty());
    answer = Wait(HttpGet("http://example.com/"));  // in the clear
    EXPECT_TRUE(!answer.connected && answer.error.find("rotocol") != std::string::npos) << answer.error;
    EXPECT_TRUE(Wait(Ping("localhost", 5)));
}
