/*
 * Runs a TcpNetworkClient against a scripted server joined to it by an in-memory network, and
 * checks what callers, event listeners and the wire each see. Connection makes the opening
 * handshake, then turns the ends of requests and the client's events into words in one list, so a
 * single string checks both outcome and order. Simulated time moves as a test calls Pass,
 * PassPaused or Finish, while Step runs a game tick without moving the network. TakeEvents and
 * TakeNames empty what they return, so each expectation covers what happened since the previous
 * take.
 */
#include "Script/Data/Options/DebugOptions.h"
#include "Script/Framework/GameStop.h"
#include "Script/Network/Messages/Account.h"
#include "Script/Network/Messages/ClubChannel.h"
#include "Script/Network/Messages/Login.h"
#include "Script/Network/TcpNetworkGroup.h"
#include "tests/Script/Network/ScriptedServer.h"

using namespace Network;
using namespace Tcp::Session::Game;
namespace Club = Tcp::Club;

namespace {

// Gives the word that a request's end leaves in the event list. "invalid" is the catch-all: an
// error of a type not listed here shows up under that word.
std::string NameOfEnd(const std::exception_ptr& error) {
    if (!error) return "answer";
    if (ErrorAs<PacketHandleException>(error)) return "refused";
    if (ErrorAs<TimeoutException>(error)) return "timeout";
    if (ErrorAs<TaskCanceledException>(error)) return "cancelled";
    return ErrorAs<TcpNetworkClientNotInitedException>(error) ? "unsent" : "invalid";
}

struct Connection : ScriptedGame {
    explicit Connection(TcpNetworkClientOptions options = {}) {
        // The handshake runs before the listeners below are attached, so its events never reach
        // the list.
        Finish(client->Init("Game", ScriptedServer::Address, Connect(), options));
        client->OnDisconnected.Add({nullptr, "test", [this](bool requested, auto& reason, std::exception_ptr error) {
                                        Note(requested ? "closed" : "lost");
                                        dropReason = reason;
                                        dropError = error;
                                    }});
        client->OnPacketError.Add({nullptr, "test", [this](const PacketError&) { Note("error"); }});
        // Until this flag is set the client holds incoming notices instead of handling them.
        client->SetFlag(true, E_NETWORK_CLIENT_FLAGS::INIT_HANDLER);
        // Discards the Connect of the handshake, so the first TakeNames of a test starts with the
        // test's own messages.
        server.TakeNames();
    }
    // The listeners and request callbacks write to this object's members. Those are gone by the
    // time the base destructor quits the loop, so the loop has to be quit here already.
    ~Connection() { TheLoop().Quit(); }

    void Note(std::string what) { events.push_back(std::move(what)); }
    std::string TakeEvents() { return Join(std::exchange(events, {}), " "); }
    template<class R> void Ask() {
        client->Invoke(std::make_shared<R>(), [this](const RequestOutcome& end) { Note(NameOfEnd(end.error)); });
    }
    void AllowReconnection() {
        client->OnReconnecting.Add({nullptr, "test", [this] { Note("reconnecting"); }});
        client->OnReconnected.Add({nullptr, "test", [this] { Note("reconnected"); }});
    }

    // The base class is constructed first, so the in-memory transport and the encryption setting
    // are in place when this runs.
    TcpNetworkClient* client = TcpNetworkClient::CreateInstance();
    std::vector<std::string> events;
    std::string dropReason;
    std::exception_ptr dropError;
};

struct Client : testing::Test, Connection {};

constexpr TcpPacketGroupInfo ClubSeven{ETcpGroup::Club, 7};

}  // namespace

TEST_F(Client, WritesInOrderAndNothingWhileAnAnswerIsOutstanding) {
    // An ignored request gets no answer at all, which keeps it outstanding and blocks whatever is
    // queued behind it.
    server.Ignore<EulaConfirm>();
    Ask<EulaConfirm>();
    client->Send(C2S_Delay());
    Ask<FacebookConfirm>();
    Pass(3);
    EXPECT_EQ(server.TakeNames(), "EulaConfirm");
    EXPECT_TRUE(client->IsNetworking());

    // Answer replies to the message received last. That is still EulaConfirm, since the two behind
    // it have not been written.
    server.Answer(EulaConfirmAck());
    Pass();
    EXPECT_EQ(server.TakeNames(), "C2S_Delay FacebookConfirm");
    EXPECT_EQ(TakeEvents(), "answer answer");
    // Connect, EulaConfirm, C2S_Delay and FacebookConfirm are the four messages sent so far, so
    // plain messages use up a number just as requests do.
    EXPECT_EQ(server.Last().Packet.C2S_ID, 4);
    EXPECT_FALSE(client->IsNetworking());
}

