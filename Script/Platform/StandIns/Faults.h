#pragma once
// Lets a test or the console make the local stand-ins of the outside services fail.
#include <map>

#include "Script/Game.h"

namespace Platform {

NAMED_ENUM(eStandIn, SignIn = 0, Prices, Purchase, Finish, Retry, SocialStart, SocialLogin, SocialQuery, Advert,
           ConsentLoad, ConsentForm, NotificationPermission, AnalyticsStart, AnalyticsTransmit)

struct Fault {
    int code = 300;       // the platform SDK's response code; the other services only quote it
    int reason = 0;       // the store's own error code
    int times = 1;        // how many calls in a row it hits
    bool silent = false;  // the call gets no answer at all
};

class Faults {
public:
    static void Inject(eStandIn service, Fault fault = {}) { Instance().m_due[service] = fault; }
    static std::optional<Fault> Take(eStandIn service);  // for the stand-in: the fault that hits this call

private:
    static Faults& Instance() { return Runtime::Current().Service<Faults>(); }

    std::map<eStandIn, Fault> m_due;
};

}  // namespace Platform
