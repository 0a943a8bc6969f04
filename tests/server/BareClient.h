#pragma once
// A client that speaks only the wire protocol, so that tests can send what the game never would.
#include <thread>

#include "Script/Network/Messages/Login.h"
#include "Script/Network/TcpFrame.h"
#include "Script/Network/TcpServerProtocol.h"
#include "engine/base/Hash.h"
#include "engine/net/Transport.h"
#include "server/Basics.h"

namespace Server {

class BareClient {
public:
    using Wait = std::function<void()>;  // lets the server and the network work for a moment
    static void Sleep() { std::this_thread::sleep_for(std::chrono::microseconds(100)); }

    BareClient(Transport& transport, const NetAddress& server, Wait wait = Sleep, LinkOptions options = {})
        : link(transport.Connect(server, std::move(options), std::make_shared<Network::TcpServerProtocol>())),
          m_wait(std::move(wait)) {
        while (!link->Connected() && !link->Ended()) m_wait();
    }

    static std::string TokenOf(std::string_view player) { return Sha256(player); }
    static Connect ConnectAs(std::string_view player) {
        Connect request;
        request.platform = LoginPlatform::Guest;
        request.lumo_access_token = TokenOf(player);
        return request;
    }

    Bytes FrameOf(std::shared_ptr<Record> message) {
        return Network::TcpFrame::Write(Network::TcpPacketContainer(std::move(message), ++m_number, group),
                                        Network::BodyForm::Enciphered);
    }
    void Send(std::shared_ptr<Record> message) { link->Send(FrameOf(std::move(message))); }

    // The next answer or error; none when the link ends first. Notices are collected on the way.
    std::shared_ptr<Record> AwaitAnswer() {
        for (const double limit = link->Now() + PatienceSeconds; link->Now() < limit; m_wait()) {
            const bool ended = link->Ended();
            if (auto answer = TakeArrived()) return answer;
            if (ended) return nullptr;
        }
        throw std::runtime_error("Neither an answer nor the connection's end has come");
    }
    std::shared_ptr<Record> Exchange(std::shared_ptr<Record> request) {
        Send(std::move(request));
        return AwaitAnswer();
    }
    // Throws unless the request is answered as usual.
    template<class M> typename M::Ack Ask(const M& request) {
        const auto answer = Exchange(Shared(request));
        if (const auto ack = std::dynamic_pointer_cast<typename M::Ack>(answer); ack && answeredNumber == m_number)
            return *ack;
        throw std::runtime_error(Format("{0} got {1}", Network::PacketUtil::PacketName(request),
                                        answer ? Network::PacketUtil::ToJson(*answer) : "no answer"));
    }
    // How a request ends, in a word: "Ack", "Closed", "Bad", an error's type or an alert's code.
    std::string Outcome(std::shared_ptr<Record> request) {
        const auto answer = Exchange(std::move(request));
        const auto error = std::dynamic_pointer_cast<Network::PacketError>(answer);
        if (!error) return answer ? "Ack" : "Closed";
        if (error->error_type == PacketErrorType::Normal) return "Bad";
        return error->error_type == PacketErrorType::Alert ? NameOf(error->error_code) : NameOf(error->error_type);
    }
    template<std::derived_from<Record> M> std::string Outcome(const M& request) { return Outcome(Shared(request)); }

    // The notices of one class that have come since the last look.
    template<class M> std::vector<std::shared_ptr<M>> Notices() {
        m_wait();
        if (TakeArrived()) throw std::runtime_error("An answer has come without a request");
        std::vector<std::shared_ptr<M>> found;
        std::erase_if(m_notices, [&](const std::shared_ptr<Record>& notice) {
            const auto fitting = std::dynamic_pointer_cast<M>(notice);
            if (fitting) found.push_back(fitting);
            return fitting != nullptr;
        });
        return found;
    }

    std::shared_ptr<Link> link;
    std::optional<Network::TcpPacketGroupInfo> group;  // into which it sends
    int64_t answeredNumber = 0;                        // of the last answer

private:
    static constexpr double PatienceSeconds = 60;

    std::shared_ptr<Record> TakeArrived() {
        for (Frame frame; link->Next(frame);) {
            const auto arrived = Network::TcpFrame::Read(frame.bytes, Network::BodyForm::Enciphered);
            if (!arrived.As<Network::TcpS2C>()) {
                answeredNumber = arrived.Packet.C2S_ID;
                return arrived.Packet.Packet;
            }
            m_notices.push_back(arrived.Packet.Packet);
        }
        return nullptr;
    }

    Wait m_wait;
    int64_t m_number = 0;
    std::vector<std::shared_ptr<Record>> m_notices;
};

}  // namespace Server
