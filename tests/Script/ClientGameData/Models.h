#pragma once
// A game that logs in through the real session to a scripted server, with a server clock that the test moves. Edit
// `answer`, call LogIn, then look at the models.
#include "Script/ClientGameData/GameDataManager.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Records/Account.h"
#include "Script/Records/ServerTime.h"
#include "tests/Script/Network/ScriptedServer.h"

using namespace ClientGameData;
using namespace Tcp::Session::Game;

template<class T, class Fill> std::shared_ptr<T> Make(Fill fill) {
    auto record = std::make_shared<T>();
    fill(*record);
    return record;
}

class Models : public testing::Test {
protected:
    // The sample answer's cards have the sequence numbers 1 to 20; the first nine are the line-up.
    static constexpr int64_t Me = 7;
    static inline const DateTime Noon = DateTime::Of(2026, 12, 16, 12);

    Models();

    static ConnectAck& Stored() { return GameDataManager::StoredAnswer(); }

    void LogIn();
    void Refill();                   // as a reconnection does, after the test has changed the stored answer
    void Settle() { game.Pass(1); }  // lets requests, answers and notices arrive
    void SetTime(DateTime time);
    void Pass(TimeSpan span) { SetTime(ServerTime() + span); }

    // A request without a script gets an empty answer.
    template<class R, class Script> void On(Script script) {
        game.server.On<R>([this, script](const R& request) {
            typename R::Ack ack;
            script(request, ack);
            game.server.Answer(ack);
        });
    }
    template<class R> void Refuse() {  // with a code that leaves the session open
        game.server.On<R>([this](const R& /*request*/) {
            game.server.Refuse(Network::PacketErrorType::Alert, Network::PacketErrorCode::AlreadyGetGrowthFundLevel);
        });
    }
    template<class R> Records<R> Sent() const {
        Records<R> sent;
        for (const auto& request : game.server.received)
            if (auto typed = request.template As<R>()) sent.push_back(typed);
        return sent;
    }
    template<class M> void Push(std::shared_ptr<M> notice, std::optional<Network::TcpPacketGroupInfo> group = {}) {
        game.server.Push(*notice, group);
        Settle();
    }

    // A callback that writes its name and arguments into `heard`.
    template<class... A> Callback<A...> Note(const char* name) {
        return {nullptr, name,
                [this, name](A... arguments) { heard += name + (Word(arguments) + ... + std::string("; ")); }};
    }
    std::string Heard() { return std::exchange(heard, {}); }

    std::string heard;
    ScriptedGame game;
    std::shared_ptr<ConnectAck> answer;

private:
    static std::string Word(const std::vector<int>& ids) { return " " + JsonValue(ids).Json(); }
    static std::string Word(const std::string& text) { return " " + text; }
    template<class T> static std::string Word(T number) { return " " + std::to_string(static_cast<int64_t>(number)); }
};
