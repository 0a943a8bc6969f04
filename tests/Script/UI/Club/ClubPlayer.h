#pragma once
// The harness for tests of the club screens and the club league's.
#include "Script/App/SampleAccount.h"
#include "Script/Records/ServerTime.h"
#include "Script/UI/Club/ClubAccess.h"
#include "Script/UI/Club/Club_Create.h"
#include "Script/UI/Club/Club_Main.h"
#include "Script/UI/Club/Club_Open.h"
#include "Script/UI/Club/Club_Recommand.h"
#include "Script/UI/Club/PopupClubCreateAndSet.h"
#include "Script/UI/Framework/PopupManager.h"
#include "Script/UI/Kit/KeyedList.h"
#include "Script/UI/Kit/MenuButton.h"
#include "Script/UI/Lobby/Lobby.h"
#include "engine/ui/InputField.h"
#include "server/Call.h"
#include "server/Clubs/ClubCall.h"
#include "server/GameServer.h"
#include "server/Transaction.h"
#include "tests/Script/UI/Client.h"

namespace ClubTests {

// What a player does on the club screens. `Game` is the harness.
template<class Game> struct Player : Game {
    using Game::Game;

    template<class T> T& Await() {
        if (!this->Until([] { return Game::template Shows<T>() && !ServerInfo::IsWaiting(); }))
            throw std::runtime_error(FullName(typeid(T)) + " doesn't open");
        this->Steps(Game::SettleFrames);
        return *Game::template Screen<T>();
    }
    template<class T> void Tap(std::string_view name) { this->Press(Await<T>(), name); }
    void Write(InputField& field, std::string text) {
        this->Press(field);
        TheTouches().Hear({WindowEvent::Text, 0, {}, std::move(text)});
        this->Step();
    }
    void PressReturn() {
        TheTouches().Hear({WindowEvent::KeyDown, '\r', {}, {}});
        this->Steps(Game::SettleFrames);
    }
    // Scrolls through the list to the first row of that class which fits.
    template<class Row> Row& Find(KeyedList& list, std::function<bool(const Row&)> fits = nullptr) {
        for (size_t i = 0; i < list.Count(); ++i) {
            list.ScrollTo(i);
            for (Row* row : list.column->Object().template AllDown<Row>())
                if (!fits || fits(*row)) return this->Step(), *row;
        }
        throw std::runtime_error("There is no such " + FullName(typeid(Row)));
    }
    // The popup's text. It is closed, since a toast would take the next touch.
    std::string TakeToast() {
        PopupManager& popup = *PopupManager::Instance();
        const std::string text = popup.m_pShown ? popup.m_pShown->strMsg : "";
        popup.Close_Popup();
        this->Steps(Game::SettleFrames);
        return text;
    }
    void Confirm() {
        PopupManager::Instance()->OnClick_OK();
        this->Steps(Game::SettleFrames);
    }
    Club_Main& PassGreeting() {
        Tap<Club_Create>("Next");
        TakeToast();
        return Await<Club_Main>();
    }
    void Pass(Server::MemoryServer& server, TimeSpan span) {
        server.Pass(span);
        ServerClock::Instance().Fix(server.Time());
        this->Steps(60);  // the server looks at its clock once a second
    }
};

inline void HaveThePlayerRemoved() {
    const int64_t me = ServerInfo::Instance()->AccountIdx, clubIdx = ClubUI::Relations().m_ClubIdx;
    SampleServer().Game().Transact([=](Server::Transaction& transaction) {
        Server::ClubCall& club = *transaction.OpenClub(clubIdx);
        club.Remove(*transaction.Open(me), transaction.Open(club.club.People().back()));
    });
}

struct NewPlayer : Player<TestClient> {
    NewPlayer()
        : Player(std::make_shared<TestSite>(Server::ServerOptions{.testStore = true, .computerPlayers = true})) {}

    int64_t FoundClub(std::string name) {  // from the lobby; he is at its home afterwards
        Tap<Lobby>("ClubDoor");
        Tap<Club_Open>("Next");
        Tap<Club_Recommand>("ButtonClubCreate");
        auto& form = Await<PopupClubCreateAndSet>();
        Write(*form.m_InputClubName, std::move(name));
        Press(*form.m_ButtonCreate);
        PassGreeting();
        return ClubUI::Relations().m_ClubIdx;
    }

    Server::MemoryServer& server = *site->server;
};

}  // namespace ClubTests