TEST(Requests, EndExactlyOnceAndFreeTheConnection) {
    using C = Connection&;
    // Each action runs when the server receives EulaConfirm, with FacebookConfirm waiting behind
    // it. Where the connection survives, the second request gets the server's default answer;
    // where it goes down, the second is cancelled before the drop is reported. Destroying the
    // client cancels both but raises no disconnect event.
    const struct {
        const char* ends;  // of the request, and of the one behind it
        void (*server)(C);
    } cases[] = {
        {"error refused answer", [](C c) { c.server.Refuse(PacketErrorType::Normal); }},
        {"error refused answer", [](C c) { c.server.Refuse(PacketErrorType::Alert, PacketErrorCode::NotEnoughGold); }},
        {"invalid answer", [](C c) { c.server.Answer(FacebookConfirmAck()); }},
        {"invalid answer", [](C c) { c.server.Answer(PacketError()); }},  // names another request
        {"timeout answer", [](C) {}},
        {"cancelled cancelled lost", [](C c) { c.phone->Cut(); }},
        {"cancelled cancelled lost", [](C c) { c.phone->Stall(1000); }},
        {"cancelled cancelled closed", [](C c) { c.client->Disconnect("enough"); }},
        {"cancelled cancelled", [](C c) { Destroy(&c.client->Object()); }},
        {"answer cancelled lost", [](C c) { c.server.Answer(EulaConfirmAck()), c.server.link->Close("bye"); }},
    };
    for (const auto& [ends, act] : cases) {
        Connection c;
        c.server.On<EulaConfirm>([&, act = act](const auto&) { act(c); });
        c.Ask<EulaConfirm>();
        c.Ask<FacebookConfirm>();
        // Long enough for the unanswered request to time out and for the stalled connection to be
        // given up, so all cases can share one wait.
        c.Pass(45);
        EXPECT_EQ(c.TakeEvents(), ends);
        EXPECT_FALSE(TcpNetworkClient::IsAnyNetworking()) << ends;
    }
}

TEST_F(Client, IgnoresALateAnswerButNotOneThatNobodyAskedFor) {
    server.Ignore<EulaConfirm>();
    const double asked = network.Now();
    // The short limit is about ten seconds, as the next check shows.
    EXPECT_THROW(Finish(client->InvokeAsync(EulaConfirm(), AnswerLimit::Short)), TimeoutException);
    EXPECT_NEAR(network.Now() - asked, 10, 0.2);
    // The number of the timed-out request is still remembered, so its first late answer is dropped
    // without a log entry.
    server.Answer(EulaConfirmAck());
    Pass();
    EXPECT_FALSE(Logged("Invalid Invoke"));

    exceptionsWanted = true;
    // The same answer again matches nothing any more. It is logged, but the connection stays
    // usable.
    server.Answer(EulaConfirmAck());
    Pass();
    EXPECT_TRUE(Logged("Invalid Invoke") && client->CanSend());

    client->Disconnect("enough");
    Ask<EulaConfirm>();
    // A request made after Disconnect does not fail inside the call. Its "unsent" comes with the
    // next ticks, ahead of the "closed" event.
    EXPECT_EQ(TakeEvents(), "");
    Pass();
    EXPECT_EQ(TakeEvents(), "unsent closed");
}

