/*
 * Starts a game inside a test, optionally logged in to an in-memory server, and advances it by
 * hand. Construction sets the machine, tables, screens and services in that order, then connects
 * and logs in if a server was given. After that a test starts some work and passes it to Finish,
 * which steps the loop and the server in turn until the result is there. What the game did is read
 * back from three records: its log, the list kept by the scripted screens and the entries of the
 * analytics sink.
 */
#pragma once
// A game with its platform services started. Its screens are scripted unless a test asks for the real ones.
#include "Script/Data/Tables/KXTableData.h"
#include "Script/Framework/Single.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Platform/Analytics/Analytics.h"
#include "Script/Platform/Bridge/LumoSDKObject.h"
#include "Script/Platform/Capabilities.h"
#include "Script/Platform/Login/GameLogin.h"
#include "Script/Platform/PlatformManager.h"
#include "Script/Platform/PlatformScreens.h"
#include "Script/Platform/StandIns/AnalyticsSink.h"
#include "Script/Platform/StandIns/Faults.h"
#include "Script/Session/ServerInfo.h"
#include "engine/app/Machine.h"
#include "server/MemoryServer.h"
#include "tests/TemporaryFolder.h"
#include "tests/Test.h"

using namespace Platform;

// Notes what is shown, and gives the same answer to every question.
struct ScriptedScreens : PlatformScreens {
    void Toast(std::string_view text) override { shown.push_back(Format("toast {0}", text)); }
    void CenterToast(std::string_view) override { shown.push_back("recalled"); }
    Routine<> Notice(std::string, std::string message) override {
        shown.push_back("notice " + message);
        co_return;
    }
    Routine<> ShowSupport(PurchaseCS record) override {
        shown.push_back("support " + NameOf(record.errorCode));
        co_return;
    }
    void ShowPage(std::string_view address) override { shown.push_back(Format("page {0}", address)); }
    Routine<bool> Ask(Question) override { return Reply("question"); }
    Routine<bool> AskByCharacter(Question) override { return Reply("character"); }
    Routine<bool> AskBetterAds() override { return Reply("better ads"); }
    // Notes nothing, unlike the questions below and above, so a purchase confirmed here leaves the
    // list of shown screens empty.
    Routine<bool> ConfirmTestPurchase(std::string, std::string) override { co_return answer; }
    // The bool becomes a filled optional, so a scripted consent form counts as answered, whether
    // with yes or with no.
    Routine<std::optional<bool>> AskConsent() override { co_return co_await Reply("consent"); }

    Routine<bool> Reply(std::string question) {
        shown.push_back(question);
        co_return answer;
    }
    // Empties the list while reading it, so each call tells what was shown since the one before;
    // an empty text means nothing was.
    std::string TakeShown() { return Join(std::exchange(shown, {}), "; "); }

    bool answer = true;
    std::vector<std::string> shown;
};

class PlatformGame {
public:
    struct Options {
        Server::MemoryServer* server = nullptr;  // to log in to
        // Two games given the same folder in turn act as one device started twice: the second
        // finds the files the first has left.
        std::filesystem::path folder = {};
        bool realScreens = false;
    };

    PlatformGame() : PlatformGame(Options()) {}
    explicit PlatformGame(const Options& options)
        : m_runtime(TestContent(), 1, options.folder), m_use(m_runtime), m_server(options.server) {
        // Listening starts before the tables and services do, so their start is logged too. A line
        // of level Exception or above fails the running test at once, with its stack.
        ListenLog({nullptr, "PlatformGame", [this](const LogLine& line) {
                       log += line.text + "\n";
                       if (line.level >= Level::Exception) ADD_FAILURE() << line.text << "\n" << line.stack;
                   }});
        // Fixed values keep the results independent of the computer that runs the tests; a test
        // that needs another place or zone sets it afterwards.
        TheMachine().region = "JP";
        TheMachine().timeZone = "UTC";
        Single::TableData()->LoadTables();
        ServerInfo::Instance()->ServiceType = "IP";
        if (!options.realScreens) {
            auto scripted = std::make_unique<ScriptedScreens>();
            // PlatformScreens takes ownership on the next line, so this is just a view of the
            // object. It stays null when the real screens are used.
            screens = scripted.get();
            PlatformScreens::Set(std::move(scripted));
        }
        PlatformManager::Instance()->Init();
        // Without a server the game is started but not signed in, and host stays null; such tests
        // call SignIn themselves where they need it.
        if (!m_server) return;
        UseTransport(host = m_server->AddClient());
        ServerInfo::Instance()->ServerURL = m_server->Address().Text();
        Finish(LogIn());
    }
    // Runs before the members are destroyed, so the loop quits while the runtime and the log still
    // exist.
    ~PlatformGame() { TheLoop().Quit(); }

