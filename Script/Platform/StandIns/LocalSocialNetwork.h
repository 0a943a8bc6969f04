#pragma once
// Stands in for the social network's SDK. Its login is a sheet that asks for a name and a link code: a new one, or
// the one from another device. The code serves as the user's id, and is a secret.
#include "Script/Platform/PlatformScreens.h"

namespace engine {
struct Texture;
}

namespace Platform {

class LocalSocialNetwork : public Tracked {
public:
    struct LoginResult {
        std::string error = {};
        bool cancelled = false;
        std::string userId = {};  // empty unless it succeeded
    };

    static LocalSocialNetwork& Instance() { return Runtime::Current().Service<LocalSocialNetwork>(); }

    // A link code is 32 hexadecimal digits. Dashes, blanks and case in what was typed are ignored.
    static std::optional<std::string> ReadLinkCode(std::string_view typed);
    static std::string LinkCodeText(std::string_view code);  // in groups, to be written down

    Routine<> Initialize();  // ends at once when that has been done
    bool IsInitialized() const { return m_initialized; }
    Routine<LoginResult> LogIn();
    static bool LogOutcome(const LoginResult& result);  // logs it without the id; whether it succeeded
    void LogOut() { m_user.reset(); }
    bool IsLoggedIn() const { return m_user.has_value(); }
    std::string UserId() const { return m_user ? m_user->linkCode : ""; }

    Routine<std::string> FirstName();                               // empty when it fails
    Routine<std::shared_ptr<Texture>> Picture(std::string userId);  // the default portrait; none for a wrong id

private:
    bool m_initialized = false;
    std::optional<SocialProfile> m_user;
};

}  // namespace Platform
