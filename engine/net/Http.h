#pragma once
// HTTP requests. Certificates are checked; plain http goes to this machine only.
#include <string>

#include "engine/scene/Routine.h"

namespace engine {

struct HttpAnswer {
    bool connected = false;  // false: no answer at all, and `error` says why
    int status = 0;
    std::string error, body;
    bool Good() const { return connected && status >= 200 && status < 300; }
};

// The limit is in seconds, for the whole exchange.
Routine<HttpAnswer> HttpGet(std::string url, double limit = 10);
Routine<HttpAnswer> HttpPost(std::string url, std::string type, std::string body, double limit = 10);

}  // namespace engine
