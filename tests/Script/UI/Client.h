#pragma once
// The whole client, started as ./play starts it: in an empty folder, against a server that is stepped with it.
//
//     TestClient client;
//     ASSERT_TRUE(client.ReachLobby());
//
// A later start on the same folder and server: `TestClient again(site)`, once the first client is gone.
#include "server/MemoryServer.h"
#include "tests/Script/UI/Lobby.h"
#include "tests/TemporaryFolder.h"

// A player's folder and a server, which outlast the starts of a client.
struct TestSite {
    explicit TestSite(Server::ServerOptions options = {.testStore = true});

    const TemporaryFolder folder;
    std::shared_ptr<Server::MemoryServer> server;  // may be shared with another site, as a second device
    std::string region = "US";                     // of the machine
    bool developerLogin = false;
    bool playsTutorial = false;  // else a new account counts as having skipped it
};

struct AtTestSite {  // the first base of the client, so that the site outlasts the game
    std::shared_ptr<TestSite> site;
};

struct TestClient : AtTestSite, TestLobby {
    explicit TestClient(std::shared_ptr<TestSite> given = std::make_shared<TestSite>());

    bool UntilPrompt();                 // of the title, which accepts the terms
    bool UntilLobby();                  // uncovered and with its chain of popups done; it only closes offers
    bool ReachLobby();                  // touches the title's prompt on the way, if it shows
    bool ReachTutorial();               // likewise, to the uncovered tutorial match of a site that plays it
    bool PassTitle(bool (*arrived)());  // likewise, to any other place
    // The server carries out the request that has just been sent, but its answer never arrives, and neither do the
    // first answers after the reconnection.
    void LoseAnswer();

    std::shared_ptr<MemoryHost> host;  // the client's end of the network, for cutting and stalling
};
