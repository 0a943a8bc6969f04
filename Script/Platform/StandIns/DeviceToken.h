#pragma once
// The secret by which this device proves its accounts. It is made once and kept in the player's folder.
#include "Script/Game.h"

namespace Platform {

class DeviceToken {
public:
    static constexpr std::string_view FileName = "device-token";

    // 64 hexadecimal digits, different for each host, so that one server cannot use them at another. None when the
    // secret cannot be saved or its file is damaged: a new secret would silently lose the player his accounts.
    static std::optional<std::string> For(std::string_view host);
    static std::string MemberId(std::string_view token);  // public: it tells nothing of the token

private:
    bool LoadOrCreate();

    std::string m_secret;
};

}  // namespace Platform