TEST_F(Client, HasNoTimeLimitsWhileDebuggingAndRestsWhileTheGameIsStopped) {
    client->IsDebugging = true;
    // Keeps the server's end from giving up on the stalled phone, so that the client's own limits
    // are what is tested.
    server.link->SetSilence(1000);
    phone->Stall(60);
    Ask<EulaConfirm>();
    Pass(59);
    GameStop::Instance().bException = true;
    // 59 and 5 seconds make 64, past the 60 second stall. The answer could be handled by now, but
    // the stopped game leaves it waiting.
    Pass(5);
    EXPECT_EQ(TakeEvents(), "");
    GameStop::Instance().bException = false;
    Pass();
    EXPECT_EQ(TakeEvents(), "answer");
}

TEST(Connects, FailWithTheirReasonAndCanBeTriedAgain) {
    ScriptedGame game;
    TcpNetworkClient* client = TcpNetworkClient::CreateInstance();
    // The same client is used for all attempts, so each one also proves that the failure before it
    // left nothing behind that blocks a new Init.
    const auto init = [&](const char* url) { return game.Finish(client->Init("Game", url, Connect())); };
    EXPECT_THROW(init("no port"), SocketException);
    EXPECT_THROW(init("127.0.0.1:9"), SocketException);
    // Makes one attempt fail although the server is listening; the next one gets through to it.
    DebugOptions::LoginFailCount(1);
    EXPECT_THROW(init(ScriptedServer::Address), SocketException);
    game.server.Ignore<Connect>();
    EXPECT_THROW(init(ScriptedServer::Address), TimeoutException);
    game.server.On<Connect>([&](const auto&) { game.server.Refuse(PacketErrorType::Maintenance); });
    EXPECT_THROW(init(ScriptedServer::Address), PacketHandleException);
    EXPECT_FALSE(client->CanSend());
    // Scripts are stored by request type, so this replaces the refusing one.
    game.server.On<Connect>([&](const auto&) { game.server.Answer(ConnectAck()); });
    EXPECT_TRUE(init(ScriptedServer::Address) && client->CanSend());
}

TEST(Clients, DropAServerThatSendsNonsense) {
    // One valid notice, repeated below until its sheer amount is the fault rather than its
    // content.
    const Bytes notice = TcpFrame::Write(TcpPacketContainer(std::make_shared<S2C_Delay>()), BodyForm::Enciphered);
    Bytes flood;
    for (int i = 0; i < 5000; ++i) flood.insert(flood.end(), notice.begin(), notice.end());
    const std::pair<Bytes, NetError> cases[] = {
        {AsBytes("\3"), NetError::BrokenFrame},
        {AsBytes("\x09"), NetError::BrokenFrame},
        {AsBytes("\4\xff\xff\xff\xff"), NetError::BrokenFrame},
        {AsBytes("\4\xff\xff\xff\x7f"), NetError::TooLarge},
        {AsBytes(std::string("\4\1\0\0\0x", 6)), NetError::BrokenFrame},
        {TcpFrame::Write(TcpPacketContainer(std::make_shared<S2C_Delay>()), BodyForm::Plain), NetError::BrokenFrame},
        {flood, NetError::Overflow}};
    for (const auto& [bytes, reason] : cases) {
        Connection c;
        // The length is given because the text starts with zero bytes, which would otherwise end
        // it at once.
        c.server.link->Send(AsBytes(std::string("\0\0\1\2", 4)));  // harmless: padding, a ping, a stray pong
        c.Pass();
        EXPECT_EQ(c.TakeEvents(), "");
        c.server.link->Send(bytes);
        c.Pass();
        // An ASSERT, since the next line dereferences the drop's error, which is there only after
        // a loss.
        ASSERT_EQ(c.TakeEvents(), "lost");
        EXPECT_EQ(ErrorAs<SocketException>(c.dropError)->reason, reason) << c.dropReason;
    }
}

TEST_F(Client, MeasuresThePingAndNoticesASilentServer) {
    client->OnServerDelay.Add({nullptr, "test", [this](bool late) { Note(late ? "late" : "back"); }});
    // 0.06 seconds each way add up to the 0.12 expected of the ping.
    phone->up.delay = phone->down.delay = 0.06;
    Pass(30);
    EXPECT_NEAR(client->Ping(), 0.12, 1e-6);
    EXPECT_EQ(TakeEvents(), "");

    phone->Stall(7);
    // Six seconds into a seven second stall the pong is overdue. Three more pass the end of the
    // stall, so the late pong arrives and "back" follows "late".
    Pass(6);
    EXPECT_GT(client->PongAwaitedFor(), 4);
    Pass(3);
    EXPECT_EQ(TakeEvents(), "late back");
    phone->Stall(100);
    // This stall outlasts the client's patience: the server is first reported late, then the
    // connection is dropped.
    Pass(11);
    EXPECT_EQ(TakeEvents(), "late lost");
    EXPECT_EQ(dropReason, "Disconnected : Read Timedout");
}

