#pragma once
// The sample player in the lobby with a full purse, for tests that buy by touches against the real server.
#include "Script/UI/Shop/Shop.h"
#include "server/Call.h"
#include "tests/Script/UI/Lobby.h"

class MenuButton;
class PackageFace;
namespace engine {
class MemoryHost;
}

class Shopper : public TestLobby {
public:
    using Change = std::function<void(Server::Call&)>;
    static constexpr int64_t Gold = 200'000, Gems = 20'000;

    // Logs in on that day (none: the sample's own), after the change has been made on the server.
    explicit Shopper(std::optional<DateTime> day = {}, const Change& change = {});

    static Server::Account Stored();         // the server's record
    static void Edit(const Change& change);  // behind the client's back
    static void Pass(TimeSpan span);         // on both clocks

    static MemoryHost& Network();  // the client's end
    void CutConnection();          // the client reconnects by itself

    // ---- ways
    void PressInLobby(std::string_view name);
    Shop& EnterShop();
    Shop_Card& Card(Shop::Section section, size_t index);
    PackageFace& Package(std::string_view namePart);  // the first card on the shelf whose name holds it
    void TapBanner(std::string_view name);
    template<class T> T& Await() {
        if (!Until(Shows<T>)) throw std::runtime_error(FullName(typeid(T)) + " doesn't open");
        Steps(SettleFrames);
        return *Screen<T>();
    }

    // ---- paying. These note the price on the button; in the store it must be the price on the store's sheet.
    void Pay(const MenuButton& button);
    void PayInStore(const MenuButton& button);
    void PayInPopup();  // Shop_BuyPopup, in goods or in the store
    void Finish();      // waits for the purchase's end and taps through what it presents

    static std::string Message();   // of the popup or toast that shows; empty without one
    static void ExpectAgreement();  // of the currency bar, the client's models and the server's record

    std::string shownPrice;
};
