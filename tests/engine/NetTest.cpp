/*
 * Runs links between a client and a server and checks delivery, limits, the reasons for ending,
 * TLS and HTTP requests on top. Net holds both ends and drives them: WaitUntil steps the game and
 * lets time pass until a condition holds, and Listen must come before Pair, which connects to the
 * listener's port. Links runs its tests twice, over real sockets and over MemoryNetwork, whose
 * clock moves only when advanced. The protocols decide where a frame ends.
 */
#include <thread>

#include "engine/net/Http.h"
#include "engine/net/MemoryNetwork.h"
#include "tests/Test.h"
#include "tests/TestCertificate.h"

namespace {

// A frame is one byte for its length, then that many. 255 breaks it; an empty frame is a keep-alive.
struct Protocol : LinkProtocol {
    size_t FrameSize(std::span<const std::byte> bytes) override {
        if (bytes[0] == std::byte{255}) throw std::runtime_error("no such length");
        // The length byte counts as part of the frame: "abc" makes a frame of 4 bytes, an empty
        // text one of 1.
        return static_cast<size_t>(bytes[0]) + 1;
    }
    bool Arrived(Link&, const Frame& frame) override { return frame.bytes.size() > 1; }
};
std::shared_ptr<LinkProtocol> MakeProtocol() { return std::make_shared<Protocol>(); }
// The text must be shorter than 255 characters, as its length goes into a single byte.
Bytes Framed(std::string_view text) { return AsBytes(static_cast<char>(text.size()) + std::string(text)); }
std::string TextOf(const Frame& frame) { return std::string(AsText(frame.bytes).substr(1)); }

struct Net : testing::Test, TestGame {
    void UseMemory(uint64_t seed = 1) {
        memory.emplace(seed);
        UseTransport(host = memory->AddHost());
    }
    bool WaitUntil(const std::function<bool()>& done) {
        // The limit of 20 seconds is read from the transport's clock: simulated in memory, and so
        // quickly over, but real with sockets.
        for (const double end = TheTransport().Now() + 20; !done(); Step()) {
            if (TheTransport().Now() > end) return false;
            memory ? memory->Advance(0.01) : std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    // Port 0 lets a free one be chosen; Pair asks the listener which it was.
    void Listen(LinkOptions options = {}) { listener = TheTransport().Listen({"127.0.0.1", 0}, options, MakeProtocol); }
    std::shared_ptr<Link> Connect(const NetAddress& to, LinkOptions options = {}) {
        auto link = TheTransport().Connect(to, options, MakeProtocol());
        // Returns for a failed connection too, so callers look at Connected() or Reason().
        WaitUntil([&] { return link->Connected() || link->Ended(); });
        return link;
    }
    void Pair(LinkOptions clientOptions = {}) {
        client = Connect({"localhost", listener->Port()}, clientOptions);
        EXPECT_TRUE(WaitUntil([&] { return (server = listener->Next()) != nullptr; }));
    }
    NetError EndOf(Link& link) {
        WaitUntil([&] { return link.Ended(); });
        return link.Reason();
    }
    Frame Take(Link& link) {
        // Stays in place if no frame arrives, which a test can compare with as well.
        Frame frame{Framed("nothing came")};
        WaitUntil([&] { return link.Next(frame); });
        return frame;
    }

    std::optional<MemoryNetwork> memory;
    std::shared_ptr<MemoryHost> host;
    std::unique_ptr<LinkListener> listener;
    std::shared_ptr<Link> client, server;
};

// What holds for sockets and in memory alike.
struct Links : Net, testing::WithParamInterface<std::string> {
    Links() {
        if (GetParam() == "Memory") UseMemory();
    }
};
INSTANTIATE_TEST_SUITE_P(Over, Links, testing::Values("Sockets", "Memory"), [](const auto& i) { return i.param; });

}  // namespace

TEST_P(Links, CarryFramesInOrderAndDeliverTheLastBeforeClosing) {
    constexpr int Count = 2000;
    // Nothing is read while the client sends, so all 2000 frames may have to wait at once.
    Listen({.mostWaitingFrames = Count});
    Pair({.mostWaitingFrames = Count});
    ASSERT_TRUE(client->Connected()) << client->Why();
    EXPECT_TRUE(IsLoopbackAddress(server->PeerAddress()));

    // Sent byte by byte, so the receiver has to put the frames together from pieces.
    for (int i = 0; i < Count; ++i)
        for (std::byte piece : Framed(std::to_string(i))) client->Send({piece});
    int came = 0;
    ASSERT_TRUE(WaitUntil([&] {
        for (Frame frame; server->Next(frame);) server->Send(frame.bytes);
        for (Frame frame; client->Next(frame); ++came) EXPECT_EQ(TextOf(frame), std::to_string(came));
        return came == Count;
    }));

    client->Send(Framed("last"));
    // Drops the client right after sending; the frame must still go out, and the server can take
    // it even after its link has ended.
    client.reset();
    EXPECT_EQ(EndOf(*server), NetError::ClosedByPeer);
    EXPECT_EQ(TextOf(Take(*server)), "last");
}

TEST_P(Links, EndOnHostileInput) {
    // The second case announces 128 bytes where 100 are allowed and sends none of them. The last
    // brings four frames of one letter each, while three may wait and the test takes none.
    const std::pair<std::string, NetError> cases[] = {{"\xff", NetError::BrokenFrame},
                                                      {"\x7f", NetError::TooLarge},  // known from the header alone
                                                      {"\1a\1b\1c\1d", NetError::Overflow}};
    Listen({.largestFrame = 100, .mostWaitingFrames = 3});
    for (const auto& [bytes, reason] : cases) {
        Pair();
        client->Send(AsBytes(bytes));
        EXPECT_EQ(EndOf(*server), reason);
        EXPECT_EQ(EndOf(*client), NetError::ClosedByPeer);
    }
    Pair({.mostBufferedBytes = 10});
    client->Send(Framed("more than may wait to be sent"));
    // The frame has 30 bytes and 10 may wait, so the link ends within Send and no waiting is
    // needed.
    EXPECT_EQ(client->Reason(), NetError::Overflow);

    Pair();
    server->SetSilence(0.05);
    EXPECT_EQ(EndOf(*server), NetError::Silence);
}

TEST_P(Links, SayWhyTheyCannotBeginAndPortsAreTakenOnce) {
    Listen();
    const int port = listener->Port();
    // The first listener still holds the port; once it is reset, connecting there fails instead.
    EXPECT_THROW(TheTransport().Listen({"127.0.0.1", port}, {}, MakeProtocol), ListenError);
    listener.reset();
    EXPECT_EQ(Connect({"localhost", port})->Reason(), NetError::NotConnected);
    client = TheTransport().Connect({"localhost", port}, {}, MakeProtocol());  // is under way when the game ends
}

TEST_F(Net, TlsNeedsATrustedCertificateOfTheHost) {
    EXPECT_THROW(TheTransport().Listen({"0.0.0.0", 0}, {}, MakeProtocol), ListenError);
    EXPECT_THROW(Listen({.tls = Tls::Always, .certificateFile = "missing", .keyFile = "missing"}), ListenError);
    EXPECT_EQ(Connect({"no host", 1})->Reason(), NetError::NotFound);

    const TestCertificate own("localhost");
    Listen({.tls = Tls::Always, .certificateFile = own.CertificateFile(), .keyFile = own.KeyFile()});
    // The test's certificate is its own authority, so the client has to be told to trust it.
    const LinkOptions trusting{.tls = Tls::Always, .trustFile = own.CertificateFile()};
    Pair(trusting);
    ASSERT_TRUE(client->Connected()) << client->Why();
    client->Send(Framed("secret"));
    server->Send(Take(*server).bytes);
    // Closing right after sending must not lose the echoed frame.
    server->Close("done");
    EXPECT_EQ(TextOf(Take(*client)), "secret");

    Pair({.tls = Tls::Never});
    client->Send(Framed("in the clear"));
    EXPECT_EQ(EndOf(*server), NetError::Untrusted);
    EXPECT_EQ(Connect({"localhost", listener->Port()}, {.tls = Tls::Always})->Reason(), NetError::Untrusted);
    EXPECT_EQ(Connect({"127.0.0.1", listener->Port()}, trusting)->Reason(), NetError::Untrusted);  // another name
}

TEST_F(Net, MemoryLinksDelayRepeatablyStallAndBreak) {
    auto arrivals = [&](uint64_t seed) {
        UseMemory(seed);
        // Arrival times may spread from 0.05 to 0.25 seconds after sending, but the frames must
        // keep their order.
        host->up = {.delay = 0.15, .jitter = 0.1};
        Listen();
        Pair();
        std::vector<double> times;
        const double sent = host->Now();
        for (int i = 0; i < 20; ++i) client->Send(Framed(std::to_string(i)));
        for (int i = 0; i < 20; ++i) {
            const Frame frame = Take(*server);
            EXPECT_EQ(TextOf(frame), std::to_string(i));
            EXPECT_NEAR(frame.time - sent, 0.15, 0.1001);
            times.push_back(frame.time);
        }
        return times;
    };
    // Each call builds a new network from its seed, so equal seeds give equal times to the last
    // digit.
    EXPECT_EQ(arrivals(1), arrivals(1));
    EXPECT_NE(arrivals(1), arrivals(2));

    const double stalled = host->Now();
    host->Stall(3);
    server->Send(Framed("late"));
    // The stalled frame arrives at the very moment the stall ends; delay was set for the other
    // direction.
    EXPECT_DOUBLE_EQ(Take(*client).time, stalled + 3);

    client->Send(Framed("lost"));
    // The frame was still on its way and is lost, and both ends know at once.
    host->Cut();
    EXPECT_TRUE(client->Ended() && server->Ended());
    EXPECT_EQ(TextOf(Take(*server)), "nothing came");

    host->Stall(60);
    EXPECT_EQ(Connect({"localhost", listener->Port()})->Reason(), NetError::NotConnected);
}

namespace {
struct Web : LinkProtocol {  // a request ends with its header here
    size_t FrameSize(std::span<const std::byte> bytes) override {
        // 0 means that the header isn't complete yet; after that all bytes so far count as one
        // frame.
        return AsText(bytes).find("\r\n\r\n") == std::string_view::npos ? 0 : bytes.size();
    }
};
// The answer is written through a pointer, so it must outlive the routine; ask waits for that.
Routine<> Keep(Routine<HttpAnswer> request, HttpAnswer* answer) { *answer = co_await request; }
}  // namespace

TEST_F(Net, Http) {
    listener = TheTransport().Listen({"127.0.0.1", 0}, {}, [] { return std::make_shared<Web>(); });
    const std::string url = Format("http://localhost:{0}/state", listener->Port());
    bool replies = true;
    auto ask = [&](Routine<HttpAnswer> request) {
        HttpAnswer answer;
        const RoutineHandle asking = engine::Run(Keep(std::move(request), &answer));
        WaitUntil([&] {
            if (auto next = listener->Next()) server = next;
            // With replies off the request is left unread and runs into its own time limit.
            for (Frame frame; replies && server && server->Next(frame);) {
                const bool known = AsText(frame.bytes).starts_with("POST /state ");
                server->Send(AsBytes(known ? "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\ngood"
                                           : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"));
            }
            return !asking.Running();
        });
        return answer;
    };

    HttpAnswer answer = ask(HttpPost(url, "application/json", "{}"));
    EXPECT_TRUE(answer.Good() && answer.body == "good") << answer.error;
    answer = ask(HttpGet(url));
    // A 404 is an answer like others: connected stays true, and the status tells the rest.
    EXPECT_TRUE(answer.connected && answer.status == 404);
    replies = false;
    answer = ask(HttpGet(url, 0.1));
    EXPECT_TRUE(!answer.connected && !answer.error.empty());
    answer = ask(HttpGet("http://example.com/"));  // in the clear
    // The first letter is left out of the search so that its case doesn't matter.
    EXPECT_TRUE(!answer.connected && answer.error.find("rotocol") != std::string::npos) << answer.error;
}