TEST(Clients, KeepAliveWithoutPongs) {
    Connection c({.UsePong = false});
    c.Pass(30);
    EXPECT_TRUE(c.client->CanSend() && c.server.link->Connected());
    // With pongs off there is nothing to measure, so asking for the ping is a logic error rather
    // than a zero.
    EXPECT_THROW(c.client->Ping(), std::logic_error);
}

TEST_F(Client, WritesOnlyThePauseNoticeWhilePaused) {
    TheLoop().Pause(true);
    client->Send(C2S_Delay());
    Ask<EulaConfirm>();
    // The client will be silent for a minute, which the server's end must put up with.
    server.link->SetSilence(600);
    const double paused = network.Now();
    // The network and the server go on while the game takes no step, so whatever is written now
    // goes out without the game loop.
    PassPaused(60);
    EXPECT_EQ(server.TakeNames(), "C2S_Delay");
    // Nothing reached the server after the first second, so no pings were sent during the pause
    // either.
    EXPECT_LT(server.link->LastReceive(), paused + 1);

    TheLoop().Pause(false);
    Pass();
    EXPECT_EQ(TakeEvents(), "answer");
}

// The first request stays outstanding because the paused game handles no answers. The notice is
// still written, ahead of the second request, which keeps waiting.
TEST_F(Client, APauseNoticeDoesNotWaitForAnAnswer) {
    Ask<EulaConfirm>();
    Ask<EulaConfirm>();
    TheLoop().Pause(true);
    client->Send(C2S_Delay());
    PassPaused(1);
    EXPECT_EQ(server.TakeNames(), "EulaConfirm C2S_Delay");
}

TEST_F(Client, ReconnectsAndHoldsMessagesUntilTheNewHandshake) {
    AllowReconnection();
    phone->Cut();
    // One tick lets the client notice the cut, so the request below is made while it has no
    // connection.
    Pass(Clock::TickLength);
    Ask<EulaConfirm>();
    Pass();
    EXPECT_EQ(TakeEvents(), "reconnecting reconnected");
    // InvokeHandshake goes ahead of the held messages, and CompleteHandshake releases them. Until
    // then EulaConfirm waits, even though the new link is up.
    Finish(client->InvokeHandshake(Reconnect()));
    client->CompleteHandshake();
    Pass();
    EXPECT_EQ(server.TakeNames(), "Reconnect EulaConfirm");

    // With the phone offline no new link can be made, so the attempt ends in "lost".
    phone->online = false;
    phone->Cut();
    Pass(10);
    EXPECT_EQ(TakeEvents(), "answer reconnecting lost");
    EXPECT_EQ(ErrorAs<SocketException>(dropError)->reason, NetError::NotConnected);
}

TEST(Clients, DoNotAlwaysReconnect) {
    const std::pair<const char*, void (*)(TcpNetworkClient&)> cases[] = {
        {"", [](TcpNetworkClient& client) { client.IsFinish = true; }},
        {"lost", [](TcpNetworkClient& client) { client.DisableReconnecting(); }},
        {"closed", [](TcpNetworkClient&) { TcpClientCommon::Instance().IsInPvPMatch = [] { return true; }; }},
        {"reconnecting reconnected reconnecting reconnected reconnecting reconnected lost", [](TcpNetworkClient&) {}}};
    for (const auto& [events, prepare] : cases) {
        Connection c;
        c.AllowReconnection();
        prepare(*c.client);
        // Six cuts are more than the client puts up with: in the last case it reconnects three
        // times, the fourth cut loses the connection, and the remaining two add no events.
        for (int i = 0; i < 6; ++i) {
            c.phone->Cut();
            c.Pass(3);
        }
        EXPECT_EQ(c.TakeEvents(), events);
    }
}

