// Whatever bytes come, each message ends in one answer or a closed connection, and another player plays on.
#include <cstring>

#include "server/Handlers.h"
#include "tests/server/Inventor.h"

namespace Server {
namespace {

constexpr TestPlayer::NoLogin NoLogin;

std::vector<const TypeInfo*> RequestTypes() {
    std::vector<const TypeInfo*> types = AllTypes();
    std::erase_if(types, [](const TypeInfo* type) { return !type->make || !type->Is(TypeOf<Network::ITcpInvoke>()); });
    return types;
}

class Hostile : public testing::Test {
protected:
    void ExpectBystanderPlaysOn() { EXPECT_EQ(bystander.Outcome(QuestInfoReload()), "Ack"); }

    TestServer server{{.testStore = true, .sampleAccounts = true}};
    TestPlayer bystander{server, "bystander"};
};

}  // namespace

TEST_F(Hostile, EveryRequestOfTheAccountHasAHandler) {
    for (const TypeInfo* type : RequestTypes()) {
        const bool isMatchOrClub =
            std::ranges::any_of(std::array{"PVP", "Club", "Match", "Room", "VexorLeague", "WorldClass"},
                                [&](const char* word) { return type->name.find(word) != std::string::npos; });
        EXPECT_TRUE(Handlers().Find(*type->type) || isMatchOrClub) << type->name;
    }
}

TEST_F(Hostile, WhatIsNoRequestOfThisConnectionClosesIt) {
    EXPECT_EQ(TestPlayer(server, NoLogin).Outcome(GiftListGet()), "Closed");
    EXPECT_EQ(TestPlayer(server, NoLogin).Outcome(MatchAdd()), "Closed");
    EXPECT_EQ(TestPlayer(server).Outcome(BareClient::ConnectAs("bystander")), "Closed");
    EXPECT_EQ(TestPlayer(server).Outcome(GiftListGetAck()), "Closed");
    EXPECT_EQ(TestPlayer(server).Outcome(pd_Goods()), "Closed");
    EXPECT_EQ(TestPlayer(server).Outcome(Make<UserNicknameChange>("change_nickname: '{0}'", std::string(70000, 'a'))),
              "Closed");
    ExpectBystanderPlaysOn();

    TestPlayer lingerer(server, NoLogin);
    for (int second = 0; second < 11; ++second) server.Step(1);
    EXPECT_TRUE(lingerer.link->Ended());
    ExpectBystanderPlaysOn();
}

TEST(Crowd, StrangersMakeRoomForPlayers) {
    TestServer server({.adjustRules = [](ServerRules& rules) { rules.Connections = 3; }});
    TestPlayer ann(server, "ann");
    TestPlayer first(server, NoLogin), second(server, NoLogin), third(server, NoLogin);
    TestPlayer bob(server, "bob");
    EXPECT_TRUE(first.link->Ended());
    EXPECT_FALSE(second.link->Ended());
    TestPlayer cat(server, "cat");
    EXPECT_EQ(TestPlayer(server, NoLogin).Outcome(BareClient::ConnectAs("dan")), "Bad");
    EXPECT_EQ(second.Outcome(BareClient::ConnectAs("eve")), "Bad");  // was there before the last place was taken
    ann.LogInAgain();  // the server has not noticed yet that her link is lost
    for (TestPlayer* player : {&ann, &bob, &cat}) EXPECT_EQ(player->Outcome(QuestInfoReload()), "Ack");
}

TEST_F(Hostile, OverlongValuesGetAnErrorThatNamesTheRequest) {
    TestPlayer ann(server);
    const auto error = std::dynamic_pointer_cast<Network::PacketError>(
        ann.Exchange(Shared(Make<UserNicknameChange>("change_nickname: '{0}'", std::string(257, 'a')))));
    ASSERT_TRUE(error);
    EXPECT_EQ(error->packet_name, "Tcp.Session.Game.UserNicknameChange");
    EXPECT_EQ(ann.answeredNumber, 2);

    Refresh refresh;
    refresh.info.assign(64, std::make_shared<pd_RefreaschInfo>());
    EXPECT_EQ(ann.Outcome(refresh), "Ack");
    refresh.info.push_back(refresh.info[0]);
    EXPECT_EQ(ann.Outcome(refresh), "Bad");
}

TEST_F(Hostile, AFloodIsCutOff) {
    for (int perStep : {5, 1000}) {
        TestPlayer flooder(server);
        int sent = 0;
        for (; sent < 1000 && !flooder.link->Ended(); ExpectBystanderPlaysOn()) {
            for (int i = 0; i < perStep; ++i, ++sent) flooder.Send(Shared(Make<C2S_Delay>()));
        }
        EXPECT_TRUE(flooder.link->Ended());
        EXPECT_GT(sent, 60);
    }
}

TEST_F(Hostile, InventedRequestsAreAnsweredAndLeaveTheAccountSound) {
    TestPlayer ann(server);
    Inventor inventor(1);
    for (int round = 0; round < 12; ++round) {
        for (const TypeInfo* type : RequestTypes()) {
            const auto request = type->make();
            inventor.Fill(*type, request.get());
            if (type->Is(TypeOf<AccountDelete>())) continue;
            const auto answer = ann.Exchange(request);
            const auto error = std::dynamic_pointer_cast<Network::PacketError>(answer);
            EXPECT_FALSE(error && error->message == "The server could not do that") << type->name << ToJson(*request);
            if (!answer) ann.LogInAgain();
        }
        for (const auto& [type, amount] : ann.Stored().goods) EXPECT_GE(amount, 0);
        server.Pass(TimeSpan::Days(2));
        ExpectBystanderPlaysOn();
    }
}

TEST_F(Hostile, CutAndMutatedBodiesEndInOneAnswerOrAClosedConnection) {
    constexpr size_t HeaderSize = 5;
    TestPlayer ann(server);
    Inventor inventor(2);
    Random dice(3);
    const Bytes bystandersRecord = bystander.StoredBytes();
    for (const TypeInfo* type : RequestTypes()) {
        SCOPED_TRACE(type->name);
        for (int attempt = 0; attempt < 4; ++attempt) {
            const auto request = type->make();
            inventor.Fill(*type, request.get());
            Bytes frame = ann.FrameOf(request);
            const size_t place =
                HeaderSize + static_cast<size_t>(dice.Below(static_cast<int>(frame.size() - HeaderSize)));
            if (attempt == 0) {
                frame.resize(place);
                const auto length = static_cast<int32_t>(place - HeaderSize);
                std::memcpy(&frame[1], &length, sizeof length);
            } else {
                frame[place] ^= static_cast<std::byte>(1 << dice.Below(8));
            }
            ann.link->Send(frame);
            if (ann.AwaitAnswer()) ann.Notices<Record>();  // throws at a second answer
            else ann.LogInAgain();
        }
        ExpectBystanderPlaysOn();
    }
    EXPECT_TRUE(bystander.StoredBytes() == bystandersRecord);
}

}  // namespace Server
