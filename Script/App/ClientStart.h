#pragma once
// Starts the whole client in the current game, at the title.
#include <string>

struct ClientStart {
    std::string serverAddress;   // "host:port"
    std::string trustFile = {};  // PEM certificates that are trusted besides the system's
    std::string language = {};   // empty: the player's last choice, or else the machine's
    bool developerLogin = false;

    void Begin() const;

private:
    void ChooseLanguage() const;
    void ChooseServer() const;
};