    void Steps(int count) {
        for (; count > 0; --count) {
            TheLoop().Step();
            // The server follows each frame, so what the game sent in a frame can be handled
            // before the next one.
            if (m_server) m_server->Step();
        }
    }
    // Asks before the first step, so a condition that already holds costs none. After 3000 steps
    // without success it throws, which turns a hang into a failed test.
    void StepUntil(const std::function<bool()>& done) {
        constexpr int MostSteps = 3000;
        for (int step = 0; !done(); ++step) {
            if (step == MostSteps) throw std::runtime_error("A wait did not end");
            Steps(1);
        }
    }
    template<class T> T Finish(Answer<T> answer) {
        StepUntil([&] { return answer.Done(); });
        return *answer.Value();
    }
    template<class T> T Finish(Routine<T> routine) {
        const Answer<T> answer;
        // Into receives the Answer by value and sets it when the routine ends. Copies of an Answer
        // share one result, which is why waiting on the local one works.
        Run(Into(answer, std::move(routine)));
        return Finish(answer);
    }
    void Finish(Routine<> routine) {
        // There is no result to wait for here, so the handle of the running routine tells when it
        // has ended.
        const RoutineHandle handle = Run(std::move(routine));
        StepUntil([&] { return !handle.Running(); });
    }

    bool Logged(std::string_view text) const { return log.find(text) != log.npos; }
    // What a service has received since the last call, an event a line.
    static std::string TakeEvents(AnalyticsSink::eService service = AnalyticsSink::eService::Partner) {
        std::vector<std::string> lines;
        for (const AnalyticsSink::Entry& entry : AnalyticsSink::Instance().Entries())
            if (entry.service == service) lines.push_back(entry.name + " " + Replace(entry.json, "\"", "'"));
        // Clears the whole sink, not just the entries of the chosen service: asking for one
        // service also discards what the others had received.
        AnalyticsSink::Instance().Clear();
        return Join(lines, "\n");
    }
    static LumoSDKObject& Bridge() { return *LumoSDKObject::Instance(); }
    static Routine<> SignIn() {
        const Answer<bool> signedIn;
        // The callback takes whatever the login passes and sets true regardless. Awaiting it
        // therefore tells that the login has answered, not how.
        GameLogin::Login({nullptr, "SignIn", [signedIn](const auto&...) { signedIn.Set(true); }});
        co_await signedIn;
    }

    std::string log;
    ScriptedScreens* screens = nullptr;
    std::shared_ptr<MemoryHost> host;

private:
    template<class T> static Routine<> Into(Answer<T> answer, Routine<T> routine) { answer.Set(co_await routine); }
    // The order matters: signing in yields the token and ID that LoginToServer sends, and the ID
    // is then given to the analytics. The result of the price request is ignored, so a failed one
    // does not stop the login.
    static Routine<> LogIn() {
        ServerInfo::ProcessServerState(co_await ServerInfo::GetServerStateAsync());
        co_await SignIn();
        IGameLogin& login = *PlatformManager::Find<IGameLogin>();
        co_await ServerInfo::Instance()->LoginToServer(login.GetAccessToken(), login.GetLoginID(),
                                                       login.GetLoginPlatformType());
        co_await Bridge().Get_PriceLocalizationAsync(Bridge().GetProductList(), 5);
        Analytics::SetUser(login.GetLoginID());
    }

    // Built after the log and before m_use, which needs it. Destruction runs the other way round,
    // so a line logged while the runtime closes still finds a live text to append to.
    Runtime m_runtime;
    Runtime::Use m_use;
    // Borrowed and possibly null; the test must keep the server alive longer than the game.
    Server::MemoryServer* m_server;
};

// Every ' becomes a double quote, so the JSON given here cannot contain an apostrophe in its
// texts.
template<class T> std::shared_ptr<T> Parsed(std::string_view json) {  // with ' in place of "
    return std::make_shared<T>(FromJson<T>(Replace(json, "'", "\"")).value());
}
