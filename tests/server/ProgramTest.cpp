// The real program behind a real socket.
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/app/Folders.h"
#include "engine/net/SocketTransport.h"
#include "server/ServerThread.h"
#include "tests/TestCertificate.h"
#include "tests/server/TestServer.h"

namespace Server {
namespace {

using Tcp::Session::Common::Disconnect;

class ServerProcess {
public:
    explicit ServerProcess(const std::filesystem::path& data, std::vector<std::string> more = {}) {
        std::vector<std::string> words = {ProgramFolder() / "baseball_server",
                                          "--listen",
                                          "127.0.0.1:0",
                                          "--data",
                                          data,
                                          "--date",
                                          "2026-12-10",
                                          "--no-cpu",
                                          "--test-store"};
        words.insert(words.end(), more.begin(), more.end());
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        arguments.push_back(nullptr);

        int input[2], output[2];
        if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("No pipes");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
        for (int stream : {STDOUT_FILENO, STDERR_FILENO}) posix_spawn_file_actions_adddup2(&actions, output[1], stream);
        const int failure = posix_spawn(&m_id, arguments[0], &actions, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&actions);
        close(input[0]);
        close(output[1]);
        if (failure) throw std::runtime_error("The server's program can't be started");
        m_input = input[1];
        m_output = output[0];
        greeting = ReadLine();
    }
    ~ServerProcess() {
        if (m_id != 0) End(SIGKILL);
        close(m_input);
        close(m_output);
    }

    NetAddress Address() const { return NetAddress::Parse(Replace(greeting, "listening on ", "")).value(); }
    void Type(const std::string& line) { ASSERT_GT(write(m_input, (line + "\n").data(), line.size() + 1), 0); }
    std::string ReadLine() {
        std::string line;
        for (char letter; read(m_output, &letter, 1) == 1 && letter != '\n';) line += letter;
        return line;
    }
    int End(int signal = 0) {  // the exit code; -1 when a signal ended it
        if (signal != 0) kill(m_id, signal);
        int status = 0;
        waitpid(std::exchange(m_id, 0), &status, 0);
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

    std::string greeting;

private:
    pid_t m_id = 0;
    int m_input = -1, m_output = -1;
};

PurchaseIAPItem GemPurchase(int number) {
    PurchaseIAPItem report;
    report.item_id = "gems_1";
    report.iap_info = std::make_shared<pd_PurchaseIap>();
    report.iap_info->transaction_id = "TEST-" + Md5(std::to_string(number));
    return report;
}

}  // namespace

TEST(Program, AKillAmidPurchasesLosesNothingAnsweredAndGrantsNothingTwice) {
    constexpr int Rounds = 6, PurchasesARound = 24, StartGems = 100, PackGems = 80;
    const TemporaryFolder folder;
    SocketTransport sockets;
    int reported = 0, answered = 0;
    for (int round = 0; round <= Rounds; ++round) {
        ServerProcess process(folder.path);
        BareClient client(sockets, process.Address());
        const int64_t gems = AmountOf(client.Ask(BareClient::ConnectAs("ann")).goods_info, eGoodsType::GEM);
        const int64_t granted = (gems - StartGems) / PackGems;
        EXPECT_GE(granted, answered);

        // As the store would, report again all that the last server may not have finished.
        for (int number = std::max(reported - PurchasesARound, 0); number < reported; ++number) {
            const auto verdict = client.Ask(GemPurchase(number)).iap_result;
            EXPECT_TRUE(verdict->is_success);
            EXPECT_EQ(verdict->is_duplicated, number < granted);
        }
        EXPECT_EQ(AmountOf(client.Ask(Make<Refresh>("info: [{type: 'Goods'}]")).goods, eGoodsType::GEM),
                  StartGems + reported * PackGems);
        if (round == Rounds) break;

        answered = reported;
        for (int i = 0; i < PurchasesARound; ++i) client.Send(Shared(GemPurchase(reported++)));
        for (int i = 0; i <= round * 2; ++i, ++answered) ASSERT_TRUE(client.AwaitAnswer());
        EXPECT_EQ(process.End(SIGKILL), -1);
        while (client.AwaitAnswer()) ++answered;
    }
}

TEST(Program, StopsCleanlyAndTellsItsPlayers) {
    const TemporaryFolder folder;
    SocketTransport sockets;
    for (int signal : {SIGINT, SIGTERM, 0}) {
        ServerProcess process(folder.path);
        EXPECT_TRUE(process.greeting.starts_with("listening on 127.0.0.1:"));
        BareClient client(sockets, process.Address());
        client.Ask(BareClient::ConnectAs("ann"));
        process.Type("gift 1 Goods GEM 5");
        EXPECT_EQ(process.ReadLine(), "done");
        if (signal == 0) process.Type("stop");
        EXPECT_EQ(process.End(signal), 0);
        EXPECT_EQ(process.ReadLine(), "");  // nothing is logged, so no token either
        EXPECT_FALSE(client.AwaitAnswer());
        EXPECT_EQ(client.Notices<Disconnect>().at(0)->type, pe_DisconnectType::Maintenance);
    }
}

TEST(Program, SaysInOneLineWhyItCannotStart) {
    const TemporaryFolder used, other;
    const ServerProcess running(used.path);
    const std::tuple<std::filesystem::path, std::string, const char*> cases[] = {
        {used.path, "127.0.0.1:0", "is in use by another game or server"},
        {other.path, running.Address().Text(), "already in use"},
        {other.path, "0.0.0.0:0", "needs a certificate"},
    };
    for (const auto& [folder, address, reason] : cases) {
        ServerProcess process(folder, {"--listen", address});
        EXPECT_PRED_FORMAT2(testing::IsSubstring, reason, process.greeting);
        EXPECT_EQ(process.End(), 1);
    }
}

TEST(Program, TlsWorksOnlyWithATrustedCertificate) {
    const TestCertificate certificate("localhost");
    const ServerThread server(TestContent(), {.listen = {"localhost", 0},
                                              .certificateFile = certificate.CertificateFile(),
                                              .keyFile = certificate.KeyFile(),
                                              .tls = Tls::Always,
                                              .date = MemoryServer::DefaultTime()});
    SocketTransport sockets;
    BareClient trusting(sockets, server.Address(), BareClient::Sleep,
                        {.tls = Tls::Always, .trustFile = certificate.CertificateFile()});
    EXPECT_EQ(trusting.Outcome(BareClient::ConnectAs("ann")), "Ack");
    EXPECT_EQ(BareClient(sockets, server.Address(), BareClient::Sleep, {.tls = Tls::Always}).link->Reason(),
              NetError::Untrusted);
    BareClient plain(sockets, server.Address(), BareClient::Sleep, {.tls = Tls::Never});
    EXPECT_EQ(plain.Outcome(BareClient::ConnectAs("ann")), "Closed");
}

}  // namespace Server
