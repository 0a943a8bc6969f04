#pragma once
// The harness for tests of screens: a game with the sample account, driven by real touches.
//
//     TestLobby lobby;
//     Shop& shop = lobby.Open<Shop>();
//     lobby.Press(*shop.buy);
//     ASSERT_TRUE(lobby.Until([&] { return lobby.Shows<Shop_BuyPopup>(); }));
#include "Script/UI/Framework/BaseUI.h"
#include "tests/Test.h"

struct ScreenSample;
namespace Server {
struct Account;
}

struct TestScreens : TestGame {
    using TestGame::TestGame;

    template<class T> static T* Screen() { return KXUIManager::Instance()->GetUI<T>(); }
    template<class T> static bool Shows() { return KXUIManager::Instance()->IsActive<T>(); }
    bool Picture(const std::filesystem::path& file, int width = 1280, int height = 720);  // a PNG of what shows now
};

struct TestLobby : TestScreens {
    static constexpr int SettleFrames = 10;

    explicit TestLobby(std::string_view language = "English", int width = 1280);
    // Opens a registered sample in place of the bare account.
    TestLobby(const ScreenSample& sample, std::string_view language, int width);

    template<class T> T& Open() {
        T* screen = KXUIManager::Instance()->OpenUI<T>();
        if (!screen) throw std::runtime_error("The screen doesn't open");
        Steps(SettleFrames);
        return *screen;
    }
    // Scrolls the target into view and taps it. Fails the test when it is hidden or something else takes the touch.
    void Press(const SceneObject& target);
    void Press(const Component& target) { Press(target.Object()); }
    void Press(const Component& screen, std::string_view name);  // the shown object of that name below it
    void Drag(const Component& target, Vec2 units);              // slowly, and it ends at rest
    void PressBack();
    bool Until(const std::function<bool()>& done, int mostFrames = 600);  // false: it never came true

    // That the client holds as many copies of each card as the server.
    static void ExpectCards(const Server::Account& stored);

    // Scrolls the target into view. Returns the pixel at which it takes a touch, if there is one.
    static std::optional<Vec2> Reach(const SceneObject& target);

protected:
    struct NoAccount {};
    TestLobby(NoAccount, const std::filesystem::path& playersFolder) : TestScreens(1, TestContent(), playersFolder) {}
};
