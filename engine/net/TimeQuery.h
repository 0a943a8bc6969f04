#pragma once
// Asks a time server for the time (SNTP, RFC 4330). The computer's clock stays as it is.
#include <string>

#include "engine/base/DateTime.h"
#include "engine/net/Transport.h"

namespace engine {

struct TimeAnswer {
    DateTime sent, received, answered, arrived;  // by this clock, the server's twice, this clock
    int stratum = 0;                             // servers between this one and a reference clock, itself included

    TimeSpan RoundTrip() const { return (arrived - sent) - (answered - received); }
    TimeSpan Offset() const;  // to be added to this clock
    std::string Text() const;
};

constexpr int TimePort = 123;
// Throws when no valid answer comes within the limit in seconds. It blocks its thread: call it in Work().
TimeAnswer AskTime(const NetAddress& server, double limit = 5);

}  // namespace engine
