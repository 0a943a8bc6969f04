#pragma once
// Counts what each network address has done within the last hour, to limit new accounts and guessing. This machine's
// own addresses are never limited.
#include <deque>
#include <map>

#include "Script/Game.h"

namespace Server {

class AddressLimits {
public:
    enum class Deed { NewAccount, FailedLogin };

    bool Allows(const std::string& address, Deed deed) const;
    void Note(const std::string& address, Deed deed);
    void ForgetOld();

private:
    std::map<std::pair<std::string, Deed>, std::deque<double>> m_times;  // of the transport's clock, rising
};

}  // namespace Server
