#pragma once
// The ranked squad between the models and its editor: how it is first made, which swaps are allowed, and its saving.
#include "Script/UI/Cards/Squad.h"

namespace Tcp::Session::Game {
struct VexorLeagueLineUpSetAll;
struct VexorLeagueLobbyAck;
}  // namespace Tcp::Session::Game

namespace RankedSquad {

struct Player {
    int64_t seq = 0;
    eGroupPosition group = eGroupPosition::None;
    bool rests = false;  // he pitched in the previous match
};
using GroupOf = std::function<eGroupPosition(int64_t seq)>;  // None for a card that isn't owned

// Stores the answer's squad in the models. One that is new or incomplete is built from the selected line-up and sent.
void Prepare(const Tcp::Session::Game::VexorLeagueLobbyAck& answer);
Squad Load();                   // with the rotation's next starter among the nine
void Save(const Squad& squad);  // sends it if it is valid and differs from the stored one

bool MaySwap(const Squad& squad, const Player& first, const Player& second);
// False for a board with an empty place or a card in the wrong one, and for a batting order that isn't of the nine.
bool Check_Lineup(const Squad& squad, const GroupOf& groupOf, Tcp::Session::Game::VexorLeagueLineUpSetAll& request);
// False for a bench card that is on the board too.
bool Check_Bench(const Squad& squad, const GroupOf& groupOf, Tcp::Session::Game::VexorLeagueLineUpSetAll& request);

}  // namespace RankedSquad
