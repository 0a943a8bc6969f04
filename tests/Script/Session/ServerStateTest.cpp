#include <fstream>
#include <thread>

#include "Script/Session/Spare/AmazonCertificateHandler.h"
#include "engine/net/SocketTransport.h"
#include "tests/Script/Session/ScriptedSession.h"
#include "tests/TestCertificate.h"

using ApiPacket::ApiStateAck;

namespace {

struct JsonRequest : LinkProtocol {  // ends with its body's brace
    size_t FrameSize(std::span<const std::byte> bytes) override {
        return AsText(bytes).ends_with('}') ? bytes.size() : 0;
    }
};

// The session asks a load balancer on a real socket.
struct ServerState : testing::Test, ScriptedSession {
    ServerState() {
        session.ServiceType = "Live";
        session.loadbalancer = Format("http://127.0.0.1:{0}/state", listener->Port());
    }

    static Routine<> Ask(ServerState* test) {
        try {
            test->Note((co_await ServerInfo::GetServerStateAsync()).ServerURL);
        } catch (const std::exception& e) {
            test->Note(e.what());
        }
    }
    // Answers with that status and body, or hangs up for status 0, until the session has a result or a question.
    void Serve(int status, std::string_view body = {}) {
        std::shared_ptr<Link> link;
        for (const double limit = Clock::Real() + 20; Clock::Real() < limit; Step()) {
            if (!events.empty() || !PopupText().empty()) return;
            if (auto next = listener->Next()) link = next;
            if (Frame frame; link && link->Next(frame)) {
                requests.emplace_back(AsText(frame.bytes));
                if (status) link->Send(AsBytes(Format("HTTP/1.1 {0} X\r\nConnection: close\r\n\r\n{1}", status, body)));
                link->Close("answered");
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    SocketTransport sockets;
    std::unique_ptr<LinkListener> listener =
        sockets.Listen({"127.0.0.1", 0}, {}, [] { return std::make_shared<JsonRequest>(); });
    std::vector<std::string> requests;
};

}  // namespace

TEST_F(ServerState, IsAskedForAgainOnlyWhenThePlayerSaysSo) {
    engine::Run(Ask(this));
    Serve(0);
    Steps(100);
    EXPECT_TRUE(PopupText().starts_with(Text(eString::Common_Network_SyncError) + "\n"));
    EXPECT_FALSE(WaitingNetwork::IsBlock() || listener->Next());
    Popups().OnClick_OK();
    Serve(200, R"({"ServerURL":"game:1"})");
    EXPECT_EQ(TakeEvents(), "game:1");
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_NE(requests[0], requests[1]);
    EXPECT_NE(requests[0].find(R"({"Service":"Live","APIVersion":1,)"), std::string::npos);

    engine::Run(Ask(this));
    Serve(503, "busy");
    EXPECT_EQ(TakeEvents(), "Response Error : 503\nbusy");

    const RoutineHandle asking = engine::Run(Ask(this));
    Serve(0);
    Popups().OnClick_Cancel();
    Step();
    EXPECT_TRUE(runtime.QuitAsked() && !asking.Running());
}

TEST_F(ServerState, SetsTheSessionUpOrEndsTheGame) {
    session.ServiceType = "Local";
    ApiStateAck state = Finish(ServerInfo::GetServerStateAsync());
    EXPECT_TRUE(state.PacketEncrypt && state.ServerURL == ScriptedServer::Address);

    state.ServerCurrentTime = Now();
    EXPECT_TRUE(ServerInfo::ProcessServerState(state));
    network.Advance(60);
    EXPECT_NEAR((ServerTime() - Now()).TotalSeconds(), 0, 0.001);

    state.NeedUpdate = state.IsMaintenance = true;
    EXPECT_FALSE(ServerInfo::ProcessServerState(state));
    EXPECT_EQ(TakeEvents() + PopupText(), "maintenance");  // its dates are a month ahead
    state.MaintenanceStartDate = state.ServerCurrentTime;
    state.MaintenanceEndDate = state.ServerCurrentTime + TimeSpan::Minutes(30);
    EXPECT_FALSE(ServerInfo::ProcessServerState(state));
    EXPECT_EQ(TakeEvents(), "maintenance 30");
    state.IsMaintenance = false;
    EXPECT_FALSE(ServerInfo::ProcessServerState(state));
    EXPECT_EQ(PopupText(), Text(eString::Common_Alert_Update_Description));
}

TEST(PinnedKey, AcceptsOnlyItsOwnCertificate) {
    const auto derOf = [](const TestCertificate& certificate) {
        std::string base64;
        std::ifstream file(certificate.CertificateFile());
        for (std::string line; std::getline(file, line);)
            if (!line.starts_with('-')) base64 += line;
        return FromBase64(base64).value();
    };
    const Bytes own = derOf(TestCertificate("a")), other = derOf(TestCertificate("a"));
    const std::string key = PublicKeyHex(own).value();
    EXPECT_EQ(key.size(), 540u);
    const AmazonCertificateHandler pinned(Lower(key));
    EXPECT_TRUE(pinned.ValidateCertificate(own));
    EXPECT_FALSE(pinned.ValidateCertificate(other) || pinned.ValidateCertificate(AsBytes("no certificate")));
}
