#pragma once
// The scene of the title: forgets the last login, signs in, logs in to the game server, collects the player's consents
// and chooses the next scene.
#include "Script/Session/KXSceneManagerKXT.h"

class LoginUI;
namespace Tcp::Session::Game {
struct ConnectAck;
}

class KXLoginScene : public KXBaseScene {
public:
    void Init() override;
    Routine<> OnEnter() override;
    Routine<> OnRelease() override;

private:
    using ConnectAck = Tcp::Session::Game::ConnectAck;

    void OnFinishAnimation() { m_aniFinish = true; }
    Routine<> Login();  // the platform's sign-in
    void OnGuestAnswer(bool asGuest);

    void LoginToGameServer();  // in place of a run that has not ended
    Routine<> RunLogin();
    static Routine<> AskForNotifications(std::string loginID);
    static Routine<bool> MayPlay(std::shared_ptr<ConnectAck> answer);
    Routine<> StartServices(std::string loginID);
    static void LeaveForNextScene();

    void OnCompleteDisconnect(std::exception_ptr error);
    Routine<> OfferRetry(std::exception_ptr error);

    bool m_aniFinish = false;
    Ref<LoginUI> m_LoginUI;
    RoutineHandle m_signIn, m_login, m_retry;
};
