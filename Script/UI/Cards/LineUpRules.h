#pragma once
// How a line-up's mode changes the cards in it.
#include "Script/ClientGameData/PlayersBaseInfo.h"
#include "Script/Records/Enums.h"

class Control_PlayerCard;

// The level at which the card plays in that line-up; 0: its own.
int FixLevelIn(PacketData::eLineupType lineUp, const ClientGameData::PlayerInfo& card);

// Fills the widget with the owned card as that line-up shows it: at its fixed level, and marked when it may not play.
void ShowInLineUp(Control_PlayerCard& widget, const ClientGameData::PlayersBaseInfo::Card& card,
                  PacketData::eLineupType lineUp, Callback<Control_PlayerCard&> onClick = {});
