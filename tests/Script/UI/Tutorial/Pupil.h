#pragma once
// Plays the tutorial match by touches, doing what each page asks for.
#include "Script/UI/Tutorial/KXUITutorialController.h"
#include "tests/Script/UI/Lobby.h"

class Pupil {
public:
    explicit Pupil(TestLobby& game, int framesOnEachPage = 3) : m_game(game), m_patience(framesOnEachPage) {}

    // `watch` runs before each frame of the match. False: the match stood still.
    bool PlayUntil(const std::function<bool()>& done, const std::function<void()>& watch = {});
    bool PlayToTheEnd(const std::function<void()>& watch = {});  // and into the lobby

    static KXUITutorialController& Pages() { return *TestLobby::Screen<KXUITutorialController>(); }
    std::string seen;  // the pages so far, each followed by a blank

private:
    void Obey();

    TestLobby& m_game;
    int m_patience;
};
