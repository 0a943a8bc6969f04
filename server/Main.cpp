// The server alone, for several players.
#include <poll.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "engine/app/Folders.h"
#include "engine/app/Options.h"
#include "engine/scene/Loop.h"
#include "server/GameServer.h"
#include "server/HostCommands.h"

namespace Server {
namespace {

constexpr int DefaultPort = 3201;

volatile std::sig_atomic_t s_stopAsked = 0;

struct CommandLine {
    CommandLine() { options.listen.port = DefaultPort; }

    std::vector<Option> Table() {
        const auto listen = [this](const std::string& text) {
            const auto address = NetAddress::Parse(text);
            if (address) options.listen = *address;
            return address.has_value();
        };
        const auto address = [this](const std::string& text) {
            return (options.address = NetAddress::Parse(text)).has_value();
        };
        const auto date = [this](const std::string& text) {
            return (options.date = DateTime::Parse(text)).has_value();
        };
        return {
            {"--listen", "ADDRESS:PORT", "where players connect (127.0.0.1:3201); port 0 takes a free one", listen},
            {"--address", "HOST:PORT", "the name under which players reach the server, if it differs from --listen",
             address},
            {"--data", "DIR", "keep the accounts in DIR/server (the game's own data folder)", Option::Word(dataFolder)},
            {"--cert", "FILE", "the TLS certificate (PEM); any address but loopback needs one",
             Option::Word(options.certificateFile)},
            {"--key", "FILE", "the certificate's private key (PEM)", Option::Word(options.keyFile)},
            {"--test-store", nullptr, "accept test purchases: everything in the store is then free",
             Option::Switch(options.testStore)},
            {"--dev", nullptr,
             "allow the developer login, and let every player run the developer console's server commands",
             Option::Switch(options.dev)},
            {"--date", "TIME", "start the clock at this UTC time, as 2027-01-12 or \"2027-01-12 18:00:00\"", date},
            {"--no-cpu", nullptr, "leave the computer-run accounts and clubs out of a new database",
             Option::Switch(noCpu)},
            {"--help", nullptr, "list these options and the commands", Option::Switch(help)},
        };
    }

    ServerOptions options;
    std::filesystem::path dataFolder = UserDataFolder("baseball");
    bool noCpu = false, help = false;
};

void Say(const std::string& text) {
    std::fputs(text.c_str(), stdout);
    std::fflush(stdout);
}

// The lines of the standard input, read without blocking the server. The input's end does not stop the server.
class Console {
public:
    // Waits for input at most so long, and returns the lines that are complete.
    std::vector<std::string> Read(std::chrono::milliseconds patience) {
        if (poll(&m_input, 1, static_cast<int>(patience.count())) <= 0) return {};
        char buffer[1024];
        const ssize_t count = read(m_input.fd, buffer, sizeof buffer);
        if (count > 0) {
            m_text.append(buffer, static_cast<size_t>(count));
        } else {
            m_input.fd = -1;  // from now on poll only sleeps
            m_text += '\n';
        }
        std::vector<std::string> lines;
        for (size_t end; (end = m_text.find('\n')) != std::string::npos; m_text.erase(0, end + 1))
            lines.emplace_back(Trim(std::string_view(m_text).substr(0, end)));
        return lines;
    }

private:
    pollfd m_input{STDIN_FILENO, POLLIN, 0};
    std::string m_text;
};

// A server without one of its tables would answer wrongly, or fall at the first login.
void CheckTables(const std::shared_ptr<const Content>& content) {
    Runtime runtime(content, 1);
    const Runtime::Use use(runtime);
    const bool complete = Single::TableData()->LoadTables();
    TheLoop().Quit();
    if (!complete) throw std::runtime_error("The server's tables are damaged");
}

void Serve(CommandLine& command) {
    if (command.dataFolder.empty())
        throw std::runtime_error("There is no home folder: name one for the accounts with --data.");
    command.options.database = ServerOptions::DatabaseIn(command.dataFolder);
    command.options.computerPlayers = !command.noCpu;
    for (int signal : {SIGINT, SIGTERM, SIGHUP}) std::signal(signal, [](int) { s_stopAsked = 1; });
    std::signal(SIGTTIN, SIG_IGN);  // in the background, reading the terminal fails instead of halting the server
    std::signal(SIGPIPE, SIG_IGN);
    ShowLog(Level::Warning);

    const auto content = std::make_shared<const Content>(std::vector{ProgramFolder() / "Content"});
    CheckTables(content);
    GameServer server(content, command.options);
    Say(Format("listening on {0}\n", server.Address().Text()));
    Console console;
    while (!s_stopAsked) {
        const bool busy = server.Step();
        for (const std::string& line : console.Read(busy ? std::chrono::milliseconds(0) : server.IdlePause())) {
            if (line == "stop") return;
            if (!line.empty()) Say(RunHostCommand(server, line));
        }
    }
}

}  // namespace
}  // namespace Server

int main(int count, char** words) {
    Server::CommandLine command;
    if (const std::string mistake = ReadOptions(command.Table(), {words + 1, words + count}); !mistake.empty()) {
        std::fputs(mistake.c_str(), stderr);
        return 2;
    }
    if (command.help) {
        Server::Say(OptionList(command.Table()) + "\n" + Server::HostCommandList);
        return 0;
    }
    try {
        Server::Serve(command);
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    return 0;
}
