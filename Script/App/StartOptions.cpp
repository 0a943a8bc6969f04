#include "Script/App/StartOptions.h"

#include "Script/Game.h"
#include "engine/net/Transport.h"

std::vector<Option> StartOptions::Table() {
    const auto size = [this](const std::string& text) {
        const auto parts = Split(text, 'x');
        return parts.size() == 2 && Option::Number(width, 320)(std::string(parts[0])) &&
               Option::Number(height, 180)(std::string(parts[1]));
    };
    const auto address = [this](const std::string& text) { return NetAddress::Parse(server = text).has_value(); };
    const auto time = [this](const std::string& text) { return (date = DateTime::Parse(text)).has_value(); };
    return {
        {"--server", "HOST:PORT", "log in to this server instead of the game's own", address},
        {"--trust", "FILE", "trust this certificate (PEM) of the server", Option::Word(trust)},
        {"--dev", nullptr, "the developer login, and the console on F12; the game's own server takes port 3201",
         Option::Switch(dev)},
        {"--match", nullptr, "play a match against the computer at once", Option::Switch(match)},
        {"--watch", nullptr, "the computer plays both sides", Option::Switch(watch)},
        {"--practice", nullptr, "start with batting practice", Option::Switch(practice)},
        {"--headless", nullptr, "run without a window, as fast as it can", Option::Switch(headless)},
        {"--seed", "N", "play the match that this number gives, the same each time", Option::Number(seed, 1)},
        {"--clubs", "AWAY,HOME", "the two clubs (\"all\": by the seed, as --matches does by itself)",
         Option::Word(clubs)},
        {"--innings", "N", "innings of a match, 1 to 9", Option::Number(innings, 1, 9)},
        {"--matches", "M", "play M matches without a window and print the league's figures",
         Option::Number(matches, 1)},
        {"--team", "NAME", "print a team sheet (\"all\": the names of the teams)", Option::Word(team)},
        {"--screen", "NAME", "show one screen with sample data (\"list\": their names)", Option::Word(screen)},
        {"--tool", "NAME", "open one of the developer's tools (\"list\": their names)", Option::Word(tool)},
        {"--frames", "N", "stop after N frames", Option::Number(frames, 1)},
        {"--picture", "FILE", "write what the last frame shows as a PNG", Option::Word(picture)},
        {"--data", "DIR", "keep the account and the settings in this folder", Option::Word(data)},
        {"--date", "TIME", "start the own server's clock at this UTC time, as 2027-01-12", time},
        {"--no-cpu", nullptr, "leave the computer-run accounts and clubs out of a new data folder",
         Option::Switch(noCpu)},
        {"--size", "WxH", "size of the window in pixels", size},
        {"--language", "NAME", "of all texts: English or Korean", Option::Word(language)},
        {"--help", nullptr, "list these options", Option::Switch(help)},
    };
}
