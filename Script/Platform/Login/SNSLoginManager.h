#pragma once
// Answers the game's questions about the account's social logins. The phone maker's sign-in does not exist on this
// platform, so its operations have fixed answers.
#include "Script/Framework/MonoSingleton.h"

class SNSLoginManager : public MonoSingleton<SNSLoginManager> {
public:
    static constexpr std::string_view APPLE_USER_ID_KEY = "AppleUserIdKey";
    static constexpr std::string_view APPLE_ID_TOKEN = "APPLE_ID_TOKEN ";  // the blank is part of the key

    using OnConnected = Callback<const std::string&>;  // with the user's id

    bool IsLoginFacebook() const;  // by the game server's login answer

    Routine<bool> InitApple() { co_return true; }
    bool IsAppleAuthSupproted() const { return false; }
    bool IsLoginApple() const;
    // Both fail at once: a made-up id would be the same for all players.
    void ConnectSignWithApple(const OnConnected& /*Sucess*/, const Callback<>& onFail) { onFail(); }
    void QuickConnectSignInWithApple(const OnConnected& onSuccess, const Callback<>& onFail) {
        ConnectSignWithApple(onSuccess, onFail);
    }
    void RevokeSignInWithApple(const Callback<bool>& onFinish) { onFinish(true); }

    void OnInitialize() override { SetDontDestroy(); }

    // Not called by the game itself.
    bool IsInitFacebook() const;
};

extern template class MonoSingleton<SNSLoginManager>;
