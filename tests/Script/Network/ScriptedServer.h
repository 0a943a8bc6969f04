#pragma once
// A game and a peer that answers as the test tells it, joined by a network in memory and stepped by one clock.
#include <map>

#include "Script/Network/TcpNetworkClient.h"
#include "Script/Network/TcpServerProtocol.h"
#include "engine/data/Json.h"
#include "engine/net/MemoryNetwork.h"
#include "tests/Test.h"

// Unless a script says otherwise, a request gets an empty answer of its class.
class ScriptedServer {
public:
    using Container = Network::TcpPacketContainer;
    static constexpr const char* Address = "127.0.0.1:3201";

    explicit ScriptedServer(std::shared_ptr<Transport> host)
        : m_listener(host->Listen(*NetAddress::Parse(Address), {},
                                  [] { return std::make_shared<Network::TcpServerProtocol>(); })) {}

    template<class R> void On(std::function<void(const R&)> script) {
        m_scripts[&TypeOf<R>()] = [script](const Record& request) { script(static_cast<const R&>(request)); };
    }
    template<class R> void Ignore() {
        On<R>([](const R&) {});
    }
    // These two take the number and the group of the message that came last.
    template<class M> void Answer(M answer) { Send(std::make_shared<M>(std::move(answer)), Last()); }
    void Refuse(Network::PacketErrorType type, Network::PacketErrorCode code = {}) {
        Network::PacketError error;
        error.error_type = type;
        error.error_code = code;
        error.message = "refused";
        error.packet_name = Network::PacketUtil::PacketName(Last().Message());
        Answer(error);
    }
    template<class M> void Push(M notice, std::optional<Network::TcpPacketGroupInfo> group = {}) {
        Send(std::make_shared<M>(std::move(notice)), Container(nullptr, 0, group));
    }
    void Send(std::shared_ptr<Record> message, const Container& inReplyTo) {
        const Container container(std::move(message), inReplyTo.Packet.C2S_ID, inReplyTo.GroupInfo);
        link->Send(Network::TcpFrame::Write(container, Network::BodyForm::Enciphered));
    }

    void Step() {
        while (auto next = m_listener->Next()) link = next, ++connections;
        for (Frame frame; link && link->Next(frame);) {
            received.push_back(Network::TcpFrame::Read(frame.bytes, Network::BodyForm::Enciphered));
            if (const auto script = m_scripts[&OwnType(Last().Message())]) {
                script(Last().Message());
            } else if (const auto request = Last().As<Network::ITcpInvoke>()) {
                Send(request->AckType().make(), Last());
            }
        }
    }

    const Container& Last() const { return received.back(); }
    std::string TakeNames() {  // of the messages that came since the last call, without their namespaces
        std::vector<std::string> names;
        for (; m_named < received.size(); ++m_named)
            names.emplace_back(Split(Network::PacketUtil::PacketName(received[m_named].Message()), '.').back());
        return Join(names, " ");
    }

    std::shared_ptr<Link> link;  // the latest
    int connections = 0;
    std::vector<Container> received;

private:
    std::unique_ptr<LinkListener> m_listener;
    std::map<const TypeInfo*, std::function<void(const Record&)>> m_scripts;
    size_t m_named = 0;
};

struct ScriptedGame : TestGame {
    ScriptedGame() {
        errorsWanted = true;  // the scripts refuse requests and cut connections, and the client logs each as an error
        UseTransport(phone);
        Network::TcpClientCommon::Instance().PacketEncrypt = true;
    }
    ~ScriptedGame() { TheLoop().Quit(); }  // while what its routines refer to still stands

    void Pass(double seconds = 0.5) {
        for (int ticks = static_cast<int>(std::lround(seconds / Clock::TickLength)); ticks > 0; --ticks) {
            PassPaused(Clock::TickLength);
            Step();
        }
    }
    void PassPaused(double seconds) {  // the network and the server go on without the game
        for (; seconds > 0; seconds -= Clock::TickLength) {
            network.Advance(Clock::TickLength);
            server.Step();
        }
    }
    // Passes time until the routine has ended, and gives or throws what it does.
    template<class T> T Finish(Routine<T> routine) {
        Answer<T> result;
        std::exception_ptr error;
        const RoutineHandle running = engine::Run(Keep(std::move(routine), result, &error));
        for (const double limit = network.Now() + 120; running.Running() && network.Now() < limit;)
            Pass(Clock::TickLength);
        if (error) std::rethrow_exception(error);
        if (!result.Done()) throw std::logic_error("The routine does not end");
        return *result.Value();
    }

    MemoryNetwork network;
    std::shared_ptr<MemoryHost> phone = network.AddHost();
    ScriptedServer server{network.AddHost()};

private:
    template<class T> static Routine<> Keep(Routine<T> routine, Answer<T> result, std::exception_ptr* error) {
        try {
            result.Set(co_await routine);
        } catch (const std::exception&) {
            *error = std::current_exception();
        }
    }
};
