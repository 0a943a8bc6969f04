#include "engine/net/TimeQuery.h"

#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstring>
#include <memory>
#include <stdexcept>
#include <system_error>

namespace engine {

namespace {

using Packet = std::array<uint8_t, 48>;
constexpr size_t OriginAt = 24, ReceivedAt = 32, TransmittedAt = 40;  // of the timestamps in a packet

// Timestamps count seconds since 1900 and 2^-32 parts of one. After 2036 they start again at 0.
constexpr int64_t UnixTimeOf1900 = -2'208'988'800, Wrap = int64_t{1} << 32;

void PutTime(Packet& packet, size_t at, DateTime time) {
    const int64_t ticks = (time - DateTime::FromUnix(UnixTimeOf1900)).ticks;
    const auto seconds = static_cast<uint64_t>(ticks / TimeSpan::PerSecond % Wrap);
    const auto part = static_cast<uint64_t>(ticks % TimeSpan::PerSecond * Wrap / TimeSpan::PerSecond);
    const uint64_t stamp = seconds << 32 | part;
    for (size_t i = 0; i < 8; ++i) packet[at + i] = static_cast<uint8_t>(stamp >> (56 - 8 * i));
}
DateTime TakeTime(const Packet& packet, size_t at) {
    uint64_t stamp = 0;
    for (size_t i = 0; i < 8; ++i) stamp = stamp << 8 | packet[at + i];
    auto seconds = static_cast<int64_t>(stamp >> 32);
    if (seconds < Wrap / 2) seconds += Wrap;
    const auto part = static_cast<int64_t>(stamp & 0xffffffff);
    return DateTime::FromUnix(UnixTimeOf1900 + seconds) + TimeSpan{part * TimeSpan::PerSecond / Wrap};
}

[[noreturn]] void Fail(const char* what, int error) { throw std::system_error(error, std::generic_category(), what); }

struct Socket {
    explicit Socket(const NetAddress& server) {
        addrinfo wanted{}, *found = nullptr;
        wanted.ai_socktype = SOCK_DGRAM;
        const int error = getaddrinfo(server.host.c_str(), std::to_string(server.port).c_str(), &wanted, &found);
        if (error != 0) throw std::runtime_error("No time server " + server.host + ": " + gai_strerror(error));
        const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, freeaddrinfo);
        for (const addrinfo* to = found; to; to = to->ai_next) {
            handle = socket(to->ai_family, SOCK_DGRAM | SOCK_CLOEXEC, 0);
            if (handle >= 0 && connect(handle, to->ai_addr, to->ai_addrlen) == 0) return;
            Close();
        }
        Fail("The time server can't be reached", errno);
    }
    ~Socket() { Close(); }
    Socket(const Socket&) = delete;
    void Close() {
        if (handle >= 0) close(handle);
        handle = -1;
    }
    int handle = -1;
};

}  // namespace

TimeSpan TimeAnswer::Offset() const { return {((received - sent).ticks + (answered - arrived).ticks) / 2}; }

std::string TimeAnswer::Text() const {
    return "Stratum: " + std::to_string(stratum) + "\nServer time: " + answered.ToIso() +
           "\nRound trip: " + std::to_string(RoundTrip().TotalSeconds() * 1000) +
           " ms\nLocal clock offset: " + std::to_string(Offset().TotalSeconds() * 1000) + " ms";
}

TimeAnswer AskTime(const NetAddress& server, double limit) {
    const Socket socket(server);
    Packet request{}, answer{};
    request[0] = 4 << 3 | 3;  // version 4, from a client
    TimeAnswer times;
    times.sent = DateTime::Now();
    PutTime(request, TransmittedAt, times.sent);
    if (send(socket.handle, request.data(), request.size(), 0) < 0) Fail("The time server can't be asked", errno);

    pollfd waiting{socket.handle, POLLIN, 0};
    if (poll(&waiting, 1, static_cast<int>(limit * 1000)) <= 0) throw std::runtime_error("The time server is silent");
    const ssize_t size = recv(socket.handle, answer.data(), answer.size(), 0);
    times.arrived = DateTime::Now();
    if (size < 0) Fail("The time server can't be heard", errno);

    constexpr int FromServer = 4;
    const bool isAnswer = static_cast<size_t>(size) == answer.size() && (answer[0] & 7) == FromServer &&
                          std::memcmp(&answer[OriginAt], &request[TransmittedAt], 8) == 0;
    times.stratum = answer[1];
    if (!isAnswer || times.stratum == 0) throw std::runtime_error("The time server gives no time");
    times.received = TakeTime(answer, ReceivedAt);
    times.answered = TakeTime(answer, TransmittedAt);
    return times;
}

}  // namespace engine