TEST_F(Client, HoldsNoticesUntilItsHandlersStandAndSkipsUnknownOnes) {
    client->SetFlag(false, E_NETWORK_CLIENT_FLAGS::INIT_HANDLER);
    server.Push(S2C_EnterGame());
    server.Push(S2C_Delay());
    server.Push(S2C_Delay(), ClubSeven);
    server.Push(S2C_Delay());
    Pass();
    client->AddHandler<S2C_Delay>([this](const auto&) {
        Note("notice");
        // Ends the handling of messages for this tick, leaving the rest for the next one.
        client->IsFrameSkip = true;
    });
    EXPECT_THROW(client->AddHandler<S2C_Delay>([](const auto&) {}), std::logic_error);
    client->SetFlag(true, E_NETWORK_CLIENT_FLAGS::INIT_HANDLER);
    // The first tick skips S2C_EnterGame, which has no handler, and handles one notice. The second
    // skips the one for the group that was never joined and handles the last.
    for (int tick = 0; tick < 2; ++tick) {
        Step();
        EXPECT_EQ(TakeEvents(), "notice");
    }
    EXPECT_TRUE(Logged("Not found handler") && Logged("not found group") && client->CanSend());
}

TEST_F(Client, GroupsHoldTheirMessagesAndKeepASendersTickTogether) {
    const auto push = [this](int index, int tick, bool ignoreFrame = false) {
        Club::C2C_Chat message;
        message.sendindex = index;
        message.sendFiexdFrame = tick;
        message.IgnoreFrame = ignoreFrame;
        server.Push(message, ClubSeven);
    };
    EXPECT_THROW(Finish(client->JoinGroup(0, Club::Join())), std::invalid_argument);
    server.On<Club::Join>([&](const auto&) {
        server.Answer(Club::JoinAck());
        push(1, 1);  // handled in the same tick as the answer, before the joining routine goes on
    });
    const auto group = Finish(client->JoinGroup(7, Club::Join())).first;
    EXPECT_EQ(server.Last().GroupInfo, ClubSeven);
    // This second Join still reaches the server before it fails, so the script above runs again
    // and pushes another chat message.
    EXPECT_THROW(Finish(client->JoinGroup(7, Club::Join())), std::logic_error);

    group->AddHandler<Club::C2C_Chat>([this](const auto& message) { Note(std::to_string(message.sendindex)); });
    group->SetHandlePaused(true);
    EXPECT_EQ(TakeEvents(), "");
    // Letting go hands over the held messages at once, without a tick: one "1" from each of the
    // two Joins.
    group->SetHandlePaused(false);
    EXPECT_EQ(TakeEvents(), "1 1");

    // Messages 2 and 4 share tick 10 and are handled together. Message 3 ignores its tick and does
    // not split them, while 5 belongs to tick 11 and waits for the next step.
    push(2, 10), push(3, 99, true), push(4, 10), push(5, 11);
    Pass(Clock::TickLength);
    EXPECT_EQ(TakeEvents(), "2 3 4");
    Step();
    EXPECT_EQ(TakeEvents(), "5");

    // Else an altered client could make its opponent seem to hold up their match.
    constexpr int Flood = 800;
    for (int tick = 0; tick < Flood; ++tick) push(6, 100 + tick);
    // All 800 messages have different ticks, so at first one is handled per game tick, giving 15.
    Pass(15 * Clock::TickLength);
    EXPECT_EQ(events.size(), 15u);
    // After that the backlog is no longer paced, and the other 785 are handled within a second.
    Pass(1);
    EXPECT_EQ(std::exchange(events, {}).size(), size_t{Flood});

    group->Send(42, Club::C2C_Emoji());
    Pass();
    // The number passed to Send is written into the message as its account_idx.
    EXPECT_EQ(server.Last().As<Club::C2C_Emoji>()->account_idx, 42);
    server.TakeNames();
    group->Quit();
    group->Send(42, Club::C2C_Emoji());
    Pass();
    EXPECT_EQ(server.TakeNames(), "");
    EXPECT_THROW(client->GetGroup(ETcpGroup::Club), std::logic_error);
}
