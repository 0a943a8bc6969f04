#pragma once
// What the requests that carry a secret (a device token, an access token, a link code) have in common.
#include "server/Handlers.h"

namespace Server {

// The kinds of rows in the table `logins`.
constexpr const char* DeviceLogin = "device";
constexpr const char* DeveloperLogin = "developer";
constexpr const char* SocialLogin = "social";

std::string SessionHash(int64_t accessToken);
// The stored account whose last login got that token; refuses the request otherwise. Begins no transaction.
Account CheckSession(Exchange& exchange, int64_t idx, int64_t accessToken);
void RefuseGuessing(Exchange& exchange);                     // throws when the sender's address has failed too often
Refusal FailedAttempt(Exchange& exchange, Refusal refusal);  // counts the failure and returns the refusal, to be thrown

}  // namespace Server
