#include <arpa/inet.h>
#include <unistd.h>

#include <array>
#include <cstring>
#include <thread>

#include "engine/net/TimeQuery.h"
#include "tests/Test.h"

namespace {

// Answers one question with a clock that is a minute ahead. A spoilt byte makes the answer invalid.
TimeAnswer AskServerAheadByAMinute(std::optional<size_t> spoiltByte = {}) {
    const int handle = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    EXPECT_EQ(bind(handle, reinterpret_cast<sockaddr*>(&address), size), 0);
    EXPECT_EQ(getsockname(handle, reinterpret_cast<sockaddr*>(&address), &size), 0);

    const std::jthread server([=] {
        std::array<uint8_t, 48> packet{};
        sockaddr_in client{};
        socklen_t length = sizeof client;
        recvfrom(handle, packet.data(), packet.size(), 0, reinterpret_cast<sockaddr*>(&client), &length);
        packet[0] = 4 << 3 | 4;  // version 4, from a server
        packet[1] = 2;
        uint32_t seconds = 0;
        std::memcpy(&seconds, &packet[40], 4);
        seconds = htonl(ntohl(seconds) + 60);
        std::copy_n(&packet[40], 8, &packet[24]);
        std::copy_n(&packet[40], 8, &packet[32]);
        std::memcpy(&packet[32], &seconds, 4);
        std::memcpy(&packet[40], &seconds, 4);
        if (spoiltByte) packet[*spoiltByte] = packet[*spoiltByte] ? 0 : 1;
        sendto(handle, packet.data(), packet.size(), 0, reinterpret_cast<sockaddr*>(&client), length);
        close(handle);
    });
    return AskTime({"127.0.0.1", ntohs(address.sin_port)}, 20);
}

}  // namespace

TEST(TimeQuery, MeasuresHowFarTheClockIsBehind) {
    const TimeAnswer times = AskServerAheadByAMinute();
    EXPECT_NEAR(times.Offset().TotalSeconds(), 60, times.RoundTrip().TotalSeconds() + 1e-3);
    EXPECT_EQ(times.stratum, 2);
}

TEST(TimeQuery, TakesNoAnswerToAnotherQuestionAndNoneWithoutATime) {
    constexpr size_t Mode = 0, Stratum = 1, Question = 24;
    for (const size_t byte : {Mode, Stratum, Question}) EXPECT_THROW(AskServerAheadByAMinute(byte), std::runtime_error);
}
