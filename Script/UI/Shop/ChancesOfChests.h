#pragma once
// The chests that the shop sells, each with the chance of every grade of cards in the player's league. Marked up.
#include <string>

std::string ChancesOfChests();
